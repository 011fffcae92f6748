/*
 * Keeps the state of both wars and answers questions about rounds, sides, zones and troops from
 * it. Each WarState owns one model for the battle and seven for the player's blocks, all named by
 * its WarMode. Replies fill the models, and the other methods compute their answers from these at
 * each call, partly with the server's clock. While data is missing, most of them fall back to 0,
 * null or the defender's answer.
 */
#include "state/war/WarState.h"

#include <algorithm>
#include <cmath>

#include "core/clock.h"
#include "data/generals.h"
#include "host/clock.h"
#include "host/fresh.h"
#include "state/requestManager.h"

namespace {

struct Wars {
    WarState guild{War::guild}, city{War::city};
};
constinit host::Fresh<Wars> m;

using S = StatusType;
constexpr int guildDefenders = 3, cityDefenders = 4;  // default zones of the defenders

}  // namespace

WarState& warState(War war) { return war == War::guild ? m->guild : m->city; }

void BattleInfoModel::SetTopPlayerData(const Value& lists) {
    // Anything else leaves the former lists in place.
    if (lists.isBlock()) topPlayers_ = lists.as<TopPlayers>();
}

bool BattleInfoModel::accept(const Value& reply) {
    // Taken first, so the lists are stored even from a reply without the battle's block, for which
    // this returns false.
    SetTopPlayerData(reply["topPlayer"]);
    return reply[blockName()].isObject() && Model::accept(reply);
}

void BattleInfoModel::forget() {
    Model::forget();
    // These lists are kept beside the model's own data, so they have to be emptied separately.
    topPlayers_.clear();
}

void BattleInfoModel::rebuild(const BattleInfo&) { toldAt_ = host::clock::steady(); }

bool BattleInfoModel::isStale() const {
    constexpr double freshFor = 60;
    // An age of exactly 60 seconds still counts as fresh.
    return !held() || host::clock::steady() > toldAt_ + freshFor;
}

// `mode` must be declared before the models, since members are built in the order of their
// declaration and all the models take their names from it.
WarState::WarState(War war)
    : mode(warMode(war)),
      info(mode),
      player(*this, mode.block("Player")),
      soldiers(*this, mode.block("PlayerSoldier")),
      generals(*this, mode.block("PlayerGeneral")),
      armies(*this, mode.block("PlayerArmy")),
      units(*this, mode.block("PlayerArmyUnit")),
      side(*this, mode.block(mode.sidePart)),
      masterSkills(*this, mode.block("PlayerMasterskill")) {}

bool WarState::RequestAllData() { return g_requestManager->RequestDataIndex(mode.blocks()); }

bool WarState::fetchForRead() {
    // A request that succeeds but leaves no record of the player counts as a failed try.
    return patience_.tries([this] { return RequestAllData() && player.held(); });
}

void WarState::takeMapReply(const Value& reply) {
    // The result is ignored on purpose: the player's record below is taken even if the reply has
    // no battle.
    info.accept(reply);
    if (const Value own = reply[mode.playerKey]; own.isObject()) {
        player.SetData(own);
        player.NotificationUpdateShow();
    }
}

// ---- the battle

int WarState::status() const { return info.held() ? info.held()->status : S::STATUS_READY; }

// The stored status may lag behind the clock, so in both rounds the start of the fight decides
// between preparing and fighting. This relies on each fighting status being one above its ready
// status. At the very second of the start, the round still counts as preparing.
int WarState::getRealStatus() const {
    const BattleInfo* battle = info.held().get();
    const auto by = [](long long fightBegins, int preparing) {
        return g_clock->getCurServerTime() <= fightBegins ? preparing : preparing + 1;
    };
    // Without a battle, status() gives STATUS_READY and the default branch is taken, so `battle`
    // isn't read while it is null.
    switch (status()) {
        case S::STATUS_ATTACK_READY:
        case S::STATUS_ATTACK:
            return by(battle->real_start_time, S::STATUS_ATTACK_READY);
        case S::STATUS_DEFEND_READY:
        case S::STATUS_DEFEND:
            return by(mode.isCity() ? battle->melee_time : battle->change_time, S::STATUS_DEFEND_READY);
        default:
            return status();
    }
}

bool WarState::isFighting() const {
    const int real = getRealStatus();
    return real == S::STATUS_ATTACK || real == S::STATUS_DEFEND;
}

int WarState::GetCurrentMapType() const { return mode.isCity() && !isFirstRound(status()) ? 2 : 1; }

// ---- the player's part in it

long long WarState::playerId() const { return player.held() ? player.held()->player_id : 0; }
long long WarState::sideId() const { return player.held() ? mode.sideOf(*player.held()) : 0; }
int WarState::zone() const { return player.held() ? mode.zoneOf(*player.held()) : 0; }

// In the guild war, guild 1 attacks in the first round and guild 2 afterwards. In the city
// battle's first round, all camps but the holder's attack, and all of them if `camp_id` is 0;
// later only `attack_camp` does. True is returned only if both the battle and the player are held,
// and the zone methods below rely on that when they read these.
bool WarState::IsAttacker() const {
    const BattleInfo* battle = info.held().get();
    if (!battle || !player.held()) return false;
    const bool first = isFirstRound(battle->status);
    if (!mode.isCity()) return sideId() == (first ? battle->guild_1_id : battle->guild_2_id);
    return first ? battle->camp_id == 0 || sideId() != battle->camp_id : sideId() == battle->attack_camp;
}

bool WarState::CanEnterMeleeRound() const {
    if (IsDoorMap() || !player.held()) return false;
    return sideId() == info.held()->attack_camp || sideId() == info.held()->defend_camp;
}

int WarState::GetCurrentDefaultArea() const {
    if (!IsAttacker()) return mode.isCity() ? cityDefenders : guildDefenders;
    if (mode.isCity()) return player.held()->camp_id;
    const std::vector<int>& open = info.held()->attack_area;
    // The lowest open zone: 2 for the zones 4 and 2.
    return open.empty() ? 0 : std::ranges::min(open);
}

std::set<int> WarState::GetCurrentArea() const {
    // On this map, an attacker has just the zone with the number of the own camp, while a defender
    // has all four.
    if (mode.isCity() && IsDoorMap()) return IsAttacker() ? std::set{player.held()->camp_id} : std::set{1, 2, 3, 4};
    if (mode.isCity() || !IsAttacker()) return {1, 2, 3, 4, 5};
    return {info.held()->attack_area.begin(), info.held()->attack_area.end()};
}

bool WarState::IsSelfOccupationArea(int zone) const {
    if (mode.isCity()) return !IsDoorMap() || !IsAttacker();
    const bool taken = info.held() && std::ranges::count(info.held()->attack_area, zone) > 0;
    // In the guild war, `attack_area` lists the attackers' zones. If it holds 1 and 2, zone 2 is
    // the attackers' own and zone 3 the defenders'.
    return taken == IsAttacker();
}

bool WarState::hasSelectedOnMap() const { return player.held() && player.held()->change_location_time > 0; }

WarState::Position WarState::GetPosition() const {
    if (hasSelectedOnMap()) return {player.held()->x, player.held()->y};
    // Until the player has chosen a place, a fixed point for each side is used.
    return IsAttacker() ? Position{38, 34} : Position{55, 23};
}

const SiegePlace* WarState::getLocalSpBuildDataBy_xy(int x, int y) const {
    return siegePlaceAt(mode.war, GetCurrentMapType(), x, y);
}

// ---- the player's troops

WarState::Troops WarState::GetCurentSoldierNumber() const {
    Troops troops{GetAllSoldierNumber(), mode.settings().troopCap};
    // Soldiers in armies are added to the idle ones only if the idle ones are known; otherwise the
    // number stays 0.
    if (soldiers.held() && units.held())
        for (const PlayerArmyUnit& unit : *units.held()) troops.now += unit.soldier_num;
    return troops;
}

long long WarState::GetAllSoldierNumber() const {
    long long idle = 0;
    if (soldiers.held())
        for (const PlayerSoldier& kind : *soldiers.held()) idle += kind.num;
    return idle;
}

GeneralMode::General WarState::getGeneralById(int generalId) const {
    const auto& all = generals.held();
    if (!all) return nullptr;
    const auto found = std::ranges::find(*all, generalId, &PlayerGeneral::general_id);
    // The result shares ownership of the whole list, so the record lives on while a caller holds
    // it, even if the model takes a new list.
    return found == all->end() ? nullptr : GeneralMode::General(all, &*found);
}

int WarState::GetArmyPosition(long long armyId) const {
    if (!armies.held()) return 0;
    const auto found = armies.held()->find(armyId);
    return found == armies.held()->end() ? 0 : found->second.position;
}

int WarState::GetMaxArmyNum(int generalId) const {
    const data::General* general = GeneralMode::GetBasicInfo(generalId, 1);
    if (!general) return 0;
    const BattlePlayer::Buffs buff = player.held() ? player.held()->buff : BattlePlayer::Buffs{};
    // The percentage counts in ten-thousandths and applies after the fixed bonus: 1,000 soldiers
    // with a bonus of 200 and a value of 500 give 1,260.
    const double soldiers =
        (general->max_soldier + buff.troop_max_plus) * (10000 + buff.troop_max_plus_percent) / 10000;
    return static_cast<int>(std::lround(soldiers));
}

bool WarState::GeneralWithSoldier() const {
    // True if no unit has a kind of soldier set, which includes an empty list and a block that
    // isn't held.
    return !units.held() || std::ranges::all_of(*units.held(), [](auto& unit) { return unit.soldier_id == 0; });
}
