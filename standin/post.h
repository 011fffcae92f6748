#pragma once
#include "standin/server.h"
#include "state/mailTypes.h"

// Sending mail. A player's mails are stored, oldest first, as {kind: the list that shows it, mail: the record}.
namespace standin {

enum class Box { chat = 1, alliance, scouting, battle, system, gathering, hunting, crossFight, cityBattle };

struct Letter {
    Box box;
    MailType type;
    Json data = Json::object();  // the report or notice
    Json item = Json::array();   // gifts, each [type, id, count]
    Json more = Json::object();  // further fields of the record: msg, from_player_name, read_flag ...
};

// Delivers a letter and tells the player.
void sendMail(World& world, Player& to, Letter letter, std::int64_t now);
inline void sendMail(Call& call, Letter letter) { sendMail(call.world, call.player, std::move(letter), call.now); }
// Sends a letter that holds only words.
void sendNote(Call& call, std::string text, std::string from = "");
// Stores a letter without telling anybody, as for an account that is being made. Returns the record.
Json& fileMail(Player& to, Letter letter, std::int64_t now);

// Runs a line across the bottom of the player's screen. A battlefield doesn't show it: there the line waits a few
// minutes for the player to come back.
void proclaim(Call& call, std::string text);
void cryOut(Call& call);  // shows the lines that wait

// Sends gifts by mail, where they wait until the player takes them, and tells on the screen what has come.
void sendGifts(Call& call, MailType type, Json data, Json gifts);
// Sends rewards that the player has earned and never taken, with some words. Sends nothing when there are none.
void sendUntaken(Call& call, const std::vector<int>& drops, std::string text);
void sendUntaken(Call& call, const Json& gifts, std::string text);
std::string listed(const Json& things);  // names and counts of things, each [type, id, count]

// Whether a new player has yet to take the gift that came with the first letter. Letters that can wait would hide it.
bool firstGiftWaits(Player& player);
// Sends a new player the letters of advice, each at its own second after the account was made.
void sendAdvice(Call& call);

Json& mailsOf(Player& player);

// Lets made-up lords answer letters when the time has come.
void settleConversations(Call& call);

}  // namespace standin
