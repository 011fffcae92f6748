#pragma once
#include "kit/ui.h"
#include "state/GeneralMode.h"

// The lights and rising words of generals who grow. Each lies on the middle of the node that it is given.
namespace godEffects {

// A light that stays while `on`; a node has each at most once.
void setGlow(Node& node, std::string_view animation, bool on = true);
void addToGodAnim(Node& button, bool isSatisfied);
void addCanStarEnhanceAnim(Node& button, bool canEnhance);
void addCanLevelupAnim(Node& node, bool canLevelup);
void addTopLevelAnim(Node& node, bool atTop);
void addGenBgAnim(Node& node);

// The bust of a general who stands alone, on a ledge where his picture ends. Its middle is its origin.
NodePtr bustOf(const data::General& general);

// These play once and go.
void addLevelupSuccessAnim(Node& node);
void addTextAnim(Node& node, std::string_view clip);
void addStarLvupTextAnim(Node& node);
// Nothing below takes a touch meanwhile; the tutorial goes on afterwards.
struct Mask {
    std::string_view animation, clip;
};
void addToGodDoneAnim(Node& node, const data::General& common, const data::General& god,
                      Mask mask = {"Effect_WuJiangHuaShenMask", "Animation1"});

void toastStrArray(Node& node, const std::vector<std::string>& lines);
void toastGenBaseAttrChanged(Node& node, const GeneralProperty& before, const GeneralProperty& after);

}  // namespace godEffects
