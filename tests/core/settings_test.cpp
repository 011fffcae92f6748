/*
 * Checks how SaveCache keeps the player's settings in a file: across restarts, between two
 * instances, after damage, through a kill and without a folder to write to. SaveCache takes no
 * path, so the fixture points the writable folder at a temporary place before a test creates one.
 * Most checks write through one instance and read through a fresh one, which has to load what
 * really reached the file.
 */
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <fstream>

#include "core/saveCache.h"
#include "host/files.h"

namespace settings_test {

namespace files = host::files;

class SavedSettings : public testing::Test {
protected:
    SavedSettings() { files::setWritable(folder); }
    ~SavedSettings() override { std::filesystem::remove_all(folder); }

    // The process id keeps test processes that run side by side out of each other's folder. It has
    // to be declared before file, which is built from it.
    const files::Path folder = files::Path(testing::TempDir()) / ("settings" + std::to_string(getpid()));
    const files::Path file = folder / "game_config.json";
};

TEST_F(SavedSettings, AreThereAtTheNextStart) {
    {
        SaveCache settings;
        EXPECT_EQ(settings.number("sound_music"), 1);
        EXPECT_FALSE(settings.has("target_area_7_qirv"));
        settings.set("sound_music", 0);
        settings.set("target_area_7_qirv", 12);
        // The text holds the mark that ends a saved file as well as quotation marks; neither may
        // cut the value short.
        settings.set("note", "ends in __FILE_SAVED__ \"or\" not");
    }
    const SaveCache settings;
    EXPECT_EQ(settings.number("sound_music"), 0);
    EXPECT_EQ(settings.number("target_area_7_qirv"), 12);
    EXPECT_EQ(settings.text("note"), "ends in __FILE_SAVED__ \"or\" not");
}

// Both instances were loaded before either wrote. If the last write of one stored just what it had
// in memory, the note of the other would be lost.
TEST_F(SavedSettings, OfTwoClientsStandBesideEachOther) {
    SaveCache one, other;
    one.set("sound_music", 0);
    other.set("note", "of the other");
    one.set("power_save", 1);
    const SaveCache later;
    EXPECT_EQ(later.number("sound_music"), 0);
    EXPECT_EQ(later.number("power_save"), 1);
    EXPECT_EQ(later.text("note"), "of the other");
}

TEST_F(SavedSettings, BeginAnewWhereTheFileIsBroken) {
    SaveCache().set("sound_music", 0);
    const std::string whole = *files::readFile(file);
    // With the end mark but wrong inside: a list instead of an object, an object that isn't
    // closed, and nesting deep enough to exhaust a parser that recurses. The last text needs its
    // explicit length because it starts with a zero byte.
    std::vector<std::string> broken = {"", "[1,2]__FILE_SAVED__", "{\"sound_music\":__FILE_SAVED__",
                                       std::string(100'000, '[') + "__FILE_SAVED__", std::string("\0\xff\xfe", 3)};
    // Adds every beginning of a good file, from nothing to all but the last character, as a write
    // that stopped midway would leave it.
    for (std::size_t length = 0; length < whole.size(); ++length) broken.push_back(whole.substr(0, length));
    for (std::size_t i = 0; i < broken.size(); ++i) {
        ASSERT_TRUE(files::writeWhole(file, broken[i]));
        const SaveCache settings;
        // 1 is the default and 0 was saved, so 1 shows that nothing of the broken file was used.
        EXPECT_EQ(settings.number("sound_music"), 1) << broken[i];
    }
    // The names run .broken, .broken2, .broken3 and so on, one for each start, so an earlier copy
    // isn't overwritten.
    for (std::size_t i = 0; i < broken.size(); ++i)  // the broken files are kept
        EXPECT_EQ(files::readFile(file.string() + ".broken" + (i ? std::to_string(i + 1) : "")), broken[i]);
    // A whole file with odd values: a list gives the default, 1e300 gives the caller's fallback of
    // -1, and the text "12" is read as a number.
    ASSERT_TRUE(files::writeWhole(file, R"({"sound_music":[0],"x":1e300,"y":"12"}__FILE_SAVED__)"));
    const SaveCache settings;
    EXPECT_EQ(settings.number("sound_music"), 1);
    EXPECT_EQ(settings.number("x", -1), -1);
    EXPECT_EQ(settings.number("y"), 12);
}

TEST_F(SavedSettings, AreWholeWheneverTheProcessIsKilled) {
    SaveCache().set("sound_music", 0);
    for (int round = 0; round < 12; ++round) {
        const pid_t child = fork();
        // The child saves a large text over and over and never leaves the loop, so it can't run on
        // into the rest of the test.
        if (child == 0)
            for (SaveCache settings;; settings.set("note", std::string(50'000, 'x'))) {
            }
        // The delays go from 0 to 16.5 milliseconds, so that the kill strikes at different points
        // of a save.
        usleep(1500 * round);
        kill(child, SIGKILL);
        // Waits until the child is really gone; otherwise it might still be writing while the file
        // is checked.
        waitpid(child, nullptr, 0);
        EXPECT_EQ(SaveCache().number("sound_music"), 0);
        EXPECT_FALSE(std::filesystem::exists(file.string() + ".broken"));
    }
}

TEST_F(SavedSettings, HoldForTheRunWhereTheyCannotBeWritten) {
    SaveCache settings;
    // The folder goes after loading, so the saves below fail. The values must still hold in
    // memory, and two failed saves bring a single complaint.
    std::filesystem::remove_all(folder);
    int complaints = 0;
    settings.unsaved.on([&] { ++complaints; });
    settings.set("sound_music", 0);
    settings.set("sound_sound", 0);
    EXPECT_EQ(settings.number("sound_music"), 0);
    EXPECT_EQ(complaints, 1);
}

}  // namespace settings_test
