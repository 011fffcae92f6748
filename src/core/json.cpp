/*
 * Builds JSON values in memory and writes them as text without spaces. The writing operator[] and
 * push_back turn a value into an object or a list when it isn't one yet. dump walks the tree
 * through write, which calls itself for nested parts and appends to one shared string. toValue
 * goes through that text to reach the reading type.
 */
#include "core/json.h"

#include <charconv>
#include <cmath>

#include "stage/text.h"

namespace {

void writeText(std::string& out, const std::string& text) {
    static constexpr char digits[] = "0123456789abcdef";
    out += '"';
    for (const char c : stage::encode(stage::decode(text))) {
        // Unsigned, because bytes from 0x80 up may be negative as char and would pass for control
        // characters below.
        const auto code = static_cast<unsigned char>(c);
        if (c == '"' || c == '\\')
            (out += '\\') += c;
        else if (c == '\n')
            out += "\\n";
        else if (code < 0x20)
            ((out += "\\u00") += digits[code >> 4]) += digits[code & 15];
        else
            out += c;
    }
    out += '"';
}

void writeNumber(std::string& out, double number) {
    char text[32];
    // JSON has no infinity or NaN, so these are written as 0. The shortest exact form fits well
    // within 32 characters; 2.0 comes out as 2.
    const auto end = std::to_chars(text, text + sizeof text, std::isfinite(number) ? number : 0.0).ptr;
    out.append(text, end);
}

}  // namespace

Json::Json(std::initializer_list<Json> parts) {
    const auto isMember = [](const Json& part) {
        const List* pair = std::get_if<List>(&part.value_);
        return pair && pair->size() == 2 && std::holds_alternative<std::string>(pair->front().value_);
    };
    // all_of is true for no parts, so the size check is what makes an empty list an array.
    if (parts.size() == 0 || !std::ranges::all_of(parts, isMember)) {
        value_ = List(parts);
        return;
    }
    Object members;
    for (const Json& part : parts) {
        const List& pair = std::get<List>(part.value_);
        // Repeated names are all kept and written; a look-up finds the first.
        members.emplace_back(std::get<std::string>(pair[0].value_), pair[1]);
    }
    value_ = std::move(members);
}

// A value that isn't an object is replaced by an empty one first. Adding a member can move the
// others, so don't hold the returned reference across another insertion.
Json& Json::operator[](std::string_view name) {
    if (!isObject()) value_ = Object{};
    Object& members = std::get<Object>(value_);
    const auto found = std::ranges::find(members, name, &Object::value_type::first);
    return found != members.end() ? found->second : members.emplace_back(name, Json()).second;
}

const Json& Json::operator[](std::string_view name) const {
    static const Json none;
    const Object* members = std::get_if<Object>(&value_);
    if (!members) return none;
    const auto found = std::ranges::find(*members, name, &Object::value_type::first);
    return found != members->end() ? found->second : none;
}

void Json::push_back(Json element) {
    if (!std::holds_alternative<List>(value_)) value_ = List{};
    std::get<List>(value_).push_back(std::move(element));
}

void Json::write(std::string& out) const {
    const auto separated = [&out](const auto& parts, const auto& writePart) {
        for (bool first = true; const auto& part : parts) {
            if (!std::exchange(first, false)) out += ',';
            writePart(part);
        }
    };
    if (const bool* truth = std::get_if<bool>(&value_)) {
        out += *truth ? "true" : "false";
    } else if (const auto* number = std::get_if<std::int64_t>(&value_)) {
        out += std::to_string(*number);
    } else if (const double* fraction = std::get_if<double>(&value_)) {
        writeNumber(out, *fraction);
    } else if (const auto* text = std::get_if<std::string>(&value_)) {
        writeText(out, *text);
    } else if (const List* list = std::get_if<List>(&value_)) {
        out += '[';
        separated(*list, [&](const Json& element) { element.write(out); });
        out += ']';
    } else if (const Object* members = std::get_if<Object>(&value_)) {
        out += '{';
        separated(*members, [&](const auto& member) {
            writeText(out, member.first);
            out += ':';
            member.second.write(out);
        });
        out += '}';
    } else {
        out += "null";
    }
}

std::string Json::dump() const {
    std::string out;
    write(out);
    return out;
}

// Text that can't be parsed gives a default Value.
Value toValue(const Json& json) { return Value::parse(json.dump()).value_or(Value()); }
