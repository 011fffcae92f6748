#include "state/ActSevenDayTarget.h"

void ActSevenDayTarget::rebuild(const std::vector<PlayerTarget>& targets) {
    claimable_ = std::ranges::any_of(targets, [](const PlayerTarget& target) {
        return target.current_value == target.target_value && target.award_status == 0;
    });
}
