#pragma once
#include <string>

#include "kit/BaseLayer.h"

namespace data {
struct Vip_Privilege;
}

// A privilege with a value: that of another level, where only the next one brings it.
class VipPrivilegeCell : public BaseWidget {
public:
    explicit VipPrivilegeCell(const data::Vip_Privilege& privilege);

    void setValue(const data::Vip_Privilege* level);  // nothing: this level lacks the privilege
    void markNew() { ui("new").setVisible(true); }

private:
    int numType_;
};

// Two cells beside each other, as wide as the list that they go into.
NodePtr vipPrivilegeRow(double width, std::shared_ptr<VipPrivilegeCell> left, std::shared_ptr<VipPrivilegeCell> right);
