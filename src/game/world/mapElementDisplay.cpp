/*
 * Shows one piece of a map element and plays its animations. The constructors set a still picture,
 * or for a monster an animated one that starts in standby. Standby, attack and death all go
 * through play, which stops what ran before. The table row is kept by reference and read at each
 * play, so it must outlive the body.
 */
#include "game/world/mapElementDisplay.h"

#include <cmath>

#include "data/tables.h"
#include "game/world/mapFacing.h"
#include "kit/gameTools.h"
#include "state/war/siegeRoles.h"

using Kind = data::m_MapOriginType;

namespace {

// Gives 0, meaning no picture, for a piece beyond the end of the list.
int at(const data::Ints& sprites, int piece) {
    return piece >= 0 && piece < static_cast<int>(sprites.size()) ? sprites[static_cast<std::size_t>(piece)] : 0;
}

std::string pathOf(int sprite) {
    const data::Sprite* row = g_data->sprite.find(sprite);
    return row ? row->path : "";
}

// Whether an element looks damaged: a broken gate, or a finished fort that isn't whole.
bool isDamaged(const data::Map_Element& row, const BuildServerData& build) {
    if (isGate(row.origin_id)) return build.durability <= 0 && build.max_durability > 0;
    return row.origin_id == Kind::guild_fort && build.status == m_MapBuildStatus::normal &&
           build.durability < build.max_durability;
}

}  // namespace

ElementBody::ElementBody(int piece, const data::Map_Element& row, const BuildServerData& build) : row_(row) {
    setAnchor(0.5, 0);
    if (row.origin_id == Kind::monster_small || row.origin_id == Kind::monster_boss || row.origin_id == Kind::heshibi) {
        type_ = dynamic;
        setPath(pathOf(at(row.img, 0)) + "1.png");
        playStandby();
        return;
    }
    // Stays 0 if the row has no damaged picture for this piece, and the normal one is used.
    const int damaged = isDamaged(row, build) ? at(row.alliance_death, piece) : 0;
    if (const int sprite = damaged ? damaged : at(row.img, piece)) setPath(pathOf(sprite));
}

ElementBody::ElementBody(int piece, const data::Map_Element& row, const data::Ints& sprites) : row_(row) {
    setAnchor(0.5, 0);
    if (const int sprite = at(sprites, piece)) setPath(pathOf(sprite));
}

bool ElementBody::isMonsterAt(stage::Vec2 worldPosition) const {
    // Monsters fill an ellipse inside their pictures. These are its middle and radii, as shares of the picture.
    constexpr double middleX = 0.5, middleY = 0.47, radiusX = 0.38, radiusY = 0.27;
    if (type_ != dynamic || width() <= 0 || height() <= 0) return false;
    const stage::Vec2 at = toNode(worldPosition);
    // Dividing by the radii turns the ellipse into a unit circle. In a picture of 200 by 100 the
    // middle is (100, 47) and the radii are 76 and 27, so (170, 47) is inside and (180, 47)
    // outside.
    return std::hypot((at.x / width() - middleX) / radiusX, (at.y / height() - middleY) / radiusY) <= 1;
}

void ElementBody::play(int sprite, int times, std::function<void()> then) {
    stopAll();
    const auto clip = stage::animate(gameTools::LoadFPSAni(pathOf(sprite)));
    // Without a follow-up the clip loops and `times` is ignored.
    if (!then) return void(run(stage::forEver(clip)));
    run(stage::sequence({stage::repeat(clip, times), stage::call(std::move(then))}));
}

void ElementBody::playStandby() { play(at(row_.img, 0), 0, nullptr); }
void ElementBody::playAttack(m_BackType then) {
    play(row_.img_atk, row_.anim_time, [this, then] { then == death ? playDeath() : playStandby(); });
}
void ElementBody::playDeath() {
    // The empty function isn't null, so the clip runs once instead of looping.
    play(row_.img_death, 1, [] {});
}

void ElementBody::playAttackEffect(stage::Vec2 from) {
    constexpr const char* effect = "hit";
    if (row_.origin_id != Kind::monster_boss || row_.anim_time <= 0) return;
    if (Node* old = child(effect)) old->remove();
    const Facing facing = facingOf(from);
    const auto hit = gameTools::LoadVelaAni("WJQF");
    hit->setName(effect);
    hit->setPosition(width() / 2, height() / 2);
    hit->setScale(facing.mirrored ? -1 : 1, 1);
    // Each event but a start lowers the count: with anim_time 3, the third removes the effect. A
    // shared pointer here would make the node own itself.
    hit->onMovement([hit = hit.get(), left = row_.anim_time](stage::Movement movement, const std::string&) mutable {
        if (movement != stage::Movement::start && --left <= 0) hit->remove();
    });
    add(hit);
    hit->play(facing.clip, stage::Armature::looped);
}
