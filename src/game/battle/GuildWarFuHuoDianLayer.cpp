/*
 * Draws the strategic map on which the player picks the zone of the home, and sends that choice to
 * the server. The window builds its zones, marks and pins once in its constructor; later, changes
 * of the player or war data lead to updateView, and a timer leads to tick every second. Both read
 * the shared WarState anew, so the window itself remembers little more than the last status, the
 * deadline and the state of the automatic choice. A confirmed tap ends in moveTo, a passed
 * deadline in chooseForPlayer, and both send their order through changeLocation.
 */
#include "game/battle/GuildWarFuHuoDianLayer.h"

#include <algorithm>
#include <cmath>

#include "core/Retry.h"
#include "core/clock.h"
#include "core/localization.h"
#include "doors/chat.h"
#include "doors/frame.h"
#include "game/battle/BattleMap.h"
#include "game/battle/battleOrders.h"
#include "kit/BaseLayer.h"
#include "kit/airBox.h"
#include "kit/gameTools.h"
#include "kit/richText.h"
#include "stage/layout.h"
#include "state/ChatData.h"
#include "state/format.h"
#include "state/war/WarState.h"

namespace {

using S = StatusType;

// In these statuses no zone is chosen: an open window closes on entering one, tick sends nothing,
// and demandChoice doesn't open the window.
bool isPause(int status) {
    return status == S::STATUS_ATTACK_CLAC || status == S::STATUS_DEFEND_CLAC || status == S::STATUS_FINISH;
}

// The zone for a player who doesn't choose. Inside the city each side has a camp of its own.
int defaultZone(const WarState& war) {
    // Zones count from 1, like the zone_ panels of the layout, so these numbers go to the server
    // as they are.
    constexpr int attackersCamp = 6, defendersCamp = 7;
    if (war.IsDoorMap()) return war.GetCurrentDefaultArea();
    return war.IsAttacker() ? attackersCamp : defendersCamp;
}

// The order goes on when the window is closed. `done` is called after a failure, too.
void changeLocation(War war, int zone, bool isAutoSelect, Busy busy, std::function<void(bool ok)> done) {
    const WarMode::Methods& methods = warMode(war).methods;
    const auto& [method, field] = warState(war).IsDoorMap() ? methods.siegeChangeLocation : methods.meleeChangeLocation;
    // Captures the war but not the window, because the answer may come after the window has
    // closed. What concerns the window is in `done`, which the callers wrap in bound().
    const auto answered = [war, isAutoSelect, done = std::move(done)](const Reply& reply) {
        if (reply && battleMap(war).shown()) {
            battleMap(war).requestMapAllData_Manual();
            if (isAutoSelect) toast("guild_war_slect_cd_timeout");
            battleOrders::goHome(war);
        }
        done(reply.ok);
    };
    g_vhHttp->post(method, {{field, zone}}, answered, busy);
}

// ---- the marks of gates and engines

enum class Mark { none, own, enemy };

// Sees a building from the player's side. Where one side alone can use an engine, the holder's
// camp needn't be compared: a manned ram is "own" to an attacker and "enemy" to a defender, and a
// crossbow is the reverse.
Mark markOf(const BattleMap& map, const SiegePlace& place) {
    const BuildServerData* build = map.getSpBuildDataBy_xy(place.x, place.y);
    // Missing data and a player_id of 0 both count as not held, so the cases below may use `build`
    // once `held` is true.
    const bool attacker = map.war().IsAttacker(), held = build && build->player_id > 0;
    switch (place.role) {
        case SiegeRole::gate:
            // True in two cases: a broken gate seen by an attacker, and a whole gate seen by a
            // defender. The other two give no mark, so a gate is not shown as the enemy's.
            return map.isBroken(&place) == attacker ? Mark::own : Mark::none;
        case SiegeRole::ladder:
            return map.isHeld(&place) && !attacker ? Mark::enemy : Mark::none;
        case SiegeRole::ram:  // several camps may attack together
            return !held ? Mark::none : attacker ? Mark::own : Mark::enemy;
        case SiegeRole::crossbow:
            return !held ? Mark::none : attacker ? Mark::enemy : Mark::own;
        default:
            // Either side can hold what is left, such as a catapult, so here the holder has to be
            // compared with the player's side.
            return !held ? Mark::none : map.side().shares(*build) ? Mark::own : Mark::enemy;
    }
}

// Sets both pictures each time, so that a mark from an earlier redraw disappears when the holder
// changes. Zone panels and building marks both need these two children.
void showMark(Node& on, Mark mark) {
    on.get("Image_16").setVisible(mark == Mark::own);
    on.get("Image_17").setVisible(mark == Mark::enemy);
}

struct Sign {
    SiegeRole role;
    const char *letter, *explained;  // a text, and a line of the legend
};
// The marks are placed in this order, and later ones make room for earlier ones. Gates stay where they are.
constexpr Sign signs[] = {{SiegeRole::gate, "guild_war_sign_gate", "Panel_2"},
                          {SiegeRole::ladder, "guild_war_sign_ladder", "Panel_4"},
                          {SiegeRole::ram, "guild_war_sign_ram", "Panel_1"},
                          {SiegeRole::crossbow, "guild_war_sign_crossbow", "Panel_3"},
                          {SiegeRole::catapult, "guild_war_sign_catapult", "Panel_5"}};

// ---- the window

class StrategicMap : public BaseLayer {
public:
    StrategicMap(War war, bool needPlayAnination)
        : war_(warState(war)), map_(battleMap(war)), lit_(needPlayAnination), status_(war_.status()) {
        loadUI("guildwar_fuhuodian");
        closeOn("btn_close");
        const char* plan = !war_.mode.isCity() ? "01" : war_.IsDoorMap() ? "04" : "05";
        ui("land").add(stage::loadLayout(std::string("guildwar_fuhuodian") + plan));
        ui<Image>("Image_5").setPath(strategicMapPicture(war, war_.GetCurrentMapType()));
        // The order counts: showLegend looks through the buildings that addBuildings has placed,
        // and updateView at the end goes through both lists.
        addZones();
        addBuildings();
        showLegend();
        createSmallMap();
        showChat();

        // Has to come before updateView, which shows the time left until this deadline. It reads
        // status_, already set in the initializer list.
        deadline_ = getSelectEndTime();
        war_.player.changed.on(life(), [this](const auto&, const auto&) { updateView(); });
        war_.info.changed.on(life(), [this](const auto&, const auto&) { updateView(); });
        every(1, [this] { tick(); });
        updateView();
    }

    void tipArea(const std::vector<int>& areaIds) {
        for (const int zone : areaIds) {
            // Zone numbers start at 1 and the vector at 0. Numbers without a panel are skipped.
            if (zone < 1 || zone > std::ssize(zones_)) continue;
            // Has a name other than the lasting highlight "Eff", so that pointing at a zone
            // doesn't remove that highlight.
            auto* tip = light(*zones_[static_cast<std::size_t>(zone - 1)], "Eff1");
            tip->onMovement([tip](stage::Movement movement, const std::string&) {
                if (movement == stage::Movement::complete) tip->play("Animation2");
            });
            tip->play("Animation1");
        }
    }

    void chooseAtOnce() {
        // Zero lies before any server time, so tick goes straight on to the automatic choice. If
        // the player already has a zone, tick sets a new deadline instead and sends nothing.
        deadline_ = 0;
        tick();
    }

private:
    void onEnter() override { mainSurfaceChat::setChatBarVisible(false); }
    void onExit() override {
        mainSurfaceChat::setChatBarVisible(true);
        // The question hangs on the root of the message boxes and not on this window, so it
        // wouldn't go away with it.
        dropQuestion();
    }

    // The result is scaled to the size of Image_5, so whatever is placed with it must be a child
    // of that picture.
    Vec2 pointOf(Tile tile) const { return map_.grid.out_bigTileIndex_2_position(tile, ui("Image_5").size()); }

    // Replaces an effect of the same name, so a zone has at most one of each. The caller starts
    // the animation.
    static stage::Armature* light(Node& zone, std::string_view name) {
        if (Node* earlier = zone.child(name)) earlier->remove();
        auto* effect = zone.add(gameTools::LoadVelaAni("Effect_ZhanLueTuTiShi"));
        effect->setName(name);
        effect->setPosition(zone.width() / 2, zone.height() / 2);
        return effect;
    }

    // ---- building it

    void addZones() {
        // Stops at the first missing number, so the panels must be numbered from zone_1 without a
        // gap. Zone n is then zones_[n - 1].
        for (int zone = 1; Node* panel = ui("Image_5").child("zone_" + std::to_string(zone)); ++zone) {
            zones_.push_back(panel);
            panel->get<Label>("Text_4").setText(g_tr("guild_war_area_name_" + std::to_string(zone)));
            actOn(*panel, [this, zone] { onClickFuHuoDian(zone); });
        }
    }

    void addBuildings() {
        for (const Sign& sign : signs)
            for (const SiegePlace& place : siegePlaces(war_.mode.war)) {
                if (place.role != sign.role || place.mapType != war_.GetCurrentMapType()) continue;
                Node* mark = ui("Image_5").add(ui("building").clone());
                mark->setName("building_" + std::to_string(place.id));
                mark->setVisible(true);
                mark->get<Label>("Text_4").setText(g_tr(sign.letter));
                // The position is worked out before the mark joins buildings_, so a mark isn't
                // compared with itself.
                mark->setPosition(clearOfOthers(pointOf({place.x, place.y}), mark->width()));
                buildings_.emplace_back(&place, mark);
            }
    }

    // Explains only what this map has.
    void showLegend() {
        const auto has = [this](SiegeRole role) {
            return std::ranges::any_of(buildings_, [role](const auto& entry) { return entry.first->role == role; });
        };
        auto& legend = ui<Panel>("Panel_tis");
        for (const Sign& sign : signs) legend.get(sign.explained).setVisible(has(sign.role));
        legend.get("sections").setVisible(!war_.IsDoorMap());
        if (!has(SiegeRole::ladder)) legend.get("Panel_6").get<Label>("Text_2").setText(g_tr("guild_war_mark_friend"));
        legend.arrange();
    }

    // Pushes the point straight away from a mark that is too near, until the distance equals
    // `room`. With a room of 40 and a mark at (100, 100), the point (110, 100) is 10 away, so the
    // offset grows fourfold and the result is (140, 100).
    Vec2 clearOfOthers(Vec2 point, double room) const {
        for (const auto& [place, other] : buildings_) {
            const Vec2 away = point - other->position();
            const double far = std::hypot(away.x, away.y);
            // At distance 0 there is no direction to push in, and the division would fail, so such
            // a point stays.
            if (far > 0 && far < room) point = other->position() + away * (room / far);
        }
        return point;
    }

    void createSmallMap() {
        const auto pin = [this](std::string_view look, Tile tile) {
            Node* marker = ui("Image_5").add(ui(look).clone());
            marker->setName("pin");
            marker->setVisible(true);
            marker->setPosition(pointOf(tile));
        };
        // Until the player has chosen a zone, `home` is only the place that the map shows first.
        const auto own = war_.hasSelectedOnMap() ? std::optional(map_.side().home) : std::nullopt;
        // An empty `own` differs from every tile, so before the first choice all these homes get
        // the common pin. Afterwards the player's own home is left out here and gets its own look
        // below.
        for (const BuildServerData* home : map_.getSelfGuildPlayerBuilds())
            if (Tile{home->x, home->y} != own) pin("tap_0", {home->x, home->y});
        if (own) pin("tap", *own);
    }

    void showChat() {
        auto* line = gameTools::createRichText(ui<Label>("Text_3"), "");
        const char* channel = war_.mode.isCity() ? ChatType::CityBattle : ChatType::Battle;
        const auto refresh = [line, channel, &silence = ui("Text_silence")] {
            const std::string newest = ChatMode::getNewestBattleChatContent(channel);
            line->setRichText(newest);
            silence.setVisible(newest.empty());
        };
        // Fills the line at once; the timer would leave it empty for the first three seconds.
        refresh();
        every(3, refresh);
        regBtnCallback("Panel_liaot", [channel] { ChatLayer::openOn(channel); });
    }

    // ---- following the battle

    // The end of the time to choose a zone: the start of the fight, but at least half a minute from now.
    long long getSelectEndTime() const {
        const auto battle = war_.info.held();
        const long long least = g_clock->getCurServerTime() + 30;
        // Without battle data, or in a status with no start to wait for, the half minute alone
        // counts.
        if (!battle || status_ == S::STATUS_READY || isPause(status_)) return least;
        if (status_ <= S::STATUS_ATTACK) return std::max(least, battle->real_start_time);
        return std::max(least, war_.mode.isCity() ? battle->melee_time : battle->change_time);
    }

    void updateView() {
        // Acts only on a change of status. The first call from the constructor finds none, so a
        // window opened during a pause stays open.
        if (const int before = std::exchange(status_, war_.status()); before != status_) {
            // The second round has other sides or another map, so a zone chosen for the first means nothing there.
            if (isFirstRound(before) != isFirstRound(status_)) dropQuestion();
            if (isPause(status_)) return close();
            deadline_ = getSelectEndTime();
        }
        // A player tied to a gate can't move, so no zone is open and no panel can be touched.
        const std::set<int> open = battleOrders::isTiedToGate(war_) ? std::set<int>{} : war_.GetCurrentArea();
        int zone = 0;
        for (Node* panel : zones_) {
            // `zone` is raised before the lookup, so the first panel is zone 1. Before the first
            // choice the open zones are lit whatever lit_ says.
            const bool isOpen = open.contains(++zone), lit = isOpen && (lit_ || !war_.hasSelectedOnMap());
            // Sections have no holder on the map of the gates; 0 stands for nobody and gives no
            // mark.
            const int holder = war_.IsDoorMap() ? 0 : map_.getOccupationCampBySecionId(zone);
            panel->setTouchable(isOpen);
            panel->get<Panel>("Image_15").setBox(isOpen ? "secondary" : "off");
            showMark(*panel, holder == 0 ? Mark::none : holder == war_.sideId() ? Mark::own : Mark::enemy);
            // The check for an existing effect keeps the animation from starting again at each
            // redraw.
            if (lit && !panel->child("Eff")) light(*panel, "Eff")->play("Animation2");
        }
        for (const auto& [place, mark] : buildings_) showMark(*mark, markOf(map_, *place));
        showTime();
    }

    void showTime() {
        const bool chosen = war_.hasSelectedOnMap(), dead = battleOrders::isDead(war_);
        // Three waits share one line: the deadline before a choice, then the wait for a revival or
        // for the next move.
        const long long end =
            !chosen ? deadline_ : (dead ? battleOrders::reviveWait : battleOrders::moveWait)(war_).end;
        const long long left = std::max(0LL, end - g_clock->getCurServerTime());
        const bool ready = chosen && left == 0;
        const char* caption = !chosen ? "guild_war_slect_cd" : dead ? "guild_war_revive_cd" : "guild_war_move_cd";

        // The first choice can't be put off by closing the window, unless the automatic choice has
        // failed or there is a pause.
        ui("btn_close").setVisible(chosen || failed_ || isPause(status_));
        ui("Panel_time").setVisible(!chosen || dead || !battleOrders::isTiedToGate(war_));
        setText("Text_time2", ready ? "" : g_tr(caption));
        setText("Text_time1", ready ? "" : gameTools::convertSecondToString(left, gameTools::ClockType::MINSSCONDS));
        setText("Text_time2_0", ready ? g_tr(dead ? "guild_war_can_revive" : "guild_war_canmove") : "");
    }

    void tick() {
        // Keeps the deadline in the future, because the next round may ask for a new choice before its status is known.
        if (war_.hasSelectedOnMap()) deadline_ = getSelectEndTime();
        showTime();
        if (war_.hasSelectedOnMap() || isPause(status_) || g_clock->getCurServerTime() <= deadline_) return;
        // This point is reached each second while no zone is chosen, so begin() has to agree
        // before another request goes out.
        if (automatic_.begin()) chooseForPlayer();
    }

    // ---- choosing

    void onClickFuHuoDian(int zone) {
        const bool first = !war_.hasSelectedOnMap();
        // A dead player may still make the first choice, but can't change zones. moveTo checks
        // this again, because the player may die while the question is open.
        if (!first && battleOrders::isDead(war_)) return;
        g_msgBox->confirm(g_tr(first ? "guild_war_select_location" : "guild_war_change_location"),
                          bound([this, zone] { moveTo(zone); }));
        // Finds the question as the newest child of that root, so this must directly follow
        // confirm().
        question_ = g_sceneManager->root(SceneManager::msgBox)->children().back();
    }

    void moveTo(int zone) {
        const bool first = !war_.hasSelectedOnMap();
        if (!first && battleOrders::isDead(war_)) return;
        changeLocation(war_.mode.war, zone, false, first ? Busy::yes : Busy::no, bound([this](bool ok) {
                           // After a failure the window stays open, so the player can tap again.
                           if (ok) close();
                       }));
    }

    void dropQuestion() {
        // The question may be gone already, or still be held somewhere after its removal; the
        // parent tells whether it is on the screen.
        if (const NodePtr question = question_.lock(); question && question->parent()) question->remove();
    }

    void chooseForPlayer() {
        // The first try uses Busy::yes, and the tries after a failure use Busy::quiet.
        changeLocation(war_.mode.war, defaultZone(war_), true, failed_ ? Busy::quiet : Busy::yes,
                       bound([this](bool ok) {
                           if (ok) return close();
                           automatic_.done();
                           failed_ = true;
                           // Brings up the close button now, without waiting for the next tick.
                           showTime();
                       }));
    }

    WarState& war_;
    BattleMap& map_;
    const bool lit_;
    int status_;  // at the last redraw
    long long deadline_ = 0;
    Retry automatic_{{.first = 3, .longest = 10, .tries = 0}};
    bool failed_ = false;           // the automatic choice has failed, so the window can be closed
    std::weak_ptr<Node> question_;  // asks whether the tapped zone is meant
    std::vector<Node*> zones_;
    std::vector<std::pair<const SiegePlace*, Node*>> buildings_;
};

}  // namespace

void GuildWarFuHuoDianLayer::show(War war, bool needPlayAnination) {
    // A window that is open already stays as it is, and `needPlayAnination` then has no effect.
    if (!theOpen<StrategicMap>()) openOnly<StrategicMap>(war, needPlayAnination);
}

void GuildWarFuHuoDianLayer::tipArea(War war, const std::vector<int>& areaIds) {
    show(war);
    if (auto* window = theOpen<StrategicMap>()) window->tipArea(areaIds);
}

void GuildWarFuHuoDianLayer::demandChoice(War war, bool atOnce) {
    const WarState& state = warState(war);
    // The war has moved on to the inner map and this player can't enter that round, so there is no
    // zone to ask for.
    const bool leftOutside = !state.IsDoorMap() && !state.CanEnterMeleeRound();
    if (theOpen<StrategicMap>() || isPause(state.status()) || leftOutside) return;
    auto* window = openOnly<StrategicMap>(war, false);
    if (atOnce) window->chooseAtOnce();
}
