#pragma once
#include "game/duel/effects.h"

namespace stage {
class Armature;
}

namespace duel {

// A general on the floor. Its position is the point under the feet. A callback runs one frame after its
// event. It also runs if the figure has turned meanwhile and another clip shows the rest of the action.
class Figure : public Node {
public:
    Figure(int modelResId, Side side);
    static void preLoad(int modelResId, Side side);

    Point kel_getPosition() const { return point(position()); }
    void kel_setPosition(Point place);  // also ends a walk, whose callback then never comes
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
    void kel_Play_Blow(bool dies, Then ended);  // `ended` comes after the death, if there is one
    void kel_Play_Death(Then ended = {});
    bool fallen() const { return fallen_; }
    void kel_PlayHurtEffect();

    void kel_AddBuffDisplay(int buffId);
    void kel_RemoveBuffDisplay(int buffId);
    void kel_CheckBuffDisplay(const std::map<int, Buff>& buffs);  // shows exactly these
    void kel_PlayBuffWind();

private:
    void begin(const char* action, Then ended = {}, Then atFrame = {});
    bool turn(double angle);  // returns whether the figure needs another view
    void showAction();
    void strike(const char* action, double angle, Then atFrame, Then ended);

    stage::Armature* body_;
    std::map<int, Node*> markers_;
    const char* action_ = "";
    bool loops_ = false, fallen_ = false;
    Then atFrame_, ended_;
    double played_ = 0;  // seconds since the action began; after a turn the new clip goes on from there
    double angle_ = 0;
    int octant_ = 0, walk_ = 0;
};

}  // namespace duel
