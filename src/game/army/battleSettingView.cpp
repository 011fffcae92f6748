/*
 * Offers the player's armies for a march and tells the caller which one goes and whether it goes
 * faster; posting the order is left to the caller. The window fetches the armies, asks the server
 * how long each needs to the target, and fills one row per army. The rows' buttons come back as
 * actions of the window. Refilling, buying and editing change the armies and lead to a new
 * listing, while marching and viewing close the window. One source object supplies the armies, so
 * the same steps serve at home and in a war.
 */
#include "doors/army.h"

#include <algorithm>

#include "core/Consts.h"
#include "core/autoCallback.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "core/sceneManager.h"
#include "doors/alliance.h"
#include "doors/frame.h"
#include "doors/guide.h"
#include "doors/warhall.h"
#include "doors/world.h"
#include "game/army/ArmyRow.h"
#include "game/army/DrillMode.h"
#include "game/army/noArmyConfirm.h"
#include "game/army/otherSoldiers.h"
#include "kit/airBox.h"
#include "kit/msgBox.h"
#include "kit/numerals.h"
#include "kit/resourcesInterface.h"
#include "state/PlayerMode.h"

namespace {

using battleSettingView::March;
using Sent = std::function<void(long long, bool)>;

// Ids of the tutorial's components. The number of the row is added.
constexpr int quickButton = 2000100, marchButton = 2000200;
constexpr int marchSound = 5000039;

// The times are looked up by army id later, when a faster march is about to leave.
MarchWay wayOf(const Value& answer) {
    using ByArmy = std::map<long long, long long>;
    return {answer["time"].as<ByArmy>(), answer["collection"].as<ByArmy>(),
            static_cast<int>(answer["collectionType"].integer()), static_cast<int>(answer["needMove"].integer()),
            static_cast<int>(answer["freeMove"].integer())};
}

// The armies that have generals. Armies at home come first.
std::vector<ListedArmy> armiesOf(const ArmySource& source) {
    std::vector<ListedArmy> all;
    if (const auto records = source.armies())
        for (const auto& [id, record] : *records)
            if (auto units = source.unitsOf(record); !units.empty()) all.push_back({record, std::move(units)});
    // False sorts before true, so an army at home in position 3 stands before one that is out in
    // position 1.
    std::ranges::sort(all, {}, [](const ListedArmy& army) { return std::pair(army.isOut(), army.record.position); });
    return all;
}

std::optional<PlayerArmy> unledArmyOf(const ArmySource& source) {
    std::optional<PlayerArmy> first;
    if (const auto records = source.armies())
        for (const auto& [id, record] : *records)
            if (source.unitsOf(record).empty() && (!first || record.position < first->position)) first = record;
    return first;
}

// Does the same as a tap on the march in the list of marches.
void showMarchOf(long long army) {
    const QueueServerData* found = currentMap().getQueueServerData_armyId(army);
    if (!found) return;
    // A copy, because the pointer leads into the map's own records and the calls below may change
    // them.
    const QueueServerData march = *found;
    mainSurfaceQueueWorld::simulationTouchQueue(march);
    if (currentMap().params.map != m_MapEnum::world) return;
    worldMarches.is(march, isGatherWaitType) ? BattleHallView::open() : allianceMainView::close();
}

class BattleSettingWindow : public BaseLayer {
public:
    BattleSettingWindow(const March& march, Sent sent)
        : march_(march), source_(march.war ? ArmySource(*march.war) : ArmySource()), sent_(std::move(sent)) {
        using namespace Consts::AllCurrencyType;
        Node& layout = loadUI("battle_select_army");
        // Only a war gets its own bar of currencies. At home currencies_ stays null, which list()
        // checks before updating it.
        if (source_.isHome())
            g_resourcesInterface->installResources(layout);
        else
            currencies_ = TopTitleRes::install(layout, {Gem, PlayerHonor});
        // An answer was lost. In a war bought soldiers may have come, so the armies are listed again. At home each
        // listing moves the tutorial on, so this is done only when the list is still empty. A filled list shows the
        // armies as the models hold them.
        whenCaughtUp([this] { !source_.isHome() || ui<ListView>("list").count() == 0 ? list() : fill(); });
        closeOn("btn_close");
        actOn(
            "btn_unled",
            [this] {
                // Looked up at the tap, as the army may have got a general since the list was
                // filled. The units can stay empty, because edit() needs only the position.
                if (const auto army = unledArmyOf(source_)) edit({*army, {}});
            },
            Taps::silent);
        source_.fetchArmies(bound([this](bool ok) {
            if (!ok) return close();
            const auto all = source_.armies();
            // At least one army must have status 0. If none has, the window closes again with a
            // hint, even though other armies exist.
            if (all && std::ranges::any_of(*all, [](auto& entry) { return entry.second.status == 0; })) return list();
            source_.isHome() ? noArmyConfirm() : toast("battleGuildAir");
            close();
        }));
    }

private:
    // Asks the server for each army's time on the way, then fills the list.
    void list(std::function<void()> done = {}) {
        if (currencies_) currencies_->update();
        post(
            source_.getGotoTime(), {{"x", march_.x}, {"y", march_.y}, {"type", int{march_.fightType}}},
            [this, done](const Reply& reply) {
                // After a failed request the rows keep their old figures and `done` is not run.
                if (!reply) return;
                way_ = wayOf(reply.data);
                fill();
                // Runs after fill(), so whatever it shows appears over the new figures.
                if (done) done();
                // The tutorial may point to a button in a row, so fill() must have registered the
                // buttons before this.
                if (source_.isHome()) g_guideManager->execute();
            },
            Busy::yes);
    }

    void fill() {
        auto& list = ui<ListView>("list");
        const std::vector<ListedArmy> all = armiesOf(source_);
        for (int i = 0; i < static_cast<int>(all.size()); ++i) {
            // Rows are reused by place and only missing ones are added. When 4 rows meet 3 armies,
            // the first three show the new data and the loop at the end removes the last.
            ArmyRow* row = i < list.count() ? dynamic_cast<ArmyRow*>(list.row(i))
                                            : list.append(std::make_shared<ArmyRow>(source_, actions()));
            row->show(all[static_cast<std::size_t>(i)], way_, march_);
            if (!source_.isHome()) continue;
            // Rows count from 1 here, so the first row's buttons get 2000101 and 2000201.
            g_guideManager->registComponent(quickButton + i + 1, row->ui("btn_quick"));
            g_guideManager->registComponent(marchButton + i + 1, row->ui("btn_march"));
        }
        while (list.count() > static_cast<int>(all.size())) list.removeRow(list.count() - 1);
        showUnled(list.count());
    }

    // Shows an army without generals below the list, when there is room for it.
    void showUnled(int listed) {
        constexpr int leaveRoom = 2;
        // With three or more armies listed, or in a war, the line is hidden even if such an army
        // exists.
        const auto unled = source_.isHome() && listed <= leaveRoom ? unledArmyOf(source_) : std::nullopt;
        ui("unled").setVisible(unled.has_value());
        if (unled) setText("unled_army", g_tr("armyUnled", {{"army", corpsName(unled->position)}}));
    }

    ArmyRow::Actions actions() {
        return {.march =
                    [this](const ListedArmy& army) {
                        if (mayGo(army)) go(army, false);
                    },
                .quickMarch = [this](const ListedArmy& army) { quickMarch(army); },
                .refill =
                    [this](const ListedArmy& army) {
                        if (!mayRefill(army)) return;
                        // The toast and the offer wait until the armies have been listed anew,
                        // because refill() passes this function on to list().
                        refill(army, [this, army] {
                            toast("fullSuc");
                            offerOthers(army);
                        });
                    },
                .edit = [this](const ListedArmy& army) { edit(army); },
                .view = [this](const ListedArmy& army) { view(army); },
                .buy = [this](const ListedArmy& army, ArmySource::Payment payment) { buy(army, payment); }};
    }

    static bool mayGo(const ListedArmy& army) {
        if (army.soldiers() > 0) return true;
        toast("nosoldierstr", Ctp::error);
        return false;
    }

    void go(const ListedArmy& army, bool quick) {
        // Copied so that the call after close() does not depend on the member.
        const Sent sent = sent_;
        close();
        sent(army.record.id, quick);
    }

    // A faster march costs stamina. Missing stamina can be paid for in gems.
    void quickMarch(const ListedArmy& army) {
        constexpr int gemsForOne = 40, askFrom = 15;
        g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
        // Comes before the checks, so the tutorial moves on even if the march is then refused or
        // questioned.
        g_guideManager->execute();
        if (!mayGo(army)) return;
        const long long cost = way_.quickCost(march_);
        const long long have = g_PlayerMode->getMove().points;
        const std::function<void()> leave = bound([this, army] { go(army, true); });
        // Only the missing points are paid for: a cost of 20 with 15 at hand asks for 5 * 40 = 200
        // gems. With enough points a cost below 15 leaves without a question, and from 15 on the
        // player is asked.
        if (have < cost)
            return g_msgBox->showConsume((cost - have) * gemsForOne, g_tr("RunQuickUseGemIsTrue"),
                                         [leave](long long) { leave(); });
        if (cost < askFrom) return go(army, true);
        const auto time = way_.time.find(army.record.id);
        // If it is 1000 now, the way takes 300 and leavesAt is 1200, the army would arrive at 1300
        // and be late. That only changes the text of the question; the player may still go. A
        // leavesAt of 0, or an army without a time, never counts as late.
        const bool late =
            march_.leavesAt && time != way_.time.end() && g_clock->getCurServerTime() + time->second > march_.leavesAt;
        g_msgBox->confirm(g_tr(late ? "RunQuickTooLate" : "RunQuickUseMoveIsTrue", {{"num", cost}}), leave);
    }

    // At home the server fills only units that have a kind of soldiers.
    bool mayRefill(const ListedArmy& army) const {
        const auto hasKind = [](const PlayerArmyUnit& unit) { return unit.soldier_id != 0; };
        // One unit with a kind is enough. In a war this check does not apply.
        if (!source_.isHome() || std::ranges::any_of(army.units, hasKind)) return true;
        toast("errorNoSoldier");
        return false;
    }

    void refill(const ListedArmy& army, std::function<void()> done = {}) {
        // The first function lists the armies again and passes `done` on. The second goes straight
        // to the offer of other soldiers, without a new list.
        drill_.fullfillSoldier(
            army.record.position, [this, done] { list(done); }, [this, army] { offerOthers(army); });
    }

    void offerOthers(const ListedArmy& army) {
        // The units are read again from the source, since `army` is a copy from before the refill
        // and may hold old numbers.
        if (source_.isHome()) offerOtherSoldiers(source_.unitsOf(army.record), bound([this, army] { edit(army); }));
    }

    void buy(const ListedArmy& army, ArmySource::Payment payment) {
        const auto isFull = [this](auto& unit) { return unit.soldier_num >= source_.unitSize(unit.general_id); };
        // If every unit has reached its general's limit, bought soldiers would find no place, so
        // nothing is bought.
        if (std::ranges::all_of(army.units, isFull)) return toast("soldier_full");
        // Bought soldiers are not yet in the units. The refill puts them there and then lists the
        // armies again.
        drill_.buySoldier(payment, [this, army] { refill(army); });
    }

    void edit(const ListedArmy& army) {
        g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
        // Hidden and not closed, because the way back from the drill ground leads here. The armies
        // may have changed there, so they are listed again.
        setVisible(false);
        const auto back = bound([this] {
            setVisible(true);
            list();
        });
        march_.war ? DrillView::open(*march_.war, army.record.position, back)
                   : DrillView::open(army.record.position, back);
    }

    // The window of a war opens only over that war's map.
    void view(const ListedArmy& army) {
        g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
        if (march_.viewed) march_.viewed();
        close();
        // Keeps only the id, as the window is already closing when this runs.
        const auto show = [id = army.record.id] { showMarchOf(id); };
        // At home the world map must come first, since the march is looked up on the current map.
        march_.war ? show() : changeMapScene::changeToWorld(false, show);
    }

    const March march_;
    const ArmySource source_;
    // Built from source_, which must therefore stay declared above it.
    const DrillMode drill_{*this, source_};
    Sent sent_;
    MarchWay way_;
    TopTitleRes* currencies_ = nullptr;
};

}  // namespace

void battleSettingView::createLayer(const March& march, std::function<void(long long, bool)> sent) {
    openWindow<BattleSettingWindow>(march, std::move(sent));
}

// postMarch() calls this only after a successful reply, so a refused march makes no sound.
void battleSettingView::playMarchSound() {
    g_autoCallback->addVelaList([] { g_musicManager->playEffect(soundPath(marchSound)); }, 2);
}
