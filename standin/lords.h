#pragma once
#include <optional>

#include "standin/land.h"

// The armies of other lords. From each area some set out again and again: to gather, to hunt, to look around, to fight.
// What they do at any time follows from that time alone, so nothing has to be kept.
namespace standin {

struct Errand {
    const Landmark *from{}, *to{};
    int goes{}, works{}, returns{};  // its marches' types; `works` is 0 where nothing is done at the target
    bool fights{}, won{};
    std::int64_t out{}, there{}, back{}, home{};  // when it sets out, arrives, turns back and is home
    long long id{};                               // of the first march; the others follow it
    unsigned chance{};
};

// Those from that area that are on their way, and those that have just come home.
std::vector<Errand> errandsOf(int area, std::int64_t now);
// The one to which a march belongs, or nothing.
std::optional<Errand> errandOfMarch(long long march);

// Adds the marches around an area to {Queue, Player, Guild, MapElement}; `block` is what stands there, and nobody
// marches to what is gone.
void addLords(Json& queue, const Json& block, const std::set<long long>& gone, int area, std::int64_t now);

}  // namespace standin
