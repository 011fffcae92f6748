/*
 * Answers questions about map elements from the loaded tables in g_data and from the rows that
 * callers pass in. The three menu functions find a row by id and hand it to one shared lookup,
 * which returns a reference into the table or to a shared empty list. The other functions are
 * small calculations that change no state.
 */
#include "data/worldmap.h"

#include <cmath>

#include "data/tables.h"

namespace data {
namespace {

// Has static lifetime because menu returns it by reference.
const Ints kNone;

template <class Row, std::size_t Count>
const Ints& menu(const Row* row, const std::array<Ints Row::*, Count>& keys, int key) {
    // Keys count from 1, so key 1 reads keys[0]. The row is tested first, since an unknown id
    // gives null.
    return row && key >= 1 && key <= static_cast<int>(Count) ? row->*keys[key - 1] : kNone;
}

using E = Map_build_menu;
constexpr std::array kElementKeys{&E::build_menu_1, &E::build_menu_2, &E::build_menu_3, &E::build_menu_4,
                                  &E::build_menu_5, &E::build_menu_6, &E::build_menu_7, &E::build_menu_8,
                                  &E::build_menu_9, &E::build_menu_10};
using M = Marching_troops_menu;
constexpr std::array kMarchKeys{&M::build_menu_1, &M::build_menu_2,  &M::build_menu_3,  &M::build_menu_4,
                                &M::build_menu_5, &M::build_menu_6,  &M::build_menu_7,  &M::build_menu_8,
                                &M::build_menu_9, &M::build_menu_10, &M::build_menu_11, &M::build_menu_12,
                                &M::build_menu_13};

}  // namespace

// Castle ids are consecutive: level 3 gives 1503. The kind check rejects a level that lands on
// another element's id.
const Map_Element* castleElement(int hallLevel) {
    const Map_Element* castle = g_data->map_element.find(kFirstCastleElement + hallLevel - 1);
    return castle && castle->origin_id == m_MapOriginType::player_home ? castle : nullptr;
}

int levelPlate(const Map_Element& element, double resource) {
    const Ints bands = toIntegers(element.element_lv_show);
    // Both bounds are inclusive and the first match wins. With "0,100,7,101,500,8", 250 gives 8.
    // An incomplete last triple is ignored.
    for (std::size_t i = 0; i + 3 <= bands.size(); i += 3)
        if (bands[i] <= resource && resource <= bands[i + 1]) return bands[i + 2];
    return element.image_lv_back;
}

int footprintSide(const Map_Element& element) {
    return static_cast<int>(std::lround(std::sqrt(static_cast<double>(element.x_y.size()))));
}

Reach territory(const Map_Element& element) {
    // The origin is the footprint's highest corner, so the other tiles add to the lower side only:
    // side 2 and range 3 give 4 down, 3 up.
    return {element.range + std::max(footprintSide(element) - 1, 0), element.range};
}

int levelToBeatFirst(const Map_Element& element, const Npc& npc) {
    return element.origin_id == m_MapOriginType::monster_boss ? npc.monster_lv : npc.monster_lv - 1;
}

long long garrisonPower(const Npc& npc, long long count) {
    // Rounds up: 5 monsters at power 10 per 4 give 13, not 12.
    return npc.number > 0 ? (count * npc.recommand_power + npc.number - 1) / npc.number : 0;
}

int bossLife(const Npc& boss, long long durability) {
    // Rounds down, so a boss with 5 of 1000 left shows 0.
    return boss.life > 0 ? static_cast<int>(durability * 100 / boss.life) : 0;
}

const Ints& elementMenu(int kind, int key) { return menu(g_data->map_build_menu.find(kind), kElementKeys, key); }

const Ints& emptyTileMenu(bool allianceManager) {
    return menu(g_data->marching_troops_menu.find(1), kMarchKeys, allianceManager ? 2 : 1);
}

const Ints& marchMenu(int key) { return menu(g_data->marching_troops_menu.find(2), kMarchKeys, key); }

}  // namespace data
