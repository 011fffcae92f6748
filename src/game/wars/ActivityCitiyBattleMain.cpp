/*
 * Builds the activity page of the city battle, which counts down to the opening time and leads to
 * the camp map. The page refreshes its countdown every second, while the map button checks by
 * itself whether the battle is open.
 */
#include "core/clock.h"
#include "data/activities.h"
#include "doors/wars.h"
#include "game/activity/ActivityPage.h"
#include "game/wars/MapInfoView.h"
#include "kit/HelpInfoBox.h"
#include "kit/airBox.h"
#include "state/CityBattleMode.h"
#include "state/format.h"

namespace {

// The activity page of the city battle, with the date of the first battle and a button to the camp map.
class ActivityCitiyBattleMain : public ActivityPage {
public:
    explicit ActivityCitiyBattleMain(const PageContext& context)
        : ActivityPage("CityBattle_main1", data::ActivityId::cityBattle) {
        constexpr int help = 53;
        // Copies `closeWindow` out of the context, because the tap comes after the constructor has
        // returned. It may be empty, hence the test before the call.
        actOn("Button_1", [closeWindow = context.closeWindow] {
            if (!CityBattleMode::isOpen()) return toast("city_battle_noopen_str");
            CityMap::open();
            if (closeWindow) closeWindow();
        });
        actOn("Image_dt", ReferenceMap::open);
        actOn("Button_wenh", [] { HelpInfoBox::show(help); });
        every(1, [this] { _UpdateTime(); });
        _UpdateTime();
    }

private:
    void _UpdateTime() {
        // An unknown opening time counts as 0, which makes `left` negative and hides the panel.
        const long long left = CityBattleMode::GetOpenTime().value_or(0) - g_clock->getCurServerTime();
        ui("Panel_djs").setVisible(left > 0);
        if (left > 0) setText("Text_djs1_0", gameTools::convertSecondToString(left));
    }
};

}  // namespace

stage::NodePtr warPages::cityBattle(const PageContext& context) {
    return std::make_shared<ActivityCitiyBattleMain>(context);
}
