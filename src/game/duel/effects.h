#pragma once
#include "duel/stepLog.h"
#include "kit/ui.h"

namespace data {
struct Duel_skill;
struct Duel_buff;
}  // namespace data

// What flashes, flies and floats in a duel. Whatever row or clip is missing, every callback comes.
namespace duel {

using Then = std::function<void()>;

inline Vec2 vec(Point point) { return {point.x, point.y}; }
inline Point point(Vec2 place) { return {place.x, place.y}; }

constexpr const char* c_attack_frame_event = "123";  // in a clip: the blow lands

constexpr const char* hitSpark = "WD_Skill_TongYongShouJi_Dst";

// How figures and effects face an octant: their art looks right, and is mirrored for the left half.
struct View {
    const char* name;
    double mirror;
};
View viewOf(int octant);

void playSound(int id);  // 0 plays nothing
// Reads all that his blows can show or sound, so that no frame of a round waits for a file.
void preLoadHeroSkillRes(const Hero& hero);

// Plays a clip once on that layer and takes it away.
void playOnce(Node& layer, std::string_view animation, std::string_view clip, Vec2 place = {}, Then then = {});

struct Blow {
    Point from, target;
    bool hit{};
    double angle{}, near{}, far{};
};
// The row's effects at the attacker, in flight and at the target, one after the other. `landed` comes once.
void playAtkEffect(Node& layer, const data::Duel_skill& row, const Blow& blow, Then landed);

// These remove themselves. Numbers drift away from the other general.
NodePtr createSubHpText(int amount, Point over, Point other);
NodePtr createPlusHpText(int amount, Point over, Point other);
NodePtr createSkillNameAirImage(const data::Duel_skill& row, Point over);  // nothing for a row without one
NodePtr createWind(const data::Duel_buff& row, double wait);               // the caption of a buff, or nothing

NodePtr createBuff(const data::Duel_buff& row);  // its marker, which stays

}  // namespace duel
