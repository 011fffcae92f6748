/*
 * Fills one cell with a general's name, level, five values and experience, or with placeholders
 * when there is none. show() stores the general and the callback, and a tap hands the stored
 * general to that callback. Without a callback a tap does nothing, not even a sound.
 */
#include "kit/CommonGeneralItemView.h"

#include "core/localization.h"
#include "core/musicManager.h"
#include "data/tables.h"

CommonGeneralItemView::CommonGeneralItemView() {
    LoadUI("xuanzhewujiangtongyong");
    stage::onTap(ui("Image_3"), [this](Node&) {
        if (!clickBack_) return;
        g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
        // Called through a copy, because the callback may call show(), which replaces clickBack_
        // while it would still be running.
        const Clicked clicked = clickBack_;
        clicked(general_);
    });
    show({}, {});
}

void CommonGeneralItemView::show(std::optional<PlayerGeneral> data, Clicked clickBack) {
    general_ = std::move(data);
    clickBack_ = std::move(clickBack);
    // The row is also null for a general that the tables lack, and the cell then looks like a free
    // place.
    const data::General* row = general_ ? GeneralMode::GetBasicInfo(general_->general_id, 1) : nullptr;
    ui<Label>("Text_1").setText(row ? g_tr(row->general_name) : "");
    ui<Label>("Text_1_0").setText(row ? g_tr("lv") + std::to_string(general_->lv) : "");

    const int values[] = {row ? row->general_force : 0, row ? row->general_intelligence : 0,
                          row ? row->general_political : 0, row ? row->general_governing : 0,
                          row ? row->general_charm : 0};
    int line = 0;
    for (const int value : values)
        ui("Panel_yanse" + std::to_string(++line)).get<Label>("value").setText(row ? std::to_string(value) : "--");

    const data::General_exp* level = row ? g_data->general_exp.find(general_->lv) : nullptr;
    // At a level without a row, or with the needed experience reached, the bar is full.
    const bool growing = level && general_->exp < level->general_exp;
    // Rounds down: 199 of 200 gives 99, so a growing general never shows 100%.
    const long long percent = growing ? general_->exp * 100 / level->general_exp : 100;
    ui<LoadingBar>("LoadingBar_1").setPercent(static_cast<double>(percent));
    ui<Label>("Text_3").setText(row ? std::to_string(percent) + "%" : "0/0");
}
