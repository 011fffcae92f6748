/*
 * Instantiates rowsOf for the Duel records, from map and rank to skills and buffs, so that other
 * files can link to it.
 */
#include "data/duel.h"

#include "data/fields.h"

namespace data {

template Rows rowsOf<Duel_map_para>();
template Rows rowsOf<Duel_initdata>();
template Rows rowsOf<Duel_rank>();
template Rows rowsOf<Duel_times_bonus>();
template Rows rowsOf<Duel_robot>();
template Rows rowsOf<Duel_guide>();
template Rows rowsOf<Duel_skill>();
template Rows rowsOf<Duel_buff>();

}  // namespace data
