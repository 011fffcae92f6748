#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <string>

#include "kit/ui.h"

// The colour of a toast or of a dialog's text.
enum class Ctp { plain, good, warning, error };
Color colorOf(Ctp ctp);

// Questions and notices in dialogs of their own.
class MsgBox {
public:
    enum Event { ok, cancel };
    using Callback = std::function<void(int event)>;

    struct Options {
        std::string title;  // "" means the usual title of system messages
        Ctp ctp = Ctp::plain;
        Callback callback{};
        bool cancellable = false;  // adds a second button to cancel
        std::string okLabel{}, cancelLabel{};
    };
    void show(const std::string& text, Options options);
    void show(const std::string& text) { show(text, Options{}); }
    // Asks with the buttons OK and cancel. Only OK calls back. Windows pass `bound(…)`.
    void confirm(const std::string& text, std::function<void()> onOk, Ctp ctp = Ctp::plain);

    // Asks before gems are spent. Calls back only when the player agrees and has enough of them.
    void showConsume(long long count, const std::string& text, std::function<void(long long count)> callback,
                     const std::string& title = {}, const std::string& buttonText = {});
    // Offers to finish a running timer at once. The price falls as the timer runs. The callback gets the displayed
    // price.
    void showSpeedUp(std::int64_t finishTime, const std::string& text, std::function<void(long long cost)> callback,
                     const std::string& title = {}, const std::string& buttonText = {});

    double top() const;  // height on the screen up to which the open dialogs reach; 0 without one

    // Dialogs of which only one of each kind is open, above everything. The last three restart the game and drop
    // pending requests.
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
