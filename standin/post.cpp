/*
 * Files letters in a player's stored list, oldest first, and pushes a notice of them to the
 * client. A letter passes through fileMail, which numbers it, merges its gifts and makes room
 * before appending it; sendMail adds the push, and notes, gifts, advice and untaken rewards go
 * through sendMail. Lines for the screen take a second path: proclaim queues them, and cryOut
 * shows them when the player can see them.
 */
#include "standin/post.h"

#include "core/localization.h"
#include "data/tables.h"
#include "standin/alliances.h"
#include "standin/presence.h"
#include "standin/records.h"
#include "standin/rules.h"
#include "standin/siege/schedule.h"
#include "state/format.h"
#include "state/mailTypes.h"

namespace standin {
namespace {

// Lists each thing once, with its whole number.
Json summed(const Json& gifts) {
    // Gifts keep the order in which they first appear: [1,5,10], [1,6,1], [1,5,20] become
    // [1,5,30], [1,6,1].
    Json sums = Json::array();
    for (const Json& gift : gifts) {
        const auto same =
            std::ranges::find_if(sums, [&](const Json& sum) { return sum[0] == gift[0] && sum[1] == gift[1]; });
        if (same == sums.end())
            sums.push_back(gift);
        else
            (*same)[2] = (*same)[2].get<long long>() + gift[2].get<long long>();
    }
    return sums;
}

// Deletes the oldest letters, except those that the player keeps or whose gifts still wait. All letters are saved and
// searched again and again, so there must not be too many.
void makeRoom(Json& mails) {
    constexpr std::size_t most = 500;
    const auto isDone = [](const Json& entry) {
        const Json& mail = entry["mail"];
        return numberIn(mail, "status") == 0 && (mail["item"].empty() || mail["read_flag"] == ReadFlag::taken);
    };
    // Runs before the new letter is added, hence >=: a list of 500 goes down to 499. Where no
    // letter may go, the list grows beyond the limit.
    while (mails.size() >= most) {
        const auto oldest = std::ranges::find_if(mails, isDone);
        if (oldest == mails.end()) return;
        mails.erase(oldest);
    }
}

}  // namespace

Json& mailsOf(Player& player) {
    Json& all = player.hidden["mails"];
    if (!all.is_array()) all = Json::array();
    return all;
}

Json& fileMail(Player& to, Letter letter, std::int64_t now) {
    // Each player's letters have ids of their own range, so that a shared report is found by its id alone.
    constexpr long long each = 100'000;
    // For a player whose id ends in 0123 the first letter gets 12300001; later ones count up from
    // lastMail.
    const long long id = std::max(numberIn(to.hidden, "lastMail"), to.id % 10'000 * each) + 1;
    to.hidden["lastMail"] = id;
    Json mail = {{"id", id},
                 {"type", letter.type},
                 {"connect_id", 0},
                 {"read_flag", 0},
                 {"status", 0},
                 {"msg", ""},
                 {"from_player_name", ""},
                 {"from_guild_short", ""},
                 {"item", summed(letter.item)},
                 {"create_time", now},
                 {"data", std::move(letter.data)}};
    // Further fields replace the defaults above, such as msg or read_flag.
    mail.update(letter.more);
    // Making room after the append could shift the record that is returned. The caller's reference
    // holds until the list changes again.
    makeRoom(mailsOf(to));
    return mailsOf(to).emplace_back(Json{{"kind", letter.box}, {"mail", std::move(mail)}})["mail"];
}

void sendMail(World& world, Player& to, Letter letter, std::int64_t now) {
    const Box box = letter.box;
    const Json id = fileMail(to, std::move(letter), now)["id"];
    world.push(to.id, {{"type", "mail"}, {"cata_type", box}, {"mail_id", id}});
}

void sendNote(Call& call, std::string text, std::string from) {
    Json words = {{"msg", std::move(text)}, {"from_player_name", std::move(from)}};
    sendMail(call, {.box = Box::system, .type = MailType::System, .more = std::move(words)});
}

bool firstGiftWaits(Player& player) {
    const Json& all = mailsOf(player);
    if (all.empty()) return false;
    // makeRoom spares letters with untaken gifts, so the first letter stays at index 0 while its
    // gift waits.
    const Json& oldest = all[0]["mail"];
    return !oldest["item"].empty() && oldest["read_flag"] != ReadFlag::taken;
}

void sendAdvice(Call& call) {
    // Letters that fell due while the player was away follow each other at this distance, in seconds.
    constexpr int apart = 60;
    const Json sent = call.player.hidden.value("advice", Json{{"letters", 0}, {"at", 0}});
    // The next letter is the one numbered one higher; where the table has none, the advice ends.
    const data::Email_tips* letter = g_data->email_tips.find(numberIn(sent, "letters") + 1);
    if (!letter || call.now < numberIn(call.player.hidden, "founded") + letter->time) return;
    // The second check wants the player present: someone last seen more than 60 seconds ago has to
    // wait for a later call.
    if (call.now < numberIn(sent, "at") + apart || call.now > lastSeen(call.player) + apart) return;
    if (firstGiftWaits(call.player)) return;
    call.player.hidden["advice"] = {{"letters", letter->id}, {"at", call.now}};
    sendMail(call, {Box::system, MailType::PlayerCreateAcountTip, {{"mail_tips_id", letter->id}}});
}

void proclaim(Call& call, std::string text) {
    call.player.hidden["cries"].push_back({{"text", std::move(text)}, {"at", call.now}});
    cryOut(call);
}

bool seesCries(const Player& player, std::int64_t now) {
    return !siege::isOnBattlefield(player, now) && !isInDuel(player, now);
}

void cryOut(Call& call) {
    constexpr int stale = 180;  // seconds after which a line that has waited is no news any more
    Ledger& hidden = call.player.hidden;
    if (!hidden.contains("cries") || !seesCries(call.player, call.now)) return;
    // A line of second 1000 is shown up to second 1179; older ones go unseen with the erase below.
    for (const Json& cry : hidden["cries"])
        if (call.now < numberIn(cry, "at") + stale)
            call.world.push(call.player.id,
                            {{"type", "round_message"}, {"data", {{"type", 0}, {"gm_notice", cry["text"]}}}});
    hidden.erase("cries");
}

// Short enough to stand on the screen as a whole.
std::string listed(const Json& things) {
    constexpr int many = 10'000;
    std::string words;
    for (const Json& thing : things) {
        const data::Item* item = g_data->item.find(thing[1].get<long long>());
        const data::Equipment* equipment = g_data->equipment.find(thing[1].get<long long>());
        // A thing that neither table knows is skipped, so the text can stay empty, and sendGifts
        // then puts nothing on the screen.
        if (!item && !equipment) continue;
        words += (words.empty() ? "" : " ") + g_tr(item ? item->item_name : equipment->equip_name);
        const long long count = thing[2].get<long long>();
        if (count > 1) words += "×" + (count < many ? gameTools::groupedCount(count) : gameTools::shortCount(count));
    }
    return words;
}

void sendGifts(Call& call, MailType type, Json data, Json gifts) {
    // Made before the gifts are moved into the letter.
    const std::string words = listed(gifts);
    sendMail(call, {Box::system, type, std::move(data), std::move(gifts)});
    if (!words.empty()) proclaim(call, "犒赏已送到邮件中：" + words);
}

void sendUntaken(Call& call, const std::vector<int>& drops, std::string text) {
    // Without a main building the level counts as 1. The Json that triples returns selects the
    // other overload, which sends nothing for an empty list.
    sendUntaken(call, triples(drops, std::max(1, levelOf(call.player, 1))), std::move(text));
}

void sendUntaken(Call& call, const Json& gifts, std::string text) {
    if (gifts.empty()) return;
    Json words = {{"msg", std::move(text)}};
    sendMail(call, {.box = Box::system, .type = MailType::System, .item = gifts, .more = std::move(words)});
}

}  // namespace standin
