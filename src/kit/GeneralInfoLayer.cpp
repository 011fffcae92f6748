/*
 * Fills the "Pub_general_info" window from one row of the general table, once, while it is being
 * built.
 */
#include "kit/GeneralInfoLayer.h"

#include <stdexcept>

#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"

GeneralInfoLayer::GeneralInfoLayer(int generalConfigId) {
    constexpr int ground = 1005000, frame = 1005100;  // plus the quality
    const data::General* general = g_data->general.find(generalConfigId);
    // Everything below reads the row, so an unknown id ends construction before a layout is
    // loaded.
    if (!general) throw std::invalid_argument("no general " + std::to_string(generalConfigId));
    loadUI("Pub_general_info");
    closeOn("btn_close");
    setText("name", g_tr(general->general_name));
    // The quality is added to the base number: quality 4 takes sprite 1005004 here and 1005104 for
    // pic_0.
    ui<Image>("pic_1").setPath(resManager::getResPath(ground + general->general_quality));
    ui<Image>("pic").setPath(resManager::getResPath(general->general_big_icon));
    ui<Image>("pic_0").setPath(resManager::getResPath(frame + general->general_quality));
    // The order must match the layout's lines prop_1 to prop_5, because the loop pairs them by
    // position alone.
    const int values[] = {general->general_force, general->general_intelligence, general->general_political,
                          general->general_governing, general->general_charm};
    int line = 0;
    for (const int value : values)
        ui("prop_" + std::to_string(++line)).get<Label>("value").setText(std::to_string(value));
    setText("Text_22", g_tr(general->description));
}
