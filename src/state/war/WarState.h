#pragma once
#include <set>

#include "state/ArmyMode.h"
#include "state/SoldierMode.h"
#include "state/war/WarMode.h"
#include "state/war/warRecords.h"

class WarState;

// One of a war's seven blocks. Reading one that is empty fetches all seven.
template <class Block>
class WarBlock : public Model<Block> {
public:
    WarBlock(WarState& war, std::string name) : Model<Block>(std::move(name)), war_(war) {}
    typename Model<Block>::Ptr GetData();

private:
    WarState& war_;
};

// The record of the battle, and the lists of its best players, which come with it.
class BattleInfoModel : public Model<BattleInfo> {
public:
    explicit BattleInfoModel(const WarMode& mode) : Model("battleInfo", mode.methods.battleInfo) {}

    const TopPlayers& GetTopPlayerData() const { return topPlayers_; }  // never fetches
    void SetTopPlayerData(const Value& lists);
    // Stores both from any reply that has them, and notifies. Parts that the reply lacks don't change.
    bool accept(const Value& reply) override;
    void forget() override;
    bool isStale() const;  // true without a record, or if it is so old that it may belong to another battle

private:
    void rebuild(const BattleInfo&) override;

    TopPlayers topPlayers_;
    double toldAt_ = 0;
};

// Everything that is known about the player's battle in one war. It is kept when the player leaves the map. Screens
// follow a part with `war.info.changed.on(life(), …)`. Only `GetData` and `Request…` wait for the server. All other
// functions use the held data, so they can be called in every frame.
class WarState {
public:
    explicit WarState(War war);

    const WarMode& mode;
    BattleInfoModel info;
    WarBlock<BattlePlayer> player;
    WarBlock<std::vector<PlayerSoldier>> soldiers;  // soldiers who are in no unit
    WarBlock<std::vector<PlayerGeneral>> generals;
    WarBlock<std::map<long long, PlayerArmy>> armies;
    WarBlock<std::vector<PlayerArmyUnit>> units;
    WarBlock<BattleSide> side;
    WarBlock<std::vector<BattleMasterSkill>> masterSkills;

    bool RequestAllData();  // the seven blocks; waits
    bool fetchForRead();    // the same, unless it has just failed
    // Stores the battle, the top players and the player's record from a whole-map reply, in this order.
    void takeMapReply(const Value& reply);

    // ---- the battle
    int status() const;             // as the server reported it; STATUS_READY without a record
    int getRealStatus() const;      // preparation or fight, by the clock
    bool isFighting() const;        // whether one of the two fights is running, by the clock
    int GetCurrentMapType() const;  // 1, or 2 inside the city
    bool IsDoorMap() const { return GetCurrentMapType() == 1; }

    // ---- the player in the battle
    long long playerId() const;
    long long sideId() const;  // the player's guild or camp; 0 without a record
    int zone() const;          // zone of the player's home
    bool IsAttacker() const;
    bool CanEnterMeleeRound() const;
    int GetCurrentDefaultArea() const;          // 0 if no zone is open
    std::set<int> GetCurrentArea() const;       // zones open to the player
    bool IsSelfOccupationArea(int zone) const;  // whether the player's side may use the catapults in that zone
    bool hasSelectedOnMap() const;
    struct Position {
        int x{}, y{};
        bool operator==(const Position&) const = default;
    };
    Position GetPosition() const;  // the player's home, or the meeting place of the player's side

    // ---- places on the present map; the map itself holds the elements that stand there now
    const SiegePlace* getLocalSpBuildDataBy_xy(int x, int y) const;

    // ---- the player's troops
    struct Troops {
        long long now{}, cap{};
    };
    Troops GetCurentSoldierNumber() const;  // idle soldiers and those in units
    long long GetAllSoldierNumber() const;  // idle soldiers
    GeneralMode::General getGeneralById(int generalId) const;
    int GetArmyPosition(long long armyId) const;  // 0 for an unknown army
    int GetMaxArmyNum(int generalId) const;       // most soldiers in a unit of that general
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
