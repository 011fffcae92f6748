/*
 * Answers questions about training soldiers and building traps: which sorts exist, how long they
 * take, how many fit and what they eat. Soldiers and traps come from different tables, so sortOf()
 * turns both into a SoldierTrap, and later functions branch on which of its two row pointers is
 * set. The camps table ties each kind to its building, texts, sounds and saved setting. The limit
 * for soldiers rests on the farm output left after feeding all idle and marching ones, while traps
 * are limited by room and time.
 */
#include "game/barracks/MilitaryCampData.h"

#include <climits>

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/saveCache.h"
#include "data/tables.h"
#include "doors/buildings.h"
#include "state/ArmyMode.h"
#include "state/BuffMode.h"
#include "state/PlayerMode.h"
#include "state/SoldierMode.h"

namespace {

using namespace MilitaryCampData;

constexpr const char* trainingSpeed = "train_troops_speed";  // a buff

struct Camp {
    int kind, building;
    const char *name, *moreAtOnce;  // name: a text key; moreAtOnce: a buff
    int startSound, fetchSound;
    const char* newest;  // the saved setting for the newest sort
};
// The first row doubles as the fallback of campOf(), so infantry must stay on top.
constexpr Camp camps[] = {
    {m_SoldierOriginType::infantry, m_BuildOriginType::infantry, "camp_infantry", "training_infantry_num_plus", 5000007,
     5000026, "sloider_infantry"},
    {m_SoldierOriginType::cavalry, m_BuildOriginType::cavalry, "camp_cavalry", "training_cavalry_num_plus", 5000008,
     5000027, "sloider_cavalry"},
    {m_SoldierOriginType::archer, m_BuildOriginType::archers, "camp_archer", "training_archer_num_plus", 5000009,
     5000026, "sloider_archer"},
    {m_SoldierOriginType::vehicles, m_BuildOriginType::car, "camp_catapults", "training_siege_num_plus", 5000010,
     5000028, "sloider_catapults"},
    {Trap, m_BuildOriginType::workshop, "warFactory", "", 5000011, 5000029, "sloider_trap"},
};

const Camp& campOf(int kind) {
    const auto found = std::ranges::find(camps, kind, &Camp::kind);
    return found == std::end(camps) ? camps[0] : *found;
}

// The result points into the table row and does not own it. Its trap pointer stays null, which
// marks it as a soldier.
SoldierTrap sortOf(const data::Soldier& row) {
    return {.id = row.id,
            .kind = row.soldier_type,
            .name = row.soldier_name,
            .intro = row.soldier_intro,
            .needBuildId = row.need_build_id,
            .head = row.img_head,
            .portrait = row.img_portrait,
            .level = row.img_level,
            .cost = row.cost,
            .gemCost = row.gem_cost,
            .trainTime = row.train_time,
            .soldier = &row};
}

// The counterpart for traps: the kind is fixed to Trap, as the row has none, and the soldier
// pointer stays null.
SoldierTrap sortOf(const data::Trap& row) {
    return {.id = row.id,
            .kind = Trap,
            .name = row.trap_name,
            .needBuildId = row.need_build_id,
            .head = row.img_head,
            .portrait = row.img_portrait,
            .level = row.img_level,
            .cost = row.cost,
            .gemCost = row.cost_gem,
            .trainTime = row.train_time,
            .trap = &row};
}

// Counts this sort over all army units; without loaded units it is 0.
long long inArmies(int soldierId) {
    long long soldiers = 0;
    if (const auto units = g_ArmyUnitMode->GetData())
        for (const PlayerArmyUnit& unit : *units)
            if (unit.soldier_id == soldierId) soldiers += unit.soldier_num;
    return soldiers;
}

// The player's code is part of the key, so accounts on one device keep separate settings.
std::string newestKey(int kind) {
    const auto player = g_PlayerMode->GetData();
    return campOf(kind).newest + (player ? player->user_code : "");
}

}  // namespace

int MilitaryCampData::getSolierTypeByBuildId(int buildConfigId) {
    const data::Build* row = g_data->build.find(buildConfigId);
    // An unknown building is looked up as 0, and whatever matches no camp counts as infantry.
    const auto camp = std::ranges::find(camps, row ? row->origin_build_id : 0, &Camp::building);
    return camp == std::end(camps) ? m_SoldierOriginType::infantry : camp->kind;
}

PlayerBuildMode::Build MilitaryCampData::getCampBuildInfoByType(int kind) {
    return g_PlayerBuildMode->FindBuild_OriginID(campOf(kind).building);
}

std::string MilitaryCampData::getBuildName(int kind) { return g_tr(campOf(kind).name); }
int MilitaryCampData::getSoundType(int kind) { return campOf(kind).startSound; }
int MilitaryCampData::getCompleteSoundType(int kind) { return campOf(kind).fetchSound; }

MilitaryCampData::Sorts MilitaryCampData::getDataByType(int kind) {
    Sorts sorts;
    if (kind == Trap)
        for (const data::Trap& row : g_data->trap) sorts.all.push_back(sortOf(row));
    else
        for (const data::Soldier& row : g_data->soldier)
            if (row.soldier_type == kind) sorts.all.push_back(sortOf(row));
    // Sorted by id because `highest` below is an index into this order.
    std::ranges::sort(sorts.all, {}, &SoldierTrap::id);

    const auto camp = getCampBuildInfoByType(kind);
    // The last sort whose needed building id is not above the camp's own wins. With needs of 1001,
    // 1005 and 1010 and a camp of 1007, highest becomes 1. Without a camp it keeps its default.
    for (std::size_t i = 0; camp && i < sorts.all.size(); ++i)
        if (sorts.all[i].needBuildId <= camp->build_id) sorts.highest = static_cast<int>(i);
    return sorts;
}

// Gives seconds for one piece. Soldiers depend on the training buff alone, traps also on the
// workshop's own speed, which counts as 0 when no building stands at that place.
double MilitaryCampData::getTrainTime(const SoldierTrap& sort, int place) {
    if (sort.soldier) {
        const data::BuffValue speed = g_BuffMode->getFinalBuffValueByBuffKeyName(trainingSpeed, place);
        return speed.shortened(sort.soldier->train_time);
    }
    constexpr int trapSpeed = 32;  // the workshop's output type for its speed
    const auto workshop = g_PlayerBuildMode->FindBuild_Place(place);
    const data::Build* row = workshop ? g_data->build.find(workshop->build_id) : nullptr;
    return data::trapSeconds(*sort.trap, g_BuffMode->getFinalBuffValueByBuffKeyName("pitfall_train_speed", place),
                             row ? data::outputOf(*row, trapSpeed) : 0);
}

// Finds when the first running temporary training buff ends, or 0 if none runs. At time 1000, ends
// of 900, 1500 and 1200 give 1200, since 900 is past.
long long MilitaryCampData::getFasterTrainingEnd() {
    const auto& buffs = g_BuffMode->held();
    if (!buffs) return 0;
    const auto speed = buffs->find(trainingSpeed);
    if (speed == buffs->end()) return 0;
    const long long now = g_clock->getCurServerTime();
    long long first = 0;
    // Here 0 means that nothing was found yet, so the first running part is taken whatever its
    // end.
    for (const auto& part : speed->second.tmp)
        if (part.expire_time > now && (first == 0 || part.expire_time < first)) first = part.expire_time;
    return first;
}

// ---- food

double MilitaryCampData::getAllFarmlandsOutPut() {
    return BuildingUIHelper::getResourceBuildOutPut(m_BuildOriginType::food).total;
}

double MilitaryCampData::getFoodCost(const data::Soldier& soldier) {
    const BuffMode::Final saved = g_BuffMode->getFinalBuffValueByBuffKeyName("food_out_debuff");
    // A rate is stored in ten-thousandths, other kinds are used as they are. A rate of 2000 gives
    // 0.2, so a consumption of 20000 costs 2.0 * 0.8 = 1.6 food.
    const double part = saved.type == data::BuffKind::rate ? saved.value / 10000 : saved.value;
    return soldier.consumption / 10000.0 * std::max(0.0, 1 - part);
}

double MilitaryCampData::getLeftFarmOutput() {
    double left = getAllFarmlandsOutPut();
    // Takes the food of one group off what is left; soldiers without a table row eat nothing.
    const auto feed = [&](int soldierId, long long num) {
        if (const data::Soldier* row = g_data->soldier.find(soldierId)) left -= getFoodCost(*row) * double(num);
    };
    if (const auto idle = g_SoldierMode->GetData())
        for (const PlayerSoldier& soldiers : *idle) feed(soldiers.soldier_id, soldiers.num);
    if (const auto units = g_ArmyUnitMode->GetData())
        for (const PlayerArmyUnit& unit : *units) feed(unit.soldier_id, unit.soldier_num);
    // An army that eats more than the farms yield leaves 0, not a negative number.
    return std::max(left, 0.0);
}

// ---- how many

MilitaryCampData::BatchLimit MilitaryCampData::getBuildCountMax(const SoldierTrap& sort, int place) {
    // Traps need no food; their number depends on the free room and the time for one piece.
    if (sort.trap) {
        const Owned owned = getCurMaxCount(sort);
        // More traps than the capacity count as no room: 500 places and 520 traps give 0.
        const int room = static_cast<int>(std::max(owned.capacity - owned.family, 0LL));
        return {.count = data::trapLimit(room, getTrainTime(sort, place))};
    }
    const double food = getLeftFarmOutput(), eaten = getFoodCost(*sort.soldier);
    const auto camp = getCampBuildInfoByType(sort.kind);
    const data::Build* row = camp ? g_data->build.find(camp->build_id) : nullptr;
    int most = 0;
    // The first output of the camp's row is the basic batch, and the buff adds to it: 200 and a
    // buff of 50 allow 250. Without a camp the limit stays 0.
    if (row && !row->output.empty())
        most = row->output.front().value +
               static_cast<int>(g_BuffMode->getFinalBuffValueByBuffKeyName(campOf(sort.kind).moreAtOnce, place).value);
    // byFood passes INT_MAX as the batch size, so that food alone sets the limit.
    return {.count = data::trainingLimit(food, eaten, most), .byFood = data::trainingLimit(food, eaten, INT_MAX)};
}

MilitaryCampData::Owned MilitaryCampData::getCurMaxCount(const SoldierTrap& sort) {
    // For soldiers, family counts idle ones of every sort, while own and serving concern this
    // sort.
    if (sort.soldier)
        return {.own = g_SoldierMode->GetSoldierNumber(sort.id),
                .family = g_SoldierMode->GetAllSoldierNumber(),
                .serving = inArmies(sort.id)};
    // For traps, family adds up all sorts, because they share one capacity.
    Owned owned{.capacity = g_TrapMode->GetTrapCount()};
    if (const auto traps = g_TrapMode->GetData())
        for (const PlayerTrap& some : *traps) {
            owned.family += some.num;
            if (some.trap_id == sort.id) owned.own += some.num;
        }
    return owned;
}

// ---- the next better sort

bool MilitaryCampData::getUpSoldierIsLock(int soldierId) {
    const data::Soldier* row = g_data->soldier.find(soldierId);
    const data::Soldier* better = row ? g_data->soldier.find(row->upgrade_id) : nullptr;
    if (!better || better->need_build_id == 0) return false;
    const auto camp = getCampBuildInfoByType(row->soldier_type);
    return camp && camp->build_id >= better->need_build_id;
}

void MilitaryCampData::saveUnlockSolider(int buildConfigId) {
    if (buildConfigId == 0) return;
    // Traps are looked up first, and a building that opens neither saves nothing.
    if (const data::Trap* opened = data::trapOpenedBy(buildConfigId))
        g_saveCache->set(newestKey(Trap), opened->id);
    else if (const data::Soldier* soldier = data::soldierOpenedBy(buildConfigId))
        g_saveCache->set(newestKey(soldier->soldier_type), soldier->id);
}

int MilitaryCampData::getNewLockSoldierID(int kind) { return static_cast<int>(g_saveCache->number(newestKey(kind))); }
// Storing 0 clears the mark, as no sort is then named as the newest.
void MilitaryCampData::setNewLockSoldierID(int kind) { g_saveCache->set(newestKey(kind), 0); }
