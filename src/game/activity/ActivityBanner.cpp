/*
 * Shows two kinds of popup: a list of the running activities that are advertised, and a banner for
 * one contest. The functions at the end are the only way in; they gather the data first and open
 * nothing if it is lacking. Both popups lead on to ActivityMainLayer with the id of the chosen
 * activity. No state is kept here: theOpen finds an open popup by its type.
 */
#include "game/activity/ActivityBanner.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "kit/BaseLayer.h"
#include "kit/richText.h"
#include "state/ActivityData.h"
#include "state/AllianceMissionData.h"
#include "state/AllianceMissionMode.h"
#include "state/timeLimitMatchData.h"

namespace {

using Id = data::ActivityId;

// Common base of both popups: they close by their button, and also when the GiudeTrigged event
// arrives.
class Popup : public BaseLayer {
protected:
    explicit Popup(std::string_view layout) {
        loadUI(layout);
        closeOn("btn_close", Taps::silent);
        listen(Consts::CustomEvent::GiudeTrigged, [this](auto&&...) { close(); });
    }
};

class ActBannerItemView : public BaseWidget {
public:
    explicit ActBannerItemView(const data::Activity& row) {
        constexpr int fromBanner = 2;
        LoadUI("MoonCake_list1");
        setName("banner_" + std::to_string(row.id));
        setPicture("Image_banner", row.banner_show);
        setText("Text_name", g_tr(row.activity_name));
        // The id is copied into the handler, which therefore needs neither the row nor the
        // constructor's argument later.
        actOn(*this, [id = Id{row.id}] { ActivityMainLayer::show(id, fromBanner); });
    }
};

class ActBannerView : public Popup {
public:
    explicit ActBannerView(const std::vector<ActivityEntry>& running) : Popup("MoonCake_popup") {
        constexpr int advertised[] = {Id::loginLadder, Id::rechargeLadder, Id::npcDrop,   Id::consumeLadder,
                                      Id::bigWheel,    Id::exchange,       Id::flashSale, Id::archery};
        // Entries without a table row are skipped, as are those whose id isn't advertised.
        for (const ActivityEntry& entry : running) {
            const data::Activity* row = g_data->activity.find(entry.activity_id);
            if (row && std::ranges::count(advertised, row->id))
                ui<ListView>("ListView_1").append(std::make_shared<ActBannerItemView>(*row));
        }
    }
};

// The results of both GetData calls are dropped; they run before the mission is looked up. Yields
// 0 while the activity is closed.
int currentMission() {
    using namespace AllianceMissionMode;
    g_allianceMissionData->GetData();
    g_activityData->GetData();
    return isActOpen() ? getValidMission() : 0;
}

struct Contest {
    int picture, description;
};

// Serves both contest tables, whose rows share the fields used here. Only the first entry of
// match_type counts: a row with {2, 5} is found for 2 but not for 5. The check for emptiness must
// precede front(). The first matching row wins.
template <class Row>
std::optional<Contest> contestOf(const data::Table<Row>& table, int type) {
    for (const Row& row : table)
        if (!row.match_type.empty() && row.match_type.front() == type) return Contest{row.match_show, row.help_desc};
    return {};
}

class ContestBanner : public Popup {
public:
    ContestBanner(Id activityId, Contest contest) : Popup("AdvertisingGifts_main2") {
        setPicture("Image_contest", contest.picture);
        if (const data::Activity* row = g_data->activity.find(activityId))
            setText("Text_name", g_tr(row->activity_name));
        gameTools::createRichText(ui<Label>("Text_desc"), g_tr(contest.description));
        // Closing comes last, so nothing in the handler uses the popup afterwards.
        regBtnCallback("btn_detail", [this, activityId] {
            ActivityMainLayer::show(activityId);
            close();
        });
    }
};

}  // namespace

// Any id other than limitedMatch is treated as the alliance contest. Without a matching row
// nothing opens.
void ActivityBanner::show(Id activityId) {
    const auto contest = activityId == Id::limitedMatch
                             ? contestOf(g_data->time_limit_match, timeLimitMatchData::GetCustomMatchInfo().match_type)
                             : contestOf(g_data->alliance_match, currentMission());
    if (contest) openOnly<ContestBanner>(activityId, *contest);
}

void ActivityBanner::showAll() {
    if (const auto running = g_activityData->GetData()) openOnly<ActBannerView>(*running);
}

bool ActivityBanner::isShown() { return theOpen<ContestBanner>() || theOpen<ActBannerView>(); }

// The two popups are looked up separately, so it doesn't matter which is open, or whether one is.
void ActivityBanner::close() {
    if (auto* banner = theOpen<ContestBanner>()) banner->remove();
    if (auto* banner = theOpen<ActBannerView>()) banner->remove();
}
