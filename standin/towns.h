#pragma once
#include <span>

#include "standin/land.h"
#include "standin/server.h"

// The four towns around the royal city. Each brings points to whoever holds it while the war for the throne runs, and
// the rivals march on them. `war` is the war's record, {start, end, …}; what maps and marches ask stands in throne.h.
namespace standin {

// Who fights for them, by the fields of that record.
struct Side {
    const char *towns, *earned;  // since when each is held, and what those brought that were lost
};
inline constexpr Side ourSide{"towns", "earned"}, theirSide{"rivalTowns", "rivalsEarned"};

std::span<const Landmark> towns();
void openTowns(Json& war);  // nobody holds them
bool holds(const Json& war, const Side& side, long long town);
long long pointsOf(const Json& war, const Side& side, std::int64_t now);
bool guardsATown(const Json& march);
void raidTowns(Call& call, Json& war);  // the rivals do what is due

}  // namespace standin
