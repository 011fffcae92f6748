// The controller "king": the war for the throne, and the court.
#include "data/settings.h"
#include "data/tables.h"
#include "standin/alliances.h"
#include "standin/battles.h"
#include "standin/controllers.h"
#include "standin/land.h"
#include "standin/marches.h"
#include "standin/post.h"
#include "standin/presence.h"
#include "standin/rallies.h"
#include "standin/rules.h"
#include "standin/throne.h"
#include "standin/towns.h"
#include "state/format.h"

namespace standin {
namespace {

namespace KingWarStatus = Consts::KingWarStatusType;

// Runs the war for the throne as a record in `hidden["kingWar"]`, of which each playing ally holds
// a copy. `warOf` creates or renews it for the requests, and `settleKingWar` moves an existing one
// on with time: the King's status goes from Ready through Fight and Enthrone to EnthroneOver. The
// last step is `crown`, reached by the leader's own choice or by `chooseKing`. Code that changes
// what allies must see calls `shareKingWar` afterwards, which overwrites their copies.
constexpr int throne = 1;

// The leader of the rivals.
Json rivalsKing(Call& call) {
    // `alliance` is a copy and `guild` a reference into it. Members are keyed by id as text, hence
    // the `dump`.
    const Json alliance = findAlliance(call, archRivals), &guild = alliance["Guild"];
    const Json& lord = alliance["members"][guild["leader_player_id"].dump()]["Player"];
    // The id appears twice because `ownCourt` reads `player_id` from the King, while `crown` and
    // `appoint` read `id` from a person.
    return {{"guild_id", archRivals},
            {"guild_name", guild["name"]},
            {"guild_icon_id", guild["icon_id"]},
            {"player_id", lord["id"]},
            {"id", lord["id"]},
            {"nick", lord["nick"]},
            {"avatar_id", lord["avatar_id"]}};
}

void remember(Json& war, const Json& king, std::int64_t now) {
    // The rank is the place in the list, counted from 1; a missing history has size 0.
    const std::size_t rank = war["history"].size() + 1;
    war["history"].push_back(
        {{"nick", king["nick"]}, {"avatar_id", king["avatar_id"]}, {"rank", rank}, {"start_time", now}});
}

// A player who joins an alliance joins its war.
void enterAlliesWar(Call& call) {
    Json& war = call.player.hidden["kingWar"];
    const long long guild = guildOf(call.player);
    // A record that already belongs to this alliance is kept, without looking at the allies'
    // copies.
    if (war.is_object() && numberIn(war, "guild") == guild) return;
    for (const Player* ally : playingAllies(call.world, call.player))
        if (const auto theirs = ally->hidden.find("kingWar");
            theirs != ally->hidden.end() && numberIn(*theirs, "guild") == guild) {
            war = *theirs;
            return;
        }
    // No ally has a record for this alliance, so the player's own one goes on under the new id. If
    // there is none either, it stays null for `warOf` to fill.
    if (war.is_object()) war["guild"] = guild;
}

// Whether it is time for the next war. The throne is safe for a while after the last war, or after a later choice of
// the king. The leader of the winning alliance has a week for that choice.
bool isDue(Call& call, Json& war, bool hasty) {
    // True while a playing leader of the player's winning alliance still has to name a king; this
    // brings back the full week even for hasty wars.
    const bool chooses = numberIn(war["King"], "status") == KingWarStatus::Enthrone &&
                         numberIn(war["King"], "guild_id") == guildOf(call.player) && hasPlayingLeader(call);
    const Json* king = findBy(war["Job"], "job", throne);
    const long long since = std::max(numberIn(war, "end"), king ? numberIn(*king, "time") : 0LL);
    // A war that is still to come or under way is never due, because its end lies ahead. Normally
    // 7 days must pass since the end or the crowning, whichever is later; hasty wars wait one
    // hour.
    return call.now >= since + (hasty && !chooses ? hour : 7 * day);
}

// The record of the war. guild; start, end; King, Job: as the client gets them; given: gifts by kind; history: all
// kings; scored: when the points were last counted; reminded: when the leader was last reminded; and the fields of the
// towns.
Json& warOf(Call& call) {
    // Comes first, so that a new member takes over the allies' war and does not open a second one.
    enterAlliesWar(call);
    Json& war = call.player.hidden["kingWar"];
    const bool hasty = call.world.shared.value("hastyKingWars", false);
    if (war.is_object() && !isDue(call, war, hasty)) return war;
    // The first record starts its history with the rivals' king, dated 14 days back. This also
    // turns the null into an object, which `update` needs.
    if (!war.is_object()) remember(war, rivalsKing(call), call.now - 14 * day);
    // Normally 20:00 on the fifth day after today: opened on a Monday, the war starts on Saturday
    // at 20:00 and ends at 22:00.
    const std::int64_t start = hasty ? call.now + 120 : lastMidnight(call.now) + 5 * day + 20 * hour;
    // `update` leaves the history in place, while the empty Job and given objects end all posts
    // and restore the gifts.
    war.update({{"guild", guildOf(call.player)},
                {"start", start},
                {"end", start + (hasty ? 600 : 2 * hour)},
                {"King", hasty ? Json{{"guild_id", 0}, {"player_id", 0}} : rivalsKing(call)},
                {"Job", Json::object()},
                {"given", Json::object()}});
    openTowns(war);
    // Set after the update, which has just replaced the whole King.
    war["King"]["status"] = KingWarStatus::Ready;
    shareKingWar(call);
    return war;
}

void getInfo(Call& call) {
    const Json& war = warOf(call);
    call.data["King"] = war["King"];
    // Changes only the copy in the answer; the record keeps its times as numbers.
    call.data["King"].update(
        {{"start_time", timeText(numberIn(war, "start"))}, {"end_time", timeText(numberIn(war, "end"))}});
}

void getScore(Call& call) {
    const auto add = [&call](const Json& guild, long long points) {
        call.data["GuildKingPoint"][guild["id"].dump()] = {{"guild_name", guild["name"]},
                                                           {"point", points},
                                                           {"guild_power", numberIn(guild, "guild_power")},
                                                           {"guild_icon", numberIn(guild, "icon_id")}};
    };
    const Json& war = warOf(call);
    // Everybody sees the points of the last count. The next one is announced.
    const std::int64_t counted = kingWarRuns(call.player, call.now) ? numberIn(war, "scored") : call.now;
    add(findAlliance(call, archRivals)["Guild"], pointsOf(war, theirSide, counted));
    // A player without an alliance sees only the rivals' points.
    if (const Json& own = call.player["Guild"]; numberIn(own, "id") > 0) add(own, pointsOf(war, ourSide, counted));
}

void getTownInfo(Call& call) {
    // Only `war` is a reference here; `own` and `foes` are copies.
    const Json &war = warOf(call), own = call.player["Guild"], foes = findAlliance(call, archRivals)["Guild"];
    for (const Landmark& town : towns()) {
        // A town that neither side holds gets an empty object, and so an empty short name.
        const Json holder = holds(war, theirSide, town.id) ? foes : holds(war, ourSide, town.id) ? own : Json::object();
        call.data["kingTown"].push_back({{"id", town.id},
                                         {"guild_id", numberIn(holder, "id")},
                                         {"guild_short_name", holder.value("short_name", "")}});
    }
}

void addGarrison(Json& armies, Call& theirs, long long x, long long y) {
    for (const Json& march : marchesOf(theirs.player)) {
        if (!guardsATown(march) || numberIn(march, "to_x") != x || numberIn(march, "to_y") != y) continue;
        // One march can bring several fighters, and each becomes an entry of its own.
        for (const Fighter& fighter : partyOn(theirs, march).fighters) {
            Json units = Json::array();
            long long power = 0;
            for (const Troop& troop : fighter.troops) {
                units.push_back({{"soldier_id", troop.soldier}, {"soldier_num", troop.num}});
                // The sum is cut to a whole number at every troop: two troops worth 19,000 each
                // add 1 and 1, which gives 2 and not 3.
                power += troop.num * troop.power / 10'000;
            }
            armies.push_back({{"player_nick", fighter.nick},
                              {"avatar_id", fighter.avatar},
                              {"total_power", power},
                              {"army", units}});
        }
    }
}

void getTownArmy(Call& call) {
    // Set before the search, so a town without guards answers with an empty list.
    Json& armies = call.data["kingTownArmy"] = Json::array();
    // The place comes from the asking player's request, while the marches come from each account
    // in turn.
    atAllAccounts(call, [&](Call& theirs) { addGarrison(armies, theirs, call.number("x"), call.number("y")); });
}

// ---- the court

int jobOf(const Json& war, long long player) {
    for (const Json& holder : war["Job"])
        if (numberIn(holder, "id") == player) return holder["job"];
    // 0 stands for no post.
    return 0;
}

void appoint(Json& war, const Json& person, long long job, std::int64_t now) {
    // Leaves the old post first, so nobody holds two. Someone moving from post 5 to 7 frees 5 and
    // replaces the holder of 7. For a person without a post this erases key "0", which does not
    // exist.
    war["Job"].erase(std::to_string(jobOf(war, numberIn(person, "id"))));
    war["Job"][std::to_string(job)] = {{"id", person["id"]},
                                       {"nick", person["nick"]},
                                       {"avatar_id", person["avatar_id"]},
                                       {"time", now},
                                       {"job", job}};
}

void crown(Call& call, Json& war, const Json& person) {
    // Fills in the person and keeps the alliance that `endWar` has entered.
    war["King"].update({{"status", KingWarStatus::EnthroneOver},
                        {"player_id", person["id"]},
                        {"nick", person["nick"]},
                        {"avatar_id", person["avatar_id"]}});
    // The time stored here also puts off the next war, as `isDue` counts from the king's
    // appointment.
    appoint(war, person, throne, call.now);
    remember(war, person, call.now);
    // Shared before the accounts are told, so allies already hold the new king when the news
    // arrives.
    shareKingWar(call);
    atAllAccounts(call, [&person](Call& theirs) {
        theirs.world.push(theirs.player.id,
                          {{"type", "appoint_king"}, {"king_player_id", person["id"]}, {"king_nick", person["nick"]}});
        proclaim(theirs, person["nick"].get<std::string>() + " 登基为王，四海臣服！");
        sendMail(theirs, {Box::system, MailType::BecomeKing, {{"king_nick", person["nick"]}}});
        // The news goes to all accounts, but the hint about the king's powers only to the one who
        // was crowned.
        if (person["id"] == theirs.player.id)
            sendNote(theirs, "主公已登基为王，可任命百官、赏赐礼包：点地图中央的王城，选「推举」。", "军师");
    });
}

void appointKing(Call& call) {
    // `alliance` is a copy, so `member` stays valid while `crown` rewrites the war.
    Json &war = warOf(call), alliance = ownAlliance(call, leader);
    // `crown` moves the status on, so a king can be chosen only once per war.
    if (numberIn(war["King"], "status") != KingWarStatus::Enthrone) throw Refused{noRight};
    const Json* member = findBy(alliance["members"], "player_id", call.number("target_player_id"));
    if (!member) throw Refused{targetGone};
    crown(call, war, (*member)["Player"]);
}

Json& ownCourt(Call& call) {
    // The record may be renewed here. That replaces the King, so the check below then refuses the
    // former one.
    Json& war = warOf(call);
    if (numberIn(war["King"], "player_id") != call.player.id) throw Refused{noRight};
    return war;
}

// Finds only members of alliances and returns the first match as a copy. A member without the
// field compares as null and does not match a name or number.
Json subject(Call& call, const char* field, const Json& value) {
    for (const Json& alliance : allAlliances(call))
        for (const Json& member : alliance["members"])
            if (member["Player"].value(field, Json()) == value) return member["Player"];
    throw Refused{targetGone};
}

void appointment(Call& call) {
    Json& war = ownCourt(call);
    const Json person = subject(call, "nick", call.text("nick"));
    const long long job = call.number("jobId"), held = jobOf(war, numberIn(person, "id"));
    // The throne is not given away here, and the king cannot take another post and so leave it.
    if (job == throne || held == throne || !g_data->king_appoint.find(job)) throw Refused{badRequest};
    const double wait = hour * data::setting(data::Setting::change_title_time_cd);
    // Both posts must have rested: the one to be given, whoever holds it, and the one the person
    // would leave. A `held` of 0 finds no holder and so sets no wait.
    for (const long long post : {job, held})
        if (const Json* holder = findBy(war["Job"], "job", post); holder && call.now < numberIn(*holder, "time") + wait)
            throw Refused{notOpenYet};
    appoint(war, person, job, call.now);
    shareKingWar(call);
    // Built once, since every account gets the same message; the letter below goes only to the
    // person appointed.
    const Json news = {{"type", "round_message"},
                       {"data",
                        {{"type", 6},
                         {"data",
                          {{"king_nick", war["King"]["nick"]},
                           {"target_player_nick", person["nick"]},
                           {"target_player_job", job},
                           {"target_player_id", person["id"]}}}}}};
    atAllAccounts(call, [&](Call& theirs) {
        theirs.world.push(theirs.player.id, news);
        if (person["id"] == theirs.player.id)
            sendMail(theirs, {Box::system,
                              MailType::KingAppoint,
                              {{"target_player_nick", person["nick"]}, {"target_player_job", job}}});
    });
}

void getJob(Call& call) {
    Json& war = warOf(call);
    // `remindLeader` counts its pause from this moment.
    war["reminded"] = call.now;
    call.data["Job"] = war["Job"];
}

long long giftsLeft(const Json& war, const data::King_gift& gift) {
    // A kind not yet given counts as 0. With a maximum of 10 and 3 given, 7 are left.
    return gift.max_count - war["given"].value(std::to_string(gift.id), 0);
}

void getLeftGiftList(Call& call) {
    for (const data::King_gift& gift : g_data->king_gift)
        call.data["leftGiftList"][std::to_string(gift.id)] = giftsLeft(ownCourt(call), gift);
}

void kingGift(Call& call) {
    Json& war = ownCourt(call);
    const data::King_gift* gift = g_data->king_gift.find(call.number("giftType"));
    if (!gift || giftsLeft(war, *gift) <= 0) throw Refused{soldOut};
    // The receiver is looked up before the gift is counted, so an unknown id uses up nothing.
    const Json person = subject(call, "id", call.number("targetPlayerId"));
    // The number given so far plus this one: maximum 10 with 7 left makes 4.
    const long long given = gift->max_count - giftsLeft(war, *gift) + 1;
    war["given"][std::to_string(gift->id)] = given;
    shareKingWar(call);
    // A made-up lord has no account to send to, but the gift still counts as given.
    if (Player* to = call.world.findPlayer(numberIn(person, "id")))
        sendMail(call.world, *to,
                 {Box::system, MailType::KingWarGift, {{"kingName", war["King"]["nick"]}}, triples({gift->gift_id}, 1)},
                 call.now);
}

void viewAllMemberKing(Call& call) {
    const Json alliance = findAlliance(call, call.number("guild_id"));
    Json& people = call.data["PlayerGuild"] = Json::object();
    for (const auto& [id, member] : alliance["members"].items()) {
        people[id] = member["Player"];
        // The post is taken from the war record and overrides whatever the profile says.
        people[id].update(
            {{"player_id", member["player_id"]}, {"job", jobOf(warOf(call), numberIn(member, "player_id"))}});
    }
}

// Every member gets a reward for the alliance's place.
void rewardPlace(Call& call, int place) {
    // Both ends of a row's range count, and each row that covers the place sends its own letter.
    for (const data::King_rank_reward& row : g_data->king_rank_reward)
        if (row.min_rank <= place && place <= row.max_rank)
            sendGifts(call, MailType::LimitRankKingFight, {{"rank", place}}, triples(row.bonus, 1));
}

// Tells the leader the way to the palace, by a line in the alliance's chat and by a letter.
void callLeader(Call& call) {
    if (numberIn(call.player["Guild"], "leader_player_id") != call.player.id) return;
    sendNote(call, "我盟已夺得王城，请盟主推选新王：打开国王战，点图中的王城，再点地图上的王城，选「推举」。", "军师");
    // Names the first of the thrones as the place to go.
    const Landmark& palace = thrones()[0];
    allySays(call, "王城已下，请盟主推选新王:x=" + std::to_string(palace.x) + ",y=" + std::to_string(palace.y));
}

// Reminds the leader again and again until they have chosen a king. A leader who has just opened the court is left in
// peace, or the line would still run after the crowning.
void remindLeader(Call& call, Json& war) {
    constexpr int pause = 90;
    // The pause runs from the later event: an end at 1000 and a reminder at 1050 allow the next
    // one at 1140.
    const std::int64_t heard = std::max(numberIn(war, "end"), numberIn(war, "reminded"));
    if (numberIn(call.player["Guild"], "leader_player_id") != call.player.id ||
        numberIn(war["King"], "guild_id") != guildOf(call.player) || call.now < heard + pause ||
        !seesCries(call.player, call.now))
        return;
    // This changes the record, so `settleKingWar` shares it at the end of its run.
    war["reminded"] = call.now;
    proclaim(call, "王位空悬，请盟主推选新王：点地图中央的王城，选「推举」。");
}

void endWar(Call& call, Json& war) {
    const Json own = call.player["Guild"];
    const long long ours = pointsOf(war, ourSide, call.now), theirs = pointsOf(war, theirSide, call.now);
    // A tie goes to the rivals: 500 to 500 is no win. A player without an alliance cannot win at
    // all.
    const bool member = numberIn(own, "id") > 0, wins = member && ours > theirs;
    const Json winner = wins ? own : findAlliance(call, archRivals)["Guild"];
    // `player_id` stays 0 from the start of the fight, so until the crowning nobody passes
    // `ownCourt`.
    war["King"].update({{"status", KingWarStatus::Enthrone},
                        {"guild_id", winner["id"]},
                        {"guild_name", winner["name"]},
                        {"guild_icon_id", winner["icon_id"]}});
    // The larger number comes first whichever side has won, because the winner is named before it.
    const std::string result = winner["name"].get<std::string>() + " 以" +
                               gameTools::groupedCount(std::max(ours, theirs)) + "比" +
                               gameTools::groupedCount(std::min(ours, theirs)) + "夺得王城，新王将由盟主推选！";
    atAllAccounts(call, [&](Call& theirs) {
        // Armies in the towns are sent home with the end of the war. Inside this lambda `theirs`
        // is the account, not the rivals' points.
        for (Json& march : marchesOf(theirs.player))
            if (guardsATown(march)) turnBack(theirs.player, march, theirs.now);
        proclaim(theirs, result);
        if (member) rewardPlace(theirs, wins ? 1 : 2);
        if (wins) callLeader(theirs);
    });
}

// A made-up leader gives the crown to the player who has won the war for the alliance and is still a member.
void chooseKing(Call& call, Json& war) {
    const long long winner = numberIn(war["King"], "guild_id");
    // The rivals have no player to ask, so their own king is crowned.
    if (winner == archRivals) return crown(call, war, rivalsKing(call));
    // With a playing leader the status stays at Enthrone until `appointKing`, while `remindLeader`
    // keeps asking.
    if (winner != guildOf(call.player) || hasPlayingLeader(call)) return;
    crown(call, war, personOf(call.player, call.now));
}

}  // namespace

// `warOf` reads the flag when it renews a record; a war already planned keeps its times.
void hastenKingWars(World& world) { world.shared["hastyKingWars"] = true; }

bool kingWarRuns(const Player& player, std::int64_t now) {
    const auto war = player.hidden.find("kingWar");
    // The start belongs to the war and the end does not: at the very moment of `end` it no longer
    // runs.
    return war != player.hidden.end() && numberIn(*war, "start") <= now && now < numberIn(*war, "end");
}

int postOf(const Player& player, long long lord) {
    const auto war = player.hidden.find("kingWar");
    // 0 both without a record and without a post.
    return war == player.hidden.end() ? 0 : jobOf(*war, lord);
}

void dressRoyalCity(const Player& player, Json& element) {
    const auto war = player.hidden.find("kingWar");
    // Without a record the element stays as it is. During the fight the id is 0, so the city
    // belongs to nobody.
    if (war != player.hidden.end()) element["guild_id"] = numberIn((*war)["King"], "guild_id");
}

void shareKingWar(Call& call) {
    // Copies the whole record, so what an ally's copy alone contained is lost.
    for (Player* ally : playingAllies(call.world, call.player)) ally->hidden["kingWar"] = call.player.hidden["kingWar"];
}

void settleKingWar(Call& call) {
    constexpr int leaderThinks = 40, untilNextScore = 10;
    // A war is not opened here; that happens when a request first reaches `warOf`.
    if (!call.player.hidden.contains("kingWar")) return;
    enterAlliesWar(call);
    Json& war = call.player.hidden["kingWar"];
    if (call.now < numberIn(war, "start")) return;
    // Kept for the comparison at the end, which shares the record only if a step has changed it.
    const Json before = war;
    // Read anew at every step, because one call can pass through several. If nothing ran until
    // long after the end, the same call opens the fight, ends it and may crown a king.
    const auto status = [&] { return numberIn(war["King"], "status"); };
    if (status() == KingWarStatus::Ready) {
        // Replaces the whole King, so the former holder's name and alliance vanish for the fight.
        war["King"] = {{"status", KingWarStatus::Fight}, {"guild_id", 0}, {"player_id", 0}};
        atAllAccounts(call, [](Call& theirs) { proclaim(theirs, "国王战开战！攻占王城四周的大营，为联盟积分！"); });
    }
    if (status() == KingWarStatus::Fight) {
        raidTowns(call, war);
        if (call.now >= numberIn(war, "scored") + untilNextScore) {
            // `getScore` shows points as of this moment while the war runs. With a count at 100,
            // the next comes at 110 or later.
            war["scored"] = call.now;
            atAllAccounts(call, [](Call& theirs) { theirs.world.push(theirs.player.id, {{"type", "kingpoint"}}); });
        }
    }
    if (status() == KingWarStatus::Fight && call.now >= numberIn(war, "end")) endWar(call, war);
    // Even a made-up leader or the rivals' king waits until 40 after the end.
    if (status() == KingWarStatus::Enthrone && call.now >= numberIn(war, "end") + leaderThinks) chooseKing(call, war);
    // The status is checked once more, because `chooseKing` may just have crowned someone.
    if (status() == KingWarStatus::Enthrone) remindLeader(call, war);
    if (war != before) shareKingWar(call);
    // Brings the post in the player's own data into line with the record, also when a renewed war
    // has emptied the court. It is written only when it differs.
    if (const int post = postOf(call.player); post != numberIn(call.player["Player"], "job"))
        call.change("Player")["job"] = post;
}

void addKing(Methods& methods) {
    methods["King/getInfo"] = getInfo;
    methods["King/getScore"] = getScore;
    methods["King/getTownInfo"] = getTownInfo;
    methods["king/getTownArmy"] = getTownArmy;
    // Goes through `warOf` too, so asking for the history can open the first war.
    methods["King/getHistoryKing"] = [](Call& call) { call.data = warOf(call)["history"]; };
    methods["King/getJob"] = getJob;
    methods["King/appointKing"] = appointKing;
    methods["King/appointment"] = appointment;
    methods["king/getLeftGiftList"] = getLeftGiftList;
    methods["king/kingGift"] = kingGift;
    methods["Guild/viewAllMemberKing"] = viewAllMemberKing;
}

}  // namespace standin
