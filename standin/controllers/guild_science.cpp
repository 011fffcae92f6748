// The controller "guild": the alliance's technologies, and the members' donations for them.
#include "data/tables.h"
#include "standin/alliances.h"
#include "standin/land.h"
#include "standin/post.h"
#include "standin/rules.h"

namespace standin {
namespace {

// Turns members' donations into experience for the alliance's technologies, coins for donor and
// alliance, and up to three chests a day. A technology goes from collects to ready when it earns
// the last star of a level, then to researches, and back to collects when its time is up. No timer
// drives this: settleResearch carries out what has fallen due, including the made-up members'
// donations that scienceDonate left in the coming fields. The handlers reach the player's
// cool-down and claimed chests through donorOf, which first brings that record up to today.
enum ScienceStatus { collects, ready, researches };

struct Donation {
    int currency, amount;
};
// The index is the request's `btn` minus one. The honour and experience arrays in scienceDonate
// follow the same order, so a new entry here needs one there too.
constexpr Donation donations[] = {
    {Consts::AllCurrencyType::Gold, 200}, {Consts::AllCurrencyType::Food, 500}, {Consts::AllCurrencyType::Gem, 20}};

// Finds the table row for the technology's present level and refuses the request if there is none,
// so callers need no null check. The row belongs to the table, so a reference taken before grow
// still describes the old level afterwards.
const data::Alliance_science& scienceRow(const Json& science) {
    const auto number = [&](const char* field) { return static_cast<int>(numberIn(science, field)); };
    const auto* row =
        data::allianceScience(number("science_level_type"), number("science_type"), number("science_level"));
    if (!row) throw Refused{badRequest};
    return *row;
}

// The technology that a request names. It begins once the alliance has enough stars for it.
Json& scienceOf(Call& call, Json& alliance) {
    const long long type = call.number("scienceType");
    Json& all = alliance["GuildScience"];
    if (Json* begun = findBy(all, "science_type", type)) return *begun;
    long long stars = 0;
    // Outside collects, the newest star still waits for its research and is left out: a technology
    // at level 5 that is ready or researches adds only 4.
    for (const Json& science : all) stars += numberIn(science, "science_level") - (science["status"] != collects);
    for (const data::Alliance_science& row : g_data->alliance_science) {
        if (row.science_type != type) continue;
        // The first row of the type decides: the loop either refuses or adds the technology there.
        // A type without rows falls through to badRequest.
        if (stars < row.open_task) throw Refused{researchMissing};
        return all.emplace_back(Json{{"id", all.size() + 1},
                                     {"science_level_type", row.level_type},
                                     {"science_type", type},
                                     {"science_level", 0},
                                     {"science_exp", 0},
                                     {"status", collects},
                                     {"finish_time", 0}});
    }
    throw Refused{badRequest};
}

// The player's cool-down and today's chests.
Json& donorOf(Call& call) {
    Json& donor = call.player.hidden["donor"];
    if (donor.is_null()) donor = {{"id", 1}, {"status", 0}, {"finish_time", 0}, {"day", ""}};
    // The list of claimed chests is emptied at the first use on a new day. The cool-down is kept,
    // because it may run past midnight.
    if (donor["day"] != dateText(call.now))
        donor.update({{"day", dateText(call.now)}, {"donate_reward", Json::array()}});
    // A block is lifted only here, once the whole waiting time is over, or by paying in
    // scienceClearTime. Falling back below the limit is not enough.
    if (numberIn(donor, "finish_time") <= call.now) donor["status"] = 0;
    return donor;
}

// The alliance keeps one counter and the time of its last donation. On any other day the counter
// reads as 0, so nothing has to reset it at midnight.
long long donationsOn(std::int64_t day, const Json& guild) {
    return dateText(numberIn(guild, "donate_date")) == dateText(day) ? numberIn(guild, "donate_counter") : 0;
}

// The members' donations of a day fill up to three chests, which every member may take.
constexpr int firstChest = 1310001;
// 9 donations give no chest, 10 give one, 25 give two, and from 30 on it stays at three.
long long chestsFor(long long donations) { return std::min(donations / 10, 3LL); }

void tellOfChest(Call& call) {
    constexpr int aMoment = 60;
    atAllAccounts(call, [](Call& theirs) {
        // Only accounts seen within the last minute are told.
        if (theirs.now - lastSeen(theirs.player) < aMoment)
            proclaim(theirs, "今日联盟捐献又满一箱，请到「联盟科技」领取");
    });
}

void countDonations(Call& call, Json& guild, long long num, std::int64_t when) {
    // The old count must be read before the update overwrites the date and counter. With 9 before
    // and 4 new ones the count is 13, the chests go from 0 to 1, and the message goes out. Filling
    // two chests at once still sends one message.
    const long long before = donationsOn(when, guild), given = before + num;
    guild.update({{"donate_counter", given}, {"donate_date", when}});
    if (chestsFor(given) > chestsFor(before)) tellOfChest(call);
}

void getDonate(Call& call, Json& alliance) {
    // This assignment replaces the whole answer, so the buttons are added after it. scienceDonate
    // and scienceUp end with this method to return the new state.
    call.data = {{"GuildScience", scienceOf(call, alliance)}, {"PlayerGuildDonate", donorOf(call)}};
    for (int i = 0; i < std::ssize(donations); ++i) {
        const std::string button = "btn" + std::to_string(i + 1);
        call.data["PlayerGuildDonateButton"][button + "_unit"] = donations[i].currency;
        call.data["PlayerGuildDonateButton"][button + "_num"] = donations[i].amount;
    }
}

void tellOfScience(Call& call, const Json& alliance) {
    for (const auto& [uuid, player] : call.world.players)
        if (rankOf(alliance, player.id) > 0) call.world.push(player.id, {{"type", "guild_science"}});
}

// Adds experience to a technology. Returns whether it has gained a star. The rest counts for the next star. The last
// star of a level needs research first.
bool grow(Json& science, long long exp) {
    const data::Alliance_science& row = scienceRow(science);
    if (row.level == row.max_level) return false;
    // With 80 experience, 50 more and 100 needed, `beyond` is 30: the level rises by one and 30
    // remain. If 90 are given and 100 needed, `beyond` is negative and only the sum is stored. A
    // call grants at most one star, even if the rest would suffice for another.
    const long long given = numberIn(science, "science_exp") + exp, beyond = given - row.levelup_exp;
    science["science_exp"] = given;
    if (beyond < 0) return false;
    science.update({{"science_exp", beyond}, {"science_level", numberIn(science, "science_level") + 1}});
    // The row must be looked up again, since the star just gained moved the technology to another
    // row. At the highest level the status stays collects, as there is nothing left to research.
    const data::Alliance_science& next = scienceRow(science);
    if (next.star == next.max_star && next.level < next.max_level) science["status"] = ready;
    return true;
}

void scienceDonate(Call& call, Json& alliance) {
    Json &science = scienceOf(call, alliance), &donor = donorOf(call), &guild = alliance["Guild"];
    const data::Alliance_science& row = scienceRow(science);
    const long long button = call.number("btn") - 1;
    if (button < 0 || button >= std::ssize(donations)) throw Refused{badRequest};
    // These refusals come before the payment, so a donation that fails one of them costs nothing.
    if (row.level == row.max_level) throw Refused{topResearch};
    if (science["status"] != collects) throw Refused{alreadyResearching};
    if (donor["status"] != 0) throw Refused{atWork};
    pay(call, donations[button].currency, donations[button].amount);

    const int honours[] = {row.button1_honor, row.button2_honor, row.button3_honor};
    const int exps[] = {row.button1_exp, row.button2_exp, row.button3_exp};
    Json& lord = call.change("Player");
    lord["guild_coin"] = numberIn(lord, "guild_coin") + honours[button];
    guild["coin"] = numberIn(guild, "coin") + honours[button];
    // Each entry holds time, experience and honour, in the order in which donateRank reads them by
    // index.
    alliance["donations"][std::to_string(call.player.id)].push_back({call.now, exps[button], honours[button]});
    countDeed(call, deed::donate);

    // Waiting times add up: a donation made during the cool-down extends it from its present end,
    // not from now.
    const long long free = std::max<long long>(numberIn(donor, "finish_time"), call.now) +
                           std::llround(data::setting(data::Setting::alliance_donate_time));
    donor["finish_time"] = free;
    // The player may go on donating until the total wait reaches the limit. If each donation added
    // 600 seconds and the limit were 1800, the third in quick succession would block.
    donor["status"] = free - call.now >= data::setting(data::Setting::alliance_donate_cd) ? 1 : 0;

    // Some of the made-up members donate as well, and generously. Their donations come a little later on the same day.
    constexpr int later = 30;
    // A donation at 23:59:50 is followed at 23:59:59, not at 00:00:20, so the followers count
    // towards the same day's chests.
    const std::int64_t coming = std::min(call.now + later, lastMidnight(call.now) + day - 1);
    const long long followers = std::min<long long>(std::ssize(madeUpAllies(call.world, call.player)), 3);
    countDonations(call, guild, 1, call.now);
    if (grow(science, exps[button])) tellOfScience(call, alliance);
    // Each follower brings a fifteenth of the experience for a star. Multiplying first loses less
    // to rounding: with 100 needed, three bring 300 / 15 = 20, not 3 * 6 = 18. Followers of
    // several donations add up, and the latest donation sets the time for them all.
    science.update({{"coming", numberIn(science, "coming") + followers * row.levelup_exp / 15},
                    {"coming_num", numberIn(science, "coming_num") + followers},
                    {"coming_time", coming}});
    getDonate(call, alliance);
}

void scienceClearTime(Call& call) {
    Json& donor = donorOf(call);
    // The price follows from the seconds left. A cool-down that has already ended counts as 0
    // seconds, not as a negative time.
    pay(call, Consts::AllCurrencyType::Gem, gemsFor(std::max<long long>(numberIn(donor, "finish_time") - call.now, 0)));
    donor.update({{"status", 0}, {"finish_time", 0}});
    call.data = {{"PlayerGuildDonate", donor}};
}

void research(Call& call, Json& science) {
    science.update({{"status", researches}, {"finish_time", call.now + scienceRow(science).up_time}});
}

void scienceUp(Call& call, Json& alliance) {
    Json& science = scienceOf(call, alliance);
    // Both collects and researches are refused here, so a running research cannot be started
    // afresh.
    if (science["status"] != ready) throw Refused{alreadyResearching};
    research(call, science);
    getDonate(call, alliance);
}

// Players who are officers begin research themselves. Made-up officers begin it at once.
bool hasPlayingOfficer(Call& call) {
    return std::ranges::any_of(call.player.hidden["members"], [&call](const Json& member) {
        return numberIn(member, "rank") >= officer && call.world.findPlayer(numberIn(member, "player_id"));
    });
}

void donateRecommend(Call& call, Json& alliance) {
    // Going through scienceOf means that a technology not yet begun must meet its star
    // requirement, and is begun by the recommendation.
    alliance["Guild"]["science_type"] = scienceOf(call, alliance)["science_type"];
}

void donateReward(Call& call, Json& alliance) {
    const int chest = static_cast<int>(call.number("id"));
    if (chest < 1 || chest > chestsFor(donationsOn(call.now, alliance["Guild"]))) throw Refused{requirementMissing};
    // Chest 2 gives drop 1310002. The claim is recorded in today's donor record before the drops
    // are given.
    claimOnce(donorOf(call)["donate_reward"], chest);
    giveDrops(call, {firstChest + chest - 1});
}

// `type` is 0 for all time, 1 for the week and 2 for the day.
void donateRank(Call& call) {
    // For made-up members the days scale an invented sum; for real gifts they are a span back from
    // now, not calendar days. The 60 never limits gifts, since type 0 takes them all.
    constexpr int days[] = {60, 7, 1};
    const long long type = std::clamp(call.number("type"), 0LL, 2LL);
    Json alliance = ownAlliance(call);
    std::vector<Json> entries;
    for (Json& member : alliance["members"]) {
        const long long id = numberIn(member, "player_id");
        // Made-up members get a figure that depends only on their id and the type: for the week, a
        // remainder of 10 gives 7 * 60 * 10 = 4200 experience and 21000 coins. Players start from
        // 0.
        long long exp = call.world.findPlayer(id) ? 0 : days[type] * 60LL * (mixed(id + type) % 20), coin = exp * 5;
        for (const Json& gift : alliance["donations"][std::to_string(id)])
            if (type == 0 || call.now - gift[0].get<long long>() < days[type] * day)
                exp += gift[1].get<int>(), coin += gift[2].get<int>();
        entries.push_back({{"player_id", id}, {"nick", member["Player"]["nick"]}, {"exp", exp}, {"coin", coin}});
    }
    // The sort is stable, so members with equal experience keep their order in the alliance.
    std::ranges::stable_sort(entries, std::greater(), [](const Json& entry) { return numberIn(entry, "exp"); });
    for (std::size_t i = 0; i < entries.size(); ++i) call.data["rank"][std::to_string(i + 1)] = entries[i];
}

}  // namespace

// Brings the technologies up to date with the clock. It first looks at the player's own block and
// returns if nothing is due, so it can be called often without publishing anything.
void settleResearch(Call& call) {
    const auto done = [&](const Json& science) {
        return numberIn(science, "status") == researches && numberIn(science, "finish_time") <= call.now;
    };
    const auto grows = [&](const Json& science) {
        return numberIn(science, "coming") > 0 && numberIn(science, "coming_time") <= call.now;
    };
    const auto waits = [&](const Json& science) {
        return numberIn(science, "status") == ready && !hasPlayingOfficer(call);
    };
    const auto changes = [&](const Json& science) { return done(science) || grows(science) || waits(science); };
    const auto all = call.player.blocks.find("GuildScience");
    if (all == call.player.blocks.end() || std::none_of(all->begin(), all->end(), changes)) return;
    if (numberIn(call.player["Guild"], "id") == 0) return;
    Json alliance = ownAlliance(call);
    for (Json& science : alliance["GuildScience"]) {
        // The order matters. Finished research returns to collects first, so donations that
        // arrived meanwhile can still count. A technology that becomes ready through grow below
        // begins its research only at the next call.
        if (done(science)) science.update({{"status", collects}, {"finish_time", 0}});
        if (waits(science)) research(call, science);
        if (!grows(science)) continue;
        // While a technology is ready or researches, the followers' experience is dropped, but
        // their donations still count for the chests.
        if (science["status"] == collects) grow(science, numberIn(science, "coming"));
        countDonations(call, alliance["Guild"], numberIn(science, "coming_num"), numberIn(science, "coming_time"));
        // Clearing the fields keeps the same donations from being counted again at the next call.
        science.update({{"coming", 0}, {"coming_num", 0}});
    }
    // This must come before publish, which takes the alliance by move.
    tellOfScience(call, alliance);
    publish(call, std::move(alliance));
}

void sendDonationChests(Call& call, const std::string& date) {
    settleResearch(call);  // donations may have come while the server was off
    if (guildOf(call.player) == 0 || dateText(numberIn(call.player["Guild"], "donate_date")) != date) return;
    const Json donor = call.player.hidden.value("donor", Json::object());
    // Read directly and not through donorOf, which would empty the claims if `date` is no longer
    // today. A player whose record is of another day claimed nothing on `date`.
    const Json taken = donor.value("day", "") == date ? donor["donate_reward"] : Json::array();
    std::vector<int> drops;
    // With 23 donations and chest 1 claimed, only drop 1310002 is sent.
    for (int chest = 1; chest <= chestsFor(numberIn(call.player["Guild"], "donate_counter")); ++chest)
        if (!isClaimed(taken, chest)) drops.push_back(firstChest + chest - 1);
    sendUntaken(call, drops, "此前联盟捐献的宝箱您尚未领取，现一并送上。");
}

void addGuildScience(Methods& methods) {
    methods["Guild/getDonate"] = inAlliance<getDonate>;
    methods["Guild/scienceDonate"] = inAlliance<scienceDonate>;
    // This and donateRank are registered without inAlliance: one touches only the player's own
    // record, the other fetches the alliance itself and publishes no change.
    methods["Guild/scienceClearTime"] = scienceClearTime;
    methods["Guild/scienceUp"] = inAlliance<scienceUp, officer>;
    methods["Guild/donateRecommend"] = inAlliance<donateRecommend, leader>;
    methods["Guild/donateReward"] = inAlliance<donateReward>;
    methods["Guild/donateRank"] = donateRank;
}

}  // namespace standin
