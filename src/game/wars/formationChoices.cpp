/*
 * Two windows that let the player choose generals and skills for an army. Each works on its own
 * copy of the choices: a tap on a cell changes that copy, then redraws the cell's mark and the
 * counter. On confirmation the chosen entries go to the callback that was passed to open(), in the
 * order in which they were offered and not in the order of the taps. The public functions near the
 * end look up a general's power, skills and picture, and the cells of these windows are filled
 * with them.
 */
#include "game/wars/formationChoices.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/power.h"
#include "data/tables.h"
#include "kit/Picker.h"
#include "kit/airBox.h"
#include "kit/cellRows.h"
#include "kit/icons.h"
#include "kit/richText.h"
#include "state/GeneralMode.h"
#include "state/GodGeneralMode.h"
#include "state/format.h"

namespace {

// A general whom the player doesn't own gives three zeros, which showGeneral takes as having no
// skills. The order is that of the skill slots, and getSkillInfos counts its slot number by it.
std::array<int, 3> battleSkillsOf(const PlayerGeneral* general) {
    if (!general) return {};
    return {general->cross_skill_id_1, general->cross_skill_id_2, general->cross_skill_id_3};
}

// The kind of soldiers that the general's own weapon favours.
std::string preferredArm(const data::General& general) {
    // In the order of equip_arm_type, which counts from 1: type 2 picks arms[1], "cavalry".
    constexpr const char* arms[] = {"infantry", "cavalry", "archer", "vehicles"};
    // Equipment rows are found by the item id times 100, so item 12 leads to row 1200.
    const data::Equipment* weapon = g_data->equipment.find(general.general_item_id * 100);
    const data::Equip_skill* skill =
        weapon && !weapon->equip_skill_id.empty() ? g_data->equip_skill.find(weapon->equip_skill_id[0]) : nullptr;
    // A missing weapon, a weapon without skills and an unknown skill all end as 0, which is out of
    // range below and gives an empty text. Only the weapon's first skill counts.
    const int arm = skill ? skill->equip_arm_type : 0;
    return arm >= 1 && arm <= std::ssize(arms) ? g_tr(arms[arm - 1]) : "";
}

std::string outOf(long long count, int most) {
    return gameTools::groupedCount(count) + "/" + gameTools::groupedCount(most);
}

// ---- generals

class SelGeneralItemView : public BaseWidget {
public:
    explicit SelGeneralItemView(const GeneralChoice& choice) {
        LoadUI("battle_select_army1_list2");
        setName("general_" + std::to_string(choice.generalId));
        formation::showGeneral(*this, choice.generalId);
        ui("chosen").setVisible(choice.selected);
        ui("power").get<Label>("value").setText(gameTools::groupedCount(formation::countPower(choice.generalId)));
        // Without a row, both labels stay as the layout has them.
        if (const data::General* row = GeneralMode::GetBasicInfo(choice.generalId, 1)) {
            ui("arm").get<Label>("value").setText(preferredArm(*row));
            ui("capacity").get<Label>("value").setText(gameTools::groupedCount(row->max_soldier));
        }
    }
};

class Generals : public Picker {
public:
    Generals(std::vector<GeneralChoice> choices, std::function<void(const std::vector<int>&)> confirmed)
        : Picker("activity3_Members01_01", "btn_send"), choices_(std::move(choices)), confirmed_(std::move(confirmed)) {
        setText("title", g_tr("selectGeneralTitle"));
        ui<Button>("btn_send").setCaption(g_tr("sendFomation"));
        // The cells must be made from choices_ and not from the parameter, which has been moved
        // from and doesn't outlive the constructor.
        fillGrid(ui<ListView>("ListView_1"), static_cast<int>(choices_.size()), 2,
                 [this](int index) { return makeCell(choices_[index]); });
        showCount();
    }

private:
    // Counted anew from the marks each time, so no separate counter can get out of step with them.
    long long count() const { return std::ranges::count(choices_, true, &GeneralChoice::selected); }
    void showCount() {
        setText("Text_count", g_tr("hasSelectedGeneral", {{"num", outOf(count(), formation::generalsOfAnArmy)}}));
    }

    NodePtr makeCell(GeneralChoice& choice) {
        const auto cell = std::make_shared<SelGeneralItemView>(choice);
        // Captures the cell as a plain pointer, because a shared pointer inside the cell's own
        // handler would keep the cell alive for ever.
        actOn(*cell, [this, &choice, cell = cell.get()] {
            // A chosen general can always be dropped, while another gets in only as long as fewer
            // than six are chosen. With six chosen, a tap on a seventh leaves it unmarked.
            choice.selected = !choice.selected && count() < formation::generalsOfAnArmy;
            cell->ui("chosen").setVisible(choice.selected);
            showCount();
        });
        return cell;
    }

    // Goes through choices_ from the front, so the result keeps the offered order. If nothing is
    // chosen, the callback gets an empty list.
    void handBack() override {
        std::vector<int> generals;
        for (const GeneralChoice& choice : choices_)
            if (choice.selected) generals.push_back(choice.generalId);
        confirmed_(generals);
    }

    std::vector<GeneralChoice> choices_;  // never changes in size, because cells refer to its elements
    std::function<void(const std::vector<int>&)> confirmed_;
};

// ---- skills

class SelSkillItemView : public BaseWidget {
public:
    explicit SelSkillItemView(const FormationSkillEntry& entry) {
        LoadUI("battle_select_army1_list1");
        formation::showSkillIcon(ui<Image>("icon"), entry.skillId);
        if (const data::Battle_skill* row = g_data->battle_skill.find(entry.skillId))
            setText("name", g_tr(row->skill_name));
    }
};

struct SkillInfos {
    std::string owner, description, uses;
};

// Goes once through the owner's slots for two results: the description comes from the slot that
// holds the entry's own skill, the number of uses from the other slots. With the skills 1, 7 and
// 0, the entry for 7 has "2" uses, or "3" for general 10110, while the entry for 1 keeps "1",
// since the skill doesn't add a use to itself.
SkillInfos getSkillInfos(const FormationSkillEntry& entry) {
    // The skill that adds a use, and the general for whom it adds two.
    constexpr int encore = 1, masterOfEncores = 10110;
    const data::General* row = GeneralMode::GetBasicInfo(entry.generalId, 1);
    const auto owned = g_GeneralMode->getGeneralById(entry.generalId);
    SkillInfos infos{row ? g_tr(row->general_name) : "", "", "1"};
    for (int slot = 0; const int skill : battleSkillsOf(owned.get())) {
        // Raised before any continue, so that the formula gets slots counted from 1 whichever
        // skills are skipped.
        ++slot;
        if (skill != entry.skillId && skill == encore) infos.uses = entry.generalId == masterOfEncores ? "3" : "2";
        if (skill != entry.skillId || !row) continue;
        if (const auto texts = GodGeneralMode::getBattleSkillFormula(*row, *owned, slot))
            infos.description = texts->skill_desc_org;
    }
    return infos;
}

// The offer in all_ stays fixed while picked_ holds the choice in the order of the taps. The text
// panel describes the skill picked last, or the first remaining one after a skill was dropped.
class Skills : public BaseLayer {
public:
    using Entries = std::vector<FormationSkillEntry>;

    Skills(const FormationRecord& record, std::function<void(const Entries&)> confirmed)
        : all_(record.total_skill),
          mustFill_(std::ssize(all_) >= formation::skillsCarried && all_.size() > record.skill.size()),
          confirmed_(std::move(confirmed)) {
        loadUI("battle_select_army1");
        closeOn("btn_close");
        actOn("btn_select", [this] { confirm(); });
        // Has to exist before showFirst(), which writes into it.
        description_ = gameTools::createRichText(ui<Label>("Text_desc"), "");
        // Drops skills that can't be chosen any more: they have no cell, so the player couldn't deselect them.
        for (const FormationSkillEntry& entry : record.skill)
            if (std::ranges::count(all_, entry) && !isFull()) picked_.push_back(entry);

        for (int number = 0; const FormationSkillEntry& entry : all_) {
            const auto cell = std::make_shared<SelSkillItemView>(entry);
            cell->setName("skill_" + std::to_string(++number));
            cell->ui("chosen").setVisible(isPicked(entry));
            // The captured entry is an element of all_ and stays valid as long as the window does.
            actOn(*cell, [this, &entry, cell = cell.get()] {
                toggle(entry);
                cell->ui("chosen").setVisible(isPicked(entry));
            });
            addToRows(ui<ListView>("ListView_1"), cell, 4);
        }
        showFirst();
    }

private:
    bool isPicked(const FormationSkillEntry& entry) const { return std::ranges::count(picked_, entry) > 0; }
    bool isFull() const { return std::ssize(picked_) >= formation::skillsCarried; }

    void toggle(const FormationSkillEntry& entry) {
        // Removal is tried first, so that a picked skill can be dropped even when two are picked.
        // Only a skill that wasn't picked gets as far as the limit.
        if (std::erase(picked_, entry)) return showFirst();
        if (isFull()) return toast("notSelectTwoMoreSkill");
        picked_.push_back(entry);
        show(getSkillInfos(entry));
    }

    // With nothing picked, the empty infos clear the description, the owner and the uses.
    void showFirst() { show(picked_.empty() ? SkillInfos{} : getSkillInfos(picked_.front())); }
    void show(const SkillInfos& infos) {
        description_->setRichText(infos.description);
        ui("owner").get<Label>("value").setText(infos.owner);
        ui("uses").get<Label>("value").setText(infos.uses);
        setText("Text_count", g_tr("selSkillNum", {{"num", outOf(std::ssize(picked_), formation::skillsCarried)}}));
    }

    void confirm() {
        if (mustFill_ && !isFull()) return toast("sel2Skill");
        // Filters the whole offer instead of handing over picked_, so the order doesn't depend on
        // the taps: of A, B and C, picking C and then A gives A, C.
        Entries inOrder = all_;
        std::erase_if(inOrder, [this](const FormationSkillEntry& entry) { return !isPicked(entry); });
        confirmed_(inOrder);
        close();
    }

    // A copy, since the cells refer to its elements after the caller's record may be gone. It must
    // be declared before mustFill_, which is computed from it.
    const Entries all_;
    // Whether two skills are required. With five on offer and two saved they are. With two on
    // offer and two saved, or with a single one on offer, the player may confirm fewer.
    const bool mustFill_;
    Entries picked_;
    std::function<void(const Entries&)> confirmed_;
    gameTools::MarkupText* description_;
};

}  // namespace

// A general whom the player doesn't own is rated at level 1 and without equipment.
long long formation::countPower(int generalId) {
    const auto owned = g_GeneralMode->getGeneralById(generalId);
    if (!owned) return data::generalPower(generalId, 1, {});
    return data::generalPower(generalId, owned->lv,
                              {owned->weapon_id, owned->armor_id, owned->horse_id, owned->zuoji_id});
}

void formation::showSkillIcon(Image& icon, int skillId) {
    const data::Battle_skill* row = g_data->battle_skill.find(skillId);
    // Set in both directions, so an icon that was hidden for an empty slot comes back when it is
    // filled again.
    icon.setVisible(row != nullptr);
    if (row) icon.setPath(resManager::getResPath(row->skill_res));
}

void formation::showGeneral(Node& cell, int generalId) {
    const auto owned = g_GeneralMode->getGeneralById(generalId);
    auto* head = showIcon(cell.get("head"), {Consts::DropType::General, data::generalConfigId(generalId), 1},
                          {.count = false, .tip = false});
    // Only an owned general has a star level to show.
    if (owned) head->showGeneralServerStarLv(owned->star_lv);
    cell.get<Label>("name").setText(head->getName());

    const auto skills = battleSkillsOf(owned.get());
    for (int slot = 0; const int skill : skills)
        showSkillIcon(cell.get<Image>("known_" + std::to_string(++slot)), skill);
    // Follows the loop, because that decides which of the icons are visible.
    cell.get<Panel>("known").arrange();
    // Shown only if all three slots are 0; a single skill in any slot hides it.
    cell.get("no_skill").setVisible(skills == std::array<int, 3>{});
}

void SelGeneralView::open(std::vector<GeneralChoice> choices, std::function<void(const std::vector<int>&)> confirmed) {
    openWindow<Generals>(std::move(choices), std::move(confirmed));
}

void SelSkillView::open(const FormationRecord& record,
                        std::function<void(const std::vector<FormationSkillEntry>&)> confirmed) {
    openWindow<Skills>(record, std::move(confirmed));
}
