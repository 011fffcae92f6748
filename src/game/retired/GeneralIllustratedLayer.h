#pragma once
#include <vector>

namespace data {
struct General;
struct Build;
}  // namespace data

// The codex, a list of generals by country.
namespace GeneralIllustratedLayer {
struct Entry {
    const data::General* general;
    const data::Build* lockInfo = nullptr;  // row of the building level that unlocks the general; null when unlocked
};
void open(std::vector<Entry> generals);
}  // namespace GeneralIllustratedLayer
