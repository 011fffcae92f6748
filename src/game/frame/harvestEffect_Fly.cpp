/*
 * Sends a small swarm of resource icons from a building or a screen point to the counter of that
 * resource, and floats green text over a building. `play` turns a building into a screen point,
 * `play_forBeginPosition` chooses the counter, and `create_basic` builds the flight, which calls
 * back at each arrival so that the counter can react.
 */
#include "game/frame/harvestEffect_Fly.h"

#include "core/Consts.h"
#include "core/sceneManager.h"
#include "doors/city.h"
#include "game/frame/overlay.h"
#include "host/random.h"
#include "kit/gameTools.h"
#include "kit/resourcesInterface.h"

using namespace stage;

namespace {

// Speed is in points per second, the rest in seconds. A way of 900 points would take 1.5 and is
// cut to 1.2; one of 90 would take 0.15 and is stretched to 0.3. The tenth icon starts at 1.25 and
// lands by 2.45, well within `lifetime`.
constexpr double speed = 600, shortest = 0.3, longest = 1.2, stagger = 1.0 / 8, lifetime = 6;

const char* pictureOf(int resource) {
    switch (resource) {
        case Consts::AllCurrencyType::Food:
            return "homeImage_harvest_Food.png";
        case Consts::AllCurrencyType::Gold:
            return "homeImage_harvest_Gold.png";
        case Consts::AllCurrencyType::Iron:
            return "homeImage_harvest_Iron.png";
        case Consts::AllCurrencyType::Wood:
            return "homeImage_harvest_Wood.png";
        // Any other resource number also gets the stone picture.
        default:
            return "homeImage_harvest_Stone.png";
    }
}

Vec2 middleOf(const Node& node) { return {node.width() / 2, node.height() / 2}; }

}  // namespace

NodePtr harvestEffect_Fly::create_basic(const std::string& filename, Vec2 beginPosition, Vec2 endPosition,
                                        double weight, std::function<void()> playIconFunc) {
    // The weight becomes the number of icons, between 3 and 10, with the fraction dropped: 0 gives
    // 3, 7.9 gives 7 and 500 gives 10.
    const int count = static_cast<int>(std::clamp(weight, 3.0, 10.0));
    const double time = std::clamp((endPosition - beginPosition).length() / speed, shortest, longest);
    // Calling an empty std::function throws, so a missing callback is replaced by one that does
    // nothing.
    if (!playIconFunc) playIconFunc = [] {};
    auto flight = std::make_shared<Node>();
    for (int i = 1; i <= count; ++i) {
        auto* icon = flight->make<Image>(filename);
        icon->setAnchor(0.5, 0.5);
        icon->setVisible(false);
        icon->setPosition(beginPosition + Vec2(host::random(-35, 35), host::random(-35, 35)));
        icon->setRotation(host::random(0, 359));
        icon->setScale(host::random(8, 12) * 0.1);
        icon->run(sequence({delay(i * stagger), stage::show(),
                            together({moveTo(time, endPosition), rotateBy(time, host::random(-900, 900))}),
                            stage::hide(), call(playIconFunc)}));
    }
    // The icons only hide on arrival; they are removed together with this parent node.
    flight->run(sequence({delay(lifetime), removeSelf()}));
    return flight;
}

void harvestEffect_Fly::play_forBeginPosition(int resource, Vec2 point, double weight) {
    // Decided once and captured below, so the counter that reacts is the one the icons flew to,
    // even if a window opens or closes meanwhile.
    const bool window = g_resourcesInterface->getResInterfaceShowCount() > 0;
    const auto target = window ? g_resourcesInterface->getPositionWorldSpace(resource)
                               : mainSurfacePlayer::getPositionWorldSpace(resource);
    if (!target) return;
    g_sceneManager->addNodeForSceneEffect(create_basic(pictureOf(resource), point, *target, weight, [resource, window] {
        window ? g_resourcesInterface->playHarvest(resource) : mainSurfacePlayer::playHarvest(resource);
    }));
}

void harvestEffect_Fly::play(int resource, int place, double weight) {
    // The building's middle is in its own coordinates and has to be converted to the screen's,
    // which `play_forBeginPosition` expects.
    if (const Node* building = homeMapLayer::getBuildButtonWithPlace(place))
        play_forBeginPosition(resource, building->toWorld(middleOf(*building)), weight);
}

void harvestEffect_Fly::playAirText(int place, const std::string& text) {
    constexpr double size = 30, small = 0.2, rise = 50;
    Node* building = homeMapLayer::getBuildButtonWithPlace(place);
    if (!building) return;
    const auto label = gameTools::createLabelDefaultFont(text, size);
    TextStyle style = label->style();
    style.outline = 1;
    style.outlineColor = {0, 0, 0};
    label->setStyle(style);
    label->setColor({0, 255, 0});
    label->setAnchor(0.5, 0.5);
    label->setPosition(middleOf(*building));
    label->setScale(small);
    // Grows for 0.25 s, holds for 0.25 s, then rises and fades for 1 s. As a child of the
    // building, the label is placed in the building's coordinates.
    label->run(sequence({eased(scaleTo(0.25, 1), backOut), delay(0.25),
                         together({moveBy(1, {0, rise}), eased(fadeTo(1, 0), sineIn)}), removeSelf()}));
    building->add(label);
}
