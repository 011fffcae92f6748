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

// Records read themselves: a plain aggregate is filled from JSON by the names of its fields, without a list to keep in
// step. Any record works that has no base class and no constructor, holding numbers, bool, enum classes, std::string,
// std::optional, std::vector, maps with text or integer keys, further such records, and data::Value for what differs by
// kind. An enum keeps numbers that it has no name for.
//
// The one thing to write for a record is the line that makes its table of fields, in a source file of the nearest
// folder called `records` (those compile without optimising in checked builds); records inside it come along:
//
//     #include "data/fields.h"
//     template data::Fields data::fieldsOf<Mail>();
//
// Without it the linker misses `data::fieldsOf<Mail>()`. A record used in one source file alone, as in a test, needs
// only the include.
namespace data {

// Where a value stands in a parsed JSON text; data/value.h has the handle that keeps the text alive.
struct Element {
    const void* text{};
    std::size_t place{};
};

struct Field {
    std::string_view name;
    enum Plain : std::uint8_t { no, int32, int64, text } plain;  // what has a short way
    std::size_t place;                                           // bytes from the record's begin
    bool (*read)(void* field, Element from);  // false when the value is of a kind that the field can't take
};
using Fields = std::span<const Field>;

// The fields of a record in their order.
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
std::vector<int> toIntegers(std::string_view text);  // of a list in a text: "20701,10;20702,2"

// Steps through the elements of a list or the members of an object; anything else has none.
class Walk {
public:
    explicit Walk(Element from);
    bool next();
    std::string_view key();                // a list's elements are "1", "2", ...
    bool number(std::int64_t& out) const;  // the key as a number; false when it is none
    Element value() const { return value_; }

private:
    Element value_;
    std::size_t next_ = 0, end_ = 0, index_ = 0;  // places in the text, and the elements passed
    bool list_ = false;
    char digits_[20];
};

// The number of elements or members; 0 for anything else.
std::size_t count(Element from);

// The values of an object whose keys are numbers, in the order of these; nothing for anything else.
std::optional<std::vector<Element>> numbered(Element from);

// Fills a record from an object by name, or from a list by position. Unknown fields are passed over and missing ones
// keep what they hold. False when something had the wrong kind; `faults`, if given, then tells, and names unknown
// fields too.
bool readFields(void* record, Fields fields, Element from, std::string* faults = nullptr);

// Reads any type that a record may hold. False when the value is of another kind; numbers and texts stand for each
// other.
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

bool readList(std::vector<int>& out, Element from);  // the same, faster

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
