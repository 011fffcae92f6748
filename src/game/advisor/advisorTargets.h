#pragma once
#include "data/tasks.h"
#include "doors/advisor.h"

// The adviser's targets: whether they are reached, and where the player can reach them.
namespace advisor {

// The `type` of a target.
enum Condition { building = 1, soldiers, general, equipment, equipmentStars, science, talent, treasure };

double measureOf(int group);
bool isDone(const data::Secretary& target);
// The first target of a column that isn't reached yet; null when all are reached.
const data::Secretary* currentTarget(int group, int mainCityLevel, data::HintKind column);

// Leads the player to the place where the target can be reached. Returns false when there is no such place.
bool goTo(const data::Secretary& target);

}  // namespace advisor
