#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "stage/node.h"

// Screens as XML trees of named controls. A layout says what there is, the theme says how it looks; docs/layouts.md
// lists the elements and their attributes.
namespace stage {

// A fresh tree of layout/NAME.xml. It is built once and copied from then on. A broken or missing one is named in the
// log and gives a plain placeholder.
NodePtr loadLayout(std::string_view name);

// A tree from XML text; `name` is what the log calls it.
NodePtr buildLayout(const std::string& xml, const std::string& name = "layout");

// Turns a text key ("@barracks" in a layout) into its text.
void setTextLookup(std::function<std::string(std::string_view key)> lookup);

// Reads layouts and theme anew at their next use: after an update of the files or a change of the language.
void forgetLayouts();

}  // namespace stage
