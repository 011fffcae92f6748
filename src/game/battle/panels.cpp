/*
 * Builds the battle panel out of pieces and passes events on to them. The panel for each war
 * registers itself in `built`, through which the functions of battlePanel reach it. Pieces are
 * made when the war's map is shown and dropped when it isn't; calls for a single map go through
 * BattlePanel::over, which ignores a panel whose map is off. A ticker drives the pieces once a
 * second until the war is finished, and changes of the battle record lead to the windows for
 * results and changes of round.
 */
#include "game/battle/panels.h"

#include <array>

#include "doors/frame.h"
#include "doors/wars.h"
#include "game/battle/GuildWarFuHuoDianLayer.h"
#include "game/battle/PanelPiece.h"
#include "stage/window.h"
#include "state/perPlayer.h"

namespace {

using S = StatusType;

class BattlePanel;
// The pointers don't own the panels: a panel enters itself in its constructor and leaves in
// forget().
constinit std::array<BattlePanel*, 2> built{};  // index: War
constinit PerPlayer<bool> beacon;

// The panel is part of every game scene, and empty while its map isn't shown.
class BattlePanel : public Bound {
public:
    explicit BattlePanel(War war) : war_(warState(war)) {
        setSize(stage::designSize);
        slot() = this;
        war_.player.changed.on(life(), [this](const auto&, const auto&) { each(&PanelPiece::updatePlayerInfo); });
        // Waits for the next frame, because this reply may have come while the map is being built.
        war_.info.changed.on(life(), [this](const auto&, const auto&) { later(0, [this] { checkAndShowResult(); }); });
    }
    ~BattlePanel() override { forget(); }

    // The panel of a map that is shown or being built; null for any other.
    static BattlePanel* over(War war) {
        BattlePanel* panel = built[static_cast<std::size_t>(war)];
        if (!panel || !panel->isOn()) return nullptr;
        // A map reply may come before viewChangeShow, so the pieces are made here if they are
        // missing.
        panel->fill();
        return panel;
    }

    void viewChangeShow() {
        // Stopped first, so that an emptied panel isn't ticked and startTicking below doesn't
        // leave a second ticker running.
        stop(ticker_);
        if (!isOn()) return empty();
        fill();
        each(&PanelPiece::viewChangeShow);
        each(&PanelPiece::updatePlayerInfo);
        startTicking();
    }

    template <class... Params, class... Args>
    void each(void (PanelPiece::*work)(Params...), const Args&... args) {
        // Goes over a copy, because a piece's work may lead to empty() or fill(); the shared
        // pointers in the copy keep the pieces alive until the loop ends.
        for (const auto& piece : std::vector(pieces_)) ((*piece).*work)(args...);
    }

private:
    BattlePanel*& slot() const { return built[static_cast<std::size_t>(war_.mode.war)]; }
    void onCleanup() override { forget(); }
    void forget() {
        // Clears the entry only if it is still this panel's own, as a newer panel for the same war
        // may have taken it. That also makes the second call, from the destructor after onCleanup,
        // harmless.
        if (slot() == this) slot() = nullptr;
    }

    bool isOn() const {
        return changeMapScene::getCurrentMapStatus() == war_.mode.map && battleMap(war_.mode.war).shown();
    }

    void fill() {
        if (!pieces_.empty()) return;
        using namespace panelPieces;
        for (const auto make : {player, timers, catapult, hints, phase, buttons}) {
            pieces_.push_back(make(war_.mode.war));
            add(pieces_.back());
        }
    }

    void empty() {
        // The pieces are held both here and as children, so both must let go of them.
        pieces_.clear();
        removeChildren();
    }

    void startTicking() {
        ticker_ = every(1, [this] { tick(); });
        // Runs once at once, so the clock and the timers don't stay blank for the first second.
        tick();
    }

    void tick() {
        if (isOn()) each(&PanelPiece::tick);
        // Comes after the pieces' tick, so they get one last turn with the final status.
        if (war_.status() == S::STATUS_FINISH) stop(ticker_);
    }

    void checkAndShowResult() {
        const auto battle = war_.info.held();
        if (!battle || !isOn()) return;
        // The panel may have been opened with the record of the last war, whose end stopped the ticker.
        if (battle->status != S::STATUS_FINISH && !isRunning(ticker_)) startTicking();
        const bool city = war_.mode.isCity();
        const auto showRoundChangeView = city ? CityDoorReport::Show : GuildWarRoundChangeView::show;
        // Comes before the test for the finish: in a city, a player who can't enter the melee sees
        // the report of the doors even when the battle is over.
        if (city && !war_.IsDoorMap() && !war_.CanEnterMeleeRound()) return showRoundChangeView();
        if (battle->status == S::STATUS_FINISH) return city ? CityBattleFinish::Show() : GuildWarInfoView::show();

        const bool between = battle->status == S::STATUS_ATTACK_CLAC || battle->status == S::STATUS_DEFEND_READY;
        const bool landChanged = war_.GetCurrentMapType() != battleMap(war_.mode.war).getCurrentMapType();
        // The id is stored only when there is something to report, and a second reply for the same
        // battle then opens no window.
        if ((between || landChanged) && std::exchange(roundToldOf_, battle->id) != battle->id) showRoundChangeView();
    }

    WarState& war_;
    std::vector<panelPieces::Piece> pieces_;
    int ticker_ = 0;
    std::optional<long long> roundToldOf_;  // the battle whose change of rounds was reported
};

}  // namespace

// Returns a reference to the flag that showBeacon sets, so the buttons read the current value.
bool& panelPieces::beaconLit() { return *beacon; }

namespace battlePanel {

NodePtr createGuildWar() { return std::make_shared<BattlePanel>(War::guild); }
NodePtr createCityBattle() { return std::make_shared<BattlePanel>(War::city); }

void viewChangeShow() {
    // Both panels are told: the one whose map is shown is filled, the other is emptied.
    for (BattlePanel* panel : built)
        if (panel) panel->viewChangeShow();
}

void updatePlayerInfo() {
    for (BattlePanel* panel : built)
        if (panel) panel->each(&PanelPiece::updatePlayerInfo);
}

void showBeacon(bool attacked) {
    *beacon = attacked;
    // The flag alone changes nothing on screen; this call makes the buttons read it.
    updatePlayerInfo();
}

void onMapUpdate(War war, const Value& reply) {
    if (BattlePanel* panel = BattlePanel::over(war)) panel->each(&PanelPiece::onMapUpdate, reply);
}

void updateShow_arrow(War war, Tile current, Tile home, Vec2 currentPositionCenter) {
    if (BattlePanel* panel = BattlePanel::over(war))
        panel->each(&PanelPiece::lookAt, current, home, currentPositionCenter);
}

void chooseRespawnPoint(War war, int zone) { GuildWarFuHuoDianLayer::demandChoice(war, zone != 0); }

}  // namespace battlePanel
