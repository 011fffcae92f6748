#pragma once
#include "standin/server.h"

namespace standin {

// At the server's midnight the daily tasks, the market and the shop's rising prices begin anew.
void renewDay(Call& call);

void stockMarket(Json& market, std::int64_t now);

}  // namespace standin
