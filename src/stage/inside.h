#pragma once
#include "stage/director.h"

namespace stage {

// While one lives, callbacks are going on: no step may begin and nothing is let go.
struct Director::Inside {
    explicit Inside(Director& director) : depth(director.inside_) { ++depth; }
    ~Inside() { --depth; }
    Inside(const Inside&) = delete;
    int& depth;
};

}  // namespace stage
