#pragma once
#include <vector>

#include "stage/widgets/skin.h"
#include "stage/xml.h"

namespace stage {

// One element of a layout with all of its attributes: its own ones first, then those of its style in the theme. In a
// template, "$title" means the attribute `title` of the element that uses the template.
class Element {
public:
    struct Source {
        const XmlFile* file{};
        pugi::xml_node node{};
    };

    Element(Source source, const Element* user);

    std::string_view kind() const { return source_.node.name(); }
    const Source& source() const { return source_; }
    const Element* user() const { return user_; }
    // The element whose children this element includes, or nothing.
    const Source& body() const { return body_; }
    // Bases this element on another one: it takes over its attributes, style and children.
    void restOn(Source other);

    std::optional<std::string_view> get(const char* name) const;
    std::string_view word(const char* name, std::string_view fallback = {}) const {
        return get(name).value_or(fallback);
    }
    double number(const char* name, double fallback = 0) const;
    std::vector<double> numbers(const char* name) const;
    bool flag(const char* name, bool fallback = false) const;
    Insets insets(const char* name) const;              // "8", "12 8" (across, up) or "left bottom right top"
    Vec2 place(const char* name, Vec2 fallback) const;  // "top left" is 0, 1
    Skin skin(
        // Reads box (or fill and radius), picture and nine; for a state: box-pressed and so on.
        const std::string& state = "") const;

    void complain(const std::string& what) const;
    void reportUnread() const;  // logs attributes that were never read, because they are mistakes

private:
    // `references` limits how many references are followed.
    std::optional<std::string_view> get(const char* name, int& references) const;

    Source source_, body_;
    const Element* user_;
    std::vector<pugi::xml_node> chain_;
    mutable std::vector<pugi::xml_attribute> read_;  // attributes of this element that were read
};

}  // namespace stage
