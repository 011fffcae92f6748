/*
 * Works buttons, labels, sliders, boxes for text and panels as a user would, and checks what they
 * show and report. The fixture supplies the scene and one finger; down, move and up make a touch,
 * and tap and drag are built from them. Typing goes through the callbacks of textInput to the
 * field that is being edited, so a tap or beginEditing has to come first. Several tests build
 * their controls from layout text and find them by name.
 */
#include "stage/widgets/text_area.h"
#include "tests/play/sampler.h"
#include "tests/stage/widget_fixture.h"

namespace stage::widgets_test {

using Widgets = WidgetTest;

TEST_F(Widgets, TapBeginsAndEndsOnTheSameControl) {
    Button* left = scene().make<Button>();
    left->setSize({100, 50});
    Button* right = scene().make<Button>();
    right->setSize({100, 50});
    right->setPosition(200, 0);
    int clicks = 0;
    left->onClick([&](Button&) { ++clicks; });
    // Adds 100, so that the sum tells which of the two buttons was clicked.
    right->onClick([&](Button&) { clicks += 100; });

    struct Case {
        const char* what;
        std::vector<Vec2> way;
        int clicks;
    };
    // The finger goes down at the first place, passes through the others and is lifted at the
    // last. A click needs both ends on the same button; leaving it in between does no harm.
    for (const Case& c : std::vector<Case>{{"plain", {{50, 25}}, 1},
                                           {"out and back", {{50, 25}, {50, 200}, {60, 25}}, 1},
                                           {"lifted outside", {{50, 25}, {50, 200}}, 0},
                                           {"lifted on another", {{50, 25}, {250, 25}}, 0},
                                           {"begun outside", {{150, 25}, {50, 25}}, 0}}) {
        clicks = 0;
        down(c.way.front());
        for (const Vec2 place : c.way) move(place);
        up();
        EXPECT_EQ(clicks, c.clicks) << c.what;
    }

    left->setEnabled(false);
    clicks = 0;
    tap({50, 25});
    EXPECT_EQ(clicks, 0) << "switched off";
}

TEST_F(Widgets, ButtonMayRemoveItselfInItsOwnCallback) {
    Button* button = scene().make<Button>();
    button->setSize({100, 50});
    std::string seen;
    // The text is long enough to live on the heap, owned by the callback. If onClick({}) or
    // remove() destroyed the callback while it runs, the last line would read freed memory.
    button->onClick([&, text = std::string("a text too long for the small buffer of a string")](Button& self) {
        self.onClick({});
        self.remove();
        seen = text;
    });
    tap({50, 25});
    EXPECT_FALSE(seen.empty());
    EXPECT_TRUE(scene().children().empty());
}

TEST_F(Widgets, CopiesLookAndWorkLikeTheirOriginal) {
    auto original = buildLayout(R"(
        <layout w="400" h="300">
            <button name="ok" style="primary" text="OK"/>
            <check name="box" y="80" checked="yes"/>
            <slider name="amount" y="120" percent="30"/>
            <list name="list" y="160" w="100" h="80"><label name="row" text="one"/></list>
        </layout>)");
    NodePtr copy = original->clone();
    scene().add(copy);

    EXPECT_EQ(copy->get<Button>("ok").caption(), "OK");
    // A copy that built its caption anew and also copied the child would have one child too many.
    EXPECT_EQ(copy->get<Button>("ok").children().size(), original->get<Button>("ok").children().size());
    EXPECT_DOUBLE_EQ(copy->get<Slider>("amount").percent(), 30);
    EXPECT_EQ(copy->get<ListView>("list").count(), 1);

    // Begins as true, so that false proves that the callback was called. The box was checked, and
    // the tap unchecks it.
    bool changed = true;
    copy->get<CheckBox>("box").changed.on([&](bool checked) { changed = checked; });
    // The box lies at y 80, so this is 16 points above its lower edge.
    tap({16, 96});
    EXPECT_FALSE(changed);
    EXPECT_FALSE(copy->find("mark")->visible());
    EXPECT_TRUE(original->find("mark")->visible());
}

TEST_F(Widgets, AButtonThatIsSwitchedOffGreysItsPriceWithItsCaption) {
    auto layout = buildLayout(R"(
        <layout w="400" h="300">
            <button name="pay" style="secondary" text="pay">
                <label name="price" style="number" text="120"/>
                <label name="missing" style="warning" text="7"/>
            </button>
        </layout>)");
    auto& pay = layout->get<Button>("pay");
    const TextStyle price = pay.get<Label>("price").style(), missing = pay.get<Label>("missing").style();
    pay.setEnabled(false);
    // The price takes the colour of the caption while the button is off. A label in the warning
    // style keeps its own, and the former colour comes back with setEnabled(true).
    EXPECT_EQ(pay.get<Label>("price").style().color, pay.captionLabel()->style().color);
    EXPECT_NE(pay.get<Label>("price").style().color, price.color);
    EXPECT_EQ(pay.get<Label>("missing").style(), missing);
    pay.setEnabled(true);
    EXPECT_EQ(pay.get<Label>("price").style().color, price.color);
}

TEST_F(Widgets, LabelKeepsItsAnchorAndFitsItsBox) {
    Label* label = scene().make<Label>("", "body");
    // With the anchor at 1 the position marks the right edge, so a longer text must grow to the
    // left.
    label->setAnchor(1, 0.5);
    label->setPosition(500, 100);
    label->setText("128.4K");
    const Rect before = label->worldBox();
    label->setText("1,128.4K");
    EXPECT_NEAR(label->worldBox().right(), before.right(), 1e-6);
    EXPECT_GT(label->width(), before.width);

    label->setText("一二三四五六七八九十一二三四五六七八九十");
    // The width is fixed and the height of 0 leaves it to the text: the line is broken at 100, and
    // the label gets as high as its lines need.
    label->setSize({100, 0});
    EXPECT_GT(label->lines(), 1);
    EXPECT_DOUBLE_EQ(label->width(), 100);
    EXPECT_GE(label->height(), label->lines() * label->style().size);

    // Now width and height are both given, so the letters must get smaller until the text fits.
    label->setShrink(true);
    label->setSize({200, 26});
    EXPECT_LE(label->textSize().width, 200);
    EXPECT_LE(label->textSize().height, 26);
}

TEST_F(Widgets, SliderTellsOfTheFingerOnly) {
    Slider* slider = scene().make<Slider>();
    slider->setSize({200, 40});
    int changes = 0, releases = 0;
    // Sets the slider from inside its own callback. This ends because setPercent reports nothing;
    // only the finger does.
    slider->changed.on([&] {
        ++changes;
        slider->setPercent(std::min(slider->percent(), 75.0));
    });
    slider->released.on([&] { ++releases; });

    slider->setPercent(10);
    EXPECT_EQ(changes, 0);
    down({100, 20});
    EXPECT_DOUBLE_EQ(slider->percent(), 50);
    // The finger is far above the slider, but it holds it since the touch began. 190 of 200 is 95
    // percent, which the callback lowers to 75.
    move({190, 400});
    EXPECT_DOUBLE_EQ(slider->percent(), 75);
    up();
    // One for the touch and one for the move; lifting the finger is reported as a release, not as
    // a change.
    EXPECT_EQ(changes, 2);
    EXPECT_EQ(releases, 1);

    // With a maximum the slider takes whole steps: 101 / 200 x 7 is 3.5 and a little, which gives
    // 4. The ball goes to the place of the step, about 114, and not to the finger.
    slider->setMaximum(7);
    tap({101, 20});
    EXPECT_DOUBLE_EQ(slider->value(), 4);
    EXPECT_NEAR(slider->ball().position().x, 200 * 4 / 7.0, 1e-9);
}

TEST_F(Widgets, ABoxForNumbersTakesNoLetters) {
    const NodePtr window = buildLayout(R"(<layout><edit name="count" digits="yes"/></layout>)", "count")->clone();
    auto& box = scene().add(window)->get<EditBox>("count");
    box.beginEditing();
    // The letters are dropped, including the Chinese word for ten, and of "-2" the digit remains.
    for (const char* text : {"1", "a", "十", "-2"}) textInput::typed()(text);
    EXPECT_EQ(box.text(), "12");
}

TEST_F(Widgets, ANumberThatIsTypedAfterATapReplacesTheFormerOne) {
    const NodePtr window =
        buildLayout(R"(<layout><edit name="count" w="200" h="40" digits="yes" max="5"/></layout>)", "count")->clone();
    auto& box = scene().add(window)->get<EditBox>("count");
    using Key = textInput::Key;
    struct Case {
        std::vector<Key> keys;
        std::vector<const char*> typed;
        const char* becomes;
    };
    // After a tap the first digit replaces the whole number, and further ones are added behind it.
    // A refused letter replaces nothing and leaves the number ready to be replaced. Backspace and
    // the left key work from the end of the number: 1428 becomes 142 and then 1420, or the 0 goes
    // before the 8, which gives 14208.
    for (const Case& c : {Case{{}, {"1", "0", "0"}, "100"},
                          {{}, {"x", "99999"}, "99999"},  // pasted
                          {{}, {"x"}, "1428"},
                          {{Key::backspace}, {"0"}, "1420"},
                          {{Key::remove}, {"7"}, "7"},
                          {{Key::left}, {"0"}, "14208"},
                          {{Key::all}, {"x", "7"}, "7"},
                          {{Key::all, Key::backspace}, {}, ""}}) {
        box.setText("1428");
        // The place shows that the cursor goes to the end, wherever in the number the finger
        // lands.
        tap({12, 20});  // before the first digit
        for (const Key key : c.keys) textInput::keys()(key);
        for (const char* text : c.typed) textInput::typed()(text);
        EXPECT_EQ(box.text(), c.becomes);
        // The box is still being edited here, and the tap makes its number replaceable again.
        tap({12, 20});
        textInput::typed()("5");
        EXPECT_EQ(box.text(), "5") << "at a second tap, too";
        // Ends the editing, so that the next case begins with a fresh tap.
        tap({600, 600});
    }
}

TEST_F(Widgets, EditBoxTakesWhatTheSystemTypes) {
    EditBox* box = scene().make<EditBox>();
    box->setSize({200, 40});
    box->setMaxLength(4);
    std::vector<EditEvent> events;
    box->edited.on([&](EditEvent event) { events.push_back(event); });

    tap({20, 20});
    EXPECT_TRUE(box->editing());
    // A text still being composed is not part of the text and is not reported as a change.
    textInput::composing()("ni", 2);
    EXPECT_EQ(box->text(), "");
    textInput::typed()("你好");
    textInput::keys()(textInput::Key::left);
    // The cursor is between the two letters and there is room for two more, so "ab" goes in while
    // the rest and the line break are dropped.
    textInput::typed()("abc\n");
    EXPECT_EQ(box->text(), "你ab好");
    textInput::keys()(textInput::Key::backspace);
    EXPECT_EQ(box->text(), "你a好");

    tap({600, 600});
    EXPECT_FALSE(box->editing());
    textInput::typed()("x");
    EXPECT_EQ(box->text(), "你a好");
    using enum EditEvent;
    // Three changes: the two typed texts and the backspace. Leaving the box gives two events, and
    // the letter typed after that gives none.
    EXPECT_EQ(events, (std::vector{began, changed, changed, changed, ended, returned}));
}

TEST_F(Widgets, AMarkedTextIsReplacedOrRemovedAsAWhole) {
    using Key = textInput::Key;
    EditBox* box = scene().make<EditBox>();
    TextArea* area = scene().make<TextArea>();
    area->setPosition(0, 100);
    const auto press = [](Key key) { return [key](TextField&) { textInput::keys()(key); }; };
    // One point from the right edge of the field and thus behind the text, so the cursor goes to
    // its end.
    const auto tapIt = [this](TextField& field) { tap(field.position() + Vec2{199, 20}); };
    // Ending the edit drops the mark, and the cursor is at the end when it begins again.
    const auto leave = [](TextField& field) { field.endEditing(), field.beginEditing(); };
    struct Case {
        const char* what;
        std::function<void(TextField&)> then;
        const char* becomes;  // after a letter was typed
    };
    // Both kinds of field must behave alike. Typing, composing and both delete keys act on the
    // marked text as a whole; whatever moves the cursor drops the mark, and the new letter goes in
    // where the cursor is then. One step left from the end is between the two letters.
    for (TextField* field : std::initializer_list<TextField*>{box, area})
        for (const Case& c : {Case{"typed", [](auto&) {}, "新"},
                              {"composed", [](auto&) { textInput::composing()("xin", 3); }, "新"},
                              {"backspace", press(Key::backspace), "新"},
                              {"delete", press(Key::remove), "新"},
                              {"cursor moved", press(Key::left), "旧新文"},
                              {"to the line's end", press(Key::end), "旧文新"},
                              {"tapped", tapIt, "旧文新"},
                              {"left and entered again", leave, "旧文新"}}) {
            SCOPED_TRACE(c.what);
            field->setSize({200, 40});
            field->setText("旧文");
            field->beginEditing();
            textInput::keys()(Key::all);
            EXPECT_EQ(field->text(), "旧文");
            c.then(*field);
            textInput::typed()("新");
            EXPECT_EQ(field->text(), c.becomes);
        }
}

TEST_F(Widgets, TabGoesRoundTheBoxesThatCanBeWrittenIn) {
    const auto boxAt = [&](double x, double y) {
        EditBox* box = scene().make<EditBox>();
        box->setSize({200, 40});
        box->setPosition(x, y);
        return box;
    };
    // Made in the reverse of the expected order, so that it must come from the places: upper row
    // first, then from left to right.
    EditBox *last = boxAt(0, 0), *second = boxAt(300, 400), *first = boxAt(0, 400);
    // Tab has to pass over three boxes: a hidden one, one that is switched off, and one that lies
    // under a button.
    boxAt(0, 300)->setVisible(false);
    boxAt(0, 200)->setEnabled(false);
    boxAt(0, 100);
    Button* cover = scene().make<Button>();
    cover->setSize({200, 40});
    cover->setPosition(0, 100);

    first->beginEditing();
    for (const EditBox* next : {second, last, first}) {
        textInput::keys()(textInput::Key::tab);
        EXPECT_TRUE(next->editing());
    }
}

TEST_F(Widgets, TextAreaKeepsItsCursorThroughWrapsAndUnfinishedText) {
    using Key = textInput::Key;
    const TextStyle style{.size = 20};
    TextArea* area = scene().make<TextArea>();
    // Room for three letters, with one point to spare against rounding. The first six letters
    // therefore take two lines without a line break in the text.
    area->setSize({measure("一二三", style).width + 1, 200});
    area->setStyle(style, style);
    area->setText("一二三四五六\r\n\n😀 a ");
    EditBox* box = scene().make<EditBox>();
    box->beginEditing();

    // The middle of the second line, before its first letter. Delete removes that letter, and the
    // Windows line end has become a plain one.
    tap({2, 200 - 1.5 * lineHeight(style)});
    EXPECT_FALSE(box->editing());
    textInput::keys()(Key::remove);
    EXPECT_EQ(area->text(), "一二三五六\n\n😀 a ");
    // Two lines down, past the empty one, the cursor stands before the emoji. One step right
    // passes it as a single letter, although it has four bytes, and backspace removes it whole.
    // The line break is then added at the end.
    for (const Key key : {Key::down, Key::down, Key::right, Key::backspace, Key::end, Key::enter})
        textInput::keys()(key);
    EXPECT_EQ(area->text(), "一二三五六\n\n a \n");

    // The cursor is given as 9 in a text of two letters, which must do no harm. While the text is
    // unfinished, the up key doesn't move the cursor of the area, so the letter goes into the last
    // line.
    textInput::composing()("qi", 9);
    textInput::keys()(Key::up);
    textInput::typed()("七");
    textInput::composing()("ba", 2);
    // Going to another field drops the unfinished "ba", and the next letter belongs to the box.
    box->beginEditing();
    textInput::typed()("八");
    EXPECT_EQ(area->text(), "一二三五六\n\n a \n七");
    EXPECT_EQ(box->text(), "八");
}

TEST_F(Widgets, RichTextRunsOnFromPartToPart) {
    RichText* text = scene().make<RichText>();
    const TextStyle style{.size = 20};
    const double word = measure("攻击", style).width, line = lineHeight(style);
    text->setSize({word * 2, 0});
    // The width holds four letters. The second part begins on the line of the first and is broken
    // in its middle, which makes two lines, the first of them full.
    text->setParts({{.text = "攻击", .style = style}, {.text = "防御生命", .style = style, .tag = 2}});
    EXPECT_NEAR(text->textSize().height, 2 * line, 0.1);
    EXPECT_NEAR(text->textSize().width, 2 * word, 0.1);

    // The first break ends the second line and the other leaves the third one empty, so the last
    // letter is on the fourth.
    text->addPart(RichPart::newLine());
    text->addPart(RichPart::newLine());
    text->addPart({.text = "尾", .style = style});
    EXPECT_NEAR(text->textSize().height, 4 * line, 0.1);
    EXPECT_DOUBLE_EQ(text->height(), 0) << "it doesn't size itself";
}

TEST_F(Widgets, PanelSetsOutItsVisibleChildrenWhenAsked) {
    auto panel = buildLayout(R"(
        <layout flow="row" gap="10" padding="5">
            <panel name="a" w="20" h="20"/><panel name="b" w="30" h="40"/><panel name="c" w="20" h="20"/>
        </layout>)");
    // Across, 5 + 20 + 10 + 30 + 10 + 20 + 5 is 100. The height is that of the highest child with
    // padding, 40 + 10, and a lower child is centred: 5 + (40 - 20) / 2 is 15.
    EXPECT_EQ(panel->size(), (Size{100, 50}));
    EXPECT_EQ(panel->find("a")->position(), (Vec2{5, 15}));
    panel->find("b")->setVisible(false);
    // Hiding a child moves nothing by itself. After arrange() the gap of b is gone as well: c
    // begins at 5 + 20 + 10, and the panel is 60 wide.
    EXPECT_EQ(panel->find("c")->position().x, 75);
    dynamic_cast<Panel&>(*panel).arrange();
    EXPECT_EQ(panel->find("c")->position().x, 35);
    EXPECT_EQ(panel->width(), 60);

    auto grid = buildLayout(R"(
        <layout grid="2" gap="10 4">
            <panel w="20" h="20"/><panel w="20" h="20"/><panel name="third" w="10" h="10"/>
        </layout>)");
    // The cells are as large as the largest child, 20 x 20, also in the row that holds just the
    // small one: 20 + 10 + 20 across and 20 + 4 + 20 down. The third panel is centred in its cell,
    // 5 from each side.
    EXPECT_EQ(grid->size(), (Size{50, 44}));
    EXPECT_EQ(grid->find("third")->position(), (Vec2{5, 5}));
}

TEST_F(Widgets, BlockingPanelKeepsTouchesFromWhatLiesBelow) {
    Button* below = scene().make<Button>();
    below->setSize({100, 100});
    int clicks = 0;
    below->onClick([&](Button&) { ++clicks; });
    // Covers the left half of the button and lies above it, because it was made later.
    Panel* mask = scene().make<Panel>(Size{50, 100});
    mask->setBlocking(true);
    tap({25, 50});
    EXPECT_EQ(clicks, 0);
    tap({75, 50});
    EXPECT_EQ(clicks, 1);
}

TEST_F(Widgets, SamplerStandsACuriousFinger) {
    testing::internal::CaptureStderr();
    scene().add(sampler());
    // Gives the sampler a second to settle before the first touch.
    frames(60);
    // Taps and short drags on a grid of 18 x 12 places, three times. The taps move up by 20 in
    // each round, a third of the distance between rows, and the drags lean further to the right.
    // Errors show as a crash or as a line in the captured output, which must stay empty.
    for (int round = 0; round < 3; ++round)
        for (double y = 20; y < 720; y += 60)
            for (double x = 30; x < 1280; x += 70) {
                tap({x, y + round * 20});
                frames(1);
                drag({x, y}, {x + 30 * round, y + 40}, 3);
                up();
            }
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "");
}

}  // namespace stage::widgets_test
