#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "data/record.h"

namespace data {

// A place in a parsed JSON text from the server or from a table file. Reading never fails: a missing value, or one of
// another kind, reads as empty. A number may stand in a text and the other way round, and [] is also an empty map. A
// Value keeps its text alive, so it may be copied and stored.
class Value {
public:
    Value() = default;

    // Returns nothing when the text is no JSON. `why`, if given, gets the reason.
    static std::optional<Value> parse(std::string_view text, std::string* why = nullptr);

    bool isNull() const { return data::isNull(element_); }
    bool isObject() const { return data::isObject(element_); }
    bool isList() const { return data::isList(element_); }
    bool isText() const;
    bool isBlock() const { return isObject() || isList(); }  // servers also write "none" as false, 0 or ""
    explicit operator bool() const { return !isNull(); }

    Value operator[](std::string_view key) const;
    Value at(std::size_t index) const;  // `index` counts from 0
    bool has(std::string_view key) const { return !(*this)[key].isNull(); }
    std::size_t size() const;  // number of members or elements

    // Numbers are also read from texts. Without a number these return the fallback.
    std::int64_t integer(std::int64_t otherwise = 0) const;
    double number(double otherwise = 0) const;
    std::string text(std::string_view otherwise = {}) const;  // numbers become plain decimals
    bool truth() const;  // true for true, for a number other than 0, and for a text other than "", "0" and "false"

    // Calls visit(key, value) for each element of a list or each member of an object. Keys of a list are "1", "2" and
    // so on.
    template <class Visit>
    void each(Visit visit) const;

    // Reads a record by the names of its fields; see record.h.
    template <class T>
    T as() const {
        T record{};
        if (!isNull()) read(record, element_);
        return record;
    }

    std::string dump() const;                     // compact JSON text
    Element element() const { return element_; }  // valid as long as this value or a copy exists
    static Value of(Element element);             // lets a record hold a Value, for parts whose shape differs by kind

private:
    Value(std::shared_ptr<const void> text, Element element) : text_(std::move(text)), element_(element) {}

    std::shared_ptr<const void> text_;
    Element element_;
};

template <class Visit>
void Value::each(Visit visit) const {
    const auto text = text_;  // the visitor may replace this very value
    for (Walk walk(element_); walk.next();) visit(walk.key(), Value(text, walk.value()));
}

}  // namespace data
