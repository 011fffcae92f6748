#pragma once
#include <string>

#include "host/signal.h"
#include "stage/geometry.h"

// The text input of the system, Chinese included. A text field starts it, listens, and stops it.
namespace stage::textInput {

enum class Key { backspace, remove, enter, left, right, up, down, home, end, tab, all };

// `place` is the area on the design surface that the system's keyboard and its list of candidates keep free.
void start(const Rect& place);
void stop();
bool active();

host::Signal<const std::string&>& typed();  // finished text, to be inserted at the cursor
// Unfinished text and the cursor in it; "" when composing has ended.
host::Signal<const std::string&, int>& composing();
host::Signal<Key>& keys();

}  // namespace stage::textInput
