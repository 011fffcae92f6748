/*
 * Shows the player's generals in a list, with the portrait, equipment and two pages of details for
 * the chosen one. `generals_` is the data the window works on and `chosen_` an index into it, so
 * the two must change together; general() and row() derive the rest from them. showGeneralList
 * takes new data and rebuilds the list, while updateEquipUI keeps the cells if the same generals
 * stand in the same order with the same stars. Both lead to updateGeneralInfo, which draws the
 * equipment places and selects the tab whose page showTab fills. A change made in EquipInfo
 * returns here through updateEquipUI.
 */
#include "doors/generals.h"

#include <algorithm>

#include "core/Consts.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "core/resManager.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "doors/gods.h"
#include "game/generals/EquipInfo.h"
#include "game/gods/godEffects.h"
#include "kit/BaseLayer.h"
#include "kit/EquipmentIcon.h"
#include "kit/Tabs.h"
#include "kit/airBox.h"
#include "kit/generalText.h"
#include "kit/icons.h"
#include "kit/itemTips.h"
#include "kit/numerals.h"
#include "kit/richText.h"
#include "state/ArmyMode.h"
#include "state/EquipmentlMode.h"
#include "state/GeneralMode.h"
#include "state/GodGeneralMode.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerPubMode.h"
#include "state/SmithyData.h"
#include "state/equipText.h"

namespace {

// The values are the positions in the list of tabs that the constructor passes to `wire`.
enum OfficeTab { baseTab, godTab };
constexpr int qualityGround = 1005000, qualityFrame = 1005100;  // rows of Sprite; the quality is added

// A place for equipment. `nothingIdle` is the message when there is no piece to put on.
struct Slot {
    int type;  // of equipment
    // Points to the field of PlayerGeneral that holds the worn id, so one loop can serve the four
    // places: for type 3, `general.*slot.worn` reads horse_id.
    int PlayerGeneral::*worn;
    const char* nothingIdle;
};
// The weapon has no message, so its window opens even when no other weapon is idle.
constexpr Slot slots[] = {{1, &PlayerGeneral::weapon_id, nullptr},
                          {2, &PlayerGeneral::armor_id, "equpResTips"},
                          {3, &PlayerGeneral::horse_id, "equpResTips"},
                          {4, &PlayerGeneral::zuoji_id, "equpResTips2"}};
constexpr int mount = 4;

bool isGod(const data::General* row) { return row && row->general_quality == data::godQuality; }

// Darker than the frames of the same qualities, so that names can be read on parchment.
Color qualityColor(int quality) {
    constexpr Color colors[] = {
        Consts::ColorType::Normal, {0x35, 0x7d, 0x3c}, {0x2a, 0x68, 0xac}, {0x84, 0x46, 0xb4}, {0xc0, 0x62, 0x0c}};
    // Qualities outside 1 to 5 take the nearest colour: 0 gets the first, 6 the last.
    return colors[std::clamp(quality, 1, 5) - 1];
}

// Empty both for a general without an army and for an army without a position.
std::string armyText(const PlayerGeneral& general) {
    const int position = general.army_id ? g_ArmyMode->GetArmyPosition(general.army_id) : 0;
    return position ? corpsName(position) : "";
}

std::string stationText(const PlayerGeneral& general) {
    const auto buildings = g_PlayerBuildMode->GetData();
    if (general.build_id && buildings)
        for (const auto& [id, building] : *buildings)
            if (building.id == general.build_id)
                if (const data::Build* row = g_data->build.find(building.build_id)) return g_tr(row->build_name);
    return g_tr("none");
}

class OfficeCell : public BaseWidget {
public:
    explicit OfficeCell(const PlayerGeneral& general) {
        LoadUI("guanfu_wujiang");
        const data::General* row = GeneralMode::GetBasicInfo(general.general_id, 1);
        auto* icon = showIcon(ui("icon"), {Consts::DropType::General, data::generalConfigId(general.general_id), 1},
                              {.count = false, .tip = false});
        // The list shows stars for god generals only, though updateEquipUI compares them for each
        // general.
        if (isGod(row)) icon->showGeneralServerStarLv(general.star_lv);
        ui<Label>("name").setText(row ? g_tr(row->general_name) : "");
        setText("army", armyText(general));
        ui("stationed").setVisible(general.build_id != 0);
    }
    void setChosen(bool chosen) { ui("chosen").setVisible(chosen); }
};

class OfficeWindow : public BaseLayer {
public:
    explicit OfficeWindow(int wanted) {
        loadUI("guangfu1");
        closeOn("btn_close");
        tabs_.wire(*this, {"tab_base", "tab_god"}, [this](int tab) { showTab(tab); });
        actOn("btn_enhance", [this] {
            // Checked at the tap, because the choice may have changed since the button was wired.
            if (isGod(row())) GodGeneralEnhance::open(general()->general_id, bound([this] { updateEquipUI(); }));
        });
        for (int place = 1; place <= GodGeneralMode::battleSlots; ++place) {
            Node& line = ui("battle_" + std::to_string(place));
            // Place 1 opens at level 2, place 2 at level 3. showBattleSkill writes the same number
            // beside a locked place.
            actOn(line.get("lock"), [place] { toast("officialUnlockTips", {{"lv", place + 1}}); });
            actOn(line.get("vacant"), [] { toast("getSkillTips"); });
        }
        ui<ListView>("list").selected.on(life(), [this](int index) { choose(index); });
        // The handler refers to an element of `slots`, which as a constant of the namespace
        // outlives the window.
        for (const Slot& slot : slots)
            actOn("slot_" + std::to_string(slot.type), [this, &slot] { openEquipment(slot); });
        // Must exist before the list is shown, because updateCommonAttr writes the talent into it.
        talent_ = gameTools::createRichText(ui<Label>("talent"), "");
        listen(Consts::CustomEvent::UpdateGenAttr, [this](auto&) { updateEquipUI(); });
        // The general may wear a new piece, though the answer was lost.
        whenCaughtUp([this] { updateEquipUI(); });
        // Comes last, since it fills the pages and needs the tabs and handlers above. The list
        // works with original ids, so the wanted config id is converted first.
        showGeneralList(data::generalOriginalId(wanted));
    }

private:
    // Null when the data is missing or empty, even though `chosen_` is then 0. Callers have to
    // check.
    const PlayerGeneral* general() const {
        return generals_ && chosen_ < static_cast<int>(generals_->size())
                   ? &(*generals_)[static_cast<std::size_t>(chosen_)]
                   : nullptr;
    }
    const data::General* row() const {
        return general() ? GeneralMode::GetBasicInfo(general()->general_id, 1) : nullptr;
    }

    // ---- the list

    // The general's place in the list, or the place of the god general that they have become. 0 when neither is found.
    int placeOf(int generalId) const {
        const data::General* about = data::generalByOriginalId(generalId);
        if (!about || !generals_) return 0;
        // The general's own form is looked for first. The god form with the same root is tried
        // only if that isn't in the list.
        for (const data::General* form : {about, GeneralMode::getGodGeneralConfigByRootId(about->root_id)}) {
            if (!form) continue;
            const auto found = std::ranges::find(*generals_, form->general_original_id, &PlayerGeneral::general_id);
            if (found != generals_->end()) return static_cast<int>(found - generals_->begin());
        }
        return 0;
    }

    void showGeneralList(int generalId) {
        generals_ = g_GeneralMode->GetData();
        const int count = generals_ ? static_cast<int>(generals_->size()) : 0;
        setText("count", std::to_string(count) + "/" + std::to_string(g_PlayerPubMode->getMaxGeneralToRecruit().cap));
        // Must precede both updateGeneralInfo and the filling, which read the new choice.
        chosen_ = placeOf(generalId);
        updateGeneralInfo();
        auto& list = ui<ListView>("list");
        list.clear();
        list.fill(
            count,
            [this, listed = generals_](int index) {
                auto cell = std::make_shared<OfficeCell>((*listed)[static_cast<std::size_t>(index)]);
                // Read when the cell is made, so a choice during the filling is still marked
                // correctly.
                cell->setChosen(index == chosen_);
                return cell;
            },
            [this, &list] {
                // Runs after the filling, because the row must exist before the list can move to
                // it. The first three rows need no scrolling.
                if (chosen_ > 2) list.showRow(chosen_);
            });
    }

    void choose(int index) {
        if (index == chosen_) return;
        g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
        const auto mark = [this](int at, bool chosen) {
            // A row that isn't built yet gives null and is skipped. It gets its mark from
            // `chosen_` when it is made.
            if (auto* cell = dynamic_cast<OfficeCell*>(ui<ListView>("list").row(at))) cell->setChosen(chosen);
        };
        mark(chosen_, false);
        // Stores the new index before updateGeneralInfo reads it.
        mark(chosen_ = index, true);
        updateGeneralInfo();
    }

    // Redraws the general after a change of equipment or skills.
    void updateEquipUI() {
        // Compares id and shown stars in order. If they match, `chosen_` still means the same
        // general and only the details are redrawn, which spares the list. Otherwise the list is
        // rebuilt and the general is found again by id.
        const auto now = g_GeneralMode->GetData();
        const auto listed = [](const PlayerGeneral& one) {
            return std::pair(one.general_id, data::shownStars(one.star_lv));
        };
        if (!now || !generals_ || !std::ranges::equal(*now, *generals_, {}, listed, listed))
            return showGeneralList(general() ? general()->general_id : 0);
        generals_ = now;
        updateGeneralInfo();
    }

    // ---- the chosen general

    void updateGeneralInfo() {
        const data::General* about = row();
        ui("plate").setVisible(about);
        ui("tab_god").setVisible(isGod(about));
        // The god page stays open from one god general to the next. For another general, or none,
        // the window falls back to the base page.
        tabs_.select(isGod(about) && tabs_.current() == godTab ? godTab : baseTab);
        if (!about) return;
        // Quality 3 gives the sprite rows 1005003 and 1005103.
        setPicture("ground", qualityGround + about->general_quality);
        setPicture("portrait", about->general_big_icon);
        setPicture("frame", qualityFrame + about->general_quality);
        ui("plate_god").setVisible(isGod(about));
        setText("general_name", g_tr(about->general_name));
        for (const Slot& slot : slots) showSlot(slot);
    }

    // Needs a chosen general; updateGeneralInfo calls it only after its check for one.
    void showSlot(const Slot& slot) {
        Node& place = ui("slot_" + std::to_string(slot.type));
        place.setVisible(slot.type != mount || isGod(row()));
        Node& holder = place.get("holder");
        // Empties the holder before the glow is set and the icon added, so that nothing of the
        // previous general remains.
        holder.removeChildren();
        const int worn = general()->*slot.worn;
        place.get("kind").setVisible(worn == 0);
        // The glow marks an empty place for which an idle piece exists.
        godEffects::setGlow(holder, "Effect_ZhuChengZengYiKuang", worn == 0 && g_EquipmentlMode->hasIdle(slot.type));
        const data::Equipment* piece = g_data->equipment.find(worn);
        place.get<Label>("piece").setText(piece ? g_tr(piece->equip_name) : "");
        if (worn == 0) return;
        // The general wears an id that the table doesn't know. The place stays without an icon and
        // the message names the id.
        if (!piece) return g_airBox->show("无效装备id " + std::to_string(worn));
        auto* icon = holder.make<EquipmentIcon>(worn);
        icon->setScale(holder.width() / icon->getIconSize().width);
        icon->setPosition(holder.width() / 2, holder.height() / 2);
        icon->setNameVisible(false);
        // Marks a worn piece that SmithyData reports as ready to be advanced.
        icon->setAdvancedImgVisible(SmithyData::canEquipmentAdvanced(worn));
    }

    void openEquipment(const Slot& slot) {
        if (!general()) return;
        const int worn = general()->*slot.worn;
        // Refuses only when the place is empty, has a message and nothing fits. With a worn piece
        // the window opens, because the piece can be taken off there.
        if (worn == 0 && slot.nothingIdle && !g_EquipmentlMode->hasIdle(slot.type)) return toast(slot.nothingIdle);
        auto window = std::make_shared<EquipInfo>(general()->general_id, slot.type, worn);
        // EquipInfo runs this when it closes after a successful change.
        window->setUpdateFuncWhenExit(bound([this] { updateEquipUI(); }));
        g_sceneManager->addNodeForUI(window);
    }

    void showTab(int tab) {
        const bool god = tab == godTab;
        ui("page_base").setVisible(!god);
        ui("page_god").setVisible(god);
        // Without a general the pages are still switched, but there is nothing to fill them with.
        if (!row()) return;
        if (god)
            updateGodAttr(*general(), *row());
        else
            updateCommonAttr(*general(), *row());
    }

    void updateCommonAttr(const PlayerGeneral& general, const data::General& about) {
        setText("serves", general.army_id ? armyText(general) : g_tr("standby"));
        setText("station", stationText(general));
        generalText::showAttributes(*this, general.general_id);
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
        // Only pieces of at least god quality get the extra description as a further line.
        if (piece && piece->quality_id >= data::godQuality)
            if (std::string text = SmithyData::getRedEquipNewSkillDesc(worn); !text.empty())
                lines.push_back(std::move(text));
        // An empty place gets one line saying so. An id without a table row adds no line at all.
        if (worn == 0) lines.push_back(g_tr("none"));
        for (std::size_t i = 0; i < lines.size(); ++i) {
            auto* line = list.append(stage::loadLayout("guanfu_skill"));
            // Just the first line names the kind of equipment, so that the skills of one piece
            // read as a group.
            line->get<Label>("kind").setText(i == 0 ? g_tr("equipmentType" + std::to_string(slot.type)) : "");
            line->get<Label>("text").setText(lines[i]);
            line->get<Label>("text").setColor(qualityColor(piece ? piece->quality_id : 1));
        }
    }

    // ---- the page of a god general

    void updateGodAttr(const PlayerGeneral& general, const data::General& about) {
        // The text cuts the share off while the bar uses it in full: a share of 0.999 shows as
        // "99%", so 100 doesn't appear too early.
        const double share = 100 * data::generalLevelShare(general.exp);
        setText("god_level", "Lv." + std::to_string(general.lv));
        setText("percent", std::to_string(static_cast<int>(share)) + "%");
        ui<stage::LoadingBar>("exp").setPercent(share);
        generalText::showStars(*this, data::shownStars(general.star_lv));

        const data::Duel_skill* skill = g_data->duel_skill.find(about.general_duel_skill);
        ui("god_skill").setVisible(about.skill_icon > 0);
        // Skipped without an icon, as there is no picture to load. The surrounding node is hidden
        // in that case.
        if (about.skill_icon > 0) setPicture("skill_icon", about.skill_icon);
        ui<Image>("skill_frame").setPath(GodGeneralMode::getSkillBorderRes(GeneralMode::getGenSkillLv(general)));
        g_itemTips->tipGodGeneralData(ui("skill_icon"), about);
        setText("skill_name", skill ? g_tr(skill->skill_name) : "");
        setText("skill_level", "Lv." + std::to_string(GeneralMode::getGenSkillLv(general)));
        for (int place = 1; place <= GodGeneralMode::battleSlots; ++place) showBattleSkill(general, place);
    }

    void showBattleSkill(const PlayerGeneral& general, int place) {
        Node& line = ui("battle_" + std::to_string(place));
        // A place has three states: locked, open but vacant, and filled. The skill is looked up
        // only for an open place, and an id without a table row counts as vacant.
        const auto [open, id, level] = GodGeneralMode::slotOf(general, place);
        const data::Battle_skill* skill = open ? g_data->battle_skill.find(id) : nullptr;
        auto& icon = line.get<Image>("icon");
        icon.setPath(skill ? resManager::getResPath(skill->skill_res) : "");
        line.get("lock").setVisible(!open);
        line.get("vacant").setVisible(open && !skill);
        line.get<Label>("name").setText(skill  ? g_tr(skill->skill_name)
                                        : open ? g_tr("hasNoSkill")
                                               : g_tr("officialUnlock", {{"lv", place + 1}}));
        line.get<Label>("level").setText(
            skill ? "Lv." + std::to_string(GeneralMode::getGenBattleSkillLv(general, place)) : "");
        if (skill)
            g_itemTips->tipGeneralBattleSkill(icon, general, place);
        else
            g_itemTips->clearTip(icon);
    }

    GeneralMode::Ptr generals_;
    // An index into `generals_`, not an id. It must be found anew whenever the order or number of
    // the generals changes.
    int chosen_ = 0;
    Tabs tabs_;
    gameTools::MarkupText* talent_ = nullptr;
};

}  // namespace

void OfficeLayer::open(int generalConfigId) { openWindow<OfficeWindow>(generalConfigId); }
