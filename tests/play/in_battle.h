#pragma once
#include "standin/siege/battle.h"
#include "state/war/WarState.h"
#include "tests/play/in_game.h"

// The game scene during a battle of that war. The player has entered it and its state is fetched, but the map is not
// shown yet. In the city battle the player's camp attacks a city of another camp.
//
//     InBattle play(War::guild);                                // the first fight has just begun
//     InBattle play(War::city, StatusType::STATUS_MELEE);       // the player's side has won the first round
//     play.skip(60);                                            // the bots fight on
struct InBattle : InCity {
    enum Home { placed, notPlaced };
    explicit InBattle(War which, int status = StatusType::STATUS_ATTACK, Home home = placed,
                      PreparedWorld world = aGrownPlayer());

    WarState& war() const { return warState(which); }

    // The battle in the stand-in, and a way to change it. The client learns of a change at its next request.
    standin::siege::Battle battle();
    void change(const std::function<void(standin::siege::Battle&)>& edit);
    void leapTo(int status, Home home = placed);  // also fetches the state again

    standin::siege::Building first(SiegeRole role);  // the first of that kind in the table of places

    const War which;
};
