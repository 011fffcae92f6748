/*
 * Fills the cell of one VIP privilege and lays cells out in pairs. The constructor sets what stays
 * the same, and setValue() can then change the number for another level.
 */
#include "game/lord/vipPrivilegeCell.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/buffs.h"
#include "data/tasks.h"

VipPrivilegeCell::VipPrivilegeCell(const data::Vip_Privilege& privilege) : numType_(privilege.num_type) {
    LoadUI("vip_privilege");
    ui<Image>("Image_icon").setPath(resManager::getResPath(privilege.icon));
    ui<Label>("Text_name").setText(g_tr(privilege.buff_desc));
    ui("new").setVisible(false);
    setValue(&privilege);
}

// Only the value and its colour change here. Without a level the text is zero in red.
void VipPrivilegeCell::setValue(const data::Vip_Privilege* level) {
    constexpr int rate = 1;  // per ten thousand
    const int value = level ? level->buff_num : 0;
    auto& label = ui<Label>("Text_value");
    const auto kind = numType_ == rate ? data::BuffKind::rate : data::BuffKind::fixed;
    label.setText("+" + data::BuffValue{kind, value}.shown());
    label.setColor(level ? Consts::ColorType::Green : Consts::ColorType::Red);
}

NodePtr vipPrivilegeRow(double width, std::shared_ptr<VipPrivilegeCell> left, std::shared_ptr<VipPrivilegeCell> right) {
    auto row = std::make_shared<Node>();
    row->setSize({width, left->height()});
    // Each cell is centred in its half: with a width of 400 and cells of 180, they stand at 10 and
    // 210.
    const double room = width / 2;
    left->setPosition((room - left->width()) / 2, 0);
    if (right) right->setPosition(room + (room - right->width()) / 2, 0);
    row->add(std::move(left));
    if (right) row->add(std::move(right));
    return row;
}
