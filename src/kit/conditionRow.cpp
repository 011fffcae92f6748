/*
 * Builds the rows of a condition list from layouts. The wide and the narrow row share makeRow and
 * differ only in their layout, so both layouts need the same child names. column and pairs provide
 * the parents: pairs arranges its cells itself, while a column is arranged by the caller.
 */
#include "kit/conditionRow.h"

#include "core/localization.h"
#include "core/resManager.h"
#include "kit/BaseLayer.h"
#include "kit/gameTools.h"

using Flow = stage::Arrangement::Flow;

namespace {

NodePtr makeRow(const char* layout, const conditionRow::Condition& condition) {
    auto row = stage::loadLayout(layout);
    row->get<Image>("icon").setPath(resManager::getResPath(condition.icon));
    auto& text = row->get<Label>("text");
    text.setText(condition.text);
    if (!condition.met) text.setStyle("warning");
    Node &met = row->get("met"), &unmet = row->get("unmet");
    met.setVisible(condition.met);
    unmet.setVisible(!condition.met);
    auto& button = row->get<Button>("btn_get");
    // The button needs both an unmet condition and a way to fulfil it.
    button.setVisible(!condition.met && condition.way);
    if (!button.visible()) {  // the text takes the button's room
        // The text grows by the distance between the two marks, and the unmet mark moves to the
        // place of the met one. With the marks at 300 and 420, the text becomes 120 wider and the
        // mark goes to 420.
        text.setSize({text.width() + met.position().x - unmet.position().x, text.height()});
        unmet.setPosition(met.position());
        return row;
    }
    button.setCaption(g_tr(condition.way));
    // Copies `go`, since the condition is only a reference and may be gone at the tap. An empty
    // `go` makes the tap do nothing.
    Bound::actOn(button, [go = condition.go] {
        if (go) go();
    });
    return row;
}

}  // namespace

NodePtr conditionRow::wide(const Condition& condition) { return makeRow("building_upgrade_item_2", condition); }
NodePtr conditionRow::narrow(const Condition& condition) { return makeRow("building_upgrade_item_1", condition); }

NodePtr conditionRow::title(const std::string& text) {
    auto row = stage::loadLayout("building_upgrade_item_3");
    row->get<Label>("text").setText(text);
    return row;
}

std::shared_ptr<Panel> conditionRow::column() {
    constexpr double width = 640;
    // The height starts at 0 and comes from the rows through fitHeight.
    auto panel = std::make_shared<Panel>(Size{width, 0});
    panel->setArrangement({.flow = Flow::column, .gap = {0, 8}, .align = {0, 1}, .fitHeight = true});
    return panel;
}

NodePtr conditionRow::pairs(const std::vector<NodePtr>& cells) {
    auto grid = std::make_shared<Panel>();
    grid->setArrangement(
        {.flow = Flow::grid, .columns = 2, .gap = {10, 8}, .align = {0, 1}, .fitWidth = true, .fitHeight = true});
    for (const NodePtr& cell : cells) grid->add(cell);
    grid->arrange();
    return grid;
}
