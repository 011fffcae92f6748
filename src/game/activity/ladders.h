#pragma once
#include "data/values.h"
#include "game/activity/ActivityPage.h"

// A ladder of rewards for a count that the server keeps while the activity runs.
class LadderPage : public ActivityPage {
public:
    struct Ladder;

protected:
    explicit LadderPage(const Ladder& ladder);

private:
    void fetch();
    void build(const Value& reply);
    void claim(int threshold, const std::vector<data::DropTriple>& rewards);

    const Ladder& ladder_;
};

struct LoginRewardView : LadderPage {  // counts days with a login
    LoginRewardView();
};
struct MoreChargeView : LadderPage {  // counts gems bought
    MoreChargeView();
};
struct WaistView : LadderPage {  // counts gems spent
    WaistView();
};
