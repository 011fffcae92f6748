#pragma once
#include <string>
#include <string_view>
#include <vector>

// A paragraph of a web page, as plain text.
struct PageParagraph {
    std::string text;
    bool heading = false;
    std::string link{};  // where it leads, as the page writes it; empty when nowhere
    bool operator==(const PageParagraph&) const = default;
};

// What a page says, without its looks. Anything is taken: what is no HTML is read as text.
std::vector<PageParagraph> readPage(std::string_view html);

// The address that a link on a page means; empty for what is no web page.
std::string linkedPage(const std::string& page, std::string_view link);
