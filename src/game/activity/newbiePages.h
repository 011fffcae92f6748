#pragma once
#include "data/values.h"
#include "game/activity/ActivityPage.h"

// The activities of an account's first two weeks on a new server.
class NewbiePage : public ActivityPage {
protected:
    NewbiePage(std::string_view layout, int activityId);

    int accountDay() const;
    void showEnd(std::int64_t end, const char* caption, std::function<void()> ended = {});

    long long created_ = 0;  // creation time of the account
};

// Shows a gift for each day with a login, or one for each step of gems bought in a period.
class NewbieLogin : public NewbiePage {
public:
    enum Kind { gifts = 1, recharge };
    explicit NewbieLogin(Kind kind);
    void update();

private:
    void listGifts(ListView& list);
    void listRecharge(ListView& list);

    Kind kind_;
};

// Shows rewards for spent gems, one step at a time.
class NewbieCost : public NewbiePage {
public:
    NewbieCost();
    void update();

private:
    int step_ = 0;
    std::vector<data::DropTriple> rewards_;  // rewards of the shown step
};

// The window that holds these three pages.
class ActServerView : public BaseLayer {
public:
    explicit ActServerView(int tab = 1);

private:
    void select(int activityId);
    void showTip();
};
