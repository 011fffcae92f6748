#include "stage/widgets/list_view.h"

#include "stage/widgets/panel.h"

namespace stage {

Node& ListView::holder() const {
    Node& content = this->content();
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

// The order of the rows is their z, so a copy of the list knows it too.
void ListView::insertNode(int index, NodePtr row) {
    const Hold hold = firstSeen();
    const std::vector<NodePtr> rows = this->rows();
    const int count = static_cast<int>(rows.size());
    index = std::clamp(index, 0, count);
    int z = 0;
    if (index == count && count > 0) z = rows.back()->z() + 1;
    if (index < count) z = rows[index]->z() - 1;
    if (index > 0 && index < count) {
        ++z;
        for (int i = index; i < count; ++i) rows[i]->setZ(rows[i]->z() + 1);
    }
    holder().add(std::move(row), z);
    setOut(hold);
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
    const Vec2 corner = row.transform()({0, 0});
    return {corner.x, corner.y, size.width, size.height};
}

ListView::Hold ListView::firstSeen() const {
    for (const NodePtr& row : rows()) {
        const Rect at = placeOf(*row);
        const Vec2 seen = Vec2{at.x, at.y} + place();
        if (sideways_ ? seen.x + at.width > 0 : seen.y < height()) return {row.get(), seen};
    }
    return {};
}

void ListView::arrange() { setOut(firstSeen()); }

void ListView::setOut(const Hold& hold) {
    double length = -gap_;
    for (const NodePtr& row : rows()) length += gap_ + (sideways_ ? outerSize(*row).width : outerSize(*row).height);
    Node& content = this->content();
    content.setSize({std::max(width(), sideways_ ? length : 0), std::max(height(), sideways_ ? 0 : length)});
    holder().setSize(content.size());

    double pen = sideways_ ? 0 : content.height();
    for (const NodePtr& row : rows()) {
        const Size size = outerSize(*row);
        if (sideways_) {
            putCorner(*row, {pen, (height() - size.height) / 2});
            pen += size.width + gap_;
        } else {
            pen -= size.height;
            putCorner(*row, {(width() - size.width) / 2, pen});
            pen -= gap_;
        }
    }

    Vec2 place = topPlace();
    if (hold.row) {
        const Rect now = placeOf(*hold.row);
        place = sideways_ ? Vec2{hold.seen.x - now.x, 0} : Vec2{0, hold.seen.y - now.y};
    }
    moveContent(dragging() ? place : limited(place));
    contentMoved();
}

void ListView::contentMoved() {
    const Vec2 shift = place();
    for (const NodePtr& row : rows()) {
        Rect seen = placeOf(*row);
        seen.x += shift.x, seen.y += shift.y;
        row->setDrawn(seen.meets({0, 0, width(), height()}));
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
    scrollTo(sideways_ ? Vec2{-at.x, 0} : Vec2{0, height() - at.top()}, seconds);
}

void ListView::fill(int count, std::function<NodePtr(int)> makeRow, std::function<void()> done) {
    stopFilling();
    filling_ = every(0, [this, count, makeRow = std::move(makeRow), done = std::move(done), index = 0]() mutable {
        const int run = filling_;
        NodePtr row = index < count ? makeRow(index++) : nullptr;
        if (filling_ != run) return;  // the list was filled anew while the row was made
        const bool last = !row || index >= count;
        if (row) append(std::move(row));
        if (!last) return;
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
