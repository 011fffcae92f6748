#pragma once
#include "data/buildings.h"
#include "kit/BaseLayer.h"
#include "state/StudyMode.h"
#include "state/format.h"

class CommonGeneralItemView;

// A slot in which a general studies.
class CollegeNormalView : public BaseWidget {
public:
    using Action = std::function<void(CollegeNormalView&)>;
    struct Actions {
        Action pick, remove, start, finish, speedUp;
    };
    CollegeNormalView(CollegeData data, Actions actions);

    void show(std::optional<PlayerGeneral> general);
    CollegeData& getCollegeData() { return data_; }
    const data::Library* getStudyType() const { return option_; }

private:
    void showOption();

    CollegeData data_;
    Actions actions_;
    const data::Library* option_ = nullptr;
    CommonGeneralItemView* portrait_;
    int countDown_ = 0;
};

// A slot that a higher level of the building opens.
class CollegeLockView : public BaseWidget {
public:
    explicit CollegeLockView(int level);
};

// A slot that can be bought.
class CollegeBuyView : public BaseWidget {
public:
    explicit CollegeBuyView(long long price);

    void show(std::function<void()> buy) { actOn("btn_buy", std::move(buy)); }
    void updateData(long long price) { setText("price", gameTools::groupedCount(price)); }
};
