/*
 * Builds an equipment icon from the "equipIcon" layout and keeps its marks in step with the
 * equipment table. The constructor caches the area, name and count nodes, hides the optional marks
 * and then fills in what the table row supplies. Later setters switch layout nodes directly, so
 * the worn state lives in the node itself, while selection is also kept in a field.
 */
#include "kit/EquipmentIcon.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "kit/itemTips.h"
#include "state/EquipmentlMode.h"
#include "state/SmithyData.h"
#include "state/format.h"

EquipmentIcon::EquipmentIcon(int equipId, std::optional<long long> count) : equipId_(equipId) {
    const Node* layout = add(stage::loadLayout("equipIcon"));
    setSize(layout->size());
    setAnchor(0.5, 0.5);
    area_ = &get("Panel_1");
    name_ = &get<Label>("Text");
    count_ = &get<Label>("Text_num");
    get<Label>("Text_wear").setText(g_tr("isWearing"));
    setAdvancedImgVisible(false);
    setIsSelected(false);
    setIsWearing(false);

    // An id without a row leaves the icon without stars, name or pictures, and a given count isn't
    // shown either.
    const data::Equipment* row = g_data->equipment.find(equipId);
    setStarVisible(row && row->equip_type > 0);
    if (!row) return;
    name_->setText(g_tr(row->equip_name));
    // Three pictures share the middle of the area, two of them chosen by quality: quality 3 gives
    // sprites 1011003 and 1011203 around the equipment's own icon.
    for (const int sprite : {1011000 + row->quality_id, row->equip_icon, 1011200 + row->quality_id}) {
        auto* picture = area_->make<Image>(resManager::getResPath(sprite));
        picture->setAnchor(0.5, 0.5);
        picture->setPosition(area_->width() / 2, area_->height() / 2);
    }
    if (count) setCount(gameTools::groupedCount(*count));
}

Size EquipmentIcon::getSize() const { return {width(), height() + (name_->visible() ? name_->height() : 0)}; }

// Nodes 1 to 5 are the unlit stars and 6 to 10 the lit ones for the same places. With a maximum of
// 4 and a level of 2, start_6 and start_7 are lit, start_3 and start_4 show unlit, and the rest
// are hidden.
void EquipmentIcon::setStarVisible(bool visible) {
    const data::Equipment* row = g_data->equipment.find(equipId_);
    for (int i = 1; i <= 5; ++i) {
        const bool place = visible && row && i <= row->max_star_level, lit = place && i <= row->star_level;
        get("start_" + std::to_string(i)).setVisible(place && !lit);
        get("start_" + std::to_string(i + 5)).setVisible(lit);
    }
}

void EquipmentIcon::setNameInRegion(bool inside) {
    // The lower edge depends on the area's anchor: y 60, height 100 and anchor 0.5 give 10. A name
    // 20 high then goes to 22 inside or to -5 below.
    const double edge = area_->position().y - area_->height() * area_->anchor().y;
    name_->setPosition(name_->position().x, inside ? edge + name_->height() / 2 + 2 : edge - name_->height() / 2 - 5);
    name_->setStyle(inside ? "outlined" : "drop-name");
}

void EquipmentIcon::setAdvancedImgVisible(bool visible) {
    const bool quality = visible && SmithyData::isEquipCanTupo(equipId_);
    get("Image_10").setVisible(visible && !quality);
    get("Image_11").setVisible(quality);
}

void EquipmentIcon::setIsSelected(bool selected) {
    selected_ = selected;
    get("Image_1_1").setVisible(selected);
}

void EquipmentIcon::setIsWearing(bool wearing) { get("wear").setVisible(wearing); }
bool EquipmentIcon::IsWearing() const { return get("wear").visible(); }

void EquipmentIcon::setCount(long long count, bool visible, bool rate) {
    if (!visible) return;
    if (!rate) {
        count_->setText(count > 1 ? gameTools::shortCount(count) : "");
        return count_->setColor({255, 255, 255});
    }
    // A piece that isn't owned counts as 0. Owning 3 of 5 gives "3/5" in red, and reaching 5 turns
    // it green.
    const auto owned = g_EquipmentlMode->getSameEquips(equipId_);
    const long long held = owned ? owned->num : 0;
    count_->setText(gameTools::shortCount(held) + "/" + gameTools::shortCount(count));
    count_->setColor(held >= count ? Color{130, 235, 120} : Color{255, 110, 90});
}

void EquipmentIcon::enableTip() { g_itemTips->tip(*area_, Consts::DropType::Equipment, equipId_); }

void EquipmentIcon::setTouchCallback(Touched callback) {
    touched_ = std::move(callback);
    // The tap is registered once, with the first callback that isn't empty. Later calls only
    // exchange touched_, which the handler reads at each tap.
    if (!touched_ || tap_) return;
    tap_ = stage::onTap(*area_, [this](Node&) {
        // The local copy keeps the function alive if the callback itself sets another one. The
        // index is read here too, so setIdx also works after registration.
        if (const Touched call = touched_) call(index_, equipId_);
    });
}
