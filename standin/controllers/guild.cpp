// The controller "guild": the alliance. Its record, members and works are kept with each player.
#include "data/tables.h"
#include "standin/controllers.h"
#include "standin/rules.h"

namespace standin {
namespace {

Json& ownGuild(Call& call) {
    Json& guild = call.change("Guild");
    if (numberIn(guild, "id") == 0) throw Refused{noAlliance};
    return guild;
}

void needRank(Call& call, int rank) {
    if (numberIn(call.player["PlayerGuild"], "rank") < rank) throw Refused{noRight};
}
constexpr int officer = 4, leader = 5;

void comboGuildMemberInfo(Call& call) {
    call.data = {{"PlayerGuild", call.player.hidden.value("members", Json::object())},
                 {"PlayerGuildRequest", call.player.hidden.value("requests", Json::object())},
                 {"Guild", call.player.blocks.value("Guild", Json{{"id", 0}})},
                 {"GuildBoard", call.player.blocks.value("GuildBoard", Json::array())}};
}

void viewAllMember(Call& call) { call.data = {{"PlayerGuild", call.player.hidden.value("members", Json::object())}}; }

void viewAllRequestMember(Call& call) {
    call.data = {{"PlayerGuildRequest", call.player.hidden.value("requests", Json::object())}};
}

void viewGuildInfo(Call& call) { call.data = call.player.blocks.value("Guild", Json{{"id", 0}}); }

void alterGuild(Call& call) {
    needRank(call, officer);
    Json& guild = ownGuild(call);
    static const std::vector<const char*> changes[] = {{},
                                                       {"desc"},
                                                       {"need_check", "condition_fuya_level", "condition_player_power"},
                                                       {"name"},
                                                       {"icon_id"},
                                                       {"notice"},
                                                       {"short_name"}};
    const long long type = call.number("type");
    if (type < 1 || type >= std::ssize(changes)) throw Refused{badRequest};
    for (const char* field : changes[type])
        if (call.fields.contains(field)) guild[field] = call.fields[field];
    call.data = guild;
}

void changeCamp(Call& call) {
    needRank(call, leader);
    Json& guild = ownGuild(call);
    guild["camp_id"] = call.number("camp_id");
    guild["change_camp_time"] = call.now;
}

void dismissGuild(Call& call) {
    needRank(call, leader);
    ownGuild(call) = {{"id", 0}};
    call.player["PlayerGuild"] = Json::array();
    call.player.hidden.erase("members");
    call.player.hidden.erase("requests");
}

// ---- other alliances

constexpr const char* strangers[] = {"河西盟", "大梁旧部", "稷下学宫", "云梦泽", "燕赵悲歌", "郢都客"};
constexpr long long firstStranger = 201;

Json stranger(int i) {
    return {{"id", firstStranger + i},
            {"name", strangers[i]},
            {"short_name", std::string(strangers[i], 6)},
            {"camp_id", 1 + i % 3},
            {"leader_player_id", 1'003'000 + i},
            {"leader_player_nick", "盟主" + std::to_string(i + 1)},
            {"num", 8 + 4 * i},
            {"max_num", 30},
            {"condition_fuya_level", 3 * i},
            {"condition_player_power", 5000 * i},
            {"need_check", i % 2},
            {"guild_power", 900'000 * (i + 1)},
            {"desc", "同心协力"},
            {"icon_id", 1001 + i}};
}

void searchGuild(Call& call) {
    call.data = Json::array();
    for (int i = 0; i < std::ssize(strangers); ++i) call.data.push_back(stranger(i));
}

void agreeRandInvite(Call& call) {
    if (numberIn(call.player["Guild"], "id") > 0) throw Refused{hasAlliance};
    const Json invites = call.player.hidden.value("invites", Json::array());
    const long long id = call.number("guild_id");
    if (std::ranges::find(invites, Json(id)) == invites.end()) throw Refused{unknownAlliance};
    Json guild = stranger(static_cast<int>(id - firstStranger));
    guild["num"] = numberIn(guild, "num") + 1;

    const Json& lord = call.player["Player"];
    const auto member = [&](long long player, int rank, Json person) {
        person["id"] = player;
        return Json{{"id", player % 1'000'000},
                    {"player_id", player},
                    {"guild_id", id},
                    {"rank", rank},
                    {"create_time", call.now},
                    {"update_time", call.now},
                    {"Player", std::move(person)}};
    };
    const long long head = numberIn(guild, "leader_player_id");
    const Json own =
        member(call.player.id, 1, {{"nick", lord["nick"]}, {"avatar_id", lord["avatar_id"]}, {"level", lord["level"]}});
    call.player.hidden["members"] = {
        {std::to_string(head),
         member(head, leader, {{"nick", guild["leader_player_nick"]}, {"avatar_id", 5}, {"level", 30}})},
        {std::to_string(call.player.id), own}};
    call.player.hidden.erase("invites");
    call.change("PlayerGuild") = own;
    call.change("Guild") = std::move(guild);
}

void shopBuy(Call& call) {
    const data::Alliance_shop* good = g_data->alliance_shop.find(call.number("itemId"));
    Json& stock = call.change("GuildShop");
    Json* entry = good ? findBy(stock, "item_id", good->id) : nullptr;
    const long long num = call.number("itemNum", 1);
    if (!entry || num < 1 || numberIn(*entry, "num") < num) throw Refused{soldOut};
    payGood(call, good->player_cost, num);
    (*entry)["num"] = numberIn(*entry, "num") - num;
    if ((*entry)["num"] == 0) stock.erase(entry - &stock[0]);
    give(call, {2, good->item_id, static_cast<int>(num)});
}

// Officers fill the store with the alliance's own honour.
void shopStock(Call& call) {
    needRank(call, officer);
    const data::Alliance_shop* good = g_data->alliance_shop.find(call.number("itemId"));
    const long long num = call.number("itemNum", 1);
    if (!good || num < 1 || num > 99) throw Refused{soldOut};
    payGood(call, good->alliance_cost, num);
    addCount(call.change("GuildShop"), "item_id", good->id, num);
}

void getDonate(Call& call) {
    const Json* science = findBy(call.player["GuildScience"], "science_type", call.number("scienceType"));
    if (!science) throw Refused{requirementMissing};
    call.data = {
        {"GuildScience", *science},
        {"PlayerGuildDonate", {{"id", 1}, {"status", 0}, {"finish_time", 0}, {"donate_reward", Json::array()}}},
        {"PlayerGuildDonateButton",
         {{"btn1_unit", 1},
          {"btn1_num", 2000},
          {"btn2_unit", 7},
          {"btn2_num", 20},
          {"btn3_unit", 7},
          {"btn3_num", 100}}}};
}

// ---- the message board

void showBoard(Call& call) { call.data = call.player.blocks.value("GuildBoard", Json::array()); }

void changeBoard(Call& call) {
    const long long slot = call.number("orderId");
    if (slot < 1 || slot > 8) throw Refused{badRequest};
    ownGuild(call);
    Json& board = call.change("GuildBoard");
    Json* entry = findBy(board, "order_id", slot);
    if (!entry)
        entry = &board.emplace_back(Json{{"id", slot}, {"guild_id", call.player["Guild"]["id"]}, {"order_id", slot}});
    entry->update({{"title", call.text("title")},
                   {"content", call.text("text")},
                   {"player_id", call.player.id},
                   {"nick", call.player["Player"]["nick"]},
                   {"avatar_id", call.player["Player"]["avatar_id"]},
                   {"update_time", call.now}});
}

void swapBoard(Call& call) {
    Json& board = call.change("GuildBoard");
    Json *one = findBy(board, "order_id", call.number("orderId1")),
         *other = findBy(board, "order_id", call.number("orderId2"));
    if (one) (*one)["order_id"] = call.number("orderId2");
    if (other) (*other)["order_id"] = call.number("orderId1");
}

// ---- the territory

void comboGuildBuild(Call& call) {
    call.data = {{"GuildBuild", call.player.hidden.value("territory", Json::object())},
                 {"CanCreate",
                  {{{"map_element_id", 101}, {"current", 0}, {"max", 1}},
                   {{"map_element_id", 201}, {"current", 0}, {"max", 2}},
                   {{"map_element_id", 0}, {"current", 0}, {"max", 1}}}}};
}

void viewGuildBuild(Call& call) {
    const Json territory = call.player.hidden.value("territory", Json::object());
    call.data = territory.value(std::to_string(call.number("type")), Json::array());
}

void createGuildBuild(Call& call) {
    needRank(call, officer);
    const std::string kind = std::to_string(call.number("type"));
    Json& group = call.player.hidden["territory"][kind];
    static const std::map<long long, int> elements = {{1, 101}, {2, 201}, {4, 801}};
    const auto element = elements.find(call.number("type"));
    group.push_back(
        {{"id", 9000 + group.size()},
         {"x", call.number("x")},
         {"y", call.number("y")},
         {"guild_id", call.player["Guild"]["id"]},
         {"map_element_id", element == elements.end() ? 201 + 100 * call.number("resource") : element->second}});
}

// ---- the contests of alliances

void getMissionRank(Call& call) {
    call.data = Json::object();
    for (int type = 1; type <= 4; ++type)
        call.data[std::to_string(type)] = {{"activityStartTime", call.now - 3600 * type},
                                           {"activityEndTime", call.now + 86400 * (type % 3)},
                                           {"rank",
                                            {{{"name", "河西盟"}, {"score", 9200}},
                                             {{"name", call.player["Guild"].value("name", "")}, {"score", 7100}}}},
                                           {"myRank", 2},
                                           {"myScore", 7100}};
}

}  // namespace

void inviteIntoAlliance(World& world, Player& player) {
    constexpr int noBeginner = 3;
    const bool wanted = numberIn(player["Guild"], "id") == 0 && numberIn(player["Player"], "level") >= noBeginner;
    if (!wanted || player.hidden.contains("invites")) return;
    for (const int i : {1, 4}) {
        Json guild = stranger(i);
        player.hidden["invites"].push_back(guild["id"]);
        const Json camp = guild["camp_id"];
        world.push(player.id, {{"type", "invite_guild"}, {"guild", std::move(guild)}, {"camp_id", camp}});
    }
}

void addGuild(Methods& methods) {
    methods["guild/comboguildmemberinfo"] = comboGuildMemberInfo;
    methods["guild/viewallmember"] = viewAllMember;
    methods["guild/viewallrequestmember"] = viewAllRequestMember;
    methods["guild/viewguildinfo"] = viewGuildInfo;
    methods["guild/alterguild"] = alterGuild;
    methods["guild/changecamp"] = changeCamp;
    methods["guild/dismissguild"] = dismissGuild;
    methods["guild/searchguild"] = searchGuild;
    methods["guild/agreerandinvite"] = agreeRandInvite;
    methods["guild/shopbuy"] = shopBuy;
    methods["guild/shopstock"] = shopStock;
    methods["guild/getdonate"] = getDonate;
    methods["guild/showboard"] = showBoard;
    methods["guild/changeboard"] = changeBoard;
    methods["guild/swapboard"] = swapBoard;
    methods["guild/comboguildbuild"] = comboGuildBuild;
    methods["guild/viewguildbuild"] = viewGuildBuild;
    methods["guild/createguildbuild"] = createGuildBuild;
    methods["guild/getmissionrank"] = getMissionRank;
}

}  // namespace standin
