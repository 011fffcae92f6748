/*
 * Tells whether an item is held and whether a free draw is due, and fills the price chips.
 */
#include "game/observatory/observatoryPages.h"

#include "core/clock.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "kit/icons.h"
#include "state/BagMode.h"
#include "state/PlayerInfoData.h"

namespace observatory {

bool isHeld(int item) { return g_BagMode->findItemNumberById(item) > 0; }

// Gives 0 without player data. isPauseOver() therefore tests for the data itself, or a missing
// player would count as having a free draw.
std::int64_t endOfPause(DrawResult::Tab kind) {
    const auto info = g_playerInfoData->held();
    if (!info) return 0;
    return kind == DrawResult::astrology
               ? info->bowl_type1_last_time + wholeSetting(data::Setting::astrology_free_time)
               : info->bowl_type2_last_time + wholeSetting(data::Setting::high_astrology_free_time);
}

bool isPauseOver(DrawResult::Tab kind) {
    constexpr int early = 3;  // seconds of tolerance: once a countdown has run out, the draw must count as free
    // With a pause ending at 1000, server time 997 already passes and 996 doesn't.
    return g_playerInfoData->held() && g_clock->getCurServerTime() + early >= endOfPause(kind);
}

void showPrice(Node& chip, const DrawPrice& price) {
    chip.get<Label>("Text_price").setText(price.text);
    Image& icon = chip.get<Image>("Image_price");
    icon.setVisible(price.icon != 0);
    if (price.icon) icon.setPath(resManager::getResPath(price.icon));
}

}  // namespace observatory
