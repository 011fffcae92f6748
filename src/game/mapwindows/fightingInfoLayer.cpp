/*
 * Shows the armies of one march: for each player a header with name and total, and below it the
 * units with general and soldiers. The window asks the server by the march's queue id through the
 * method of the current map, and closes if no answer comes. Each army in the answer is then
 * appended to the same list, in the order received.
 */
#include "doors/mapwindows.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/world.h"
#include "game/mapwindows/mapReplies.h"
#include "game/mapwindows/windowParts.h"
#include "host/log.h"
#include "kit/BaseLayer.h"
#include "kit/icons.h"
#include "state/format.h"

namespace {

NodePtr unitCell(const MarchingArmy::Unit& unit) {
    const data::General* general = windowParts::generalOf(unit.general_id);
    // A unit without a known general gets no cell; appendArmy then skips it.
    if (!general) return nullptr;
    const NodePtr cell = stage::loadLayout("troops_main_details_list_1");
    showIcon(cell->get("general"), {Consts::DropType::General, general->id, 1}, {.count = false, .tip = false})
        ->setNameVisible(true);
    if (const data::Soldier* soldier = g_data->soldier.find(unit.soldier_id)) {
        cell->get<Image>("icon").setPath(resManager::getResPath(soldier->img_head));
        cell->get<Image>("level").setPath(resManager::getResPath(soldier->img_level));
        cell->get<Label>("soldiers").setText(g_tr(soldier->soldier_name));
        cell->get<Label>("count").setText(gameTools::groupedCount(unit.soldier_num));
    }
    return cell;
}

// Adds a player's name and number of soldiers, and below them the units, two in each row.
void appendArmy(ListView& list, const MarchingArmy& army) {
    Node& header = *list.append(stage::loadLayout("troops_main_details_list"));
    header.get<Label>("nick").setText(army.player_nick);
    long long total = 0;
    // The row that still has room on its right, or null. Of three units, the first opens a row,
    // the second fills it and sets this back to null, the third opens a new row.
    Node* halfEmpty = nullptr;
    for (const MarchingArmy::Unit& unit : army.army) {
        // Added before the cell is made, so a unit without a cell still counts in the total.
        total += unit.soldier_num;
        const NodePtr cell = unitCell(unit);
        if (!cell) continue;
        if (halfEmpty) {
            // Flush with the right edge: in a list 600 wide, a cell 290 wide starts at 310.
            cell->setPosition(list.width() - cell->width(), 0);
            std::exchange(halfEmpty, nullptr)->add(cell);
        } else {
            halfEmpty = list.append(std::make_shared<Panel>(Size{list.width(), cell->height()}));
            halfEmpty->add(cell);
        }
    }
    header.get<Label>("total").setText(g_tr("force_details_num", {{"num", gameTools::groupedCount(total)}}));
}

class FightingInfoWindow : public BaseLayer {
public:
    explicit FightingInfoWindow(long long queueId) {
        loadUI("troops_main_details");
        closeOn("btn_close");
        const auto answered = [this](const Reply& reply) { reply ? show(reply.data["armyInfo"]) : close(); };
        post(currentMap().params.method("getQueueInfo"), {{"queueId", queueId}}, answered, Busy::yes);
    }

private:
    void show(const Value& armyInfo) {
        if (!armyInfo) host::warn("the details of a march came without armyInfo");
        auto& list = ui<ListView>("list");
        for (const MarchingArmy& army : armyInfo.as<std::vector<MarchingArmy>>()) appendArmy(list, army);
    }
};

}  // namespace

void fightingInfoLayer::createLayer(long long queueId) { openWindow<FightingInfoWindow>(queueId); }
