#pragma once
#include "core/Retry.h"
#include "game/study/CollegeMode.h"
#include "kit/BaseLayer.h"

class CollegeNormalView;
class CollegeBuyView;

// The study hall, where idle generals gain experience.
class CollegeView : public BaseLayer {
public:
    // Collects the ended studies and opens the window without its list. If the server fails, no window opens.
    static CollegeView* open();
    explicit CollegeView(CollegeMode::Studies studies);

    void getData();  // builds the list of slots

private:
    void addSlot();
    void applyEntries();
    void take(const std::optional<CollegeMode::Studies>& studies);
    void pickGeneral(CollegeNormalView& slot);
    void setGeneral(CollegeNormalView& slot, std::optional<PlayerGeneral> general);
    void buySlot();

    CollegeMode::Studies studies_;
    std::vector<CollegeNormalView*> slots_;
    CollegeBuyView* buy_ = nullptr;
    Retry finishing_;
};
