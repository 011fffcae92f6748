// The player's part of a live duel: drag the general, turn it to aim, and complete the round.
#include "core/localization.h"
#include "game/duel/LiveDuel.h"
#include "kit/airBox.h"
#include "stage/armature.h"

namespace duel {
namespace {
constexpr double OPERATE_TIP_TIME = 2;
// Out of 255, for the player's figure while the ghost marks its starting place.
constexpr int steeredOpacity = 150;
}  // namespace

using enum OperateState;

void LiveDuel::setOperateState(OperateState state) {
    // Must be set before showRanges, which reads it.
    state_ = state;
    // Ignores a finger that is still down from the state before.
    touch_ = TouchState::no;
    turned_ = false;
    operated();
    showRanges();
    const Hero& own = hero();
    // In the attack state a full circle alone isn't enough: if the skill is affordable, the player
    // still has a choice to make. The flag also keeps the idle tip away.
    const bool nothingToAim = state == attack
                                  ? has(own, dizzy) || (own.attack_angle_range >= 360 && !own.affordsSkill())
                                  : state == skill && own.skill_angle_range >= 360;
    controls_->kel_setShowGuild(nothingToAim);
    controls_->kel_onOperateStateChange(state);
}

void LiveDuel::showRanges() {
    // Also takes away the enemy's ranges that a touch on the enemy has brought up.
    enemyRanges_.show(false, false, false);
    ownRanges_.follow(figure(own_).kel_getPosition(), figure(own_).kel_getRotation());
    ownRanges_.show(state_ == move && !held(), state_ == attack && !has(hero(), dizzy) && !has(hero(), confusion),
                    state_ == skill);
}

void LiveDuel::operated() {
    idle_ = 0;
    tip_->setVisible(false);
    tip_->pause();
}

void LiveDuel::update(double seconds) {
    Figure& own = figure(own_);
    tip_->setPosition(own.position());
    if ((idle_ += seconds) > OPERATE_TIP_TIME) showIdleTip();

    const Point moved = own.kel_getPosition() - ghost_->kel_getPosition();
    // The place has a small tolerance, but the angle is compared by octant, so a slight turn that
    // keeps the same view doesn't bring up the ghost.
    const bool differs =
        std::max(std::abs(moved.x), std::abs(moved.y)) > 0.001 || own.kel_getDirection() != ghost_->kel_getDirection();
    const bool steered = differs && state_ != readying && state_ != waitPlay;
    ghost_->setVisible(steered);
    own.setOpacity(steered ? steeredOpacity : 255);
}

void LiveDuel::showIdleTip() {
    // This is called each frame once the delay is over, so a visible tip must not be started
    // again.
    if (tip_->visible() || controls_->kel_isShowGuild() || has(hero(), dizzy)) return;
    const double opening = state_ == attack  ? hero().attack_angle_range
                           : state_ == skill ? hero().skill_angle_range
                                             : 360;
    // In the move state the opening counts as 360, so only dragging can be hinted at. An attack
    // range of 90 hints at turning until the player has aimed once.
    const bool drags = state_ == move && !held(), turns = opening < 360 && !turned_;
    if (!drags && !turns) return;
    tip_->setVisible(true);
    tip_->play(drags ? "Animation1" : "Animation2", stage::Armature::looped);
}

// ---- the finger

stage::Answer LiveDuel::onTouchBegan(const stage::Touch& touch) {
    if (touch_ != TouchState::no || state_ == readying || state_ == waitPlay) return stage::Answer::refuse;
    // The order settles overlaps: a movable general goes before the enemy, and the enemy before
    // aiming.
    if (state_ == move && !held() && figure(own_).kel_checkTouchWorldPoint(touch.place)) {
        touch_ = TouchState::moveSelf;
        // Keeps the general from jumping to the finger. With feet at (100, 50) and the finger at
        // (110, 90) the grip is (-10, -40), so a finger at (130, 90) asks for (120, 50).
        grip_ = figure(own_).kel_getPosition() - point(field_->toNode(touch.place));
        operated();
    } else if (figure(other(own_)).kel_checkTouchWorldPoint(touch.place)) {
        touch_ = TouchState::showAuto;
        enemyRanges_.show(true, !has(now().of(other(own_)).origin_heroPart, confusion), true);
    } else if (state_ != move && !has(hero(), dizzy)) {
        touch_ = state_ == attack ? TouchState::atkAngle : TouchState::sklAngle;
    } else {
        return stage::Answer::refuse;
    }
    return stage::Answer::claim;
}

void LiveDuel::onTouchMoved(const stage::Touch& touch) {
    if (touch_ == TouchState::no || touch_ == TouchState::showAuto) return;
    Figure& own = figure(own_);
    const Point finger = point(field_->toNode(touch.place));
    if (touch_ == TouchState::moveSelf) {
        // Measured from the round's origin, not the present place, so repeated drags don't add up.
        const Point origin = now().of(own_).origin.position;
        const double radius = moveRadius(hero());
        own.kel_setPosition(
            checkWantPoint(duel_.floor(), origin, checkMovePoint(origin, finger + grip_, radius), radius));
    } else {
        own.kel_setRotation(directionOf(finger - own.kel_getPosition()));
        ownRanges_.follow(own.kel_getPosition(), own.kel_getRotation());
        turned_ = true;
    }
    operated();
}

void LiveDuel::onTouchEnded() {
    const TouchState was = std::exchange(touch_, TouchState::no);
    if (was == TouchState::no) return;
    // Lifting the finger ends the move step, even if the general hasn't left its place.
    if (was == TouchState::moveSelf) return setOperateState(attack);
    if (was == TouchState::showAuto) return showRanges();
    operated();
    turned_ = true;
    // After an attack aim with the skill still affordable, the flag stays as it is, because that
    // choice is open.
    if (was == TouchState::sklAngle || !hero().affordsSkill()) controls_->kel_setShowGuild(true);
}

// ---- the buttons

void LiveDuel::onCancelButton() {
    if (has(hero(), dizzy)) return toast("tournament_dizzy");
    if (state_ == skill) return setOperateState(attack);
    if (state_ != attack || held()) return;
    // Cancel goes back one step per press, from skill to attack to move. The last step undoes both
    // place and angle.
    figure(own_).stand(now().of(own_).origin);
    setOperateState(move);
}

void LiveDuel::onSkillButton() {
    if (state_ != attack) return;
    if (has(hero(), dizzy)) return toast("tournament_dizzy");
    if (has(hero(), silence)) return toast("tournament_silence");
    if (!hero().affordsSkill()) return toast("tournament_spNotFull");
    setOperateState(skill);
}

void LiveDuel::onCompletButton() {
    // playRound leaves both states, so a second press does nothing.
    if (state_ != attack && state_ != skill) return;
    // The choice is read from the figure as it stands and must be stored before playRound resolves
    // the round.
    duel_.choose(own_, {figure(own_).kel_getPosition(), figure(own_).kel_getRotation(), state_ == skill});
    duel_.answer();
    playRound(0);
}

}  // namespace duel
