/*
 * Lets a manager choose the camp the alliance fights for. Camps wires one button for each camp in
 * the tables that has one in the layout, and a confirmed choice goes to reqChangeCamp. The mark on
 * the own camp and the cost are redrawn whenever g_AllianceMode signals a change.
 */
#include "doors/alliance.h"

#include "core/Consts.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "game/alliance/alliancePages.h"
#include "game/alliance/allianceParts.h"
#include "state/money.h"

namespace {

using namespace alliance;

// The first choice is free, and so is the first change of a season.
bool isChangeFree() {
    // A camp id of 0 or less means none was chosen yet. Otherwise the last change must lie before
    // the season's start: with a start at 1000, a change at 900 leaves this one free and a change
    // at 1000 doesn't. Without guild data only the first rule can make it free.
    const auto guild = g_AllianceMode->getBaseData();
    return g_AllianceMode->getAllianceCampId() <= 0 ||
           (guild && guild->change_camp_time < g_AllianceMode->getCampWarCurrentSeasonStatTime());
}

class Camps : public Window {
public:
    Camps() : Window("CityBattle_popup02") {
        showPrice(ui("price_1"), 29);
        showPrice(ui("price_2"), 30);
        for (const data::Country_camp_list& camp : g_data->country_camp_list) {
            Node* button = find("Button_d" + std::to_string(camp.id));
            // A camp in the table without a button in the layout is passed over.
            if (!button) continue;
            button->get<Image>("picture").setPath(resManager::getResPath(camp.camp_pic));
            button->get<Label>("name").setText(g_tr(camp.camp_name));
            // This refers to the row in the table and not to a local copy, so the table must stay
            // in place while the window is open.
            actOn(*button, [this, &camp] {
                g_msgBox->confirm(g_tr("makeSureChangeCamp", {{"country", g_tr(camp.camp_name)}}),
                                  bound([this, id = camp.id] { choose(id); }));
            });
        }
        update();
        g_AllianceMode->changed.on(life(), [this](auto&, auto&) { update(); });
    }

private:
    void choose(int camp) {
        if (carriedOut(g_AllianceMode->reqChangeCamp(camp))) toast("changeSuccess");
    }

    void update() {
        markOwn();
        updateCost();
    }

    void markOwn() {
        for (const data::Country_camp_list& camp : g_data->country_camp_list)
            if (Node* button = find("Button_d" + std::to_string(camp.id)))
                button->get("own").setVisible(camp.id == g_AllianceMode->getAllianceCampId());
    }

    void updateCost() {
        using namespace Consts::AllCurrencyType;
        // The prices vanish while the change is free, but the player's own amounts are refreshed
        // either way.
        ui("prices").setVisible(!isChangeFree());
        for (const auto& [chip, currency] : {std::pair("own_gems", Gem), std::pair("own_honour", AllianceHonor)})
            showAmount(ui(chip), currency, gameTools::groupedCount(gameTools::getPlayerCurrencyCount(currency)));
    }
};

}  // namespace

void AllianceManageCamp::open() { openWindow<Camps>(); }

// Unlike open, this does nothing when the change would cost something or the player is no manager,
// so it suits a prompt the player didn't ask for.
void AllianceManageCamp::show() {
    if (g_AllianceMode->isAllianceManager() && isChangeFree()) open();
}
