/*
 * Works out what the attributes of a layout element say once styles, base elements and templates
 * are taken into account. restOn() builds a chain of XML nodes, from the element itself to its
 * styles and then to bases, and get() returns the first usable value in it. The typed getters read
 * through get(); where a text is malformed, they complain and carry on. get() also notes which of
 * the element's own attributes were asked for, so reportUnread() makes sense only after all
 * reading is done.
 */
#include "stage/element.h"

#include "host/log.h"
#include "stage/theme.h"

namespace stage {
namespace {
std::string_view themeKindOf(std::string_view kind) {
    if (kind == "label" || kind == "rich") return "text";
    if (kind == "layout" || kind == "include") return "panel";
    return kind;
}
}  // namespace

Element::Element(Source source, const Element* user) : source_(source), user_(user) { restOn(source); }

// The order of the chain is the precedence. A base added later stands behind the element's own
// style, so that style wins over the attributes of the base.
void Element::restOn(Source other) {
    chain_.push_back(other.node);
    if (other.node != source_.node) body_ = other;

    const std::string_view themeKind = themeKindOf(other.node.name());
    const auto named = other.node.attribute("style");
    // `style` is read without get(), so a reference in it is resolved here, through the user.
    const std::string_view own =
        named && *named.value() == '$' && user_ ? user_->word(named.value() + 1) : named.value();
    std::string name(own.empty() ? "default" : own);
    // The limit ends styles that extend each other in a circle.
    for (int depth = 0; !name.empty() && depth < theme::longestChain; ++depth) {
        const pugi::xml_node style = theme::style(themeKind, name);
        if (!style) {
            // A missing default style is no mistake; only a name that was asked for is reported.
            if (!own.empty()) complain("no <" + std::string(themeKind) + " name=\"" + name + "\"> in the theme");
            return;
        }
        chain_.push_back(style);
        // The nearest style with children supplies the body, unless a base or an earlier style
        // already has.
        if (!body_.node && style.first_child()) body_ = {theme::file(), style};
        name = style.attribute("extends").value();
    }
}

std::optional<std::string_view> Element::get(const char* name) const {
    int references = 64;  // limit, because w="$h" and h="$w" would refer to each other for ever
    return get(name, references);
}

std::optional<std::string_view> Element::get(const char* name, int& references) const {
    for (const pugi::xml_node node : chain_) {
        const auto attribute = node.attribute(name);
        if (!attribute) continue;
        if (node == source_.node) read_.push_back(attribute);
        const std::string_view value = attribute.value();
        if (!value.starts_with('$')) return value;
        // Within the layout's own text, `$` refers to the element around the template; in the template it refers to
        // this element.
        const char* asked = value.data() + 1;
        // With width="$w" in a style and w="40" on the element, `width` is 40. A style's w="$w"
        // would lead back to itself, so it has no owner and the search goes on down the chain.
        const Element* owner = node == source_.node ? user_ : std::string_view(name) == asked ? nullptr : this;
        // The budget is shared by the whole recursion. Once it is spent, a reference counts as
        // unset.
        if (!owner || --references < 0) continue;
        if (const auto passed = owner->get(asked, references)) return passed;
    }
    return std::nullopt;
}

double Element::number(const char* name, double fallback) const {
    const auto text = get(name);
    if (!text) return fallback;
    if (const auto value = stage::number(*text)) return *value;
    complain(std::string(name) + "=\"" + std::string(*text) + "\" is no number");
    return fallback;
}

std::vector<double> Element::numbers(const char* name) const {
    std::vector<double> values;
    for (const std::string_view word : words(this->word(name))) {
        const auto value = stage::number(word);
        if (!value) complain(std::string(name) + "=\"" + std::string(this->word(name)) + "\" should hold numbers");
        // A word that is no number becomes 0, so that the others keep their positions: "8 x 2 4"
        // gives 8, 0, 2, 4.
        values.push_back(value.value_or(0));
    }
    return values;
}

bool Element::flag(const char* name, bool fallback) const {
    const auto text = get(name);
    if (!text) return fallback;
    if (*text != "yes" && *text != "no") complain(std::string(name) + " is yes or no");
    // Any other text counts as no, and not as the fallback.
    return *text == "yes";
}

Insets Element::insets(const char* name) const {
    const std::vector<double> n = numbers(name);
    if (n.size() == 1) return {n[0], n[0], n[0], n[0]};
    if (n.size() == 2) return {n[0], n[1], n[0], n[1]};
    if (n.size() == 4) return {n[0], n[1], n[2], n[3]};
    if (!n.empty()) complain(std::string(name) + " takes one, two or four numbers");
    return {};
}

Vec2 Element::place(const char* name, Vec2 fallback) const {
    const auto text = get(name);
    if (!text) return fallback;
    // An axis that isn't named stays in the middle: "top" gives 0.5, 1.
    Vec2 place{0.5, 0.5};
    for (const std::string_view word : words(*text)) {
        if (word == "left")
            place.x = 0;
        else if (word == "right")
            place.x = 1;
        else if (word == "bottom")
            place.y = 0;
        else if (word == "top")
            place.y = 1;
        else if (word != "center")
            complain(std::string(name) + " knows no \"" + std::string(word) + '"');
    }
    return place;
}

Skin Element::skin(const std::string& state) const {
    Skin skin;
    // An empty box on the element ends the search in get() before its style is reached, so box=""
    // takes the style's box away.
    if (const auto box = get(("box" + state).c_str()); box && !box->empty()) skin.box = theme::box(*box);
    // A fill replaces the box. A single color is both front and back and so serves as top and
    // bottom.
    if (const auto fill = words(word(("fill" + state).c_str())); !fill.empty())
        skin.box =
            Box{.top = theme::color(fill.front()), .bottom = theme::color(fill.back()), .radius = number("radius")};
    if (const auto path = get(("picture" + state).c_str()); path && !path->empty()) {
        skin.picture = picture(*path);
        skin.fixed = insets("nine");
    }
    return skin;
}

void Element::complain(const std::string& what) const { host::error(source_.file->where(source_.node), ": ", what); }

void Element::reportUnread() const {
    for (const auto attribute : source_.node.attributes()) {
        const std::string_view name = attribute.name();
        // `style` and `name` are exempt, because they may be read without get() and would then be
        // missing from read_.
        if (name != "style" && name != "name" && std::ranges::find(read_, attribute) == read_.end())
            complain(std::string("<").append(kind()) + "> makes no use of " + attribute.name());
    }
}

}  // namespace stage
