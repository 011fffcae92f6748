/*
 * Orders an alliance building and waits for the answer; only success updates the world map and
 * requests the manor again.
 */
#include "state/AllianceManorData.h"

#include "state/AllianceMode.h"

namespace {
constexpr int mine = 3;
constexpr int mineElements[] = {301, 401, 501, 601, 701};  // of gold, food, wood, stone and iron
}  // namespace

bool AllianceManorData::RequestCreateGuildBuild(int x, int y, int mapElementId, int kind) {
    Json fields = {{"type", kind}, {"x", x}, {"y", y}};
    if (kind == mine) {
        const auto found = std::ranges::find(mineElements, mapElementId);
        if (found == std::end(mineElements)) return false;
        // The position in the list, counted from 1: 501 gives 2 + 1 = 3.
        fields["resource"] = found - mineElements + 1;
    }
    if (!g_vhHttp->ask("guild/createGuildBuild", fields)) return false;
    g_AllianceMode->updateWorldMap();
    RequestDataAsync();
    return true;
}
