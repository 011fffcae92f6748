/*
 * Picks a place, an angle and attack or skill for a fighter under computer control. `profileOf`
 * condenses a turn into abilities, `chooseAgainst` settles whether to move and which reach to use,
 * and a `Planner` then draws a step and an aim that are meant either to hit or to miss.
 * `chooseBoth` runs this four times, each answer building on the one before. All chance comes from
 * the `draw` that is passed in.
 */
#include "duel/opponent.h"

#include <numbers>

#include "data/tables.h"
#include "duel/buffs.h"

namespace duel {
namespace {

constexpr int retries = 10;
constexpr double degreesPerRadian = 180 / std::numbers::pi;

// Lives for one decision only, since it holds references to its arguments. The goal must differ
// from the fighter's own place, because `turnFor` divides by the distance between them.
class Planner {
public:
    Planner(const Profile& self, const Profile& target, Point goal, const data::Duel_map_para& floor,
            const data::Draw& draw)
        : self_(self),
          target_(target),
          floor_(floor),
          draw_(draw),
          from_(self.current.position),
          goal_(goal),
          distance_((goal - from_).length()),
          direction_(directionOf(goal - from_)) {}

    bool reaches(const Reach& reach) const {
        // With a move range of 100 and a reach of 30 to 80, a goal at 170 is within reach and one
        // at 200 isn't.
        return self_.move_range + reach.max >= distance_ && distance_ >= reach.min - self_.move_range;
    }

    Choice plan(const Reach& reach, int skill) const {
        // A target that can't move is always worth a hit, whatever the rank. The draw comes first,
        // so it is taken in that case too.
        const bool wantsHit = draw_(1, 10000) <= self_.hitRate || !target_.can_move;
        const bool inReach = reaches(reach);
        Point place;
        // Makes up to 11 attempts to find a place on the floor whose body doesn't overlap the
        // goal's, which takes two radii, or 50 points. If none succeeds, the last place is kept.
        for (int attempt = 0; attempt <= retries; ++attempt) {
            place = inReach && wantsHit ? placeToHit(reach) : placeToMiss();
            if ((place - goal_).length() >= 2 * m_RoleRadius && onFloor(floor_, place)) break;
        }
        // Aims beside the target only to spoil a blow that could land. Out of reach, the fighter
        // simply faces the goal.
        const double angle = isLong() ? aimFromAfar(place) : aim(place, reach.angle, inReach && !wantsHit);
        return {onFloor(floor_, place) ? place : from_, angle, skill};
    }

private:
    bool isLong() const { return self_.weapon_type == LONG; }

    int between(double a, double b) const {
        // Bounds are rounded down and may come in either order.
        const int low = static_cast<int>(std::floor(a)), high = static_cast<int>(std::floor(b));
        return draw_(std::min(low, high), std::max(low, high));
    }

    // Draws one of the steps that end on the floor. A turn is a step's angle to the line to the goal, in degrees.
    std::optional<Point> anyStep(double length, std::initializer_list<double> turns) const {
        // Room for six places, so callers must not pass more than six turns.
        std::array<Point, 6> places;
        int count = 0;
        for (const double turn : turns)
            if (const Point place = from_ + onEllipse(direction_ + turn, length); onFloor(floor_, place))
                places.at(count++) = place;
        if (count == 0) return {};
        return places.at(count == 1 ? 0 : draw_(0, count - 1));
    }

    // The angle to the line to the goal, in radians, at which a step ends at the distance `apart` from the goal.
    double turnFor(double step, double apart) const {
        if (step <= 0) return 0;
        // Law of cosines: a step of 100 with the goal 200 away and `apart` 150 gives 0.6875, about
        // 47 degrees. Clamping turns distances that the step can't produce into straight ahead or
        // straight back.
        const double cosine = (step * step + distance_ * distance_ - apart * apart) / (2 * step * distance_);
        return std::acos(std::clamp(cosine, -1.0, 1.0));
    }

    Point placeToHit(const Reach& reach) const {
        // Shorter weapons draw a step that can end within reach: at distance 200 with reach 30 to
        // 80 and move range 150, it is 120 to 150.
        const double step = isLong() ? self_.move_range
                                     : between(std::max({0.0, distance_ - reach.max, reach.min - distance_}),
                                               std::min(self_.move_range, distance_ + reach.max));
        // `between` yields whole numbers, so the turn is drawn in hundredths of a radian. In that
        // example a step of 130 allows 0 to 0.24.
        const double drawn = between(turnFor(step, reach.min) * 100, turnFor(step, reach.max) * 100) / 100.0;
        const double turn = isLong() ? 180 - drawn * degreesPerRadian : drawn * degreesPerRadian;
        if (const auto place = anyStep(step, {turn, -turn})) return *place;
        return from_ + onEllipse(direction_, std::min(distance_ / 2, self_.move_range));
    }

    // Fighters with short weapons come closer. One with a long weapon backs away, except from another long weapon.
    Point placeToMiss() const {
        const double drawn = isLong() && target_.weapon_type == LONG ? draw_(120, 240) : draw_(-60, 60);
        const double turn = isLong() ? 180 - drawn : drawn;
        if (const auto place = anyStep(self_.move_range, {turn, -turn})) return *place;
        // Both first turns left the floor, so the rest of the circle is tried: a turn of 30 leads
        // to -60, 210, 120, -120, 150 and 60.
        return anyStep(self_.move_range, {turn - 90, turn + 180, turn + 90, -turn - 90, -turn + 180, -turn + 90})
            .value_or(from_);
    }

    double aim(Point place, double width, bool beside) const {
        const Point way = goal_ - place;
        // Keeps the division below finite when the goal is straight above or below.
        const double dx = std::abs(way.x) < 0.000001 ? 0.000001 : way.x;
        const double straight = std::atan(way.y / dx) * degreesPerRadian + (dx < 0 ? 180 : 0);
        // The inner floor keeps the lower bound inside the sector: a width of 45 gives -22 to 22
        // rather than -23.
        if (!beside) return straight + between(-std::floor(width / 2), width / 2);
        // Turns the sector just past the goal, by up to 30 degrees: straight 40 and width 60 give
        // -20 to 10 or 70 to 100.
        return draw_(0, 1) ? between(straight - width / 2 - 30, straight - width / 2)
                           : between(straight + width / 2, straight + width / 2 + 30);
    }

    // A fighter with a long weapon aims anywhere in the target's move range, not at the target's choice.
    double aimFromAfar(Point place) const {
        const Point way = target_.current.position - place;
        const double spread = std::atan2(target_.move_range, way.length()) * degreesPerRadian;
        return between(directionOf(way) - spread, directionOf(way) + spread);
    }

    const Profile &self_, &target_;
    const data::Duel_map_para& floor_;
    const data::Draw& draw_;
    // `from_` has to stay ahead of `distance_` and `direction_`, which are initialized from it.
    Point from_, goal_;
    double distance_, direction_;
};

}  // namespace

Profile profileOf(const Turn& turn, int duelRankId) {
    const Hero& hero = turn.origin_heroPart;
    const data::Duel_rank* rank = g_data->duel_rank.find(duelRankId);
    // An unknown rank counts as row 1; without that row the hit rate is 0.
    if (!rank) rank = g_data->duel_rank.find(1);
    return {.hitRate = rank ? rank->rank_hit_rate : 0,
            .move_range = moveRadius(hero),
            .can_move = !has(hero, dizzy) && !has(hero, fixed),
            .can_skill = hero.affordsSkill() && !has(hero, dizzy) && !has(hero, silence),
            .weapon_type = hero.weapon_type,
            .attack = hero.attackReach(),
            .skill = hero.skillReach(),
            .current = turn.origin};
}

Choice chooseAgainst(const Profile& self, const Profile& target, Point targetGoesTo, const data::Duel_map_para& floor,
                     const data::Draw& draw) {
    if (!self.can_move || targetGoesTo == self.current.position) return {self.current.position, self.current.angle, 0};
    const Planner planner(self, target, targetGoesTo, floor, draw);
    // The skill comes first if it is available and can reach. Otherwise the attack is planned even
    // when it can't reach, which still yields a move.
    return self.can_skill && planner.reaches(self.skill) ? planner.plan(self.skill, 1) : planner.plan(self.attack, 0);
}

BothChoices chooseBoth(const Profile& own, const Profile& enemy, const data::Duel_map_para& floor,
                       const data::Draw& draw) {
    const auto answer = [&](const Profile& self, Profile target, Point standing) {
        // `target` is a copy, so the caller's profile stays as it is. The new place matters
        // because `aimFromAfar` reads it from `current`.
        target.current.position = standing;
        return chooseAgainst(self, target, standing, floor, draw);
    };
    const Choice enemyForecast = answer(enemy, own, own.current.position);
    const Choice ownForecast = answer(own, enemy, enemyForecast.position);
    const Choice enemyChoice = answer(enemy, own, ownForecast.position);
    return {answer(own, enemy, enemyChoice.position), enemyChoice};
}

}  // namespace duel
