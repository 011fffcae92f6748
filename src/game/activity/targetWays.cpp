/*
 * Maps the jump number of a seven-day target to the function that opens the matching place. go
 * looks the number up in one table, checks the alliance where the entry asks for it, and then
 * calls the function.
 */
#include "game/activity/targetWays.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "data/buildings.h"
#include "doors/advisor.h"
#include "doors/alliance.h"
#include "doors/frame.h"
#include "doors/lord.h"
#include "doors/shop.h"
#include "kit/airBox.h"
#include "state/AllianceMode.h"
#include "state/PlayerBuildMode.h"

namespace {

struct Way {
    int jump;
    void (*open)();
    // Set for places that need an alliance. Entry 19 leaves it out, so the alliance window itself
    // opens for players without one too.
    bool needsAlliance = false;
};

using namespace m_BuildOriginType;
constexpr Way ways[] = {
    {1, advisor::findBuild<mainCity>},
    {2, advisor::findBuild<gold>},
    {3, MasterView::createLayer},
    {4, advisor::findBuild<bar>},
    {5, advisor::findBuild<mainCity>},
    {6, [] { changeMapScene::changeToWorld(false, mainSurfaceChat::createFindMosterHand); }},
    {7, advisor::findBuild<infantry>},
    {8, advisor::findBuild<institute>},
    {9, mianSkillView::createLayer},
    {10, advisor::findBuild<smithy>},
    {11, advisor::findBuild<smithy>},
    {12, [] { AllianceTechMainLayer::open(); }, true},
    {13, [] { ShopLayer::open(Consts::ShopType::ALLIANCE_PLAYER); }, true},
    {14, advisor::findBuild<thePlace>},
    {15, advisor::findBuild<hospital>},
    {16, advisor::findBuild<workshop>},
    {17, VIPMainLayer::open},
    {18, advisor::findBuild<tower>},
    {19, [] { AllianceMainLayer::open(); }},
};

}  // namespace

bool targetWays::go(int jump) {
    const auto way = std::ranges::find(ways, jump, &Way::jump);
    // False is kept for locked places. A number without an entry opens nothing and still returns
    // true.
    if (way == std::end(ways)) return true;
    // Checked before opening, so that the player gets the message instead of the window.
    if (way->needsAlliance && !g_AllianceMode->getSelfHaveAlliance()) {
        toast("battleHallNoAlliance");
        return false;
    }
    way->open();
    return true;
}
