#pragma once
#include <array>
#include <optional>
#include <string>
#include <vector>

// Small records that many tables use. In a table file each is a list that is read by position: [type, id, num].
namespace data {

using Ints = std::vector<int>;

// A part of a drop, a price or a gift. `type` tells which table `id` belongs to.
struct DropTriple {
    int type{}, id{}, num{};
    bool operator==(const DropTriple&) const = default;
};

// A kind and an amount: an output, a condition, a resource.
struct Pair {
    int type{}, value{};
    bool operator==(const Pair&) const = default;
};

}  // namespace data
