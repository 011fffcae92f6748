#pragma once
#include <functional>
#include <optional>

#include "doors/items.h"
#include "kit/BaseLayer.h"

namespace data {
struct General;
}

// Lists the ways to get a thing. The button of each row leads there.
class ItemPathView : public BaseLayer {
public:
    // `go` runs before the player is led away. Most openers close themselves there.
    ItemPathView(itemPath::Kind dropType, int configId, std::function<void()> go = {});

    // Keeps the window open when the player follows a way. `closed` runs when it leaves the screen.
    void keepShowByCloseCallback(std::function<void()> closed) { closed_ = std::move(closed); }
    void close(bool force = false);

protected:
    void onExit() override;

private:
    using Go = void (ItemPathView::*)(int);
    struct Way {
        int id;    // value of `get_path`, or the kind of a general's source
        int text;  // number after "getPath" in the text's key
        int icon;  // row of Sprite
        Go go;
        int parameter = 0;
    };
    static const Way ways[], generalWays[];

    void addWay(const Way& way, int parameter);
    void addItemWays(std::span<const int> paths);
    void addGeneralWays(const data::General* general);

    void leave(const std::function<void()>& open);
    void toFeature(int feature);
    void toMonsters(int);
    void toForge(int page);
    void toShop(int tab);
    void toAllianceShop(int);
    void toActivity(int activity);
    void toStars(int tab);
    void toSacrifice(int);
    void toTavern(int);
    void toCityShop(int city);

    int id_;
    std::function<void()> go_, closed_;
};

// One row of the window.
class ItemPathItemView : public BaseWidget {
public:
    ItemPathItemView(std::function<void()> action, std::string_view text, int icon);
};
