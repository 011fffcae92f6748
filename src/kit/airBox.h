#pragma once
#include <string>
#include <vector>

#include "core/localization.h"
#include "kit/msgBox.h"

// A short line of text that rises and fades. Several lines stack, with the newest in the middle.
class AirBox {
public:
    void show(const std::string& text, Ctp ctp = Ctp::plain);
    void makeRoom(double top);  // moves the lines on the screen above this height, for a dialog that opens there

private:
    std::vector<Node*> shown_;
};

// Covers the screen while the player waits. One hide ends any number of shows.
class BusyTip {
public:
    void show_1();
    void hide_1();
    // For the time in which the game itself waits for an answer: the spinner appears once the wait has become
    // noticeable.
    void drawOver(stage::Canvas& canvas, double waited) const;

private:
    NodePtr layer_;
    std::weak_ptr<Node> last_;  // the layer, also after its removal until the end of the step
};

// A flickering signal on the screen while the push channel is down.
class PoorNetworkTip {
public:
    void show();
    void hide();

private:
    NodePtr layer_;
};

inline AirBox* g_airBox = nullptr;
inline BusyTip* g_busyTip = nullptr;
inline PoorNetworkTip* g_poorNetworkTip = nullptr;

// Shows the text of a key as such a line: toast("notEnough", {{"name", name}}).
inline void toast(const localization::Key& key, Ctp ctp, const localization::Params& params = {}) {
    g_airBox->show(g_tr(key, params), ctp);
}
inline void toast(const localization::Key& key, const localization::Params& params = {}) {
    toast(key, Ctp::plain, params);
}
