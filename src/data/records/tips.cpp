#include "data/tips.h"

#include "data/fields.h"

namespace data {

template Fields fieldsOf<Right>();
template Fields fieldsOf<Country_recommend_tips>();
template Fields fieldsOf<Help_type>();
template Fields fieldsOf<City_tips>();
template Fields fieldsOf<Email_tips>();
template Fields fieldsOf<Loading_desc>();
template Fields fieldsOf<Title_notice>();
template Fields fieldsOf<Push_notice>();
template Fields fieldsOf<Push_notice_system>();
template Fields fieldsOf<Notification>();
template Fields fieldsOf<Powerup_Guide>();
template Fields fieldsOf<Faq_Guide>();
template Fields fieldsOf<Recommend_tips>();
template Fields fieldsOf<War_info>();

}  // namespace data
