/*
 * Shows the tax income as a harvest at home. The view goes to the home city first, and a delayed
 * callback then walks the table of shares and plays the flying icons and the amount at the
 * buildings of each resource.
 */
#include "game/lord/taxEffect.h"

#include <cmath>

#include "core/Consts.h"
#include "core/autoCallback.h"
#include "doors/frame.h"
#include "stage/director.h"
#include "state/PlayerBuildMode.h"
#include "state/format.h"

namespace {

constexpr int townSquare = 5005;  // building place on which the view is centred
constexpr double arrival = 0.618;
constexpr int iconsOfEach = 10;

struct Share {
    double Tax::*amount;
    int resource, building;
};
constexpr Share shares[] = {
    {&Tax::food, Consts::AllCurrencyType::Food, m_BuildOriginType::food},
    {&Tax::gold, Consts::AllCurrencyType::Gold, m_BuildOriginType::gold},
    {&Tax::iron, Consts::AllCurrencyType::Iron, m_BuildOriginType::iron},
    {&Tax::stone, Consts::AllCurrencyType::Stone, m_BuildOriginType::stone},
    {&Tax::wood, Consts::AllCurrencyType::Wood, m_BuildOriginType::wood},
};

void collect(const Tax& tax) {
    for (const Share& share : shares) {
        // Fractions are dropped before the test, so 0.9 counts as nothing and is skipped.
        const double amount = std::floor(tax.*share.amount);
        if (amount <= 0) continue;
        const auto buildings = g_PlayerBuildMode->FindBuild_Table_OriginID(share.building);
        for (const auto& building : buildings) {
            // Rounded up, so the texts can add up to more than the tax: 100 from 3 buildings shows
            // +34 at each.
            const auto part = static_cast<long long>(std::ceil(amount / static_cast<double>(buildings.size())));
            harvestEffect_Fly::play(share.resource, building->position, iconsOfEach);
            harvestEffect_Fly::playAirText(building->position, "+" + gameTools::groupedCount(part));
        }
    }
    stage::director().countNoTimeForNextStep();
}

}  // namespace

void taxEffect::show(const Tax& tax) {
    // Both lambdas hold a copy of the tax, because they may run after the caller's object is gone.
    changeMapScene::gotoHome_Place(townSquare,
                                   [tax] { g_autoCallback->addVelaList([tax] { collect(tax); }, arrival); });
    stage::director().countNoTimeForNextStep();
}
