#pragma once
#include <functional>

#include "game/army/ArmySource.h"
#include "kit/BaseLayer.h"

// The orders that change armies, sent for a view and under the spinner. `done` runs after a good reply, when the models
// hold the new state. It never runs after the view has closed.
class DrillMode {
public:
    using Done = std::function<void()>;
    DrillMode(Bound& view, const ArmySource& source) : view_(view), source_(source) {}

    void setGeneral(int army, int place, int general, Done done) const;  // general 0 frees the place
    // `num` 0 empties the unit. In the city battle the server decides the number.
    void setSoldier(int army, int place, int soldier, int num, Done done) const;
    void setUnit(int army, Json generals, Done done) const;  // all places of the army at once
    void fullfillSoldier(int army, Done done, Done refused = {}) const;
    void buySoldier(ArmySource::Payment payment, Done done) const;  // one batch; tells the player when it has come

private:
    void ask(const char* name, Json fields, Done done, Done refused = {}) const;

    Bound& view_;
    const ArmySource source_;
};
