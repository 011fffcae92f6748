#pragma once

// Which contest of the alliance runs right now. Nothing is waited for: what isn't known yet doesn't run.
namespace AllianceMissionMode {

enum missionTypeEnum { alliance_devote = 1, treasure_fight, yellow_turbans, judian_fight };

bool isActOpen();  // the activity that holds all of them

bool isTreasureFightValid();
bool isYellowTurbansValid();
bool isJuDianFightValid();

}  // namespace AllianceMissionMode
