#pragma once
#include <span>

#include "standin/land.h"
#include "standin/server.h"

// The four towns around the royal city. While the war for the throne runs, each brings points to its owner, and the
// rivals march on them. `war` is the war's record {start, end, …}. Maps and marches use throne.h instead.
namespace standin {

// One side of the war, by the names of its fields in that record.
struct Side {
    const char *towns, *earned;  // when each town was taken, and the points from towns that were lost again
};
inline constexpr Side ourSide{"towns", "earned"}, theirSide{"rivalTowns", "rivalsEarned"};

std::span<const Landmark> towns();
void openTowns(Json& war);  // resets the war: nobody holds a town
bool holds(const Json& war, const Side& side, long long town);
long long pointsOf(const Json& war, const Side& side, std::int64_t now);
bool guardsATown(const Json& march);
void raidTowns(Call& call, Json& war);  // lets the rivals' raids happen that are due

}  // namespace standin
