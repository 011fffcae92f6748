#pragma once
#include "standin/server.h"
#include "state/mailTypes.h"

// Sending mail. A player's mails are kept, oldest first, as {kind: the list it stands in, mail: the record}.
namespace standin {

enum class Box { chat = 1, alliance, scouting, battle, system, gathering, hunting, crossFight, cityBattle };

struct Letter {
    Box box;
    MailType type;
    Json data = Json::object();  // the report or notice
    Json item = Json::array();   // gifts, each [type, id, count]
    Json more = Json::object();  // further fields of the record: msg, from_player_name, read_flag ...
};

// Delivers it and tells the player.
void sendMail(World& world, Player& to, Letter letter, std::int64_t now);
inline void sendMail(Call& call, Letter letter) { sendMail(call.world, call.player, std::move(letter), call.now); }
// Words alone.
void sendNote(Call& call, std::string text, std::string from = "");
// Only puts it there, as for an account that is being made. Gives the record.
Json& fileMail(Player& to, Letter letter, std::int64_t now);

// It runs across the bottom of his screen; a battlefield doesn't show it, there it waits until he is back.
void proclaim(Call& call, std::string text);
void cryOut(Call& call);  // what waits

// Gifts wait in the system's mail until he takes them; what has come runs across his screen.
void sendGifts(Call& call, MailType type, Json data, Json gifts);
// What he has earned and never taken, if there is any, follows by mail with some words.
void sendUntaken(Call& call, const std::vector<int>& drops, std::string text);
void sendUntaken(Call& call, const Json& gifts, std::string text);
std::string listed(const Json& things);  // [type, id, count] each, in the words of the game

Json& mailsOf(Player& player);

// What made-up lords write back, when its time has come.
void settleConversations(Call& call);

}  // namespace standin
