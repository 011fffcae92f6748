#pragma once
#include <functional>

#include "kit/BaseLayer.h"

// Shows that the player is being recorded, and how much time is left.
class VoiceRecordAnim : public BaseWidget {
public:
    VoiceRecordAnim(int seconds, std::function<void()> timeoutCallback);

    void showRecordingStatus() { show(recording_); }
    void showCancelStatus() { show(cancel_); }  // shown while releasing the button would send nothing
    void closeWith(std::string_view lastWord);  // shows a last text for a second

private:
    void show(Node* status);
    void tick();
    void setRecordingText(std::string_view text) { recording_->get<Label>("Text_1").setText(text); }

    int left_, countdown_;
    std::function<void()> timeoutCallback_;
    Node *recording_, *cancel_;
};
