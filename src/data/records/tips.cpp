/*
 * Instantiates rowsOf for the records of tips, notices and guides, along with Right and War_info.
 * Each type must be complete at its line, hence the include of the header that defines them.
 */
#include "data/tips.h"

#include "data/fields.h"

namespace data {

template Rows rowsOf<Right>();
template Rows rowsOf<Country_recommend_tips>();
template Rows rowsOf<Help_type>();
template Rows rowsOf<City_tips>();
template Rows rowsOf<Email_tips>();
template Rows rowsOf<Loading_desc>();
template Rows rowsOf<Title_notice>();
template Rows rowsOf<Push_notice>();
template Rows rowsOf<Push_notice_system>();
template Rows rowsOf<Notification>();
template Rows rowsOf<Powerup_Guide>();
template Rows rowsOf<Faq_Guide>();
template Rows rowsOf<Recommend_tips>();
template Rows rowsOf<War_info>();

}  // namespace data
