#pragma once
#include <optional>
#include <string>

#include "data/values.h"
#include "kit/ui.h"

// The icon of anything that can be won, paid or owned: an item, a general, a piece of equipment, soldiers. Its position
// is its middle. A tap does nothing unless enableTip() was called.
//
//     auto icon = std::make_shared<DropItemView>(Consts::DropType::Props, 51001, 20);
//     icon->enableTip();
class DropItemView : public Node {
public:
    DropItemView(int type, int configId, long long count = 0);
    explicit DropItemView(const data::DropTriple& drop) : DropItemView(drop.type, drop.id, drop.num) {}

    // Shows another thing. Settings of the count and of the name's colour stay; a changed name is lost.
    void updateInfo(int type, int configId, long long count);
    void enableTip();  // a tap then explains the thing

    int getType() const { return type_; }
    int getConfigId() const { return configId_; }
    int getRank() const { return rank_; }  // quality, from 1
    const std::string& getDesc() const { return desc_; }
    const std::string& getOriginalName() const { return originalName_; }
    const std::string& getIconPath() const { return iconPath_; }
    Image* getIconRender() const { return icon_; }

    // The displayed name, not that of the node.
    const std::string& getName() const { return name_; }
    void setName(std::string_view name);
    bool getNameVisible() const { return nameVisible_; }
    void setNameVisible(bool visible);  // below the icon; the name may make the node wider
    void setNameColor(Color color);     // dark by default, for parchment

    long long getCount() const { return count_; }
    void setCount(long long count);
    void setCount(std::string_view text);  // such as "3/5"
    void setCountEnabled(bool enabled);    // off while a general is shown
    void setCountColor(Color color);

    void showGeneralStarLv(int stars);  // 1 to 4; only god generals show them
    void showGeneralServerStarLv(int starLevel) { showGeneralStarLv(starLevel / 5 + 1); }
    void setIconIsGray(bool grey);
    void updateContentSize(Size size);

private:
    struct Look;
    static Look lookOf(int type, int configId);
    Image* addPicture(int sprite, Vec2 place = {});
    void addAmount(const std::string& text);
    void addCount(Node& frame);

    int type_ = 0, configId_ = 0, rank_ = 1;
    long long count_ = 0;
    std::string name_, originalName_, desc_, iconPath_;
    bool countEnabled_ = true, nameVisible_ = false;
    std::optional<Color> nameColor_;
    Node* container_;  // stands in the middle and holds all visible parts
    Image* icon_ = nullptr;
    Label *nameLabel_ = nullptr, *countLabel_ = nullptr;
};
