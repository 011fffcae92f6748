/*
 * Turns the conversions in a reply into drops and lists them in a window, one RewardRow each. In
 * these drops the id names the old item, but the number already counts seals.
 */
#include "kit/ItemAutoConvertPop.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "kit/DropItemView.h"
#include "kit/RewardRow.h"

ItemAutoConvertPop::ItemAutoConvertPop(const std::vector<data::DropTriple>& converted) {
    constexpr int seal = 12200;
    loadUI("task_rewards");
    setText("title", g_tr("itemAutoConvertTitle"));
    ui<Button>("btn_off").setCaption(g_tr("confirm"));
    closeOn("mask", Taps::silent);
    closeOn("btn_off");
    auto& list = ui<ListView>("ListView_1");
    for (const data::DropTriple& drop : converted) {
        // A view is made just to look up the name. The string must be a copy, since getName refers
        // into a temporary that ends with this line.
        const std::string source = DropItemView(drop).getName();
        const DropItemView target(Consts::DropType::Props, seal);
        list.append(std::make_shared<RewardRow>(data::DropTriple{Consts::DropType::Props, seal, drop.num},
                                                target.getName() + g_tr("itemAutoConvertDesc", {{"name", source}})));
    }
}

void ItemAutoConvertPop::showConverted(const Value& extra) {
    std::vector<data::DropTriple> converted;
    // The key is the old item's id: key "51001" with toNum 20 becomes 51001 with 20 seals.
    extra["jiangyin"].each([&](std::string_view id, const Value& item) {
        converted.push_back(
            {Consts::DropType::Props, std::atoi(std::string(id).c_str()), static_cast<int>(item["toNum"].integer())});
    });
    if (!converted.empty()) openWindow<ItemAutoConvertPop>(converted);
}
