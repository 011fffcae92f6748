#pragma once
#include <array>
#include <optional>
#include <string>
#include <vector>

// The small shapes that many tables share. In a table file each is a list, read by position: [type, id, num].
namespace data {

using Ints = std::vector<int>;

// What a drop, a price or a gift hands over: `type` says which table `id` belongs to.
struct DropTriple {
    int type{}, id{}, num{};
    bool operator==(const DropTriple&) const = default;
};

// A kind with its amount: an output, a condition, a resource.
struct Pair {
    int type{}, value{};
    bool operator==(const Pair&) const = default;
};

}  // namespace data
