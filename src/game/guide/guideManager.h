#pragma once
#include <map>

#include "core/json.h"
#include "stage/node.h"

class GuideStep;

// The tutorial: which step comes when. It sees nothing of what the player does, so a window that takes part registers
// its controls and calls `execute` when it has opened, when its request has succeeded and when it closes.
class GuideManager {
public:
    const GuideStep* getLastShowStep() const;  // the step on the screen, or nothing: then notices may come

    // Ends the step on the screen, and shows the next when one is due and may come now; tells whether it did.
    bool execute();
    // Makes a control the one that steps with that number point at, until it leaves the screen.
    void registComponent(int id, stage::Node& control);
    stage::Node* component(int id) const;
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

    bool isHaveDialogueOnShow = false, isHaveAnimatureOnShow = false;  // no step comes meanwhile

    void resume();  // goes on where the server says that the player stopped; called when he enters the game

private:
    struct FeatureWindow {
        stage::Node* window;
        int feature;
    };
    std::map<int, std::weak_ptr<stage::Node>> components_;
    std::vector<FeatureWindow> features_;  // the one opened last is the last
};

inline GuideManager* g_guideManager = nullptr;
