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
    void clearGuideLayer();  // takes the step off the screen

    // Makes a window that of a feature (gameFeatures.h) for as long as it is on the screen.
    void registGameFeature(stage::Node& window, int feature);
    void removeGameFeature(int feature);  // closes its topmost window
    int currentFeature() const { return features_.empty() ? 0 : features_.back().feature; }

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

private:
    struct FeatureWindow {
        stage::Node* window;
        int feature;
    };
    std::vector<FeatureWindow> features_;  // the one opened last is the last
};

inline GuideManager* g_guideManager = nullptr;
