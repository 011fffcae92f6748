/*
 * Instantiates rowsOf for Activity, Target and the reward, award and Act_newbie records, so that
 * other source files can link to these functions.
 */
#include "data/activities.h"

#include "data/fields.h"

namespace data {

template Rows rowsOf<Activity>();
template Rows rowsOf<Growth_Number_reward>();
template Rows rowsOf<Growth_Level_reward>();
template Rows rowsOf<Act_newbie_sign>();
template Rows rowsOf<Act_newbie_recharge>();
template Rows rowsOf<Act_newbie_cost>();
template Rows rowsOf<Fail_save_reward>();
template Rows rowsOf<Online_Award>();
template Rows rowsOf<Sign_Award>();
template Rows rowsOf<Target>();

}  // namespace data
