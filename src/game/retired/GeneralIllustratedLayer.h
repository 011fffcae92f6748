#pragma once
#include <vector>

namespace data {
struct General;
struct Build;
}  // namespace data

// The codex: generals by country.
namespace GeneralIllustratedLayer {
struct Entry {
    const data::General* general;
    const data::Build* lockInfo = nullptr;  // the level of a building that he still waits for
};
void open(std::vector<Entry> generals);
}  // namespace GeneralIllustratedLayer
