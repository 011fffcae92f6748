#pragma once
#include <map>
#include <memory>
#include <optional>
#include <set>

#include "state/model.h"

// Names of the channels in requests, pushes and items.
namespace ChatType {
inline constexpr char World[] = "world_chat", Guild[] = "guild_chat", Camp[] = "camp_chat";
inline constexpr char Battle[] = "battle_fight", CityBattle[] = "city_battle_chat";  // exist only while these wars run
inline constexpr char BlackName[] = "black_name";                                    // page of the black list
}  // namespace ChatType

// The progress of a voice message that the player sends.
namespace SendFlag {
enum { PreSend, Waiting, Success, Fail };
}

struct ChatVoice {
    std::string filename;  // a bare name without a folder
    int voiceTime{};       // seconds
    std::string fileData;  // Base64; empty once the voice is in its file
};

struct ChatMemo {
    int camp_id{};
};

struct ChatItem {
    std::string type;  // channel, one of ChatType
    long long player_id{};
    std::string nick;
    int avatar_id{};
    std::string guild_short_name;
    std::optional<int> server_id, user_title;
    ChatMemo memo;
    std::string content;
    long long time{};
    Value data;            // of an announcement or a shared report; its `type` says which
    std::string dataText;  // the same as JSON text, by which two messages are compared
    std::optional<ChatVoice> paraData;
    int send_flag{};  // SendFlag
};
using ChatItemPtr = std::shared_ptr<ChatItem>;

struct BlackListEntry {
    long long black_player_id{};
    std::string black_nick;
    int black_level{}, black_avatar_id{};
};

class ChatBlackList : public Model<std::vector<BlackListEntry>> {
public:
    ChatBlackList() : Model("ChatBlackList") {}
    bool has(long long playerId) const { return ids_.contains(playerId); }  // never asks the server

protected:
    void rebuild(const std::vector<BlackListEntry>& entries) override;

private:
    std::set<long long> ids_;
};

// The newest messages of each channel, from its history and from pushes.
class ChatData {
public:
    using Items = std::vector<ChatItemPtr>;
    using Done = std::function<void(bool ok)>;

    ChatBlackList blackList;

    // ---- history. The channels of wars have no history, nor has the alliance's channel while the player is in no
    // alliance. For such a channel nothing is requested, and the result is false.
    bool RequestChatDataByType(const std::string& channel);  // waits for the answer
    void RequestChatDataByType_Async(const std::string& channel, Done done = {});
    void RequestAllData_Async(Done done = {});  // all channels and the black list

    // The messages of a channel, oldest first. They are requested when there is no list yet.
    Items GetData(const std::string& channel);
    Items held(const std::string& channel) const;          // the same without a request
    ChatItemPtr newest(const std::string& channel) const;  // the last of them; null when there is none
    bool hasData(const std::string& channel) const { return channels_.contains(channel); }
    void notifyDataReady(const std::string& channel, Done done);  // calls back at once when there is a list

    // ---- items
    bool insertChatDataItem(const ChatItemPtr& item);  // false when the channel holds it already
    static bool isTypeOfChat(std::string_view type);
    ChatItemPtr getVoiceDataItem(const std::string& channel, const std::string& filename) const;
    void updateVoiceDataSendFlag(const std::string& channel, const std::string& filename, int flag);
    void receive(const Value& push);  // takes the messages of a chat push

    // ---- display
    void setChatType(const std::string& channel) { current_ = channel; }
    void leaveWar();       // if the chosen channel is that of a war that is over, chooses the world's
    void leaveAlliance();  // forgets the messages of its channel
    // The channel that the player chose last, while it can still be used; else that of the running war or the world.
    std::string getChatType() const;
    // Called by the chat window with its own life, and with the channel that it shows now.
    void setChatView(host::Life window, const std::string& channel);
    void setNewCount(int count) { newCount_ = count; }
    int getNewCount() const { return newCount_; }  // alliance messages that came while their channel wasn't shown

    void setLastWorldChatItem(const Value& list);
    ChatItemPtr getLastWorldChatItem() const { return lastWorld_; }
    void clearLastWorldChatItem() { lastWorld_ = nullptr; }

    // The time of a channel's newest message; 0 without one. `record…` keeps these times, and `getLast…` returns the
    // kept one.
    long long getCurChatDataTime(const std::string& channel) const;
    void recordLastChatDataTime();
    long long getLastChatDataTime(const std::string& channel) const;

    void onWillEnterForeground(std::optional<double> secondsAway = {});

    host::Signal<const ChatItemPtr&> arrived;  // raised for each new message
    host::Signal<> changed;                    // raised once after each push and each history

    // Set by wiring.
    std::function<std::string()> runningBattle = [] { return ""; };  // the channel of the war that runs, or ""
    std::function<void(const ChatVoice&)> playVoice = [](auto&) {};

    void forget();

private:
    std::string historyMethod(const std::string& channel) const;  // "" for a channel without history
    using Channels = std::map<std::string, Items>;
    // Stores a history. `before` is what the channels held when it was asked for: messages that have come since then
    // may be missing in it, and stay.
    void store(const std::string& channel, const Value& list, Channels before);
    // Saves a voice message, and plays it if the player wants that. False if it is known already, such as the player's
    // own message, which the server sends back.
    bool keepVoice(ChatItem& item, bool& played);
    bool showsGuildChat() const { return !window_.expired() && shown_ == ChatType::Guild; }

    Channels channels_;
    std::map<std::string, long long> lastTimes_;
    std::string current_, shown_;
    host::Life window_;
    int newCount_ = 0;
    ChatItemPtr lastWorld_;
    Patience patience_;
};

inline ChatData* g_chatData = nullptr;
