/*
 * Converts parsed JSON into numbers, texts and whole records. The readers of single values ask for
 * the element's kind before they take it, and leave their output alone if it doesn't fit. Walk
 * steps through lists and objects in the same way, and readFields uses it to pair each value with
 * a field, whose own read function then writes to the record's memory.
 */
#include "data/record.h"

#include <simdjson.h>

#include <bit>
#include <charconv>
#include <cmath>

namespace data {
namespace {
using simdjson::dom::array;
using simdjson::dom::element_type;
using simdjson::dom::object;

// An Element holds the parser's own element as it is, so that record.h doesn't need to include the parser.
simdjson::dom::element in(Element from) { return std::bit_cast<simdjson::dom::element>(from); }

// An empty Element has no document behind it, and the parser would follow a null pointer to find
// its type, so it counts as null.
element_type kind(Element from) { return from.text ? in(from).type() : element_type::NULL_VALUE; }

// Only for an element that holds a T.
template <class T>
T as(Element from) {
    return in(from).get<T>().value_unsafe();
}

std::string_view trimmed(std::string_view text) {
    while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
    while (!text.empty() && text.back() == ' ') text.remove_suffix(1);
    return text;
}

// The whole text must be a number. from_chars stops at the first character it can't use, so the
// check of the end rejects "12a"; it does accept "inf" and "nan", which isfinite rejects.
std::optional<double> toNumber(std::string_view text) {
    text = trimmed(text);
    double number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(number)) return {};
    return number;
}

// No server sends larger numbers. Within this limit, sums and differences can't overflow.
constexpr std::int64_t largest = std::int64_t(1) << 53;
constexpr bool readable(std::int64_t number) { return number >= -largest && number <= largest; }

std::optional<std::int64_t> whole(std::optional<double> number) {
    // The comparison is negated so that NaN fails as well. The range check must come before the
    // cast, which is undefined for numbers that don't fit. The cast drops the fraction: 2.9 gives
    // 2 and -2.9 gives -2.
    if (!number || !(std::abs(*number) <= static_cast<double>(largest))) return {};
    return static_cast<std::int64_t>(*number);
}

template <class Number>
std::string decimal(Number number) {
    // Doubles are written without an exponent, and 1e308 alone has 309 digits. The buffer holds
    // any of them, so the error of to_chars isn't looked at.
    char digits[400];
    if constexpr (std::is_floating_point_v<Number>)
        return {digits, std::to_chars(digits, std::end(digits), number, std::chars_format::fixed).ptr};
    else
        return {digits, std::to_chars(digits, std::end(digits), number).ptr};
}

// Members usually come in the order of the fields, so the search starts behind the last one found.
std::size_t indexOf(std::string_view name, Fields fields, std::size_t likely) {
    for (std::size_t i = likely; i < fields.size(); ++i)
        if (fields[i].name == name) return i;
    // After an unknown name, `likely` is beyond the last field. The limit keeps this search inside
    // the list, and it then covers all fields.
    for (std::size_t i = 0; i < std::min(likely, fields.size()); ++i)
        if (fields[i].name == name) return i;
    return fields.size();
}
}  // namespace

// Tries the text as an integer first, which keeps all digits exact, and as a double only if that
// fails. So "3.0" gives 3 and "1e3" gives 1000. Digits too many for 64 bits also go the second
// way, where whole() rejects them.
std::optional<std::int64_t> toInteger(std::string_view text) {
    text = trimmed(text);
    std::int64_t number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error == std::errc() && end == text.data() + text.size())
        return readable(number) ? std::optional(number) : std::nullopt;
    return whole(toNumber(text));
}

// Commas and semicolons count the same, so "20701,10;20702,2" gives 20701, 10, 20702, 2. A part
// that isn't an integer or doesn't fit an int is left out, and the numbers behind it move up.
std::vector<int> toIntegers(std::string_view text) {
    std::vector<int> all;
    while (!text.empty()) {
        const auto end = std::min(text.find_first_of(",;"), text.size());
        const auto number = toInteger(text.substr(0, end));
        if (number && std::in_range<int>(*number)) all.push_back(static_cast<int>(*number));
        // Behind the last part there is no separator to skip, and remove_prefix must not go past
        // the end of the text.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return all;
}

bool isNull(Element from) { return kind(from) == element_type::NULL_VALUE; }
bool isList(Element from) { return kind(from) == element_type::ARRAY; }
bool isObject(Element from) { return kind(from) == element_type::OBJECT; }

bool readInteger(std::int64_t& out, Element from) {
    std::optional<std::int64_t> number;
    switch (kind(from)) {
        case element_type::INT64:
            if (const auto given = as<std::int64_t>(from); readable(given)) number = given;
            break;
        case element_type::BOOL:
            out = as<bool>(from);
            return true;
        case element_type::DOUBLE:
            number = whole(as<double>(from));
            break;
        case element_type::STRING:
            number = toInteger(as<std::string_view>(from));
            break;
        // Unsigned elements end up here too. The parser uses that type only for numbers above the
        // range of int64, which are beyond the limit anyway.
        default:
            break;
    }
    if (number) out = *number;
    return number.has_value();
}

bool readNumber(double& out, Element from) {
    std::optional<double> number;
    switch (kind(from)) {
        case element_type::DOUBLE:
            number = as<double>(from);
            break;
        case element_type::INT64:
            number = static_cast<double>(as<std::int64_t>(from));
            break;
        case element_type::BOOL:
            number = as<bool>(from);
            break;
        case element_type::STRING:
            number = toNumber(as<std::string_view>(from));
            break;
        default:
            break;
    }
    if (!whole(number)) return false;  // so that every number can be rounded to an integer
    // Only the range was tested with whole(); the number itself keeps its fraction.
    out = *number;
    return true;
}

// Unlike the readers of numbers, this one takes unsigned numbers above the int64 range, with all
// their digits, but no bool. A double such as 1e21 is written out in full.
bool readText(std::string& out, Element from) {
    switch (kind(from)) {
        case element_type::STRING:
            out = as<std::string_view>(from);
            return true;
        case element_type::INT64:
            out = decimal(as<std::int64_t>(from));
            return true;
        case element_type::UINT64:
            out = decimal(as<std::uint64_t>(from));
            return true;
        case element_type::DOUBLE:
            out = decimal(as<double>(from));
            return true;
        default:
            return false;
    }
}

// A text is not parsed as a number here: it is false only if it is empty, "0" or "false", so "0.0"
// is true. Everything else goes through readNumber, and a list, an object or null gives false as
// the result of the call.
bool readTruth(bool& out, Element from) {
    if (kind(from) == element_type::STRING) {
        const std::string_view text = as<std::string_view>(from);
        out = !text.empty() && text != "0" && text != "false";
        return true;
    }
    double number = 0;
    if (!readNumber(number, from)) return false;
    out = number != 0;
    return true;
}

// Elements of a list or members of an object that are read; the rest is passed over. Tables and answers have a few
// thousand, and a list made to harm would keep the game busy for seconds.
constexpr std::size_t mostElements = 50'000;

// Walk takes its size from here, so the limit ends every walk, and readList reserves no more than
// that.
std::size_t count(Element from) {
    const std::size_t all = isList(from) ? as<array>(from).size() : isObject(from) ? as<object>(from).size() : 0;
    return std::min(all, mostElements);
}

// For a value that is neither list nor object, next_ stays empty. The size is 0 then, so next()
// returns before it would use it.
Walk::Walk(Element from) : size_(count(from)), list_(isList(from)) {
    if (list_)
        next_ = std::bit_cast<Element>(as<array>(from).begin());
    else if (isObject(from))
        next_ = std::bit_cast<Element>(as<object>(from).begin());
}

// Must be called before the first value() or key(). It takes the current element and moves the
// iterator on at once, so next_ is one step ahead of value_.
bool Walk::next() {
    if (index_ == size_) return false;
    ++index_;
    if (list_) {
        auto at = std::bit_cast<array::iterator>(next_);
        value_ = std::bit_cast<Element>(*at);
        next_ = std::bit_cast<Element>(++at);
    } else {
        auto at = std::bit_cast<object::iterator>(next_);
        key_ = at.key();
        value_ = std::bit_cast<Element>(at.value());
        next_ = std::bit_cast<Element>(++at);
    }
    return true;
}

// next() has already raised index_, so the first element of a list has the key "1". That text lies
// in the Walk's own buffer and is overwritten by the next call, so a caller that keeps it must
// copy it, as readMap does.
std::string_view Walk::key() {
    if (!list_) return key_;
    return {digits_, std::to_chars(digits_, std::end(digits_), index_).ptr};
}

bool Walk::number(std::int64_t& out) const {
    const auto number = list_ ? std::optional<std::int64_t>(index_) : toInteger(key_);
    if (number) out = *number;
    return number.has_value();
}

// The keys only give the order: {"10": a, "2": b} becomes b, a, and gaps between keys vanish. A
// single key that isn't an integer rejects the whole object, while an empty object gives an empty
// list.
std::optional<std::vector<Element>> numbered(Element from) {
    if (!isObject(from)) return {};
    std::vector<std::pair<std::int64_t, Element>> members;
    for (Walk walk(from); walk.next();) {
        std::int64_t key = 0;
        if (!walk.number(key)) return {};
        members.emplace_back(key, walk.value());
    }
    // Stable, so that equal keys such as "1" and "01" stay in the order of the text.
    std::ranges::stable_sort(members, {}, &std::pair<std::int64_t, Element>::first);
    std::vector<Element> values;
    for (const auto& [key, value] : members) values.push_back(value);
    return values;
}

// `fields` must belong to the type that `record` points to, since each value is written at a byte
// offset that nothing checks.
bool readFields(void* record, Fields fields, Element from, std::string* faults) {
    const bool list = isList(from);
    if (!list && !isObject(from)) return false;
    const auto fault = [&](std::string_view what, std::string_view name) {
        if (!faults) return;
        if (!faults->empty()) *faults += ", ";
        faults->append(what).append(" '").append(name) += '\'';
    };
    bool fits = true;
    // In a list this is the position of the value. In an object it is the field found last, and
    // the loop's increment makes it the first guess for the next member.
    std::size_t index = 0;
    for (Walk walk(from); walk.next(); ++index) {
        const std::string_view name = list ? "" : walk.key();
        if (!list) index = indexOf(name, fields, index);
        if (index >= fields.size()) {
            fault("unknown field", name);
            continue;
        }
        const Field& field = fields[index];
        // Null leaves the field as it was and isn't a fault. A wrong value doesn't end the loop,
        // so the other fields are filled even when the result is false.
        if (isNull(walk.value()) || field.read(static_cast<char*>(record) + field.place, walk.value())) continue;
        fits = false;
        fault("wrong value in", field.name);
    }
    return fits;
}

}  // namespace data
