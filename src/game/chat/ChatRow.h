#pragma once
#include "kit/BaseLayer.h"
#include "state/ChatData.h"
#include "state/map/mapGrid.h"

// The `type` of a message's data. Players share reports; all others are announcements of the server.
struct ChatNews {
    enum Kind { bossKilled = 1, recruited, advanced, treasureDrawn, sharedReport, won = 11, turnedGod };
};

// A message in the chat window: written, spoken, shared or an announcement.
class ChatRow : public BaseWidget {
public:
    struct Taps {
        std::function<void(const ChatItemPtr&)> sender;
        std::function<void(Tile)> position;
        std::function<void(const Value& userData)> report;
    };
    ChatRow(ChatItemPtr item, const Taps& taps);

private:
    void showNotice(const std::string& text);
    void showHeading();
    void initSysContent(const std::string& text);
    void showText(const Taps& taps);
    void showVoice();
    void showSendState();
    void playVoice();
    void fitBubble(Size inside);

    ChatItemPtr item_;
    bool own_;
    int shownFlag_ = SendFlag::Success;
};

// A player on the blacklist.
class BlackNameListItem : public BaseWidget {
public:
    explicit BlackNameListItem(const BlackListEntry& entry);

    bool getIsSelected() const { return ui<CheckBox>("select").checked(); }
    const long long playerId;
};
