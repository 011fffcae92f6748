#pragma once
#include <map>
#include <memory>
#include <optional>
#include <set>

#include "state/model.h"

// The channels, as they are named in requests, pushes and items.
namespace ChatType {
inline constexpr char World[] = "world_chat", Guild[] = "guild_chat", Camp[] = "camp_chat";
inline constexpr char Battle[] = "battle_fight", CityBattle[] = "city_battle_chat";  // only while these wars run
inline constexpr char BlackName[] = "black_name";                                    // the black list's page
}  // namespace ChatType

// How an own voice message fares.
namespace SendFlag {
enum { PreSend, Waiting, Success, Fail };
}

struct ChatVoice {
    std::string filename;  // checked: a bare name, or empty
    int voiceTime{};
    std::string fileData;  // only on its way here
};

struct ChatMemo {
    int camp_id{};
};

struct ChatItem {
    std::string type;  // ChatType
    long long player_id{};
    std::string nick;
    int avatar_id{};
    std::string guild_short_name;
    std::optional<int> server_id, user_title;
    ChatMemo memo;
    std::string content;
    long long time{};
    Value data;  // announcements and shared reports; its `type` says which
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
    bool has(long long playerId) const { return ids_.contains(playerId); }  // by what is held

protected:
    void rebuild(const std::vector<BlackListEntry>& entries) override;

private:
    std::set<long long> ids_;
};

// What was said on each channel, as far as the client has heard it.
class ChatData {
public:
    using Items = std::vector<ChatItemPtr>;
    using Done = std::function<void(bool ok)>;

    ChatBlackList blackList;

    // ---- history. Nothing is asked for, and false answered, on the channels of wars and outside an alliance.
    bool RequestChatDataByType(const std::string& channel);  // waits
    void RequestChatDataByType_Async(const std::string& channel, Done done = {});
    void RequestAllData_Async(Done done = {});  // every channel and the black list

    // A channel's items, oldest first; asked for when there is no list yet.
    Items GetData(const std::string& channel);
    Items held(const std::string& channel) const;          // the same without asking
    ChatItemPtr newest(const std::string& channel) const;  // the last of those, or nothing
    bool hasData(const std::string& channel) const { return channels_.contains(channel); }
    void notifyDataReady(const std::string& channel, Done done);  // at once when there is a list

    // ---- items
    bool insertChatDataItem(const ChatItemPtr& item);  // false when it was there already
    static bool isTypeOfChat(std::string_view type);
    ChatItemPtr getVoiceDataItem(const std::string& channel, const std::string& filename) const;
    void updateVoiceDataSendFlag(const std::string& channel, const std::string& filename, int flag);
    void receive(const Value& push);  // of the chat event

    // ---- what is shown
    void setChatType(const std::string& channel) { current_ = channel; }
    void leaveWar();                  // turns to the world when the war whose channel was chosen is over
    void leaveAlliance();             // forgets its talk
    std::string getChatType() const;  // chosen last, while it can be heard; else the running war's, or the world's
    // The open chat window, and the channel it shows; say so again when it turns to another one.
    void setChatView(host::Life window, const std::string& channel);
    void setNewCount(int count) { newCount_ = count; }
    int getNewCount() const { return newCount_; }  // alliance messages that came while it wasn't shown

    void setLastWorldChatItem(const Value& list);
    ChatItemPtr getLastWorldChatItem() const { return lastWorld_; }
    void clearLastWorldChatItem() { lastWorld_ = nullptr; }

    long long getCurChatDataTime(const std::string& channel) const;  // of the last item in the list; 0 without one
    void recordLastChatDataTime();
    long long getLastChatDataTime(const std::string& channel) const;

    void onWillEnterForeground(std::optional<double> secondsAway = {});

    host::Signal<const ChatItemPtr&> arrived;  // a new message, for an open window
    host::Signal<> changed;                    // after each push and list: the chat line

    // Filled by wiring.
    std::function<std::string()> runningBattle = [] { return ""; };  // the channel of a war that runs, or ""
    std::function<void(const ChatVoice&)> playVoice = [](auto&) {};  // where the device can

    void forget();

private:
    std::string historyMethod(const std::string& channel) const;  // "" where none is to be had
    void store(const std::string& channel, const Value& list);
    bool keepVoice(ChatItem& item, bool& played);  // false for an own message that comes back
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
