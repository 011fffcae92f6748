#pragma once
#include <unordered_map>

#include "state/model.h"

// One kind of research.
struct PlayerScience {
    int science_id{};  // the level learnt; 0 while the first one is studied
    int next_id{};     // the level under research
    int status{};      // above 0 while one is
    long long end_time{};
};

class ScienceMode : public Model<std::vector<PlayerScience>> {
public:
    ScienceMode() : Model("PlayerScience") {}

    // Nothing before the first level is learnt.
    std::shared_ptr<const PlayerScience> GetScienceByOriginID(int kind);  // science_type_id
    static int levelOfKind(int kind);  // 0 before the first. Serves as data::LevelLearnt.

private:
    void rebuild(const std::vector<PlayerScience>& sciences) override;

    std::unordered_map<int, const PlayerScience*> byKind_;
};

inline ScienceMode* g_ScienceMode = nullptr;
