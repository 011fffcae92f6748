#pragma once

// Where more power can come from.
namespace PowerView {
void open();
}
