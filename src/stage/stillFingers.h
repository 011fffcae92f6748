#pragma once

namespace stage {

// While one exists, moves of fingers are ignored, so that lists and maps stay where they are.
class StillFingers {
public:
    StillFingers() { ++count_; }
    ~StillFingers() { --count_; }
    StillFingers(const StillFingers&) = delete;
    StillFingers& operator=(const StillFingers&) = delete;

    static bool any() { return count_ > 0; }

private:
    static inline constinit int count_ = 0;
};

}  // namespace stage
