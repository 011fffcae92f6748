#pragma once
#include "duel/stepLog.h"
#include "kit/ui.h"

namespace data {
struct Duel_skill;
struct Duel_buff;
}  // namespace data

// The effects of a duel: flashes, flying weapons, rising numbers. Each callback comes even if a row or clip is missing.
namespace duel {

using Then = std::function<void()>;

inline Vec2 vec(Point point) { return {point.x, point.y}; }
inline Point point(Vec2 place) { return {place.x, place.y}; }

constexpr const char* c_attack_frame_event = "123";  // the event in a clip at which the blow lands

constexpr const char* hitSpark = "WD_Skill_TongYongShouJi_Dst";

// The view that shows a figure or an effect facing an octant. The pictures look right and are mirrored for the left.
struct View {
    const char* name;
    double mirror;
};
View viewOf(int octant);

void playSound(int id);  // 0 plays nothing
// Loads all effects and sounds of a general's blows, so that no frame of a round waits for a file.
void preLoadHeroSkillRes(const Hero& hero);

// Plays a clip once on a layer, then removes it.
void playOnce(Node& layer, std::string_view animation, std::string_view clip, Vec2 place = {}, Then then = {});

struct Blow {
    Point from, target;
    bool hit{};
    double angle{}, near{}, far{};
};
// Plays the row's effects in turn: at the attacker, in flight, at the target. `landed` is called once.
void playAtkEffect(Node& layer, const data::Duel_skill& row, const Blow& blow, Then landed);

// These effects remove themselves. Numbers drift away from the other general.
NodePtr createSubHpText(int amount, Point over, Point other);
NodePtr createPlusHpText(int amount, Point over, Point other);
NodePtr createSkillNameAirImage(const data::Duel_skill& row, Point over);  // null for a row without a name
NodePtr createWind(const data::Duel_buff& row, double wait);               // a buff's caption; null without one

NodePtr createBuff(const data::Duel_buff& row);  // a buff's lasting marker

}  // namespace duel
