#pragma once
#include <functional>

#include "game/army/ArmySource.h"
#include "kit/BaseLayer.h"

// What changes the armies of one source, asked on behalf of a view and under the spinner. `done` follows a good reply,
// whose blocks stand in the models by then, and is forgotten with the view.
class DrillMode {
public:
    using Done = std::function<void()>;
    DrillMode(Bound& view, const ArmySource& source) : view_(view), source_(source) {}

    void setGeneral(int army, int place, int general, Done done) const;  // general 0 frees the place
    // No soldiers empty the unit. Where refills are waited for, the server alone says how many it gets.
    void setSoldier(int army, int place, int soldier, int num, Done done) const;
    void setUnit(int army, Json generals, Done done) const;  // all its places at once
    void fullfillSoldier(int army, Done done) const;
    void buySoldier(ArmySource::Payment payment, Done done) const;  // one batch, and the player is told so

private:
    void ask(const char* name, Json fields, Done done) const;

    Bound& view_;
    const ArmySource source_;
};
