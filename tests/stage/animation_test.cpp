/*
 * Checks figures whose named parts are moved by clips, and pictures that change frame by frame.
 * The fixture writes a small figure into a folder of its own, puts that folder on the search path
 * and gives the director an empty scene. Its armatures append their movements and frame events to
 * `told`, and the tests step the director and compare that log and the parts with values worked
 * out from the clip. Frames count 60 to the second. The last test reads the game's own figures
 * instead.
 */
#include "stage/animation.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "host/files.h"
#include "programs/checkout.h"
#include "stage/armature.h"
#include "stage/director.h"
#include "stage/widgets/image.h"

namespace animation_test {

using namespace stage;

// In "hit" the arm turns 90 degrees in one second, so its rotation tells the time of the clip, and
// its scale jumps to 2 at half a second. Two events share that moment; the one that names no part
// is reported for "body". "wave" loops by itself and moves only the flag.
constexpr const char* figure = R"({
"parts": [
{"name": "body", "box": {"fill": "#ffffff"}, "size": [10, 20]},
{"name": "arm", "parent": "body", "place": [5, 5]},
{"name": "flag"}],
"clips": {
"hit": {"seconds": 1, "moves": {"arm": {"turn": [[0, 0], [1, 90]], "scale": [[0, 1], [0.5, 2, "jump"]]}}, "events": [[0.5, "123", "arm"], [0.5, "after"]]},
"wave": {"seconds": 0.5, "loop": true, "moves": {"flag": {"fade": [[0, 1], [0.5, 0]]}}}}})";

struct Animation : testing::Test {
    Animation() {
        std::filesystem::create_directories(folder / "anime");
        host::files::appendSearchPath(folder);
        host::files::writeWhole(folder / "anime/figure.json", figure);
        // The clip here is an empty object, without the seconds that the good clips give. The glow
        // test expects this file to act like one that does not exist.
        host::files::writeWhole(folder / "anime/broken.json", R"({"parts": [{"name": "a"}], "clips": {"x": {}}})");
        // The frames are copies of the JSON file, which is enough where only their names and
        // presence count. Number 3 is left out on purpose for the test of numbered frames.
        for (const char* frame : {"walk_1.png", "walk_2.png", "walk_4.png"})
            std::filesystem::copy_file(folder / "anime/figure.json", folder / frame,
                                       std::filesystem::copy_options::overwrite_existing);
        director().replaceScene(scene);
    }
    // The director and the search paths outlive the fixture, so what the constructor set there has
    // to be undone before the next test.
    ~Animation() override {
        director().replaceScene(nullptr);
        director().step(0);  // the step after live() counts no time
        host::files::removeSearchPath(folder);
        std::filesystem::remove_all(folder);
        forgetArmatureFiles();
    }
    // Adds a figure that logs its events.
    Armature& add(std::string_view name, std::vector<std::string> awaited = {}) {
        Armature& armature = *scene->make<Armature>(name);
        armature.onMovement([this](Movement movement, const std::string& clip) {
            // Indexed by the value of Movement, so the order must be that of the enum.
            constexpr const char* names[] = {"start", "complete", "loop"};
            told += names[static_cast<int>(movement)] + (" " + clip + ";");
        });
        armature.onFrameEvent(
            [this](Node& part, const std::string& event, int set, int now) {
                // `set` is the frame at which the event stands in the clip, and `now` the frame
                // that the step has reached. A step to 0.6 seconds reports an event at 0.5 as "30
                // 36".
                told += part.name() + " " + event + " " + std::to_string(set) + " " + std::to_string(now) + ";";
            },
            std::move(awaited));
        return armature;
    }

    // The process id keeps test programs that run side by side out of each other's folders.
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("animation" + std::to_string(getpid()));
    NodePtr scene = std::make_shared<Node>();
    std::string told;
};

TEST_F(Animation, MovesItsPartsAndTellsWhatHappens) {
    Armature& armature = add("figure");
    armature.play("hit");
    // `play` itself tells nothing; the start is told in the next step.
    EXPECT_EQ(told, "");
    director().step(0.4);
    EXPECT_EQ(told, "start hit;");
    EXPECT_DOUBLE_EQ(armature.part("arm").rotation(), 36);
    EXPECT_EQ(armature.part("arm").scaleX(), 1);
    EXPECT_EQ(armature.part("arm").position(), (Vec2{5, 5}));
    EXPECT_EQ(armature.part("flag").opacity(), 0);  // it belongs to the other clip
    director().step(0.2);
    EXPECT_EQ(told, "start hit;arm 123 30 36;body after 30 36;");
    EXPECT_EQ(armature.part("arm").scaleX(), 2);
    told.clear();
    director().step(5);
    director().step(5);
    // A clip that does not loop completes once, however much time follows, and its parts keep
    // their last pose.
    EXPECT_EQ(told, "complete hit;");
    EXPECT_FALSE(armature.playing());
    EXPECT_DOUBLE_EQ(armature.part("arm").rotation(), 90);
}

TEST_F(Animation, LoopsInTheTimeOfItsNode) {
    Armature& armature = add("figure");
    armature.setTimeScale(2);
    armature.play("wave");
    for (int i = 0; i < 4; ++i) director().step(0.125);
    // Four steps of 0.125 at double time make one second, two rounds of 0.5.
    EXPECT_EQ(told, "start wave;loop wave;loop wave;");
    armature.play("wave", Armature::once);
    told.clear();
    director().step(1);
    EXPECT_EQ(told, "start wave;complete wave;");
    armature.play("hit", Armature::looped);
    // The speed multiplies with the node's time scale: 2 x 0.25 is half a second of clip per step.
    // The first step reaches the events at frame 30, the second the end of the round.
    armature.setSpeed(0.25);
    told.clear();
    director().step(1);
    director().step(1);
    EXPECT_EQ(told, "start hit;arm 123 30 30;body after 30 30;loop hit;");
}

TEST_F(Animation, GoesOnWhileTheGameWaitsUnlessSomebodyHearsOfIt) {
    Armature& heard = add("figure");
    Armature& unheard = *scene->make<Armature>("figure");
    for (Armature* armature : {&heard, &unheard}) armature->play("hit");
    director().step(0.1);
    told.clear();
    director().live(0.5);
    EXPECT_EQ(told, "");
    // The live time would pass the events at 0.5 seconds, which nobody may hear while the game
    // waits. So the heard figure stands still at 0.1 x 90 = 9, while the other goes on to 0.6 x 90
    // = 54.
    EXPECT_DOUBLE_EQ(heard.part("arm").rotation(), 9);
    EXPECT_DOUBLE_EQ(unheard.part("arm").rotation(), 54);
}

TEST_F(Animation, PlaysAGlowWithAllEventsWithoutAFile) {
    for (const char* name : {"none", "broken"}) {
        told.clear();
        Armature& armature = add(name, {"ChuXian", "123"});
        EXPECT_FALSE(armature.hasClip("Animation1"));
        armature.play("Animation1");
        // A part that no file describes still gives a node that can take children.
        armature.part("Wujian").make<Node>();
        for (int i = 0; i < 10; ++i) director().step(0.11);
        // The awaited events stand at frames 15 and 30, so code that waits for them goes on even
        // without a figure. Steps of 0.11 seconds reach them at 0.33 and 0.55, which are frames 20
        // and 33.
        EXPECT_EQ(told, "start Animation1;glow ChuXian 15 20;glow 123 30 33;complete Animation1;");
    }
}

TEST_F(Animation, ObeysItsHandlers) {
    Armature& armature = add("figure");
    armature.onMovement([&](Movement movement, const std::string& clip) {
        told += clip + ";";
        // The handler starts another clip, or takes the figure out of the scene, while the figure
        // is still calling it. Both must work.
        if (movement == Movement::complete) clip == "hit" ? armature.play("wave", Armature::once) : armature.remove();
    });
    armature.onFrameEvent({});
    armature.play("hit");
    for (int i = 0; i < 5; ++i) director().step(1);
    EXPECT_EQ(told, "hit;hit;wave;wave;");
    EXPECT_TRUE(scene->children().empty());
}

TEST_F(Animation, LetsItsHandlersCountAndReplaceThemselves) {
    Armature& armature = *scene->make<Armature>("figure");
    armature.onMovement([&, laps = 0](Movement movement, const std::string&) mutable {
        if (movement == Movement::start || ++laps < 3) return;
        // Replaces the handler that is running. It reads `laps` afterwards, so the armature has to
        // keep the old function alive until it returns.
        armature.onMovement({});
        told += "laps " + std::to_string(laps) + ";";
    });
    armature.onFrameEvent([&, events = 0](auto&&...) mutable {
        if (++events < 4) return;
        armature.onFrameEvent({});
        told += "events " + std::to_string(events) + ";";
    });
    armature.play("hit", Armature::looped);
    for (int i = 0; i < 10; ++i) director().step(0.5);
    // Each round has two events, so the fourth comes in the second round, before the third round
    // ends.
    EXPECT_EQ(told, "events 4;laps 3;");
    const double turn = armature.part("arm").rotation();
    director().live(0.25);
    EXPECT_NE(armature.part("arm").rotation(), turn) << "nobody waits for its events";
}

TEST_F(Animation, ShowsOtherThingsOnItsParts) {
    Armature& armature = add("figure");
    auto portrait = std::make_shared<Node>(), other = std::make_shared<Node>();
    armature.dress("body", portrait);
    armature.dress("body", other);
    // A part wears one thing at a time: the second dress takes the first one off.
    EXPECT_EQ(portrait->parent(), nullptr);
    EXPECT_EQ(other->parent(), &armature.part("body"));

    auto twin = std::dynamic_pointer_cast<Armature>(armature.clone());
    scene->add(twin);
    twin->play("hit");
    director().step(0.5);
    EXPECT_DOUBLE_EQ(twin->part("arm").rotation(), 45);
    EXPECT_DOUBLE_EQ(armature.part("arm").rotation(), 0);
    armature.showFrame(60);
    // Nothing was played on this one, yet frame 60 shows the end of "hit".
    EXPECT_DOUBLE_EQ(armature.part("arm").rotation(), 90);
}

TEST_F(Animation, ShowsNumberedFramesUpToTheFirstMissing) {
    const FrameAnimation walk("walk_", 0.1, true);
    // Counting stops at the missing number 3, so "walk_4.png" is not used.
    EXPECT_EQ(walk.count(), 2);
    EXPECT_DOUBLE_EQ(walk.seconds(), 0.2);
    Image& image = *scene->make<Image>("before.png");
    image.run(sequence({animate(walk), moveBy(0.1, {10, 0})}));
    director().step(0.05);
    EXPECT_EQ(image.path(), "walk_1.png");
    director().step(0.1);
    EXPECT_EQ(image.path(), "walk_2.png");
    director().step(0.1);
    // The two frames take 0.2 of 0.25 seconds. The old picture then returns, and the 0.05 left
    // carries the move halfway.
    EXPECT_EQ(image.path(), "before.png");
    EXPECT_DOUBLE_EQ(image.position().x, 5);
    EXPECT_EQ(FrameAnimation("fly_").count(), 0);
}

// Needs a suite name other than that of the fixture, since googletest does not let TEST and TEST_F
// share one.
TEST(Animations, OfTheGameCanBeRead) {
    host::files::appendSearchPath(checkout::res());
    host::files::appendSearchPath(checkout::art());
    for (const std::string& name : host::files::list("anime", ".json")) {
        const auto file = armatureFile(name.substr(0, name.rfind('.')));
        EXPECT_FALSE(file->clips.empty()) << name;
        for (const Part& part : file->parts)
            EXPECT_TRUE(!part.picture || pictureExists(part.picture->path)) << name << " " << part.name;
    }
    host::files::removeSearchPath(checkout::res());
    host::files::removeSearchPath(checkout::art());
}

}  // namespace animation_test
