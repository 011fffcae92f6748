#pragma once
#include <array>
#include <functional>
#include <optional>

#include "kit/BaseLayer.h"

namespace data {
struct Soldier;
}

// The details of one kind of soldiers. The idle ones can be dismissed here.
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
