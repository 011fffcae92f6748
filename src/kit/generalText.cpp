/*
 * Builds the texts that describe a general from rows of the data tables, and fills the parts of a
 * page that show attributes and stars. The functions share no state of their own: each looks up
 * what it needs in g_data or g_GeneralMode when it is called. An id without a row leaves its piece
 * of the text out and doesn't stop the rest.
 */
#include "kit/generalText.h"

#include <set>

#include "core/formula.h"
#include "core/localization.h"
#include "data/tables.h"
#include "host/log.h"
#include "kit/itemTips.h"
#include "state/GeneralMode.h"
#include "state/format.h"

// The kinds come from the skills of the equipment row general_item_id * 100, so item 12 leads to
// row 1200. The set drops duplicates and sorts, so the words follow the order of `names`. Kinds
// outside 1 to 4 are skipped, and without a row the text is empty.
std::string generalText::arms(const data::General& general) {
    constexpr const char* names[] = {"infantry", "cavalry", "archer", "vehicles"};
    const data::Equipment* own = g_data->equipment.find(general.general_item_id * 100);
    std::set<int> kinds;
    if (own)
        for (const int id : own->equip_skill_id)
            if (const data::Equip_skill* skill = g_data->equip_skill.find(id)) kinds.insert(skill->equip_arm_type);
    std::string text;
    for (const int kind : kinds)
        if (kind >= 1 && kind <= 4) text += g_tr(names[kind - 1]) + " ";
    return text;
}

std::string generalText::talent(const data::General& general, int starLevel) {
    // The formula reads the star level as its variable `star`. If it gives no value, the text
    // shows 0.
    const auto value = formula::value(general.general_talent_value_client, {{"star", double(starLevel)}});
    return g_tr(general.general_talent_description, {{"num", value.value_or(0)}});
}

std::string generalText::getWay(const data::General& general) {
    enum { monster = 1, allianceShop, strategyShop, activity };
    const auto raw = [](int key) { return g_tr_original(key).value_or(""); };
    const localization::Param name{"general_name", raw(general.general_name)};
    std::string text;
    for (const auto& [way, id] : general.drop_show) {
        if (way == allianceShop) text = g_tr("getPathAllianceStore", {name});
        if (way == strategyShop) text = g_tr("getPathJinnangStore", {name});
        if (const auto* row = way == activity ? g_data->activity.find(id) : nullptr)
            text = g_tr("getPathActivity", {name, {"activity_name", raw(row->activity_name)}});
        if (way != monster) continue;
        // Monsters append to the text, so several of them are listed one after the other, while
        // the other ways assign it.
        if (const data::Npc* npc = g_data->npc.find(id))
            text +=
                g_tr("generalGetWayDesc1",
                     {{"lv", "Lv." + std::to_string(npc->monster_lv)}, {"npc_name", raw(npc->monster_name)}, name}) +
                "  ";
        else
            host::warnOnce("cannot found npc " + std::to_string(id));
    }
    return text;
}

void generalText::showAttributes(Node& page, int generalId) {
    constexpr const char* tips[] = {"wuInfo", "zhiInfo", "tongInfo", "meiInfo", "zhengInfo"};
    const GeneralProperty own = g_GeneralMode->getGeneralPropertyByGeneralId(generalId);
    const GeneralProperty all = g_GeneralMode->getAllGeneralPropertyByGeneralId(generalId);
    for (std::size_t i = 0; i < own.size(); ++i) {
        Node& line = page.get("attr_" + std::to_string(i + 1));
        line.get<Label>("value").setText(gameTools::groupedCount(static_cast<long long>(own[i])));
        // The addition is the total minus the own value. Own 120.6 and total 150.2 show as 120 and
        // +30, because the own value is cut and the difference rounded.
        line.get<Label>("more").setText("+" + gameTools::groupedCount(std::llround(all[i] - own[i])));
        g_itemTips->tipStr(line, g_tr("attr" + std::to_string(i + 1)), g_tr(tips[i]));
    }
}

void generalText::showStars(Node& page, int lit) {
    for (int i = 1; i <= 4; ++i) page.get("star_" + std::to_string(i)).get("Image_2").setVisible(i <= lit);
}
