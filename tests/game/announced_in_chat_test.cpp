/*
 * Turns system notices of each numbered kind into chat text through getSysInfo and checks the
 * wording. One set of data serves all the kinds, and each takes from it what it needs. The
 * player's name holds a bar, which must come through the rich text as a plain character.
 */
#include "core/localization.h"
#include "data/tables.h"
#include "game/chat/ChatMode.h"
#include "kit/richText.h"
#include "tests/state/state.h"

namespace announced_in_chat_test {

// The result has three forms: no value if the kind isn't told in chat, an empty string if there is
// nothing to say, and otherwise the text. data is a copy, so writing the type leaves the caller's
// set as it was.
std::optional<std::string> words(int kind, Json data = Json::object()) {
    data["type"] = kind;
    return ChatMode::getSysInfo(toValue({{"nick", "子|房"}, {"data", data}}).as<ChatItem>());
}

TEST(AnnouncedInChat, TellsEachKindInWords) {
    Play play;
    // Takes the ids from the first rows of the tables, so that each can be found there.
    const int drop = g_data->drop.begin()->id, boss = g_data->npc.begin()->id, item = g_data->item.begin()->id;
    const Json data = {{"boss_npc_id", boss},
                       {"general_id", g_data->general.begin()->id / 100},
                       {"equipment_id", g_data->equipment.begin()->id},
                       {"drop", std::to_string(drop)},
                       {"times", 10},
                       {"nick", "子|房"},
                       {"member_nick", "子|房"},
                       {"admin_nick", "沛公"},
                       {"to_rank", 4},
                       {"itemId", item},
                       {"itemNum", 2},
                       {"item_id", item},
                       {"from_nick", "子|房"},
                       {"to_nick", "沛公"},
                       {"map_element_id", 101},
                       {"x", 7},
                       {"y", 8},
                       {"camp_id", 2}};
    for (int kind = 1; kind <= 17; ++kind) {
        SCOPED_TRACE(kind);
        const auto text = words(kind, data);
        EXPECT_EQ(text.has_value(), kind != 5);
        if (!text) continue;
        // A percent sign left in the text would be a placeholder that nothing has filled.
        EXPECT_EQ(text->find('%'), text->npos) << *text;
        const bool namesSomebody = gameTools::plainText(*text).find("子|房") != text->npos;
        // Kinds 16 and 17 tell of no player by name.
        EXPECT_EQ(namesSomebody, kind < 16) << *text;
    }
    EXPECT_NE(words(7, data)->find(g_tr("allianceRankName4")), std::string::npos);
    EXPECT_NE(words(14, data)->find("X:7 Y:8"), std::string::npos);
    EXPECT_EQ(words(0), std::nullopt);
    EXPECT_EQ(words(18), "");
    EXPECT_EQ(words(1), "") << "no such boss";
}

}  // namespace announced_in_chat_test
