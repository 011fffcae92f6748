#include "game/world/mapSync.h"

#include "core/clock.h"
#include "core/localization.h"
#include "host/clock.h"
#include "kit/airBox.h"

namespace {

constexpr int noticeWithin = 7;  // seconds after which an army's return is no longer announced

template <class Records, class Test>
auto* findIn(const Records& records, Test test) {
    for (const auto& [id, record] : records)
        if (test(record)) return &record;
    return static_cast<const typename Records::mapped_type*>(nullptr);
}

// Calls visit(record, twin) for each of `records`; `twin` is the record of `others` with the same id, or null. Both
// maps are sorted by id, so one pass is enough.
template <class Records>
void eachWithTwin(const Records& records, const Records& others, const auto& visit) {
    auto other = others.begin();
    for (const auto& [id, record] : records) {
        while (other != others.end() && other->first < id) ++other;
        visit(record, other != others.end() && other->first == id ? &other->second : nullptr);
    }
}

bool standAlike(const BuildServerData& a, const BuildServerData& b) {
    return a.x == b.x && a.y == b.y && a.map_element_id == b.map_element_id;
}

}  // namespace

MapSync::MapSync(const MapParams& params, MapDrawer& drawer) : params(params), drawer_(drawer) {}

void MapSync::look(std::vector<int> areaIds, int centreAreaId) {
    std::erase(areaIds, -1);
    areaIds_ = std::move(areaIds);
    centre_ = centreAreaId;
}

void MapSync::look(Tile centre) {
    const Tile area = params.grid.bigTileIndex_2_areaIndex(centre);
    std::vector<int> ids;
    for (int y = area.y - 1; y <= area.y + 1; ++y)
        for (int x = area.x - 1; x <= area.x + 1; ++x) ids.push_back(params.grid.areaIndex_2_areaId({x, y}));
    look(std::move(ids), params.grid.areaIndex_2_areaId(area));
}

void MapSync::requestMapAllData(bool isAsync) { request(isAsync, false); }
void MapSync::forceRequestMapAllDataAndUpdateShow() { request(false, true); }

// While a request waits for its answer, the same one isn't sent again. So a server that was away doesn't find a queue.
void MapSync::update() {
    if (asked_ != areaIds_ && pacing.CheckNeedRequest()) requestMapAllData(true);
}

void MapSync::request(bool isAsync, bool force) {
    if (isAsync && drawer_.isOver()) return;
    drawer_.showLoading(true);
    pacing.Reset();
    Json fields = {{"queueList", centre_ < 0 ? std::vector<int>{} : std::vector<int>{centre_}}};
    if (!params.toldWhole) fields["blockList"] = areaIds_;
    const auto answered = [this, force, number = ++sent_, asked = areaIds_,
                           life = host::Life(life_)](const Reply& reply) {
        if (life.expired()) return;
        drawer_.showLoading(false);
        if (asked_ == asked) asked_.reset();
        if (!reply || number < taken_) return;  // a later request was answered first
        taken_ = number;
        told_ = asked;
        onMsgMapAllData(reply.data, asked, force);
    };
    if (isAsync) {
        asked_ = areaIds_;
        // Land that nobody has seen yet stays empty without an answer; a repetition isn't missed.
        const Busy busy = told_ == areaIds_ ? Busy::quiet : Busy::view;
        return g_vhHttp->post(params.method("showBlockNQueue"), std::move(fields), answered, busy);
    }
    answered(g_vhHttp->ask(params.method("showBlockNQueue"), std::move(fields)));
}

void MapSync::onMsgMapAllData(const Value& answer, const std::vector<int>& asked, bool force) {
    std::erase_if(battles_,
                  [force](const auto& entry) { return force || entry.second.until <= host::clock::steady(); });
    // If the answer lacks one of its halves, what the map knows of that half stays.
    if (answer["block"].isBlock()) {
        auto areas = answer["block"].as<AreaDatas>();
        if (!force && !params.toldWhole && asked != areaIds_) keepUnasked(areas, asked);
        keepBattles(areas);
        takeBuilds(std::move(areas), force);
    }
    if (answer["queue"].isBlock()) {
        auto queues = answer["queue"].as<QueueDatas>();
        keepBattles(queues);
        for (const auto& notice : takeMarches(std::move(queues), force)) notice();
    }
    if (std::exchange(armiesChanged_, false)) drawer_.refreshArmies();
    drawer_.onMapUpdate(answer);
}

void MapSync::holdBattle(const QueueServerData& march, long long target, double seconds) {
    battles_[march.id] = {target, host::clock::steady() + seconds};
}

// If the answer has the target, its record counts: the target may have a new owner, less life or another place.
void MapSync::keepBattles(AreaDatas& answer) const {
    for (const auto& [id, battle] : battles_)
        if (const auto known = areas_.Map.find(battle.target); known != areas_.Map.end()) answer.Map.insert(*known);
}

// The answer may have the same armies as other marches, on their way home: those wait.
void MapSync::keepBattles(QueueDatas& answer) const {
    for (const auto& [id, known] : queues_.Queue) {
        if (!battles_.contains(id) && !battles_.contains(known.parent_queue_id)) continue;
        const auto isSameArmy = [&known](const auto& entry) {
            return known.army_id != 0 && entry.second.army_id == known.army_id &&
                   entry.second.player_id == known.player_id;
        };
        std::erase_if(answer.Queue, isSameArmy);
        answer.Queue.insert_or_assign(id, known);
        for (const long long end : {known.from_map_id, known.to_map_id})
            if (const auto element = queues_.MapElement.find(end); element != queues_.MapElement.end())
                answer.MapElement.insert(*element);
    }
}

// The view has moved since the request, so the answer lacks some of the areas that show. Their elements stay.
void MapSync::keepUnasked(AreaDatas& answer, const std::vector<int>& asked) const {
    for (const auto& [id, build] : areas_.Map) {
        const int area = params.grid.bigTileIndex_2_areaId({build.x, build.y});
        if (std::ranges::count(areaIds_, area) && !std::ranges::count(asked, area)) answer.Map.emplace(id, build);
    }
    answer.Player.insert(areas_.Player.begin(), areas_.Player.end());
    answer.Guild.insert(areas_.Guild.begin(), areas_.Guild.end());
}

// Players and alliances are stored first, because elements are drawn with their owners' names.
void MapSync::takeBuilds(AreaDatas areas, bool force) {
    bool moved = false;  // an element has come, gone or moved
    eachWithTwin(areas_.Map, areas.Map, [&](const BuildServerData& known, const BuildServerData* told) {
        const bool goes = force || !told;
        if (goes) drawer_.removeSingleBuild_msgData(known);
        moved |= goes || !standAlike(known, *told);
    });
    if (force) areas_.Map.clear();
    areas_.Player = std::move(areas.Player);
    areas_.Guild = std::move(areas.Guild);
    std::vector<const BuildServerData*> unchanged;
    eachWithTwin(areas.Map, areas_.Map, [&](const BuildServerData& told, const BuildServerData* known) {
        if (known && known->rowversion >= told.rowversion) return unchanged.push_back(&told);
        if (known) drawer_.removeSingleBuild_msgData(told);
        drawer_.addSingleBuild_msgData(told);
        moved = true;
    });
    if (moved)
        for (const BuildServerData* build : unchanged) drawer_.checkSingleBuild_msgData(*build);
    areas_.Map = std::move(areas.Map);
    if (!moved) return;
    byOrigin_.clear();
    for (const auto& [id, build] : areas_.Map)
        byOrigin_[params.grid.bigTileIndex_2_tileZOrder({build.x, build.y})] = id;
}

// Returns what has to be done once all records are stored.
std::vector<std::function<void()>> MapSync::takeMarches(QueueDatas queues, bool force) {
    std::vector<std::function<void()>> notices;
    eachWithTwin(queues_.Queue, queues.Queue, [&](const QueueServerData& known, const QueueServerData* told) {
        if (told && !force) return;
        notices.push_back([this, known] { onMarchGone(known); });
        drawer_.removeSingleQueueDisplay(known);
    });
    if (force) queues_.Queue.clear();
    const QueueDatas before = std::exchange(queues_, std::move(queues));
    eachWithTwin(queues_.Queue, before.Queue, [&](const QueueServerData& told, const QueueServerData* known) {
        if (known && known->rowversion >= told.rowversion) return;
        if (known)
            drawer_.removeSingleQueueDisplay(told);
        else
            notices.push_back([this, told] { onMarchCame(told); });
        drawer_.addSingleQueueDisplay(told);
    });
    return notices;
}

void MapSync::onMarchCame(const QueueServerData& march) {
    if (isOwn(march.player_id) && params.marches.is(march, isNeedBackNotice) &&
        march.create_time >= g_clock->getCurServerTime() - noticeWithin)
        toast("queue_back_notice");
    redrawEnds(march);
}

void MapSync::onMarchGone(const QueueServerData& march) {
    armiesChanged_ |= isOwn(march.player_id) && params.marches.is(march, isNeedBackRequestArmy);
    redrawEnds(march);
}

bool MapSync::isOwn(long long player) const { return player != 0 && player == drawer_.side().player; }

// Some marches of the player's side change how the elements at their ends look.
void MapSync::redrawEnds(const QueueServerData& march) {
    if (!params.marches.is(march, isCouldPossiblyChangeMap) || !drawer_.side().concerns(march)) return;
    const auto redraw = [&](Tile tile) {
        const BuildServerData* build = getBuildServerData_originBigTileIndex(tile);
        if (!build) return;
        drawer_.removeSingleBuild_msgData(*build);
        drawer_.addSingleBuild_msgData(*build);
    };
    redraw({march.from_x, march.from_y});
    if (!march.isFixedPoint()) redraw({march.to_x, march.to_y});
}

const BuildServerData* MapSync::getBuildServerData_originBigTileIndex(Tile origin) const {
    const auto id = byOrigin_.find(params.grid.bigTileIndex_2_tileZOrder(origin));
    const auto build = id == byOrigin_.end() ? areas_.Map.end() : areas_.Map.find(id->second);
    return build == areas_.Map.end() ? nullptr : &build->second;
}

const BuildServerData* MapSync::getMyHomeBuildServerData() const {
    return findIn(areas_.Map, [us = drawer_.side()](const BuildServerData& build) {
        return build.map_element_origin_id == us.homeKind && us.owns(build);
    });
}

const QueueServerData* MapSync::getSelfQueueDoing_bigTileIndex_queueType(long long toMapId, int queueType) const {
    return findIn(queues_.Queue, [&](const QueueServerData& march) {
        return march.to_map_id == toMapId && march.type == queueType && isOwn(march.player_id);
    });
}

const QueueServerData* MapSync::getQueueServerData_armyId(long long armyId) const {
    return findIn(queues_.Queue,
                  [&](const QueueServerData& march) { return march.army_id != 0 && march.army_id == armyId; });
}
