/*
 * Gathers small shared widgets in one borrowed list window: rank rows with more or fewer of their
 * fields filled, a row of rewards, and round pictures and bars.
 */
#include "core/Consts.h"
#include "kit/RankRow.h"
#include "kit/rewards.h"
#include "stage/widgets/round.h"
#include "tests/pictures/gallery.h"

namespace kit_parts_pictures {

SCREEN(kit_parts) {
    auto* window = openWindow<BaseLayer>();
    window->loadUI("favorites_main");
    // Hides the layout's "empty" node, since the list is filled here by hand.
    window->ui("empty").setVisible(false);
    auto& list = window->ui<ListView>("list");
    const std::string head = "general/head/001.png";
    list.append(
        std::make_shared<RankRow>(list.width(), RankRow::Entry{1, head, "北地枪王", "(河西)", {"31", "1,204,500"}}));
    list.append(std::make_shared<RankRow>(list.width(), RankRow::Entry{2, "", "云中子", "", {"88,000"}, true}));
    auto* row = list.append(std::make_shared<RankRow>(list.width(), RankRow::Entry{128, head, "江东"}));
    // The round brackets choose the vector's count constructor, which makes four equal drops.
    showRewards(row->rightHalf(), std::vector<data::DropTriple>(4, {Consts::DropType::Props, 21400, 2}));

    auto* round = list.append(std::make_shared<Panel>(Size{400, 100}));
    round->make<stage::RoundImage>(head);
    // Draws the bar once with a picture and once with no picture name. They are 96 wide and start
    // 120 apart, which leaves a gap of 24.
    for (const bool pictured : {true, false}) {
        auto* bar = round->make<stage::RadialBar>(pictured ? head : "");
        bar->setSize({96, 96});
        bar->setPosition(pictured ? 120 : 240, 0);
        bar->setPercent(70);
    }
    play.wait(0.1);
}

}  // namespace kit_parts_pictures
