/*
 * Checks how layout XML becomes a tree of nodes: where attributes place an element, how layouts
 * include each other, how styles are resolved and what happens to faults. Short layouts go to
 * buildLayout as strings, while those loaded by name are first written to a temporary folder at
 * the front of the search path. Faults don't throw here; the tests read them from what is logged
 * to stderr.
 */
#include "stage/layout.h"

#include "stage/theme.h"
#include "stage/xml.h"
#include "tests/stage/widget_fixture.h"

namespace stage::layout_test {

class Layouts : public WidgetTest {
protected:
    // Text lookup and search path are global, so they are reset here or they would reach into the
    // tests that follow.
    ~Layouts() override {
        setTextLookup({});
        host::files::removeSearchPath(folder);
        std::filesystem::remove_all(folder);
    }
    // The name is relative to the folder, so layouts need the "layout/" prefix and the theme does
    // not. Being first in the search path, these files win over others of the same name.
    void write(const std::string& name, const std::string& text) {
        std::filesystem::create_directories(folder / "layout");
        host::files::writeWhole(folder / name, text);
        host::files::prependSearchPath(folder);
    }
    // The process id keeps test programs that run at the same time out of each other's folder.
    std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / ("layouts" + std::to_string(getpid()));
};

TEST_F(Layouts, PlacesByCornersEdgesAndParts) {
    struct Case {
        const char* attributes;
        Rect place;
    };
    // The root is 400 x 200 with y counted from the bottom. Centred, 50 x 30 lies at (400 - 50) /
    // 2 = 175 and (200 - 30) / 2 = 85. Measured from the edges, right 10 gives 400 - 10 - 50 = 340
    // and top 20 gives 200 - 20 - 30 = 150. Left 10 and right 30 together set the width to 360. An
    // anchor in the centre puts the middle of the element on the corner, so half of it hangs
    // outside. With no attributes it fills the root.
    for (const Case& c : std::vector<Case>{
             {R"(x="10" y="20" w="50" h="30")", {10, 20, 50, 30}},
             {R"(at="center" w="50" h="30")", {175, 85, 50, 30}},
             {R"(at="top right" x="-5" y="-6" w="50" h="30")", {345, 164, 50, 30}},
             {R"(right="10" top="20" w="50" h="30")", {340, 150, 50, 30}},
             {R"(left="10" right="30" bottom="5" h="50%")", {10, 5, 360, 100}},
             {R"(at="top right" anchor="center" w="20" h="20")", {390, 190, 20, 20}},
             {R"()", {0, 0, 400, 200}},
         }) {
        auto root =
            buildLayout(std::string(R"(<layout w="400" h="200"><panel name="it" )") + c.attributes + "/></layout>");
        EXPECT_EQ(root->find("it")->worldBox(), c.place) << c.attributes;
    }
}

TEST_F(Layouts, TemplatesTakeAttributesAndChildren) {
    // The $ names are filled from the attributes of the include. The second label is made only if
    // "more" was given.
    write("layout/part.xml",
          R"(<layout w="90" h="20"><label name="what" text="$title"/><label if="$more" name="more"/></layout>)");
    // A leading @ sends the text through the lookup, other text is taken as it is.
    write("layout/whole.xml", R"(
        <layout>
            <panel name="scale_node" style="window" title="@barracks">
                <include layout="part" name="one" title="first"/>
                <include layout="part" name="two" title="@second" more="yes" x="100"/>
            </panel>
        </layout>)");
    // The brackets make a text that was looked up differ from its plain key.
    setTextLookup([](std::string_view key) { return "<" + std::string(key) + ">"; });

    NodePtr whole = loadLayout("whole");
    // The layout gives no size and gets that of the stage.
    EXPECT_EQ(whole->size(), (Size{1280, 720}));
    EXPECT_EQ(whole->name(), "whole");
    EXPECT_EQ(whole->child("scale_node")->get<Label>("title").text(), "<barracks>");
    EXPECT_EQ(whole->find("one")->parent()->name(), "page") << "the slot of the window";
    EXPECT_EQ(whole->find("one")->get<Label>("what").text(), "first");
    EXPECT_FALSE(whole->find("one")->find("more"));
    EXPECT_EQ(whole->find("two")->get<Label>("what").text(), "<second>");
    EXPECT_TRUE(whole->find("two")->find("more"));
    // Each load builds a tree of its own, so changing one leaves the other alone.
    EXPECT_NE(whole, loadLayout("whole"));
}

TEST_F(Layouts, FaultsAreNamedAndShownAsAPlaceholder) {
    write("layout/broken.xml", "<layout>\n  <panel\n</layout>");
    write("layout/loop.xml", R"(<layout><include layout="loop"/></layout>)");
    // Even a layout that can't be read gives a node with something in it, so callers need not test
    // for null.
    auto logged = [](const char* name) {
        testing::internal::CaptureStderr();
        const NodePtr node = loadLayout(name);
        EXPECT_FALSE(node->children().empty()) << name;
        return testing::internal::GetCapturedStderr();
    };
    EXPECT_NE(logged("broken").find("layout/broken.xml:3"), std::string::npos);
    EXPECT_NE(logged("missing").find("layout/missing.xml"), std::string::npos);
    EXPECT_NE(logged("loop").find("itself"), std::string::npos);

    testing::internal::CaptureStderr();
    // Each fault sits on a line of its own, and one does not stop the others from being found. The
    // second argument is the name that the messages begin with.
    buildLayout("<layout>\n<label txt='a'/>\n<panel w='wide'/>\n<knob/>\n<panel name='a'/><panel name='a'/></layout>",
                "odd");
    const std::string log = testing::internal::GetCapturedStderr();
    for (const char* fault : {"odd:2: <label> makes no use of txt", "odd:3: w=\"wide\"",
                              "odd:4: there is no element <knob>", "odd:5: a second \"a\""})
        EXPECT_NE(log.find(fault), std::string::npos) << fault << " in\n" << log;
}

TEST_F(Layouts, StylesThatReferToEachOtherComeToAnEnd) {
    // Both the text styles and the panel styles extend each other in a ring, and the default panel
    // takes its width from its height and the reverse.
    write("theme.xml", R"(<theme>
        <text name="a" size="31" extends="b"/><text name="b" color="#ff0000" extends="a"/>
        <panel name="a" extends="b"/><panel name="b" extends="a"/><panel name="default" w="$h" h="$w"/></theme>)");
    // Makes the theme just written count instead of what was read before.
    forgetLayouts();
    // In spite of the ring, "a" keeps its own size and still gets the colour from "b".
    EXPECT_EQ(theme::text("a").size, 31);
    EXPECT_EQ(theme::text("a").color, (Color{255, 0, 0}));
    EXPECT_TRUE(buildLayout("<layout><panel name='one' style='a'/><panel name='two'/></layout>")->find("two"));
}

TEST_F(Layouts, EveryStyleOfTheThemeCanBeMade) {
    // Set up before the theme is asked for, so that complaints about the file itself are caught
    // too.
    testing::internal::CaptureStderr();
    const XmlFile* theme = theme::file();
    ASSERT_TRUE(theme);
    // Colours, boxes and texts are asked for by name. Any other kind is taken as an element and
    // built once with the style.
    for (const pugi::xml_node style : theme->root().children()) {
        const std::string kind = style.name(), name = style.attribute("name").value();
        if (kind == "color")
            theme::color(name);
        else if (kind == "box")
            theme::box(name);
        else if (kind == "text")
            theme::text(name);
        else
            buildLayout("<layout><" + kind + " style=\"" + name + "\"/></layout>", name);
    }
    // The results above are dropped, as the silent log is the whole check.
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "");
}

}  // namespace stage::layout_test
