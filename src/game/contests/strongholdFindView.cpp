/*
 * Lists the strongholds of one map area, nearest to the player's castle first, and takes the
 * player to the one chosen. showList() picks the area, requests the entries and sorts them, and
 * rowOf() builds their rows; both use distanceTo(). castle_ is set before the first request,
 * because it gives the fallback area and the origin of the distances.
 */
#include "doors/contests.h"

#include <cmath>

#include "core/localization.h"
#include "data/tables.h"
#include "doors/activity.h"
#include "doors/frame.h"
#include "doors/guide.h"
#include "doors/warhall.h"
#include "doors/world.h"
#include "game/contests/contestParts.h"
#include "game/contests/replies.h"
#include "state/AllianceMissionMode.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {

using contests::FoundItemEntry;

// A guild takes precedence over a player: with both given, the guild name is shown. A guild id of
// 0 and an empty nick mean that nobody holds the place.
void showHolder(BaseWidget& row, const FoundItemEntry& found) {
    if (found.guild_id != 0) {
        row.setText("Text_3", g_tr("sholdGuild"));
        row.setText("Text_3_0", found.guild_name);
    } else if (!found.player_nick.empty()) {
        row.setText("Text_3", g_tr("sholdPlayer"));
        row.setText("Text_3_0", found.player_nick);
        row.ui<Label>("Text_3_0").setStyle("good");
    } else {
        row.setText("Text_3", g_tr("sholdNoBody"));
    }
}

class FinderWindow : public BaseLayer {
public:
    FinderWindow() {
        if (const auto lord = g_PlayerMode->GetData()) castle_ = {lord->x, lord->y};
        loadUI("Stronghold_main2");
        closeOn("btn_close");
        actOn("Button_yq2", [] { BattleRecordView::open(BattleRecordView::stronghold); });
        actOn("Button_qd", [this] { showList(); });
        actOn("Button_ph",
              [] { ActivityMainLayer::show(data::ActivityId::allianceMissions, AllianceMissionMode::judian_fight); });
        showList();
    }

private:
    int distanceTo(const FoundItemEntry& found) const {
        // The fraction is dropped: offsets of 3 and 4 give 5, and 1 and 1 give 1 instead of 1.41.
        return static_cast<int>(std::hypot(found.x - castle_.x, found.y - castle_.y));
    }

    void showList() {
        const bool onMap = changeMapScene::getCurrentMapStatus() == m_MapEnum::world && !changeMapScene::isChanging();
        // The centre of the view counts while the world map is shown and not changing. Otherwise
        // the castle's own area is used.
        const int area = onMap ? currentMap().getCurrentShowCenterAreaID() : worldGrid.bigTileIndex_2_areaId(castle_);
        ui<ListView>("ListView_1_0").clear();
        const auto answered = [this](const Reply& reply) {
            // A failed request ends like an empty answer, with the hint shown.
            auto found = reply ? reply.data["npc"].as<std::vector<FoundItemEntry>>() : std::vector<FoundItemEntry>{};
            // Equal whole distances keep the server's order.
            std::ranges::stable_sort(found, {}, [this](const FoundItemEntry& one) { return distanceTo(one); });
            ui("Text_hint").setVisible(found.empty());
            for (const FoundItemEntry& one : found) ui<ListView>("ListView_1_0").append(rowOf(one));
        };
        post("map/findItem", {{"blockId", area}, {"elementId", int{data::kStrongholdElement}}}, answered, Busy::yes);
    }

    NodePtr rowOf(const FoundItemEntry& found) {
        const auto row = contests::cell("Stronghold_list2");
        if (const data::Map_Element* element = g_data->map_element.find(data::kStrongholdElement)) {
            row->setPicture("Image_k1_0", element->img_mail);
            row->setText("Text_1", g_tr(element->name));
        }
        row->setText("Text_2", "X:" + std::to_string(found.x) + " Y:" + std::to_string(found.y));
        // The text must be set first, since the panel's width follows it.
        row->ui("Panel_x1").setSize({row->ui("Text_2").width() + 4, 2});
        row->setText("Text_2_0_0",
                     g_tr("sholdLength") + gameTools::groupedCount(distanceTo(found)) + g_tr("worldmap_KM"));
        showHolder(*row, found);
        // The coordinates are copied, because found refers to an entry that is gone by the time of
        // the tap.
        row->regBtnCallback("Button_qw", [this, x = found.x, y = found.y] {
            changeMapScene::gotoWorld_BigTileIndex(x, y);
            ActivityMainLayer::close();
            g_guideManager->removeGameFeature(gameFeatures::ALLIANCE);
            close();
        });
        return row;
    }

    Tile castle_;
};

}  // namespace

void strongholdFindView::open() { openWindow<FinderWindow>(); }
