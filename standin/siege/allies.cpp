// An alliance fights the guild war together. Each player in it holds a copy of the sign-up, and later of the battle.
#include "standin/alliances.h"

#include "standin/records.h"
#include "standin/siege/schedule.h"

namespace standin::siege {
namespace {

// Without the test for `signedAt`, shareSignUp() would overwrite a sign-up that the ally already
// has.
bool isFree(const Json& round) {
    return numberIn(round, "status") == phasesOf(War::guild).signUp && !round.contains("signedAt");
}

}  // namespace

// Until the battle phase free allies count too, so that a sign-up can reach them; afterwards only
// an equal `signedAt` does.
std::vector<Player*> alliesAtWar(Call& call) {
    const Json& own = roundOf(call.player, War::guild);
    const bool signsUp = numberIn(own, "status") < phasesOf(War::guild).battle();
    std::vector<Player*> allies = playingAllies(call.world, call.player);
    std::erase_if(allies, [&](Player* ally) {
        const Json& theirs = roundOf(*ally, War::guild);
        // `contains` has to come first, as `[]` on a const Json must not meet a missing key.
        const bool isSame = own.contains("signedAt") && theirs.value("signedAt", Json()) == own["signedAt"];
        return !isSame && !(signsUp && isFree(theirs));
    });
    std::ranges::stable_sort(allies, std::greater(), [](const Player* ally) { return lastSeen(*ally); });
    return allies;
}

void shareSignUp(Call& call) {
    const Json& own = roundOf(call.player, War::guild);
    for (Player* ally : alliesAtWar(call))
        for (const char* part : {"signedAt", "chosen", "status", "ends"})
            if (own.contains(part)) roundOf(*ally, War::guild)[part] = own[part];
}

// The player must be among the fighters, as lookAs() dereferences what it finds. `watchedAt` and
// `alarms` stay the player's own.
Battle seenBy(Battle battle, Player& player) {
    const Json& held = roundOf(player, battle.war)["battle"];
    battle.lookAs(player.id);
    battle.watchedAt = numberIn(held, "watchedAt");
    battle.alarms = numberIn(held, "alarms");
    return battle;
}

}  // namespace standin::siege
