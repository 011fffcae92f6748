/*
 * Records a voice message while an icon is held and sends it when the finger lets go. A press
 * starts a timer, begin starts the recording, slide switches between recording and cancel, and
 * letGo either sends, cancels or complains. state_ guides all of this: while it is not `none`,
 * sign_ holds the animation on the screen. The finished recording becomes a ChatItem, which goes
 * to the server and into the local chat.
 */
#include "core/audioRecorderHelper.h"
#include "core/clock.h"
#include "core/localization.h"
#include "game/chat/ChatMode.h"
#include "game/chat/VoiceRecordAnim.h"
#include "state/PlayerMode.h"
#include "state/voiceFiles.h"

namespace {

// Lies on an icon and follows the finger that holds it.
class PressToTalk : public Node {
public:
    PressToTalk(Node& icon, Node& signPlace, std::function<bool()> ready, ChatMode::SendState told)
        : icon_(icon), signPlace_(signPlace), ready_(std::move(ready)), told_(std::move(told)) {
        icon.onTouch({.begin = [this](const stage::Touch& touch) { return press(touch.place); },
                      .move = [this](const stage::Touch& touch) { slide(icon_.toNode(touch.place).y); },
                      .end = [this](const stage::Touch&) { letGo(); },
                      .cancel = [this](const stage::Touch&) { letGo(); }});
    }

protected:
    // The node can leave the screen during a recording, which must not go on without a button to
    // end it.
    void onExit() override {
        if (state_ != State::none) giveUp("record_error_hanppen");
    }

private:
    enum class State { none, recording, cancel };
    static constexpr int longest = 30;  // seconds

    stage::Answer press(Vec2 place) {
        if (!icon_.visible() || !icon_.contains(place) || !ready_()) return stage::Answer::refuse;
        if (state_ != State::none) return stage::Answer::swallow;  // ignores a second finger
        stop(begin_);
        // Recording begins only after the icon has been held for 0.6 seconds; letGo stops this
        // timer, so a short tap does nothing.
        begin_ = later(0.6, [this] { begin(); });
        return stage::Answer::claim;
    }

    void begin() {
        const auto player = g_PlayerMode->held();
        if (!player) return;
        begun_ = g_clock->getCurServerTime();
        filename_ = "AR_" + std::to_string(player->id) + std::to_string(begun_) + ".amr";
        const auto path = voiceFiles::getRecordFilepath(filename_);
        // Without a player or a path, state_ stays `none`, and the later release has no effect.
        if (!path) return;

        if (sign_) sign_->remove();  // removes the text of the former recording
        // When the 30 seconds are over, this acts as if the finger had been lifted. The real
        // release then finds the state `none` and ends early.
        sign_ = std::make_shared<VoiceRecordAnim>(longest, bound([this] { letGo(); }));
        signPlace_.add(sign_);
        // The state and the sign are set before the recorder starts, because its error callback
        // leads to giveUp, which uses the sign.
        state_ = State::recording;
        audioRecorderHelper::startAudioRecord(*path, bound([this] { giveUp("record_error_hanppen"); }));
    }

    void slide(double height) {
        constexpr double cancelHeight = 140;
        if (state_ == State::none) return;
        // The height is measured from the icon: at 150 the message would be cancelled, and back at
        // 120 it is recorded again.
        state_ = height > cancelHeight ? State::cancel : State::recording;
        state_ == State::cancel ? sign_->showCancelStatus() : sign_->showRecordingStatus();
    }

    void letGo() {
        stop(begin_);
        const long long seconds = g_clock->getCurServerTime() - begun_;
        // Whole seconds are counted, so a start at 100 and a release still at 100 give 0, which is
        // too short. A cancelled recording skips this and ends without a complaint.
        if (state_ == State::recording && seconds < 1) return giveUp("record_time_too_short");
        const State last = std::exchange(state_, State::none);
        if (last == State::none) return;
        std::exchange(sign_, nullptr)->remove();
        if (last == State::cancel) return audioRecorderHelper::cancleAudioRecord();
        audioRecorderHelper::stopAudioRecord(bound([this, seconds](bool success, auto&) {
            if (success) send(seconds);
        }));
    }

    void giveUp(const char* why) {
        // Unlike letGo, this keeps sign_, so that the reason can be read for a moment; the next
        // begin clears it away.
        state_ = State::none;
        sign_->closeWith(g_tr(why));
        audioRecorderHelper::cancleAudioRecord();
    }

    void send(long long seconds) {
        const std::string channel = g_chatData->runningBattle();
        const auto player = g_PlayerMode->held();
        if (channel.empty() || !player) return;  // the war is over
        const auto item = std::make_shared<ChatItem>();
        item->type = channel;
        item->player_id = player->id;
        item->nick = player->nick;
        item->avatar_id = player->avatar_id;
        item->time = g_clock->getCurServerTime();
        item->paraData = ChatVoice{.filename = filename_, .voiceTime = static_cast<int>(seconds)};
        item->send_flag = SendFlag::Waiting;
        // The message is sent even when the button has gone.
        const auto result = [told = told_](int flag, const ChatItemPtr& sent) {
            sent->send_flag = flag;
            if (told) told(flag, sent);
        };
        // With nothing to send, the item never enters the chat. Otherwise it is inserted at once
        // as Waiting, and the answer later changes the flag of this same item.
        if (!ChatMode::sendVoiceMsg(item, result)) return;
        g_chatData->insertChatDataItem(item);
        if (told_) told_(SendFlag::PreSend, item);
    }

    Node &icon_, &signPlace_;
    std::function<bool()> ready_;
    ChatMode::SendState told_;
    State state_ = State::none;
    int begin_ = 0;
    long long begun_ = 0;
    std::string filename_;
    std::shared_ptr<VoiceRecordAnim> sign_;
};

}  // namespace

void ChatMode::registePressSpeeking(Node& icon, Node& node_anim, std::function<bool()> isUIReadyFunc,
                                    SendState updateSentStateFunc) {
    icon.make<PressToTalk>(icon, node_anim, std::move(isUIReadyFunc), std::move(updateSentStateFunc));
}
