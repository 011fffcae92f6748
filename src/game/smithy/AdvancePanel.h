#pragma once
#include "data/values.h"
#include "doors/items.h"
#include "kit/BaseLayer.h"

namespace data {
struct Equipment;
}

// What advancing a piece gives and costs, with the button that does it.
class AdvancePanel : public BaseWidget {
public:
    // `lacking` hears of a tap on a material of which there is too little.
    AdvancePanel(std::function<void()> advance, std::function<void(itemPath::Kind, int id)> lacking);

    void showEquipInfo(int equipId);  // 0 leaves it blank
    // The text key that says why the shown piece can't advance for that general (0: it is idle), or nothing.
    const char* refusal(int generalId) const;

private:
    void showAttributes(Node& panel, const data::Equipment* from, const data::Equipment* to, bool breaks);
    void showStars(const data::Equipment* from, const data::Equipment* to);
    void showSkills(const data::Equipment* from, const data::Equipment* to);
    void showMatInfo();
    void showMaterial(Node& holder, const data::DropTriple& need);

    std::function<void(itemPath::Kind, int)> lacking_;
    const data::Equipment* piece_ = nullptr;
    long long costSilver_ = 0;
    bool isMatEnough_ = true;
};
