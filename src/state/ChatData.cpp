/*
 * Keeps the newest messages of each chat channel, merged from requested histories and from pushes.
 * A history replaces the list of its channel, and messages that were pushed while it was under way
 * are put back through insertChatDataItem, which also takes the pushed ones and drops duplicates.
 * For this, an asynchronous request carries a copy of channels_ from the moment of asking. The
 * rest tracks which channel is chosen and shown, and counts alliance messages that come while
 * theirs is not in view.
 */
#include "state/ChatData.h"

#include "core/saveCache.h"
#include "state/AllianceMode.h"
#include "state/PlayerMode.h"
#include "state/voiceFiles.h"

namespace {

// The black list's page is among them, so isTypeOfChat accepts it. Code that stores messages has
// to exclude it separately.
constexpr std::string_view types[] = {ChatType::World,  ChatType::Guild,      ChatType::Camp,
                                      ChatType::Battle, ChatType::CityBattle, ChatType::BlackName};

constexpr double shortAbsence = 5;           // seconds in the background after which nothing is asked for
constexpr std::size_t mostKept = 300;        // messages of each channel; the chat window shows a hundred
constexpr std::size_t longestText = 64'000;  // bytes of a message; no person and no server writes as much

ChatItemPtr itemOf(const Value& value, std::string_view channel) {
    const auto item = std::make_shared<ChatItem>(value.as<ChatItem>());
    // An item without a type of its own belongs to the channel it came in; insertChatDataItem
    // files it by this field.
    if (item->type.empty()) item->type = channel;
    // Without an acceptable file name the message stays but loses its voice. This comes before
    // keepVoice, which saves under that name.
    if (item->paraData && !voiceFiles::isName(item->paraData->filename)) item->paraData.reset();
    // A value keeps the whole text alive that it came in, so this one gets a text of its own.
    item->dataText = item->data ? item->data.dump() : "";
    item->data = Value::parse(item->dataText).value_or(Value());
    return item;
}

// The newest messages of a list, oldest first.
ChatData::Items itemsOf(const Value& list, std::string_view channel) {
    // Sorting by time makes the order of the list irrelevant, and a multimap keeps messages of one
    // second in the order they came. When a 301st is added, the oldest goes, before any work is
    // spent on converting it.
    std::multimap<std::int64_t, Value> newest;  // by time
    list.each([&](std::string_view, const Value& value) {
        newest.emplace(value["time"].integer(), value);
        if (newest.size() > mostKept) newest.erase(newest.begin());
    });
    ChatData::Items items;
    for (const auto& [time, value] : newest) items.push_back(itemOf(value, channel));
    return items;
}

std::string_view voiceOf(const ChatItem& item) { return item.paraData ? item.paraData->filename : std::string_view(); }

// Times are whole seconds, so two messages of one second may still differ.
bool isSame(const ChatItem& a, const ChatItem& b) {
    return a.time == b.time && a.player_id == b.player_id && a.content == b.content && voiceOf(a) == voiceOf(b) &&
           a.dataText == b.dataText;
}

bool isTooLong(const ChatItem& item) {
    // Voice data counts only while it is still in the item. keepVoice empties it beforehand for
    // the channels of wars, so a saved recording doesn't make its message too long.
    const std::size_t voice = item.paraData ? item.paraData->fileData.size() : 0;
    return item.nick.size() + item.guild_short_name.size() + item.content.size() + item.dataText.size() + voice >
           longestText;
}

}  // namespace

void ChatBlackList::rebuild(const std::vector<BlackListEntry>& entries) {
    ids_.clear();
    for (const BlackListEntry& entry : entries) ids_.insert(entry.black_player_id);
}

bool ChatData::isTypeOfChat(std::string_view type) { return std::ranges::count(types, type) > 0; }

// ---- history

std::string ChatData::historyMethod(const std::string& channel) const {
    if (channel == ChatType::World) return "Common/viewAllWorldMsg";
    if (channel == ChatType::Camp) return "common/viewAllCampMsg";
    if (channel == ChatType::Guild && g_AllianceMode->getSelfHaveAlliance()) return "Common/viewAllGuildMsg";
    return "";
}

void ChatData::store(const std::string& channel, const Value& list, Channels before) {
    // An absent list leaves the held messages alone and creates no entry, so hasData doesn't
    // change.
    if (!list) return;
    // Puts the history in place and walks through the old list. Pointers that are also in `before`
    // were there at the time of asking and are dropped. Say A and B were held and C was pushed
    // meanwhile: a history of A and B ends as A, B, C, and if it already contains C, isSame
    // prevents a second one.
    for (const ChatItemPtr& item : std::exchange(channels_[channel], itemsOf(list, channel)))
        if (std::ranges::count(before[channel], item) == 0) insertChatDataItem(item);
}

bool ChatData::RequestChatDataByType(const std::string& channel) {
    if (channel == ChatType::BlackName) return blackList.RequestData();
    const std::string method = historyMethod(channel);
    const Reply reply = method.empty() ? Reply() : g_vhHttp->ask(method);
    if (!reply) return false;
    // The copy is made after the answer, so everything held counts as old and the history replaces
    // the whole list.
    store(channel, reply.data, channels_);
    changed();
    return true;
}

void ChatData::RequestChatDataByType_Async(const std::string& channel, Done done) {
    // `before` is copied now, not when the answer comes; otherwise store could not tell which
    // messages arrived in between. The copy shares the items.
    const auto tell = [this, channel, done = std::move(done), before = channels_](const Reply& reply) {
        if (reply && channel != ChatType::BlackName) {
            store(channel, reply.data, before);
            changed();
        }
        if (done) done(reply.ok);
    };
    if (channel == ChatType::BlackName) return blackList.request(tell);
    const std::string method = historyMethod(channel);
    if (method.empty()) return tell({});
    g_vhHttp->post(method, Json::object(), tell);
}

void ChatData::RequestAllData_Async(Done done) {
    // One answer fills three channels, and a channel that is absent from it keeps its messages.
    const auto take = [this, done = std::move(done), before = channels_](const Reply& reply) {
        if (reply) {
            store(ChatType::World, reply.data["World"], before);
            store(ChatType::Guild, reply.data["Guild"], before);
            store(ChatType::Camp, reply.data["Camp"], before);
            blackList.SetData(reply.data["ChatBlackList"]);
            changed();
        }
        if (done) done(reply.ok);
    };
    g_vhHttp->post("common/comboChat", Json::object(), take);
}

ChatData::Items ChatData::GetData(const std::string& channel) {
    // A channel without history must not count as a failed request.
    if (!hasData(channel) && !historyMethod(channel).empty())
        patience_.tries([&] { return RequestChatDataByType(channel); });
    return held(channel);
}

ChatData::Items ChatData::held(const std::string& channel) const {
    const auto found = channels_.find(channel);
    Items items = found == channels_.end() ? Items() : found->second;
    // The stored list is in order of arrival, so the copy is sorted by time. A stable sort keeps
    // messages of one second in the order they came.
    std::ranges::stable_sort(items, {}, &ChatItem::time);
    return items;
}

ChatItemPtr ChatData::newest(const std::string& channel) const {
    const auto found = channels_.find(channel);
    if (found == channels_.end() || found->second.empty()) return nullptr;
    // The search begins at the end: of several messages in one second the last to come is the newest.
    return *std::ranges::max_element(found->second.rbegin(), found->second.rend(), {}, &ChatItem::time);
}

void ChatData::notifyDataReady(const std::string& channel, Done done) {
    if (!hasData(channel)) return RequestChatDataByType_Async(channel, std::move(done));
    if (done) done(true);
}

// ---- items

bool ChatData::insertChatDataItem(const ChatItemPtr& item) {
    // Also refuses unknown channels, the black list's page and messages above longestText.
    if (!isTypeOfChat(item->type) || item->type == ChatType::BlackName || isTooLong(*item)) return false;
    Items& items = channels_[item->type];
    if (std::ranges::any_of(items, [&](const ChatItemPtr& other) { return isSame(*other, *item); })) return false;
    items.push_back(item);
    // Drops the entry at the front, which has been in the list longest.
    if (items.size() > mostKept) items.erase(items.begin());
    return true;
}

ChatItemPtr ChatData::getVoiceDataItem(const std::string& channel, const std::string& filename) const {
    const auto items = channels_.find(channel);
    if (items == channels_.end()) return nullptr;
    const auto found =
        std::ranges::find_if(items->second, [&](const ChatItemPtr& item) { return voiceOf(*item) == filename; });
    return found == items->second.end() ? nullptr : *found;
}

void ChatData::updateVoiceDataSendFlag(const std::string& channel, const std::string& filename, int flag) {
    // The item is shared, so whoever holds a pointer to it sees the new flag.
    if (const ChatItemPtr item = getVoiceDataItem(channel, filename)) item->send_flag = flag;
}

bool ChatData::keepVoice(ChatItem& item, bool& played) {
    // The item must have paraData; receive checks that before it calls.
    if (getVoiceDataItem(item.type, item.paraData->filename)) return false;
    ChatVoice& voice = *item.paraData;
    // Moves the recording out of memory into its file. This has to precede playVoice, which gets
    // the voice without its data.
    if (!voice.fileData.empty()) voiceFiles::save(voice.filename, std::exchange(voice.fileData, {}));

    const auto player = g_PlayerMode->held();
    const bool isOwn = player && player->id == item.player_id;
    // `played` is raised only when a voice really starts, so one from a blocked player doesn't use
    // up the single turn of its push.
    if (!played && !isOwn && !blackList.has(item.player_id) && g_saveCache->number("voice_auto_play") > 0) {
        played = true;
        playVoice(voice);
    }
    return true;
}

void ChatData::receive(const Value& push) {
    const std::string channel = push["type"].text();
    Items items;
    // Pushes for these two channels carry a list of messages under "data"; for the others the push
    // is itself the one message.
    if (channel == ChatType::Camp || channel == ChatType::CityBattle)
        items = itemsOf(push["data"], channel);
    else if (isTypeOfChat(channel) && channel != ChatType::BlackName)
        items.push_back(itemOf(push, channel));

    bool played = false;  // only one voice of each push is played
    for (const ChatItemPtr& item : items) {
        const bool isWar = item->type == ChatType::Battle || item->type == ChatType::CityBattle;
        // A voice that is known already drops its whole message here, before it is inserted or
        // announced.
        if (isWar && item->paraData && !keepVoice(*item, played)) continue;
        if (!insertChatDataItem(item)) continue;
        // Counted before `arrived` is raised, so its listeners read the new number.
        if (item->type == ChatType::Guild && !showsGuildChat()) ++newCount_;
        arrived(item);
    }
    changed();
}

// ---- display

std::string ChatData::getChatType() const {
    const auto& alliance = g_AllianceMode->held();
    // The alliance's channel is ruled out only once it is known that there is no alliance, by an
    // id of 0. Until that is loaded the choice stands.
    const bool isUnheard = current_ == ChatType::Guild && alliance && alliance->id == 0;
    if (!current_.empty() && !isUnheard) return current_;
    const std::string battle = runningBattle();
    return battle.empty() ? ChatType::World : battle;
}

void ChatData::leaveWar() {
    const bool ofWar = current_ == ChatType::Battle || current_ == ChatType::CityBattle;
    // A choice of the war that is running now stays.
    if (!ofWar || current_ == runningBattle()) return;
    current_ = ChatType::World;
    changed();
}

void ChatData::leaveAlliance() {
    // Erased rather than emptied: hasData becomes false, so the history is requested anew in the
    // next alliance.
    channels_.erase(ChatType::Guild);
    newCount_ = 0;
    changed();
}

void ChatData::setChatView(host::Life window, const std::string& channel) {
    // Once the window's life has expired, showsGuildChat is false and counting resumes without
    // another call.
    window_ = std::move(window);
    shown_ = channel;
}

void ChatData::setLastWorldChatItem(const Value& list) {
    const Value first = list.at(0);
    lastWorld_ = first ? itemOf(first, ChatType::World) : nullptr;
}

long long ChatData::getCurChatDataTime(const std::string& channel) const {
    const auto found = channels_.find(channel);
    return found == channels_.end() || found->second.empty() ? 0 : found->second.back()->time;
}

void ChatData::recordLastChatDataTime() {
    for (const char* channel : {ChatType::World, ChatType::Guild, ChatType::Camp})
        lastTimes_[channel] = getCurChatDataTime(channel);
}

long long ChatData::getLastChatDataTime(const std::string& channel) const {
    const auto found = lastTimes_.find(channel);
    return found == lastTimes_.end() ? 0 : found->second;
}

void ChatData::onWillEnterForeground(std::optional<double> secondsAway) {
    // An unknown absence counts as a long one, while exactly 5 seconds still asks for nothing.
    // Only the channel in use is refreshed.
    if (!secondsAway || *secondsAway > shortAbsence) RequestChatDataByType_Async(getChatType());
}

void ChatData::forget() {
    // With the lists gone hasData is false, so the next GetData requests the history again.
    channels_.clear();
    lastTimes_.clear();
    current_.clear();
    newCount_ = 0;
    lastWorld_ = nullptr;
}
