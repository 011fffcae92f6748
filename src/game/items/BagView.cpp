/*
 * Shows the bag as a window with four tabs and acts on what is tapped. The functions at the top
 * turn the player's records into sorted lists of `BagEntry`; the table `views` pairs each list
 * with a tap handler. `refresh` takes the list of the current tab, restores the marks of new
 * things and spreads the entries over rows. It runs when a tab opens and when the bag, equipment
 * or treasure data change. With a `picked_` callback the same window serves to choose a material.
 */
#include "doors/items.h"

#include <set>
#include "core/Consts.h"
#include "core/localization.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "doors/generals.h"
#include "doors/guide.h"
#include "doors/lord.h"
#include "doors/observatory.h"
#include "doors/smithy.h"
#include "game/items/BabItemInfoView.h"
#include "game/items/BagEquipInfoView.h"
#include "game/items/BagEquipMaskInfoView.h"
#include "game/items/BagItemNoButtonView.h"
#include "game/items/BagItemView.h"
#include "game/items/orders.h"
#include "kit/Tabs.h"
#include "kit/TaskAwardAlertLayer.h"
#include "kit/airBox.h"
#include "state/AllianceMode.h"
#include "state/EquipmentlMode.h"
#include "state/MasterMode.h"
#include "state/PlayerBuildMode.h"
#include "state/format.h"

namespace {

namespace Drop = Consts::DropType;
using Entries = std::vector<BagEntry>;

enum ItemType { usable = 2, material, fragment = 6 };
enum Item { randomMove = 21200, allianceMove = 21400, wallStone = 22203 };

bool isGodArmour(int item) { return item >= 51001 && item <= 51006; }  // pieces that are combined in the observatory
bool isUniversal(int equipment) { return equipment >= 90100 && equipment <= 90500; }

// Lists the bag's items whose table row passes the test. Without bag data the list is empty; items
// with no row or none left are skipped, so the handlers can count on a row. The test is a plain
// function pointer and can't capture anything.
Entries itemsWhere(bool (*belongs)(const data::Item&)) {
    Entries entries;
    const auto bag = g_BagMode->GetData();
    if (!bag) return entries;
    for (const auto& [id, item] : *bag) {
        const data::Item* row = g_data->item.find(item.item_id);
        if (row && item.num > 0 && belongs(*row))
            entries.push_back({{Drop::Props, item.item_id, static_cast<int>(item.num)}, true, item.is_new == 1});
    }
    std::ranges::sort(entries, {}, [](const BagEntry& entry) { return entry.thing.id; });
    return entries;
}

Entries usableItems() {
    return itemsWhere([](const data::Item& row) { return row.item_type == usable; });
}
Entries materials() {
    return itemsWhere([](const data::Item& row) { return row.item_type == material || row.item_type == fragment; });
}
// The list for picking: unlike `materials`, it leaves out fragments and the pieces of god armour,
// which the smithy's compose view doesn't get from `tapMaterial` either.
Entries materialsToCompose() {
    return itemsWhere([](const data::Item& row) { return row.item_type == material && !isGodArmour(row.id); });
}

// Universal pieces share one cell, each other piece has its own. The best quality comes first.
Entries equipment() {
    Entries entries;
    const auto idle = g_EquipmentlMode->GetData();
    if (!idle) return entries;
    for (const PlayerEquipment& piece : *idle) {
        const data::Equipment* row = g_data->equipment.find(piece.item_id);
        if (!row) continue;
        // Type 0 is stacked: one cell with a number. Other types get as many equal cells as
        // `cells()` says, without a number, so a result of 3 adds three entries.
        const bool heap = row->equip_type == 0;
        const BagEntry entry{.thing = {Drop::Equipment, row->id, heap ? piece.num : 1},
                             .counted = heap,
                             .isNew = piece.is_new == 1,
                             .stars = isUniversal(row->id) ? std::nullopt : std::optional(row->star_level)};
        entries.insert(entries.end(), heap ? 1 : piece.cells(), entry);
    }
    // The minus signs turn the order round for quality and type, while ids rise. Quality 5 type 2
    // thus comes before quality 5 type 1, and both before quality 4. The row exists, since the
    // loop above skipped pieces without one.
    std::ranges::stable_sort(entries, {}, [](const BagEntry& entry) {
        const data::Equipment* row = g_data->equipment.find(entry.thing.id);
        return std::tuple(-row->quality_id, -row->equip_type, row->id);
    });
    return entries;
}

Entries treasures() {
    Entries entries;
    const auto owned = g_MasterEquipMode->GetData();
    if (!owned) return entries;
    // Treasures with another status are left out. The test for a table row also matters to the
    // sort below, which reads the row without checking.
    for (const PlayerEquipMaster& treasure : *owned)
        if (treasure.status == 0 && g_data->equip_master.find(treasure.equip_master_id))
            entries.push_back({.thing = {Drop::MasterEquipment, treasure.equip_master_id, 1},
                               .counted = false,
                               .isNew = treasure.is_new == 1,
                               .record = treasure.id});
    std::ranges::stable_sort(entries, {},
                             [](const BagEntry& entry) { return g_data->equip_master.find(entry.thing.id)->priority; });
    return entries;
}

// Tells the player what a used item has brought.
void announce(const data::Item& item, int count, const BagActions::Drops& got) {
    // These values are matched against the table's `item_show_type`. For other values the item is
    // used without a message.
    enum { asList = 1, asGain, asEffect, asOpened };
    const std::string name = g_tr(item.item_name);
    switch (item.item_show_type) {
        case asList:
            openWindow<TaskAwardAlertLayer>(got);
            return;
        case asGain:
            // A single piece is named without a number; three pieces add "x3".
            return g_airBox->show(g_tr("bagUseType2") + name +
                                  (count == 1 ? "" : "x" + gameTools::groupedCount(count)));
        case asEffect:
            return g_airBox->show(g_tr("bagUseType3") + name + g_tr("bagUseSucc"));
        case asOpened:
            return g_airBox->show(g_tr("bagUseType4") + name);
    }
}

// The bag window. An empty `picked` means normal browsing from the first tab; otherwise it opens
// on the materials, and a tap there ends the window with the choice.
class BagWindow : public BaseLayer {
public:
    explicit BagWindow(std::function<void(int)> picked) : picked_(std::move(picked)) {
        loadUI("Useprops_Panel");
        closeOn("btn_close");
        tabs_.wire(*this, {"Button_1", "Button_2", "Button_3", "Button_4"}, [this](int) {
            // Emptying the list makes `refresh` build all rows anew, and the flag lets it scroll
            // to the first new thing when they are there.
            ui<ListView>("ListView_1").clear();
            opensTab_ = true;
            ui("btn_decompose").setVisible(tabs_.current() == equipmentTab && !picked_);
            refresh();
        });
        actOn("btn_decompose", [] {
            // An already usable smithy view is tried first; a new one is opened when `showView`
            // returns false.
            if (!SmithyBaseLayer::showView(SmithyBaseLayer::Decompose))
                SmithyBaseLayer::open(SmithyBaseLayer::Decompose);
        });
        // All four tabs are read here, not just the one about to open, because the others are
        // filled later, when the server's marks may be gone.
        for (const Tab& tab : views) markNew(tab.entries());  // `setNew` below clears these marks on the server
        tabs_.select(picked_ ? materialTab : 0);
        BagActions::setNew();
        g_BagMode->NotificationClose.on(life(), [this] { close(); });
        // The lists are built again from the records on a change. As `opensTab_` is normally false
        // by then, the list keeps its position.
        const auto follow = [this](auto&, auto&) { refresh(); };
        g_BagMode->changed.on(life(), follow);
        g_EquipmentlMode->changed.on(life(), follow);
        g_MasterEquipMode->changed.on(life(), follow);
    }

private:
    static constexpr int tabs = 4, materialTab = 1, equipmentTab = 2;
    struct Tab {
        Entries (*entries)();
        void (BagWindow::*tapped)(const BagEntry&);
    };
    static const Tab views[tabs];

    using Thing = std::tuple<int, int, long long>;
    // The key of a thing in `new_`. The record tells apart two treasures of the same kind; other
    // things have record 0, so equal pieces share one mark.
    static Thing nameOf(const BagEntry& entry) { return {entry.thing.type, entry.thing.id, entry.record}; }
    void markNew(const Entries& entries) {
        for (const BagEntry& entry : entries)
            if (entry.isNew) new_.insert(nameOf(entry));
    }

    // Existing rows are filled anew at once. Missing rows are added one in each frame.
    void refresh() {
        constexpr std::size_t places = BagItemView::places;
        // Picking replaces just the list of the materials tab; the other tabs stay as they are.
        entries_ = picked_ && tabs_.current() == materialTab ? materialsToCompose() : views[tabs_.current()].entries();
        // Fresh marks are collected first, then each entry gets its mark from the set. Using the
        // records alone would lose the marks once the server has cleared them.
        markNew(entries_);
        for (BagEntry& entry : entries_) entry.isNew = new_.contains(nameOf(entry));
        // Rounds up: 15 entries give (15 + 6) / 7 = 3 rows, and 0 entries give 0.
        const int rows = static_cast<int>((entries_.size() + places - 1) / places);
        ui("Text_none").setVisible(rows == 0);
        auto& list = ui<ListView>("ListView_1");
        while (list.count() > rows) list.removeRow(list.count() - 1);
        // Surplus rows are already gone, so each remaining index has entries. The cast holds
        // because this list gets its rows from `makeRow` alone.
        for (int i = 0; i < list.count(); ++i) dynamic_cast<BagItemView&>(*list.row(i)).show(ofRow(i));
        // Fixed before rows are added, because `makeRow` counts from 0. With 2 rows present and 5
        // needed, it gets 0 to 2 and fills rows 2 to 4.
        const int there = list.count();
        const auto makeRow = [this, there](int i) {
            auto row = std::make_shared<BagItemView>(
                [this](const BagEntry& entry) { std::invoke(views[tabs_.current()].tapped, this, entry); });
            row->show(ofRow(there + i));
            return row;
        };
        list.fill(rows - there, makeRow, [this] {
            // Resets the flag as it reads it, so one opening of a tab scrolls once.
            if (std::exchange(opensTab_, false)) showFirstNew();
        });
    }

    void showFirstNew() {
        const auto found = std::ranges::find(entries_, true, &BagEntry::isNew);
        if (found == entries_.end()) return;
        // Integer division gives the row: entry 16 is in row 2, counted from 0.
        ui<ListView>("ListView_1").showRow(static_cast<int>(found - entries_.begin()) / int{BagItemView::places});
    }

    // The last row may be short: with 16 entries, row 2 starts at 14 and gets 2. The row must
    // start within the list, or the unsigned subtraction would wrap around.
    std::span<const BagEntry> ofRow(int row) const {
        const auto first = static_cast<std::size_t>(row) * BagItemView::places;
        return std::span(entries_).subspan(first, std::min<std::size_t>(BagItemView::places, entries_.size() - first));
    }

    // `button_type` decides: 0 just explains the item, as does the wall stone whatever its type, 1
    // asks for a number, and other values do nothing.
    void tapItem(const BagEntry& entry) {
        const data::Item& row = *g_data->item.find(entry.thing.id);
        if (row.id == wallStone || row.button_type == 0) {
            openWindow<BagItemNoButtonView>(entry.thing);
            return;
        }
        if (row.button_type != 1) return;
        const auto use = bound([this](int item, int count) { useItem(item, count); });
        openWindow<BabItemInfoView>(PlayerItem{row.id, entry.thing.num}, use);
    }

    void useItem(int item, int count) {
        // Both kinds of move bypass `itemUse` and ignore the count. The random one closes the bag
        // after the server has agreed; the other sends no order here and leads to the map.
        if (item == randomMove) return BagActions::changePosition(bound([this] { close(); }));
        if (item == allianceMove) return goToLeader();
        BagActions::itemUse(item, count, [item, count](const BagActions::Drops& got) {
            announce(*g_data->item.find(item), count, got);
        });
    }

    // Shows the map around the alliance's leader, where the player then chooses a tile.
    void goToLeader() {
        if (g_AllianceMode->getGuildId() == 0) return toast("noAllianceTip");
        // Read before the window closes; after `close` no member is touched. Without a leader's
        // record the plain world map opens.
        const auto leader = g_AllianceMode->getLeaderInfo();
        close();
        if (leader)
            return changeMapScene::gotoWorld_BigTileIndex(leader->Player.x, leader->Player.y,
                                                          [] { toast("chooseGroundToMove"); });
        changeMapScene::changeToWorld();
    }

    void tapMaterial(const BagEntry& entry) {
        const int item = entry.thing.id;
        if (picked_) {
            // `picked_` is a member, so the window has to survive its own closing until the
            // callback returns.
            const NodePtr alive = shared_from_this();
            close();
            return picked_(item);
        }
        if (isGodArmour(item)) {
            close();
            return CornucopiaView::open(CornucopiaView::combine);
        }
        // Fragments are just explained, and as a single piece, whatever number is owned.
        if (g_data->item.find(item)->item_type == fragment) {
            openWindow<BagItemNoButtonView>(data::DropTriple{Drop::Props, item, 1});
            return;
        }
        // The item is handed over on both ways: to a compose view that can be shown now, or
        // through the jump to the smithy.
        if (!SmithyBaseLayer::showView(SmithyBaseLayer::Compose, {.id = item}))
            gameFeatures::gotoGameFeature(gameFeatures::SMITHY, {.type = SmithyBaseLayer::Compose, .val = item});
    }

    void tapEquipment(const BagEntry& entry) {
        if (isUniversal(entry.thing.id)) return;
        const auto change = bound([this] {
            close();
            OfficeLayer::open();
        });
        openWindow<BagEquipInfoView>(entry.thing.id, change);
    }

    void tapTreasure(const BagEntry& entry) {
        // Looked up again by record, as several treasures may share a table id. One that has gone
        // since the list was built is ignored.
        const auto treasure = g_MasterEquipMode->find(entry.record);
        if (!treasure) return;
        const auto change = bound([this] {
            close();
            MasterView::createLayer();
        });
        openWindow<BagEquipMaskInfoView>(*treasure, change, askToSell);
    }

    // Asks with name and price before the sale. The row exists because `treasures` lists no
    // others, and the answer needs just the record id, so that alone is captured.
    static void askToSell(const PlayerEquipMaster& treasure) {
        const data::Equip_master* row = g_data->equip_master.find(treasure.equip_master_id);
        g_msgBox->confirm(
            g_tr("bagSaleInfo", {{"name", g_tr(row->equip_name)}, {"num", gameTools::groupedCount(row->selldrop)}}),
            [id = treasure.id] { BagActions::saleItem(id, [] { toast("bagSaleSuc"); }); }, Ctp::warning);
    }

    std::function<void(int)> picked_;
    Tabs tabs_;
    Entries entries_;
    std::set<Thing> new_;    // everything that was new when the window opened or came since
    bool opensTab_ = false;  // a tab was opened, and its rows are still being added
};

// The order must match the four buttons and the constants `materialTab` and `equipmentTab`, since
// the tab's number is the index.
const BagWindow::Tab BagWindow::views[tabs] = {{usableItems, &BagWindow::tapItem},
                                               {materials, &BagWindow::tapMaterial},
                                               {equipment, &BagWindow::tapEquipment},
                                               {treasures, &BagWindow::tapTreasure}};

}  // namespace

// The null pointer becomes an empty function, which the window takes as browsing.
void BagView::open() { openWindow<BagWindow>(nullptr); }

void BagView::pickMaterial(std::function<void(int)> picked) { openWindow<BagWindow>(std::move(picked)); }
