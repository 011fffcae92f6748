#pragma once
#include "core/json.h"
#include "stage/node.h"

namespace data {
struct GuideSteps;
}

// The tutorial.
class GuideManager {
public:
    const data::GuideSteps* getLastShowStep() const;  // the step on the screen, or nothing: then notices may come

    // Shows the next step when one is due and may come now; tells whether it did.
    bool execute();
    // Makes a control the one that steps with that number point at, until it leaves the screen.
    void registComponent(int id, stage::Node& control);

    // What a request that ends a step tells the server about it, as its field `steps`; null while none is due.
    Json getToSaveStepId() const;
    Json withSteps(Json fields) const {  // the fields of a request that may end a step
        if (Json steps = getToSaveStepId(); !steps.isNull()) fields["steps"] = std::move(steps);
        return fields;
    }

    bool isHaveDialogueOnShow = false;  // somebody speaks: no step comes meanwhile

    // The server's account of what was learnt: `step`, the last of the ordered ones, and `step_set`, the others.
    void takeProgress(const Value& steps);
    void resume();  // goes on where that account says; called when a player enters the game
};

inline GuideManager* g_guideManager = nullptr;
