/*
 * Pictures the chat window with lines that are fed in by hear, each with a channel, a text and
 * extra fields. The window is opened on a channel first, and most lines arrive after it, as they
 * would in play. Lines without text carry their meaning in data or paraData.
 */
#include "doors/chat.h"
#include "state/PlayerMode.h"
#include "tests/pictures/gallery.h"
#include "tests/play/chat_lines.h"

namespace chat_window_pictures {

SCREEN(chat_world) {
    const long long me = g_PlayerMode->GetData()->id;
    ChatLayer::openOn(ChatType::World);
    play.wait(1);
    hear(ChatType::World, "", {{"data", {{"type", 2}, {"general_id", 20050}}}});
    hear(ChatType::World,
         "今晚八点攻打要塞 😀 |<#255,0,0#>不是系统消息|，各位备足兵马，伤兵先治好，粮草也要带够，不要迟到。",
         {{"server_id", 9}, {"guild_short_name", "河西"}, {"user_title", 1}});
    // The player's own id makes this line one of his own, unlike the two before it.
    hear(ChatType::World, "得令。", {{"player_id", me}, {"nick", "云中子"}});
    play.wait(0.1);
}

SCREEN(chat_alliance) {
    const long long me = g_PlayerMode->GetData()->id;
    ChatLayer::openOn(ChatType::Guild);
    play.wait(1);
    hear(ChatType::Guild, "铁矿:x=612,y=598");
    hear(ChatType::Guild, "", {{"data", {{"type", 6}, {"nick", "李牧"}}}});
    hear(ChatType::Guild, "我攻破了白起的城池",
         {{"data", {{"type", 5}, {"userData", {{"mail_type", 4}, {"mail_id", 1}}}}}});
    hear(ChatType::Guild, "",
         {{"player_id", me}, {"send_flag", 3}, {"paraData", {{"filename", "AR_1.amr"}, {"voiceTime", 7}}}});
    play.wait(0.2);
}

SCREEN(chat_operations) {
    ChatLayer::openOn(ChatType::World);
    // One line comes before the wait and one after it, so the window has both when the head is
    // tapped.
    hear(ChatType::World, "买卖粮草");
    play.wait(1);
    hear(ChatType::World, "买卖粮草，价格公道");
    play.tap("head");
}

SCREEN(chat_black_list) {
    ChatLayer::openOn(ChatType::World);
    play.wait(1).tap("tab_black").wait(0.2).tap("select");
}

}  // namespace chat_window_pictures
