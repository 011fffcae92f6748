#pragma once
#include "kit/BaseLayer.h"

namespace data {
struct Secretary;
}

// The adviser's report: the progress in each group of targets, the next target of each, and a grade.
class RaidersView : public BaseLayer {
public:
    enum Mode { military = 1, internal };
    static constexpr int adviser = 1030061, marshal = 1030018;  // sprite ids

    explicit RaidersView(int mode = military);

private:
    int addRow(int group);  // returns the group's progress in percent
    void explain(const data::Secretary& target);
    void showGrade(int lowestPercent);
    void showEstimate(std::string_view label, const char* text, int percent);

    int level_;
};
