#include "game/world/MarchFigure.h"

#include <algorithm>

#include "core/Consts.h"
#include "core/autoCallback.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "game/world/MapLayer.h"
#include "game/world/MarchTroops.h"
#include "game/world/mapElementDisplay.h"
#include "host/clock.h"
#include "kit/airBox.h"
#include "state/PlayerMode.h"
#include "state/war/siegeRoles.h"

using stage::Vec2;
using Want = MapPacing::m_Event_want;
using Not = MapPacing::m_Event_not;

namespace {

namespace k_QueueBattleEnum {
enum { unknow, unHandle, notAttack, win, failed };
}

constexpr stage::Size c_ContentSize{150, 150};
constexpr double askWithin = 8, askAgainAfter = 0.75, quietWhileAsking = 3, scriptDelay = 0.8;
constexpr double shortest = 0.0167;
constexpr double farthest = 400;  // more than any unit's distance from the middle of its army
constexpr int battleSound = 5000040;
constexpr int seasoned = 4;  // level of beaten monsters from which the view no longer goes to the player's fights

bool isSureToFight(const BuildServerData& target) {
    using Kind = data::m_MapOriginType;
    return target.map_element_origin_id == Kind::monster_small || target.map_element_origin_id == Kind::monster_boss;
}

// The part of the way from `from` to `to` that is done at `now`. It begins at `begin` and ends at `end`.
Vec2 opOffsetPosition(double begin, double end, double now, Vec2 from, Vec2 to) {
    if (end - begin <= shortest || now >= end) return to - from;
    return (to - from) * (std::max(0.0, now - begin) / (end - begin));
}

class Figure final : public MarchFigure {
public:
    Figure(MapLayer& map, const QueueServerData& march, const MarchWay& way, MarchTroops troops)
        : map_(map), march_(march), way_(way), troops_(std::move(troops)) {
        setSize(c_ContentSize);
        setAnchor(0.5, 0.5);
        troops_.node->setPosition(c_ContentSize.width / 2, c_ContentSize.height / 2);
        update();
        moving_ = eachFrame([this](double) { update(); });
        // An army that has arrived lets taps through to the element below it.
        onTouch({.begin =
                     [this](const stage::Touch& touch) {
                         const bool mine = visible() && touchEnable() && contains(touch.place);
                         return mine ? stage::Answer::claim : stage::Answer::refuse;
                     },
                 .end =
                     [this](const stage::Touch& touch) {
                         if (visible() && contains(touch.place)) map_.onClickTeam_queueServerData(march_);
                     }});
    }

    bool touchEnable() const override { return !arrived_; }
    bool fights() const override { return fighting_; }

private:
    void update() {
        const double now = g_clock->getCurServerTimeMsecs();
        if (!handled_ && now >= static_cast<double>(march_.end_time))
            arrive(now - static_cast<double>(march_.end_time));
        if (fighting_) return;
        setPosition(positionAt(now) + troops_.offset);
        showTroops(visible() && map_.isInSight(position(), farthest));
    }

    // The soldiers are part of the scene only while they are near the screen.
    void showTroops(bool shown) {
        if (shown == (troops_.node->parent() != nullptr)) return;
        shown ? void(add(troops_.node)) : void(troops_.node->detach());
    }

    // After a speed-up, one of the player's marches goes on from the place that it had reached, only faster.
    Vec2 positionAt(double now) const {
        const auto& log = march_.accelerate_info.log;
        const double lag = log ? 0.85 : 1.3;
        double begin = static_cast<double>(march_.create_time), end = static_cast<double>(march_.end_time) + lag;
        now = std::clamp(now, begin, std::max(begin, end));
        Vec2 at = way_.beginPosition;
        if (own_ && log) {
            end = begin + march_.accelerate_info.second + lag;
            for (const QueueServerData::SpeedUp& use : *log) {
                const double used = static_cast<double>(use.time);
                at = at + opOffsetPosition(begin, end, used, at, way_.endPosition);
                begin = used;
                end -= use.cutsecond;
            }
        }
        return at + opOffsetPosition(begin, end, now, at, way_.endPosition);
    }

    // Runs in every frame once the march is over, `since` seconds after its end, until the battle's result is known.
    void arrive(double since) {
        arrived_ = true;
        const MapSync* sync = map_.sync();
        const BuildServerData* target = troops_.playAttack && sync
                                            ? sync->getBuildServerData_originBigTileIndex({march_.to_x, march_.to_y})
                                            : nullptr;
        if (!target) return endQuietly();
        if (asking_ && since < askWithin) return;
        if (result_ == k_QueueBattleEnum::win || result_ == k_QueueBattleEnum::failed)
            return fight(BuildServerData(*target), result_ == k_QueueBattleEnum::win);
        if (result_ > k_QueueBattleEnum::failed) return;
        if (result_ != k_QueueBattleEnum::unHandle || since >= askWithin) return endQuietly();
        const bool asks = since >= scriptDelay;
        if (asks && map_.decidesBattles() && host::clock::steady() - askedAt_ > askAgainAfter) ask();
        // Battles of strangers out of sight don't hold back the map's news: there are always some.
        if (!concernsUs(*target) && !map_.isInSight(way_.endPosition, 0)) return;
        const double quiet = asks ? quietWhileAsking : scriptDelay - since + 0.1;
        map_.sync()->pacing.CanNotRequestSecondsWithin(quiet, Not::aboutMyPlayAttack);
        // At other targets an army may arrive without a battle, and what it changes there has to show at once.
        if (isSureToFight(*target)) hold(target->id, quiet);
    }

    // In the two wars every second counts, so there the map always shows the latest news.
    void hold(long long target, double seconds) {
        if (map_.params.map == m_MapEnum::world) map_.sync()->holdBattle(march_, target, seconds);
    }

    bool concernsUs(const BuildServerData& target) const { return us_.concerns(march_) || us_.concerns(target); }

    void ask() {
        asking_ = true;
        askedAt_ = host::clock::steady();
        g_vhHttp->post(map_.params.method("queueBattleRet"), {{"queueId", march_.id}},
                       bound([this](const Reply& reply) {
                           asking_ = false;
                           if (!reply) return map_.onBattleUntold();
                           result_ = reply.data["battle"].integer(result_);
                       }),
                       Busy::quiet);
    }

    void endQuietly() {
        handled_ = true;
        if (!map_.sync()) return;
        hold(0, 0);
        if (own_) map_.sync()->pacing.RequestSecondsAfter(scriptDelay, Want::myQueueEnd);
    }

    // The view goes to the first fights of a new player.
    bool isLesson(const BuildServerData& target) const {
        const auto lord = g_PlayerMode->held();
        return own_ && lord && lord->monster_lv < seasoned &&
               target.map_element_origin_id == data::m_MapOriginType::monster_small;
    }

    void fight(const BuildServerData& target, bool won) {
        handled_ = fighting_ = true;
        if (isLesson(target)) map_.showWhatHappensAt(way_.endPosition);
        stop(moving_);
        showTroops(true);
        troops_.playAttack(target);
        const auto tile = map_.getTileData_bigTileIndex({target.x, target.y});
        if (auto* body = tile ? dynamic_cast<ElementBody*>(tile->display) : nullptr;
            body && body->displayType() == ElementBody::dynamic) {
            body->playAttack(won ? ElementBody::death : ElementBody::standby);
            body->playAttackEffect(way_.beginPosition - way_.endPosition);
        }
        using worldMapLayer_teamDisplay::c_playAttackTime;
        // An army that strikes a gate hasn't won yet.
        if (own_ && !(won && isGate(target.map_element_origin_id)))
            g_autoCallback->addVelaList([won] { toast(won ? "queue_battle_win" : "queue_battle_lose"); },
                                        c_playAttackTime);
        if (own_ || us_.owns(target) || ownMemberIn()) g_musicManager->playEffect(soundPath(battleSound));
        if (!concernsUs(target)) return;
        map_.sync()->pacing.CanNotRequestSecondsWithin(c_playAttackTime, Not::aboutMyPlayAttack);
        hold(target.id, c_playAttackTime);
        // Only then, because a request for another reason drops all wishes.
        later(c_playAttackTime + 0.35, [this] { map_.sync()->pacing.RequestSecondsAfter(0, Want::myQueueEnd); });
    }

    // Whether one of the player's armies is part of this rally.
    bool ownMemberIn() const {
        return map_.params.marches.is(march_, isGatherGotoType) &&
               std::ranges::any_of(map_.getCurrentQueueDatas().Queue, [this](const auto& entry) {
                   return us_.owns(entry.second) && entry.second.parent_queue_id == march_.id;
               });
    }

    MapLayer& map_;
    const QueueServerData march_;
    const MarchWay way_;
    MarchTroops troops_;
    const MapSide us_ = map_.side();
    const bool own_ = us_.owns(march_);
    bool arrived_ = false, handled_ = false, fighting_ = false, asking_ = false;
    std::int64_t result_ = k_QueueBattleEnum::unHandle;
    int moving_ = 0;
    double askedAt_ = -askAgainAfter * 2;
};

}  // namespace

std::shared_ptr<MarchFigure> MarchFigure::create(MapLayer& map, const QueueServerData& march, const MarchWay& way,
                                                 MarchTroops troops) {
    return std::make_shared<Figure>(map, march, way, std::move(troops));
}
