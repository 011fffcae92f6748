#pragma once
namespace data {
struct General;
}

// What several of the map's windows do alike.
namespace windowParts {

// A general by his original id; nothing, and a line in the log, for one whom the table doesn't know.
const data::General* generalOf(int originalId);
// How much of the time between two moments has passed, in percent.
double percentPassed(long long begin, long long end);

}  // namespace windowParts

// The stamina that it takes to finish a march of that type so many tiles before its target.
int marchFinishStamina(int type, double tiles);
