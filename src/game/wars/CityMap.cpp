/*
 * Shows the camp map of the city battle, with its cities, the phase of the round, the occupation
 * and the player's sign-up. The window first draws the cities from the tables, then asks the
 * server and fills in the rest as answers and change signals arrive. It keeps asking for the
 * round, and a new phase also makes it ask for the sign-up again. The functions of `CityMap` at
 * the end open the window or reach the one that is open.
 */
#include "game/wars/CityMap.h"

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/alliance.h"
#include "doors/tasks.h"
#include "game/wars/CityShow.h"
#include "game/wars/CityTechnologyLayer.h"
#include "game/wars/cityStandings.h"
#include "game/wars/warParts.h"
#include "kit/BaseLayer.h"
#include "kit/HelpInfoBox.h"
#include "kit/airBox.h"
#include "kit/resourcesInterface.h"
#include "state/AllianceMode.h"
#include "state/CityBattleMode.h"
#include "state/PlayerMode.h"

namespace {

namespace Status = Consts::CityBattleStatus;

// Only these cities can be tapped, and only their flags follow the occupation.
bool isContested(const data::Country_city_map& city) { return city.city_type == 2; }

class CampMap : public BaseLayer {
public:
    CampMap() {
        g_resourcesInterface->installResources(loadUI("CityBattle_panel_03"));
        showCities();
        wireTopBar();
        wireMenu();
        askOutput();
        // A collection may have succeeded although its answer was lost.
        whenCaughtUp([this] { askOutput(); });
        followRound();
        followOccupation();
    }

    CityMap::GiftData giftData;

    // Rewrites the label of every city that has a button, so a mark on a city signed for earlier
    // disappears. During CLAC_REWARD and FINISH no sign-up is marked, even if one is passed in.
    void showSign(const std::optional<CitySignUp>& signUp) {
        const int status = CityBattleMode::GetPrepareStatus();
        const bool counts = signUp && status != Status::CLAC_REWARD && status != Status::FINISH;
        for (const data::Country_city_map& city : g_data->country_city_map)
            if (Node* button = buttonOf(city.id)) {
                const bool marked = counts && signUp->city_id == city.id;
                button->get<Label>("Text_12").setText(g_tr(city.ctiy_name) +
                                                      (marked ? "(" + g_tr("city_battle_alread_sign") + ")" : ""));
            }
    }

private:
    // Gives null for a city that has no button on the panel, so callers must test the result.
    Node* buttonOf(int cityId) const { return ui("Panel_an").child("Button_" + std::to_string(cityId)); }

    void showCities() {
        for (const data::Country_city_map& city : g_data->country_city_map) {
            Node* button = buttonOf(city.id);
            if (!button) continue;
            button->get<Image>("picture").setPath(resManager::getResPath(city.city_pic));
            button->get<Label>("Text_12").setText(g_tr(city.ctiy_name));
            wars::showCampFlag(button->get<Image>("Image_zl"), city.default_belong);
            if (isContested(city)) actOn(*button, [id = city.id] { CityShow::open(id); });
        }
    }

    void wireTopBar() {
        constexpr int help = 54;
        actOn("Image_6", CityBattleRankList::open);
        // Also passed to the reward window's signal, so the dot is checked again once rewards have
        // been cleaned there.
        const auto markRewards = [this] { CityBattleReward::showWhetherAnyWaits(ui("reward_dot")); };
        actOn("Image_3", [this, markRewards] {
            CityBattleReward::open()->cleaned.on(life(), [this, markRewards] { later(0, markRewards); });
        });
        markRewards();
        actOn("Panel_ss", CityBattleOccupyInfo::open);
        actOn("Image_wenh", [] { HelpInfoBox::show(help); });
    }

    void wireMenu() {
        closeOn("Button_dituanniu1");
        actOn("btn_science", CityTechnologyLayer::open);
        actOn("btn_tasks",
              [] { g_AllianceMode->getSelfHaveAlliance() ? TaskWeekBattle::open() : toast("battleHallNoAlliance"); });
        // The image shows only while none of the three offers has been used: counters 0, 0, 0 show
        // it, and 0, 1, 0 hide it. The handler is attached before the request so that it can't
        // miss the answer.
        g_playerDonateMode->changed.on(life(), [this](const PlayerCitybattleDonate& made, const auto&) {
            ui("Image_4").setVisible(std::max({made.button1_counter, made.button2_counter, made.button3_counter}) <= 0);
        });
        g_playerDonateMode->RequestData_Async();
    }

    // Asks through the capital of the player's own camp and replaces `giftData` with the answer.
    // The capital's own entry is taken out, so the map holds only the other cities. A failed
    // request keeps the previous data.
    void askOutput() {
        const data::Country_city_map* capital = CityBattleMode::GetCityMapConfig(wars::ownCamp());
        if (!capital) return;
        post("city_battle/output", {{"city_id", capital->id}, {"is_get_time", 1}}, [this, capital](const Reply& reply) {
            if (!reply) return;
            giftData = reply.data.as<CityMap::GiftData>();
            giftData.erase(capital->id);
        });
    }

    // Attaches the handler first, so the first answer to askRound already reaches showStatus.
    void followRound() {
        CityBattleMode::round().changed.on(life(), [this](const CityRoundInfo& now, const auto&) { showStatus(now); });
        askRound();
    }

    // Asks again and again, because no push announces a new phase and players wait here for the battle.
    void askRound() {
        constexpr int pause = 10;
        CityBattleMode::round().request({}, Busy::quiet);
        // Nothing is shown while these 10 seconds run, so the tick does nothing. The end of the
        // countdown calls askRound again, which keeps the cycle going.
        countDown(
            g_clock->getCurServerTime() + pause, [](std::int64_t) {}, [this] { askRound(); });
    }

    void showStatus(const CityRoundInfo& round) {
        // The round is requested every 10 seconds, so an unchanged phase stops here and doesn't
        // ask for the sign-up again. `status_` starts empty, which lets the first answer through
        // whatever its phase.
        if (status_ == round.status) return;
        status_ = round.status;
        // A status outside this range has no text, so the panel is hidden. Within it the texts are
        // numbered from 1: NOT_START uses "city_battle_status1".
        const bool known = round.status >= Status::NOT_START && round.status <= Status::FINISH;
        ui("Panel_status").setVisible(known);
        if (known)
            setText("Text_status",
                    g_tr("city_battle_status_str") +
                        g_tr("city_battle_status" + std::to_string(round.status - Status::NOT_START + 1)));
        CityBattleMode::AsyncGetSignInfo(bound([this](const std::optional<CitySignInfo>& info) {
            if (info) showSign(info->player);
        }));
    }

    void followOccupation() {
        auto& occupation = CityBattleMode::occupation();
        occupation.changed.on(life(), [this](const CityOccupation& now, const auto&) { showOccupation(now); });
        // Stale data is requested, and the handler above draws the answer. Fresh data is drawn
        // directly, because without a request nothing would trigger the handler.
        occupation.isStale() ? occupation.request({}, Busy::yes) : showOccupation(*occupation.held());
    }

    void showOccupation(const CityOccupation& occupation) {
        constexpr int cseason_duration = 5;
        const int rounds = static_cast<int>(data::countrySetting(cseason_duration));
        // Counts the rounds already over: with 10 in a season and 3 remaining it shows "7/10". At
        // 0 remaining, the text about the reset takes its place.
        setText("Text_sy1_0", occupation.remain_round > 0
                                  ? std::to_string(rounds - occupation.remain_round) + "/" + std::to_string(rounds)
                                  : g_tr("city_battle_season_reset"));
        // Camps outside 1 to `wars::camps` are skipped, as their number is used to build the
        // label's name.
        for (const CityOccupation::Camp& camp : occupation.camp_data)
            if (camp.camp_id >= 1 && camp.camp_id <= wars::camps)
                setText("Text_s" + std::to_string(camp.camp_id), std::to_string(camp.city_number));
        // The other cities keep the flag of their default owner from showCities.
        for (const data::Country_city_map& city : g_data->country_city_map)
            if (Node* button = buttonOf(city.id); button && isContested(city))
                wars::showCampFlag(button->get<Image>("Image_zl"), CityBattleMode::GetCityCamp(city.id));
    }

    std::optional<int> status_;
};

}  // namespace

// A player without a camp gets the alliance's camp window instead of the map. Those who don't
// manage the alliance are also told that there is no camp yet.
void CityMap::open() {
    if (wars::ownCamp() > 0) return void(openOnly<CampMap>());
    if (!g_AllianceMode->isAllianceManager()) toast("city_battle_battle_nocamp");
    AllianceManageCamp::show();
}

// Points into the open window, so changes made through it reach the map's own data. It is null
// when no map is open and must not be kept after the window closes.
CityMap::GiftData* CityMap::GetGiftData() {
    auto* map = theOpen<CampMap>();
    return map ? &map->giftData : nullptr;
}

// Does nothing when the map isn't open.
void CityMap::UpdateSign() {
    if (auto* map = theOpen<CampMap>()) map->showSign(CityBattleMode::GetSignData());
}
