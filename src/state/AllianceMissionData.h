#pragma once
#include <map>

#include "state/model.h"

struct MissionRank {
    std::string name;
    long long score{};
};

struct AllianceMission {
    long long activityStartTime{}, activityEndTime{};
    std::vector<MissionRank> rank;  // best first
    int myRank{};
    long long myScore{};
};

// Times and rankings of the alliance's contests by kind: 1 donation, 2 jade fight, 3 invasion, 4 stronghold fight.
class AllianceMissionData : public Model<std::map<int, AllianceMission>> {
public:
    AllianceMissionData() : Model("", "Guild/getMissionRank") {}
};

inline AllianceMissionData* g_allianceMissionData = nullptr;
