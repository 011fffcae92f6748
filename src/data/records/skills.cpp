/*
 * Instantiates rowsOf for the skill records of combat, groups, generals, battles and soldiers, so
 * that other files can link to it.
 */
#include "data/skills.h"

#include "data/fields.h"

namespace data {

template Rows rowsOf<Combat_skill>();
template Rows rowsOf<Group_skill>();
template Rows rowsOf<General_skill_levelup>();
template Rows rowsOf<Battle_skill>();
template Rows rowsOf<Battle_skill_levelup>();
template Rows rowsOf<Active_skill_target>();
template Rows rowsOf<Soldier_skills>();

}  // namespace data
