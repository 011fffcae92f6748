// The world map, and the chat.
#include "app/registry.h"
#include "core/Consts.h"
#include "doors/frame.h"
#include "programs/tour/road.h"

void leaveTheCity(Walk& walk) {
    walk.tap("Button_dituanniu");
    // Both conditions are needed: the button may show while the scene is still changing.
    walk.until("the world", [&] { return walk.shows("Button_dituanniu1") && !changeMapScene::isChanging(); });
}

void comeHome(Walk& walk) {
    walk.tap("Button_dituanniu1");
    walk.until("the city", [&] { return walk.shows("Button_dituanniu") && !changeMapScene::isChanging(); });
}

void hearPushes(Walk& walk) {
    walk.until("the push channel", [] { return g_vhNet->isConnected(); });
    std::string heard;
    // The handler is added before the line is sent, so a quick echo can't be missed. The address
    // of `heard` is the key by which it is removed again.
    g_gameCommon->addEventHandler(
        Consts::CustomEvent::Chat, [&](const Value& line) { heard = line["content"].text(); }, &heard);
    g_vhNet->sendMessage(Consts::NetMsg::ChatSendReq, {{"Type", "world_chat"}, {"Data", {{"content", "有人在吗？"}}}});
    // Waits for this very text, as lines of other players may arrive first.
    walk.until("a line of the chat", [&] { return heard == "有人在吗？"; });
    g_gameCommon->removeAllEventHandlers(&heard);
}
