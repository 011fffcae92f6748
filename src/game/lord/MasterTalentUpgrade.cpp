/*
 * Shows one kind of talent with its current and next effect, and orders the next level. The
 * constructor creates the rich text and then calls show(), which works out everything from the
 * models and runs again whenever the talents or the player change. A locked talent gets the list
 * of its conditions in place of the button and the costs. After a learnt level the callback tells
 * the opener, and the window stays open unless the tutorial closes it.
 */
#include "game/lord/MasterTalentUpgrade.h"

#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/guide.h"
#include "doors/lord.h"
#include "kit/airBox.h"
#include "kit/researchLight.h"
#include "state/MasterMode.h"
#include "state/PlayerMode.h"

namespace {

constexpr int learnButton = 9999992;  // id of the tutorial's component

std::string valueText(const data::Talent& row, int value) {
    constexpr int rate = 1;  // per ten thousand
    const auto kind = row.buff_num_type == rate ? data::BuffKind::rate : data::BuffKind::fixed;
    return data::BuffValue{kind, value}.shown();
}

}  // namespace

MasterTalentUpgrade::MasterTalentUpgrade(int kind, std::function<void()> learnt)
    : kind_(kind), learnt_(std::move(learnt)) {
    loadUI("skill_popup");
    closeOn("btn_close");
    actOn("btn_learn", [this] { learn(); });
    // Made once and before show(), which only replaces its text.
    text_ = gameTools::createRichText(ui<Label>("description"), "");
    show();
    g_MasterTalentMode->changed.on(life(), [this](auto&, auto&) { show(); });
    g_PlayerMode->changed.on(life(), [this](auto&, auto&) { show(); });
}

void MasterTalentUpgrade::onEnter() {
    g_guideManager->registComponent(learnButton, ui("btn_learn"));
    g_guideManager->execute();
}

void MasterTalentUpgrade::show() {
    const talents::Shown talent = talents::shownOf(kind_);
    if (!talent.row) return;
    const data::Talent& row = *talent.row;
    // At level 0 nothing is learnt, so the row itself describes the level to come and the current
    // value is shown as 0. From level 1 on, the next row is looked up; null means that the highest
    // level is reached.
    const data::Talent* next = talent.level ? data::nextTalent(row) : &row;
    const bool open = talent.state != talents::State::locked;
    ui<Image>("icon").setPath(resManager::getResPath(row.img));
    for (const char* label : {"title", "name"}) setText(label, g_tr(row.talent_name));
    setText("level", std::to_string(talent.level) + "/" + std::to_string(row.max_level));
    text_->setRichText(g_tr(row.talent_text, {{"max_num", valueText(row, talent.level ? row.max_buff_num : 0)},
                                              {"next_max_num", valueText(row, next ? next->max_buff_num : 0)}}));
    ui("btn_learn").setVisible(open && next);
    ui("costs").setVisible(open && next);
    ui("levels").setVisible(open && next);
    // An open talent with a next level has no note. Otherwise the note says either that the
    // highest level is reached or that conditions are missing.
    setText("note", open && next ? "" : g_tr(open ? "MasterTalentNextLvMaxStr" : "MasterTalentConditionStr"));
    setText("level_now", "Lv." + std::to_string(talent.level));
    if (next) setText("level_next", "Lv." + std::to_string(next->level_id));
    setText("cost", std::to_string(row.cost));
    if (const auto lord = g_PlayerMode->GetData()) setText("points", std::to_string(lord->talent_num_remain));
    // Emptied on each run, or the conditions would pile up with each change of the models and
    // remain after the talent is unlocked.
    ui<Panel>("conditions").removeChildren();
    if (!open) showConditions();
}

// Needs a row for kind_, which show() has checked before the call.
void MasterTalentUpgrade::showConditions() {
    auto& panel = ui<Panel>("conditions");
    // Each id names a row of the talent table, which stands for a talent at a certain level; hence
    // level_id is the level needed.
    for (const int id : talents::shownOf(kind_).row->condition_talent) {
        const data::Talent* before = g_data->talent.find(id);
        if (!before) continue;
        auto* cell = panel.add(stage::loadLayout("skill_tree_item"));
        cell->get<Image>("icon").setPath(resManager::getResPath(before->img));
        cell->get<Label>("name").setText(g_tr(before->talent_name));
        cell->get<Label>("level").setText(
            g_tr("MasterTalentNeeded", {{"level", before->level_id}, {"max", before->max_level}}));
    }
    panel.arrange();
}

void MasterTalentUpgrade::learn() {
    const talents::Shown talent = talents::shownOf(kind_);
    const auto lord = g_PlayerMode->GetData();
    if (!talent.row || !lord) return;
    if (lord->level < talent.row->master_level) return toast("LowLv", Ctp::error);
    // Having exactly the cost is enough: 2 points left pay for a cost of 2.
    if (lord->talent_num_remain < talent.row->cost) return toast("LowTP", Ctp::error);
    post(
        "Player/talentAdd", g_guideManager->withSteps({{"talentTypeId", kind_}}),
        [this](const Reply& reply) {
            if (!reply) return;
            const bool taught = g_guideManager->getLastShowStep();
            // A copy, because close() may destroy the window and learnt_ with it before the call
            // below.
            const auto learnt = learnt_;
            if (taught) {
                // In the tutorial this window closes first, since learnt() of the tree then closes
                // the tree too and runs the next step.
                close();
                return learnt();
            }
            learnt();
            researchLight::playLearnCompleteAnim(ui("light"), 1.3);
        },
        Busy::yes);
}
