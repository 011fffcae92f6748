#pragma once

// The countdown to a war. Only one shows at a time.
namespace kingTime {
void show(long long secondsLeft);
}
