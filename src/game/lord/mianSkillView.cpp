/*
 * Shows the lord's skills as a grid with a panel for the chosen one, and sends the use of a skill
 * to the server. The window keeps only its cells and the chosen id. The state of a skill is worked
 * out afresh from its table row, the player's record and the server's clock each time it is drawn.
 * The records are requested first, then initUI() builds the cells and a timer updates the
 * countdowns each second. use() takes skills listed in `specials` through their own check before
 * talentUse() sends the request and redraws both sides.
 */
#include "doors/lord.h"

#include <algorithm>

#include "core/clock.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "game/lord/taxEffect.h"
#include "kit/BaseLayer.h"
#include "kit/airBox.h"
#include "kit/gameTools.h"
#include "kit/richText.h"
#include "state/ArmyMode.h"
#include "state/MasterMode.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {

constexpr Color runs{50, 250, 50}, cools{250, 50, 50};

// The present state of one skill.
struct Skill {
    int id{};
    const data::Talent* talent{};
    bool learnt = false;
    long long next{}, effect{};  // seconds until it can be used again, and until its effect ends

    // 600 seconds of effect against a wait of 300 is such a case. It can also hold after both have
    // passed, as with -5 against -20, so showState() tests `effect` against 0 as well.
    bool lasts() const { return learnt && effect > next; }  // the effect runs longer than the wait for the next use
};

Skill skillOf(const data::Master_skill& row) {
    Skill skill{row.id, g_data->talent.find(row.talent_id)};
    const auto& records = g_MasterSkillMode->held();
    // Without records, or without one for this skill, it counts as not learnt and both times stay
    // 0.
    if (!records) return skill;
    const auto record = std::ranges::find(*records, row.id, &PlayerMasterSkill::talent_id);
    if (record == records->end()) return skill;
    skill.learnt = record->enable == 1;
    // A moment in the past gives a negative number, so the code that reads these times compares
    // them with 0.
    skill.next = record->next_time - g_clock->getCurServerTime();
    skill.effect = record->effect_time - g_clock->getCurServerTime();
    return skill;
}

// Learnt skills come first. Both groups are sorted by id, highest first.
std::vector<Skill> allSkills() {
    std::vector<Skill> skills;
    // Rows without a talent are left out here. The cells take their ids from this list, which is
    // why they can use `talent` without a check for null.
    for (const data::Master_skill& row : g_data->master_skill)
        if (g_data->talent.find(row.talent_id)) skills.push_back(skillOf(row));
    // The pairs are compared in descending order, and true counts as more than false: learnt 5,
    // learnt 3, then unlearnt 9.
    std::ranges::sort(skills, std::greater(), [](const Skill& skill) { return std::pair(skill.learnt, skill.id); });
    return skills;
}

// ---- what some skills need before they are used, and what they show afterwards

void collectTax(const Value& answer) {
    // The answer carries the tax under the id of the skill that collects it. Without that entry no
    // effect is shown.
    const Value tax = answer["203301"];
    if (!tax) return;
    taxEffect::show({tax["food"].number(), tax["gold"].number(), tax["iron"].number(), tax["stone"].number(),
                     tax["wood"].number()});
}

// Each function checks whether the skill may be used. It shows the place of the effect and then calls `use`.
void toCity(std::function<void()> use) { changeMapScene::changeToHome(false, std::move(use)); }

void toArmies(std::function<void()> use) {
    // If the request fails, `use` isn't called and the skill stays unused. The list is
    // dereferenced below only after a success.
    if (!g_ArmyMode->RequestData()) return;
    const auto isOut = [](const auto& army) { return army.second.status == 1; };
    if (std::ranges::none_of(*g_ArmyMode->held(), isOut)) return toast("noOutArmy", Ctp::warning);
    const auto me = g_PlayerMode->held();
    if (me) changeMapScene::gotoWorld_BigTileIndex(me->x, me->y, std::move(use));
}

void ifTired(std::function<void()> use) {
    // Stamina that is already at its limit, or above it, would gain nothing, so the skill isn't
    // spent.
    if (g_PlayerMode->getMove().points >= g_PlayerMode->getLimitMove()) return toast("noNeedAddMove", Ctp::warning);
    use();
}

// `before` must be set, because use() calls it without a check. `after` may be null, which
// talentUse() tests for.
struct Special {
    int id;
    void (*before)(std::function<void()> use);
    void (*after)(const Value& answer);
    bool closes;  // closes the window after the skill was used
};
constexpr Special specials[] = {
    {203301, toCity, collectTax, true},
    {305501, toArmies, nullptr, true},
    {306301, ifTired, nullptr, false},
};

const Special* specialOf(int id) {
    const auto special = std::ranges::find(specials, id, &Special::id);
    // Points into the constant table, so a callback can keep it for as long as it likes.
    return special == std::end(specials) ? nullptr : special;
}

// ---- the window

class SkillCell : public BaseWidget {
public:
    SkillCell() { LoadUI("skill_item"); }

    void show(const Skill& skill) {
        id_ = skill.id;
        ui<Image>("pic").setPath(resManager::getResPath(skill.talent->img));
        ui<Image>("pic").setGrey(!skill.learnt);
        ui<Label>("name").setText(g_tr(skill.talent->talent_name));
        countDown(skill);
    }
    void countDown(const Skill& now) {
        swirl(now.learnt && now.effect > 0);
        ui<Label>("level").setText(!now.learnt    ? g_tr("SkillLess")
                                   : now.next > 0 ? gameTools::convertSecondToString(now.next)
                                                  : g_tr("bagUse"));
    }
    int id() const { return id_; }

private:
    void swirl(bool shown) {
        // Called with each tick of the timer, so it acts only on a change. Otherwise the animation
        // would be added anew every second.
        if (shown == (swirl_ != nullptr)) return;
        // The member is cleared as the node is removed, so no pointer to a removed node is left
        // behind.
        if (!shown) return std::exchange(swirl_, nullptr)->remove();
        Image& icon = ui<Image>("pic");
        const auto light = gameTools::LoadVelaAni("Effect_ZhuDongJiNengXuanWo");
        // Finds the middle of the icon whatever its anchor is. With an anchor of 0 and a width of
        // 100 it moves 50 to the right, and with an anchor of 0.5 it doesn't move.
        light->setPosition(icon.position() +
                           Vec2{(0.5 - icon.anchor().x) * icon.width(), (0.5 - icon.anchor().y) * icon.height()});
        light->play("Animation1", stage::Armature::looped);
        swirl_ = icon.parent()->add(light);
        icon.setZ(1);  // keeps the icon above the light
    }

    int id_ = 0;
    Node* swirl_ = nullptr;
};

class SkillView : public BaseLayer {
public:
    SkillView() {
        // The layout is loaded only after the reply, because the cells are drawn from the records.
        // A failed request closes the window.
        g_MasterSkillMode->request(bound([this](const Reply& reply) { reply ? initUI() : close(); }), Busy::yes);
    }

private:
    void initUI() {
        loadUI("skill_ActiveSkills");
        closeOn("mask");
        details_ = &ui("Panel_dingwei");
        text_ = gameTools::createRichText(details_->get<Label>("Text_3"), "");
        actOn("Button_1", [this] { use(); });
        makeCells(allSkills().size());
        skillLeftUpdate();
        // Without a cell there is no valid chosen id, and the timer would look up a row that
        // doesn't exist.
        if (cells_.empty()) return;
        skillRightUpdate(cells_.front()->id());
        every(1, [this] { countDown(); });
    }

    void makeCells(std::size_t count) {
        constexpr std::size_t inRow = 3;
        auto& list = ui<ListView>("ListView_2");
        // Three cells share a row, each centred in its column. With a width of 300 and cells of 80
        // they start at 10, 110 and 210, and seven skills take three rows.
        const double column = list.width() / inRow;
        Node* row = nullptr;
        for (std::size_t i = 0; i < count; ++i) {
            const auto cell = std::make_shared<SkillCell>();
            if (i % inRow == 0) row = list.append(std::make_shared<Panel>(Size{list.width(), cell->height()}));
            cell->setPosition(static_cast<double>(i % inRow) * column + (column - cell->width()) / 2, 0);
            // The id is read at the moment of the tap, because skillLeftUpdate() can give the cell
            // another skill.
            regBtnCallback(&cell->get("item"), [this, cell = cell.get()](Node&) { skillRightUpdate(cell->id()); });
            cells_.push_back(row->add(cell));
        }
    }

    // Sorts afresh and hands the skills out to the existing cells, so a newly learnt skill can
    // move to another cell. The mark of the chosen cell isn't moved here, so skillRightUpdate()
    // has to follow.
    void skillLeftUpdate() {
        const auto skills = allSkills();
        for (std::size_t i = 0; i < cells_.size() && i < skills.size(); ++i) cells_[i]->show(skills[i]);
    }

    // `chosen_` must be the id of a table row, as the lookup isn't checked. The ids of the cells
    // fulfil this.
    Skill chosen() const { return skillOf(*g_data->master_skill.find(chosen_)); }

    void countDown() {
        // Keeps each skill in its cell, so the grid doesn't rearrange itself under the player's
        // finger.
        for (SkillCell* cell : cells_) cell->countDown(skillOf(*g_data->master_skill.find(cell->id())));
        showState(chosen());
    }

    void skillRightUpdate(int id) {
        chosen_ = id;
        for (SkillCell* cell : cells_) cell->get("chosen").setVisible(cell->id() == id);
        const Skill skill = chosen();
        details_->get<Label>("Text_1").setText(g_tr(skill.talent->talent_name));
        Node& item = details_->get("skill_item");
        item.get<Image>("pic").setPath(resManager::getResPath(skill.talent->img));
        item.get("name").setVisible(false);
        item.get("level").setVisible(false);
        text_->setRichText(g_tr(skill.talent->talent_text));
        showState(skill);
    }

    // Shows the button or the countdown that fits the skill's state.
    void showState(const Skill& skill) {
        auto& time = details_->get<Label>("Text_9");
        const auto say = [&](const std::string& text, std::optional<Color> color = {}) {
            time.setText(text);
            // Without a colour the default is set, so the text doesn't keep the colour of the
            // state shown before.
            time.setColor(color.value_or(Color{}));
        };
        if (!skill.learnt)
            say(g_tr("noGetSkill"));
        else if (skill.lasts())
            say(g_tr("SkillIng"), runs);
        else if (skill.effect > 0)
            say(g_tr("CDduration") + gameTools::convertSecondToString(skill.effect), runs);
        else
            say(g_tr("CDtime") + gameTools::convertSecondToString(skill.next), cools);
        // A learnt skill that is ready has nothing to count, so the text just written is hidden
        // again.
        const bool timed = !skill.learnt || skill.next > 0 || (skill.lasts() && skill.effect > 0);
        time.setVisible(timed);
        details_->get("Image_9").setVisible(timed);
        // The button disappears only while a lasting effect runs. During a plain wait it stays,
        // and use() answers a tap with a message.
        details_->get("Button_1").setVisible(!skill.lasts() || skill.effect <= 0);
        details_->get<Label>("Text_10").setText(g_tr(skill.learnt ? "bagUse" : "gotoStudySkill"));
    }

    void use() {
        const Skill skill = chosen();
        if (!skill.learnt) {
            // A skill that isn't learnt leads to the talent trees with this one in view, and this
            // window gives way to them.
            MasterTalentView::createLayer(skill.id);
            return close();
        }
        if (skill.next > 0) return toast("CDing", Ctp::error);
        const Special* special = specialOf(skill.id);
        if (!special) return talentUse(skill.id);
        // The special step may refuse, or change the scene first, so the request is handed over as
        // a callback and not sent here.
        special->before(bound([this, special] {
            talentUse(special->id);
            if (special->closes) close();
        }));
    }

    void talentUse(int id) {
        const Reply reply = g_vhHttp->ask("Player/talentUse", {{"talentId", id}});
        // A failed request leaves the cells and the panel as they were, and no effect is shown.
        if (!reply) return;
        skillLeftUpdate();
        // Runs after the left side, because the cells may have received other skills and the mark
        // has to go to the one that now holds this id.
        skillRightUpdate(id);
        if (const Special* special = specialOf(id); special && special->after) special->after(reply.data);
    }

    std::vector<SkillCell*> cells_;
    Node* details_ = nullptr;
    gameTools::MarkupText* text_ = nullptr;
    int chosen_ = 0;
};

}  // namespace

void mianSkillView::createLayer() { openWindow<SkillView>(); }
