/*
 * Fills a popup for one thing and takes both texts from the icon view, so no table has to be
 * searched here for each type.
 */
#include "game/items/BagItemNoButtonView.h"

#include "doors/items.h"
#include "kit/icons.h"

BagItemNoButtonView::BagItemNoButtonView(const data::DropTriple& thing) {
    loadUI("Useprops_message_popup_1");
    const DropItemView* icon = showIcon(ui("Panel_icon"), thing, {.fits = false, .tip = false});
    setText("Text_name", icon->getName());
    setText("Text_desc", icon->getDesc());
    closeOn("mask");
}

void showThing(const data::DropTriple& thing) { openWindow<BagItemNoButtonView>(thing); }
