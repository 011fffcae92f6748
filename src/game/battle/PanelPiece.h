#pragma once
#include <memory>

#include "core/localization.h"
#include "game/battle/BattleMap.h"
#include "kit/OverlayPart.h"
#include "state/war/WarState.h"

// One part of the panel over a battle map. Pieces exist only while their map is shown. They read only data that is
// held, so that no frame waits for the server.
class PanelPiece : public OverlayNode {
public:
    PanelPiece(War war, std::string_view layout, gameTools::Place place)
        : OverlayNode(layout, place), war_(warState(war)), map_(battleMap(war)) {}

    void viewChangeShow() override {}
    virtual void onMapUpdate(const Value& /*reply*/) {}
    virtual void updatePlayerInfo() {}
    virtual void tick() {}  // called each second until the battle is over
    virtual void lookAt(Tile /*current*/, Tile /*home*/, Vec2 /*position*/) {}

protected:
    War which() const { return war_.mode.war; }
    static double percentOf(double part, double whole) { return whole > 0 ? 100 * part / whole : 0; }

    WarState& war_;
    BattleMap& map_;
};

namespace panelPieces {
using Piece = std::shared_ptr<PanelPiece>;
Piece player(War war);    // the player's portrait, troops, wall and passive skills
Piece timers(War war);    // the small map, the waits before a revival or a move, and the news
Piece catapult(War war);  // shown while the player mans a catapult
Piece hints(War war);     // suggestions, and the holders of the city's sections
Piece phase(War war);     // the countdown, the score, and the position of the view
Piece buttons(War war);   // the buttons, and the player's active skills

// ---- the player's skills, used by the pieces
void showPassiveSkillIcon(const WarState& war, ListView& row);
void showActiveSkillIcon(const WarState& war, Node& slot, std::size_t place);
void useActiveSkill(const WarState& war, std::size_t place);

bool& beaconLit();  // true while the player's city is under attack
}  // namespace panelPieces
