/*
 * Lists the player's idle soldiers at home by kind, two to a line. The constructor walks through
 * the model once and add places each kind, with shown_ deciding the half. The window doesn't
 * follow later changes of the model.
 */
#include "game/army/PrepareArmyView.h"

#include "core/localization.h"
#include "core/resManager.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "kit/BaseLayer.h"
#include "kit/gameTools.h"
#include "state/SoldierMode.h"
#include "state/format.h"

namespace {

class PrepareArmyWindow : public BaseLayer {
public:
    PrepareArmyWindow() {
        loadUI("yby01");
        closeOn("btn_close");
        auto& list = ui("list");
        const auto idle = g_SoldierMode->GetData();
        if (!idle) return;
        // Kinds with no soldiers left or without a row in the tables take up no place.
        for (const PlayerSoldier& soldiers : *idle)
            if (soldiers.num > 0)
                if (const data::Soldier* row = SoldierMode::GetBasicInfo(soldiers.soldier_id))
                    add(dynamic_cast<ListView&>(list), *row, soldiers.num);
        ui("nobody").setVisible(shown_ == 0);
    }

private:
    // Each line shows two kinds.
    void add(ListView& list, const data::Soldier& row, long long num) {
        // The first kind (0) starts a line on the left, the second (1) goes to the right of that
        // last line, and the third (2) starts a new one.
        const bool left = shown_++ % 2 == 0;
        Node* line = left ? list.append(stage::loadLayout("yby02")) : list.row(list.count() - 1);
        Node& half = line->get(left ? "left" : "right");
        // Shown one by one, so after an odd number of kinds the last right half is left as the
        // layout has it.
        half.setVisible(true);
        half.get<Image>("portrait").setPath(resManager::getResPath(row.img_portrait));
        half.get<Image>("kind").setPath(resManager::getResPath(row.img_type));
        half.get<Label>("name").setText(g_tr(row.soldier_name));
        half.get<Label>("num").setText(gameTools::groupedCount(num));
    }

    int shown_ = 0;
};

}  // namespace

void PrepareArmyView::open() { openWindow<PrepareArmyWindow>(); }
