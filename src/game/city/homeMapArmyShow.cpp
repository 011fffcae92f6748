/*
 * Shows the player's army as figures on the drill ground and lets new soldiers walk there from the
 * camps. pushArmy() puts a soldier in a queue, from which a timer sends them out one after
 * another. When one has arrived, reviewShowWithServerData() compares every slot with the army and
 * fades in only the differences. `Soldiers::shown` links these free functions to the layer on
 * show; while it is null they do nothing.
 */
#include "game/city/homeMapArmyShow.h"

#include <algorithm>
#include <deque>

#include "core/Consts.h"
#include "data/settings.h"
#include "game/city/homeMapLayer.h"
#include "kit/gameTools.h"
#include "state/ArmyMode.h"

namespace {

struct Kind {
    int type;  // m_SoldierOriginType
    const char *slot, *name;
};
// `slot` is completed with a number from 1 to 6 to find a node, such as "infantry_1". `name` goes
// into picture names, where vehicles are called "car".
constexpr Kind kinds[] = {
    {m_SoldierOriginType::infantry, "infantry_", "infantry"},
    {m_SoldierOriginType::cavalry, "cavalry_", "cavalry"},
    {m_SoldierOriginType::archer, "archer_", "archer"},
    {m_SoldierOriginType::vehicles, "vehicles_", "car"},
};
constexpr int slots = 6;
constexpr double fade = 0.4;

// The picture of a soldier on the drill ground. The node's tag is the pose, 1 to 3, or 0 while it fades out.
std::string figure(const Kind& kind, int pose) {
    return "homeImage_" + std::string(kind.name) + "_pose_" + std::to_string(pose) + ".png";
}

// Brings a slot to the given pose, where 0 means empty. The slot may hold nothing but the figure,
// as its first child is taken for it.
void showFigure(Node& slot, const Kind& kind, int pose) {
    using namespace stage;
    Node* old = slot.children().empty() ? nullptr : slot.children().front().get();
    if (!old) {
        if (!pose) return;
        auto* image = slot.make<Image>(figure(kind, pose));
        image->setAnchor(0.5, 0.5);
        image->setOpacity(0);
        image->setTag(pose);
        image->run(fadeIn(fade));
        return;
    }
    if (old->tag() == pose) return;
    // The tag names the target from the start of the fade, so another review in the meantime finds
    // it equal and doesn't restart the fade.
    old->setTag(pose);
    // Also cancels a removal under way. Without this, a figure that is wanted again while fading
    // out would still vanish.
    old->stopAll();
    if (!pose) return void(old->run(sequence({fadeOut(fade), removeSelf()})));
    // The picture is swapped between the two fades, while the figure can't be seen.
    const auto change = [picture = figure(kind, pose)](Node& node) { dynamic_cast<Image&>(node).setPath(picture); };
    old->run(sequence({fadeOut(fade), callWith(change), fadeIn(fade)}));
}

// The part of the city's ground where soldiers from the camps walk to the drill ground.
constexpr stage::Rect road{1858, 157, 400, 595};

class Soldiers : public Node {
public:
    Soldiers() {
        road_ = make<stage::Panel>();
        road_->setPosition(road.x, road.y);
        road_->setSize({road.width, road.height});
        road_->setClipping(true);
        road_->setTouchable(false);
    }
    ~Soldiers() override { forget(); }

    // Keeps pointers into the static table `kinds`, so a passed row must live as long as that.
    void push(const Kind& kind) { waiting_.push_back(&kind); }
    static Soldiers* shown;

private:
    void onEnter() override {
        every(0.5, [this] { next(); });
    }
    void onCleanup() override { forget(); }
    // Called at cleanup and again on destruction. The comparison keeps an old layer from
    // unregistering a newer one that has already taken its place.
    void forget() {
        if (shown == this) shown = nullptr;
    }

    void next() {
        // One soldier at a time may be in the first part of the walk, so a group leaves as a
        // column and not as a heap.
        if (starting_ || waiting_.empty()) return;
        const Kind& kind = *waiting_.front();
        waiting_.pop_front();
        walk(kind);
    }

    void walk(const Kind& kind) {
        using namespace stage;
        // The 7 seconds split into about 3.0 alone, 2.46 in which the next may start, and 1.54 of
        // fading, so the fade ends with the walk.
        constexpr double seconds = 7, alone = seconds * 0.78 * 0.55, together_ = seconds * 0.78 * 0.45;
        const std::string frames = "city_" + std::string(kind.name) + "_walk_";
        auto* soldier = road_->make<Image>(frames + "1.png");
        soldier->setAnchor(0.5, 0.5);
        // City coordinates less the panel's corner. The right edge of the picture starts 8 points
        // left of the panel, where clipping hides it, so the soldier walks into view.
        soldier->setPosition(1850 - soldier->width() / 2 - road.x, 542 + soldier->height() / 2 - road.y);
        soldier->run(forEver(animate(gameTools::LoadFPSAni(frames))));
        soldier->run(moveTo(seconds, {2200 - road.x, 332 - road.y}));
        starting_ = true;
        // Runs beside the endless frames and the movement. Removing the node at the end stops
        // those too.
        soldier->run(
            sequence({delay(alone), call([this] { starting_ = false; }), delay(together_), fadeOut(seconds * 0.22),
                      call(homeMapArmyShow::reviewShowWithServerData), removeSelf()}));
    }

    stage::Panel* road_;
    std::deque<const Kind*> waiting_;
    bool starting_ = false;
};
constinit Soldiers* Soldiers::shown = nullptr;

}  // namespace

NodePtr homeMapArmyShow::create() {
    stage::loadSheet("animeFps/city/city");
    auto soldiers = std::make_shared<Soldiers>();
    // Must be set before the review, which returns at once while `shown` is null.
    Soldiers::shown = soldiers.get();
    reviewShowWithServerData();
    return soldiers;
}

void homeMapArmyShow::reviewShowWithServerData() {
    Node* ground = homeMapLayer::getShowArmyRootNode();
    if (!Soldiers::shown || !ground) return;
    const auto soldiers = g_ArmyUnitMode->GetAllSodier();
    for (const Kind& kind : kinds) {
        const auto held = soldiers.find(kind.type);
        const auto figures = data::soldierFigures(held == soldiers.end() ? 0 : static_cast<int>(held->second));
        // A figure value of 0 becomes pose 3 and 2 becomes pose 1. Slots past the list get 0 and
        // empty themselves: values 0 and 2 give the poses 3, 1, 0, 0, 0, 0.
        for (int i = 0; i < slots; ++i)
            if (Node* slot = ground->find(kind.slot + std::to_string(i + 1)))
                showFigure(*slot, kind, i < static_cast<int>(figures.size()) ? 3 - static_cast<int>(figures[i]) : 0);
    }
}

// Without a layer, or for an unknown kind, the walk is dropped and not kept for later. The army
// still shows correctly, because create() reviews all slots.
void homeMapArmyShow::pushArmy(int kind) {
    const auto* known = std::ranges::find(kinds, kind, &Kind::type);
    if (Soldiers::shown && known != std::end(kinds)) Soldiers::shown->push(*known);
}
