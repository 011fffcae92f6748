#pragma once

// The arena, where players fight duels of three bouts. Its windows are in game/arena/, the duel's stage in game/duel/,
// and the duel's rules in duel/.
//
// A duel is the only outcome that the client computes. `duel::Duel` has neither screen nor clock, and the stand-in uses
// it, too. All its random numbers come from one `data::Draw`.
//
// A duel writes all its events into a step log. The server stores the log's text, so its keys never change. game/duel/
// shows only that log: `DuelStage` and `playAction` serve the live duel and the replay alike. A log that comes from
// outside must pass `readStepLog` first.
namespace FightPrepare {
void show();  // shows a toast instead while the arena is locked
}

namespace arena {
// After a question to the player, fights a practice duel with a member of the same alliance. It changes no score.
void spar(long long playerId);
}  // namespace arena
