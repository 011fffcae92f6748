#include <algorithm>

#include "core/musicManager.h"
#include "data/tables.h"
#include "game/battle/BattleMap.h"
#include "game/battle/battleNews.h"
#include "game/battle/siegeEngines.h"
#include "game/world/mapElementDisplay.h"
#include "host/random.h"
#include "kit/gameTools.h"
#include "kit/playOn.h"

// Short effects on a battle map: shots, hits and pointers.

namespace {

// Seconds without a new map reply, because a reply would rebuild the engine in the middle of its stroke.
constexpr double c_build_attack_stay = 2.5;
constexpr double pointerTime = 5;
constexpr double earshot = 300;      // points beyond the screen within which a sound is heard
constexpr int respawnPoint = 30801;  // row of Map_Element with the size of a marked area

struct Stroke {
    std::string_view event;
    SiegeRole by;
    const char* sound;
};
constexpr Stroke strokes[] = {{"hammerAttackDoor", SiegeRole::ram, "sound/siege_ram.ogg"},
                              {"crossbowAttackHammer", SiegeRole::crossbow, "sound/siege_bolt.ogg"},
                              {"crossbowAttackLadder", SiegeRole::crossbow, "sound/siege_bolt.ogg"},
                              {"catapultAttack", SiegeRole::catapult, "sound/siege_throw.ogg"},
                              {"catapultCounterAttack", SiegeRole::catapult, "sound/siege_throw.ogg"},
                              {"ladderDone", SiegeRole::ladder, "sound/siege_ladder.ogg"}};

void sound(const MapLayer& map, Vec2 at, const char* file) {
    if (map.isInSight(at, earshot)) g_musicManager->playEffect(file);
}

void playOnce(MapLayer& map, Vec2 at, const char* animation, const char* clip, std::function<void()> then) {
    const auto effect = gameTools::LoadVelaAni(animation);
    effect->setPosition(at);
    playAndGo(*effect, clip, std::move(then));
    map.addAutoEffect(effect);
}

void point(MapLayer& map, Vec2 at, const char* animation) {
    if (!map.shown()) return;
    const auto pointer = gameTools::LoadVelaAni(animation);
    pointer->setName("pointer");
    pointer->setPosition(at);
    pointer->play("Animation1", stage::Armature::looped);
    pointer->run(stage::sequence({stage::delay(pointerTime), stage::removeSelf()}));
    map.layer(MapLayer::m_BuildEffectTopNode)->add(pointer);
}

NodePtr damageNumber(long long num, Vec2 at) {
    using namespace stage;
    constexpr Digits::Font font{"tournament/num/num_reduce.png", '/', 11, {36, 50}};  // the picture for "/" is a minus
    auto number = std::make_shared<Digits>("/" + std::to_string(std::max(num, 0LL)), font);
    const Vec2 drift{double(host::random(60, 80)), double(host::random(60, 80))};
    number->setPosition(at);
    number->setScale(0.2);
    number->run(sequence({eased(scaleTo(0.2, 1), backOut), delay(0.1618),
                          together({moveBy(0.45, drift), fadeOut(0.45)}), removeSelf()}));
    return number;
}

}  // namespace

// Only engines near the view have a figure. For the others only the hit is shown.
void BattleMap::onMapEvent(const Value& event) {
    if (!shown()) return;
    const std::string type = event["type"].text();
    if (type == "doorBroken" || type == "ladderDone") {
        fallen_.push_back(battleNews::tileOf(event, ""));
        // The way is open, so the map shows it as soon as the last blow has been seen.
        sync()->pacing.RequestSecondsAfter(c_build_attack_stay, MapPacing::one);
    }
    if (type == "doorBroken") sound(*this, middleOf(fallen_.back()), "sound/siege_breach.ogg");
    // The round is decided, so its report should come soon.
    if (type == "baseBroken") sync()->pacing.RequestSecondsAfter(1, MapPacing::one);
    // The map shows what has burnt once the fireball has struck.
    if (type == "skill_10098") sync()->pacing.RequestSecondsAfter(1, MapPacing::one);
    const auto* stroke = std::ranges::find(strokes, type, &Stroke::event);
    if (stroke == std::end(strokes)) return;

    const bool hits = stroke->by != SiegeRole::ladder;
    const Tile from = battleNews::tileOf(event, hits ? "from_" : "");
    const BuildServerData* engine = getSpBuildDataBy_xy(from.x, from.y);
    if (!engine || mode.roleOf(engine->map_element_origin_id) != stroke->by) return;
    std::function<void()> hit;
    if (hits)
        hit = [this, num = event["reduce"].integer(), to = battleNews::tileOf(event, "to_"), by = stroke->by] {
            play_reduce_effect(num, to, by == SiegeRole::catapult);
        };
    SiegeEngine* figure = SiegeEngine::of(*this, engine->id);
    if (!figure) return hit ? hit() : void();
    figure->attack(std::move(hit));
    sound(*this, figure->position(), stroke->sound);
    sync()->pacing.CanNotRequestSecondsWithin(c_build_attack_stay, MapPacing::m_Event_not::aboutMyPlayAttack);
}

// If nothing stands there, a home has just been broken or moved, so the size of a home is used.
Vec2 BattleMap::middleOf(Tile origin) const {
    const BuildServerData* build = getSpBuildDataBy_xy(origin.x, origin.y);
    const data::Map_Element* row = g_data->map_element.find(build ? build->map_element_id : data::kFirstCastleElement);
    return row ? grid.bigTileIndex_2_buildCenterPosition(origin, *row) : grid.bigTileIndex_2_positionCenter(origin);
}

void BattleMap::play_fire_attack_effect(long long num, Tile target) {
    constexpr double falls = 0.5;  // seconds until the fireball strikes
    if (!shown() || !grid.has(target)) return;
    const Vec2 at = middleOf(target);
    layer(m_AutoEffectNode)->later(falls, [this, at] { sound(*this, at, "sound/fire.ogg"); });
    playOnce(*this, at, "Effect_KuaFuZhanChangHuoQiu", "Animation1",
             [this, num, target] { play_reduce_effect(num, target); });
}

void BattleMap::play_reduce_effect(long long num, Tile target, bool byStone) {
    if (!shown() || !grid.has(target)) return;
    const Vec2 at = middleOf(target);
    if (!byStone) return addAutoEffect(damageNumber(num, at), 1);
    sound(*this, at, "sound/siege_stone.ogg");
    playOnce(*this, at, "ST", "ST", [this, num, target] { play_reduce_effect(num, target); });
}

void BattleMap::play_arrow(Tile origin) { point(*this, middleOf(origin), "Effect_ZhanCheZhiYingJianTou"); }

void BattleMap::play_area_guide(Tile origin) {
    if (const data::Map_Element* row = g_data->map_element.find(respawnPoint))
        point(*this, grid.bigTileIndex_2_buildCenterPosition(origin, *row), "Effect_KuaFuJiaoZhanZhanDouQuYu");
}
