#pragma once
#include "state/model.h"

// A building of the alliance on the world map.
struct GuildBuilding {
    long long id{}, guild_id{};
    int map_element_id{}, x{}, y{};
    int status{};  // 0 under construction
};

struct BuildingLimit {
    int map_element_id{};  // 101 fortress; 0 for any kind of mine
    int current{}, max{};
};

struct AllianceManor {
    std::vector<std::vector<GuildBuilding>> GuildBuild;  // by kind: fortress, arrow tower, mine, warehouse
    std::vector<BuildingLimit> CanCreate;                // in the same order
};

// The alliance's territory.
class AllianceManorData : public Model<AllianceManor> {
public:
    AllianceManorData() : Model("", "Guild/comboGuildBuild") {}

    void RequestDataAsync(Answered done = {}, Busy showLoading = Busy::no) { request(std::move(done), showLoading); }

    // Builds on a tile. `kind` is 1 to 4, in the order above. Waits. False also if the element isn't of that kind.
    bool RequestCreateGuildBuild(int x, int y, int mapElementId, int kind);
};

inline AllianceManorData* g_allianceManorData = nullptr;
