#include "data/record.h"

#include <simdjson.h>

#include <bit>
#include <charconv>
#include <cmath>

namespace data {
namespace {
using simdjson::dom::element_type;
using List = simdjson::dom::array;
using Object = simdjson::dom::object;
constexpr auto ok = simdjson::SUCCESS;

// The parser's own handles are two words as well; Element only keeps its large header out of ours.
simdjson::dom::element in(Element from) { return std::bit_cast<simdjson::dom::element>(from); }

element_type kind(Element from) { return from.text ? in(from).type() : element_type::NULL_VALUE; }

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

bool isNull(Element from) { return kind(from) == element_type::NULL_VALUE; }
bool isList(Element from) { return kind(from) == element_type::ARRAY; }
bool isObject(Element from) { return kind(from) == element_type::OBJECT; }

bool readInteger(std::int64_t& out, Element from) {
    std::optional<std::int64_t> number;
    switch (kind(from)) {
        case element_type::INT64:
            number = in(from).get_int64().value_unsafe();
            break;
        case element_type::DOUBLE:
            number = whole(in(from).get_double().value_unsafe());
            break;
        case element_type::BOOL:
            number = in(from).get_bool().value_unsafe();
            break;
        case element_type::STRING:
            number = toInteger(in(from).get_string().value_unsafe());
            break;
        default:
            break;
    }
    if (number) out = *number;
    return number.has_value();
}

bool readNumber(double& out, Element from) {
    std::optional<double> number;
    switch (kind(from)) {
        case element_type::INT64:
        case element_type::UINT64:
        case element_type::DOUBLE:
            number = in(from).get_double().value_unsafe();
            break;
        case element_type::BOOL:
            number = in(from).get_bool().value_unsafe();
            break;
        case element_type::STRING:
            number = toNumber(in(from).get_string().value_unsafe());
            break;
        default:
            break;
    }
    if (number) out = *number;
    return number.has_value();
}

bool readText(std::string& out, Element from) {
    switch (kind(from)) {
        case element_type::STRING:
            out = in(from).get_string().value_unsafe();
            return true;
        case element_type::INT64:
            out = decimal(in(from).get_int64().value_unsafe());
            return true;
        case element_type::UINT64:
            out = decimal(in(from).get_uint64().value_unsafe());
            return true;
        case element_type::DOUBLE:
            out = decimal(in(from).get_double().value_unsafe());
            return true;
        default:
            return false;
    }
}

bool readTruth(bool& out, Element from) {
    switch (kind(from)) {
        case element_type::BOOL:
            out = in(from).get_bool().value_unsafe();
            return true;
        case element_type::INT64:
        case element_type::UINT64:
        case element_type::DOUBLE:
            out = in(from).get_double().value_unsafe() != 0;
            return true;
        case element_type::STRING: {
            const std::string_view text = in(from).get_string().value_unsafe();
            out = !text.empty() && text != "0" && text != "false";
            return true;
        }
        default:
            return false;
    }
}

Walk::Walk(Element from) : list_(isList(from)) {
    if (list_) {
        const List list = in(from).get_array().value_unsafe();
        at_ = std::bit_cast<Element>(list.begin());
        end_ = std::bit_cast<Element>(list.end());
    } else if (isObject(from)) {
        const Object object = in(from).get_object().value_unsafe();
        at_ = std::bit_cast<Element>(object.begin());
        end_ = std::bit_cast<Element>(object.end());
    }
}

bool Walk::next() {
    if (at_.place == end_.place) return false;
    ++index_;
    if (list_) {
        auto at = std::bit_cast<List::iterator>(at_);
        value_ = std::bit_cast<Element>(*at);
        key_ = {digits_, std::to_chars(digits_, std::end(digits_), index_).ptr};
        at_ = std::bit_cast<Element>(++at);
    } else {
        auto at = std::bit_cast<Object::iterator>(at_);
        value_ = std::bit_cast<Element>(at.value());
        key_ = at.key();
        at_ = std::bit_cast<Element>(++at);
    }
    return true;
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
    for (Walk walk(from); walk.next(); ++index) {
        if (!list) index = indexOf(walk.key(), fields, index);
        if (index >= fields.size()) {
            fault("unknown field", walk.key());
            continue;
        }
        const Field& field = fields[index];
        if (isNull(walk.value()) || field.read(static_cast<char*>(record) + field.place, walk.value())) continue;
        fits = false;
        fault("wrong value in", field.name);
    }
    return fits;
}

}  // namespace data
