#include "bench/first_showing.h"
#include "data/tables.h"
#include "doors/smithy.h"
#include "standin/rules.h"

namespace {

// Opens the grid with a thousand idle pieces of equipment and lets it fill.
double fullForge() {
    bench::Arrived play(aGrownPlayer([](standin::Player& player) {
        int left = 1000;
        for (const data::Equipment& row : g_data->equipment)
            if (row.target_equip > 0 && (left -= 2) >= 0)
                standin::addCount(player["PlayerEquipment"], "item_id", row.id, 2);
    }));
    const FrameWatch watch;
    SmithyBaseLayer::advance(1000201);
    play.wait(6).tap("btn_close");
    return watch.slowest();
}
const bench::FirstShowing forge{"fullForge", fullForge, "the slowest frame of the forge with 1,000 pieces", 20};

}  // namespace
