#pragma once
#include <memory>

#include "game/city/PlaceEntry.h"
#include "stage/widgets/image.h"

enum class AirClickMode {
    buildingFull = 1,  // a tap on the building counts, too
    airIn              // only a tap on the bubble itself counts
};

// The message of a bubble over a building. The value is its tag, too: a place has at most one bubble of each type.
enum class AirType {
    harvest = 10019916,
    levelUp_help,
    levelUp_free,
    helpAll,
    fire,
    repair,
    hospital,
    institute,
    bar,
    mainCity,
    spectacular,
    canUse_god,
    free_stars,
    wanqiangdouzhi,
    wudou,
    pubNew
};

// A bubble over a building. It shows that something can be done there now.
class Bubble : public stage::Image {
public:
    using Action = void (*)(const PlaceEntry&);
    Bubble(const char* picture, AirClickMode mode, Action action);

    AirClickMode clickMode() const { return mode_; }
    bool isCanClick() const;             // it is visible and isn't hiding
    void playClickHide();                // the animation after a tap
    void fire(const PlaceEntry& entry);  // plays the animation and runs the bubble's action

private:
    AirClickMode mode_;
    Action action_;
};

namespace homeAir {
// Makes a bubble for a kind of building (m_BuildOriginType).
std::shared_ptr<Bubble> create(AirType type, int kind);
}  // namespace homeAir
