/*
 * Shows generals as cells and hands the chosen one to a callback. The base cell loads the layout
 * that its subclass names and fills in what both kinds share; the subclasses add attributes, and
 * one of them stars and equipment skills. A tap reaches the window through the function given to
 * the cell, and the window moves the mark and sets the button's caption. The window itself changes
 * no army: the callback must tell an entry from a removal.
 */
#include "game/army/SelectGeneralView.h"

#include <array>

#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/army.h"
#include "doors/frame.h"
#include "doors/guide.h"
#include "kit/icons.h"
#include "kit/itemTips.h"
#include "state/ArmyMode.h"
#include "state/equipText.h"
#include "state/format.h"
#include "state/war/battleGenerals.h"

namespace {

// These values index propertyKeys as well as own_ and worn_, so all of them must keep the same
// order.
enum Property { force, intelligence, governing, charm, political };
// Each key is also the name of a text, and with "Info" added that of its explanation: "wu" and
// "wuInfo".
constexpr const char* propertyKeys[] = {"wu", "zhi", "tong", "mei", "zheng"};

enum { firstCell = 1000202, chooseGeneralButton = 1000203 };

// On a battle map a general wears other equipment than at home.
GeneralMode::General asWorn(int generalId) {
    switch (changeMapScene::getCurrentMapStatus()) {
        case m_MapEnum::guildwar:
            return battleGenerals::getCrossGeneralById(generalId);
        case m_MapEnum::citybattle:
            return battleGenerals::getCityBattleGeneralById(generalId);
        default:
            return g_GeneralMode->getGeneralById(generalId);
    }
}

}  // namespace

GeneralCell::GeneralCell(std::string_view layout, const PlayerGeneral& general, Tapped clickBack, bool isCross)
    : general_(general),
      row_(GeneralMode::GetBasicInfo(general.general_id, 1)),
      own_(g_GeneralMode->getGeneralPropertyByGeneralId(general.general_id)) {
    // The equipment is read from the player's own record where there is one. The record passed in
    // serves only for a general whom the player does not have.
    const auto owned = g_GeneralMode->getGeneralById(general.general_id);
    worn_ = GeneralMode::getAllEquipmentProperty(owned ? *owned : general);

    LoadUI(layout);
    setSelect(false);
    portrait_ = showIcon(ui("Image_3"), {Consts::DropType::General, data::generalConfigId(general.general_id), 1},
                         {.fits = false, .count = false, .tip = false});

    // In a war the number comes from the table alone, and a general without a row shows 0.
    const int troops = isCross ? (row_ ? row_->max_soldier : 0) : g_ArmyMode->GetMaxArmyNum(general.general_id);
    ui<Label>("Text_ys2_0").setText(gameTools::groupedCount(troops));
    if (isCross) ui<Label>("capacity").setText(g_tr("ownArmyCarry"));
    if (row_) {
        static constexpr std::array arms = {"infantry", "cavalry", "archer", "vehicles"};
        ui<Label>("Text_1").setText(g_tr(row_->general_name));
        const int arm = data::favouredArm(row_->general_item_id);
        // Arms count from 1, so arm 3 reads arms[2], the archers. Any other number leaves the
        // label as the layout has it.
        if (arm >= 1 && arm <= static_cast<int>(arms.size())) ui<Label>("Text_ys2").setText(g_tr(arms[arm - 1]));
    }

    actOn(*this, [this, clickBack = std::move(clickBack)] {
        if (clickBack) clickBack(*this);
    });
}

// Also makes the panel visible, so a subclass can pick between panels. The property must be one of
// the Property values, as it is used directly as an index.
void GeneralCell::showAttribute(int property, std::string_view panelName) {
    const std::string key = propertyKeys[property];
    Node& panel = ui(panelName);
    panel.setVisible(true);
    // The casts cut off a fraction and do not round: 87.9 would show as 87.
    panel.get<Label>("value").setText(std::to_string(static_cast<long long>(own_[property])));
    panel.get<Label>("more").setText("+" + std::to_string(static_cast<long long>(worn_[property])));
    g_itemTips->tipStr(panel, g_tr(key), g_tr(key + "Info"));
}

SelGeneralItemView::SelGeneralItemView(const PlayerGeneral& general, Tapped clickBack, bool isCross)
    : GeneralCell("xuanzhewujiang_xin1", general, std::move(clickBack), isCross) {
    const bool god = row() && row()->general_quality == data::godQuality;
    ui<Label>("Text_1_0").setText(god ? g_tr("lv") + std::to_string(general.lv) : "");
    // Type 1 shows force. Every other type, and a general without a row, shows intelligence in the
    // other panel.
    if (row() && row()->general_type == 1)
        showAttribute(force, "Panel_yanse1");
    else
        showAttribute(intelligence, "Panel_yanse2");
    showAttribute(governing, "Panel_yanse4");

    const auto worn = asWorn(general.general_id);
    // Without a record for the current map, stars and skills stay as the layout has them.
    if (!worn) return;
    portrait().showGeneralServerStarLv(worn->star_lv);
    showSkill("Text_bz1", worn->weapon_id);
    showSkill("Text_bz1_0_0", worn->zuoji_id);
    showSkill("Text_bz1_0", worn->armor_id);
}

// A skill that helps the general's favoured arm is green.
void SelGeneralItemView::showSkill(std::string_view line, int equipId) {
    constexpr int everyArm = 6;
    auto& label = ui<Label>(line);
    if (equipId <= 0) return label.setText(g_tr("guild_war_get_nothing"));
    const data::Equipment* piece = g_data->equipment.find(equipId);
    // Only the first skill of a piece is shown. If the piece, its skill list or the skill's row is
    // missing, the line keeps the layout's text.
    const data::Equip_skill* skill =
        piece && !piece->equip_skill_id.empty() ? g_data->equip_skill.find(piece->equip_skill_id.front()) : nullptr;
    if (!skill) return;
    label.setText(equipSkillText(skill->id));
    const bool fits = skill->equip_arm_type == everyArm || (row() && skill->equip_arm_type == row()->soldier_type);
    label.setColor(fits ? Color{72, 252, 98} : Color{255, 255, 255});
}

SelectGeneralItemView::SelectGeneralItemView(const PlayerGeneral& general, Tapped clickBack, bool isCross)
    : GeneralCell("xuanzhewujiang01", general, std::move(clickBack), isCross) {
    int place = 0;
    // This is the order of the panels and not that of the enum: political takes the third panel
    // and charm the fifth.
    for (const Property property : {force, intelligence, political, governing, charm})
        showAttribute(property, "Panel_yanse" + std::to_string(++place));
}

SelectGeneralView::SelectGeneralView(std::vector<PlayerGeneral> generals, std::optional<PlayerGeneral> current,
                                     Picked callback, bool isCross)
    : Picker("xuanzewujiang", "Button_2"), current_(std::move(current)), callback_(std::move(callback)) {
    g_guideManager->registComponent(chooseGeneralButton, ui("Button_2"));
    ui("Text_22_0").setVisible(generals.empty());

    // Must be taken before the list is moved into makeCell, which leaves the parameter without its
    // generals.
    const int count = static_cast<int>(generals.size());
    const auto makeCell = [this, generals = std::move(generals), isCross](int index) {
        const PlayerGeneral& general = generals[index];
        auto cell = std::make_shared<SelGeneralItemView>(
            general,
            [this](GeneralCell& cell) {
                select(cell);
                g_guideManager->execute();
            },
            isCross);
        // Marks the general who has the place now. Once something is selected this is skipped, so
        // a cell built later cannot override the player's choice.
        if (!selected_ && current_ && current_->general_id == general.general_id) select(*cell);
        if (index == 0) {
            g_guideManager->registComponent(firstCell, *cell);
            later(0, [] { g_guideManager->execute(); });  // the cell has its place in the list only after this frame
        }
        return cell;
    };
    ui<ListView>("ListView_1").fill(count, makeCell);
}

void SelectGeneralView::select(GeneralCell& cell) {
    // The old mark goes before the new one is set, so tapping the same cell twice leaves it
    // marked.
    if (selected_) selected_->setSelect(false);
    selected_ = &cell;
    cell.setSelect(true);
    const bool leaves = current_ && current_->general_id == cell.getData().general_id;
    ui<Button>("Button_2").setCaption(g_tr(leaves ? "removeFight" : "enterFight"));
}

void SelectGeneralView::handBack() {
    // With nothing selected the callback is not called. The present general is handed back like
    // any other.
    if (selected_ && callback_) callback_(selected_->getData());
}

void chooseGeneral(std::vector<PlayerGeneral> generals, std::function<void(const PlayerGeneral&)> chosen) {
    // No present general is given, so the button never offers a removal here.
    openWindow<SelectGeneralView>(std::move(generals), std::nullopt, std::move(chosen));
}
