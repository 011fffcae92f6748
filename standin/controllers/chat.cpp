// The chat: what was said, and saying something. It belongs to the controller "common".
#include "standin/controllers.h"
#include "standin/records.h"

namespace standin {
namespace {

constexpr char world[] = "world_chat", guild[] = "guild_chat", camp[] = "camp_chat";
constexpr char cityBattle[] = "city_battle_chat";

Json lines(const Player& player, const char* channel) {
    const Json chat = player.hidden.value("chat", Json::object());
    return chat.value(channel, Json::array());
}

void comboChat(Call& call) {
    call.data = {{"World", lines(call.player, world)},
                 {"Camp", lines(call.player, camp)},
                 {"ChatBlackList", call.player.blocks.value("ChatBlackList", Json::array())}};
    if (numberIn(call.player["Guild"], "id") > 0) call.data["Guild"] = lines(call.player, guild);
}

void lastWorldChatMsg(Call& call) {
    const Json said = lines(call.player, world);
    call.data = Json::array();
    if (!said.empty()) call.data.push_back(said.back());
}

}  // namespace

void say(World& place, Player& speaker, const std::string& channel, Json item, std::int64_t now) {
    Json& lord = speaker["Player"];
    item.update({{"type", channel},
                 {"player_id", speaker.id},
                 {"nick", lord["nick"]},
                 {"avatar_id", lord["avatar_id"]},
                 {"guild_short_name", speaker["Guild"].value("short_name", "")},
                 {"server_id", lord["server_id"]},
                 {"time", now}});
    for (auto& [uuid, player] : place.players) {
        const bool hears = channel == world || &player == &speaker ||
                           (channel == guild && player["Guild"]["id"] == speaker["Guild"]["id"]) ||
                           (channel == camp && player["Player"]["camp_id"] == lord["camp_id"]);
        if (!hears) continue;
        if (channel == world || channel == guild || channel == camp) {  // what is said in wars isn't kept
            Json& kept = player.hidden["chat"][channel];
            kept.push_back(item);
            constexpr std::size_t remembered = 50;
            if (kept.size() > remembered) kept.erase(kept.begin());
        }
        const bool wrapped = channel == camp || channel == cityBattle;
        place.push(player.id, wrapped ? Json{{"type", channel}, {"data", Json::array({item})}} : item);
    }
}

void addChat(Methods& methods) {
    methods["common/viewallworldmsg"] = [](Call& call) { call.data = lines(call.player, world); };
    methods["common/viewallguildmsg"] = [](Call& call) { call.data = lines(call.player, guild); };
    methods["common/viewallcampmsg"] = [](Call& call) { call.data = lines(call.player, camp); };
    methods["common/combochat"] = comboChat;
    methods["common/lastworldchatmsg"] = lastWorldChatMsg;
}

}  // namespace standin
