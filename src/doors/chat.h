#pragma once
#include <functional>
#include <optional>
#include <string>

#include "kit/ui.h"
#include "state/ChatData.h"
#include "state/MailMode.h"

// The chat window.
namespace ChatLayer {
void open();                              // on the channel that was read last
void openOn(const std::string& channel);  // of ChatType; that of a war which doesn't run gives the world's
}  // namespace ChatLayer

namespace ChatMode {

// Puts a link to a report into the alliance's chat; `callback` follows when the server has taken it. A battle log
// (`isHistroy`) comes as a mail with the log's `id`, whose `data` is its `detail`.
void shareMailToGuild(const Mail& mailData, bool isHistroy, std::function<void()> callback = {});

}  // namespace ChatMode

// Saying something, and the words of what the game itself says in the chat.
namespace ChatMode {
// Tells the alliance of a place on the world map; `callback` follows when the server has taken it.
void shareToGuild(const std::string& name, int x, int y, std::function<void()> callback = {});
// The text (with markup) of an announcement, "" for one without words; nothing for what somebody said.
std::optional<std::string> getSysInfo(const ChatItem& itemData);
// As much as a sender's own box allows, without line breaks: a longer or taller text was made by other means.
std::string oneLine(std::string_view written);
// The last thing written on a channel, as one line with markup; "" when there is none.
std::string getNewestBattleChatContent(const std::string& chatType);

// How an own voice message fares: PreSend when it was made, later Success or Fail.
using SendState = std::function<void(int sendFlag, const ChatItemPtr& item)>;
// Makes an icon a button to hold and speak: what was said goes to the running war's channel when it is let go, and
// nowhere when the finger has slid up. `node_anim` takes the sign that says so.
void registePressSpeeking(Node& icon, Node& node_anim, std::function<bool()> isUIReadyFunc,
                          SendState updateSentStateFunc = {});
}  // namespace ChatMode
