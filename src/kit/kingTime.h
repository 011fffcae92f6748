#pragma once

// The countdown to a war. However often it is asked for, one shows at a time.
namespace kingTime {
void show(long long secondsLeft);
}
