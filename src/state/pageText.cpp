#include "state/pageText.h"

#include <algorithm>
#include <charconv>
#include <optional>

namespace {

bool isBlank(char c) { return c == ' ' || c == '\n' || c == '\r' || c == '\t' || c == '\f'; }

std::string lowered(std::string_view text) {
    std::string result(text);
    for (char& c : result)
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    return result;
}

void appendLetter(std::string& text, std::uint32_t code) {
    if (code < 0x80) {
        text += static_cast<char>(code);
        return;
    }
    const int more = code < 0x800 ? 1 : code < 0x10000 ? 2 : 3;
    constexpr int leads[] = {0, 0xc0, 0xe0, 0xf0};
    text += static_cast<char>(leads[more] | code >> 6 * more);
    for (int i = more - 1; i >= 0; --i) text += static_cast<char>(0x80 | (code >> 6 * i & 0x3f));
}

// The letter that "amp" or "#8230" stands for.
std::optional<std::uint32_t> entity(std::string_view name) {
    static constexpr std::pair<std::string_view, std::uint32_t> named[] = {
        {"amp", '&'},      {"lt", '<'},       {"gt", '>'},       {"quot", '"'},     {"apos", '\''},
        {"nbsp", ' '},     {"middot", 0xb7},  {"mdash", 0x2014}, {"ndash", 0x2013}, {"hellip", 0x2026},
        {"ldquo", 0x201c}, {"rdquo", 0x201d}, {"lsquo", 0x2018}, {"rsquo", 0x2019}, {"times", 0xd7},
    };
    if (!name.starts_with('#')) {
        const auto found = std::ranges::find(named, name, &std::pair<std::string_view, std::uint32_t>::first);
        return found == std::end(named) ? std::nullopt : std::optional(found->second);
    }
    name.remove_prefix(1);
    const bool hex = name.starts_with('x') || name.starts_with('X');
    if (hex) name.remove_prefix(1);
    std::uint32_t code = 0;
    const auto [end, error] = std::from_chars(name.begin(), name.end(), code, hex ? 16 : 10);
    const bool letter = code >= ' ' && code < 0x110000 && (code < 0xd800 || code > 0xdfff);
    return error == std::errc() && end == name.end() && letter ? std::optional(code) : std::nullopt;
}

class Reader {
public:
    explicit Reader(std::string_view html) : rest_(html) {}

    std::vector<PageParagraph> read() {
        while (!rest_.empty()) {
            if (rest_.starts_with("<!--"))
                skipPast("-->");
            else if (rest_[0] == '<' && rest_.size() > 1 &&
                     (std::isalpha(static_cast<unsigned char>(rest_[1])) || rest_[1] == '/' || rest_[1] == '!' ||
                      rest_[1] == '?'))
                readTag();
            else if (rest_[0] == '&')
                readEntity();
            else
                readLetter();
        }
        endParagraph();
        return std::move(page_);
    }

private:
    void skipPast(std::string_view end) {
        const std::size_t at = rest_.find(end);
        rest_.remove_prefix(at == rest_.npos ? rest_.size() : at + end.size());
    }

    void readTag() {
        const std::string_view inside = rest_.substr(1, rest_.find('>') - 1);
        skipPast(">");
        const bool closes = inside.starts_with('/');
        const std::string name = lowered(inside.substr(closes, inside.find_first_of(" \n\r\t/", closes) - closes));
        if (!closes && (name == "script" || name == "style" || name == "title")) {
            skipElement(name);
            return;
        }
        static constexpr std::string_view within[] = {"a",      "b",    "i",    "u",     "em",
                                                      "strong", "span", "font", "small", "img"};
        if (std::ranges::find(within, name) != std::end(within)) return;
        endParagraph();
        heading_ = !closes && name.size() == 2 && name[0] == 'h' && name[1] >= '1' && name[1] <= '6';
    }

    void skipElement(const std::string& name) {
        while (!rest_.empty()) {
            skipPast("</");
            if (lowered(rest_.substr(0, name.size())) == name) break;
        }
        skipPast(">");
    }

    void readEntity() {
        constexpr std::size_t longest = 12;
        const std::size_t end = rest_.substr(0, longest).find(';');
        const auto letter = end == rest_.npos ? std::nullopt : entity(rest_.substr(1, end - 1));
        if (!letter) return readLetter();
        appendLetter(text_, *letter);
        rest_.remove_prefix(end + 1);
    }

    void readLetter() {
        if (!isBlank(rest_[0]))
            text_ += rest_[0];
        else if (!text_.empty() && text_.back() != ' ')
            text_ += ' ';
        rest_.remove_prefix(1);
    }

    void endParagraph() {
        while (!text_.empty() && text_.back() == ' ') text_.pop_back();
        if (!text_.empty()) page_.push_back({std::move(text_), heading_});
        text_.clear();
    }

    std::string_view rest_;
    std::string text_;
    bool heading_ = false;
    std::vector<PageParagraph> page_;
};

}  // namespace

std::vector<PageParagraph> readPage(std::string_view html) { return Reader(html).read(); }
