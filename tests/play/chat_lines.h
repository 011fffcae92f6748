#pragma once
#include "core/clock.h"
#include "standin/server.h"
#include "state/ChatData.h"

// Sends a push with a line of another player on a channel.
inline void hear(const std::string& channel, const std::string& content,
                 const standin::Json& more = standin::Json::object()) {
    standin::Json item = {{"type", channel}, {"player_id", 77},    {"nick", "廉颇"},
                          {"avatar_id", 3},  {"content", content}, {"time", g_clock->getCurServerTime()}};
    item.update(more);
    g_chatData->receive(Value::parse(item.dump()).value());
}
