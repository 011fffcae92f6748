/*
 * Helpers shared by the arena's windows: one holds a window back until the record is fresh, the
 * others turn ranks and score changes into images, text and colour.
 */
#include "game/arena/arenaRecord.h"

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "state/ExpeditionData.h"
#include "state/format.h"

namespace arena {

void withFreshRecord(BaseLayer& window, std::function<void()> ready) {
    // A time of 0 or less never counts as old. Otherwise it is old when more than 86400 seconds,
    // one day, have passed.
    const auto old = [](long long time) { return time > 0 && time + 86400 < g_clock->getCurServerTime(); };
    const auto record = g_expeditionData->held();
    if (record && !old(record->award_exec_date) && !old(record->daily_reset_exec_date)) return ready();
    window.setVisible(false);
    // The window stays hidden until the record arrives. A good answer that leaves no record closes
    // it as well.
    g_expeditionData->request(window.bound([&window, ready = std::move(ready)](const Reply& reply) {
        if (!reply || !g_expeditionData->held()) return window.close();
        window.setVisible(true);
        ready();
    }),
                              Busy::yes);
}

void showRank(Node& place, int duelRankId) {
    const data::Duel_rank* rank = g_data->duel_rank.find(duelRankId);
    if (!rank) return;
    place.get<Image>("Image_21").setPath(resManager::getResPath(rank->rank_pic));
    place.get<Image>("Image_21_0").setPath(resManager::getResPath(rank->rank_number));
}

std::string nameOf(const data::Duel_rank& rank) {
    return g_tr(rank.rank_name) + (rank.sub_rank_name.empty() ? "" : "·" + g_tr(rank.sub_rank_name));
}

// Only the plus sign is added here, since a negative number brings its own minus. The caller
// decides whether 0 is good.
void showChange(Label& label, int change, bool good) {
    label.setText((good ? "+" : "") + gameTools::groupedCount(change));
    label.setColor(good ? Consts::ColorType::Green : Consts::ColorType::Red);
}

}  // namespace arena
