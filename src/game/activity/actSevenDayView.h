#pragma once
#include "core/Retry.h"
#include "game/activity/ActivityPage.h"

struct PlayerTarget;
class SevenDayItemView;

// The targets of an account's first week. The page shows four at a time, and the general whose pieces they give.
class actSevenDayView : public ActivityPage {
public:
    explicit actSevenDayView(const PageContext& context);

private:
    void show();
    void showTargets(const std::vector<PlayerTarget>& targets);
    void processTime();
    void refresh();
    void getReward(SevenDayItemView& cell);
    void gotoView(int jump);
    void updateBag();
    void playAnimation(const Node& from);

    std::function<void()> closeWindow_;
    std::vector<SevenDayItemView*> cells_;
    Retry renewal_{{1, 30, 0}};  // asks for new targets when one has run out
    int timer_ = 0;
    bool toldOfEmptyList_ = false;
};
