#include "stage/seal.h"

#include <charconv>
#include <map>
#include <nlohmann/json.hpp>

#include "host/files.h"
#include "host/log.h"
#include "stage/canvas.h"

namespace stage {
namespace {

using Table = std::map<std::string, Seal, std::less<>>;

constexpr Color quiet{0x6f, 0x6a, 0x60};
constexpr Color brush{0xff, 0xf7, 0xe0};

Color colorOf(const std::string& text) {
    unsigned value = 0;
    const char *begin = text.data() + 1, *end = text.data() + text.size();
    if (text.size() != 7 || text[0] != '#' || std::from_chars(begin, end, value, 16).ptr != end)
        throw std::runtime_error("no colour: " + text);
    return {static_cast<std::uint8_t>(value >> 16), static_cast<std::uint8_t>(value >> 8),
            static_cast<std::uint8_t>(value)};
}

void readTable(const std::string& name, Table& table) {
    const auto text = host::files::read(name);
    if (!text) return;
    std::string at;
    try {
        const auto rows = nlohmann::json::parse(*text);
        for (const auto& [path, row] : rows.items()) {
            at = path;
            Seal seal{.text = row.at("text"), .size = row.value("size", 96.0)};
            if (row.contains("color")) seal.color = colorOf(row["color"]);
            table[path] = std::move(seal);
        }
    } catch (const std::exception& fault) {
        host::error(name, at.empty() ? "" : " at " + at, ": ", fault.what());
    }
}

std::optional<Table>& tables() {
    static std::optional<Table> all;
    return all;
}

const Table& table() {
    auto& all = tables();
    if (!all) {
        all.emplace();
        for (const auto& name : host::files::list("art/seals", ".json")) readTable("art/seals/" + name, *all);
    }
    return *all;
}

// The first letter of the file's name, as a capital: better than an empty tile.
std::string initial(std::string_view path) {
    const auto name = path.substr(path.rfind('/') + 1);
    if (name.empty()) return "?";
    std::size_t length = 1;
    while (length < name.size() && (name[length] & 0xc0) == 0x80) ++length;
    std::string letter(name.substr(0, length));
    if (length == 1) letter[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(letter[0])));
    return letter;
}

Color shade(Color color, double by) {
    const auto part = [&](int value) { return static_cast<std::uint8_t>(std::clamp(value * by, 0.0, 255.0)); };
    return {part(color.r), part(color.g), part(color.b), color.a};
}

}  // namespace

Seal sealFor(std::string_view path) {
    std::string_view key = path.substr(0, path.rfind('.') == std::string_view::npos ? path.size() : path.rfind('.'));
    if (const auto whole = table().find(path); whole != table().end()) return whole->second;
    for (; !key.empty(); key.remove_suffix(1))
        if (const auto row = table().find(key); row != table().end()) return row->second;
    return {initial(path), quiet};
}

void forgetSeals() { tables().reset(); }

void paintSeal(Canvas& canvas, const Seal& seal) {
    const double side = seal.size, point = side / 64;
    const auto letters = decode(seal.text).size();
    TextStyle style{"title", (letters > 1 ? 24 : 42) * point, brush};
    if (seal.color) {
        Box tile;
        tile.top = shade(*seal.color, 1.1);
        tile.bottom = shade(*seal.color, 0.86);
        tile.radius = 6 * point;
        tile.inset = 4 * point;
        tile.insetColor = {255, 255, 255, 120};
        canvas.box(tile, {0, 0, side, side});
    } else {
        style.outline = 1.5 * point;
        style.outlineColor = {0x1c, 0x15, 0x12, 190};
    }
    const TextBlock block = layOut(seal.text, style);
    canvas.text(block, style, {(side - block.size.width) / 2, (side - block.size.height) / 2});
}

}  // namespace stage
