// The generals' four active skills.
#include "data/tables.h"
#include "standin/rules.h"
#include "standin/siege/battle.h"

namespace standin::siege {
namespace {

enum { fire = 10098, quake = 10105, ambush = 10110, raid = 10111 };

// The zone at which a skill is aimed from where he stands.
int aimOf(const Battle& battle, const Fighter& fighter, int skill) {
    const int scene = battle.mode().skillScene(battle.isInCity() ? 2 : 1);
    const auto* aim = data::skillTarget(scene, skill, battle.attacks(fighter.side) ? 1 : 2, fighter.zone);
    if (!aim || aim->client_target_area == 0) throw Refused{targetGone};
    return aim->client_target_area;
}

// Those of the other sides who stand in that zone, or anywhere; the nearest first.
std::vector<Fighter*> foesOf(Battle& battle, const Fighter& fighter, int zone = 0) {
    std::vector<Fighter*> foes;
    for (Fighter& one : battle.fighters)
        if (one.stands() && one.side != fighter.side && (zone == 0 || one.zone == zone)) foes.push_back(&one);
    std::ranges::stable_sort(foes, {}, [&](const Fighter* foe) { return distance(*foe, fighter); });
    return foes;
}

Json idsOf(const std::vector<Fighter*>& fighters) {
    Json ids = Json::array();
    for (const Fighter* one : fighters) ids.push_back(one->id);
    return ids;
}

// On the nearest foe of the zone, or else on what its attackers have to break.
Json setFire(Battle& battle, Fighter& fighter) {
    const int zone = aimOf(battle, fighter, fire);
    const auto burnt = [&](const auto& target, const std::string& nick, long long damage, long long rest) {
        const Json blow = {{"fromNick", fighter.nick}, {"toNick", nick},   {"to_x", target.x},
                           {"to_y", target.y},         {"reduce", damage}, {"rest", rest}};
        battle.tell("skill_10098", blow);
        return Json{{"target", Json::array({blow})}};
    };
    if (const auto foes = foesOf(battle, fighter, zone); !foes.empty()) {
        Fighter& foe = *foes.front();
        strikeHome(battle, fighter, foe, skillValue(fire));
        return burnt(foe, foe.nick, skillValue(fire), foe.wall);
    }
    for (Building& wall : battle.buildings) {
        const bool breaks = wall.role == SiegeRole::gate || wall.role == SiegeRole::base;
        if (!breaks || wall.zone != zone || !isOpenTo(battle, wall, fighter)) continue;
        const long long damage = strikeBuilding(battle, fighter, wall, 0.075);
        return burnt(wall, "", damage, wall.durability);
    }
    throw Refused{targetGone};
}

// On every foe of the zone.
Json shake(Battle& battle, Fighter& fighter) {
    const int zone = aimOf(battle, fighter, quake);
    const auto foes = foesOf(battle, fighter, zone);
    const Json blow = {{"fromNick", fighter.nick}, {"toArea", zone}, {"toPlayerIds", idsOf(foes)}};
    battle.tell("skill_10105", blow);
    for (Fighter* foe : foes) strikeHome(battle, fighter, *foe, skillValue(quake));
    return {{"target", Json::array({blow})}};
}

// The foes' armies that are on their way come later.
Json waylay(Battle& battle, Fighter& fighter) {
    for (March& march : battle.marches) {
        if (march.stretch != March::going || battle.fighter(march.fighter)->side == fighter.side) continue;
        march.end += skillValue(ambush);
        march.version = ++battle.counter;
    }
    const Json blow = {
        {"fromNick", fighter.nick}, {"second", skillValue(ambush)}, {"toPlayerIds", idsOf(foesOf(battle, fighter))}};
    battle.tell("skill_10110", blow);
    return blow;
}

// On the nearest foe.
Json surprise(Battle& battle, Fighter& fighter) {
    const auto foes = foesOf(battle, fighter);
    if (foes.empty()) throw Refused{targetGone};
    const Json blow = {{"fromNick", fighter.nick}, {"toNick", foes.front()->nick}};
    battle.tell("skill_10111", blow);
    strikeHome(battle, fighter, *foes.front(), skillValue(raid));
    return blow;
}

}  // namespace

long long skillValue(int skill) { return skill == fire ? 1500 : skill == quake ? 600 : skill == ambush ? 5 : 1000; }

Json useSkill(Battle& battle, Fighter& fighter, int id) {
    if (!battle.isFighting() || !fighter.stands()) throw Refused{notOpenYet};
    const auto skill =
        std::ranges::find_if(fighter.skills, [&](const Skill& one) { return one.id == id && one.left > 0; });
    if (skill == fighter.skills.end()) throw Refused{usedUp};
    Json notice = (id == fire ? setFire : id == quake ? shake : id == ambush ? waylay : surprise)(battle, fighter);
    --skill->left;
    return notice;
}

}  // namespace standin::siege
