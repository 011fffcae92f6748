#pragma once
namespace data {
struct General;
}

// Functions that several windows of the world map share.
namespace windowParts {

// A general by original id. If the table has none, the result is null and the log says so.
const data::General* generalOf(int originalId);
// The share of the time from `begin` to `end` that has passed, in percent.
double percentPassed(long long begin, long long end);

}  // namespace windowParts

// The stamina that it costs to end a march at once, so many tiles before its target.
int marchFinishStamina(int type, double tiles);
