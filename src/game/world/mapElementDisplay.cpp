#include "game/world/mapElementDisplay.h"

#include <cmath>
#include <numbers>

#include "core/musicManager.h"
#include "data/tables.h"
#include "kit/gameTools.h"

using Kind = data::m_MapOriginType;

namespace {

int at(const data::Ints& sprites, int piece) {
    return piece >= 0 && piece < static_cast<int>(sprites.size()) ? sprites[static_cast<std::size_t>(piece)] : 0;
}

std::string pathOf(int sprite) {
    const data::Sprite* row = g_data->sprite.find(sprite);
    return row ? row->path : "";
}

// A fort that was hit and isn't being repaired yet.
bool isDamaged(const data::Map_Element& row, const BuildServerData& build) {
    return row.origin_id == Kind::guild_fort && build.status == m_MapBuildStatus::normal &&
           build.durability < build.max_durability;
}

}  // namespace

ElementBody::ElementBody(int piece, const data::Map_Element& row, const BuildServerData& build) : row_(row) {
    setAnchor(0.5, 0);
    if (row.origin_id == Kind::monster_small || row.origin_id == Kind::monster_boss || row.origin_id == Kind::heshibi) {
        type_ = dynamic;
        playStandby();
        return;
    }
    const int damaged = isDamaged(row, build) ? at(row.alliance_death, piece) : 0;
    if (const int sprite = damaged ? damaged : at(row.img, piece)) setPath(pathOf(sprite));
}

void ElementBody::play(int sprite, int times, std::function<void()> then) {
    stopAll();
    const auto clip = stage::animate(gameTools::LoadFPSAni(pathOf(sprite)));
    if (!then) return void(run(stage::forEver(clip)));
    run(stage::sequence({stage::repeat(clip, times), stage::call(std::move(then))}));
}

void ElementBody::playStandby() { play(at(row_.img, 0), 0, nullptr); }
void ElementBody::playAttack(m_BackType then) {
    play(row_.img_atk, row_.anim_time, [this, then] { then == death ? playDeath() : playStandby(); });
}
void ElementBody::playDeath() {
    play(row_.img_death, 1, [] {});
}

void ElementBody::playAttackEffect(stage::Vec2 from) {
    constexpr const char* effect = "hit";
    struct Clip {
        const char* name;
        double mirror;
    };
    constexpr Clip clips[] = {{"Ce", 1},  {"Bei45", 1},    {"Bei", 1},   {"Bei45", -1},
                              {"Ce", -1}, {"Zheng45", -1}, {"Zheng", 1}, {"Zheng45", 1}};
    if (row_.origin_id != Kind::monster_boss || row_.anim_time <= 0) return;
    if (Node* old = child(effect)) old->remove();
    const double angle = std::atan2(from.y, from.x) * 180 / std::numbers::pi + 360;
    const Clip& clip = clips[static_cast<int>((angle + 22.5) / 45) % 8];
    const auto hit = gameTools::LoadVelaAni("WJQF");
    hit->setName(effect);
    hit->setPosition(width() / 2, height() / 2);
    hit->setScale(clip.mirror, 1);
    hit->onMovement([hit = hit.get(), left = row_.anim_time](stage::Movement movement, const std::string&) mutable {
        if (movement != stage::Movement::start && --left <= 0) hit->remove();
    });
    add(hit);
    hit->play(clip.name, stage::Armature::looped);
}
