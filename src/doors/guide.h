#pragma once
#include <functional>
#include <map>
#include <string>

#include "core/json.h"
#include "data/guide.h"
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
    using Feature = data::gameFeatures::Feature;
    void registGameFeature(stage::Node& window, Feature feature);
    void removeGameFeature(Feature feature);  // closes its topmost window
    Feature currentFeature() const { return features_.empty() ? Feature{} : features_.back().feature; }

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
        Feature feature;
    };
    std::map<int, std::weak_ptr<stage::Node>> components_;
    std::vector<FeatureWindow> features_;  // the one opened last is the last
};

inline GuideManager* g_guideManager = nullptr;

// The main windows by number, for the tutorial and for whoever leads the player to one.
namespace gameFeatures {

using Feature = data::gameFeatures::Feature;
using enum data::gameFeatures::Feature;

struct Para {
    int type{}, val{};  // page of the forge, and what is chosen there
    int tag{};          // tab of the shop
    int activity_id{}, params{};
    std::function<void()> closeCallback{};  // of shop and forge
};
// Opens it anew where it is open already.
void gotoGameFeature(Feature feature, const Para& para = {});

}  // namespace gameFeatures

// Somebody speaks: the text is written letter by letter. The first tap completes it, the next ends the speech, runs the
// callback and lets the tutorial go on.
namespace dialogue {
enum Place { left = 1, middle, right };
struct Options {
    int picId = 0;                            // a picture to speak about; then there is no name
    int generalNameId = 0, generalPicId = 0;  // text and sprite; without a sprite the adviser speaks
    int generalPosType = middle;
    bool isFromGuide = false;  // in the tutorial's letters
};
stage::NodePtr create(std::string text, std::function<void()> clickCallback, Options options);
}  // namespace dialogue
