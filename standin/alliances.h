#pragma once
#include <vector>

#include "data/buffs.h"
#include "standin/server.h"

// All players on a server share its alliances. World::shared keeps each alliance, and every account that belongs to one
// has a copy among its own blocks, which is always up to date. Most members are made up.
namespace standin {

enum Rank { anyMember = 1, officer = 4, leader = 5 };

// ---- for all files

// The other members of the player's alliance, each {player_id, rank, Player: {id, nick, avatar_id, level, power,
// fuya_build_level, x, y, last_online_time}}. World::findPlayer knows only members who have an account.
std::vector<Json> alliesOf(const Player& player);
std::vector<Player*> playingAllies(World& world, const Player& player);  // members who have an account
std::int64_t lastSeen(const Player& player);
// The times at which members last wrote or joined a rally, by their ids. The records of made-up ones hold older times.
Json& lastDeeds(World& world, const Player& player);
// Made-up members who are active, the most active first.
std::vector<Json> madeUpAllies(World& world, const Player& player);
long long guildOf(const Player& player);  // 0 without an alliance
bool hasPlayingLeader(Call& call);        // false where the leader is made up
bool areAllies(const Player& one, const Player& other);
// Takes the player into that alliance without asking anybody, as an invitation does, or refuses.
void joinAlliance(Call& call, long long id);
// Tells the player that an alliance has let them in. `by` is the nick of the member who did.
void tellOfEntry(World& world, Player& player, const Json& by);

// Changes another account as its own request would. The changed blocks go out with that account's next answer.
template <class Work>
void atAccount(Call& call, Player& player, const Work& work) {
    if (&player == &call.player) return work(call);
    Call theirs{call.world, player, call.fields, call.now};
    work(theirs);
    call.world.tellOfTheBag(theirs);
    Json& news = player.hidden["allianceNews"];
    for (const std::string& block : theirs.touched) news[block] = true;
}

// Runs `work` at the player's own account first, then at those of all allies who have one.
template <class Work>
void atAllAccounts(Call& call, const Work& work) {
    work(call);
    for (Player* ally : playingAllies(call.world, call.player)) atAccount(call, *ally, work);
}

// An army that an ally with an account has sent into the player's city.
struct AlliedArmy {
    Player* ally;
    Json* march;
};
std::vector<AlliedArmy> armiesFromAllies(Call& call);
int placesForAllies(Call& call);  // how many more armies of allies the player's city can take
// Tells an ally that the player's army has arrived there to help.
void tellOfAid(Call& call, const Json& march);
void sendAlliesHome(Call& call);  // called when the player's city moves away from them
Json unitsOf(Player& player, long long army);
Json muster(Json units);  // {army: the units, total_power, total_soldier_num}

// The number of finished buildings of that kind that the player's alliance has with the tile in their range.
int buildingsNear(const Player& player, int kind, long long x, long long y);

// Whether the tile is near a fortress of the player's alliance, where its armies march and gather faster.
bool isTerritory(const Player& player, long long x, long long y);
inline constexpr data::BuffValue onOwnLand{.type = data::BuffKind::rate, .value = 1000};

// ---- for the controller of the alliance

// An alliance as a whole is {Guild, GuildBoard, GuildScience, GuildShop, members, requests, territory, gifts,
// donations}. These functions give a copy, so that a refusal halfway changes nothing. `publish` stores the copy for all
// members.
Json ownAlliance(Call& call, int leastRank = anyMember);
Json findAlliance(Call& call, long long id);
Json& allAlliances(Call& call);  // by id
// A value that all on the player's server share. On the first server its name bears no number, like the accounts there.
Json& sharedOnServer(World& world, const Player& player, const std::string& name);
void publish(Call& call, Json alliance);

// Kinds of news that the members read in their channel once a change is published.
enum class News {
    joined = 6,
    ranked,
    expelled,
    left,
    bought,
    impeached = 13,
    siteChosen,
    siteGivenUp,
    siteFinished,
    campChanged
};
void tellMembers(Json& alliance, News kind, Json facts);

// Makes a method of one that changes the player's alliance and asks for a rank in it.
template <void (*work)(Call&, Json& alliance), int leastRank = anyMember>
void inAlliance(Call& call) {
    Json alliance = ownAlliance(call, leastRank);
    work(call, alliance);
    publish(call, std::move(alliance));
}

Json newAlliance(long long id, Json guild, std::int64_t now);  // without members
Json goodsInStock();                                           // goods that made-up officers have bought for the store
// Gifts that the leader has to share out, as a number for each item. Every alliance begins with one of each kind and
// wins more in its missions.
Json& giftsOf(Json& alliance);
Json personOf(const Player& player, std::int64_t now);
Json madeUpPerson(long long id, std::int64_t now);
Json memberRecord(const Json& alliance, Json person, int rank, std::int64_t now);
void admit(Json& alliance, Json person, int rank, std::int64_t now);  // refuses when the alliance is full
void welcome(Json& alliance, Json person, std::int64_t now);          // admits a newcomer and tells the other members
int rankOf(const Json& alliance, long long player);                   // 0 for a stranger
inline constexpr long long firstMadeUp = 1'500'000;

// Made-up allies raise a fortress near the player if the alliance has none. A player who leads it does that instead.
void raiseFortress(Call& call);
// The armies of made-up allies that guard the alliance's fortress, as marches that have arrived there.
Json guardsOnMap(const Player& player);
// Lowers the durability of the fortress on that tile, which rebels have struck.
void damageFortress(Call& call, long long x, long long y);

// ---- changes that time brings

void settleAlliance(Call& call);  // news of other members, and the answers of made-up ones
void settleResearch(Call& call);  // the alliance's research
// Each day a made-up leader promotes a member who donates much, up to an officer.
void riseInAlliance(Call& call);
// Each day made-up officers fill the store. A player who leads the alliance does it.
void refillStore(Call& call);
void settleHelp(Call& call);  // allies answer the player's requests for help, one after the other
// Called when the player leaves the alliance: requests for help end, and armies go home.
void partFromHelpers(Call& call);
void leaveTerritory(Call& call);   // calls home the player's armies that stand in the alliance's territory
void settleTerritory(Call& call);  // called after the marches
// Sends the chests of a day that is over, as far as the player hasn't taken them.
void sendDonationChests(Call& call, const std::string& date);

}  // namespace standin
