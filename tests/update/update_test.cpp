/*
 * Runs the updater against a Site and checks which files the game would read afterwards, which
 * requests were made and which questions the player saw. A test publishes a version, calls start()
 * to run a fresh updater for some seconds, and then compares content() or taps a button and waits
 * on. start(0) followed by tiny waits stops the updater in mid-course, where a test can change its
 * folders or what the server offers. The last two tests call the unpacking and address functions
 * without running an updater.
 */
#include <fstream>

#include "app/launch.h"
#include "core/localization.h"
#include "data/buildings.h"
#include "data/land.h"
#include "data/tables.h"
#include "host/download.h"
#include "host/lock.h"
#include "host/package.h"
#include "host/zip.h"
#include "stage/layout.h"
#include "stage/picture.h"
#include "stage/sound.h"
#include "tests/update/site.h"
#include "update/Lang.h"
#include "update/manifest.h"

namespace update_test {

namespace fs = std::filesystem;
using namespace update;

const Files installed = {{"res/t/a.txt", "a0"}, {"res/t/b.txt", "b0"}};
// Against the package, a.txt changes, b.txt doesn't, c is new and p.zip is an archive, which the
// game sees unpacked as p/x.
const Files first = {{"res/t/a.txt", "a1"}, {"res/t/b.txt", "b0"}, {"res/t/c", "c1"}, {"res/t/p.zip/p/x", "x1"}};
const Files firstRead = {{"res/t/a.txt", "a1"}, {"res/t/b.txt", "b0"}, {"res/t/c", "c1"}, {"res/t/p/x", "x1"}};
// Against `first`, a.txt goes back to the packaged text, the file c becomes a folder, and the
// archive loses x and gains y, so going either way needs removals as well as additions.
const Files second = {{"res/t/a.txt", "a0"}, {"res/t/b.txt", "b2"}, {"res/t/c/d", "d2"}, {"res/t/p.zip/p/y", "y2"}};
const Files secondRead = {{"res/t/a.txt", "a0"}, {"res/t/b.txt", "b2"}, {"res/t/c/d", "d2"}, {"res/t/p/y", "y2"}};

auto addressHolds(std::string part) {
    return [part](const std::string& address) { return address.find(part) != address.npos; };
}

TEST(Update, FetchesWhatDiffersOnceAndFollowsTheServerBack) {
    Site site(installed);
    EXPECT_TRUE(site.start().entered());
    EXPECT_EQ(site.requests.size(), 2u);

    site.publish("2.1.0.1", first);
    EXPECT_EQ(site.start().content(), firstRead);
    EXPECT_EQ(site.asked("res/"), 3);
    EXPECT_EQ(site.start().content(), firstRead);
    EXPECT_EQ(site.requests.size(), 2u);

    site.publish("2.1.0.2", second);
    EXPECT_EQ(site.start().content(), secondRead);
    // The lower number is followed too: what counts is what the server names, not whether it is
    // newer.
    site.publish("2.1.0.1", first);
    EXPECT_EQ(site.start().content(), firstRead);
    site.publish("2.1.0.0", installed);
    EXPECT_EQ(site.start().content(), installed);
}

TEST(Update, ReadsDigestsInAnyCase) {
    Site site(installed);
    site.publish("2.1.0.1", first, [](auto& list) {
        const auto shout = [](auto& record) {
            auto& md5 = record["md5"].template get_ref<std::string&>();
            std::transform(md5.begin(), md5.begin() + 20, md5.begin(), [](unsigned char c) { return std::toupper(c); });
        };
        for (auto& record : list["assets"]) {
            shout(record);
            if (record.contains("childList"))
                for (auto& child : record["childList"]) shout(child);
        }
    });
    EXPECT_EQ(site.start().content(), firstRead);
    EXPECT_EQ(site.asked("res/"), 3) << "what is the same as in the package stays";
    site.publish("2.1.0.2", first);
    EXPECT_EQ(site.start().content(), firstRead);
    EXPECT_EQ(site.asked("res/"), 0);
}

TEST(Update, EveryKindOfContentIsNewAfterwards) {
    const auto version = [](int n, const std::string& sound) {
        const std::string number = std::to_string(n);
        return Files{{"res/text/zhcn/probe.json", R"({"probe":")" + number + "\"}"},
                     {"res/layout/probe.xml", "<layout><panel name='v" + number + "'/></layout>"},
                     {"res/probe.json", R"({"frames":{"probe.frame":[0,0,1,)" + number + "]}}"},
                     {"res/probe.png", host::files::read("screen/loading.png").value_or("")},
                     {"res/worldmap/mapRes/probe.json", "[[" + number + "]]"},
                     {"res/probe.ogg", sound}};
    };
    Site site({});
    const auto expect = [&](int n, const Files& files) {
        site.publish("2.1.0." + std::to_string(n), files);
        if (!site.start().entered()) site.tap("btn_1").wait(2);
        localization::init();
        data::loadTables();
        EXPECT_EQ(g_tr("probe"), std::to_string(n));
        EXPECT_TRUE(stage::loadLayout("probe")->find("v" + std::to_string(n)));
        EXPECT_TRUE(stage::loadSheet("probe"));
        EXPECT_EQ(stage::picture("probe.frame")->size.height, n);
        EXPECT_EQ(data::areaTemplateOf("probe", 0, 0), n);
        // Version 2 brings a text that is no sound, so playing must fail; a success here would
        // come from the old sound still being held.
        EXPECT_EQ(stage::sound::playEffect("probe.ogg") != 0, n == 1);
    };
    expect(1, version(1, host::files::read("sound/coin.ogg").value()));
    Files next = version(2, "no sound");
    auto buildings = nlohmann::json::parse(host::files::read("data/Build.json").value());
    buildings[0]["power"] = 4711;
    next["res/data/Build.json"] = buildings.dump();
    const char* packageOnly[] = {"settings.json", "client_params.json", "shader/box.fsh"};
    for (const std::string name : packageOnly) next["res/" + name] = "from outside";
    expect(2, next);
    EXPECT_EQ(g_data->build.find(buildings[0]["id"].get<int>())->power, 4711);
    for (const char* name : packageOnly) EXPECT_NE(host::files::read(name), "from outside") << name;
}

TEST(Update, AsksAbove300KBAndResumesWithoutTheList) {
    Site site({});
    // Exactly 300 * 1024 bytes are fetched unasked; one more byte brings the question.
    site.publish("2.1.0.1", {{"res/t/big", std::string(300 * 1024, 'a')}});
    EXPECT_TRUE(site.start().entered());
    site.publish("2.1.0.2", {{"res/t/big", std::string(300 * 1024 + 1, 'a')}});
    EXPECT_TRUE(site.start().sees("300KB"));
    site.tap("btn_2");
    EXPECT_TRUE(site.left());
    // The list fetched before the refusal was kept, so this start only needs the files.
    site.start().tap("btn_1").wait(1);
    EXPECT_TRUE(site.entered());
    EXPECT_EQ(site.asked("project.manifest"), 0);
}

TEST(Update, LeavesOneVersionWholeWhereverItIsKilled) {
    for (int frames = 1; frames < 60; ++frames) {
        SCOPED_TRACE(frames);
        Site site(installed);
        site.publish("2.1.0.1", first);
        site.start().publish("2.1.0.2", second);
        // The half frame taken off keeps rounding out of the count: 3 gives 2.5/60 seconds, in
        // which wait() makes frames at 0, 1/60 and 2/60, so three. The next start() then drops the
        // updater at that point, and each round gets one frame further.
        const bool through = site.start((frames - 0.5) / 60).entered();
        // Odd rounds first start without updates, which shows what the broken-off run left: it
        // must be one of the two versions, not a mixture. Even rounds go straight on.
        if (frames % 2) {
            site.configure("updateEnabled", "no");
            const Files read = site.start().content();
            EXPECT_TRUE(site.entered() && (read == firstRead || read == secondRead));
            site.configure("updateEnabled", "true");
        }
        EXPECT_EQ(site.start().content(), secondRead);
        if (through) return;
    }
    FAIL() << "it never came through";
}

TEST(Update, AMoveThatBrokeOffIsFinishedAtTheNextStartOrUndone) {
    for (const char* lost : {"", "a.txt", "b.txt", "p/y"}) {  // by a power cut
        SCOPED_TRACE(lost);
        Site site(installed);
        site.publish("2.1.0.1", first);
        site.start().publish("2.1.0.2", second);
        const fs::path staged = site.cache() / "staging/res/t", moved = site.cache() / "res/t";
        site.start(0);
        while (!fs::exists(staged / "c/d") && !site.entered()) site.wait(0.01);
        site.updater.reset();
        // Sets up a move broken off halfway: p and a.txt are put in place below, b.txt and c/d are
        // still staged, and the file c is listed as gone because the folder c must take its name.
        host::files::writeWhole(site.cache() / "move.list", R"({"gone": ["res/t/c"],
            "changed": ["res/t/a.txt", "res/t/b.txt", "res/t/c/d", "res/t/p.zip"]})");
        fs::remove_all(moved / "p");
        fs::create_directory(moved / "p");
        host::files::writeWhole(moved / "p/y", "y2");
        fs::rename(staged / "a.txt", moved / "a.txt");
        // This file is now missing from staging and wrong in its place, so the move can't be
        // completed from there.
        if (*lost) {
            fs::remove(staged / lost);
            host::files::writeWhole(moved / lost, "old");
        }

        site.configure("updateEnabled", "no");
        // Without the server a move that has all its files is finished; one that lacks a file
        // falls back to the package.
        EXPECT_EQ(site.start().content(), *lost ? installed : secondRead);
        site.configure("updateEnabled", "true");
        EXPECT_EQ(site.start().content(), secondRead);
    }
}

TEST(Update, FetchesFilesAgainThatAreLostBeforeTheMove) {
    for (const char* taken : {"b.txt", "c/d"}) {
        Site site(installed);
        site.publish("2.1.0.1", first);
        site.start().publish("2.1.0.2", second);
        const fs::path staged = site.cache() / "staging/res/t" / taken;
        site.start(0);
        while (!fs::exists(staged) && !site.entered()) site.wait(0.01);
        // The loop stops at the first frame that has the file staged, so its removal falls between
        // fetching and moving.
        fs::remove(staged);
        EXPECT_EQ(site.wait(1).content(), secondRead) << taken;
    }
}

TEST(Update, AMoveThatFailsIsTriedAgain) {
    Site site(installed);
    site.publish("2.1.0.1", first);
    site.start(0);
    while (!fs::exists(site.cache() / "staging/res/t/c") && !site.entered()) site.wait(0.01);
    std::ofstream(site.cache() / "res") << "in the folder's way";
    EXPECT_TRUE(site.wait(1).sees(lang().fileRenameFail));
    fs::remove(site.cache() / "res");
    site.tap("btn_1").wait(1);
    EXPECT_EQ(site.content(), firstRead);
}

TEST(Update, ANewFolderComesInWithoutWhatWasLeftLyingInIt) {
    Site site(installed);
    site.publish("2.1.0.1", {{"res/clean/a", "a"}, {"res/clean/b", "b"}, {"res/littered/a", "a"}});
    site.start(0);
    while (!fs::exists(site.cache() / "staging/res/littered") && !site.entered()) site.wait(0.01);
    // Moving the staged folder in one piece would bring this unlisted file along.
    std::ofstream(site.cache() / "staging/res/littered/half") << "of a fi";
    EXPECT_TRUE(site.wait(1).entered());
    for (const char* name : {"clean/a", "clean/b", "littered/a"}) EXPECT_TRUE(host::files::exists(name)) << name;
    EXPECT_FALSE(host::files::exists("littered/half"));
}

TEST(Update, RetriesThriceThenAsksAndTurnsToTheSecondHost) {
    for (const UpdateRules& rules : {currentRules, olderRules}) {
        Site site(installed, rules);
        site.publish("2.1.0.1", first);
        site.fails = addressHolds("first/res/t/a");
        EXPECT_TRUE(site.start().sees(lang().networkError));
        EXPECT_EQ(site.asked("res/t/a"), 4);
        // Under rules with unpacksEveryBatch the archive is unpacked although another file has
        // failed; content() stays the package's either way.
        EXPECT_EQ(fs::exists(site.cache() / "staging/res/t/p/x"), rules.unpacksEveryBatch);
        EXPECT_EQ(site.content(), installed);
        // `fails` matches only the first host, so success here shows the change of host; what was
        // fetched before isn't asked for again.
        site.tap("btn_1").wait(1);
        EXPECT_EQ(site.content(), firstRead);
        EXPECT_EQ(site.asked("res/t/c"), 1);
    }
}

TEST(Update, DoesNotWaitForAHostThatDrips) {
    Site site(installed);
    site.publish("2.1.0.1", first);
    site.drips = addressHolds("first/res/");
    EXPECT_TRUE(site.start(13).entered()) << "the second host takes over unasked";
    EXPECT_EQ(site.content(), firstRead);
    site.publish("2.1.0.2", second);
    // These parts name no host, so either host drips and the question has to come within the
    // seconds given.
    for (const auto& [part, seconds] : {std::pair{"project.manifest.zip", 12}, {"/res/", 23}}) {
        site.drips = addressHolds(part);
        EXPECT_TRUE(site.start(seconds).sees(lang().networkError)) << part;
    }
}

TEST(Update, RefusesFilesThatAreNotAsListed) {
    for (const UpdateRules& rules : {currentRules, olderRules})
        for (const char* spoilt : {"a2", "a", "a1 and more"}) {
            Site site(installed, rules);
            site.publish("2.1.0.1", first);
            site.served("res/t/a") = spoilt;
            EXPECT_TRUE(site.start().sees(lang().fileSizeWrong));
            EXPECT_EQ(site.content(), installed);
            site.served("res/t/a") = "a1";
            site.tap("btn_1").wait(1);
            EXPECT_EQ(site.content(), firstRead);
        }
    Site site(installed);
    // The archive itself is as listed and only the digest of its entry is wrong, so this shows up
    // after unpacking. The list stays wrong, hence the second fetch fails too.
    site.publish("2.1.0.1", first,
                 [](auto& list) { list["assets"]["res/t/p.zip"]["childList"]["p/x"]["md5"] = std::string(32, '0'); });
    EXPECT_TRUE(site.start().sees(lang().decompressFail));
    site.tap("btn_1").wait(1);
    EXPECT_EQ(site.asked("res/t/p"), 2);
    EXPECT_EQ(site.content(), installed);
}

TEST(Update, KeepsUpWithAServerThatMovesOn) {
    Site site(installed);
    site.publish("2.1.0.1", first);
    site.start(0);
    while (site.asked("version.manifest") == 0) site.wait(0.01);
    site.publish("2.1.0.2", {{"res/t/a.txt", "a2"}});
    EXPECT_EQ(site.wait(2).content().at("res/t/a.txt"), "a2");

    site.publish("2.1.0.3", first);
    site.fails = addressHolds("res/t/a");
    site.start().publish("2.1.0.4", second);
    site.fails = {};
    EXPECT_EQ(site.start().content(), secondRead);

    site.publish("2.1.0.5", first);
    site.fails = addressHolds("res/t/a");
    site.start().publish("2.1.0.6", installed);  // the files of 2.1.0.5 are gone
    site.fails = {};
    // Trying again can't help with files that now give 404; the updater has to look at the version
    // anew.
    site.tap("btn_1").wait(1);
    EXPECT_EQ(site.content(), installed);
}

TEST(Update, ACacheThatNoLongerAddsUpToItsListIsFetchedAgain) {
    Site site(installed);
    site.publish("2.1.0.2", first);
    site.start();
    for (const char* lost : {"a.txt", "p/x"}) {
        fs::remove(site.cache() / "res/t" / lost);
        EXPECT_EQ(site.start().content(), firstRead) << lost;
    }
    for (const char* cut : {"a.txt", "p/x"}) {
        // The file is still there, so its size must be looked at, for an unpacked one too.
        fs::resize_file(site.cache() / "res/t" / cut, 0);
        EXPECT_EQ(site.start().content(), firstRead) << cut;
    }

    // Another package is installed, of a version between the two. The update has one of its files as it was before.
    auto list = nlohmann::json::parse(host::files::readPackaged("project.manifest").value());
    list["version"] = "2.1.0.1";
    // The update had left b.txt to the package, which held "b0". The new package has "b1", so
    // b.txt must now be fetched.
    list["assets"]["res/t/b.txt"]["md5"] = std::string(32, '1');
    std::ofstream(site.folder / "res/project.manifest") << list;
    std::ofstream(site.folder / "res/t/b.txt") << "b1";
    EXPECT_EQ(site.start().content(), firstRead);

    // The next version has the same archive, so that it isn't fetched again.
    site.publish("2.1.0.3", {{"res/t/c", "c3"}, {"res/t/p.zip/p/x", "x1"}});
    site.start();
    // p/x was unpacked under the version before, so what is known of its size must have been
    // carried over for the cut to be seen.
    fs::resize_file(site.cache() / "res/t/p/x", 0);
    EXPECT_EQ(site.start().content().at("res/t/p/x"), "x1");
}

TEST(Update, AListOfAnotherVersionThanAnnouncedDoesNotReloadForEver) {
    Site site({});
    site.publish("2.1.0.2", {{std::string(ownFile), "<layout/>"}}, [](auto& list) { list["version"] = "2.1.0.1"; });
    EXPECT_TRUE(site.start().entered());
}

TEST(Update, ANewMajorVersionNeedsANewPackageUnlessTheServerWaivesIt) {
    for (const UpdateRules& rules : {currentRules, olderRules}) {
        Site site(installed, rules);
        site.publish("2.1.0.1", first);
        site.start().publish("2.2.0.2", second);
        EXPECT_TRUE(site.start().sees(lang().newMajorVesion));
        EXPECT_FALSE(site.shows("btn_2"));
        site.tap("btn_1");
        EXPECT_TRUE(site.left());
        // start() took the updated files out of use and a game that was left doesn't bring them
        // back, so the package is read.
        EXPECT_EQ(site.content(), installed);
        site.configure("skipCmpBigVer", "true");
        EXPECT_EQ(site.start().content(), rules.maySkipMajor ? secondRead : installed);
    }
}

TEST(Update, FetchesItsOwnLayoutFirstAndAsksEvenWithABrokenOne) {
    Site site({});
    std::string layout = host::files::read("layout/resource_update.xml").value();
    layout.insert(layout.find("</layout>"), "<panel name='new_look'/>");
    const auto withOk = [&](const std::string& attribute) {
        return std::string(layout).replace(layout.find("<button name=\"btn_1\""), 7, "<button " + attribute);
    };
    int number = 0;
    // After the good layout come ones with no button or with an OK button that can't be pressed,
    // seen or hit; the question must be answerable with all of them.
    for (const std::string& own : {layout, std::string("<layout/>"), std::string("<layout><slot/></layout>"),
                                   withOk("enabled='no'"), withOk("visible='no'"), withOk("w='0' h='0'")}) {
        // The fill letter changes with the number, so that `big` has to be fetched, and asked
        // about, in each round.
        site.publish("2.1.0." + std::to_string(++number),
                     {{std::string(ownFile), own}, {"res/big", std::string(400 * 1024, 'a' + number)}});
        EXPECT_TRUE(site.start().sees("400KB"));
        EXPECT_TRUE(site.shows("new_look") || own != layout);
        site.tap("btn_1").wait(1);
        EXPECT_TRUE(site.entered());
    }
}

TEST(Update, AFaultyThemeIsMendedByTheNextOne) {
    // An empty file, one cut off in a tag, and one whose entries refer to themselves: title
    // extends title, and w and h each take the other's value.
    for (const char* faulty : {"", "<theme><box", R"(<theme><text name="title" extends="title"/>
                                                            <panel name="default" w="$h" h="$w"/></theme>)"}) {
        SCOPED_TRACE(faulty);
        Site site({});
        const std::string theme = host::files::read("theme.xml").value();
        site.publish("2.1.0.1", {{"res/theme.xml", faulty}});
        EXPECT_TRUE(site.start().entered());
        stage::loadLayout("resource_update");
        // `big` is above 300KB, so the question has to be shown while the faulty theme is still
        // the installed one.
        site.publish("2.1.0.2", {{"res/theme.xml", theme}, {"res/big", std::string(400 * 1024, 'a')}});
        site.start().tap("btn_1").wait(1);
        EXPECT_TRUE(site.entered());
    }
}

TEST(Update, AsksNoMoreOfADeviceThanTheGameNeeds) {
    Site site(installed);
    // One excess each: 20,000 more entries, a file of 513 MiB, 100,000 bytes for the updater's own
    // layout, and arrays nested 100 deep. Any one has the list refused as a whole, before a single
    // file is asked for.
    const std::function<void(nlohmann::json&)> excesses[] = {
        [](auto& list) {
            for (int i = 0; i < 20'000; ++i) list["assets"]["res/" + std::to_string(i)] = list["assets"]["res/t/c"];
        },
        [](auto& list) { list["assets"]["res/t/c"]["fileSize"] = 513 << 20; },
        [](auto& list) {
            list["assets"][std::string(ownFile)] = list["assets"]["res/t/c"];
            list["assets"][std::string(ownFile)]["fileSize"] = 100'000;
        },
        [](auto& list) {
            for (int i = 0; i < 100; ++i) list["nested"] = nlohmann::json::array({list["nested"]});
        }};
    for (const auto& excess : excesses) {
        SCOPED_TRACE(&excess - excesses);
        site.publish("2.1.0.1", first, excess);
        EXPECT_TRUE(site.start().sees(lang().networkError));
        EXPECT_EQ(site.asked("res/"), 0);
    }
    // The player is asked before an archive that unpacks to many times its size.
    site.publish("2.1.0.1", {{"res/t/p.zip/p/x", std::string(8 << 20, 0)}});
    EXPECT_TRUE(site.start().sees("8.0MB"));
    EXPECT_FALSE(fs::exists(site.cache() / "staging/res/t/p"));
    site.tap("btn_1").wait(1);
    EXPECT_FALSE(site.sees("8.0MB")) << "an answered question goes";
    EXPECT_TRUE(site.entered());
}

TEST(Update, TakesTurnsWithOtherClients) {
    using host::FileLock;
    Site site(installed);
    site.publish("2.1.0.1", first);
    const fs::path lock = site.folder / "player/update.lock";
    {
        FileLock other(lock, FileLock::alone);
        EXPECT_TRUE(site.start().sees(lang().updating));
        // The other client goes from updating to playing. This one may then play along with what
        // is there, but not update, so it asks the server for nothing.
        EXPECT_TRUE(other.tryTake(FileLock::shared));
        EXPECT_EQ(site.wait(1).content(), installed) << "which the other one is playing";
        EXPECT_TRUE(site.entered() && site.requests.empty());
    }
    EXPECT_EQ(site.start().content(), firstRead);
    EXPECT_FALSE(FileLock(lock).tryTake(FileLock::alone)) << "nothing may change while somebody plays";
}

TEST(Update, GarbageAndHostilePathsAreRetriedAndNeverObeyed) {
    Site site(installed);
    // Beside paths that climb out, start at the root or hold odd characters, there are archives
    // whose folder would have no name or be ".." ("res/...zip" without ".zip"), a file below the
    // file a.txt, and a second p/x next to the one from p.zip.
    for (const char* path : {"../x", "/tmp/x", "res/../../x", "res//x", "res/a\\b", "res/c:", "res/\n", ".zip",
                             "res/.zip", "res/...zip", "res.zip/..", "res/t/a.txt/below", "res/t/p/x"}) {
        site.publish("2.1.0.1", first, [&](auto& list) { list["assets"][path] = list["assets"]["res/t/c"]; });
        EXPECT_TRUE(site.start().sees(lang().networkError)) << path;
        EXPECT_EQ(site.asked("res/"), 0) << path;
    }
    site.publish("2.1.0.1", first);
    for (const char* file : {"server_cfg.json", "version.manifest", "project.manifest.zip"})
        for (const char* garbage : {"", "<html>", "{}", R"({"updateEnabled":"true","version":"2.1"})"}) {
            const std::string sound = std::exchange(site.web[file], garbage);
            EXPECT_TRUE(site.start().sees(lang().networkError)) << file << garbage;
            site.web[file] = sound;
        }
    std::ofstream(site.folder / "res/project.manifest") << "?";
    EXPECT_TRUE(site.start().sees(lang().noLocalManifest));
}

TEST(Update, WithNowhereToWriteTheOldContentCanBePlayed) {
    Site site(installed);
    const auto expectOldContent = [&] {
        EXPECT_TRUE(site.wait(2).sees(lang().unwritable));
        site.tap("btn_1");
        EXPECT_TRUE(site.entered());
        EXPECT_EQ(site.content(), installed);
    };
    site.publish("2.1.0.1", first);
    site.start(0);
    while (!fs::exists(site.cache() / "project.manifest.tmp")) site.wait(0.01);
    fs::create_directories(site.cache() / "staging/res/t");
    // /dev/full can be opened but fails each write for lack of space, so the staged a.txt behaves
    // as on a full disk.
    fs::create_symlink("/dev/full", site.cache() / "staging/res/t/a.txt");
    expectOldContent();

    fs::remove_all(site.cache());
    std::ofstream(site.cache()) << "in the folder's way";
    site.start(0);
    expectOldContent();
}

TEST(UpdateArchives, StayInTheirFolderAndWithinTheirLimit) {
    Site site({});
    std::uint64_t allowed = 100'000;
    const auto unpacks = [&](const std::string& bytes) {
        std::ofstream(site.folder / "p.zip") << bytes;
        // What is unpacked is taken off `allowed`, which therefore runs down over the whole test.
        // A failure must leave no folder p, not even one from an earlier success.
        const bool done = host::zip::unpack(site.folder / "p.zip", site.folder / "out", "p", allowed).has_value();
        EXPECT_EQ(fs::exists(site.folder / "out/p"), done);
        return done;
    };
    EXPECT_TRUE(unpacks(zipped({{"p/", ""}, {"p/a/b", "fine"}})));
    // The good entry comes first, so a refusal must also undo what was already written. "pp"
    // begins like the folder p but isn't in it.
    for (const char* name : {"p/../../x", "/p/x", "q/x", "pp", "p\\x"})
        EXPECT_FALSE(unpacks(zipped({{"p/!", "fine"}, {name, "x"}}))) << name;
    // This mode makes the entry a symbolic link, with /etc as its target.
    EXPECT_FALSE(unpacks(zipped({{"p/link", "/etc"}}, 0120777)));
    EXPECT_FALSE(unpacks(zipped({{"p/bomb", std::string(200'000, 0)}})));
    EXPECT_FALSE(unpacks(""));
    // 60,000 bytes fit into the limit of 100,000; the next 60,000 don't fit into what is left.
    EXPECT_TRUE(unpacks(zipped({{"p/half", std::string(60'000, 0)}})));
    EXPECT_FALSE(unpacks(zipped({{"p/half", std::string(60'000, 0)}}))) << "all archives share one limit";
    EXPECT_FALSE(fs::exists(site.folder / "x"));
}

TEST(UpdateAddresses, AreSecureAndStampedAtTheirEnd) {
    for (const char* address : {"https://a.org/x", "http://127.0.0.1:80/x", "http://[::1]/", "http://localhost/"})
        EXPECT_TRUE(host::http::isSecure(address)) << address;
    for (const char* address : {"http://a.org/", "http://127.0.0.1@a.org/", "http://127.0.0.1.a.org/", "file:///x", ""})
        EXPECT_FALSE(host::http::isSecure(address)) << address;
    // The stamp goes before the last part's extension; a dot in a folder name doesn't count, and
    // without an extension the stamp goes to the end.
    EXPECT_EQ(getUrl("https://a", addTimeStampForPath("/a.png/b c.png", "_1")), "https://a/a.png/b%20c_1.png");
    EXPECT_EQ(addTimeStampForPath("a.png/b", "_1"), "a.png/b_1");
    EXPECT_EQ(sizeText(1 << 20) + sizeText((1 << 20) + 1), "1024KB1.0MB");
}

}  // namespace update_test
