/*
 * Shows what a piece of equipment gains by being advanced and what that costs. showEquipInfo is
 * the way in: it sets piece_, finds the target, chooses between the common view and the one for a
 * breakthrough, and has the other methods fill it. showMatInfo notes the silver needed and whether
 * the materials suffice, and refusal() relies on those notes, so its answer concerns the piece
 * shown last. The panel doesn't advance anything itself but runs the action given to the
 * constructor.
 */
#include "game/smithy/AdvancePanel.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "game/smithy/forgePages.h"
#include "kit/EquipmentIcon.h"
#include "kit/gameTools.h"
#include "kit/icons.h"
#include "kit/itemTips.h"
#include "kit/playOn.h"
#include "stage/theme.h"
#include "state/SmithyData.h"
#include "state/equipText.h"
#include "state/format.h"

namespace {

using data::Equipment;

// These must match the numbered nodes of the layout, such as star_1 to star_5, which are looked up
// by name.
constexpr int stars = 5, skillRows = 3, holders = 5;

struct Attribute {
    const char *name, *info;  // text keys; `name` is the name of the row, too
    // Pointing to the member lets one loop read the same attribute from the piece and from its
    // target.
    int Equipment::*value;
    bool bracketed;  // its gain has brackets in a breakthrough
};
constexpr Attribute attributes[] = {{"wu", "wuInfo", &Equipment::force, true},
                                    {"zhi", "zhiInfo", &Equipment::intelligence, true},
                                    {"zheng", "zhengInfo", &Equipment::political, false},
                                    {"tong", "tongInfo", &Equipment::governing, false},
                                    {"mei", "meiInfo", &Equipment::charm, false}};

std::string numbered(const char* name, int number) { return name + std::to_string(number); }

// Null covers a missing piece, a row beyond its skills and an id unknown to the table, so callers
// need a single test.
const data::Equip_skill* skillOf(const Equipment* piece, int index) {
    const bool has = piece && index < std::ssize(piece->equip_skill_id);
    return has ? g_data->equip_skill.find(piece->equip_skill_id[index]) : nullptr;
}

// "->2.5%"
std::string nextValue(const data::Equip_skill& now, const data::Equip_skill* next) {
    const data::Buff* buff = now.skill_buff_id.empty() ? nullptr : g_data->buff.find(now.skill_buff_id.front());
    if (!next || !buff) return {};
    // The number is that of the next skill, but it is written in the manner of the present skill's
    // buff.
    const std::string value = data::BuffValue{buff->buff_type, next->num}.shown();
    return value.empty() ? "" : "->" + value;
}

void showNext(Label& label, const std::string& text, bool grows) {
    label.setText(text);
    label.setColor(stage::theme::color(grows ? "jade" : "text-quiet"));
}

}  // namespace

AdvancePanel::AdvancePanel(std::function<void()> advance, std::function<void(itemPath::Kind, int)> lacking)
    : lacking_(std::move(lacking)) {
    LoadUI("Blacksmith_Advanced_panel");
    actOn("btn_advance", std::move(advance));
    ui<Image>("silver").setPath(gameTools::getCurrencyIcon(Consts::AllCurrencyType::Silver));
    // Both views have rows of the same names, so each row is looked up within its own panel.
    for (const char* panel : {"common", "breakthrough"})
        for (const Attribute& attribute : attributes)
            g_itemTips->tipStr(ui(panel).get(attribute.name), g_tr(attribute.name), g_tr(attribute.info));
    // Puts the panel into its empty state, with no piece and the button disabled.
    showEquipInfo(0);
}

void AdvancePanel::showEquipInfo(int equipId) {
    piece_ = g_data->equipment.find(equipId);
    const bool breaks = SmithyData::isEquipCanTupo(equipId), grows = piece_ && piece_->target_equip > 0;
    // A piece that can't grow is compared with itself, which gives gains of 0 and its present
    // stars. The target is null if there is no piece or the table lacks the target.
    const Equipment* target = grows ? g_data->equipment.find(piece_->target_equip) : piece_;
    ui("common").setVisible(!breaks);
    ui("breakthrough").setVisible(breaks);
    showAttributes(ui(breaks ? "breakthrough" : "common"), piece_, target, breaks);
    if (breaks) {
        forge::showPiece(ui("from"), equipId);
        forge::showPiece(ui("to"), target ? target->id : 0);
        setText("new_skill", target ? SmithyData::getRedEquipNewSkillDesc(target->id) : "");
    } else {
        showStars(piece_, target);
        // Here a piece that can't grow gets no target, since comparing it with itself would put a
        // pointless arrow behind each skill.
        showSkills(piece_, grows ? target : nullptr);
    }
    showMatInfo();
    auto& button = ui<Button>("btn_advance");
    button.setEnabled(grows && target && piece_->target_unlock > 0);
    button.setCaption(g_tr(breaks ? "officeTuPo" : "advance"));
}

void AdvancePanel::showAttributes(Node& panel, const Equipment* from, const Equipment* to, bool breaks) {
    for (const Attribute& attribute : attributes) {
        const int gain = from && to ? to->*attribute.value - from->*attribute.value : 0;
        // From 120 to 150 the common view shows "+30", and without a gain "+0". A breakthrough
        // leaves out rows without a gain and writes "(+30)" for the bracketed ones.
        std::string more = from && (!breaks || gain > 0) ? "+" + std::to_string(gain) : "";
        if (breaks && attribute.bracketed && gain > 0) more = "(" + more + ")";
        Node& row = panel.get(attribute.name);
        row.get<Label>("value").setText(from ? std::to_string(from->*attribute.value) : "");
        showNext(row.get<Label>("more"), more, gain > 0);
    }
}

void AdvancePanel::showStars(const Equipment* from, const Equipment* to) {
    for (int i = 1; i <= stars; ++i) {
        Node& star = ui(numbered("star_", i));
        // A target exists only if there is a piece, so from can be read once to is known. For a
        // target with 3 of 5 stars, stars 1 and 2 are filled, star 3 gets the effect, and 4 and 5
        // show just their base.
        const bool coming = to && from->target_equip > 0 && i == to->star_level;
        star.get("Image_1").setVisible(to && i <= to->max_star_level);
        star.get("Image_2").setVisible(to && i <= to->star_level && !coming);
        // The earlier effect goes first, otherwise showing several pieces in turn would pile them
        // up on one star.
        if (Node* former = star.child("coming")) former->remove();
        if (coming) playOn(star, "Effect_StarKuang").setName("coming");
    }
}

void AdvancePanel::showSkills(const Equipment* from, const Equipment* to) {
    std::string extra = from ? SmithyData::getRedEquipNewSkillDesc(from->id) : "";  // shown in the first free row
    for (int i = 0; i < skillRows; ++i) {
        std::string now, next;
        bool grows = false;
        // Skills fill the rows from the top. The first row without one takes the extra text, whose
        // next value is the target's skill level.
        if (const data::Equip_skill* skill = skillOf(from, i), *better = skillOf(to, i); skill) {
            now = equipSkillText(skill->id);
            next = nextValue(*skill, better);
            grows = better && better->num > skill->num;
        } else if (!extra.empty()) {
            // Emptying the text as it is taken keeps it from appearing in the rows below as well.
            now = std::exchange(extra, "");
            next = to ? "->" + std::to_string(to->skill_level) : "";
            grows = to && to->skill_level > from->skill_level;
        }
        Node& row = ui(numbered("skill_", i + 1));
        row.setVisible(!now.empty());
        row.get<Label>("now").setText(now);
        showNext(row.get<Label>("next"), next, grows);
    }
}

void AdvancePanel::showMatInfo() {
    // These are reset before the early return, so that refusal() doesn't judge by the needs of the
    // piece shown before.
    costSilver_ = 0;
    isMatEnough_ = true;
    ui("price").setVisible(false);
    int shown = 0;
    for (int i = 1; i <= holders; ++i) ui(numbered("material_", i)).removeChildren();
    if (!piece_ || piece_->target_unlock <= 0) return;
    for (const data::DropTriple& need : piece_->consume) {
        if (need.type == SmithyData::silver) {
            // The amount comes from advanceSilver and not from the number in the list of needs.
            costSilver_ = SmithyData::advanceSilver(*piece_);
            ui("price").setVisible(true);
            setText("cost", gameTools::groupedCount(costSilver_));
        } else if (shown < holders) {
            showMaterial(ui(numbered("material_", ++shown)), need);
        }
    }
}

void AdvancePanel::showMaterial(Node& holder, const data::DropTriple& need) {
    const long long owned = SmithyData::getOwnMaterialCount(need.type, need.id);
    const bool enough = owned >= need.num, isPiece = need.type == SmithyData::equipment;
    // A generic lambda, because the icon of a piece and that of an item may be of different types.
    const auto showCount = [&](auto* icon) {
        icon->setCount(gameTools::groupedCount(owned) + "/" + gameTools::groupedCount(need.num));
        icon->setCountColor(enough ? Color{130, 235, 120} : Color{255, 110, 90});
    };
    // An item that is lacking gets no tip, because a tap on it should lead to its sources instead.
    isPiece ? showCount(forge::showPiece(holder, need.id))
            : showCount(showIcon(holder, {Consts::DropType::Props, need.id, 1}, {.tip = enough}));
    if (enough) return;
    // One lacking material is enough, and the ones after it don't set this back.
    isMatEnough_ = false;
    const auto type = isPiece ? itemPath::Equipment : itemPath::Props;
    // The panel covers the whole holder to catch the tap. It goes with the icon when showMatInfo
    // empties the holders.
    actOn(*holder.make<Panel>(holder.size()), [this, type, id = need.id] { lacking_(type, id); });
}

// Gives the text key of the first obstacle, or null if there is none. Silver is counted again at
// the call, while the materials are judged as they were last shown.
const char* AdvancePanel::refusal(int generalId) const {
    constexpr int weapon = 1;
    if (!piece_) return "pls_select_equip1";
    if (SmithyData::getOwnMaterialCount(SmithyData::silver, 0) < costSilver_) return "no_enough_silver";
    if (!isMatEnough_) return "no_enough_material";
    // Only the breakthrough of a weapon demands a god. With generalId 0 there is no general to
    // test, so the demand is dropped.
    const bool godsOnly = SmithyData::isEquipCanTupo(piece_->id) && piece_->equip_type == weapon;
    return godsOnly && generalId && !SmithyData::isGod(generalId) ? "pls_make_gen_to_god" : nullptr;
}
