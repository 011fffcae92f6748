#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "stage/node.h"

// Screens as XML trees of named controls. A layout says what there is, the theme says how it looks. docs/layouts.md
// lists the elements and their attributes.
namespace stage {

// Returns a new tree of layout/NAME.xml. The file is built once, then copied. For a broken or missing file the log says
// why, and the tree is a plain placeholder.
NodePtr loadLayout(std::string_view name);

// Builds a tree from XML text. `name` appears in the log.
NodePtr buildLayout(const std::string& xml, const std::string& name = "layout");

// Looks up a text key ("@barracks" in a layout).
void setTextLookup(std::function<std::string(std::string_view key)> lookup);

// Makes layouts and theme be read again at their next use, after an update of the files or a change of the language.
void forgetLayouts();

}  // namespace stage
