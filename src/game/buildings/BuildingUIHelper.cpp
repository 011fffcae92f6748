/*
 * Works out what a building costs and yields once the player's buffs are applied, and which of the
 * two build queues can take more work. The functions keep no state: each call reads the present
 * records, tables, buffs and server time, so results must be fetched again after a change. Outputs
 * come either as a sum over all buildings of a kind or as separate values for one building.
 */
#include "game/buildings/BuildingUIHelper.h"

#include <cmath>

#include "core/clock.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "state/BuffMode.h"

namespace {

// A missing record counts as idle, and so does work whose finish time equals the present server
// time.
bool stillBuilds(const PlayerBuildMode::Build& building) {
    return building && building->build_finish_time > g_clock->getCurServerTime();
}

double buffOn(const data::Output_type& type, int place) {
    return type.buff_id ? g_BuffMode->getFinalBuffValueByBuffId(type.buff_id, place).value : 0;
}

}  // namespace

double BuildingUIHelper::calculateCostTime(double seconds, int place) {
    const data::BuffValue speed = g_BuffMode->getFinalBuffValueByBuffKeyName("build_speed", place);
    return speed.shortened(seconds);
}

double BuildingUIHelper::resourceNeeded(const data::Pair& cost) {
    const data::BuffValue saved = g_BuffMode->getFinalBuffValueByBuffKeyName("build_cost_reduce");
    return saved.lowered(cost.value);
}

bool BuildingUIHelper::isFreeQueueBusy() { return stillBuilds(g_PlayerBuildMode->FindBuild_InFree()); }

BuildingUIHelper::ChargeQueue BuildingUIHelper::checkChargeQueue(const data::Build& work, int place) {
    const double left = static_cast<double>(mainSurfaceQueue::chargeQueueResidualTime());
    // The hire must outlast the work: 3600 seconds left don't suffice for work of 3600 seconds.
    // Both flags are then false, even if the queue is idle, so usable alone tells whether work can
    // begin there.
    if (left <= calculateCostTime(work.construction_time, place)) return {};
    return {.usable = !stillBuilds(g_PlayerBuildMode->FindBuild_InCharge()), .longEnough = true};
}

BuildingUIHelper::OutPut BuildingUIHelper::getResourceBuildOutPut(int kind) {
    OutPut sum;
    for (const auto& building : g_PlayerBuildMode->FindBuild_Table_OriginID(kind)) {
        const data::Build* row = g_data->build.find(building->build_id);
        if (!row) continue;
        for (const data::Pair& output : row->output) {
            const data::Output_type* type = g_data->output_type.find(output.type);
            if (!type) continue;
            sum.base += output.value;
            // A negative bonus is cut to 0, so total never falls below base through a buff.
            sum.total +=
                output.value + std::max(0.0, data::outputBonus(*type, output.value, buffOn(*type, building->position)));
        }
    }
    return sum;
}

BuildingUIHelper::Outputs BuildingUIHelper::getBuindInfoByOriginID(int kind) {
    constexpr int percentage = 1, share = 1;
    Outputs outputs;
    const auto building = g_PlayerBuildMode->FindBuild_OriginID(kind);
    const data::Build* row = building ? g_data->build.find(building->build_id) : nullptr;
    // Without such a building or its table row the result stays empty.
    if (!row) return outputs;
    for (const data::Pair& output : row->output) {
        const data::Output_type* type = g_data->output_type.find(output.type);
        if (!type) continue;
        double value = output.value, bonus = 0;
        if (value > 0) {
            // These values are stored in ten-thousandths: 2500 becomes 0.25.
            if (type->num_type == percentage) value /= 10000;
            bonus = data::outputBonus(*type, value, buffOn(*type, building->position));
            // Rounds up to whole units. The small subtraction absorbs floating point noise:
            // 12.0000000001 gives 12, while 12.3 gives 13.
            if (type->plus_type == share) bonus = std::ceil(bonus - 1e-9);
        }
        outputs.value[output.type] = value + bonus;
        outputs.bonus[output.type] = bonus;
    }
    return outputs;
}

BuildingUIHelper::Outputs BuildingUIHelper::getJiaoChangInfo() {
    return getBuindInfoByOriginID(m_BuildOriginType::spectacular);
}
BuildingUIHelper::Outputs BuildingUIHelper::getWarehouseInfo() {
    return getBuindInfoByOriginID(m_BuildOriginType::cache);
}
