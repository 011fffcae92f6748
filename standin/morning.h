#pragma once
#include "standin/server.h"

namespace standin {

// At the server's midnight the daily tasks, the market and the shop's rising prices begin anew.
void renewDay(Call& call);

// One daily task of each kind that he lacks and that his level is open to.
void addDailyTasks(Player& player, std::int64_t now);

void stockMarket(Json& market, std::int64_t now);

}  // namespace standin
