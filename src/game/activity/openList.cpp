/*
 * Keeps one merged list of open activities for each player: the entries held from the server, plus
 * those that data::ownActivities derives from the player's own state. getOpenList builds it again
 * when the server's version has changed, and the lookups and the tip check go through it.
 * entriesOf and getOpenListByActivityType rebuild it on each call, because the player's state can
 * change while the server's version stays the same.
 */
#include "game/activity/openList.h"

#include "core/langConfig.h"
#include "data/activities.h"
#include "data/tables.h"
#include "game/activity/activityPages.h"
#include "state/PlayerGrownFundData.h"
#include "state/PlayerInfoData.h"
#include "state/PlayerMode.h"
#include "state/perPlayer.h"
#include "state/ready.h"

namespace ActivityMainLayer {
namespace {

struct State {
    std::vector<ActivityEntry> openList;
    // Empty until the first build, and an empty optional differs from any version, so getOpenList
    // then builds the list.
    std::optional<unsigned> builtFrom;  // version of the server's list
};
constinit PerPlayer<State> m;

// An id without a row in the activity table belongs to no window, not even when the type is All.
bool belongsTo(const ActivityEntry& entry, ActivityType type) {
    const data::Activity* row = g_data->activity.find(entry.activity_id);
    return row && (type == All || row->path_type == type);
}

}  // namespace

void updateActivityOpenList() {
    std::vector<ActivityEntry> list;
    if (g_activityData->held()) list = *g_activityData->held();
    const data::OwnActivities own{
        .targetsRun = ready(*g_playerInfoData) && g_playerInfoData->IsOpen(),
        .newServer = g_PlayerMode->held() && g_activityData->ShowNewbieIcon(),
        .growthFundFinished = ready(*g_playerGrownFundData) && g_playerGrownFundData->isFinished(),
        .region = langConfig::getCountryCode()};
    // An id that the server's list already has is skipped, so the server's entry with its data is
    // kept. An added entry has only its id set.
    for (const int id : data::ownActivities(own))
        if (!std::ranges::count(list, id, &ActivityEntry::activity_id)) list.emplace_back().activity_id = id;
    // The sort is stable, so among equal show orders the server's entries stay ahead of the added
    // ones.
    std::ranges::stable_sort(list, {}, [](const ActivityEntry& entry) { return data::showOrder(entry.activity_id); });
    *m = {std::move(list), g_activityData->version()};
}

const std::vector<ActivityEntry>& getOpenList() {
    if (ready(*g_activityData) && m->builtFrom != g_activityData->version()) updateActivityOpenList();
    return m->openList;
}

std::optional<ActivityEntry> getServerOpenInfoByActivityId(int activityId) {
    const auto& list = getOpenList();
    const auto found = std::ranges::find(list, activityId, &ActivityEntry::activity_id);
    return found == list.end() ? std::nullopt : std::optional(*found);
}

bool checkIsVaildActivity(int activityId) { return getServerOpenInfoByActivityId(activityId).has_value(); }

bool checkIsHaveTip(ActivityType type) {
    std::vector<int> ids;  // built first, because the test of a page may read the list
    for (const ActivityEntry& entry : getOpenList())
        if (belongsTo(entry, type)) ids.push_back(entry.activity_id);
    return std::ranges::any_of(ids, [](int id) { return isTipByActivityId(id) || isNewByActivityId(id); });
}

std::vector<ActivityEntry> entriesOf(ActivityType type) {
    updateActivityOpenList();
    std::vector<ActivityEntry> entries = m->openList;
    std::erase_if(entries, [type](const ActivityEntry& entry) { return !belongsTo(entry, type); });
    return entries;
}

std::vector<ActivityEntry> getOpenListByActivityType(ActivityType type) {
    // Called for its effect alone: the build in entriesOf takes what is held and doesn't wait.
    g_activityData->GetData();
    return entriesOf(type);
}

bool isAnyOpen(ActivityType type) { return !getOpenListByActivityType(type).empty(); }

std::string getActivityCacheTag(int activityId) {
    const auto player = g_PlayerMode->GetData();
    // Without player data the key has no player part, as in "_activity_7".
    return (player ? player->user_code : "") + "_activity_" + std::to_string(activityId);
}

}  // namespace ActivityMainLayer
