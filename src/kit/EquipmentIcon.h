#pragma once
#include <functional>
#include <optional>

#include "kit/ui.h"

// A piece of general equipment with its stars and name, for choosing and comparing. DropItemView shows plain rewards.
// Its position is its middle.
class EquipmentIcon : public Node {
public:
    using Touched = std::function<void(int index, int equipId)>;

    explicit EquipmentIcon(int equipId, std::optional<long long> count = {});
    int getEquipId() const { return equipId_; }
    Size getIconSize() const { return area_->size(); }
    Size getSize() const;  // includes the name while that is visible

    void setStarVisible(bool visible);
    void setNameVisible(bool visible) { name_->setVisible(visible); }
    void setNameInRegion(bool inside);         // on the lower edge of the icon, or below it
    void setAdvancedImgVisible(bool visible);  // the mark of a piece that can be improved
    void setIsSelected(bool selected);
    bool getIsSelected() const { return selected_; }
    void setIsWearing(bool wearing);
    bool IsWearing() const;

    // Without `rate` this is a count above 1; with it, the owned number of the needed one.
    void setCount(long long count, bool visible = true, bool rate = false);
    void setCount(std::string_view text) { count_->setText(text); }
    void setCountEnabled(bool enabled) { count_->setVisible(enabled); }
    void setCountColor(Color color) { count_->setColor(color); }

    void enableTip();
    void setIdx(int index) { index_ = index; }
    int getIdx() const { return index_; }
    void setTouchCallback(Touched callback);
    const Touched& getTouchCallback() const { return touched_; }

private:
    int equipId_, index_ = 0;
    bool selected_ = false;
    Touched touched_;
    int tap_ = 0;
    Node* area_;  // area of the icon itself
    Label *name_, *count_;
};
