#pragma once
#include <string>

#include "kit/ui.h"

// Fills a line with the labels "value" and, at its right end, "more" for the addition to the value. Without an addition
// the value stands at the right end, as in lines that have no "more".
void showFigure(Node& line, const std::string& value, const std::string& more);
