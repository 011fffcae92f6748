/*
 * Shows a table of all levels of a building, with the present one marked and scrolled into sight.
 * The window collects the rows of the same kind, finds out what is new at each level, and then
 * writes the head and one line for each level. Titles and cells are built separately, but in the
 * same order: level, outputs, storage, effect, power. A column added to one therefore needs its
 * partner in the other, and the levels need the same outputs as the present one for the columns to
 * line up.
 */
#include <map>
#include <set>

#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "game/buildings/BuildingInformationLayer.h"
#include "game/buildings/outputText.h"
#include "state/format.h"

namespace {

using gameTools::groupedCount;
using Texts = std::vector<std::string>;

// The pointers lead into the table itself. The window relies on this when it recognizes the
// present level by its address.
std::vector<const data::Build*> levelsOf(int kind) {
    std::vector<const data::Build*> levels;
    for (const data::Build& row : g_data->build)
        if (row.origin_build_id == kind) levels.push_back(&row);
    std::ranges::stable_sort(levels, {}, &data::Build::build_level);
    return levels;
}

// The news of each level, by the id of its row.
std::map<int, std::string> effectsOf(const std::vector<const data::Build*>& levels) {
    enum { soldier = 1, trap, text = 5 };
    enum { asText, asIcon };
    std::map<int, std::string> effects;
    // Texts that have already appeared at a lower level. This works because the levels come in
    // ascending order, so a text repeated in later rows is told once, where it is new.
    std::set<int> told;
    for (const data::Build* row : levels) {
        for (const data::Unlock& unlock : row->unlock) {
            if (unlock.show_type == asIcon) {
                // An unlock with an icon is filed under the row that opens it, which need not be
                // the row being read. Without an opener it is left out. A later entry for the same
                // row replaces an earlier one.
                const int opener = data::unlockedBy(unlock);
                if (opener <= 0) continue;
                const int name = unlock.kind == soldier ? g_data->soldier.find(unlock.value)->soldier_name
                                                        : g_data->trap.find(unlock.value)->trap_name;
                effects[opener] = g_tr("buildDetailUnlock", {{"build_name", g_tr(name)}});
            } else if (unlock.kind == text && row->origin_build_id == m_BuildOriginType::tower &&
                       told.insert(unlock.value).second) {
                effects[row->id] = g_tr(unlock.value);
            }
        }
    }
    return effects;
}

Texts titlesOf(const data::Build& present, bool haveEffects) {
    Texts titles = {g_tr("buildDetailTitleLevel")};
    for (const data::Pair& output : present.output) {
        const data::Output_type* type = g_data->output_type.find(output.type);
        // An unknown type still takes up a column, with an empty title, so that the following
        // columns stay in place. The cells do the same.
        titles.push_back(type ? g_tr(type->desc) : "");
    }
    if (present.storage_max > 0) titles.push_back(g_tr("recourseBuildMaxStore"));
    if (haveEffects) titles.push_back(g_tr("buildDetailTitleEffect"));
    titles.push_back(g_tr("buildDetailTitlePower"));
    return titles;
}

Texts cellsOf(const data::Build& row, const std::map<int, std::string>& effects) {
    Texts cells = {groupedCount(row.build_level)};
    for (const data::Pair& output : row.output) {
        const data::Output_type* type = g_data->output_type.find(output.type);
        cells.push_back(type ? outputText::format(*type, outputText::shownValue(output)) : "");
    }
    if (row.storage_max > 0) cells.push_back(groupedCount(row.storage_max));
    if (!effects.empty()) {
        const auto effect = effects.find(row.id);
        // A level without news gets a blank cell, so that its power stays below the right title.
        cells.push_back(effect == effects.end() ? " " : effect->second);
    }
    cells.push_back(groupedCount(row.power));
    return cells;
}

// Puts texts side by side, each in the middle of its column.
void putColumns(Node& strip, const Texts& texts, const char* style, bool lines) {
    // Columns are equally wide, but at most half of the strip: five texts on 600 get 120 each, a
    // single one gets 300.
    const double column = std::min(strip.width() / static_cast<double>(texts.size()), strip.width() / 2);
    for (std::size_t i = 0; i < texts.size(); ++i) {
        const double left = column * static_cast<double>(i);
        auto* label = strip.make<Label>(texts[i], style);
        label->setSize({column - 10, strip.height() - 4});
        label->setShrink(true);
        label->setAlign({0.5, 0.5});
        label->setAnchor(0.5, 0.5);
        label->setPosition(left + column / 2, strip.height() / 2);
        // The line stands at the left edge of a column, so the first column needs none.
        if (!lines || i == 0) continue;
        auto* line = strip.make<Panel>(Size{1, strip.height()});
        line->setBox("hairline");
        line->setPosition(left, 0);
    }
}

}  // namespace

std::shared_ptr<BuildingDetailListLayer> BuildingDetailListLayer::create(int configId) {
    return std::make_shared<BuildingDetailListLayer>(configId);
}

BuildingDetailListLayer::BuildingDetailListLayer(int configId) {
    loadUI("build_details_panel");
    closeOn("btn_close");
    // An unknown id leaves the window open but unfilled.
    if (const data::Build* present = g_data->build.find(configId)) fill(*present);
}

void BuildingDetailListLayer::fill(const data::Build& present) {
    const auto levels = levelsOf(present.origin_build_id);
    const auto effects = effectsOf(levels);
    setText("title", g_tr("buildDetailLevel", {{"build_name", g_tr_original(present.build_name).value_or("")},
                                               {"build_level", present.build_level}}));
    setText("description", g_tr(present.description));
    // The effect column appears only if some level has news. The cells make the same test on the
    // same map.
    putColumns(ui("head"), titlesOf(present, !effects.empty()), "light", false);

    auto& list = ui<ListView>("list");
    int shown = 0;
    for (std::size_t i = 0; i < levels.size(); ++i) {
        auto row = stage::loadLayout("build_details_list1");
        row->get("stripe").setVisible(i % 2 == 1);
        row->get("present").setVisible(levels[i] == &present);
        putColumns(*row, cellsOf(*levels[i], effects), "body", true);
        list.append(std::move(row));
        if (levels[i] == &present) shown = static_cast<int>(i);
    }
    // Scrolls so that the present level is in sight, with its neighbours around it.
    const double share = shown / std::max(static_cast<double>(levels.size()) - 1, 1.0);
    // The first level gives the top place and the last one 0. With 11 levels, the sixth has a
    // share of 5 / 10 and lands halfway. The lower limit of 1 above avoids a division by zero for
    // a single level.
    list.setPlace({0, list.topPlace().y * (1 - share)});
}
