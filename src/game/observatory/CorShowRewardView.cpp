/*
 * Builds the window listing possible rewards: the constructor picks a pool by the kind of draw and
 * fills a six-column grid, making one cell widget for an index when the grid asks for it.
 */
#include "game/observatory/CorShowRewardView.h"

#include "game/observatory/observatoryPages.h"
#include "kit/cellRows.h"
#include "kit/icons.h"
#include "kit/playOn.h"
#include "kit/rewardStrip.h"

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

CorShowRewardView::CorShowRewardView(DrawResult::Tab kind) {
    constexpr int columns = 6;
    loadUI("TheObservatory_Panel_list1");
    closeOn("btn_close");
    const auto pool =
        contentsOf(kind == DrawResult::astrology ? data::Ints{230001, 230002} : data::Ints{230006, 230004, 230005});
    // The lambda holds its own copy of the pool, so making a cell doesn't depend on this
    // constructor's local variable.
    fillGrid(ui<ListView>("ListView_1"), static_cast<int>(pool.size()), columns,
             [pool](int index) { return std::make_shared<CowShowItemView>(pool[index]); });
}
