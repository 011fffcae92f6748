/*
 * Carries out what a tapped bubble stands for, either by a request to the server or by opening a
 * window. The tapped bubble is already hiding when these functions run, so they leave it alone.
 * Sounds play at once, while soldiers set out and buildings change only after a good reply. While
 * the tutorial shows a step, several windows stay shut; harvesting and the free finish move the
 * tutorial on instead.
 */
#include "game/city/homeAirClick.h"

#include <algorithm>
#include <array>
#include <iterator>
#include <optional>

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "core/vhHttpEx.h"
#include "data/tables.h"
#include "doors/arena.h"
#include "doors/army.h"
#include "doors/defence.h"
#include "doors/generals.h"
#include "doors/gods.h"
#include "doors/guide.h"
#include "doors/observatory.h"
#include "game/city/buildingActions.h"
#include "game/city/homeMapArmyShow.h"
#include "game/city/homeMapHelper.h"
#include "game/city/homeMapLayer.h"
#include "kit/msgBox.h"
#include "state/ArmyMode.h"
#include "state/BagMode.h"
#include "state/BuffMode.h"
#include "state/GeneralMode.h"
#include "state/MillData.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerHelpMode.h"
#include "state/PlayerInfoData.h"
#include "state/format.h"

namespace {

struct Camp {
    int kind, sound, soldiers;
};
// Links a camp's building kind to its sound and to the soldier type that homeMapArmyShow expects.
// The two enumerations are separate, so a building kind must not be passed there directly.
constexpr Camp collectors[] = {
    {m_BuildOriginType::infantry, 5000026, m_SoldierOriginType::infantry},
    {m_BuildOriginType::archers, 5000026, m_SoldierOriginType::archer},
    {m_BuildOriginType::cavalry, 5000027, m_SoldierOriginType::cavalry},
    {m_BuildOriginType::car, 5000028, m_SoldierOriginType::vehicles},
};

void play(int sound) { g_musicManager->playEffect(soundPath(sound)); }

// Whether the tutorial shows a step. Some bubbles open no window then.
bool learning() { return g_guideManager->getLastShowStep(); }

// The page of the observatory that has something free.
std::optional<CornucopiaView::Tab> starsPage() {
    using enum CornucopiaView::Tab;
    constexpr int early = 3;  // seconds; the server's clock may be ahead
    constexpr std::array armourPieces{51001, 51002, 51003, 51004, 51005, 51006};
    const auto info = g_playerInfoData->GetData();
    if (!info) return {};
    // With a pause of 3600 seconds and a last use at 10000, this is true from 13597 on, three
    // seconds early.
    const auto rested = [now = g_clock->getCurServerTime()](long long last, data::Setting pause) {
        return now - last + early >= data::setting(pause);
    };
    const auto has = [](int item) { return g_BagMode->findItemNumberById(item) > 0; };

    // The order is the priority, since the first page that fits is returned. If both waits are
    // over, `astrology` opens and `meteors` has to wait for the next tap.
    if (rested(info->bowl_type1_last_time, data::Setting::astrology_free_time)) return astrology;
    if (rested(info->bowl_type2_last_time, data::Setting::high_astrology_free_time)) return meteors;
    // All six pieces are needed; five of them don't open this page.
    if (std::ranges::all_of(armourPieces, has)) return combine;
    if (g_PlayerBuildMode->getMainCityBuilding_lv() >= data::setting(data::Setting::starup_open_lv) &&
        (info->sacrifice_free_flag == 1 || has(52005)))
        return sacrifice;
    // Only the two checks by item below depend on this opening. The pages above have been ruled
    // out by now.
    if (!homeBuilding::isOpen(homeBuilding::starsOpening)) return {};
    if (has(52001)) return astrology;
    return has(52002) ? std::optional(meteors) : std::nullopt;
}

}  // namespace

// Gathers every building of the tapped kind whose harvest bubble can still be tapped, and sends
// them in one request.
void homeAirClick::onClick_harvest(const PlaceEntry& entry) {
    const int kind = entry.configData->origin_build_id;
    // The tapped place is entered by hand, because its bubble is already hiding and the loop skips
    // it. With bubbles on 4, 7 and 9 and a tap on 7 the list becomes 7, 4, 9, with no place twice.
    std::vector<int> places{entry.place()};
    for (const auto& building : g_PlayerBuildMode->FindBuild_Table_OriginID(kind)) {
        Bubble* bubble = homeMapHelper::getAir(building->position, AirType::harvest);
        if (!bubble || !bubble->isCanClick()) continue;
        places.push_back(building->position);
        // The other bubbles hide now, before the server answers, so a quick tap on one of them
        // can't ask for the same harvest again.
        bubble->playClickHide();
    }
    homeBuilding::harvest(kind, places);
    // Doesn't wait for the reply, unlike the free finish below.
    if (learning()) g_guideManager->execute();
}

void homeAirClick::onClick_harvest_Workshop(const PlaceEntry& entry) {
    play(5000029);
    g_vhHttp->post("trap/finishProduce", {{"position", entry.place()}});
}

void homeAirClick::onClick_harvest_Soldiers(const PlaceEntry& entry) {
    const Camp* camp = std::ranges::find(collectors, entry.configData->origin_build_id, &Camp::kind);
    if (camp == std::end(collectors)) return;
    play(camp->sound);
    // The callback keeps a pointer into the static table, which stays valid however late the reply
    // comes.
    g_vhHttp->post("soldier/finishRecruit", {{"position", entry.place()}}, [camp](const Reply& reply) {
        if (reply) homeMapArmyShow::pushArmy(camp->soldiers);
    });
}

// Sends no place, as the request isn't tied to one building. Each entry of the reply sends one
// walking figure, whatever number was healed, and an unknown soldier id is skipped.
void homeAirClick::onClick_harvest_Hospital(const PlaceEntry&) {
    g_vhHttp->post("soldier/doCureInjuredSoldier", Json::object(), [](const Reply& reply) {
        if (!reply) return;
        reply.data.each([](auto, const Value& healed) {
            if (const data::Soldier* soldier = g_data->soldier.find(healed["soldier_id"].integer()))
                homeMapArmyShow::pushArmy(soldier->soldier_type);
        });
    });
}

// Passes on the middle of the mill in world coordinates. If the place has no button, `from` stays
// empty and the request is sent all the same.
void homeAirClick::onClick_harvest_Grindery(const PlaceEntry& entry) {
    std::optional<stage::Vec2> from;
    if (const stage::Node* mill = homeMapLayer::getBuildButtonWithPlace(entry.place()))
        from = mill->toWorld({mill->width() / 2, mill->height() / 2});
    g_millData->RequestCollect_Async(from);
}

void homeAirClick::onClick_LevelUp_Free(const PlaceEntry& entry) {
    // The same value that offerToFinish() sends as `forNothing`.
    constexpr int free = 2;
    play(5000036);
    g_vhHttp->post("build/accelerate", {{"position", entry.place()}, {"type", free}}, [](const Reply& reply) {
        if (!reply) return;
        // Read before takeFinished(), which notifies the director and changes the building, so
        // that the step shown when the reply came decides.
        const bool taught = learning();
        homeBuilding::takeFinished(reply.data);
        if (taught) g_guideManager->execute();
    });
}

void homeAirClick::onClick_Help(const PlaceEntry& entry) { g_PlayerHelpMode->SendHelpAction(entry.place()); }

void homeAirClick::onClick_helpAll_ThePlace(const PlaceEntry&) {
    g_vhHttp->post("player_help/helpAll", Json::object(), [](const Reply& reply) {
        if (reply) g_PlayerHelpMode->RequestSycData();
    });
}

void homeAirClick::onClick_Rampart(const PlaceEntry&) { WallView::open(); }

void homeAirClick::onClick_wanqiangdouzhi_rampart(const PlaceEntry&) {
    constexpr int buff = 474;
    // With an end at 5000 and the clock at 4400 the message shows 600 seconds; at zero or below,
    // the time is left blank.
    const long long left = g_BuffMode->getBuffEndTimeByBuffId(buff) - g_clock->getCurServerTime();
    g_msgBox->show(
        g_tr("air_msgbox_wanqiangyizhi", {{"time", left > 0 ? gameTools::convertSecondToString(left) : ""}}));
}

void homeAirClick::onClick_Bar(const PlaceEntry&) {
    if (learning()) return;
    g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
    PubLayer::open();
}

void homeAirClick::onClick_canWear_MainCity(const PlaceEntry&) {
    // Looked up at the tap, not when the bubble was made; if no general can be equipped by then,
    // nothing opens.
    if (const auto general = g_GeneralMode->canEquipForGeneral()) OfficeLayer::open(*general);
}

void homeAirClick::onClick_sleep_Spectacular(const PlaceEntry&) {
    if (!learning()) DrillView::open(g_ArmyMode->getCurArmy());
}

void homeAirClick::onClick_canUse_god(const PlaceEntry&) {
    if (!learning() && homeBuilding::isOpen(homeBuilding::shrineOpening)) GodGeneralEnhance::open();
}

void homeAirClick::onClick_free_stars(const PlaceEntry&) {
    if (learning()) return;
    // The page is worked out afresh, since the free turn or the items may have gone since the
    // bubble appeared.
    if (const auto page = starsPage()) CornucopiaView::open(*page);
}

void homeAirClick::onClick_wudou(const PlaceEntry&) { FightPrepare::show(); }
