#pragma once
#include <set>

#include "state/ArmyMode.h"
#include "state/SoldierMode.h"
#include "state/war/WarMode.h"
#include "state/war/warRecords.h"

class WarState;

// One of a war's seven blocks. Read while it is empty, it fetches them all.
template <class Block>
class WarBlock : public Model<Block> {
public:
    WarBlock(WarState& war, std::string name) : Model<Block>(std::move(name)), war_(war) {}
    typename Model<Block>::Ptr GetData();

private:
    WarState& war_;
};

// The battle's record. The lists of its best players come with it.
class BattleInfoModel : public Model<BattleInfo> {
public:
    explicit BattleInfoModel(const WarMode& mode) : Model("battleInfo", mode.methods.battleInfo) {}

    const TopPlayers& GetTopPlayerData() const { return topPlayers_; }  // never fetches
    void SetTopPlayerData(const Value& lists);
    // Stores both from any reply that has them, and notifies. What it lacks stays as it was.
    bool accept(const Value& reply) override;
    void forget() override;
    bool isStale() const;  // none is held, or it came so long ago that it may be another battle's

private:
    void rebuild(const BattleInfo&) override;

    TopPlayers topPlayers_;
    double toldAt_ = 0;
};

// All that is known of the player's battle in one war; it outlasts his visits to the map. Screens follow a part with
// `war.info.changed.on(life(), …)`. Only `GetData` and `Request…` wait for the server: the rules below answer from
// what is held, so a frame may ask them.
class WarState {
public:
    explicit WarState(War war);

    const WarMode& mode;
    BattleInfoModel info;
    WarBlock<BattlePlayer> player;
    WarBlock<std::vector<PlayerSoldier>> soldiers;  // who serve in no unit
    WarBlock<std::vector<PlayerGeneral>> generals;
    WarBlock<std::map<long long, PlayerArmy>> armies;
    WarBlock<std::vector<PlayerArmyUnit>> units;
    WarBlock<BattleSide> side;
    WarBlock<std::vector<BattleMasterSkill>> masterSkills;

    bool RequestAllData();  // the seven blocks; waits
    bool fetchForRead();    // the same, unless it has just failed
    // Takes the battle, the top players and the own record out of a whole-map reply, in this order.
    void takeMapReply(const Value& reply);

    // ---- the battle
    int status() const;             // as reported; STATUS_READY without a record
    int getRealStatus() const;      // preparation or fight, as the clock says
    bool isFighting() const;        // in one of the two fights, by the clock
    int GetCurrentMapType() const;  // 1, and 2 inside the city
    bool IsDoorMap() const { return GetCurrentMapType() == 1; }

    // ---- the player's part in it
    long long playerId() const;
    long long sideId() const;  // his guild or camp; 0 without a record
    int zone() const;          // where his home stands
    bool IsAttacker() const;
    bool CanEnterMeleeRound() const;
    int GetCurrentDefaultArea() const;          // 0 where none is open
    std::set<int> GetCurrentArea() const;       // the zones open to him
    bool IsSelfOccupationArea(int zone) const;  // its catapults are his side's to man
    bool hasSelectedOnMap() const;
    struct Position {
        int x{}, y{};
        bool operator==(const Position&) const = default;
    };
    Position GetPosition() const;  // his home, or where his side gathers

    // ---- the places of the map that is fought on; what stands there now the map knows by tile
    const SiegePlace* getLocalSpBuildDataBy_xy(int x, int y) const;

    // ---- his troops
    struct Troops {
        long long now{}, cap{};
    };
    Troops GetCurentSoldierNumber() const;  // idle and in units
    long long GetAllSoldierNumber() const;  // idle
    GeneralMode::General getGeneralById(int generalId) const;
    int GetArmyPosition(long long armyId) const;  // 0 for an unknown army
    int GetMaxArmyNum(int generalId) const;       // how many soldiers a unit of that general holds
    bool GeneralWithSoldier() const;              // true while no unit has troops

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
