/*
 * Plays duels through the engine and checks single rounds, geometry, the input made from lineups,
 * and the log with its text form. Ring sets up one round by hand over its own tables and resolves
 * it with a fixed roll, so damage comes out exact. The broader tests load the game's tables, and
 * drawnDuel turns a seed into lineups and a finished duel whose log is then examined. A duel can
 * also be played step by step: openRound, choose, answer and resolve, repeated until it is over.
 */
#include <fstream>
#include <nlohmann/json.hpp>

#include "duel/Duel.h"
#include "duel/buffs.h"
#include "duel/lineup.h"
#include "duel/opponent.h"
#include "duel/round.h"
#include "programs/checkout.h"
#include "tests/data/fixture.h"

namespace duel_engine_test {

using namespace duel;

PkLineup lineup(int a, int b, int c) {
    PkLineup side;
    side.duel_rank_id = 5;
    side.general_1.general_id = a, side.general_2.general_id = b, side.general_3.general_id = c;
    return side;
}

// Three generals. Above level 1 they are god generals, because only those grow.
Duel drawnDuel(unsigned seed, int level = 1, int skillLevel = 0) {
    // One draw picks the generals and then drives the duel, so the seed fixes both. An extra draw
    // here would shift what follows and change the duels that the seeds stand for.
    const data::Draw draw = seededDraw(seed);
    std::vector<int> all;
    for (const data::General& row : g_data->general)
        if (level == 1 || row.general_duel_skill) all.push_back(row.general_original_id);
    // draw includes both ends, hence the - 1. The same general may come up twice, even within one
    // lineup.
    const auto any = [&] { return all[draw(0, int(all.size()) - 1)]; };
    std::array<int, 6> ids;
    std::ranges::generate(ids, any);
    std::array sides{lineup(ids[0], ids[1], ids[2]), lineup(ids[3], ids[4], ids[5])};
    for (PkLineup& side : sides)
        for (PkGeneral* one : {&side.general_1, &side.general_2, &side.general_3}) {
            one->lv = level, one->skill_lv = skillLevel;
            one->force_rate = one->intelligence_rate = one->governing_rate = 6;
        }
    Duel duel(inputOf(sides[0], sides[1], 1), draw);
    duel.playToTheEnd();
    return duel;
}

// The simplest play: stand still or step up to the enemy, and strike where it stands.
Choice beginnersChoice(const Duel& duel, bool stepsUp) {
    // Reads the current round from A's side, so openRound must have run before.
    const Round& now = duel.log().round(duel.getSeason(), duel.getRound());
    const Hero& hero = now.a.origin_heroPart;
    const Point from = now.a.origin.position, enemy = now.b.origin.position;
    // Aims for the middle of the attack range, but keeps at least two role radii between the
    // centres.
    const double apart = std::max((hero.attack_min_range + hero.attack_max_range) / 2, 2 * m_RoleRadius);
    // Goes back from the enemy along the line between the two, so a fighter who stands too close
    // steps away.
    const Point near = enemy - heading(directionOf(enemy - from)) * apart;
    const Point place = stepsUp ? checkWantPoint(duel.floor(), from, near, moveRadius(hero)) : from;
    return {place, directionOf(enemy - place), 0};
}

// Two fighters with 1000 HP stand within reach of each other. An attack does their force, 100, and a skill 300. A goes
// first.
struct Ring : OwnTables {
    Ring() {
        const auto skill = [](int id, const char* formula) {
            data::Duel_skill row;
            row.id = id, row.client_formula = formula;
            return row;
        };
        (*this)->duel_skill.assign({skill(1, "v1.hero_wu"), skill(2, "300"), skill(TELEPORT_SKILL_1, "300")});
        std::vector<data::Duel_buff> rows;
        for (const auto& [type, formula] : std::map<int, const char*>{{attackAdd, "0.1"},
                                                                      {fixed, "1"},
                                                                      {confusion, "1"},
                                                                      {silence, "1"},
                                                                      {dizzy, "0.3"},
                                                                      {diaoXue, "50"},
                                                                      {hurtSub, "0.5"},
                                                                      {wuliSub, "0.25"},
                                                                      {reflectHurt, "0.5"},
                                                                      {skillLess, "0.5"},
                                                                      {backFullSp, "150"},
                                                                      {suckBlood, "0.5"},
                                                                      {doubleHurt, "1"},
                                                                      {addAtkRange, "100"},
                                                                      {mianSi, "0.25"}}) {
            data::Duel_buff& row = rows.emplace_back();
            row.id = row.type = type, row.client_formula = formula, row.round_formula = 2;
        }
        (*this)->duel_buff.assign(rows);
        for (Turn* turn : {&a, &b}) {
            Hero& hero = turn->origin_heroPart;
            hero.hero_wu = hero.hero_current_sp = hero.hero_max_sp = 100;
            hero.hero_max_hp = hero.hero_current_hp = 1000;
            hero.attack_configId = 1, hero.skill_configId = 2, hero.skill_need_sp = 60, hero.hero_restore_sp = 20;
            hero.attack_max_range = hero.skill_max_range = 150;
            hero.attack_angle_range = hero.skill_angle_range = 90;
        }
        // A faces along 0 and B along 180, so each has the other in the middle of its sector. The
        // last 0 means an attack; 1 means the skill.
        a.operate = {{500, 400}, 0, 0};
        b.operate = {{600, 400}, 180, 0};
    }
    // The fixed roll takes the place of chance. At 1 the 0.3 of dizzy succeeds, as it does up to
    // 30.
    void resolve(int roll = 1) {
        operateForce(bout, {1, 0, 0, {0, 0, 1280, 0, 1280, 960, 0, 960}, {}, {}}, [=](int, int) { return roll; });
    }

    // a, b, heroA and heroB refer into bout, so its rounds must not grow while they are in use,
    // and bout must stay declared before them.
    Season bout{A, false, Win::draw, {Round{}}};
    Turn &a = bout.rounds[0].a, &b = bout.rounds[0].b;
    Hero &heroA = a.origin_heroPart, &heroB = b.origin_heroPart;
};

TEST(DuelRound, BuffsChangeTheHealthThatIsLeft) {
    struct Case {
        const char* what;
        std::vector<BuffType> onA, onB;
        int skill, hpA, hpB, leftA, leftB;
        std::optional<Win> win{};
    };
    // Shares multiply: hurtSub and doubleHurt give 100 * 0.5 * 2 = 100, and wuliSub leaves 75. In
    // floating point 100 * 1.1 is slightly above 110, so rounding up gives 111. The halved skill
    // does 150 and gives back half of that: 500 + 75 - 100 = 475. Bleeding takes 50 from 30,
    // mianSi raises A to a quarter of 1000, and B's blow takes 250 down to 150.
    for (const Case& it : std::vector<Case>{
             {"plain", {}, {}, 0, 1000, 1000, 900, 900},
             {"100 x 1.1 rounds up to 111", {attackAdd}, {}, 0, 1000, 1000, 900, 889},
             {"guarded and exposed", {}, {hurtSub, doubleHurt}, 0, 1000, 1000, 900, 900},
             {"force down", {wuliSub}, {}, 0, 1000, 1000, 900, 925},
             {"attacks ignore skillLess and life-steal", {suckBlood}, {skillLess}, 0, 500, 1000, 400, 900},
             {"skills don't", {suckBlood}, {skillLess}, 1, 500, 1000, 475, 850},
             {"a silenced skill is an attack", {silence}, {}, 1, 1000, 1000, 900, 900},
             {"a confused general still hits", {confusion}, {}, 0, 1000, 1000, 900, 900},
             {"stunned", {dizzy}, {}, 0, 1000, 1000, 900, 1000},
             {"the dead don't answer", {}, {}, 0, 1000, 100, 1000, 0, Win::A},
             {"killed by reflection", {}, {reflectHurt}, 0, 50, 1000, 0, 900, Win::B},
             {"both fall", {}, {reflectHurt}, 0, 50, 100, 0, 0, Win::draw},
             {"bled out, nobody attacks", {diaoXue}, {}, 0, 30, 1000, 0, 1000, Win::B},
             {"risen after bleeding", {diaoXue, mianSi}, {}, 0, 30, 1000, 150, 900},
             {"risen after a blow", {}, {mianSi}, 1, 1000, 200, 900, 250},
         }) {
        SCOPED_TRACE(it.what);
        Ring ring;
        for (BuffType type : it.onA) addBuff(ring.heroA, type);
        for (BuffType type : it.onB) addBuff(ring.heroB, type);
        ring.heroA.hero_current_hp = it.hpA, ring.heroB.hero_current_hp = it.hpB, ring.a.operate->skill = it.skill;
        ring.resolve();
        EXPECT_EQ(ring.a.results_heroPart->hero_current_hp, it.leftA);
        EXPECT_EQ(ring.b.results_heroPart->hero_current_hp, it.leftB);
        EXPECT_EQ(ring.a.results_heroPart->hero_wu, 100);
        // win is draw from the start and counts only once outcome is set; compared alone, an open
        // bout would look like a draw.
        EXPECT_EQ(ring.bout.outcome ? std::optional(ring.bout.win) : std::nullopt, it.win);
    }
}

TEST(DuelRound, AStunTakesEffectByChanceAndStopsTheEnemysBlow) {
    // A chance of 0.3 succeeds on a roll of 30 and fails on 31.
    for (const int roll : {30, 31}) {
        Ring ring;
        ring.heroA.skill_buffs_before_target[dizzy] = true;
        ring.a.operate->skill = 1;
        ring.resolve(roll);
        EXPECT_EQ(ring.b.atk_play_data->action_attack, roll == 31);
        if (roll == 30) {
            // The stun is given for two rounds, and this round has used up one.
            EXPECT_EQ(ring.b.results_heroPart->buffs.at(dizzy).count, 1);
        }
    }
}

TEST(DuelRound, AMissedLeapRefillsSpiritAndTeleportsButTheEnemyStrikesThePlaceBeforeIt) {
    Ring ring;
    addBuff(ring.heroA, backFullSp);
    addBuff(ring.heroB, addAtkRange);
    ring.heroA.skill_configId = TELEPORT_SKILL_1;
    // From 350 to B at 600 is 250, beyond A's 150, and A looks along 90 instead of at B. B's 150
    // plus the 100 of addAtkRange does reach that far.
    ring.a.operate = {{350, 400}, 90, 1};
    ring.resolve();
    EXPECT_FALSE(ring.a.atk_play_data->action_hit);
    EXPECT_EQ(ring.a.results_heroPart->hero_current_sp, 150);
    EXPECT_EQ(*ring.a.final, (Stand{{500, 400}, 0}));
    EXPECT_TRUE(ring.b.atk_play_data->action_hit);
}

TEST(DuelGeometry, HitsWithTheSectorOrItsEdges) {
    // Inner range 50, outer range 200, opening 60 degrees. The target counts as a circle of radius
    // 25, so 225 is still touched and 226 is not, while 24 is too near for the inner 50. At {100,
    // 85} the centre lies outside the sector but only about 23.6 from its edge at 30 degrees; at
    // {100, 90} it is about 27.9 away. A direction of 720 is the same as 0.
    const Reach reach{50, 200, 60};
    for (const auto& [target, hit] : {std::pair(Point{225, 0}, true),
                                      {{226, 0}, false},
                                      {{24, 0}, false},
                                      {{100, 85}, true},
                                      {{100, 90}, false},
                                      {{-100, 0}, false}})
        EXPECT_EQ(hits({}, 720, reach, target), hit) << target.x << ' ' << target.y;
    EXPECT_TRUE(hits({}, 0, {0, 200, 360}, {-100, 0}));
    EXPECT_FALSE(hits({}, 0, {0, 200, 400}, {-100, 0}));
    // Each octant is 45 degrees wide around its direction and owns its lower bound: -22.5 belongs
    // to 0, 22.5 to 1. Angles wrap, so -400 is -40 and falls in 7.
    for (const auto& [angle, octant] : {std::pair(22.4, 0), {22.5, 1}, {-22.5, 0}, {-22.6, 7}, {360, 0}, {-400, 7}})
        EXPECT_EQ(octantOf(angle), octant) << angle;
}

TEST(DuelGeometry, KeepsADragInTheEllipseAndOnTheFloor) {
    GameTables tables;
    const auto near = [](Point a, Point b) { return (a - b).length() < 1; };
    // The ellipse is half as high as it is wide, so radius 100 allows only 50 upwards. The
    // diagonal drag ends at 100 * cos 45 and 50 * sin 45.
    EXPECT_TRUE(near(checkMovePoint({}, {0, 80}, 100), {0, 50}));
    EXPECT_TRUE(near(checkMovePoint({}, {141, 141}, 100), {70.71, 35.36}));
    const auto& floor = *g_data->duel_map_para.find(1);
    // The ellipse would allow y = 100, but the floor already ends at about 123.5.
    const Point edge = checkWantPoint(floor, {640, 200}, {640, 50}, 200);
    EXPECT_TRUE(near(edge, {640, 123.5}));
    // A drag past the edge slides along it: x gets to 700 while y stays on the border.
    EXPECT_TRUE(near(checkWantPoint(floor, edge, {700, 50}, 200), {700, 123.3}));
}

TEST(DuelInput, BuffsRaiseTheBaseAndOneGeneralTakesASkill) {
    GameTables tables;
    PkLineup own = lineup(10001, 10072, 10006);
    const double base = inputOf(own, own, 1).teams[A].generals[0].hero_wu;
    own.general_1.lv = 11, own.general_1.force_rate = 2, own.buff["general_force_inc"] = 150;
    PkInfo input = inputOf(own, lineup(10017, 10023, 10031), 1);
    const bool share = data::buffNamed("general_force_inc")->buff_type == data::BuffKind::rate;
    // Ten levels at a rate of 2 add 20. The 150 then means 1.5 percent, rounded up, if the table
    // calls the buff a rate, and otherwise 150 points.
    EXPECT_EQ(input.teams[A].generals[0].hero_wu, share ? std::ceil((base + 20) * 1.015) : base + 170);
    auto& enemies = input.teams[B].generals;
    enemies[0].hero_wu = enemies[2].hero_wu = 120, enemies[1].hero_wu = 150;
    EXPECT_EQ(heroOf(input, A, 1).skill_configId, 10031);
    EXPECT_FALSE(lineup(10001, 0, 10006).complete());
}

TEST(DuelInput, WhenBothSidesCopyASkillTheSecondLogsTheOneThatTheFirstCopied) {
    GameTables tables;
    PkInfo input = inputOf(lineup(10001, 10072, 10006), lineup(10072, 10023, 10031), 1);
    // 999 makes each 10072 the strongest of its side and so the one that the other copies.
    input.teams[A].generals[1].hero_wu = input.teams[B].generals[0].hero_wu = 999;
    const Hero first = heroOf(input, A, 1), second = heroOf(input, B, 0);
    ASSERT_TRUE(first.change_skill_hero && second.change_skill_hero && second.change_skill_hero->change_skill_hero);
    // The chain must end: second holds A's general, that one holds the general it copied, and the
    // innermost holds none. Otherwise two generals that copy each other would nest without end.
    EXPECT_FALSE(first.change_skill_hero->change_skill_hero);
    EXPECT_EQ(second.change_skill_hero->change_skill_hero->general_id, 10072);
    EXPECT_EQ(second.skill_configId, 10072);
}

TEST(DuelLog, KeepsItsInvariantsInAutomaticDuels) {
    GameTables tables;
    for (unsigned seed = 0; seed < 100; ++seed) {
        const Duel duel = drawnDuel(seed);
        const StepLog& log = duel.log();
        // A third bout follows whenever the first two ended differently, also if one of them was a
        // draw.
        EXPECT_EQ(log.testNextSeason(2), log.season(1).win != log.season(2).win);
        for (const Season& bout : log.seasons) {
            // A bout that was not needed stays in the log, undecided and without rounds.
            ASSERT_EQ(bout.outcome, !bout.rounds.empty());
            ASSERT_LE(std::ssize(bout.rounds), MAX_ROUND);
            for (std::size_t i = 0; i < bout.rounds.size(); ++i)
                for (const Side side : {A, B}) {
                    const Turn& turn = bout.rounds[i].of(side);
                    const Point step = turn.operate->position - turn.origin.position;
                    // Dividing y by the ratio of the ellipse turns it into a circle, so one length
                    // can be compared with the radius. The 1e-6 allows for rounding.
                    ASSERT_LE((Point{step.x, step.y / m_MoveSinDivCos}.length()),
                              moveRadius(turn.origin_heroPart) + 1e-6);
                    ASSERT_TRUE(onFloor(duel.floor(), turn.final->position));
                    ASSERT_TRUE(i == 0 || turn.origin == bout.rounds[i - 1].of(side).final);
                }
        }
    }
}

TEST(DuelLog, MostBoutsLastFourToEightRoundsAtAnyLevel) {
    GameTables tables;
    for (const auto& [level, skillLevel] : {std::pair(1, 0), {25, 10}, {50, 6}, {50, 50}}) {
        std::vector<std::size_t> lengths;
        for (unsigned seed = 0; seed < 60; ++seed) {
            const Duel duel = drawnDuel(seed, level, skillLevel);
            // Bouts without an outcome have no rounds and would drag the lengths down.
            for (const Season& bout : duel.log().seasons)
                if (bout.outcome) lengths.push_back(bout.rounds.size());
        }
        std::ranges::sort(lengths);
        // Quantiles of the sorted lengths let a few very short or long bouts pass.
        EXPECT_GE(lengths[lengths.size() / 4], 4u) << level << ' ' << skillLevel;
        EXPECT_LE(lengths[lengths.size() * 3 / 4], 8u) << level << ' ' << skillLevel;
        EXPECT_LE(lengths[lengths.size() * 19 / 20], 10u) << level << ' ' << skillLevel;
    }
}

TEST(DuelLog, ABeginnersBoutsEndInTime) {
    GameTables tables;
    for (const bool stepsUp : {true, false}) {
        std::vector<std::size_t> lengths;
        for (unsigned seed = 0; seed < 100; ++seed) {
            // Takes only the input of the drawn duel and plays it anew with a fresh draw.
            Duel duel(drawnDuel(seed).input(), seededDraw(seed));
            while (!duel.over()) {
                // The order matters: beginnersChoice looks at the round just opened, and resolve
                // needs the choices of both sides.
                duel.openRound();
                duel.choose(A, beginnersChoice(duel, stepsUp));
                duel.answer();
                duel.resolve();
            }
            for (const Season& bout : duel.log().seasons)
                if (bout.outcome) lengths.push_back(bout.rounds.size());
        }
        std::ranges::sort(lengths);
        EXPECT_LE(lengths[lengths.size() * 19 / 20], 10u) << (stepsUp ? "steps up" : "stands still");
    }
}

TEST(DuelLog, RepeatsWithItsSeedAndSurvivesItsText) {
    GameTables tables;
    const std::string text = textOf(drawnDuel(7).log());
    EXPECT_EQ(textOf(drawnDuel(7).log()), text);
    EXPECT_NE(textOf(drawnDuel(8).log()), text);
    EXPECT_EQ(textOf(readStepLog(text).value()), text);
}

TEST(DuelLog, AStoredOneStaysReadableAndABrokenOneIsRefused) {
    GameTables tables;
    const auto stored = nlohmann::json::parse(std::ifstream(checkout::root() + "/tests/data/duel_log.json"));
    const auto log = readStepLog(stored.dump());
    ASSERT_TRUE(log);
    EXPECT_EQ(log->round(1, 1).b.atk_play_data->hit_hp, 900);
    EXPECT_TRUE(log->round(1, 1).a.atk_play_data->addBuffs_before_self.contains(attackAdd));
    EXPECT_EQ(log->wins(A), 1);

    EXPECT_FALSE(readStepLog(stored.dump().substr(0, 500)));
    const std::string turn = "/step/season_1/round_1/a";
    // Each of these changes leaves valid JSON, so readStepLog has to refuse it for its content:
    // rounds or bouts that don't fit, ids that don't match, missing parts, text in place of a
    // number, or a number far out of range.
    for (const auto& [place, value] : std::vector<std::pair<std::string, nlohmann::json>>{
             {"/step/season_1/round_3", stored["step"]["season_1"]["round_1"]},
             {"/step/season_3", stored["step"]["season_1"]},
             {"/step/season_1", stored["step"]["season_3"]},
             {"/step/season_1/first", 0},
             {"/A/hero_2/hero_configId", 5},
             {"/B/hero_1/model_res_id", 5},
             {turn + "/results_heroPart", nlohmann::json::object()},
             {turn + "/origin_heroPart/skill_configId", 999},
             {turn + "/atk_play_data/addBuffs_after_self", {{"999", true}}},
             {turn + "/atk_play_data/atk_angle", "nan"},
             {turn + "/atk_play_data/move_pos/x", 1e300}}) {
        // A fresh copy per case keeps the breaks apart. auto also drops the const, so operator[]
        // may write and add a missing key.
        auto broken = stored;
        broken[nlohmann::json::json_pointer(place)] = value;
        EXPECT_FALSE(readStepLog(broken.dump())) << place;
    }
}

}  // namespace duel_engine_test
