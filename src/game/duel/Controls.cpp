/*
 * Builds the buttons of a live duel and shows, hides and animates them as the duel goes on. A
 * change of round stores whether the own general has a skill and can afford it, and a change of
 * the player's task then uses these two flags to set visibility and glow. The round must therefore
 * be reported before the task that depends on it. Presses go straight to the callbacks given at
 * construction, and the choice of automatic play is kept in the save.
 */
#include "game/duel/Controls.h"

#include "core/localization.h"
#include "core/saveCache.h"
#include "data/tables.h"
#include "kit/airBox.h"
#include "kit/gameTools.h"
#include "stage/armature.h"

namespace duel {
namespace {

using gameTools::Place;
constexpr int duelsByHand = 4;  // duels that must be played by hand before automatic play is offered

stage::Armature* centredOn(Node& control, std::string_view animation) {
    stage::Armature* added = control.add(gameTools::LoadVelaAni(animation));
    added->setPosition(control.width() / 2, control.height() / 2);
    return added;
}

}  // namespace

// The order matters: the glow and the hint are placed on nodes of the layouts loaded before them.
// Members are initialised in the order of their declaration, so the header must keep the layouts
// ahead of the two animations.
Controls::Controls(Presses presses)
    : cancel_(add(gameTools::LoadVelaUI("Arena_Button", Place::rightBottom))),
      skill_(add(gameTools::LoadVelaUI("Arena_Skill", Place::rightBottom))),
      complete_(add(gameTools::LoadVelaUI("Arena_Skill_Left", Place::rightBottom))),
      glow_(centredOn(ui("Image_touming"), "Effect_LeiTaiSaiJiNengTuBiaoXunHuan")),
      hint_(centredOn(complete_->get("Button_1"), "Effect_AnNiuDianJiTiShi")) {
    actOn(cancel_->get("Button_1"), std::move(presses.cancel));
    actOn(skill_->get("btn_skill"), std::move(presses.skill));
    actOn(complete_->get("Button_1"), std::move(presses.complete));
    hint_->play("Animation1", stage::Armature::looped);

    add(gameTools::LoadVelaUI("Arena_Skill_automatic", Place::leftBottom))
        ->setVisible(g_saveCache->number("tournament_count_save") >= duelsByHand);
    CheckBox& automatic = ui<CheckBox>("CheckBox_1");
    // Restores the saved choice before the handler is attached, so opening a duel neither shows a
    // toast nor writes the save.
    automatic.setChecked(g_saveCache->number("tournament_auto") == 1);
    automatic.changed.on(life(), [](bool on) {
        toast(on ? "tournament_automatic_open" : "tournament_automatic_close");
        g_saveCache->set("tournament_auto", on ? 1 : 0);
    });
}

void Controls::kel_onRoundStateChange(const Hero& own) {
    hasSkill_ = own.skill_configId != 0;
    usable_ = own.affordsSkill();
    if (!hasSkill_) return;
    // A general who has taken over another's skill shows the icon of the general it came from.
    const int teacher = own.change_skill_hero ? own.change_skill_hero->hero_configId : own.hero_configId;
    setPicture("Image_jineg", g_data->general.find(teacher)->skill_icon);
    // The bar shows what is still missing: 100 with no points and 0 with full points. A maximum of
    // 0 also gives 0 instead of a division by zero.
    ui<LoadingBar>("LoadingBar_3")
        .setPercent(own.hero_max_sp > 0 ? 100 - own.hero_current_sp / own.hero_max_sp * 100 : 0);
    // The number is the count of rounds until the skill is affordable: 40 missing points at 20 a
    // round give 2. It stays blank if the skill is ready or no points come back.
    const bool comes = !usable_ && own.hero_restore_sp > 0;
    skill_->get<Label>("Text_1").setText(
        comes ? std::to_string(roundedUp((own.skill_need_sp - own.hero_current_sp) / own.hero_restore_sp)) : "");
}

void Controls::kel_onOperateStateChange(OperateState state) {
    const bool chosen = state == OperateState::skill, aiming = chosen || state == OperateState::attack;
    cancel_->setVisible(aiming);
    complete_->setVisible(aiming);
    skill_->setVisible(aiming && hasSkill_);
    // An affordable skill keeps its glow visible outside aiming too, but there the animation is
    // paused.
    glow_->setVisible(chosen || usable_);
    aiming ? glow_->play(chosen ? "Animation1" : "Animation2", stage::Armature::looped) : glow_->pause();
}

void Controls::kel_setShowGuild(bool shown) { hint_->setVisible(shown); }

bool Controls::kel_isShowGuild() const { return hint_->visible(); }

}  // namespace duel
