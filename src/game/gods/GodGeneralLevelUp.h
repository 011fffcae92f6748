#pragma once
#include "game/gods/GodPage.h"

// The page on which a tap or a hold feeds experience items to a god. The counts and the level change at once. The
// server gets one order for each press, and one more for each level that is reached during it.
class GodGeneralLevelUp : public GodPage {
public:
    explicit GodGeneralLevelUp(const Shrine& shrine);
    void updateInfo() override;

private:
    struct Material {
        GodGeneralMode::ExpItem item;
        class DropItemView* icon;
        long long ownCount = 0;  // number that the icon shows
    };
    struct Press {
        std::size_t material;
        long long perSel = 0;   // items fed since the last order
        bool isMoving = false;  // the finger has left the icon, or drags the list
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
    int seenLevel_ = 0;  // highest level that the server has confirmed
    int underWay_ = 0;
};
