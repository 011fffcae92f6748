// Among allies.
#include "game/alliance/AllianceTechMainLayer.h"
#include "programs/tour/road.h"
#include "state/AllianceMode.h"
#include "state/ChatData.h"
#include "state/PlayerMode.h"

void joinAnAlliance(Walk& walk) {
    walk.tap("Button_1");
    walk.until("the alliances", [&] { return walk.shows("alliance_201"); });
    walk.picture("alliances");
    const stage::Node& join = walk.find("alliance_201")->get("applyJoinAlliance");
    walk.tapAt(join.toWorld({join.width() / 2, join.height() / 2}));
    walk.until("the alliance's home", [&] { return walk.shows("btn_tech"); });
    require(g_AllianceMode->getSelfHaveAlliance(), "the player is a member");
    heedTheAdviser(walk);
}

void donate(Walk& walk) {
    AllianceTechMainLayer::open();  // the home's button is for older lords
    walk.until("the offers", [&] { return walk.shows("btn_donate_1"); });
    const long long honour = g_PlayerMode->GetData()->guild_coin;
    walk.tap("btn_donate_1");
    walk.until("the honour", [&] { return g_PlayerMode->GetData()->guild_coin > honour; });
    walk.picture("donated");
    walk.tap("btn_close").tap("btn_close");
}

void greetTheAllies(Walk& walk) {
    walk.tapAt({270, 50});  // the chat line, whose name others bear too
    walk.until("the chat", [&] { return walk.shows("tab_guild"); });
    walk.wait(0.3).tap("tab_guild").wait(0.3).type("input", "初来乍到，请多关照").tap("btn_send");
    walk.until("his own line", [] {
        const ChatItemPtr line = g_chatData->newest(ChatType::Guild);
        return line && line->content == "初来乍到，请多关照";
    });
    walk.wait(0.3);
    walk.picture("greeting");
    walk.tap("btn_close").wait(0.3);
}
