/*
 * Compares the treasure worn in one place of the lord with one picked from a grid of all that the
 * player owns, and puts it on or takes the worn one off. The constructor runs collect() first,
 * which fills treasures_ and sets picked_, and then draws both sides with showSide(). A tap on a
 * cell moves the mark and redraws only the side of the picked treasure. Both orders go through
 * send(), which closes the window once the server has carried them out.
 */
#include "game/lord/MasterEquipView.h"

#include <algorithm>
#include <cstdio>

#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/guide.h"
#include "doors/items.h"
#include "kit/BaseLayer.h"
#include "kit/airBox.h"
#include "kit/cellRows.h"
#include "kit/gameTools.h"
#include "kit/icons.h"
#include "kit/richText.h"

namespace {

constexpr int wearButton = 9999501;  // id of the tutorial's component
constexpr int columns = 4;
constexpr IconLook bare{.count = false, .tip = false};

// The colour shows how good a value is within the range of possible values.
Color gradeColour(const MasterEquipMode::Skill& skill) {
    // The grade is the share of the range in percent: 7 within 0 to 10 gives 70, the fourth
    // colour. A value below the minimum counts as 0. A range without width would divide by zero,
    // so there any value above the minimum gets 100 and the rest 0.
    const double span = skill.max - skill.min, above = std::max(skill.value - skill.min, 0.0);
    const double grade = span > 0 ? above / span * 100 : above > 0 ? 100 : 0;
    if (grade <= 20) return Consts::ColorType::Gray;
    if (grade <= 40) return Consts::ColorType::Green;
    if (grade <= 60) return Consts::ColorType::Blue;
    return grade <= 80 ? Color{0x8a, 0x4f, 0xb5} : Color{0xc9, 0x6a, 0x12};
}

// The line of a skill, with its value in colour.
std::string skillLine(const MasterEquipMode::Skill& skill) {
    const Color colour = gradeColour(skill);
    char value[64];
    // Builds markup for createRichText(): a fixed value of 7 with grade 70 becomes
    // "|<#138,79,181#>7.00|".
    std::snprintf(value, sizeof value, "|<#%d,%d,%d#>%.2f%s|", colour.r, colour.g, colour.b, skill.value,
                  skill.buff_type == data::BuffKind::rate ? "%%" : "");
    return g_tr(skill.str, {{"num", std::string(value)}}) + skill.range;
}

class MasterEquipWindow : public BaseLayer {
public:
    MasterEquipWindow(std::optional<PlayerEquipMaster> worn, int place, std::function<void()> changed)
        : worn_(std::move(worn)), place_(place), changed_(std::move(changed)) {
        loadUI("zhugong_bg_zbsb");
        closeOn("btn_close");
        actOn("btn_get", [] { itemPath::open(itemPath::MasterEquipment, 0); });
        actOn("btn_wear", [this] { wear(); });
        actOn("btn_off", [this] {
            if (worn_) send("player/equipMasterOff", {{"id", worn_->id}});
        });
        ui("btn_off").setVisible(worn_.has_value());
        // Registered before onEnter() runs the tutorial, so that a step can point at the button.
        g_guideManager->registComponent(wearButton, ui("btn_wear"));
        collect();
        showSide("current", worn_ ? &*worn_ : nullptr);
        showPicked();
    }

private:
    void onEnter() override { g_guideManager->execute(); }

    // Worn treasures come first. Both groups are sorted by quality.
    void collect() {
        // A copy, so that picked_ and the indices held by the cells stay valid when the model
        // changes.
        if (const auto owned = g_MasterEquipMode->GetData()) treasures_ = *owned;
        std::ranges::stable_sort(treasures_, std::greater(), [](const PlayerEquipMaster& treasure) {
            const data::Equip_master* row = g_data->equip_master.find(treasure.equip_master_id);
            const long long quality = row ? row->quality_id : 0;
            return quality * (treasure.status == 1 ? 10'000'000 : 1) + treasure.equip_master_id;
        });
        // The first treasure that isn't worn is picked at the start. This comes before the grid is
        // filled, because makeCell() compares with picked_ to set the mark. If all are worn or
        // none is owned, picked_ stays -1.
        const auto spare = std::ranges::find_if(treasures_, [](auto& treasure) { return treasure.status != 1; });
        if (spare != treasures_.end()) picked_ = static_cast<int>(spare - treasures_.begin());
        ui("empty").setVisible(treasures_.empty());
        fillGrid(ui<ListView>("list"), static_cast<int>(treasures_.size()), columns,
                 [this](int index) { return makeCell(index); });
    }

    NodePtr makeCell(int index) {
        const PlayerEquipMaster& treasure = treasures_[static_cast<std::size_t>(index)];
        const NodePtr cell = stage::loadLayout("zhugong_zbsb_cell");
        showIcon(cell->get("icon"), {Consts::DropType::MasterEquipment, treasure.equip_master_id}, bare);
        cell->get("worn").setVisible(treasure.status == 1);
        cell->get("chosen").setVisible(index == picked_);
        cells_[index] = cell.get();
        Bound::actOn(cell->get<Button>("cell"), [this, index] {
            // Nothing may be picked yet, and then there is no cell to unmark; cells_[picked_]
            // would insert a null pointer here.
            if (const auto before = cells_.find(picked_); before != cells_.end())
                before->second->get("chosen").setVisible(false);
            picked_ = index;
            cells_[index]->get("chosen").setVisible(true);
            showPicked();
        });
        return cell;
    }

    const PlayerEquipMaster* picked() const {
        return picked_ < 0 ? nullptr : &treasures_[static_cast<std::size_t>(picked_)];
    }

    void showPicked() {
        showSide("other", picked());
        ui<Button>("btn_wear").setEnabled(picked() && picked()->status != 1);
    }

    // Draws one half of the window; a null treasure leaves it empty, with the text for no
    // equipment as its name. The name and the icon depend on equip_master_id, the kind, while the
    // skills are looked up by id, the single owned piece.
    void showSide(const char* side, const PlayerEquipMaster* treasure) {
        Node& panel = ui(side);
        const data::Equip_master* row = treasure ? g_data->equip_master.find(treasure->equip_master_id) : nullptr;
        panel.get<Label>("name").setText(row ? g_tr(row->equip_name) : g_tr("MasterNoEquip"));
        panel.get("icon").removeChildren();
        if (treasure) showIcon(panel.get("icon"), {Consts::DropType::MasterEquipment, treasure->equip_master_id}, bare);
        auto& list = panel.get<ListView>("skills");
        // Cleared before the early return, so that no skills of the treasure shown before remain.
        list.clear();
        panel.get("nature").setVisible(treasure != nullptr);
        if (!treasure) return;
        for (const auto& skill : g_MasterEquipMode->GetEquipSkillListById(treasure->id)) {
            Node* line = list.append(stage::loadLayout("zhugong_zbsb_skill"));
            gameTools::createRichText(line->get<Label>("text"), skillLine(skill));
        }
    }

    void wear() {
        const PlayerEquipMaster* treasure = picked();
        if (!treasure) return;
        // The lord can't wear two treasures of one kind.
        const bool twice = std::ranges::any_of(treasures_, [&](const PlayerEquipMaster& other) {
            // The treasure in this very place doesn't count, since it is replaced. With kind 12
            // worn in place 2, another of kind 12 is refused for place 1 but accepted for place 2.
            return other.status == 1 && other.position != place_ && other.equip_master_id == treasure->equip_master_id;
        });
        if (twice) return toast("MasterNotCanEquip");
        // An empty place sends 0 as old_id. The callback holds the table row instead of
        // `treasure`, which points into treasures_ of this window, because it runs after close().
        send("player/equipMasterOn",
             {{"new_id", treasure->id}, {"position", place_}, {"old_id", worn_ ? worn_->id : 0}},
             [row = g_data->equip_master.find(treasure->equip_master_id)] {
                 if (row) toast("MasterWorn", {{"name", g_tr(row->equip_name)}});
                 g_guideManager->execute();
             });
    }

    void send(std::string_view method, Json fields, std::function<void()> then = {}) {
        post(
            method, std::move(fields),
            [this, then = std::move(then)](const Reply& reply) {
                // After a failure the window stays open with the same pick.
                if (!carriedOut(reply)) return;
                // Called before close(), as changed_ belongs to the window.
                changed_();
                close();
                if (then) then();
            },
            Busy::yes);
    }

    std::optional<PlayerEquipMaster> worn_;
    // picked_ is an index into treasures_, or -1 for none.
    int place_, picked_ = -1;
    std::function<void()> changed_;
    std::vector<PlayerEquipMaster> treasures_;
    std::map<int, Node*> cells_;
};

}  // namespace

void MasterEquipView::open(std::optional<PlayerEquipMaster> worn, int place, std::function<void()> changed) {
    openWindow<MasterEquipWindow>(std::move(worn), place, std::move(changed));
}
