#include "data/buildings.h"

#include "data/fields.h"

namespace data {

template Fields fieldsOf<Build>();
template Fields fieldsOf<Build_position>();
template Fields fieldsOf<Build_info>();
template Fields fieldsOf<Build_buff_type>();
template Fields fieldsOf<Build_skill>();
template Fields fieldsOf<Build_menu>();
template Fields fieldsOf<Build_menu_type>();
template Fields fieldsOf<Output_type>();
template Fields fieldsOf<Cost>();
template Fields fieldsOf<Embassy>();
template Fields fieldsOf<Hoard>();
template Fields fieldsOf<Library>();
template Fields fieldsOf<Mill>();
template Fields fieldsOf<Warehouse>();

}  // namespace data
