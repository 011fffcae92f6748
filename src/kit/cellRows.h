#pragma once
#include "kit/ui.h"

// Puts a cell into the last row of a list, or into a new one when that is full.
void addToRows(ListView& list, const NodePtr& cell, int columns);

// Fills a list anew with `count` cells in rows of `columns`, one row a frame. A cell that isn't made leaves no gap.
void fillGrid(ListView& list, int count, int columns, std::function<NodePtr(int index)> makeCell,
              std::function<void()> done = {});

// Fills a list anew and leaves it where the player had scrolled it: after a claim he looks at the same row.
void refill(ListView& list, const std::function<void()>& appendRows);
