/*
 * Draws one row of bag cells and reports taps on them. `show` stores copies of the entries and
 * fills or hides the cells; a tap reads the stored copy.
 */
#include "game/items/BagItemView.h"

#include "kit/icons.h"

BagItemView::BagItemView(Tapped tapped) {
    LoadUI("Useprops_List");
    // The actions are bound once and look up `shown_` at the tap, so a refilled row reports its
    // new contents. The entry is copied, because the handler may refill this row.
    for (int i = 0; i < places; ++i)
        Bound::actOn(ui("Panel_" + std::to_string(i + 1)),
                     [this, i, tapped] { tapped(BagEntry(shown_[static_cast<std::size_t>(i)])); });
}

void BagItemView::show(std::span<const BagEntry> entries) {
    shown_.assign(entries.begin(), entries.end());
    for (int i = 0; i < places; ++i) {
        Node& cell = ui("Panel_" + std::to_string(i + 1));
        const auto index = static_cast<std::size_t>(i);
        // Hiding the spare cells also keeps a tap from reading past the end of `shown_`.
        cell.setVisible(index < shown_.size());
        if (index < shown_.size()) fill(cell, shown_[index]);
    }
}

void BagItemView::fill(Node& cell, const BagEntry& entry) {
    showIcon(cell.get("Panel_icon"), entry.thing, {.fits = false, .count = entry.counted, .tip = false});
    cell.get<Node>("new").setVisible(entry.isNew);
    cell.get<Node>("stars").setVisible(entry.stars.has_value());
    for (int star = 1; star <= 5; ++star)
        cell.get<Node>("star_" + std::to_string(star)).setVisible(star <= entry.stars.value_or(0));
}
