#pragma once
#include "core/autoCallback.h"
#include "core/clock.h"
#include "core/display.h"
#include "core/gameCommon.h"
#include "core/gameManager.h"
#include "core/module.h"
#include "core/musicManager.h"
#include "core/saveCache.h"
#include "core/sceneManager.h"
#include "core/session.h"
#include "core/timeManager.h"
#include "core/vhHttpEx.h"
#include "core/vhNet.h"
#include "kit/airBox.h"
#include "kit/itemTips.h"
#include "kit/msgBox.h"
#include "kit/resourcesInterface.h"
#include "state/ArmyMode.h"
#include "state/BagMode.h"
#include "state/BuffMode.h"
#include "state/EquipmentlMode.h"
#include "state/GeneralMode.h"
#include "state/GroundData.h"
#include "state/MasterMode.h"
#include "state/MillData.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerInfoData.h"
#include "state/PlayerMode.h"
#include "state/PlayerPubMode.h"
#include "state/ScienceMode.h"
#include "state/SoldierMode.h"
#include "state/StudyMode.h"
#include "state/requestManager.h"

// The client's shared modules, made in this order and ended in reverse: each may use those above it from its
// constructor on. A restart ends them all and makes new ones.
struct Registry {
    Module<g_session> session;
    Module<g_vhNet> vhNet;
    Module<g_vhHttp> vhHttp;
    Module<g_display> display;
    Module<g_clock> clock;

    Module<g_autoCallback> autoCallback;
    Module<g_gameManager> gameManager;
    Module<g_sceneManager> sceneManager;
    Module<g_musicManager> musicManager;
    Module<g_requestManager> requestManager;
    Module<g_timeManager> timeManager;
    Module<g_saveCache> saveCache;
    Module<g_msgBox> msgBox;
    Module<g_airBox> airBox;
    Module<g_busyTip> busyTip;
    Module<g_poorNetworkTip> poorNetworkTip;
    Module<g_itemTips> itemTips;
    Module<g_resourcesInterface> resourcesInterface;

    Module<g_PlayerMode> playerMode;
    Module<g_playerDonateMode> playerDonateMode;
    Module<g_PlayerBuildMode> playerBuildMode;
    Module<g_GeneralMode> generalMode;
    Module<g_BagMode> bagMode;
    Module<g_StudyMode> studyMode;
    Module<g_ArmyMode> armyMode;
    Module<g_ArmyUnitMode> armyUnitMode;
    Module<g_SoldierMode> soldierMode;
    Module<g_EquipmentlMode> equipmentlMode;
    Module<g_MasterEquipMode> masterEquipMode;
    Module<g_MasterTalentMode> masterTalentMode;
    Module<g_MasterSkillMode> masterSkillMode;
    Module<g_ScienceMode> scienceMode;
    Module<g_PlayerPubMode> playerPubMode;
    Module<g_PlayerSoldierInjuredMode> playerSoldierInjuredMode;

    Module<g_gameCommon> gameCommon;
    Module<g_TrapMode> trapMode;
    Module<g_BuffMode> buffMode;
    Module<g_playerInfoData> playerInfoData;
    Module<g_millData> millData;
    Module<g_groundData> groundData;
    Module<g_wallData> wallData;
};
