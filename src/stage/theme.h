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

// How things look: colours, boxes, text styles, and a ready set of attributes for every kind of control. All of it
// comes from theme.xml. A colour, box or text style that isn't there is logged once and reads as something plain.
namespace stage::theme {

Color color(std::string_view text);  // "bronze", "#b98b4a", "#b98b4a80"; "bronze/50" is half transparent
const Box& box(std::string_view name);
const TextStyle& text(std::string_view name);

// The attributes of <button name="primary">, or an empty node. `extends` names the style it rests on.
pugi::xml_node style(std::string_view kind, std::string_view name);
inline constexpr int longestChain = 16;  // of styles that rest on each other; some may lead in a circle
const XmlFile* file();

// Reads the file anew at the next use.
void forget();

}  // namespace stage::theme
