#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include "programs/checkout.h"

namespace floors_test {

// A file may include its own floor and the floors below; see docs/architecture.md.
const std::map<std::string, int> floors = {{"host", 1}, {"stage", 1}, {"core", 2},  {"data", 2},
                                           {"duel", 2}, {"state", 3}, {"kit", 4},   {"doors", 5},
                                           {"game", 6}, {"app", 7},   {"update", 7}};

// A feature may include its own folder, and of other features only the doors. These few features are built upon another
// one. No feature is in both columns, so there can't be a circle.
const std::set<std::pair<std::string, std::string>> builtUpon = {
    {"contests", "activity"},   // a page of the activity window
    {"wars", "activity"},       // the same
    {"warhall", "mail"},        // a battle report
    {"rankings", "alliance"},   // a window for members
    {"territory", "alliance"},  // the same
    {"wars", "alliance"},       // the same
    {"battle", "world"},        // a map that armies march over
    {"generals", "gods"},       // the lights of generals who grow
    {"retired", "gods"},        // the older shrine
    {"arena", "duel"},          // a duel
};

struct Include {
    std::filesystem::path from;  // relative to src/
    std::filesystem::path what;
};

std::vector<Include> includes() {
    const std::filesystem::path source = std::filesystem::path(checkout::root()) / "src";
    std::vector<Include> found;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(source)) {
        if (!entry.is_regular_file()) continue;
        std::ifstream in(entry.path());
        constexpr std::string_view start = "#include \"";
        for (std::string line; std::getline(in, line);)
            if (line.starts_with(start))
                found.push_back({std::filesystem::relative(entry, source),
                                 line.substr(start.size(), line.find('"', start.size()) - start.size())});
    }
    return found;
}

std::string folder(const std::filesystem::path& path, int depth) { return std::next(path.begin(), depth)->string(); }

TEST(Floors, SeeOnlyTheirOwnAndThoseBelow) {
    const auto all = includes();
    EXPECT_GT(all.size(), 1000u);
    for (const auto& [from, what] : all) {
        const auto seen = floors.find(folder(what, 0));
        EXPECT_TRUE(seen != floors.end() && seen->second <= floors.at(folder(from, 0))) << from << " sees " << what;
    }
}

TEST(Floors, AFeatureSeesOthersThroughTheirDoors) {
    for (const auto& [from, what] : includes()) {
        if (folder(from, 0) != "game" || folder(what, 0) != "game") continue;
        const std::string own = folder(from, 1), other = folder(what, 1);
        EXPECT_TRUE(own == other || builtUpon.contains({own, other})) << from << " sees " << what;
    }
    for (const auto& [upper, lower] : builtUpon)
        for (const auto& [other, ground] : builtUpon) EXPECT_NE(lower, other) << upper << " is built upon " << lower;
}

}  // namespace floors_test
