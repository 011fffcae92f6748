#pragma once
#include <functional>

#include "kit/BaseLayer.h"

// Tells who speaks that he is being recorded, and for how long he may go on.
class VoiceRecordAnim : public BaseWidget {
public:
    VoiceRecordAnim(int seconds, std::function<void()> timeoutCallback);

    void showRecordingStatus() { show(recording_); }
    void showCancelStatus() { show(cancel_); }  // let go now, nothing is sent
    void closeWith(std::string_view lastWord);  // stays for a second to say it

private:
    void show(Node* status);
    void tick();
    void setRecordingText(std::string_view text) { recording_->get<Label>("Text_1").setText(text); }

    int left_, countdown_;
    std::function<void()> timeoutCallback_;
    Node *recording_, *cancel_;
};
