/*
 * Turns each change to an army into a server request and routes the answer to the caller's
 * callbacks. The public methods build the fields and pass them to ask, which adds the full request
 * name for home or war and posts it through the view.
 */
#include "game/army/DrillMode.h"

#include "core/localization.h"
#include "doors/guide.h"
#include "kit/airBox.h"

void DrillMode::setGeneral(int army, int place, int general, Done done) const {
    const Json fields = {{"armyPosition", army}, {"unitPosition", place}, {"generalId", general}};
    // The caller redraws first, so the guide's next step meets the new state of the screen.
    ask("setGeneral", g_guideManager->withSteps(fields), [done = std::move(done)] {
        done();
        g_guideManager->execute();
    });
}

void DrillMode::setSoldier(int army, int place, int soldier, int num, Done done) const {
    Json fields = {{"armyPosition", army}, {"unitPosition", place}, {"soldierId", soldier}};
    // Where the number is sent, 0 also clears the kind: soldier 20019 with num 0 goes out as
    // soldierId 0 and soldierNum 0.
    if (!source_.waitsForRefill()) {
        fields["soldierId"] = num ? soldier : 0;
        fields["soldierNum"] = num;
    }
    ask("setSoldier", g_guideManager->withSteps(std::move(fields)), std::move(done));
}

void DrillMode::setUnit(int army, Json generals, Done done) const {
    ask("setUnit", {{"position", army}, {"unit", std::move(generals)}}, std::move(done));
}

void DrillMode::fullfillSoldier(int army, Done done, Done refused) const {
    ask("fullfillSoldier", {{"armyPosition", army}}, std::move(done), std::move(refused));
}

void DrillMode::buySoldier(ArmySource::Payment payment, Done done) const {
    ask("buySoldier", {{"type", int{payment}}, {"num", 1}}, [done = std::move(done)] {
        toast("buySuccess");
        done();
    });
}

void DrillMode::ask(const char* name, Json fields, Done done, Done refused) const {
    const auto answered = [done = std::move(done), refused = std::move(refused)](const Reply& reply) {
        if (reply) done();
        // An answer that is neither good nor marked as refused runs neither callback.
        if (reply.refused && refused) refused();
    };
    view_.post(source_.method(name), std::move(fields), answered, Busy::yes);
}
