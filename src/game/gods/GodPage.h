#pragma once
#include "kit/BaseLayer.h"
#include "state/GeneralMode.h"
#include "state/GodGeneralMode.h"

// What a page may ask of the window that it lies in.
struct Shrine {
    BaseLayer& window;
    Node& portrait;                    // effects play on it
    std::function<void()> updateView;  // soon, and once however often it is asked for
};

// A page of the shrine. It keeps only which god it shows: his record is read at each drawing and at each tap, so that
// nothing is ordered on the strength of an old picture.
class GodPage : public BaseWidget {
public:
    void show(const data::General& god);
    void forget() { god_ = nullptr; }  // whoever is shown next starts afresh, also the same god
    virtual void updateInfo() = 0;     // the same god, after something has changed

protected:
    GodPage(const Shrine& shrine, std::string_view layout) : shrine_(shrine) { LoadUI(layout); }
    virtual void onOtherGod() {}

    const data::General& god() const { return *god_; }
    int generalId() const;
    GeneralMode::General record() const;  // nothing while he isn't owned

    void setMarkup(std::string_view label, std::string_view text);
    // The panel "price": an item with how many are held of how many are needed. A tap on it tells where to get more.
    void showPrice(int itemId, long long have, long long need);

    Shrine shrine_;

private:
    const data::General* god_ = nullptr;
};

Color metColor(bool met);
