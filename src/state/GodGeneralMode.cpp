/*
 * Works out what the god generals' windows show and when their red points light up. Table rows are
 * paired with owned generals into entries; prices are paired with the number held in the bag. The
 * red point of an entry asks either whether the general can become a god or, for an owned god,
 * whether one of the upgrades is possible. The bubble repeats that test over the owned generals.
 * Apart from the kept list of experience items, the answers are computed anew at each call.
 */
#include "state/GodGeneralMode.h"

#include <algorithm>

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "data/prices.h"
#include "data/tables.h"
#include "host/fresh.h"
#include "state/BagMode.h"
#include "state/GeneralMode.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerInfoData.h"
#include "state/PlayerMode.h"
#include "state/ScienceMode.h"

namespace GodGeneralMode {
namespace {

constexpr int washCost = 10026;  // id of Cost
constexpr std::int64_t day = 86400;

// The home city asks for the bubble at each refresh, so the list of items is kept.
struct State {
    std::optional<std::vector<ExpItem>> expItems;
};
constinit host::Fresh<State> m;

bool isGod(const data::General& row) { return row.general_quality >= data::godQuality; }
bool holds(const data::DropTriple& price) { return g_BagMode->findItemNumberById(price.id) >= price.num; }
bool cityReaches(data::Setting level) { return g_PlayerBuildMode->getMainCityBuilding_lv() >= data::setting(level); }

// Goes from the god's root to its common row, and from there to the owned general. It never
// fetches, so the result is also null while the generals aren't loaded.
GeneralMode::General ownedCommonForm(const data::General& god) {
    const data::General* common = data::commonGeneral(god.root_id);
    return common ? g_GeneralMode->getOwnedGeneralByOriginalId(common->general_original_id) : nullptr;
}

// The player's progress; empty for a kind of condition that this client doesn't know.
std::optional<int> progressOf(const data::General_condition_type& condition, const data::General& god) {
    enum { weaponStars = 1, generals, building, research };
    switch (condition.type) {
        case weaponStars: {
            // The weapon that counts is the one worn by the common form; no such general or no
            // weapon gives 0 stars.
            const auto common = ownedCommonForm(god);
            const data::Equipment* weapon = common ? g_data->equipment.find(common->weapon_id) : nullptr;
            return weapon ? weapon->star_level : 0;
        }
        case generals: {
            const auto owned = g_GeneralMode->GetData();
            return owned ? static_cast<int>(owned->size()) : 0;
        }
        case building: {
            // `para1` is the id of one row, but progress is measured for the whole kind, so the
            // row is used only to find that kind.
            const data::Build* row = g_data->build.find(condition.para1);
            return row ? PlayerBuildMode::levelOfKind(row->origin_build_id) : 0;
        }
        case research: {
            const auto* row = g_data->science.find(condition.para1);
            return row ? ScienceMode::levelOfKind(row->science_type_id) : 0;
        }
    }
    return {};
}

Price priceOf(const data::DropTriple& item, bool top) { return {item, g_BagMode->findItemNumberById(item.id), top}; }

}  // namespace

GodGeneralEntry entryOf(const data::General& cdata) {
    return {&cdata, g_GeneralMode->getOwnedGeneralByOriginalId(cdata.general_original_id)};
}

std::vector<const data::General*> getGodGeneralConfig() {
    std::vector<const data::General*> gods;
    for (const data::General& row : g_data->general)
        if (row.condition != 0 && isGod(row)) gods.push_back(&row);
    return gods;
}

std::vector<GodGeneralEntry> getGodGenListData() {
    std::vector<GodGeneralEntry> entries;
    for (const data::General* god : getGodGeneralConfig()) entries.push_back(entryOf(*god));
    // Owned gods come first, and within both groups the higher id leads.
    std::ranges::sort(entries, std::greater(),
                      [](const GodGeneralEntry& entry) { return std::pair(entry.ndata != nullptr, entry.cdata->id); });
    return entries;
}

Attributes initEquiptSx(int originalId) {
    const GeneralProperty own = g_GeneralMode->getGeneralPropertyByGeneralId(originalId);
    const GeneralProperty all = g_GeneralMode->getAllGeneralPropertyByGeneralId(originalId);
    // The second number is the share of the equipment: 120 alone and 150 with equipment give 120
    // and 30.
    const auto at = [&](int i) { return Attribute{own[i], all[i] - own[i]}; };
    return {at(0), at(1), at(2), at(3), at(4)};
}

// ---- becoming a god

Condition getGodConditionInfo3(const data::General& god) {
    const data::General_condition_type* row = g_data->general_condition_type.find(god.condition);
    if (!row) return {};
    Condition condition{false, "", g_tr(row->desc), row->condition_icon, row->get_path, row->menu_1, row->menu_2};
    // With 3 of 5 reached the text is "3/5" and the condition stays open. An unknown kind leaves
    // the text empty and the condition unfulfilled.
    if (const auto have = progressOf(*row, god)) {
        const int need = data::conditionGoal(*row);
        condition.isCom = *have >= need;
        condition.comStr = std::to_string(*have) + "/" + std::to_string(need);
    }
    return condition;
}

bool canToGod(const data::General& eitherForm) {
    const data::General* god = isGod(eitherForm) ? &eitherForm : data::godGeneral(eitherForm.root_id);
    // The check for an empty price must stay ahead of front(). Owning the common form is required
    // even when the god's row was passed in.
    return god && !god->consume.empty() && holds(god->consume.front()) && ownedCommonForm(*god) &&
           getGodConditionInfo3(*god).isCom;
}

// ---- raising a god general

const std::vector<ExpItem>& levelUpMats() {
    if (m->expItems) return *m->expItems;
    std::vector<ExpItem> items;
    for (const data::Item& item : g_data->item) {
        if (item.item_original_id != Consts::UseItemType::GodGenerralExp || item.drop.empty()) continue;
        const data::Drop* drop = g_data->drop.find(item.drop.front());
        // An item is worth the amount in the first entry of its first drop; items without one are
        // left out.
        if (drop && !drop->drop_data.empty()) items.push_back({item.id, drop->drop_data.front().num});
    }
    // A stable sort keeps the table's order among items of equal priority. The lookup can't fail,
    // since the ids come from this same table.
    std::ranges::stable_sort(items, {}, [](const ExpItem& item) { return g_data->item.find(item.id)->priority; });
    return m->expItems.emplace(std::move(items));
}

std::optional<long long> expToNextLevel(long long exp) {
    // The level is derived from `exp` itself, and a missing next row means that there is nothing
    // left to reach.
    const data::General_exp* next = g_data->general_exp.find(data::generalLevel(exp) + 1);
    if (!next) return {};
    return next->general_exp - exp;
}

Price getNeedSkillUpItemCount(int skillLv) {
    const auto books = data::godSkillPrice(skillLv);
    // At the top level the count is 0, and the flag tells this apart from a step that costs
    // nothing.
    return priceOf({Consts::DropType::Props, data::godSkillBook, books.value_or(0)}, !books);
}

Price getNeedBattleSkillUpItemCount(int skillLv) {
    if (const auto next = data::battleSkillPrice(skillLv)) return priceOf(*next, false);
    // At the top the price of the last step is given, so that the item is still known.
    return priceOf(data::battleSkillPrice(skillLv - 1).value_or(data::DropTriple{}), true);
}

// Slots count from 1 to 3, and at() throws for others. A negative skill id is turned into 0, which
// callers read as an empty slot.
Slot slotOf(const PlayerGeneral& general, int slot) {
    const std::array ids = {general.cross_skill_id_1, general.cross_skill_id_2, general.cross_skill_id_3};
    const std::array levels = {general.cross_skill_lv_1, general.cross_skill_lv_2, general.cross_skill_lv_3};
    return {data::battleSkillOpen(slot, general.star_lv), std::max(ids.at(slot - 1), 0), levels.at(slot - 1)};
}

long long washPrice() { return data::priceOfRow(washCost).num; }

std::optional<std::int64_t> nextFreeWash() {
    const auto info = g_playerInfoData->GetData();
    if (!info) return {};
    // Without a readable date the player has never changed a skill.
    const auto midnight = Clock::readTime(info->skill_wash_date + " 00:00:00");
    // The date is compared on the server's wall clock, but the result is in plain server time. A
    // skill changed today, with the wall clock at 23:00, leaves 3600 seconds, so the answer is
    // `now` + 3600. Empty means that there is no wait.
    const std::int64_t now = g_clock->getCurServerTime(), wallClock = g_clock->getCurServerTimeWithTimezone(now);
    if (!midnight || wallClock < *midnight || wallClock >= *midnight + day) return {};
    return now + (*midnight + day - wallClock);
}

int washRefund(const PlayerGeneral& general, int slot) {
    const Slot held = slotOf(general, slot);
    const data::Battle_skill* skill = g_data->battle_skill.find(held.id);
    if (!skill || held.level <= skill->battle_skill_defalut_level) return 0;
    int books = 0;
    // Adds up the steps already climbed: level 4 takes the rows 2, 3 and 4, and row 1 is left out.
    for (const data::Battle_skill_levelup& row : g_data->battle_skill_levelup)
        if (1 < row.id && row.id <= held.level && !row.consume.empty()) books += row.consume.front().num;
    return books;
}

bool isStarUpOpen() { return cityReaches(data::Setting::starup_open_lv); }
bool isWashOpen() { return cityReaches(data::Setting::xilian_open_build_line); }

// ---- red points

bool canLevelup(const PlayerGeneral& general) {
    const auto missing = expToNextLevel(general.exp);
    if (!missing) return false;
    long long held = 0;
    // The items are valued together, so 3 items of 500 cover a gap of 1500 exactly.
    for (const ExpItem& item : levelUpMats()) held += g_BagMode->findItemNumberById(item.id) * item.exp;
    return held >= *missing;
}

bool canStarup(const PlayerGeneral& general) {
    const auto price = data::starUpCost(general.general_id, general.star_lv).next;
    return isStarUpOpen() && price && holds(*price);
}

bool canXiLian(const PlayerGeneral& general) {
    bool room = false;
    // Looks for a slot that is open but empty; without one there is no red point, even when a
    // change is free.
    for (int slot = 1; slot <= battleSlots; ++slot) room |= slotOf(general, slot).open && !slotOf(general, slot).id;
    // The price matters only while the next free change is still to come.
    return room && isWashOpen() && (!nextFreeWash() || g_PlayerMode->getXuanTie() >= washPrice());
}

bool isGodSkillNeedTip(const PlayerGeneral& general) {
    // The skill may not pass the general's own level, however many books are held.
    return general.skill_lv < general.lv && getNeedSkillUpItemCount(general.skill_lv).affordable();
}

bool isBattleSkillNeedTip(const PlayerGeneral& general, int slot) {
    const Slot held = slotOf(general, slot);
    // An empty slot is ruled out first, because its level would still yield a price.
    return held.id && getNeedBattleSkillUpItemCount(held.level).affordable();
}

bool isBattleSkillNeedTip(const PlayerGeneral& general) {
    for (int slot = 1; slot <= battleSlots; ++slot)
        if (isBattleSkillNeedTip(general, slot)) return true;
    return false;
}

bool isShowRP(const GodGeneralEntry& entry) {
    if (!entry.cdata) return false;
    // A common form, or a god not owned yet, can only be asked about becoming a god; the upgrades
    // below need an owned god.
    if (!isGod(*entry.cdata) || !entry.ndata) return canToGod(*entry.cdata);
    const PlayerGeneral& god = *entry.ndata;
    return canLevelup(god) || canStarup(god) || isGodSkillNeedTip(god) || isBattleSkillNeedTip(god) || canXiLian(god);
}

bool isShowBubble() {
    // Reads the index without fetching, so before the generals are loaded the bubble stays hidden.
    return std::ranges::any_of(g_GeneralMode->getOwnedGenerals(), [](const auto& owned) {
        const data::General* row = data::generalByOriginalId(owned.first);
        return row && row->condition > 0 && isShowRP({row, owned.second});
    });
}

}  // namespace GodGeneralMode
