#pragma once
#include <array>
#include <functional>

#include "game/army/ArmySource.h"
#include "kit/BaseLayer.h"

// Two places of an army side by side, each with a general and soldiers, or with buttons to choose them.
class DrillItemView : public BaseWidget {
public:
    using Tapped = std::function<void(const CropData& unit, int place)>;

    // Places beyond the allowed number are locked and take no taps.
    DrillItemView(const ArmySource& source, int firstPlace, const Tapped& generalBack, const Tapped& armyBack);

    void setCropData(int place, const CropData& unit);  // an empty `unit` shows a free place

private:
    struct Half {
        Node* node = nullptr;
        CropData unit;
    };
    void showGeneral(Node& half, const PlayerGeneral* general) const;
    void showSoldiers(Node& half, const CropData& unit) const;

    ArmySource source_;
    int firstPlace_;
    std::array<Half, 2> halves_;
};
