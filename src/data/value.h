#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "data/record.h"

namespace data {

// A place in a parsed JSON text: what came from the server or from a table file. Reading never fails: what is missing
// or of another kind reads as nothing, a number may stand in a text and the other way round, and [] is also an empty
// map. A Value keeps the text it belongs to alive, so it may be copied and kept.
class Value {
public:
    Value() = default;

    // Nothing when the text is no JSON; `why`, if given, says what is wrong.
    static std::optional<Value> parse(std::string_view text, std::string* why = nullptr);

    bool isNull() const { return data::isNull(element_); }
    bool isObject() const { return data::isObject(element_); }
    bool isList() const { return data::isList(element_); }
    bool isText() const;
    bool isBlock() const { return isObject() || isList(); }  // a server says "none" also by false, 0 and ""
    explicit operator bool() const { return !isNull(); }

    Value operator[](std::string_view key) const;
    Value at(std::size_t index) const;  // counted from 0
    bool has(std::string_view key) const { return !(*this)[key].isNull(); }
    std::size_t size() const;  // members of an object or list

    // Numbers also from texts; the fallback where there is none.
    std::int64_t integer(std::int64_t otherwise = 0) const;
    double number(double otherwise = 0) const;
    std::string text(std::string_view otherwise = {}) const;  // numbers as plain decimal
    bool truth() const;  // true, a number other than 0, a text other than "", "0" and "false"

    // Calls for each element of a list, or each member of an object: visit(key, value). Keys of a list are "1", "2",
    // ...
    template <class Visit>
    void each(Visit visit) const;

    // The record of that shape, read by the names of its fields; see record.h.
    template <class T>
    T as() const {
        T record{};
        if (!isNull()) read(record, element_);
        return record;
    }

    std::string dump() const;                     // compact JSON text
    Element element() const { return element_; }  // valid as long as this value or a copy lives
    static Value of(Element element);             // so a record may hold a Value: a part whose shape differs by kind

private:
    Value(std::shared_ptr<const void> text, Element element) : text_(std::move(text)), element_(element) {}

    std::shared_ptr<const void> text_;
    Element element_;
};

template <class Visit>
void Value::each(Visit visit) const {
    const auto text = text_;  // the visitor may give up this very value
    for (Walk walk(element_); walk.next();) visit(walk.key(), Value(text, walk.value()));
}

}  // namespace data
