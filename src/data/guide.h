#pragma once
#include "data/values.h"

namespace data {

struct Guide {  // res/data/Guide.json
    int id{};
};

struct GuideSteps {  // res/data/GuideSteps.json
    int id{};
};

struct Guide_tigger {  // res/data/Guide_tigger.json
    int id{};
};

}  // namespace data
