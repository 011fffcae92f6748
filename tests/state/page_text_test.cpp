/*
 * Checks the reading of simple HTML pages into headings and paragraphs, and the resolving of the
 * links in them. The pages are short texts that mix well-formed markup with broken markup, because
 * the reader has to give a result for either. Links come out as they were written, and linkedPage
 * then turns them into addresses.
 */
#include <gtest/gtest.h>

#include "state/pageText.h"

// Found by the test library beside the type.
inline void PrintTo(const PageParagraph& p, std::ostream* out) { *out << (p.heading ? "# " : "") << p.text; }

namespace page_text_test {

using Page = std::vector<PageParagraph>;

TEST(PageText, ReadsHeadingsAndParagraphs) {
    // The title, style, script and comment leave no text behind, even with tags inside them. A
    // line break in the heading becomes one space, br starts a new paragraph, and an li ends the
    // one before it.
    const Page page = readPage(R"(<!doctype html><html><head><meta charset="utf-8"><title>Notice</title>
        <style>p > b { color: red }</style><script>if (1 < 2) alert("<p>no</p>")</script></head>
        <body><!-- <p>old</p> --><H1 class="big">Gates
          open</H1><p>From <b>eight</b><br>every evening &amp; night&#46;</p><ul><li>one<li>two</ul></body></html>)");
    EXPECT_EQ(page, (Page{{"Gates open", true}, {"From eight"}, {"every evening & night."}, {"one"}, {"two"}}));
}

TEST(PageText, TakesAnything) {
    EXPECT_TRUE(readPage("").empty());
    // A hard space alone makes no paragraph, and a script that is never closed swallows the rest.
    EXPECT_TRUE(readPage("<p> &nbsp; </p><script>never closed").empty());
    EXPECT_EQ(readPage("1 < 2 & 3 > 2"), Page{{"1 < 2 & 3 > 2"}});
    // D800 is half of a surrogate pair and no character by itself, so it stays as written, like
    // the unknown name.
    EXPECT_EQ(readPage("&bogus; &#xD800; &#x6218;"), Page{{"&bogus; &#xD800; 战"}});
    EXPECT_EQ(readPage("text<p unclosed"), Page{{"text"}});
}

TEST(PageText, KnowsWhereLinksLead) {
    const Page page = readPage(R"(<p><a class=x HREF='list?p=1&amp;q=2'>one</a></p><p>two</p>)");
    EXPECT_EQ(page, (Page{{"one", false, "list?p=1&q=2"}, {"two"}}));
    // A relative link replaces what follows the last slash, and a query alone keeps the page's
    // name. Schemes other than http and https give an empty address, and so does a mere fragment.
    for (const auto& [link, address] : {std::pair{"show?id=1", "http://game/s1/question/show?id=1"},
                                        {"?page=2", "http://game/s1/question/list?page=2"},
                                        {"/help#top", "http://game/help"},
                                        {"//other/x", "http://other/x"},
                                        {"https://other/x", "https://other/x"},
                                        {"javascript:alert(1)", ""},
                                        {"file:///etc/passwd", ""},
                                        {"#top", ""}})
        EXPECT_EQ(linkedPage("http://game/s1/question/list?p=7", link), address) << link;
    // The page's address has no path, so the slash has to be added.
    EXPECT_EQ(linkedPage("http://game", "x"), "http://game/x");
}

}  // namespace page_text_test
