#pragma once
#include "data/contests.h"
#include "duel/fighter.h"

// Buffs change a fighter for some rounds. Of two buffs of one type only the one with the lower id counts.
namespace duel {

enum BuffType {
    attackAdd = 1,
    fixed = 5,      // can't move
    confusion = 6,  // the attack isn't shown
    silence = 7,
    dizzy = 8,
    diaoXue = 9,  // loses health each round
    hurtSub = 10,
    wuliSub = 12,  // less force
    reflectHurt = 15,
    skillLess = 16,
    reduceHurt = 17,  // does nothing
    backFullSp = 18,  // gives the spirit back when a skill misses
    suckBlood = 20,
    doubleHurt = 21,
    addMoveRange = 22,
    addAtkRange = 23,
    mianSi = 24,  // rises once after death
};

bool has(const Hero& holder, BuffType type);
// Returns 0 without such a buff.
double buffValue(const Hero& holder, BuffType type, const Hero* other = nullptr, std::optional<double> distance = {});
int bleeding(const Hero& holder, const Hero& enemy);  // health lost in a round; depends on the enemy's attributes

double moveRadius(const Hero& hero);
Reach widenedAttack(const Hero& hero);

void addBuff(Hero& holder, int buffId);  // a buff that is there already gets its full count again
// Tells whether a buff takes effect. Roots, silence and stuns do so by chance, all others always.
bool sticks(const Hero& giver, int buffId, const data::Draw& draw);

// The moments of a round at which buffs lose a count.
enum class Phase { roundStart, moveOver, firstAttackEnd, firstCanNotAttack, secondAttackEnd, secondCanNotAttack };
// Lowers the counts of buffs. Those that run out are added to the set of their holder.
void countDown(Phase phase, Hero& acting, BuffSet& actingLost, Hero& other, BuffSet& otherLost);
void endBuffs(Hero& holder, BuffType type, BuffSet& lost);

}  // namespace duel
