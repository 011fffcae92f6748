#pragma once
#include <functional>

#include "kit/BaseLayer.h"
#include "kit/CountControls.h"
#include "state/Soldier.h"

// Asks how many wounded soldiers of one kind to dismiss.
class HospitalAlertLayer : public BaseLayer {
public:
    HospitalAlertLayer(const Soldier& soldier, std::function<void()> dismissed);

private:
    void setCount(int count);
    void dismiss();

    Soldier soldier_;
    std::function<void()> dismissed_;
    CountControls controls_;
    int count_ = 0;
};
