// Speeding up marches, by an item or at once for stamina.
#include <cmath>

#include "data/settings.h"
#include "standin/controllers.h"
#include "standin/marches.h"
#include "standin/rules.h"

namespace standin {
namespace {

constexpr int withStamina = -1, onACastle = 301;

// The tiles between the army and its target. Each earlier speed-up has changed its speed from that moment on.
double tilesLeft(const Json& march, std::int64_t now) {
    const Json uses = march.value("accelerate_info", Json::object()).value("log", Json::array());
    long long begin = numberIn(march, "create_time"), end = numberIn(march, "end_time");
    for (const Json& use : uses) end += numberIn(use, "cutsecond");
    double share = 1;
    const auto walkUntil = [&](long long time) {
        share *= static_cast<double>(end - time) / static_cast<double>(std::max(end - begin, 1LL));
        begin = time;
    };
    for (const Json& use : uses) {
        walkUntil(numberIn(use, "time"));
        end -= numberIn(use, "cutsecond");
    }
    walkUntil(now);
    const auto rest = [&](const char* from, const char* to) {
        return std::round(static_cast<double>(numberIn(march, to) - numberIn(march, from)) * share);
    };
    return std::hypot(rest("from_x", "to_x"), rest("from_y", "to_y"));
}

// Takes the price for the rest of the way. Gems replace missing stamina.
void payForTheRest(Call& call, const Json& march) {
    constexpr int gemsPerPoint = 40;
    const long long need = data::finishMarchStamina(tilesLeft(march, call.now), numberIn(march, "type") == onACastle);
    const long long points = std::min(need, restoreStamina(call));
    pay(call, Consts::AllCurrencyType::Move, points);
    pay(call, Consts::AllCurrencyType::Gem, (need - points) * gemsPerPoint);
}

// Takes the price and returns the seconds that it buys.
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

void addSpeedUps(Methods& methods) { methods["map/acceQueue"] = acceQueue; }

}  // namespace standin
