/*
 * Stacks rows in a child of the scrolled content and keeps the reader's place when they change.
 * firstSeen() notes the first row in view and where it stands on the screen. setOut() then places
 * the rows, resizes the content, scrolls so that the noted row appears where it was, and marks the
 * rows that have to be drawn. fill() adds its rows one by one through the same insertion.
 */
#include "stage/widgets/list_view.h"

#include "stage/widgets/panel.h"

namespace stage {

Node& ListView::holder() const {
    Node& content = this->content();
    // The holder is found by its name and made on the first call, so that rows() and count() also
    // work on a list that never had a row.
    if (Node* holder = content.child("rows")) return *holder;
    Node* holder = content.make<Node>();
    holder->setName("rows");
    return *holder;
}

Node* ListView::row(int index) const { return index >= 0 && index < count() ? rows()[index].get() : nullptr; }

int ListView::indexOf(const Node* row) const {
    const auto found = std::ranges::find(rows(), row, &NodePtr::get);
    return found == rows().end() ? -1 : static_cast<int>(found - rows().begin());
}

// The order of the rows is stored as their z, so that a copy of the list has it, too.
void ListView::insertNode(int index, NodePtr row) {
    // Must be taken before the new row shifts anything, because it stores where its row stands
    // now.
    const Hold hold = firstSeen();
    const int count = this->count();
    index = std::clamp(index, 0, count);
    int z = count > 0 ? rows().back()->z() + 1 : 0;
    if (index < count) {
        // This is a copy, so that the walk doesn't depend on the order of the children while their
        // z changes. With z 0, 1, 2 and a new row at index 1, the new row gets 1 and the later
        // ones become 2 and 3.
        const std::vector<NodePtr> below(rows().begin() + index, rows().end());
        z = below.front()->z();
        for (const NodePtr& moved : below) moved->setZ(moved->z() + 1);
    }
    holder().add(std::move(row), z);
    setOut(hold, index - 1);  // the previous row may have changed its size since it was added
}

void ListView::removeRow(int index) {
    Node* row = this->row(index);
    if (!row) return;
    row->remove();
    arrange();
}

void ListView::clear() {
    stopFilling();
    holder().removeChildren();
    arrange();
}

void ListView::setGap(double gap) {
    gap_ = gap;
    arrange();
}

void ListView::setSideways(bool sideways) {
    sideways_ = sideways;
    setDirections(sideways, !sideways);
    arrange();
}

void ListView::setSize(Size size) {
    ScrollView::setSize(size);
    arrange();
}

Rect ListView::placeOf(const Node& row) const {
    const Size size = outerSize(row);
    // The result is in the coordinates of the content. Callers that need the place on the screen
    // add place() to it.
    const Vec2 corner = row.transform()({0, 0}) + holder().position();
    return {corner.x, corner.y, size.width, size.height};
}

ListView::Hold ListView::firstSeen() const {
    const Vec2 shift = place();
    // A binary search is enough, since the rows lie in order along the list: those wholly above
    // the view, or left of it, come first.
    const auto row = std::ranges::partition_point(rows(), [&](const NodePtr& row) {
        const Rect at = placeOf(*row);
        return sideways_ ? at.right() + shift.x <= 0 : at.y + shift.y >= height();
    });
    if (row == rows().end()) return {};
    const Rect at = placeOf(**row);
    return {row->get(), Vec2{at.x, at.y} + shift};
}

// At the top no row is held, so that the list stays at its top even when the first row grows or
// goes.
void ListView::arrange() { setOut(place() == topPlace() ? Hold{} : firstSeen()); }

// Positions count from the beginning of the list, so that new rows at its end don't move the others.
void ListView::setOut(const Hold& hold, int from) {
    const std::vector<NodePtr>& rows = this->rows();
    // insertNode() passes -1 for a row at the front, which becomes 0 here.
    from = std::clamp(from, 0, count());
    double pen = 0;
    if (from > 0) {
        const Node& before = *rows[static_cast<std::size_t>(from - 1)];
        const Vec2 corner = before.transform()({0, 0});
        // Rows hang downwards from the holder's origin, so y is negative. With a corner at y -120
        // and a gap of 10 the next row begins at 130, and if it is 50 high, its own corner is at
        // -180.
        pen = gap_ + (sideways_ ? corner.x + outerSize(before).width : -corner.y);
    }
    for (auto row = rows.begin() + from; row != rows.end(); ++row) {
        const Size size = outerSize(**row);
        const double length = sideways_ ? size.width : size.height;
        putCorner(**row, sideways_ ? Vec2{pen, (height() - size.height) / 2}
                                   : Vec2{(width() - size.width) / 2, -pen - length});
        pen += length + gap_;
    }
    // Takes off the gap behind the last row. Without rows and with a gap of 8 this is -8, and the
    // view's own size wins below.
    const double length = pen - gap_;
    Node& content = this->content();
    content.setSize({std::max(width(), sideways_ ? length : 0), std::max(height(), sideways_ ? 0 : length)});
    holder().setPosition(0, sideways_ ? 0 : content.height());

    Vec2 held = topPlace();
    if (hold.row) {
        const Rect now = placeOf(*hold.row);
        held = sideways_ ? Vec2{hold.seen.x - now.x, 0} : Vec2{0, hold.seen.y - now.y};
    }
    // During a drag the limits are left out, so that a change of the rows doesn't pull the list
    // away from the finger.
    const Vec2 place = dragging() ? held : limited(held), before = content.position();
    content.setPosition(place);
    // When the limits have moved the view, rows before `from` may have come into sight or left it,
    // so all are checked again.
    drawSeen((place - held).length() < 1 ? from : 0);
    if (place != before) scrolled(ScrollEvent::moved);
}

void ListView::contentMoved() { drawSeen(0); }

void ListView::drawSeen(int from) {
    const Vec2 shift = place();
    for (auto row = rows().begin() + from; row != rows().end(); ++row) {
        Rect seen = placeOf(**row);
        seen.x += shift.x, seen.y += shift.y;
        (*row)->setDrawn(seen.meets({0, 0, width(), height()}));
    }
}

void ListView::tapped(Vec2 place) {
    for (int i = 0; i < count(); ++i)
        if (placeOf(*row(i)).contains(place)) return selected(i);
}

void ListView::showRow(int index, double seconds) {
    const Node* row = this->row(index);
    if (!row) return;
    const Rect at = placeOf(*row);
    // The upper end of the row has to land at the view's height: with top() at 700 and a height of
    // 400 the offset is -300.
    scrollTo(sideways_ ? Vec2{-at.x, 0} : Vec2{0, height() - at.top()}, seconds);
}

void ListView::fill(int count, std::function<NodePtr(int)> makeRow, std::function<void()> done) {
    stopFilling();
    filling_ = every(0, [this, count, makeRow = std::move(makeRow), done = std::move(done), index = 0]() mutable {
        // makeRow may call fill(), clear() or stopFilling(). Each of them changes filling_, and
        // this run must then add nothing more.
        const int run = filling_;
        NodePtr row = index < count ? makeRow(index++) : nullptr;
        if (filling_ != run) return;  // the list was refilled while the row was made
        const bool last = !row || index >= count;
        if (row) append(std::move(row));
        if (!last) return;
        // Copied to a local, so that the call doesn't rely on the captures once their timer is
        // stopped. The filling ends first, which lets the callback start a new one.
        const auto whenDone = done;
        stopFilling();
        if (whenDone) whenDone();
    });
}

void ListView::stopFilling() {
    if (filling_) stop(filling_);
    filling_ = 0;
}

NodePtr ListView::copy() const {
    auto list = std::make_shared<ListView>();
    copyLook(*list);
    list->gap_ = gap_;
    list->sideways_ = sideways_;
    return list;
}

}  // namespace stage
