#pragma once
#include <functional>
#include <optional>

#include "doors/items.h"
#include "kit/BaseLayer.h"

namespace data {
struct General;
}

// Where to get a thing: a row for each way, whose button leads there.
class ItemPathView : public BaseLayer {
public:
    // `go` is called before the player is led away: the opener closes itself with it, as a rule.
    ItemPathView(itemPath::Kind dropType, int configId, std::function<void()> go = {});

    // From now on the window stays when the player follows a way, and tells when it has left the screen.
    void keepShowByCloseCallback(std::function<void()> closed) { closed_ = std::move(closed); }
    void close(bool force = false);

protected:
    void onExit() override;

private:
    using Go = void (ItemPathView::*)(int);
    struct Way {
        int id;    // a value of get_path, or the kind of a general's source
        int text;  // of the text key "getPath"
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

// Its row.
class ItemPathItemView : public BaseWidget {
public:
    ItemPathItemView(std::function<void()> action, std::string_view text, int icon);
};
