#pragma once
#include <memory>
#include <string>

struct AllianceMission;

// Which contest of the alliance runs right now. Nothing is waited for: what isn't known yet doesn't run.
namespace AllianceMissionMode {

enum missionTypeEnum { alliance_devote = 1, treasure_fight, yellow_turbans, judian_fight };

enum missionStateEnum { waitToOpen = 1, opening, closed };

int getValidMission();  // the type of one that runs, else of the one that starts first; 0 without any
std::shared_ptr<const AllianceMission> getMissionData(int missionType);
missionStateEnum getMissionState(const AllianceMission* record);  // none is closed
std::string getTimeString(int missionType);  // when it opens; empty while it runs and without a record

bool isActOpen();  // the activity that holds all of them

bool isTreasureFightValid();
bool isYellowTurbansValid();
bool isJuDianFightValid();

}  // namespace AllianceMissionMode
