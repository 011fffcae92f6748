/*
 * Runs alliances in which made-up lords and players with accounts are members side by side. An
 * alliance is a single Json value that is shared by server, and each member's account holds a copy
 * of its blocks and parts. A change starts from a copy, taken with ownAlliance or findAlliance,
 * and takes effect only through publish, which brings the totals up to date, hands the result to
 * the members' accounts, clears the accounts of those who left and saves. settleAlliance is the
 * regular step for one player: it passes on waiting blocks, refreshes the list of members and lets
 * made-up lords ask for help, accept applications and apply.
 */
#include "standin/alliances.h"

#include "data/tables.h"
#include "standin/bonuses.h"
#include "standin/controllers.h"
#include "standin/land.h"
#include "standin/marches.h"
#include "standin/post.h"
#include "standin/profiles.h"
#include "standin/rallies.h"
#include "standin/rules.h"
#include "standin/siege/schedule.h"
#include "standin/throne.h"

namespace standin {
namespace {

constexpr int allianceFull = 10083;
// These blocks go to the client, while the parts below stay in `hidden`. copyOf and giveCopy
// follow both lists, so anything kept elsewhere in the alliance doesn't reach the accounts.
// takeCopy names the blocks that it clears by itself and must be extended along with this list.
constexpr const char* blocks[] = {"Guild", "GuildBoard", "GuildScience", "GuildShop"};
constexpr const char* keptParts[] = {"members", "requests", "territory", "gifts", "donations"};

Json copyOf(const Player& player) {
    Json alliance;
    for (const char* block : blocks) alliance[block] = player.blocks.value(block, Json::array());
    for (const char* part : keptParts) alliance[part] = player.hidden.value(part, Json::object());
    return alliance;
}

// Gives the player's armies on the map the flag of their present alliance.
void raiseFlag(Player& player) {
    // Armies that already bear the right flag are skipped, so that their version doesn't rise
    // without a change.
    for (Json& march : marchesOf(player))
        if (march["guild_id"] != guildOf(player))
            march.update({{"guild_id", guildOf(player)}, {"rowversion", numberIn(march, "rowversion") + 1}});
}

// The block goes out with the player's next answer.
void setBlock(Call& call, Player& player, const char* block, const Json& value) {
    // An equal value ends the call, so unchanged blocks cause no traffic.
    if (player[block] == value) return;
    player[block] = value;
    // Only the calling player has an answer under way. For anybody else the block's name is kept
    // until that player's own settleAlliance adds it to their answer.
    if (&player == &call.player)
        call.change(block);
    else
        player.hidden["allianceNews"][block] = true;
}

// The player must be among the alliance's members, because their record is read from there;
// publish makes sure of it by the rank.
void giveCopy(Call& call, Player& player, const Json& alliance) {
    for (const char* block : blocks) setBlock(call, player, block, alliance[block]);
    for (const char* part : keptParts) player.hidden[part] = alliance[part];
    // After leaving an alliance this block is an empty array, so a fresh object is used then.
    // Otherwise the member's record is laid over the old one, and fields that it lacks, such as
    // stored resources, stay.
    Json own = player["PlayerGuild"].is_object() ? player["PlayerGuild"] : Json::object();
    own.update(alliance["members"][std::to_string(player.id)]);
    setBlock(call, player, "PlayerGuild", own);
    // An alliance without a camp leaves the lord's own camp as it is.
    if (const long long camp = numberIn(alliance["Guild"], "camp_id"); camp > 0) {
        Json lord = player["Player"];
        lord["camp_id"] = camp;
        setBlock(call, player, "Player", lord);
    }
    // Must follow the change of "Guild", from which guildOf takes the new flag.
    raiseFlag(player);
    for (const char* over : {"applications", "invites"}) player.hidden.erase(over);
    player.blocks.erase("PlayerGuildRequest");
}

constexpr const char* beenInOne = "hasBeenInAlliance";

// Players who join an alliance for the first time get an item that takes their castle to the allies.
void greet(Call& call) {
    constexpr int thingFromThem = 79;  // a row of the rules: type, id and count
    const data::Starting* row = g_data->starting.find(thingFromThem);
    // The mark is set when a player leaves an alliance, so whoever joins a second one gets nothing
    // here.
    if (!row || call.player.hidden.contains(beenInOne)) return;
    // The row holds bare numbers with commas. Brackets turn "1,2,3" into the list [1,2,3], which
    // is one gift among the mail's gifts.
    sendGifts(call, MailType::FirstJointGuild, Json::object(), Json::array({Json::parse("[" + row->data + "]")}));
}

// Removes the player's copy of the alliance. Resources that the player kept in its warehouse come home.
void takeCopy(Call& call, Player& player) {
    // These come first, while the account still holds its old alliance and rank. Further down
    // guildOf gives 0.
    atAccount(call, player, leaveRallies);
    atAccount(call, player, partFromHelpers);
    atAccount(call, player, leaveTerritory);
    atAccount(call, player, leaveKingWar);
    atAccount(call, player, siege::leaveGuildWar);
    // Copied only now, so that whatever the steps above change in the lord isn't overwritten when
    // the block is set.
    Json lord = player["Player"];
    // Must happen before "PlayerGuild" is emptied below, or the stored goods would be gone. With
    // 500 gold at home and 200 in the warehouse the lord ends with 700.
    for (const std::string resource : {"gold", "food", "wood", "stone", "iron"})
        lord[resource] =
            numberIn(lord, resource.c_str()) + numberIn(player["PlayerGuild"], ("store_" + resource).c_str());
    setBlock(call, player, "Player", lord);
    for (const char* block : {"GuildBoard", "GuildScience", "GuildShop", "PlayerGuild", "PlayerHelp"})
        setBlock(call, player, block, Json::array());
    setBlock(call, player, "Guild", {{"id", 0}});
    raiseFlag(player);
    for (const char* part : keptParts) player.hidden.erase(part);
    player.hidden["chat"].erase("guild_chat");
    player.hidden["invites"] = Json::array();  // an empty list: whoever has been in an alliance isn't invited again
    player.hidden[beenInOne] = true;
}

Json stranger(int number, std::int64_t now) {
    constexpr const char* names[] = {"河东盟", "大梁旧部", "稷下学宫", "巨野泽",   "燕赵悲歌", "郢都客", "泗水亭",
                                     "即墨城", "巴山夜雨", "阴山铁骑", "会稽子弟", "太行陉",   "洞庭波"};
    constexpr const char* mottos[] = {"同心协力，欢迎新人", "每晚集结，有求必应", "安心种田，互不相扰"};
    constexpr long long first = 201;
    // A null value tells allAlliances that the list of names is used up.
    if (number >= std::ssize(names)) return nullptr;
    // All traits follow from the number. Number 5 gets id 206, camp 3, a least castle level of 10,
    // a least power of 1500 and entry by application. The short name is the first six bytes, which
    // are two Chinese characters in UTF-8.
    Json alliance = newAlliance(first + number,
                                {{"name", names[number]},
                                 {"short_name", std::string(names[number], 6)},
                                 {"camp_id", 1 + number % 3},
                                 {"condition_fuya_level", std::max(1, number / 5 * 10)},
                                 {"condition_player_power", std::max(100, number / 5 * 1500)},
                                 {"need_check", number % 2},
                                 {"desc", mottos[number % 3]},
                                 {"notice", "新来的朋友开工时记得求助，大家搭把手就快了；有事在联盟频道招呼一声。"},
                                 {"coin", 60'000},
                                 {"icon_id", 1001 + number % 12}},
                                now - 30 * day);
    alliance["GuildShop"] = goodsInStock();
    // Between 8 and 20 members: number 7 has 8 + 2 * 3 = 14. The first is the leader, the second
    // ranks one below, and the others get ranks 1 to 3. Ids of neighbouring alliances lie 101
    // apart, so they don't overlap.
    for (int i = 0; i < 8 + number % 5 * 3; ++i)
        admit(alliance, madeUpPerson(firstMadeUp + 1000 + number * 101 + i, now), i < 2 ? leader - i : 1 + i % 3, now);
    return alliance;
}

// Writes the members' number, their power and their leader into the alliance's record.
void tally(Json& alliance) {
    Json& guild = alliance["Guild"];
    guild["num"] = alliance["members"].size();
    const int gained = technologyBuffs(alliance["GuildScience"])["guild_member_plus"];
    // Only the difference to the places already counted is added, so repeated calls don't pile up.
    // A limit of 30 with 2 places gained becomes 33 when the technology gives 5. A record without
    // the field takes the present gain as already included.
    guild["max_num"] = numberIn(guild, "max_num") + gained - guild.value("places_gained", gained);
    guild["places_gained"] = gained;
    long long power = 0;
    for (Json& member : alliance["members"]) {
        power += numberIn(member["Player"], "power");
        if (numberIn(member, "rank") != leader) continue;
        guild["leader_player_id"] = member["player_id"];
        guild["leader_player_nick"] = member["Player"]["nick"];
    }
    guild["guild_power"] = power;
}

// An alliance of lords on the map can be looked at, but has no place for anybody. Its members are the lords who live
// there.
Json allianceOnMap(int number, std::int64_t now) {
    constexpr int members = 20;
    Json alliance = stranger(number, now);
    // The invented members of stranger() are dropped; its texts and settings are kept.
    alliance["members"] = Json::object();
    // Ranks fall by one from lord to lord, beginning with the leader, and stay at the lowest once
    // they reach it.
    for (int rank = leader; Json lord : lordsOf(firstOnMap + number, members)) {
        lord["last_online_time"] = now - numberIn(lord, "id") % 30 * hour;
        admit(alliance, std::move(lord), rank, now);
        rank = std::max(rank - 1, int(anyMember));
    }
    tally(alliance);
    const std::string name = alliancesOnMap[number];
    // Set after the tally, with as many places as members, so that admit refuses everybody. The
    // record is built anew for each look and isn't stored.
    alliance["Guild"].update({{"id", firstOnMap + number},
                              {"name", name + "盟"},
                              {"short_name", name},
                              {"icon_id", 1001 + (firstOnMap + number) % 6},
                              {"camp_id", campsOnMap[number]},
                              {"need_check", 0},
                              {"max_num", alliance["members"].size()}});
    return alliance;
}

// Gives a made-up member who bears another member's name a longer one.
void tellApart(Call& call, Json& members) {
    std::set<std::string> taken;
    // The names of players with an account are collected first, because those keep theirs and only
    // made-up members give way.
    for (auto& [uuid, player] : call.world.players)
        if (members.contains(std::to_string(player.id))) taken.insert(player["Player"].value("nick", ""));
    for (Json& member : members) {
        if (call.world.findPlayer(numberIn(member, "player_id"))) continue;
        // The insertion fails for as long as the name is taken, and each failure puts one more
        // character in front. The final name is then taken too, so two made-up members can't end
        // up alike either.
        std::string nick = member["Player"].value("nick", "");
        while (!taken.insert(nick).second) nick = "小" + nick;
        member["Player"]["nick"] = nick;
    }
}

// Two made-up allies ask for help. Their earlier requests are taken as done.
void askForHelp(Call& call) {
    // Starts the hour anew, after which settleAlliance lets allies ask again.
    call.player.hidden["askedForHelp"] = call.now;
    Json& requests = call.change("PlayerHelp");
    if (!requests.is_array()) requests = Json::array();
    // Requests of players with an account stay; only those of made-up allies are cleared.
    std::erase_if(requests.get_ref<Json::array_t&>(),
                  [&](const Json& request) { return !call.world.findPlayer(numberIn(request, "player_id")); });
    // Counted after the clearing, so exactly two may be added. madeUpAllies puts the latest
    // visitors first, so they are the ones who ask.
    const std::size_t enough = requests.size() + 2;
    for (const Json& ally : madeUpAllies(call.world, call.player)) {
        if (requests.size() == enough) break;
        // The row is found by adding the level: a castle of level 12 asks for help with row 1012.
        constexpr int mainHall = 1000;  // its rows follow by level
        requests.push_back({{"player_id", ally["player_id"]},
                            {"player_nick", ally["Player"]["nick"]},
                            {"player_avatar_id", ally["Player"]["avatar_id"]},
                            {"guild_id", guildOf(call.player)},
                            {"help_type", 1},
                            {"help_resource_id", mainHall + numberIn(ally["Player"], "fuya_build_level")},
                            {"help_num", 2},
                            {"help_num_max", 10},
                            {"helper_ids", Json::array()}});
    }
    call.world.push(call.player.id, {{"type", "guild_help_add"}});
}

// Made-up officers accept everybody.
void answerApplications(Call& call) {
    Json& waiting = call.player.hidden["applications"];
    // Only the first application is looked at, and only when its time has come. The others wait
    // for later calls.
    if (waiting.empty() || numberIn(waiting[0], "due") > call.now) return;
    const long long id = numberIn(waiting[0], "guild_id");
    // Taken off the list before the attempt, so that a refusal isn't met again each time. After
    // success giveCopy deletes the whole list, so `waiting` must not be used below.
    waiting.erase(0);
    try {
        joinAlliance(call, id);
        tellOfEntry(call.world, call.player, call.player["Guild"]["leader_player_nick"]);
    } catch (const Refused&) {
        // The alliance is gone or full by now, so the player may ask elsewhere.
        call.player.blocks.erase("PlayerGuildRequest");
    }
}

// Made-up lords hear of a new alliance and apply.
void sendApplicants(Call& call) {
    // Deleted first, so that the applicants come once, and not at all if the player has left in
    // the meantime.
    call.player.hidden.erase("applicantsDue");
    if (guildOf(call.player) == 0) return;
    Json alliance = ownAlliance(call);
    for (int i = 0; i < 3; ++i) {
        // Each alliance has ten ids of its own: alliance 1234 gets 2340 to 2342 above the base.
        // The base lies beyond the ids that stranger() gives out, so no applicant is already a
        // member elsewhere.
        const long long id = firstMadeUp + 10'000 + guildOf(call.player) % 1000 * 10 + i;
        // Rank 0 stands for somebody who isn't a member yet.
        alliance["requests"][std::to_string(id)] = memberRecord(alliance, madeUpPerson(id, call.now), 0, call.now);
    }
    // Sent before publish, because the alliance is moved away there.
    call.world.push(call.player.id, {{"type", "apply_guild"}, {"request_number", alliance["requests"].size()}});
    publish(call, std::move(alliance));
}

// The members' ranks by their ids.
std::map<std::string, long long> ranksOf(const Json& alliance) {
    std::map<std::string, long long> ranks;
    for (const auto& [id, member] : alliance["members"].items()) ranks[id] = numberIn(member, "rank");
    return ranks;
}

// Lets made-up members log in each day. Whoever had been away for longer than the others still has. Their leader stays
// away, so that a player can depose them.
void lookIn(World& world, Json& members, std::int64_t now) {
    std::vector<Json*> visitors;
    long long latest = 0;
    for (Json& member : members) {
        // The made-up leader is left out on purpose, and players with an account have real times
        // of their own.
        if (numberIn(member, "rank") == leader || world.findPlayer(numberIn(member, "player_id"))) continue;
        visitors.push_back(&member["Player"]);
        latest = std::max(latest, numberIn(member["Player"], "last_online_time"));
    }
    // Whole days since the latest visit, added to everybody alike, so the gaps between members
    // stay. If the latest was here 2.5 days ago and another 4.5, both move by 2 days, to 0.5 and
    // 2.5. Without visitors the loop below has nothing to move.
    const std::int64_t days = (now - latest) / day;
    if (days <= 0) return;
    for (Json* visitor : visitors) (*visitor)["last_online_time"] = numberIn(*visitor, "last_online_time") + days * day;
}

// Copies the present state of allies with an account into the player's list of members. Accounts that were made as
// members of the same alliance are joined here.
void meetAllies(Call& call) {
    if (guildOf(call.player) == 0) return;
    Json& members = call.player.hidden["members"];
    lookIn(call.world, members, call.now);
    bool stranger = false;
    for (const Player* ally : playingAllies(call.world, call.player)) {
        const auto member = members.find(std::to_string(ally->id));
        // An ally with an account who is missing from the list is only noted here. The publishing
        // at the end brings this account and the shared alliance together.
        if (member == members.end())
            stranger = true;
        else
            (*member)["Player"] = personOf(*ally, lastSeen(*ally));
    }
    // The leader may have a new nick by now. Working on a copy lets setBlock see whether anything
    // differs.
    Json guild = call.player["Guild"];
    for (const Json& member : members)
        if (numberIn(member, "rank") == leader) guild["leader_player_nick"] = member["Player"]["nick"];
    setBlock(call, call.player, "Guild", guild);
    if (stranger) publish(call, ownAlliance(call));
}

}  // namespace

// A player without the block counts as having no alliance, just like one with id 0.
long long guildOf(const Player& player) {
    const auto guild = player.blocks.find("Guild");
    return guild == player.blocks.end() ? 0 : numberIn(*guild, "id");
}

bool hasPlayingLeader(Call& call) {
    return call.world.findPlayer(numberIn(call.player["Guild"], "leader_player_id")) != nullptr;
}

bool areAllies(const Player& one, const Player& other) {
    // Each server builds its list of alliances from the same first id, so equal ids alone don't
    // make two players allies.
    return guildOf(one) > 0 && guildOf(one) == guildOf(other) && shareLand(one, other);
}

// Gives copies; changing them doesn't change the account.
std::vector<Json> alliesOf(const Player& player) {
    std::vector<Json> allies;
    if (const auto members = player.hidden.find("members"); members != player.hidden.end())
        for (const Json& member : *members)
            if (numberIn(member, "player_id") != player.id) allies.push_back(member);
    return allies;
}

std::vector<Player*> playingAllies(World& world, const Player& player) {
    std::vector<Player*> allies;
    for (auto& [uuid, ally] : world.players)
        if (&ally != &player && areAllies(ally, player)) allies.push_back(&ally);
    return allies;
}

std::int64_t lastSeen(const Player& player) {
    // The time of creation covers an account that has neither entered nor been online yet.
    return std::max({numberIn(player.hidden, "online"), numberIn(player.hidden, "entered"),
                     numberIn(player.blocks["Player"], "create_time")});
}

Json& lastDeeds(World& world, const Player& player) { return sharedOnServer(world, player, "lastDeeds"); }

std::vector<Json> madeUpAllies(World& world, const Player& player) {
    std::vector<Json> allies = alliesOf(player);
    std::erase_if(allies, [&](const Json& ally) { return world.findPlayer(numberIn(ally, "player_id")); });
    const auto seen = [](const Json& ally) { return numberIn(ally["Player"], "last_online_time"); };
    // The sort must come before the filter below, which takes the first entry as the latest
    // visitor. Members seen at the same time keep their order.
    std::ranges::stable_sort(allies, std::greater(), seen);
    // Members who have been away for days do nothing.
    std::erase_if(allies, [&, latest = allies.empty() ? 0 : seen(allies[0])](const Json& ally) {
        // Measured against the latest visitor and not against the clock, so a whole alliance
        // doesn't fall silent when its player was away for long.
        return latest - seen(ally) > 3 * day;
    });
    return allies;
}

void tellOfEntry(World& world, Player& player, const Json& by) {
    world.push(player.id, {{"type", "guild_accept"}, {"guild_name", player["Guild"]["name"]}, {"nick", by}});
}

void joinAlliance(Call& call, long long id) {
    if (guildOf(call.player) > 0) throw Refused{hasAlliance};
    Json alliance = findAlliance(call, id);
    // Works on a copy. If there is no place left, the exception drops it, and neither the shared
    // alliance nor the account has changed.
    welcome(alliance, personOf(call.player, call.now), call.now);
    publish(call, std::move(alliance));
    // Follows publish, which has just put the members into the account from whom the helpers are
    // chosen.
    askForHelp(call);
}

Json& sharedOnServer(World& world, const Player& player, const std::string& name) {
    const long long server = serverOf(player.id);
    // The first server uses the bare name and the others add their number: "alliances" and
    // "alliances9".
    return world.shared[server == 1 ? name : name + std::to_string(server)];
}

Json& allAlliances(Call& call) {
    Json& all = sharedOnServer(call.world, call.player, "alliances");
    if (!all.is_null()) return all;
    // The list's size is also the next number, since each pass adds one alliance with a new id.
    // Filled once for each server, on first use.
    for (Json alliance; !(alliance = stranger(static_cast<int>(all.size()), call.now)).is_null();) {
        tally(alliance);
        all[alliance["Guild"]["id"].dump()] = alliance;
    }
    return all;
}

Json findAlliance(Call& call, long long id) {
    // The player's own alliance goes first, so that it comes with their fresh record in it.
    if (id > 0 && id == guildOf(call.player)) return ownAlliance(call);
    // Alliances on the map aren't in the shared list and have to be caught by their range of ids.
    if (id >= firstOnMap && id < firstOnMap + std::ssize(alliancesOnMap))
        return allianceOnMap(static_cast<int>(id - firstOnMap), call.now);
    const Json& all = allAlliances(call);
    const auto found = all.find(std::to_string(id));
    if (found == all.end()) throw Refused{unknownAlliance};
    return *found;
}

Json ownAlliance(Call& call, int leastRank) {
    const long long id = guildOf(call.player);
    if (id == 0) throw Refused{noAlliance};
    const int rank = static_cast<int>(numberIn(call.player["PlayerGuild"], "rank"));
    // A higher number means more rights.
    if (rank < leastRank) throw Refused{noRight};
    Json alliance = copyOf(call.player);
    // An account that was made as a member takes over the alliance that earlier ones already share.
    const Json& all = allAlliances(call);
    // Such an account has only its own "Guild" block, and its copy may lack what others have done.
    // Once the shared alliance knows the player, the account's copy is used.
    if (const auto known = all.find(std::to_string(id)); known != all.end() && rankOf(*known, call.player.id) == 0)
        alliance = *known;
    Json& own = alliance["members"][std::to_string(call.player.id)];
    // The rank comes from the account, so an account that was made as an officer stays one.
    if (own.is_null()) own = memberRecord(alliance, {{"id", call.player.id}}, rank, call.now);
    own["Player"] = personOf(call.player, call.now);
    return alliance;
}

void publish(Call& call, Json alliance) {
    // News are only carried along by the alliance. They are taken out before anything is stored
    // and announced at the end, when every account is up to date.
    const Json news = alliance.value("news", Json::array());
    alliance.erase("news");
    // Comes before the tally, which copies the leader's nick into the alliance's record.
    tellApart(call, alliance["members"]);
    tally(alliance);
    const long long id = numberIn(alliance["Guild"], "id");
    Json& all = allAlliances(call);
    // A copy, because the shared entry is replaced below. A new alliance is compared with one that
    // has no members.
    const Json before = all.value(std::to_string(id), Json{{"members", Json::object()}});
    // Whether the members or the board have changed, so that the other members' windows must be filled anew.
    const bool outdated =
        ranksOf(before) != ranksOf(alliance) || before.value("GuildBoard", Json::array()) != alliance["GuildBoard"];
    for (auto& [uuid, player] : call.world.players) {
        const int rank = rankOf(alliance, player.id);
        // The old rank must be read before the account is changed. It is 0 for somebody from
        // outside.
        const long long had = guildOf(player) == id ? numberIn(player["PlayerGuild"], "rank") : 0;
        const bool other = &player != &call.player;
        // Members get the new state. Whoever has lost their rank is cleared, but another player
        // only if the shared alliance listed them before. An account that was made as a member and
        // hasn't joined the shared list yet keeps its place that way.
        if (rank > 0)
            giveCopy(call, player, alliance);
        else if (had > 0 && (!other || rankOf(before, player.id) > 0))
            takeCopy(call, player);
        else
            continue;
        if (had == 0) atAccount(call, player, greet);
        // The caller gets the blocks with the answer. Others are told only when they are new,
        // their rank has changed or their windows are outdated.
        if (!other || (rank == had && !outdated)) continue;
        if (had == 0)
            tellOfEntry(call.world, player, call.player["Player"]["nick"]);
        else
            // Makes the client ask for all of the alliance's data.
            call.world.push(player.id, {{"type", "guild_accept"}});
    }
    // When the last member goes, the alliance goes too, and findAlliance no longer knows its id.
    if (alliance["members"].empty())
        all.erase(std::to_string(id));
    else
        all[std::to_string(id)] = std::move(alliance);
    for (const Json& item : news) announce(call, id, item);
    call.world.saveShared();
}

// Only notes the news within the alliance. They go out when it is published, and are lost with the
// copy if it isn't.
void tellMembers(Json& alliance, News kind, Json facts) {
    facts["type"] = kind;
    alliance["news"].push_back(std::move(facts));
}

Json newAlliance(long long id, Json guild, std::int64_t now) {
    // Laid over the given fields, so a caller can't set the id, the limit of members or the dates
    // through them.
    guild.update({{"id", id},
                  {"max_num", std::llround(data::setting(data::Setting::alliance_default_member_count))},
                  {"GuildRankName", {"", "", "", "", ""}},
                  {"current_season_start_date", now},
                  {"create_time", now}});
    Json alliance = {{"Guild", std::move(guild)}, {"GuildScience", Json::array()}, {"GuildShop", Json::array()}};
    alliance["GuildBoard"].push_back({{"id", 1}, {"order_id", 1}, {"player_id", 0}, {"update_time", now}});
    // Empty objects, so that admit can count members and delete requests from the start.
    for (const char* part : keptParts) alliance[part] = Json::object();
    return alliance;
}

Json goodsInStock() {
    Json stock = Json::array();
    for (const data::Alliance_shop& row : g_data->alliance_shop)
        if (row.id % 3 != 0) stock.push_back({{"id", stock.size() + 1}, {"item_id", row.id}, {"num", 2 + row.id % 9}});
    return stock;
}

Json& giftsOf(Json& alliance) {
    Json& gifts = alliance["gifts"];
    // A player alone gets no gifts to hand out. As soon as there is a second member, an empty list
    // is filled with one of each.
    if (gifts.empty() && alliance["members"].size() > 1)
        for (const auto* gift : data::leaderGifts(1)) gifts[std::to_string(gift->item_id)] = 1;
    return gifts;
}

void refillStore(Call& call) {
    // An alliance that a player leads isn't refilled; its store is left to that player.
    if (guildOf(call.player) == 0 || hasPlayingLeader(call)) return;
    Json alliance = ownAlliance(call);
    for (const Json& good : goodsInStock()) {
        const long long item = numberIn(good, "item_id");
        const Json* left = findBy(alliance["GuildShop"], "item_id", item);
        // Fills up to the usual amount and takes nothing away. With 4 left of 9, 5 are added, and
        // a larger stock stays.
        const long long lacking = numberIn(good, "num") - (left ? numberIn(*left, "num") : 0);
        if (lacking > 0) addCount(alliance["GuildShop"], "item_id", item, lacking);
    }
    publish(call, std::move(alliance));
}

// Makes the short record of a player that other members see. `now` is the time at which the player
// counts as last seen, so for others meetAllies passes lastSeen. A field that the lord lacks
// becomes null.
Json personOf(const Player& player, std::int64_t now) {
    Json person = {{"id", player.id}, {"fuya_build_level", levelOf(player, 1)}, {"last_online_time", now}};
    const Json& lord = player.blocks["Player"];
    for (const char* field : {"nick", "avatar_id", "level", "power", "camp_id", "x", "y"})
        person[field] = lord.value(field, Json());
    // Made-up neighbours keep their place when this castle comes beside them.
    if (player.hidden.contains("moved")) person["moved"] = true;
    return person;
}

Json madeUpPerson(long long id, std::int64_t now) {
    // Everything but the last visit follows from the id, so the same id gives the same lord again.
    // A chance of 1000 gives level 8 + 10 = 18, a castle of level 12, a power of 162,000 + 3 and a
    // visit 3 hours ago.
    const unsigned chance = mixed(static_cast<unsigned>(id));
    const int level = 8 + static_cast<int>(chance % 30);
    // The search for a place starts with x from 560 to 599 and y from 560 to 679. For a chance of
    // 1000 that is 582 and 563.
    const Place home = openPlace(data::kFirstCastleElement, 560 + static_cast<int>(chance / 7 % 40),
                                 560 + static_cast<int>(chance / 301 % 120));
    Json person = lordOf({.id = id, .x = home.x, .y = home.y, .chance = chance});
    person.update({{"avatar_id", 1 + chance / 5 % 16},
                   {"level", level},
                   {"power", level * 9'000 + chance % 997},
                   {"camp_id", chance % 4},
                   {"fuya_build_level", 3 + level / 2},
                   {"last_online_time", now - chance / 3 % 30 * hour}});
    return person;
}

Json memberRecord(const Json& alliance, Json person, int rank, std::int64_t now) {
    // Read before the person is moved into the record. The record's own id leaves out the server:
    // player 9000003 gets 3.
    const long long id = numberIn(person, "id");
    return {{"id", id % 1'000'000}, {"player_id", id},    {"guild_id", alliance["Guild"]["id"]},
            {"rank", rank},         {"create_time", now}, {"Player", std::move(person)}};
}

void admit(Json& alliance, Json person, int rank, std::int64_t now) {
    // Checked before anything is changed, so a refused person keeps their request.
    if (std::ssize(alliance["members"]) >= numberIn(alliance["Guild"], "max_num")) throw Refused{allianceFull};
    const std::string key = person["id"].dump();
    alliance["requests"].erase(key);
    Json member = memberRecord(alliance, std::move(person), rank, now);
    alliance["members"][key] = std::move(member);
}

void welcome(Json& alliance, Json person, std::int64_t now) {
    // The nick is read before the person is moved on to admit.
    tellMembers(alliance, News::joined, {{"nick", person["nick"]}});
    admit(alliance, std::move(person), anyMember, now);
}

// Gives 0 for whoever isn't a member, so the rank also answers whether somebody belongs to the
// alliance.
int rankOf(const Json& alliance, long long player) {
    const Json& members = alliance["members"];
    const auto found = members.find(std::to_string(player));
    return found == members.end() ? 0 : static_cast<int>(numberIn(*found, "rank"));
}

void settleAlliance(Call& call) {
    auto& hidden = call.player.hidden;
    if (const auto news = hidden.find("allianceNews"); news != hidden.end()) {
        // Hands over the blocks that other players' actions have changed since the last answer,
        // then forgets them, so each is sent once.
        for (const auto& block : news->items()) call.touched.push_back(block.key());
        hidden.erase("allianceNews");
    }
    // Comes before the requests for help, so that they are made from the members' present state.
    meetAllies(call);
    // Without the mark the time counts as 0, so the condition holds at once. The mark is then only
    // set, and the first requests come an hour later.
    if (guildOf(call.player) > 0 && call.now >= hidden.value("askedForHelp", 0LL) + hour) {
        if (hidden.contains("askedForHelp"))
            askForHelp(call);
        else
            hidden["askedForHelp"] = call.now;  // an account that was made as a member
    }
    if (hidden.contains("applications")) answerApplications(call);
    if (const long long due = numberIn(hidden, "applicantsDue"); due > 0 && due <= call.now) sendApplicants(call);
}

}  // namespace standin
