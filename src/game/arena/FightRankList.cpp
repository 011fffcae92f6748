/*
 * Shows the arena's ranking, with a tab for each big rank and a list of its players. The
 * constructor builds the tabs from the rank table and asks for the lists; the reply fills lists_
 * and openOwnPage() selects the player's own tab. changePage() then redraws the list. Tab i
 * belongs to ranks_[i], so the two must be filled in step.
 */
#include "game/arena/FightRankList.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "kit/icons.h"
#include "kit/playerIcon.h"
#include "state/ExpeditionData.h"
#include "state/format.h"

namespace {

// Tabs with an index of 6 or more need scrolling before they are seen.
constexpr int tabsInSight = 6;

NodePtr makeRow(const arena::PkRanked& player, int place) {
    const auto row = std::make_shared<BaseWidget>();
    row->LoadUI("ArenaRanking_list2");
    for (int medal = 1; medal <= 3; ++medal) row->ui("Image_shuz" + std::to_string(medal)).setVisible(medal == place);
    row->setText("Text_shuzi1", std::to_string(place));
    row->setText("Text_3", "S" + std::to_string(player.server_id) + " " + player.nick);
    // Without a guild the second line has no text, so the name is shifted by 20 to make up for it.
    if (Node& name = row->ui("Text_3"); player.guild_short_name.empty())
        name.setPosition(name.position() - Vec2{0, 20});
    else
        row->setText("Text_3_0", g_tr("peripheral_rank_txt1", {{"guild_name", player.guild_short_name}}));
    row->setText("Text_4_0", gameTools::groupedCount(player.score));
    loadPlayerIcon(row->ui("Image_2_0"), player.avatar_id);
    row->setText("Text_dengji2", "Lv." + std::to_string(player.level));
    for (int slot = 0; const duel::PkGeneral& general : player.general_data)
        if (const int id = duel::generalRow(general.general_id); ++slot <= duel::bouts && g_data->general.find(id))
            showIcon(row->ui("Image_t" + std::to_string(slot)), {Consts::DropType::General, id, general.lv});
    return row;
}

}  // namespace

FightRankList::FightRankList() {
    loadUI("ArenaRanking_popup");
    closeOn("close_btn");
    std::map<int, const data::Duel_rank*, std::greater<>> highest;  // highest step of each big rank
    // Later rows overwrite earlier ones, so the table must list the steps of a big rank in rising
    // order. The map's order puts the highest rank on the first tab.
    for (const data::Duel_rank& row : g_data->duel_rank) highest[row.rank] = &row;
    tabs_.wire(*this, {}, [this](int tab) { changePage(tab); });
    for (const auto& [rank, row] : highest) {
        const auto cell = std::make_shared<BaseWidget>();
        cell->LoadUI("ArenaRanking_list1");
        cell->setText("Text_h2", g_tr(row->rank_name));
        cell->setPicture("Image_21", row->rank_pic);
        ui<ListView>("ListView_1").append(cell);
        tabs_.add(cell->ui<Button>("Button_h2"));
        ranks_.push_back(rank);
    }
    post(
        "pk/pkRankList", Json::object(),
        [this](const Reply& reply) {
            if (!reply) return close();
            // The lists must be in place before a tab is selected, as changePage() reads them.
            lists_ = reply.data.as<decltype(lists_)>();
            openOwnPage();
        },
        Busy::yes);
}

void FightRankList::openOwnPage() {
    const auto record = g_expeditionData->held();
    // Without a record the player counts as having a score of 0.
    const data::Duel_rank* own = g_data->duel_rank.find(g_expeditionData->getRankByScore(record ? record->score : 0));
    if (!own) return;
    // The search finds a match, because ranks_ was built from the same table that the row comes
    // from.
    const int tab = static_cast<int>(std::ranges::find(ranks_, own->rank) - ranks_.begin());
    if (tab >= tabsInSight) ui<ListView>("ListView_1").showRow(tab, 0.5);
    tabs_.select(tab);
}

void FightRankList::changePage(int tab) {
    for (int i = 0; i < tabs_.count(); ++i)
        tabs_.button(i).get("Text_h2").setColor(i == tab ? Color{0xe7, 0xc6, 0x7a} : Consts::ColorType::Normal);
    // The lists go by big rank, so the tab index is translated first.
    const auto& players = lists_[ranks_.at(tab)];
    setText("Text_10", players.empty() ? g_tr("peripheral_rank_empty") : "");
    ListView& list = ui<ListView>("ListView_1_0");
    list.clear();
    // The lambda holds its own copy of the players, so making a row does not depend on lists_.
    // Index 0 is place 1.
    list.fill(static_cast<int>(players.size()), [players](int i) { return makeRow(players[i], i + 1); });
}
