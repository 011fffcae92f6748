#pragma once
#include <array>
#include <optional>
#include <string>
#include <vector>

// Small records that many tables share. In a table file each is a list that is read by position: [type, id, num].
namespace data {

using Ints = std::vector<int>;

// One thing of a drop, a price or a gift. `type` says to which table `id` belongs.
struct DropTriple {
    int type{}, id{}, num{};
    bool operator==(const DropTriple&) const = default;
};

// A kind with its amount: an output, a condition or a resource.
struct Pair {
    int type{}, value{};
    bool operator==(const Pair&) const = default;
};

}  // namespace data
