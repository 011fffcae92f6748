#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include "programs/checkout.h"

namespace {

// Who may include whom: only the own floor and those below. See docs/architecture.md.
const std::map<std::string, int> floors = {{"host", 1}, {"stage", 1}, {"core", 2}, {"data", 2},  {"state", 3},
                                           {"kit", 4},  {"game", 5},  {"app", 6},  {"update", 6}};

TEST(Floors, SeeOnlyTheirOwnAndThoseBelow) {
    const std::filesystem::path source = std::filesystem::path(checkout::root()) / "src";
    int files = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(source)) {
        if (!entry.is_regular_file()) continue;
        const auto name = std::filesystem::relative(entry, source);
        const int own = floors.at(name.begin()->string());
        std::ifstream in(entry.path());
        constexpr std::string_view start = "#include \"";
        for (std::string line; std::getline(in, line);) {
            if (!line.starts_with(start)) continue;
            const std::string folder = line.substr(start.size(), line.find('/') - start.size());
            const auto seen = floors.find(folder);
            EXPECT_TRUE(seen != floors.end() && seen->second <= own) << name << ": " << line;
        }
        ++files;
    }
    EXPECT_GT(files, 100);
}

}  // namespace
