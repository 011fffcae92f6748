#pragma once
#include <span>

#include "data/values.h"
#include "kit/BaseLayer.h"

// Common parts of the contests' windows.
namespace contests {

enum class Sound { bow, hit, die, step, prize, card, critical };
void sound(Sound which);

// A cell made of a layout alone.
std::shared_ptr<BaseWidget> cell(std::string_view layout);

// A window with a title and a list. A tap beside it closes it.
class ListPopup : public BaseLayer {
public:
    explicit ListPopup(std::string_view title, std::string_view layout = "turntable_resources_main");

    ListView& list() const { return ui<ListView>("ListView_1"); }
    void addHeading(std::string_view text);
    void addRewards(std::span<const data::DropTriple> rewards);
};

// The seconds to wait after a countdown has ended, before the server is asked for the next one. The pause grows while
// the server still answers with the time that has ended.
class Refetch {
public:
    double pauseAfter(std::int64_t time);

private:
    std::int64_t time_ = -1;
    double pause_ = 0;
};

// The kind of contest that this player has seen last on an activity's page. The tab is marked "new" for another kind.
bool hasSeen(int activityId, int kind);
void markSeen(int activityId, int kind);

// Plays an animation once at a place inside a node.
void flash(Node& parent, std::string_view animation, Vec2 place);

inline std::string numbered(std::string_view name, std::size_t number) {
    return std::string(name) + std::to_string(number);
}
inline Vec2 middleOf(const Node& node) { return {node.width() / 2, node.height() / 2}; }

}  // namespace contests

namespace ActivityJadeMainLayer {
// Shows a jade near the player's castle on the world map. `fun` is called before the map moves.
void gotoWorldToFindHSB(std::function<void()> fun = {});
}  // namespace ActivityJadeMainLayer
