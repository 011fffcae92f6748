#pragma once
#include "game/activity/ActivityPage.h"

struct CrossBasicInfo;
struct CrossGuildInfo;

// The activity page of the guild war: how the alliance stands, and what its phase lets the player do. It shows the
// basic info of g_activityData, whoever fetched it.
class MatchView : public ActivityPage {
public:
    explicit MatchView(const PageContext& context);

private:
    void wire();
    void init(const CrossBasicInfo& info);
    void setStatus(const CrossBasicInfo& info);
    void updateTime(const CrossGuildInfo& guild);
    void getServerData();
    void offer(std::string_view action, bool formation);  // the one button that shows; "" for none

    void joinBattle();
    void applyToJoinBattle();
    void openRanking();
    void enter();

    std::function<void()> closeWin_;
    int countdown_ = 0, refetch_ = 0;
};
