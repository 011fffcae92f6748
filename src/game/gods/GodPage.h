#pragma once
#include "kit/BaseLayer.h"
#include "state/GeneralMode.h"
#include "state/GodGeneralMode.h"

// The parts of the shrine's window that its pages use.
struct Shrine {
    BaseLayer& window;
    Node& portrait;                    // the place of effects
    std::function<void()> updateView;  // redraws the window in the next frame; several calls cause one redraw
};

// A page of the shrine. It keeps only which god it shows. The god's record is read anew at each drawing and at each
// tap, so that no order is based on old values.
class GodPage : public BaseWidget {
public:
    void show(const data::General& god);
    void forget() { god_ = nullptr; }  // the next `show` resets the page, even for the same god
    virtual void updateInfo() = 0;     // redraws the same god after a change

protected:
    GodPage(const Shrine& shrine, std::string_view layout) : shrine_(shrine) { LoadUI(layout); }
    virtual void onOtherGod() {}

    const data::General& god() const { return *god_; }
    int generalId() const;
    GeneralMode::General record() const;  // null while the god isn't owned

    void setMarkup(std::string_view label, std::string_view text);
    // Fills the panel "price" with an item and its count, held and needed. A tap on it tells where to get more.
    void showPrice(int itemId, long long have, long long need);

    Shrine shrine_;

private:
    const data::General* god_ = nullptr;
};

Color metColor(bool met);
