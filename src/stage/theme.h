#pragma once
#include <string_view>

#include "stage/canvas.h"
#include "stage/text.h"

namespace pugi {
class xml_node;
}
namespace stage {
class XmlFile;
}

// The look of the interface: colours, boxes, text styles, and a set of attributes for every kind of control, all read
// from theme.xml. A missing colour, box or text style is logged once and replaced by something plain.
namespace stage::theme {

Color color(std::string_view text);  // "bronze", "#b98b4a" or "#b98b4a80"; "bronze/50" is half transparent
const Box& box(std::string_view name);
const TextStyle& text(std::string_view name);

// Returns the attributes of <button name="primary">, or an empty node. `extends` names the style on which it is based.
pugi::xml_node style(std::string_view kind, std::string_view name);
// Length of a chain of styles that extend each other, because some may form a circle.
inline constexpr int longestChain = 16;
const XmlFile* file();

// Makes the file be read again at its next use.
void forget();

}  // namespace stage::theme
