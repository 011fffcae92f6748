/*
 * Builds the whole window in its constructor from one equipment row: name, icon, stars, five
 * attribute values and three skill lines. The only later step is the optional change button, which
 * closes the window and then runs the caller's action.
 */
#include "game/items/BagEquipInfoView.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "kit/icons.h"
#include "state/SmithyData.h"
#include "state/equipText.h"

BagEquipInfoView::BagEquipInfoView(int equipId, std::function<void()> change) {
    loadUI("Useprops__info_0");
    closeOn("btn_close");
    if (change)
        actOn("btn_change", [this, change = std::move(change)] {
            // `change` lives in this lambda, which belongs to the window's button, so the window
            // must last until `change` has returned.
            const NodePtr alive = shared_from_this();
            close();
            change();
        });
    const data::Equipment* row = g_data->equipment.find(equipId);
    // For an unknown id the window stays unfilled, but its buttons already work.
    if (!row) return;
    setText("Text_name", g_tr(row->equip_name));
    showIcon(ui("Panel_icon"), {Consts::DropType::Equipment, equipId, 1},
             {.fits = false, .count = false, .tip = false});
    // A `star_level` of 3 shows star_1 to star_3 and hides the other two.
    for (int star = 1; star <= 5; ++star) ui("star_" + std::to_string(star)).setVisible(star <= row->star_level);

    const int values[] = {row->force, row->intelligence, row->political, row->governing, row->charm};
    // The order of `values` decides the panel: force goes to Panel_01, charm to Panel_05.
    for (int i = 0; i < 5; ++i)
        ui("Panel_0" + std::to_string(i + 1)).get<Label>("value").setText(std::to_string(values[i]));
    const data::Ints& skills = row->equip_skill_id;
    setText("Text_skill_1", skills.empty() ? "" : equipSkillText(skills[0]));
    setText("Text_skill_2", skills.size() < 2 ? "" : equipSkillText(skills[1]));
    setText("Text_skill_3", SmithyData::getRedEquipNewSkillDesc(equipId));
}
