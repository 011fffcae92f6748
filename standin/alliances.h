#pragma once
#include <vector>

#include "data/buffs.h"
#include "standin/server.h"

// Alliances belong to all on a server: World::shared keeps each, and every account in one has a copy among its own
// blocks, which is always up to date. Most members are made up.
namespace standin {

enum Rank { anyMember = 1, officer = 4, leader = 5 };

// ---- for everybody

// The others of the player's alliance, each {player_id, rank, Player: {id, nick, avatar_id, level, power,
// fuya_build_level, x, y, last_online_time}}. World::findPlayer knows those who aren't made up.
std::vector<Json> alliesOf(const Player& player);
std::vector<Player*> playingAllies(World& world, const Player& player);  // those with an account
std::int64_t lastSeen(const Player& player);
// Those without an account who play, the most active first.
std::vector<Json> madeUpAllies(World& world, const Player& player);
long long guildOf(const Player& player);  // 0 without an alliance
bool hasPlayingLeader(Call& call);        // else he is made up
bool areAllies(const Player& one, const Player& other);
// Takes the player into that alliance without asking anybody, as an invitation does; or refuses.
void joinAlliance(Call& call, long long id);
void tellOfEntry(World& world, Player& player, const Json& by);  // he is in, thanks to that nick

// Changes another account as its own request would; the blocks that are touched go out with its next answer.
template <class Work>
void atAccount(Call& call, Player& player, const Work& work) {
    if (&player == &call.player) return work(call);
    Call his{call.world, player, call.fields, call.now};
    work(his);
    call.world.tellOfTheBag(his);
    Json& news = player.hidden["allianceNews"];
    for (const std::string& block : his.touched) news[block] = true;
}

// First at the player's own account, then at those of all who play in his alliance.
template <class Work>
void atAllAccounts(Call& call, const Work& work) {
    work(call);
    for (Player* ally : playingAllies(call.world, call.player)) atAccount(call, *ally, work);
}

// Armies that allies with an account have sent into the player's city.
struct AlliedArmy {
    Player* ally;
    Json* march;
};
std::vector<AlliedArmy> armiesFromAllies(Call& call);
int placesForAllies(Call& call);                // for so many more of them
void tellOfAid(Call& call, const Json& march);  // one of the player's has come to an ally
void sendAlliesHome(Call& call);                // when the city moves away from them
Json unitsOf(Player& player, long long army);
Json muster(Json units);  // {army: them, total_power, total_soldier_num}

// How many finished buildings of that kind his alliance has within whose range a tile lies.
int buildingsNear(const Player& player, int kind, long long x, long long y);

// Around its fortresses the alliance's armies march and gather faster.
bool isTerritory(const Player& player, long long x, long long y);
inline constexpr data::BuffValue onOwnLand{.type = data::BuffKind::rate, .value = 1000};

// ---- for the methods of the alliance

// An alliance as a whole is {Guild, GuildBoard, GuildScience, GuildShop, members, requests, territory, gifts,
// donations}. These give a copy, so that a refusal halfway changes nothing; `publish` makes it true for all.
Json ownAlliance(Call& call, int leastRank = anyMember);
Json findAlliance(Call& call, long long id);
Json& allAlliances(Call& call);  // by id
// What all on the player's server share. The first server's bears no number, like its accounts.
Json& sharedOnServer(World& world, const Player& player, const std::string& name);
void publish(Call& call, Json alliance);

// What the members read of it in their channel, once the change is published.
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

// A method that changes the player's alliance and asks for a rank.
template <void (*work)(Call&, Json& alliance), int leastRank = anyMember>
void inAlliance(Call& call) {
    Json alliance = ownAlliance(call, leastRank);
    work(call, alliance);
    publish(call, std::move(alliance));
}

Json newAlliance(long long id, Json guild, std::int64_t now);  // without members
Json goodsInStock();                                           // what made-up officers have laid in
// What its leader has to share out, by item. Every alliance has won one of each once, and wins more in its missions.
Json& giftsOf(Json& alliance);
Json personOf(const Player& player, std::int64_t now);
Json madeUpPerson(long long id, std::int64_t now);
Json memberRecord(const Json& alliance, Json person, int rank, std::int64_t now);
void admit(Json& alliance, Json person, int rank, std::int64_t now);  // refuses when it is full
void welcome(Json& alliance, Json person, std::int64_t now);  // the same for a newcomer, of whom the others hear
int rankOf(const Json& alliance, long long player);           // 0 for a stranger
inline constexpr long long firstMadeUp = 1'500'000;

// Rebels have struck the fortress on that tile.
void damageFortress(Call& call, long long x, long long y);

// ---- what time brings

void settleAlliance(Call& call);   // news of other members, and the answers of made-up ones
void settleResearch(Call& call);   // of the alliance
void riseInAlliance(Call& call);   // each day, whoever gives much: a made-up head raises him up to an officer
void refillStore(Call& call);      // each day, by made-up officers; a player who leads sees to it himself
void settleHelp(Call& call);       // allies answer his requests, one after the other
void partFromHelpers(Call& call);  // he leaves them: requests end, and armies go home
void leaveTerritory(Call& call);   // with the armies that stand there
void settleTerritory(Call& call);  // after the marches
// Those of a day that is over, which he hasn't taken.
void sendDonationChests(Call& call, const std::string& date);

}  // namespace standin
