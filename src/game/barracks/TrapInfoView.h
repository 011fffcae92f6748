#pragma once
#include <functional>

#include "kit/BaseLayer.h"

// The details of one kind of traps. They can be removed here.
class TrapInfoView : public BaseLayer {
public:
    explicit TrapInfoView(int trapId, std::function<void()> removed = {});

private:
    void setNum(long long num);
    void askToRemove();
    void removeAll();

    int id_;
    std::function<void()> removed_;
    long long num_ = 0;
};
