/*
 * Turns rows of the skill and buff tables into animations, sounds and floating texts for the duel.
 * playAtkEffect links up to three createSkill calls, and each passes control on through a callback
 * at its attack frame or at its end. That callback is wrapped so that it can't run twice, and
 * timers stand in for events that a missing row or clip would never send. Floating texts, captions
 * and markers are returned unattached, so the caller has to add them to a layer.
 */
#include "game/duel/effects.h"

#include "core/musicManager.h"
#include "data/tables.h"
#include "game/duel/debugAids.h"
#include "host/random.h"
#include "kit/gameTools.h"
#include "kit/playOnce.h"
#include "stage/armature.h"
#include "stage/picture.h"
#include "stage/sound.h"

namespace duel {
namespace {

using stage::Armature;
using stage::Movement;

// These are compared with play_type in the table rows, so the values must stay in step with the
// data.
enum PlayType { atStart = 1, atEnd, inTheMiddle, flying };
constexpr int byFacing = 2;
// A missed blow ends at this share of the way from near to far: with near 100 and far 300 it ends
// 223.6 from the attacker.
constexpr double flyingSpeed = 900, missedAt = 0.618;
constexpr const char* onlyClip = "Animation1";

std::string fileOf(const data::SkillAnims& row) { return "tournament/skill/" + row.path; }

// Gives null for an id without a row. A missing clip is only reported, and the animation is still
// returned.
std::shared_ptr<Armature> buffAnimation(int id) {
    const data::BuffAnims* row = g_data->buffanims.find(id);
    if (!row) return nullptr;
    const auto animation = gameTools::LoadVelaAni("tournament/buff/" + row->path);
    if (!animation->hasClip(onlyClip)) debugAids::missingClip("BUFF", row->path, onlyClip);
    return animation;
}

// Copies of the returned function share one slot, so a call through any copy uses up the work for
// all of them. The slot is emptied before the call, so work that calls back into it finds nothing
// to run.
Then onlyOnce(Then work) {
    return [left = std::make_shared<Then>(std::move(work))] {
        if (const Then due = std::exchange(*left, {})) due();
    };
}

void createSkill(Node& layer, int id, int sound, const Blow& blow, Then atFrame = {}) {
    playSound(sound);
    const Then land = onlyOnce(std::move(atFrame));
    const data::SkillAnims* row = g_data->skillanims.find(id);
    // Without a row there is nothing to show, but the caller's chain still has to go on.
    if (!row) return void(layer.later(0, land));

    // Only effects that travel to the target or appear there can show a miss. The others keep the
    // real target, which then serves just to choose the view.
    const bool astray = !blow.hit && (row->play_type == atEnd || row->play_type == flying);
    const Point end =
        astray ? blow.from + heading(blow.angle) * (blow.near + (blow.far - blow.near) * missedAt) : blow.target;
    const View view = row->anims_type == byFacing ? viewOf(octantOf(directionOf(end - blow.from))) : View{onlyClip, 1};
    Armature* effect = layer.add(gameTools::LoadVelaAni(fileOf(*row)));
    effect->setScale(view.mirror, 1);
    // A flying effect starts at the attacker too and is moved from there.
    effect->setPosition(row->play_type == atEnd         ? vec(end)
                        : row->play_type == inTheMiddle ? Vec2{stageWidth / 2, stageHeight / 2}
                                                        : vec(blow.from));
    // Calling land here covers clips that never sent the attack event. If the event did come, this
    // second call does nothing.
    const Then finish = [effect, land] {
        land();
        effect->remove();
    };
    const bool seen = effect->hasClip(view.name);
    effect->setVisible(seen);
    if (!seen) debugAids::missingClip("特效", row->path, view.name);
    if (seen) effect->play(view.name, row->play_type == flying ? Armature::looped : Armature::once);
    // The time follows from the distance: 450 units at a speed of 900 take half a second. The clip
    // loops meanwhile, and the blow lands on arrival, not at a frame event.
    if (row->play_type == flying) {
        effect->run(
            stage::sequence({stage::moveTo((end - blow.from).length() / flyingSpeed, vec(end)), stage::call(finish)}));
    } else if (!seen) {
        // A clip that isn't played sends no movement event, so a timer has to finish the effect.
        effect->later(0.016, finish);
    } else {
        // Shared by both handlers below, so that the end of the clip can tell whether its attack
        // frame ever came.
        const auto struck = std::make_shared<bool>();
        effect->onFrameEvent([land, struck](Node&, const std::string& event, int, int) {
            if (event != c_attack_frame_event) return;
            *struck = true;
            // The chain goes on from here while the rest of the clip still plays.
            land();
        });
        effect->onMovement([finish, struck, row](Movement movement, const std::string&) {
            if (movement == Movement::start) return;
            if (!*struck) debugAids::missingAttackFrame(row->path);
            finish();
        });
    }
}

void preLoadSound(int id) {
    if (const std::string path = soundPath(id); !path.empty()) stage::sound::preloadEffect(path);
}

// Visits the same table rows that playing the skill uses later. The results are dropped, since
// only the loading matters.
void preLoad(const data::Duel_skill& skill) {
    for (const int effect : {skill.skill_src_res, skill.skill_orbit_res, skill.skill_dst_res})
        if (const data::SkillAnims* row = g_data->skillanims.find(effect)) gameTools::preLoadVelaAni(fileOf(*row));
    for (const int sound : {skill.atk_ae, skill.skill_src_ae, skill.skill_orbit_ae, skill.skill_dst_ae})
        preLoadSound(sound);
    if (skill.skill_word_res) stage::picture(resManager::getResPath(skill.skill_word_res));
    for (const data::Ints* given :
         {&skill.duel_buff_self_1, &skill.duel_buff_self_2, &skill.duel_buff_enemy_1, &skill.duel_buff_enemy_2})
        for (const int id : *given)
            if (const data::Duel_buff* buff = g_data->duel_buff.find(id)) {
                buffAnimation(buff->buff_res);
                buffAnimation(buff->debuff_tips);
                preLoadSound(buff->buff_ae);
            }
}

double drift() { return host::random(60, 80); }

// Pops up with a slight overshoot, rests briefly, then moves along `way` while fading. With a
// growing time of 0.2 the node lives for about 0.81 seconds.
NodePtr floated(NodePtr node, Vec2 place, double startScale, double growing, Vec2 way) {
    using namespace stage;
    node->setAnchor(0.5, 0.5);
    node->setPosition(place);
    node->setScale(startScale);
    node->run(sequence({eased(scaleTo(growing, 1), backOut), delay(0.1618),
                        together({moveBy(0.45, way), fadeOut(0.45)}), removeSelf()}));
    return node;
}

NodePtr number(char sign, int amount, Color color, Point over, double height, Point other) {
    const stage::TextStyle style{
        .font = "body", .size = 46, .color = color, .outline = 3, .outlineColor = {0x2a, 0x12, 0x0e}};
    // Only the sideways part of the direction is used, and the number always rises. If `over` lies
    // (300, -400) from `other`, across is 0.6, so a drift of 70 moves it 42 sideways. Two fighters
    // on the same spot give 0, which also avoids dividing by zero.
    const Point away = over - other;
    const double across = away.length() > 0 ? away.x / away.length() : 0;
    // The sign comes from the caller, so a negative amount must lose its own.
    return floated(std::make_shared<Label>(sign + std::to_string(std::llabs(amount)), style),
                   vec(over) + Vec2{0, height}, 0.2, 0.2, {drift() * across, drift()});
}

}  // namespace

View viewOf(int octant) {
    constexpr View views[] = {{"chemian", 1},  {"beiche", 1},    {"beimian", 1},   {"beiche", -1},
                              {"chemian", -1}, {"zhengche", -1}, {"zhengmian", 1}, {"zhengche", 1}};
    // The mask wraps any octant into the table: 8 gives entry 0 and -1 gives entry 7.
    return views[octant & 7];
}

void playSound(int id) {
    if (const std::string path = id ? soundPath(id) : ""; !path.empty()) g_musicManager->playEffect(path);
}

void preLoadHeroSkillRes(const Hero& hero) {
    gameTools::preLoadVelaAni(hitSpark);
    for (const int id : {hero.attack_configId, hero.skill_configId})
        if (const data::Duel_skill* skill = g_data->duel_skill.find(id)) preLoad(*skill);
}

void playOnce(Node& layer, std::string_view animation, std::string_view clip, Vec2 place, Then then) {
    Armature* played = layer.add(gameTools::LoadVelaAni(animation));
    played->setPosition(place);
    playAndGo(*played, clip, std::move(then));
}

// The steps are built from last to first, since each one holds the next. They keep references to
// the layer and the row, so both must outlive the whole chain, while the blow is copied.
void playAtkEffect(Node& layer, const data::Duel_skill& row, const Blow& blow, Then landed) {
    const Then arrive = [&layer, &row, blow, landed = std::move(landed)] {
        // The effect at the target gets no callback. `landed` runs as soon as it has started, so
        // the reaction and the effect play together.
        if (blow.hit && row.skill_dst_res) createSkill(layer, row.skill_dst_res, row.skill_dst_ae, blow);
        landed();
    };
    const Then fly = [&layer, &row, blow, arrive] {
        row.skill_orbit_res ? createSkill(layer, row.skill_orbit_res, row.skill_orbit_ae, blow, arrive) : arrive();
    };
    // With neither a source nor an orbit effect, `landed` is called before this function returns.
    row.skill_src_res ? createSkill(layer, row.skill_src_res, row.skill_src_ae, blow, fly) : fly();
}

NodePtr createSubHpText(int amount, Point over, Point other) {
    return number('-', amount, {0xff, 0x6a, 0x4a}, over, 110, other);
}

// Starts 100 higher than a loss, so that both can be read when one fighter gets both.
NodePtr createPlusHpText(int amount, Point over, Point other) {
    return number('+', amount, {0x8f, 0xe8, 0xa0}, over, 210, other);
}

NodePtr createSkillNameAirImage(const data::Duel_skill& row, Point over) {
    if (!row.skill_word_res) return nullptr;
    return floated(std::make_shared<Image>(resManager::getResPath(row.skill_word_res)), vec(over) + Vec2{0, 120}, 0.5,
                   0.15, {0, drift()});
}

NodePtr createWind(const data::Duel_buff& row, double wait) {
    const auto caption = buffAnimation(row.debuff_tips);
    if (!caption) return nullptr;
    // The callbacks hold a plain pointer, because a shared one stored inside the node itself would
    // keep it alive forever.
    Armature* shown = caption.get();
    shown->setVisible(false);
    shown->later(wait, [shown] {
        shown->setVisible(true);
        shown->play(onlyClip, Armature::once);
    });
    shown->onMovement([shown](Movement movement, const std::string&) {
        if (movement != Movement::start) shown->remove();
    });
    return caption;
}

NodePtr createBuff(const data::Duel_buff& row) {
    const auto marker = buffAnimation(row.buff_res);
    // An empty node stands in for a missing marker, so the caller never gets null.
    if (!marker) return std::make_shared<Node>();
    marker->play(onlyClip, Armature::looped);
    return marker;
}

}  // namespace duel
