#pragma once
#include <string>

#include "kit/BaseLayer.h"

namespace data {
struct Vip_Privilege;
}

// One privilege with its value.
class VipPrivilegeCell : public BaseWidget {
public:
    explicit VipPrivilegeCell(const data::Vip_Privilege& privilege);

    void setValue(const data::Vip_Privilege* level);  // null: this level doesn't have the privilege
    void markNew() { ui("new").setVisible(true); }

private:
    int numType_;
};

// Puts two cells side by side. `width` is that of the list. `right` may be null.
NodePtr vipPrivilegeRow(double width, std::shared_ptr<VipPrivilegeCell> left, std::shared_ptr<VipPrivilegeCell> right);
