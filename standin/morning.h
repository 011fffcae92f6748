#pragma once
#include "standin/server.h"

namespace standin {

// At the server's midnight all that is counted by the day begins anew, and on Mondays the alliance's task.
void renewDay(Call& call);

// One daily task of each kind that he lacks and that his level is open to.
void addDailyTasks(Player& player, std::int64_t now);

void stockMarket(Json& market, std::int64_t now);

}  // namespace standin
