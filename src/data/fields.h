#pragma once
#include <array>
#include <boost/pfr/core.hpp>

#include "data/table.h"

// Makes the tables of fields that data/record.h uses. This takes long to compile: include it only in the source files
// of a `records` folder and in tests, never in a header.
namespace data {

template <class Record>
extern const Record shape;  // never defined: only the addresses of its fields are used

// The compiler writes the field's name into the name of this function: "... [with auto place = (& shape<X>.X::cost);
// ...]".
template <auto place>
constexpr std::string_view fieldName() {
    std::string_view text = __PRETTY_FUNCTION__;
    text = text.substr(0, text.find(");"));
    return text.substr(text.rfind(':') + 1);
}

template <class T>
bool readAt(void* field, Element from) {
    return read(*static_cast<T*>(field), from);
}

template <class T>
constexpr Field::Plain plainOf() {
    if constexpr (std::is_enum_v<T>) return plainOf<std::underlying_type_t<T>>();
    if (std::is_same_v<T, std::string>) return Field::text;
    if (std::is_same_v<T, bool> || !std::is_integral_v<T> || !std::is_signed_v<T>) return Field::no;
    return sizeof(T) == 4 ? Field::int32 : sizeof(T) == 8 ? Field::int64 : Field::no;
}

template <class Record>
[[gnu::noinline]] Fields fieldsOf() {  // not inlined, so that the linker gives this copy to every user
    const auto make = []<std::size_t... i>(std::index_sequence<i...>) {
        const Record sample{};
        const auto placeOf = [&](const auto& field) {
            return static_cast<std::size_t>(reinterpret_cast<const char*>(&field) -
                                            reinterpret_cast<const char*>(&sample));
        };
        return std::array{Field{fieldName<&boost::pfr::get<i>(shape<Record>)>(),
                                plainOf<boost::pfr::tuple_element_t<i, Record>>(), placeOf(boost::pfr::get<i>(sample)),
                                readAt<boost::pfr::tuple_element_t<i, Record>>}...};
    };
    static const auto fields = make(std::make_index_sequence<boost::pfr::tuple_size_v<Record>>());
    return fields;
}

template <class Row>
Rows rowsOf() {
    const auto make = [](std::size_t count) {
        return std::shared_ptr<void>(new Row[count](), [](void* rows) { delete[] static_cast<Row*>(rows); });
    };
    return {fieldsOf<Row>(), sizeof(Row), make};
}

}  // namespace data
