/*
 * Takes two coordinates from the player, checks them against the size of the current map and moves
 * the map there. A bad entry brings a notice and leaves the window open.
 */
#include "doors/mapwindows.h"

#include <charconv>
#include <cmath>

#include "core/localization.h"
#include "doors/world.h"
#include "kit/BaseLayer.h"
#include "kit/airBox.h"

namespace {

class JumpMapWindow : public BaseLayer {
public:
    JumpMapWindow() {
        loadUI("favorites_popup_input");
        closeOn("btn_close");
        actOn("btn_go", [this] { go(); });
    }

private:
    // Reads a coordinate from a field. If it isn't one, a notice says so and the result is empty.
    std::optional<int> coordinate(const char* field) const {
        const std::string text = ui<EditBox>(field).text();
        double number = -1;
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
        // The whole text must be a number: 12a is refused, 12.7 counts as 12, and -0.5 floors to
        // -1 and is refused. The negated test also catches NaN.
        if (error != std::errc() || end != text.data() + text.size() || !(std::floor(number) >= 0)) {
            toast("MapPosErrorNum");
            return {};
        }
        // Capped before the cast, because converting a double too large for int is undefined.
        return static_cast<int>(std::min(std::floor(number), 1e6));
    }

    void go() {
        const auto x = coordinate("x");
        // y is read only if x was good, so at most one notice appears.
        const auto y = x ? coordinate("y") : std::nullopt;
        if (!x || !y) return;
        ArmyMap& map = currentMap();
        const int last = map.grid.m_TileTotalCount - 1;
        if (*x > last || *y > last) return toast("MapJumpXYError", {{"pos", *x > last ? "x" : "y"}, {"num", last}});
        map.goTo({*x, *y});
        close();
    }
};

}  // namespace

void jumpMapLayer::open() { openWindow<JumpMapWindow>(); }
