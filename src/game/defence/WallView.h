#pragma once

// The city's wall: repairs, fires and what makes it stronger.
namespace WallView {

void open();

}  // namespace WallView
