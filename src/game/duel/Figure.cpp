/*
 * Drives one skeleton as a general on the floor. An action passes through begin, which stores its
 * name and callbacks and restarts its time; showAction then picks the clip for the current octant.
 * The skeleton's events hand the stored callbacks on, at most once per action. A turn swaps the
 * clip but leaves the callbacks alone, so the action survives it. Buff markers live apart from
 * this, keyed by buff id.
 */
#include "game/duel/Figure.h"

#include "data/tables.h"
#include "host/random.h"
#include "kit/gameTools.h"
#include "stage/armature.h"

namespace duel {
namespace {

constexpr double c_move_speed = 150;
constexpr stage::Rect touchBox{-35, 0, 70, 120};
constexpr const char *standby = "daiji", *walking = "zou", *reeling = "shouji", *dying = "siwang";

std::string fileOf(int modelResId, Side side) {
    // A model without a row borrows the first row's clips.
    const data::GeneralAnims* row = g_data->generalanims.find(modelResId);
    if (!row) row = g_data->generalanims.begin();
    return "tournament/role/" + (!row ? "" : side == A ? row->path_1 : row->path_2);
}

}  // namespace

Figure::Figure(int modelResId, Side side) : body_(add(gameTools::LoadVelaAni(fileOf(modelResId, side)))) {
    body_->onFrameEvent([this](Node&, const std::string& event, int, int) {
        // Emptying the member before the callback runs matters, because the callback may call
        // begin, which overwrites both members.
        if (event == c_attack_frame_event && atFrame_) later(0, std::exchange(atFrame_, {}));
    });
    body_->onMovement([this](stage::Movement movement, const std::string&) {
        if (movement != stage::Movement::complete) return;
        // In a clip without the event, the blow lands at its end.
        if (atFrame_) later(0, std::exchange(atFrame_, {}));
        if (ended_) later(0, std::exchange(ended_, {}));
    });
    eachFrame([this](double seconds) { played_ += seconds; });
    begin(standby);
}

void Figure::preLoad(int modelResId, Side side) { gameTools::preLoadVelaAni(fileOf(modelResId, side)); }

// ---- place

void Figure::kel_setPosition(Point place) {
    stop(std::exchange(walk_, 0));
    setPosition(vec(place));
}

bool Figure::turn(double angle) {
    angle_ = angle;
    const int before = std::exchange(octant_, octantOf(angle));
    return before != octant_;
}

void Figure::kel_setRotation(double angle) {
    if (turn(angle)) showAction();
}

void Figure::stand(const Stand& stand) {
    kel_setPosition(stand.position);
    kel_setRotation(stand.angle);
}

bool Figure::kel_checkTouchWorldPoint(Vec2 world) const { return touchBox.contains(toNode(world)); }

void Figure::kel_UpdateZOrder() {
    // A figure lower on the floor gets the greater depth: one at y 40 ranks 60 above one at y 100.
    if (const int depth = static_cast<int>(std::ceil(stageHeight - position().y)); depth != z()) setZ(depth);
}

// ---- actions

void Figure::showAction() {
    const View view = viewOf(octant_);
    body_->setScale(view.mirror, 1);
    body_->play(std::string(view.name) + "_" + action_, loops_ ? stage::Armature::looped : stage::Armature::once);
    // A turn during a one-shot clip enters the new clip at the same moment: after 0.5 seconds that
    // is frame 30. If the jump skips the attack frame, the blow still lands at the clip's end.
    if (!loops_ && played_ > 0) {
        body_->showFrame(static_cast<int>(played_ * 60));
        body_->resume();
    }
}

void Figure::begin(const char* action, Then ended, Then atFrame) {
    action_ = action;
    // This compares pointers, not text, so a looping action must be passed as one of these very
    // constants.
    loops_ = action == standby || action == walking;
    played_ = 0;
    ended_ = std::move(ended);
    atFrame_ = std::move(atFrame);
    showAction();
}

void Figure::kel_MoveTo(Point place, Then arrived) {
    stop(walk_);
    const Point way = place - kel_getPosition();
    // A way of 300 takes 2 seconds. Below a length of 1 the figure is placed without turning or
    // walking, but `arrived` still comes.
    const bool far = way.length() >= 1;
    if (far) {
        turn(directionOf(way));
        begin(walking);
    }
    const auto arrive = [this, arrived = std::move(arrived)] {
        // Standby comes first, so that an action begun by the callback isn't replaced by it.
        begin(standby);
        arrived();
    };
    walk_ =
        run(stage::sequence({far ? stage::moveTo(way.length() / c_move_speed, vec(place)) : stage::place(vec(place)),
                             stage::call(arrive)}));
}

void Figure::strike(const char* action, double angle, Then atFrame, Then ended) {
    turn(angle);
    const auto recover = [this, ended = std::move(ended)] {
        begin(standby);
        ended();
    };
    begin(action, recover, std::move(atFrame));
}

void Figure::kel_Play_Blow(bool dies, Then ended) {
    begin(reeling, [this, dies, ended = std::move(ended)] {
        // The death takes over `ended` and doesn't return to standby.
        if (dies) return kel_Play_Death(ended);
        begin(standby);
        ended();
    });
}

void Figure::kel_Play_Death(Then ended) {
    fallen_ = true;
    begin(dying, std::move(ended));
}

void Figure::kel_PlayHurtEffect() { playOnce(*this, hitSpark, "Animation" + std::to_string(host::random(1, 4))); }

// ---- buffs

void Figure::kel_AddBuffDisplay(int buffId) {
    const data::Duel_buff* row = g_data->duel_buff.find(buffId);
    if (!row || markers_.contains(buffId)) return;
    playSound(row->buff_ae);
    markers_[buffId] = add(createBuff(*row));
}

void Figure::kel_RemoveBuffDisplay(int buffId) {
    if (const auto shown = markers_.extract(buffId)) shown.mapped()->remove();
}

void Figure::kel_CheckBuffDisplay(const std::map<int, Buff>& buffs) {
    for (const auto& [id, buff] : buffs) kel_AddBuffDisplay(id);
    // Walks over a copy, since removing a marker erases it from markers_ and would invalidate the
    // iterator.
    for (const auto& [id, marker] : std::map(markers_))
        if (!buffs.contains(id)) kel_RemoveBuffDisplay(id);
}

void Figure::kel_PlayBuffWind() {
    double wait = 0;
    // A buff without a caption takes no time: if the second of three has none, the third waits 0.5
    // seconds. The row exists, as only ids found in the table get markers.
    for (const auto& [id, marker] : markers_)
        if (const NodePtr caption = createWind(*g_data->duel_buff.find(id), wait)) {
            add(caption, 1);
            wait += 0.5;
        }
}

}  // namespace duel
