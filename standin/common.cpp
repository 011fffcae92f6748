// The controllers "common" and "data": time, batched requests and the player's blocks.
#include "standin/server.h"

namespace standin {
namespace {

constexpr int zoneSeconds = 8 * 3600;

void ntpdate(Call& call) { call.data = {{"Time", call.now}, {"Time_Zone", zoneSeconds}}; }

void setOnlineTimestamp(Call& call) { call.player.hidden["online"] = call.now; }

void combo(Call& call) {
    call.data = Json::object();
    for (const Json& part : call.fields.value("combo", Json::array())) {
        const std::string url = lowered(part.value("url", ""));
        call.data[url] = call.world.run(url, part.value("field", Json::object()), call);
    }
}

// Blocks by name; one that the player doesn't have yet is an empty list, as the real server's language writes it.
void index(Call& call) {
    call.data = Json::object();
    for (const Json& name : call.fields.value("name", Json::array())) {
        const std::string block = name.get<std::string>();
        call.data[block] = call.player.blocks.value(block, Json::array());
    }
}

}  // namespace

void addCommon(Methods& methods) {
    methods["common/ntpdate"] = ntpdate;
    methods["common/setonlinetimestamp"] = setOnlineTimestamp;
    methods["common/combo"] = combo;
}

void addData(Methods& methods) { methods["data/index"] = index; }

}  // namespace standin
