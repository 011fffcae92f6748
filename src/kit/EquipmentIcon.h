#pragma once
#include <functional>
#include <optional>

#include "kit/ui.h"

// One piece of general equipment with its stars and name, to be chosen or compared. Plain rewards are shown by
// DropItemView. It is placed by its middle.
class EquipmentIcon : public Node {
public:
    using Touched = std::function<void(int index, int equipId)>;

    explicit EquipmentIcon(int equipId, std::optional<long long> count = {});
    int getEquipId() const { return equipId_; }
    Size getIconSize() const { return area_->size(); }
    Size getSize() const;  // with the name while that is shown

    void setStarVisible(bool visible);
    void setNameVisible(bool visible) { name_->setVisible(visible); }
    void setNameInRegion(bool inside);         // on the icon's lower edge, or below it
    void setAdvancedImgVisible(bool visible);  // the mark of a piece that can be raised
    void setIsSelected(bool selected);
    bool getIsSelected() const { return selected_; }
    void setIsWearing(bool wearing);
    bool IsWearing() const;

    // Without `rate` a count above 1, with it how many are owned of how many are needed.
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
    Node* area_;  // of the icon itself
    Label *name_, *count_;
};
