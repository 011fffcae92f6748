#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <string>

#include "kit/ui.h"

// The colour of a toast or a dialog's text.
enum class Ctp { plain, good, warning, error };
Color colorOf(Ctp ctp);

// Every question and notice that is put to the player in a window of its own.
class MsgBox {
public:
    enum Event { ok, cancel };
    using Callback = std::function<void(int event)>;

    struct Options {
        std::string title;  // "" is the title of system messages
        Ctp ctp = Ctp::plain;
        Callback callback{};
        bool cancellable = false;  // a second button, cancel
        std::string okLabel{}, cancelLabel{};
    };
    void show(const std::string& text, Options options);
    void show(const std::string& text) { show(text, Options{}); }
    // A question with OK and cancel; only OK calls back. A window hands over `bound(…)`.
    void confirm(const std::string& text, std::function<void()> onOk, Ctp ctp = Ctp::plain);

    // Asks before gems are spent; called back only when the player agrees and has them.
    void showConsume(long long count, const std::string& text, std::function<void(long long count)> callback,
                     const std::string& title = {}, const std::string& buttonText = {});
    // Offers to finish a running timer at once; the price falls as it runs. Called back with the price that was shown.
    void showSpeedUp(std::int64_t finishTime, const std::string& text, std::function<void(long long cost)> callback,
                     const std::string& title = {}, const std::string& buttonText = {});

    // One of each kind at a time, above everything. The last three end in a restart and drop what is pending.
    void showNetError() { showSingle(netError); }
    void showNetDataError() { showSingle(netDataError); }
    void showOffLine() { showSingle(offLine); }
    void showVersionOffLine() { showSingle(versionOffLine); }
    void showDisableUser() { showSingle(disableUser); }
    bool isRestartPending() const { return open_[offLine] || open_[versionOffLine] || open_[disableUser]; }

private:
    enum Single { netError, netDataError, offLine, versionOffLine, disableUser, singles };
    void showSingle(Single kind);
    bool open_[singles] = {};
};

inline MsgBox* g_msgBox = nullptr;
