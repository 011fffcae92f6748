/*
 * Picks the hints, news lines and guide buttons to show. indexTips prepares a lookup by name and
 * two lists sorted by priority, which warNews and both hint functions then read. It has to run
 * before them, and again whenever the tables are replaced, because the indexes point into the
 * tables. Both hint functions share choose and differ only in how they test a row's conditions.
 */
#include "data/tips.h"

#include <algorithm>
#include <unordered_map>

#include "data/tables.h"

namespace data {
namespace {

struct TipIndexes {
    std::unordered_map<std::string_view, const War_info*> news;
    std::vector<const Recommend_tips*> guildWar;
    std::vector<const Country_recommend_tips*> cityBattle;
};
TipIndexes& tipIndexes() {
    static TipIndexes all;
    return all;
}

constexpr int kMain = 1;

template <class Row>
std::vector<const Row*> byPriority(const Table<Row>& table) {
    std::vector<const Row*> rows;
    for (const Row& row : table) rows.push_back(&row);
    // The lowest number comes first, and rows of equal priority keep their table order.
    std::ranges::stable_sort(rows, {}, &Row::priority);
    return rows;
}

template <class Row, class Shows>
std::vector<const Row*> choose(const std::vector<const Row*>& rows, int side, Shows shows) {
    std::vector<const Row*> mains, all;
    for (const Row* row : rows) {
        // Each path_type gets one main hint. Rows come by priority, so the first one shown takes
        // the path; a row that fails its conditions doesn't block a later one.
        const bool taken = std::ranges::any_of(mains, [&](auto* m) { return m->path_type == row->path_type; });
        if (row->location == side && row->task_type == kMain && !taken && shows(*row)) mains.push_back(row);
    }
    for (const Row* main : mains) {
        all.push_back(main);
        const auto under = std::ranges::find_if(rows, [&](const Row* row) {
            return row->location == side && row->task_type != kMain && row->to_target == main->id && shows(*row);
        });
        if (under != rows.end()) all.push_back(*under);
    }
    return all;
}

}  // namespace

void indexTips(const Tables& tables) {
    TipIndexes fresh;
    // The key is a view of the row's own string, and emplace keeps the first row of a repeated
    // name.
    for (const War_info& row : tables.war_info) fresh.news.emplace(row.type_name, &row);
    fresh.guildWar = byPriority(tables.recommend_tips);
    fresh.cityBattle = byPriority(tables.country_recommend_tips);
    tipIndexes() = std::move(fresh);
}

std::vector<GuideAction> guideActions(const Powerup_Guide& page, int hallLevel) {
    std::vector<GuideAction> actions;
    for (std::size_t i = 0; i < page.redirect_type.size() && i < page.button_name_id.size(); ++i) {
        // A button without an entry in castle_lv is open from level 1.
        const int from = i < page.castle_lv.size() ? page.castle_lv[i] : 1;
        if (from <= hallLevel) actions.push_back({page.redirect_type[i], page.button_name_id[i]});
    }
    return actions;
}

const War_info* warNews(std::string_view event) {
    const auto found = tipIndexes().news.find(event);
    return found == tipIndexes().news.end() ? nullptr : found->second;
}

std::vector<const Recommend_tips*> guildWarHints(int side, const std::function<bool(int)>& holds) {
    return choose(tipIndexes().guildWar, side,
                  [&](const Recommend_tips& row) { return std::ranges::all_of(row.open_type, holds); });
}

std::vector<const Country_recommend_tips*> cityBattleHints(int side, int camp, bool atTheGate) {
    return choose(tipIndexes().cityBattle, side, [&](const Country_recommend_tips& row) {
        const bool ours = row.camp == 0 || row.camp == camp;
        // Condition 1 needs atTheGate to be true and 2 needs it to be false; both also need a row
        // for this camp or for camp 0. Other conditions count as fulfilled, so a row without 1 or
        // 2 is shown to every camp.
        return std::ranges::all_of(row.open_type, [&](int condition) {
            return condition < 1 || condition > 2 || (ours && (condition == 1) == atTheGate);
        });
    });
}

}  // namespace data
