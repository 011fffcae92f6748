#pragma once
#include "game/duel/effects.h"

namespace stage {
class Armature;
}

namespace duel {

// A general on the floor; his position is the point under his feet. Callbacks belong to the action and not to its clip,
// which changes when he turns, and come with the next frame.
class Figure : public Node {
public:
    Figure(int modelResId, Side side);
    static void preLoad(int modelResId, Side side);

    Point kel_getPosition() const { return point(position()); }
    void kel_setPosition(Point place);  // ends a walk, which then never arrives
    double kel_getRotation() const { return angle_; }
    void kel_setRotation(double angle);
    int kel_getDirection() const { return octant_; }
    void stand(const Stand& stand);
    bool kel_checkTouchWorldPoint(Vec2 world) const;
    void kel_UpdateZOrder();

    void kel_MoveTo(Point place, Then arrived);
    void kel_Play_Attack(double angle, Then atFrame, Then ended) {
        strike("gongji", angle, std::move(atFrame), std::move(ended));
    }
    void kel_Play_Skill(double angle, Then atFrame, Then ended) {
        strike("jineng", angle, std::move(atFrame), std::move(ended));
    }
    void kel_Play_Blow(bool dies, Then ended);  // `ended` waits for the death too
    void kel_Play_Death(Then ended = {});
    bool fallen() const { return fallen_; }
    void kel_PlayHurtEffect();

    void kel_AddBuffDisplay(int buffId);
    void kel_RemoveBuffDisplay(int buffId);
    void kel_CheckBuffDisplay(const std::map<int, Buff>& buffs);  // shows these and no others
    void kel_PlayBuffWind();

private:
    void begin(const char* action, Then ended = {}, Then atFrame = {});
    bool turn(double angle);  // whether that takes another view
    void showAction();
    void strike(const char* action, double angle, Then atFrame, Then ended);

    stage::Armature* body_;
    std::map<int, Node*> markers_;
    const char* action_ = "";
    bool loops_ = false, fallen_ = false;
    Then atFrame_, ended_;
    double played_ = 0;  // seconds of the action: a turn goes on from there in the new view
    double angle_ = 0;
    int octant_ = 0, walk_ = 0;
};

}  // namespace duel
