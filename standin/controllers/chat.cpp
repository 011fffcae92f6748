// The chat: what was said, and saying something. It belongs to the controller "common".
#include "standin/alliances.h"
#include "standin/controllers.h"
#include "standin/land.h"
#include "standin/records.h"
#include "standin/rules.h"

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

Json& blackListOf(Call& call) {
    Json& list = call.change("ChatBlackList");
    if (!list.is_array()) list = Json::array();
    return list;
}

void addChatBlack(Call& call) {
    const long long id = call.number("black_player_id");
    if (id <= 0 || id == call.player.id) throw Refused{badRequest};
    const Player* known = call.world.findPlayer(id);
    Json person = known ? personOf(*known, call.now) : madeUpPerson(id, call.now);
    for (Json& channel : call.player.hidden["chat"])
        if (const Json* line = findBy(channel, "player_id", id))
            person.update({{"nick", line->value("nick", "")}, {"avatar_id", numberIn(*line, "avatar_id")}});
    Json& list = blackListOf(call);
    if (!findBy(list, "black_player_id", id))
        list.push_back({{"black_player_id", id},
                        {"black_nick", person["nick"]},
                        {"black_level", person["level"]},
                        {"black_avatar_id", person["avatar_id"]}});
    call.data = {{"ChatBlackList", list}};
}

void removeChatBlack(Call& call) {
    const Json ids = call.fields.value("black_player_ids", Json::array());
    Json& list = blackListOf(call);
    std::erase_if(list.get_ref<Json::array_t&>(),
                  [&](const Json& entry) { return std::ranges::count(ids, entry["black_player_id"]) > 0; });
    call.data = {{"ChatBlackList", list}};
}

void tell(World& place, Player& player, const std::string& channel, const Json& item) {
    if (channel == world || channel == guild || channel == camp) {  // what is said in wars isn't kept
        Json& kept = player.hidden["chat"][channel];
        kept.push_back(item);
        constexpr std::size_t remembered = 50;
        if (kept.size() > remembered) kept.erase(kept.begin());
    }
    const bool wrapped = channel == camp || channel == cityBattle;
    place.push(player.id, wrapped ? Json{{"type", channel}, {"data", Json::array({item})}} : item);
}

}  // namespace

void say(World& place, Player& speaker, const std::string& channel, Json item, std::int64_t now) {
    Json& lord = speaker["Player"];
    if (item.contains("userData")) item["data"] = {{"type", 5}, {"userData", item["userData"]}};
    item.update({{"type", channel},
                 {"player_id", speaker.id},
                 {"nick", lord["nick"]},
                 {"avatar_id", lord["avatar_id"]},
                 {"guild_short_name", speaker["Guild"].value("short_name", "")},
                 {"server_id", lord["server_id"]},
                 {"time", now}});
    const long long alliance = numberIn(speaker["Guild"], "id"), side = numberIn(lord, "camp_id");
    if (channel == cityBattle) item["memo"] = {{"camp_id", side}};
    for (auto& [uuid, player] : place.players) {
        const bool together = channel == camp || channel == cityBattle
                                  ? side > 0 && numberIn(player["Player"], "camp_id") == side
                                  : alliance > 0 && numberIn(player["Guild"], "id") == alliance;
        if (channel == world || together || &player == &speaker) tell(place, player, channel, item);
    }
}

void chatter(World& place, Player& player, std::int64_t now) {
    constexpr std::int64_t pause = 90;
    constexpr const char* words[] = {"东边刚刷出一片高级铁矿，先到先得。",
                                     "有人一起打山贼吗？",
                                     "今天的签到别忘了领。",
                                     "谁把我的田抢了？站出来！",
                                     "刚招到一员猛将，哈哈。",
                                     "城墙升级太慢了，求帮助。",
                                     "新人报到，哪个联盟收留？",
                                     "五分钟以内的工程可以免费完成，别花元宝。",
                                     "出征之前记得补兵，我刚吃了亏。",
                                     "农田里派个政治高的武将，收成好不少。",
                                     "北边那头凶兽，有没有人集结？",
                                     "粮食又不够了，兵养得太多。",
                                     "演武场连输三场，先歇一歇。",
                                     "在线奖励攒着不领，可就亏了。",
                                     "邻居夜里来侦察，吓得我赶紧挂了免战。",
                                     "学宫别闲着，科技才是根本。"};
    const std::int64_t last = numberIn(player.hidden, "chatter");
    if (last && now - last < pause) return;
    player.hidden["chatter"] = now;
    if (!last) return;
    const unsigned chance = mixed(static_cast<unsigned>(now));
    Json speaker = madeUpPerson(firstMadeUp + chance % 200, now);
    const char* channel = world;
    if (const std::vector<Json> allies = alliesOf(player); !allies.empty() && chance % 2) {
        const Json& ally = allies[chance / 2 % allies.size()]["Player"];
        if (!place.findPlayer(numberIn(ally, "id"))) speaker = ally, channel = guild;
    }
    tell(place, player, channel,
         {{"type", channel},
          {"player_id", speaker["id"]},
          {"nick", speaker["nick"]},
          {"avatar_id", speaker["avatar_id"]},
          {"content", words[now / pause % std::size(words)]},
          {"time", now}});
}

void addChat(Methods& methods) {
    methods["Common/viewAllWorldMsg"] = [](Call& call) { call.data = lines(call.player, world); };
    methods["Common/viewAllGuildMsg"] = [](Call& call) { call.data = lines(call.player, guild); };
    methods["common/viewAllCampMsg"] = [](Call& call) { call.data = lines(call.player, camp); };
    methods["Common/addChatBlack"] = addChatBlack;
    methods["Common/removeChatBlack"] = removeChatBlack;
    methods["common/comboChat"] = comboChat;
    methods["common/lastWorldChatMsg"] = lastWorldChatMsg;
}

}  // namespace standin
