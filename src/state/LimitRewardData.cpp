/*
 * Searches the held list in its order for a gift with status 0, giving null without a list or a
 * match.
 */
#include "state/LimitRewardData.h"

std::shared_ptr<const OnlineAward> LimitRewardData::current() const {
    if (!held()) return nullptr;
    const auto found = std::ranges::find(*held(), 0, &OnlineAward::status);
    return found == held()->end() ? nullptr : part(&*found);
}
