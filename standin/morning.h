#pragma once
#include "standin/server.h"

namespace standin {

// Resets all daily counts at the server's midnight, and the alliance's task on Mondays.
void renewDay(Call& call);

// Adds one daily task of each kind that the player lacks and can do.
void addDailyTasks(Player& player, std::int64_t now);

void stockMarket(Json& market, std::int64_t now);

}  // namespace standin
