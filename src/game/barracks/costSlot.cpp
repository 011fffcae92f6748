/*
 * Checks a price against the player's balance and fills the slot; the text comes from the caller
 * and has to agree with the amount, which alone decides the colour.
 */
#include "game/barracks/costSlot.h"

#include "core/Consts.h"
#include "kit/gameTools.h"
#include "state/money.h"

bool showCost(Node& slot, int currency, long long amount, const std::string& written) {
    const bool enough = gameTools::getPlayerCurrencyCount(currency) >= amount;
    slot.get<Image>("icon").setPath(gameTools::getCurrencyIcon(currency));
    auto& text = slot.get<Label>("text");
    text.setText(written);
    // Normal is set explicitly, so a slot that was red recovers when it is filled again.
    text.setColor(enough ? Consts::ColorType::Normal : Consts::ColorType::Red);
    return enough;
}
