/*
 * Lays out cells in the rows of a list. The number of a row's children gives the next free column
 * and tells whether the row is full, so nothing but cells may be added to a row.
 */
#include "kit/cellRows.h"

namespace {

NodePtr newRow(const ListView& list, const Node& cell) {
    auto row = std::make_shared<Node>();
    row->setSize({list.width(), cell.height()});
    return row;
}

int cellsIn(const Node& row) { return static_cast<int>(row.children().size()); }

void addTo(Node& row, const NodePtr& cell, int columns) {
    const double room = row.width() / columns;
    // Centres the cell in its column: with a row of 600, 3 columns and a cell of 180, the second
    // cell stands at 200 + 10 = 210.
    cell->setPosition(cellsIn(row) * room + (room - cell->width()) / 2, 0);
    row.add(cell);
}

}  // namespace

void addToRows(ListView& list, const NodePtr& cell, int columns) {
    if (list.count() == 0 || cellsIn(*list.rows().back()) == columns) list.append(newRow(list, *cell));
    addTo(*list.rows().back(), cell, columns);
}

void fillGrid(ListView& list, int count, int columns, std::function<NodePtr(int)> makeCell,
              std::function<void()> done) {
    // The lambda keeps `next` between calls, so each row continues where the former one ended. It
    // ignores the row index, because skipped cells shift the later ones.
    const auto makeRow = [&list, count, columns, makeCell = std::move(makeCell), next = 0](int) mutable {
        NodePtr row;
        while (next < count && (!row || cellsIn(*row) < columns)) {
            const NodePtr cell = makeCell(next++);
            if (!cell) continue;
            if (!row) row = newRow(list, *cell);
            addTo(*row, cell, columns);
        }
        return row;
    };
    list.clear();
    // Rounds up, so 7 cells in 3 columns ask for 3 rows.
    list.fill((count + columns - 1) / columns, makeRow, std::move(done));
}

void refill(ListView& list, const std::function<void()>& appendRows) {
    // The offset is taken from the top, because topPlace is read anew after the rows have changed.
    const Vec2 scrolled = list.place() - list.topPlace();
    list.clear();
    appendRows();
    list.setPlace(list.topPlace() + scrolled);
}
