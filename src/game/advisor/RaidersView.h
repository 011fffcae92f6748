#pragma once
#include "kit/BaseLayer.h"

namespace data {
struct Secretary;
}

// The adviser's report: how far three things have come, what to do next for each, and a grade.
class RaidersView : public BaseLayer {
public:
    enum Mode { military = 1, internal };
    static constexpr int adviser = 1030061, marshal = 1030018;  // sprites

    explicit RaidersView(int mode = military);

private:
    int addRow(int group);  // gives its percentage
    void explain(const data::Secretary& target);
    void showGrade(int lowestPercent);
    void showEstimate(std::string_view label, const char* text, int percent);

    int level_;
};
