#pragma once
#include <functional>
#include <optional>
#include <span>

#include "data/values.h"
#include "kit/BaseLayer.h"

// One place in the bag.
struct BagEntry {
    data::DropTriple thing;
    bool counted = true;  // its number is shown
    bool isNew = false;
    std::optional<int> stars{};
    long long record = 0;  // of a treasure, which is one of its kind
};

// A row of the bag.
class BagItemView : public BaseWidget {
public:
    static constexpr int places = 7;
    using Tapped = std::function<void(const BagEntry&)>;

    explicit BagItemView(Tapped tapped);
    void show(std::span<const BagEntry> entries);  // at most as many as there are places

private:
    void fill(Node& cell, const BagEntry& entry);
    std::vector<BagEntry> shown_;
};
