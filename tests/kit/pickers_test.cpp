#include "core/localization.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "game/army/SelectArmyView.h"
#include "game/army/SelectGeneralView.h"
#include "kit/SelectGuildPlayerView.h"
#include "state/format.h"
#include "tests/play/worlds.h"
#include "tests/state/state.h"

namespace pickers_test {

constexpr int spears = 10002, shields = 10003, riders = 20001;  // two kinds of infantry, one of cavalry

// The unit of the first general, with that number of soldiers.
CropData unitWith(int soldierId, int num) {
    const PlayerGeneral general = g_GeneralMode->GetData()->front();
    return {general, PlayerArmyUnit{
                         .army_id = 1, .general_id = general.general_id, .soldier_id = soldierId, .soldier_num = num}};
}

// Opens the window and offers its gestures by soldier kind. The callback holds this object's
// address, so a picker must stay where it was made.
struct ArmyPicker {
    ArmyPicker(Play& play, std::vector<PlayerSoldier> idle, CropData unit) : play(play) {
        view = openWindow<SelectArmyView>(
            idle, unit,
            [this](int soldierId, int num) {
                // Stays at -1, -1 when the window hands nothing back.
                picked = {soldierId, num};
                wasOpen = view->running();
            },
            nullptr, nullptr);
        // The window may be destroyed after the closing tap, which leaves view dangling; life can
        // still be asked then.
        life = view->life();
        play.wait(0.3);
    }

    // Looks the row up anew on each call, as switching tabs or choosing may change the rows. Kinds
    // that the open tab doesn't list throw, which ends the test with a clear message.
    SelectArmyItemView& cell(int soldierId) const {
        for (const NodePtr& row : view->ui<ListView>("ListView_1").rows())
            if (auto& cell = static_cast<SelectArmyItemView&>(*row); cell.getSoliderData().soldier_id == soldierId)
                return cell;
        throw std::runtime_error("no such soldiers on this tab");
    }
    void choose(int soldierId) const { play.tapAt(cell(soldierId).toWorld({150, 30})); }
    // Touches the track at a fraction of its width; callers use 0.999 for the far end, as a touch
    // at the full width would lie on the very edge.
    void slide(int soldierId, double part) const {
        const auto& slider = cell(soldierId).ui<Slider>("Slider_1");
        play.tapAt(slider.toWorld({slider.width() * part, slider.height() / 2}));
    }
    // Touches the ball beside its middle, as fingers do.
    void tapBall(int soldierId) const {
        const Node& ball = cell(soldierId).ui<Slider>("Slider_1").ball();
        play.tapAt(ball.toWorld({ball.width() / 2 + 8, ball.height() / 2}));
    }
    // Goes 100 units to the right and returns to the start before letting go, so the finger ends
    // where it began although it has moved.
    void dragBallOutAndBack(int soldierId) const {
        const Vec2 start = cell(soldierId).ui<Slider>("Slider_1").ball().toWorld({});
        stage::director().touchBegin(0, start);
        for (const double way : {100, 0}) stage::director().touchMove(0, start + Vec2{way, 0});
        stage::director().touchEnd(0, start);
    }
    // The number chosen and the most there can be, such as "50/60".
    std::string shown(int soldierId) const { return cell(soldierId).ui<Label>("Text_9").text(); }

    Play& play;
    SelectArmyView* view = nullptr;
    host::Life life;
    std::pair<int, int> picked{-1, -1};
    bool wasOpen = false;
};

TEST(ArmyPicker, SaysWhenNobodyIsIdle) {
    Play play(aGrownPlayer());
    const ArmyPicker picker(play, {{riders, 60}}, unitWith(0, 0));
    EXPECT_FALSE(play.sees(g_tr("noIdleSoldiers")));
    // The first tab lists the riders, so the hint has no place there. Button_2 leaves the
    // infantry, of which nobody is idle.
    EXPECT_TRUE(play.tap("Button_2").wait(0.1).sees(g_tr("noIdleSoldiers")));
}

TEST(ArmyPicker, HandsBackWhatIsShown) {
    Play play(aGrownPlayer());
    const int most = g_ArmyMode->GetMaxArmyNum(g_GeneralMode->GetData()->front().general_id);
    // The two limits have to differ: spears are bounded by what the general can lead, shields by
    // the 60 that are idle.
    ASSERT_GT(most, 60);
    const std::string all = "/" + gameTools::groupedCount(most), few = "/60";
    const std::vector<PlayerSoldier> idle = {{spears, most}, {shields, 60}};

    struct Case {
        const char* what;
        std::function<void(ArmyPicker&)> act;
        int soldiers, num;
        std::string shown;
    };
    // A tap on a row only marks the kind, which keeps its number: 50 for the spears already in the
    // unit, 0 for shields. A tap on the ball fills a kind that is still at 0 but leaves the 50
    // alone, and a drag that returns to its start is no tap, so it stays at 0.
    const Case cases[] = {
        {"the kind in the unit is only tapped", [](auto& p) { p.choose(spears); }, spears, 50, "50" + all},
        {"another kind is only tapped", [](auto& p) { p.choose(shields); }, shields, 0, "0" + few},
        {"all the way", [](auto& p) { p.slide(shields, 0.999); }, shields, 60, "60" + few},
        {"the ball is tapped", [](auto& p) { p.tapBall(shields); }, shields, 60, "60" + few},
        {"the ball of a kind that serves already", [](auto& p) { p.tapBall(spears); }, spears, 50, "50" + all},
        {"the ball is dragged out and back", [](auto& p) { p.dragBallOutAndBack(shields); }, shields, 0, "0" + few},
        {"a slider that was cleared by another",
         [](auto& p) {
             // Half of 60 shields are set, then choosing spears clears them. Coming back must give
             // 0 and not the earlier number.
             p.slide(shields, 0.5);
             p.choose(spears);
             p.choose(shields);
         },
         shields, 0, "0" + few},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        ArmyPicker picker(play, idle, unitWith(spears, 50));
        c.act(picker);
        EXPECT_EQ(picker.shown(c.soldiers), c.shown);
        // This button closes the window and hands back the choice, so the label has to be read
        // before it.
        play.tap("btn_cancle");
        EXPECT_EQ(picker.picked, std::pair(c.soldiers, c.num));
        EXPECT_TRUE(picker.wasOpen);
        EXPECT_TRUE(picker.life.expired());
    }
}

TEST(ArmyPicker, TellsWhoLeavesAUnitEmptyHowToFillIt) {
    Play play(aGrownPlayer());
    // The hint is due whether no kind was marked or one was marked with its slider left at 0.
    for (const bool chooses : {false, true}) {
        ArmyPicker picker(play, {{spears, 60}}, unitWith(0, 0));
        if (chooses) picker.choose(spears);
        play.tap("btn_cancle").wait(0.2);
        ASSERT_TRUE(picker.life.expired());
        EXPECT_TRUE(play.sees(g_tr("armySliderHint")));
        // Lets the hint fade, or the second round would find the one from the first.
        play.wait(10);
    }
}

TEST(ArmyPicker, ListsWhatTheGeneralLeadsBestFirst) {
    Play play(aGrownPlayer());
    // The unit holds shields, none of which are idle. They must be listed all the same, while
    // 10005, neither idle nor in the unit, is left out.
    CropData unit = unitWith(shields, 10);
    for (const PlayerGeneral& general : *g_GeneralMode->GetData())
        if (data::favouredArm(GeneralMode::GetBasicInfo(general.general_id, 1)->general_item_id) == 2)
            unit.generalData = general;
    const ArmyPicker picker(play, {{spears, 5}, {shields, 0}, {10005, 0}, {riders, 5}, {20009, 5}}, unit);
    const auto listed = [&] {
        std::vector<int> ids;
        for (const NodePtr& row : picker.view->ui<ListView>("ListView_1").rows())
            ids.push_back(static_cast<SelectArmyItemView&>(*row).getSoliderData().soldier_id);
        return ids;
    };
    // The general favours cavalry, so it comes before the infantry, and within each arm the higher
    // number comes first.
    EXPECT_EQ(listed(), (std::vector{20009, riders, shields, spears}))
        << "kinds without idle soldiers only from the unit";
    play.tap("Button_2").wait(0.2);
    // Button_2 leaves the infantry alone, now with the lower number first.
    EXPECT_EQ(listed(), (std::vector{spears, shields}));
}

TEST(GeneralPicker, HandsBackTheMarkedOne) {
    Play play(aGrownPlayer());
    const std::vector<PlayerGeneral> generals(g_GeneralMode->GetData()->begin(), g_GeneralMode->GetData()->begin() + 3);
    int picked = 0;
    SelectGeneralView* view = nullptr;
    const auto openPicker = [&] {
        // Cleared on each opening, so that a number left from the round before can't pass for a
        // new answer.
        picked = 0;
        view = openWindow<SelectGeneralView>(generals, generals[1], [&](const PlayerGeneral& general) {
            picked = general.general_id;
            EXPECT_TRUE(view->running());
        });
        play.wait(0.2);
    };
    openPicker();
    // The second general serves already and is marked from the start, so the button offers to take
    // him out. It hands back the marked general in either case; the caption alone tells the two
    // apart.
    EXPECT_EQ(view->ui<Button>("Button_2").caption(), g_tr("removeFight"));
    play.tap("Button_2");
    EXPECT_EQ(picked, generals[1].general_id);

    openPicker();
    const Node& last = *view->ui<ListView>("ListView_1").row(2);
    // The hand of the tutorial points at the middle.
    play.tapAt(last.toWorld({last.width() / 2, last.height() / 2 - 25}));
    EXPECT_EQ(view->ui<Button>("Button_2").caption(), g_tr("enterFight"));
    play.tap("Button_2");
    EXPECT_EQ(picked, generals[2].general_id);

    openPicker();
    play.tap("btn_close");
    // Closing with the cross must not call back at all.
    EXPECT_EQ(picked, 0);
}

TEST(MemberPicker, KeepsTicksFromRankToRank) {
    Play play(aGrownPlayer([](standin::Player& player) {
        player.hidden["members"] = standin::Json::object();
        // Two members in each of two ranks. The nick with a percent sign shows whether names are
        // ever used as a format string.
        const std::pair<const char*, int> members[] = {{"wu", 1}, {"100%s", 1}, {"白圭", 2}, {"吕不韦", 2}};
        int id = 0;
        for (const auto& [nick, rank] : members) {
            ++id;
            player.hidden["members"][std::to_string(id)] = {
                {"id", id}, {"player_id", id}, {"rank", rank}, {"Player", {{"id", id}, {"nick", nick}}}};
        }
    }));
    std::vector<std::string> names;
    auto* view = openWindow<SelectGuildPlayerView>();
    view->setSaveCallback([&](const std::vector<GuildMember>& members) {
        EXPECT_TRUE(view->running());
        for (const GuildMember& member : members) names.push_back(member.Player.nick);
    });
    view->initSelectedState({"100%s"}, false);
    play.wait(0.2);
    EXPECT_TRUE(play.sees("100%s") && play.sees("wu")) << "names are shown as they were typed";

    // Each row of this list is a rank; tapping it shows the members of that rank.
    auto& ranks = view->ui<ListView>("ListView_1");
    play.tap("select_all").tap("select_all");  // selects all, then none
    play.tapAt(ranks.row(1)->toWorld({90, 25})).wait(0.2);
    play.tap("select_all");
    play.tapAt(ranks.row(0)->toWorld({90, 25})).wait(0.2);
    play.tap("btn_save");
    // The ticks of rank 2 survive the return to rank 1. "100%s", ticked by initSelectedState, is
    // still handed back after select_all went on and off, while "wu" is not.
    EXPECT_EQ(names, (std::vector<std::string>{"100%s", "白圭", "吕不韦"}));
}

}  // namespace pickers_test
