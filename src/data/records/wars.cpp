/*
 * Instantiates rowsOf for the map configurations and for the Country and King records. An explicit
 * instantiation may appear only once in the program, so none of these lines may be repeated in
 * another source file.
 */
#include "data/wars.h"

#include "data/fields.h"

namespace data {

template Rows rowsOf<Cross_map_config>();
template Rows rowsOf<City_battle_map_config>();
template Rows rowsOf<Warfare_service_config>();
template Rows rowsOf<Country_science>();
template Rows rowsOf<Country_science_exp>();
template Rows rowsOf<Country_basic_setting>();
template Rows rowsOf<Country_battle_drop>();
template Rows rowsOf<Country_battle_title>();
template Rows rowsOf<Country_city_map>();
template Rows rowsOf<Country_camp_list>();
template Rows rowsOf<King_rank_reward>();
template Rows rowsOf<King_appoint>();
template Rows rowsOf<King_gift>();

}  // namespace data
