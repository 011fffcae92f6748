/*
 * Counts down the time of a voice recording and switches between two layouts, one for recording
 * and one for cancelling. The owner calls show..Status as the finger moves, and closeWith to end
 * with a message. When the time is up, the timer stops itself and the callback decides what
 * happens.
 */
#include "game/chat/VoiceRecordAnim.h"

#include "core/localization.h"
#include "kit/gameTools.h"

VoiceRecordAnim::VoiceRecordAnim(int seconds, std::function<void()> timeoutCallback)
    : left_(seconds),
      timeoutCallback_(std::move(timeoutCallback)),
      recording_(&LoadUI("chat_voice1")),
      cancel_(&LoadUI("chat_voice2")) {
    setAnchor(0.5, 0);
    Node& place = recording_->get("Image_2");
    const auto waves = gameTools::LoadVelaAni("Effect_YuYinTuBiaoLoop");
    waves->setPosition(place.width() / 2, place.height() / 2);
    waves->play("Animation1", stage::Armature::looped);
    place.add(waves);
    showRecordingStatus();
    countdown_ = every(1, [this] { tick(); });
}

void VoiceRecordAnim::show(Node* status) {
    for (Node* each : {recording_, cancel_}) each->setVisible(each == status);
}

void VoiceRecordAnim::tick() {
    constexpr int lastSeconds = 10;
    // Starting from 30, the remaining time is written from 10 down to 1; at 0 the callback runs.
    if (--left_ > 0) {
        if (left_ <= lastSeconds) setRecordingText(g_tr("recording_tips3", {{"num", left_}}));
        return;
    }
    stop(countdown_);
    timeoutCallback_();
}

void VoiceRecordAnim::closeWith(std::string_view lastWord) {
    stop(countdown_);
    // The last text belongs to the recording layout, which may be hidden at this moment.
    showRecordingStatus();
    setRecordingText(lastWord);
    later(1, [this] { remove(); });
}
