#include <gtest/gtest.h>
#include <simdjson.h>

#include <bit>

#include "data/record.h"

namespace {

// data::Value::of finds the owner of a text through the parser's element. This test fails with a version of the parser
// whose elements begin with something else.
TEST(ParsersElement, BeginsWithItsDocument) {
    simdjson::dom::document document;
    simdjson::dom::parser parser;
    const std::string text = "[1]";
    const simdjson::dom::element list = parser.parse_into_document(document, text.data(), text.size()).value();
    EXPECT_EQ(std::bit_cast<data::Element>(list).text, &document);
}

}  // namespace
