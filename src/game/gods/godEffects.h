#pragma once
#include "kit/ui.h"
#include "state/GeneralMode.h"

// The lights and rising words that celebrate the growth of generals. Each is centred on the given node.
namespace godEffects {

// Adds or removes a lasting light. A node has each animation at most once.
void setGlow(Node& node, std::string_view animation, bool on = true);
void addToGodAnim(Node& button, bool isSatisfied);
void addCanStarEnhanceAnim(Node& button, bool canEnhance);
void addCanLevelupAnim(Node& node, bool canLevelup);
void addTopLevelAnim(Node& node, bool atTop);
void addGenBgAnim(Node& node);

// A general's bust without a frame. A ledge hides the lower end of the picture. The node's origin is its middle.
NodePtr bustOf(const data::General& general);

// These effects play once and remove themselves.
void addLevelupSuccessAnim(Node& node);
void addTextAnim(Node& node, std::string_view clip);
void addStarLvupTextAnim(Node& node);
// The ceremony of turning god. It blocks all touches below, and continues the tutorial at its end.
struct Mask {
    std::string_view animation, clip;
};
void addToGodDoneAnim(Node& node, const data::General& common, const data::General& god,
                      Mask mask = {"Effect_WuJiangHuaShenMask", "Animation1"});

void toastStrArray(Node& node, const std::vector<std::string>& lines);
void toastGenBaseAttrChanged(Node& node, const GeneralProperty& before, const GeneralProperty& after);

}  // namespace godEffects
