/*
 * Wraps a continuation into the callback that g_Account expects. Agreement is tested first, and
 * result only decides whether a refusal is shown.
 */
#include "game/login/refusals.h"

#include "kit/airBox.h"
#include "kit/msgBox.h"

Account::Done unlessRefused(std::function<void(const Value&)> next) {
    return [next = std::move(next)](bool result, const Value& data) {
        if (Account::agrees(data)) return next(data);
        if (result) g_airBox->show(Account::refusalText(data), Ctp::error);
    };
}

Account::Done unlessChannelRefuses(std::function<void()> next) {
    return [next = std::move(next)](bool result, const Value& data) {
        if (Account::agrees(data)) return next();
        // The answer's own message wins; refusalText is the fallback.
        if (result) g_msgBox->show("verfity fail" + data["message"].text(Account::refusalText(data)));
    };
}
