// The armies that hold a home or an engine of a battle map.
#include "core/Consts.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "game/battle/battleDialogs.h"
#include "game/battle/spyReport.h"
#include "kit/BaseLayer.h"
#include "kit/airBox.h"
#include "kit/icons.h"
#include "stage/layout.h"
#include "state/format.h"
#include "state/war/WarState.h"

namespace {

// An unknown soldier keeps the picture of the layout, but the count is written in any case.
void showSoldiers(Node& place, int soldier, long long count) {
    if (const data::Soldier* row = g_data->soldier.find(soldier))
        place.get<Image>("kind").setPath(resManager::getResPath(row->img_type));
    place.get<Label>("count").setText(gameTools::groupedCount(count));
}

class SpyView : public BaseLayer {
public:
    // Fills the window once from a finished report and doesn't ask the server again. The parts for
    // armies and the reserve are made visible only when there is something to show in them.
    SpyView(const WarMode& mode, int x, int y, const SpyReport& report) {
        loadUI("guildwar_fuhuodian03");
        closeOn("btn_close");
        setText("holder", report.nick);
        setText("place", "X:" + std::to_string(x) + ",Y:" + std::to_string(y));
        setText("durability", gameTools::groupedCount(report.durability));
        // A missing reserve and an empty one differ: without the field the wall is hidden, while
        // an empty list still shows the wall.
        ui("wall").setVisible(report.reserve_army.has_value());

        constexpr std::size_t panels = 2;
        // The layout has two panels, named army_1 and army_2, so a third army in the report is
        // left out.
        for (std::size_t i = 0; i < std::min(panels, report.battle_army.size()); ++i)
            showArmy(std::to_string(i + 1), report.battle_army[i]);
        ui("nobody").setVisible(report.battle_army.empty());

        if (!report.reserve_army || mode.isCity()) return;
        // Reached only outside a city. Only the first entry of the reserve is shown, and an empty
        // list gives the default values of Reserve.
        const SpyReport::Reserve reserve =
            report.reserve_army->empty() ? SpyReport::Reserve{} : report.reserve_army->front();
        ui("reserve").setVisible(true);
        showSoldiers(ui("reserve"), reserve.soldier_id, reserve.num);
    }

private:
    void showArmy(const std::string& number, const std::vector<SpyReport::Unit>& units) {
        Node& army = ui("army_" + number);
        army.setVisible(true);
        army.get<Label>("heading").setText(g_tr("information_def", {{"num", g_tr("num" + number)}}));
        // Counts the units without a general too, so the others keep their places: with generals
        // 5, 0 and 7, cells stand at 0 and at two widths, with a gap between them.
        int place = -1;
        for (const SpyReport::Unit& unit : units) {
            ++place;
            if (unit.general_id <= 0) continue;
            Node* cell = army.get("cells").add(stage::loadLayout("guildwar_fuhuodian03_list1"));
            cell->setPosition(place * cell->width(), 0);
            auto* general =
                showIcon(cell->get("general"), {Consts::DropType::General, data::generalConfigId(unit.general_id), 1},
                         {.count = false, .tip = false});
            general->showGeneralServerStarLv(unit.general_star);
            showSoldiers(*cell, unit.soldier_id, unit.soldier_num);
        }
    }
};

}  // namespace

// Asks for the report and opens the window only if the reply succeeds and has content. Without a
// battle the player gets a notice and no request is sent. The state's mode picks the method, so
// the same window serves the wars of both kinds.
void battleSpyView::open(War war, int x, int y) {
    const WarState& state = warState(war);
    if (!state.isFighting()) return toast("guild_war_no_battle");
    const Reply reply = g_vhHttp->ask(state.mode.methods.spy, {{"x", x}, {"y", y}});
    if (reply && reply.data.size() > 0) openWindow<SpyView>(state.mode, x, y, reply.data.as<SpyReport>());
}
