#include <algorithm>

#include "data/tables.h"
#include "game/generals/PubLayer.h"
#include "stage/widgets.h"
#include "state/BagMode.h"
#include "state/GeneralMode.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

namespace {

const data::General& strangerTo(standin::Player& player) {
    const auto isOwned = [&player](const data::General& row) {
        return std::ranges::any_of(player["PlayerGeneral"], [&row](const standin::Json& general) {
            return general["general_id"] == row.general_original_id;
        });
    };
    return *std::ranges::find_if(g_data->general, [&](const data::General& row) {
        return row.avaiable_level == 1 && row.piece_required > 1 && !isOwned(row);
    });
}

TEST(TavernWindow, TakesTheTokensOfAGeneralAndHeJoins) {
    const data::General* wanted = nullptr;
    Play play(aGrownPlayer([&wanted](standin::Player& player) {
        wanted = &strangerTo(player);
        player["PlayerItem"][std::to_string(wanted->piece_item_id)] = {{"item_id", wanted->piece_item_id},
                                                                       {"num", wanted->piece_required + 2}};
    }));
    PubLayer::openPubAndPositonGeneral(wanted->id);
    play.wait(1).tap("btn_recruit").wait(1);
    EXPECT_EQ(play.server.last("Pub/buyPrisoner")["generalId"], wanted->general_original_id);
    EXPECT_TRUE(g_GeneralMode->getOwnedGeneralByOriginalId(wanted->general_original_id));
    EXPECT_EQ(g_BagMode->findItemNumberById(wanted->piece_item_id), 2);
}

TEST(TavernWindow, KeepsTheDoorClosedWhileTokensAreMissing) {
    const data::General* wanted = nullptr;
    Play play(aGrownPlayer([&wanted](standin::Player& player) {
        wanted = &strangerTo(player);
        player["PlayerItem"].erase(std::to_string(wanted->piece_item_id));
    }));
    PubLayer::openPubAndPositonGeneral(wanted->id);
    play.wait(1);
    EXPECT_FALSE(dynamic_cast<stage::Button&>(*play.find("btn_recruit")).enabled());
}

}  // namespace
