#pragma once
#include "standin/rules.h"

// What the activities' controllers share.
namespace standin {

// The operator's activities run in rounds of a week. Each account has its own, so that they are open on any day:
//   begun; start, end (as the windows show them); days (with a login), spentBefore (gems, until it began),
//   told (by ladder: the steps that he has heard of); and what each activity notes of his deeds in it.
Json& roundOf(Call& call);
// The same for a method that needs them open to this lord, or refuses.
Json& openRound(Call& call);
bool seesActivities(const Player& player);  // they would only distract a beginner

Json activityRecord(Call& call, int activityId, Json settings = Json::object());

// What each monster that is beaten leaves behind while the activities run.
inline constexpr data::DropTriple monstersChest{Consts::DropType::Props, 52106, 1};

using Drops = std::vector<data::DropTriple>;

// What the lord has reached in his round and not taken: steps of the three ladders, and the wheel's chests.
Drops untakenSteps(Call& call);
Drops untakenChests(Call& call);

// Writes to a lord who has reached a new step of the three ladders: no mark in their window tells of it.
void tellOfLadders(Call& call);

// Brings the seven-day targets up to what the lord has reached. Tells whether they changed.
bool settleTargets(Player& player, std::int64_t now);
// Brings a new server's ladder up to the gems that were spent, in the very answer that tells of the purchase.
void countNewbieSpending(Call& call);
void renewGifts(Call& call);  // each day: calendar, online gifts and the ladders of logins
// What time and the lord's deeds bring to ladders and targets.
void settleActivities(Call& call);

}  // namespace standin
