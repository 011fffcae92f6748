/*
 * Computes one round of a duel and writes both the new state and the events that lead to it into
 * the round's two turns. operateForce wraps each Turn in a Fighter, whose references point into
 * that turn, so every change of health or sp lands in the result directly. Bleeding comes first,
 * then the first side acts, then the second against what the first has left, and finally sp is
 * restored. Buffs are counted down at fixed phases between these steps, so moving a call changes
 * which buffs still apply.
 */
#include "duel/round.h"

#include "duel/buffs.h"

namespace duel {
namespace {

constexpr double teleportDistance = 100;

// One side of the round that is being computed.
struct Fighter {
    // Works on a copy of the hero, so the origin stays as the round began. Both sides must have
    // chosen: value() throws on an empty `operate`. The health and sp fields start at the current
    // values, so a step that doesn't happen leaves a consistent log.
    Fighter(Turn& turn, bool first)
        : hero(turn.results_heroPart.emplace(turn.origin_heroPart)),
          play(turn.atk_play_data.emplace()),
          end(turn.roundEnd_play_data.emplace()),
          choice(turn.operate.value()),
          final(turn.final.emplace(Stand{choice.position, choice.angle})),
          acted(first ? Phase::firstAttackEnd : Phase::secondAttackEnd),
          stunned(first ? Phase::firstCanNotAttack : Phase::secondCanNotAttack) {
        play.before_max_hp = hero.hero_max_hp;
        play.before_cur_hp = play.after_hit_cur_hp = play.after_blow_cur_hp = play.move_blow_cur_hp =
            hero.hero_current_hp;
        play.before_max_sp = hero.hero_max_sp;
        play.before_cur_sp = play.after_usedSkill_cur_sp = hero.hero_current_sp;
        play.attack_min_range = hero.attack_min_range;
        play.attack_max_range = hero.attack_max_range;
        play.skill_min_range = hero.skill_min_range;
        play.skill_max_range = hero.skill_max_range;
        play.move_pos = play.atk_teleporting_pos = choice.position;
        play.atk_angle = play.atk_teleporting_angle = choice.angle;
    }

    // Returns the new health, kept between 0 and the maximum: with 30 of 100, a change of -50
    // gives 0.
    int changeHp(int by) { return hero.hero_current_hp = std::clamp(hero.hero_current_hp + by, 0, hero.hero_max_hp); }

    Hero& hero;
    AtkPlay& play;
    RoundEndPlay& end;
    const Choice& choice;
    Stand& final;
    const Phase acted, stunned;
};

// Lowers a fighter's force for the duration of one hit. The log must never hold the lowered force.
class ForceDown {
public:
    // The destructor puts back the saved number instead of dividing, which keeps the exact value
    // and also works if the factor was 0. A copy would restore twice, hence the deleted
    // constructor.
    explicit ForceDown(Hero& hero) : hero_(hero), force_(hero.hero_wu) { hero.hero_wu *= 1 - buffValue(hero, wuliSub); }
    ~ForceDown() { hero_.hero_wu = force_; }
    ForceDown(const ForceDown&) = delete;

private:
    Hero& hero_;
    double force_;
};

// Buffs that run out at this phase are noted in their own fighter's round end record.
void countDown(Phase phase, Fighter& x, Fighter& y) {
    countDown(phase, x.hero, x.end.subBuffs, y.hero, y.end.subBuffs);
}

void give(const BuffSet& buffs, Fighter& to, BuffSet& told) {
    for (const auto& [id, listed] : buffs) {
        addBuff(to.hero, id);
        told[id] = true;
    }
}

// The logged loss is capped by the health left: a bleeding of 50 at 30 health logs 30 and leaves
// 0.
void bleed(Fighter& x, const Fighter& enemy) {
    if (!has(x.hero, diaoXue)) return;
    x.play.action_move_change_hp = true;
    x.play.before_move_end_hp = std::min(bleeding(x.hero, enemy.hero), x.hero.hero_current_hp);
    x.play.after_blow_cur_hp = x.play.move_blow_cur_hp = x.changeHp(-x.play.before_move_end_hp);
}

// Revives a dead fighter with a share of the maximum health and then ends the buff, so that it
// can't save him again. The caller passes the mark and the health field that belong to the moment
// of death.
void avoidDeath(Fighter& x, const Fighter& enemy, bool& mark, int& hpAfter) {
    if (x.hero.alive() || !has(x.hero, mianSi)) return;
    mark = true;
    x.play.back_hp = roundedUp(buffValue(x.hero, mianSi, &enemy.hero) * x.hero.hero_max_hp);
    hpAfter = x.changeHp(x.play.back_hp);
    endBuffs(x.hero, mianSi, x.end.subBuffs);
}

// Don't reorder the factors: the results would be rounded differently, and stored duels would no longer match.
int damageOf(const Fighter& x, const Fighter& y, bool skill) {
    double damage = forceOf(skill ? x.hero.skill_configId : x.hero.attack_configId, x.hero, y.hero);
    damage *= 1 + buffValue(x.hero, attackAdd, &y.hero, (y.choice.position - x.choice.position).length());
    damage *= 1 - buffValue(y.hero, hurtSub, &x.hero);
    if (skill) damage *= 1 - buffValue(y.hero, skillLess, &x.hero);
    damage *= 1 + buffValue(y.hero, doubleHurt, &x.hero);
    return roundedUp(damage);
}

void hit(Fighter& x, Fighter& y, bool skill) {
    // Both forces stay lowered until the function returns, because forceOf is given both heroes.
    const ForceDown attacker(x.hero), target(y.hero);
    const int damage = damageOf(x, y, skill);
    y.play.hit_hp = damage;
    y.play.after_blow_cur_hp = y.changeHp(-damage);
    if (has(y.hero, reflectHurt)) {
        // Reflected and stolen health are shares of the full damage, even if the target had less
        // health: a blow of 80 against 30 health still counts as 80.
        const int reflected = roundedUp(damage * buffValue(y.hero, reflectHurt, &x.hero));
        x.play.hit_hp += reflected;
        x.play.after_hit_cur_hp = x.changeHp(-reflected);
        x.play.action_hit_change_hp = true;
    }
    if (skill && has(x.hero, suckBlood)) {
        const int stolen = roundedUp(damage * buffValue(x.hero, suckBlood, &y.hero));
        x.play.back_hp += stolen;
        x.play.after_hit_cur_hp = x.changeHp(stolen);
        x.play.action_back_hp = true;
    }
    // Rescue waits until reflection and theft are settled. Stolen health may have lifted the
    // attacker above 0 again, and then his buff isn't spent.
    avoidDeath(x, y, x.play.action_back_hp, x.play.after_hit_cur_hp);
    avoidDeath(y, x, y.play.action_back_hit_hp, y.play.after_blow_cur_hp);
}

// Puts x on the line between the two, teleportDistance short of y and facing him. From (0, 0)
// towards (300, 0) he lands at (200, 0). The early return also rules out a division by zero. If
// the place is off the floor, he stays.
void teleport(Fighter& x, const Fighter& y, const data::Duel_map_para& floor) {
    const Point way = y.final.position - x.final.position;
    if (way.length() <= teleportDistance) return;
    const Point place = y.final.position - way * (teleportDistance / way.length());
    if (!onFloor(floor, place)) return;
    x.play.atk_teleporting_pos = x.final.position = place;
    x.play.atk_teleporting_angle = x.final.angle = directionOf(way);
}

void act(Fighter& x, Fighter& y, const data::Duel_map_para& floor, const data::Draw& draw) {
    Hero& hero = x.hero;
    if (has(hero, dizzy)) return countDown(x.stunned, x, y);
    // A silenced fighter falls back to the normal attack, but one who lacks the sp for his skill
    // does nothing.
    const bool skill = x.choice.skill == 1 && !has(hero, silence);
    if (!hero.alive() || !y.hero.alive() || (skill && !hero.affordsSkill())) return countDown(x.acted, x, y);

    x.play.action_skill = skill;
    x.play.action_attack = !skill && !has(hero, confusion);
    // Given before the hit, so that these buffs already count in the damage.
    give(skill ? hero.skill_buffs_before_self : hero.attack_buffs_before_self, x, x.play.addBuffs_before_self);
    if (skill) x.play.after_usedSkill_cur_sp = hero.hero_current_sp -= hero.skill_need_sp;

    // Both places are those after the walk, even if one fighter has teleported since.
    const Reach reach = skill ? hero.skillReach() : widenedAttack(hero);
    x.play.action_hit = hits(x.choice.position, x.choice.angle, reach, y.choice.position);
    if (x.play.action_hit) {
        // Only skill buffs have to pass sticks(); a normal attack applies its whole list and never
        // consults the draw.
        BuffSet stuck;
        for (const auto& [id, listed] : skill ? hero.skill_buffs_before_target : hero.attack_buffs_before_target)
            if (!skill || sticks(hero, id, draw)) stuck[id] = true;
        give(stuck, y, y.play.addBuffs_before_target);
        hit(x, y, skill);
        // The countdown runs between the hit and the buffs that follow it, so this phase doesn't
        // shorten buffs that were only just given.
        countDown(x.acted, x, y);
        give(skill ? hero.skill_buffs_after_target : hero.attack_buffs_after_target, y, y.play.addBuffs_after_target);
        x.play.action_hit_death = !hero.alive();
        y.play.action_death = !y.hero.alive();
    } else {
        // After a miss, the buff's value replaces the sp that the skill has left; it isn't added.
        if (skill && has(hero, backFullSp))
            x.play.after_usedSkill_cur_sp = hero.hero_current_sp = buffValue(hero, backFullSp, &y.hero);
        countDown(x.acted, x, y);
    }
    give(skill ? hero.skill_buffs_after_self : hero.attack_buffs_after_self, x, x.play.addBuffs_after_self);
    if (skill && teleports(hero.skill_configId)) teleport(x, y, floor);
}

void rest(Fighter& x) {
    Hero& hero = x.hero;
    x.end.before_max_hp = hero.hero_max_hp;
    x.end.before_cur_hp = hero.hero_current_hp;
    x.end.before_max_sp = hero.hero_max_sp;
    x.end.before_cur_sp = hero.hero_current_sp;
    // At 95 of 100 sp, a restore of 10 adds 5. If the sp is above the maximum, the difference is
    // negative and nothing changes.
    const double restored = std::min<double>(hero.hero_max_sp - hero.hero_current_sp, hero.hero_restore_sp);
    if (hero.alive() && restored > 0) hero.hero_current_sp += restored;
    x.end.after_restore_cur_sp = hero.hero_current_sp;
}

}  // namespace

void operateForce(Season& bout, const data::Duel_map_para& floor, const data::Draw& draw) {
    Round& round = bout.rounds.back();
    Fighter first(round.of(bout.first), true), second(round.of(other(bout.first)), false);

    countDown(Phase::roundStart, first, second);
    // Both bleed before either is rescued. move_blow_cur_hp keeps the health after bleeding, while
    // a rescue overwrites after_blow_cur_hp.
    bleed(first, second);
    bleed(second, first);
    avoidDeath(first, second, first.play.action_move_back_hp, first.play.after_blow_cur_hp);
    avoidDeath(second, first, second.play.action_move_back_hp, second.play.after_blow_cur_hp);
    first.play.action_diaoxue_death = !first.hero.alive();
    second.play.action_diaoxue_death = !second.hero.alive();
    countDown(Phase::moveOver, first, second);

    act(first, second, floor, draw);
    act(second, first, floor, draw);
    rest(first);
    rest(second);

    const bool firstLives = first.hero.alive(), secondLives = second.hero.alive();
    bout.outcome = !firstLives || !secondLives || std::ssize(bout.rounds) >= MAX_ROUND;
    // If both die, or both still live at the last round, `win` isn't touched and keeps its initial
    // draw.
    if (firstLives != secondLives) bout.win = winOf(firstLives ? bout.first : other(bout.first));
}

}  // namespace duel
