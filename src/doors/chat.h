#pragma once
#include <functional>
#include <optional>
#include <string>

#include "kit/ui.h"
#include "state/ChatData.h"
#include "state/MailMode.h"

// The chat: a channel for the world, the alliance, the camp and the running war.
//
// - `ChatData` (src/state/) stores the messages. A `ChatRow` shows one `ChatItem`.
// - A sent message appears when the server pushes it back. Only the player's own voice messages are shown at once.

// The chat window.
namespace ChatLayer {
void open();  // on the channel that was read last
// A channel of ChatType; for a war that isn't running it opens the world's channel.
void openOn(const std::string& channel);
}  // namespace ChatLayer

namespace ChatMode {

// Puts a link to a report into the alliance's chat. `callback` runs when the server has accepted it. A battle log
// (`isHistroy`) is passed as a mail with the log's `id` and with its `detail` as `data`.
void shareMailToGuild(const Mail& mailData, bool isHistroy, std::function<void()> callback = {});

}  // namespace ChatMode

// Sending messages, and the texts of the game's own announcements.
namespace ChatMode {
// Shares a place on the world map with the alliance. `callback` runs when the server has accepted it.
void shareToGuild(const std::string& name, int x, int y, std::function<void()> callback = {});
// Returns the text of an announcement, with markup; "" for an announcement without words, and nothing for a player's
// message.
std::optional<std::string> getSysInfo(const ChatItem& itemData);
// Shortens a text to the length that the input box allows, without line breaks. Longer texts were made by other means.
std::string oneLine(std::string_view written);
// The last message of a channel as one line with markup; "" when there is none.
std::string getNewestBattleChatContent(const std::string& chatType);

// The progress of an own voice message: PreSend when it was made, later Success or Fail.
using SendState = std::function<void(int sendFlag, const ChatItemPtr& item)>;
// Makes an icon a button to hold and speak. When it is released, the message goes to the channel of the running war,
// unless the finger has slid up. `node_anim` is the parent of the sign that says so.
void registePressSpeeking(Node& icon, Node& node_anim, std::function<bool()> isUIReadyFunc,
                          SendState updateSentStateFunc = {});
}  // namespace ChatMode
