#include "game/generals/OfficeLayer.h"

#include <algorithm>

#include "core/Consts.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "game/generals/EquipInfo.h"
#include "game/generals/generalText.h"
#include "game/gods/GodGeneralEnhance.h"
#include "kit/BaseLayer.h"
#include "kit/DropItemView.h"
#include "kit/EquipmentIcon.h"
#include "kit/airBox.h"
#include "kit/gameTools.h"
#include "kit/itemTips.h"
#include "kit/richText.h"
#include "state/ArmyMode.h"
#include "state/EquipmentlMode.h"
#include "state/GeneralMode.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerPubMode.h"
#include "state/SmithyData.h"
#include "state/equipText.h"

namespace {

constexpr int battleSkills = 3;

// What a general wears where, and what is said when there is nothing to put on.
struct Slot {
    int type;  // of equipment
    int PlayerGeneral::*worn;
    const char* nothingIdle;
};
constexpr Slot slots[] = {{1, &PlayerGeneral::weapon_id, nullptr},
                          {2, &PlayerGeneral::armor_id, "equpResTips"},
                          {3, &PlayerGeneral::horse_id, "equpResTips"},
                          {4, &PlayerGeneral::zuoji_id, "equpResTips2"}};
constexpr int mount = 4;

bool isGod(const data::General* row) { return row && row->general_quality == data::godQuality; }

std::string armyText(const PlayerGeneral& general) {
    const int position = general.army_id ? g_ArmyMode->GetArmyPosition(general.army_id) : 0;
    return position ? g_tr("battleSetCorp", {{"index", g_tr("num" + std::to_string(position))}}) : "";
}

std::string stationText(const PlayerGeneral& general) {
    const auto buildings = g_PlayerBuildMode->GetData();
    if (general.build_id && buildings)
        for (const auto& [id, building] : *buildings)
            if (building.id == general.build_id)
                if (const data::Build* row = g_data->build.find(building.build_id)) return g_tr(row->build_name);
    return g_tr("none");
}

class Cell : public BaseWidget {
public:
    explicit Cell(const PlayerGeneral& general) {
        LoadUI("guanfu_wujiang");
        const data::General* row = GeneralMode::GetBasicInfo(general.general_id, 1);
        Node& frame = ui("icon");
        auto* icon = frame.make<DropItemView>(Consts::DropType::General, data::generalConfigId(general.general_id), 1);
        icon->setCountEnabled(false);
        icon->setScale(frame.width() / icon->width());
        icon->setPosition(frame.width() / 2, frame.height() / 2);
        if (isGod(row)) icon->showGeneralServerStarLv(general.star_lv);
        ui<Label>("name").setText(row ? g_tr(row->general_name) : "");
        ui<Label>("army").setText(general.build_id ? g_tr("grarrisTitle") : armyText(general));
    }
    void setChosen(bool chosen) { ui("chosen").setVisible(chosen); }
};

class Window : public BaseLayer {
public:
    explicit Window(int wanted) {
        loadUI("guangfu1");
        closeOn("btn_close");
        actOn("tab_base", [this] { showTab(false); });
        actOn("tab_god", [this] { showTab(true); });
        actOn("btn_enhance", [this] {
            if (isGod(row())) GodGeneralEnhance::open(general()->general_id);
        });
        for (const Slot& slot : slots)
            actOn("slot_" + std::to_string(slot.type), [this, &slot] { openEquipment(slot); });
        talent_ = gameTools::createRichText(ui<Label>("talent"), "");
        listen(Consts::CustomEvent::UpdateGenAttr, [this](auto&) { updateEquipUI(); });
        showGeneralList(wanted);
    }

private:
    const PlayerGeneral* general() const {
        return generals_ && chosen_ < static_cast<int>(generals_->size())
                   ? &(*generals_)[static_cast<std::size_t>(chosen_)]
                   : nullptr;
    }
    const data::General* row() const {
        return general() ? GeneralMode::GetBasicInfo(general()->general_id, 1) : nullptr;
    }

    // ---- all of them

    void showGeneralList(int wanted) {
        generals_ = g_GeneralMode->GetData();
        const int count = generals_ ? static_cast<int>(generals_->size()) : 0;
        setText("count", std::to_string(count) + "/" + std::to_string(g_PlayerPubMode->getMaxGeneralToRecruit().cap));
        for (int i = 0; i < count; ++i)
            if (data::generalConfigId((*generals_)[static_cast<std::size_t>(i)].general_id) == wanted) {
                chosen_ = i;
                break;
            }
        updateGeneralInfo();
        auto& list = ui<ListView>("list");
        list.selected.on(life(), [this](int index) { choose(index); });
        list.fill(
            count,
            [this](int index) {
                auto cell = std::make_shared<Cell>((*generals_)[static_cast<std::size_t>(index)]);
                cell->setChosen(index == chosen_);
                return cell;
            },
            [this, &list] {
                if (chosen_ > 2) list.showRow(chosen_);
            });
    }

    void choose(int index) {
        if (index == chosen_) return;
        g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
        const auto mark = [this](int at, bool chosen) {
            if (auto* cell = dynamic_cast<Cell*>(ui<ListView>("list").row(at))) cell->setChosen(chosen);
        };
        mark(chosen_, false);
        mark(chosen_ = index, true);
        updateGeneralInfo();
    }

    // Something that he wears or knows has changed.
    void updateEquipUI() {
        generals_ = g_GeneralMode->GetData();
        updateGeneralInfo();
    }

    // ---- the chosen one

    void updateGeneralInfo() {
        const data::General* about = row();
        ui("detail").setVisible(about);
        if (!about) return;
        ui<Image>("portrait").setPath(resManager::getResPath(about->general_big_icon));
        setText("name", g_tr(about->general_name));
        for (const Slot& slot : slots) showSlot(slot);
        ui("tab_god").setVisible(isGod(about));
        showTab(godTab_ && isGod(about));
    }

    void showSlot(const Slot& slot) {
        Node& place = ui("slot_" + std::to_string(slot.type));
        place.setVisible(slot.type != mount || isGod(row()));
        Node& holder = place.get("holder");
        holder.removeChildren();
        const int worn = general()->*slot.worn;
        place.get("kind").setVisible(worn == 0);
        if (worn == 0 && g_EquipmentlMode->hasIdle(slot.type)) {
            const auto light = gameTools::LoadVelaAni("Effect_ShangChengTuBiaoBianKuangXunHuan");
            light->setPosition(holder.width() / 2, holder.height() / 2);
            holder.add(light);
            light->play("Animation1", stage::Armature::looped);
        }
        if (worn == 0) return;
        if (!g_data->equipment.find(worn)) return g_airBox->show("无效装备id " + std::to_string(worn));
        auto* icon = holder.make<EquipmentIcon>(worn);
        icon->setScale(holder.width() / icon->getIconSize().width);
        icon->setPosition(holder.width() / 2, holder.height() / 2);
        icon->setNameVisible(false);
    }

    void openEquipment(const Slot& slot) {
        if (!general()) return;
        const int worn = general()->*slot.worn;
        if (worn == 0 && slot.nothingIdle && !g_EquipmentlMode->hasIdle(slot.type))
            return g_airBox->show(g_tr(slot.nothingIdle));
        auto window = std::make_shared<EquipInfo>(general()->general_id, slot.type, worn);
        window->setUpdateFuncWhenExit(bound([this] { updateEquipUI(); }));
        g_sceneManager->addNodeForUI(window);
    }

    void showTab(bool god) {
        godTab_ = god;
        ui<Button>("tab_base").setEnabled(god);
        ui<Button>("tab_god").setEnabled(!god);
        ui("page_base").setVisible(!god);
        ui("page_god").setVisible(god);
        if (!general()) return;
        if (god)
            updateGodAttr(*general(), *row());
        else
            updateCommonAttr(*general(), *row());
    }

    void updateCommonAttr(const PlayerGeneral& general, const data::General& about) {
        constexpr const char* tips[] = {"wuInfo", "zhiInfo", "tongInfo", "meiInfo", "zhengInfo"};
        const std::string army = armyText(general);
        setText("army", army.empty() ? g_tr("standby") : army);
        setText("station", stationText(general));
        const GeneralProperty own = g_GeneralMode->getGeneralPropertyByGeneralId(general.general_id);
        const GeneralProperty all = g_GeneralMode->getAllGeneralPropertyByGeneralId(general.general_id);
        for (std::size_t i = 0; i < own.size(); ++i) {
            Node& line = ui("attr_" + std::to_string(i + 1));
            line.get<Label>("value").setText(std::to_string(std::llround(std::floor(own[i]))));
            line.get<Label>("more").setText("+" + std::to_string(std::llround(std::floor(all[i] - own[i]))));
            g_itemTips->tipStr(line, g_tr("attr" + std::to_string(i + 1)), g_tr(tips[i]));
        }
        auto& list = ui<ListView>("skills");
        list.clear();
        for (const Slot& slot : slots)
            if (slot.type != mount || isGod(&about)) addSkills(list, slot, general.*slot.worn);
        talent_->setRichText(generalText::talent(about, general.star_lv));
        setText("talent_note", isGod(&about) ? g_tr("officialSkillupTips") : "");
    }

    static void addSkills(ListView& list, const Slot& slot, int worn) {
        const data::Equipment* piece = g_data->equipment.find(worn);
        std::vector<std::string> lines;
        if (piece)
            for (const int skill : piece->equip_skill_id)
                if (std::string text = equipSkillText(skill); !text.empty()) lines.push_back(std::move(text));
        if (piece && piece->quality_id >= data::godQuality)
            if (std::string text = SmithyData::getRedEquipNewSkillDesc(worn); !text.empty())
                lines.push_back(std::move(text));
        if (worn == 0) lines.push_back(g_tr("none"));
        for (std::size_t i = 0; i < lines.size(); ++i) {
            auto* line = list.append(stage::loadLayout("guanfu_skill"));
            line->get<Label>("kind").setText(i == 0 ? g_tr("equipmentType" + std::to_string(slot.type)) : "");
            line->get<Label>("text").setText(lines[i]);
        }
    }

    // ---- of a god

    void updateGodAttr(const PlayerGeneral& general, const data::General& about) {
        const double share = 100 * data::generalLevelShare(general.exp);
        setText("level", "Lv" + std::to_string(general.lv));
        setText("percent", std::to_string(static_cast<int>(share)) + "%");
        ui<stage::LoadingBar>("exp").setPercent(share);
        const int stars = data::shownStars(general.star_lv);
        for (int i = 1; i <= 4; ++i) ui("star_" + std::to_string(i)).get("Image_2").setVisible(i <= stars);

        const data::Duel_skill* skill = g_data->duel_skill.find(about.general_duel_skill);
        auto& icon = ui<Image>("skill_icon");
        icon.setPath(about.skill_icon > 0 ? resManager::getResPath(about.skill_icon) : "");
        g_itemTips->tipGodGeneralData(icon, about);
        setText("skill_name", skill ? g_tr(skill->skill_name) : "");
        setText("skill_level", "Lv" + std::to_string(GeneralMode::getGenSkillLv(general)));
        for (int place = 1; place <= battleSkills; ++place) showBattleSkill(general, place);
    }

    void showBattleSkill(const PlayerGeneral& general, int place) {
        constexpr int PlayerGeneral::*known[] = {&PlayerGeneral::cross_skill_id_1, &PlayerGeneral::cross_skill_id_2,
                                                 &PlayerGeneral::cross_skill_id_3};
        Node& line = ui("battle_" + std::to_string(place));
        const bool open = data::battleSkillOpen(place, general.star_lv);
        const data::Battle_skill* skill = open ? g_data->battle_skill.find(general.*known[place - 1]) : nullptr;
        auto& icon = line.get<Image>("icon");
        icon.setPath(skill ? resManager::getResPath(skill->skill_res) : "");
        line.get("lock").setVisible(!open);
        line.get<Label>("name").setText(skill  ? g_tr(skill->skill_name)
                                        : open ? g_tr("hasNoSkill")
                                               : g_tr("officialUnlock", {{"lv", place + 1}}));
        line.get<Label>("level").setText(skill ? "Lv" + std::to_string(GeneralMode::getGenBattleSkillLv(general, place))
                                               : "");
        if (skill)
            g_itemTips->tipGeneralBattleSkill(icon, general, place);
        else
            g_itemTips->clearTip(icon);
    }

    GeneralMode::Ptr generals_;
    int chosen_ = 0;
    bool godTab_ = false;
    gameTools::MarkupText* talent_ = nullptr;
};

}  // namespace

void OfficeLayer::open(int generalConfigId) { openWindow<Window>(generalConfigId); }
