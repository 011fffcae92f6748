#pragma once
#include "standin/siege/battle.h"
#include "state/war/WarState.h"
#include "tests/play/in_game.h"

// The game scene with a battle of that war under way: the player has entered it and its state is fetched. The map is
// not shown yet. In the city battle his camp attacks a city that another camp holds.
//
//     InBattle play(War::guild);                                // the first fight has just begun
//     InBattle play(War::city, StatusType::STATUS_MELEE);       // the rounds before fell to his side
//     play.skip(60);                                            // the bots fight on
struct InBattle : InCity {
    enum Home { placed, notPlaced };
    explicit InBattle(War which, int status = StatusType::STATUS_ATTACK, Home home = placed,
                      PreparedWorld world = aGrownPlayer());

    WarState& war() const { return warState(which); }

    // The battle as the stand-in has it now, and a change to it; the client learns of that when it next asks.
    standin::siege::Battle battle();
    void change(const std::function<void(standin::siege::Battle&)>& edit);
    void leapTo(int status, Home home = placed);  // and fetches the state anew

    standin::siege::Building first(SiegeRole role);  // of that kind, in the order of the table of places

    const War which;
};
