/*
 * Checks that loading the tables reports faulty rows and skips files that haven't changed. The
 * fixture puts a folder of its own in front of the search path, so a table written there replaces
 * the game's. Each test writes files, calls load() and then looks at g_data or at the log.
 */
#include <gtest/gtest.h>

#include "data/tables.h"
#include "host/files.h"

namespace loader_test {

// Table files of the test, which are found before all others.
class Loader : public testing::Test {
protected:
    Loader() { host::files::prependSearchPath(folder_); }
    ~Loader() override {
        // The path goes first, so that the reload at the end finds the ordinary files again and
        // later tests don't see rows of this one.
        host::files::removeSearchPath(folder_);
        std::filesystem::remove_all(folder_);
        data::loadTables();
    }

    void write(const std::string& table, std::string_view content) {
        std::filesystem::create_directories(folder_ / "data");
        const auto path = folder_ / "data" / (table + ".json");
        ASSERT_TRUE(host::files::writeWhole(path, content));
        // A change within the same second must be noticed too.
        std::filesystem::last_write_time(
            path, std::filesystem::file_time_type::clock::now() + std::chrono::hours(++written_));
    }

    // Returns the ids of the rows after loading, and the logged messages.
    std::string load() {
        testing::internal::CaptureStderr();
        data::loadTables();
        return testing::internal::GetCapturedStderr();
    }

private:
    // The process id keeps test processes that run at the same time out of each other's folder.
    host::files::Path folder_ = std::filesystem::path(testing::TempDir()) / ("tables" + std::to_string(getpid()));
    int written_ = 0;
};

TEST_F(Loader, NamesEachFaultWithFileAndRow) {
    write("Sprite",
          R"([{"id":3,"path":"c.png"},{"path":"none.png"},{"id":1,"path":[1]},{"id":3,"path":"d.png","size":2}])");
    write("Sounds", R"([{"id":1,)");
    const std::string log = load();
    for (const char* fault : {"Sprite.json, row 2: no id", "Sprite.json, row 3: wrong value in 'path'",
                              "Sprite.json, row 4: the id 3 stands in row 1 already",
                              "Sprite.json, row 4: unknown field 'size'", "Sounds.json: "})
        EXPECT_NE(log.find(fault), std::string::npos) << fault << " is not in\n" << log;
    ASSERT_EQ(g_data->sprite.size(), 2u);
    // Of two rows with the same id the later one wins, even though its unknown field is reported.
    EXPECT_EQ(g_data->sprite.find(3)->path, "d.png");
    EXPECT_EQ(g_data->sprite.find(2), nullptr);
    EXPECT_TRUE(g_data->sounds.empty());
}

TEST_F(Loader, ReadsAgainOnlyWhenAFileChanged) {
    write("Sprite", R"([{"id":1,"path":"a.png"}])");
    load();
    const auto* row = g_data->sprite.find(1);
    load();
    // The same address shows that the rows were left in place. After the next load the old pointer
    // may dangle, so the row is looked up afresh.
    EXPECT_EQ(g_data->sprite.find(1), row);
    write("Sprite", R"([{"id":1,"path":"b.png"}])");
    load();
    EXPECT_EQ(g_data->sprite.find(1)->path, "b.png");
}

}  // namespace loader_test
