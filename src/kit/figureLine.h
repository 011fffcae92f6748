#pragma once
#include <string>

#include "kit/ui.h"

// Fills a line that has the labels "value" and, at its right end, "more": what is added to the value. Without any the
// value itself stands there, as in lines that have no "more".
void showFigure(Node& line, const std::string& value, const std::string& more);
