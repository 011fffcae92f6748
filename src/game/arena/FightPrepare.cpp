/*
 * Runs the arena window, where a player places his generals, looks for an opponent and reaches the
 * shop, rewards, reports and ranking. FightPrepare::show() checks the conditions, opens the window
 * and hands init() to arena::withFreshRecord(). From then on, changes of g_expeditionData call
 * updateView(), which redraws from the held record. Two lineups are kept apart: saved_ is what the
 * record last named, working_ is what taps edit, and savePosition() posts working_ when the two
 * differ.
 */
#include "doors/arena.h"

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/prices.h"
#include "data/settings.h"
#include "data/tables.h"
#include "doors/guide.h"
#include "doors/shop.h"
#include "duel/lineup.h"
#include "game/arena/FightPreview.h"
#include "game/arena/FightRankLevelUpEffect.h"
#include "game/arena/FightRankList.h"
#include "game/arena/FightReports.h"
#include "game/arena/FightReward.h"
#include "game/arena/arenaRecord.h"
#include "kit/HelpInfoBox.h"
#include "kit/airBox.h"
#include "kit/cellRows.h"
#include "kit/gameTools.h"
#include "kit/icons.h"
#include "kit/rewards.h"
#include "stage/widgets/tap.h"
#include "state/ExpeditionData.h"
#include "state/GeneralMode.h"
#include "state/format.h"

namespace {

constexpr const char* windowName = "FightPrepare";
// makeCell() adds the weapon type to weaponIcons, so type 2 gives picture 1012602.
constexpr int helpPage = 24, weaponIcons = 1012600;
// Ids under which the guide finds its targets. listGenerals() adds a place to firstCell, so three
// bouts take 9999402 to 9999404, right up to doneButton. A fourth bout would collide with it.
enum Guided { placingButton = 9999401, firstCell, doneButton = 9999405, fightButton };
// The order counts: listGenerals() uses the index in this array as its first sort key.
constexpr std::array taughtGenerals{20026, 20022, 10050};
constexpr std::array seasonPauses{2.0, 5.0, 30.0};

using Lineup = std::array<int, duel::bouts>;  // general ids by bout; 0 for an empty place

Lineup lineupOf(const PkPlayerInfo& record) { return {record.general_1, record.general_2, record.general_3}; }

// Empties the places of generals that have turned god since they were placed. They have a new id, so no cell could
// remove them.
Lineup stillOwned(Lineup placed) {
    for (int& id : placed)
        if (!g_GeneralMode->getOwnedGeneralByOriginalId(id)) id = 0;
    return placed;
}

// The window has two modes. With placing_ false it shows the duel buttons and large portraits;
// with placing_ true the portraits shrink and the list of generals slides in.
class ArenaWindow : public BaseLayer {
public:
    ArenaWindow() {
        // openArena() looks the window up by this name.
        setName(windowName);
        loadUI("Arena_panel");
    }

    void init() {
        // While placing, this button only leaves that mode. It takes another press to close the
        // window.
        closeOn("Button_1", [this] { placing_ ? onAfterSave() : close(true); });
        actOn("Button_wenh", [] { HelpInfoBox::show(helpPage); });
        actOn("Button_wd", [] { gameFeatures::gotoGameFeature(gameFeatures::SHOP, {.tag = ShopLayer::merit}); });
        actOn("Button_6_0", [this] { togglePlacing(); });
        actOn("Button_jl", [] { openWindow<FightReward>()->start(); });
        actOn("Button_juntuan01", [this] {
            // The flag must be cleared first, because updateView() reads it to show or hide the
            // mark on this button.
            g_expeditionData->isHaveNewReport = false;
            updateView();
            openWindow<FightReports>();
        });
        actOn("Button_juntuan02", [] { openWindow<FightRankList>(); });
        actOn("Button_6", [this] { savePosition(); });
        actOn("Button_3", [this] { match(); });
        // showLineup() shows either the "_0" picture of an empty place or the portrait of a filled
        // one. A tap on the empty picture switches the mode, while a tap on a portrait can only
        // end placing.
        for (const std::string bout : {"1", "2", "3"}) {
            actOn("Image_r" + bout + "_0", [this] { togglePlacing(); });
            regBtnCallback("Image_r" + bout, [this] {
                if (placing_) onAfterSave();
            });
        }
        g_expeditionData->changed.on(life(), [this](auto&, auto&) { updateView(); });
        updateView();
        // The buttons are registered before execute(), so that a guide step can find them.
        g_guideManager->registComponent(placingButton, ui("Button_6_0"));
        g_guideManager->registComponent(doneButton, ui("Button_6"));
        g_guideManager->registComponent(fightButton, ui("Button_3"));
        g_guideManager->execute();
    }

private:
    void updateView() {
        const auto record = g_expeditionData->held();
        if (!record) return;
        setText("Text_pm1_0", gameTools::groupedCount(record->score));
        // A rank id below 1 is treated as row 1, here and in checkRankLevelUp().
        arena::showRank(ui("Panel_4"), std::max(record->duel_rank_id, 1));
        if (const data::Duel_rank* rank = g_data->duel_rank.find(std::max(record->duel_rank_id, 1)))
            setText("rank_name", arena::nameOf(*rank));
        // Picks are replaced only when the record names another lineup. Otherwise any refresh,
        // such as the season polling, would wipe what the player has not saved yet. saved_ starts
        // empty, so the first record is always taken. It keeps the ids as recorded: if 7 is no
        // longer owned, {5, 7, 9} stays in saved_ while working_ becomes {5, 0, 9}.
        if (const Lineup placed = lineupOf(*record); saved_ != placed) {
            saved_ = placed;
            working_ = stillOwned(placed);
        }
        showLineup();
        ui("Button_jl")
            .get("Image_2")
            .setVisible(g_expeditionData->IsHaveDailyTimesReward() || g_expeditionData->IsHaveDailyRankReward());
        ui("Button_juntuan01").get("Image_2").setVisible(g_expeditionData->isHaveNewReport);
        showPrice(*record);
        showSeason(record->round_info);
    }

    void showPrice(const PkPlayerInfo& record) {
        const data::Duel_initdata& rules = *g_data->duel_initdata.find(1);
        const bool free = record.free_search_times_per_day > 0;
        data::Amount price;
        // The price is that of the next search: after two bought today, number 3 is looked up.
        // With free searches left, no price is looked up and the text shows the free count
        // instead.
        if (!free) price = data::priceOf(rules.battle_cost, record.current_day_buy_times + 1).value_or(price);
        const std::string currency = std::to_string(price.currency);
        Image& coin = ui("Button_3").get<Image>("Image_1");
        coin.setVisible(price.currency > 0);
        if (price.currency > 0) coin.setPath(resManager::getResPath(Consts::CurrencyDefaultId + price.currency));
        setText("Text_dq_1", free ? g_tr("peripheral_fight_free_times",
                                         {{"current", record.free_search_times_per_day}, {"max", rules.default_num}})
                             : price.currency > 0
                                 ? g_tr("peripheral_fight_buy_cost", {{"cnt", gameTools::groupedCount(price.num)},
                                                                      {"costtype", g_tr("assets" + currency)}})
                                 : "");
    }

    void showSeason(const DuelRound& season) {
        // A running season (status 1) counts down to its end, a coming one (0) to its start. Other
        // states give 0, which means no countdown and the error tip.
        const long long target = season.status == 1 ? season.end_time : season.status == 0 ? season.start_time : 0;
        setText("Text_djsj", g_tr(target <= 0          ? "peripheral_season_tip_err"
                                  : season.status == 1 ? "peripheral_season_tip_close"
                                                       : "peripheral_season_tip_open"));
        // updateView() comes here on each change of the data, so an unchanged target must leave
        // the timer alone. This also keeps the polling of askForNextSeason() going until the
        // record names a new time.
        if (std::exchange(seasonTarget_, target) == target) return;
        // The countdown and the polling share seasonTimer_, so this ends whichever of them is
        // active.
        stop(seasonTimer_);
        setText("Text_djsj_0", "");
        if (target > 0) seasonTimer_ = countDown("Text_djsj_0", target, [this] { askForNextSeason(0); });
    }

    // Asks for the record again and again. The timer stops when the record names another time.
    void askForNextSeason(std::size_t asked) {
        // The pauses grow and then stay at the last value: 2, 5, 30, 30 and so on.
        seasonTimer_ = later(seasonPauses[std::min(asked, seasonPauses.size() - 1)], [this, asked] {
            // The next wait is set up before the request, so seasonTimer_ already names it when
            // the answer reaches showSeason(), and a failed request does not end the polling.
            askForNextSeason(asked + 1);
            g_expeditionData->request({}, Busy::quiet);
        });
    }

    void showLineup() {
        for (int i = 0; i < duel::bouts; ++i) {
            const std::string bout = std::to_string(i + 1);
            // An id without a table row is drawn as an empty place.
            const data::General* general = g_data->general.find(duel::generalRow(working_[i]));
            ui("Image_r" + bout + "_0").setVisible(!general);
            ui("Image_r" + bout).setVisible(general != nullptr);
            if (general) setPicture("Image_r" + bout, general->general_big_icon);
            ui("Panel_" + bout)
                .get<Label>("Text_mz1")
                .setText(general ? g_tr(general->general_name) : g_tr("peripheral_todo"));
        }
        // The list's cells show the bout numbers too, so they are refreshed with the portraits.
        for (const auto& [id, cell] : cells_) showMarks(*cell, id);
    }

    void showMarks(Node& cell, int id) const {
        // A general in working_[1] gets Image_num2; one that is not placed gets no number.
        for (int i = 0; i < duel::bouts; ++i)
            cell.get("Image_num" + std::to_string(i + 1)).setVisible(working_[i] == id);
    }

    bool complete() const {
        return std::ranges::all_of(working_, [](int id) { return id > 0; });
    }

    // ---- placing

    void togglePlacing() {
        if (placing_) return onAfterSave();
        showMode(true);
        listGenerals();
        // The celebration covers the screen, so it is tried only when execute() returns false.
        if (!g_guideManager->execute()) FightPrepare::checkRankLevelUp();
    }

    // Nothing is saved here. Cancelling comes this way as well as a successful save.
    void onAfterSave() { showMode(false); }

    void showMode(bool placing) {
        placing_ = placing;
        ui("buttonsCon").setVisible(!placing);
        ui("Button_3").setVisible(!placing);
        Node &portraits = ui("Panel_s1"), &list = ui("Panel_s2");
        const double seconds = placing ? 0.25 : 0.15;
        // Moves still in progress are stopped first, so that quick switching does not leave two of
        // them pulling at the same node.
        portraits.stopAll();
        portraits.run(stage::together(
            {stage::moveTo(seconds, {placing ? -30.0 : 13.0, 345}), stage::scaleTo(seconds, placing ? 0.75 : 1)}));
        list.stopAll();
        list.setVisible(placing);
        // The list starts from x 1300 each time and slides to 808. On leaving it is hidden at
        // once, without a slide.
        list.setPosition(1300, 33);
        if (placing) list.run(stage::moveTo(seconds, {808, 33}));
    }

    // Sorts the strongest generals first. During the tutorial, those that it speaks of come before them.
    void listGenerals() {
        std::vector<GeneralMode::General> owned;
        // Generals without a table row are dropped here. The sort below and makeCell() rely on
        // that when they dereference find().
        for (const auto& [id, general] : g_GeneralMode->getOwnedGenerals())
            if (g_data->general.find(duel::generalRow(id))) owned.push_back(general);
        const bool taught = g_guideManager->getLastShowStep() != nullptr;
        // The smallest key comes first, so quality and level are negated. During the tutorial
        // 20026 gets 0, 20022 gets 1, 10050 gets 2 and the others 3; outside it all get 0. Equal
        // keys keep the order of the owned generals.
        std::ranges::stable_sort(owned, {}, [&](const GeneralMode::General& general) {
            const data::General& row = *g_data->general.find(duel::generalRow(general->general_id));
            return std::tuple(
                taught ? std::ranges::find(taughtGenerals, general->general_id) - taughtGenerals.begin() : 0,
                -row.general_quality, -general->lv);
        });
        // cells_ holds plain pointers to nodes that go into the list, so it has to be emptied
        // along with the list.
        cells_.clear();
        ListView& list = ui<ListView>("ListView_1");
        list.clear();
        for (int place = 0; const auto& general : owned) {
            const NodePtr cell = makeCell(*general);
            addToRows(list, cell, 3);
            // Only the first cells, one for each bout, become targets of the guide.
            if (place < duel::bouts) g_guideManager->registComponent(firstCell + place++, *cell);
        }
    }

    NodePtr makeCell(const PlayerGeneral& general) {
        const int id = general.general_id;
        const data::General& row = *g_data->general.find(duel::generalRow(id));
        const auto cell = std::make_shared<BaseWidget>();
        cell->LoadUI("Arena_panel1");
        cell->setName("general_" + std::to_string(id));
        showIcon(cell->ui("Image_1"), {Consts::DropType::General, row.id, general.lv}, {.tip = false})
            ->showGeneralServerStarLv(general.star_lv);
        cell->setText("Text_2", g_tr(row.general_name));
        if (row.weapon_type > 0) cell->setPicture("weapon", weaponIcons + row.weapon_type);
        showMarks(*cell, id);
        actOn(*cell, [this, id] { toggle(id); });
        cells_[id] = cell.get();
        return cell;
    }

    // A tap on a placed general removes him and the others keep their bouts; a tap on another puts
    // him in the first free place. From {5, 0, 9}, tapping 7 gives {5, 7, 9}, and tapping 5 then
    // gives {0, 7, 9}. With no free place the lineup stays as it is and a toast tells so.
    void toggle(int id) {
        if (const auto held = std::ranges::find(working_, id); held != working_.end())
            *held = 0;
        else if (const auto free = std::ranges::find_if(working_, [](int placed) { return placed <= 0; });
                 free != working_.end())
            *free = id;
        else
            toast("peripheral_prepare_full");
        showLineup();
        g_guideManager->execute();
    }

    void savePosition() {
        if (!complete()) return toast("peripheral_prepare_general_error");
        // On a failed reply the window stays in placing mode with the picks intact.
        const auto saved = [this](const Reply& reply) {
            if (!reply) return;
            onAfterSave();
            g_guideManager->execute();
        };
        // An unchanged lineup needs no request, but takes the same path as a successful save, so
        // the guide moves on too.
        if (saved_ == working_) return saved({.ok = true});
        post("pk/pkPosition",
             g_guideManager->withSteps(
                 {{"general_1", working_[0]}, {"general_2", working_[1]}, {"general_3", working_[2]}}),
             saved, Busy::yes);
    }

    void match() {
        g_guideManager->execute();
        if (!complete()) {
            // Button_3 is hidden while placing, so from that button the switch opens the list for
            // the player to fill the gaps.
            togglePlacing();
            return toast("peripheral_fight_general_error");
        }
        post(
            "pk/pkMatch", Json::object(),
            [](const Reply& reply) {
                if (reply)
                    FightPreview::fight(reply.data["me"].as<duel::PkLineup>(),
                                        reply.data["target"].as<duel::PkLineup>(), reply.data["pk_id"].integer());
            },
            Busy::yes);
    }

    std::optional<Lineup> saved_;
    Lineup working_{};
    std::map<int, Node*> cells_;  // by general id
    bool placing_ = false;
    // 0 stands for no countdown, which is also what showSeason() computes for an unknown status.
    long long seasonTarget_ = 0;
    int seasonTimer_ = 0;
};

Node* openArena() { return g_sceneManager->root(SceneManager::ui)->child(windowName); }

}  // namespace

void FightPrepare::show() {
    if (!g_expeditionData->checkIsDataRequestEnable()) {
        // The setting holds the id of a row in the build table, not a level. The toast takes both
        // the name and the level from that row.
        if (const data::Build* needed =
                g_data->build.find(static_cast<int>(data::setting(data::Setting::duel_open_lv))))
            toast("openWuDouCondition", {{"build_name", g_tr(needed->build_name)}, {"build_lv", needed->build_level}});
        return;
    }
    const int least = static_cast<int>(data::setting(data::Setting::duel_general_num));
    if (std::ssize(g_GeneralMode->getOwnedGenerals()) < least)
        return toast("openWuDouConditionGeneral", {{"cnt", least}});
    g_guideManager->removeGameFeature(gameFeatures::TOURNAMENT);
    ArenaWindow* window = openWindow<ArenaWindow>();
    g_guideManager->registGameFeature(*window, gameFeatures::TOURNAMENT);
    // init() reads the record and starts the guide, so it is left to withFreshRecord() and not
    // called directly.
    arena::withFreshRecord(*window, [window] { window->init(); });
}

void FightPrepare::checkRankLevelUp() {
    const auto record = g_expeditionData->held();
    if (!record || !openArena()) return;
    // With both ids raised to at least 1, going from 0 to 1 does not count as a rise.
    const int last = std::max(record->prev_duel_rank_id, 1), now = std::max(record->duel_rank_id, 1);
    const data::Duel_rank *from = g_data->duel_rank.find(last), *to = g_data->duel_rank.find(now);
    // Rows are the small steps, and their rank field is the big rank. A rise that also raises this
    // field gets the big celebration; a step within the same big rank gets the small one.
    if (now > last && from && to)
        to->rank > from->rank ? FightRankLevelUpEffect::playBigRankLevelUp(*to)
                              : FightRankLevelUpEffect::playSmallRankLevelUp(*from, *to);
    // This follows any change, so a fall is acknowledged as well, though nothing is played for it.
    if (now != last) g_expeditionData->RequestAnimPlayedAsync();
}
