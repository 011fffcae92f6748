#pragma once
#include <functional>

#include "kit/BaseLayer.h"
#include "kit/richText.h"

// One talent: what its next level does and takes, or what keeps it locked. It shows itself anew after each level.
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
