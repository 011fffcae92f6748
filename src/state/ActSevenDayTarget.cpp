/*
 * Caches whether a target is reached but not taken, so getResult() needn't search.
 */
#include "state/ActSevenDayTarget.h"

void ActSevenDayTarget::rebuild(const std::vector<PlayerTarget>& targets) {
    claimable_ = std::ranges::any_of(targets, &PlayerTarget::claimable);
}
