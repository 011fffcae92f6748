// Marches that are to arrive sooner: by an item, or at once for stamina.
#include <cmath>

#include "data/settings.h"
#include "standin/controllers.h"
#include "standin/marches.h"
#include "standin/rules.h"

namespace standin {
namespace {

constexpr int withStamina = -1, onACastle = 301;

// By the way that is left; gems stand in for the points that he lacks.
void payForTheRest(Call& call, const Json& march) {
    constexpr int gemsPerPoint = 40;
    const auto at = [&](const char* field) { return static_cast<double>(numberIn(march, field)); };
    const double share = (at("end_time") - static_cast<double>(call.now)) / (at("end_time") - at("create_time"));
    const double tiles = std::floor(std::hypot(at("to_x") - at("from_x"), at("to_y") - at("from_y")) * share);
    const long long need = data::finishMarchStamina(tiles, numberIn(march, "type") == onACastle);
    const long long points = std::min(need, restoreStamina(call));
    pay(call, Consts::AllCurrencyType::Move, points);
    pay(call, Consts::AllCurrencyType::Gem, (need - points) * gemsPerPoint);
}

// Takes the price, and gives the seconds that it buys.
long long secondsBought(Call& call, const Json& march, int item) {
    static const std::map<int, int> percents = {{21701, 30}, {21702, 50}};
    const long long left = numberIn(march, "end_time") - call.now;
    if (item == withStamina) {
        payForTheRest(call, march);
        return left;
    }
    if (!percents.contains(item)) throw Refused{noItem};
    takeItem(call, item, 1);
    return left * percents.at(item) / 100;
}

void acceQueue(Call& call) {
    Json* found = findBy(marchesOf(call.player), "id", call.number("queueId"));
    if (!found || numberIn(*found, "end_time") <= call.now) throw Refused{nothingRuns};
    Json& march = *found;
    if (march["from_x"] == march["to_x"] && march["from_y"] == march["to_y"]) throw Refused{nothingRuns};
    const int item = static_cast<int>(call.number("itemId"));
    const long long cut = secondsBought(call, march, item);
    march["end_time"] = numberIn(march, "end_time") - cut;
    march["accelerate_info"]["log"].push_back({{"time", call.now}, {"itemId", item}, {"cutsecond", cut}});
    march["rowversion"] = numberIn(march, "rowversion") + 1;
}

}  // namespace

void addSpeedUps(Methods& methods) { methods["map/accequeue"] = acceQueue; }

}  // namespace standin
