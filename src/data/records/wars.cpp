#include "data/wars.h"

#include "data/fields.h"

namespace data {

template Fields fieldsOf<Cross_map_config>();
template Fields fieldsOf<City_battle_map_config>();
template Fields fieldsOf<Warfare_service_config>();
template Fields fieldsOf<Country_science>();
template Fields fieldsOf<Country_science_exp>();
template Fields fieldsOf<Country_basic_setting>();
template Fields fieldsOf<Country_battle_drop>();
template Fields fieldsOf<Country_battle_title>();
template Fields fieldsOf<Country_city_map>();
template Fields fieldsOf<Country_camp_list>();
template Fields fieldsOf<King_rank_reward>();
template Fields fieldsOf<King_appoint>();
template Fields fieldsOf<King_gift>();

}  // namespace data
