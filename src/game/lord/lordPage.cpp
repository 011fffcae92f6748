/*
 * Fills the controls of a lord's page from a player record and the data tables. It writes to the
 * window passed in and keeps no state, so it can run again after each change, provided that the
 * layout has all the named controls.
 */
#include "doors/lord.h"

#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "kit/playerIcon.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {

std::string titledName(const Player& lord) {
    constexpr int knownSupporter = 17;  // setting: the payment from which a lord has this title
    const data::Country_basic_setting* paid = g_data->country_basic_setting.find(knownSupporter);
    // The threshold is stored as text and therefore converted. Without that row nobody gets the
    // title.
    const bool supporter = paid && lord.total_rmb >= std::atoll(paid->data.c_str());
    return (supporter ? "(" + g_tr("city_battle_zhuhou") + ")" : "") + lord.nick;
}

void showLevel(BaseLayer& window, const Player& lord) {
    const data::Master* row = g_data->master.find(lord.level);
    // Experience is counted as a running total, so the start of the level is subtracted. From
    // 1000, with 1300 now and 2000 next, this gives 300 of 1000 or 30 percent. If the next mark
    // isn't above the start, the bar is full and the text empty.
    const long long from = row ? row->exp : 0, gained = lord.current_exp - from, span = lord.next_exp - from;
    window.ui<LoadingBar>("level_bar")
        .setPercent(span > 0 ? 100.0 * static_cast<double>(gained) / static_cast<double>(span) : 100);
    window.setText("level_text", span > 0 ? gameTools::groupedCount(gained) + "/" + gameTools::groupedCount(span) : "");
}

}  // namespace

void lordPage::show(BaseLayer& window, const Player& lord, const std::string& guild) {
    const data::Res_head* head = g_data->res_head.find(lord.avatar_id);
    // An unknown portrait falls back to the first row. If that is missing too, the picture isn't
    // touched.
    if (!head) head = g_data->res_head.find(1);
    if (head) window.ui<Image>("bust").setPath(resManager::getResPath(head->bust_icon));
    loadPlayerIcon(window.ui("head"), lord.avatar_id);
    window.setText("code", g_tr("PlayerCode") + lord.user_code);
    window.setText("nick", titledName(lord));
    const data::Country_camp_list* camp = g_data->country_camp_list.find(lord.camp_id);
    window.ui<Image>("camp").setPath(camp ? resManager::getResPath(camp->camp_pic) : "");
    const data::King_appoint* job = g_data->king_appoint.find(lord.job);
    // A lord without a listed job gets an empty text, so a refresh also clears the job shown
    // before.
    window.setText("job", job ? g_tr(job->position_name) : "");
    window.setText("guild", g_tr("MasterGuildName") + (guild.empty() ? g_tr("MasterNoGuild") : guild));
    window.setText("power", gameTools::groupedCount(lord.power));
    window.setText("kills", gameTools::groupedCount(lord.kill_soldier_num));
    showLevel(window, lord);
}
