/*
 * Ties a shrine page to one god and draws the text and price parts that the pages share. A new god
 * first reaches onOtherGod, where a page resets its choices, and then updateInfo draws it. Call
 * show first: god and generalId read through a pointer that is null before it and after forget,
 * while record checks for that.
 */
#include "game/gods/GodPage.h"

#include "core/Consts.h"
#include "data/generals.h"
#include "doors/items.h"
#include "kit/icons.h"
#include "kit/richText.h"
#include "state/format.h"

Color metColor(bool met) { return met ? Consts::ColorType::Green : Consts::ColorType::Red; }

void GodPage::show(const data::General& god) {
    if (std::exchange(god_, &god) != &god) onOtherGod();
    updateInfo();
}

int GodPage::generalId() const { return god_->general_original_id; }

GeneralMode::General GodPage::record() const {
    return god_ ? g_GeneralMode->getOwnedGeneralByOriginalId(generalId()) : nullptr;
}

void GodPage::setMarkup(std::string_view label, std::string_view text) {
    const std::string name = std::string(label) + "_rich";
    // The text made by the first call is found again by its name, so a redraw replaces it and
    // doesn't stack a second one.
    if (auto* rich = dynamic_cast<gameTools::MarkupText*>(find(name))) return rich->setRichText(text);
    gameTools::createRichText(ui<Label>(label), text)->setName(name);
}

void GodPage::showPrice(int itemId, long long have, long long need) {
    Node& price = ui("price");
    auto& button = price.get<Button>("btn_source");
    DropItemView* icon = showIcon(button, {Consts::DropType::Props, itemId}, {.count = false, .tip = false});
    price.get<Label>("item").setText(icon->getName());
    auto& count = price.get<Label>("count");
    count.setText(gameTools::groupedCount(have) + "/" + gameTools::groupedCount(need));
    count.setColor(metColor(have >= need));
    actOn(button, [this, itemId] { itemPath::openOver(shrine_.window, itemId, bound(shrine_.updateView)); });
}
