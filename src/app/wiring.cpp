/*
 * Ties the modules of one client to each other, to the screens and to the window, by means of
 * hooks, event handlers and change signals. Answers and pushes from the server reach the models,
 * and the signals of the models then refresh other models, the screens and the tutorial. All of it
 * works on the global modules, so it must run after the registry has made them, and before the
 * first scene is set, since the scene manager gets its parts here. Each new client needs it again,
 * because its modules are new.
 */
#include "app/wiring.h"

#include <cmath>
#include <optional>

#include "app/registry.h"
#include "app/scenes.h"
#include "core/Consts.h"
#include "core/localization.h"
#include "core/versionConfig.h"
#include "data/tables.h"
#include "doors/army.h"
#include "doors/barracks.h"
#include "doors/buildings.h"
#include "doors/frame.h"
#include "doors/items.h"
#include "doors/lord.h"
#include "doors/research.h"
#include "game/activity/PanicView.h"
#include "game/battle/panels.h"
#include "game/buildings/BuildingUIHelper.h"
#include "game/chat/ChatMode.h"
#include "game/city/buildingActions.h"
#include "game/city/homeMapLayer.h"
#include "game/frame/overlay.h"
#include "game/king/kingNoticeLayer.h"
#include "game/login/sdkManager.h"
#include "game/world/MapLayer.h"
#include "host/channel.h"
#include "host/digest.h"
#include "kit/ItemAutoConvertPop.h"
#include "kit/gameTools.h"
#include "stage/window.h"
#include "state/AllianceMissionMode.h"
#include "state/CityBattleMode.h"
#include "state/PlayerBuildMode.h"
#include "state/perPlayer.h"
#include "state/timeLimitMatchData.h"

namespace {

// The id of the player's alliance at its last change, or 0 without an alliance.
constinit PerPlayer<std::optional<long long>> m_alliance;

void wireRequests() {
    auto& hooks = g_vhHttp->hooks;
    // True for any wish of the game manager, so leaving the game counts here as well as a restart.
    hooks.restartPending = [] {
        return g_msgBox->isRestartPending() || g_gameManager->wish() != GameManager::Wish::none;
    };
    hooks.netError = [](auto&) { g_msgBox->showNetError(); };
    hooks.dataError = [] { g_msgBox->showNetDataError(); };
    hooks.inDoubt = [] { g_requestManager->doubtState(); };
    // A request may go out only if there was no doubt about the player's state. In any other case
    // it is held back, even when the doubt has just been settled; the player is told only if the
    // state was overtaken.
    hooks.maySend = [] {
        const auto doubt = g_requestManager->settleDoubt();
        if (doubt == RequestManager::Doubt::overtaken) g_airBox->show(g_tr("stateCaughtUp"), Ctp::warning);
        return doubt == RequestManager::Doubt::none;
    };
    hooks.kickedOff = [] {
        // An open push line would log in anew, and take the pushes of the device that plays on.
        g_gameCommon->vhNetDeinit();
        g_msgBox->showOffLine();
    };
    hooks.wrongVersion = [] { g_msgBox->showVersionOffLine(); };
    hooks.banned = [] { g_msgBox->showDisableUser(); };
    hooks.unknownError = [](auto& code) { g_airBox->show(g_tr("msgBox_unknowError") + code, Ctp::error); };
    // A code without a text in the current language still shows something: 77 would give "error:
    // not found error id : 77".
    hooks.refused = [](int code) {
        const auto text = data::errorText(code, localization::language());
        g_airBox->show(text.value_or("error: not found error id : " + std::to_string(code)), Ctp::error);
    };
    hooks.tutorialProgress = [](const Value& steps) { g_guideData->takeProgress(steps); };
    hooks.playerState = [](const Value& blocks) { g_requestManager->onRequestAutoUpdate(blocks); };
    hooks.convertedItems = ItemAutoConvertPop::showConverted;
    hooks.spinner = [](bool shown) { shown ? g_busyTip->show_1() : g_busyTip->hide_1(); };
}

void wirePushes() {
    // Called when the push line logs in, so it sends what is known at that time. Before the
    // player's data has arrived that is the uuid alone. Later the id, the camp and a hash join it;
    // the hash is the MD5 of the id in decimal digits, so of "42" for player 42.
    g_vhNet->loginFields = [] {
        const auto player = g_PlayerMode->GetData();
        Json fields = {{"uuid", g_vhHttp->getUUID().text}};
        if (!player) return fields;
        fields["player_id"] = player->id;
        fields["hash_code"] = host::md5(std::to_string(player->id));
        fields["camp_id"] = player->camp_id;
        return fields;
    };
}

// Models that follow pushes and the start, pause and return of the application.
void wireNews() {
    using namespace Consts;
    g_gameCommon->addEventHandler(CustomEvent::Chat, [](auto& push) { g_chatData->receive(push); });
    g_gameCommon->addEventHandler(CustomEvent::NewMail, [](auto& push) { g_MailMode->onNewMail(push); });
    // Three kinds of news matter here, and others pass without effect. A return home refreshes the
    // bag and the player; a battle, won or lost, refreshes the tasks.
    g_gameCommon->addEventHandler(CustomEvent::Queue, [](auto& push) {
        const std::string news = push["msg"].text();
        if (news == "backHome") {
            g_BagMode->Refresh();
            g_PlayerMode->RequestData_Async();
        }
        if (news == "battleWin" || news == "battleLose") g_TaskMode->RequestData_Async();
    });
    g_gameCommon->addEventHandler(CustomEvent::GuildApply, [](auto& push) {
        g_AllianceMode->setRequestNum(static_cast<int>(push["request_number"].integer()));
    });
    g_gameCommon->addEventHandler(CustomEvent::GuildAccept, [](auto&) { g_AllianceMode->reqAllAllianceDataAsync(); });
    g_gameCommon->addEventHandler(CustomEvent::PkRecive, [](auto&) { g_expeditionData->onChallenged(); });
    // The look-up doesn't wait for the request before it, so it works on the buildings known so
    // far. Only the kind of building is needed: help for the institute also changes the research,
    // which is then asked for too. A place without a known building is passed over.
    g_gameCommon->addEventHandler(CustomEvent::Guild_Help, [](auto& push) {
        g_PlayerBuildMode->RequestData_Async();
        const auto helped = g_PlayerBuildMode->FindBuild_Place(static_cast<int>(push["position"].integer()));
        if (helped && helped->origin_build_id == m_BuildOriginType::institute) g_ScienceMode->RequestData_Async();
    });
    // The whole table is assigned at once, so an entry added to it earlier would be lost.
    g_gameCommon->pushActions = {
        {"gather",
         [](auto& push) {
             mainSurfaceMenu::showGatherIcon(push);
             g_battleHallData->RequestData();
         }},
        {"appoint_king", kingNoticeLayer::createLayer},
        {"guild_help_add", [](auto&) { g_PlayerHelpMode->RequestSycData(); }},
        {"send_army", [](auto&) { g_PlayerHelpMode->RequestHelpPlayerSycData(); }},
        {"city_attacked", [](auto&) { g_SoldierMode->RequestData_Async(); }},
    };
    g_gameCommon->onLogin = [] { g_MailMode->updateNewMailTips(); };
    // What is refreshed depends on the time away: after 30 seconds the bag but not the clock,
    // after 60 seconds both, after exactly 20 neither. Chat, buffs and the badge are seen to on
    // every return.
    g_gameManager->onForegroundInGame = [](std::int64_t secondsAway) {
        if (secondsAway > 45) g_clock->ntpServerTime_Async();
        if (secondsAway > 20) g_BagMode->RequestSycFreshData();
        g_chatData->onWillEnterForeground();
        g_BuffMode->RequestDataAsync(secondsAway);
        host::channel::call("setBadge", "0");
    };
    g_timeManager->onChangeDay = [] {
        g_limitRewardData->RequestData_Async();
        g_playerInfoData->RequestData_Async();  // it counts the day's free draws
        // Data that was never loaded isn't fetched just because the day changes.
        if (g_expeditionData->held()) g_expeditionData->RequestData_Async();
        g_AllianceMode->NotificationUpdateShow();  // its windows show the day's donations
    };

    g_activityData->matchRuns = [] { return timeLimitMatchData::GetCustomMatchInfo().status != 0; };
    g_activityData->missionOpen = AllianceMissionMode::isActOpen;
    // The city battle is asked about first, so it wins if both run. No battle is the empty string
    // and not null, because callers test the result with empty().
    g_chatData->runningBattle = []() -> const char* {
        if (CityBattleMode::isInBattle()) return ChatType::CityBattle;
        return g_activityData->GetCrossState() ? ChatType::Battle : "";
    };
    // Outside a battle a voice message isn't played by itself.
    g_chatData->playVoice = [](const ChatVoice& voice) {
        if (!g_chatData->runningBattle().empty()) ChatMode::playVoice(voice.filename);
    };
    // Runs at every change of either war's data, not just at its end, so leaveWar() has to bear
    // being called repeatedly.
    const auto leaveWar = [](auto&, auto&) { g_chatData->leaveWar(); };
    g_activityData->crossBasicInfo.changed.on(leaveWar);
    CityBattleMode::round().changed.on(leaveWar);
    // The noted id is replaced at each signal, and `before` is used only while none is noted. A
    // move from alliance 7 to 9 gives 7 as the last one: the war data is asked for again if it is
    // held, and the chat and manor of 7 are dropped. Joining 7 from none gives 0 and stops after
    // the war data. Leaving 7 gives 7 and 0, and drops them too.
    g_AllianceMode->changed.on([](auto& now, auto& before) {
        // The signal also comes when only an application has arrived, and then the alliance is the same.
        const long long last = std::exchange(*m_alliance, now.id).value_or(before.id);
        if (now.id == last) return;
        // The known state of the guild war is that of the alliance before.
        if (g_activityData->crossBasicInfo.held()) g_activityData->crossBasicInfo.RequestData_Async();
        // Without an alliance before, there is no chat or manor to drop.
        if (last == 0) return;
        g_chatData->leaveAlliance();
        g_allianceManorData->forget();
    });
    const auto glow = [](auto&, auto&) { g_activityData->ShowEffect(); };
    g_activityData->newbieLogin.changed.on(glow);
    g_activityData->newbieCharge.changed.on(glow);
    g_activityData->newbieConsume.changed.on(glow);
}

// Models that ask or follow other models.
void wireState() {
    g_saveCache->unsaved.on([] { g_airBox->show(g_tr("settingsUnsaved"), Ctp::warning); });
    g_Account->channelLogin = sdkManager::logout;
    g_Account->advise = [](const char* reason, auto goOn) { g_msgBox->confirm(g_tr(reason), goOn, Ctp::warning); };
    sdkManager::init();
    // The check follows both models, so it doesn't matter which of the two answers arrives last.
    g_GeneralMode->changed.on([](auto&, auto&) { g_PlayerPubMode->checkHaveStarReward(); });
    g_playerInfoData->changed.on([](auto&, auto&) { g_PlayerPubMode->checkHaveStarReward(); });
    g_AllianceMode->updateWorldMap = [] { g_worldMap->forceRequestMapAllDataAndUpdateShow_Manual(); };
    g_playerShop->protectedAmount = [](int resource) {
        constexpr int firstShelter = 18;  // the output types 19 to 23 protect the resources 1 to 5
        // Resource 1 reads value[19] and resource 5 value[23]. The argument must stay within 1 to
        // 5, as 0 would read an output of another type. The amount is rounded to the nearest whole
        // number.
        return std::llround(BuildingUIHelper::getWarehouseInfo().value[firstShelter + resource]);
    };
    if (versionConfig().logicDebug) g_expeditionData->closed.on([] { g_airBox->show("请求pk数据等级条件不足"); });
    // Technologies of the alliance give buffs to its members.
    g_gameCommon->addEventHandler(Consts::CustomEvent::GuildScience, [](auto&) { g_BuffMode->RequestDataAsync(); });
}

// The places that tasks lead the player to.
void wireTasks() {
    auto& guide = g_TaskMode->guide;
    guide.openPlace = homeBuilding::visit;
    guide.hintMenu = homeMapLayer::setTipMenuID;
    guide.emptyPlaceFor = homeMapLayer::getClearingWithBuildID;
    guide.preselect = buildSelect::setWantConfigID;
    // The player is taken to the place in any case, but the training window opens only if a
    // building is known there.
    guide.train = [](int place, int soldiers) {
        changeMapScene::gotoHome_Place(place);
        if (const auto camp = g_PlayerBuildMode->FindBuild_Place(place))
            SoldierTraningLayer::createLayer(camp->build_id, soldiers);
    };
    // The window is opened by the callback of the move and not right after the call. `army` is
    // captured by value, since the callback may run when this function has returned.
    guide.formArmy = [](int place, int army) {
        changeMapScene::gotoHome_Place(place, [army] { DrillView::open(army); });
    };
    // A level of 0 or less leaves the search level as it was. It is set before the change of map,
    // so it is in place when the search window opens.
    guide.hunt = [](int level) {
        if (level > 0) g_MapCollectMode->SetMonsterSearchLevel(level);  // the search window opens with this level
        changeMapScene::changeToWorld(false, mainSurfaceChat::createFindMosterHand);
    };
    guide.research = [](int science) { ScienceLayer::open(ScienceLayer::country, science); };
    g_TaskMode->awarded.on(AwardsToast::show);
}

// Parts of the screen that follow the player's state. They are updated in this order.
void wireScreens() {
    gameTools::offerResource = [](int currency) { UseResourceView::show(currency); };
    // Runs at every change of the player's data, so each part below compares `now` with `before`,
    // or has to decide by itself whether there is something to show.
    g_PlayerMode->changed.on([](const Player& now, const Player& before) {
        mainSurfacePlayer::updateShowWithData_All();
        g_resourcesInterface->updateAllResShow();
        MasterLevelUpView::createLayer(now, before);
        // A rise from 1000 to 1200 shows a gain of 200. A loss only brings the number up to date,
        // and an equal value does neither.
        if (now.power > before.power) mainSurfacePlayer::showPowerUpView(now.power - before.power);
        if (now.power < before.power) mainSurfacePlayer::updatePower();
        if (now.current_exp > before.current_exp)
            mainSurfacePlayer::showExpUpView(now.current_exp - before.current_exp);
        recastView::checkShowForPlayerDataChange();
        if (now.level != before.level) {
            mainSurfaceChat::viewChangeShow();
            mainSurfacePlayer::viewChangeShow();
            // With a different id the data belongs to another player, and the difference in level
            // is no level-up to report.
            if (now.id == before.id) sdkManager::updateRoleInfo(sdkManager::levelChanged);
        }
        battlePanel::updatePlayerInfo();
    });
    g_BuffMode->changed.on([](auto&, auto&) { mainSurfacePlayer::updateShowWithData_All(); });
    g_PlayerBuildMode->changed.on([](auto&, auto&) { homeMapLayer::updateWithAutoMsg(); });
    // The place is passed along with the building, because a place that has become empty has no
    // building to tell it by.
    g_PlayerBuildMode->placeChanged.on([](int place) {
        homeMapLayer::updateBuildingWithMsgDataAndPlace(g_PlayerBuildMode->FindBuild_Place(place), place);
    });
    g_activityData->panicBought.on(PanicView::tellOfPurchase);
    g_millData->collected.on([](const auto& drops, auto from) { dropFlyEffect::show(drops, from); });
}

void wireTutorial() {
    // A guide may be waiting for a building.
    const auto goOn = [](auto&&...) {
        // A step that is on show is left alone; the guide goes on only when none is.
        if (!g_guideManager->getLastShowStep()) g_guideManager->execute();
    };
    // The two signals pass different arguments, two models here and a place number below, which is
    // why goOn accepts any.
    g_PlayerBuildMode->changed.on(goOn);
    g_PlayerBuildMode->placeChanged.on(goOn);
    g_corData->tutorialSteps = [] { return g_guideManager->getToSaveStepId(); };
    g_guideData->completed.on(sdkManager::trackTutorialCompletionEvent);
}

void wireWindow() {
    stage::Window* window = stage::Window::current();
    // Without a window there is nothing to load shaders into and no background to return from, so
    // the client runs without these.
    if (!window) return;
    // An update may have brought new shaders.
    for (const char* program :
         {"shader_gray", "shader_OverlayBlack", "shader_ToScreenBlur_low", "shader_ToScreenBlur_high", "shader_Wave"})
        window->canvas().load(program);
    // Both callbacks reach the modules of this run, so they must be emptied before the modules
    // end. The client's destructor does that.
    window->onBackground = [] { g_gameManager->onDidEnterBackground(); };
    window->onForeground = [] { g_gameManager->onWillEnterForeground(); };
}

}  // namespace

// The order counts where two parts follow the same signal: wireScreens attaches to the buildings
// before wireTutorial, so the city is brought up to date before a waiting guide goes on.
void wire() {
    wireRequests();
    wirePushes();
    wireNews();
    wireState();
    wireScenes();
    wireTasks();
    wireScreens();
    wireTutorial();
    wireWindow();
}
