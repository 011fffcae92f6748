#pragma once
#include "data/contests.h"
#include "duel/fighter.h"

// What sits on a fighter for some rounds. Of two buffs of one type the one with the lower id gives the value.
namespace duel {

enum BuffType {
    attackAdd = 1,
    fixed = 5,      // he can't move
    confusion = 6,  // his attack isn't seen
    silence = 7,
    dizzy = 8,
    diaoXue = 9,  // he bleeds
    hurtSub = 10,
    wuliSub = 12,  // his force is lowered
    reflectHurt = 15,
    skillLess = 16,
    reduceHurt = 17,  // does nothing
    backFullSp = 18,  // when his skill misses
    suckBlood = 20,
    doubleHurt = 21,
    addMoveRange = 22,
    addAtkRange = 23,
    mianSi = 24,  // he rises once more
};

bool has(const Hero& holder, BuffType type);
// 0 without such a buff.
double buffValue(const Hero& holder, BuffType type, const Hero* other = nullptr, std::optional<double> distance = {});
int bleeding(const Hero& holder, const Hero& enemy);  // grows with the one who struck the wound

double moveRadius(const Hero& hero);
Reach widenedAttack(const Hero& hero);

void addBuff(Hero& holder, int buffId);  // given again, it has its full count again
// Roots, silence and stuns stick by chance, all others always.
bool sticks(const Hero& giver, int buffId, const data::Draw& draw);

// The moments of a round at which buffs lose a count.
enum class Phase { roundStart, moveOver, firstAttackEnd, firstCanNotAttack, secondAttackEnd, secondCanNotAttack };
// Those that run out are noted in the set of their holder.
void countDown(Phase phase, Hero& acting, BuffSet& actingLost, Hero& other, BuffSet& otherLost);
void endBuffs(Hero& holder, BuffType type, BuffSet& lost);

}  // namespace duel
