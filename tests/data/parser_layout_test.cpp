#include <gtest/gtest.h>
#include <simdjson.h>

#include <bit>
#include <cstring>

#include "data/record.h"

namespace {

// data::read steps through the parser's internal tape. This test fails if a new version of the parser has another
// layout.
TEST(ParsersTape, HoldsAWordOrTwoForEachValue) {
    simdjson::dom::document document;
    simdjson::dom::parser parser;
    const std::string text = R"(["ab",-5,{"c":true}])";
    const simdjson::dom::element list = parser.parse_into_document(document, text.data(), text.size()).value();
    const auto element = std::bit_cast<data::Element>(list);
    ASSERT_EQ(element.text, &document);
    ASSERT_EQ(element.place, 1u);

    const auto type = [&](int word) { return static_cast<char>(document.tape[word] >> 56); };
    const std::pair<int, char> types[] = {{1, '['}, {2, '"'}, {3, 'l'}, {5, '{'},
                                          {6, '"'}, {7, 't'}, {8, '}'}, {9, ']'}};
    for (const auto& [word, expected] : types) EXPECT_EQ(type(word), expected) << "word " << word;
    EXPECT_EQ(static_cast<std::int64_t>(document.tape[4]), -5);

    std::uint32_t size = 0;
    std::memcpy(&size, document.string_buf.get(), sizeof size);
    ASSERT_EQ(size, 2u);
    EXPECT_EQ(std::memcmp(document.string_buf.get() + sizeof size, "ab", size), 0);
}

}  // namespace
