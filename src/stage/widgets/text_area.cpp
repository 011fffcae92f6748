/*
 * Arranges wrapped text and keeps the cursor in it. update inserts unfinished input at the cursor,
 * lays out the result and fills stops_, where keys, taps and drawing then find their positions. So
 * a change of letters_ or cursor_ has to be followed by update. Lines count from 0 at the top,
 * while y grows upwards.
 */
#include "stage/widgets/text_area.h"

#include "stage/fonts.h"

namespace stage {

void TextArea::press(textInput::Key key) {
    using Key = textInput::Key;
    const Stop at = cursorStop();
    switch (key) {
        case Key::enter:
            return type(U"\n");
        case Key::up:
        case Key::down:
            putCursorNear({at.x, at.line + (key == Key::up ? -1 : 1)});
            break;
        case Key::home:
        case Key::end:
            putCursorNear({key == Key::home ? 0 : width(), at.line});
            break;
        default:
            return TextField::press(key);
    }
    update();
}

void TextArea::putCursorAt(Vec2 point) {
    putCursorNear({point.x, topLine_ + static_cast<int>((height() - point.y) / lineHeight(style_))});
}

void TextArea::putCursorNear(Stop wanted) {
    if (!composition_.empty()) return;  // the input of the system has the cursor
    if (wanted.line > stops_.back().line) wanted = stops_.back();
    const auto distance = [wanted](const Stop& stop) {
        return std::pair{std::abs(stop.line - wanted.line), std::abs(stop.x - wanted.x)};
    };
    // The pair compares lines first, then x. Without a composition, the index of a stop is also an
    // index into letters_.
    cursor_ = static_cast<std::size_t>(std::ranges::min_element(stops_, {}, distance) - stops_.begin());
}

// ---- drawing

void TextArea::update() {
    std::u32string shown = letters_;
    shown.insert(cursor_, composition_);
    layOut(block_, encode(shown), style_, width());

    const double high = lineHeight(style_);
    const int font = fonts::named(style_.font);
    stops_.clear();
    Stop pen{0, 0};
    auto glyph = block_.glyphs.begin();
    for (const char32_t letter : shown) {
        if (letter == '\n') {  // has no glyph
            stops_.push_back(std::exchange(pen, {0, pen.line + 1}));
            continue;
        }
        pen = stops_.emplace_back(Stop{glyph->x, block_.lines - 1 - static_cast<int>(glyph->y / high)});
        pen.x += fonts::letter(font, letter).advance * style_.size;
        ++glyph;
    }
    stops_.push_back(pen);

    // The lines above and below the cursor's line stay visible, so that taps alone lead through a long text.
    const int room = std::max(3, static_cast<int>(height() / high)), line = cursorStop().line;
    topLine_ = std::clamp(std::clamp(topLine_, line + 2 - room, line - 1), 0, std::max(0, block_.lines - room));
    // Comes last, because the loop above needs the glyphs of shown in block_.
    if (showsPlaceholder()) layOut(block_, placeholder_, placeholderStyle_, width());
}

void TextArea::draw(Canvas& canvas) {
    constexpr double thick = 2;
    const double high = lineHeight(style_), top = height() + topLine_ * high;
    const double seen = std::floor(height() / high) * high;  // only whole lines
    const Box ink{.top = style_.color, .bottom = style_.color};
    const auto footOf = [&](const Stop& stop) { return top - (stop.line + 1) * high; };

    canvas.clip({-thick, height() - seen, width() + 2 * thick, seen});
    const Stop& end = stops_.back();
    drawMark(canvas, {0, footOf(end) + high, width(), end.line * high});
    drawMark(canvas, {0, footOf(end), end.x, high});
    canvas.text(block_, showsPlaceholder() ? placeholderStyle_ : style_, {0, top - block_.size.height});
    for (std::size_t i = cursor_; i < cursor_ + composition_.size(); ++i) {
        const Stop &from = stops_[i], &to = stops_[i + 1];
        canvas.box(ink, {from.x, footOf(from), (to.line == from.line ? to.x : width()) - from.x, 1.5});
    }
    if (cursorLit()) canvas.box(ink, {std::min(cursorStop().x, width()), footOf(cursorStop()), thick, high});
    canvas.unclip();
}

NodePtr TextArea::copy() const {
    auto area = std::make_shared<TextArea>();
    copyTo(*area);
    return area;
}

}  // namespace stage
