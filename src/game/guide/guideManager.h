#pragma once

namespace data {
struct GuideSteps;
}

// The tutorial.
namespace guideManager {

const data::GuideSteps* getLastShowStep();  // the step that is shown now, or nothing

}  // namespace guideManager
