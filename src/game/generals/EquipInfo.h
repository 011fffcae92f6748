#pragma once
#include <functional>
#include <vector>

#include "kit/BaseLayer.h"

namespace data {
struct Equipment;
}
class EquipmentIcon;

// The window for one place of a general's equipment. It shows the worn piece or a list of all fitting pieces. The
// player can put pieces on and take them off.
class EquipInfo : public BaseLayer {
public:
    // `equipType` is 1 weapon, 2 armour, 3 accessory, 4 mount. `equipId` is the worn piece, or 0.
    EquipInfo(int generalId, int equipType, int equipId);

    // `callback` runs when the window closes, if something was changed.
    void setUpdateFuncWhenExit(std::function<void()> callback) { changed_ = std::move(callback); }

protected:
    void onExit() override;

private:
    void wire(Node& panel, bool list);
    void showWorn();
    void showSelectList();
    std::vector<int> getEquipData() const;  // one entry for each piece, in the order of the list
    void fillRows(int rows);
    NodePtr makeRow();
    void select(int index, int equipId);

    void updataAttrInfo(int equipId);
    void showSkills(const data::Equipment& piece);
    void showButtons(const data::Equipment* piece);
    std::string noteFor(const data::Equipment& piece) const;

    void onSelect();
    void onUnload();
    void onEnhance();
    void equip(int equipId, int equipType);

    int generalId_, equipType_;
    int worn_, shown_;  // the worn piece, and the one whose properties are shown
    Node* panel_ = nullptr;
    bool dirty_ = false;
    std::function<void()> changed_;
    std::vector<int> pieces_;
    std::vector<EquipmentIcon*> cells_;
};
