/*
 * Shows a god's progress towards the next star and orders the next step. updateInfo draws either
 * the steps and their price or, at the top star, the finished state. After a successful order the
 * records from before and after are compared: a new star opens the celebration window, a smaller
 * step gets only effects on the portrait. The celebration starts from the old stars and values and
 * adds the new ones when its animation ends.
 */
#include "game/gods/GodGeneralStarUp.h"

#include "core/localization.h"
#include "data/tables.h"
#include "doors/guide.h"
#include "game/gods/godEffects.h"
#include "kit/airBox.h"
#include "kit/generalText.h"
#include "kit/playOn.h"
#include "kit/richText.h"
#include "state/BagMode.h"
#include "state/format.h"

namespace {

constexpr int starUpButton = 9999981;  // id used by the tutorial's steps
constexpr int stepsInStar = 5;

// Celebrates a new star. The star lights up, then the new values appear, and only then can a tap close the window.
class GodGeneralStarUpPop : public BaseLayer {
public:
    // Both records must be handed in, since the old values are shown first and needed again for
    // the gains.
    GodGeneralStarUpPop(const data::General& god, const PlayerGeneral& before, const PlayerGeneral& after)
        : old_(g_GeneralMode->getGeneralPropertyByServerData(before)) {
        loadUI("GodGenerals_starup_pop");
        closeOn("Image_beijing", [this] {
            if (!animPlaying_) close();
        });
        setPicture("portrait", god.general_big_icon);
        godEffects::addGenBgAnim(ui("Panel_anim"));
        setText("Text_24", g_tr("godGenStarupSuccess", {{"name", g_tr(god.general_name)}}));
        generalText::showStars(*this, data::shownStars(before.star_lv));
        for (std::size_t i = 0; i < old_.size(); ++i)
            row(i).get<Label>("Text_2").setText(gameTools::groupedCount(static_cast<long long>(old_[i])));
        // The level is capped at the top star before it picks the star to light up.
        const int stars = data::shownStars(std::min(after.star_lv, data::topStar));
        // The callback runs after the constructor has returned, so it holds its own copy of the
        // new record. The god is held by reference and must outlive the animation.
        playOnce(ui("star_" + std::to_string(stars)), "Effect_StarZengJia", "Animation1", [this, &god, after, stars] {
            animPlaying_ = false;
            generalText::showStars(*this, stars);
            showNewAttr(god, after);
        });
    }

private:
    Node& row(std::size_t attribute) const { return ui("prop_" + std::to_string(attribute + 1)); }

    void showNewAttr(const data::General& god, const PlayerGeneral& general) {
        const GeneralProperty now = g_GeneralMode->getGeneralPropertyByServerData(general);
        for (std::size_t i = 0; i < now.size(); ++i) {
            // The gain is taken between the rounded down values, so it fits the numbers on screen:
            // 120.6 and 135.2 show as 120 and 135 with (+15), though the exact difference is 14.6.
            // Without a gain the bracket is left out.
            const long long value = static_cast<long long>(now[i]), gain = value - static_cast<long long>(old_[i]);
            row(i)
                .get<Label>("Text_2_0")
                .setText(gameTools::groupedCount(value) +
                         (gain > 0 ? " (+" + gameTools::groupedCount(gain) + ")" : ""));
        }
        gameTools::createRichText(ui<Label>("Text_tf1"), generalText::talent(god, general.star_lv));
        gameTools::createRichText(ui<Label>("Text_cz"), g_tr("godGenSkillSlotNum"));
    }

    GeneralProperty old_;
    bool animPlaying_ = true;
};

}  // namespace

GodGeneralStarUp::GodGeneralStarUp(const Shrine& shrine) : GodPage(shrine, "GodGenerals_star") {
    auto& button = ui<Button>("Button_starup");
    // While the feature is closed the button is disabled, and a text names the level that opens
    // it.
    button.setEnabled(GodGeneralMode::isStarUpOpen());
    if (!button.enabled())
        setText("closed", g_tr("godGenStarupOpenTips", {{"lv", data::setting(data::Setting::starup_open_lv)}}));
    actOn(button, [this] { onStarUp(); });
    g_guideManager->registComponent(starUpButton, button);
}

void GodGeneralStarUp::updateInfo() {
    const auto general = record();
    if (!general) return;
    const bool full = general->star_lv >= data::topStar;
    generalText::showStars(*this, data::shownStars(general->star_lv));
    ui("Panel_starup").setVisible(!full);
    ui("Panel_soul").setVisible(full);
    godEffects::addTopLevelAnim(ui("top_glow"), full);
    // At the top star there is no next step, so steps, button and price are left as they are in
    // the hidden panel.
    if (full) return;

    // Level 13 gives 13 % 5 = 3, so three of the five bars are full. At 4 the next step completes
    // the star, and the button's caption changes.
    const int steps = general->star_lv % stepsInStar;
    for (int i = 1; i <= stepsInStar; ++i) ui<LoadingBar>("step_" + std::to_string(i)).setPercent(i <= steps ? 100 : 0);
    auto& button = ui<Button>("Button_starup");
    button.setCaption(g_tr(steps == stepsInStar - 1 ? "godGeneralStar" : "godGenStarupEnhance"));
    godEffects::addCanStarEnhanceAnim(button, GodGeneralMode::canStarup(*general));
    const data::StarUpCost cost = data::starUpCost(generalId(), general->star_lv);
    // Both parts of the cost are optional. Without a next step the price is hidden, and without a
    // next star the tip is emptied.
    ui("price").setVisible(cost.next.has_value());
    setMarkup("Text_x2", cost.next_star ? g_tr("godGenStarupTips", {{"num", cost.next_star->num}}) : "");
    if (cost.next) showPrice(cost.next->id, g_BagMode->findItemNumberById(cost.next->id), cost.next->num);
}

void GodGeneralStarUp::onStarUp() {
    const auto general = record();
    // Checked again at the tap, because the button stays enabled when the souls don't suffice.
    if (!general || !GodGeneralMode::canStarup(*general)) return toast("no_enough_material");
    post(
        "Pub/starLvUp", {{"generalId", generalId()}},
        [this, general](const Reply& reply) {
            if (reply) onStarUpResult(*general);
            // The tutorial goes on after a failed order too.
            g_guideManager->execute();
        },
        Busy::yes);
}

void GodGeneralStarUp::onStarUpResult(const PlayerGeneral& before) {
    const auto after = record();
    if (!after) return;
    // The page is refreshed before the window opens, so it already shows the new state behind it.
    updateInfo();
    // The shown stars are compared, not the raw levels, because most steps don't add a star.
    if (data::shownStars(after->star_lv) > data::shownStars(before.star_lv)) {
        openWindow<GodGeneralStarUpPop>(god(), before, *after);
        return;
    }
    godEffects::addStarLvupTextAnim(shrine_.portrait);
    godEffects::toastGenBaseAttrChanged(shrine_.portrait, g_GeneralMode->getGeneralPropertyByServerData(before),
                                        g_GeneralMode->getGeneralPropertyByServerData(*after));
}
