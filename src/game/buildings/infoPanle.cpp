/*
 * Builds the panel that tells what a building level requires, yields and unlocks. Builder adds the
 * sections from top to bottom, and About decides which of them appear and whether values are shown
 * alone or as a gain over the level before. While adding the condition rows it also notes in
 * result_ whether buildings, queue and resources suffice, so the caller can set its buttons. The
 * rows stay on screen after the Builder is gone, so their handlers keep copies of what they need.
 */
#include <cmath>

#include "core/clock.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/city.h"
#include "doors/items.h"
#include "game/buildings/BuildingUIHelper.h"
#include "game/buildings/outputText.h"
#include "kit/BaseLayer.h"
#include "kit/conditionRow.h"
#include "kit/figureLine.h"
#include "kit/playOn.h"
#include "state/ArmyMode.h"
#include "state/BagMode.h"
#include "state/BuffMode.h"
#include "state/PlayerPubMode.h"
#include "state/SoldierMode.h"
#include "state/format.h"
#include "state/money.h"

using namespace BuildingUIHelper;
using gameTools::groupedCount;

namespace {

// Builds the panel from top to bottom.
class Builder {
public:
    // given_ is the level passed in and row_ the one described. With About::next and a building at
    // level 4, given_ is level 4 and row_ level 5. At the highest level there is no next row, and
    // both are the same.
    Builder(const data::Build& row, About about, const PlayerBuild& record, const PanelHost& host)
        : given_(row),
          row_(about == About::next && data::nextLevel(row) ? *data::nextLevel(row) : row),
          about_(about),
          record_(record),
          host_(host) {}

    InfoPanle build() {
        // For a present level no conditions are checked, so the three flags of the result keep
        // their initial true.
        if (about_ != About::present) addConditions();
        addAttributes();
        addUnlocks();
        if (about_ == About::present && row_.origin_build_id == m_BuildOriginType::mainCity) addOverview();
        panel_->arrange();
        result_.node = panel_;
        // The result is moved out, so build() can be called only once for each Builder.
        return std::move(result_);
    }

private:
    void addTitle(const std::string& text) { panel_->add(conditionRow::title(text)); }
    // An empty section adds no row.
    void addCells(const std::vector<NodePtr>& cells) {
        if (!cells.empty()) panel_->add(conditionRow::pairs(cells));
    }

    // ---- conditions and costs

    void addConditions() {
        addTitle(g_tr(about_ == About::next ? "upgradeConditionTitle" : "buildConditionTitle"));
        for (const int id : row_.pre_build_id) addBuilding(id);
        // The queue is an obstacle only if neither queue can take the work. If the hired one is
        // usable, no row appears and queueMet stays true.
        if (isFreeQueueBusy() && !checkChargeQueue(row_, record_.position).usable) addQueue();

        std::vector<NodePtr> costs;
        for (const data::Pair& cost : row_.cost) costs.push_back(resource(cost));
        if (row_.cost_item_id > 0) costs.push_back(item());
        addCells(costs);
    }

    void addBuilding(int id) {
        const data::Build* wanted = g_data->build.find(id);
        const bool met = data::ownsBuild(id, PlayerBuildMode::levelOfKind);
        // One missing building clears the flag for good. This happens before the row is looked up,
        // so an id without a row still counts.
        result_.buildingsMet &= met;
        if (!wanted) return host::warnOnce("no Build " + std::to_string(id));
        const auto text = g_tr("buildCondition", {{"name", g_tr(wanted->build_name)}, {"level", wanted->build_level}});
        // jump is copied, because the row outlives the host that it came from. Without it the
        // button does nothing.
        Node* row = panel_->add(conditionRow::wide({wanted->img, text, met, "jumpTo", [jump = host_.jump, id] {
                                                        if (jump) jump(id);
                                                    }}));
        // The exchange is reached only for an unmet row and sets pointed_ there. With the rows
        // met, missing, missing only the second one is marked.
        if (!met && !std::exchange(pointed_, true)) pointAt(row->get("btn_get"));
    }

    // Marks the button of the first missing building.
    static void pointAt(Node& button) {
        stage::Armature& ring = playOn(button, "Effect_XinShouYuanKuangXunHuan");
        ring.setName("signpost");
        ring.setScale(0.7);
    }

    // A row about the upgrade that occupies the queue.
    void addQueue() {
        // Not null here: addConditions calls this only after isFreeQueueBusy() has found a record
        // with work in progress.
        const auto building = g_PlayerBuildMode->FindBuild_InFree();
        const data::Build* work = g_data->build.find(building->build_id);
        if (!work) return host::warnOnce("no Build " + std::to_string(building->build_id));
        result_.queueMet = false;
        // Read anew each time: allies may shorten the work, and it may end.
        const auto current = [id = building->id] {
            const auto now = g_PlayerBuildMode->FindBuild_ID(id);
            return now && now->status == m_BuildStatus::levelUpIng ? now : nullptr;
        };
        // If the work has ended before the tap, there is nothing left to shorten and the panel is
        // just refreshed. done is called without a check, so a caller that asks for conditions
        // must set updateView.
        const auto speedUp = [current, done = host_.updateView] {
            const auto now = current();
            now ? homeBuilding::offerToFinish(*now, done) : done();
        };
        Node* row = panel_->add(conditionRow::wide({work->img, queueText(*building), false, "speedUp", speedUp}));
        // The timer belongs to the row and the label is the row's child, so the plain pointer
        // lasts as long as the timer. The text stops at zero and never shows a negative time.
        row->every(1, [current, text = &row->get<Label>("text")] {
            const auto now = current();
            if (now && now->build_finish_time >= g_clock->getCurServerTime()) text->setText(queueText(*now));
        });
    }
    static std::string queueText(const PlayerBuild& building) {
        const long long left = building.build_finish_time - g_clock->getCurServerTime();
        return g_tr("buildingNow", {{"buildname", g_tr(g_data->build.find(building.build_id)->build_name)},
                                    {"time", gameTools::convertSecondToString(left)}});
    }

    NodePtr resource(const data::Pair& cost) {
        const double needed = resourceNeeded(cost);
        // The check uses the exact amount and the label the rounded one. If a discount leaves
        // 99.2, the row shows 100: a player with 99 lacks some, one with 100 has enough.
        const bool met = static_cast<double>(gameTools::getPlayerCurrencyCount(cost.type)) >= needed;
        result_.resourcesMet &= met;
        return conditionRow::narrow({Consts::CurrencyDefaultId + cost.type,
                                     groupedCount(std::llround(std::ceil(needed))), met, "getMore",
                                     [type = cost.type, got = host_.updateView] { UseResourceView::show(type, got); }});
    }

    // Items are needed in full; the discount applies to resources only. Both share the
    // resourcesMet flag.
    NodePtr item() {
        const int id = row_.cost_item_id, needed = row_.cost_item_num;
        const long long held = g_BagMode->findItemNumberById(id);
        const data::Item* item = g_data->item.find(id);
        const bool met = held >= needed;
        result_.resourcesMet &= met;
        // With 3 of 10 the label reads "3/10", and with 10 or more just "10". An item without a
        // table row gets picture 0.
        return conditionRow::narrow({item ? item->res_icon : 0,
                                     (met ? "" : groupedCount(held) + "/") + groupedCount(needed), met, "getMore",
                                     [id, leave = host_.leave] { itemPath::open(itemPath::Props, id, leave); }});
    }

    // ---- outputs

    static NodePtr attribute(const std::string& label, const std::string& value, const std::string& more) {
        auto cell = stage::loadLayout("building_upgrade_tiao_0");
        cell->get<Label>("label").setText(label);
        showFigure(*cell, value, more);
        return cell;
    }

    void addAttributes() {
        std::vector<NodePtr> cells;
        // The level below the described one, for comparison. It is null for a present level, and
        // may be null for a first level that has none below it; values are then shown whole.
        const data::Build* before =
            about_ == About::present ? nullptr : data::buildAt(row_.origin_build_id, row_.build_level - 1);
        for (std::size_t i = 0; i < row_.output.size(); ++i) {
            const data::Pair& output = row_.output[i];
            const data::Output_type* type = g_data->output_type.find(output.type);
            const double value = outputText::shownValue(output);
            // Outputs of an unknown type or without a positive value get no cell.
            if (!type || value <= 0) continue;
            // Old and new values are matched by their index, so the rows of a building must list
            // their outputs in the same order at each level.
            if (before && i < before->output.size()) {
                // If the level before gives 100 and this one 130, the cell shows 100 and "+ 30".
                const double old = outputText::shownValue(before->output[i]);
                cells.push_back(attribute(g_tr(type->desc), outputText::format(*type, old),
                                          "+ " + outputText::format(*type, value - old)));
            } else {
                cells.push_back(attribute(g_tr(type->desc), outputText::format(*type, value),
                                          about_ == About::present ? bonusText(*type, value) : ""));
            }
        }
        if (row_.storage_max > 0) cells.push_back(storage(before));
        // Returns before the title is added, so no heading stands without cells.
        if (cells.empty()) return;
        addTitle(g_tr(about_ == About::next ? "buildNextLvProperty" : "buildProperty"));
        addCells(cells);
    }

    // Gives the part of an output that comes from buffs, or an empty text if no buff applies or
    // the bonus isn't positive.
    std::string bonusText(const data::Output_type& type, double value) const {
        constexpr int rate = 2;
        if (!type.buff_id) return "";
        const double buff = g_BuffMode->getFinalBuffValueByBuffId(type.buff_id, record_.position).value;
        const double bonus = data::outputBonus(type, value, buff);
        if (bonus <= 0) return "";
        // Such a bonus is a fraction: 0.05 is shown as 5 percent. Others are rounded up to whole
        // units, with a small subtraction against floating point noise.
        if (type.plus_type == rate) return "+ " + outputText::percent(bonus * 100);
        return "+ " + groupedCount(std::llround(std::ceil(bonus - 1e-9)));
    }

    // Compared with a level before, a capacity that goes from 1000 to 1500 shows 1000 and "+ 500".
    // For a present level the addition appears only while the extension runs: a multiplier of 1.5
    // on 1000 adds 500.
    NodePtr storage(const data::Build* before) const {
        std::string more;
        if (before)
            more = "+ " + groupedCount(row_.storage_max - before->storage_max);
        else if (about_ == About::present && record_.ex_addition_end_time > g_clock->getCurServerTime())
            more = "+ " + groupedCount(std::llround(row_.storage_max *
                                                    (data::setting(data::Setting::resource_capacity_multi) - 1)));
        return attribute(g_tr("recourseBuildMaxStore"), groupedCount((before ? before : &row_)->storage_max), more);
    }

    // ---- what it opens

    void addUnlocks() {
        enum { asText, asIcons };
        // Unlocks are read from given_, the level passed in, and not from row_, because a level's
        // row can name what comes later.
        if (given_.unlock.empty()) return;
        // The first entry decides for the whole row whether it is shown as icons or as text.
        if (given_.unlock.front().show_type == asIcons) return addIcons();
        // Only the first text is shown.
        const auto text = std::ranges::find(given_.unlock, unlockText, &data::Unlock::kind);
        // The text describes the effect of the work, so it is left out for a present level.
        if (about_ == About::present || text == given_.unlock.end()) return;
        addTitle(g_tr("upgradeEffect"));
        const bool tower = given_.origin_build_id == m_BuildOriginType::tower;
        auto* label = panel_->make<Label>(tower ? g_tr("towerBuildEffectDesc") : g_tr(text->value));
        label->setSize({600, 0});
    }

    void addIcons() {
        const data::Build* row = &given_;
        // The first level's row names what that level opens, later rows what a higher level will open.
        if (about_ != About::first && isOpen(*row)) row = data::nextLevel(given_);
        // Only one step ahead is tried. If the next row is missing, empty or already open, the
        // section is left out.
        if (!row || isOpen(*row)) return;
        auto* list = panel_->add(stage::loadLayout("building_infomation_panel_01"));
        // The level of the first entry stands for all icons of the row.
        list->get<Label>("text").setText(g_tr("openInfoTitle", {{"level", openingLevel(row->unlock.front())}}));
        for (const data::Unlock& unlock : row->unlock)
            if (auto icon = unlockIcon(unlock)) list->get<ListView>("list").append(std::move(icon));
    }

    // Whether the player has what that row names, or it names nothing.
    bool isOpen(const data::Build& row) const {
        if (row.unlock.empty()) return true;
        return about_ != About::first && openingLevel(row.unlock.front()) <= given_.build_level;
    }

    // The level of the building at which this unlocks.
    static int openingLevel(const data::Unlock& unlock) {
        if (const data::Build* opener = g_data->build.find(data::unlockedBy(unlock))) return opener->build_level;
        const data::Science* science = unlock.kind == unlockScience ? g_data->science.find(unlock.value) : nullptr;
        return science ? science->build_level : 0;
    }

    // Returns null for an unknown kind or a missing table row, and addIcons then skips the entry.
    // A study slot has no row of its own: its three numbers stay 0, so the layout keeps its own
    // pictures and name.
    static NodePtr unlockIcon(const data::Unlock& unlock) {
        int picture = 0, badge = 0, name = 0;
        if (const data::Soldier* soldier = unlock.kind == unlockSoldier ? g_data->soldier.find(unlock.value) : nullptr)
            picture = soldier->img_head, badge = soldier->img_level, name = soldier->soldier_name;
        else if (const data::Trap* trap = unlock.kind == unlockTrap ? g_data->trap.find(unlock.value) : nullptr)
            picture = trap->img_head, badge = trap->img_level, name = trap->trap_name;
        else if (const data::Science* science =
                     unlock.kind == unlockScience ? g_data->science.find(unlock.value) : nullptr)
            picture = science->img, name = science->name;
        else if (unlock.kind != unlockStudySlot)
            return nullptr;
        auto icon = stage::loadLayout("building_upgrade_Unlock");
        if (picture) icon->get<Image>("icon").setPath(resManager::getResPath(picture));
        if (badge) icon->get<Image>("level").setPath(resManager::getResPath(badge));
        if (name) icon->get<Label>("name").setText(g_tr(name));
        return icon;
    }

    // ---- the overview of the whole city, shown for the main building

    void addOverview() {
        addTitle(g_tr("总览:"));
        std::vector<NodePtr> cells;
        const auto cap = g_PlayerPubMode->getMaxGeneralToRecruit();
        // An addition of zero or less gives an empty text. Fractions are cut off: 12.9 becomes
        // "+12".
        const auto plus = [](double more, const char* unit = "") {
            return more > 0 ? "+" + groupedCount(static_cast<long long>(more)) + unit : "";
        };
        // The base number and what comes on top of it are shown apart, as with the outputs above.
        cells.push_back(attribute(g_tr("overviewGeneralNum"), groupedCount(cap.base), plus(cap.cap - cap.base)));
        for (const auto& [army, soldiers] : g_ArmyUnitMode->GetArmyAllSoldier())
            cells.push_back(attribute(g_tr("overviewArmy", {{"idx", army}}), groupedCount(soldiers), ""));
        cells.push_back(attribute(g_tr("overviewIdleArmy"), groupedCount(g_SoldierMode->GetAllSoldierNumber()), ""));
        using namespace m_BuildOriginType;
        // The figure is the sum over all buildings of the kind, which may have different levels.
        // The name is therefore taken from the row of level 1, and a kind without that row is
        // skipped.
        for (const int kind : {gold, food, wood, stone, iron}) {
            const data::Build* first = data::buildAt(kind, 1);
            if (!first) continue;
            const OutPut output = getResourceBuildOutPut(kind);
            const auto name = g_tr_original(first->build_name).value_or("");
            cells.push_back(attribute(g_tr("overviewResourceBuild", {{"build_name", name}}),
                                      groupedCount(static_cast<long long>(output.base)) + "/h",
                                      plus(output.total - output.base, "/h")));
        }
        addCells(cells);
    }

    // These must match the numbers in the kind column of the unlock data: soldier 1, trap 2,
    // science 3, study slot 4, text 5. A new kind belongs at the end, or the others shift.
    enum { unlockSoldier = 1, unlockTrap, unlockScience, unlockStudySlot, unlockText };

    // References suffice for row, record and host, because the Builder lives only within
    // createInfoPanle. Handlers that stay in the rows must copy instead of reaching through them.
    const data::Build &given_, &row_;
    About about_;
    const PlayerBuild& record_;
    const PanelHost& host_;
    std::shared_ptr<Panel> panel_ = conditionRow::column();
    bool pointed_ = false;
    InfoPanle result_;
};

}  // namespace

InfoPanle BuildingUIHelper::createInfoPanle(const data::Build& row, About about, const PlayerBuild& record,
                                            const PanelHost& host) {
    // The Builder is a temporary that ends with this statement; only the panel and the flags leave
    // it.
    return Builder(row, about, record, host).build();
}
