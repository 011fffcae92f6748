#pragma once
#include <map>
#include <string>
#include <vector>

#include "standin/post.h"
#include "standin/server.h"
#include "state/war/WarMode.h"
#include "state/war/warRecords.h"

// One battle of either war: the player, friends, and as many foes on each side. It advances in whole seconds, uses no
// chance, and is stored with the player. Bots give the same orders as the player and are refused for the same reasons.
// Allies with an account who fight the same guild war each store the same battle, with themselves as the player.
namespace standin::siege {

using Time = std::int64_t;

struct Unit {
    int place{}, general{}, star{}, soldier{};
    long long num{};
};

struct Army {
    long long id{};
    std::vector<Unit> units;
    Time filledAt{};

    long long soldiers() const;
};

struct Skill {
    int id{}, general{}, left{};
    long long value{}, seconds{};  // the skill's effect, and the seconds that it lasts
};

// Skills of generals that need no order, by their rows in battle_skill.
enum class Gift {
    strongWall = 10001,
    largeUnits,
    raids,
    shields,
    gateBlows,
    ramBlows,
    boltBlows,
    stoneBlows,
    quickRevival,
    swiftMarches,  // this one and those below serve the whole side
    alliedRaids,
    engineBlows,
    quickMoves,
    longRetreats,
    ambush = 10054
};

struct Fighter {
    long long id{}, side{};  // `side` is the fighter's alliance or camp
    std::string nick;
    int avatar{}, level{};
    int honour{}, post{};  // the season's title, and the post at the king's court
    int number{};          // the bot's part on its side
    bool bot{};
    double might{};  // strength of the fighter's armies; an enemy bot has about 1

    int x{}, y{}, zone{};  // zone 0: no place chosen yet
    Time movedAt{}, deadAt{};
    bool dead{};
    int deaths{};
    Time shieldedUntil{}, besiegedUntil{};
    std::string sentBackBy;  // the foe who has moved the fighter's camp since the fighter last looked
    long long wall{}, version{};

    std::vector<int> generals;  // generals whom the player has brought
    std::vector<Army> armies;
    long long reserve{};  // soldiers in no unit
    std::vector<Skill> skills;
    std::map<int, double> gifts;  // bonus of each gift, in per cent
    long long kills{}, score{};
    int streak{};

    bool stands() const { return zone > 0 && !dead; }
    long long homeId() const { return id; }  // id of the home as an element of the map
    double added(Gift gift) const;           // as a share of the whole
    double raised(Gift gift) const { return 1 + added(gift); }
};

// A gate, an engine, the base, or a landmark that does nothing.
struct Building {
    long long id{};
    int elementId{};
    SiegeRole role{};
    int x{}, y{}, zone{}, opens{};
    long long durability{}, most{};
    double progress{}, rate{};  // of a ladder: progress at `measuredAt`, and progress a second
    Time measuredAt{}, repairedAt{}, shotAt{};
    long long version{};
};

// A march's type is its errand plus its stretch.
enum Errand {
    atHome = 100,
    atGate = 200,
    toRam = 300,
    toCatapult = 400,
    toLadder = 500,
    toCrossbow = 600,
    atBase = 700
};

struct March {
    enum Stretch { going, staying, returning };
    struct Cut {
        Time time{};
        int item{};
        long long seconds{};
    };

    long long id{}, fighter{}, army{};
    Errand errand{};
    Stretch stretch{};
    long long target{};  // id of an element
    int fromX{}, fromY{}, toX{}, toY{};
    Time start{}, end{};
    std::vector<Cut> cuts;
    long long version{};

    int type() const;
};

// Something for one fighter, or for every player while `fighter` is 0.
template <class Thing>
struct Told {
    Thing thing;
    long long fighter{};

    bool isFor(long long player) const { return fighter == 0 || fighter == player; }
};

// The research of a camp that counts in battles. The values of the last two are seconds.
enum CampScience { armour = 11, blades, crossbows, catapults, rams, ladders, gates, moves, recruits };

struct Battle {
    War war{};
    long long id{};
    int status{};  // StatusType
    Time now{};    // the battle has been played up to this time; 0 until the player enters
    Time phaseEnds{}, startsAt{}, firstFight{}, secondFight{};
    long long counter{};  // source of ids and versions
    Time watchedAt{};     // when the player last looked at the map
    long long alarms{};   // raids on the player that were announced

    std::vector<Fighter> fighters;  // the player comes first, then allies with an account
    std::vector<Building> buildings;
    std::vector<March> marches;
    std::map<long long, int> results;  // results of the latest marches: BattleResult
    bool blooded{};
    long long winner{};  // the side that has won; 0 for nobody

    // ---- the guild war
    struct Guild {
        long long id{};
        std::string name, shortName;
        int flag{};
        Time took{};
        bool through{};
    };
    std::vector<Guild> guilds;  // the player's alliance comes first, and attacks first
    std::vector<int> open;      // zones that the attacker has taken

    // ---- the city battle
    std::map<int, double> sciences;  // bonuses of the player's camp; the other camps have none
    int city{}, owner{};
    std::vector<int> through;  // camps that have passed their gate, in order
    int attackCamp{}, defendCamp{};
    long long attackScore{}, defendScore{};

    // Messages that wait to be sent. They aren't stored.
    std::vector<Told<Json>> news;
    std::vector<Told<Letter>> reports;
    std::vector<std::string> cheers;  // words of a fellow fighter about the player's deeds

    const WarMode& mode() const { return warMode(war); }
    Fighter& player() { return fighters.front(); }
    const Fighter& player() const { return fighters.front(); }
    void lookAs(long long player) { std::swap(fighters.front(), *fighter(player)); }
    // False for an ally with an account who wasn't chosen. Such a player only looks on.
    bool isCalled(const Fighter& one) const { return one.might > 0 || one.id == player().id; }
    bool isFighting() const { return status == StatusType::STATUS_ATTACK || status == StatusType::STATUS_DEFEND; }
    bool isSecondRound() const { return status >= StatusType::STATUS_DEFEND_READY; }
    bool isInCity() const { return war == War::city && isSecondRound(); }
    Time fought() const { return now - (isSecondRound() ? secondFight : firstFight); }  // seconds in this round
    bool mayStrike(const Fighter& home) const { return home.stands() && home.shieldedUntil <= now; }

    bool attacks(long long side) const;
    bool takesPart(long long side) const;  // in the second round of a city battle only two camps do
    long long defenders() const;           // the side that the gates belong to
    long long killsOf(long long side) const;
    double science(long long side, int kind) const;
    double raised(long long side, int kind) const { return 1 + science(side, kind) / 100; }

    Fighter* fighter(long long id);
    Building* building(long long id);
    March* marchOf(const Army& army);
    std::vector<March*> crewOf(const Building& engine);
    Fighter* holderOf(const Building& engine);

    void tell(const char* type, Json fields);  // sends an event for the map
    void tellMarch(const March& march, const char* msg);
};

template <class A, class B>
double distance(const A& a, const B& b) {
    return std::hypot(a.x - b.x, a.y - b.y);
}

// Refusals that only wars have.
enum {
    usedUp = 10006,
    armyFull = 10045,
    noSoldiers = 10073,
    ownSide,
    onItsWayHome,
    cannotMove,
    noFight,
    coolingDown,
    surrounded,
    nobodyThere = 10110,
    signUpOver
};

constexpr long long wallOfAHome = 4000;
constexpr int troopBonus = 200, troopBonusShare = 500;  // buffs that every fighter has
constexpr int engineReload = 10;                        // seconds, for rams and crossbows
// Soldiers of the reserve. They take the kind of the unit that they join.
constexpr int anySoldier = 50001;

// ---- keeping.cpp
Json saved(const Battle& battle);
Battle restored(const Json& saved);

// ---- muster.cpp
constexpr int perSide = 5;  // fighters, at least
// The made-up members of the player's alliance, who have all applied, the strongest first.
std::vector<Json> volunteersOf(Call& call);
// A new battle for the round. It waits for the player and the allies with an account.
Battle muster(Call& call, War war, const Json& round, const std::vector<Player*>& allies);
// Adds a player who comes to the player's side when the others have gathered.
void reinforce(Battle& battle, Player& late);
int moreTroops(const Fighter& fighter);  // bonus on the size of the fighter's units, in ten thousandths
long long unitSize(const Fighter& fighter, int general);
void refill(Fighter& fighter, Army& army);  // from the fighter's reserve
void rearm(const Battle& battle, Fighter& fighter);

// ---- rounds.cpp
void begin(Battle& battle, Time now);
void playUntil(Battle& battle, Time now);
// The end of the battle if nobody breaks through, so that each fight lasts its full time.
Time latestEnd(Battle battle, Time now);
// Ends phases at once until the phase `status` runs. Whatever has to be decided on the way goes to the player's side.
void leapTo(Battle& battle, int status);
void breach(Battle& battle, const Building& way, long long side);  // after the fall of a gate, a ladder or the base
int holderOfSection(const Battle& battle, int section);

// ---- homes.cpp
void buildField(Battle& battle);
long long wallOf(const Fighter& fighter);  // durability of an undamaged home
std::vector<int> zonesOpenTo(const Battle& battle, const Fighter& fighter);
double quickerMoves(const Battle& battle, const Fighter& fighter);  // seconds by which the wait is shorter
bool mayMove(const Battle& battle, const Fighter& fighter);
void moveHome(Battle& battle, Fighter& fighter, int zone);
void strikeHome(Battle& battle, Fighter& by, Fighter& victim, long long damage);
void sendBack(Battle& battle, Fighter& fighter);  // to the zone where the fighter's side begins
Time reviveTime(const Battle& battle, const Fighter& fighter);
void revive(Battle& battle, Fighter& fighter);
void leaveField(Battle& battle, long long fighter);  // for good

// ---- marches.cpp
double force(const Fighter& fighter, const Army& army);
double strength(const Battle& battle, const Fighter& one, const Fighter& against);  // strength of a single soldier
Army& armyOf(Battle& battle, const March& march);
int marchTime(const Fighter& from, int x, int y);
// Whether the fighter may attack or man it.
bool isOpenTo(Battle& battle, const Building& building, const Fighter& fighter);
void needFight(const Battle& battle, const Fighter& fighter);  // refuses while the fighter can't give orders
void order(Battle& battle, Fighter& fighter, Army& army, int x, int y);
void turnBack(Battle& battle, March& march);
void stepMarches(Battle& battle);

// ---- reports.cpp
enum class Clash { home = 11, engine, gate, base };  // numbers that reports use
// The fighter's record with only these armies, as they are before a fight.
Fighter rollCall(const Fighter& fighter, const std::vector<Army*>& armies);
// Mails to the players on both sides how the fight has changed them since the roll calls `attacker` and `defender`.
void report(Battle& battle, Clash clash, bool won, const Fighter& attacker, const Fighter& defender);
void reportBlow(Battle& battle, const Fighter& attacker, const Building& wall, long long damage);

// ---- engines.cpp
bool isDown(const Battle& battle, const Building& way);  // a broken gate or base, or a climbed ladder
// Both return the damage.
long long strikeBuilding(Battle& battle, Fighter& by, Building& building, double share);
long long damageBuilding(Battle& battle, Fighter& by, Building& building, long long blow);
void crewChanged(Battle& battle, Building& engine);
Building* catapultOf(Battle& battle, const Fighter& fighter);
std::vector<Fighter*> inReach(Battle& battle, const Building& catapult, const Fighter& holder);
void shoot(Battle& battle, Fighter& holder, int x, int y);
void shootBack(Battle& battle, Fighter& struck, Fighter& by);
void stepEngines(Battle& battle);

// ---- skills.cpp
constexpr int activeSkills[] = {10098, 10105, 10110, 10111};
Skill skillOf(Player& player, const Json& general, int skill);  // with the strength that the formation shows
Skill skillOfABot(int skill);
void addGifts(Player& player, const Json& general, Fighter& fighter);
Json useSkill(Battle& battle, Fighter& fighter, int skill);  // returns the notice for the fighter

// ---- bots.cpp
void stepBots(Battle& battle);

// ---- replies.cpp
Json battleInfo(Battle& battle);  // includes the best players
Json wholeMap(Battle& battle);
void writeBlocks(Call& call, Battle& battle);  // writes those of the player's seven blocks that have changed

}  // namespace standin::siege
