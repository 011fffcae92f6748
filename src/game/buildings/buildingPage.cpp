/*
 * Fills the labels and the picture that the information window and the upgrade window have in
 * common; text and picture are separate, so the upgrade window can show the present text with the
 * next level's picture.
 */
#include "game/buildings/buildingPage.h"

#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"

void buildingPage::showText(const BaseLayer& window, const data::Build& row) {
    for (const char* label : {"title", "name"}) window.ui<Label>(label).setText(g_tr(row.build_name));
    window.ui<Label>("description").setText(g_tr(row.description));
}

void buildingPage::showPicture(const BaseLayer& window, const data::Build& row) {
    window.ui<Image>("picture").setPath(resManager::getResPath(row.img));
}

void buildingPage::showLevel(const BaseLayer& window, int level) {
    window.ui<Label>("level").setText("Lv." + std::to_string(level));
}
