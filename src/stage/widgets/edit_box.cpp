/*
 * Shows one line of text that can be edited, shifted sideways when it is too long. update() lays
 * the text out into block_, and cursor placement, scrolling and drawing all measure that block, so
 * it has to be laid out again whenever the shown text changes.
 */
#include "stage/widgets/edit_box.h"

namespace stage {

void EditBox::setPassword(bool password) {
    look_.password = password;
    update();
}

void EditBox::setSkin(Skin skin, Skin editing, double edge) {
    look_.skin = std::move(skin);
    look_.editing = std::move(editing);
    look_.edge = edge;
}

void EditBox::admit(std::u32string& typed) const {
    std::erase(typed, U'\n');
    if (look_.maxLength <= 0) return;
    const auto most = static_cast<std::size_t>(look_.maxLength);
    // With a limit of 10 and 8 letters present, 5 typed ones are cut to 2. The inner min keeps the
    // unsigned difference from wrapping if the text is already over the limit.
    typed.resize(std::min(typed.size(), most - std::min(most, letters_.size())));
}

void EditBox::putCursorAt(Vec2 point) {
    const double x = point.x - textStart();
    // The cursor goes behind the letters whose middle lies left of the point: with letters 10
    // wide, x = 12 gives 1.
    cursor_ = 0;
    while (cursor_ < letters_.size() && (xOf(cursor_) + xOf(cursor_ + 1)) / 2 < x) ++cursor_;
}

// ---- drawing

void EditBox::update() {
    constexpr char32_t dot = U'\u25cf';
    if (showsPlaceholder()) return layOut(block_, placeholder_, placeholderStyle_);
    // One dot for each letter, so that cursor_ is a valid index in either case.
    std::u32string shown = look_.password ? std::u32string(letters_.size(), dot) : letters_;
    shown.insert(cursor_, composition_);
    layOut(block_, encode(shown), style_);
}

double EditBox::xOf(std::size_t letter) const {
    // The place behind the last glyph is the end of the text, where the cursor may stand too.
    return letter < block_.glyphs.size() ? block_.glyphs[letter].x : block_.size.width;
}

// A text that is longer than the box is shifted so that the cursor is visible.
double EditBox::textStart() const {
    const double room = width() - 2 * look_.edge;
    if (block_.size.width <= room) return look_.edge + (room - block_.size.width) * look_.align;
    const double cursor = editing() ? xOf(shownCursor()) : 0;
    // With 180 of room, an edge of 10 and the cursor at 250, the text starts at -60 and the cursor
    // lands on 190, the right end of the room.
    return look_.edge - std::max(0.0, cursor - room);
}

void EditBox::draw(Canvas& canvas) {
    const Rect whole{0, 0, width(), height()};
    stage::draw(canvas, editing() && !look_.editing.empty() ? look_.editing : look_.skin, whole);

    const double start = textStart(), low = (height() - block_.size.height) / 2;
    const Box ink{.top = style_.color, .bottom = style_.color};
    // The 2 points more on either side leave room for the cursor at the very end of the text.
    canvas.clip({look_.edge - 2, 0, width() - 2 * look_.edge + 4, height()});
    drawMark(canvas, {start, low, block_.size.width, block_.size.height});
    canvas.text(block_, showsPlaceholder() ? placeholderStyle_ : style_, {start, low});
    if (!composition_.empty()) {
        const double left = xOf(cursor_), right = xOf(cursor_ + composition_.size());
        canvas.box(ink, {start + left, low, right - left, 1.5});
    }
    if (cursorLit()) canvas.box(ink, {start + xOf(shownCursor()), low, 2, block_.size.height});
    canvas.unclip();
}

NodePtr EditBox::copy() const {
    auto box = std::make_shared<EditBox>();
    box->look_ = look_;
    copyTo(*box);
    return box;
}

}  // namespace stage
