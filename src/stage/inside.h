#pragma once
#include "stage/director.h"

namespace stage {

// Marks that a callback is running. While one exists, no step may begin and no node is released.
struct Director::Inside {
    explicit Inside(Director& director) : depth(director.inside_) { ++depth; }
    ~Inside() { --depth; }
    Inside(const Inside&) = delete;
    int& depth;
};

}  // namespace stage
