#pragma once
#include "kit/ui.h"

// Puts a cell into the last row of a list, or into a new one when that is full.
inline void addToRows(ListView& list, const NodePtr& cell, int columns) {
    const bool full = list.count() == 0 || static_cast<int>(list.rows().back()->children().size()) == columns;
    if (full) {
        auto row = std::make_shared<Node>();
        row->setSize({list.width(), cell->height()});
        list.append(row);
    }
    Node& row = *list.rows().back();
    const double room = list.width() / columns;
    cell->setPosition(static_cast<double>(row.children().size()) * room + (room - cell->width()) / 2, 0);
    row.add(cell);
}
