#pragma once
#include "state/model.h"

// One of the seven-day targets, an entry of "PlayerTarget".
struct PlayerTarget {
    long long id{};
    int target_id{};
    long long current_value{}, target_value{};
    int award_status{};  // 0: not taken
    long long date_end{};

    bool reached() const { return current_value >= target_value; }
    bool claimable() const { return reached() && award_status == 0; }
};

class ActSevenDayTarget : public Model<std::vector<PlayerTarget>> {
public:
    ActSevenDayTarget() : Model("PlayerTarget") {}

    bool getResult() const { return claimable_; }  // a reward can be claimed

protected:
    void rebuild(const std::vector<PlayerTarget>& targets) override;

private:
    bool claimable_ = false;
};

inline ActSevenDayTarget* g_actSevenDayTarget = nullptr;
