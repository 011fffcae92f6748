// The controller "player_help": members of an alliance shorten each other's timers.
#include <optional>
#include <set>

#include "data/tables.h"
#include "standin/alliances.h"
#include "standin/city.h"
#include "standin/controllers.h"
#include "standin/marches.h"
#include "standin/post.h"
#include "standin/rules.h"
#include "state/PlayerHelpMode.h"

namespace standin {
namespace {

constexpr int betweenHelps = 20;  // seconds

// The kind of help that a building asks for, if its job can be shortened by allies.
std::optional<HelpType> helpType(const Json& building) {
    // A value that matches no case falls through to the empty result, which sendHelp refuses.
    switch (m_BuildNeedHelpType(numberIn(building, "need_help"))) {
        case m_BuildNeedHelpType::levelUp:
            return HelpType::building;
        case m_BuildNeedHelpType::treatment:
            return HelpType::wounded;
        case m_BuildNeedHelpType::research:
            return HelpType::research;
    }
    return {};
}

// A city without the building for it gets some help, too.
int helpsFor(Player& player) { return std::max(capacity(player, Output::helps), 5); }
int secondsOfHelp(Player& player) {
    // The floor of 60 seconds applies before the buff is added: a city without the building and
    // with a buff of 30 gives 90.
    return std::max(capacity(player, Output::secondsOfHelp), 60) + buff(player, "guild_help_time_plus").value;
}

bool hasHelped(const Json& request, const Json& ally) {
    // The request is const, so helper_ids must already exist; reading a missing key this way is
    // not allowed.
    const Json& helpers = request["helper_ids"];
    return std::ranges::find(helpers, ally) != helpers.end();
}
bool isFull(const Json& request) { return numberIn(request, "help_num") >= numberIn(request, "help_num_max"); }

// Shortens the timer and tells the player who has helped.
void help(Call& call, Json& request, const Json& ally, const Json& nick) {
    // The call must be that of the player who asked, because the building, the seconds and the
    // message all come from call.player.
    const HelpType type = request["help_type"];
    Json& building = buildingAt(call, numberIn(request, "position"));
    const int seconds = secondsOfHelp(call.player);
    const char* timer = type == HelpType::building ? "build_finish_time" : "work_finish_time";
    // The end never falls before now. With 30 seconds left and a help of 60, the job ends now and
    // not 30 seconds ago.
    const std::int64_t end = std::max<std::int64_t>(numberIn(building, timer) - seconds, call.now);
    building[timer] = end;
    // Research keeps its end in a second place, the science record. Both must agree, or the
    // building and the science would finish at different times.
    if (type == HelpType::research)
        if (Json* science = findBy(call.change("PlayerScience"), "next_id", numberIn(building, "work_content")))
            (*science)["end_time"] = end;
    // The number and the list of helpers go up together; isFull reads the one and hasHelped the
    // other.
    request["help_num"] = numberIn(request, "help_num") + 1;
    request["helper_ids"].push_back(ally);
    call.world.push(call.player.id, {{"type", "guild_help"},
                                     {"position", building["position"]},
                                     {"help_type", type},
                                     {"help_resource_id", request["help_resource_id"]},
                                     {"from_player_nick", nick},
                                     {"second", seconds}});
}

void tellOfHelp(Call& call, const std::string& helper) {
    proclaim(call, helper + "出手相助，用时缩短了" + std::to_string(secondsOfHelp(call.player)) + "秒。");
}

// Lets the next made-up ally help. False when nobody is left.
bool nextHelps(Call& call, Json& request) {
    if (isFull(request)) return false;
    // The first ally not yet among the helpers is taken, so repeated calls work through the list
    // and no ally helps twice.
    for (const Json& ally : madeUpAllies(call.world, call.player)) {
        if (hasHelped(request, ally["player_id"])) continue;
        help(call, request, ally["player_id"], ally["Player"]["nick"]);
        return true;
    }
    return false;
}

// Whether the work for which help was asked still runs.
bool isOpen(Call& call, const Json& request) {
    const Json* building = findBy(call.player["PlayerBuild"], "position", numberIn(request, "position"));
    const std::string job = request["help_type"] == HelpType::building ? "build" : "work";
    // The stored begin must equal that of the building. Otherwise a request for a finished job
    // would shorten the next one at the same position.
    return building && (*building)[job + "_begin_time"] == request["begun"] &&
           numberIn(*building, (job + "_finish_time").c_str()) > call.now;
}

// Copies the player's requests to all allies with an account.
void shareRequests(Call& call) {
    Json own = Json::array();
    // Works on copies. Only the player's own requests hold "begun", and erase tells whether it was
    // there, so those of other members are not passed on. Without the key, the receiver cannot
    // take the copy for a request of its own.
    for (Json request : call.player["PlayerHelp"])
        if (request.erase("begun")) own.push_back(std::move(request));
    for (Player* ally : playingAllies(call.world, call.player)) {
        Json seen = (*ally)["PlayerHelp"];
        // All earlier copies from this player are dropped before the new ones go in, so a request
        // that has been closed disappears from the allies' lists as well.
        std::erase_if(seen.get_ref<Json::array_t&>(),
                      [&](const Json& request) { return numberIn(request, "player_id") == call.player.id; });
        seen.insert(seen.end(), own.begin(), own.end());
        atAccount(call, *ally, [&](Call& theirs) { theirs.change("PlayerHelp") = std::move(seen); });
    }
}

void sendHelp(Call& call) {
    Json& building = buildingAt(call, call.number("position"));
    const std::optional<HelpType> type = helpType(building);
    const char* timer = type == HelpType::building ? "build_finish_time" : "work_finish_time";
    // The type is tested before the timer, because the timer's name is only meaningful for a known
    // type.
    if (!type || numberIn(building, timer) <= call.now) throw Refused{nothingRuns};
    if (numberIn(call.player["Guild"], "id") == 0) throw Refused{noAlliance};
    // The building has asked now, so its mark is cleared; the type was read from it above.
    building["need_help"] = 0;
    // Tells the allies what is being worked on: the building, the research, or 0 for the wounded.
    const Json row = type == HelpType::building   ? building["build_id"]
                     : type == HelpType::research ? building["work_content"]
                                                  : Json(0);
    const Json& lord = call.player["Player"];
    // The reference points into the list, so nothing may be added to PlayerHelp until nextHelps is
    // through with it.
    Json& request =
        call.change("PlayerHelp")
            .emplace_back(Json{{"player_id", call.player.id},
                               {"player_nick", lord["nick"]},
                               {"player_avatar_id", lord["avatar_id"]},
                               {"guild_id", call.player["Guild"]["id"]},
                               {"help_type", *type},
                               {"help_resource_id", row},
                               {"help_num", 0},
                               {"help_num_max", helpsFor(call.player)},
                               {"position", building["position"]},
                               {"begun", building[type == HelpType::building ? "build_begin_time" : "work_begin_time"]},
                               {"helper_ids", Json::array()}});
    // One made-up ally helps at once; settleHelp brings the next ones when helpDue has passed.
    if (nextHelps(call, request)) tellOfHelp(call, "盟友");
    call.player.hidden["helpDue"] = call.now + betweenHelps;
    // Sharing comes after the first help, so the allies' copies already show the right count.
    shareRequests(call);
    for (const Player* ally : playingAllies(call.world, call.player))
        call.world.push(ally->id, {{"type", "guild_help_add"}});
}

// Shortens the timer of the ally who asked, if that ally has an account.
void helpAccount(Call& theirs, const Json& seen, const Player& helper) {
    const Json& nick = helper.blocks["Player"]["nick"];
    for (Json& request : theirs.change("PlayerHelp")) {
        // The helper's copy is matched to the original by position. "begun" picks the asker's own
        // requests, and isOpen skips those whose job has ended in the meantime.
        if (!request.contains("begun") || request["position"] != seen["position"] || !isOpen(theirs, request)) continue;
        help(theirs, request, helper.id, nick);
        tellOfHelp(theirs, nick);
    }
}

void helpAll(Call& call) {
    std::set<Player*> askers;
    for (Json& request : call.change("PlayerHelp")) {
        // Own requests, full ones and those already helped are passed over, so asking twice has no
        // further effect.
        if (numberIn(request, "player_id") == call.player.id || isFull(request) || hasHelped(request, call.player.id))
            continue;
        if (Player* asker = call.world.findPlayer(numberIn(request, "player_id"))) {
            // The timer belongs to the asker, so the original is changed at that account. The
            // lines below bring the helper's own copy up to date.
            atAccount(call, *asker, [&](Call& theirs) { helpAccount(theirs, request, call.player); });
            askers.insert(asker);
        }
        request["helper_ids"].push_back(call.player.id);
        request["help_num"] = numberIn(request, "help_num") + 1;
        countDeed(call, deed::helpAllies);
    }
    // Sharing waits until the loop is over. shareRequests replaces the PlayerHelp of the asker's
    // allies, and that includes the list this loop walks through. The set makes each asker share
    // once, however many requests were helped.
    for (Player* asker : askers) atAccount(call, *asker, shareRequests);
}

// ---- armies in the city

bool isAid(const Json& march) { return numberIn(march, "type") == goesToHelp || numberIn(march, "type") == helpsThere; }

// Includes armies that are still on their way.
std::vector<AlliedArmy> sentByAllies(Call& call) {
    // The result holds pointers into the other players' marches. It is valid only as long as those
    // lists are not rebuilt, so it should be fetched anew and not kept.
    std::vector<AlliedArmy> armies;
    for (auto& [uuid, ally] : call.world.players)
        for (Json& march : marchesOf(ally))
            if (isAid(march) && numberIn(march, "to_map_id") == call.player.id) armies.push_back({&ally, &march});
    return armies;
}

int mostAllies(Player& player) {
    return static_cast<int>(data::setting(data::Setting::default_friendly_num)) +
           capacity(player, Output::alliedArmies);
}

Json sentByMadeUpAllies(Call& call) {
    constexpr int first[] = {10001, 10006, 10017}, second[] = {20050, 20106, 20108};
    Json armies = Json::array();
    for (const Json& ally : madeUpAllies(call.world, call.player)) {
        // The number of armies so far picks the generals and sizes the units: the first army has
        // 900 and 640 soldiers, the second 800 and 720, the third 700 and 800. After three the
        // loop stops, as the tables end there.
        const int n = static_cast<int>(armies.size());
        if (n == std::ssize(first)) break;
        armies.push_back(
            muster({{{"general_id", first[n]}, {"soldier_id", 10005 + n}, {"soldier_num", 900 - 100 * n}},
                    {{"general_id", second[n]}, {"soldier_id", 20004 + n}, {"soldier_num", 640 + 80 * n}}}));
        armies.back().update({{"ppq_id", 88001 + n},
                              {"player_nick", ally["Player"]["nick"]},
                              {"player_avatar_id", ally["Player"]["avatar_id"]}});
    }
    return armies;
}

void makeRoomForPlayers(Call& call) {
    Json& madeUp = call.player.hidden["allies"];
    // Made-up armies give way to real ones, the last first. A list that was never filled is null
    // and has size zero, so it stays null and can still be filled later.
    for (const int places = placesForAllies(call); std::ssize(madeUp) > places;) madeUp.erase(madeUp.size() - 1);
}

// The made-up armies come when the player first looks at the list.
Json& madeUpArmies(Call& call) {
    Json& armies = call.player.hidden["allies"];
    // Null means that the list was never filled. An empty array means that the armies have left,
    // and then no new ones come.
    if (armies.is_null()) armies = sentByMadeUpAllies(call);
    makeRoomForPlayers(call);
    return armies;
}

void viewHelpArmy(Call& call) {
    // This is a copy, because real armies are added to it and its elements are moved away below.
    Json armies = madeUpArmies(call);
    // Only armies that have arrived are shown; those on their way already take up a place but are
    // not counted here.
    for (const auto& [ally, march] : armiesFromAllies(call)) {
        armies.push_back(muster(unitsOf(*ally, numberIn(*march, "army_id"))));
        armies.back().update({{"ppq_id", (*march)["id"]},
                              {"player_nick", (*ally)["Player"]["nick"]},
                              {"player_avatar_id", (*ally)["Player"]["avatar_id"]}});
    }
    call.data = {{"current_help_num", armies.size()}, {"max_help_num", mostAllies(call.player)}};
    // The armies stand beside the two counts under the keys "0", "1" and so on.
    for (std::size_t i = 0; i < armies.size(); ++i) call.data[std::to_string(i)] = std::move(armies[i]);
}

void letHelpArmyBackHome(Call& call) {
    const auto named = [&](const Json& id) { return id == call.number("ppq_id"); };
    Json& madeUp = madeUpArmies(call);
    const auto left = std::ranges::find_if(madeUp, [&](const Json& army) { return named(army["ppq_id"]); });
    const std::vector<AlliedArmy> real = armiesFromAllies(call);
    const auto leaves = std::ranges::find_if(real, [&](const AlliedArmy& army) { return named((*army.march)["id"]); });
    // The id may belong to either kind of army. A made-up one is simply removed, while a real one
    // marches back to its own lord.
    if (left != madeUp.end())
        madeUp.erase(left);
    else if (leaves != real.end())
        turnBack(*leaves->ally, *leaves->march, call.now);
    else
        throw Refused{nothingRuns};
    // The answer is the list as it stands after the army has left.
    viewHelpArmy(call);
}

}  // namespace

Json unitsOf(Player& player, long long army) {
    Json units = Json::array();
    for (const Json& unit : player["PlayerArmyUnit"])
        if (numberIn(unit, "army_id") == army) units.push_back(unit);
    return units;
}

Json muster(Json units) {
    long long soldiers = 0, power = 0;
    for (const Json& unit : units) {
        const data::Soldier* kind = g_data->soldier.find(numberIn(unit, "soldier_id"));
        soldiers += numberIn(unit, "soldier_num");
        // A soldier of an unknown kind counts as a man but adds no power.
        power += kind ? numberIn(unit, "soldier_num") * kind->power : 0;
    }
    // Power is sent in units of ten thousand and rounded down: 123456 becomes 12.
    return {{"total_power", power / 10'000}, {"total_soldier_num", soldiers}, {"army", std::move(units)}};
}

std::vector<AlliedArmy> armiesFromAllies(Call& call) {
    std::vector<AlliedArmy> armies = sentByAllies(call);
    // Of all the aid that was sent, only marches that now stand in the city remain.
    std::erase_if(armies, [](const AlliedArmy& army) { return numberIn(*army.march, "type") != helpsThere; });
    return armies;
}

int placesForAllies(Call& call) {
    // Armies on their way count too, so a place is taken as soon as an ally sets out. With 3
    // places and 2 armies sent, 1 is left. Made-up armies are not counted, because they make room.
    return std::max(mostAllies(call.player) - static_cast<int>(sentByAllies(call).size()), 0);
}

void tellOfAid(Call& call, const Json& march) {
    const long long id = numberIn(march, "to_map_id");
    // The sender hears of the arrival for made-up hosts, too. The rest of the function needs a
    // host with an account.
    for (const Json& host : alliesOf(call.player))
        if (numberIn(host, "player_id") == id)
            proclaim(call, "我军已进驻" + host["Player"].value("nick", "") + "的城池，一同守城。");
    Player* host = call.world.findPlayer(id);
    if (!host) return;
    call.world.push(id, {{"type", "send_army"}});
    const std::string nick = call.player["Player"].value("nick", "");
    atAccount(call, *host, [&](Call& theirs) {
        // The army has taken its place, so a made-up one may have to leave before the host looks
        // at the list.
        makeRoomForPlayers(theirs);
        proclaim(theirs, nick + "的援军已进驻我城，可到驿馆查看。");
    });
}

void sendAlliesHome(Call& call) {
    // An empty array is left behind and not null; otherwise madeUpArmies would fill the list again
    // at the next look.
    const Json madeUp = std::exchange(call.player.hidden["allies"], Json::array());
    std::set<Player*> senders;
    // Only senders whose march really turned are kept, and the set gives each of them one message
    // even for several armies.
    for (const auto& [ally, march] : sentByAllies(call))
        if (turnBack(*ally, *march, call.now)) senders.insert(ally);
    if (madeUp.empty() && senders.empty()) return;
    call.world.push(call.player.id, {{"type", "send_army"}});
    proclaim(call, "主城已迁，盟友的援军各自回城了。");
    const std::string nick = call.player["Player"].value("nick", "");
    for (Player* sender : senders)
        atAccount(call, *sender, [&](Call& theirs) { proclaim(theirs, nick + "已迁城，我军援军正在返回。"); });
}

void partFromHelpers(Call& call) {
    // The list is emptied before it is shared. shareRequests then puts nothing in place of the old
    // copies and so removes them from the allies. It reaches only those whom playingAllies still
    // finds.
    call.change("PlayerHelp") = Json::array();
    shareRequests(call);
    // The keys are erased and not set to empty, so made-up armies can come again when the list is
    // next looked at.
    for (const char* over : {"allies", "helpDue"}) call.player.hidden.erase(over);
    turnBackFrom(call, {{"id", call.player.id}});
    // The player's own aid to others turns back as well, whether it is still on its way or has
    // arrived.
    for (Json& march : marchesOf(call.player))
        if (isAid(march)) turnBack(call.player, march, call.now);
}

void settleHelp(Call& call) {
    const long long due = numberIn(call.player.hidden, "helpDue");
    if (due == 0 || due > call.now) return;
    // The due time is cleared first and set again only if an open request remains, so a player
    // without one is not settled again.
    call.player.hidden.erase("helpDue");
    Json& requests = call.change("PlayerHelp");
    // Goes from the back, because erasing shifts the later elements forward and a forward loop
    // would skip one.
    for (std::size_t i = requests.size(); i-- > 0;) {
        if (!requests[i].contains("begun")) continue;  // it is another member's request
        if (isOpen(call, requests[i])) {
            // Makes up for the time since the last settling, one help per 20 seconds. With due at
            // 1000 and now at 1045, the turns 1000, 1020 and 1040 bring three helps, fewer if the
            // request fills up or no ally is left.
            for (long long turn = due; turn <= call.now && nextHelps(call, requests[i]);) turn += betweenHelps;
            call.player.hidden["helpDue"] = call.now + betweenHelps;
        } else {
            requests.erase(i);
        }
    }
    // Shared once at the end, so the allies see the new counts and lose the requests that were
    // closed.
    shareRequests(call);
}

void addPlayerHelp(Methods& methods) {
    methods["player_help/sendHelp"] = sendHelp;
    methods["player_help/helpAll"] = helpAll;
    methods["player_help/viewHelpArmy"] = viewHelpArmy;
    methods["player_help/letHelpArmyBackHome"] = letHelpArmyBackHome;
}

}  // namespace standin
