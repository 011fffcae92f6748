#include "data/activities.h"

#include "data/fields.h"

namespace data {

template Fields fieldsOf<Activity>();
template Fields fieldsOf<Growth_Number_reward>();
template Fields fieldsOf<Growth_Level_reward>();
template Fields fieldsOf<Act_newbie_sign>();
template Fields fieldsOf<Act_newbie_recharge>();
template Fields fieldsOf<Act_newbie_cost>();
template Fields fieldsOf<Fail_save_reward>();
template Fields fieldsOf<Online_Award>();
template Fields fieldsOf<Sign_Award>();
template Fields fieldsOf<Target>();

}  // namespace data
