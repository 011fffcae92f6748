#pragma once
#include "state/model.h"

// The lucky draw for gems.
struct LuckyDraw {
    int times{};           // number of draws used
    std::string end_time;  // "2016-07-10 23:59:59" on the server's own clock, or server time in seconds
};

class LuckyDrawData : public Model<LuckyDraw> {
public:
    LuckyDrawData() : Model("", "Lottery/checkQuickMoneyTimes") {}

    void countDraw();     // adds one used draw
    long long endTime();  // server time; 0 if it isn't known
    bool IsOpen();

protected:
    void rebuild(const LuckyDraw& draw) override;

private:
    long long endTime_ = 0;  // on the server's wall clock
};

inline LuckyDrawData* g_luckyDrawData = nullptr;
