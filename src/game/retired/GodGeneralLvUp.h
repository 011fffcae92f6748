#pragma once
#include <functional>

namespace data {
struct General;
}

// The window that feeds a chosen number of experience items to an owned god.
namespace GodGeneralLvUp {
void open(const data::General& god, std::function<void(bool changed)> closed);
}
