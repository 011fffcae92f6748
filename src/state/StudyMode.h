#pragma once
#include "state/GeneralMode.h"
#include "state/model.h"

// A place in the study hall, and the general who studies there.
struct PlayerStudy {
    int position{};
    int type{};  // option of Library; 0 while no general studies here
    long long gain_exp{}, start_time{}, end_time{};
    int general_id{};
};

class StudyMode : public Model<std::vector<PlayerStudy>> {
public:
    StudyMode() : Model("PlayerStudy") {}
};

// A slot of the study hall, as the window shows it.
struct CollegeData {
    std::optional<PlayerGeneral> generalData;
    int position{}, type{};
    long long gainExp{}, startTime{}, endTime{};
};

inline StudyMode* g_StudyMode = nullptr;
