/*
 * Instantiates data::fieldsOf for the records of the city, the bag, the master and the studies. A
 * new record of this kind needs its header and a line here if other files only see the template's
 * declaration; a second explicit instantiation elsewhere breaks the one-definition rule.
 */
#include "data/fields.h"
#include "state/BagMode.h"
#include "state/BuffMode.h"
#include "state/MasterMode.h"
#include "state/MillData.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerPubMode.h"
#include "state/ScienceMode.h"
#include "state/StudyMode.h"

template data::Fields data::fieldsOf<PlayerBuild>();
template data::Fields data::fieldsOf<WorkContent>();
template data::Fields data::fieldsOf<PlayerBuff>();
template data::Fields data::fieldsOf<PlayerItem>();
template data::Fields data::fieldsOf<PlayerEquipMaster>();
template data::Fields data::fieldsOf<PlayerMasterSkill>();
template data::Fields data::fieldsOf<PlayerTalent>();
template data::Fields data::fieldsOf<PlayerPub>();
template data::Fields data::fieldsOf<PlayerScience>();
template data::Fields data::fieldsOf<PlayerStudy>();
template data::Fields data::fieldsOf<PlayerMill>();
