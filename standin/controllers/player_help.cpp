// The controller "player_help": members of an alliance shorten each other's timers.
#include "data/tables.h"
#include "standin/alliances.h"
#include "standin/city.h"
#include "standin/controllers.h"
#include "standin/rules.h"

namespace standin {
namespace {

constexpr int betweenHelps = 20;  // seconds

// What a building's `need_help` is called in a request: 1 an upgrade, 2 research, 3 wounded.
int helpType(const Json& building) {
    constexpr int types[] = {0, 1, 3, 2};
    return types[std::clamp<long long>(numberIn(building, "need_help"), 0, 3)];
}

// Even a city without a station gets some help.
int helpsFor(Player& player) { return std::max(capacity(player, Output::helps), 5); }
int secondsOfHelp(Player& player) {
    return std::max(capacity(player, Output::secondsOfHelp), 60) + buff(player, "guild_help_time_plus").value;
}

// The next ally shortens the timer, and the player hears of it. False when nobody is left who could.
bool help(Call& call, Json& request) {
    const std::vector<Json> allies = alliesOf(call.player);
    const long long helped = numberIn(request, "help_num"), type = numberIn(request, "help_type");
    if (helped >= std::min<long long>(std::ssize(allies), numberIn(request, "help_num_max"))) return false;
    Json& building = buildingAt(call, numberIn(request, "position"));
    const int seconds = secondsOfHelp(call.player);
    const char* timer = type == 1 ? "build_finish_time" : "work_finish_time";
    const std::int64_t end = std::max<std::int64_t>(numberIn(building, timer) - seconds, call.now);
    building[timer] = end;
    if (type == 2)
        if (Json* science = findBy(call.change("PlayerScience"), "next_id", numberIn(building, "work_content")))
            (*science)["end_time"] = end;
    request["help_num"] = helped + 1;
    request["helper_ids"].push_back(allies[helped]["player_id"]);
    call.world.push(call.player.id, {{"type", "guild_help"},
                                     {"position", building["position"]},
                                     {"help_type", type},
                                     {"help_resource_id", request["help_resource_id"]},
                                     {"from_player_nick", allies[helped]["Player"]["nick"]},
                                     {"second", seconds}});
    return true;
}

// Whether the work that help was asked for still runs.
bool isOpen(Call& call, const Json& request) {
    const Json* building = findBy(call.player["PlayerBuild"], "position", numberIn(request, "position"));
    const std::string job = numberIn(request, "help_type") == 1 ? "build" : "work";
    return building && (*building)[job + "_begin_time"] == request["begun"] &&
           numberIn(*building, (job + "_finish_time").c_str()) > call.now;
}

void sendHelp(Call& call) {
    Json& building = buildingAt(call, call.number("position"));
    const int type = helpType(building);
    const char* timer = type == 1 ? "build_finish_time" : "work_finish_time";
    if (type == 0 || numberIn(building, timer) <= call.now) throw Refused{nothingRuns};
    if (numberIn(call.player["Guild"], "id") == 0) throw Refused{noAlliance};
    building["need_help"] = 0;
    const Json row = type == 1 ? building["build_id"] : type == 2 ? building["work_content"] : Json(0);
    const Json& lord = call.player["Player"];
    Json& request = call.change("PlayerHelp")
                        .emplace_back(Json{{"player_id", call.player.id},
                                           {"player_nick", lord["nick"]},
                                           {"player_avatar_id", lord["avatar_id"]},
                                           {"guild_id", call.player["Guild"]["id"]},
                                           {"help_type", type},
                                           {"help_resource_id", row},
                                           {"help_num", 0},
                                           {"help_num_max", helpsFor(call.player)},
                                           {"position", building["position"]},
                                           {"begun", building[type == 1 ? "build_begin_time" : "work_begin_time"]},
                                           {"helper_ids", Json::array()}});
    help(call, request);
    call.player.hidden["helpDue"] = call.now + betweenHelps;
}

void helpAll(Call& call) {
    for (Json& request : call.change("PlayerHelp")) {
        Json& helpers = request["helper_ids"];
        if (numberIn(request, "player_id") == call.player.id || request["help_num"] == request["help_num_max"])
            continue;
        if (std::ranges::find(helpers, Json(call.player.id)) != helpers.end()) continue;
        helpers.push_back(call.player.id);
        request["help_num"] = numberIn(request, "help_num") + 1;
        countDeed(call, deed::helpAllies);
    }
}

// Some of the alliance have sent an army, as soon as anybody looks.
Json& reinforcementsOf(Call& call) {
    if (call.player.hidden.contains("allies")) return call.player.hidden["allies"];
    constexpr int first[] = {10001, 10006, 10017}, second[] = {20050, 20106, 20108};
    constexpr std::size_t most = std::size(first);
    Json allies = Json::array();
    for (const Json& member : call.player.hidden.value("members", Json::object())) {
        const int n = static_cast<int>(allies.size());
        if (allies.size() == most) break;
        if (numberIn(member, "player_id") == call.player.id) continue;
        const Json units = {{{"general_id", first[n]}, {"soldier_id", 10005 + n}, {"soldier_num", 900 - 100 * n}},
                            {{"general_id", second[n]}, {"soldier_id", 20004 + n}, {"soldier_num", 640 + 80 * n}}};
        allies.push_back({{"ppq_id", 88001 + n},
                          {"player_nick", member["Player"]["nick"]},
                          {"player_avatar_id", member["Player"]["avatar_id"]},
                          {"total_power", 21'400 - 1'300 * n},
                          {"total_soldier_num", 1540 - 20 * n},
                          {"army", units}});
    }
    return call.player.hidden["allies"] = std::move(allies);
}

void viewHelpArmy(Call& call) {
    const long long most =
        std::llround(data::setting(data::Setting::default_friendly_num)) + capacity(call.player, Output::alliedArmies);
    const Json& allies = reinforcementsOf(call);
    call.data = {{"current_help_num", allies.size()}, {"max_help_num", most}};
    for (std::size_t i = 0; i < allies.size(); ++i) call.data[std::to_string(i)] = allies[i];
}

void letHelpArmyBackHome(Call& call) {
    Json& allies = reinforcementsOf(call);
    const auto left = std::ranges::find_if(
        allies, [&](const Json& army) { return numberIn(army, "ppq_id") == call.number("ppq_id"); });
    if (left == allies.end()) throw Refused{nothingRuns};
    allies.erase(left);
    viewHelpArmy(call);
}

}  // namespace

void settleHelp(Call& call) {
    const long long due = numberIn(call.player.hidden, "helpDue");
    if (due == 0 || due > call.now) return;
    call.player.hidden.erase("helpDue");
    Json& requests = call.player["PlayerHelp"];
    for (std::size_t i = requests.size(); i-- > 0;) {
        if (!requests[i].contains("begun")) continue;  // another's
        const bool open = isOpen(call, requests[i]);
        if (!open || help(call, requests[i])) call.change("PlayerHelp");
        if (open)
            call.player.hidden["helpDue"] = call.now + betweenHelps;
        else
            requests.erase(i);
    }
}

void addPlayerHelp(Methods& methods) {
    methods["player_help/sendHelp"] = sendHelp;
    methods["player_help/helpAll"] = helpAll;
    methods["player_help/viewHelpArmy"] = viewHelpArmy;
    methods["player_help/letHelpArmyBackHome"] = letHelpArmyBackHome;
}

}  // namespace standin
