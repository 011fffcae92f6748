// The chat, which belongs to the controller "common": its history and new messages. Also news that run across all
// screens.
#include <array>

#include "data/tables.h"
#include "standin/alliances.h"
#include "standin/controllers.h"
#include "standin/land.h"
#include "standin/rallies.h"
#include "standin/rules.h"
#include "standin/siege/schedule.h"

namespace standin {
namespace {

// Keeps each player's chat history in hidden["chat"], one list per channel, and delivers new lines
// to those who may hear them. lineOf or lineOfAlly puts a line together, tellAll picks the
// listeners with hears, and tell stores and pushes it for one of them. Feats and victories also go
// out through proclaim, which pushes but doesn't store. chatter lets made-up lords talk or boast
// along the same paths, at most once in 90 seconds for the whole world.
constexpr char world[] = "world_chat", guild[] = "guild_chat", camp[] = "camp_chat";
constexpr char guildBattle[] = "battle_fight", cityBattle[] = "city_battle_chat";

// Returns a copy, so changes to the result don't reach the history. A player without a chat or
// without this channel gets an empty list.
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
    // The reference leads into the player's block, so the callers' edits stay there. The list is
    // made an array first, because removeChatBlack asks for array_t by reference, which throws on
    // another type.
    Json& list = call.change("ChatBlackList");
    if (!list.is_array()) list = Json::array();
    return list;
}

void addChatBlack(Call& call) {
    const long long id = call.number("black_player_id");
    if (id <= 0 || id == call.player.id) throw Refused{badRequest};
    const Player* known = call.world.findPlayer(id);
    // An id that belongs to no player gets a person made up from it. The loop then prefers the
    // nick and avatar from the player's own history, so that the list shows the name that was seen
    // in the chat. The level stays as it is here.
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
    if (channel == world || channel == guild || channel == camp) {  // messages in wars aren't stored
        Json& kept = player.hidden["chat"][channel];
        kept.push_back(item);
        constexpr std::size_t remembered = 50;
        // Each call adds one line, so dropping one from the front is enough to stay at 50.
        if (kept.size() > remembered) kept.erase(kept.begin());
    }
    // These two channels send the line as the only element of data, in an object that names the
    // channel. The others send the bare line, and the history holds bare lines in either case.
    const bool wrapped = channel == camp || channel == cityBattle;
    place.push(player.id, wrapped ? Json{{"type", channel}, {"data", Json::array({item})}} : item);
}

// A message reaches the speaker's server, alliance or side, as the channel says.
bool hears(Player& listener, const std::string& channel, Player& speaker) {
    if (&listener == &speaker) return true;
    if (channel == world) return shareLand(listener, speaker);
    // After this test, guild and guildBattle are settled by alliance, and what remains goes by
    // side. A camp_id of 0 means no side, so two lords with 0 don't hear each other.
    if (channel != camp && channel != cityBattle) return areAllies(listener, speaker);
    const long long side = numberIn(speaker["Player"], "camp_id");
    return side > 0 && numberIn(listener["Player"], "camp_id") == side;
}

void tellAll(World& place, const std::string& channel, Player& speaker, const Json& item) {
    // speaker is the player whose land, alliance or side decides who hears the line. The lord who
    // talks can be a made-up one, so the deed is noted under the line's own player_id, as text
    // because JSON keys are strings.
    lastDeeds(place, speaker)[item["player_id"].dump()] = item["time"];
    for (auto& [uuid, player] : place.players)
        if (hears(player, channel, speaker)) tell(place, player, channel, item);
}

Json lineOf(const std::string& channel, const Json& lord, Json more, std::int64_t now) {
    // update overwrites, so these five fields win over the same names in more. A caller that wants
    // another player_id must set it afterwards, as tellOf does.
    more.update({{"type", channel},
                 {"player_id", lord["id"]},
                 {"nick", lord["nick"]},
                 {"avatar_id", lord["avatar_id"]},
                 {"time", now}});
    return more;
}

// Sends news about a lord. The client has the words for them. The line doesn't bear the lord's id, or it would stand
// among the lord's own messages.
void tellOf(World& place, Player& near, const Json& lord, Json data, std::int64_t now) {
    Json line = lineOf(world, lord, {{"content", ""}, {"data", std::move(data)}}, now);
    line["player_id"] = 0;
    tellAll(place, world, near, line);
}

// ---- feats

// The numbers of a feat's texts on the screen and in the chat, in the order of Feat.
struct Wording {
    int onScreen, inChat;
    const char* field;
};
// boast takes the feat's number as the index, so a new feat needs its row at the same position.
// The row with boss_npc_id gives type 3 on the screen and type 1 in the chat.
constexpr Wording wordings[] = {
    {2, 2, "general_id"}, {3, 1, "boss_npc_id"}, {4, 3, "equipment_id"}, {8, 11, "item_id"}, {9, 12, "general_id"}};

// Common generals and ordinary equipment aren't worth telling.
bool isWorthTelling(Feat feat, long long id) {
    // For these two feats the id must exist in its table, as the row is used at once. Equipment
    // needs quality 5 or more, a general exactly 4 or 5, and other feats are always told.
    constexpr int good = 4, best = 5;
    if (feat == Feat::advanced) return g_data->equipment.find(id)->quality_id >= best;
    if (feat != Feat::recruited) return true;
    const int quality = data::generalByOriginalId(static_cast<int>(id))->general_quality;
    return quality == good || quality == best;
}

void boast(World& place, Player& near, const Json& lord, Feat feat, long long id, std::int64_t now) {
    if (!isWorthTelling(feat, id)) return;
    const Wording& wording = wordings[static_cast<int>(feat)];
    Json record = {{"player_nick", lord["nick"]}, {wording.field, id}};
    if (feat == Feat::advanced) record["equipment_star"] = g_data->equipment.find(id)->star_level;
    // From won onwards the fields go under data, while type stays outside. That is why type is
    // added after the wrapping.
    if (feat >= Feat::won) record = {{"data", std::move(record)}};
    record["type"] = wording.onScreen;
    proclaim(place, near, record);
    tellOf(place, near, lord, {{"type", wording.inChat}, {wording.field, id}}, now);
}

void neighbourBoasts(World& place, Player& player, std::int64_t turn, std::int64_t now) {
    constexpr std::pair<Feat, int> feats[] = {{Feat::recruited, 20001},  {Feat::killedBoss, 40003},
                                              {Feat::advanced, 1000103}, {Feat::recruited, 20007},
                                              {Feat::turnedGod, 10006},  {Feat::killedBoss, 40006}};
    // chatter comes here on turns 2, 7, 12 and so on, so turn / 5 walks through the feats in
    // order. Turn 7 gives 1, the boss 40003, and turn 32 gives 6, which starts over at 0.
    const auto& [feat, id] = feats[turn / 5 % std::size(feats)];
    boast(place, player, madeUpPerson(firstMadeUp + turn % 200, now), feat, id, now);
}

Json lineOfAlly(Player& player, const std::string& channel, const Json& lord, const std::string& words,
                std::int64_t now) {
    // The short name and the server come from player, not from lord. comradeSays replaces both in
    // the city war, where they needn't be the same.
    return lineOf(channel, lord,
                  {{"content", words},
                   {"guild_short_name", player["Guild"].value("short_name", "")},
                   {"server_id", player["Player"]["server_id"]}},
                  now);
}

// The battlefield's channel is open before the battle, too.
bool comradeTalks(World& place, Player& player, std::int64_t turn, std::int64_t now) {
    constexpr std::array inBattle{"投石车空着就占，别留给对面。", "别散开，听号令！",     "他们的营寨空了，快！",
                                  "谁的兵还满着？随我来！",       "留一支军团护住营寨。", "兵不够了就回来补，别硬拼。"};
    constexpr std::array before{"下一场大战，诸位可都备好了？",
                                "谁去报个名？迟了可就赶不上了。",
                                "伤兵先医好，再上阵。",
                                "上了战场别散开，听盟主号令。",
                                "军团都补满了吗？",
                                "这回冲车归我。"};
    const auto& words = siege::isOnBattlefield(player, now) ? inBattle : before;
    // chatter comes here on odd turns only. Halving makes them consecutive, where turn itself
    // would reach just half of the six sentences: turn 9 gives 4, turn 11 gives 5 and turn 13
    // starts over.
    return comradeSays(place, player, words[turn / 2 % std::size(words)], now);
}

void neighbourTalks(World& place, Player& player, std::int64_t turn, std::int64_t now) {
    constexpr const char* words[] = {"东边刚刷出一片高级铁矿，先到先得。",
                                     "有人一起打山贼吗？",
                                     "今天的签到别忘了领。",
                                     "谁把我的田抢了？站出来！",
                                     "刚招到一员猛将，哈哈。",
                                     "城墙升级太慢了，求帮助。",
                                     "新人报到，请诸位多关照。",
                                     "五分钟以内的工程可以免费完成，别花元宝。",
                                     "出征之前记得补兵，我刚吃了亏。",
                                     "农田里派个政治高的武将，收成好不少。",
                                     "北边那头凶兽，有没有人集结？",
                                     "粮食又不够了，兵养得太多。",
                                     "演武场连输三场，先歇一歇。",
                                     "在线奖励攒着不领，可就亏了。",
                                     "邻居夜里来侦察，吓得我赶紧挂了免战。",
                                     "学宫别闲着，科技才是根本。",
                                     "今晚谁有空？一起去会会那头凶兽。",
                                     "这个月的桃花开得真好，可惜没空看。",
                                     "我那匹老马又跑丢了，谁见着了？",
                                     "总算把医馆腾空了，伤兵都归队了。",
                                     "哪位高人教教我，骑兵该怎么配？",
                                     "打了一天流寇，缴获还不够喝酒的。",
                                     "我家军师说，今日宜出征。",
                                     "昨晚熬夜看战报，越看越精神。",
                                     "隔壁那座城又长高了，压力好大。",
                                     "谁家粮仓满了？匀我一点。",
                                     "终于凑齐一整支军团，威风！",
                                     "下雨天，弓都潮了，改日再战。",
                                     "斥候回报：前方一切安好，就是风大。",
                                     "攒了好久的元宝，一转眼就没了。",
                                     "各位早点歇着，明天还要练兵呢。",
                                     "这一仗打得痛快，再来！"};
    const unsigned chance = mixed(static_cast<unsigned>(turn));
    // Comrades take every other turn. So each round of these words begins one later, or half of them would never be
    // heard.
    const char* said = words[(turn + turn / std::ssize(words)) % std::ssize(words)];
    const std::vector<Json> allies = madeUpAllies(place, player);
    // An odd chance lets an ally speak, if there is one. Halving removes the bit that made this
    // choice, or with an even number of allies half of them would never be picked.
    if (!allies.empty() && chance % 2)
        return tellAll(place, guild, player,
                       lineOfAlly(player, guild, allies[chance / 2 % allies.size()]["Player"], said, now));
    const Json stranger = madeUpPerson(firstMadeUp + chance % 200, now);
    const long long side = numberIn(player["Player"], "camp_id");
    const char* channel = side > 0 && numberIn(stranger, "camp_id") == side ? camp : world;
    tellAll(place, channel, player,
            lineOf(channel, stranger, {{"content", said}, {"server_id", player["Player"]["server_id"]}}, now));
}

}  // namespace

void say(World& place, Player& speaker, const std::string& channel, Json item, std::int64_t now) {
    Json& lord = speaker["Player"];
    if (item.contains("userData")) item["data"] = {{"type", 5}, {"userData", item["userData"]}};
    item.update({{"guild_short_name", speaker["Guild"].value("short_name", "")}, {"server_id", lord["server_id"]}});
    if (channel == cityBattle) item["memo"] = {{"camp_id", numberIn(lord, "camp_id")}};
    tellAll(place, channel, speaker, lineOf(channel, lord, std::move(item), now));
}

void tellWhatAlliesSaid(World& place, Player& player) {
    // checkPlayer sets awaySince when a known player logs in again. It is erased before the tests
    // below, so the same lines aren't sent a second time.
    const std::int64_t since = numberIn(player.hidden, "awaySince");
    player.hidden.erase("awaySince");
    if (since == 0 || guildOf(player) == 0) return;
    // Pushes the stored lines directly, because tell would add them to the history again.
    for (const Json& line : lines(player, guild))
        if (numberIn(line, "time") > since) place.push(player.id, line);
}

void allySays(Call& call, const std::string& words) {
    const std::vector<Json> allies = madeUpAllies(call.world, call.player);
    if (allies.empty()) return;
    tellAll(call.world, guild, call.player, lineOfAlly(call.player, guild, allies[0]["Player"], words, call.now));
}

void lordSays(Call& call, const Json& lord, const std::string& words) {
    const Json& server = call.player["Player"]["server_id"];
    tellAll(call.world, world, call.player, lineOf(world, lord, {{"content", words}, {"server_id", server}}, call.now));
}

bool comradeSays(World& place, Player& player, const std::string& words, std::int64_t now) {
    // The city war has priority when both channels are open. If neither is open, the next line
    // gives up and chatter falls back on the neighbours.
    const War war = siege::isChannelOpen(player, War::city) ? War::city : War::guild;
    if (!siege::isChannelOpen(player, war)) return false;
    std::vector<Json> comrades = siege::comradesOf(player, war);
    if (comrades.empty())  // the battlefield doesn't exist yet
        for (const Json& ally : madeUpAllies(place, player)) comrades.push_back(ally["Player"]);
    if (comrades.empty()) return false;
    const char* channel = war == War::city ? cityBattle : guildBattle;
    const std::size_t who = static_cast<std::size_t>(now) % comrades.size();
    Json line = lineOfAlly(player, channel, comrades[who], words, now);
    if (war == War::city)  // the lords of a camp belong to many servers and alliances
        line.update({{"server_id", serverOf(numberIn(comrades[who], "id"))}, {"guild_short_name", ""}});
    line["memo"] = {{"camp_id", numberIn(player["Player"], "camp_id")}};
    tellAll(place, channel, player, line);
    return true;
}

void announce(Call& call, long long alliance, const Json& news) {
    const Json item = {{"type", guild}, {"player_id", 0}, {"content", ""}, {"data", news}, {"time", call.now}};
    // The alliance may be another than the caller's, so hears, which compares listeners with a
    // speaker, doesn't fit here. Going straight to tell also means that no deed is noted.
    for (auto& [uuid, player] : call.world.players)
        if (guildOf(player) == alliance && shareLand(player, call.player)) tell(call.world, player, guild, item);
}

void boast(Call& call, Feat feat, long long id) {
    boast(call.world, call.player, call.player["Player"], feat, id, call.now);
}

void boastOfCards(Call& call, int drop, int times) {
    constexpr int treasureFound = 4;
    tellOf(call.world, call.player, call.player["Player"], {{"type", treasureFound}, {"drop", drop}, {"times", times}},
           call.now);
}

void proclaimVictory(Call& call, const Json& report) {
    enum { battle = 1, atCity };
    // player1 must be both victor and attacker, since battle_win is fixed at 1 and the attacker's
    // loss is read from player1.
    const Json &victor = report["player1"], &loser = report["player2"];
    proclaim(call.world, call.player,
             {{"type", int(battle)},
              {"battle_type", int(atCity)},
              {"battle_win", 1},
              {"player_nick", victor["nick"]},
              {"battle_attacker_power_loss", victor["power_lost"]},
              {"battle_defender_player_nick", loser["nick"]},
              {"battle_defender_power_loss", loser["power_lost"]}});
}

void proclaim(World& place, const Player& player, const Json& record) {
    for (auto& [uuid, other] : place.players)
        if (shareLand(other, player)) place.push(other.id, {{"type", "round_message"}, {"data", record}});
}

void chatter(World& place, Player& player, std::int64_t now) {
    constexpr std::int64_t pause = 90;
    // The clock belongs to the whole world, so one player's call uses up the pause for everyone.
    // The very first call only starts it. As last refers to the shared value, first has to be
    // worked out before last is overwritten.
    Json& last = place.shared["chatter"];
    if (last.is_number() && now - last.get<std::int64_t>() < pause) return;
    const bool first = !last.is_number();
    last = now;
    if (first) return;
    // Calls that get this far are at least 90 apart, so no turn number comes twice, though late
    // calls skip some.
    const std::int64_t turn = now / pause;
    // Of ten turns, 4 calls to a rally, 2 and 7 boast, 1, 3, 5 and 9 go to comrades, and 0, 6 and
    // 8 to neighbours. When comradeTalks returns false because nobody could speak, a neighbour
    // fills the turn.
    if (turn % 10 == 4) {
        const Json noFields = Json::object();
        Call call{place, player, noFields, now};
        callToRally(call);
    } else if (turn % 5 == 2) {
        neighbourBoasts(place, player, turn, now);
    } else if (turn % 2 == 0 || !comradeTalks(place, player, turn, now)) {
        neighbourTalks(place, player, turn, now);
    }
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
