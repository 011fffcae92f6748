#pragma once
#include <string>
#include <string_view>
#include <vector>

// A paragraph of a web page, as plain text.
struct PageParagraph {
    std::string text;
    bool heading = false;
    std::string link{};  // address as the page writes it; empty without a link
    bool operator==(const PageParagraph&) const = default;
};

// The text of a web page without its layout. Any input is accepted; what isn't HTML is read as text.
std::vector<PageParagraph> readPage(std::string_view html);

// The full address of a link on a page; empty if it doesn't lead to a web page.
std::string linkedPage(const std::string& page, std::string_view link);
