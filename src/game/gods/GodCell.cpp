/*
 * Fills one cell of the god list. The constructor sets what stays the same for a god, and show()
 * can then be called again and again for what changes.
 */
#include "game/gods/GodCell.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "data/generals.h"
#include "kit/icons.h"
#include "kit/itemTips.h"
#include "state/GeneralMode.h"

GodCell::GodCell(const GodGeneralEntry& entry, std::string_view layout) {
    LoadUI(layout);
    setName("god_" + std::to_string(entry.cdata->general_original_id));
    setText("name", g_tr(entry.cdata->general_name));
    icon_ = showIcon(ui("icon"), {Consts::DropType::General, entry.cdata->id, 1}, {.count = false, .tip = false});
}

void GodCell::show(const GodGeneralEntry& entry, bool chosen) {
    ui("chosen").setVisible(chosen);
    ui("red_point").setVisible(GodGeneralMode::isShowRP(entry));
    setText("level", entry.ndata ? "Lv." + std::to_string(entry.ndata->lv) : g_tr("godGeneralNoThis"));
    icon_->setIconIsGray(!entry.ndata);
    // A god not owned counts as one star. The stars are redrawn only when their number differs
    // from the last one.
    const int stars = entry.ndata ? data::shownStars(entry.ndata->star_lv) : 1;
    if (std::exchange(stars_, stars) != stars) icon_->showGeneralStarLv(stars);
}
