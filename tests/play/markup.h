#pragma once
#include <algorithm>
#include <string>

#include "kit/ui.h"
#include "stage/director.h"

// Whether a visible text with colours contains this text. `Person::sees` reads plain labels.
inline bool seesRich(std::string_view letters, const Node& below = *stage::director().scene()) {
    if (!below.visible()) return false;
    std::string text;
    if (const auto* rich = dynamic_cast<const RichText*>(&below))
        for (const stage::RichPart& part : rich->parts()) text += part.text;
    return text.find(letters) != std::string::npos ||
           std::ranges::any_of(below.children(), [&](const NodePtr& child) { return seesRich(letters, *child); });
}
