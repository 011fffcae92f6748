#pragma once
#include "data/values.h"
#include "doors/items.h"
#include "kit/BaseLayer.h"

namespace data {
struct Equipment;
}

// Shows the gains and costs of advancing a piece, with the button for it.
class AdvancePanel : public BaseWidget {
public:
    // `lacking` runs when the player taps a material of which there is too little.
    AdvancePanel(std::function<void()> advance, std::function<void(itemPath::Kind, int id)> lacking);

    void showEquipInfo(int equipId);  // 0 empties the panel
    // The text key of the reason why the shown piece can't advance; null if it can. `generalId` is 0 for an idle piece.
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
