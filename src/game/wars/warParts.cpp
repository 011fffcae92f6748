/*
 * Lookups that turn the ids of camps, cities and items into texts and pictures, each with its own
 * answer to an unknown id.
 */
#include "game/wars/warParts.h"

#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "kit/airBox.h"
#include "state/PlayerMode.h"

namespace wars {

int ownCamp() {
    const auto player = g_PlayerMode->GetData();
    return player ? player->camp_id : 0;
}

std::string campName(int camp) {
    // Camps 1 to 3 have names of their own; 0 and anything else get the text for belonging to
    // nobody.
    return camp >= 1 && camp <= camps ? g_tr("city_battle_camp" + std::to_string(camp))
                                      : g_tr("city_battle_city_nobelong");
}

void showCampFlag(Image& image, int camp) {
    const data::Country_camp_list* row = g_data->country_camp_list.find(camp);
    // Set both ways, so a reused picture reappears for a valid camp.
    image.setVisible(row != nullptr);
    if (row) image.setPath(resManager::getResPath(row->camp_pic));
}

std::string cityName(int cityId) {
    const data::Country_city_map* city = g_data->country_city_map.find(cityId);
    return city ? g_tr(city->ctiy_name) : "";
}

void showItemIcon(Image& image, int itemId) {
    // Unlike a camp's flag, the picture isn't hidden for an unknown item but stays as it was.
    if (const data::Item* item = g_data->item.find(itemId)) image.setPath(resManager::getResPath(item->res_icon));
}

std::string signUpIs(bool over) {
    return g_tr("city_battle_sign") + g_tr(over ? "zhuanpanOver" : "city_battle_sign_noopen");
}

}  // namespace wars
