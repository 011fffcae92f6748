/*
 * Reads the looks of boxes, texts and colours from theme.xml when one is first asked for. theme()
 * sorts the nodes by kind and name, and style() finds them there. box() and text() go through
 * made(), which starts from a plain look, applies what the node extends and then the node itself,
 * and keeps the result for later calls. All of this hangs on one Theme, which forget() drops.
 */
#include "stage/theme.h"

#include <charconv>

#include "host/log.h"
#include "stage/xml.h"

namespace stage::theme {
namespace {

using Names = std::map<std::string, pugi::xml_node, std::less<>>;

struct Theme {
    // The nodes in `styles` point into this document, so it has to live as long as they do.
    std::shared_ptr<const XmlFile> file;
    std::map<std::string, Names, std::less<>> styles;  // by kind ("box", "text", "button" ...) and name
    std::map<std::string, Box, std::less<>> boxes;     // boxes that were requested, ready for drawing
    std::map<std::string, TextStyle, std::less<>> texts;
};

std::unique_ptr<Theme>& current() {
    static std::unique_ptr<Theme> theme;
    return theme;
}

Theme& theme() {
    auto& theme = current();
    if (theme) return *theme;
    // Set before loading, so a file that can't be loaded leaves an empty theme and isn't tried
    // again until forget().
    theme = std::make_unique<Theme>();
    theme->file = XmlFile::load("theme.xml");
    if (!theme->file) return *theme;
    for (const pugi::xml_node node : theme->file->root().children()) {
        const char* name = node.attribute("name").value();
        // emplace() keeps the first node of a name; a second one is reported and ignored.
        if (!theme->styles[node.name()].emplace(name, node).second)
            host::error(theme->file->where(node), ": a second <", node.name(), " name=\"", name, "\">");
    }
    return *theme;
}

void complain(pugi::xml_node node, std::string_view attribute) {
    host::warnOnce(theme().file->where(node) + ": can't read " + std::string(attribute) + "=\"" +
                   node.attribute(std::string(attribute).c_str()).value() + "\"");
}

// Reads the parts of one attribute ("2 bronze") one after the other.
class Parts {
public:
    Parts(pugi::xml_node node, const char* attribute)
        : node_(node), attribute_(attribute), words_(words(node.attribute(attribute).value())) {}

    // False for a missing or blank attribute, so readInto() leaves the inherited value alone.
    explicit operator bool() const { return !words_.empty(); }
    bool more() const { return next_ < words_.size(); }
    std::string_view word() { return more() ? words_[next_++] : std::string_view(); }
    // A missing or unreadable number is reported and counts as 0.
    double number() {
        if (auto value = stage::number(word())) return *value;
        complain(node_, attribute_);
        return 0;
    }
    Color color() { return theme::color(word()); }

private:
    pugi::xml_node node_;
    const char* attribute_;
    std::vector<std::string_view> words_;
    std::size_t next_ = 0;
};

void readInto(Box& box, pugi::xml_node node) {
    if (Parts fill{node, "fill"}) {
        box.top = fill.color();
        // A single colour fills the box evenly.
        box.bottom = fill.more() ? fill.color() : box.top;
    }
    if (Parts radius{node, "radius"}) box.radius = radius.number();
    if (Parts border{node, "border"}) {
        box.border = border.number();
        if (border.more()) box.borderColor = border.color();
    }
    if (Parts inset{node, "inset"}) {
        box.inset = inset.number();
        if (inset.more()) box.insetColor = inset.color();
    }
    if (Parts shadow{node, "shadow"}) {
        box.shadow = shadow.number();
        // Braces evaluate from left to right, so x is read before y. For a box, "4 1 -2 #000000"
        // means shadow 4, offset (1, -2) and black.
        if (shadow.more()) box.shadowOffset = {shadow.number(), shadow.number()};
        if (shadow.more()) box.shadowColor = shadow.color();
    }
}

void readInto(TextStyle& style, pugi::xml_node node) {
    if (Parts font{node, "font"}) style.font = font.word();
    if (Parts size{node, "size"}) style.size = size.number();
    if (Parts color{node, "color"}) style.color = color.color();
    if (Parts outline{node, "outline"}) {
        style.outline = outline.number();
        if (outline.more()) style.outlineColor = outline.color();
    }
    if (Parts shadow{node, "shadow"}) {
        // Unlike a box's, a text's shadow starts with the offset.
        style.shadow = {shadow.number(), shadow.number()};
        if (shadow.more()) style.shadowColor = shadow.color();
    }
    if (auto underline = node.attribute("underline")) style.underline = underline.as_bool();
}

// Returns a reference into a map, which stays valid when more looks are added, until forget(). A
// name that isn't in the theme is stored as the plain look. The depth limit ends a chain of styles
// that extend each other in a circle.
template <class Look>
const Look& made(std::map<std::string, Look, std::less<>>& ready, const char* kind, std::string_view name, Look plain,
                 int depth = 1) {
    if (auto found = ready.find(name); found != ready.end()) return found->second;
    const pugi::xml_node node = style(kind, name);
    if (!node) host::warnOnce("no <" + std::string(kind) + " name=\"" + std::string(name) + "\"> in the theme");
    if (node) {
        if (auto extends = node.attribute("extends"); extends && depth < longestChain)
            plain = made(ready, kind, extends.value(), plain, depth + 1);
        // Comes after the extended look, so the node's own attributes win.
        readInto(plain, node);
    }
    return ready.emplace(name, plain).first->second;
}

std::optional<Color> hex(std::string_view text) {
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return std::nullopt;
    std::array<std::uint8_t, 4> parts{0, 0, 0, 255};
    for (std::size_t i = 1; i < text.size(); i += 2) {
        // Characters 1, 3, 5 and 7 go to parts 0 to 3: "#5f5b52" gives 95, 91, 82, and alpha stays
        // 255. Checking `stop` refuses pairs such as "1g", of which only the first digit is read.
        const auto [stop, error] = std::from_chars(text.data() + i, text.data() + i + 2, parts[i / 2], 16);
        if (error != std::errc() || stop != text.data() + i + 2) return std::nullopt;
    }
    return Color{parts[0], parts[1], parts[2], parts[3]};
}

}  // namespace

Color color(std::string_view text) {
    const auto slash = text.find('/');
    if (slash != text.npos) {
        Color color = theme::color(text.substr(0, slash));
        // What follows the slash is a percentage of the alpha: "#000000/50" gives 255 * 50 / 100,
        // cut to 127. If it can't be read, it counts as 100.
        color.a = static_cast<std::uint8_t>(color.a * number(text.substr(slash + 1)).value_or(100) / 100);
        return color;
    }
    if (auto color = hex(text)) return *color;
    // The value of a named colour has to be a hex colour itself; a second name isn't looked up.
    if (const pugi::xml_node named = style("color", text))
        if (auto color = hex(named.attribute("value").value())) return *color;
    host::warnOnce("no colour \"" + std::string(text) + "\" in the theme");
    return {};
}

const Box& box(std::string_view name) {
    const Color paper{241, 230, 203, 255}, ink{42, 24, 20, 255};
    return made(theme().boxes, "box", name, Box{.top = paper, .bottom = paper, .borderColor = ink});
}

const TextStyle& text(std::string_view name) { return made(theme().texts, "text", name, TextStyle{}); }

pugi::xml_node style(std::string_view kind, std::string_view name) {
    const auto& styles = theme().styles;
    if (auto names = styles.find(kind); names != styles.end())
        if (auto found = names->second.find(name); found != names->second.end()) return found->second;
    return {};
}

// Null when the theme couldn't be loaded.
const XmlFile* file() { return theme().file.get(); }

// Ends the looks and nodes handed out before, so callers must fetch them again. The next request
// reads the file anew.
void forget() { current().reset(); }

}  // namespace stage::theme
