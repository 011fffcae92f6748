/*
 * Shows one alliance building: its durability, the armies at it and what they are doing, with
 * buttons to join, to send an army home and to dismiss the building. The constructor asks the
 * server for the stationed armies and then picks the view, which is construction or repair while
 * the building is incomplete and otherwise depends on its kind. The numbered rows are shared, so a
 * later step may overwrite what an earlier one wrote. Gathered amounts and growing durability are
 * worked out locally each second from start times and rates, without asking the server again.
 */
#include "doors/territory.h"

#include "core/clock.h"
#include "data/tables.h"
#include "doors/army.h"
#include "doors/world.h"
#include "game/alliance/allianceParts.h"
#include "game/territory/AllianceManorHelper.h"
#include "kit/playerIcon.h"
#include "kit/stationedKinds.h"
#include "state/PlayerMode.h"
#include "state/StationedPlayer.h"
#include "state/map/mapMarches.h"

namespace {

using namespace alliance;
using gameTools::groupedCount;

enum Kind { fortress = 1, tower, mine, warehouse };

// The actions of armies at a building.
struct Work {
    // Text keys: counted labels the number of armies, whenJoined and otherwise are the status with
    // and without the player's own army, and join stands on the free places.
    const char *counted, *whenJoined, *otherwise, *join;
};
constexpr Work construction{"allianceBuildConstructionNum", "allianceBuildConstructing", "allianceBuildCanConstruct",
                            "allianceBuildConstructJoinNow"};
constexpr Work repair{"allianceBuildRepaireNum", "allianceBuildRepairing", "allianceBuildCanRepaire",
                      "allianceBuildRepaireJoinNow"};
constexpr Work garrison{"garrisonTroops", "allianceBuildGarrisoning", "allianceBuildUnJoined",
                        "allianceBuildGarrisonJoinNow"};

class Detail : public Window {
public:
    Detail(const data::Map_Element& element, const BuildServerData& build)
        : Window("alliance_building_defense"), element_(element), build_(build) {
        setText("title", g_tr(element.name));
        setText("name", g_tr(element.name));
        setPicture("picture", element.alliance_img);
        ui<Button>("btn_dismiss").setEnabled(rank() >= officer);
        actOn("btn_dismiss",
              [this] { g_msgBox->confirm(g_tr("allianceBuildDestroyTip"), bound([this] { dismiss(); }), Ctp::error); });
        // self_ and players_ must be filled before the show methods below, because hasJoined, list
        // and grow read them.
        if (const auto lord = g_PlayerMode->GetData()) self_ = lord->id;
        if (const Reply reply = g_vhHttp->ask("guild/viewGuildBuildDetail", {{"x", build.x}, {"y", build.y}}))
            players_ = reply.data.as<std::vector<StationedPlayer>>();
        else
            whenCaughtUp([this] { close(); });  // its list is missing

        showDurability(build.durability);
        if (isComplete())
            showComplete();
        else
            showWork(build.status == m_MapBuildStatus::build ? construction : repair, element.max_construction);
        if (element.alliance_type == mine) showGathering();
        if (!isComplete()) grow();
    }

private:
    // A building that is no longer under construction but has lost durability counts as incomplete
    // too, and then shows the repair texts.
    bool isComplete() const {
        return build_.status != m_MapBuildStatus::build && build_.durability >= build_.max_durability;
    }
    bool hasJoined() const { return std::ranges::count(players_, self_, &StationedPlayer::player_id) > 0; }

    void showRow(int row, const char* label, const std::string& value) {
        setText("label_" + std::to_string(row), g_tr(label));
        setText("value_" + std::to_string(row), value);
    }

    void showDurability(long long now) {
        showRow(1, "maxDefenseValue", groupedCount(now) + "/" + groupedCount(build_.max_durability));
    }

    void showWork(const Work& work, int places) {
        const int kind = element_.alliance_type;
        std::string count = groupedCount(std::ssize(players_));
        // Only these two kinds show a limit, as in 3/10. The fortress takes it from max_stationed
        // even during construction, while the warehouse takes the places passed in. Other kinds
        // show the bare count.
        if (kind == fortress || kind == warehouse)
            count += "/" + groupedCount(kind == fortress ? element_.max_stationed : places);
        showRow(3, work.counted, count);
        setText("status", g_tr(hasJoined() ? work.whenJoined : work.otherwise));
        list(places, work.join);
    }

    void showComplete() {
        switch (element_.alliance_type) {
            case fortress:
                return showWork(garrison, element_.max_stationed);
            case tower:
                return setText("status", g_tr("allianceBuildDefing"));
            case mine:
                // Replaces the durability that the constructor has just put in row 1.
                showRow(1, "residualResources", g_tr("allianceBuildResourceINFINITI"));
                setText("status", g_tr(hasJoined() ? "allianceBuildCollecting" : "allianceBuildCanCollect"));
                return list(0, "");
            default:
                using namespace AllianceManorHelper;
                // The units come from the player's guild data, not from the building. If that
                // request fails, the value stays empty.
                showRow(3, "totalResourcesCapacity",
                        g_playerGuildData->RequestData() ? groupedCount(unitsOf(depositsOf(*g_playerGuildData->held())))
                                                         : "");
                setText("status", g_tr("allianceBuildStoreing"));
        }
    }

    // ---- the list: armies first, then free places

    void list(int places, const char* join) {
        const int present = static_cast<int>(players_.size());
        // With 5 places and 3 armies, rows 0 to 2 are armies and rows 3 and 4 become join_1 and
        // join_2. If there are more armies than places, each army still gets its row.
        ui<ListView>("ListView_1").fill(std::max(places, present), [=, this](int i) {
            if (i < present) return rowOf(players_[i]);
            const NodePtr row = stage::loadLayout("alliance_building_defense_list_4");
            row->get<Label>("text").setText(g_tr(join));
            row->setName("join_" + std::to_string(i - present + 1));
            actOn(row->get("btn_join"), [this] { battleManager::gotoBuildGuild(build_); });
            return row;
        });
    }

    NodePtr rowOf(const StationedPlayer& player) {
        const NodePtr row = stage::loadLayout("alliance_building_defense_list_1");
        loadPlayerIcon(row->get("avatar"), player.avatar_id);
        row->get<Label>("nick").setText(player.player_nick);
        row->get<Label>("power").setText(g_tr("allianceBuildSoldierPower") + groupedCount(player.total_power));
        row->get<Label>("soldiers").setText(g_tr("allianceBuildSoldierTotal") + groupedCount(player.total_soldier_num));
        showStationedKinds(*row, player.army);
        // Only a complete fortress lets armies be sent home, and only by an officer or higher
        // whose rank is above that of the army's owner. An officer therefore can't send home
        // another officer.
        row->get("btn_home")
            .setVisible(element_.alliance_type == fortress && isComplete() && rank() >= officer &&
                        player.rank < rank());
        actOn(row->get("btn_home"), [this, &row = *row, army = player.ppq_id] {
            // Binding to the row, not the window, ties the answer to the row that sendHome is to
            // remove.
            g_msgBox->confirm(g_tr("guildBuildArmyFireTip"), row.bound([this, &row, army] { sendHome(row, army); }));
        });
        return row;
    }

    void sendHome(Node& row, long long army) {
        if (!carriedOut(g_vhHttp->ask("guild/kickDefendArmyFromGuildBase", {{"ppq_id", army}}))) return;
        ListView& rows = ui<ListView>("ListView_1");
        // The row is looked up again because its index shifts when rows above it are removed.
        if (const int index = rows.indexOf(&row); index >= 0) rows.removeRow(index);
    }

    void dismiss() {
        if (!carriedOut(g_vhHttp->ask("guild/dismissSingleGuildBuild", {{"x", build_.x}, {"y", build_.y}}))) return;
        close();
        // Fetches the map anew so that it reflects the dismissal.
        worldMap().requestMapAllData_Manual();
    }

    // ---- changes while the window is open

    void eachSecond(const std::function<void()>& show) {
        // The first call comes at once, so the row isn't blank for the first second.
        show();
        every(1, show);
    }

    void showGathering() {
        for (const auto& [id, march] : worldMap().getCurrentQueueDatas().Queue) {
            // Looks for the player's own march that is gathering here and hasn't ended. The test
            // for 0 keeps a march without a target from matching a building whose id is 0.
            if (march.player_id != self_ || march.to_map_id == 0 || march.to_map_id != build_.id ||
                march.type != QueueTypes::TYPE_GUILDCOLLECT_ING || march.end_time <= g_clock->getCurServerTime())
                continue;
            // The bounds keep the conversion to long long in range. The hourly figure drops the
            // fraction first, so a speed of 50.5 shows 3,000/h, while the gathered amount below
            // uses the full speed.
            const double perMinute = std::clamp<double>(march.target_info.speed, 0, 1e9);
            showRow(3, "allianceManorCollectSpeed", groupedCount(static_cast<long long>(perMinute) * 60) + "/h");
            // Returns after the first match, so only one timer writes to row 2. At a speed of
            // 50.5, 120 seconds after create_time give 101.
            return eachSecond([this, perMinute, since = march.create_time] {
                const double gathered = perMinute / 60 * (g_clock->getCurServerTime() - since);
                showRow(2, "allianceManorCollected", groupedCount(static_cast<long long>(gathered)));
            });
        }
    }

    void grow() {
        const auto end =
            getBuildOrRepairTime(worldMap().getCurrentQueueDatas(), build_.x, build_.y, build_.map_element_origin_id);
        // Nothing grows without an army at work. The comparison with build_time also guarantees a
        // positive runTime, which is a divisor below.
        if (!end || *end <= build_.build_time || players_.empty()) return;
        eachSecond([this, runTime = *end - build_.build_time] {
            // Interpolates from the durability at build_time to the maximum. With 200 of 1000, a
            // runTime of 100 and 24 seconds passed, worked is 25 and the row shows 200 + 800 * 25
            // / 100 = 400. The clamp stops the growth at the maximum, and multiplying before
            // dividing keeps the integer result from collapsing to 0.
            const long long worked =
                std::clamp<long long>(g_clock->getCurServerTime() + 1 - build_.build_time, 0, runTime);
            showDurability(build_.durability + (build_.max_durability - build_.durability) * worked / runTime);
        });
    }

    const data::Map_Element& element_;
    // A copy taken at opening; the durability shown by grow is never written back to it.
    BuildServerData build_;
    std::vector<StationedPlayer> players_;
    long long self_ = 0;
};

}  // namespace

void AllianceManorInfoLayer::open(int elementId, const BuildServerData& build) {
    // An element id missing from the tables opens nothing.
    if (const auto* element = g_data->map_element.find(elementId)) openWindow<Detail>(*element, build);
}
