#pragma once
#include <functional>
#include <optional>
#include <string>

#include "kit/ui.h"
#include "state/ChatData.h"

// Saying something, aloud or in writing, and the words of what the game itself says in the chat.
namespace ChatMode {

// Sends a message; `answered` hears what the server says to it, unless nothing comes within ten seconds.
void sendChatMsg(const std::string& type, Json data, std::function<void(const Value& reply)> answered = {});

// What the player is told of an answer that refuses his message; "" where there is nothing to tell.
std::string refusalText(const Value& reply);

// Tells the alliance of a place on the world map.
void shareToGuild(const std::string& name, int x, int y);

// The text (with markup) of an announcement, "" for one without words; nothing for what somebody said.
std::optional<std::string> getSysInfo(const ChatItem& itemData);

// As much as a sender's own box allows, without line breaks: a longer or taller text was made by other means.
std::string oneLine(std::string_view written);

// The last thing written on a channel, as one line with markup; "" when there is none.
std::string getNewestBattleChatContent(const std::string& chatType);

bool isInBlackList(long long playerId);  // fetches the list when none is held

// ---- voice messages, on the channels of wars
// How an own one fares: PreSend when it was made, later Success or Fail.
using SendState = std::function<void(int sendFlag, const ChatItemPtr& item)>;

// Makes an icon a button to hold and speak: what was said goes to the running war's channel when it is let go, and
// nowhere when the finger has slid up. `node_anim` takes the sign that says so.
void registePressSpeeking(Node& icon, Node& node_anim, std::function<bool()> isUIReadyFunc,
                          SendState updateSentStateFunc = {});
// False when there is nothing to send.
bool sendVoiceMsg(const ChatItemPtr& dataItem, SendState onResult);
// False for a message that never came whole. `ended` follows its end, or the begin of the next.
bool playVoice(const std::string& filename, const std::function<void()>& ended = {});

}  // namespace ChatMode
