#pragma once
#include <unordered_map>

#include "state/model.h"

// One kind of research.
struct PlayerScience {
    int science_id{};  // the learnt level; 0 while the first one is researched
    int next_id{};     // the level after `science_id`
    int status{};      // above 0 while the next level is researched
    long long end_time{};
};

class ScienceMode : public Model<std::vector<PlayerScience>> {
public:
    ScienceMode() : Model("PlayerScience") {}

    // Null before the first level is learnt.
    std::shared_ptr<const PlayerScience> GetScienceByOriginID(int kind);  // science_type_id
    static int levelOfKind(int kind);  // 0 before the first level. Used as data::LevelLearnt.

private:
    void rebuild(const std::vector<PlayerScience>& sciences) override;

    std::unordered_map<int, const PlayerScience*> byKind_;
};

inline ScienceMode* g_ScienceMode = nullptr;
