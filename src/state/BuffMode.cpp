/*
 * Combines the player's own buffs with the bonuses of a general stationed in a building, and
 * applies the sum to a number. A lookup by id or key finds the row of Buff, finalValue adds up
 * both sources, and Final::applied picks the arithmetic by the row's kind. The sums of generals
 * are kept per place in byPlace_, are filled by requests, and are dropped for a place once it is
 * found to have no general. The getters that take a place may wait for the server when nothing is
 * held for it.
 */
#include "state/BuffMode.h"

#include <algorithm>
#include <cmath>

#include "core/clock.h"
#include "core/vhHttpEx.h"
#include "data/tables.h"
#include "state/PlayerBuildMode.h"

namespace {

// Waiting and non-waiting requests share this method, and both end in storePlaces.
constexpr auto generalBuffMethod = "player/getGeneralBuffByBuild";

// No buff and nothing that buffs raise is meant to be larger. Two such values together still fit an int.
double bounded(double value) { return std::clamp(value, -1e9, 1e9); }

// The sum of the buffs of a general and the general's equipment at one place. The server sends rates as fractions here.
std::shared_ptr<const BuffMode::PlaceBuffs> sumOf(const Value& place) {
    auto sums = std::make_shared<BuffMode::PlaceBuffs>();
    for (const char* source : {"general", "equip"}) {
        // General and equipment add up under one name: a rate of 0.05 from the one and 0.02 from
        // the other become 500 + 200 = 700. Values of other kinds are added as they came.
        place[source].each([&](std::string_view key, const Value& value) {
            const data::Buff* buff = data::buffNamed(key);
            // Leaves only this key out; the rest of the place still counts.
            if (!buff) return host::warnOnce("no Buff " + std::string(key));
            (*sums)[buff->name] += value.number() * (buff->buff_type == data::BuffKind::rate ? 10000 : 1);
        });
    }
    // 0.07 * 10000 is slightly above 700, and rounding it up later would give 701.
    for (auto& [key, value] : *sums) value = bounded(std::round(value * 1e6) / 1e6);
    return sums;
}

const data::Buff* buffById(int id) {
    const data::Buff* buff = g_data->buff.find(id);
    if (!buff) host::warnOnce("no Buff " + std::to_string(id));
    return buff;
}

const data::Buff* buffByKey(std::string_view key) {
    const data::Buff* buff = data::buffNamed(key);
    if (!buff) host::warnOnce("no Buff " + std::string(key));
    return buff;
}

}  // namespace

// ---- the player's own buffs

void BuffMode::RequestDataAsync(std::optional<double> secondsAway) {
    constexpr double longAway = 20;
    // A missing value counts as 20 seconds, so a call without an argument passes this test.
    if (secondsAway.value_or(longAway) >= longAway) RequestData_Async();
}

void BuffMode::rebuild(const PlayerBuffs& buffs) {
    // Starts from 0, which means that no timed part is known; otherwise the end of a part from the
    // previous block could survive.
    firstEnd_ = 0;
    for (const auto& [key, buff] : buffs) {
        // The parts of a buff without a value must not set firstEnd_, so their end causes no
        // request.
        if (buff.v == 0) continue;
        for (const auto& part : buff.tmp)
            if (firstEnd_ == 0 || part.expire_time < firstEnd_) firstEnd_ = part.expire_time;
    }
}

void BuffMode::updateTimeBaseBuffs() {
    if (firstEnd_ != 0 && firstEnd_ < g_clock->getCurServerTime()) RequestDataAsync();
}

double BuffMode::valueOf(std::string_view key) {
    const Ptr buffs = GetData();
    if (!buffs) return 0;
    const auto found = buffs->find(key);
    return found == buffs->end() ? 0 : bounded(found->second.v);
}

void BuffMode::forget() {
    Model::forget();
    clearAllGeneralBuff();
}

// ---- buffs of generals in buildings

void BuffMode::RequestAllGeneralBuffData(bool isAsync) {
    const auto builds = g_PlayerBuildMode->GetData();
    if (!builds) return;
    std::vector<int> places;
    for (const auto& [id, build] : *builds)
        if (build.general_id_1 != 0) places.push_back(build.position);
    RequestGeneralBuffDataByPositions(places, isAsync);
}

void BuffMode::RequestGeneralBuffDataByPositions(const std::vector<int>& places, bool isAsync) {
    std::vector<int> garrisoned;
    for (const int place : places) {
        // Only places with a general are asked for. With {3, 5} and a general only in 5, the sums
        // of 3 are erased and the request carries [5].
        const auto build = g_PlayerBuildMode->FindBuild_Place(place);
        if (build && build->general_id_1 != 0)
            garrisoned.push_back(place);
        else
            clearGeneralBuffByPosition(place);
    }
    if (garrisoned.empty()) return;

    const Json fields = {{"position", garrisoned}};
    // The list is captured by copy because a posted request is answered after this function has
    // returned. If the request fails, the old sums stay.
    const auto take = [this, garrisoned](const Reply& reply) {
        if (reply) storePlaces(garrisoned, reply.data);
    };
    if (isAsync)
        g_vhHttp->post(generalBuffMethod, fields, take);
    else
        take(g_vhHttp->ask(generalBuffMethod, fields));
}

void BuffMode::storePlaces(const std::vector<int>& asked, const Value& reply) {
    const Value places = reply["generalBuff"];
    // Writes an entry for each place asked for, so that getGeneralBuffData finds one and doesn't
    // ask again. The reply's keys are the places as decimal text.
    for (const int place : asked) byPlace_[place] = sumOf(places[std::to_string(place)]);
    NotificationUpdateShow();
}

void BuffMode::RequestGeneralBuffData(int place, bool isAsync) { RequestGeneralBuffDataByPositions({place}, isAsync); }

void BuffMode::RequestGeneralBuffAsync(int place) {
    if (place > 0) RequestGeneralBuffData(place, true);
}

std::shared_ptr<const BuffMode::PlaceBuffs> BuffMode::getGeneralBuffData(int place) {
    const auto build = g_PlayerBuildMode->FindBuild_Place(place);
    // Checked before byPlace_, so sums that are still held for a general who has left are not
    // returned.
    if (!build || build->general_id_1 == 0) return nullptr;
    if (!byPlace_.contains(place)) {
        // The request has to be the waiting kind, since the result is read from byPlace_ straight
        // after it.
        patience_.tries([&] {
            RequestGeneralBuffData(place);
            return byPlace_.contains(place);
        });
    }
    const auto found = byPlace_.find(place);
    // The caller shares ownership: a later request puts a new map in place and leaves this one
    // unchanged.
    return found == byPlace_.end() ? nullptr : found->second;
}

void BuffMode::clearGeneralBuffByPosition(int place) { byPlace_.erase(place); }
void BuffMode::clearAllGeneralBuff() { byPlace_.clear(); }

// ---- values

const data::Buff* BuffMode::getBuffConfigByKeyName(std::string_view key) { return data::buffNamed(key); }

BuffMode::Final BuffMode::finalValue(const data::Buff* buff, int place) {
    if (!buff) return {};
    // A negative value of the player's own counts as 0 here, unlike in valueOf, while the
    // general's sum is added with its sign. Own -300 and 500 from the general give 500, not 200.
    double value = std::max(0.0, valueOf(buff->name));
    if (const auto general = place > 0 ? getGeneralBuffData(place) : nullptr)
        if (const auto found = general->find(buff->name); found != general->end()) value += found->second;
    return {value, buff->buff_type};
}

// Rates round up to whole numbers: 101 with a value of 1000 is 111.1 and gives 112.
double BuffMode::Final::applied(double x) const {
    // Multiplied first, so that 100 and 1000 give 110; what is left of inexact numbers must not round up.
    if (type == data::BuffKind::rate) return bounded(std::ceil(x * (10000 + value) / 10000 - 1e-9));
    // A fixed buff is added without rounding, and x passes unchanged through any other kind.
    return type == data::BuffKind::fixed ? bounded(x + value) : x;
}

BuffMode::Final BuffMode::getFinalBuffValueByBuffKeyName(std::string_view key, int place) {
    return finalValue(buffByKey(key), place);
}
BuffMode::Final BuffMode::getFinalBuffValueByBuffId(int id, int place) { return finalValue(buffById(id), place); }

double BuffMode::calculateFinalValueByBuffKeyName(double x, std::string_view key, int place) {
    return getFinalBuffValueByBuffKeyName(key, place).applied(x);
}
double BuffMode::calculateFinalValueByBuffId(double x, int id, int place) {
    return getFinalBuffValueByBuffId(id, place).applied(x);
}

bool BuffMode::IsBuffWorkingByKeyName(std::string_view key, int place) {
    const Ptr buffs = GetData();
    // The key must be among the player's own buffs; a bonus from the general alone doesn't count
    // as working.
    if (!buffs || !buffs->contains(key)) return false;
    // A buff whose sum is 0 still works while one of its timed parts runs.
    return getFinalBuffValueByBuffKeyName(key, place).value != 0 ||
           getBuffEndTimeByKeyName(key) > g_clock->getCurServerTime();
}
bool BuffMode::IsBuffWorkingByBuffId(int id, int place) {
    const data::Buff* buff = buffById(id);
    return buff && IsBuffWorkingByKeyName(buff->name, place);
}

// Takes the latest end, whereas firstEnd_ holds the earliest: for parts that end at 500 and 900
// this returns 900, though a refresh is due after 500.
long long BuffMode::getBuffEndTimeByKeyName(std::string_view key) {
    const Ptr buffs = GetData();
    if (!buffs) return 0;
    const auto found = buffs->find(key);
    long long end = 0;
    if (found != buffs->end())
        for (const auto& part : found->second.tmp) end = std::max(end, part.expire_time);
    return end;
}
long long BuffMode::getBuffEndTimeByBuffId(int id) {
    const data::Buff* buff = buffById(id);
    return buff ? getBuffEndTimeByKeyName(buff->name) : 0;
}
