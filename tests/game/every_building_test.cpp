#include <algorithm>

#include "core/Consts.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "game/city/homeMapLayer.h"
#include "state/PlayerMode.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

namespace every_building_test {

constexpr int levelUp = 102;

// A rich player at home. The main building and the wall have level `highest`, all others level 1.
PreparedWorld richWorld(int highest) {
    return aGrownPlayer([highest](standin::Player& player) {
        for (const char* currency : {"gold", "food", "wood", "stone", "iron", "gift_gem"})
            player["Player"][currency] = 900'000'000;
        for (auto& building : player["PlayerBuild"]) {
            const int kind = building["origin_build_id"];
            const int level = kind == m_BuildOriginType::mainCity || kind == m_BuildOriginType::rampart ? highest : 1;
            building.update({{"status", 1}, {"build_level", level}, {"build_id", kind * 1000 + level}});
            building.erase("work_content");
        }
    });
}

// Raises a building from its ring. The work is so short that the next tap on the building finishes it for free.
void raise(Play& play, int place) {
    homeMapLayer::moveToCenterForGuide(place);
    play.wait(1);
    homeMapLayer::openSmallBuildMenu(place);
    play.wait(0.6).tap("menu_102").wait(0.3).tap("btn_start").wait(0.5);
    EXPECT_EQ(g_PlayerBuildMode->FindBuild_Place(place)->status, m_BuildStatus::levelUpIng);
    if (play.shows("btn_close")) play.tap("btn_close");  // the offer to speed up the work
    play.wait(4);
    homeMapLayer::onClickPlace(place);
    play.wait(0.5);
}

TEST(EveryBuilding, RisesByALevelFromItsRing) {
    std::vector<int> risen;
    for (const int highest : {1, 40}) {
        Play play(richWorld(highest));
        g_sceneManager->setScene(sceneMode::game);
        play.wait(1);
        for (const auto& [place, entry] : std::map(homeMapLayer::getEntries())) {
            const int kind = entry.configData->origin_build_id, before = entry.serverData->build_level;
            const bool first = kind == m_BuildOriginType::mainCity || kind == m_BuildOriginType::rampart;
            if (first != (highest == 1) || std::ranges::count(risen, kind)) continue;
            if (!std::ranges::count(entry.configData->build_menu_1, levelUp)) continue;
            SCOPED_TRACE(kind);
            risen.push_back(kind);
            raise(play, place);
            EXPECT_EQ(homeMapLayer::getEntry(place)->serverData->build_level, before + 1);
        }
    }
    EXPECT_EQ(risen.size(), 22u);
}

}  // namespace every_building_test
