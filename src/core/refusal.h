#pragma once

// Within the callback of a posted request that failed: whether the server answered with an error code. If not, the
// answer was lost on the way, and the server may well have done what it was asked.
bool requestWasRefused();
