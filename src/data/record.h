#pragma once
#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

// Records are plain aggregates that read themselves from JSON by the names of their fields; there is no list of fields
// to maintain. Rows of tables and blocks of replies are both records. A record has no base class and no constructor.
// Its fields can be numbers, bool, enum classes, std::string, std::optional, std::vector, maps with text or integer
// keys, other records, and data::Value for parts whose shape varies. An enum also keeps numbers for which it has no
// name.
//
// Each record needs one line, which makes its table of fields. It goes into a source file of the nearest folder called
// `records`; these files compile without optimisation in checked builds. Records inside the record need no line of
// their own:
//
//     #include "data/fields.h"
//     template data::Fields data::fieldsOf<Mail>();
//
// If the line is missing, the linker reports `data::fieldsOf<Mail>()`. A record that is used in only one source file,
// such as a test, needs only the include.
namespace data {

// A place in a parsed JSON text. data/value.h has the handle that keeps the text alive.
struct Element {
    const void* text{};
    std::size_t place{};
};

struct Field {
    std::string_view name;
    std::size_t place;                        // offset from the start of the record, in bytes
    bool (*read)(void* field, Element from);  // false if the field can't hold this kind of value
};
using Fields = std::span<const Field>;

// The fields of a record, in order.
template <class Record>
Fields fieldsOf();

bool isNull(Element from);
bool isList(Element from);
bool isObject(Element from);
bool readTruth(bool& out, Element from);
bool readInteger(std::int64_t& out, Element from);
bool readNumber(double& out, Element from);
bool readText(std::string& out, Element from);
std::optional<std::int64_t> toInteger(std::string_view text);
std::vector<int> toIntegers(std::string_view text);  // the integers in a text such as "20701,10;20702,2"

// Steps through the elements of a list or the members of an object. Other values have no elements.
class Walk {
public:
    explicit Walk(Element from);
    bool next();
    std::string_view key();                // the elements of a list have the keys "1", "2", ...
    bool number(std::int64_t& out) const;  // the key as a number; false if it isn't one
    Element value() const { return value_; }

private:
    Element value_, next_;  // `next_` is the parser's iterator
    std::string_view key_;
    std::size_t size_, index_ = 0;  // the number of all elements, and of those passed
    bool list_;
    char digits_[20];
};

// The number of elements or members; 0 for other values.
std::size_t count(Element from);

// The values of an object whose keys are numbers, sorted by key; empty for other values.
std::optional<std::vector<Element>> numbered(Element from);

// Fills a record from an object by name, or from a list by position. Unknown fields are ignored, and missing ones keep
// their values. False if a value had the wrong kind. `faults`, if given, gets a description, which also names unknown
// fields.
bool readFields(void* record, Fields fields, Element from, std::string* faults = nullptr);

// Reads any type that a record can hold. False if the value is of another kind. Numbers can be read from texts, and
// texts from numbers.
template <class T>
bool read(T& out, Element from);

template <class List>
bool readList(List& out, Element from) {
    out.clear();
    bool fits = true;
    if (isList(from)) {
        if constexpr (requires { out.reserve(1); }) out.reserve(count(from));
        for (Walk walk(from); walk.next();) fits &= read(out.emplace_back(), walk.value());
        return fits;
    }
    const auto elements = numbered(from);
    if (!elements) return false;
    for (Element element : *elements) fits &= read(out.emplace_back(), element);
    return fits;
}

template <class Map>
bool readMap(Map& out, Element from) {
    using Key = typename Map::key_type;
    out.clear();
    bool fits = isObject(from) || isList(from);
    for (Walk walk(from); walk.next();) {
        if constexpr (std::is_integral_v<Key>) {
            if (std::int64_t key = 0; walk.number(key) && std::in_range<Key>(key))
                fits &= read(out.try_emplace(out.end(), static_cast<Key>(key))->second, walk.value());
            else
                fits = false;
        } else {
            fits &= read(out.try_emplace(out.end(), Key(walk.key()))->second, walk.value());
        }
    }
    return fits;
}

template <class T>
bool read(T& out, Element from) {
    if constexpr (std::is_same_v<T, bool>) {
        return readTruth(out, from);
    } else if constexpr (std::is_enum_v<T>) {
        static_assert(
            requires { T{0}; }, "only an enum class holds every number that may come");
        std::underlying_type_t<T> number{};
        if (!read(number, from)) return false;
        out = static_cast<T>(number);
        return true;
    } else if constexpr (std::is_integral_v<T>) {
        std::int64_t number = 0;
        if (!readInteger(number, from) || !std::in_range<T>(number)) return false;
        out = static_cast<T>(number);
        return true;
    } else if constexpr (std::is_floating_point_v<T>) {
        double number = 0;
        if (!readNumber(number, from)) return false;
        out = static_cast<T>(number);
        return true;
    } else if constexpr (std::is_same_v<T, std::string>) {
        return readText(out, from);
    } else if constexpr (requires { T::of(from); }) {
        out = T::of(from);
        return true;
    } else if constexpr (requires { typename T::mapped_type; }) {
        return readMap(out, from);
    } else if constexpr (requires { out.emplace_back(); }) {
        return readList(out, from);
    } else if constexpr (requires { out.has_value(); }) {
        out.emplace();
        const bool fits = read(*out, from);
        if (!fits) out.reset();
        return fits;
    } else {
        return readFields(&out, fieldsOf<T>(), from);
    }
}

}  // namespace data
