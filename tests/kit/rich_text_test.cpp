/*
 * Checks how markup becomes the parts of a rich text: bars cut it into pieces, and a colour tag
 * tints the piece it stands in. The tests read back the parts, the cut pieces and the measured
 * size, so no drawing is needed.
 */
#include "kit/richText.h"

#include <gtest/gtest.h>

namespace rich_text_test {

constexpr Color white{255, 255, 255}, red{255, 0, 0}, green{0, 255, 0};

TEST(Markup, CutsColoursAndBreaksLines) {
    struct Shown {
        std::string text;
        Color color = white;
        bool newLine = false;
        bool operator==(const Shown&) const = default;
    };
    struct Case {
        const char* markup;
        std::vector<Shown> shows;
    };
    // A colour holds only up to the next bar: in the second case B is tinted and C is white again.
    // A tag without three numbers vanishes and changes nothing, while a tag that is never closed
    // stays in the text.
    const Case cases[] = {
        {"plain", {{"plain"}}},
        {"A|<#225,225,255#>B|C", {{"A"}, {"B", {225, 225, 255}}, {"C"}}},
        {"|<#255,0,0#>X|", {{""}, {"X", red}, {""}}},
        {"<#255,0,0#>A<#0,255,0#>B", {{"AB", green}}},            // the last colour counts
        {"a|<#\n#>beside|b", {{"a"}, {"", white, true}, {"b"}}},  // text beside a line's end isn't shown
        {"<#7#>odd<#1,2#>", {{"odd"}}},
        {"open <#255,0,0 end", {{"open <#255,0,0 end"}}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.markup);
        std::vector<Shown> shows;
        const auto text = gameTools::createNoModeRichText(c.markup, {.width = 300});
        for (const stage::RichPart& part : text->parts())
            shows.push_back({part.text, part.kind == stage::RichPart::Kind::text ? part.style.color : white,
                             part.kind == stage::RichPart::Kind::newLine});
        EXPECT_EQ(shows, c.shows);
    }
}

TEST(Markup, ShowsWhatAPlayerTypedAsItIs) {
    const std::string nick = "a|<#255,0,0#>b%s";
    // The nick has a bar and a tag of its own, yet has to come out as one part, green from the tag
    // outside.
    const auto text = gameTools::createNoModeRichText("|<#0,255,0#>" + gameTools::literal(nick) + "|", {});
    EXPECT_EQ(text->parts()[1].text, nick);
    EXPECT_EQ(text->parts()[1].style.color, green);
    EXPECT_EQ(gameTools::plainText(gameTools::literal(nick) + "|<#1,2,3#>!"), nick + "!");
}

TEST(Markup, GivesThePiecesOfTheTextThatIsShownNow) {
    const auto text = gameTools::createNoModeRichText("first", {.width = 100});
    text->setRichText("a|<#1,2,3#>b|c");
    // The cut pieces keep their bars and tags, unlike the texts in parts().
    EXPECT_EQ(text->getCutStr(), (std::vector<std::string>{"a", "|<#1,2,3#>b|", "c"}));
}

TEST(Markup, TakesTheLooksAndThePlaceOfALabel) {
    Panel parent({400, 200});
    auto* label = parent.make<Label>("", stage::TextStyle{.font = "body", .size = 20, .color = red});
    label->setSize({100, 0});
    label->setPosition(30, 40);
    auto* text = gameTools::createRichText(*label, "长长的文字需要折行才能放得下|<#0,255,0#>绿");
    EXPECT_FALSE(label->visible());
    EXPECT_EQ(text->parent(), &parent);
    EXPECT_EQ(text->position(), label->position());
    EXPECT_EQ(text->parts()[0].style.color, red);
    // The text is 5 wider than the label's 100.
    EXPECT_EQ(text->width(), 105);
    // Higher than twice the font size, it can't have stayed on one line.
    EXPECT_GT(text->getRichSize().height, 2 * text->parts()[0].style.size);
    EXPECT_GT(text->getRealSize().height, 2 * text->parts()[0].style.size);
}

}  // namespace rich_text_test
