/*
 * Answers questions about a battle from its stored state and queues the messages that it sends.
 * The status decides the round, and the round decides who attacks. Lookups return pointers into
 * the battle's own vectors, so adding or erasing elements can invalidate them. An engine's crew
 * follows from the marches, and its holder from the crew.
 */
#include "standin/siege/battle.h"

namespace standin::siege {

long long Army::soldiers() const {
    long long all = 0;
    for (const Unit& unit : units) all += unit.num;
    return all;
}

// A gift of 25 gives 0.25, a missing one 0.
double Fighter::added(Gift gift) const {
    const auto known = gifts.find(static_cast<int>(gift));
    return known == gifts.end() ? 0 : known->second / 100;
}

// Stretches count from 0, so staying at a ram is 300 + 1 + 1 = 302. The errands atHome, atGate and
// atBase have no number for staying: there returning gives the 2, as in 102.
int March::type() const {
    const bool stays = errand != atHome && errand != atGate && errand != atBase;
    return errand + 1 + (stays ? int(stretch) : int(stretch == returning));
}

bool Battle::attacks(long long side) const {
    // The bool serves as an index: `guilds[0]` attacks in the first round, `guilds[1]` in the
    // second.
    if (war == War::guild) return side == guilds[isSecondRound()].id;
    return isSecondRound() ? side == attackCamp : side != owner;
}

bool Battle::takesPart(long long side) const { return !isInCity() || side == attackCamp || side == defendCamp; }

long long Battle::defenders() const { return war == War::guild ? guilds[!isSecondRound()].id : owner; }

long long Battle::killsOf(long long side) const {
    long long all = 0;
    for (const Fighter& one : fighters) all += one.side == side ? one.kills : 0;
    return all;
}

double Battle::science(long long side, int kind) const {
    const auto known = sciences.find(kind);
    return side == fighters.front().side && known != sciences.end() ? known->second : 0;
}

Fighter* Battle::fighter(long long id) {
    const auto found = std::ranges::find(fighters, id, &Fighter::id);
    return found == fighters.end() ? nullptr : &*found;
}

Building* Battle::building(long long id) {
    const auto found = std::ranges::find(buildings, id, &Building::id);
    return found == buildings.end() ? nullptr : &*found;
}

March* Battle::marchOf(const Army& army) {
    const auto found = std::ranges::find(marches, army.id, &March::army);
    return found == marches.end() ? nullptr : &*found;
}

std::vector<March*> Battle::crewOf(const Building& engine) {
    std::vector<March*> crew;
    for (March& march : marches)
        if (march.stretch == March::staying && march.target == engine.id) crew.push_back(&march);
    std::ranges::sort(crew, {}, &March::id);  // the first army that came holds the engine
    return crew;
}

Fighter* Battle::holderOf(const Building& engine) {
    const auto crew = crewOf(engine);
    return crew.empty() ? nullptr : fighter(crew.front()->fighter);
}

// No fighter is named, so the message goes to every player; tellMarch() names the march's owner.
void Battle::tell(const char* type, Json fields) {
    fields["type"] = type;
    news.push_back({Json{{"type", war == War::guild ? "cross" : "citybattle"}, {"Data", std::move(fields)}}});
}

void Battle::tellMarch(const March& march, const char* msg) {
    news.push_back({Json{{"type", "queue"}, {"msg", msg}}, march.fighter});
}

}  // namespace standin::siege
