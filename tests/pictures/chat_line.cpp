/*
 * Pictures the chat line and the side buttons of the main screen, over the home, world and guild
 * war maps. Its enter loads the player's data, shows the scene and puts the wanted map under the
 * main screen. Invites are then dispatched as events, touches go to the director directly, and the
 * task hint is raised by hand.
 */
#include "core/Consts.h"
#include "core/gameCommon.h"
#include "core/sceneManager.h"
#include "doors/frame.h"
#include "game/frame/overlay.h"
#include "state/ChatData.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerInfoData.h"
#include "state/PlayerMode.h"
#include "state/TaskMode.h"
#include "tests/pictures/gallery.h"
#include "tests/state/state.h"

namespace chat_line_pictures {

void enter(Play& play, int map) {
    g_PlayerBuildMode->GetData();
    g_playerInfoData->GetData();
    g_TaskMode->GetData();
    g_chatData->setChatType(ChatType::World);
    g_chatData->GetData(ChatType::World);
    g_sceneManager->setScene(sceneMode::game);
    // The world needs a real change of map and 4 seconds for it, which makes 5 in all. Other maps
    // only have their status set below, and the main screen then redraws for it.
    if (map == m_MapEnum::world) {
        changeMapScene::changeToWorld();
        play.wait(4);
    }
    changeMapScene::setCurrentMapStatus(map);
    mainSurfaceModeShow::mainScrfaceChangeView();
    play.wait(1);
}

// Raises the invite inside the client as an event, with a guild of 12 members out of 30, so no
// server has to send one.
void invite(int id, const char* name, int camp) {
    const Json guild = {{"id", id},  {"name", name},  {"leader_player_nick", "渭水老翁"},
                        {"num", 12}, {"max_num", 30}, {"guild_power", 2'400'000}};
    g_gameCommon->dispatchEvent(Consts::CustomEvent::GuildInvite, toValue({{"guild", guild}, {"camp_id", camp}}));
}

SCREEN(side_buttons_world) {
    enter(play, m_MapEnum::world);
    mainSurfaceChat::createFindMosterHand();
    invite(201, "河西盟", 1);
    play.wait(0.6);
}

SCREEN(side_buttons_invite) {
    enter(play, m_MapEnum::home);
    invite(201, "河西盟", 2);
    play.tap("Button_1").wait(0.2).tap("Panel_2").wait(0.3);
}

SCREEN(side_buttons_home) {
    enter(play, m_MapEnum::home);
    // The four invites share id 201 and differ only in name.
    for (const char* name : {"河西盟", "大梁旧部的老朋友们", "稷下学宫", "云梦泽"}) invite(201, name, 2);
    play.tap("Button_1");
    play.wait(0.5);
}

SCREEN(press_to_talk) {
    // Set before enter, so that the battle channel is already there when the main screen is built.
    g_chatData->runningBattle = [] { return ChatType::Battle; };
    enter(play, m_MapEnum::guildwar);
    const stage::Node* icon = play.find("Image_6");
    // The middle of the icon is turned into world coordinates, because touches are given in those.
    const stage::Vec2 at = icon->toWorld({icon->width() / 2, icon->height() / 2});
    // The touch is begun and not ended, so the finger is still down when the picture is taken.
    stage::director().touchBegin(0, at);
    play.wait(2);
}

SCREEN(press_to_talk_cancel) {
    // SCREEN makes a function with the prefix show_, so one picture can go on from another. Touch
    // 0 is still held here and only has to be moved off the icon.
    show_press_to_talk(play);
    stage::director().touchMove(0, {600, 400});
    play.wait(0.2);
}

SCREEN(task_hint) {
    enter(play, m_MapEnum::home);
    // The record keeps the id of the player now held, and only the level, nick and avatar are new.
    give("Player", {{"id", g_PlayerMode->held()->id}, {"level", 5}, {"nick", "新主公"}, {"avatar_id", 3}});
    mainSurfaceChat::onUpdateTaskGuideHand();
    // The 9 seconds lie between the update and the check, so that the check finds them passed.
    play.wait(9);
    mainSurfaceChat::checkTaskGuideHandShow();
    play.wait(0.5);
}

}  // namespace chat_line_pictures
