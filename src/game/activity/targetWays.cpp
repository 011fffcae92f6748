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

template <int kind>
void findBuild() {
    advisor::findBuild(kind);
}

struct Way {
    int jump;
    void (*open)();
    bool needsAlliance = false;
};

using namespace m_BuildOriginType;
constexpr Way ways[] = {
    {1, findBuild<mainCity>},
    {2, findBuild<gold>},
    {3, MasterView::createLayer},
    {4, findBuild<bar>},
    {5, findBuild<mainCity>},
    {6, [] { changeMapScene::changeToWorld(); }},
    {7, findBuild<infantry>},
    {8, findBuild<institute>},
    {9, mianSkillView::createLayer},
    {10, findBuild<smithy>},
    {11, findBuild<smithy>},
    {12, [] { AllianceTechMainLayer::open(); }, true},
    {13, [] { ShopLayer::open(Consts::ShopType::ALLIANCE_PLAYER); }, true},
    {14, findBuild<thePlace>},
    {15, findBuild<hospital>},
    {16, findBuild<workshop>},
    {17, VIPMainLayer::open},
    {18, findBuild<tower>},
    {19, [] { AllianceMainLayer::open(); }},
};

}  // namespace

bool targetWays::go(int jump) {
    const auto way = std::ranges::find(ways, jump, &Way::jump);
    if (way == std::end(ways)) return true;
    if (way->needsAlliance && !g_AllianceMode->getSelfHaveAlliance()) {
        toast("battleHallNoAlliance");
        return false;
    }
    way->open();
    return true;
}
