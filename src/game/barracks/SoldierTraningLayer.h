#pragma once
#include <functional>
#include <string>
#include <string_view>

struct PlayerBuild;

// Trains soldiers in a camp, and makes traps in the workshop.
namespace SoldierTraningLayer {

void createLayer(int buildConfigId, int taskNum = 0);  // the window; taskNum presets how many

// What a camp or the workshop is busy with; no name and 0 when it is idle.
struct Job {
    std::string name;
    long long num{};
};
Job getInfantryInfo();
Job getCavalryInfo();
Job getArcherInfo();
Job getCatapultsInfo();
Job getTrapInfo();

// Offers to finish that building's job for gems. `method` is "soldier/accelerateRecruit" or "trap/accelerateProduce".
void quickBuild(const PlayerBuild& building, std::string_view method, std::function<void()> callback = {});

}  // namespace SoldierTraningLayer
