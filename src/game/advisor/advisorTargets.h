#pragma once
#include "data/tasks.h"
#include "doors/advisor.h"

// What the adviser measures, and how he tells that a target is reached.
namespace advisor {

// The `type` of a target.
enum Condition { building = 1, soldiers, general, equipment, equipmentStars, science, talent, treasure };

double measureOf(int group);
bool isDone(const data::Secretary& target);
// The first target of a column that is not reached; nothing when all are.
const data::Secretary* currentTarget(int group, int mainCityLevel, data::HintKind column);

// Leads to where a target is reached; false where there is no such place.
bool goTo(const data::Secretary& target);

}  // namespace advisor
