/*
 * Shows one owned treasure with its name, icon and up to three skills, and offers two actions.
 * Both buttons are wired through `choose`, so they share the rule that the window goes first.
 */
#include "game/items/BagEquipMaskInfoView.h"

#include "core/Consts.h"
#include "kit/icons.h"

BagEquipMaskInfoView::BagEquipMaskInfoView(const PlayerEquipMaster& treasure, std::function<void()> change,
                                           std::function<void(const PlayerEquipMaster&)> sell) {
    loadUI("Useprops__info");
    closeOn("btn_close");
    // The window closes before the chosen action runs.
    const auto choose = [this](std::string_view button, std::function<void()> act) {
        // Without an action the button is left unwired.
        if (!act) return;
        actOn(button, [this, act = std::move(act)] {
            const NodePtr alive = shared_from_this();
            close();
            act();
        });
    };
    choose("btn_change", std::move(change));
    // The treasure is copied, as the reference may be gone at the tap. A `sell` must be given:
    // this wrapper counts as an action in itself.
    choose("btn_sell", [treasure, sell = std::move(sell)] { sell(treasure); });

    const DropItemView* icon =
        showIcon(ui("Panel_icon"), {Consts::DropType::MasterEquipment, treasure.equip_master_id, 1},
                 {.fits = false, .count = false, .tip = false});
    setText("Text_name", icon->getName());
    // Skills belong to the owned piece, so they are looked up by its record id, not by its table
    // id.
    const auto skills = g_MasterEquipMode->GetEquipSkillListById(treasure.id);
    for (std::size_t i = 0; i < 3; ++i)
        setText("Text_skill_" + std::to_string(i + 1), i < skills.size() ? skills[i].text : "");
}
