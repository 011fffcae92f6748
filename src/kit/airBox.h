#pragma once
#include <string>
#include <vector>

#include "core/localization.h"
#include "kit/msgBox.h"

// A short line that rises and fades by itself. Several stack, the newest in the middle.
class AirBox {
public:
    void show(const std::string& text, Ctp ctp = Ctp::plain);

private:
    std::vector<Node*> shown_;
};

// Covers the screen while the player waits. However often it was asked for, one hide ends it.
class BusyTip {
public:
    void show_1();
    void hide_1();
    // Over a picture that is drawn while the game itself waits: turns once that has taken long enough to be felt.
    void drawOver(stage::Canvas& canvas, double waited) const;

private:
    NodePtr layer_;
    std::weak_ptr<Node> last_;  // the layer, also after it was taken away, until the step has ended
};

// A flickering signal over the screen while the push channel is down.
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

// The text of a key as such a line: toast("notEnough", {{"name", name}}).
inline void toast(const localization::Key& key, Ctp ctp, const localization::Params& params = {}) {
    g_airBox->show(g_tr(key, params), ctp);
}
inline void toast(const localization::Key& key, const localization::Params& params = {}) {
    toast(key, Ctp::plain, params);
}
