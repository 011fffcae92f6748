#pragma once
#include "duel/fighter.h"
#include "kit/BaseLayer.h"

namespace stage {
class Armature;
}

namespace duel {

// The player's current task: watching a bout open, dragging the general, aiming, or watching the round.
enum class OperateState { readying = 1, move, attack, skill, waitPlay };

// The buttons of a live duel. This class shows and hides them; LiveDuel handles the presses.
class Controls : public Bound {
public:
    struct Presses {
        std::function<void()> cancel, skill, complete;
    };
    explicit Controls(Presses presses);

    void kel_onRoundStateChange(const Hero& own);
    void kel_onOperateStateChange(OperateState state);

    void kel_setShowGuild(bool shown);  // points at the button that completes the round
    bool kel_isShowGuild() const;
    bool kel_Automatic() const { return ui<CheckBox>("CheckBox_1").checked(); }

private:
    Node *cancel_, *skill_, *complete_;
    stage::Armature *glow_, *hint_;
    bool hasSkill_ = false, usable_ = false;
};

}  // namespace duel
