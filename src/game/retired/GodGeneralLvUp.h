#pragma once
#include <functional>

namespace data {
struct General;
}

// Feeds an owned god a chosen number of experience items.
namespace GodGeneralLvUp {
void open(const data::General& god, std::function<void(bool changed)> closed);
}
