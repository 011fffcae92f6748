#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "data/record.h"

namespace data {

// A place in a parsed JSON text that came from outside: from the server or from a table file. Reading never fails: a
// value that is missing or of another kind reads as empty. Numbers can be read from texts, and texts from numbers; []
// is also an empty map. A Value keeps its text alive, so it can be copied and stored.
class Value {
public:
    Value() = default;

    // Empty if the text isn't valid JSON; `why`, if given, then gets the reason.
    static std::optional<Value> parse(std::string_view text, std::string* why = nullptr);

    bool isNull() const { return data::isNull(element_); }
    bool isObject() const { return data::isObject(element_); }
    bool isList() const { return data::isList(element_); }
    bool isText() const;
    bool isBlock() const { return isObject() || isList(); }  // the server also sends false, 0 and "" for "none"
    explicit operator bool() const { return !isNull(); }

    Value operator[](std::string_view key) const;
    Value at(std::size_t index) const;  // `index` counts from 0
    bool has(std::string_view key) const { return !(*this)[key].isNull(); }
    std::size_t size() const;  // number of members or elements

    // Also reads numbers in texts. `otherwise` is returned if there is no number.
    std::int64_t integer(std::int64_t otherwise = 0) const;
    double number(double otherwise = 0) const;
    std::string text(std::string_view otherwise = {}) const;  // numbers become plain decimals
    bool truth() const;  // true for true, for a number other than 0, and for a text other than "", "0" and "false"

    // Calls visit(key, value) for each element of a list or member of an object. The elements of a list have the keys
    // "1", "2", ...
    template <class Visit>
    void each(Visit visit) const;

    // Reads a record by the names of its fields; see data/record.h.
    template <class T>
    T as() const {
        T record{};
        if (!isNull()) read(record, element_);
        return record;
    }

    std::string dump() const;                     // compact JSON text
    Element element() const { return element_; }  // valid as long as this value or a copy exists
    // Lets a record have a field of type Value, for a part whose shape varies.
    static Value of(Element element);

private:
    Value(std::shared_ptr<const void> text, Element element) : text_(std::move(text)), element_(element) {}

    std::shared_ptr<const void> text_;
    Element element_;
};

template <class Visit>
void Value::each(Visit visit) const {
    const auto text = text_;  // keeps the text alive, because the visitor may destroy this value
    for (Walk walk(element_); walk.next();) visit(walk.key(), Value(text, walk.value()));
}

}  // namespace data
