/*
 * Draws the tree of nodes, either as it is now or as it stood at the last settle(). Painter walks
 * both in the same way: a node, its children, then the node's part on top, with tint, transform
 * and shader handed down. For the former picture, Past puts removed nodes back at their old places
 * and leaves out newer ones. draw() records which nodes were visible, settle() keeps that record,
 * and drawAsItStood() reads it.
 */
#include <map>
#include <tuple>

#include "stage/canvas.h"
#include "stage/inside.h"

namespace stage {

// The former children of each node, and which of them were visible, for drawAsItStood().
struct Director::Past {
    // Sorted by node address, because showed() does a binary search. The entries of `left` point
    // into left_ and gone_, so these lists must not change while a Past exists.
    explicit Past(Director& director) : newest(director.stood_.arrivals), sights(director.stood_.sights) {
        std::ranges::sort(sights);
        for (const auto* all : {&director.left_, &director.gone_})
            for (const Gone& gone : *all) left.emplace(gone.parent, &gone);
    }

    // A separate list in drawing order, because a waiting callback may be walking over the node's own list.
    auto childrenOf(const Node& parent) const {
        std::vector<std::tuple<int, std::uint32_t, Node*>> all;
        for (const NodePtr& child : parent.children_) all.emplace_back(child->z_, child->arrival_, child.get());
        for (auto [it, end] = left.equal_range(&parent); it != end; ++it)
            all.emplace_back(it->second->z, it->second->arrival, it->second->node.get());
        // With `newest` at 40, a child with arrival 41 is dropped. A node that was moved since
        // then still shows at its old place through its Gone record.
        std::erase_if(all, [this](const auto& child) { return std::get<1>(child) > newest; });
        std::ranges::sort(all);
        return all;
    }

    // The former place in the scene of a node that was moved.
    const Gone* placeOf(const Node& node) const {
        for (const auto& [parent, gone] : left)
            if (gone->node.get() == &node) return gone;
        return nullptr;
    }

    bool showed(const Node& node) const {
        // A node that wasn't visited in that picture, for example below a hidden one, has no
        // entry, so its present flags decide.
        const auto sight = std::ranges::lower_bound(sights, &node, {}, &Sights::value_type::first);
        return sight != sights.end() && sight->first == &node ? sight->second : node.visible_ && node.drawn_;
    }

    std::uint32_t newest;
    Sights& sights;
    std::multimap<const Node*, const Gone*> left;  // by parent
};

struct Painter {
    Canvas& canvas;
    const Director::Past* past = nullptr;  // null: the present tree
    Director::Sights* sights = nullptr;    // records which nodes are visible

    // `above` and `program` are inherited from the parent.
    void draw(Node& node, const Transform& parent, Color above, const std::string* program) {
        const bool seen = past ? past->showed(node) : node.visible_ && node.drawn_;
        if (sights) sights->emplace_back(&node, seen);
        if (!seen) return;
        const Color tint = node.color_ * above;
        // If the children inherit an alpha of 0, nothing below can show. Without that inheritance
        // they must still be visited.
        if (tint.a == 0 && node.cascadeOpacity_) return;
        const Transform place = parent * node.transform();
        const bool hidden = node.size_ != Size{} && canvas.offScreen(place, node.size_);
        // Children may reach beyond a node that is off the screen, so they are still walked unless
        // the node clips them. A node without a size can't be tested and counts as on the screen.
        if (hidden && (node.children_.empty() || node.clips())) return;

        const std::string* own = node.shader_->empty() ? program : node.shader_;
        if (!hidden) {
            canvas.enter(place, tint, *own);
            guarded([&] { node.draw(canvas); });
        }
        if (past || !node.children_.empty()) {
            drawChildren(node, place, tint, node.deepShader_ ? own : program);
            // The children have entered the canvas with their own state, so the node enters again
            // before drawAfter().
            if (!hidden) canvas.enter(place, tint, *own);
        }
        if (!hidden) guarded([&] { node.drawAfter(canvas); });
    }

    void drawChildren(Node& node, const Transform& place, Color tint, const std::string* program) {
        // Without cascading color, a tint of 200, 100, 50 with alpha 128 becomes white with alpha
        // 128. Opacity is cut off separately, by setting the alpha to 255.
        if (!node.cascadeColor_) tint = {255, 255, 255, tint.a};
        if (!node.cascadeOpacity_) tint.a = 255;
        if (past) {
            for (const auto& [z, arrival, child] : past->childrenOf(node)) draw(*child, place, tint, program);
            return;
        }
        // Walks by index, because drawing may add or remove nodes. Removed nodes stay valid until the end of the step.
        const auto& children = node.children();
        for (std::size_t i = 0; i < children.size(); ++i) draw(*children[i], place, tint, program);
    }

    // Logged once, because the same fault comes back in every frame.
    template <class Work>
    static void guarded(Work work) {
        try {
            work();
        } catch (const std::exception& error) {
            host::warnOnce(std::string("draw: ") + error.what());
        } catch (...) {
            host::warnOnce("draw: unknown error");
        }
    }
};

namespace {
constinit const std::string rootProgram{};
}

void drawTree(Node& node, Canvas& canvas, const Transform& parent) {
    Painter{canvas}.draw(node, parent, {}, &rootProgram);
}

void Director::draw(Canvas& canvas) {
    const Inside inside(*this);
    unseen_ = 0;
    sights_.clear();
    if (scene_) Painter{.canvas = canvas, .sights = &sights_}.draw(*scene_, {}, {}, &rootProgram);
}

void Director::settle() {
    const Inside inside(*this);
    shown_ = true;
    // stand() clears the stored sights, so the swap has to come after it.
    stand();
    stood_.sights.swap(sights_);
}

void Director::stand() {
    stood_.scene = scene_;
    stood_.arrivals = arrivals_;
    stood_.sights.clear();
    // Nodes kept for the former picture go back to gone_, and letGo(false) releases them without
    // keeping them once more.
    std::ranges::move(std::exchange(left_, {}), std::back_inserter(gone_));
    letGo(false);
}

void Director::drawAsItStood(Canvas& canvas) {
    const Inside inside(*this);
    const Past past(*this);
    past_ = &past;
    // The lock keeps the former scene alive while it is drawn. If that scene no longer exists,
    // nothing is drawn.
    if (const NodePtr scene = stood_.scene.lock()) Painter{canvas, &past}.draw(*scene, {}, {}, &rootProgram);
    past_ = nullptr;
}

// Collects z and arrival from the node up to the scene and reverses them, so that comparing two
// lists gives the drawing order. A child with 0, 9 under a parent with 1, 5 gets {1, 5}, {0, 9}:
// after its parent's {1, 5} and before a neighbor's {2, 3}.
std::vector<std::pair<int, std::uint32_t>> Director::heightInPicture(const Node& node) const {
    std::vector<std::pair<int, std::uint32_t>> height;
    const NodePtr scene = past_ ? stood_.scene.lock() : scene_;
    for (const Node* at = &node; at != scene.get();) {
        const Gone* gone = past_ && !at->parent_ ? past_->placeOf(*at) : nullptr;
        const Node* parent = gone ? gone->parent : at->parent_;
        const std::uint32_t arrival = gone ? gone->arrival : at->arrival_;
        const bool seen = past_ ? arrival <= past_->newest && past_->showed(*at) : at->visible_ && at->drawn_;
        if (!parent || !seen) return {};
        height.emplace_back(gone ? gone->z : at->z_, arrival);
        at = parent;
    }
    std::ranges::reverse(height);
    return height;
}

}  // namespace stage
