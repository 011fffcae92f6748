#include "game/items/BagItemNoButtonView.h"

#include "kit/DropItemView.h"

BagItemNoButtonView::BagItemNoButtonView(const data::DropTriple& thing) {
    loadUI("Useprops_message_popup_1");
    Node& place = ui("Panel_icon");
    auto* icon = place.make<DropItemView>(thing);
    icon->setCountEnabled(true);
    icon->setPosition(place.width() / 2, place.height() / 2);
    setText("Text_name", icon->getName());
    setText("Text_desc", icon->getDesc());
    closeOn("mask");
}
