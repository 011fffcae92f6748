/*
 * Darkens the screen around a target, points a hand at it and lets touches through there alone. A
 * base overlay works out each frame whether its target can be seen, and two subclasses supply the
 * target's place: a node or a tile of the world map. The result is kept as a `Sight`, which the
 * manager polls to find out whether a step is stuck. Showing an overlay clears the one before it,
 * so a step has the mask root to itself.
 */
#include "game/guide/guideNodes.h"

#include "core/display.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "doors/world.h"
#include "game/guide/guideDrawMask.h"
#include "game/guide/guideEventMask.h"
#include "kit/gameTools.h"
#include "kit/ui.h"
#include "stage/director.h"
#include "stage/stillFingers.h"

namespace guideNodes {
namespace {

using stage::Rect;

Vec2 middleOf(const Rect& box) { return {box.x + box.width / 2, box.y + box.height / 2}; }

// Negative amounts shrink the box: 10 wide with `x` = -1 becomes 8 wide around the same middle.
Rect grown(const Rect& box, double x, double y) {
    return {box.x - x, box.y - y, box.width + 2 * x, box.height + 2 * y};
}

// The window or dialog that a node belongs to; null for the maps and the frame around them.
const Node* windowOf(const Node* node) {
    // Climbs until the parent is one of the two roots, so the result is the outermost node of a
    // window and can be compared by address.
    for (; node; node = node->parent())
        for (const auto root : {SceneManager::ui, SceneManager::msgBox})
            if (node->parent() == g_sceneManager->root(root)) return node;
    return nullptr;
}

// The middle decides: a control that is half outside the screen still counts, but one with a
// hidden ancestor doesn't.
bool isOnScreen(const Node& target) {
    for (const Node* node = &target; node; node = node->parent())
        if (!node->visible()) return false;
    return target.running() && Rect{0, 0, g_display->width, g_display->height}.contains(middleOf(target.worldBox()));
}

NodePtr createGuideHandEffect(double angle) {
    using namespace stage;
    auto hand = std::make_shared<Node>();
    hand->setName("guide_hand");
    hand->setRotation(angle);
    auto* finger = hand->make<Image>("homeImage_guide_finger.png");
    finger->setAnchor(0.17, 0.97);  // the fingertip
    // The second move undoes the first, so the finger doesn't drift however long the loop runs.
    finger->run(forEver(sequence({together({moveBy(0.6, {30, -25}), scaleTo(0.6, 1.15)}),
                                  together({moveBy(0.6, {-30, 25}), scaleTo(0.6, 0.95)})})));
    return hand;
}

// Keeps veil, ring, mask and hand on a target that may move, be covered or vanish. Subclasses tell
// where the target is and how to open the veil; each frame their `follow` ends in `pointAt` or
// `pointNowhere`, which set the sight.
class Overlay : public Node {
public:
    explicit Overlay(const Look& look) : veil_(make<GuideVeil>(look.hideVeil)) {
        setSize(g_display->size);
        const auto ring = gameTools::LoadVelaAni("Effect_XinShouDianJiTiShi");
        ring_ = add(ring);
        ring->play("Animation1", stage::Armature::looped);
        mask_ = make<GuideEventMask>();
        mask_->clickCallback = look.click;
        mask_->madCallback = look.mad;
        mask_->hitCallback = [this] { countTry(); };
        if (look.flashes) mask_->failedCallback = [this] { veil_->kel_palyTips(); };
        hand_ = add(createGuideHandEffect(look.handAngle));
        eachFrame([this](double) { follow(); });
    }

    // Four counted tries on a visible target that haven't ended the step make it lost, so the
    // manager begins recovery. A covered target stays covered whatever the count.
    Sight sight() const {
        constexpr int mostTries = 4;
        return sight_ == Sight::shown && tries_ >= mostTries ? Sight::lost : sight_;
    }

protected:
    virtual void follow() = 0;
    virtual std::optional<Rect> target() const = 0;  // its place on the screen; empty while it can't be pointed at
    virtual void openVeil(const Rect& target) = 0;

    // `own` is the window that holds the target, or null.
    void pointAt(const Rect& target, const Node* own) {
        // The mask lies over the target and would itself be hit, so it steps aside for the hit
        // test and comes back right after.
        mask_->setTouchable(false);
        const Node* top = windowOf(stage::director().hit(middleOf(target)));
        mask_->setTouchable(true);
        // A hit outside any window gives null and counts as shown. A dialog over a map target, or
        // over a target in another window, makes it covered.
        setSight(top && top != own ? Sight::covered : Sight::shown);
        mask_->passRect = target;
        place(target);
    }

    // Without a hole in it the veil darkens the whole screen, unless the target is only covered.
    void pointNowhere(Sight sight) {
        setSight(sight);
        veil_->showCircle({}, 0);
        // Without a rectangle the mask blocks every touch, including those where the target was a
        // frame ago.
        mask_->passRect.reset();
    }

    GuideVeil* veil_;
    GuideEventMask* mask_;

private:
    // The map may move between the overlay's last update and the drawing of the frame.
    void draw(stage::Canvas&) override {
        // This moves only the picture. The sight and the mask's rectangle stay as the last
        // `follow` left them.
        if (const auto box = target()) place(*box);
    }

    void place(const Rect& target) {
        openVeil(target);
        for (Node* part : {ring_, hand_}) part->setPosition(middleOf(target));
    }

    // Runs once at once, so the parts don't wait for the first frame update to get a place.
    void onEnter() override { follow(); }
    void onExit() override { still_.reset(); }

    void setSight(Sight sight) {
        sight_ = sight;
        for (Node* part : {ring_, hand_}) part->setVisible(sight == Sight::shown);
        // With the target covered, veil and mask go too, so the player can use and close the
        // window on top. When it is lost they stay, and the screen is blocked.
        for (Node* part : std::initializer_list<Node*>{veil_, mask_}) part->setVisible(sight != Sight::covered);
        if (sight == Sight::covered)
            still_.reset();
        else if (!still_)
            still_.emplace();
    }

    // Several quick taps on a button that is still moving count as one try.
    void countTry() {
        // The empty timer serves as a clock: taps at 0, 0.3 and 1.1 seconds count as two tries.
        if (isRunning(pause_)) return;
        ++tries_;
        pause_ = later(1, [] {});
    }

    Node *ring_, *hand_;
    std::optional<stage::StillFingers> still_;
    Sight sight_ = Sight::lost;
    int tries_ = 0, pause_ = 0;
};

// Follows a node that it doesn't own; the weak pointer lets the node be destroyed while the
// overlay is up.
class NodeOverlay : public Overlay {
public:
    NodeOverlay(Node& target, const Look& look)
        : Overlay(look), target_(target.weak_from_this()), twin_(look.twin), square_(look.maskType == rect) {}

private:
    void follow() override {
        const auto box = target();
        // While the map changes the target is only out of sight for a moment, so this reports it
        // as covered and not as lost, which would count towards a recovery.
        if (!box) return pointNowhere(changeMapScene::isChanging() ? Sight::covered : Sight::lost);
        pointAt(*box, windowOf(target_.lock().get()));
        // The twin is asked for anew each frame, since it may appear or vanish while the step
        // shows.
        const Node* twin = twin_ ? twin_() : nullptr;
        mask_->twinRect = twin ? std::optional(twin->worldBox()) : std::nullopt;
    }

    std::optional<Rect> target() const override {
        const NodePtr target = target_.lock();
        if (!target || !isOnScreen(*target) || changeMapScene::isChanging()) return {};
        const Rect box = target->worldBox();
        // Takes a unit off each side, but only where at least 1 is left: 3 becomes 1, while 2
        // stays 2.
        return grown(box, box.width >= 3 ? -1 : 0, box.height >= 3 ? -1 : 0);
    }

    void openVeil(const Rect& target) override {
        if (square_)
            veil_->showRect(grown(target, 12, 12));
        else
            veil_->showCircle(middleOf(target), (target.width + target.height) * 0.55);
    }

    std::weak_ptr<Node> target_;
    std::function<Node*()> twin_;
    bool square_;
};

class TileOverlay : public Overlay {
public:
    TileOverlay(Tile tile, const Look& look) : Overlay(look), tile_(tile) {}

private:
    void follow() override {
        // Leaving the world map during the step brings the player back. The check for a running
        // change has to follow, because this call may have started one.
        if (changeMapScene::getCurrentMapStatus() != m_MapEnum::world)
            changeMapScene::gotoWorld_BigTileIndex(tile_.x, tile_.y);
        if (changeMapScene::isChanging() || !worldMap().shown()) return pointNowhere(Sight::lost);
        // Scrolls to the tile once, on the first frame with the map ready; repeating it would hold
        // the map there. `follow` then tracks the tile wherever the map moves.
        if (!std::exchange(scrolled_, true)) worldMap().changeBigTileIndex_Manual(tile_, true);
        // The value is there, because `target` comes back empty only under the conditions ruled
        // out above.
        pointAt(*target(), nullptr);
    }

    std::optional<Rect> target() const override {
        if (changeMapScene::isChanging() || !worldMap().shown()) return {};
        const BuildServerData* build = worldMap().getBuildServerData_originBigTileIndex(tile_);
        // With a known building the hand points at the building's centre, otherwise at the tile's
        // own.
        const data::Map_Element* row = build ? g_data->map_element.find(build->map_element_id) : nullptr;
        const MapGrid& grid = worldMap().grid;
        const Vec2 middle = worldMap().position_2_worldPosition(
            row ? grid.bigTileIndex_2_buildCenterPosition(tile_, *row) : grid.bigTileIndex_2_positionCenter(tile_));
        // Growing a point gives a box of 256 by 128, whatever the building's size; the veil's
        // circle then has a radius of 192.
        return grown({middle.x, middle.y, 0, 0}, 128, 64);
    }

    void openVeil(const Rect& target) override {
        veil_->showCircle(middleOf(target), (target.width + target.height) / 2);
    }

    Tile tile_;
    bool scrolled_ = false;
};

void show(NodePtr overlay) {
    guideNodes_clear();
    g_sceneManager->addNodeForGuideMask(std::move(overlay));
}

}  // namespace

void guideNodes_create_with_needClickNode(Node& target, Look look) {
    show(std::make_shared<NodeOverlay>(target, look));
}

void guideNodes_create_with_bigTileIndex(Tile tile, Look look) {
    // The mask's click callback replaces the normal action, so the tile has to be opened here
    // before the step's own callback runs. The old callback is captured before `look.click` is
    // overwritten.
    look.click = [tile, then = look.click] {
        worldMap().onClickBigTileIndex(tile);
        if (then) then();
    };
    show(std::make_shared<TileOverlay>(tile, look));
}

void guideNodes_clear() { g_sceneManager->clearAllNodeForGuideMask(); }

bool isInWindow(const Node& control) { return windowOf(&control) != nullptr; }

// Compares windows, not nodes, so a hit on another part of the same window is enough. For a
// control on the map both sides are null when no window lies over it.
bool isInReach(const Node& control) {
    return isOnScreen(control) && windowOf(stage::director().hit(middleOf(control.worldBox()))) == windowOf(&control);
}

Sight sight() {
    const Node* root = g_sceneManager->root(SceneManager::guideMask);
    if (!root || root->children().empty()) return Sight::none;
    // The last child is the one on top; a node there that isn't an overlay counts as no sight.
    const auto* overlay = dynamic_cast<const Overlay*>(root->children().back().get());
    return overlay ? overlay->sight() : Sight::none;
}

}  // namespace guideNodes
