#pragma once
#include <functional>
#include <map>
#include <string>

#include "core/json.h"
#include "data/guide.h"
#include "stage/node.h"

// The tutorial. Its guides and their steps are written in tools/content/tables/lands_guide.py.
//
// - The tutorial can't see what the player does. So a window that takes part registers its controls, and calls
//   `execute` when it has opened, when its request has succeeded and when it closes. `execute` ends the shown step
//   and shows the next one.
// - Ordered guides come one after the other. Each of the others waits for a condition, then until no window is open
//   and no gains are on show. A guide to a control of a window begins inside that window instead.
// - While a window covers the target of a step, the mask over the screen is hidden.
// - A guide that gets stuck begins again or is given up.
// - Guides exist only after `resume()`, so tests that skip the loading screen see none.

class GuideStep;

// Decides which step is shown at which time.
class GuideManager {
public:
    const GuideStep* getLastShowStep() const;  // the step on the screen; null: notices may be shown

    // Ends the step on the screen and shows the next one if it may be shown now. Returns whether it showed one.
    bool execute();
    // Steps with the number `id` point at this control, for as long as it is on the screen.
    void registComponent(int id, stage::Node& control);
    stage::Node* component(int id) const;
    void clearGuideLayer();  // ends the step on the screen

    // Marks a window as that of a feature, for as long as it is on the screen.
    using Feature = data::gameFeatures::Feature;
    void registGameFeature(stage::Node& window, Feature feature);
    void removeGameFeature(Feature feature);  // closes the topmost window of the feature
    Feature currentFeature() const { return features_.empty() ? Feature{} : features_.back().feature; }

    // The value for the field `steps` of a request that ends a step. It tells the server about the progress; null when
    // there is none to save.
    Json getToSaveStepId() const;
    Json withSteps(Json fields) const {  // adds that field to a request that may end a step
        if (Json steps = getToSaveStepId(); !steps.isNull()) fields["steps"] = std::move(steps);
        return fields;
    }

    bool isHaveDialogueOnShow = false, isHaveAnimatureOnShow = false;  // while one of them is true, no step is shown

    void resume();  // continues the saved progress; called when the player enters the game

private:
    struct FeatureWindow {
        stage::Node* window;
        Feature feature;
    };
    std::map<int, std::weak_ptr<stage::Node>> components_;
    std::vector<FeatureWindow> features_;  // in the order of opening
};

inline GuideManager* g_guideManager = nullptr;

// The main windows by number, for the tutorial and for buttons that lead to them.
namespace gameFeatures {

using Feature = data::gameFeatures::Feature;
using enum data::gameFeatures::Feature;

struct Para {
    int type{}, val{};  // page of the forge, and the item that is selected there
    int tag{};          // tab of the shop
    int activity_id{}, params{};
    std::function<void()> closeCallback{};  // for shop and forge
};
// Opens the feature's window. If it is already open, it is closed first.
void gotoGameFeature(Feature feature, const Para& para = {});

}  // namespace gameFeatures

// A speech, written letter by letter. The first tap completes the text. The next tap closes the speech, runs the
// callback and lets the tutorial continue.
namespace dialogue {
enum Place { left = 1, middle, right };
struct Options {
    int picId = 0;                            // a picture in place of the speaker's name
    int generalNameId = 0, generalPicId = 0;  // text id and sprite id; without a sprite the adviser speaks
    int generalPosType = middle;
    bool isFromGuide = false;  // uses the tutorial's font
};
stage::NodePtr create(std::string text, std::function<void()> clickCallback, Options options);
}  // namespace dialogue
