/*
 * Carries out what a button of a ring stands for. onClick looks the id up in the table `choices`,
 * plays the entry's sound and calls its function with the Target of the ring. The functions share
 * one signature and first check the parts of the Target they need, so a button on a target without
 * them does nothing. From there the work goes to battleManager, to a window or to the server.
 */
#include "game/world/mapRingClick.h"

#include <algorithm>

#include "core/localization.h"
#include "core/musicManager.h"
#include "core/vhHttpEx.h"
#include "data/tables.h"
#include "doors/alliance.h"
#include "doors/army.h"
#include "doors/frame.h"
#include "doors/king.h"
#include "doors/mapwindows.h"
#include "doors/territory.h"
#include "game/world/MapLayer.h"
#include "game/world/mapPlacement.h"
#include "host/log.h"
#include "kit/HelpInfoBox.h"
#include "kit/airBox.h"
#include "state/AllianceMode.h"
#include "state/PlayerBuildMode.h"
#include "state/kingInfoData.h"
#include "state/unionMoveCity.h"

namespace {

using At = const mapRingClick::Target&;
using Q = QueueTypes;
constexpr int warSound = 5000041;

// ---- calling back armies that work or stand guard at the element

void callBack(At at, std::initializer_list<int> types, int riding = 0) {
    const ArmyMap& map = currentMap();
    if (!at.build) return;
    // The order of the types is their priority: the first one for which the player has a march at
    // the element is called back, and the search ends there. With several armies at one element,
    // each tap thus brings home one. `riding` is looked at only if none of the types matched.
    for (const int type : types) {
        const QueueServerData* march = map.getSelfQueueDoing_bigTileIndex_queueType(at.build->id, type);
        if (march) return battleManager::postAndRefresh("map/callbackStayQueue", {{"queueId", march->id}});
    }
    // A member can't call an army back from a rally.
    if (riding && map.getSelfQueueDoing_bigTileIndex_queueType(at.build->id, riding)) toast("queue_back_error_1");
}
void callWorkersBack(At at) {
    callBack(at, {Q::TYPE_COLLECT_ING, Q::TYPE_CITYASSIST_ING, Q::TYPE_GUILDBASE_BUILD, Q::TYPE_GUILDBASE_REPAIR,
                  Q::TYPE_GUILDBASE_DEFEND, Q::TYPE_GUILDWAREHOUSE_BUILD, Q::TYPE_GUILDTOWER_BUILD,
                  Q::TYPE_GUILDCOLLECT_BUILD, Q::TYPE_GUILDCOLLECT_ING});
}
// A garrison that stands alone or was led here by the player can be called back. If the player
// only takes part in somebody's rally, the third type leads to the message instead.
void callGarrisonBack(At at) {
    callBack(at, {Q::TYPE_KINGTOWN_DEFENCE, Q::TYPE_KINGGATHERBATTLE_DEFENCE}, Q::TYPE_KINGGATHERBATTLE_DEFENCEASIST);
}
void callGatherersBack(At at) { callBack(at, {Q::TYPE_COLLECT_ING}); }

// ---- marches

template <void (*order)(const BuildServerData&)>
void march(At at) {
    // The order is a template argument, so each use becomes a plain function that fits into the
    // table. A target without an element, such as a bare tile, is ignored.
    if (at.build) order(*at.build);
}
void gather(At at) {
    if (at.build) battleManager::gotoCollect(*at.build);
}
void driveOff(At at) {
    // The lambda takes its own copy of the element, because the player may have to answer a
    // question first and the Target can be gone by then.
    if (at.build) battleManager::battleHasAvoidMsgShow([build = *at.build] { battleManager::gotoCollect(build); });
}
void occupy(At at) {
    if (!at.build) return;
    battleManager::battleHasAvoidMsgShow(
        [build = *at.build] { battleManager::gotoCollect(build, Consts::FightCostPowerType::CostJudian); });
}
void reinforce(At at) {
    // Needs the owner as well as the element, since the army is sent to a player.
    if (at.build && at.player) battleManager::gotoSendArmy(*at.build, at.player->id);
}
// An army can gather in an alliance's field only if the player has the same kind of field in the city.
template <int building>
void gatherForAlliance(At at) {
    // Chosen at compile time from the template argument. The last branch has no test of its own,
    // so a further kind of building would get the text for iron.
    constexpr const char* missing = building == m_BuildOriginType::gold    ? "worldmap_not_gold"
                                    : building == m_BuildOriginType::food  ? "worldmap_not_food"
                                    : building == m_BuildOriginType::wood  ? "worldmap_not_wood"
                                    : building == m_BuildOriginType::stone ? "worldmap_not_stone"
                                                                           : "worldmap_not_iron";
    if (!g_PlayerBuildMode->FindBuild_OriginID(building)) return toast(missing, Ctp::warning);
    march<battleManager::gotoBuildGuild>(at);
}

template <void (*order)(const QueueServerData&)>
void command(At at) {
    // For a ring made by createForTeam this is the newest record of the march, read at the moment
    // of the press.
    if (at.march) order(*at.march);
}

// ---- moving the castle

void moveCastleTo(Tile tile) {
    enum { chosen = 1, toAlliance = 3 };
    // Decides when the request is sent, not when the window opens, so the type fits the state
    // after the player has agreed.
    const int type = gameTools::canUseUnionMoveCity(tile.x, tile.y) ? toAlliance : chosen;
    g_vhHttp->post(
        "map/changeCastleLocation", {{"type", type}, {"x", tile.x}, {"y", tile.y}},
        [](const Reply& reply) {
            // After a failed request the map stays as it is. After a success the castle isn't
            // moved by hand: the map data is asked for again, and then the rebuilding is played.
            if (!reply) return;
            g_worldMap->requestMapAllData_Manual();
            g_worldMap->playRebuild();
        },
        Busy::yes);
}
// The tap itself sends nothing. The window gets the tile and the function to call for it.
void moveCastle(At at) { mapPlacement::openInputMenu_moveCity({at.tile, moveCastleTo}); }
void inviteToMove(At at) { mapPlacement::openInputMenu_invite({at.tile, AllianceMoveInvite::open}); }

// ---- windows

void describe(At at) {
    if (at.row) resInfoLayer::createLayer(at.row->id);
}
void scout(At at) {
    // The owner and the alliance may be empty here, since an element can lack both; only the
    // element and its row are required.
    if (at.build && at.row) detectLayer::createLayer(*at.build, at.player, at.guild, *at.row);
}
void showOwner(At at) {
    if (at.player) mapPlayerInfoView::open(at.player->id);
}
void showGatherers(At at) {
    if (at.build) mapResGetInfoLayer::createLayer(at.build->id);
}
void showMarch(At at) {
    if (at.march) fightingInfoLayer::createLayer(at.march->id);
}
void showTerritory(At at) {
    if (!at.row || !at.build) return;
    // An element without an alliance counts as not ours, even if the player has none either, and
    // gets the description.
    const bool ours = at.guild && at.guild->id == g_AllianceMode->getGuildId();
    using namespace AllianceManorLayer;
    ours ? open(getIndexByMapElementId(at.row->id)) : AllianceManorDescription::open(*at.build);
}
void showAllianceBuilding(At at) {
    if (at.row && at.build) AllianceManorInfoLayer::open(at.row->id, *at.build);
}
template <AllianceManorResource::Page page>
void openWarehouse(At at) {
    if (at.build) AllianceManorResource::open(page, *at.build);
}
void chooseKing(At) {
    // The king can't be chosen during the battle. Otherwise the king's data is fetched first, and
    // the window opens only if that succeeds, so it doesn't start from old data.
    if (g_kingInfo->isKingBattleStarted()) return toast("kwar_battleing");
    g_kingInfo->request(
        [](const Reply& reply) {
            if (reply) kingEnthroneLayer::open();
        },
        Busy::yes);
}
// Entries with this function make an id known, so that onClick doesn't report it as not found.
void nothing(At) {}

// `silent` has to stay the first value: onClick tests the sound as a truth value, and 0 means
// none.
struct Choice {
    int id;
    enum Sound { silent, sure, war } sound;
    void (*act)(At);
};
using S = Choice;
using namespace m_BuildOriginType;
// The ids are rows of Build_menu_type and must agree with them. Several ids may share a function,
// as 141 and 147 do, and differ only in their row. 136 is also known to the ring as `speedUp`,
// which puts a price on that button, so the two have to change together.
constexpr Choice choices[] = {
    {101, S::sure, describe},
    {102, S::sure, gather},
    {103, S::sure, gather},
    {104, S::sure, gather},
    {105, S::sure, gather},
    {106, S::sure, gather},
    {107, S::sure, march<battleManager::gotoBuildGuild>},
    {108, S::silent, nothing},
    {109, S::sure, showAllianceBuilding},
    {110, S::sure, showTerritory},
    {111, S::sure, march<battleManager::gotoBuildGuild>},
    {112, S::sure, showOwner},
    {113, S::war, scout},
    {114, S::war, march<battleManager::gotoAttack>},
    {115, S::war, march<battleManager::gotoGather>},
    {116, S::sure, showOwner},
    {117, S::sure, [](At) { cityBufferLayer::createLayer(); }},
    {118, S::sure, [](At) { changeMapScene::changeToHome(); }},
    {119, S::sure, reinforce},
    {120, S::sure, gatherForAlliance<gold>},
    {121, S::sure, gatherForAlliance<food>},
    {122, S::sure, gatherForAlliance<wood>},
    {123, S::sure, gatherForAlliance<stone>},
    {124, S::sure, gatherForAlliance<iron>},
    {125, S::sure, callWorkersBack},
    {126, S::sure, march<battleManager::gotoBuildGuild>},
    {127, S::sure, openWarehouse<AllianceManorResource::store>},
    {128, S::sure, openWarehouse<AllianceManorResource::take>},
    {129, S::silent, nothing},
    {130, S::silent, nothing},
    {131, S::silent, nothing},
    {132, S::silent, nothing},
    {133, S::sure, moveCastle},
    {134, S::sure, command<battleManager::gotoBackQueue>},
    {135, S::sure, showMarch},
    {136, S::sure, command<battleManager::speedDialog>},
    {137, S::sure, [](At at) { AllianceManorLayer::openToPlace(at.tile); }},
    {138, S::war, driveOff},
    {139, S::war, nothing},
    {140, S::silent, nothing},
    {141, S::war, march<battleManager::gotoBattleTown>},
    {142, S::war, march<battleManager::gotoGather>},
    {143, S::sure, march<battleManager::showTown>},
    {144, S::war, march<battleManager::gotoGarrison>},
    {145, S::sure, callGarrisonBack},
    {146, S::war, scout},
    {147, S::war, march<battleManager::gotoBattleTown>},
    {148, S::war, march<battleManager::gotoGather>},
    {149, S::sure, march<battleManager::showTown>},
    {150, S::war, march<battleManager::gotoGarrison>},
    {151, S::sure, callGarrisonBack},
    {152, S::war, scout},
    {153, S::sure, showMarch},
    {154, S::sure, [](At) { kingInfoLayer::open(); }},
    {155, S::sure, chooseKing},
    {156, S::sure, [](At) { kingInfoLayer::open(); }},
    {157, S::sure, inviteToMove},
    {158, S::sure, showGatherers},
    {159, S::sure, occupy},
    {160, S::sure, callGatherersBack},
    {161, S::sure, describe},
    {162, S::sure, scout},
    {163, S::sure, showOwner},
    {164, S::sure, showGatherers},
    {165, S::sure, [](At) { HelpInfoBox::show(21); }},
    {166, S::sure, [](At) { HelpInfoBox::show(20); }},
    {167, S::sure, [](At) { HelpInfoBox::show(22); }},
};

}  // namespace

void mapRingClick::onClick(int id, const Target& target) {
    const auto* choice = std::ranges::find(choices, id, &Choice::id);
    // An id that the table lacks leaves a warning in the log and has no other effect, not even a
    // sound.
    if (choice == std::end(choices)) return host::warn("not found func id : " + std::to_string(id));
    if (choice->sound) g_musicManager->playEffect(choice->sound == S::war ? soundPath(warSound) : g_SOUNDS_SURE_PATH());
    choice->act(target);
}
