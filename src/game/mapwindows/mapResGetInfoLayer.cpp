/*
 * Shows how the player's army gets on in a field or a stronghold. getAllData joins the map
 * element, the march that gathers there and the army's units into one Work, and nothing opens
 * unless all three are found. The window waits for the item buffs before it loads its layout, then
 * works out its figures once a second from the march's speed, start and end. When the buffs
 * change, readAnew has the map data requested again and swaps in a new Work.
 */
#include <cmath>

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/mapwindows.h"
#include "doors/world.h"
#include "game/mapwindows/cityBufferLayer.h"
#include "game/mapwindows/windowParts.h"
#include "kit/BaseLayer.h"
#include "kit/cellRows.h"
#include "kit/icons.h"
#include "state/ArmyMode.h"
#include "state/format.h"

namespace {

constexpr int gatheringBuffs = 6;  // row of Build_buff_type

// An army of the player that gathers in a field or holds a stronghold.
struct Work {
    // Both records are copies, so the figures stay consistent until readAnew replaces the whole
    // Work.
    BuildServerData field;
    QueueServerData march;
    std::vector<PlayerArmyUnit> units;
};

// Empty if the units aren't loaded, the field isn't in the current area, or no gathering march
// with units is still under way there. A march whose units can't be found is passed over, and the
// search goes on with the next one.
std::optional<Work> getAllData(long long fieldId) {
    const auto units = g_ArmyUnitMode->GetData();
    const ArmyMap& map = worldMap();
    const auto& elements = map.getCurrentAreaDatas().Map;
    if (!units || !elements.contains(fieldId)) return {};
    for (const auto& [id, march] : map.getCurrentQueueDatas().Queue) {
        if (march.to_map_id != fieldId || march.type != QueueTypes::TYPE_COLLECT_ING) continue;
        if (march.end_time <= g_clock->getCurServerTime()) continue;
        Work work{elements.at(fieldId), march, {}};
        for (const PlayerArmyUnit& unit : *units)
            if (unit.army_id == march.army_id) work.units.push_back(unit);
        if (!work.units.empty()) return work;
    }
    return {};
}

// Returns null for an unknown general, and showWork leaves that unit out. An unknown soldier still
// gets a cell, but its kind and count stay as the layout has them.
NodePtr unitCell(const PlayerArmyUnit& unit) {
    const data::General* general = windowParts::generalOf(unit.general_id);
    if (!general) return nullptr;
    const NodePtr cell = stage::loadLayout("Iron_collection_unit");
    const data::DropTriple leader{Consts::DropType::General, general->id, 1};
    DropItemView* icon = showIcon(cell->get("general"), leader, {.count = false, .tip = false});
    // The star level comes from the player's own general, since the table row doesn't depend on
    // who owns it.
    if (const auto owned = g_GeneralMode->getOwnedGeneralByOriginalId(unit.general_id))
        icon->showGeneralServerStarLv(owned->star_lv);
    cell->get<Label>("name").setText(icon->getName());
    if (const data::Soldier* soldier = g_data->soldier.find(unit.soldier_id)) {
        cell->get<Image>("kind").setPath(resManager::getResPath(soldier->img_type));
        cell->get<Label>("count").setText(gameTools::groupedCount(unit.soldier_num));
    }
    return cell;
}

class MapResGetInfoWindow : public BaseLayer {
public:
    MapResGetInfoWindow(Work work, const data::Build_buff_type& buffKind)
        : work_(std::move(work)), buffKind_(buffKind) {
        // The layout isn't loaded until the buffs are there, because the first update_time already
        // reads buffs_. Without an answer the window closes.
        cityBufferLayer::getSeverBuffInfoAsync(bound([this](const std::optional<ItemBuffs>& buffs) {
            if (!buffs) return close();
            buffs_ = *buffs;
            initUI();
        }));
    }

private:
    void initUI() {
        loadUI("Iron_collection_main");
        closeOn("mask");
        closeOn("btn_close");
        actOn("btn_buff", [this] {
            cityGainLayer::open(buffKind_, buffs_, bound([this](const ItemBuffs& buffs) { readAnew(buffs); }));
        });
        ui("buff").setVisible(!isStronghold_);
        setText("left_caption", g_tr(isStronghold_ ? "MapJuDianOverTime" : "MapResCountStr"));
        setText("speed_caption", g_tr(isStronghold_ ? "MapJuDianGetSpeedStr" : "MapResGetSpeedStr"));
        setText("gathered_caption", g_tr(isStronghold_ ? "MapJuDianGetCountStr" : "MapResAlreadyCountStr"));
        every(1, [this] { update_time(); });
        whenCaughtUp([this] {
            if (const auto fresh = cityBufferLayer::askItemBuffs()) readAnew(*fresh);
        });
        showWork();
    }

    // Reads the field and the march again: a new buff changes the army's speed.
    void readAnew(const ItemBuffs& buffs) {
        buffs_ = buffs;
        // The request has to come before getAllData, which reads the map's current records. If the
        // march has ended meanwhile, getAllData finds nothing and the window closes.
        worldMap().requestMapAllData_Manual();
        std::optional<Work> work = getAllData(work_.field.id);
        if (!work) return close();
        work_ = std::move(*work);
        showWork();
    }

    void showWork() {
        if (const data::Map_Element* row = g_data->map_element.find(work_.field.map_element_id)) {
            setText("title", g_tr(row->name));
            ui<Image>("picture").setPath(resManager::getResPath(row->img_mail));
        }
        setText("place", localization::fill("(X:%d Y:%d)", {work_.field.x, work_.field.y}));
        setText("speed", gameTools::groupedCount(static_cast<long long>(perHour())) + "/h");
        auto& list = ui<ListView>("list");
        list.clear();
        for (const PlayerArmyUnit& unit : work_.units)
            if (const NodePtr cell = unitCell(unit)) addToRows(list, cell, 3);
        update_time();
    }

    // A field's speed counts per minute, a stronghold's per hour. A speed of 50 gives 3000/h in a
    // field and 50/h in a stronghold.
    double perHour() const { return work_.march.target_info.speed * (isStronghold_ ? 1 : 60); }

    void update_time() {
        const long long now = g_clock->getCurServerTime(), timeLeft = work_.march.end_time - now;
        if (timeLeft < 0) return close();
        // Nothing is gathered before the march's create_time, even if the clock is behind it. At
        // 3000/h, 90 seconds give 75.
        const double gathered = perHour() * static_cast<double>(std::max(0LL, now - work_.march.create_time)) / 3600;
        // What is left is rounded up and what is gathered is cut off, so that both add up to the
        // resource: of 1000 with 74.5 gathered, the window shows 926 and 74.
        const double amountLeft = std::max(0.0, std::ceil(work_.field.resource - gathered));
        setText("left", isStronghold_ ? gameTools::convertSecondToString(timeLeft)
                                      : gameTools::groupedCount(static_cast<long long>(amountLeft)));
        setText("gathered", gameTools::groupedCount(static_cast<long long>(gathered)));

        const std::optional<ItemBuff> buff = cityBufferLayer::getSeverBuffInfo(buffKind_, buffs_);
        // A buff that has run out counts as 0 seconds, which also gives the speed its normal
        // colour again.
        const long long boosted = buff ? std::max(0LL, buff->expire_time - now) : 0;
        setText("buff_time", buff ? gameTools::convertSecondToString(boosted) : "0");
        ui("speed").setColor(boosted > 0 ? Consts::ColorType::Green : Consts::ColorType::Normal);
    }

    Work work_;
    // Initialised from work_, so it must stay declared after it. Being const, it keeps its value
    // when readAnew replaces work_.
    const bool isStronghold_ = work_.field.map_element_origin_id == data::m_MapOriginType::stronghold;
    // Refers to the table row that createLayer found; the row must outlive the window.
    const data::Build_buff_type& buffKind_;
    ItemBuffs buffs_;
};

}  // namespace

void mapResGetInfoLayer::createLayer(long long fieldId) {
    const data::Build_buff_type* buffKind = g_data->build_buff_type.find(gatheringBuffs);
    if (std::optional<Work> work = getAllData(fieldId); work && buffKind)
        openWindow<MapResGetInfoWindow>(std::move(*work), *buffKind);
}
