/*
 * Turns the data of an announcement into the sentence shown in the chat. ChatMode::getSysInfo
 * reads the kind from `type` and picks one of the functions above it from a table; ChatRow and the
 * preview of the newest message use the result. The functions share one signature so that they fit
 * into that table. Some use the sender's nick, while others ignore it and take the names from the
 * data.
 */
#include <map>

#include "data/tables.h"
#include "game/chat/ChatMode.h"
#include "game/chat/ChatRow.h"
#include "kit/DropItemView.h"
#include "kit/announcements.h"
#include "kit/richText.h"
#include "state/GeneralMode.h"
#include "state/format.h"

using namespace announcements;

namespace {

std::string itemName(const Value& id) { return textOf(g_data->item.find(id.integer()), &data::Item::item_name); }
// Looks the general up at level 1, since the announcement carries only its id. The result can be
// null, and the callers treat that differently.
const data::General* generalOf(const Value& it) {
    return GeneralMode::GetBasicInfo(static_cast<int>(it["general_id"].integer()), 1);
}

std::string killed(const std::string& nick, const Value& it) {
    const auto* boss = g_data->npc.find(it["boss_npc_id"].integer());
    return boss ? notice(bossKilled, {{"playername", nick}, {"bossname", g_tr(boss->monster_name)}}) : "";
}

// Uses the highest wording for quality 5, and also for a general that the tables don't know.
std::string recruited(const std::string& nick, const Value& it) {
    const auto* general = generalOf(it);
    return notice(!general || general->general_quality == 5 ? bestGeneral : goodGeneral,
                  {{"playername", nick}, {"generalname", textOf(general, &data::General::general_name)}});
}

// Picks the wording by quality: 5 has its own, and from 6 on it depends on the stars, where none
// means that the piece has just turned red. An unknown piece gives "".
std::string advanced(const std::string& nick, const Value& it) {
    constexpr int orange = 5, red = 6;
    const auto* piece = g_data->equipment.find(it["equipment_id"].integer());
    if (!piece) return "";
    int row = equipmentAdvanced;
    if (piece->quality_id == orange) row = bestEquipmentAdvanced;
    if (piece->quality_id >= red) row = piece->star_level > 0 ? redEquipmentAdvanced : equipmentTurnedRed;
    return notice(row, {{"playername", nick},
                        {"equipmentname", g_tr(piece->equip_name)},
                        {"startstar", std::max(0, piece->star_level - 1)},
                        {"endstar", piece->star_level}});
}

// Names only the first entry of the drop, even if it has more. The number inside the sentence is
// how often was drawn, while the one after the "x" is the amount of the item.
std::string drawn(const std::string& nick, const Value& it) {
    const auto* drop = g_data->drop.find(it["drop"].integer());
    if (!drop || drop->drop_data.empty()) return "";
    const data::DropEntry& first = drop->drop_data.front();
    const std::string item = DropItemView(first.type, first.id, first.num).getName();
    return g_tr("chat_draw_treasure",
                {{"player", nick}, {"num", gameTools::groupedCount(it["times"].integer())}, {"item", item}}) +
           "x" + gameTools::groupedCount(first.num);
}

std::string joined(const std::string&, const Value& it) {
    return g_tr("chat_new_member", {{"name", name(it, "nick")}});
}

std::string ranked(const std::string&, const Value& it) {
    std::string rank = name(it, "to_rank_name");
    // A rank without a name of its own falls back to the general name of its number.
    if (rank.empty()) rank = g_tr("allianceRankName" + it["to_rank"].text());
    // Everything but "up" is told as a demotion.
    return g_tr(it["step"].text() == "up" ? "chat_be_promoted" : "chat_be_degrated",
                {{"name", name(it, "member_nick")}, {"leader", name(it, "admin_nick")}, {"rank", rank}});
}

std::string expelled(const std::string&, const Value& it) {
    return g_tr("chat_be_removed", {{"name", name(it, "member_nick")}, {"leader", name(it, "admin_nick")}});
}

std::string left(const std::string&, const Value& it) {
    return g_tr("chat_quite", {{"name", name(it, "member_nick")}});
}

std::string bought(const std::string&, const Value& it) {
    return g_tr("chat_buy_from_guild_shop", {{"player", name(it, "nick")},
                                             {"num", gameTools::groupedCount(it["itemNum"].integer())},
                                             {"item", itemName(it["itemId"])}});
}

std::string won(const std::string& nick, const Value& it) {
    return notice(itemWon, {{"playername", nick}, {"itemname", itemName(it["item_id"])}});
}

// Unlike `recruited`, this says nothing about an unknown general.
std::string turnedGod(const std::string& nick, const Value& it) {
    const auto* general = generalOf(it);
    if (!general) return "";
    return notice(generalTurnedGod, {{"playername", nick}, {"generalname", g_tr(general->general_name)}});
}

std::string impeached(const std::string&, const Value& it) {
    return g_tr("impeachTips", {{"name1", name(it, "from_nick")}, {"name2", name(it, "to_nick")}});
}

// One function for three sentences that differ only in their key. The key is a template argument,
// because the table takes plain function pointers, which can't carry a value along.
template <const char* key>
std::string built(const std::string&, const Value& it) {
    const auto* element = g_data->map_element.find(it["map_element_id"].integer());
    // The place is written as "X:12 Y:34", or left empty if the data has no x.
    const std::string place = it["x"] ? "X:" + it["x"].text() + " Y:" + it["y"].text() : "";
    return g_tr(
        key, {{"player", name(it, "nick")}, {"building", textOf(element, &data::Map_Element::name)}, {"pos", place}});
}
// Named arrays are needed here, because a string literal can't be a template argument.
constexpr char placed[] = "place_building_tips", removed[] = "remove_building_tips",
               completed[] = "complete_building_tips";

std::string changedCamp(const std::string&, const Value& it) {
    const std::string camp = it["camp_id"].text();
    // Shows "X" when the data names no camp.
    return g_tr("chat_country_changed", {{"country", camp.empty() ? "X" : g_tr("city_battle_camp" + camp)}});
}

}  // namespace

// The result has three cases: nothing for a player's own message, "" for an announcement that has
// no text, and otherwise the text. Callers take every value, even "", as an announcement, so the
// first two must not be mixed up. The numbers in the table have to agree with ChatNews, where for
// example `won` is 11 and `turnedGod` 12; 5 is left out because it is a report shared by a player.
std::optional<std::string> ChatMode::getSysInfo(const ChatItem& itemData) {
    // By the kind of `data`. The first argument is the name of the player.
    static const std::map<long long, std::string (*)(const std::string& nick, const Value& data)> words = {
        {1, killed},      {2, recruited},  {3, advanced},       {4, drawn},           {6, joined},
        {7, ranked},      {8, expelled},   {9, left},           {10, bought},         {11, won},
        {12, turnedGod},  {13, impeached}, {14, built<placed>}, {15, built<removed>}, {16, built<completed>},
        {17, changedCamp}};
    const long long kind = itemData.data["type"].integer();
    if (kind == 0 || kind == ChatNews::sharedReport) return {};
    const auto found = words.find(kind);
    // The nick is put on one line and made literal here, once for all functions; names that they
    // read from the data go through `name` instead.
    return found == words.end() ? "" : found->second(gameTools::literal(oneLine(itemData.nick)), itemData.data);
}
