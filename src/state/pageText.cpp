/*
 * Turns HTML into plain paragraphs and resolves the links found on a page. The reader consumes the
 * input from the front, one comment, tag, entity or character at a time, and collects text until a
 * tag that breaks the line ends the paragraph. Heading state and link are kept beside the text and
 * stored with it. Each step removes at least one character, so broken input also comes to an end.
 */
#include "state/pageText.h"

#include <algorithm>
#include <charconv>
#include <optional>

namespace {

bool isBlank(char c) { return c == ' ' || c == '\n' || c == '\r' || c == '\t' || c == '\f'; }

// Changes ASCII letters only and keeps the length, so positions found in the result also fit the
// original text.
std::string lowered(std::string_view text) {
    std::string result(text);
    for (char& c : result)
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    return result;
}

// Writes the code as UTF-8: a lead byte that tells the length, then six bits per byte. For 0x2026,
// two more bytes follow: 0xe0 | 2 gives e2, then come 80 and a6.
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

// The character for an entity's name, such as "amp" or "#8230".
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
    // Control characters, surrogates and codes past the Unicode range are refused. With the test
    // for leftover characters, "#12a" and "#" fail too, and the caller then keeps the source text.
    const bool letter = code >= ' ' && code < 0x110000 && (code < 0xd800 || code > 0xdfff);
    return error == std::errc() && end == name.end() && letter ? std::optional(code) : std::nullopt;
}

class Reader {
public:
    explicit Reader(std::string_view html) : rest_(html) {}

    std::vector<PageParagraph> read() {
        while (!rest_.empty()) {
            // Comments must be tested before tags, because "<!" also starts a tag. A "<" before
            // anything else, as in "a < b", is text.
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
        // Without a ">" the rest of the input is the tag: the length wraps to a huge number, which
        // substr cuts to the end. The view points into the page and so outlives the skip on the
        // next line.
        const std::string_view inside = rest_.substr(1, rest_.find('>') - 1);
        skipPast(">");
        const bool closes = inside.starts_with('/');
        const std::string name = lowered(inside.substr(closes, inside.find_first_of(" \n\r\t/", closes) - closes));
        // The first link with a target wins; later ones in the same paragraph are ignored.
        if (!closes && name == "a" && link_.empty()) link_ = targetOf(inside);
        if (!closes && (name == "script" || name == "style" || name == "title")) {
            skipElement(name);
            return;
        }
        static constexpr std::string_view within[] = {"a",      "b",    "i",    "u",     "em",
                                                      "strong", "span", "font", "small", "img"};
        // These tags stand within a line and leave the paragraph open. Any other tag, known or
        // not, ends it.
        if (std::ranges::find(within, name) != std::end(within)) return;
        // The finished text must be stored before heading_ changes, or the text of "<h1>News</h1>"
        // would lose its mark at the closing tag.
        endParagraph();
        heading_ = !closes && name.size() == 2 && name[0] == 'h' && name[1] >= '1' && name[1] <= '6';
    }

    static std::string targetOf(std::string_view tag) {
        constexpr std::string_view name = "href=";
        // The search ignores case, but the target is cut from the original, because paths can
        // depend on case.
        const std::size_t at = lowered(tag).find(name);
        if (at == tag.npos) return {};
        tag.remove_prefix(at + name.size());
        const bool quoted = tag.starts_with('"') || tag.starts_with('\'');
        const std::string_view end = quoted ? tag.substr(0, 1) : std::string_view(" \n\r\t");
        tag.remove_prefix(quoted);
        std::string target(tag.substr(0, tag.find_first_of(end)));
        // Erases "amp;" and goes on behind the "&", so "a&amp;amp;b" becomes "a&amp;b" and isn't
        // decoded twice.
        for (std::size_t mark = 0; (mark = target.find("&amp;", mark)) != target.npos;) target.erase(++mark, 4);
        return target;
    }

    void skipElement(const std::string& name) {
        // Script text may contain other closing tags, such as "</b>" in a string, so the search
        // goes on until the name fits. An element that is never closed takes the rest of the page.
        while (!rest_.empty()) {
            skipPast("</");
            if (lowered(rest_.substr(0, name.size())) == name) break;
        }
        skipPast(">");
    }

    void readEntity() {
        // Counts the "&" and the ";". Without a known entity in that length, the "&" is read as a
        // plain character.
        constexpr std::size_t longest = 12;
        const std::size_t end = rest_.substr(0, longest).find(';');
        const auto letter = end == rest_.npos ? std::nullopt : entity(rest_.substr(1, end - 1));
        if (!letter) return readLetter();
        appendLetter(text_, *letter);
        rest_.remove_prefix(end + 1);
    }

    void readLetter() {
        // A run of blanks becomes one space, and blanks at the start of a paragraph are dropped.
        if (!isBlank(rest_[0]))
            text_ += rest_[0];
        else if (!text_.empty() && text_.back() != ' ')
            text_ += ' ';
        rest_.remove_prefix(1);
    }

    void endParagraph() {
        while (!text_.empty() && text_.back() == ' ') text_.pop_back();
        // A paragraph without text isn't stored, and its link is dropped with it.
        if (!text_.empty()) page_.push_back({std::move(text_), heading_, std::move(link_)});
        text_.clear();
        link_.clear();
    }

    std::string_view rest_;
    std::string text_, link_;
    bool heading_ = false;
    std::vector<PageParagraph> page_;
};

}  // namespace

std::vector<PageParagraph> readPage(std::string_view html) { return Reader(html).read(); }

// Expects a full address as the page, with "://" in it. For the page /news/list?p=2, the link
// "item" gives /news/item, "/item" gives /item and "?p=3" gives /news/list?p=3. A link that is
// only a fragment gives an empty result.
std::string linkedPage(const std::string& page, std::string_view link) {
    link = link.substr(0, link.find('#'));
    if (link.empty()) return {};
    if (link.starts_with("http://") || link.starts_with("https://")) return std::string(link);
    if (link.substr(0, link.find('/')).find(':') != link.npos) return {};  // "mailto:", "javascript:" ...
    const std::size_t host = page.find("://") + 3;
    if (link.starts_with("//")) return page.substr(0, host - 2).append(link);
    const std::string place = page.substr(0, page.find('?'));
    if (link.starts_with('?')) return place + std::string(link);
    // Without a path, the root is the end of the address, and the folder below gets the missing
    // slash.
    const std::size_t root = std::min(place.find('/', host), place.size());
    if (link.starts_with('/')) return place.substr(0, root).append(link);
    const std::string folder = root == place.size() ? place + "/" : place.substr(0, place.rfind('/') + 1);
    return folder + std::string(link);
}
