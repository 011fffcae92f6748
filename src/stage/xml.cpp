/*
 * Loads XML and turns offsets in it into line numbers for messages, and splits or converts the
 * text of attributes.
 */
#include "stage/xml.h"

#include <charconv>

#include "host/files.h"
#include "host/log.h"

namespace stage {

std::shared_ptr<const XmlFile> XmlFile::load(const std::string& path) {
    auto text = host::files::read(path);
    if (text) return parse(std::move(*text), path);
    host::error(path, " is missing");
    return nullptr;
}

std::shared_ptr<const XmlFile> XmlFile::parse(std::string text, const std::string& path) {
    auto file = std::make_shared<XmlFile>();
    file->path_ = path;
    file->text_ = std::move(text);
    // load_buffer parses a copy, so text_ stays unchanged and where can count its line breaks.
    const pugi::xml_parse_result result = file->document_.load_buffer(file->text_.data(), file->text_.size());
    if (result) return file;
    host::error(file->where(result.offset), ": ", result.description());
    return nullptr;
}

std::string XmlFile::where(std::ptrdiff_t offset) const {
    const auto end = text_.begin() + std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(text_));
    return path_ + ":" + std::to_string(1 + std::count(text_.begin(), end, '\n'));
}

std::vector<std::string_view> words(std::string_view text) {
    std::vector<std::string_view> found;
    while (true) {
        const auto start = text.find_first_not_of(" \t\n");
        if (start == text.npos) return found;
        const auto end = std::min(text.find_first_of(" \t\n", start), text.size());
        // The words are views into the caller's text and must not outlive it.
        found.push_back(text.substr(start, end - start));
        text.remove_prefix(end);
    }
}

std::optional<double> number(std::string_view text) {
    double value{};
    const char* end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, value);
    // The whole text must be a number: "12px" stops early, and "" or "+5" is an error.
    return error == std::errc() && stop == end ? std::optional(value) : std::nullopt;
}

}  // namespace stage
