#pragma once
#include <functional>

#include "kit/BaseLayer.h"
#include "kit/richText.h"

// One talent: the effect and the price of its next level, or what keeps it locked. Redraws itself after each level.
class MasterTalentUpgrade : public BaseLayer {
public:
    MasterTalentUpgrade(int kind, std::function<void()> learnt);

private:
    void onEnter() override;
    void show();
    void showConditions();
    void learn();

    int kind_;
    std::function<void()> learnt_;
    gameTools::MarkupText* text_;
};
