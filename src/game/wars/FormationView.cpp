/*
 * Lets the player set two armies and the skills they carry for a guild or a city war. The server
 * holds the formation: opening the window asks for it, and a change is sent off and shown once the
 * answer comes back through take(). The pickers open only after a first record has arrived and
 * while the sign-up of the chosen war runs.
 */
#include "game/wars/FormationView.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "data/generals.h"
#include "game/activity/ActivityMode.h"
#include "game/wars/formationChoices.h"
#include "kit/BaseLayer.h"
#include "kit/airBox.h"
#include "state/ActivityData.h"
#include "state/CityBattleMode.h"
#include "state/GeneralMode.h"

namespace {

using data::War;

constexpr int armies = 2;

// The generals in neither army, best first.
std::vector<int> generalsOutside(const FormationRecord& record) {
    // Tuples compare by quality, then power, then id, and greater() puts the largest first: (5,
    // 900, 12) comes before (5, 800, 30), and that before (4, 2000, 7).
    std::vector<std::tuple<int, long long, int>> ranked;
    if (const auto owned = g_GeneralMode->GetData())
        for (const PlayerGeneral& general : *owned) {
            const int id = general.general_id;
            const data::General* row = GeneralMode::GetBasicInfo(id, 1);
            const auto holdsGeneral = [id](const std::vector<int>& army) { return std::ranges::count(army, id) > 0; };
            // Both armies are searched, so a general serving in one isn't offered to the other.
            if (row && std::ranges::none_of(record.army, holdsGeneral))
                ranked.emplace_back(row->general_quality, formation::countPower(id), id);
        }
    std::ranges::sort(ranked, std::greater());
    std::vector<int> generals;
    for (const auto& entry : ranked) generals.push_back(std::get<2>(entry));
    return generals;
}

class FormationItemView : public BaseWidget {
public:
    explicit FormationItemView(int number) {
        LoadUI("battle_select_item_xin1_list1");
        setName("army_" + std::to_string(number));
        setText("Text_army", g_tr("corps_" + std::to_string(number)));
    }

    void show(const std::vector<int>& generals) {
        for (int i = 0; i < formation::generalsOfAnArmy; ++i) {
            Node& slot = ui("slot_" + std::to_string(i + 1));
            const bool filled = i < std::ssize(generals);
            slot.get("filled").setVisible(filled);
            slot.get("empty").setVisible(!filled);
            if (filled) formation::showGeneral(slot, generals[i]);
        }
    }
};

class Formation : public BaseLayer {
public:
    explicit Formation(War war) : war_(war) {
        loadUI("battle_select_army_xin1");
        closeOn("btn_close");
        setText("title", g_tr(war == War::guild ? "battleSetTitleInfo" : "cityBattleSetTitleInfo"));
        actOn("btn_skills", [this] { chooseSkills(); });
        ActivityMode::reqArmyInfoByType(battleType(), taking());
        // A change may have been made, though the answer was lost.
        whenCaughtUp([this] { ActivityMode::reqArmyInfoByType(battleType(), taking()); });
    }

private:
    int battleType() const { return war_ == War::guild ? 0 : 1; }
    // The same handler serves the first request, changes of generals and changes of skills, so
    // their answers must all carry the formation.
    ActivityMode::Done taking() {
        return bound([this](const Value& reply) { take(reply); });
    }

    void take(const Value& reply) {
        const Value record = reply[war_ == War::guild ? "cross_army_info" : "general_id_list"];
        // This also applies after a change: an answer without the formation closes the window.
        if (!record.isBlock()) return close();
        record_ = record.as<FormationRecord>();
        // The rows and the picker index both armies, so a shorter answer is filled up with empty
        // ones.
        record_->army.resize(armies);
        // Entries with skill 0 carry nothing; without them showSkills() can test the list for
        // emptiness.
        std::erase_if(record_->skill, [](const FormationSkillEntry& entry) { return entry.skillId == 0; });
        for (int army = 0; army < armies; ++army) {
            // Rows and their handlers are made for the first answer and reused, so later answers
            // don't add more.
            if (!rows_[army]) {
                rows_[army] = ui<ListView>("ListView_1").append(std::make_shared<FormationItemView>(army + 1));
                actOn(*rows_[army], [this, army] { chooseGenerals(army); });
            }
            rows_[army]->show(record_->army[army]);
        }
        showSkills();
    }

    void showSkills() {
        const auto& skills = record_->skill;
        for (int i = 0; i < formation::skillsCarried; ++i)
            formation::showSkillIcon(ui<Image>("carried_" + std::to_string(i + 1)),
                                     i < std::ssize(skills) ? skills[i].skillId : 0);
        // The hint appears only if nothing is carried and total_skill is empty too.
        const bool none = skills.empty() && record_->total_skill.empty();
        ui("Text_no_skill").setVisible(none);
        ui("skills").setVisible(!none);
    }

    bool signUpRuns() const {
        namespace Status = Consts::CityBattleStatus;
        if (war_ == War::city) {
            const int status = CityBattleMode::GetPrepareStatus();
            return status == Status::SIGN_FIRST || status == Status::SIGN_NORMAL;
        }
        const auto info = g_activityData->crossBasicInfo.GetData();
        // Missing guild data counts as no sign-up.
        return info && info->current_guild_info && info->current_guild_info->round_status == 0;
    }

    // Whether the player may change the formation now. If it is too late, a message says so.
    bool isEnableChangeGeneral() const {
        // Before the first answer a press does nothing and shows no message.
        if (!record_) return false;
        if (signUpRuns()) return true;
        toast(war_ == War::guild ? "notChangeGeneral" : "notChangeGeneral2");
        return false;
    }

    void chooseGenerals(int army) {
        if (!isEnableChangeGeneral()) return;
        const std::vector<int> others = generalsOutside(*record_);
        if (others.empty()) return toast("noSelGeneral");
        // The army's own generals come first, marked true, then those in neither army, marked
        // false; the other army's are left out.
        std::vector<GeneralChoice> choices;
        for (const int id : record_->army[army]) choices.push_back({id, true});
        for (const int id : others) choices.push_back({id, false});
        SelGeneralView::open(std::move(choices), bound([this, army](const std::vector<int>& generals) {
                                 ActivityMode::changeArmyGeneral(battleType(), generals, army, taking());
                             }));
    }

    void chooseSkills() {
        if (!isEnableChangeGeneral()) return;
        SelSkillView::open(*record_, bound([this](const std::vector<FormationSkillEntry>& skills) {
            std::vector<Json> list;
            for (const auto& [general, skill] : skills) list.push_back({{"generalId", general}, {"skillId", skill}});
            ActivityMode::changeBattleSkill(battleType(), list, taking());
        }));
    }

    const War war_;
    std::optional<FormationRecord> record_;
    // Null until the first answer; the ListView holds the rows.
    FormationItemView* rows_[armies] = {};
};

}  // namespace

void FormationView::open(War war) { openWindow<Formation>(war); }
