// With a grown account: four lumps of ore become a better one.
#include "doors/smithy.h"
#include "programs/tour/road.h"
#include "state/BagMode.h"
#include "state/PlayerBuildMode.h"

void composeAMaterial(Walk& walk) {
    constexpr int ore = 30102, betterOre = 30103, advance = 108;
    const auto held = [](int item) { return g_BagMode->findItemNumberById(item); };
    // Both counts are taken beforehand, so the account may own any amount already: with 10 and 2
    // at first, 6 and 3 must remain.
    const long long before = held(ore), betterBefore = held(betterOre);

    const auto forge = g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::smithy);
    require(forge != nullptr, "the city has a forge");
    choose(walk, forge->position, advance);
    walk.await("Button_04").settle().picture("advance");

    // The view is opened by the id of the result, not of the ore that goes in.
    require(SmithyBaseLayer::showView(SmithyBaseLayer::Compose, {.id = betterOre}), "the forge is open");
    walk.wait(0.5).picture("compose");
    walk.tap("btn_compose").tap("btn_batch");
    walk.until("the better ore", [&] { return held(betterOre) == betterBefore + 1; });
    // Checked without a wait of its own, so the loss has to be known by the time the better ore
    // is.
    require(held(ore) == before - 4, "four lumps went into it");
    walk.wait(1.5).tap("btn_close");  // waits for the hammer's blows
}
