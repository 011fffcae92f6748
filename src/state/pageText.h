#pragma once
#include <string>
#include <string_view>
#include <vector>

// A paragraph of a web page, as plain text.
struct PageParagraph {
    std::string text;
    bool heading = false;
    bool operator==(const PageParagraph&) const = default;
};

// What a page says, without its looks. Anything is taken: what is no HTML is read as text.
std::vector<PageParagraph> readPage(std::string_view html);
