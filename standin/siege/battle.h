#pragma once
#include <map>
#include <string>
#include <vector>

#include "standin/post.h"
#include "standin/server.h"
#include "state/war/WarMode.h"
#include "state/war/warRecords.h"

// One battle of either war: the player, his friends, and as many foes to a side. It is stepped in whole seconds, holds
// no chance, and is kept with the player. Bots give the orders that he gives, and are refused like him. Who fights the
// guild war beside him with an account of his own keeps the same battle, as he sees it.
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
    long long value{}, seconds{};  // what it does, and for how long
};

// The generals' skills that need no order, by their rows in battle_skill.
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
    swiftMarches,  // from here on they serve his whole side
    alliedRaids,
    engineBlows,
    quickMoves,
    longRetreats,
    ambush = 10054
};

struct Fighter {
    long long id{}, side{};  // his guild or camp
    std::string nick;
    int avatar{}, level{};
    int honour{}, post{};  // the season's title, and the office at the king's court
    int number{};          // his part among the bots of his side
    bool bot{};
    double might{};  // what his armies do, against an enemy bot's 1

    int x{}, y{}, zone{};  // zone 0: he has not chosen where to stand
    Time movedAt{}, deadAt{};
    bool dead{};
    int deaths{};
    Time shieldedUntil{}, besiegedUntil{};
    std::string sentBackBy;  // the foe who has moved his camp since he last looked
    long long wall{}, version{};

    std::vector<int> generals;  // whom the player has brought
    std::vector<Army> armies;
    long long reserve{};  // soldiers in no unit
    std::vector<Skill> skills;
    std::map<int, double> gifts;  // what each adds, in per cent
    long long kills{}, score{};
    int streak{};

    bool stands() const { return zone > 0 && !dead; }
    long long homeId() const { return id; }  // as an element of the map
    double added(Gift gift) const;           // as a share of the whole
    double raised(Gift gift) const { return 1 + added(gift); }
};

// A gate, an engine, the base or a mere landmark.
struct Building {
    long long id{};
    int elementId{};
    SiegeRole role{};
    int x{}, y{}, zone{}, opens{};
    long long durability{}, most{};
    double progress{}, rate{};  // of a ladder: how far it was at `measuredAt`, and what a second adds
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
    long long target{};  // an element
    int fromX{}, fromY{}, toX{}, toY{};
    Time start{}, end{};
    std::vector<Cut> cuts;
    long long version{};

    int type() const;
};

// Something for that fighter alone, or for every player.
template <class Thing>
struct Told {
    Thing thing;
    long long fighter{};

    bool isFor(long long player) const { return fighter == 0 || fighter == player; }
};

// What a camp researches for its battles, but for the supplies of its cities. The last two are seconds.
enum CampScience { armour = 11, blades, crossbows, catapults, rams, ladders, gates, moves, recruits };

struct Battle {
    War war{};
    long long id{};
    int status{};  // StatusType
    Time now{};    // up to which it is played; 0 until the player enters
    Time phaseEnds{}, startsAt{}, firstFight{}, secondFight{};
    long long counter{};  // gives ids and versions
    Time watchedAt{};     // when the player last looked at the map
    long long alarms{};   // the raids on him that he was told of

    std::vector<Fighter> fighters;  // the player is the first, his playing allies follow
    std::vector<Building> buildings;
    std::vector<March> marches;
    std::map<long long, int> results;  // how the latest marches ended: BattleResult
    bool blooded{};
    long long winner{};  // a side, once it is over; 0: nobody

    // ---- the guild war
    struct Guild {
        long long id{};
        std::string name, shortName;
        int flag{};
        Time took{};
        bool through{};
    };
    std::vector<Guild> guilds;  // the player's is the first, and attacks first
    std::vector<int> open;      // the attacker's zones

    // ---- the city battle
    std::map<int, double> sciences;  // of the player's camp: what each adds; the others have none
    int city{}, owner{};
    std::vector<int> through;  // the camps that have passed their gate, in order
    int attackCamp{}, defendCamp{};
    long long attackScore{}, defendScore{};

    // What waits to go out; not kept.
    std::vector<Told<Json>> news;
    std::vector<Told<Letter>> reports;
    std::vector<std::string> cheers;  // a comrade's words on what he has done

    const WarMode& mode() const { return warMode(war); }
    Fighter& player() { return fighters.front(); }
    const Fighter& player() const { return fighters.front(); }
    void lookAs(long long player) { std::swap(fighters.front(), *fighter(player)); }
    // An ally who plays but wasn't chosen only looks on.
    bool isCalled(const Fighter& one) const { return one.might > 0 || one.id == player().id; }
    bool isFighting() const { return status == StatusType::STATUS_ATTACK || status == StatusType::STATUS_DEFEND; }
    bool isSecondRound() const { return status >= StatusType::STATUS_DEFEND_READY; }
    bool isInCity() const { return war == War::city && isSecondRound(); }
    Time fought() const { return now - (isSecondRound() ? secondFight : firstFight); }  // in this round
    bool mayStrike(const Fighter& home) const { return home.stands() && home.shieldedUntil <= now; }

    bool attacks(long long side) const;
    bool takesPart(long long side) const;  // a third camp stays outside the city
    long long defenders() const;           // whose the gates are
    long long killsOf(long long side) const;
    double science(long long side, int kind) const;
    double raised(long long side, int kind) const { return 1 + science(side, kind) / 100; }

    Fighter* fighter(long long id);
    Building* building(long long id);
    March* marchOf(const Army& army);
    std::vector<March*> crewOf(const Building& engine);
    Fighter* holderOf(const Building& engine);

    void tell(const char* type, Json fields);  // an event of the map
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
constexpr int troopBonus = 200, troopBonusShare = 500;  // the buffs that everybody has
constexpr int engineReload = 10;                        // of rams and crossbows
constexpr int anySoldier = 50001;                       // the reserve's, who take the kind of the unit that they join

// ---- keeping.cpp
Json saved(const Battle& battle);
Battle restored(const Json& saved);

// ---- muster.cpp
constexpr int perSide = 5;  // fight at least
// The made-up others of his alliance, who would all come along, the strongest first.
std::vector<Json> volunteersOf(Call& call);
// A battle that waits for the player and his playing allies, as the round has it.
Battle muster(Call& call, War war, const Json& round, const std::vector<Player*>& allies);
void reinforce(Battle& battle, Player& late);  // who comes to the player's side when the others have gathered
int moreTroops(const Fighter& fighter);        // in his units, in ten thousandths
long long unitSize(const Fighter& fighter, int general);
void refill(Fighter& fighter, Army& army);  // from his reserve
void rearm(const Battle& battle, Fighter& fighter);

// ---- rounds.cpp
void begin(Battle& battle, Time now);
void playUntil(Battle& battle, Time now);
Time latestEnd(Battle battle, Time now);  // when nobody breaks through, and each fight lasts its full time
// Ends phases at once until that one runs; what has to be decided on the way falls to the player's side.
void leapTo(Battle& battle, int status);
void breach(Battle& battle, const Building& way, long long side);  // a gate, a ladder or the base has fallen
int holderOfSection(const Battle& battle, int section);

// ---- homes.cpp
void buildField(Battle& battle);
long long wallOf(const Fighter& fighter);  // while his home is whole
std::vector<int> zonesOpenTo(const Battle& battle, const Fighter& fighter);
double quickerMoves(const Battle& battle, const Fighter& fighter);  // seconds off the wait
bool mayMove(const Battle& battle, const Fighter& fighter);
void moveHome(Battle& battle, Fighter& fighter, int zone);
void strikeHome(Battle& battle, Fighter& by, Fighter& victim, long long damage);
void sendBack(Battle& battle, Fighter& fighter);  // to where his side begins
Time reviveTime(const Battle& battle, const Fighter& fighter);
void revive(Battle& battle, Fighter& fighter);
void leaveField(Battle& battle, long long fighter);  // for good

// ---- marches.cpp
double force(const Fighter& fighter, const Army& army);
double strength(const Battle& battle, const Fighter& one, const Fighter& against);  // of each of his soldiers
Army& armyOf(Battle& battle, const March& march);
int marchTime(const Fighter& from, int x, int y);
bool isOpenTo(Battle& battle, const Building& building, const Fighter& fighter);  // to be attacked or manned
void needFight(const Battle& battle, const Fighter& fighter);                     // in which he can give orders
void order(Battle& battle, Fighter& fighter, Army& army, int x, int y);
void turnBack(Battle& battle, March& march);
void stepMarches(Battle& battle);

// ---- reports.cpp
enum class Clash { home = 11, engine, gate, base };  // as a report names it
// What the fighter brings: his record with no armies but these.
Fighter rollCall(const Fighter& fighter, const std::vector<Army*>& armies);
// Mails the players whom it concerns what a fight has changed since both sides were called.
void report(Battle& battle, Clash clash, bool won, const Fighter& attacker, const Fighter& defender);
void reportBlow(Battle& battle, const Fighter& attacker, const Building& wall, long long damage);

// ---- engines.cpp
bool isDown(const Battle& battle, const Building& way);  // a broken gate or base, a full ladder
// Both give the damage.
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
Skill skillOf(Player& player, const Json& general, int skill);  // as strong as the formation shows it
Skill skillOfABot(int skill);
void addGifts(Player& player, const Json& general, Fighter& fighter);
Json useSkill(Battle& battle, Fighter& fighter, int skill);  // gives the notice for its user

// ---- bots.cpp
void stepBots(Battle& battle);

// ---- replies.cpp
Json battleInfo(Battle& battle);  // with the top players
Json wholeMap(Battle& battle);
void writeBlocks(Call& call, Battle& battle);  // those of the player's seven that have changed

}  // namespace standin::siege
