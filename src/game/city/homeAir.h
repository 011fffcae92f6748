#pragma once
#include <memory>

#include "game/city/PlaceEntry.h"
#include "stage/widgets/image.h"

enum class AirClickMode {
    buildingFull = 1,  // a tap on its building means the bubble too
    airIn              // only a tap on the bubble itself does
};

// What a bubble over a building tells, and at once its tag in the place's holder: a place has one of each at most.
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

// A bubble over a building: something can be done there right now.
class Bubble : public stage::Image {
public:
    using Action = void (*)(const PlaceEntry&);
    Bubble(const char* picture, AirClickMode mode, Action action);

    AirClickMode clickMode() const { return mode_; }
    bool isCanClick() const;             // it shows, and isn't about to hide
    void playClickHide();                // the reaction to a tap
    void fire(const PlaceEntry& entry);  // that, and what the bubble is there for

private:
    AirClickMode mode_;
    Action action_;
};

namespace homeAir {
// The bubble of that type over a building of that kind (m_BuildOriginType).
std::shared_ptr<Bubble> create(AirType type, int kind);
}  // namespace homeAir
