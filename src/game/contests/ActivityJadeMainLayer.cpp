/*
 * Compares the lord's jades with the tiers of a table and searches the world map for a jade to
 * take. The window reads the player data once, when it is built, and doesn't follow later changes.
 * Its first button starts the search and its second leads to the alliance or to the contest's
 * ranking. The search also works without the window, and it reports through the callback only when
 * something was found.
 */
#include "doors/contests.h"

#include "core/localization.h"
#include "data/tables.h"
#include "doors/activity.h"
#include "doors/alliance.h"
#include "doors/frame.h"
#include "game/contests/contestParts.h"
#include "game/contests/replies.h"
#include "kit/airBox.h"
#include "kit/msgBox.h"
#include "state/AllianceMissionMode.h"
#include "state/AllianceMode.h"
#include "state/PlayerMode.h"
#include "state/format.h"
#include "state/map/mapGrid.h"

namespace {

NodePtr levelRow(const data::Treasure_Buff& level, int jades) {
    const auto row = contests::cell("ForTheJade_list");
    row->setText("Text_1", "×" + std::to_string(level.count_min));
    row->setPicture("Image_4", level.img);
    row->setText("Text_2", g_tr(level.language_id));
    row->setText("Text_3", "+" + data::BuffValue{data::BuffKind::rate, level.buff_value}.shown());
    // A tier that isn't reached is shown with a grey picture and a red bonus: with 7 jades a tier
    // of 10 looks like this, with 10 it doesn't.
    if (jades < level.count_min) {
        row->ui<Image>("Image_4").setGrey(true);
        row->ui("Text_3").setColor({230, 30, 30, 255});
    }
    return row;
}

class JadeWindow : public BaseLayer {
public:
    JadeWindow() {
        loadUI("ForTheJade_main");
        closeOn("btn_close");
        const auto lord = g_PlayerMode->GetData();
        // Without player data the count is 0. When no jades are missing, the text changes to the
        // one for the last tier.
        const int jades = lord ? static_cast<int>(lord->hsb) : 0, missing = data::jadesToNextTier(jades);
        for (const data::Treasure_Buff& level : g_data->treasure_buff)
            ui<ListView>("ListView_1").append(levelRow(level, jades));
        setText("Text_progress", missing > 0 ? g_tr("HSBTips", {{"num1", jades}, {"num2", missing}})
                                             : g_tr("HSBGetAllTips", {{"num", gameTools::groupedCount(jades)}}));

        const bool member = g_AllianceMode->getSelfHaveAlliance();
        setText("Text_1_1", member ? "" : g_tr("HSBJion"));
        ui<Button>("Button_2").setCaption(g_tr(member ? "HSBRank" : "HSBJionStr"));
        // The window closes only after a jade was found. After a failure or an empty result it
        // stays, so the player can try again.
        actOn("Button_1", [this] { ActivityJadeMainLayer::gotoWorldToFindHSB(bound([this] { close(); })); });
        actOn("Button_2", [this] { showRanking(); });
    }

private:
    void showRanking() {
        // The same test chose the caption, so the button does what it says: without an alliance it
        // opens the alliance window in place of a ranking.
        if (!g_AllianceMode->getSelfHaveAlliance()) {
            close();
            return AllianceMainLayer::open();
        }
        // Checked before closing, so that the window stays behind the message when the contest is
        // over.
        if (!AllianceMissionMode::isTreasureFightValid()) return toast("HSBModeOver", Ctp::error);
        close();
        ActivityMainLayer::show(data::ActivityId::allianceMissions, AllianceMissionMode::treasure_fight);
    }
};

}  // namespace

void ActivityJadeMainLayer::open() { openWindow<JadeWindow>(); }

void ActivityJadeMainLayer::gotoWorldToFindHSB(std::function<void()> fun) {
    const auto lord = g_PlayerMode->GetData();
    if (!lord) return;
    // The callback is moved into the handler, because the answer arrives after this function has
    // returned.
    const auto answered = [fun = std::move(fun)](const Reply& reply) {
        if (!reply) return;
        const auto found = reply.data["npc"].as<std::vector<contests::FoundItemEntry>>();
        // An empty list is a valid answer and gets its own message; it also guards the calls to
        // front() below.
        if (found.empty()) return g_msgBox->show(g_tr("HSBNoFind"), {.title = "", .ctp = Ctp::warning});
        if (fun) fun();
        changeMapScene::gotoWorld_BigTileIndex(found.front().x, found.front().y);
    };
    // The search covers the map area in which the lord's tile lies. The first entry of the answer
    // is taken without comparing distances.
    const int area = worldGrid.bigTileIndex_2_areaId({lord->x, lord->y});
    g_vhHttp->post("map/findItem", {{"blockId", area}, {"elementId", int{data::kJadeElement}}}, answered, Busy::yes);
}
