/*
 * Keeps the buffs that a fighter wears: adds them, evaluates their formulas and counts them down.
 * A buff stores only its type, id and remaining count, while its effect is looked up in the table
 * by id on each query. Ends of buffs go through `wear`, which also notes them in the set of lost
 * ones for the caller.
 */
#include "duel/buffs.h"

#include "data/tables.h"

namespace duel {
namespace {

using Types = unsigned;
template <class... Type>
constexpr Types types(Type... type) {
    // One bit per type, so `types(fixed, dizzy)` is 32 + 256 = 288. Types must stay below 32.
    return ((1u << type) | ...);
}

constexpr Types afterOwnTurn = types(attackAdd, skillLess, doubleHurt, suckBlood, addAtkRange, silence, confusion);
constexpr Types afterEnemyTurn = types(hurtSub, reflectHurt, suckBlood, doubleHurt, mianSi);

// The types of buffs that lose a count in each Phase, for the fighter who acts and for the other one.
constexpr struct {
    // Rows are indexed by `Phase`, so their order must match that enum. `reduceHurt` and
    // `backFullSp` stand in no row and never run down here.
    Types acting, other;
} countdowns[] = {
    {types(fixed), types(fixed)},
    {types(diaoXue, addMoveRange), types(diaoXue, addMoveRange)},
    {afterOwnTurn, afterEnemyTurn},
    {afterOwnTurn | types(dizzy), afterEnemyTurn},
    {afterOwnTurn | types(wuliSub), afterEnemyTurn | types(wuliSub)},
    {afterOwnTurn | types(wuliSub, dizzy), afterEnemyTurn | types(wuliSub)},
};

const Buff* find(const Hero& holder, BuffType type) {
    for (const auto& [id, buff] : holder.buffs)
        if (buff.typeId == type) return &buff;
    return nullptr;
}

const data::Duel_buff* rowOf(const Hero& holder, BuffType type) {
    const Buff* buff = find(holder, type);
    return buff ? g_data->duel_buff.find(buff->buffId) : nullptr;
}

void wear(Hero& holder, Types worn, BuffSet& lost, bool wholly = false) {
    for (auto entry = holder.buffs.begin(); entry != holder.buffs.end();) {
        Buff& buff = entry->second;
        // The range test comes first because shifting by a negative number or by 32 and more is
        // undefined.
        const bool counted = buff.typeId >= 0 && buff.typeId < 32 && (worn >> buff.typeId & 1);
        // A count of 2 survives as 1, and a count of 1 ends now. Two buffs of one type both lose a
        // count, although only one has an effect.
        if (counted && (wholly || --buff.count <= 0)) {
            lost[entry->first] = true;
            entry = holder.buffs.erase(entry);
        } else {
            ++entry;
        }
    }
}

}  // namespace

bool has(const Hero& holder, BuffType type) { return find(holder, type) != nullptr; }

double buffValue(const Hero& holder, BuffType type, const Hero* other, std::optional<double> distance) {
    const data::Duel_buff* row = rowOf(holder, type);
    return row ? valueOf(row->client_formula, holder, other, distance) : 0;
}

int bleeding(const Hero& holder, const Hero& enemy) {
    const data::Duel_buff* row = rowOf(holder, diaoXue);
    // The enemy is passed as `v1`, so the holder's own attributes don't enter.
    return row ? roundedUp(valueOf(row->client_formula, enemy)) : 0;
}

double moveRadius(const Hero& hero) { return hero.move_range + roundedUp(buffValue(hero, addMoveRange)); }

Reach widenedAttack(const Hero& hero) {
    Reach reach = hero.attackReach();
    reach.max += roundedUp(buffValue(hero, addAtkRange));
    return reach;
}

void addBuff(Hero& holder, int buffId) {
    if (const data::Duel_buff* row = g_data->duel_buff.find(buffId))
        holder.buffs[buffId] = {row->type, buffId, row->round_formula};
}

bool sticks(const Hero& giver, int buffId, const data::Draw& draw) {
    const data::Duel_buff* row = g_data->duel_buff.find(buffId);
    if (!row) return false;
    if (row->type != fixed && row->type != silence && row->type != dizzy) return true;
    // The formula gives a share of 1: with 0.25, draws from 1 to 25 succeed. Other types return
    // earlier and use up no draw.
    return draw(1, 100) <= valueOf(row->client_formula, giver) * 100;
}

void countDown(Phase phase, Hero& acting, BuffSet& actingLost, Hero& other, BuffSet& otherLost) {
    const auto& row = countdowns[static_cast<int>(phase)];
    wear(acting, row.acting, actingLost);
    wear(other, row.other, otherLost);
}

void endBuffs(Hero& holder, BuffType type, BuffSet& lost) { wear(holder, types(type), lost, true); }

}  // namespace duel
