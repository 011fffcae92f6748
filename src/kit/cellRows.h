#pragma once
#include "kit/ui.h"

// Puts a cell into the last row of a list, or into a new row when that is full.
void addToRows(ListView& list, const NodePtr& cell, int columns);

// Refills a list with `count` cells in rows of `columns`, one row in each frame. When a cell isn't made, no gap
// remains.
void fillGrid(ListView& list, int count, int columns, std::function<NodePtr(int index)> makeCell,
              std::function<void()> done = {});

// Refills a list and keeps its scroll position, so that after a claim the player still looks at the same row.
void refill(ListView& list, const std::function<void()>& appendRows);
