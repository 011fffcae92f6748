/*
 * Checks how values are put into texts and how texts are found for a language. The first two tests
 * call fill directly; the third writes language files into a folder of its own, loads them with
 * init and asks g_tr, so it must restore the search path and the language at the end.
 */
#include "core/localization.h"

#include <gtest/gtest.h>

#include "host/files.h"
#include "programs/checkout.h"

namespace localization_test {

using localization::fill;

TEST(Fill, PutsValuesInTheirPlaces) {
    EXPECT_EQ(fill("%{name}升至%{ level }级", {{"level", 5}, {"name", "王宫"}}), "王宫升至5级");
    EXPECT_EQ(fill("%{rate}, %{none}", {{"rate", 12.5}}), "12.5, nil");
    EXPECT_EQ(fill("%{whole}", {{"whole", 300.0}}), "300");
    EXPECT_EQ(fill("%<part>.d of %<all>.f, %<name>.s", {{"part", 7.9}, {"all", 8}, {"name", "x"}}), "7 of 8.000000, x");
    // 2.25 lies exactly between two results, and printf's rounding to the even digit gives 2.2.
    EXPECT_EQ(fill("%02d:%02d %s %.1f", {5, 7, "晨", 2.25}), "05:07 晨 2.2");
    // A doubled percent sign shields the placeholder behind it and is written as one.
    EXPECT_EQ(fill("%%{name} %%<name>.d 5%%", {{"name", 1}}), "%{name} %<name>.d 5%");
}

TEST(Fill, LeavesWhatPlayersWroteAsItStands) {
    // Inserted values aren't searched for placeholders again, or a player's name could use up
    // "second".
    EXPECT_EQ(fill("%{name} %s", {{"name", "%s%n%{name}%5"}, "second"}), "%s%n%{name}%5 second");
    EXPECT_EQ(fill("%s", {"100%% %d"}), "100%% %d");
    // A named value has its doubled percent sign halved, while the same sign passed through %s
    // above stays double.
    EXPECT_EQ(fill("+%{rate}", {{"rate", "50%%"}}), "+50%");
    // Placeholders without a value, with an unknown letter or without an end stay as they are.
    EXPECT_EQ(fill("100% %d %z % %{open", {}), "100% %d %z % %{open");
    EXPECT_EQ(fill("%d", {"many"}), "many");
}

TEST(Texts, ComeFromTheRegionsLanguage) {
    const auto folder = std::filesystem::path(testing::TempDir()) / ("texts" + std::to_string(getpid()));
    const auto write = [&](const std::string& name, std::string_view text) {
        std::filesystem::create_directories((folder / name).parent_path());
        ASSERT_TRUE(host::files::writeWhole(folder / name, text));
    };
    write("text/zhcn/a_test.json", R"({"test_level":"%{n}级","test_twice":"一"})");
    write("text/zhcn/b_test.json", R"({"test_twice":"二"})");
    write("text/zhtw/a_test.json", R"({"test_level":"%{n}級"})");
    write("data/zhcn.json", R"([{"id":99910001,"desc":"王宫"}])");
    host::files::appendSearchPath(checkout::res());  // has the build's own region, which is read only once
    // Placed in front, so that the test's files are found before those of the checkout.
    host::files::prependSearchPath(folder);

    // Capturing starts before init, because the clash over test_twice is reported while the files
    // load. The text of a_test.json stays.
    testing::internal::CaptureStderr();
    localization::init("zhcn");
    EXPECT_EQ(g_tr("test_level", {{"n", 3}}), "3级");
    EXPECT_EQ(g_tr(99910001), "王宫");
    EXPECT_EQ(g_tr(std::string("99910001")), "王宫");
    EXPECT_EQ(g_tr("test_twice"), "一");
    EXPECT_EQ(g_tr_original("test_level"), "%{n}级");
    EXPECT_EQ(g_tr_original("test_none"), std::nullopt);
    // An unknown key comes back as its own text with the percent sign turned into a space.
    EXPECT_EQ(g_tr("test_%{none}"), "test_ {none}");
    const std::string log = testing::internal::GetCapturedStderr();
    EXPECT_NE(log.find("conflicted key name:test_twice"), std::string::npos);
    EXPECT_NE(log.find("Can not found word for key:test_%{none}"), std::string::npos);

    // There is no folder for zhhk here; the language falls back to zhtw.
    localization::init("zhhk");
    EXPECT_EQ(localization::language(), "zhtw");
    EXPECT_EQ(g_tr("test_level", {{"n", 3}}), "3級");

    host::files::removeSearchPath(folder);
    std::filesystem::remove_all(folder);
    // Loads the usual texts again for later tests in this process, after the test's folder has
    // left the search path.
    localization::init();
}

}  // namespace localization_test
