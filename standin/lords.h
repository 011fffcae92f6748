#pragma once
#include <optional>

#include "standin/land.h"

// The armies of other lords. From each area some of them set out again and again: to gather, to hunt, to scout, to
// fight. Where they are follows from the time alone, so nothing has to be stored.
namespace standin {

struct Errand {
    const Landmark *from{}, *to{};
    int goes{}, works{}, returns{};  // types of its marches; `works` is 0 where the army does nothing at the target
    bool fights{}, won{};
    std::int64_t out{}, there{}, back{}, home{};  // times at which the army sets out, arrives, turns back and is home
    long long id{};                               // id of the first march; the others follow it
    unsigned chance{};
};

// The errands from that area that are under way or have just ended.
std::vector<Errand> errandsOf(int area, std::int64_t now);
// The errand to which a march belongs, or nothing.
std::optional<Errand> errandOfMarch(long long march);

// Adds the marches around an area to {Queue, Player, Guild, MapElement}. `block` holds what stands there. No army
// marches to a landmark in `gone`.
void addLords(Json& queue, const Json& block, const std::set<long long>& gone, int area, std::int64_t now);

}  // namespace standin
