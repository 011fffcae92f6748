/*
 * Opens the lord's window, the dialogs for picture, name and details, and the talents. Callbacks
 * are empty, as the dialogs are looked at and not completed.
 */
#include "doors/lord.h"
#include "game/lord/MasterEquipView.h"
#include "game/lord/MasterTalentUpgrade.h"
#include "game/lord/lordDialogs.h"
#include "tests/pictures/gallery.h"

namespace lord_pictures {

SCREEN(lord) {
    MasterView::createLayer();
    play.wait(1);
}

SCREEN(lord_avatar) {
    MasterCHeadView::createLayer([] {});
    play.wait(1);
}

SCREEN(lord_name) {
    MasterCNameView::createLayer([] {});
    play.wait(0.5);
}

SCREEN(lord_details) {
    MasterInfoView::createLayer();
    play.wait(0.5);
}

SCREEN(lord_treasure) {
    MasterView::createLayer();
    play.wait(0.5).tap("place_1").wait(1);
}

SCREEN(lord_talents) {
    MasterTalentView::createLayer();
    play.wait(1);
}

SCREEN(lord_talent_to_learn) {
    // Resets the talents first, so that talent 1 is seen as not yet learnt. lord_talent_locked
    // does the same with talent 2, and lord_talent opens talent 2 without a reset for comparison.
    g_vhHttp->ask("Player/talentReset");
    openWindow<MasterTalentUpgrade>(1, [] {});
    play.wait(0.5);
}

SCREEN(lord_talent_locked) {
    g_vhHttp->ask("Player/talentReset");
    openWindow<MasterTalentUpgrade>(2, [] {});
    play.wait(0.5);
}

SCREEN(lord_talent) {
    openWindow<MasterTalentUpgrade>(2, [] {});
    play.wait(0.5);
}

}  // namespace lord_pictures
