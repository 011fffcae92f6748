// The grown account's mails: one or more in every category.
#include "data/tables.h"
#include "standin/accounts/grown.h"

namespace standin::grown {
namespace {

enum Kind { chat = 1, alliance, scouting, battle, system, gathering, hunting, crossFight, cityBattle };

// One general's troop in a battle report.
Json troop(int general, int soldier, int num, int killed, int injured) {
    return {{"general_id", general},
            {"general_star", 6},
            {"soldier_id", soldier},
            {"soldier_num", num},
            {"live_num", num - killed - injured},
            {"injure_num", injured},
            {"kill_num", num / 3},
            {"killed_num", killed},
            {"doDamage", num * 42.5},
            {"takeDamage", killed * 61.25}};
}

Json side(long long player, const char* nick, int avatar, const char* guild, int losses) {
    Json units = {{"1", troop(20050, 10009, 900, losses, losses * 2)},
                  {"2", troop(20106, 20007, 800, losses / 2, losses)}};
    return {{"nick", nick},
            {"avatar", avatar},
            {"x", 610 + avatar},
            {"y", 602},
            {"power", 640'000},
            {"soldier_num", 1700},
            {"kill_num", 560},
            {"killed_num", losses * 3 / 2},
            {"injure_num", losses * 3},
            {"live_num", 1700 - losses * 9 / 2},
            {"trap_lost", 0},
            {"power_lost", losses * 40},
            {"guild_name", guild},
            {"guild_short_name", guild},
            {"players",
             Json::array(
                 {{{"player_id", player}, {"nick", nick}, {"avatar", avatar}, {"power", 640'000}, {"unit", units}}})},
            {"godGeneralSkillArr", Json::array()},
            {"buff", Json::object()}};
}

Json fight(const Player& player, int type, bool win, int otherAvatar, const char* other) {
    Json items = Json::array({{2, 20801, 2}, {2, 30102, 1}});
    return {
        {"type", type},
        {"win", win},
        {"all_dead", false},
        {"x", 633},
        {"y", 598},
        {"resource",
         {{"gold", win ? 12'400 : -8'300}, {"food", win ? 20'100 : -14'000}, {"wood", 0}, {"stone", 0}, {"iron", 0}}},
        {"item", win ? items : Json::array()},
        {"player1", side(player.id, "燕云骑", 2, "函谷", win ? 40 : 210)},
        {"player2", side(player.id + 990, other, otherAvatar, "河西", win ? 230 : 60)}};
}

Json scouted(int type) {
    return {{"type", type},
            {"build_level", 16},
            {"x", 641},
            {"y", 607},
            {"target_player", {{"nick", "夜袭者"}, {"avatar_id", 9}, {"guild_short_name", "河西"}}},
            {"resource", {{"gold", 220'000}, {"food", 310'000}, {"wood", 90'000}, {"stone", 20'000}, {"iron", 4000}}}};
}

}  // namespace

void addMails(Player& player, std::int64_t now) {
    Json& mails = player.hidden["mails"] = Json::array();
    const auto put = [&](Kind kind, int type, int hoursAgo, Json data, Json item = Json::array(),
                         Json more = Json::object()) {
        Json mail = {{"id", 9001 + mails.size()},
                     {"type", type},
                     {"connect_id", 0},
                     {"read_flag", hoursAgo > 12 ? 1 : 0},
                     {"status", 0},
                     {"msg", ""},
                     {"from_player_name", ""},
                     {"from_guild_short", ""},
                     {"item", std::move(item)},
                     {"create_time", now - hoursAgo * hour},
                     {"data", std::move(data)}};
        mail.update(more);
        mails.push_back({{"kind", int(kind)}, {"mail", std::move(mail)}});
    };
    const Json friendly = {{"connect_id", player.id + 2101},
                           {"from_player_id", player.id + 2101},
                           {"from_player_name", "邯郸少年"},
                           {"from_player_avatar", 3},
                           {"from_guild_short", "函谷"}};
    const auto words = [&](const char* text) {
        Json more = friendly;
        more["msg"] = text;
        return more;
    };
    put(chat, 2, 40, Json::object(), Json::array(), words("多谢昨日援军。"));
    put(chat, 2, 2, Json::object(), Json::array(), words("明日同去河西采铁？"));
    put(alliance, 45, 30, {{"rank", 4}, {"rank_name", "副盟主"}});
    put(alliance, 44, 1, {{"x", 640}, {"y", 598}, {"nick", "渭水老翁"}}, Json::array(), friendly);
    put(scouting, 10, 20, scouted(1));
    put(scouting, 11, 3, scouted(1));
    put(battle, 20, 26, fight(player, 1, true, 9, "夜袭者"));
    put(battle, 22, 9, fight(player, 1, true, 7, "桑间客"));
    put(battle, 23, 4, fight(player, 1, false, 9, "夜袭者"));
    put(system, 1, 50, Json::object(), Json::array({{1, 10700, 100}, {2, 20701, 5}}),
        {{"title", "新区开放"}, {"msg", "贺新区开放，奉上薄礼。"}});
    put(system, 48, 5, {{"rank", 23}, {"top3", {{{"nick", "云中君"}, {"guild_short", "河西"}}}}},
        Json::array({{2, 52401, 1}}));
    put(gathering, 30, 7,
        {{"element_id", 301},
         {"x", 629},
         {"y", 611},
         {"resource", {{"gold", 18'600}, {"food", 0}, {"wood", 0}, {"stone", 0}, {"iron", 0}}},
         {"drop", Json::array({{2, 30301, 1}})}});
    const data::Map_Element* monster = g_data->map_element.empty() ? nullptr : g_data->map_element.begin();
    put(hunting, 28, 6, fight(player, 7, true, monster ? monster->id : 0, ""), Json::array({{2, 20901, 1}}));
    put(crossFight, 70, 60, fight(player, 11, true, 12, "郢都客"));
    put(cityBattle, 90, 70, fight(player, 11, true, 14, "云梦泽"));
}

}  // namespace standin::grown
