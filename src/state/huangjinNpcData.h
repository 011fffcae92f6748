#pragma once
#include "state/model.h"

// The rebels that march to the alliance's fortress.
struct HuangjinNpcInfo {
    enum Status { waits, runs, over };
    struct Tile {
        int x{}, y{};
    };
    struct Invasion {
        int status{};
    };
    struct Wave {
        int npcId{};  // id of huangjin_attack_mob
        long long arrive_time{};
    };
    bool hasBase{};  // whether the alliance has a fortress
    Tile pos;        // place of the fortress
    Invasion guildHuangjin;
    std::vector<Wave> npc;  // the next waves
};

namespace huangjinNpcData {
Model<HuangjinNpcInfo>& model();
}
