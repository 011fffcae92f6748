#pragma once
#include "data/values.h"

namespace data {

struct Sprite {  // res/data/Sprite.json
    int id{};
    std::string path;
};

struct GeneralAnims {  // res/data/GeneralAnims.json
    int id{};
    std::string path_1, path_2;  // the general's figure on side A and on side B
};

struct SkillAnims {  // res/data/SkillAnims.json
    int id{};
    std::string path;
    int play_type{};   // 1 at the attacker, 2 at the target, 3 in the middle of the stage, 4 flying from one to the
                       // other
    int anims_type{};  // 1 one action, 2 an action for each of eight directions
};

struct BuffAnims {  // res/data/BuffAnims.json
    int id{};
    std::string path;
};

struct Sounds {  // res/data/Sounds.json
    int id{};
    std::string sounds_path;
};

struct ParticleAnims {  // res/data/ParticleAnims.json
    int id{};
    std::string folder, name;
    int offsetx{}, offsety{}, duration{}, isloop{};
};

struct Plist {  // res/data/Plist.json
    int id{};
    std::string path;
};

struct Frames {  // res/data/Frames.json
    int id{}, plist{};
    std::string playstates;
};

}  // namespace data
