#pragma once
#include <memory>
#include <optional>
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <vector>

namespace stage {

// An XML file of the resources that can tell the line of each element.
class XmlFile {
public:
    // Returns nothing when the file is missing or broken; the log then says why.
    static std::shared_ptr<const XmlFile> load(const std::string& path);
    static std::shared_ptr<const XmlFile> parse(std::string text, const std::string& path);

    pugi::xml_node root() const { return document_.document_element(); }
    std::string where(pugi::xml_node node) const { return where(node.offset_debug()); }  // "layout/bag.xml:12"

private:
    std::string where(std::ptrdiff_t offset) const;

    std::string path_, text_;
    pugi::xml_document document_;
};

std::vector<std::string_view> words(std::string_view text);
std::optional<double> number(std::string_view text);

}  // namespace stage
