#include "data/record.h"

#include <simdjson.h>

#include <charconv>
#include <cmath>

namespace data {
namespace {
using simdjson::internal::tape_ref;
using simdjson::internal::tape_type;

// The parser's own handle. Its large header stays out of ours, and its fast inner parts are all that reading needs.
tape_ref in(Element from) { return {static_cast<const simdjson::dom::document*>(from.text), from.place}; }

tape_type kind(Element from) { return from.text ? in(from).tape_ref_type() : tape_type::NULL_VALUE; }

std::string_view trimmed(std::string_view text) {
    while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
    while (!text.empty() && text.back() == ' ') text.remove_suffix(1);
    return text;
}

std::optional<double> toNumber(std::string_view text) {
    text = trimmed(text);
    double number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(number)) return {};
    return number;
}

std::optional<std::int64_t> whole(std::optional<double> number) {
    constexpr double limit = 9223372036854775808.0;
    if (!number || !(*number >= -limit && *number < limit)) return {};
    return static_cast<std::int64_t>(*number);
}

template <class Number>
std::string decimal(Number number) {
    char digits[400];
    if constexpr (std::is_floating_point_v<Number>)
        return {digits, std::to_chars(digits, std::end(digits), number, std::chars_format::fixed).ptr};
    else
        return {digits, std::to_chars(digits, std::end(digits), number).ptr};
}

// The short way for what most fields are.
bool readInt(int& out, Element from) {
    if (kind(from) != tape_type::INT64) return false;
    const auto number = in(from).next_tape_value<std::int64_t>();
    if (!std::in_range<int>(number)) return false;
    out = static_cast<int>(number);
    return true;
}

// Members mostly come in the order of the fields, so the search begins behind the last one found.
std::size_t indexOf(std::string_view name, Fields fields, std::size_t likely) {
    for (std::size_t i = likely; i < fields.size(); ++i)
        if (fields[i].name == name) return i;
    for (std::size_t i = 0; i < std::min(likely, fields.size()); ++i)
        if (fields[i].name == name) return i;
    return fields.size();
}
}  // namespace

std::optional<std::int64_t> toInteger(std::string_view text) {
    if (!text.empty() && text.size() < 19) {  // most texts are plain digits, and replies are full of them
        std::int64_t number = 0;
        std::size_t digits = 0;
        for (; digits < text.size() && text[digits] >= '0' && text[digits] <= '9'; ++digits)
            number = number * 10 + (text[digits] - '0');
        if (digits == text.size()) return number;
    }
    text = trimmed(text);
    std::int64_t number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error == std::errc() && end == text.data() + text.size()) return number;
    return whole(toNumber(text));
}

std::vector<int> toIntegers(std::string_view text) {
    std::vector<int> all;
    while (!text.empty()) {
        const auto end = std::min(text.find_first_of(",;"), text.size());
        const auto number = toInteger(text.substr(0, end));
        if (number && std::in_range<int>(*number)) all.push_back(static_cast<int>(*number));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return all;
}

bool isNull(Element from) { return kind(from) == tape_type::NULL_VALUE; }
bool isList(Element from) { return kind(from) == tape_type::START_ARRAY; }
bool isObject(Element from) { return kind(from) == tape_type::START_OBJECT; }

bool readInteger(std::int64_t& out, Element from) {
    std::optional<std::int64_t> number;
    switch (kind(from)) {
        case tape_type::INT64:
            out = in(from).next_tape_value<std::int64_t>();
            return true;
        case tape_type::TRUE_VALUE:
            out = 1;
            return true;
        case tape_type::FALSE_VALUE:
            out = 0;
            return true;
        case tape_type::DOUBLE:
            number = whole(in(from).next_tape_value<double>());
            break;
        case tape_type::STRING:
            number = toInteger(in(from).get_string_view());
            break;
        default:
            break;
    }
    if (number) out = *number;
    return number.has_value();
}

bool readNumber(double& out, Element from) {
    switch (kind(from)) {
        case tape_type::DOUBLE:
            out = in(from).next_tape_value<double>();
            return true;
        case tape_type::INT64:
            out = static_cast<double>(in(from).next_tape_value<std::int64_t>());
            return true;
        case tape_type::UINT64:
            out = static_cast<double>(in(from).next_tape_value<std::uint64_t>());
            return true;
        case tape_type::TRUE_VALUE:
            out = 1;
            return true;
        case tape_type::FALSE_VALUE:
            out = 0;
            return true;
        case tape_type::STRING:
            break;
        default:
            return false;
    }
    const auto number = toNumber(in(from).get_string_view());
    if (number) out = *number;
    return number.has_value();
}

bool readText(std::string& out, Element from) {
    switch (kind(from)) {
        case tape_type::STRING:
            out = in(from).get_string_view();
            return true;
        case tape_type::INT64:
            out = decimal(in(from).next_tape_value<std::int64_t>());
            return true;
        case tape_type::UINT64:
            out = decimal(in(from).next_tape_value<std::uint64_t>());
            return true;
        case tape_type::DOUBLE:
            out = decimal(in(from).next_tape_value<double>());
            return true;
        default:
            return false;
    }
}

bool readTruth(bool& out, Element from) {
    if (kind(from) == tape_type::STRING) {
        const std::string_view text = in(from).get_string_view();
        out = !text.empty() && text != "0" && text != "false";
        return true;
    }
    double number = 0;
    if (!readNumber(number, from)) return false;
    out = number != 0;
    return true;
}

Walk::Walk(Element from) : value_(from), list_(isList(from)) {
    if (!list_ && !isObject(from)) return;
    next_ = from.place + 1;
    end_ = in(from).after_element() - 1;
}

bool Walk::next() {
    if (next_ == end_) return false;
    ++index_;
    value_.place = list_ ? next_ : next_ + 1;  // a member's key stands before its value
    next_ = in(value_).after_element();
    return true;
}

std::string_view Walk::key() {
    if (!list_) return in({value_.text, value_.place - 1}).get_string_view();
    return {digits_, std::to_chars(digits_, std::end(digits_), index_).ptr};
}

std::size_t count(Element from) {
    if (!isList(from) && !isObject(from)) return 0;
    const std::size_t known = in(from).scope_count();
    if (known < 0xffffff) return known;  // the parser counts no further
    std::size_t count = 0;
    for (Walk walk(from); walk.next();) ++count;
    return count;
}

std::optional<std::vector<Element>> numbered(Element from) {
    if (!isObject(from)) return {};
    std::vector<std::pair<std::int64_t, Element>> members;
    for (Walk walk(from); walk.next();) {
        const auto key = toInteger(walk.key());
        if (!key) return {};
        members.emplace_back(*key, walk.value());
    }
    std::ranges::stable_sort(members, {}, &std::pair<std::int64_t, Element>::first);
    std::vector<Element> values;
    for (const auto& [key, value] : members) values.push_back(value);
    return values;
}

bool readFields(void* record, Fields fields, Element from, std::string* faults) {
    const bool list = isList(from);
    if (!list && !isObject(from)) return false;
    const auto fault = [&](std::string_view what, std::string_view name) {
        if (!faults) return;
        if (!faults->empty()) *faults += ", ";
        faults->append(what).append(" '").append(name) += '\'';
    };
    bool fits = true;
    std::size_t index = 0;
    // As Walk does, but written out: nearly all that comes from the server passes through here.
    const std::size_t end = in(from).after_element() - 1;
    Element value = from;
    for (std::size_t next = from.place + 1; next != end; next = in(value).after_element(), ++index) {
        value.place = list ? next : next + 1;
        const std::string_view name = list ? "" : in({from.text, next}).get_string_view();
        if (!list) index = indexOf(name, fields, index);
        if (index >= fields.size()) {
            fault("unknown field", name);
            continue;
        }
        const Field& field = fields[index];
        void* const place = static_cast<char*>(record) + field.place;
        if (field.isInt && readInt(*static_cast<int*>(place), value)) continue;
        if (isNull(value) || field.read(place, value)) continue;
        fits = false;
        fault("wrong value in", field.name);
    }
    return fits;
}

}  // namespace data
