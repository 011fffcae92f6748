#pragma once
#include <memory>

#include "core/localization.h"
#include "game/battle/BattleMap.h"
#include "kit/OverlayPart.h"
#include "state/war/WarState.h"

// One corner of the panel over a battle map. Pieces exist while their map shows, and read only what is held: none of
// them makes a frame wait for the server.
class PanelPiece : public OverlayNode {
public:
    PanelPiece(War war, std::string_view layout, gameTools::Place place)
        : OverlayNode(layout, place), war_(warState(war)), map_(battleMap(war)) {}

    void viewChangeShow() override {}
    virtual void onMapUpdate(const Value& /*reply*/) {}
    virtual void updatePlayerInfo() {}
    virtual void tick() {}  // each second until the battle is over
    virtual void lookAt(Tile /*current*/, Tile /*home*/, Vec2 /*position*/) {}

protected:
    War which() const { return war_.mode.war; }
    static double percentOf(double part, double whole) { return whole > 0 ? 100 * part / whole : 0; }

    WarState& war_;
    BattleMap& map_;
};

namespace panelPieces {
using Piece = std::shared_ptr<PanelPiece>;
Piece player(War war);    // his head, troops, wall and passive skills
Piece timers(War war);    // the small map, his wait to revive or move, and the news
Piece catapult(War war);  // while he mans one
Piece hints(War war);     // what to do next, and who holds the city's sections
Piece phase(War war);     // its countdown, the score, and where the view is
Piece buttons(War war);   // with his active skills

// ---- for the pieces: the player's skills
void showPassiveSkillIcon(const WarState& war, ListView& row);
void showActiveSkillIcon(const WarState& war, Node& slot, std::size_t place);
void useActiveSkill(const WarState& war, std::size_t place);

bool& beaconLit();  // an attack on his city is under way
}  // namespace panelPieces
