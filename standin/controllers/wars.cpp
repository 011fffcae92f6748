// The controllers "king" and "cross": the wars between alliances and servers.
#include "data/tables.h"
#include "standin/controllers.h"
#include "standin/rules.h"

namespace standin {
namespace {

void getInfo(Call& call) {
    call.data = {{"King",
                  {{"guild_id", 201},
                   {"guild_name", "河西盟"},
                   {"player_id", 1'003'000},
                   {"nick", "嬴疾"},
                   {"status", 0},
                   {"start_time", dateText(call.now, 5) + " 20:00:00"},
                   {"end_time", dateText(call.now, 5) + " 22:00:00"}}}};
}

void getScore(Call& call) {
    const Json& guild = call.player["Guild"];
    Json& points = call.data["GuildKingPoint"] = {{"201", {{"guild_name", "河西盟"}, {"point", 4200}}}};
    if (numberIn(guild, "id") > 0)
        points[guild["id"].dump()] = {{"guild_name", guild["name"]}, {"point", 3900}, {"guild_power", 14'600'000}};
}

void basicInfo(Call& call) {
    const auto in = [&](int days) { return call.now + days * 86400; };
    call.data = {{"first_king_status", 1},
                 {"current_guild_info",
                  {{"round_status", 0},
                   {"guild_status", 1},
                   {"cross_joined_flag", 0},
                   {"luck_round", 0},
                   {"current_round_id", 3},
                   {"guild_name", call.player["Guild"].value("name", "")},
                   {"joined_round", 2},
                   {"win_times", 1},
                   {"wf_enroll_start_finish_time", in(0)},
                   {"wf_match_start_finish_time", in(1)},
                   {"open_time", in(2)},
                   {"wf_award_start_finish_time", in(3)},
                   {"wf_close_time", in(4)}}},
                 {"members", Json::array()},
                 {"joined_number", 0},
                 {"history", Json::array()},
                 {"top_info", Json::array()}};
    if (numberIn(call.player["Guild"], "id") <= 0) call.data.erase("current_guild_info");
}

void crossArmyInfo(Call& call) { call.data = {{"cross_army_info", {{"army", Json::array()}}}}; }

// ---- the arena

}  // namespace

void addKing(Methods& methods) {
    methods["king/getinfo"] = getInfo;
    methods["king/getscore"] = getScore;
}

void addCross(Methods& methods) {
    methods["cross/basicinfo"] = basicInfo;
    methods["cross/crossarmyinfo"] = crossArmyInfo;
}

}  // namespace standin
