/*
 * Keeps a list of the main windows on screen and opens such a window by its number. Windows enter
 * and leave the list through their own signals, in the order in which they appeared.
 * gotoGameFeature first removes the latest window of the wanted feature and then hands over to the
 * opener of that feature.
 */
#include "doors/guide.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "doors/activity.h"
#include "doors/alliance.h"
#include "doors/arena.h"
#include "doors/frame.h"
#include "doors/shop.h"
#include "doors/smithy.h"
#include "doors/workshop.h"
#include "kit/airBox.h"
#include "state/AllianceMode.h"

void GuideManager::registGameFeature(stage::Node& window, Feature feature) {
    const auto leave = [this, &window] {
        std::erase_if(features_, [&](const FeatureWindow& open) { return open.window == &window; });
    };
    const auto enter = [this, &window, feature, leave] {
        // Leaving first keeps one entry per window and moves a window that enters again to the
        // end, where the search for the topmost begins.
        leave();
        features_.push_back({&window, feature});
    };
    window.entered.on(enter);
    window.exited.on(leave);
    // A window that is already running has missed its entered signal, so it is added by hand.
    if (window.running()) enter();
}

void GuideManager::removeGameFeature(Feature feature) {
    // Searches from the back, so of several windows with this feature only the last one to enter
    // is removed. Its exited signal can change the list, so the iterator must not be used after
    // the removal.
    const auto top = std::ranges::find(features_.rbegin(), features_.rend(), feature, &FeatureWindow::feature);
    if (top != features_.rend()) top->window->remove();
}

void gameFeatures::gotoGameFeature(Feature feature, const Para& para) {
    g_guideManager->removeGameFeature(feature);
    switch (feature) {
        case HOME_MAP:
            return changeMapScene::changeToHome();
        case WORLD_MAP:
            return changeMapScene::changeToWorld();
        case SMITHY:
            // An unset type is 0, which is raised to page 1.
            return SmithyBaseLayer::open(SmithyBaseLayer::Page(std::max(para.type, 1)),
                                         {.id = para.val, .onPreExit = para.closeCallback});
        case SHOP:
            return ShopLayer::open(Consts::ShopType::NORMAL, ShopLayer::Tab(para.tag), para.closeCallback);
        case ALLIANCE_SHOP:
            if (!g_AllianceMode->getSelfHaveAlliance()) return toast("battleHallNoAlliance");
            return ShopLayer::open(Consts::ShopType::ALLIANCE_PLAYER);
        case ACTIVITY:
            return ActivityMainLayer::show(data::ActivityId{para.activity_id}, para.params);
        case MOFANG:
            return MillLayer::open();
        case ALLIANCE:
            return AllianceMainLayer::open();
        case TOURNAMENT:
            return FightPrepare::show();
        case DRILL_GROUND:
        case MASTER_DETAIL:
            return;  // no caller opens these features by number
    }
}
