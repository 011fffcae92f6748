#pragma once
#include "data/values.h"

namespace data {

struct Sprite {  // res/data/Sprite.json
    int id{};
};

struct GeneralAnims {  // res/data/GeneralAnims.json
    int id{};
};

struct SkillAnims {  // res/data/SkillAnims.json
    int id{};
};

struct BuffAnims {  // res/data/BuffAnims.json
    int id{};
};

struct Sounds {  // res/data/Sounds.json
    int id{};
};

struct ParticleAnims {  // res/data/ParticleAnims.json
    int id{};
};

struct Plist {  // res/data/Plist.json
    int id{};
};

struct Frames {  // res/data/Frames.json
    int id{};
};

}  // namespace data
