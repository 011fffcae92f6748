// The controller "guild": the alliance's profile, board, gifts and shop. Members, technology and territory have files
// of their own.
#include "data/prices.h"
#include "data/tables.h"
#include "standin/alliances.h"
#include "standin/controllers.h"
#include "standin/marches.h"
#include "standin/post.h"
#include "standin/rules.h"
#include "state/mailTypes.h"

namespace standin {
namespace {

constexpr int nameTaken = 10086;

void comboGuildMemberInfo(Call& call) {
    // Copies are gathered into the answer, so the changes below leave the player's own state as it
    // is. Without an alliance the answer holds empty lists and a Guild whose id is 0.
    call.data = {{"PlayerGuild", call.player.hidden.value("members", Json::object())},
                 {"PlayerGuildRequest", call.player.hidden.value("requests", Json::object())},
                 {"Guild", call.player.blocks.value("Guild", Json{{"id", 0}})},
                 {"GuildBoard", call.player.blocks.value("GuildBoard", Json::array())}};
    // The stored record of the player may lag behind, so it is replaced by one made now.
    if (const std::string own = std::to_string(call.player.id); call.data["PlayerGuild"].contains(own))
        call.data["PlayerGuild"][own]["Player"] = personOf(call.player, call.now);
    const Json& deeds = lastDeeds(call.world, call.player);
    for (const auto& [id, member] : call.data["PlayerGuild"].items()) {
        Json& lord = member["Player"];
        // The later of the two times wins, so a deed done since the member's record was written
        // counts as being online.
        lord["last_online_time"] = std::max(numberIn(lord, "last_online_time"), numberIn(deeds, id.c_str()));
    }
}

// Builds the combined answer first and keeps the members from it, so that their online times are
// brought up to date here as well.
void viewAllMember(Call& call) {
    comboGuildMemberInfo(call);
    call.data = {{"PlayerGuild", call.data["PlayerGuild"]}};
}

void viewAllRequestMember(Call& call) {
    call.data = {{"PlayerGuildRequest", call.player.hidden.value("requests", Json::object())}};
}

void viewGuildInfo(Call& call) {
    const long long id = call.number("guild_id");
    // An id of 0 asks for the player's own alliance, and the answer has id 0 if there is none.
    call.data = id ? findAlliance(call, id)["Guild"] : call.player.blocks.value("Guild", Json{{"id", 0}});
}

// ---- the profile

// These prices don't rise with the number of purchases.
void payPrice(Call& call, int costId) {
    // A costId without a price is free of charge.
    if (const auto price = data::priceOf(costId)) pay(call, price->currency, price->num);
}

// Refuses a name or short name that an alliance already bears. A field missing from the wish isn't
// compared, so a request for a new name isn't held up by short names. The comparison is exact,
// including upper and lower case.
void needFreeName(Call& call, const Json& wish) {
    for (const char* field : {"name", "short_name"})
        for (Json& other : allAlliances(call))
            if (wish.contains(field) && other["Guild"][field] == wish[field]) throw Refused{nameTaken};
}

void createGuild(Call& call) {
    constexpr int price = 105, firstId = 1000, untilApplicants = 8;
    if (numberIn(call.player["Guild"], "id") > 0) throw Refused{hasAlliance};
    const Json wish = call.fields.value("create_guild_data", Json());
    if (!wish.contains("name") || !wish.contains("short_name")) throw Refused{badRequest};
    needFreeName(call, wish);
    Json& info = call.change("PlayerInfo");
    // The first founding is free. The mark set below makes the player pay for later ones.
    if (numberIn(info, "first_create_guild") != 0) payPrice(call, price);
    info["first_create_guild"] = 1;

    // The counter is shared by the whole world and goes up with each founding, so ids don't
    // repeat: with founded at 4, the new alliance becomes number 5 and gets the id 1005.
    const long long number = numberIn(call.world.shared, "founded") + 1;
    call.world.shared["founded"] = number;
    Json alliance = newAlliance(firstId + number, wish, call.now);
    alliance["Guild"]["founder"] = call.player.id;
    // The founder is admitted as leader before the alliance is published, because publishing hands
    // the record over and it can't be used afterwards.
    admit(alliance, personOf(call.player, call.now), leader, call.now);
    publish(call, std::move(alliance));
    call.player.hidden["applicantsDue"] = call.now + untilApplicants;
}

void alterGuild(Call& call, Json& alliance) {
    struct Change {
        std::vector<const char*> fields;
        int price = 0;  // what has a price may be changed only by the leader
    };
    // The request's type is the place in this list counted from 1, so the order must stay: type 3
    // is the name, at price 106. New kinds of change belong at the end.
    static const Change changes[] = {
        {{"desc"}},      {{"need_check", "condition_fuya_level", "condition_player_power"}},
        {{"name"}, 106}, {{"icon_id"}, 107},
        {{"notice"}},    {{"short_name"}, 127}};
    const long long type = call.number("type");
    if (type < 1 || type > std::ssize(changes)) throw Refused{badRequest};
    const Change& change = changes[type - 1];
    if (change.price) {
        if (rankOf(alliance, call.player.id) < leader) throw Refused{noRight};
        // The request itself serves as the wish, since it carries the new name under the same
        // field names.
        needFreeName(call, call.fields);
        payPrice(call, change.price);
    }
    // Only the fields of the chosen type are copied. Other fields in the request are ignored, so
    // it can't overwrite such things as the camp or the honour.
    for (const char* field : change.fields)
        if (call.fields.contains(field)) alliance["Guild"][field] = call.fields[field];
    call.data = alliance["Guild"];
}

void changeRankName(Call& call, Json& alliance) {
    const long long rank = call.number("rank");
    if (rank < anyMember || rank > leader) throw Refused{badRequest};
    // Ranks count from 1 and the list of names from 0.
    alliance["Guild"]["GuildRankName"][rank - 1] = call.text("name");
}

// The first change of a season is free. A later one costs the player gems and the alliance some of its honour.
void changeCamp(Call& call, Json& alliance) {
    constexpr int gems = 29, honour = 30;
    Json& guild = alliance["Guild"];
    const long long camp = call.number("camp_id");
    if (!g_data->country_camp_list.find(camp)) throw Refused{badRequest};
    // With a season that began at 1000, a change made at 1200 means the next one costs, while one
    // made at 900 leaves it free. An alliance without a camp doesn't pay either.
    if (numberIn(guild, "camp_id") > 0 &&
        numberIn(guild, "change_camp_time") >= numberIn(guild, "current_season_start_date")) {
        payPrice(call, gems);
        payPrice(call, honour);
        // The honour was paid from the player's Guild block, which is separate from this record.
        // Without the copy the alliance would keep the amount it had before the payment.
        guild["coin"] = call.player["Guild"]["coin"];
    }
    guild.update({{"camp_id", camp}, {"change_camp_time", call.now}});
    tellMembers(alliance, News::campChanged, {{"camp_id", camp}});
}

// The alliance's buildings are removed, and the armies that are there or on their way turn home.
void dismissGuild(Call& call, Json& alliance) {
    for (const Json& page : alliance["territory"])
        for (const Json& building : page) turnBackFrom(call, building);
    // Done last, when the armies have been turned back. The rest of the alliance's record isn't
    // touched here.
    alliance["members"].clear();
}

// ---- gifts

void getGuildGiftInfo(Call& call, Json& alliance) { call.data = {{"giftList", giftsOf(alliance)}}; }

void distributeGift(Call& call, Json& alliance) {
    Json& gifts = giftsOf(alliance);
    const std::string gift = call.text("giftId");
    const long long target = call.number("targetPlayerId"), left = numberIn(gifts, gift.c_str());
    // A gift that is used up and a target outside the alliance, who has rank 0, get the same
    // refusal.
    if (left <= 0 || rankOf(alliance, target) == 0) throw Refused{nothingToTake};
    // The gift is spent even if the member has no account. Such a member just gets no mail.
    gifts[gift] = left - 1;
    const Json from = {{"guildName", alliance["Guild"]["name"]}, {"LeaderName", call.player["Player"]["nick"]}};
    if (Player* player = call.world.findPlayer(target))
        atAccount(call, *player, [&](Call& theirs) {
            // Runs as a call of the receiver, so the gift reaches their account and not the
            // leader's. The key of the gift list is the item id in text form.
            sendGifts(theirs, MailType::GuildMissionGift, from,
                      Json::array({{int{Consts::DropType::Props}, std::stoi(gift), 1}}));
        });
    call.data = {{"giftList", gifts}};
}

// ---- the shop

void buyInAllianceShop(Call& call) {
    const data::Alliance_shop* good = g_data->alliance_shop.find(call.number("itemId"));
    Json& stock = call.change("GuildShop");
    Json* entry = good ? findBy(stock, "item_id", good->id) : nullptr;
    const long long num = call.number("itemNum", 1);
    // Refuses unknown goods, amounts below 1 and amounts beyond the stock before anything is paid.
    if (!entry || num < 1 || numberIn(*entry, "num") < num) throw Refused{soldOut};
    payGood(call, good->player_cost, num);
    (*entry)["num"] = numberIn(*entry, "num") - num;
    // A sold-out good leaves the list. The erasing goes by index, worked out from the distance to
    // the first entry, and entry must not be used after it.
    if ((*entry)["num"] == 0) stock.erase(entry - &stock[0]);
    give(call, {2, good->item_id, static_cast<int>(num)});
    countDeed(call, deed::buyInStore, num);
    // Fetched only now, after the payment and the new stock have been booked.
    Json alliance = ownAlliance(call);
    tellMembers(alliance, News::bought,
                {{"nick", call.player["Player"]["nick"]}, {"itemId", good->item_id}, {"itemNum", num}});
    publish(call, std::move(alliance));
}

// Officers buy goods for the store with the alliance's honour.
void shopStock(Call& call) {
    // This call is made for its check of the rank, and its result is dropped. The alliance is
    // fetched again at the end, when the stock and the honour have changed.
    ownAlliance(call, officer);
    const data::Alliance_shop* good = g_data->alliance_shop.find(call.number("itemId"));
    const long long num = call.number("itemNum", 1);
    if (!good || num < 1 || num > 99) throw Refused{soldOut};
    payGood(call, good->alliance_cost, num);
    addCount(call.change("GuildShop"), "item_id", good->id, num);
    publish(call, ownAlliance(call));
}

// ---- the message board

void showBoard(Call& call) { call.data = call.player.blocks.value("GuildBoard", Json::array()); }

void changeBoard(Call& call, Json& alliance) {
    const long long slot = call.number("orderId");
    if (slot < 1 || slot > 8) throw Refused{badRequest};
    Json& board = alliance["GuildBoard"];
    Json* entry = findBy(board, "order_id", slot);
    // The id is worked out before the entry is added: a board with three entries gives the fourth
    // the id 4. An entry that exists keeps its id and is overwritten below, author included.
    if (!entry) entry = &board.emplace_back(Json{{"id", board.size() + 1}, {"order_id", slot}});
    entry->update({{"title", call.text("title")},
                   {"content", call.text("text")},
                   {"player_id", call.player.id},
                   {"nick", call.player["Player"]["nick"]},
                   {"avatar_id", call.player["Player"]["avatar_id"]},
                   {"update_time", call.now}});
}

void swapBoard(Call& call, Json& alliance) {
    Json& board = alliance["GuildBoard"];
    // Both entries are looked up before either changes. Otherwise, after moving 2 to 5, a search
    // for 5 could hit the entry just moved. If only one of the places is filled, its entry moves
    // to the empty one.
    Json *one = findBy(board, "order_id", call.number("orderId1")),
         *other = findBy(board, "order_id", call.number("orderId2"));
    if (one) (*one)["order_id"] = call.number("orderId2");
    if (other) (*other)["order_id"] = call.number("orderId1");
}

}  // namespace

// Methods wrapped in inAlliance receive the alliance and name the rank they need. The others also
// serve players without an alliance or fetch it themselves.
void addGuild(Methods& methods) {
    methods["Guild/comboGuildMemberInfo"] = comboGuildMemberInfo;
    methods["guild/viewAllMember"] = viewAllMember;
    methods["guild/viewAllRequestMember"] = viewAllRequestMember;
    methods["guild/viewGuildInfo"] = viewGuildInfo;
    methods["guild/createGuild"] = createGuild;
    methods["guild/alterGuild"] = inAlliance<alterGuild, officer>;
    methods["guild/changeRankName"] = inAlliance<changeRankName, leader>;
    methods["guild/changeCamp"] = inAlliance<changeCamp, officer>;
    methods["guild/dismissGuild"] = inAlliance<dismissGuild, leader>;
    methods["guild/getGuildGiftInfo"] = inAlliance<getGuildGiftInfo, leader>;
    methods["guild/distributeGift"] = inAlliance<distributeGift, leader>;
    methods["Guild/shopBuy"] = buyInAllianceShop;
    methods["Guild/shopStock"] = shopStock;
    methods["guild/showBoard"] = showBoard;
    methods["guild/changeBoard"] = inAlliance<changeBoard, leader>;
    methods["guild/swapBoard"] = inAlliance<swapBoard, leader>;
}

}  // namespace standin
