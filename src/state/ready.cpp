/*
 * Requests a model's block in the background and limits how often, with one waiting time per
 * model.
 */
#include "state/ready.h"

#include <unordered_map>

#include "host/clock.h"
#include "state/perPlayer.h"

namespace {
constexpr double longestAnswer = 12, rest = 60;
constinit PerPlayer<std::unordered_map<const BlockModel*, double>> m_askAgainAt;
}  // namespace

void fetchAside(BlockModel& model) {
    double& askAgainAt = (*m_askAgainAt)[&model];
    if (host::clock::steady() < askAgainAt) return;
    // Set before the request, so that screens refreshing meanwhile don't send it again.
    askAgainAt = host::clock::steady() + longestAnswer;
    // Looks the entry up again, because the map may have been reset since.
    const auto answered = [&model](const Reply& reply) {
        if (!reply) (*m_askAgainAt)[&model] = host::clock::steady() + rest;
    };
    model.request(answered, Busy::quiet);
}
