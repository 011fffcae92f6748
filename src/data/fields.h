#pragma once
#include <array>
#include <boost/pfr/core.hpp>

#include "data/table.h"

// Makes the tables of fields for data/record.h. That takes compile time: include this header only in source files of a
// `records` folder and in tests, never in a header.
namespace data {

template <class Record>
extern const Record shape;  // never defined, because only the addresses of its fields are needed

// The compiler writes the name of the field into the name of this function: "... [with auto place = (&
// shape<X>.X::cost); ...]".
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

template <class Record>
[[gnu::noinline]] Fields fieldsOf() {  // not inlined, so that the linker keeps one copy for all users
    const auto make = []<std::size_t... i>(std::index_sequence<i...>) {
        const Record sample{};
        const auto placeOf = [&](const auto& field) {
            return static_cast<std::size_t>(reinterpret_cast<const char*>(&field) -
                                            reinterpret_cast<const char*>(&sample));
        };
        return std::array{Field{fieldName<&boost::pfr::get<i>(shape<Record>)>(), placeOf(boost::pfr::get<i>(sample)),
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
