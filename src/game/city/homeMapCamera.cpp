// The camera of the home city, and the blur around the chosen building.
#include "core/Consts.h"
#include "core/autoCallback.h"
#include "core/display.h"
#include "game/city/homeBlurLayer.h"
#include "game/city/homeMapHelper.h"
#include "game/city/homeMapLayer.h"
#include "game/city/homeMapState.h"
#include "game/city/smallBuildMenu.h"
#include "kit/gameTools.h"
#include "kit/playOn.h"
#include "stage/director.h"

namespace {

using stage::exponentialOut;

// Also handed unscaled to the blur in openBlurForBuildInterface, so a change here reaches both the
// camera and the blur.
constexpr double lift = 95;          // points; the chosen building stands that far above the middle of the screen
constexpr double selectLook = 1.2;   // zoom for the choice of what to build
constexpr int selectZoomTag = 1904;  // the running zoom of that node

homeMap::State& home() { return homeMap::state(); }

// The offset at which a point of the map stands in the middle.
Vec2 centred(Vec2 point, double zoom, double above = lift * g_display->scale) {
    // A map point is seen at offset + point * zoom, and this solves that for the offset. In a view
    // of 1000 x 600 at zoom 1, with 95 above, the point (1100, 900) gives (-600, -505), and the
    // point then stands at (500, 395), 95 over the middle.
    const Size view = home().view->size();
    return {view.width / 2 - point.x * zoom, view.height / 2 + above - point.y * zoom};
}

// Passes the centred offset through the view's limits, so a point near an edge may end up off the
// middle. The choice of what to build uses centred() directly for that reason.
Vec2 target(Vec2 point) {
    const double zoom = home().view->zoom();
    return home().view->limited(centred(point, zoom), zoom);
}

// The time grows with the distance but stays within the two bounds. With 0.0018 between 0.5 and
// 0.85, a way of 100 points takes 0.5 s, 400 points take 0.72 s and 1000 points take 0.85 s.
double timeTo(Vec2 offset, double secondsAPoint, double least, double most) {
    return std::clamp((offset - home().view->offset()).length() * secondsAPoint, least, most);
}

// Stops the tagged actions first, since a zoom still waiting from an earlier guided move would
// otherwise start in the middle of this one. A null ease leaves the scaling without easing.
void moveCamera(Vec2 offset, double selectZoom, double seconds, stage::Ease ease = exponentialOut) {
    home().view->stopTagged(homeMap::zoomTag);
    home().view->moveTo(offset, seconds, ease);
    home().selectZoom->stopTagged(selectZoomTag);
    const auto zoom = stage::scaleTo(seconds, selectZoom);
    home().selectZoom->run(ease ? stage::eased(zoom, ease) : zoom, selectZoomTag);
}

// Brings selectZoom back to 1 and forgets the offset kept for the choice of what to build, so a
// later moveToOriginForBuildSelect can't pull the camera away from here.
void guide(Vec2 point) {
    const Vec2 offset = target(point);
    moveCamera(offset, 1, timeTo(offset, 0.0018, 0.5, 0.85));
    home().beforeSelect.reset();
}

void clearView() {
    homeMapLayer::removeHand();
    homeMapLayer::closeSmallBuildMenu();
}

}  // namespace

// ---- guided moves

void homeMapLayer::jumpToCenterWithPositionForGuide(Vec2 point) {
    // Without a city the node pointers in the state are null, so nothing below this line may run.
    if (!home().root) return;
    clearView();
    home().view->stopTagged(homeMap::zoomTag);
    home().view->setOffset(target(point));
    home().selectZoom->stopTagged(selectZoomTag);
    home().selectZoom->setScale(1);
    home().beforeSelect.reset();
}

void homeMapLayer::moveToCenterWithPositionForGuide(Vec2 point) {
    if (!home().root) return;
    clearView();
    guide(point);
}

void homeMapLayer::moveToCenterForGuide(int place) {
    clearView();
    if (const Node* widget = homeMap::widget(place)) guide(widget->position());
}

void homeMapLayer::moveToCenterAndScaleToConstForGuide(int place) {
    clearView();
    const Node* widget = homeMap::widget(place);
    if (!widget) return;
    stage::MapView& view = *home().view;
    const Vec2 point = widget->position();
    const double zoom = view.zoom();
    // At zoom 1 or nearer there is nothing to enlarge, and the plain guided move is enough.
    if (zoom >= 1) return guide(point);

    const Vec2 offset = target(point);
    const double seconds = timeTo(offset, 0.0008, 0.14, 0.34);
    moveCamera(offset, 1, seconds, nullptr);
    // The fixed point of the zoom is where the place stands on the screen after the move, so the
    // place stays there while the map grows. From zoom 0.75 the second argument is 0.225.
    const auto nearer = [&view, zoom, place = offset + point * zoom] { view.zoomTo(1, (1 - zoom) * 0.9, place); };
    // Must follow moveCamera, which stops whatever runs under this tag. The delay equals the time
    // of the move, so the zoom starts from the final offset.
    view.run(stage::sequence({stage::delay(seconds), stage::call(nearer)}), homeMap::zoomTag);
    home().beforeSelect.reset();
}

// Points the finger where a tap is still needed: at an empty place, or at a building whose bubble
// the tap would fire. Otherwise the menu opens at once. The finger comes after the camera call,
// because that call removes any finger.
void homeMapLayer::moveToCenterAndOpenInterfaceForGuide(int place) {
    if (!getEntry(place)) {
        moveToCenterForGuide(place);
        return createHand(place);
    }
    moveToCenterAndScaleToConstForGuide(place);
    homeMapHelper::getBuildingFullAir(place) ? createHand(place) : openSmallBuildMenu(place);
}

void homeMapLayer::createHand(int place) {
    using namespace stage;
    constexpr double beat = 0.6;
    constexpr Vec2 way{30, -25};
    removeHand();
    const Node* widget = homeMap::widget(place);
    if (!widget) return;
    auto hand = std::make_shared<Image>("homeImage_guide_finger.png");
    hand->setTag(homeMap::handTag);
    hand->setAnchor(0.17, 0.97);  // the tip of the finger
    hand->setPosition(widget->position());
    // Both halves last 0.6 s and their movements cancel out, so the finger doesn't drift however
    // long it runs.
    hand->run(forEver(sequence({together({moveBy(beat, way), scaleTo(beat, 1.15)}),
                                together({moveBy(beat, way * -1), scaleTo(beat, 0.95)})})));
    home().menus->add(std::move(hand), 1);
    // Replaces the whole errand, so a button wanted earlier is forgotten. It comes last because
    // removeHand above empties the errand.
    home().errand = {place};
}

void homeMapLayer::removeHand() {
    home().errand = {};
    if (Node* hand = home().menus ? home().menus->child(homeMap::handTag) : nullptr) hand->remove();
}

// ---- around the choice of what to build

void homeMapLayer::moveToCenterForBuildSelect(int place) {
    const Node* widget = homeMap::widget(place);
    if (!widget) return;
    const stage::MapView& view = *home().view;
    // The two zooms multiply, so this factor brings the product to 1.2: it is 1.6 at zoom 0.75,
    // and 0.75 at zoom 1.6. selectZoom scales about the middle of the screen and so enlarges the
    // lift as well, which is why the lift is divided by the same factor below.
    const double nearer = selectLook / view.zoom();
    // The camera may leave the map, so that a place at the edge comes to the middle, too.
    const Vec2 offset = centred(widget->position(), view.zoom(), lift * g_display->scale / nearer);
    const double seconds = timeTo(offset, 0.0018, 0.5, 0.9);
    // The view may still be beyond the edge, on its way back from the last choice.
    home().beforeSelect = {view.limited(view.offset(), view.zoom()), seconds};
    moveCamera(offset, nearer, seconds);
}

void homeMapLayer::moveToOriginForBuildSelect() {
    // Taking the value out makes a second call do nothing. fadeTime reads the same value, so a
    // blur that is to fade has to be closed before this call.
    const auto before = std::exchange(home().beforeSelect, std::nullopt);
    if (before) moveCamera(before->offset, 1, before->seconds);
}

// ---- to the world and back

void homeMapLayer::playGoWorld() {}

void homeMapLayer::playFromWorldComeBack() {
    if (!home().root) return;
    // A sheet of its own, so this scaling and the one on selectZoom don't overwrite each other.
    home().arrivalZoom->setScale(0.7);
    home().arrivalZoom->run(stage::scaleTo(0.5, 1));
}

void homeMapLayer::playGuide_1(std::function<void()> endCallback) {
    const auto wall = home().root ? g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::rampart) : nullptr;
    if (!wall) {
        // The callback runs even if there is no city or no rampart, so whoever waits for the end
        // isn't left hanging.
        if (endCallback) endCallback();
        return;
    }
    moveToCenterForGuide(wall->position);
    const auto story = gameTools::LoadVelaAni("anim_cg_WJXL");
    story->setTag(homeMap::storyTag);
    story->setPosition(2050, 405);
    home().effects->add(story, 0);
    playAndGo(*story, "dz", std::move(endCallback));
}

// ---- the blur

void homeMap::showCity(bool drawn) {
    for (Node* part : {home().land, home().soldiers, home().effects, home().bars})
        if (part) part->setDrawn(drawn);
}

void homeMap::drawCity(stage::Canvas& canvas) {
    // The land speaks for all four sheets, since showCity switches them together. They are drawn
    // for this one pass even if they are hidden on the screen, and then get their old setting
    // back.
    const bool drawn = home().land->drawn();
    Node* sharp[] = {home().menus, home().tips, home().blur};
    showCity(true);
    for (Node* part : sharp) part->setDrawn(false);
    // Drawing starts below arrivalZoom, so its transform has to be handed in.
    stage::drawTree(*home().selectZoom, canvas, home().arrivalZoom->worldTransform());
    for (Node* part : sharp) part->setDrawn(true);
    showCity(drawn);
}

void homeMapLayer::openBlurForSmallMenu() {
    if (!home().blur) return;
    home().blur->open_blur_for_smallMenu();
    updateShowScreenGaussianBlur();
}

void homeMapLayer::closeBlurForSmallMenu() {
    if (home().blur) home().blur->close_blur_for_smallMenu();
}

void homeMapLayer::updateShowScreenGaussianBlur() {
    // Called at each change of the view, too. The scale is the product of both zooms, and the menu
    // is null when none is open.
    if (home().blur)
        home().blur->update_blur_position(getSmallBuildMenu(), home().view->zoom() * home().selectZoom->scaleX());
}

namespace {
// Zero means no fade. The time is that of the camera's way to the chosen place, which
// moveToCenterForBuildSelect must have stored before.
double fadeTime(bool direct) { return direct || !home().beforeSelect ? 0 : home().beforeSelect->seconds; }
}  // namespace

void homeMapLayer::openBlurForBuildInterface(bool direct) {
    if (home().blur) home().blur->open_blur_for_buildInterface(fadeTime(direct), lift, selectLook);
}

void homeMapLayer::closeBlurForBuildInterface(bool direct) {
    if (home().blur) home().blur->close_blur_for_buildInterface(fadeTime(direct));
}
