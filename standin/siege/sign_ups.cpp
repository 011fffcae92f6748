// The methods before a battle: the state of a round, signing up, choosing the fighters and the formation.
#include "data/tables.h"
#include "standin/alliances.h"
#include "standin/post.h"
#include "standin/rules.h"
#include "standin/siege/spoils.h"

namespace standin::siege {
namespace {

bool has(const Json& list, const Json& value) { return std::ranges::find(list, value) != list.end(); }

// Refuses unless the sign-up is open.
Json& openRound(Call& call, War war) {
    // The reference points into the stored round, so what callers write to it is kept.
    Json& round = roundOf(call.player, war);
    if (numberIn(round, "status") != phasesOf(war).signUp) throw Refused{signUpOver};
    return round;
}

// Returns the formation. The same method also changes an army or the skills.
Json formation(Call& call, War war) {
    // Changes are made on a copy and stored only after their checks, so a refused army or skill
    // list leaves the stored one as it was. Without either field the call only reads, which works
    // in every phase.
    Json changed = formationOf(call.player, war);
    if (const auto army = call.fields.find("army"); army != call.fields.end()) {
        constexpr std::size_t most = 6;
        const long long index = numberIn(*army, "index");
        Json generals = Json::array();
        for (const Json& id : army->value("general_ids", Json::array())) {
            if (!id.is_number() || !findBy(call.player["PlayerGeneral"], "general_id", id)) throw Refused{noGeneral};
            // The range of `index` is tested first because `1 - index` picks the other army, which
            // exists only for 0 and 1. A general may stand only once in both armies together.
            if (index < 0 || index > 1 || has(generals, id) || has(changed["army"][1 - index], id))
                throw Refused{badRequest};
            generals.push_back(id);
        }
        // The index is tested again because an empty list never enters the loop. Such a list is
        // allowed and clears the army.
        if (index < 0 || index > 1 || generals.size() > most) throw Refused{badRequest};
        changed["army"][index] = std::move(generals);
        // `openRound` refuses here once the sign-up is over, so a formation can't change after
        // that.
        openRound(call, war)["formation"] = changed;
    }
    if (const auto skills = call.fields.find("skill"); skills != call.fields.end()) {
        changed["skill"] = Json::array();
        for (const Json& wanted : *skills) {
            // Rebuilt from its two numbers, so that further fields in the request neither spoil
            // the comparison with `total_skill` nor get stored.
            const Json skill = {{"generalId", numberIn(wanted, "generalId")}, {"skillId", numberIn(wanted, "skillId")}};
            // The size is tested before adding, so two skills pass and a third is refused. The new
            // list replaces the old one, and an empty list removes all skills.
            if (!has(changed["total_skill"], skill) || changed["skill"].size() == 2) throw Refused{badRequest};
            changed["skill"].push_back(skill);
        }
        openRound(call, war)["formation"] = changed;
    }
    return changed;
}

// ---- the guild war

constexpr int timeToChoose = 120;

std::size_t mostFighters() {
    constexpr int team_join_num = 35;  // a row of the war's settings
    return static_cast<std::size_t>(data::warfareSetting(team_join_num));
}

void needAlliance(Call& call) {
    if (numberIn(call.player["Guild"], "id") <= 0) throw Refused{noAlliance};
}

// Looks up the player's own entry, keyed by the id as text, in the stored member list. Rank 4 and
// above count as managers.
bool isManager(Player& player) {
    constexpr int officer = 4;
    const Json members = player.hidden.value("members", Json::object());
    return numberIn(members.value(std::to_string(player.id), Json::object()), "rank") >= officer;
}

// Players with an account come first. All made-up members have applied.
Json members(Call& call) {
    // The places come from the caller's own round, while each ally's application is read from that
    // ally's round. The caller's `chosen` must therefore be up to date, which `shareSignUp` and
    // `joinWar` see to.
    const Json& round = roundOf(call.player, War::guild);
    const Json chosen = round.value("chosen", Json::array());
    Json list = Json::array();
    const auto add = [&](long long id, const Json& lord, Time seen, bool applied) {
        list.push_back({{"player_id", id},
                        {"nick", lord.value("nick", "")},
                        {"power", numberIn(lord, "power")},
                        {"avatar_id", numberIn(lord, "avatar_id")},
                        {"last_online_time", seen},
                        {"application_flag", int(applied)},
                        {"read2join_flag", int(has(chosen, id))}});
    };
    add(call.player.id, call.player["Player"], call.now, round.value("applied", false));
    for (Player* ally : alliesAtWar(call))
        add(ally->id, (*ally)["Player"], lastSeen(*ally), roundOf(*ally, War::guild).value("applied", false));
    for (const Json& member : volunteersOf(call))
        add(numberIn(member, "player_id"), member["Player"], numberIn(member["Player"], "last_online_time"), true);
    return list;
}

// The winner and the loser of the last war, and another alliance.
Json podium(Call& call, const Json& history) {
    // The history is oldest first, so its last line is the latest war. If A lost to B there and
    // the alliances are A, C and D, the result is B, A, C: names already listed are skipped, and
    // the list is full at three. Without a finished war it stays empty.
    constexpr std::size_t places = 3;
    Json best = Json::array();
    if (history.empty()) return best;
    const auto add = [&best](const Json& name) {
        const Json entry = Json::object({{"guild_name", name}});
        if (best.size() < places && !has(best, entry)) best.push_back(entry);
    };
    const Json& info = history.back()["battleInfo"];
    const bool won = history.back()["won"] == true;
    add(info[won ? "guild_1_name" : "guild_2_name"]);
    add(info[won ? "guild_2_name" : "guild_1_name"]);
    for (const Json& alliance : allAlliances(call)) add(alliance["Guild"]["name"]);
    return best;
}

// Gives the player a free place, or that of the last made-up fighter.
void takePlace(Call& call, Json& chosen) {
    if (has(chosen, call.player.id)) return;
    // Goes from the back and removes made-up fighters, those without an account, only while the
    // list is full. With a limit of 4 and made-up fighters second and fourth, the fourth goes and
    // the second stays. Going backwards keeps the remaining indexes valid after `erase`.
    for (std::size_t i = chosen.size(); i-- > 0 && chosen.size() >= mostFighters();)
        if (!call.world.findPlayer(chosen[i].get<long long>())) chosen.erase(i);
    // If players with accounts hold all places, none was freed and the player is left out.
    if (chosen.size() < mostFighters()) chosen.push_back(call.player.id);
}

// Copies the ally's battle, adds the player to it and stores it as the player sees it. The round
// must hold the battle before `withBattle` runs, because that refuses without one.
void joinBattleOf(Call& call, Player& ally) {
    Json &round = roundOf(call.player, War::guild), &theirs = roundOf(ally, War::guild);
    Battle battle = restored(theirs["battle"]);
    reinforce(battle, call.player);
    for (const char* part : {"signedAt", "chosen", "status", "ends"}) round[part] = theirs[part];
    round["battle"] = saved(seenBy(std::move(battle), call.player));
    withBattle(call, War::guild, [](Battle&) {});  // tells the other players of the new fighter
    proclaim(call, "我盟正在争霸，点「联盟争霸」即可参战！");
}

// A player who joins the alliance takes part in its war, also in a battle that has begun.
void joinWar(Call& call) {
    Json& round = roundOf(call.player, War::guild);
    // Stops if the player already shares a sign-up or is past it, so repeated calls change
    // nothing.
    if (numberIn(round, "status") != 0 || round.contains("signedAt")) return;
    for (Player* ally : playingAllies(call.world, call.player)) {
        const Json& theirs = roundOf(*ally, War::guild);
        const bool signsUp = numberIn(theirs, "status") == 0,
                   fights = numberIn(theirs, "status") == phasesOf(War::guild).battle();
        // Only an ally who has signed up and is still in the sign-up or in the battle counts. The
        // first such ally decides, and the rest are not looked at.
        if (!theirs.contains("signedAt") || !(signsUp || fights)) continue;
        // Runs as the ally, whose sign-up is the one to hand on.
        if (signsUp) atAccount(call, *ally, shareSignUp);
        if (fights) joinBattleOf(call, *ally);
        // Must follow `joinBattleOf`, which replaces the player's `chosen` with the ally's list.
        // The sharing after it then passes on the list with the player in it.
        takePlace(call, round["chosen"]);
        return shareSignUp(call);
    }
}

void basicInfo(Call& call) {
    // Set in full before the test for an alliance, so that a player without one still gets every
    // list, though empty.
    call.data = {{"first_king_status", 1},
                 {"members", Json::array()},
                 {"joined_number", 0},
                 {"history", Json::array()},
                 {"top_info", Json::array()}};
    if (numberIn(call.player["Guild"], "id") <= 0) return;
    // Comes before the round is read, as it may change the status and the chosen fighters that the
    // answer shows.
    joinWar(call);
    Json& round = roundOf(call.player, War::guild);
    const Json chosen = round.value("chosen", Json::array());
    const long long status = numberIn(round, "status");
    // Each day has its own sign-up. A day on which the player doesn't sign up passes without a war.
    constexpr Time day = 86400;
    // A fixed end wins. A sign-up without one runs to the next midnight, so at 15:00 nine hours
    // remain. In other phases without an end, the stored battle gives the latest possible one.
    const Time ends = numberIn(round, "ends") ? numberIn(round, "ends")
                      : status == 0           ? lastMidnight(call.now) + day
                                              : latestEnd(restored(round["battle"]), call.now);
    call.data["members"] = members(call);
    call.data["joined_number"] = chosen.size();
    call.data["history"] = matchHistory(call.player);
    call.data["top_info"] = podium(call, round["history"]);
    // `guild_status` is 0 only for a manager whose alliance hasn't signed up yet. The closing
    // times are all the same `ends`.
    call.data["current_guild_info"] = {
        {"round_status", status},
        {"guild_status", int(round.contains("signedAt") || !isManager(call.player))},
        {"cross_joined_flag", int(has(chosen, call.player.id))},
        {"luck_round", 0},
        {"current_round_id", round["number"]},
        {"guild_name", call.player["Guild"].value("name", "")},
        {"joined_round", round["history"].size()},
        {"win_times", std::ranges::count_if(round["history"], [](const Json& line) { return line["won"] == true; })},
        {"wf_enroll_start_finish_time", call.now},
        {"wf_match_start_finish_time", ends},
        {"open_time", ends},
        {"wf_award_start_finish_time", ends},
        {"wf_close_time", ends}};
}

void signUp(Call& call) {
    Json& round = roundOf(call.player, War::guild);
    // Ends the wait of the sign-up: the phase now closes 120 seconds later. `signedAt` also marks
    // the round as signed up for `joinWar`, `basicInfo` and `callOfficers`.
    round.update({{"signedAt", call.now}, {"ends", call.now + timeToChoose}});
    fillPlaces(call, round["chosen"], mostFighters());
    const std::string nick = call.player["Player"]["nick"];
    for (Player* ally : alliesAtWar(call))
        atAccount(call, *ally, [&](Call& theirs) { proclaim(theirs, nick + "已为我盟报名联盟争霸，两分钟后开战！"); });
}

// When an ordinary member applies, their officer signs up at once.
void applyToJoinBattle(Call& call) {
    needAlliance(call);
    // Comes first so that an ally's sign-up is taken over and `signUp` doesn't start a second
    // countdown. If the ally is already fighting, the round moves on to the battle and `openRound`
    // refuses.
    joinWar(call);
    Json& round = openRound(call, War::guild);
    if (!round.contains("signedAt")) signUp(call);
    round["applied"] = true;
    // `signUp` may have filled all places, so the player may need to replace a made-up fighter.
    // Sharing follows, so that allies receive the final list.
    takePlace(call, round["chosen"]);
    shareSignUp(call);
    for (Json& entry : mailsOf(call.player))  // the letter that called the player, if any
        if (numberIn(entry["mail"], "id") == call.number("mail_id")) entry["mail"]["memo"] = {{"exec_flag", 1}};
}

// If an ally has signed up before, the player joins that sign-up.
void joinBattle(Call& call) {
    needAlliance(call);
    // Only this method refuses a second application. In `applyToJoinBattle` a repeat just sets the
    // same flag, and `takePlace` skips a player who is already chosen.
    if (openRound(call, War::guild).value("applied", false)) throw Refused{alreadyTaken};
    applyToJoinBattle(call);
}

// The list sent replaces the whole choice. Each id must belong to a member, and repeated ids count
// once, so the limit is tested after they are dropped.
void commitBattleMemberList(Call& call) {
    needAlliance(call);
    Json everybody = members(call), chosen = Json::array();
    for (const Json& id : call.fields.value("List", Json::array())) {
        if (!id.is_number() || !findBy(everybody, "player_id", id)) throw Refused{badRequest};
        if (!has(chosen, id)) chosen.push_back(id);
    }
    if (chosen.size() > mostFighters()) throw Refused{badRequest};
    openRound(call, War::guild)["chosen"] = chosen;
    shareSignUp(call);
    // `members` is called again because `everybody` still carries the flags from before the
    // change.
    call.data = {{"members", members(call)}, {"joinedNumber", chosen.size()}};
}

// ---- the city battle

constexpr int timeToForm = 50;

// The round must have `owners`, whose keys are city ids as text. A camp without cities gets an
// empty list.
std::vector<int> citiesOf(const Json& round, long long camp) {
    std::vector<int> cities;
    for (const auto& [city, owner] : round["owners"].items())
        if (owner == camp) cities.push_back(std::stoi(city));
    return cities;
}

// The city that the request names, if the player's camp holds it or can reach it.
int chosenCity(Call& call, const Json& round) {
    // Refuses a player without a camp, an unknown city and one with `default_belong` set. A held
    // city passes at once, to be defended; any other must be open to attack from the cities the
    // camp holds.
    const int camp = static_cast<int>(numberIn(call.player["Player"], "camp_id"));
    const data::Country_city_map* city = g_data->country_city_map.find(call.number("cityId"));
    if (camp == 0 || !city || city->default_belong) throw Refused{requirementMissing};
    const std::vector<int> held = citiesOf(round, camp);
    if (!std::ranges::count(held, city->id) && !data::canAttackCity(*city, camp, held))
        throw Refused{requirementMissing};
    return city->id;
}

// Only lords are told of the sign-up for lords, so that nobody else has to wait for its end.
void getRoundInfo(Call& call) {
    const Json& round = roundOf(call.player, War::city);
    // Only the answer differs, the stored status stays. A lord who has signed up sees the real
    // status at once.
    const bool lordsFirst = call.now < numberIn(round, "lordsUntil") && !round.value("sign", Json()).is_object() &&
                            data::isLord(numberIn(call.player["Player"], "total_rmb"));
    call.data = {{"status", lordsFirst ? int(Consts::CityBattleStatus::SIGN_FIRST) : numberIn(round, "status")}};
}

void getSignInfo(Call& call) {
    const Json& round = roundOf(call.player, War::city);
    const Json own = round.value("sign", Json());
    // `signNum` stays false outside the normal sign-up and becomes a table of made-up counts
    // during it: for each camp, one count per sign-up type.
    call.data = {{"signNum", false}};
    if (own.is_object()) call.data["player"] = own;
    if (numberIn(round, "status") != Consts::CityBattleStatus::SIGN_NORMAL) return;
    Json& counts = call.data["signNum"] = {{"1", {1, 1, 2}}, {"2", {2, 1, 2}}, {"3", {1, 2, 2}}};
    if (!own.is_object() || numberIn(own, "city_id") != call.number("cityId")) return;
    // The camp's number as text is the key, and types start at 1 while the list starts at 0. A
    // player of camp 2 with type 1 turns 2, 1, 2 into 3, 1, 2, but only for the city they signed
    // up for.
    Json& count = counts[call.player["Player"]["camp_id"].dump()][numberIn(own, "sign_type") - 1];
    count = count.get<int>() + 1;
}

void signCityBattle(Call& call) {
    enum { priority = 1, arrow, normal };
    constexpr int priorityItem = 66, arrowItem = 18;  // rows of the war's settings
    Json& round = openRound(call, War::city);
    const long long type = call.number("signType");
    if (type < priority || type > normal) throw Refused{badRequest};
    if (round.value("sign", Json()).is_object()) throw Refused{alreadyTaken};
    if (type == priority && !data::isLord(numberIn(call.player["Player"], "total_rmb")))
        throw Refused{requirementMissing};
    // Types 1 and 2 cost one item, whose id is read from the settings. Type 3 is free.
    if (type != normal)
        takeItem(call, static_cast<int>(data::countrySetting(type == priority ? priorityItem : arrowItem)), 1);
    round["sign"] = {{"city_id", chosenCity(call, round)}, {"sign_type", type}, {"status", 1}};
    // The sign-up has waited for the player until now, and this starts its clock.
    round["ends"] = call.now + timeToForm;
    proclaim(call, "报名成功，一分钟后开战，请及早编组军队！");
    getSignInfo(call);
}

// Moves an existing sign-up to another city. Its type and the end of the phase stay, and no
// further item is taken.
void changeSignCity(Call& call) {
    Json& round = openRound(call, War::city);
    if (!round.value("sign", Json()).is_object()) throw Refused{requirementMissing};
    round["sign"]["city_id"] = chosenCity(call, round);
    getSignInfo(call);
}

void occupyInfo(Call& call) {
    const Json& round = roundOf(call.player, War::city);
    const long long season = seasonLength();
    // Counts the current round too: if a season had 10 rounds, round 10 would give 1 and round 11
    // would give 10 again.
    call.data = {{"remain_round", season - (numberIn(round, "number") - 1) % season},
                 {"cityBattle_data", Json::array()}};
    std::map<long long, int> scores = campScores(round);
    for (const Json& line : round["history"]) {
        const Json& info = line["battleInfo"];
        call.data["cityBattle_data"].push_back(
            {{"city_id", info["city_id"]}, {"start_time", info["start_time"]}, {"win_camp", info["win_camp"]}});
    }
    for (int camp = 1; camp <= 3; ++camp) {
        const std::vector<int> cities = citiesOf(round, camp);
        // All three camps get an entry, even without cities, and a camp missing from `scores` gets
        // 0.
        call.data["camp_data"].push_back(
            {{"camp_id", camp}, {"city_ids", cities}, {"city_number", cities.size()}, {"camp_score", scores[camp]}});
    }
}

}  // namespace

void callOfficers(Call& call) {
    if (!isManager(call.player)) return;
    siege::passTime(call);  // the last war may have ended since the player left
    const Json& round = roundOf(call.player, War::guild);
    // No letter goes out once the alliance has signed up, or while a war is past its sign-up.
    if (numberIn(round, "status") == phasesOf(War::guild).signUp && !round.contains("signedAt"))
        sendMail(call, {Box::system, MailType::CrossLeaderJoinNotice, {{"round", round["number"]}}});
}

// One `formation` serves both wars, and only the name of the field in the answer differs. The keys
// are case-sensitive text, and one ends in a slash.
void addSignUps(Methods& methods) {
    methods["cross/basicInfo"] = basicInfo;
    methods["cross/joinBattle"] = joinBattle;
    methods["cross/applyToJoinBattle"] = applyToJoinBattle;
    methods["cross/commitBattleMemberList"] = commitBattleMemberList;
    methods["cross/crossArmyInfo"] = [](Call& call) { call.data = {{"cross_army_info", formation(call, War::guild)}}; };

    methods["City_Battle/getRoundInfo"] = getRoundInfo;
    methods["city_battle/getSignInfo"] = getSignInfo;
    methods["city_battle/signCityBattle"] = signCityBattle;
    methods["city_battle/changeSignCity"] = changeSignCity;
    methods["city_battle/occupyInfo"] = occupyInfo;
    methods["city_battle/setGeneral/"] = [](Call& call) {
        call.data = {{"general_id_list", formation(call, War::city)}};
    };
}

}  // namespace standin::siege
