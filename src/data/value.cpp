#include "data/value.h"

#include <simdjson.h>

#include <bit>
#include <charconv>

namespace data {
namespace {
// A parsed text that knows its owners, so that each place in it can keep it alive.
struct Text : simdjson::dom::document, std::enable_shared_from_this<Text> {};

// Which half of a surrogate pair the escape "\uXXXX" at the start of the text is: 1 or 2; 0 for anything else.
int surrogate(std::string_view text) {
    unsigned code = 0;
    if (text.size() < 6 || !text.starts_with("\\u")) return 0;
    std::from_chars(text.data() + 2, text.data() + 6, code, 16);
    return code >= 0xd800 && code < 0xe000 ? 1 + (code >= 0xdc00) : 0;
}

// Number of bytes of the character or escape at the start of the text; 0 for a broken one.
std::size_t letterSize(std::string_view text) {
    if (const int half = surrogate(text)) return half == 1 && surrogate(text.substr(6)) == 2 ? 12 : 0;
    if (text.starts_with("\\\\")) return 2;
    const auto size = static_cast<std::size_t>(std::max(1, std::countl_one(static_cast<unsigned char>(text[0]))));
    return size <= text.size() && simdjson::validate_utf8(text.data(), size) ? size : 0;
}

// Servers cut player texts to a length, sometimes in the middle of an emoji. Then only that character is lost, not the
// reply.
std::string withWholeLetters(std::string_view text) {
    std::string whole;
    while (!text.empty()) {
        const std::size_t size = letterSize(text);
        whole += size ? text.substr(0, size) : "\uFFFD";
        text.remove_prefix(size ? size : surrogate(text) ? 6 : 1);
    }
    return whole;
}
}  // namespace

Value Value::of(Element element) {
    if (!element.text) return {};
    const auto* document = static_cast<const simdjson::dom::document*>(element.text);
    return Value(static_cast<const Text*>(document)->shared_from_this(), element);
}

std::optional<Value> Value::parse(std::string_view text, std::string* why) {
    thread_local simdjson::dom::parser parser;  // keeps its working memory; the document belongs to the value
    const auto document = std::make_shared<Text>();
    auto root = parser.parse_into_document(*document, text.data(), text.size());
    if (root.error() == simdjson::UTF8_ERROR || root.error() == simdjson::STRING_ERROR) {
        const std::string whole = withWholeLetters(text);
        root = parser.parse_into_document(*document, whole.data(), whole.size());
    }
    if (root.error()) {
        if (why) *why = simdjson::error_message(root.error());
        return {};
    }
    return Value(document, std::bit_cast<Element>(root.value_unsafe()));
}

bool Value::isText() const { return element_.text && std::bit_cast<simdjson::dom::element>(element_).is_string(); }

Value Value::operator[](std::string_view key) const {
    if (!isObject()) return {};
    const auto found = std::bit_cast<simdjson::dom::element>(element_).at_key(key);
    return found.error() ? Value() : Value(text_, std::bit_cast<Element>(found.value_unsafe()));
}

Value Value::at(std::size_t index) const {
    if (!isList()) return {};
    const auto found = std::bit_cast<simdjson::dom::element>(element_).at(index);
    return found.error() ? Value() : Value(text_, std::bit_cast<Element>(found.value_unsafe()));
}

std::size_t Value::size() const { return count(element_); }

std::int64_t Value::integer(std::int64_t otherwise) const {
    readInteger(otherwise, element_);
    return otherwise;
}

double Value::number(double otherwise) const {
    readNumber(otherwise, element_);
    return otherwise;
}

std::string Value::text(std::string_view otherwise) const {
    std::string text;
    return readText(text, element_) ? text : std::string(otherwise);
}

bool Value::truth() const {
    bool truth = false;
    readTruth(truth, element_);
    return truth;
}

std::string Value::dump() const {
    return element_.text ? simdjson::minify(std::bit_cast<simdjson::dom::element>(element_)) : "null";
}

}  // namespace data
