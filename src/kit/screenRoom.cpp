/*
 * Collects the screen boxes of solid nodes and searches a fixed list of moves, sorted by length,
 * for the first that brings the given areas clear of them. addSeen walks a node tree and gathers
 * the boxes. wayToFree puts them, from the surface and ui roots, behind the taken area and tests
 * each move against them and the screen's edges.
 */
#include "kit/screenRoom.h"

#include "core/display.h"
#include "core/sceneManager.h"
#include "kit/ui.h"

using stage::Rect;

namespace {

Rect screen() {
    return {g_display->left, g_display->bottom, g_display->visibleSize.width, g_display->visibleSize.height};
}

bool isSolid(const Node& node) {
    if (const auto* panel = dynamic_cast<const Panel*>(&node)) return !panel->skin().empty();
    return dynamic_cast<const Button*>(&node) || dynamic_cast<const Image*>(&node) ||
           dynamic_cast<const LoadingBar*>(&node) || dynamic_cast<const ScrollView*>(&node);
}

// A node that covers most of the screen is a veil, and never in the way.
bool isVeil(const Rect& box) { return box.width * box.height > screen().width * screen().height / 2; }

// Each branch ends at its first solid node, so what lies inside a button or a panel with a skin
// adds no box of its own. The same holds for what lies inside a solid veil.
void addSeen(const Node& node, std::vector<Rect>& seen) {
    if (!node.visible() || !node.drawn() || node.opacity() == 0) return;
    if (isSolid(node)) {
        const Rect box = node.worldBox();
        if (!isVeil(box) && node.contains({box.x + box.width / 2, box.y + box.height / 2})) seen.push_back(box);
        return;
    }
    for (const NodePtr& child : node.children()) addSeen(*child, seen);
}

// Moves up to half the screen, the shortest first.
const std::vector<Vec2>& ways() {
    // Built once, at the first call: 107 columns by 61 rows, up to 636 units sideways and 360 up
    // or down. The move of length 0 sorts first, so areas that are clear already stay where they
    // are.
    static const std::vector<Vec2> all = [] {
        constexpr double step = 12;
        constexpr int columns = 53, rows = 30;
        std::vector<Vec2> ways;
        for (int x = -columns; x <= columns; ++x)
            for (int y = -rows; y <= rows; ++y) ways.push_back({x * step, y * step});
        std::ranges::stable_sort(ways, {}, &Vec2::length);
        return ways;
    }();
    return all;
}

}  // namespace

std::vector<Rect> screenRoom::seenOf(const Node& node) {
    std::vector<Rect> seen;
    addSeen(node, seen);
    return seen;
}

Vec2 screenRoom::wayToFree(std::span<const Rect> places, const Rect& taken) {
    constexpr double gap = 6;
    std::vector<Rect> frame{taken};
    for (const auto root : {SceneManager::surface, SceneManager::ui}) addSeen(*g_sceneManager->root(root), frame);
    const Rect screen = ::screen();
    const auto isFree = [&](Vec2 way) {
        return std::ranges::all_of(places, [&](const Rect& place) {
            // The place after the move, widened by the gap on each side: x 100 and width 50, moved
            // by 12, is tested from 106 to 168.
            const Rect there{place.x + way.x - gap, place.y + way.y - gap, place.width + 2 * gap,
                             place.height + 2 * gap};
            return screen.contains({there.x, there.y}) && screen.contains({there.right(), there.top()}) &&
                   std::ranges::none_of(frame, [&](const Rect& part) { return part.meets(there); });
        });
    };
    const auto way = std::ranges::find_if(ways(), isFree);
    return way == ways().end() ? Vec2{} : *way;
}
