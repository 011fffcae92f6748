/*
 * Combines the rows of the technology table with the alliance's progress. The constructor prepares
 * a starting state for each pair of level type and science type, and rebuild() lays the server's
 * entries over it. Single entries from other replies take the same path through update(). Stored
 * technologies are replaced and not edited, because several maps and lists share them.
 */
#include "state/AllianceTech.h"

#include "data/tables.h"
#include "host/log.h"

namespace {
void warnUnknown(const GuildScience& entry) {
    host::warnOnce("no alliance technology " + std::to_string(entry.science_level_type) + "/" +
                   std::to_string(entry.science_type) + " at step " + std::to_string(entry.science_level));
}
}  // namespace

void AllianceTech::initWithConfigId(int id) {
    if (const auto* row = g_data->alliance_science.find(id)) Config = *row;
}

void AllianceTech::updateExtraInfo(const GuildScience& entry) {
    const auto* row = data::allianceScience(entry.science_level_type, entry.science_type, entry.science_level);
    // Leaves before any field is written, so the previous state stays whole.
    if (!row) return warnUnknown(entry);
    Id = entry.id;
    Config = *row;
    ServerData = entry;
    ServerConfigLevel = entry.science_level;
    Status = entry.status;
    FinishTime = entry.finish_time;
    Exp = entry.science_exp;
    IsCanLevelUp = entry.status == 1;

    // A new level is shown once all stars of the old one are lit; the stars then start from 0 again. While a level is
    // being raised, all stars are lit. At the top level they stay lit, and the level shown is one lower.
    const bool collects = entry.status == 0, full = row->star == row->max_star, top = row->level == row->max_level;
    if (entry.science_level <= 0) {
        Level = 0;
        Config.star = 0;
    } else {
        // With `show_lv` 3 and 2 of 5 stars while collecting, level 2 is shown with 2 stars. At 5
        // of 5 it becomes level 3 with none, unless this is the top level.
        Level = collects && full && !top ? row->show_lv : row->show_lv - 1;
        if (collects && full) Config.star = 0;
    }
    // Has to come last, as it overrides the zero stars set above.
    if (!collects || top) Config.star = row->max_star;
}

AllianceTechs::AllianceTechs() : Model("GuildScience") {
    for (const data::Alliance_science& row : g_data->alliance_science) {
        auto& tech = untouched_[{row.level_type, row.science_type}];
        // The first row of a kind in table order gives its starting state; later rows are passed
        // over.
        if (tech) continue;
        const auto first = std::make_shared<AllianceTech>();
        first->initWithConfigId(row.id);
        tech = first;
    }
    techs_ = untouched_;
}

void AllianceTechs::rebuild(const std::vector<GuildScience>& entries) {
    // Starting over returns technologies without an entry to their starting state.
    techs_ = untouched_;
    for (const GuildScience& entry : entries) update(entry);
}

void AllianceTechs::update(const GuildScience& entry) {
    const auto found = techs_.find({entry.science_level_type, entry.science_type});
    if (found == techs_.end()) return warnUnknown(entry);
    // Works on a copy, since the found object may also belong to `untouched_` and to lists that
    // callers hold.
    const auto tech = std::make_shared<AllianceTech>(*found->second);
    tech->updateExtraInfo(entry);
    found->second = tech;
}

AllianceTechs::List AllianceTechs::getTechDataByLevelType(int levelType) const {
    List list;
    for (const auto& [kind, tech] : techs_)
        if (kind.first == levelType) list.push_back(tech);
    // The map runs by science type within a tab, so the order of the table has to be made here.
    std::ranges::sort(list, {}, [](const auto& tech) { return tech->Config.id; });
    return list;
}

AllianceTechs::List AllianceTechs::getAllianceTechListByScienceType(int scienceType) const {
    List list;
    for (const auto& [kind, tech] : techs_)
        if (kind.second == scienceType) list.push_back(tech);
    return list;
}

AllianceTechs::List AllianceTechs::getAllAllianceTechs() const {
    List list;
    for (const auto& [kind, tech] : techs_) list.push_back(tech);
    return list;
}
