/*
 * Draws the three skill pages of the shrine and sends their orders to the server. Each redraw and
 * each tap fetches the god's record again and gives up when there is none. The battle and wash
 * pages share the choice of a slot in slot_: wireSlots changes it and redraws, showSlots marks it,
 * and the orders name it. The buttons check their conditions again at the tap, because the glow
 * and colours from the last drawing are only hints.
 */
#include "game/gods/skillPages.h"

#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "game/gods/godEffects.h"
#include "kit/airBox.h"
#include "kit/cellRows.h"
#include "kit/itemTips.h"
#include "state/PlayerMode.h"
#include "state/format.h"

using namespace GodGeneralMode;

namespace {

constexpr int xuantieItem = 12100;

std::string levelText(int level) { return "Lv." + std::to_string(level); }

// Tells of extra levels that the server has added by luck.
void tellLuck(const Reply& reply, const char* text) {
    if (const auto levels = reply.data["addNum"].integer(); levels > 0) toast(text, {{"num", levels}});
}

// A list of all skills that a wash can give this god.
class GodGeneralBattleSkillShow : public BaseLayer {
public:
    explicit GodGeneralBattleSkillShow(const PlayerGeneral& general) {
        constexpr int columns = 7;
        loadUI("GodGenerals_Smithrecast_Synthesis1_popup_0");
        closeOn("btn_close", Taps::silent);
        for (const data::Battle_skill* skill : data::rerollSkills(general.general_id))
            addToRows(ui<ListView>("skills"), makeCell(*skill, general), columns);
    }

private:
    static NodePtr makeCell(const data::Battle_skill& skill, const PlayerGeneral& general) {
        constexpr int rareLevel = 5;
        NodePtr cell = stage::loadLayout("jitian_Panel_2");
        auto &name = cell->get<Label>("name"), &level = cell->get<Label>("level");
        name.setText(g_tr(skill.skill_name));
        level.setText("Lv." + std::to_string(skill.battle_skill_defalut_level));
        // Skills that start at level 5 or higher stand out by an orange name and a green level.
        // metColor serves here only for its green; no condition is being checked.
        if (skill.battle_skill_defalut_level >= rareLevel) {
            name.setColor({0xc0, 0x6c, 0x14});
            level.setColor(metColor(true));
        }
        auto& icon = cell->get<Image>("icon");
        icon.setPath(resManager::getResPath(skill.skill_res));
        g_itemTips->tipStr(icon, g_tr(skill.skill_name), describeFreshSkill(skill, general));
        return cell;
    }
};

}  // namespace

// The panels and both glows are set before the early return, so that a god at the top level also
// clears what the previous god left. Below the top, shownLevel 4 gives "Lv.4 → Lv.5". The price
// comes ready in the argument, since the level it is based on can differ from the one shown.
void SkillPage::showRaise(const Price& price, int shownLevel, bool allowed) {
    ui("next").setVisible(!price.top);
    ui("top").setVisible(price.top);
    godEffects::addTopLevelAnim(ui("top_glow"), price.top);
    godEffects::addCanStarEnhanceAnim(ui("btn_raise"), allowed && price.affordable());
    if (price.top) return;
    showPrice(price.item.id, price.have, price.item.num);
    setText("levels", levelText(shownLevel) + " → " + levelText(shownLevel + 1));
}

void SkillPage::wireSlots() {
    for (int slot = 1; slot <= battleSlots; ++slot)
        regBtnCallback("slot_" + std::to_string(slot), [this, slot] {
            // The record is read at the tap, so a slot that opened after the wiring can be chosen
            // without wiring it again. A tap on a locked slot changes nothing.
            const auto general = record();
            if (!general || !slotOf(*general, slot).open) return;
            slot_ = slot;
            updateInfo();
        });
}

void SkillPage::showSlots(const PlayerGeneral& general) {
    for (int slot = 1; slot <= battleSlots; ++slot) {
        const Slot held = slotOf(general, slot);
        // A card has three states: locked, open without a skill, and open with one. An id that the
        // table doesn't know yields null and is drawn as vacant.
        const data::Battle_skill* skill = held.open ? g_data->battle_skill.find(held.id) : nullptr;
        Node& card = ui("slot_" + std::to_string(slot));
        card.get("chosen").setVisible(held.open && slot == slot_);
        card.get("lock").setVisible(!held.open);
        card.get("vacant").setVisible(held.open && !skill);
        card.get<Image>("icon").setPath(skill ? resManager::getResPath(skill->skill_res) : "");
        // A locked slot tells the stars that it needs, one more than its number: slot 3 asks for
        // 4.
        card.get<Label>("name").setText(skill       ? g_tr(skill->skill_name)
                                        : held.open ? g_tr("hasNoSkill")
                                                    : g_tr("generalBattleSkillOpen", {{"star", slot + 1}}));
        card.get<Label>("level").setText(skill ? levelText(GeneralMode::getGenBattleSkillLv(general, slot)) : "");
    }
}

std::optional<BattleSkill> SkillPage::chosenSkill(const PlayerGeneral& general) const {
    // A locked slot ends here, before the formula is asked about it.
    if (!slotOf(general, slot_).open) return {};
    return getBattleSkillFormula(god(), general, slot_);
}

// ---- the god skill

GodSkillPage::GodSkillPage(const Shrine& shrine) : SkillPage(shrine, "GodGenerals_skill") {
    actOn("btn_raise", [this] { doGodSkillLevelUp(); });
}

void GodSkillPage::updateInfo() {
    const auto general = record();
    if (!general) return;
    const GodSkill skill = getLevelFormula(god(), general.get());
    setText("skill_name", skill.title);
    setText("skill_level", levelText(skill.level));
    setMarkup("march", skill.rdsc1);
    setMarkup("duel", skill.rddsc1);
    ui<Image>("skill_icon").setPath(god().skill_icon ? resManager::getResPath(god().skill_icon) : "");
    ui<Image>("skill_frame").setPath(getSkillBorderRes(general->skill_lv));

    // The skill must stay at or below the general's level. With skill_lv 9 and lv 10 a raise is
    // allowed and the text names level 10 in green; at skill_lv 10 it names 11 in red and the
    // button has no glow.
    const bool allowed = general->skill_lv < general->lv;
    showRaise(getNeedSkillUpItemCount(general->skill_lv), skill.level, allowed);
    setText("need", g_tr("godLvNeedToUpSkillLvStr", {{"lv", general->skill_lv + 1}}));
    ui<Label>("need").setColor(metColor(allowed));
}

void GodSkillPage::doGodSkillLevelUp() {
    const auto general = record();
    if (!general) return;
    // When both conditions fail, the player hears of the missing items first, since this check
    // comes before the one for the level.
    if (!getNeedSkillUpItemCount(general->skill_lv).affordable()) return toast("godGeneralUseItemError");
    if (general->lv <= general->skill_lv) return toast("generalSkillLvLimit");
    post(
        "Pub/upGodSkill", {{"generalId", generalId()}},
        [this](const Reply& reply) {
            if (reply) godEffects::addTextAnim(shrine_.portrait, "Effect_QiangHuaChengGongText");
        },
        Busy::yes);
}

// ---- battle skills

BattleSkillPage::BattleSkillPage(const Shrine& shrine, std::function<void()> toWash)
    : SkillPage(shrine, "GodGenerals_battle") {
    wireSlots();
    actOn("btn_raise", [this] { doBattleSkillLevelUp(); });
    actOn("btn_to_wash", std::move(toWash));
}

void BattleSkillPage::updateInfo() {
    const auto general = record();
    if (!general) return;
    showSlots(*general);
    const Slot held = slotOf(*general, slot_);
    const auto skill = chosenSkill(*general);
    // From here on, the page shows one of three cases. A locked slot gets the advice on unlocking
    // and no way to the wash page, an open slot without a skill gets that way, and only a learnt
    // skill goes on to its effect and price.
    ui("learnt").setVisible(skill.has_value());
    ui("unlearnt").setVisible(!skill);
    ui("btn_to_wash").setVisible(held.open);
    setText("advice", g_tr(held.open ? "generalBattleSkillAddTip" : "generalBattleSkillUnlockFirstPos"));
    if (!skill) return;
    setMarkup("effect", skill->skill_desc);
    // The price follows the level stored in the slot, while the text shows the level from the
    // formula. No further limit applies here, hence the fixed true.
    showRaise(getNeedBattleSkillUpItemCount(held.level), skill->level, true);
}

void BattleSkillPage::doBattleSkillLevelUp() {
    const auto general = record();
    // A god without a record gets the same message as a raise that isn't possible.
    if (!general || !isBattleSkillNeedTip(*general, slot_)) return toast("godGeneralUseItemError");
    post(
        "Pub/upBattleSkill", {{"generalId", generalId()}, {"id", slot_}},
        [this](const Reply& reply) {
            if (!reply) return;
            godEffects::addTextAnim(shrine_.portrait, "Effect_ShengJiChengGongText");
            tellLuck(reply, "battle_skill_update_extra");
        },
        Busy::yes);
}

// ---- washing

WashPage::WashPage(const Shrine& shrine) : SkillPage(shrine, "GodGenerals_wash") {
    wireSlots();
    actOn("btn_wash", [this] { onWash(); });
    actOn("btn_all_skills", [this] {
        if (const auto general = record()) openWindow<GodGeneralBattleSkillShow>(*general);
    });
}

// Chooses the first open slot without a skill, else the first slot.
void WashPage::onOtherGod() {
    slot_ = 1;
    const auto general = record();
    // The loop runs downwards so that the lowest match is written last. With slot 1 filled and
    // slots 2 and 3 open and empty, slot_ becomes 3 and then 2. Without a record the loop doesn't
    // run and slot 1 stays chosen.
    for (int slot = battleSlots; general && slot >= 1; --slot)
        if (const Slot held = slotOf(*general, slot); held.open && !held.id) slot_ = slot;
}

void WashPage::updateInfo() {
    const auto general = record();
    if (!general) return;
    showSlots(*general);
    const auto skill = chosenSkill(*general);
    const int refund = washRefund(*general, slot_);
    setMarkup("effect", skill ? skill->skill_desc : g_tr("godGenXiLianDes"));
    setText("refund", refund > 0 ? g_tr("godGenXiLianBackDes", {{"num", gameTools::groupedCount(refund)}}) : "");
    // Slot 1 alone decides whether washing is possible, and it is also the slot chosen when no
    // open one is empty.
    ui<Button>("btn_wash").setEnabled(slotOf(*general, 1).open);
    showCost();
}

void WashPage::showCost() {
    showPrice(xuantieItem, g_PlayerMode->getXuanTie(), washPrice());
    // Each redraw comes through here, so the old countdown must stop before a new one starts;
    // otherwise several would write the same label. The exchange leaves 0 behind, which means that
    // none is running when the wash is free.
    if (countdown_) stop(std::exchange(countdown_, 0));
    const auto next = nextFreeWash();
    ui("next_free").setVisible(next.has_value());
    if (next) {
        countdown_ = countDown(*next, [this](std::int64_t left) {
            setText("next_free", gameTools::convertSecondToString(left) + g_tr("nextFreeTime"));
        });
        return;
    }
    // This must follow showPrice, which has filled the count with held and needed numbers. A free
    // wash replaces them, in green even if the player holds too little.
    setText("count", g_tr("air_free"));
    ui<Label>("count").setColor(metColor(true));
}

void WashPage::onWash() {
    const auto general = record();
    if (!general) return;
    // A value from nextFreeWash means that the free wash is still to come, so only then does the
    // price matter.
    if (nextFreeWash() && g_PlayerMode->getXuanTie() < washPrice()) return toast("godGenItemNoEnought");
    if (!slotOf(*general, slot_).id) return wash(slot_);
    // An empty slot is washed at once, but a skill that would be lost needs a confirmation. The
    // slot is copied, so the wash hits the one that was asked about even if slot_ changes
    // meanwhile.
    g_msgBox->confirm(g_tr("godGenTrue"), bound([this, slot = slot_] { wash(slot); }));
}

void WashPage::wash(int slot) {
    post(
        "Pub/washBattleSkill", {{"generalId", generalId()}, {"id", slot}},
        [](const Reply& reply) {
            if (!reply) return;
            toast("godGenXiLianSc");
            tellLuck(reply, "battle_skill_wash_extra");
        },
        Busy::yes);
}
