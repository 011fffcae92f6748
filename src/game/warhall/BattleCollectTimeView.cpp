/*
 * Lets the player pick one of four rally waiting times and hands the number of the tapped button,
 * 1 to 4, to the given callback. The close button leaves the callback uncalled.
 */
#include "doors/warhall.h"

#include "core/localization.h"
#include "core/sceneManager.h"
#include "data/settings.h"
#include "kit/BaseLayer.h"

namespace {

class BattleCollectTimeWindow : public BaseLayer {
public:
    explicit BattleCollectTimeWindow(std::function<void(int)> chosen) {
        loadUI("alliance_Aggregation");
        closeOn("btn_close");
        for (int type = 1; type <= 4; ++type) {
            const std::string button = "btn_" + std::to_string(type);
            // Dividing by 60.0 keeps fractions: 90 seconds would give 1.5 minutes, not 1.
            ui<Button>(button).setCaption(localization::fill("%s", {data::rallySeconds(type) / 60.0}) + g_tr("minute"));
            actOn(button, [this, type, chosen] {
                close();
                chosen(type);
            });
        }
    }
};

}  // namespace

void BattleCollectTimeView::open(std::function<void(int)> chosen) {
    g_sceneManager->addNodeForUI(std::make_shared<BattleCollectTimeWindow>(std::move(chosen)));
}
