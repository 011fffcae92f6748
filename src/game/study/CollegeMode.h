#pragma once
#include "state/StudyMode.h"

// The requests of the study hall. Each waits and returns the state after it; empty if it failed.
namespace CollegeMode {

struct Studies {
    std::vector<PlayerStudy> entries;
    std::vector<PlayerGeneral> generals;
    int level = 0;   // of the building
    int bought = 0;  // number of bought slots
};

std::optional<Studies> getBasicData();
std::optional<Studies> finish();  // collects the studies that have ended
std::optional<Studies> study(int position, int option);
std::optional<Studies> accelerate(int position);
std::optional<Studies> setGeneral(int position, int generalId);  // 0 frees the slot
bool buyPosition();

}  // namespace CollegeMode
