#pragma once
#include <functional>
#include <optional>
#include <string>

#include "doors/chat.h"
#include "kit/ui.h"
#include "state/ChatData.h"

// Sending text and voice messages, and the texts of the game's own announcements.
namespace ChatMode {

// Sends a message. `answered` gets the server's answer, unless none comes within ten seconds.
void sendChatMsg(const std::string& type, Json data, std::function<void(const Value& reply)> answered = {});

// The text for the player when the server refuses a message; "" when there is none.
std::string refusalText(const Value& reply);

// Sends something to the alliance from outside of the chat. `shared` runs when the server has accepted it; otherwise
// the player is told why not.
void share(Json message, std::function<void()> shared);

bool isInBlackList(long long playerId);  // fetches the list when there is none

// ---- voice messages, on the channels of wars

// Returns false when there is nothing to send.
bool sendVoiceMsg(const ChatItemPtr& dataItem, SendState onResult);
// Returns false for an incomplete message. `ended` runs at its end, or when another message begins.
bool playVoice(const std::string& filename, const std::function<void()>& ended = {});

}  // namespace ChatMode
