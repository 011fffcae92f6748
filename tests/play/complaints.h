#pragma once
#include <string>
#include <vector>

// Collects, while it lives, what the client only writes down and plays on from: errors caught at a border, and texts,
// animations and sounds that it had to do without.
class Complaints {
public:
    Complaints();
    ~Complaints();
    Complaints(const Complaints&) = delete;

    const std::vector<std::string>& all() const { return all_; }
    // Those since the last call, one a line; "" is good news.
    std::string take();

private:
    std::vector<std::string> all_;
};
