/*
 * Finds which template an area of a big map uses and what that template contains. Both come from
 * JSON files that are read at the first request and then kept in one store, so later lookups touch
 * no file until forgetLand empties it.
 */
#include "data/land.h"

#include <algorithm>
#include <map>

#include "data/value.h"
#include "host/files.h"
#include "host/log.h"

namespace {

struct Known {
    // A std::map doesn't move its entries when others are added, so references from areaTemplate
    // stay valid until forgetLand.
    std::map<int, AreaTemplate> templates;
    std::map<std::string, std::vector<std::vector<int>>> maps;
};
Known& known() {
    static Known all;
    return all;
}

data::Value fileOf(const std::string& name) {
    std::string why = "missing";
    const auto text = host::files::read("worldmap/mapRes/" + name + ".json");
    const auto value = text ? data::Value::parse(*text, &why) : std::nullopt;
    if (!value) host::warnOnce("worldmap/mapRes/" + name + ".json: " + why);
    return value.value_or(data::Value());
}

}  // namespace

bool AreaTemplate::takes(int x, int y) const {
    return std::ranges::any_of(layer_1, [&](const Thing& thing) { return thing.x == x && thing.y == y; });
}

const AreaTemplate& data::areaTemplate(int number) {
    const auto [entry, fresh] = known().templates.try_emplace(number);
    // The entry exists before the file is read, so a missing or broken file leaves an empty
    // template and isn't tried again.
    if (fresh) entry->second = fileOf("map_" + std::to_string(number)).as<AreaTemplate>();
    return entry->second;
}

int data::areaTemplateOf(const std::string& map, int areaX, int areaY) {
    const auto [table, fresh] = known().maps.try_emplace(map);
    if (fresh) table->second = fileOf(map).as<std::vector<std::vector<int>>>();
    const auto& rows = table->second;
    // A negative coordinate becomes a huge unsigned number, so the comparison with the size
    // rejects it too.
    const auto y = static_cast<std::size_t>(areaY), x = static_cast<std::size_t>(areaX);
    return y < rows.size() && x < rows[y].size() ? rows[y][x] : 0;
}

void data::forgetLand() { known() = {}; }
