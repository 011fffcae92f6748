/*
 * Arranges a tree of kinds in columns and lanes and draws it into a scroll view. byLanes() and
 * spread() both make a Plan: findColumns() derives the columns from the parents, then each sets
 * the lanes in its own way. show() and lookAt() turn the plan into points through Ground, so both
 * need the same plan and spacing to agree on where a kind stands.
 */
#include "kit/growthTree.h"

#include <algorithm>
#include <map>

#include "stage/widgets.h"

using namespace growthTree;

namespace {

constexpr double treeMargin = 16;

// Returns null for a kind that isn't in the plan. Callers then skip the parent or leave the view
// as it is.
const Place* placeOf(const Plan& plan, int kind) {
    const auto found = std::ranges::find(plan.places, kind, &Place::kind);
    return found == plan.places.end() ? nullptr : &*found;
}

// One pass is enough only because parents stand before their children, so a parent's column is
// final when it is read. A kind goes one column to the right of its rightmost parent: parents in
// columns 0 and 2 put it in column 3.
void findColumns(Plan& plan) {
    for (Place& place : plan.places) {
        for (const int parent : place.parents)
            if (const Place* before = placeOf(plan, parent)) place.column = std::max(place.column, before->column + 1);
        plan.columns = std::max(plan.columns, place.column + 1);
    }
}

// The arrangement of a plan in its view.
struct Ground {
    // Only a reference, so the plan must outlive the Ground.
    const Plan& plan;
    Spacing spacing;
    double height;

    // The rows stretch when the view is higher than they need. Five lanes of 68 need 340; a view
    // 500 high gives each lane 100.
    Ground(const stage::ScrollView& view, const Plan& plan, Spacing spacing)
        : plan(plan), spacing(spacing), height(std::max(view.height(), plan.lanes * spacing.row)) {}

    double width() const { return plan.columns * spacing.column + 2 * treeMargin; }
    // Lanes count from the top while y grows upwards, hence the subtraction. With the default
    // spacing the middle of column 1 is at 16 + 1.5 * 236 = 370.
    Vec2 middleOf(const Place& place) const {
        return {treeMargin + (place.column + 0.5) * spacing.column, height - (place.lane + 0.5) * height / plan.lanes};
    }
};

// A straight line, or one with two corners between the columns.
void drawLine(Node& content, Vec2 from, Vec2 to, double columnWidth) {
    const auto line = [&content](Vec2 a, Vec2 b) {
        constexpr double width = 3;
        // A thin panel around both points, which may come in either order. It reaches half a
        // line's width beyond them, so that the stretches meet without a notch at the corners.
        auto* drawn = content.make<Panel>(Size{std::abs(b.x - a.x) + width, std::abs(b.y - a.y) + width});
        drawn->setBox("tree-line");
        drawn->setPosition(std::min(a.x, b.x) - width / 2, std::min(a.y, b.y) - width / 2);
    };
    // The turn is half a column before the child, even if the parent stands several columns to the
    // left.
    const double corner = to.x - columnWidth / 2;
    line(from, {corner, from.y});
    if (from.y != to.y) line({corner, from.y}, {corner, to.y});
    line({corner, to.y}, to);
}

}  // namespace

Plan growthTree::byLanes(std::vector<Place> places) {
    Plan plan{std::move(places)};
    findColumns(plan);
    std::map<int, std::vector<Place*>> children;
    // A kind hangs below its first parent only and so gets its lane once; further parents just get
    // a line. Key 0 collects the roots, so 0 can't be used as a kind. The pointers hold because
    // plan.places doesn't grow or shrink from here on.
    for (Place& place : plan.places) children[place.parents.empty() ? 0 : place.parents.front()].push_back(&place);
    const std::function<void(Place&)> setOut = [&](Place& place) {
        // The reference survives the recursion, which may add keys, because a std::map doesn't
        // move its elements.
        const std::vector<Place*>& next = children[place.kind];
        for (Place* child : next) setOut(*child);
        // A kind without children takes the next free lane. Its parent goes midway between the
        // first and the last child: children on lanes 0 and 1 put it on 0.5.
        place.lane = next.empty() ? plan.lanes++ : (next.front()->lane + next.back()->lane) / 2;
    };
    for (Place* root : children[0]) setOut(*root);
    return plan;
}

Plan growthTree::spread(std::vector<Place> places) {
    Plan plan{std::move(places)};
    findColumns(plan);
    std::map<int, int> inColumn, seen;
    for (const Place& place : plan.places) plan.lanes = std::max(plan.lanes, ++inColumn[place.column]);
    // The fullest column sets the number of lanes, and the others are centred in it. Two kinds in
    // a column of five lanes get 1.5 and 2.5.
    for (Place& place : plan.places) place.lane = seen[place.column]++ + (plan.lanes - inColumn[place.column]) / 2.0;
    return plan;
}

void growthTree::show(stage::ScrollView& view, const Plan& plan, std::function<NodePtr(int)> makeNode,
                      Spacing spacing) {
    const Ground ground(view, plan, spacing);
    Node& content = view.content();
    // This also removes the loader of an earlier call, which would otherwise go on adding its
    // nodes.
    content.removeChildren();
    view.setContentSize({ground.width(), ground.height});
    view.setPlace(view.topPlace());
    for (const Place& place : plan.places)
        for (const int parent : place.parents)
            if (const Place* before = placeOf(plan, parent))
                drawLine(content, ground.middleOf(*before), ground.middleOf(place), spacing.column);

    // The points are worked out now, because the loader runs when `plan` and `ground` may be gone.
    std::vector<std::pair<int, Vec2>> waiting;
    for (const Place& place : plan.places) waiting.emplace_back(place.kind, ground.middleOf(place));
    Node* loader = content.make<Node>();  // ends with the nodes that it loads
    auto some = [&content, waiting = std::move(waiting), makeNode = std::move(makeNode),
                 next = std::size_t{0}](Node& loader) mutable {
        constexpr std::size_t atOnce = 4;
        // `next` lives in the lambda and carries the progress from call to call. Ten kinds come as
        // 4, 4 and 2, and the third call removes the loader.
        for (const std::size_t end = std::min(waiting.size(), next + atOnce); next < end; ++next) {
            const auto& [kind, middle] = waiting[next];
            const NodePtr node = makeNode(kind);
            node->setPosition(middle.x - node->width() / 2, middle.y - node->height() / 2);
            content.add(node);
        }
        if (next == waiting.size()) loader.remove();
    };
    loader->every(0, [loader, some]() mutable { some(*loader); });
}

void growthTree::lookAt(stage::ScrollView& view, const Plan& plan, int kind, Spacing spacing, double glide) {
    const Place* place = placeOf(plan, kind);
    if (!place) return;
    const Vec2 middle = Ground(view, plan, spacing).middleOf(*place);
    // This is the offset of the content, not a point in it: a kind at x 600 in a view 400 wide
    // needs 200 - 600 = -400.
    const Vec2 wanted{view.width() / 2 - middle.x, view.height() / 2 - middle.y};
    glide > 0 ? view.scrollTo(wanted, glide) : view.setPlace(wanted);
}
