/*
 * Plays a decided round as a chain of callbacks: both walk, lose or regain health, strike one
 * after the other, and then the round is closed. Nothing is decided about the fight here, as
 * damage, deaths and buffs are read from each side's play data. Where two things run side by side,
 * afterAll holds the chain until both have ended, so every path must report each of its events
 * exactly once. A death leads straight to the end of the round.
 */
#include "game/duel/playback.h"

#include "data/tables.h"
#include "duel/round.h"

namespace duel {
namespace {

// Returns a function that calls `then` when it has been called `events` times.
Then afterAll(int events, Then then) {
    // The copies share one counter. With 2 events the second call brings it to 0 and runs `then`,
    // while further calls go below 0 and do nothing.
    return [left = std::make_shared<int>(events), then = std::move(then)] {
        if (--*left == 0) then();
    };
}

// Lives as a node of the stage, so that its timers run there, and removes itself when the round is
// over. The callbacks hold `this`, so it must stay alive until then.
class Playback : public Node {
public:
    Playback(DuelStage& stage, const Round& round, Side first, Then next, std::function<bool()> skipped)
        : stage_(stage),
          round_(round),
          order_{first, other(first)},
          next_(std::move(next)),
          skipped_(std::move(skipped)) {}

    // The slower walker decides when the bleeding starts. Each figure turns to its blow's angle as
    // soon as it has arrived itself.
    void walk() {
        const Then arrived = afterAll(2, [this] { bleed(); });
        for (const Side side : order_) {
            figure(side).stand(round_.of(side).origin);
            figure(side).kel_MoveTo(play(side).move_pos, [this, side, arrived] {
                figure(side).kel_setRotation(play(side).atk_angle);
                arrived();
            });
        }
    }

private:
    Figure& figure(Side side) const { return stage_.figure(side); }
    const AtkPlay& play(Side side) const { return *round_.of(side).atk_play_data; }

    // `number` chooses between a loss and a gain. The opponent's position is passed along because
    // the number drifts away from it.
    void showChange(Side side, NodePtr (*number)(int, Point, Point), int amount, int left) {
        stage_.effects().add(number(amount, figure(side).kel_getPosition(), figure(other(side)).kel_getPosition()), 1);
        stage_.topBar().setHP(side, left, play(side).before_max_hp);
    }

    void showBuffs(Side side, const BuffSet& added, const BuffSet& lost) {
        for (const auto& [id, listed] : added) figure(side).kel_AddBuffDisplay(id);
        for (const auto& [id, listed] : lost) figure(side).kel_RemoveBuffDisplay(id);
    }

    // Health changes caused by the walk come before any blow. If either fighter dies of them,
    // nobody strikes.
    void bleed() {
        for (const Side side : order_)
            if (const AtkPlay& it = play(side); it.action_move_change_hp)
                showChange(side, createSubHpText, it.before_move_end_hp, it.move_blow_cur_hp);
        for (const Side side : order_)
            if (const AtkPlay& it = play(side); it.action_move_back_hp)
                showChange(side, createPlusHpText, it.back_hp, it.back_hp);
        if (!play(A).action_diaoxue_death && !play(B).action_diaoxue_death) return act(order_[0]);
        for (const Side side : order_)
            if (play(side).action_diaoxue_death) figure(side).kel_Play_Death();
        later(0, [this] { endRound(); });
    }

    // A turn is over when the attacker's clip and the target's reaction have both ended.
    void act(Side side) {
        const AtkPlay& it = play(side);
        const Hero& hero = round_.of(side).origin_heroPart;
        // A normal attack wins if both flags are set. The choice also decides which row and which
        // ranges are used below.
        const bool skill = !it.action_attack && it.action_skill;
        const data::Duel_skill* row = g_data->duel_skill.find(skill ? hero.skill_configId : hero.attack_configId);
        const Then ended = afterAll(2, [this, side] { endTurn(side); });
        // The buffs that follow the blow are shown before this event is counted, so they are in
        // place when the next turn begins.
        const Then reacted = [this, side, ended] {
            showBuffs(side, play(side).addBuffs_after_self, play(side).subBuffs_after_self);
            showBuffs(other(side), play(other(side)).addBuffs_after_target, play(other(side)).subBuffs_after_target);
            ended();
        };
        // Nothing will be played, so both events are sent by hand. Otherwise endTurn would never
        // come and the round would hang.
        if (!row || !(it.action_attack || it.action_skill)) {
            later(0, ended);
            later(0, reacted);
            return;
        }
        if (const NodePtr name = createSkillNameAirImage(*row, it.move_pos)) stage_.effects().add(name, 1);
        // The target may have teleported since its walk.
        const Blow blow{it.move_pos,
                        figure(other(side)).kel_getPosition(),
                        it.action_hit,
                        it.atk_angle,
                        skill ? it.skill_min_range : it.attack_min_range,
                        skill ? it.skill_max_range : it.attack_max_range};
        Then chain = [this, side, row, blow, reacted] {
            playAtkEffect(stage_.effects(), *row, blow, [this, side, reacted] { land(side, reacted); });
        };
        // An effect at the attacker sets the moment of the blow. Without one, the attacker's clip does.
        if (row->skill_src_res) std::exchange(chain, {})();
        playSound(row->atk_ae);
        if (skill)
            figure(side).kel_Play_Skill(it.atk_angle, chain, ended);
        else
            figure(side).kel_Play_Attack(it.atk_angle, chain, ended);
    }

    // Runs when the blow reaches the target, hit or miss. Each branch must pass on `reacted`
    // exactly once, or the turn would not end.
    void land(Side side, const Then& reacted) {
        const Side target = other(side);
        const AtkPlay &own = play(side), &struck = play(target);
        if (own.action_hit) {
            figure(target).kel_PlayHurtEffect();
            figure(target).kel_Play_Blow(struck.action_death, reacted);
            showChange(target, createSubHpText, struck.hit_hp, struck.after_blow_cur_hp);
            if (struck.action_back_hit_hp)
                showChange(target, createPlusHpText, struck.back_hp, struck.after_blow_cur_hp);
            if (own.action_back_hp) showChange(side, createPlusHpText, own.back_hp, own.after_hit_cur_hp);
            if (own.action_hit_change_hp) showChange(side, createSubHpText, own.hit_hp, own.after_hit_cur_hp);
        } else if (struck.action_death) {
            figure(target).kel_Play_Death(reacted);
        } else {
            // A miss plays no reaction. The delay lets the buffs below be shown before those that
            // `reacted` adds or removes.
            later(0, reacted);
        }
        showBuffs(side, own.addBuffs_before_self, own.subBuffs_before_self);
        showBuffs(target, struck.addBuffs_before_target, struck.subBuffs_before_target);
        // The attacker moves only after the blow has landed, so the effects still started from its
        // old place.
        if (own.action_skill && teleports(round_.of(side).origin_heroPart.skill_configId))
            figure(side).stand({own.atk_teleporting_pos, own.atk_teleporting_angle});
    }

    void endTurn(Side side) {
        if (play(side).action_hit_death) figure(side).kel_Play_Death();
        // The second fighter strikes only if this was the first turn and both are still alive.
        if (side == order_[1] || play(side).action_hit_death || play(other(side)).action_death)
            later(0, [this] { endRound(); });
        else
            later(0.25, [this] { skipped_&& skipped_() ? endRound() : act(order_[1]); });
    }

    // Each side reports once, either after its fall or at once. When both have, a short pause
    // follows before the next step.
    void endRound() {
        const Then done = afterAll(2, [this] {
            later(0.3, [this] {
                remove();
                next_();
            });
        });
        // Asked once, so that both sides are treated alike.
        const bool cutShort = skipped_ && skipped_();
        for (const Side side : order_) {
            const RoundEndPlay& end = *round_.of(side).roundEnd_play_data;
            const bool killed = play(side).action_death || play(side).action_hit_death;
            killed ? figure(side).kel_CheckBuffDisplay({}) : showBuffs(side, {}, end.subBuffs);
            // A confused enemy's blow isn't shown, but a fighter killed by it must still fall.
            if ((killed || end.action_death) && !figure(side).fallen() && !cutShort) {
                stage_.topBar().setHP(side, 0, play(side).before_max_hp);
                figure(side).kel_Play_Death(done);
            } else {
                later(0, done);
            }
        }
    }

    DuelStage& stage_;
    const Round& round_;
    std::array<Side, 2> order_;
    Then next_;
    std::function<bool()> skipped_;
};

}  // namespace

// `first` strikes first. The walk starts within this call, and the rest follows from callbacks and
// timers.
void playAction(DuelStage& stage, const Round& round, Side first, Then next, std::function<bool()> skipped) {
    stage.clock().make<Playback>(stage, round, first, std::move(next), std::move(skipped))->walk();
}

}  // namespace duel
