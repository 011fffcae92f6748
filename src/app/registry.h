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
#include "state/PlayerMode.h"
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

    Module<g_gameCommon> gameCommon;
};
