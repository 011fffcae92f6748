/*
 * Turns a small markup into coloured text. Bars cut the markup into pieces, and marks between "<#"
 * and "#>" inside a piece set its colour or make it a line break. piecesOf() does this reading for
 * display, for plain text and for the raw pieces alike. A MarkupText keeps its markup and parses
 * it anew when needed. Its style and size come from a label that it replaces on the screen, or
 * from a RichPro when there is no label.
 */
#include "kit/richText.h"

#include <charconv>

namespace gameTools {
namespace {

// Placeholders for "|" and "<" in text that isn't markup.
constexpr char literalBar = '\x1e', literalLess = '\x1f';

// `raw` is a view into the markup, which has to outlive the piece.
struct Piece {
    std::string_view raw;
    std::string shown;
    std::optional<Color> color;
    bool newLine = false, marked = false;
};

// Returns at least one part, even for empty text, so callers may read the first unchecked. Empty
// parts are kept: "a||b" cut at the bar gives "a", "" and "b".
std::vector<std::string_view> cut(std::string_view text, char at) {
    std::vector<std::string_view> parts;
    for (std::size_t end; (end = text.find(at)) != text.npos; text.remove_prefix(end + 1))
        parts.push_back(text.substr(0, end));
    parts.push_back(text);
    return parts;
}

std::uint8_t shade(std::string_view text) {
    while (text.starts_with(' ')) text.remove_prefix(1);
    // from_chars doesn't skip spaces, hence the loop above. Text that isn't a number, or one too
    // big for an int, leaves 0; 300 becomes 255.
    int value = 0;
    std::from_chars(text.data(), text.data() + text.size(), value);
    return static_cast<std::uint8_t>(std::clamp(value, 0, 255));
}

// The last mark in a piece counts. An unknown mark changes nothing.
void apply(std::string_view mark, Piece& piece) {
    const auto parts = cut(mark, ',');
    // "255,0,0" is red. A colour takes back an earlier line break in the same piece, and a line
    // break takes back the colour.
    if (parts.size() >= 3) {
        piece.color = Color{shade(parts[0]), shade(parts[1]), shade(parts[2])};
        piece.newLine = false;
    } else if (parts[0] == "\n") {
        piece.color.reset();
        piece.newLine = true;
    }
}

Piece read(std::string_view raw) {
    Piece piece{.raw = raw};
    for (std::string_view rest = raw; !rest.empty();) {
        // The search for the end begins behind "<#", so "<#>" isn't a complete mark. A mark
        // without an end is shown as text, together with all that follows it.
        const auto begin = rest.find("<#"), end = begin == rest.npos ? rest.npos : rest.find("#>", begin + 2);
        if (end == rest.npos) {
            piece.shown += rest;
            break;
        }
        piece.shown += rest.substr(0, begin);
        piece.marked = true;
        apply(rest.substr(begin + 2, end - begin - 2), piece);
        rest.remove_prefix(end + 2);
    }
    // Only now, after cutting and reading, do the placeholders turn back into signs, so they can't
    // act as markup.
    std::ranges::replace(piece.shown, literalBar, '|');
    std::ranges::replace(piece.shown, literalLess, '<');
    return piece;
}

std::vector<Piece> piecesOf(std::string_view markup) {
    std::vector<Piece> pieces;
    for (const std::string_view raw : cut(markup, '|')) pieces.push_back(read(raw));
    return pieces;
}

}  // namespace

// Makes text safe to insert into markup: its bars and "<" are shown as they are. read() reverses
// it.
std::string literal(std::string_view text) {
    std::string result(text);
    std::ranges::replace(result, '|', literalBar);
    std::ranges::replace(result, '<', literalLess);
    return result;
}

// Line breaks leave no trace here; the texts around them join directly.
std::string plainText(std::string_view markup) {
    std::string text;
    for (const Piece& piece : piecesOf(markup)) text += piece.shown;
    return text;
}

MarkupText::MarkupText(std::string_view text, Label& mode, std::optional<Color> color)
    : style_(mode.style()), mode_(mode.shared_from_this()) {
    if (color) style_.color = *color;
    setAlign(mode.align());
    setAnchor(mode.anchor());
    setPosition(mode.position());
    setRichText(text);
}

MarkupText::MarkupText(std::string_view text, const RichPro& pro, std::optional<Color> color)
    : style_{.font = "body", .size = pro.fontSize, .color = color.value_or(Color{})}, pro_(pro) {
    setRichText(text);
}

void MarkupText::setRichText(std::string_view text) {
    text_ = text;
    std::vector<stage::RichPart> parts;
    int tag = 0;
    // The pieces view text_, not the argument, and tags count them from 1. Line breaks and empty
    // pieces count too: in "a|<#\n#>|b" the "b" has tag 3. Other text in a piece that breaks the
    // line isn't shown.
    for (Piece& piece : piecesOf(text_)) {
        ++tag;
        if (piece.newLine) {
            parts.push_back(stage::RichPart::newLine(tag));
            continue;
        }
        stage::TextStyle style = style_;
        if (piece.color) style.color = *piece.color;
        parts.push_back({.text = std::move(piece.shown), .style = std::move(style), .tag = tag});
    }
    setParts(std::move(parts));
    setRichSize();
}

void MarkupText::setRichSize(std::optional<double> width, std::optional<double> height) {
    const NodePtr mode = mode_.lock();
    // Without a living label the size comes from pro_, and the arguments don't count.
    if (!mode) return setSize({pro_.width, pro_.height});
    constexpr double room = 5;  // tolerance, so that a line which fits the label also fits here
    // A given width goes before the label's box. A box of 300 makes the text 305 wide.
    const double box = width.value_or(static_cast<Label&>(*mode).box().width);
    if (box <= 0) setSize({});  // a label without a box is as wide as its text
    setSize({(box > 0 ? box : textSize().width) + room, height.value_or(mode->height())});
}

Size MarkupText::getRealSize() const {
    const std::string text = plainText(text_);
    const Size line = stage::measure(text, style_);
    // The size of a single line if it fits or no width is set, otherwise the full width with the
    // height of the wrapped text. Line breaks from marks aren't counted.
    return width() > 0 && line.width > width() ? Size{width(), stage::measure(text, style_, width()).height} : line;
}

std::vector<std::string> MarkupText::getCutStr() const {
    std::vector<std::string> pieces;
    for (const Piece& piece : piecesOf(text_)) {
        const std::string raw(piece.raw);
        // Pieces with a mark get their bars back on both sides: "a|<#255,0,0#>b" gives "a" and
        // "|<#255,0,0#>b|". Marks and placeholders stay in.
        pieces.push_back(piece.marked ? "|" + raw + "|" : raw);
    }
    return pieces;
}

MarkupText* createRichText(Label& mode, std::string_view text, std::optional<Color> color) {
    // The label is only hidden, not removed, because setRichSize() goes on reading its box and
    // height. It needs a parent, which the new text joins at the same z.
    mode.setVisible(false);
    return mode.parent()->add(std::make_shared<MarkupText>(text, mode, color), mode.z());
}

std::shared_ptr<MarkupText> createNoModeRichText(std::string_view text, const RichPro& pro,
                                                 std::optional<Color> color) {
    return std::make_shared<MarkupText>(text, pro, color);
}

}  // namespace gameTools
