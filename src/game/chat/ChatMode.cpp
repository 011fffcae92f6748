/*
 * Sends chat messages, matches the server's answers to them, and turns refusals and chat items
 * into texts. Sends go through sendChatMsg, which puts an entry into m_sent; onChatSendRsp takes
 * the oldest entry that is still valid and hands it the answer. share and sendVoiceMsg build on
 * this: an empty `flag` in the answer means accepted, and anything else is a refusal. Since
 * answers are paired by order alone, an entry may be queued only for a message that has really
 * gone out.
 */
#include "game/chat/ChatMode.h"

#include <deque>

#include "core/Consts.h"
#include "core/audioRecorderHelper.h"
#include "core/autoCallback.h"
#include "core/localization.h"
#include "core/vhNet.h"
#include "host/clock.h"
#include "host/digest.h"
#include "host/files.h"
#include "host/fresh.h"
#include "kit/airBox.h"
#include "kit/richText.h"
#include "state/PlayerMode.h"
#include "state/voiceFiles.h"

namespace {

constexpr double patience = 10;  // seconds to wait for an answer

struct Sent {
    double time;
    int line;  // number of the connection; a later one brings no answer
    std::function<void(const Value&)> answered;
};
// Answers don't name their message, but they come in the order of sending.
constinit host::Fresh<std::deque<Sent>> m_sent;

// Entries of a former connection, or older than `patience`, are dropped first, because no answer
// can be expected for them and they would take the answer meant for a later message. The front of
// the rest is the oldest open message.
void onChatSendRsp(const Value& reply) {
    std::erase_if(*m_sent, [](const Sent& sent) {
        return sent.line != g_vhNet->line() || sent.time < host::clock::steady() - patience;
    });
    if (m_sent->empty()) return;
    const Sent first = std::move(m_sent->front());
    // The entry leaves the queue before its callback runs, so a callback that sends another
    // message finds the queue in order.
    m_sent->pop_front();
    if (first.answered) first.answered(reply);
}

}  // namespace

void ChatMode::sendChatMsg(const std::string& type, Json data, std::function<void(const Value&)> answered) {
    g_vhNet->registMsgCallback(Consts::NetMsg::ChatSendRsp, &m_sent, onChatSendRsp);
    // Nothing is queued when sending fails; an entry without a message would shift all later
    // answers by one.
    if (g_vhNet->sendMessage(Consts::NetMsg::ChatSendReq, {{"Type", type}, {"Data", std::move(data)}}))
        m_sent->push_back({host::clock::steady(), g_vhNet->line(), std::move(answered)});
}

std::string ChatMode::refusalText(const Value& reply) {
    const std::string flag = reply["flag"].text();
    if (flag == "banned") return g_tr("beBanned");
    if (flag == "no_cross_battle") return g_tr("chat_no_cross_battle");
    if (flag == "not_join_cross_battle") return g_tr("chat_not_join_cross_battle");
    const auto& me = g_PlayerMode->held();
    const std::int64_t level = reply["level"].integer();
    // The level is named only while the player is really below it: with level 7 and a required 10
    // the text appears, with level 12 the result is "". Unknown flags give "" too, so callers need
    // a text of their own for that.
    return flag == "low_level" && me && me->level < level ? g_tr("chat_low_level", {{"lv", level}}) : "";
}

std::string ChatMode::oneLine(std::string_view written) {
    // Cuts at 1200 bytes, not at a number of characters.
    constexpr std::size_t mostBytes = 300 * 4;
    std::string text(written.substr(0, mostBytes));
    // The byte is taken as unsigned, because bytes of multi-byte characters could be negative as
    // plain char and would then count as control characters. Line breaks and tabs become spaces.
    std::ranges::replace_if(
        text, [](unsigned char letter) { return letter < ' '; }, ' ');
    return text;
}

std::string ChatMode::getNewestBattleChatContent(const std::string& chatType) {
    const ChatData::Items items = g_chatData->held(chatType);
    // Searches from the newest item backwards and passes over voice messages, which have no text
    // to show.
    const auto written = std::find_if(items.rbegin(), items.rend(), [](auto& item) { return !item->paraData; });
    if (written == items.rend()) return {};
    const ChatItem& item = **written;
    // An announcement has its text ready and shows no sender. For an announcement of an unknown
    // kind that text is "".
    if (const auto announced = getSysInfo(item)) return *announced;
    return "|<#255, 250, 145#>" + gameTools::literal(oneLine(item.nick)) + "：|" +
           gameTools::literal(oneLine(item.content));
}

bool ChatMode::isInBlackList(long long playerId) {
    // Without a list nobody counts as blocked, so the answer can change once the list is there.
    return g_chatData->blackList.GetData() && g_chatData->blackList.has(playerId);
}

void ChatMode::share(Json message, std::function<void()> shared) {
    const auto me = g_PlayerMode->held();
    message["player_id"] = me ? me->id : 0;
    sendChatMsg(ChatType::Guild, std::move(message), [shared = std::move(shared)](const Value& reply) {
        if (!reply["flag"].text().empty()) {
            const std::string why = refusalText(reply);
            return g_airBox->show(why.empty() ? g_tr("chat_share_refused") : why);
        }
        if (shared) shared();
    });
}

void ChatMode::shareToGuild(const std::string& name, int x, int y, std::function<void()> callback) {
    // Builds for example "Fort:x=12,y=34". ChatRow looks for "x=" and "y=" followed by digits to
    // make the message a link to the place, so both sides must keep this form.
    share({{"content", name + ":x=" + std::to_string(x) + ",y=" + std::to_string(y)}}, std::move(callback));
}

bool ChatMode::sendVoiceMsg(const ChatItemPtr& dataItem, SendState onResult) {
    if (!dataItem || !dataItem->paraData) return false;
    const ChatVoice& voice = *dataItem->paraData;
    const auto path = voiceFiles::getRecordFilepath(voice.filename);
    const auto speech = path ? host::files::readFile(*path) : std::nullopt;
    // Up to here every failure is told by the return value alone; onResult is called only after
    // true has become certain.
    if (!speech || speech->empty()) return false;

    // Called once, by the answer or when none has come.
    const auto tell = [dataItem, result = std::make_shared<SendState>(std::move(onResult))](int flag) {
        // The copies of `tell` in the answer and in the timer share one SendState through the
        // pointer. Whichever comes first empties it and calls it, so the second finds nothing to
        // call.
        if (const SendState told = std::exchange(*result, {})) told(flag, dataItem);
    };
    const Json message = {
        {"player_id", dataItem->player_id},
        {"content", ""},
        {"paraData",
         {{"filename", voice.filename}, {"voiceTime", voice.voiceTime}, {"fileData", host::base64(*speech)}}}};
    sendChatMsg(dataItem->type, message, [tell](const Value& reply) {
        const bool refused = !reply["flag"].text().empty();  // the server has refused the message
        tell(refused ? SendFlag::Fail : SendFlag::Success);
    });
    // Uses the same patience as the queue. If the answer came after 3 seconds, this call at 10
    // seconds does nothing; if none came, the message counts as failed.
    g_autoCallback->addVelaList([tell] { tell(SendFlag::Fail); }, patience);
    return true;
}

bool ChatMode::playVoice(const std::string& filename, const std::function<void()>& ended) {
    const auto path = voiceFiles::getRecordFilepath(filename);
    if (!path || !std::filesystem::exists(*path)) return false;
    audioRecorderHelper::startAudioPlay(*path, ended, ended);
    return true;
}
