#pragma once
#include <optional>

#include "state/model.h"

// A place on the world map that the player has saved.
struct Bookmark {
    std::string name;
    int x{}, y{};
    int type{};  // Consts::SaveMarkType
};

// The saved places, and the last state of the search panels on the world map.
class MapCollectMode : public Model<std::vector<Bookmark>> {
public:
    MapCollectMode() : Model("PlayerCoordinate") {}

    void SetMonsterSearchLevel(int level) { monsterLevel_ = level; }
    std::optional<int> GetMonsterSearchLevel() const { return monsterLevel_; }
    void SetBossLevel(int level) { bossLevel_ = level; }
    std::optional<int> GetBossLevel() const { return bossLevel_; }
    void SetBossData(const Value& boss) { boss_ = boss; }  // a map element; kept until it is replaced
    const Value& GetBossData() const { return boss_; }

    void forget() override;

private:
    std::optional<int> monsterLevel_, bossLevel_;
    Value boss_;
};

inline MapCollectMode* g_MapCollectMode = nullptr;
