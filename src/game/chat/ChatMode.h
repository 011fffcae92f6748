#pragma once
#include <functional>
#include <optional>
#include <string>

#include "doors/chat.h"
#include "kit/ui.h"
#include "state/ChatData.h"

// Saying something, aloud or in writing, and the words of what the game itself says in the chat.
namespace ChatMode {

// Sends a message; `answered` hears what the server says to it, unless nothing comes within ten seconds.
void sendChatMsg(const std::string& type, Json data, std::function<void(const Value& reply)> answered = {});

// What the player is told of an answer that refuses his message; "" where there is nothing to tell.
std::string refusalText(const Value& reply);

// Says something to the alliance from outside the chat. `shared` follows when the server has taken it; otherwise the
// player is told why not.
void share(Json message, std::function<void()> shared);

bool isInBlackList(long long playerId);  // fetches the list when none is held

// ---- voice messages, on the channels of wars

// False when there is nothing to send.
bool sendVoiceMsg(const ChatItemPtr& dataItem, SendState onResult);
// False for a message that never came whole. `ended` follows its end, or the begin of the next.
bool playVoice(const std::string& filename, const std::function<void()>& ended = {});

}  // namespace ChatMode
