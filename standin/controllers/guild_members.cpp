// The controller "guild": how players join an alliance, rise in it and leave it.
#include "data/worldmap.h"
#include "standin/alliances.h"
#include "standin/controllers.h"
#include "standin/land.h"
#include "standin/post.h"
#include "standin/rules.h"

namespace standin {
namespace {

constexpr int allianceFull = 10083, belowConditions = 10085, isMember = 10113;

// Pages count from 0: from_page 2 with ten to a page gives the entries 20 to 29. A page beyond the
// end is empty, and so is one with a negative number.
Json pageOf(const Call& call, const Json& all) {
    const long long size = call.number("num_per_page", 10), first = call.number("from_page") * size;
    Json page = Json::array();
    for (long long i = std::max(first, 0LL); i < first + size && i < std::ssize(all); ++i) page.push_back(all[i]);
    return page;
}

// Tells a player by mail what the caller has done. Made-up lords read no mail.
void notify(Call& call, const Json& alliance, long long id, MailType type, Json facts = Json::object()) {
    Player* reader = call.world.findPlayer(id);
    // Callers who act on themselves, such as those who leave, get no mail either.
    if (!reader || reader == &call.player) return;
    const Json& guild = alliance["Guild"];
    // Added to the facts the caller has passed, so each kind of mail names the sender and the
    // alliance without its own code for that.
    facts["from_player"] = personOf(call.player, call.now);
    facts["from_player"]["guild_short_name"] = guild.value("short_name", "");
    facts["from_guild"] = guild;
    facts["guild_leader"]["nick"] = guild.value("leader_player_nick", "");
    sendMail(call.world, *reader, {Box::alliance, type, std::move(facts)}, call.now);
}

// Facts for the alliance's channel about a member whom `by` has promoted, demoted or expelled.
Json deedOn(const Json& member, const Json& by) {
    return {{"member_nick", member["Player"]["nick"]}, {"admin_nick", by["nick"]}};
}

// Must run while the member still has the old rank, because the step is found by comparison: from
// 2 to 3 is "up", from 3 to 2 is "down".
void tellOfRank(Json& alliance, const Json& member, const Json& by, long long rank) {
    Json news = deedOn(member, by);
    news.update({{"to_rank", rank},
                 {"to_rank_name", alliance["Guild"]["GuildRankName"][rank - 1]},
                 {"step", rank > numberIn(member, "rank") ? "up" : "down"}});
    tellMembers(alliance, News::ranked, std::move(news));
}

// The news and the mail both read the old rank from the member, so the new one is written last.
void setRank(Call& call, Json& alliance, Json& member, long long rank) {
    tellOfRank(alliance, member, call.player["Player"], rank);
    notify(call, alliance, numberIn(member, "player_id"), MailType::AllianceRankChange,
           {{"from_rank", member["rank"]}, {"to_rank", rank}});
    member["rank"] = rank;
}

// ---- finding an alliance

// The player's own alliance comes first.
void searchGuild(Call& call) {
    // Published before the list is read, so that the search works on the alliance's present state.
    if (numberIn(call.player["Guild"], "id") > 0) publish(call, ownAlliance(call));
    Json found = Json::array();
    for (const Json& alliance : allAlliances(call)) {
        const Json& guild = alliance["Guild"];
        // The numbers in the request are lower bounds: with num at 20, alliances of 20 members or
        // more are found.
        const auto reaches = [&](const char* field) { return numberIn(guild, field) >= call.number(field); };
        // Without need_check in the request, alliances with and without approval are both listed.
        const long long check = call.number("need_check", -1);
        // Part of a name is enough, and an empty text matches any name.
        if (guild.value("name", "").find(call.text("name")) != std::string::npos && reaches("num") &&
            reaches("condition_fuya_level") && reaches("condition_player_power") &&
            (check < 0 || check == numberIn(guild, "need_check")))
            found.insert(numberIn(guild, "id") == guildOf(call.player) ? found.begin() : found.end(), guild);
    }
    call.data = pageOf(call, found);
}

// Tells the other officers how many applicants wait. False when no other officer has an account.
bool tellOtherOfficers(Call& call, const Json& alliance) {
    bool heard = false;
    for (const auto& [uuid, player] : call.world.players) {
        if (&player == &call.player || rankOf(alliance, player.id) < officer) continue;
        // Officers are sent the number of requests, not the applicant, so the caller must add or
        // remove the request before this.
        call.world.push(player.id, {{"type", "apply_guild"}, {"request_number", alliance["requests"].size()}});
        heard = true;
    }
    return heard;
}

void applyForGuild(Call& call) {
    constexpr int thinking = 10;
    if (numberIn(call.player["Guild"], "id") > 0) throw Refused{hasAlliance};
    const long long id = call.number("guild_id");
    Json alliance = findAlliance(call, id);
    const Json &guild = alliance["Guild"], person = personOf(call.player, call.now);
    // Reaching a condition exactly is enough.
    if (numberIn(person, "fuya_build_level") < numberIn(guild, "condition_fuya_level") ||
        numberIn(person, "power") < numberIn(guild, "condition_player_power"))
        throw Refused{belowConditions};
    if (numberIn(guild, "num") >= numberIn(guild, "max_num")) throw Refused{allianceFull};
    // An alliance without approval takes the player at once, and no request is recorded.
    if (numberIn(guild, "need_check") == 0) return joinAlliance(call, id);

    // The request is keyed by the player's id and has rank 0. The player's own list notes the
    // alliance too, and refuse clears that note again.
    alliance["requests"][std::to_string(call.player.id)] = memberRecord(alliance, person, 0, call.now);
    call.player["PlayerGuildRequest"].push_back({{"guild_id", id}});
    // If no officer with an account could be told, the application is noted with a time at which
    // it falls due, so that it doesn't wait for an answer nobody can give.
    if (!tellOtherOfficers(call, alliance))
        call.player.hidden["applications"].push_back({{"guild_id", id}, {"due", call.now + thinking}});
    publish(call, std::move(alliance));
}

void agreeRandInvite(Call& call) {
    if (numberIn(call.player["Guild"], "id") > 0) throw Refused{hasAlliance};
    const Json invites = call.player.hidden.value("invites", Json::array());
    const long long id = call.number("guild_id");
    // Only an alliance that has invited the player can be joined this way. The conditions that
    // applyForGuild compares aren't asked here.
    if (std::ranges::find(invites, Json(id)) == invites.end()) throw Refused{unknownAlliance};
    joinAlliance(call, id);
}

// ---- finding people

// Refuses when another officer has been quicker, or when the applicant has joined another alliance meanwhile.
Json takeRequest(Call& call, Json& alliance) {
    // The same field is read as text, for the key in the requests, and as a number, for the rank.
    const std::string key = call.text("apply_player_id");
    if (rankOf(alliance, call.number("apply_player_id")) > 0) throw Refused{isMember};
    if (!alliance["requests"].contains(key)) throw Refused{targetGone};
    // Copied before the request is erased, as the caller still needs the person.
    Json person = alliance["requests"][key]["Player"];
    alliance["requests"].erase(key);
    return person;
}

void agree(Call& call, Json& alliance) {
    Json person = takeRequest(call, alliance);
    Player* real = call.world.findPlayer(numberIn(person, "id"));
    // A request can be out of date, as the applicant may have been taken elsewhere since. Made-up
    // lords have no account to ask, so this applies to real players.
    if (real && numberIn((*real)["Guild"], "id") > 0) throw Refused{targetHasAlliance};
    welcome(alliance, std::move(person), call.now);
}

void refuse(Call& call, Json& alliance) {
    Player* real = call.world.findPlayer(numberIn(takeRequest(call, alliance), "id"));
    // The request is already gone at this point, so the officers hear the new number. For a
    // made-up applicant nothing more is left to do.
    tellOtherOfficers(call, alliance);
    if (!real) return;
    notify(call, alliance, real->id, MailType::AllianceApproval);
    Json& waiting = (*real)["PlayerGuildRequest"];
    // Removes the player's own note of the application, by its index in the list.
    if (const Json* request = findBy(waiting, "guild_id", numberIn(alliance["Guild"], "id")))
        waiting.erase(request - &waiting[0]);
    // A list that is null becomes an empty array, so the player's block keeps its form.
    if (waiting.is_null()) waiting = Json::array();
}

constexpr int loners = 200;  // made-up lords without an alliance

// Offers real players first, without the caller and limited to those who share land with them, and
// then the made-up lords. The page is cut at the end, so page numbers count matches and not
// candidates.
void searchPlayer(Call& call) {
    Json found = Json::array();
    const auto offer = [&](const Json& person) {
        if (person.value("nick", "").find(call.text("nick")) != std::string::npos) found.push_back(person);
    };
    for (const auto& [uuid, player] : call.world.players)
        if (player.id != call.player.id && shareLand(player, call.player)) offer(personOf(player, call.now));
    for (int i = 0; i < loners; ++i) offer(madeUpPerson(firstMadeUp + i, call.now));
    call.data = pageOf(call, found);
}

// Stores the alliance's id and shows the invitation. The stored id is what agreeRandInvite later
// looks for, so the message alone would not let the player in.
void invite(World& world, Player& player, const Json& guild) {
    player.hidden["invites"].push_back(guild["id"]);
    world.push(player.id, {{"type", "invite_guild"}, {"guild", guild}, {"camp_id", numberIn(guild, "camp_id")}});
}

// A made-up lord joins at once.
void inviteGuild(Call& call, Json& alliance) {
    const long long id = call.number("invite_player_id");
    Player* real = call.world.findPlayer(id);
    if (rankOf(alliance, id) > 0 || (real && numberIn((*real)["Guild"], "id") > 0)) throw Refused{targetHasAlliance};
    // A real player is merely asked, by mail. The alliance isn't changed for them here.
    if (real) return notify(call, alliance, id, MailType::AllianceInvite);
    // The made-up lords who can be invited have the 200 ids from firstMadeUp on, the same ones
    // that searchPlayer offers.
    if (id < firstMadeUp || id >= firstMadeUp + loners) throw Refused{targetGone};
    welcome(alliance, madeUpPerson(id, call.now), call.now);
}

void inviteRandPlayers(Call& call, Json& alliance) {
    Json& guild = alliance["Guild"];
    if (call.now < numberIn(guild, "invite_end_time")) throw Refused{atWork};
    // Set before the invitations go out, so the record sent with them already has the new time.
    // The next round is possible exactly four hours later.
    guild["invite_end_time"] = call.now + 4 * hour;
    for (auto& [uuid, player] : call.world.players)
        if (numberIn(player["Guild"], "id") == 0 && shareLand(player, call.player)) invite(call.world, player, guild);
    // The time picks one made-up lord: at 1000450 the remainder by 200 is 50, so it is the one
    // with the id firstMadeUp + 50. If that lord is already a member, nobody joins in this round.
    const long long id = firstMadeUp + call.now % loners;
    if (rankOf(alliance, id) == 0) welcome(alliance, madeUpPerson(id, call.now), call.now);
}

// ---- ranks

// A member whose rank is below that of the player who asks.
Json& junior(Call& call, Json& alliance, long long id) {
    // Refuses strangers and anyone of equal or higher rank, which includes the caller's own id.
    // The result refers into the alliance's members, so it ends when that member is erased.
    if (rankOf(alliance, id) == 0) throw Refused{targetGone};
    if (rankOf(alliance, id) >= rankOf(alliance, call.player.id)) throw Refused{noRight};
    return alliance["members"][std::to_string(id)];
}

// A player who names their own id leaves the alliance.
void expelPlayer(Call& call, Json& alliance) {
    const long long id = call.number("targetPlayerId");
    const int rank = rankOf(alliance, call.player.id);
    // A leader can't leave, and has to hand over the lead or dismiss the alliance instead. For
    // expelling others the caller must be an officer at least, and junior compares the two ranks
    // below.
    if (id == call.player.id ? rank == leader : rank < officer) throw Refused{noRight};
    if (id == call.player.id)
        tellMembers(alliance, News::left, {{"member_nick", call.player["Player"]["nick"]}});
    else
        tellMembers(alliance, News::expelled, deedOn(junior(call, alliance, id), call.player["Player"]));
    // Erased after the news, which still needs the member's nick.
    alliance["members"].erase(std::to_string(id));
    notify(call, alliance, id, MailType::AllianceQuit);
}

void expelPlayerBat(Call& call, Json& alliance) {
    const Json targets = call.fields.value("targetPlayerId", Json::array());
    for (const Json& id : targets) {
        // An id that isn't a number becomes 0 and is refused like a stranger's. An id listed twice
        // is refused the second time, because the member is gone by then.
        const Json& member = junior(call, alliance, id.is_number() ? id.get<long long>() : 0);
        tellMembers(alliance, News::expelled, deedOn(member, call.player["Player"]));
        alliance["members"].erase(id.dump());
    }
    // The mails wait until the whole list has passed, so a refusal halfway has sent none of them.
    for (const Json& id : targets) notify(call, alliance, id, MailType::AllianceQuit);
}

void changePlayerRank(Call& call, Json& alliance) {
    const long long rank = call.number("targetRank");
    // The new rank must be below the caller's own, and junior asks the same of the present one. A
    // caller of rank 4 can give rank 3 at most, to a member who has 3 or less.
    if (rank < anyMember || rank >= rankOf(alliance, call.player.id)) throw Refused{noRight};
    setRank(call, alliance, junior(call, alliance, call.number("targetPlayerId")), rank);
}

void transferLeader(Call& call, Json& alliance) {
    // The caller steps down only afterwards, because junior compares the target with the caller's
    // rank and needs it to be the leader's still.
    setRank(call, alliance, junior(call, alliance, call.number("targetPlayerId")), leader);
    alliance["members"][std::to_string(call.player.id)]["rank"] = officer;
}

void replaceGuildLeader(Call& call, Json& alliance) {
    constexpr int leaderIsActive = 10112;
    Json* head = findBy(alliance["members"], "rank", leader);
    // The leader must have been away for more than 72 hours. At exactly 72 the lead can't be taken
    // yet.
    if (head && call.now - numberIn((*head)["Player"], "last_online_time") <= 72 * hour) throw Refused{leaderIsActive};
    // Without a leader in the list, the caller takes the lead and there is nobody to tell.
    // Otherwise the old leader stays in the alliance as an officer.
    if (head) {
        tellMembers(alliance, News::impeached,
                    {{"from_nick", (*head)["Player"]["nick"]}, {"to_nick", call.player["Player"]["nick"]}});
        notify(call, alliance, numberIn(*head, "player_id"), MailType::GuildLeaderImpeach,
               {{"from_nick", (*head)["Player"]["nick"]}});
        (*head)["rank"] = officer;
    }
    alliance["members"][std::to_string(call.player.id)]["rank"] = leader;
}

// A made-up member moves there at once.
void inviteChangeCastleLocation(Call& call, Json& alliance) {
    const long long id = call.number("target_player_id");
    if (rankOf(alliance, id) == 0) throw Refused{targetGone};
    const Json place = {{"x", call.number("x")}, {"y", call.number("y")}};
    // A real member gets a mail with the place and decides alone, so whether the place is free
    // isn't asked here.
    if (call.world.findPlayer(id)) return notify(call, alliance, id, MailType::AllianceMoveInvite, place);
    if (isSettled(call, data::kFirstCastleElement, {place["x"], place["y"]}, id)) throw Refused{noRoomForCastle};
    Json& person = alliance["members"][std::to_string(id)]["Player"];
    // The new place overwrites x and y in the member's record, and the other facts about the
    // person stay.
    person.update(place);
    person["moved"] = true;
}

}  // namespace

void riseInAlliance(Call& call) {
    constexpr int giftsForEachRank = 5;
    // Where a player leads the alliance, ranks are left to that player.
    if (guildOf(call.player) == 0 || hasPlayingLeader(call)) return;
    Json alliance = ownAlliance(call);
    const std::string own = std::to_string(call.player.id);
    const int rank = rankOf(alliance, call.player.id);
    const auto gifts = std::ssize(alliance["donations"].value(own, Json::array()));
    // Rank 1 needs 5 donations and rank 2 needs 10. Each call raises by one rank at most, and an
    // officer doesn't rise further this way.
    if (rank >= officer || gifts < giftsForEachRank * rank) return;
    const Json guild = alliance["Guild"], head = alliance["members"][guild["leader_player_id"].dump()]["Player"];
    Json& member = alliance["members"][own];
    // The news compares the old rank with the new one, so it goes out before the member's rank is
    // written.
    tellOfRank(alliance, member, head, rank + 1);
    sendMail(call, {Box::alliance,
                    MailType::AllianceRankChange,
                    {{"from_player", head}, {"from_guild", guild}, {"from_rank", rank}, {"to_rank", rank + 1}}});
    member["rank"] = rank + 1;
    publish(call, std::move(alliance));
}

void inviteIntoAlliance(World& world, Player& player) {
    constexpr int noBeginner = 3;
    const bool wanted = numberIn(player["Guild"], "id") == 0 && numberIn(player["Player"], "level") >= noBeginner;
    // The first invitation creates this list, so a player is invited in this way once. If neither
    // alliance exists, the list stays missing and a later call tries again.
    if (!wanted || player.hidden.contains("invites")) return;
    const Json noFields;
    // Listing the alliances takes a call, so one without fields is made up for the player. Its
    // time is that of the last rise in level, not the present.
    Call call{world, player, noFields, numberIn(player["Player"], "levelup_time")};
    for (const char* id : {"202", "205"})
        if (const Json& all = allAlliances(call); all.contains(id)) invite(world, player, all[id]["Guild"]);
}

void addGuildMembers(Methods& methods) {
    constexpr int sergeant = 3;
    methods["guild/searchGuild"] = searchGuild;
    methods["guild/applyForGuild"] = applyForGuild;
    methods["guild/agreeRandInvite"] = agreeRandInvite;
    methods["guild/agree"] = inAlliance<agree, officer>;
    methods["guild/refuse"] = inAlliance<refuse, officer>;
    methods["player/searchPlayer"] = searchPlayer;
    methods["guild/inviteGuild"] = inAlliance<inviteGuild>;
    methods["guild/inviteRandPlayers"] = inAlliance<inviteRandPlayers, leader>;
    // No higher rank is named here because any member may leave. The function itself checks the
    // rank of those who expel others.
    methods["guild/expelPlayer"] = inAlliance<expelPlayer>;
    methods["guild/expelPlayerBat"] = inAlliance<expelPlayerBat, leader>;
    methods["guild/changePlayerRank"] = inAlliance<changePlayerRank, sergeant>;
    methods["guild/transferLeader"] = inAlliance<transferLeader, leader>;
    methods["guild/replaceGuildLeader"] = inAlliance<replaceGuildLeader, officer>;
    methods["Guild/inviteChangeCastleLocation"] = inAlliance<inviteChangeCastleLocation, officer>;
}

}  // namespace standin
