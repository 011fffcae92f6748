#pragma once
#include <functional>
#include <optional>
#include <span>

#include "data/values.h"
#include "kit/BaseLayer.h"

// The contents of one cell of the bag.
struct BagEntry {
    data::DropTriple thing;
    bool counted = true;  // whether the cell shows a number
    bool isNew = false;
    std::optional<int> stars{};
    long long record = 0;  // server id of a treasure, 0 for other things
};

// One row of cells in the bag.
class BagItemView : public BaseWidget {
public:
    static constexpr int places = 7;
    using Tapped = std::function<void(const BagEntry&)>;

    explicit BagItemView(Tapped tapped);
    void show(std::span<const BagEntry> entries);  // at most `places` entries

private:
    void fill(Node& cell, const BagEntry& entry);
    std::vector<BagEntry> shown_;
};
