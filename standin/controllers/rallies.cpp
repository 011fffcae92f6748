// How rallies gather, set off and end.
#include "standin/rallies.h"

#include <climits>

#include "data/tables.h"
#include "standin/alliances.h"
#include "standin/city.h"
#include "standin/controllers.h"
#include "standin/encounters.h"
#include "standin/marches.h"
#include "standin/post.h"
#include "standin/rally_calls.h"
#include "standin/rules.h"

namespace standin {
namespace {

// An entry goes through these in order. Those who join begin on the way, a leader begins as
// waiting, and `setOff` marks all entries of a rally as left. The numbers 0 to 2 are stored in the
// entries.
enum Arrived { onTheWay, waits, hasLeft };
// Each code follows the one before, so `rallyOver` is 10095.
enum { alreadyReturning = 10075, rallyFull = 10094, rallyOver };  // codes of refusals
// Armies in a rally; seconds until an ally sets out, and until it arrives.
constexpr int places = 6, thinking = 8, onTheRoad = 15;
constexpr int alliedHall = 16;  // level of the main building that decides on a made-up ally's troops

int intIn(const Json& record, const char* field) { return static_cast<int>(numberIn(record, field)); }

// Builds the part that all entries share. `person` must carry `nick` and `avatar_id`, because a
// lookup in a const Json adds no absent key. The guild name is the calling player's, so the person
// has to be of the same alliance.
Json entryOf(Call& call, long long id, const Json& person, Arrived arrived) {
    lastDeeds(call.world, call.player)[std::to_string(numberIn(person, "id"))] = call.now;
    return {{"id", id},
            {"player_id", numberIn(person, "id")},
            {"player_nick", person["nick"]},
            {"player_avatar", person["avatar_id"]},
            {"guild_name", call.player["Guild"].value("name", "")},
            {"arrived", arrived}};
}

// An account's entry has the id of its march and an `army_id`, and `freeArmy` finds both records
// by them. Entries of made-up allies have no `army_id`.
Json ownEntry(Call& call, long long id, long long army, Arrived arrived) {
    Json entry = entryOf(call, id, personOf(call.player, call.now), arrived);
    entry["army_id"] = army;
    return entry;
}

// The push that calls to a rally: its leader and its target.
Json callOf(const Json& rally) {
    const Json &leader = rally[0], &target = leader["target_info"];
    const Json info = {{"type", target["type"]},
                       {"nick", leader["player_nick"]},
                       {"target_player_nick", target.value("to_player_nick", "")},
                       {"map_element_id", numberIn(target, "element_id")}};
    return {{"type", "gather"}, {"Data", {{"info", info}}}};
}

void callAll(Call& call, const Json& rally) {
    call.world.push(call.player.id, callOf(rally));
    for (const Player* ally : playingAllies(call.world, call.player)) call.world.push(ally->id, callOf(rally));
}

// Lets an open war hall of the leader show who has come. Others hear nothing: each push lights the rally button.
void tellLeader(Call& call, const Json& rally) {
    if (const Player* leader = call.world.findPlayer(numberIn(rally[0], "player_id")))
        call.world.push(leader->id, callOf(rally));
}

// Runs `work` at the account behind an entry. A made-up ally has none.
template <class Work>
void atAccountOf(Call& call, const Json& entry, const Work& work) {
    if (Player* player = call.world.findPlayer(numberIn(entry, "player_id"))) atAccount(call, *player, work);
}

// Works on the account that owns the entry, which needn't be the caller's. It removes the march
// and sets the army's status back to 0, the value that `gotoGather` demands. A record that is
// already gone is passed over.
void freeArmy(Call& call, const Json& entry) {
    atAccountOf(call, entry, [&](Call& theirs) {
        Json& marches = marchesOf(theirs.player);
        // The elements lie side by side, so the difference of the addresses is the index. Erasing
        // shifts later marches, so references to them don't survive this.
        if (const Json* march = findBy(marches, "id", numberIn(entry, "id"))) marches.erase(march - &marches[0]);
        if (Json* army = findBy(theirs.change("PlayerArmy"), "id", numberIn(entry, "army_id"))) (*army)["status"] = 0;
    });
}

// Makes a march stand still by setting its goal to its own starting point. The old goal is lost,
// so whoever needs it must read it before.
void waitUntil(Json& march, std::int64_t now, std::int64_t end) {
    march.update({{"to_x", march["from_x"]},
                  {"to_y", march["from_y"]},
                  {"to_map_id", march["from_map_id"]},
                  {"end_time", end},
                  {"accelerate_info", {{"second", end - now}}}});
}

// ---- requests

Json& gathering(Call& call, const char* field) {
    // The result refers to the stored rally, so changes to it last, but adding or removing rallies
    // in the same list invalidates it.
    for (Json* rally : ralliesFor(call))
        if (numberIn((*rally)[0], "id") == call.number(field) && isGathering(*rally)) return *rally;
    throw Refused{rallyOver};
}

// The list shows the first three entries: after the leader comes the player who asks, then others with an account.
Json seenBy(Call& call, Json rally) {
    const auto isMadeUp = [&](const Json& entry) { return !call.world.findPlayer(numberIn(entry, "player_id")); };
    // `rally` is a copy, so the stored order stays. The leader is left out of the sort; the asking
    // player ranks 0, other accounts 1, made-up allies 2, and equals keep their order.
    std::stable_sort(rally.begin() + 1, rally.end(), [&](const Json& one, const Json& other) {
        const auto order = [&](const Json& entry) {
            return entry["player_id"] == call.player.id ? 0 : 1 + isMadeUp(entry);
        };
        return order(one) < order(other);
    });
    for (Json& ally : rally[0]["invite"])
        if (const Player* player = call.world.findPlayer(numberIn(ally, "player_id")))
            ally["last_online_time"] = lastSeen(*player);
    return rally;
}

// Tells a player who has logged in of rallies that gather, since they haven't heard the call. The client asks for the
// number of rallies as soon as its screen stands.
void callNewcomer(Call& call) {
    if (!call.player.hidden.contains("uncalled")) return;
    call.player.hidden.erase("uncalled");
    for (Json* rally : ralliesFor(call))
        if (isGathering(*rally) && !findBy(*rally, "player_id", call.player.id))
            call.world.push(call.player.id, callOf(*rally));
}

void warArmyInfo(Call& call) {
    Json rallies = Json::array();
    for (const Json* rally : ralliesFor(call)) rallies.push_back(seenBy(call, *rally));
    // `ralliesFor` has to run first: through `ralliesOf` it creates both arrays of `war` for a
    // player who has none. Otherwise this would find null.
    const Json& attacks = call.player.hidden["war"]["attackArmy"];
    if (call.number("justCounter") == 1) {
        callNewcomer(call);
        call.data = {{"num", rallies.size() + attacks.size()}};
    } else
        call.data = {{"gatherArmy", std::move(rallies)}, {"attackArmy", attacks}};
}

Json& ownRally(Call& call, const char* field) {
    Json& rally = gathering(call, field);
    if (numberIn(rally[0], "player_id") != call.player.id) throw Refused{noRight};
    return rally;
}

void gotoGather(Call& call) {
    Json& rally = gathering(call, "queueId");
    // The size includes the leader: with `maxGatherNum` at 6, a fifth ally still gets in and a
    // sixth is refused. A player who is already in gets the same refusal.
    if (std::ssize(rally) >= numberIn(rally[0], "maxGatherNum") || findBy(rally, "player_id", call.player.id))
        throw Refused{rallyFull};
    Json* army = findBy(call.change("PlayerArmy"), "id", call.number("armyId"));
    if (!army || numberIn(*army, "status") != 0) throw Refused{generalMarches};
    if (rally[0]["target_info"]["type"] != "attackBoss") dropShield(call);
    Json& march = sendOut(call.player, call.number("armyId"), joinsRally, intIn(rally[0], "from_x"),
                          intIn(rally[0], "from_y"), numberIn(rally[0], "player_id"), call.now);
    payForMarch(call, march, Consts::FightCostPowerType::CostNpcTeamAid);
    // Nobody arrives after the start: at 1000, with a march due at 1900 and a rally that ends at
    // 1600, this gives 1600 and 600 seconds. `hasCome` then holds by the time the rally sets off.
    const std::int64_t there = std::min(numberIn(march, "end_time"), numberIn(rally[0], "end_time"));
    march.update({{"end_time", there}, {"accelerate_info", {{"second", there - call.now}}}});
    Json& invite = rally[0]["invite"];
    if (const Json* invited = findBy(invite, "player_id", call.player.id)) invite.erase(invited - &invite[0]);
    rally.push_back(ownEntry(call, numberIn(march, "id"), call.number("armyId"), onTheWay));
    tellLeader(call, rally);
}

void sendHome(Call& call, const Json& rally) {
    const std::string leader = rally[0]["player_nick"];
    for (const Json& entry : rally) {
        freeArmy(call, entry);
        if (&entry != &rally[0])
            atAccountOf(call, entry, [&](Call& theirs) { proclaim(theirs, leader + "解散了集结，你的军队已回城。"); });
    }
}

void dissolve(Call& call, const Json& rally) {
    sendHome(call, rally);
    Json& all = ralliesOf(call.player);
    // Finds the index by address, so `rally` must lie in this player's own list. That holds for a
    // rally led by an account, which is kept with its leader. The reference must not be used
    // afterwards.
    all.erase(&rally - &all[0]);
}

void leave(Call& call, Json& rally, const Json& entry) {
    // Reads the entry, so it comes before the removal. `entry` must be an element of `rally` and
    // is void after the next line.
    freeArmy(call, entry);
    rally.erase(&entry - &rally[0]);
    if (numberIn(rally[0], "player_id") != call.player.id) tellLeader(call, rally);
}

Json inviteeOf(Json person) {
    person["player_id"] = person["id"];
    return person;
}

// Takes out an ally who stays in the alliance and may be invited again.
void stepOut(Call& call, Json& rally, const Json& entry) {
    // Comes before `leave`, which removes the entry. A made-up ally has no account to run this at,
    // so it goes without getting back on the list.
    atAccountOf(call, entry,
                [&](Call& theirs) { rally[0]["invite"].push_back(inviteeOf(personOf(theirs.player, theirs.now))); });
    leave(call, rally, entry);
}

void callbackStayQueue(Call& call) {
    // The id may belong to a march in a gathering rally or to another one. The rally is tried
    // first, because there the entry has to go along with the march; otherwise the march just
    // turns back.
    if (callBackFromRally(call, call.number("queueId"))) return;
    Json* march = findBy(marchesOf(call.player), "id", call.number("queueId"));
    if (!march || !turnBack(call.player, *march, call.now)) throw Refused{alreadyReturning};
}

void kickGather(Call& call) {
    Json& rally = ownRally(call, "parentQueueId");
    const Json* entry = findBy(rally, "player_id", call.number("targetPlayerId"));
    if (!entry || entry == &rally[0]) throw Refused{badRequest};
    atAccountOf(call, *entry, [&](Call& theirs) {
        proclaim(theirs, rally[0]["player_nick"].get<std::string>() + "请你的军队退出了集结，已回城。");
    });
    stepOut(call, rally, *entry);
}

// The letter that invites to a rally and describes the leader's army.
Letter invitationToRally(Call& call, const Json& leader) {
    Json target = leader["target_info"], facts = {{"general_num", 0}, {"power", 0}, {"soldier", Json::object()}};
    target["nick"] = target.value("to_player_nick", "");
    const Json* army = findBy(call.player["PlayerArmy"], "id", numberIn(leader, "army_id"));
    facts.update({{"from_player_name", leader["player_nick"]},
                  {"from_player_avatar", leader["player_avatar"]},
                  {"target_info", std::move(target)},
                  {"end_time", leader["end_time"]},
                  {"leader_general_id", army ? numberIn(*army, "leader_general_id") : 0},
                  {"weight", army ? numberIn(*army, "weight") : 0}});
    // Sums soldiers by type and counts a general for each unit: two units of one type with 300 and
    // 200 men give 500 soldiers and 2 generals. Units of other armies or of an unknown kind are
    // left out.
    for (const Json& unit : call.player["PlayerArmyUnit"]) {
        const data::Soldier* kind = g_data->soldier.find(numberIn(unit, "soldier_id"));
        if (!kind || unit["army_id"] != leader["army_id"]) continue;
        Json& soldiers = facts["soldier"][std::to_string(kind->soldier_type)];
        soldiers = (soldiers.is_null() ? 0 : soldiers.get<long long>()) + numberIn(unit, "soldier_num");
        facts["general_num"] = numberIn(facts, "general_num") + 1;
        facts["power"] = numberIn(facts, "power") + numberIn(unit, "power");
    }
    return {Box::alliance, MailType::AllianceGather, std::move(facts)};
}

// Invited made-up allies come one after the other. Allies with an account get a letter.
void sendGatherMail(Call& call) {
    Json& leader = ownRally(call, "queueId")[0];
    // Grows by 4 seconds with each made-up ally, so three of them get now + 4, + 8 and + 12. This
    // only sets the time; `alliesCome` brings them in.
    std::int64_t when = call.now;
    for (const Json& id : call.fields.value("toPlayer", Json::array())) {
        Json* ally = id.is_number() ? findBy(leader["invite"], "player_id", id) : nullptr;
        if (!ally) continue;
        if (Player* reader = call.world.findPlayer(id))
            sendMail(call.world, *reader, invitationToRally(call, leader), call.now);
        else
            (*ally)["comes"] = when += thinking / 2;
    }
}

// ---- what time brings

// Whether an entry's army has arrived. Only accounts have a march; it then waits at the leader's castle.
bool hasCome(Call& call, const Json& entry, std::int64_t start) {
    Player* rider = call.world.findPlayer(numberIn(entry, "player_id"));
    // `alliesCome` writes `there` when a made-up ally sets out; an entry without it doesn't count
    // as arrived.
    if (!rider) return entry.contains("there") && numberIn(entry, "there") <= call.now;
    Json* march = findBy(marchesOf(*rider), "id", numberIn(entry, "id"));
    if (!march || numberIn(*march, "end_time") > call.now) return false;
    // The start moves to the castle first, then `waitUntil` copies it to the goal. The other way
    // round the army would stand at its home.
    march->update({{"type", staysInRally},
                   {"from_x", (*march)["to_x"]},
                   {"from_y", (*march)["to_y"]},
                   {"from_map_id", (*march)["to_map_id"]},
                   {"create_time", call.now},
                   {"rowversion", numberIn(*march, "rowversion") + 1}});
    waitUntil(*march, call.now, start);
    return true;
}

// Places that are kept free for allies with an account who have played lately, however many made-up ones are invited.
std::ptrdiff_t placesKept(Call& call, const Json& invite, std::int64_t since) {
    return std::ranges::count_if(invite, [&](const Json& ally) {
        constexpr int lately = 600;
        // An ally seen 599 seconds before `since` still keeps a place, one seen 600 before
        // doesn't.
        return call.world.findPlayer(numberIn(ally, "player_id")) &&
               since - numberIn(ally, "last_online_time") < lately;
    });
}

bool alliesCome(Call& call, Json& rally) {
    bool changed = false;
    // Counting from the rally's start keeps the number steady while it gathers. With two such
    // accounts invited, made-up allies fill it only up to 4 of 6 entries. An account that joins
    // leaves the invite list, so the limit rises to 5 along with the number of entries.
    const auto open = places - placesKept(call, rally[0]["invite"], numberIn(rally[0], "create_time"));
    for (std::size_t i = rally[0]["invite"].size(); i-- > 0;) {
        const Json& ally = rally[0]["invite"][i];
        const std::int64_t comes = numberIn(ally, "comes");
        // An ally who finds no place keeps `comes` and stays on the list, so a later pass tries
        // again. Zero stands for an ally who neither was asked nor comes by itself.
        if (comes == 0 || comes > call.now || std::ssize(rally) >= open) continue;
        Json entry = entryOf(call, 80'000'000 + numberIn(ally, "player_id"), ally, onTheWay);
        // Counts from `comes` and not from now, so a late pass makes up for lost time: due at 100
        // and seen at 200, the ally arrives at 115, and the loop below marks it as waiting in the
        // same pass.
        entry["there"] = comes + onTheRoad;
        rally[0]["invite"].erase(i);
        rally.push_back(std::move(entry));
        changed = true;
    }
    for (Json& entry : rally)
        if (numberIn(entry, "arrived") == onTheWay && hasCome(call, entry, numberIn(rally[0], "end_time"))) {
            entry["arrived"] = waits;
            changed = true;
        }
    return changed;
}

Fighter madeUpFighter(long long id, std::string nick, int avatar) {
    return {id, std::move(nick), avatar, madeUpTroops(alliedHall, static_cast<unsigned>(id))};
}

Fighter fighterOf(const Json& entry) {
    return madeUpFighter(numberIn(entry, "player_id"), entry.value("player_nick", ""), intIn(entry, "player_avatar"));
}

// Ties an ally's army to the leader's march.
void rideAlong(Call& theirs, Json& entry, const Json& leader) {
    freeArmy(theirs, entry);
    Json& march = sendOut(theirs.player, numberIn(entry, "army_id"), ridesAlong, intIn(leader, "to_x"),
                          intIn(leader, "to_y"), numberIn(leader, "to_map_id"), numberIn(leader, "create_time"));
    // Overwrites what `sendOut` set for this ally alone, so that both marches share their start
    // and their time of arrival.
    for (const char* same : {"from_x", "from_y", "from_map_id", "end_time", "accelerate_info", "foe"})
        march[same] = leader[same];
    // `rideOf` and `settleRiders` find the pair through this id.
    march["parent_queue_id"] = leader["id"];
    // The old id went with the waiting march, so without this `freeArmy` would look for a march
    // that is gone.
    entry["id"] = march["id"];
}

// The march starts at the leader's castle, where the armies have gathered.
void startAtLeader(const Player& player, Json& march, const Json& leader) {
    march.update({{"from_x", leader["from_x"]}, {"from_y", leader["from_y"]}, {"from_map_id", leader["player_id"]}});
    const std::int64_t seconds = secondsFor(player, march, goesForBeast(march));
    march.update({{"end_time", numberIn(march, "create_time") + seconds}, {"accelerate_info", {{"second", seconds}}}});
}

// The first entry with an account: the leader, or the first player who has joined a made-up leader.
Json* firstPlayerIn(Call& call, Json& rally) {
    const auto found = std::ranges::find_if(
        rally, [&](const Json& entry) { return call.world.findPlayer(numberIn(entry, "player_id")); });
    return found == rally.end() ? nullptr : &*found;
}

// Turns the rally into a march of the player's.
void leadOut(Call& call, Json& rally, Json& own) {
    const Json target = rally[0]["target_info"];
    // The order is kept, so a made-up leader comes first among the allies, which `putLeaderFirst`
    // relies on. The copies still hold the ids of the waiting marches; `partyOn` finds the rides
    // by player instead.
    Json allies = Json::array();
    for (const Json& entry : rally)
        if (&entry != &own) allies.push_back(entry);
    freeArmy(call, own);
    Json& march = sendOut(call.player, numberIn(own, "army_id"),
                          target["type"] == "attackTown" ? ralliesToTown : ralliesOut, intIn(target, "to_x"),
                          intIn(target, "to_y"), numberIn(target, "id"), numberIn(rally[0], "create_time"));
    march.update({{"allies", std::move(allies)}, {"foe", target}});
    startAtLeader(call.player, march, rally[0]);
    // Only the march of a player who leads gets `room`, so the field is also the sign by which
    // `putLeaderFirst` tells who leads.
    if (&own == &rally[0]) march["room"] = capacity(call.player, Output::rallySize);
    own["id"] = rally[0]["march"] = march["id"];
    rally[0]["end_time"] = march["end_time"];
    // Comes last, since the riders copy the finished times, the `foe` and the id of this march.
    for (Json& entry : rally)
        if (&entry != &own) atAccountOf(call, entry, [&](Call& theirs) { rideAlong(theirs, entry, march); });
}

void setOff(Call& call, Json& rally) {
    constexpr int unseenMarch = 120;
    // Takes the planned start as the time, so a late pass changes nothing: ended at 1600 and seen
    // at 1700, the rally leaves at 1600 and, without an account in it, is over at 1720. `leadOut`
    // replaces that end with the real march's.
    const std::int64_t now = numberIn(rally[0], "end_time");
    for (Json& entry : rally) entry["arrived"] = hasLeft;
    rally[0].update({{"create_time", now}, {"end_time", now + unseenMarch}});
    if (Json* first = firstPlayerIn(call, rally))
        atAccountOf(call, *first, [&](Call& theirs) { leadOut(theirs, rally, *first); });
}

// The march with which an account takes part in another's rally. It has none once it has turned home.
Json* rideOf(Player& rider, const Json& leader) {
    return findBy(marchesOf(rider), "parent_queue_id", numberIn(leader, "id"));
}

bool isRallying(const Json& march) {
    return numberIn(march, "type") == ralliesOut || numberIn(march, "type") == ralliesToTown;
}

bool isOver(Call& call, Json& rally) {
    const Json* first = firstPlayerIn(call, rally);
    // Without an account there is no march to look at, so time alone decides.
    if (!first) return numberIn(rally[0], "end_time") <= call.now;
    Player& player = *call.world.findPlayer(numberIn(*first, "player_id"));
    const Json* march = findBy(marchesOf(player), "id", numberIn(rally[0], "march"));
    return !march || !isRallying(*march);
}

void fightWithoutPlayer(Call& call, const Json& rally) {
    if (rally[0]["target_info"]["type"] == "attackBoss") return;  // the log lists only fights between lords
    Party allies{{}, intIn(rally[0], "from_x"), intIn(rally[0], "from_y"), rally[0].value("guild_name", "")};
    for (const Json& entry : rally) allies.fighters.push_back(fighterOf(entry));
    logAlliesBattle(call, fight(std::move(allies), madeUpFoe(rally[0]["target_info"])));
}

// The allies whom the leader may invite. Some made-up ones come by themselves. To the rally of a made-up leader as many
// come as there is room for.
Json inviteesOf(Call& call, const Json& leader) {
    const bool isOwn = leader["player_id"] == call.player.id;
    Json invite = Json::array();
    if (!isOwn) invite.push_back(inviteeOf(personOf(call.player, call.now)));
    for (const Json& member : alliesOf(call.player))
        if (member["player_id"] != leader["player_id"]) invite.push_back(inviteeOf(member["Player"]));
    // One place is the leader's and some are kept for accounts: with two kept, 6 - 1 - 2 = 3 come.
    // The player is on the list by now and counts among the kept if seen lately.
    const std::ptrdiff_t volunteers = isOwn ? 2 : places - 1 - placesKept(call, invite, call.now);
    const std::vector<Json> about = madeUpAllies(call.world, call.player);
    int coming = 0;
    // Volunteers come 8 seconds apart, at now + 8, now + 16 and so on. The others get no `comes`
    // here and wait until they are asked.
    for (Json& ally : invite)
        if (coming < volunteers &&
            std::ranges::count(about, ally["player_id"], [](const Json& one) { return one["player_id"]; }))
            ally.update({{"comes", call.now + thinking * ++coming}, {"last_online_time", call.now}});
    return invite;
}

// `way` leads from the leader's castle to the target.
void beginRally(Call& call, Json leader, const Json& way, std::int64_t wait) {
    leader.update({{"from_x", way["from_x"]},
                   {"from_y", way["from_y"]},
                   {"create_time", call.now},
                   {"end_time", call.now + wait},
                   {"maxGatherNum", places},
                   {"target_info", rallyTarget(call, way)}});
    // `callToRally` has filled the list before, because its choice of a target depends on who
    // comes.
    if (!leader.contains("invite")) leader["invite"] = inviteesOf(call, leader);
    // The rally is stored with the calling player even if a made-up ally leads it. Adding can move
    // the other rallies in the list, so earlier pointers to them are void.
    const Json& rally = ralliesOf(call.player).emplace_back(Json::array({std::move(leader)}));
    callAll(call, rally);
}

// The armies that will come even without the player.
Party hostOf(const Json& leader) {
    Party host{{fighterOf(leader)}};
    for (const Json& ally : leader["invite"])
        if (ally.contains("comes"))
            host.fighters.push_back(
                madeUpFighter(numberIn(ally, "player_id"), ally.value("nick", ""), intIn(ally, "avatar_id")));
    return host;
}

// Accounts that begin with the same call of a made-up ally are put into one rally.
void joinSameCalls(Call& call) {
    // The player's copy goes only while no account has joined it and an ally's list has one with
    // the same leader. If two accounts hold the same call, the first to settle removes its copy,
    // and the second then finds no twin and keeps the other.
    const std::vector<Player*> allies = playingAllies(call.world, call.player);
    const auto isElsewhere = [&](Json& rally) {
        const auto leads = [&](const Json& other) { return other[0]["player_id"] == rally[0]["player_id"]; };
        return !firstPlayerIn(call, rally) &&
               std::ranges::any_of(allies, [&](Player* ally) { return std::ranges::any_of(ralliesOf(*ally), leads); });
    };
    std::erase_if(ralliesOf(call.player).get_ref<Json::array_t&>(), isElsewhere);
}

void settleAttacks(Call& call, Json& marches) {
    for (std::size_t i = marches.size(); i-- > 0;) {
        const Json& march = marches[i];
        if (numberIn(march, "end_time") > call.now) continue;
        // Reads one side from flat fields by their prefix: "attacker" gives attackerNick,
        // attackerX, attackerGuild and so on.
        const auto side = [&march](const std::string& who) {
            const auto number = [&](const char* field) { return march.value(who + field, 0); };
            return Party{{madeUpFighter(number("X"), march.value(who + "Nick", ""), number("Avatar"))},
                         number("X"),
                         number("Y"),
                         march.value(who + "Guild", "")};
        };
        logAlliesBattle(call, fight(side("attacker"), side("defender")), march.value("isAttacker", false));
        marches.erase(i);
    }
}

}  // namespace

// A rally is an array of entries. Entry 0 is the leader's and also holds what concerns the whole:
// times, place, `target_info`, `invite` and, once a player leads it out, `march`. Asking for the
// list creates `war` with both arrays if there is none, so its presence must be tested before.
Json& ralliesOf(Player& player) {
    Json& war = player.hidden["war"];
    if (!war.is_object()) war = {{"gatherArmy", Json::array()}, {"attackArmy", Json::array()}};
    return war["gatherArmy"];
}

std::vector<Json*> ralliesFor(Call& call) {
    // Own rallies come first. The pointers hold only until a rally is added to or removed from one
    // of the lists.
    std::vector<Json*> all;
    for (Json& rally : ralliesOf(call.player)) all.push_back(&rally);
    for (Player* ally : playingAllies(call.world, call.player))
        for (Json& rally : ralliesOf(*ally)) all.push_back(&rally);
    return all;
}

bool isGathering(const Json& rally) { return numberIn(rally[0], "arrived") != hasLeft; }

void startRally(Call& call, Json& march, std::int64_t wait) {
    // Must come before `waitUntil`: here the march still describes the way to the target, and
    // `waitUntil` overwrites its goal.
    beginRally(call, ownEntry(call, numberIn(march, "id"), numberIn(march, "army_id"), waits), march, wait);
    waitUntil(march, call.now, call.now + wait);
}

void callToRally(Call& call) {
    constexpr std::int64_t shortestWait = 600, setsOffWithin = 120;
    if (!ralliesFor(call).empty()) return;
    const Json caller = callerFor(call);
    if (caller.is_null()) return;
    Json leader = entryOf(call, call.now, caller, waits);
    leader["invite"] = inviteesOf(call, leader);
    Json way = preyFor(call, hostOf(leader));
    if (way.is_null()) return;
    way.update({{"from_x", caller["x"]}, {"from_y", caller["y"]}});
    const Json& lord = call.player["Player"];
    // The rally waits longer than the player's way to the caller takes: a way of 900 seconds gives
    // 900 + 120 = 1020, while one of 300 gives the least, 600.
    const Json wayThere = {{"from_x", lord["x"]}, {"from_y", lord["y"]}, {"to_x", caller["x"]}, {"to_y", caller["y"]}};
    beginRally(call, std::move(leader), way,
               std::max(shortestWait, secondsFor(call.player, wayThere, false) + setsOffWithin));
}

bool callBackFromRally(Call& call, long long march) {
    for (Json* rally : ralliesFor(call)) {
        const Json* entry = findBy(*rally, "id", march);
        if (!entry || numberIn(*entry, "arrived") == hasLeft || numberIn(*entry, "player_id") != call.player.id)
            continue;
        // A leader who calls back ends the rally for everyone, an ally only leaves it. Both remove
        // elements, so the loop must not go on with its pointers.
        entry == &(*rally)[0] ? dissolve(call, *rally) : stepOut(call, *rally, *entry);
        return true;
    }
    return false;
}

void leaveRallies(Call& call) {
    for (Json* rally : ralliesFor(call)) {
        if (!isGathering(*rally)) continue;
        if (numberIn((*rally)[0], "player_id") == call.player.id) {
            // `dissolve` would erase the rally and shift others to which the loop's pointers still
            // refer. Here only the armies go home, and the rally itself goes with `war` at the
            // end.
            sendHome(call, *rally);
        } else if (const Json* entry = findBy(*rally, "player_id", call.player.id)) {
            leave(call, *rally, *entry);
        }
    }
    // Rallies of made-up leaders may hold armies of other accounts, so they move to an ally's list
    // before `war` is erased. With no playing ally they go with it.
    if (const std::vector<Player*> allies = playingAllies(call.world, call.player); !allies.empty())
        for (Json& rally : ralliesOf(call.player))
            if (numberIn(rally[0], "player_id") != call.player.id) ralliesOf(*allies[0]).push_back(std::move(rally));
    call.player.hidden.erase("war");
}

void settleRallies(Call& call) {
    if (!call.player.hidden.contains("war")) return;
    settleAttacks(call, call.player.hidden["war"]["attackArmy"]);
    joinSameCalls(call);
    Json& all = ralliesOf(call.player);
    // Goes backwards, so that erasing moves only rallies that have been dealt with.
    for (std::size_t i = all.size(); i-- > 0;) {
        Json& rally = all[i];
        if (isGathering(rally)) {
            // Runs before the end is tested, so that an ally who is due by the last moment still
            // joins the march.
            const bool came = alliesCome(call, rally);
            if (numberIn(rally[0], "end_time") <= call.now)
                setOff(call, rally);
            else if (came)
                tellLeader(call, rally);
        } else if (isOver(call, rally)) {
            if (!firstPlayerIn(call, rally)) fightWithoutPlayer(call, rally);
            all.erase(i);
        }
    }
}

void settleRiders(Call& call) {
    for (Json& march : marchesOf(call.player)) {
        if (numberIn(march, "type") != ridesAlong) continue;
        const Json* leader = nullptr;
        for (auto& [uuid, player] : call.world.players)
            if (const Json* found = findBy(marchesOf(player), "id", numberIn(march, "parent_queue_id"))) leader = found;
        // A rider doesn't go on alone: it turns back when the leading march is gone or is no
        // longer of a rallying type.
        if (!leader || !isRallying(*leader)) turnBack(call.player, march, call.now);
        // Somebody has sped up the leader's march.
        else if (numberIn(march, "end_time") > 0 && march["end_time"] != (*leader)["end_time"])
            march.update({{"end_time", (*leader)["end_time"]},
                          {"accelerate_info", (*leader)["accelerate_info"]},
                          {"rowversion", numberIn(march, "rowversion") + 1}});
    }
}

Party partyOn(Call& call, const Json& march) {
    Party party = partyOf(call.player, troopsIn(call.player, numberIn(march, "army_id")));
    long long room = march.value("room", INT_MAX);  // the war hall limits only a rally that the player leads
    for (const Troop& troop : party.fighters[0].troops) room -= troop.num;
    for (const Json& ally : march.value("allies", Json::array())) {
        Player* rider = call.world.findPlayer(numberIn(ally, "player_id"));
        const Json* ride = rider ? rideOf(*rider, march) : nullptr;
        // An account whose ride has turned home stays out of the fight. A made-up ally has no
        // account and goes in with made-up troops.
        if (rider && !ride) continue;
        party.fighters.push_back(ride ? partyOf(*rider, troopsIn(*rider, numberIn(*ride, "army_id"))).fighters[0]
                                      : fighterOf(ally));
        // Allies fill the room that the player's own troops leave, in their order: with 300 left,
        // troops of 200 and 200 become 200 and 100, and later ones 0. A negative rest also gives
        // 0. The inner assignment shrinks the troop, and the room falls by what it keeps.
        for (Troop& troop : party.fighters.back().troops) room -= troop.num = std::clamp(room, 0LL, troop.num);
    }
    return party;
}

void putLeaderFirst(Party& party, const Json& march) {
    const Json allies = march.value("allies", Json::array());
    if (allies.empty() || march.contains("room")) return;
    const Json& leader = allies[0];
    const auto led = std::ranges::find(party.fighters, numberIn(leader, "player_id"), &Fighter::id);
    if (led == party.fighters.end()) return;
    // Brings the leader to the front and keeps the order of the rest: player, ally, leader becomes
    // leader, player, ally.
    std::rotate(party.fighters.begin(), led, led + 1);
    party.x = intIn(leader, "from_x");
    party.y = intIn(leader, "from_y");
}

void eachOnMarch(Call& call, Json& march, Battle& battle,
                 const std::function<void(Call&, Json& march, std::vector<Troop>&)>& work) {
    // Goes from the fighters back to their marches by player id. `work` gets a rider's own Call
    // and ride, and the troops by reference, so its changes show in `battle`. Made-up fighters and
    // accounts without a ride are passed over.
    for (Fighter& fighter : battle.attacker.fighters) {
        if (fighter.id == call.player.id) {
            work(call, march, fighter.troops);
        } else if (Player* rider = call.world.findPlayer(fighter.id)) {
            Json* ride = rideOf(*rider, march);
            if (ride) atAccount(call, *rider, [&](Call& theirs) { work(theirs, *ride, fighter.troops); });
        }
    }
}

void addRallies(Methods& methods) {
    methods["Army/warArmyInfo"] = warArmyInfo;
    methods["Map/gotoGather"] = gotoGather;
    methods["Map/callbackStayQueue"] = methods["map/callbackStayQueue"] = callbackStayQueue;
    // Only the leader gets past `ownRally`, which also yields a rally from the player's own list,
    // as `dissolve` needs.
    methods["Map/cancelGather"] = [](Call& call) { dissolve(call, ownRally(call, "queueId")); };
    methods["Map/kickGather"] = kickGather;
    methods["Mail/sendGatherMail"] = sendGatherMail;
}

}  // namespace standin
