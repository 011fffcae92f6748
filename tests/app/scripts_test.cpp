/*
 * Runs the project's shell and Python tools for real on a temporary copy and judges them by exit
 * status, by the files they leave and by what they print. The fixture copies the tools, write adds
 * the inputs of a test, and run executes a piece of bash beside them, whose output read can fetch
 * from `said`.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "host/files.h"
#include "programs/checkout.h"

namespace scripts_test {

namespace fs = std::filesystem;

// The scripts that build and start the game, in a project of the test's own.
class Scripts : public testing::Test {
protected:
    Scripts() {
        fs::create_directories(folder);
        fs::copy(checkout::root() + "/tools", folder / "tools");
    }
    ~Scripts() override { fs::remove_all(folder); }

    void write(const fs::path& name, std::string_view content) const {
        fs::create_directories((folder / name).parent_path());
        std::ofstream(folder / name) << content;
    }
    std::string read(const char* name) const { return host::files::readFile(folder / name).value_or("(none)"); }
    // Runs commands of bash in the project, and returns whether the last one succeeded. What they say is in `said`.
    bool run(const std::string& commands) const {
        // The redirection comes first, so that it covers the output of the commands after it. Each
        // run overwrites `said`.
        write("run", "exec >said 2>&1\n" + commands);
        return std::system(("cd '" + folder.string() + "' && bash run").c_str()) == 0;
    }

    // The process id keeps tests apart that run in several processes at the same time.
    const fs::path folder = fs::path(testing::TempDir()) / ("scripts" + std::to_string(getpid()));
};

TEST_F(Scripts, DrawAgainAfterTheDiskWasFull) {
    const std::string draw = "python3 tools/draw.py art drawn drawn.json";
    const std::string list = "python3 tools/manifest.py package drawn/project.manifest drawn res --memory digests.json";
    for (const char* style : {"art/general/heads.css", "art/trap/heads.css"}) write(style, "");
    write("art/dot.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='2' height='2'/>");
    write("res/settings.json", R"({"packageVersion": "1.0", "updateHost": ""})");
    ASSERT_TRUE(run(draw + " && " + list)) << read("said");

    const std::string before = read("drawn.json");
    // The wider picture forces a new drawing, which can't be written. The memory must stay as it
    // was, or a later run would take the picture for drawn.
    write("art/dot.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='3' height='3'/>");
    EXPECT_FALSE(run("ulimit -f 0 && " + draw)) << "no file can be written";
    EXPECT_EQ(read("drawn.json"), before);

    // Empty memories, as a full disk can leave them, must count as no memory and not stop the
    // tools.
    for (const char* memory : {"drawn.json", "digests.json"}) write(memory, "");
    EXPECT_TRUE(run(draw + " && " + list)) << read("said");
}

TEST_F(Scripts, BuildOneAfterTheOther) {
    write("packages.txt", "");
    // This cmake fails if its folder exists already, so it notices another one running at the same
    // time. The wait at the end hands on the status of the build in the background.
    EXPECT_TRUE(run(R"(
        cmake() { mkdir building && sleep 0.1 && rmdir building; }
        source tools/setup.sh
        build play client &
        build play client
        wait $!)"))
        << read("said");
}

TEST_F(Scripts, TellWhatRootHasToInstallWhereSudoIsMissing) {
    write("packages.txt", "mold\nlibold-dev|libnew-dev\n");
    // The short PATH hides sudo, and the functions play a user who isn't root, a system with
    // nothing installed and a package source without libold-dev. So of "libold-dev|libnew-dev" the
    // second name has to be chosen.
    EXPECT_FALSE(run(R"(
        mkdir bin && ln -s $(type -P dirname grep) bin && PATH=$PWD/bin
        id() { echo 1000; }
        dpkg-query() { :; }
        apt-cache() { [ "$2" = libold-dev ] || echo "Candidate: 1"; }
        source tools/setup.sh)"));
    EXPECT_NE(read("said").find("apt-get install --no-install-recommends mold libnew-dev\n"), std::string::npos)
        << read("said");
}

}  // namespace scripts_test
