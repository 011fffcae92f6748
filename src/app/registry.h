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
#include "kit/msgBox.h"
#include "state/ActSevenDayTarget.h"
#include "state/ActSign.h"
#include "state/ActivityData.h"
#include "state/AllianceCommentData.h"
#include "state/AllianceManorData.h"
#include "state/AllianceMissionData.h"
#include "state/AllianceMode.h"
#include "state/BattleHallData.h"
#include "state/ChatData.h"
#include "state/CorData.h"
#include "state/ExpeditionData.h"
#include "state/LimitRewardData.h"
#include "state/LuckyDrawData.h"
#include "state/MailMode.h"
#include "state/MapCollectMode.h"
#include "state/PlayerGrownFundData.h"
#include "state/PlayerGuildData.h"
#include "state/PlayerHelpMode.h"
#include "state/PlayerMode.h"
#include "state/PlayerShop.h"
#include "state/ShopMarketData.h"
#include "state/TaskMode.h"
#include "state/ZhuanPanData.h"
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

    Module<g_PlayerMode> playerMode;
    Module<g_PlayerHelpMode> playerHelpMode;
    Module<g_AllianceMode> allianceMode;
    Module<g_MapCollectMode> mapCollectMode;
    Module<g_TaskMode> taskMode;

    Module<g_gameCommon> gameCommon;
    Module<g_MailMode> mailMode;
    Module<g_playerShop> playerShop;
    Module<g_chatData> chatData;
    Module<g_shopMarketData> shopMarketData;
    Module<g_limitRewardData> limitRewardData;
    Module<g_battleHallData> battleHallData;
    Module<g_allianceMissionData> allianceMissionData;
    Module<g_actSevenDayTarget> actSevenDayTarget;
    Module<g_actSign> actSign;
    Module<g_luckyDrawData> luckyDrawData;
    Module<g_playerGrownFundData> playerGrownFundData;
    Module<g_allianceCommentData> allianceCommentData;
    Module<g_zhuanPanData> zhuanPanData;
    Module<g_playerGuildData> playerGuildData;
    Module<g_activityData> activityData;
    Module<g_corData> corData;
    Module<g_allianceManorData> allianceManorData;
    Module<g_expeditionData> expeditionData;
};
