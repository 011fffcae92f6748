/*
 * Makes the moving decorations of map elements: flags, fire, shields, seals, countdowns and range
 * rings. For each element three nodes are built, for the low, middle and top layer, and a layer
 * without effects is null. What may change while the element is on screen is handled by a node
 * that repeats a test at intervals and shows, hides or rebuilds its effect. The rest is settled
 * once from the element's data, so it needs a new dress to change. Rings start hidden and are
 * played on a timer or on request.
 */
#include <cmath>

#include "core/clock.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "game/world/MapLayer.h"
#include "game/world/mapElementDisplay.h"
#include "host/random.h"
#include "kit/gameTools.h"
#include "kit/ui.h"
#include "state/format.h"
#include "state/kingInfoData.h"
#include "state/war/siegeRoles.h"

using Kind = data::m_MapOriginType;

namespace {

double now() { return g_clock->getCurServerTime(); }

// All that the effects need to know of one element. Watched nodes keep a copy of it, but `map` and
// `row` are references and have to outlive them. `us` is taken when the element is made and
// doesn't follow later changes.
struct Element {
    const MapLayer& map;
    BuildServerData build;
    const data::Map_Element& row;
    Vec2 middle;
    MapSide us = map.side();

    // Battle maps have other numbers for the players' homes; here all count as player_home.
    int kind() const { return row.origin_id == us.homeKind ? Kind::player_home : row.origin_id; }
    // Looked up anew each time, since the players of the area may arrive later or change. Null
    // while the owner isn't known. Use the pointer at once and don't keep it.
    const MapPlayer* owner() const {
        const auto& players = map.getCurrentAreaDatas().Player;
        const auto found = players.find(build.player_id);
        return found == players.end() ? nullptr : &found->second;
    }
};

std::shared_ptr<stage::Armature> playing(const char* animation, const char* clip, double scale) {
    const auto effect = gameTools::LoadVelaAni(animation);
    effect->setScale(scale);
    effect->play(clip, stage::Armature::looped);
    return effect;
}

// ---- effects that depend on the state of an element, which is checked every few seconds

class Watched : public Node {
public:
    // Effects are placed relative to the middle of the element.
    explicit Watched(Element element) : element_(std::move(element)) { setPosition(element_.middle); }

    using Test = int (*)(const Element&);  // 0 hides the effect; a number other than before makes it anew
    using Make = NodePtr (*)(const Element&);
    // Effects that are added later are drawn above earlier ones.
    void watch(double period, Test test, Make make) { watches_.push_back({period, test, make}); }

private:
    // `state` is the number for which `shown` was made. It stays when the effect is only hidden.
    struct Watch {
        double period;
        Test test;
        Make make;
        Node* shown = nullptr;
        int state = 0;
    };
    // The first check can run at once: elements come near the view one by one.
    void onEnter() override {
        // The tests start here, so watch() has to be called before the node enters the scene.
        for (std::size_t i = 0; i < watches_.size(); ++i) {
            look(i);
            every(watches_[i].period, [this, i] { look(i); });
        }
    }
    void look(std::size_t index) {
        Watch& watch = watches_[index];
        // The effect stays as it was, so it doesn't flicker while the data is being replaced.
        if (element_.kind() == Kind::player_home && !element_.owner()) return;  // the owner isn't known at the moment
        const int state = watch.test(element_);
        if (watch.shown) watch.shown->setVisible(state);
        // After 3, 0, 3 the same node is hidden and shown again. After 3, 5 it is removed and
        // another is made.
        if (!state || state == watch.state) return;
        if (watch.shown) watch.shown->remove();
        // The index is the layer, so the order of the watch() calls is also the order of drawing.
        watch.shown = add(watch.make(element_), static_cast<int>(index));
        watch.state = state;
    }

    Element element_;
    std::vector<Watch> watches_;
};

int isRepaired(const Element& fort) {
    // A fort that is still being built is left out here, because lowEffects() gives it the same
    // animation for good.
    if (fort.build.status != m_MapBuildStatus::normal || fort.build.durability >= fort.build.max_durability)
        return false;
    // Damage alone isn't enough: a repair march has to be heading for this fort.
    for (const auto& [id, march] : fort.map.getCurrentQueueDatas().Queue)
        if (march.to_map_id == fort.build.id && march.type == QueueTypes::TYPE_GUILDBASE_REPAIR) return true;
    return false;
}
int burns(const Element& home) {
    const MapPlayer* owner = home.owner();
    // The test runs every 7 seconds, so a fire with just over 5 seconds left may burn up to 2
    // seconds too long, but not more.
    return owner && static_cast<double>(owner->fire_end_time) - now() > 5;
}
bool gateBurns(const BuildServerData& gate) {
    constexpr int percent = 60;
    // In whole numbers, without a division: of 1000 points, 599 burns and 600 doesn't. A negative
    // durability never burns.
    return gate.durability >= 0 && gate.durability * 100 < gate.max_durability * percent;
}
int isShielded(const Element& home) {
    const MapPlayer* owner = home.owner();
    if (!owner) return false;
    // Applies only on the world map, where the castle stays behind while its owner is away.
    const bool awayAtWar = owner->is_in_cross == 1 && home.map.params.map == m_MapEnum::world;
    // Any of the three reasons gives the same state, so the shield isn't rebuilt when one takes
    // over from another.
    return owner->avoid_battle == 1 || static_cast<double>(owner->avoid_battle_time) - now() > 2 || awayAtWar;
}
int holdsSeals(const Element& home) {
    const MapPlayer* owner = home.owner();
    // The number itself is the state, so another number of seals gets a new effect with its own
    // icon.
    return owner ? owner->hsb : 0;
}
int holdsOffice(const Element& home) {
    const MapPlayer* owner = home.owner();
    // Seals come first: an owner who holds some shows no office.
    return owner && owner->hsb == 0 ? owner->job : 0;
}
int isPeace(const Element&) { return !g_kingInfo->isKingBattleStarted(); }

NodePtr building(const Element& element) { return playing("anime_build", "jianzhushengji", element.row.build_zoom); }
NodePtr fire(const Element&) { return playing("TongYongChengNeiHuo", "ChengChiHuo", 1); }
NodePtr shield(const Element& element) {
    return playing("Effect_ZhuChengHuZhao", "Animation1", element.row.build_zoom);
}
NodePtr seals(const Element& home) {
    const auto smoke = playing("Effect_WorldMapBuildYuXiSmoken", "Animation1", home.row.build_zoom);
    // The owner is known here, because holdsSeals() has just found one in the same check. The same
    // goes for office() and its test.
    const int icon = data::sealIcon(home.owner()->hsb);
    // Without an icon, or without that part in the animation, only the smoke is shown.
    if (icon && smoke->hasPart("Layer2")) {
        auto seal = std::make_shared<Image>(resManager::getResPath(icon));
        seal->setAnchor(0.5, 0.5);
        smoke->dress("Layer2", std::move(seal));
    }
    return smoke;
}

struct Office {
    int job;
    const char *animation, *clip;
};
// Found by `job` and not by position, so the order of the rows doesn't matter.
constexpr Office offices[] = {{1, "Effect_HuangDi", "Animation1"},
                              {2, "Effect_GuoWangZhanWenGuangXuLie", "ChengXiang"},
                              {3, "Effect_GuoWangZhanWenGuangXuLie", "SiTu"},
                              {4, "Effect_GuoWangZhanWenGuangXuLie", "SiKong"},
                              {5, "Effect_GuoWangZhanWenGuangXuLie", "SiMa"},
                              {6, "Effect_GuoWangZhanWuJiangXuLie", "DaJiangJun"},
                              {7, "Effect_GuoWangZhanWuJiangXuLie", "BiaoQiJiangJun"},
                              {8, "Effect_GuoWangZhanWuJiangXuLie", "CheQiJiangJun"},
                              {9, "Effect_GuoWangZhanWuJiangXuLie", "WeiJiangJun"},
                              {10, "Effect_DeBuffTongYong", "MaFu"},
                              {11, "Effect_DeBuffTongYong", "ShanZei"},
                              {12, "Effect_DeBuffTongYong", "PingMing"},
                              {13, "Effect_DeBuffTongYong", "TaoBin"},
                              {14, "Effect_DeBuffTongYong", "LuanDang"},
                              {15, "Effect_DeBuffTongYong", "QiuFan"}};
NodePtr office(const Element& home) {
    const auto* post = std::ranges::find(offices, home.owner()->job, &Office::job);
    // For an unknown job an empty node takes the place of the effect, so that the watch still has
    // something to show and hide.
    return post == std::end(offices) ? std::make_shared<Node>()
                                     : NodePtr(playing(post->animation, post->clip, home.row.build_zoom));
}

// ---- countdowns above castles

class Countdown : public stage::Standing {
public:
    // `left` is asked twice a second for the remaining seconds. At 0 or less the panel is hidden,
    // but the checks go on, so it comes back when a new time begins.
    Countdown(Vec2 middle, const char* caption, std::function<double()> left) : left_(std::move(left)) {
        setPosition(middle + Vec2{70, 75});
        panel_ = add(stage::loadLayout("baohutime"));
        panel_->get<Label>("Text_1").setText(g_tr(caption));
        panel_->setVisible(false);
        // Sets the right text before the panel is first seen, not half a second later.
        update();
        every(0.5, [this] { update(); });
    }

private:
    void update() {
        const double left = left_();
        panel_->setVisible(left > 0);
        if (left > 0) panel_->get<Label>("Text_1_0").setText(gameTools::convertSecondToString(left));
    }

    std::function<double()> left_;
    Node* panel_;
};

double ownShield(const MapLayer& map) {
    const double left = static_cast<double>(map.side().shieldEnd) - now();
    // The last 2 seconds count as no shield, the same limit as in isShielded().
    return left > 2 ? left : 0;
}

// ---- the ring that shows how far a fort or tower reaches

class RangeRing : public Node {
public:
    RangeRing(const Element& element, bool repeats, bool ours) {
        const double middle = data::footprintSide(element.row);
        // The ring grows from the edge of the building to `range` tiles beyond it. With a side of
        // 3 and a range of 10, it goes from 1.5 to 11.5 tile diagonals.
        from_ = middle * MapGrid::m_SingleHypotenuseLength / 2;
        to_ = (2 * element.row.range + middle) * MapGrid::m_SingleHypotenuseLength / 2;
        // The time is in proportion to the range, so large and small rings grow at the same speed.
        // A range of 15 takes 12.8 seconds.
        seconds_ = 128.0 * element.row.range / 150;
        setPosition(element.middle);
        hide();
        for (int i = 0; i < 4; ++i) {
            edges_[i] = make<Image>("worldmap/notPlist/range_active.png");
            edges_[i]->setColor(ours ? Color{70, 120, 255} : Color{255, 70, 50});
        }
        // Pulses between faint and strong, one second each way.
        run(stage::forEver(stage::sequence({stage::fadeTo(1, 32), stage::fadeTo(1, 192)})));
        // The random delay keeps the rings of several forts from starting together.
        if (repeats) later(host::random(2, 10), [this] { again(); });
    }

    void hide() { setVisible(false); }
    void play() {
        setVisible(true);
        grown_ = 0;
        // A ring that is still growing starts over. With two steps running at once it would grow
        // twice as fast.
        stop(std::exchange(growing_, 0));
        growing_ = eachFrame([this](double step) {
            // The lower limit avoids a division by zero when the range is 0.
            grown_ = std::min(1.0, grown_ + step / std::max(seconds_, 0.01));
            lay(std::lerp(from_, to_, grown_));
            if (grown_ >= 1) stop(std::exchange(growing_, 0));
        });
        // Otherwise the ring could show the size of its last round until the next frame.
        lay(from_);
    }

private:
    void again() {
        play();
        // The full ring stays for one second and is then hidden for 30 before the next round.
        later(seconds_ + 1, [this] {
            hide();
            later(30, [this] { again(); });
        });
    }

    // Lays the four edges of the diamond, each `reach` away from the middle.
    void lay(double reach) {
        // Half the width and half the height of the diamond. Its edges are 2 * `reach` long.
        const double right = reach * 2 * MapGrid::m_CosVar, up = reach * 2 * MapGrid::m_SinVar;
        for (int i = 0; i < 4; ++i) {
            // Edges 0 and 1 start at the left corner, 2 and 3 at the right one. Even ones go up to
            // the top corner, odd ones down to the bottom.
            const double x = i < 2 ? -1 : 1, y = i % 2 ? -1 : 1;
            Image& edge = *edges_[i];
            edge.setAnchor(0, 0.5);
            edge.setPosition(x * right, 0);
            // Stretched only lengthwise, so the line keeps its thickness as the ring grows.
            edge.setScale(2 * reach / edge.width(), 1);
            edge.setRotation(-std::atan2(y * up, -x * right) * 180 / std::numbers::pi);
        }
    }

    double from_, to_, seconds_, grown_ = 0;
    int growing_ = 0;
    Image* edges_[4];
};

// ---- the effects of each kind of element

NodePtr lowEffects(const Element& element) {
    const int kind = element.kind();
    auto effects = std::make_shared<Watched>(element);
    const bool engine = isSiegeEngine(kind);
    // Places that nobody holds have a player_id of 0 and get no flag.
    if (element.build.player_id != 0 &&
        ((kind >= Kind::world_gold && kind <= Kind::world_iron) || kind == Kind::stronghold || engine)) {
        const std::string whose = element.us.owns(element.build)     ? "self"
                                  : element.us.shares(element.build) ? "friend"
                                                                     : "enemy";
        auto* flag = effects->make<Image>("worldmap_image_flag_" + whose + (engine ? "1.png" : ".png"));
        flag->setAnchor(0.5, 0);
        if (siegeRoleOf(kind) == SiegeRole::crossbow) flag->setPosition(50, 0);
    }
    if (element.build.status == m_MapBuildStatus::build && kind >= Kind::guild_fort && kind <= Kind::guild_cache)
        effects->add(building(element));
    if (kind == Kind::stronghold) effects->add(playing("Effect_WuRenZhanLin", "Animation1", element.row.build_zoom));
    if (kind == Kind::guild_fort) effects->watch(6, isRepaired, building);
    // The watched repair effect of a fort is added only after the node enters the scene, so a
    // fort's node may be empty here and is still needed.
    return effects->children().empty() && kind != Kind::guild_fort ? nullptr : effects;
}

NodePtr midEffects(const Element& element) {
    const int kind = element.kind();
    auto watched = std::make_shared<Watched>(element);
    if (kind == Kind::player_home) {
        // From bottom to top: fire, shield, seals, office.
        watched->watch(7, burns, fire);
        watched->watch(6, isShielded, shield);
        watched->watch(10, holdsSeals, seals);
        watched->watch(5, holdsOffice, office);
    } else if (kind == Kind::camp_middle || kind == Kind::camp_low) {
        // Camps are shielded until the battle for the king begins.
        watched->watch(7, isPeace, shield);
    } else if (isGate(kind) && gateBurns(element.build)) {
        watched->add(fire(element));
    } else {
        return nullptr;
    }
    return watched;
}

NodePtr topEffects(const Element& element) {
    const bool ours = element.us.shares(element.build);
    switch (element.kind()) {
        case Kind::guild_fort:
            // A fort under construction has no range to show yet. A finished one repeats its ring
            // by itself, while a tower waits for showRange().
            return element.build.status == m_MapBuildStatus::build ? nullptr
                                                                   : std::make_shared<RangeRing>(element, true, ours);
        case Kind::guild_tower:
            return std::make_shared<RangeRing>(element, false, ours);
        case Kind::player_home:
            if (!element.us.owns(element.build)) return nullptr;
            return std::make_shared<Countdown>(element.middle, "worldmap_avoid_time",
                                               [&map = element.map] { return ownShield(map); });
        case Kind::camp_middle:
        case Kind::camp_low:
            return std::make_shared<Countdown>(element.middle, "worldmap_camp_avoid_time",
                                               [] { return static_cast<double>(g_kingInfo->kingBattleSoonTime()); });
        default:
            return nullptr;
    }
}

}  // namespace

ElementDress worldMapLayer_buildEffect::create(const MapLayer& map, const BuildServerData& build,
                                               const data::Map_Element& row) {
    const Element element{map, build, row, map.grid.bigTileIndex_2_buildCenterPosition({build.x, build.y}, row)};
    return {lowEffects(element), midEffects(element), topEffects(element), nullptr};
}

NodePtr worldMapLayer_buildEffect::createRange(const MapLayer& map, const BuildServerData& build,
                                               const data::Map_Element& row, bool ours) {
    const Element element{map, build, row, map.grid.bigTileIndex_2_buildCenterPosition({build.x, build.y}, row)};
    // Stays hidden until it is played, for example through showRange().
    return std::make_shared<RangeRing>(element, false, ours);
}

void worldMapLayer_buildEffect::showRange(Node* top, bool shown) {
    // Null and nodes other than rings are ignored, so the top effect of any element can be passed.
    // A fort's ring that is hidden here comes back with its next round.
    if (auto* ring = dynamic_cast<RangeRing*>(top)) shown ? ring->play() : ring->hide();
}
