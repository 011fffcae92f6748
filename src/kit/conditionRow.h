#pragma once
#include <functional>

#include "kit/ui.h"

// The conditions for the next level of something, and the ways to fulfil them. The windows of buildings and of research
// show lists of such rows.
namespace conditionRow {

struct Condition {
    int icon;
    std::string text;
    bool met;
    const char* way = nullptr;  // text key of the button that leads there; null for no button
    std::function<void()> go{};
};
NodePtr wide(const Condition& condition);
NodePtr narrow(const Condition& condition);  // two of them fit into one line
NodePtr title(const std::string& text);

std::shared_ptr<Panel> column();                   // parent of such rows; call arrange() when it is complete
NodePtr pairs(const std::vector<NodePtr>& cells);  // puts cells side by side, two in a line

}  // namespace conditionRow
