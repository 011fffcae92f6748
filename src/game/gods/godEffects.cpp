/*
 * Adds animations and rising lines of text to nodes that the caller owns. Lasting glows go through
 * setGlow, which finds a glow again by the animation's name, so a page can repeat the call at each
 * redraw. One-time effects go to playOnce, and the ceremony of turning god combines both ways with
 * a cover and a frame event.
 */
#include "game/gods/godEffects.h"

#include "core/localization.h"
#include "core/resManager.h"
#include "data/generals.h"
#include "doors/guide.h"
#include "kit/gameTools.h"
#include "kit/playOn.h"

namespace godEffects {
namespace {

Vec2 middleOf(const Node& node) { return {node.width() / 2, node.height() / 2}; }

stage::Armature& addAnimation(Node& node, std::string_view name) {
    stage::Armature& animation = *node.add(gameTools::LoadVelaAni(name));
    animation.setName(name);
    animation.setPosition(middleOf(node));
    return animation;
}

}  // namespace

NodePtr bustOf(const data::General& general) {
    constexpr double side = 400;
    auto bust = std::make_shared<Node>();
    const auto lay = [](auto& part, Size size, double y) {
        part.setSize(size);
        part.setAnchor(0.5, 0.5);
        part.setPosition(0, y);
    };
    lay(*bust->make<Image>(resManager::getResPath(general.general_big_icon)), {side, side}, 0);
    auto* ledge = bust->make<Panel>();
    ledge->setBox("lacquer-plain");
    lay(*ledge, {side + 30, 16}, -side / 2);
    return bust;
}

void setGlow(Node& node, std::string_view animation, bool on) {
    Node* glow = node.child(animation);
    // Where the glow is already in the wanted state neither branch acts, so a redraw doesn't
    // restart a running animation.
    if (glow && !on) glow->remove();
    if (!glow && on) addAnimation(node, animation).play("Animation1", stage::Armature::looped);
}

void addToGodAnim(Node& button, bool isSatisfied) { setGlow(button, "Effect_HuaShenNewAnNiu", isSatisfied); }
void addCanStarEnhanceAnim(Node& button, bool canEnhance) { setGlow(button, "Effect_TiShengNewAnNiu", canEnhance); }
void addCanLevelupAnim(Node& node, bool canLevelup) { setGlow(node, "Effect_JingYanTiaoJianTou", canLevelup); }
void addGenBgAnim(Node& node) { setGlow(node, "Effect_JiuGuangBeiJing"); }

void addTopLevelAnim(Node& node, bool atTop) {
    setGlow(node, "Effect_ManJiPeiTaoGlow", atTop);
    setGlow(node, "Effect_ManJiPeiTaoGlowStar", atTop);
}

void addLevelupSuccessAnim(Node& node) { playOnce(node, "Effect_HuaShenKaPaiShengJi", "XuLie"); }
void addTextAnim(Node& node, std::string_view clip) { playOnce(node, "Effect_ShenWuJianUiText", clip); }
void addStarLvupTextAnim(Node& node) { addTextAnim(node, "Effect_TiShengChengGongText"); }

void addToGodDoneAnim(Node& node, const data::General& common, const data::General& god, Mask mask) {
    Node* cover = node.make<Node>();
    cover->setSize(node.size());
    cover->onTouch({.begin = [](const stage::Touch&) { return stage::Answer::swallow; }});
    // The mask's animation is a child of the cover, so removing the cover at its end also lifts
    // the block on touches.
    playOnce(*cover, mask.animation, mask.clip, [cover] { cover->remove(); });

    stage::Armature& turn = addAnimation(node, "Effect_WuJiangHuaShen");
    turn.dress("Wujian", bustOf(common));
    // The god's bust replaces the common one at the frame event, not at the start. The handler
    // holds references to the animation and the god, so the god's data must outlive the ceremony.
    turn.onFrameEvent(
        [&turn, &god](Node&, const std::string& event, int, int) {
            if (event != "ChuXian") return;
            turn.part("Wujian").setVisible(false);
            turn.dress("ShenWuJian", bustOf(god));
        },
        {"ChuXian"});
    playAndGo(turn, "Animation1", [] { g_guideManager->execute(); });
}

void toastStrArray(Node& node, const std::vector<std::string>& lines) {
    using namespace stage;
    constexpr double rise = 70, lineHeight = 36;
    const int count = static_cast<int>(lines.size());
    for (int k = 0; k < count; ++k) {
        auto* line = node.make<Label>(lines[k], "rising");
        line->setAnchor(0.5, 0.5);
        // Each line starts 70 below its final place. The third one (k = 2) starts 142 below the
        // middle and rises to 72 below it, two line heights under the first.
        line->setPosition(middleOf(node) - Vec2{0, lineHeight * k + rise});
        line->setOpacity(0);
        // The first delay grows with k as the fade shrinks, so the two add up to 1 + 0.1 * count
        // seconds for each line.
        line->run(sequence({delay(0.1 * k), together({fadeIn(0.2 * k), moveBy(0.2, {0, rise})}), delay(0.5),
                            fadeOut(1 + 0.1 * (count - k)), removeSelf()}));
    }
}

void toastGenBaseAttrChanged(Node& node, const GeneralProperty& before, const GeneralProperty& after) {
    std::vector<std::string> lines;
    // Both lists are read by the same index, so after must be at least as long as before. Values
    // that fell or stayed equal give no line: 120 to 150 at index 0 gives the name attr1 with +30.
    for (std::size_t i = 0; i < before.size(); ++i)
        if (const long long gain = static_cast<long long>(after[i]) - static_cast<long long>(before[i]); gain > 0)
            lines.push_back(g_tr("attr" + std::to_string(i + 1)) + " +" + std::to_string(gain));
    toastStrArray(node, lines);
}

}  // namespace godEffects
