/*
 * Fills two purchase buttons from an ArmySource, which supplies the prices, the count and whether
 * anything is sold at all. install() binds the taps, while showCount() rewrites only the labels
 * and can be repeated freely. A tap just hands its kind of payment to the caller; nothing is
 * bought here.
 */
#include "game/army/buySoldier.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "kit/gameTools.h"
#include "state/format.h"

void buySoldier::install(Bound& view, const ArmySource& source, std::function<void(ArmySource::Payment)> tapped) {
    using namespace Consts::AllCurrencyType;
    for (const auto& [name, payment, currency] :
         {std::tuple{"btn_gems", ArmySource::gems, Gem}, {"btn_honour", ArmySource::honour, PlayerHonor}}) {
        Node& button = view.ui(name);
        button.setVisible(source.buysSoldiers());
        if (!source.buysSoldiers()) continue;
        button.get<Image>("currency").setPath(gameTools::getCurrencyIcon(currency));
        button.get<Label>("price").setText(gameTools::groupedCount(source.soldiersPrice(payment)));
        // Both captures are copies, because the loop variable and the parameter are gone when a
        // tap comes.
        Bound::actOn(button, [tapped, payment] { tapped(payment); });
    }
}

void buySoldier::showCount(Bound& view, const ArmySource& source) {
    const long long num = source.soldiersForSale();
    const std::string text = g_tr("buySoldier") + (num > 0 ? " " + gameTools::groupedCount(num) : "");
    for (const char* name : {"btn_gems", "btn_honour"}) view.ui(name).get<Label>("count").setText(text);
}
