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

// States of a voice message that the player sends.
namespace SendFlag {
enum { PreSend, Waiting, Success, Fail };
}

struct ChatVoice {
    std::string filename;  // a plain file name that was checked, or empty
    int voiceTime{};
    std::string fileData;  // content of a voice message; cleared once it is saved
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
    Value data;  // for announcements and shared reports; its `type` tells which
    std::optional<ChatVoice> paraData;
    int send_flag{};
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
    bool has(long long playerId) const { return ids_.contains(playerId); }  // looks only at the held list

protected:
    void rebuild(const std::vector<BlackListEntry>& entries) override;

private:
    std::set<long long> ids_;
};

// The messages of each channel, as far as this client has received them.
class ChatData {
public:
    using Items = std::vector<ChatItemPtr>;
    using Done = std::function<void(bool ok)>;

    ChatBlackList blackList;

    // ---- history. For the channels of wars, and outside an alliance, nothing is requested and the result is false.
    bool RequestChatDataByType(const std::string& channel);  // waits
    void RequestChatDataByType_Async(const std::string& channel, Done done = {});
    void RequestAllData_Async(Done done = {});  // all channels and the black list

    // A channel's items, oldest first. They are requested if there is no list yet.
    Items GetData(const std::string& channel);
    Items held(const std::string& channel) const;          // the same without a request
    ChatItemPtr newest(const std::string& channel) const;  // last item of the channel, or null
    bool hasData(const std::string& channel) const { return channels_.contains(channel); }
    void notifyDataReady(const std::string& channel, Done done);  // calls back at once if there is a list

    // ---- items
    bool insertChatDataItem(const ChatItemPtr& item);  // false if the item was there already
    static bool isTypeOfChat(std::string_view type);
    ChatItemPtr getVoiceDataItem(const std::string& channel, const std::string& filename) const;
    void updateVoiceDataSendFlag(const std::string& channel, const std::string& filename, int flag);
    void receive(const Value& push);  // takes a push of the chat event

    // ---- display
    void setChatType(const std::string& channel) { current_ = channel; }
    void leaveWar();       // switches to the world channel if the chosen channel's war is over
    void leaveAlliance();  // drops the messages of the alliance
    // The channel chosen last, if it is available; otherwise that of the running war, or the world's.
    std::string getChatType() const;
    // The open chat window and the channel it shows. Call this again when the window changes the channel.
    void setChatView(host::Life window, const std::string& channel);
    void setNewCount(int count) { newCount_ = count; }
    // Number of alliance messages that came while that channel wasn't shown.
    int getNewCount() const { return newCount_; }

    void setLastWorldChatItem(const Value& list);
    ChatItemPtr getLastWorldChatItem() const { return lastWorld_; }
    void clearLastWorldChatItem() { lastWorld_ = nullptr; }

    // Time of the last item in the list; 0 without one.
    long long getCurChatDataTime(const std::string& channel) const;
    void recordLastChatDataTime();
    long long getLastChatDataTime(const std::string& channel) const;

    void onWillEnterForeground(std::optional<double> secondsAway = {});

    host::Signal<const ChatItemPtr&> arrived;  // a new message, for an open window
    host::Signal<> changed;                    // raised after each push and each list; the chat line follows it

    // Filled by app/wiring.cpp.
    std::function<std::string()> runningBattle = [] { return ""; };  // channel of the running war, or ""
    // Does nothing on devices that can't play voice messages.
    std::function<void(const ChatVoice&)> playVoice = [](auto&) {};

    void forget();

private:
    std::string historyMethod(const std::string& channel) const;  // empty for a channel without history
    void store(const std::string& channel, const Value& list);
    bool keepVoice(ChatItem& item, bool& played);  // false for the player's own message that the server sends back
    bool showsGuildChat() const { return !window_.expired() && shown_ == ChatType::Guild; }

    std::map<std::string, Items> channels_;
    std::map<std::string, long long> lastTimes_;
    std::string current_, shown_;
    host::Life window_;
    int newCount_ = 0;
    ChatItemPtr lastWorld_;
    Patience patience_;
};

inline ChatData* g_chatData = nullptr;
