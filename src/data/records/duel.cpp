#include "data/duel.h"

#include "data/fields.h"

namespace data {

template Fields fieldsOf<Duel_map_para>();
template Fields fieldsOf<Duel_initdata>();
template Fields fieldsOf<Duel_rank>();
template Fields fieldsOf<Duel_times_bonus>();
template Fields fieldsOf<Duel_robot>();
template Fields fieldsOf<Duel_guide>();
template Fields fieldsOf<Duel_skill>();
template Fields fieldsOf<Duel_buff>();

}  // namespace data
