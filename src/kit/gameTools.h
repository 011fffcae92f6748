#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "kit/ui.h"
#include "stage/animation.h"
#include "stage/armature.h"

// Tools that many screens share. Tools that show nothing are in state/money.h, under the same name.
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

// Fits a window's layout to the screen: scales its child "scale_node" and puts its root at one of the nine places.
NodePtr LoadVelaUI(std::string_view name, Place place);
void ResetUIPlace(Node& node, Place place);

// Makes a white label in the font of the interface.
std::shared_ptr<Label> createLabelDefaultFont(std::string_view text = {}, double size = 22);

// Makes an animation of moving parts. `onMovement` is called at the start and end of clips, `onFrame` for the events in
// them.
std::shared_ptr<stage::Armature> LoadVelaAni(
    std::string_view name, std::function<void(stage::Movement, const std::string& clip)> onMovement = {},
    stage::Armature::FrameHandler onFrame = {});
void preLoadVelaAni(std::string_view name);

// Makes an animation for stage::animate() from the pictures PREFIX1.png, PREFIX2.png and so on. With `restore` the node
// shows its former picture again at the end.
inline stage::FrameAnimation LoadFPSAni(const std::string& prefix,
                                        double secondsPerFrame = stage::FrameAnimation::usual, bool restore = false) {
    return stage::FrameAnimation(prefix, secondsPerFrame, restore);
}

// Picture of an empty building place in the home city; "" for an unknown place.
std::string getFoundationImagePathWithPlace(int place);
// Loads the pictures of everything that stands and marches on the maps.
void loadMapSheets();
// A still picture of a map element, to be centred in a window; empty for an unknown element.
NodePtr getWorldMapElementDisplay(int elementId);

// Path of the icon of a currency (Consts::AllCurrencyType).
std::string getCurrencyIcon(int currency);
// Called when the player lacks a currency: offers packs of the resource, or says what is missing. Does nothing for
// gems.
void tipCostLimit(int currency);
inline void (*offerResource)(int currency) = nullptr;  // set by wiring

// A red badge with a number on the upper right corner of a node. Numbers below 1 hide it.
class RedPoint : public Node {
public:
    RedPoint();
    void setString(long long number);
};
RedPoint* addRedPoint(Node* node, long long number = 0);  // returns null without a node

// The data about this device that the login reports.
void reqDeviceNameAndSystemVersion(
    const std::function<void(const std::string& device, const std::string& system, const std::string& platform)>& done);
// Whether a device of that model ("iPhone12,1") is fast enough for the finer effects. Other systems report no model.
bool isHighIosDevice(std::string_view model = {});

}  // namespace gameTools
