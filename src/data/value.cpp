#include "data/value.h"

#include <simdjson.h>

#include <bit>

namespace data {
namespace {
// A parsed text that knows its owners, so that any place in it can lead back to them.
struct Text : simdjson::dom::document, std::enable_shared_from_this<Text> {};
}  // namespace

Value Value::of(Element element) {
    if (!element.text) return {};
    const auto* document = static_cast<const simdjson::dom::document*>(element.text);
    return Value(static_cast<const Text*>(document)->shared_from_this(), element);
}

std::optional<Value> Value::parse(std::string_view text, std::string* why) {
    thread_local simdjson::dom::parser parser;  // keeps its working space; the document is the value's own
    const auto document = std::make_shared<Text>();
    const auto root = parser.parse_into_document(*document, text.data(), text.size());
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
