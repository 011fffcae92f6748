#pragma once
#include "standin/rules.h"

// Shared by the controllers of the activities.
namespace standin {

// The operator's activities run in rounds of a week. Each account has rounds of its own, so that they are open on any
// day. A round holds:
// begun; start, end: as the windows show them; days: with a login; spentBefore: gems spent until the round began;
// told: by ladder, the number of steps that the lord has been told of; and a record for each activity.
Json& roundOf(Call& call);
// Gives the round to a method that needs the activities to be open to this lord, or refuses.
Json& openRound(Call& call);
bool seesActivities(const Player& player);  // not a beginner, whom they would only distract

Json activityRecord(Call& call, int activityId, Json settings = Json::object());

// Left behind by each monster that is beaten while the activities run.
inline constexpr data::DropTriple monstersChest{Consts::DropType::Props, 52501, 1};

using Drops = std::vector<data::DropTriple>;

// Rewards that the lord has reached in the round and not taken: steps of the three ladders, and the wheel's chests.
Drops untakenSteps(Call& call);
Drops untakenChests(Call& call);

// Writes to a lord who has reached a new step of the three ladders, because no mark in their window tells of it.
void tellOfLadders(Call& call);

// Brings the seven-day targets up to date with what the lord has reached. Returns whether they changed.
bool settleTargets(Player& player, std::int64_t now);
// Counts the spent gems on a new server's ladder. It goes out in the same answer as the purchase.
void countNewbieSpending(Call& call);
void renewGifts(Call& call);  // each day: the calendar, the gifts for being online and the ladders of logins
// Brings ladders and targets up to date with the time and the lord's deeds.
void settleActivities(Call& call);

}  // namespace standin
