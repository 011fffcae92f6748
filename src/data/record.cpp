#include "data/record.h"

#include <simdjson.h>

#include <charconv>
#include <cmath>
#include <cstring>

namespace data {
namespace {
using simdjson::internal::tape_ref;
using simdjson::internal::tape_type;

// The inner handle of the parser, because reading a reply through its public interface takes longer than parsing it.
// When a new version of the parser changes its layout, tests/data/parser_layout_test.cpp fails.
tape_ref in(Element from) { return {static_cast<const simdjson::dom::document*>(from.text), from.place}; }

tape_type kind(Element from) { return from.text ? in(from).tape_ref_type() : tape_type::NULL_VALUE; }

template <class Word>
Word load(const char* from) {
    Word word;
    std::memcpy(&word, from, sizeof word);
    return word;
}

// Converts up to eight digits at once. Always reads eight characters, whatever `size` is. Returns nothing when a
// character is no digit.
[[gnu::always_inline]] inline bool eightDigits(std::uint64_t& out, const char* text, std::size_t size) {
    constexpr std::uint64_t zeros = 0x3030303030303030, high = 0xf0f0f0f0f0f0f0f0;
    std::uint64_t word = load<std::uint64_t>(text);
    if (size < 8) word = word << (64 - 8 * size) | zeros >> (8 * size);
    if ((word & high) != zeros || ((word + 0x0606060606060606) & high) != zeros) return false;
    word = (word - zeros) * 10 + ((word - zeros) >> 8);
    out =
        ((word & 0x000000ff000000ff) * 0x000f424000000064 + ((word >> 16) & 0x000000ff000000ff) * 0x0000271000000001) >>
        32;
    return true;
}

// Most texts that hold a number are plain digits, and replies are full of them. Only for texts of the parser, which
// have room behind them.
[[gnu::always_inline]] inline bool plainDigits(std::int64_t& out, std::string_view text) {
    if (text.empty() || text.size() > 15) return false;
    std::uint64_t high = 0, low = 0;
    const std::size_t before = text.size() > 8 ? text.size() - 8 : 0;
    if (before && !eightDigits(high, text.data(), before)) return false;
    if (!eightDigits(low, text.data() + before, text.size() - before)) return false;
    out = static_cast<std::int64_t>(high * 100000000 + low);
    return true;
}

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

// No server sends larger numbers. Within this limit, sums and differences can't overflow.
constexpr std::int64_t largest = std::int64_t(1) << 53;
constexpr bool readable(std::int64_t number) { return number >= -largest && number <= largest; }

std::optional<std::int64_t> whole(std::optional<double> number) {
    if (!number || !(std::abs(*number) <= static_cast<double>(largest))) return {};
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

// Words and texts of the parser for the innermost loops. Its own handle looks both up at each step; here they stay in
// registers while fields are written.
struct Tape {
    explicit Tape(Element from) : words(in(from).doc->tape.get()), texts(in(from).doc->string_buf.get()) {}

    tape_type type(std::size_t place) const { return static_cast<tape_type>(words[place] >> 56); }
    std::int64_t integer(std::size_t place) const { return static_cast<std::int64_t>(words[place + 1]); }
    std::string_view text(std::size_t place) const {
        const auto* size = reinterpret_cast<const char*>(texts + (words[place] & simdjson::internal::JSON_VALUE_MASK));
        return {size + sizeof(std::uint32_t), load<std::uint32_t>(size)};
    }

    const std::uint64_t* words;
    const std::uint8_t* texts;
};

// Copies the bytes, because the field may be an enum.
template <class Number>
void store(void* out, Number number) {
    std::memcpy(out, &number, sizeof number);
}

// The fast way for most fields: whole numbers, as such or as digits in a text, and texts. Returns the number of words
// that the value takes; 0 when it needs the slow way.
[[gnu::always_inline]] inline std::size_t readPlain(Field::Plain wanted, void* out, Tape tape, std::size_t place) {
    std::int64_t number = 0;
    std::size_t words = 2;
    if (tape.type(place) == tape_type::INT64) {
        number = tape.integer(place);
    } else if (tape.type(place) == tape_type::STRING) {
        words = 1;
        const std::string_view text = tape.text(place);
        if (wanted == Field::text) return static_cast<std::string*>(out)->assign(text), words;
        if (!plainDigits(number, text)) return 0;
    } else {
        return 0;
    }
    if (wanted == Field::int32 && std::in_range<std::int32_t>(number))
        return store(out, static_cast<std::int32_t>(number)), words;
    if (wanted == Field::int64 && readable(number)) return store(out, number), words;
    return 0;
}

// Names are short, so whole words are compared. They may overlap in the middle.
[[gnu::always_inline]] inline bool same(std::string_view a, std::string_view b) {
    const std::size_t size = a.size();
    if (size != b.size()) return false;
    const auto ends = [&]<class Word>(Word) {
        const std::size_t last = size - sizeof(Word);
        return load<Word>(a.data()) == load<Word>(b.data()) &&
               load<Word>(a.data() + last) == load<Word>(b.data() + last);
    };
    if (size > 16) return a == b;
    if (size >= 8) return ends(std::uint64_t());
    if (size >= 4) return ends(std::uint32_t());
    if (size >= 2) return ends(std::uint16_t());
    return a == b;
}

// Members usually come in the order of the fields, so the search starts behind the last one found.
std::size_t indexOf(std::string_view name, Fields fields, std::size_t likely) {
    for (std::size_t i = likely; i < fields.size(); ++i)
        if (same(fields[i].name, name)) return i;
    for (std::size_t i = 0; i < std::min(likely, fields.size()); ++i)
        if (same(fields[i].name, name)) return i;
    return fields.size();
}

// Reads the members of an object from `key` on, as long as they are plain and in the order of the fields, as nearly all
// are. Moves `key` and `index` behind the last one read.
void readInOrder(void* record, Fields fields, Tape tape, std::size_t& key, std::size_t& index) {
    std::size_t at = key, i = index;
    for (; i < fields.size() && tape.type(at) == tape_type::STRING && same(fields[i].name, tape.text(at)); ++i) {
        const std::size_t words =
            readPlain(fields[i].plain, static_cast<char*>(record) + fields[i].place, tape, at + 1);
        if (!words) break;
        at += 1 + words;
    }
    key = at, index = i;
}
}  // namespace

std::optional<std::int64_t> toInteger(std::string_view text) {
    text = trimmed(text);
    std::int64_t number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error == std::errc() && end == text.data() + text.size())
        return readable(number) ? std::optional(number) : std::nullopt;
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
            if (const auto given = in(from).next_tape_value<std::int64_t>(); readable(given)) number = given;
            break;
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
            if (plainDigits(out, in(from).get_string_view())) return true;
            number = toInteger(in(from).get_string_view());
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
        case tape_type::DOUBLE:
            number = in(from).next_tape_value<double>();
            break;
        case tape_type::INT64:
            number = static_cast<double>(in(from).next_tape_value<std::int64_t>());
            break;
        case tape_type::TRUE_VALUE:
            number = 1;
            break;
        case tape_type::FALSE_VALUE:
            number = 0;
            break;
        case tape_type::STRING:
            number = toNumber(in(from).get_string_view());
            break;
        default:
            break;
    }
    if (!whole(number)) return false;  // so that every number can be rounded to an integer
    out = *number;
    return true;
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

// Elements of a list or members of an object that are read; the rest is passed over. Tables and answers have a few
// thousand, and a list made to harm would keep the game busy for seconds.
constexpr std::size_t mostElements = 50'000;

Walk::Walk(Element from) : value_(from), list_(isList(from)) {
    if (!list_ && !isObject(from)) return;
    next_ = from.place + 1;
    end_ = in(from).after_element() - 1;
}

bool Walk::next() {
    if (next_ == end_ || index_ == mostElements) return false;
    ++index_;
    value_.place = list_ ? next_ : next_ + 1;  // the key of a member stands before its value
    next_ = in(value_).after_element();
    return true;
}

std::string_view Walk::key() {
    if (!list_) return in({value_.text, value_.place - 1}).get_string_view();
    return {digits_, std::to_chars(digits_, std::end(digits_), index_).ptr};
}

bool Walk::number(std::int64_t& out) const {
    if (list_) return out = static_cast<std::int64_t>(index_), true;
    return readInteger(out, {value_.text, value_.place - 1});
}

std::size_t count(Element from) {
    if (!isList(from) && !isObject(from)) return 0;
    return std::min<std::size_t>(in(from).scope_count(), mostElements);
}

bool readList(std::vector<int>& out, Element from) {
    if (!isList(from)) return readList<std::vector<int>>(out, from);
    out.clear();
    out.reserve(count(from));
    bool fits = true;
    const std::size_t end = in(from).after_element() - 1;
    const Tape tape(from);
    for (Element value{from.text, from.place + 1}; value.place != end; value.place = in(value).after_element())
        if (int& number = out.emplace_back(); !readPlain(Field::int32, &number, tape, value.place))
            fits &= read(number, value);
    return fits;
}

std::optional<std::vector<Element>> numbered(Element from) {
    if (!isObject(from)) return {};
    std::vector<std::pair<std::int64_t, Element>> members;
    for (Walk walk(from); walk.next();) {
        std::int64_t key = 0;
        if (!walk.number(key)) return {};
        members.emplace_back(key, walk.value());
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
    // Does the same as Walk, but written out, because nearly all data from the server pass through here.
    const std::size_t end = in(from).after_element() - 1;
    const Tape tape(from);
    Element value = from;
    for (std::size_t next = from.place + 1;; ++index) {
        if (!list) readInOrder(record, fields, tape, next, index);
        if (next == end) return fits;
        value.place = list ? next : next + 1;
        const std::string_view name = list ? "" : tape.text(next);
        if (!list) index = indexOf(name, fields, index);
        if (index >= fields.size()) {
            fault("unknown field", name);
            next = in(value).after_element();
            continue;
        }
        const Field& field = fields[index];
        void* const place = static_cast<char*>(record) + field.place;
        if (const std::size_t words = readPlain(field.plain, place, tape, value.place)) {
            next = value.place + words;
            continue;
        }
        next = in(value).after_element();
        if (isNull(value) || field.read(place, value)) continue;
        fits = false;
        fault("wrong value in", field.name);
    }
}

}  // namespace data
