#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "kit/ui.h"
#include "stage/animation.h"
#include "stage/armature.h"

// Tools that many screens share; those that show nothing stand in state/money.h under the same name.
namespace gameTools {

// The nine places of the visible screen, in reading order.
enum class Place {
    leftTop = 1,
    topCenter,
    rightTop,
    leftCenter,
    center,
    rightCenter,
    leftBottom,
    bottomCenter,
    rightBottom
};

// A window's layout: its child "scale_node" scaled for this screen, its root put at one of the nine places.
NodePtr LoadVelaUI(std::string_view name, Place place);
void ResetUIPlace(Node& node, Place place);

// A white label in the letters of the interface.
std::shared_ptr<Label> createLabelDefaultFont(std::string_view text = {}, double size = 22);

// An animation of moving parts. `onMovement` hears of starts and ends of clips, `onFrame` of the events set in them.
std::shared_ptr<stage::Armature> LoadVelaAni(
    std::string_view name, std::function<void(stage::Movement, const std::string& clip)> onMovement = {},
    stage::Armature::FrameHandler onFrame = {});
void preLoadVelaAni(std::string_view name);

// The pictures PREFIX1.png, PREFIX2.png ... as an animation for stage::animate(). `restore`: at its end the node shows
// again what it showed before.
inline stage::FrameAnimation LoadFPSAni(const std::string& prefix,
                                        double secondsPerFrame = stage::FrameAnimation::usual, bool restore = false) {
    return stage::FrameAnimation(prefix, secondsPerFrame, restore);
}

// What the home city shows at a building place while nothing stands there; "" for a place that doesn't exist.
std::string getFoundationImagePathWithPlace(int place);
// The pictures of all that stands and marches on the maps.
void loadMapSheets();
// A still picture of a map element, to be centred in a window; empty for an unknown one.
NodePtr getWorldMapElementDisplay(int elementId);

// The icon of a currency (Consts::AllCurrencyType).
std::string getCurrencyIcon(int currency);
// What happens when the player lacks a currency: offers the packs of a resource, or says what is missing.
void tipCostLimit(int currency);
inline void (*offerResource)(int currency) = nullptr;  // filled by wiring

// A red badge with a number on the upper right corner of a node. From 0 down it is hidden.
class RedPoint : public Node {
public:
    RedPoint();
    void setString(long long number);
};
RedPoint* addRedPoint(Node* node, long long number = 0);  // nothing for no node

// What the login reports about this device.
void reqDeviceNameAndSystemVersion(
    const std::function<void(const std::string& device, const std::string& system, const std::string& platform)>& done);
// Whether a device of that model ("iPhone12,1") can afford the finer effects; other systems name no model.
bool isHighIosDevice(std::string_view model = {});

}  // namespace gameTools
