/*
 * Checks the scrolling list: where its rows lie, how it answers finger and wheel, and how it holds
 * its view while rows come and go. The list is 200 x 300 and rows are 100 tall unless a test says
 * otherwise. Its place counts from the bottom: at 0 the last row stands on the lower edge, and at
 * 300 minus the height of the content the first row touches the upper one. Content shorter than
 * the list stays at 0 and hangs from the top.
 */
#include "tests/stage/widget_fixture.h"

namespace stage::list_test {

class Lists : public WidgetTest {
protected:
    Lists() {
        list = scene().make<ListView>(Size{200, 300});
        // A missing key starts at 0, so events that never came can be compared as well.
        list->scrolled.on([this](ScrollEvent event) { ++events[event]; });
    }
    static NodePtr makeRow(int height = 100) { return std::make_shared<Panel>(Size{200, double(height)}); }
    void addRows(int count) {
        for (int i = 0; i < count; ++i) list->append(makeRow());
    }
    // Gives the lower edge of the row. The list lies at the origin, so this is also its height
    // within the list.
    double seenAt(int row) const { return list->row(row)->worldBox().y; }

    ListView* list;
    std::map<ScrollEvent, int> events;
};

TEST_F(Lists, CountsItsContentFromTheBottom) {
    addRows(2);
    EXPECT_EQ(list->place(), (Vec2{0, 0})) << "content no taller than the list";
    EXPECT_EQ(seenAt(0), 200);
    list->setGap(10);
    addRows(3);
    // Five rows and four gaps make 500 + 40 = 540.
    EXPECT_EQ(list->place().y, 300 - 540);
    EXPECT_EQ(seenAt(0), 200);
    list->setPlace(list->bottomPlace());
    EXPECT_EQ(seenAt(4), 0);
}

TEST_F(Lists, SetsOutOneRowForEachThatIsAdded) {
    // Static because the local struct below can't reach ordinary locals of the function.
    static int looks = 0;
    struct Row : Panel {
        using Panel::Panel;
        // Counts how often a row is asked for its transform, as a measure of the work that
        // appending costs.
        Transform transform() const override {
            ++looks;
            return Panel::transform();
        }
    };
    // Allows 100,000 looks. Setting out all rows again at each append would take about 2000 * 2000
    // / 2, or two million.
    constexpr int many = 2000, perRow = 50;
    for (const bool sideways : {false, true}) {
        list->clear();
        list->setSideways(sideways);
        looks = 0;
        for (int i = 0; i < many; ++i) list->append(std::make_shared<Row>(Size{200, 100}));
        EXPECT_LT(looks, many * perRow);
        EXPECT_EQ(sideways ? list->content().width() : list->content().height(), many * (sideways ? 200 : 100));
        EXPECT_EQ(list->row(many - 1)->drawn(), false);
    }
}

TEST_F(Lists, RollsWithTheWheelUpToItsEnds) {
    addRows(5);
    EXPECT_FALSE(ScrollView::turnWheel({600, 100}, -1)) << "beside the list";
    for (int click = 0; click < 2; ++click) EXPECT_TRUE(ScrollView::turnWheel({100, 100}, -1));
    // One second is enough for the rolling to come to rest.
    director().step(1);
    // Two clicks have moved the row from 200 to 380, so each counts for 90 and the second is added
    // to the first.
    EXPECT_EQ(seenAt(0), 380) << "quick clicks add up";
    // Ten clicks would go far past the top, but the list stops there.
    ScrollView::turnWheel({100, 100}, 10);
    director().step(1);
    EXPECT_EQ(seenAt(0), 200);
}

TEST_F(Lists, HoldsWhatTheReaderSeesWhileRowsComeAndGo) {
    addRows(10);
    list->setPlace({0, -350});
    // Kept as a pointer, since its index shifts with the changes below.
    const Node* read = list->row(4);
    const double where = read->worldBox().y;
    list->insert(0, makeRow(70));
    list->insert(2, makeRow());
    list->append(makeRow());
    // The read row goes from index 4 to 5 and 6 by the two inserts above it, then back to 5.
    list->removeRow(1);
    // The row appended at the end lifts all others by 100, as content counts from the bottom, so
    // the place has to make up for it.
    EXPECT_EQ(read->worldBox().y, where);
    EXPECT_EQ(list->indexOf(read), 5);
    EXPECT_EQ(list->count(), 12);
}

TEST_F(Lists, StaysAtItsTopWhenTheFirstRowGrows) {
    addRows(1);
    // The content grows from 100 to 900 and the top place from 0 to -600. Keeping the old place
    // would show the lower end of the row.
    list->row(0)->setSize({200, 900});
    list->arrange();
    EXPECT_EQ(list->place(), list->topPlace());
}

TEST_F(Lists, DragTakesTheTapOfTheControlBelow) {
    int clicks = 0, chosen = -1;
    for (int i = 0; i < 6; ++i) {
        Node* row = list->append(makeRow());
        auto* trigger = row->make<Panel>(row->size());  // invisible, above everything else in the row
        onTap(*trigger, [&](Node&) { ++clicks; });
    }
    list->selected.on([&](int row) { chosen = row; });

    // Height 150 lies in row 1, and 8 points are too few for a drag. Both the trigger and the list
    // hear the tap.
    drag({100, 150}, {100, 158});
    up();
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(chosen, 1);

    chosen = -1;
    // The long way makes it a drag, so neither of them may hear a tap when the finger lifts.
    drag({100, 50}, {100, 250});
    EXPECT_GT(list->place().y, -300);
    EXPECT_GT(events[ScrollEvent::drag], 3);
    up();
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(chosen, -1);

    const double speedy = list->place().y;
    frames(10);
    EXPECT_GT(list->place().y, speedy) << "it glides on";
}

TEST_F(Lists, SpringsBackFromBeyondItsEnds) {
    addRows(6);
    drag({100, 50}, {100, 290});
    EXPECT_GT(list->place().y, -300 - 240);
    EXPECT_LT(seenAt(5), 300);
    up();
    frames(200);
    EXPECT_LE(list->place().y, 0);

    list->setPlace(list->topPlace());
    events.clear();
    // Pulls the content down beyond its top, which lies at 300 - 600 = -300.
    drag({100, 290}, {100, 50});
    EXPECT_LT(list->place().y, -300);
    // The finger rests out there, and the bounce must not be told before it lets go.
    frames(30);
    up();
    EXPECT_EQ(events[ScrollEvent::bounceTop], 0);
    frames(60);
    EXPECT_EQ(list->place().y, -300);
    EXPECT_EQ(events[ScrollEvent::bounceTop], 1);
    EXPECT_EQ(events[ScrollEvent::bounceBottom], 0);
}

TEST_F(Lists, InnerListTakesOnlyItsOwnDirection) {
    addRows(6);
    auto inner = std::make_shared<ListView>(Size{200, 100});
    inner->setSideways(true);
    for (int i = 0; i < 5; ++i) inner->append(std::make_shared<Panel>(Size{100, 100}));
    list->insert(0, inner);
    // The insert has kept the view where it was, so the inner list is brought into sight first, at
    // heights 200 to 300.
    list->setPlace(list->topPlace());

    drag({150, 250}, {50, 250});
    up();
    EXPECT_LT(inner->place().x, -50);
    EXPECT_EQ(list->place(), list->topPlace());
    inner->setPlace({0, 0});
    // Begins on the inner list but goes upwards, so the outer one takes it.
    drag({100, 210}, {100, 290});
    up();
    EXPECT_EQ(inner->place().x, 0);
    EXPECT_GT(list->place().y, list->topPlace().y + 50);
}

TEST_F(Lists, FillsOneRowAFrameUntilItIsStopped) {
    bool done = false;
    auto row = [](int) { return makeRow(); };
    list->fill(5, row, [&] { done = true; });
    // The call itself adds nothing, the rows come with the frames.
    EXPECT_EQ(list->count(), 0);
    frames(3);
    EXPECT_EQ(list->count(), 3);
    // Clearing also ends the filling, and a filling that was cut short does not report that it is
    // done.
    list->clear();
    frames(3);
    EXPECT_EQ(list->count(), 0);
    EXPECT_FALSE(done);

    list->fill(5, [&](int i) -> NodePtr {
        if (i == 1) list->fill(2, row, [&] { done = true; });  // a row that asks the server may refill the list
        return makeRow();
    });
    frames(10);
    // Row 0 of the first filling and two of the second. The row returned by the call that refilled
    // the list is dropped.
    EXPECT_EQ(list->count(), 3);
    EXPECT_TRUE(done);
    EXPECT_FALSE(list->filling());
}

TEST_F(Lists, DrawsOnlyWhatIsInSight) {
    addRows(20);
    auto drawn = [&] { return std::ranges::count_if(list->rows(), [](auto& row) { return row->drawn(); }); };
    EXPECT_EQ(drawn(), 3);
    list->setPlace({0, -450});
    // The view covers 450 to 750 of the content, so it cuts the rows at 400 and 700 and shows
    // those at 500 and 600 whole.
    EXPECT_EQ(drawn(), 4);
}

}  // namespace stage::list_test
