#pragma once
#include <functional>

#include "kit/ui.h"

// What the next level of something asks for, and how to come by it: lists of such rows in the windows of buildings and
// of research.
namespace conditionRow {

struct Condition {
    int icon;
    std::string text;
    bool met;
    const char* way = nullptr;  // the text key of the button that leads to it; without one there is none
    std::function<void()> go{};
};
NodePtr wide(const Condition& condition);
NodePtr narrow(const Condition& condition);  // two of them fit into a line
NodePtr title(const std::string& text);

std::shared_ptr<Panel> column();                   // what such rows are added to; arrange() it when all are there
NodePtr pairs(const std::vector<NodePtr>& cells);  // side by side, two in a line

}  // namespace conditionRow
