#include "standin/post.h"

#include "standin/records.h"

namespace standin {

Json& mailsOf(Player& player) {
    Json& all = player.hidden["mails"];
    if (!all.is_array()) all = Json::array();
    return all;
}

Json& fileMail(Player& to, Letter letter, std::int64_t now) {
    // Each player has numbers of his own, so that a shared report is found by its id alone.
    constexpr long long each = 100'000;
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
                 {"item", std::move(letter.item)},
                 {"create_time", now},
                 {"data", std::move(letter.data)}};
    mail.update(letter.more);
    return mailsOf(to).emplace_back(Json{{"kind", letter.box}, {"mail", std::move(mail)}})["mail"];
}

void sendMail(World& world, Player& to, Letter letter, std::int64_t now) {
    const Box box = letter.box;
    const Json id = fileMail(to, std::move(letter), now)["id"];
    world.push(to.id, {{"type", "mail"}, {"cata_type", box}, {"mail_id", id}});
}

}  // namespace standin
