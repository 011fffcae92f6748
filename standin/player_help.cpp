// The controller "player_help": members of an alliance shorten each other's timers.
#include "standin/controllers.h"
#include "standin/rules.h"

namespace standin {
namespace {

// Taken off the finish time once, when the request is sent; helpAll counts helpers without
// touching a timer.
constexpr int helpSeconds = 60;

void sendHelp(Call& call) {
    Json& building = buildingAt(call, call.number("position"));
    const long long type = numberIn(building, "need_help");
    if (type == 0) throw Refused{nothingRuns};
    if (numberIn(call.player["Guild"], "id") == 0) throw Refused{noAlliance};
    // The checks above come first, so a refused call leaves the mark in place. Once it is cleared,
    // another call for this building is refused until the mark is set again.
    building["need_help"] = 0;
    const Json& lord = call.player["Player"];
    call.change("PlayerHelp")
        .push_back({{"player_id", call.player.id},
                    {"player_nick", lord["nick"]},
                    {"player_avatar_id", lord["avatar_id"]},
                    {"guild_id", call.player["Guild"]["id"]},
                    {"help_type", type},
                    {"help_resource_id", type == 2 ? building["work_content"] : building["build_id"]},
                    {"help_num", 0},
                    {"help_num_max", 10},
                    {"helper_ids", Json::array()}});
    // A friend helps at once.
    const char* end = type == 1 ? "build_finish_time" : "work_finish_time";
    // The end never falls before the current second: with 200 seconds left 140 remain, and with 45
    // left the job ends now. settleBuildings already counts a finish time equal to now as over.
    building[end] = std::max<std::int64_t>(numberIn(building, end) - helpSeconds, call.now);
}

void helpAll(Call& call) {
    for (Json& request : call.change("PlayerHelp")) {
        Json& helpers = request["helper_ids"];
        if (numberIn(request, "player_id") == call.player.id || request["help_num"] == request["help_num_max"])
            continue;
        // Calling again adds nothing, as the id is already among the helpers of the requests that
        // were counted before.
        if (std::ranges::find(helpers, Json(call.player.id)) != helpers.end()) continue;
        helpers.push_back(call.player.id);
        request["help_num"] = numberIn(request, "help_num") + 1;
    }
}

void viewHelpArmy(Call& call) { call.data = {{"current_help_num", 1}, {"help_army", Json::array()}}; }

}  // namespace

void addPlayerHelp(Methods& methods) {
    methods["player_help/sendhelp"] = sendHelp;
    methods["player_help/helpall"] = helpAll;
    methods["player_help/viewhelparmy"] = viewHelpArmy;
}

}  // namespace standin
