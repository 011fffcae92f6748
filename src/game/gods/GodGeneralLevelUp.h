#pragma once
#include "game/gods/GodPage.h"

// Feeds experience by tap and hold. Icons and level count ahead of the server, which is told once a press and once for
// each level that a press crosses.
class GodGeneralLevelUp : public GodPage {
public:
    explicit GodGeneralLevelUp(const Shrine& shrine);
    void updateInfo() override;

private:
    struct Material {
        GodGeneralMode::ExpItem item;
        class DropItemView* icon;
        long long ownCount = 0;  // as the icon shows it
    };
    struct Press {
        std::size_t material;
        long long perSel = 0;   // taken and not yet sent
        bool isMoving = false;  // it has left its icon, or drags the list
        int timer = 0;
    };

    void onOtherGod() override;
    void addMaterial(const GodGeneralMode::ExpItem& item);
    void takeStock();
    void updateLevelPercent();
    void updateAttrInfo();

    void beginPress(std::size_t material);
    void holdOn(double seconds);
    void endPress(bool lifted);
    bool addOneMatExp();
    void startAddExp();
    void onAddResult(int fed, const GeneralProperty& before);

    std::vector<Material> materials_;
    std::optional<Press> press_;
    stage::DragWatch drag_;
    long long previewExp_ = 0;
    int seenLevel_ = 0;  // the highest that the server has told of
    int underWay_ = 0;
};
