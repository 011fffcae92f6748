/*
 * Lets the player pick idle pieces and hands the picked entries to a callback. The window copies
 * the entries it is given into two lists, single pieces and universal stacks, and shows one of
 * them per tab. The number picked of an entry lives in its `_selNum`; the rows hold references to
 * the entries and change the number there, so the lists must not be sorted or resized once rows
 * exist. Confirming gathers the entries with a number above zero and passes them on before the
 * window closes.
 */
#include "game/smithy/EquipmentListLayer.h"

#include "core/localization.h"
#include "data/tables.h"
#include "game/smithy/forgePages.h"
#include "kit/EquipmentIcon.h"
#include "kit/Tabs.h"
#include "kit/airBox.h"
#include "state/format.h"

namespace {

using EquipmentListLayer::listSelectType, SmithyData::Entries, SmithyData::Entry;

// The row of a single piece.
class EquipmentListItem : public BaseWidget {
public:
    EquipmentListItem(Entry& entry, bool ticked, std::function<void(EquipmentListItem&)> tapped) : entry_(entry) {
        const data::Equipment& row = *g_data->equipment.find(entry.item_id);
        LoadUI("equipment_list_item");
        forge::showPiece(ui("icon"), row.id)->setStarVisible(false);
        setText("name", g_tr(row.equip_name));
        for (int star = 1; star <= 5; ++star) ui("star_" + std::to_string(star)).setVisible(star <= row.star_level);
        ui("tick").setVisible(ticked);
        regBtnCallback("select", [this, tapped = std::move(tapped)] { tapped(*this); });
    }

    bool ticked() const { return ui("tick").visible(); }
    // The entry counts its ticked cells, so the number changes only when the tick really flips;
    // unticking a cell that is already off leaves it alone.
    void tick(bool on) {
        if (on != ticked()) entry_._selNum = std::clamp(entry_._selNum + (on ? 1 : -1), 0, entry_.num);
        ui("tick").setVisible(on);
    }

private:
    Entry& entry_;
};

// The row of a stack of universal pieces, with a slider for the number.
class EquipmentListItemEx : public BaseWidget {
public:
    EquipmentListItemEx(Entry& entry, std::function<void()> changed) : entry_(entry), changed_(std::move(changed)) {
        LoadUI("equipment_list_item1");
        forge::showPiece(ui("icon"), entry.item_id);
        setText("name", g_tr(g_data->equipment.find(entry.item_id)->equip_name));
        setText("owned", "/" + gameTools::groupedCount(entry.num));
        auto& slider = ui<Slider>("slider");
        // Rounds up, so that a small move off zero picks one: with 3 owned, 10 percent gives 0.3
        // and thus 1. `choose` then moves the slider to match the whole number.
        slider.changed.on(life(), [this, &slider] { choose(std::ceil(entry_.num * slider.percent() / 100)); });
        auto& field = ui<EditBox>("count");
        field.edited.on(life(), [this, &field](stage::EditEvent event) {
            if (event == stage::EditEvent::returned) choose(double(data::toInteger(field.text()).value_or(0)));
        });
        choose(entry._selNum);
    }

private:
    // Takes a double so that a huge typed number is clamped before it becomes an int. With 200
    // owned, a full slider asks for 200, gets 99 and goes back to 49.5 percent.
    void choose(double count) {
        constexpr int most = 99;
        entry_._selNum = static_cast<int>(std::clamp<double>(count, 0, std::min(entry_.num, most)));
        ui<Slider>("slider").setPercent(100.0 * entry_._selNum / entry_.num);
        ui<EditBox>("count").setText(std::to_string(entry_._selNum));
        ui("tick").setVisible(entry_._selNum > 0);
        changed_();
    }

    Entry& entry_;
    std::function<void()> changed_;
};

class EquipmentListWindow : public BaseLayer {
public:
    EquipmentListWindow(listSelectType mode, const Entries& entries, EquipmentListLayer::Chosen chosen, int most)
        : mode_(mode), most_(most) {
        for (const Entry& entry : entries) lists_[entry.equip_type == 0 ? universal : general].push_back(entry);
        SmithyData::sortEquipByQualityAndId(lists_[general]);
        std::ranges::sort(lists_[universal], {}, &Entry::item_id);

        loadUI("equipment_list");
        closeOn("btn_close", Taps::silent);
        actOn("btn_confirm", [this, chosen = std::move(chosen)] {
            chosen(selected());
            close();
        });
        ui("tabs").setVisible(!lists_[universal].empty());
        tabs_.wire(*this, {"tab_general", "tab_universal"}, [this](int tab) {
            // Switching drops what was picked on the other tab, so a choice confirmed after a
            // switch comes from one tab only.
            for (Entry& entry : lists_[1 - tab]) entry._selNum = 0;
            show(tab);
        });
        auto& list = ui<ListView>("list");
        list.scrolled.on(life(), [this, &list](stage::ScrollEvent) {
            constexpr double nearTheEnd = 5;
            if (tabs_.current() == general && !list.filling() && list.place().y >= -nearTheEnd) load(5);
        });
        show(lists_[general].empty() && !lists_[universal].empty() ? universal : general);
    }

private:
    enum { general, universal };

    Entries selected() const {
        Entries all;
        for (const Entries& list : lists_)
            std::ranges::copy_if(list, std::back_inserter(all), [](const Entry& entry) { return entry._selNum > 0; });
        return all;
    }
    int selectedCount() const {
        int count = 0;
        for (const Entry& entry : selected()) count += entry._selNum;
        return count;
    }
    void showCount() {
        setText("selected", gameTools::groupedCount(selectedCount()) + "/" + gameTools::groupedCount(most_));
    }

    void show(int tab) {
        auto& list = ui<ListView>("list");
        tabs_.mark(-1);  // clearing the list scrolls it to its end, which would load more
        list.clear();
        tabs_.mark(tab);
        cells_.clear();
        entry_ = unit_ = 0;
        ui("nothing").setVisible(lists_[tab].empty());
        showCount();
        if (tab == general) return load(20);
        for (Entry& entry : lists_[universal])
            list.append(std::make_shared<EquipmentListItemEx>(entry, [this] { showCount(); }));
    }

    bool allPlaced() const { return entry_ >= std::ssize(lists_[general]); }
    void load(int rows) {
        // A null row stands for the end of the pieces, which may come before `rows` rows are made.
        if (!allPlaced()) ui<ListView>("list").fill(rows, [this](int) { return allPlaced() ? nullptr : makeRow(); });
    }

    // Makes a row of up to two cells, each for one piece: an entry with `num` 3 fills three cells
    // and so spreads over two rows. With `_selNum` 2 its first two cells start ticked. `entry_`
    // and `unit_` carry on where the former row stopped.
    NodePtr makeRow() {
        const auto row = std::make_shared<Node>();
        for (int column = 0; column < 2 && !allPlaced(); ++column) {
            Entry& entry = lists_[general][entry_];
            auto* cell = row->make<EquipmentListItem>(entry, unit_ < entry._selNum, [this](auto& one) { tap(one); });
            row->setSize({ui("list").width(), cell->height()});
            // Column 0 lies at the left edge, column 1 ends flush with the right one.
            cell->setPosition(column * (row->width() - cell->width()), 0);
            cells_.push_back(cell);
            if (++unit_ == entry.num) ++entry_, unit_ = 0;
        }
        return row;
    }

    // Unticking is possible in both modes, and the limit is checked only where several pieces may
    // be chosen. In single mode a new tick first clears the others; `cell.tick` has to come after
    // that, or resetting the entries would wipe the count of the new tick as well.
    void tap(EquipmentListItem& cell) {
        const bool on = !cell.ticked();
        if (on && mode_ == listSelectType::Mulitiple && selectedCount() >= most_) return toast("selCountExceed");
        if (on && mode_ == listSelectType::Single) {
            for (EquipmentListItem* other : cells_) other->tick(false);
            for (Entry& entry : lists_[general]) entry._selNum = 0;  // rows that aren't loaded yet, too
        }
        cell.tick(on);
        showCount();
    }

    const listSelectType mode_;
    const int most_;
    std::array<Entries, 2> lists_;
    Tabs tabs_;
    std::vector<EquipmentListItem*> cells_;
    int entry_ = 0, unit_ = 0;  // entry and piece of the next cell
};

}  // namespace

void EquipmentListLayer::open(listSelectType mode, SmithyData::Entries entries, Chosen chosen, int most) {
    openWindow<EquipmentListWindow>(mode, entries, std::move(chosen), most);
}
