/*
 * Gives parts of the map frame their layout, their reaction to resource windows and their test for
 * the current map, and adds looped animations to controls.
 */
#include "kit/OverlayPart.h"

#include <algorithm>

#include "kit/resourcesInterface.h"
#include "stage/window.h"
#include "state/map/mapStatus.h"

OverlayNode::OverlayNode(std::string_view layout, gameTools::Place place) {
    setSize(stage::designSize);
    layout_ = add(gameTools::LoadVelaUI(layout, place));
}

void OverlayNode::hideUnderWindows(Node& watched) {
    const auto show = [watched = &watched](int strips) { watched->setVisible(strips == 0); };
    // The signal reports later changes only, so the present count is applied by hand first. The
    // node shows only at a count of 0.
    show(g_resourcesInterface->getResInterfaceShowCount());
    g_resourcesInterface->countChanged.on(life(), show);
}

bool OverlayNode::mapIs(std::initializer_list<int> maps) {
    return std::ranges::find(maps, changeMapScene::getCurrentMapStatus()) != maps.end();
}

stage::Armature* lightUp(Node& control, std::string_view animation, std::string_view clip) {
    const auto light = gameTools::LoadVelaAni(animation);
    light->setPosition(control.width() / 2, control.height() / 2);
    light->play(clip, stage::Armature::looped);
    return control.add(light);
}
