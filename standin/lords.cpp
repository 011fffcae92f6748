/*
 * Works out what the armies of other lords are doing from the area, the slot and the time. The
 * time gives each slot a cycle, the cycle gives at most one errand, and the errand's four times
 * decide which of its marches is written to the queue. A march id holds the army and the cycle, so
 * the same errand can be computed again from the id. Hence cycleAt and the departure time in
 * errand() must use the same offset, and ids must be packed and unpacked in the same way.
 */
#include "standin/lords.h"

#include <cmath>

#include "data/tables.h"
#include "standin/records.h"

namespace standin {
namespace {

using Kind = data::m_MapOriginType;

constexpr int slots = 18;             // armies in an area
constexpr std::int64_t period = 240;  // seconds from one errand of an army to the next
constexpr double pace = 4;            // seconds for each tile
// battle has the same value as fightLasts in marches.h, for which the map shows a fight.
constexpr int battle = 6, work = 70;  // seconds that they last
// Each army has room for perArmy cycles above firstMarch, and each cycle takes four ids, of which
// the stages use three.
constexpr long long firstMarch = 1'000'000'000'000, perArmy = 10'000'000;

struct Habit {
    int goes, works, returns;
    bool fights;
    int first, last;  // the kinds of its targets, from the first to the last
};
// A row is drawn with chance % 8, so a row that appears twice comes up twice as often: two of the
// eight gather and two hunt. The ranges of kinds rely on the order of the values in Kind.
constexpr Habit habits[] = {
    {101, 102, 103, false, Kind::world_gold, Kind::world_iron},     // gathers
    {201, 0, 203, true, Kind::monster_small, Kind::monster_small},  // hunts
    {101, 102, 103, false, Kind::world_gold, Kind::world_iron},
    {201, 0, 203, true, Kind::monster_small, Kind::monster_small},
    {601, 0, 602, false, Kind::player_home, Kind::player_home},   // scouts
    {301, 0, 303, true, Kind::player_home, Kind::player_home},    // attacks
    {202, 0, 203, true, Kind::monster_boss, Kind::monster_boss},  // a rally
    {502, 0, 506, true, Kind::player_home, Kind::player_home},
};

// Null if no landmark of the area fits. The pointers outlive the call, so landmarksOf must hand
// out storage that lasts. With `other`, a lord can't choose his own castle as the target.
const Landmark* pick(int area, int first, int last, unsigned chance, const Landmark* other = nullptr) {
    std::vector<const Landmark*> fitting;
    for (const Landmark& mark : landmarksOf(area))
        if (mark.kind >= first && mark.kind <= last && &mark != other) fitting.push_back(&mark);
    return fitting.empty() ? nullptr : fitting[chance % fitting.size()];
}

std::optional<Errand> errand(int area, int slot, std::int64_t cycle) {
    const unsigned army = static_cast<unsigned>(area * slots + slot);
    // The same army and cycle must give the same number, or errandOfMarch would find another
    // errand. The choices below divide it by different values so that they vary apart from each
    // other.
    const unsigned chance = mixed(army ^ mixed(static_cast<unsigned>(cycle)));
    const Habit& habit = habits[chance % std::size(habits)];
    Errand made;
    made.from = pick(area, Kind::player_home, Kind::player_home, chance / 11);
    made.to = made.from ? pick(area, habit.first, habit.last, chance / 101, made.from) : nullptr;
    // Without a castle to leave, without a fitting target or with a shielded castle as the target,
    // the slot stays idle for this cycle.
    if (!made.to || (made.to->kind == Kind::player_home && isShielded(*made.to))) return {};
    made.goes = habit.goes;
    made.works = habit.works;
    made.returns = habit.returns;
    made.fights = habit.fights;
    // Three of four draws win, but a boss is never beaten.
    made.won = habit.fights && chance / 7 % 4 != 0 && made.to->kind != Kind::monster_boss;
    // A target 3 tiles away in x and 4 in y is 5 tiles off and takes 20 seconds; next to the
    // castle the minimum of 5 applies.
    const auto way = std::max<std::int64_t>(
        5, std::llround(pace * std::hypot(made.to->x - made.from->x, made.to->y - made.from->y)));
    // The offset spreads the departures over the period. With an offset of 100, cycle 4 sets out
    // at 4 * 240 - 100 = 860 and cycle 5 at 1100.
    made.out = cycle * period - mixed(army) % period;
    made.there = made.out + way;
    made.back = made.there + (habit.works ? work : habit.fights ? battle : 0);
    made.home = made.back + way;
    // The cycle is packed modulo perArmy, so the id gives back the true cycle as long as that is
    // below perArmy.
    made.id = firstMarch + (static_cast<long long>(army) * perArmy + cycle % perArmy) * 4;
    made.chance = chance;
    return made;
}

// Reverses the departure time in errand(): with an offset of 100, the time 1000 gives 1100 / 240 =
// 4, which left at 860. The errand found has therefore already set out.
std::int64_t cycleAt(int area, int slot, std::int64_t now) {
    return (now + mixed(static_cast<unsigned>(area * slots + slot)) % period) / period;
}

// The generals of the army, each with a type of soldiers.
Json troopsOf(const Errand& errand) {
    // Built once, on the first call, so g_data must be loaded by then.
    static const std::vector<int> generals = [] {
        std::vector<int> all;
        for (const data::General& general : g_data->general)
            if (!std::ranges::count(all, general.general_original_id)) all.push_back(general.general_original_id);
        return all;
    }();
    Json troops = Json::object();
    // One to six draws; a general drawn twice keeps the later type, so the army can be smaller
    // than the number of draws.
    for (unsigned i = 0; i < 1 + errand.chance / 3 % 6 && !generals.empty(); ++i)
        troops[std::to_string(generals[mixed(errand.chance + i) % generals.size()])] = 1 + mixed(errand.chance - i) % 4;
    return troops;
}

}  // namespace

std::vector<Errand> errandsOf(int area, std::int64_t now) {
    std::vector<Errand> all;
    for (int slot = 0; slot < slots; ++slot)
        if (auto made = errand(area, slot, cycleAt(area, slot, now))) all.push_back(*made);
    return all;
}

std::optional<Errand> errandOfMarch(long long march) {
    // Dividing by 4 drops the stage, so the marches of one errand all lead back to it.
    const long long number = (march - firstMarch) / 4, army = number / perArmy;
    if (march < firstMarch || army >= 1LL * areas * areas * slots) return {};
    return errand(static_cast<int>(army / slots), static_cast<int>(army % slots), number % perArmy);
}

void addLords(Json& queue, const Json& block, const std::set<long long>& gone, int area, std::int64_t now) {
    // What the block holds at a landmark goes before the landmark's own element, which counts as
    // unowned. The block must have a Map, since a lookup in a const object doesn't add one.
    const auto end = [&](const Landmark& mark) -> Json {
        const std::string id = std::to_string(mark.id);
        if (const auto known = block["Map"].find(id); known != block["Map"].end())
            return {{"map_element_id", (*known)["map_element_id"]},
                    {"player_id", (*known)["player_id"]},
                    {"guild_id", (*known)["guild_id"]}};
        return {{"map_element_id", mark.element}, {"player_id", 0}, {"guild_id", 0}};
    };
    for (const Errand& errand : errandsOf(area, now)) {
        const std::string lord = std::to_string(errand.from->id);
        if (now >= errand.home || !block["Map"].contains(lord) || gone.contains(errand.to->id)) continue;
        enum { goes, works, returns } stage = now < errand.back ? goes : returns;
        // A fighting army keeps its first march until the battle is over, although the end time of
        // that march has passed. An army that works gets a march of its own for the stay, with
        // both ends at the target.
        if (stage == goes && errand.works && now >= errand.there) stage = works;
        const Landmark &from = stage == goes ? *errand.from : *errand.to,
                       &to = stage == returns ? *errand.from : *errand.to;
        const std::int64_t begin = stage == goes ? errand.out : stage == works ? errand.there : errand.back;
        const std::int64_t over = stage == goes ? errand.there : stage == works ? errand.back : errand.home;
        // The values of the stages, 0 to 2, are part of the id and also the index into types.
        const long long id = errand.id + stage;
        const int types[] = {errand.goes, errand.works, errand.returns};
        queue["Queue"][std::to_string(id)] = {{"id", id},
                                              {"player_id", errand.from->id},
                                              {"guild_id", allianceOf(*errand.from)},
                                              {"army_id", id},
                                              {"parent_queue_id", 0},
                                              {"type", types[stage]},
                                              {"from_x", from.x},
                                              {"from_y", from.y},
                                              {"from_map_id", from.id},
                                              {"to_x", to.x},
                                              {"to_y", to.y},
                                              {"to_map_id", to.id},
                                              {"create_time", begin},
                                              {"end_time", over},
                                              {"accelerate_info", {{"second", over - begin}}},
                                              {"army_type", troopsOf(errand)},
                                              {"target_info", {{"speed", 120}}},
                                              {"rowversion", 1}};
        for (const Landmark* mark : {&from, &to}) queue["MapElement"][std::to_string(mark->id)] = end(*mark);
    }
}

}  // namespace standin
