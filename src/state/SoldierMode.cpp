#include "state/SoldierMode.h"

#include "core/clock.h"
#include "data/tables.h"
#include "state/BuffMode.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"

void SoldierMode::rebuild(const std::vector<PlayerSoldier>& soldiers) {
    byId_.clear();
    all_ = 0;
    for (const PlayerSoldier& soldier : soldiers) {
        byId_.try_emplace(soldier.soldier_id, soldier.num);
        all_ += soldier.num;
    }
}

const data::Soldier* SoldierMode::GetBasicInfo(int soldierId) {
    const data::Soldier* row = g_data->soldier.find(soldierId);
    if (!row) host::warnOnce("no Soldier " + std::to_string(soldierId));
    return row;
}

long long SoldierMode::GetSoldierNumber(int soldierId) {
    GetData();
    const auto found = byId_.find(soldierId);
    return found == byId_.end() ? 0 : found->second;
}

long long SoldierMode::GetAllSoldierNumber() {
    GetData();
    return all_;
}

int TrapMode::GetTrapCount() {
    const auto wall = g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::rampart);
    const data::Build* row = wall ? g_data->build.find(wall->build_id) : nullptr;
    if (!row || row->output.size() < 2) return 0;
    return static_cast<int>(
        g_BuffMode->calculateFinalValueByBuffKeyName(row->output[1].value, "pitfall_amount_plus", wall->position));
}

bool WallData::showPop() {
    const auto player = g_PlayerMode->GetData();
    return player && player->wall_durability < player->wall_durability_max &&
           player->last_repair_time + data::setting(data::Setting::wall_hp_add_time) < g_clock->getCurServerTime();
}
