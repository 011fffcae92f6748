#pragma once
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

#include "data/value.h"

// data::Value reads JSON that came from outside; Json is what the client writes: request fields and settings.
//
//     Json fields = {{"position", 2001}, {"general", {10012, 10013}}};
//
// A list of pairs that begin with a text is an object; any other list is an array. This is a small class of our own
// because every window writes fields, and a full library would treble the time that each window takes to compile.
class Json {
public:
    using List = std::vector<Json>;
    using Object = std::vector<std::pair<std::string, Json>>;  // in the order of writing

    Json() = default;
    Json(std::same_as<bool> auto truth) : value_(truth) {}
    Json(std::integral auto number) requires(!std::same_as<decltype(number), bool>)
        : value_(static_cast<std::int64_t>(number)) {}
    template <class Enum>
    requires std::is_enum_v<Enum> Json(Enum number) : Json(static_cast<std::underlying_type_t<Enum>>(number)) {}
    Json(std::floating_point auto number) : value_(static_cast<double>(number)) {}
    Json(const char* text) : value_(std::string(text)) {}
    Json(std::string_view text) : value_(std::string(text)) {}
    Json(std::string text) : value_(std::move(text)) {}
    template <std::convertible_to<Json> T>
    Json(const std::vector<T>& list) : value_(List(list.begin(), list.end())) {}
    Json(std::initializer_list<Json> parts);

    static Json object() { return Json(Object{}); }
    static Json array() { return Json(List{}); }

    bool isNull() const { return std::holds_alternative<std::monostate>(value_); }
    bool isObject() const { return std::holds_alternative<Object>(value_); }

    // The member of that name. Writing creates it; reading a missing one gives null.
    Json& operator[](std::string_view name);
    const Json& operator[](std::string_view name) const;
    void push_back(Json element);

    std::string dump() const;  // without spaces; broken UTF-8 is repaired
    bool operator==(const Json&) const = default;

private:
    explicit Json(List list) : value_(std::move(list)) {}
    explicit Json(Object object) : value_(std::move(object)) {}
    void write(std::string& out) const;

    std::variant<std::monostate, bool, std::int64_t, double, std::string, List, Object> value_;
};

using data::Value;

// For data that the client makes itself, in the shape in which the server would have sent it.
Value toValue(const Json& json);
