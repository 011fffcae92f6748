// The stretches in an alliance.
#include "doors/alliance.h"
#include "programs/tour/road.h"
#include "state/AllianceMode.h"
#include "state/ChatData.h"
#include "state/PlayerMode.h"

void joinAnAlliance(Walk& walk) {
    walk.tap("Button_1", mainMenu);
    walk.until("the alliances", [&] { return walk.shows("alliance_201"); });
    walk.picture("alliances");
    // The button is sought only inside alliance_201, so the server has to list an alliance under
    // that name.
    walk.tap("applyJoinAlliance", "alliance_201");
    walk.until("the alliance's home", [&] { return walk.shows("btn_tech"); });
    // Asks the game's own state, since the button alone shows only that a window has opened.
    require(g_AllianceMode->getSelfHaveAlliance(), "the player is a member");
    heedTheAdviser(walk);
}

void donate(Walk& walk) {
    AllianceTechMainLayer::open();  // the alliance's home shows the button for it only to higher lords
    walk.until("the offers", [&] { return walk.shows("btn_donate_1"); });
    // Read before the tap, because the wait below compares with it. Any growth will do, so the
    // size of the reward may change.
    const long long honour = g_PlayerMode->GetData()->guild_coin;
    walk.tap("btn_donate_1");
    walk.until("the honour", [&] { return g_PlayerMode->GetData()->guild_coin > honour; });
    walk.picture("donated");
    walk.tap("btn_close").tap("btn_close");
}

void greetTheAllies(Walk& walk) {
    walk.tap("Image_13", "zhuchengjiemian_03");  // the chat line
    walk.tap("tab_guild").await("input").type("input", "初来乍到，请多关照");
    walk.tap("btn_send");
    // Looks for the line in the chat data, not on the screen. It must equal the typed text in
    // full, so both literals have to change together.
    walk.until("the player's own line", [] {
        return std::ranges::any_of(g_chatData->held(ChatType::Guild),
                                   [](const ChatItemPtr& line) { return line->content == "初来乍到，请多关照"; });
    });
    // The data may hold the line before it is drawn.
    walk.wait(0.3);
    walk.picture("greeting");
    walk.tap("btn_close");
}
