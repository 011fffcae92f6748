#pragma once
#include "state/model.h"

// The rebels who march at the alliance's fortress.
struct HuangjinNpcInfo {
    enum Status { waits, runs, over };
    struct Tile {
        int x{}, y{};
    };
    struct Invasion {
        int status{};
    };
    struct Wave {
        int npcId{};  // row of huangjin_attack_mob
        long long arrive_time{};
    };
    bool hasBase{};  // the alliance has a fortress
    Tile pos;        // where it stands
    Invasion guildHuangjin;
    std::vector<Wave> npc;  // the next waves
};

namespace huangjinNpcData {
Model<HuangjinNpcInfo>& model();
}
