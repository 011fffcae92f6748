#include "game/observatory/CorShowRewardView.h"

#include "data/tables.h"
#include "game/observatory/CorReward.h"
#include "kit/cellRows.h"
#include "kit/playOn.h"
#include "kit/rewards.h"

namespace {

class CowShowItemView : public BaseWidget {
public:
    explicit CowShowItemView(const data::DropTriple& reward) {
        LoadUI("TheObservatory_Panel_list2");
        setText("Text_name", showReward(ui("Panel_icon"), reward)->getName());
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
        if (const data::Drop* drop = g_data->drop.find(id))
            for (const data::DropEntry& entry : drop->drop_data) pool.push_back({entry.type, entry.id, entry.num});
    fillGrid(ui<ListView>("ListView_1"), static_cast<int>(pool.size()), columns,
             [pool](int index) { return std::make_shared<CowShowItemView>(pool[index]); });
}
