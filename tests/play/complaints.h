#pragma once
#include <string>
#include <vector>

// Collects problems that the client only logs before it plays on: errors in callbacks, and missing texts, animations
// and sounds.
class Complaints {
public:
    Complaints();
    ~Complaints();
    Complaints(const Complaints&) = delete;

    const std::vector<std::string>& all() const { return all_; }
    // The problems since the last call, one on each line; "" when there are none.
    std::string take();

private:
    std::vector<std::string> all_;
};
