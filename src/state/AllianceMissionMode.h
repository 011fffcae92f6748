#pragma once
#include <memory>
#include <string>

struct AllianceMission;

// Tells which of the alliance's contests is running. It never waits for the server: a contest that isn't known yet
// counts as closed.
namespace AllianceMissionMode {

enum missionTypeEnum { alliance_devote = 1, treasure_fight, yellow_turbans, judian_fight };

enum missionStateEnum { waitToOpen = 1, opening, closed };

int getValidMission();  // type of the running contest, or of the one that starts next; 0 without any
std::shared_ptr<const AllianceMission> getMissionData(int missionType);
missionStateEnum getMissionState(const AllianceMission* record);  // null counts as closed
std::string getTimeString(int missionType);  // when the contest opens; empty while it runs and without a record

bool isActOpen();  // whether the activity that contains all contests is open

bool isTreasureFightValid();
bool isYellowTurbansValid();
bool isJuDianFightValid();

}  // namespace AllianceMissionMode
