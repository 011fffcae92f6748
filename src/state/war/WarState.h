#pragma once
#include <set>

#include "state/ArmyMode.h"
#include "state/SoldierMode.h"
#include "state/war/WarMode.h"
#include "state/war/warRecords.h"

class WarState;

// One of a war's seven blocks. Reading an empty one fetches all seven.
template <class Block>
class WarBlock : public Model<Block> {
public:
    WarBlock(WarState& war, std::string name) : Model<Block>(std::move(name)), war_(war) {}
    typename Model<Block>::Ptr GetData();

private:
    WarState& war_;
};

// The battle's record, with the lists of its best players.
class BattleInfoModel : public Model<BattleInfo> {
public:
    explicit BattleInfoModel(const WarMode& mode) : Model("battleInfo", mode.methods.battleInfo) {}

    const TopPlayers& GetTopPlayerData() const { return topPlayers_; }  // never fetches
    void SetTopPlayerData(const Value& lists);
    // Stores the record and the lists from any reply that has them, and notifies. A part that the reply lacks is kept.
    bool accept(const Value& reply) override;
    void forget() override;
    bool isStale() const;  // true without a record, or with one so old that it may belong to an earlier battle

private:
    void rebuild(const BattleInfo&) override;

    TopPlayers topPlayers_;
    double toldAt_ = 0;
};

// Everything known of the player's battle in one war. It is kept when the player leaves the map. Screens follow a part
// with `war.info.changed.on(life(), …)`. Only `GetData` and `Request…` wait for the server. The other functions use
// what is held, so they can be called in every frame.
class WarState {
public:
    explicit WarState(War war);

    const WarMode& mode;
    BattleInfoModel info;
    WarBlock<BattlePlayer> player;
    WarBlock<std::vector<PlayerSoldier>> soldiers;  // idle soldiers, in no unit
    WarBlock<std::vector<PlayerGeneral>> generals;
    WarBlock<std::map<long long, PlayerArmy>> armies;
    WarBlock<std::vector<PlayerArmyUnit>> units;
    WarBlock<BattleSide> side;
    WarBlock<std::vector<BattleMasterSkill>> masterSkills;

    bool RequestAllData();  // fetches the seven blocks; waits
    bool fetchForRead();    // the same, but does nothing shortly after a failure
    // Stores the battle, its best players and then the player's record from a whole-map reply.
    void takeMapReply(const Value& reply);

    // ---- the battle
    int status() const;             // as the server reported it; STATUS_READY without a record
    int getRealStatus() const;      // the same, but a preparation turns into the fight by the clock
    bool isFighting() const;        // true in either round's fight, by the clock
    int GetCurrentMapType() const;  // 2 inside the city, otherwise 1
    bool IsDoorMap() const { return GetCurrentMapType() == 1; }

    // ---- the player's part in it
    long long playerId() const;
    long long sideId() const;  // the player's guild or camp; 0 without a record
    int zone() const;          // the zone of the player's home
    bool IsAttacker() const;
    bool CanEnterMeleeRound() const;
    int GetCurrentDefaultArea() const;          // zone for a player who doesn't choose; 0 when none is open
    std::set<int> GetCurrentArea() const;       // zones in which the player may settle
    bool IsSelfOccupationArea(int zone) const;  // whether the player's side may man the catapults there
    bool hasSelectedOnMap() const;
    struct Position {
        int x{}, y{};
        bool operator==(const Position&) const = default;
    };
    Position GetPosition() const;  // the player's home, or the default place of the side before the first choice

    // The row of the table of places for that tile. `BattleMap` knows the element that stands there now.
    const SiegePlace* getLocalSpBuildDataBy_xy(int x, int y) const;

    // ---- the player's troops
    struct Troops {
        long long now{}, cap{};
    };
    Troops GetCurentSoldierNumber() const;  // idle soldiers and those in units
    long long GetAllSoldierNumber() const;  // idle soldiers
    GeneralMode::General getGeneralById(int generalId) const;
    int GetArmyPosition(long long armyId) const;  // 0 for an unknown army
    int GetMaxArmyNum(int generalId) const;       // most soldiers of a unit led by that general
    bool GeneralWithSoldier() const;              // true while no unit has soldiers, in spite of the name

private:
    Patience patience_;
};

WarState& warState(War war);
inline WarState& warStateOfMap(int map) { return warState(warModeOfMap(map).war); }  // m_MapEnum

template <class Block>
typename Model<Block>::Ptr WarBlock<Block>::GetData() {
    if (!this->held()) war_.fetchForRead();
    return this->held();
}
