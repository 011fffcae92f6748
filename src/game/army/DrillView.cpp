/*
 * Runs the window in which the player forms armies, at home or in a war. It fetches the models
 * through ArmySource, then builds the rows, and show redraws the whole window from the models for
 * the current tab. Taps on the rows open a chooser, whose result goes to the server through
 * DrillMode; when the answer has come, show runs again. army_, units_ and power_ are copies from
 * the last drawing, so handlers see the state that the player saw.
 */
#include "doors/army.h"

#include <algorithm>

#include "core/Consts.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "doors/guide.h"
#include "game/army/CrossSelectArmy.h"
#include "game/army/DrillItemView.h"
#include "game/army/DrillMode.h"
#include "game/army/PrepareArmyView.h"
#include "game/army/SelectArmyView.h"
#include "game/army/SelectGeneralView.h"
#include "game/army/buySoldier.h"
#include "game/army/noArmyConfirm.h"
#include "game/army/otherSoldiers.h"
#include "kit/Tabs.h"
#include "kit/airBox.h"
#include "kit/msgBox.h"
#include "kit/numerals.h"
#include "kit/resourcesInterface.h"
#include "state/GroundData.h"
#include "state/format.h"

namespace {

constexpr int armiesAtHome = 6, placesShown = 6;

// Shows how much stronger an army has become. It closes with the drill ground.
class DrillPowerUpView : public BaseLayer {
public:
    // Closes after 2.4 seconds or when the ground exits, whichever comes first.
    DrillPowerUpView(long long gain, Node& ground) {
        using namespace stage;
        loadUI("zhandouli01");
        ground.exited.on(life(), [this] { close(); });
        setText("gain", "+" + gameTools::groupedCount(gain));
        ui("gain").run(sequence({scaleTo(0.2, 2), scaleTo(0.2, 1)}));
        later(2.4, [this] { close(); });
    }
};

class DrillWindow : public BaseLayer {
public:
    // Sets up what needs no server data and shows dashes for the figures. Rows, first drawing and
    // subscriptions wait for the fetch, so a change of the models can't trigger a drawing before
    // they are complete.
    DrillWindow(const ArmySource& source, int army, std::function<void()> closed)
        : source_(source), closed_(std::move(closed)) {
        Node& layout = loadUI(source.isHome() ? "xiaochang" : "crossXiaochang_01");
        g_guideManager->registGameFeature(*this, gameFeatures::DRILL_GROUND);
        closeOn("btn_close", [this] {
            g_musicManager->playEffect(g_SOUNDS_CANCLE_PATH());
            leave();
        });
        actOn("btn_fill", [this] { fill(); });
        if (source.isHome())
            actOn("btn_idle", [] { PrepareArmyView::open(); });
        else
            addSupplies(layout);
        addTabs(army);
        for (const char* figure : {"leader", "units", "power", "weight", "soldiers", "idle"}) showFigure(figure, "-");
        source.fetchAll(bound([this](bool ok) {
            // All four models are needed, so the window leaves if the fetch fails or one of them
            // is absent.
            if (!ok || !source_.generals() || !source_.idle() || !source_.armies() || !source_.units()) return leave();
            addRows();
            show();
            // The guide runs after addRows, because the rows register the buttons that its steps
            // may point to.
            g_guideManager->execute();
            if (source_.isHome()) {
                const auto follow = [this](auto&, auto&) { show(); };  // an army may come home meanwhile
                g_ArmyMode->changed.on(life(), follow);
                g_ArmyUnitMode->changed.on(life(), follow);
                return;
            }
            // The battle map fetches the armies, too, when one of the player's marches has ended.
            g_groundData->changed.on(life(), [this] { show(); });
            g_groundData->failed.on(life(), [this] { leave(); });
            // The answer to a purchase may have been lost, though the soldiers have come.
            whenCaughtUp([this] { source_.fetchAll({}); });
        }));
    }

private:
    // The first locked tab is shown, too, so that the player knows that more armies can be had.
    void addTabs(int army) {
        // At home with three armies allowed, tabs 1 to 4 are visible, the fourth with its lock,
        // and 5 and 6 are hidden. In a war there are just as many tabs as armies allowed.
        const int allowed = source_.armiesAllowed(), count = source_.isHome() ? armiesAtHome : allowed;
        tabs_.wire(*this, {}, [this](int) {
            // Forgets the old army's power. Otherwise a switch from an army of 1000 to one of 5000
            // would be announced as a gain of 4000.
            power_.reset();
            show();
        });
        for (int tab = 1; tab <= count; ++tab) {
            auto& button = ui<Button>("tab_" + std::to_string(tab));
            button.setCaption(corpsName(tab));
            button.setVisible(tab <= allowed + 1);
            if (Node* lock = button.find("lock")) lock->setVisible(tab > allowed);
            tabs_.add(button);
        }
        // Tabs count from 0 here, unlike army positions: with three allowed, tabs 0 to 2 open, and
        // tab 3 brings up noArmyConfirm instead.
        tabs_.mayOpen = [this, allowed](int tab) {
            if (tab >= allowed) noArmyConfirm(bound([this] { leave(); }));
            return tab < allowed;
        };
        // The requested army is brought into the range of tabs before it becomes an index: 0 opens
        // the first tab, and 9 at home becomes index 5.
        tabs_.mark(std::clamp(army, 1, count) - 1);
    }
    int position() const { return tabs_.current() + 1; }  // number of the shown army, from 1

    // Called when the armies are known. Before that, each place would look empty and could be tapped.
    void addRows() {
        // Each view takes two places, so the loop makes three rows, starting at places 1, 3 and 5.
        for (int place = 1; place <= placesShown; place += 2)
            rows_.push_back(ui("rows").make<DrillItemView>(
                source_, place, [this](const CropData& unit, int at) { chooseGeneral(unit, at); },
                [this](const CropData& unit, int at) { chooseSoldiers(unit, at); }));
        ui<Panel>("rows").arrange();
    }

    // The soldiers' supply in a war: a purchase, or a countdown to the next refill.
    void addSupplies(Node& layout) {
        using namespace Consts::AllCurrencyType;
        setText("idle_name", g_tr(source_.buysSoldiers() ? "armyLeft" : "city_battle_full_soldier_cd"));
        ui("buy_name").setVisible(source_.buysSoldiers());
        if (source_.buysSoldiers()) currencies_ = TopTitleRes::install(layout, {Gem, PlayerHonor});
        // A purchase is followed at once by a request to fill the shown army. The redraw in
        // between shows the new supply even if that request is refused.
        buySoldier::install(*this, source_, [this](ArmySource::Payment payment) {
            drill_.buySoldier(payment, [this] {
                show();
                refill();
            });
        });
    }

    void leave() {
        // Copied because closing may destroy this window, and the callback still has to run
        // afterwards.
        const auto closed = closed_;
        close();
        if (closed) closed();
    }

    // ---- showing

    void show() {
        // Without rows the data hasn't arrived yet, so an early call does nothing.
        if (rows_.empty()) return;
        // Cleared first, so that a tab whose position has no army shows free places and not the
        // army drawn before.
        army_.reset();
        if (const auto armies = source_.armies())
            for (const auto& [id, army] : *armies) {
                if (army.position == position()) army_ = army;
                markTab(army);
            }
        units_ = army_ ? source_.unitsOf(*army_) : std::vector<PlayerArmyUnit>{};
        showSupplies();
        showFigures();
        // Two places share a row: 1 and 2 give index 0, 5 and 6 give index 2. Places without a
        // unit get an empty one, which clears what they showed.
        for (int place = 1; place <= placesShown; ++place)
            rows_[static_cast<std::size_t>((place - 1) / 2)]->setCropData(place, unitAt(place));
    }

    // Marks an army that has no soldiers, and one that is away.
    void markTab(const PlayerArmy& army) {
        // An army whose position has no tab is skipped, as the position becomes an index into the
        // tabs.
        if (army.position < 1 || army.position > tabs_.count()) return;
        const auto mark = [&tab = tabs_.button(army.position - 1)](const char* sign, bool shown) {
            if (Node* node = tab.find(sign)) node->setVisible(shown);
        };
        mark("out", army.status != 0);
        // An army without units gets the dot as well, since all_of is true for an empty range.
        mark("dot", std::ranges::all_of(source_.unitsOf(army), std::logical_not(), &PlayerArmyUnit::soldier_num));
    }

    // Returns general and unit together or nothing at all. The rows and chooseSoldiers rely on
    // this when they read one after checking the other.
    CropData unitAt(int place) const {
        const auto unit = std::ranges::find(units_, place, &PlayerArmyUnit::unit);
        if (unit == units_.end()) return {};
        const auto general = source_.general(unit->general_id);
        if (!general) return {};
        return {*general, *unit};
    }

    void showFigure(const char* name, const std::string& text) {
        if (auto* label = dynamic_cast<Label*>(find(name))) label->setText(text);  // the layout for wars has no load
    }

    void showSupplies() {
        if (currencies_) currencies_->update();
        if (source_.buysSoldiers()) buySoldier::showCount(*this, source_);
        if (!source_.waitsForRefill()) return setText("idle", gameTools::groupedCount(source_.idleSoldiers()));
        // Each drawing starts a new countdown, so the old one must end first, or both would write
        // to the same label.
        stop(waiting_);
        waiting_ = countDown(army_ ? source_.nextRefill(*army_) : 0, [this](std::int64_t left) {
            setText("idle", gameTools::convertSecondToString(left, gameTools::ClockType::MINSSCONDS));
        });
    }

    // Figures of an army without a leader appear as dashes. The sums come from units_, so show
    // must have refreshed it before.
    void showFigures() {
        const bool led = army_ && army_->leader_general_id != 0;
        long long power = 0, soldiers = 0;
        // Soldiers count only in units that have a kind.
        for (const PlayerArmyUnit& unit : units_)
            power += unit.power, soldiers += unit.soldier_id ? unit.soldier_num : 0;
        const auto figure = [this, led](const char* name, long long value) {
            showFigure(name, led ? gameTools::groupedCount(value) : "-");
        };
        const data::General* leader = led ? GeneralMode::GetBasicInfo(army_->leader_general_id, 1) : nullptr;
        setText("leader", leader ? g_tr(leader->general_name) : "-");
        if (Node* away = find("away")) away->setVisible(army_ && army_->status != 0);
        setText("units", std::to_string(units_.size()) + "/" + std::to_string(source_.unitsAllowed()));
        figure("power", power);
        figure("weight", led ? army_->weight : 0);
        figure("soldiers", soldiers);
        // An army without a leader is remembered with power 0, so the first leader makes its whole
        // power count as a gain.
        if (!led) power = 0;
        // From 1200 to 1500 the window announces 300. The first drawing after a change of tab has
        // nothing to compare with, and a loss is just stored.
        if (power_ && power > *power_) openWindow<DrillPowerUpView>(power - *power_, *this);
        power_ = power;
    }

    // ---- changes by the player

    bool mayEdit() const {
        // A position without an army is open to changes, too, so that its first general can be
        // placed.
        if (!army_ || army_->status == 0) return true;
        g_msgBox->show(g_tr("errorEditDrill"));
        return false;
    }

    // Offers the generals who are free, with the one who holds the place in front. Choosing that
    // one again takes him out of the army.
    void chooseGeneral(const CropData& unit, int place) {
        if (source_.waitsForRefill() || !mayEdit()) return;
        std::vector<PlayerGeneral> free;
        if (const auto generals = source_.generals())
            std::ranges::copy_if(*generals, std::back_inserter(free), [](const PlayerGeneral& general) {
                return general.status == 0 && general.army_id == 0;
            });
        // The stable sort keeps this reversed order within a quality: A(3), C(5), B(3) becomes B,
        // C, A and then C, B, A.
        std::ranges::reverse(free);  // among generals of one quality, the newest comes first
        std::ranges::stable_sort(free, std::greater(), [](const PlayerGeneral& general) {
            const data::General* row = GeneralMode::GetBasicInfo(general.general_id, 1);
            return row ? row->general_quality : 0;
        });
        if (unit.generalData) free.insert(free.begin(), *unit.generalData);
        const auto picked = bound([this, place, current = unit.generalData](const PlayerGeneral& general) {
            // The general as he was when the chooser opened is compared, and a match sends 0,
            // which frees the place.
            const bool leaves = current && current->general_id == general.general_id;
            drill_.setGeneral(position(), place, leaves ? 0 : general.general_id, [this] { show(); });
        });
        openWindow<SelectGeneralView>(std::move(free), unit.generalData, picked, !source_.isHome());
    }

    void chooseSoldiers(const CropData& unit, int place) {
        // Soldiers need a general. The message leads on to the choice of one if the player
        // confirms.
        if (!unit.generalData) {
            MsgBox::Options options;
            options.callback = bound([this, place](int event) {
                if (event == MsgBox::ok) chooseGeneral({}, place);
            });
            return g_msgBox->show(g_tr("errorSelectGeneral"), options);
        }
        if (!mayEdit()) return;
        const auto picked = bound([this, place](int soldier, int num) { setSoldier(place, soldier, num); });
        // In a war the unit can be read directly, because unitAt never gives a general without it.
        // At home the last callback holds copies of the army's number and closed_, so it can
        // reopen the drill ground without this window.
        if (!source_.isHome())
            openWindow<CrossSelectArmy>(source_, *unit.armyUnitData, picked);
        else if (const auto idle = source_.idle())
            openWindow<SelectArmyView>(*idle, unit, picked, bound([this] { leave(); }),
                                       [army = position(), closed = closed_] { DrillView::open(army, closed); });
    }

    void setSoldier(int place, int soldier, int num) {
        drill_.setSoldier(position(), place, soldier, num, [this] {
            show();
            // If the guide reports a step, the window closes after the redraw.
            if (g_guideManager->execute()) close();
        });
    }

    // At home the server fills only units that have a kind of soldiers. In a war a general is enough.
    void fill() {
        const bool fillable = source_.isHome()
                                  ? std::ranges::any_of(units_, [](auto& unit) { return unit.soldier_id != 0; })
                                  : army_ && army_->leader_general_id > 0;
        fillable ? refill() : toast("errorNoSoldier");
    }

    void refill() {
        const auto filled = [this] {
            toast("fullSuc");
            show();
            offerOthers();
        };
        // A refusal, for instance, still leads to the offer of other soldiers, so both outcomes
        // end in offerOthers.
        drill_.fullfillSoldier(position(), filled, [this] { offerOthers(); });
    }

    void offerOthers() {
        if (!source_.isHome() || !army_ || army_->status != 0) return;
        offerOtherSoldiers(units_, bound([this] {
                               const auto unit = std::ranges::find_if(units_, hasRoom);
                               // Searches units_ when the player answers, since a redraw may have
                               // replaced the list after the question was asked. The first unit
                               // with room is taken.
                               if (unit != units_.end()) chooseSoldiers(unitAt(unit->unit), unit->unit);
                           }));
    }

    // Must stay above drill_, whose initialiser copies it.
    const ArmySource source_;
    const DrillMode drill_{*this, source_};
    Tabs tabs_;
    std::function<void()> closed_;
    TopTitleRes* currencies_ = nullptr;
    int waiting_ = 0;  // timer that counts down to the next refill
    std::vector<DrillItemView*> rows_;
    std::optional<PlayerArmy> army_;
    std::vector<PlayerArmyUnit> units_;
    std::optional<long long> power_;  // power of the shown army when it was last drawn
};

}  // namespace

void DrillView::open(int army, std::function<void()> closed) {
    openWindow<DrillWindow>(ArmySource(), army, std::move(closed));
}

void DrillView::open(War war, int army, std::function<void()> closed) {
    openWindow<DrillWindow>(ArmySource(war), army, std::move(closed));
}
