#pragma once
#include <array>
#include <functional>
#include <optional>

#include "kit/BaseLayer.h"

namespace data {
struct Soldier;
}

// All about one kind of soldiers, which can be dismissed from here.
class ArmyInfoView : public BaseLayer {
public:
    explicit ArmyInfoView(int id, std::function<void()> dismissed = {});

private:
    void showFigures(const data::Soldier& soldier);
    void showSkills(const data::Soldier& soldier);
    void setIdle(long long num);
    void askToDismiss();
    void dismiss();

    int id_;
    std::function<void()> dismissed_;
    long long idle_ = 0;
};
