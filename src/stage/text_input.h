#pragma once
#include <string>

#include "host/signal.h"
#include "stage/geometry.h"

// The system's own text input, Chinese included. Whoever edits starts it, listens, and stops it.
namespace stage::textInput {

enum class Key { backspace, remove, enter, left, right, up, down, home, end, tab };

// `place`, on the design surface, is what the system's keyboard and its list of candidates keep free.
void start(const Rect& place);
void stop();
bool active();

host::Signal<const std::string&>& typed();           // finished text, to be put in at the cursor
host::Signal<const std::string&, int>& composing();  // unfinished text and the cursor in it; "" when it is over
host::Signal<Key>& keys();

}  // namespace stage::textInput
