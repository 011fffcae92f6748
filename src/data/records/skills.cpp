#include "data/skills.h"

#include "data/fields.h"

namespace data {

template Fields fieldsOf<Combat_skill>();
template Fields fieldsOf<Group_skill>();
template Fields fieldsOf<General_skill_levelup>();
template Fields fieldsOf<Battle_skill>();
template Fields fieldsOf<Battle_skill_levelup>();
template Fields fieldsOf<Active_skill_target>();
template Fields fieldsOf<Soldier_skills>();

}  // namespace data
