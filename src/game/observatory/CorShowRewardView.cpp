#include "game/observatory/CorShowRewardView.h"

#include "game/observatory/observatoryPages.h"
#include "kit/cellRows.h"
#include "kit/icons.h"
#include "kit/playOn.h"

namespace {

class CowShowItemView : public BaseWidget {
public:
    explicit CowShowItemView(const data::DropTriple& reward) {
        LoadUI("TheObservatory_Panel_list2");
        setText("Text_name", showIcon(ui("Panel_icon"), reward)->getName());
        if (isGodToken(reward)) playOn(ui("Panel_icon"), "Effect_ChouKaKaPai");
    }
};

}  // namespace

CorShowRewardView::CorShowRewardView(int tab) {
    constexpr int columns = 6;
    loadUI("TheObservatory_Panel_list1");
    closeOn("btn_close");
    std::vector<data::DropTriple> pool;
    for (const int id : tab == DrawResult::astrology ? data::Ints{230001, 230002} : data::Ints{230006, 230004, 230005})
        std::ranges::copy(observatory::poolOf(id), std::back_inserter(pool));
    fillGrid(ui<ListView>("ListView_1"), static_cast<int>(pool.size()), columns,
             [pool](int index) { return std::make_shared<CowShowItemView>(pool[index]); });
}
