/*
 * Lets the player station a general in a building, exchange him or take him out. The window shows
 * the building's outputs beside a list of candidates; a tap marks a general and adds his bonus to
 * the outputs, and the button sends the choice to the server. `record_` is the building's record
 * as last seen: the order of the list, the marks and the buttons are read from it, so it must be
 * renewed before updateView. That method rebuilds the list, which ends the life of the row that
 * `selected_` points to.
 */
#include "doors/buildings.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/city.h"
#include "doors/guide.h"
#include "game/buildings/outputText.h"
#include "kit/BaseLayer.h"
#include "kit/airBox.h"
#include "kit/icons.h"
#include "kit/resourcesInterface.h"
#include "state/BuffMode.h"
#include "state/GeneralMode.h"
#include "state/equipText.h"
#include "state/format.h"

namespace {

// Ids under which the guide finds the parts of this window. The generals take consecutive ids from
// `firstGeneral` on, by their row in the list.
enum { firstGeneral = 9999601, confirmButton = 9999997 };

// The sum of all bonuses that a general gives this building.
double worth(const data::Build& row, const PlayerGeneral& general) {
    // The bonuses belong to different outputs, so the sum is no real quantity. It serves only to
    // rank the generals.
    const auto bonuses = g_GeneralMode->getPlayerBuffValue(row.id, general);
    return std::accumulate(bonuses.begin(), bonuses.end(), 0.0,
                           [](double sum, auto& bonus) { return sum + bonus.second; });
}

// One output of the building.
class OutputView : public BaseWidget {
public:
    OutputView(const data::Output_type& type, const data::Pair& output) : type_(type), output_(output) {
        LoadUI("Garrison_Part");
        ui<Label>("text").setText(g_tr(type.desc));
        ui<Label>("value").setText(outputText::format(type, outputText::shownValue(output)));
        const double own = ownBonus();
        // A share is rounded up to a whole number here. The tiny deduction keeps a floating-point
        // error from adding one: 12.0000000001 stays 12 and doesn't become 13.
        showBonus(type.plus_type == share ? std::ceil(own - 1e-9) : own);
    }

    int type() const { return output_.type; }
    // Shows the output with the bonus of a general.
    void showWith(double general) {
        // Without a buff no general can raise this output, so the text from the constructor stays.
        if (type_.buff_id <= 0) return;
        const data::Buff* buff = g_data->buff.find(type_.buff_id);
        // A protection bonus has no effect on an output of 0, so none is promised.
        const bool nothingToRaise = buff && buff->name == "protect_plus" && output_.value == 0;
        // The sum is formed anew from the player's own bonus, so the bonuses of generals tapped
        // one after another don't pile up.
        showBonus(nothingToRaise ? 0 : general + ownBonus());
    }

private:
    static constexpr int share = 1, rate = 2;

    // The bonus of the player's buffs alone.
    double ownBonus() const {
        const double buff = type_.buff_id > 0 ? g_BuffMode->getFinalBuffValueByBuffId(type_.buff_id).value : 0;
        return data::outputBonus(type_, output_.value, buff);
    }
    void showBonus(double bonus) {
        // A rate is a fraction and is shown as a percentage with at most two decimals: 0.12344
        // becomes 12.34. Other bonuses are rounded up to whole numbers, so 41.2 becomes 42.
        const std::string text = type_.plus_type == rate || type_.num_type == 1
                                     ? outputText::percent(std::round(bonus * 10000) / 100)
                                     : gameTools::groupedCount(static_cast<long long>(std::ceil(bonus - 1e-9)));
        // A bonus of zero or less clears the text.
        ui<Label>("more").setText(bonus > 0 ? "+" + text : "");
    }

    const data::Output_type& type_;
    data::Pair output_;
};

// A general who is or could be stationed here.
class GeneralView : public BaseWidget {
public:
    GeneralView(const PlayerGeneral& general, const data::Build& row, bool stationed, std::function<void()> clicked)
        : general_(general) {
        LoadUI("zhushouwujiang01");
        setSelected(false);
        ui("stationed").setVisible(stationed);
        showIcon(ui("Panel_icon"), {Consts::DropType::General, data::generalConfigId(general.general_id)},
                 {.fits = false, .tip = false})
            ->showGeneralServerStarLv(general.star_lv);
        if (const data::General* basics = GeneralMode::GetBasicInfo(general.general_id, 1))
            ui<Label>("name").setText(g_tr(basics->general_name));
        ui<Label>("level").setText("Lv." + std::to_string(general.lv));
        // The attributes count from 1 in the table and from 0 in the array, so 3 reads element 2.
        // Other values mean that the labels stay as the layout has them.
        if (const int needed = row.need_general_attribute; needed >= 1 && needed <= 5) {
            const double value = g_GeneralMode->getAllGeneralPropertyByServerData(general)[needed - 1];
            ui<Label>("attribute").setText(g_tr("attr" + std::to_string(needed)));
            ui<Label>("value").setText(gameTools::groupedCount(static_cast<long long>(value)));
        }
        showSkills(row.origin_build_id);
        actOn(*this, std::move(clicked));
    }

    const PlayerGeneral& general() const { return general_; }
    void setSelected(bool selected) { ui("selected").setVisible(selected); }

private:
    // Lists the skills of the general's equipment that help buildings. Those that help this building are green.
    void showSkills(int building) {
        constexpr int garrison = 5, lines = 4;
        int line = 0;
        // An empty slot finds no piece of equipment and contributes an empty list of skills.
        for (const int id : {general_.weapon_id, general_.armor_id, general_.horse_id, general_.zuoji_id}) {
            const data::Equipment* piece = g_data->equipment.find(id);
            for (const int skillId : piece ? piece->equip_skill_id : data::Ints{}) {
                const data::Equip_skill* skill = g_data->equip_skill.find(skillId);
                // The labels are numbered from `skill_1` to `skill_4`; further skills are dropped.
                if (!skill || skill->equip_arm_type != garrison || line == lines) continue;
                auto& label = ui<Label>("skill_" + std::to_string(++line));
                label.setText(equipSkillText(skillId));
                if (std::ranges::count(skill->equipment_active_on_build, building))
                    label.setColor(Consts::ColorType::Green);
            }
        }
    }

    // A copy, so the row doesn't depend on the list of generals from which it was made.
    PlayerGeneral general_;
};

class BuildingGrarrisonWindow : public BaseLayer {
public:
    BuildingGrarrisonWindow(const data::Build& row, PlayerBuildMode::Build record)
        : row_(row), record_(std::move(record)) {
        g_resourcesInterface->installResources(loadUI("zhushouwujiang"));
        closeOn("btn_close");
        // Both buttons lead to the same method, which decides by the selected general whether to
        // station or to remove.
        for (const char* button : {"btn_ok", "btn_remove"}) actOn(button, [this] { confirm(); });
        g_guideManager->registComponent(confirmButton, ui("btn_ok"));
        setText("name", g_tr(row.build_name) + " Lv." + std::to_string(row.build_level));
        ui<Image>("picture").setPath(resManager::getResPath(row.img));
        for (const data::Pair& output : row.output)
            if (const data::Output_type* type = g_data->output_type.find(output.type))
                outputs_.push_back(ui<ListView>("list_outputs").append(std::make_shared<OutputView>(*type, output)));
        ui("wall").setVisible(row.origin_build_id == m_BuildOriginType::rampart);
        updateView();
        // A general may have been stationed or removed, though the answer was lost.
        whenCaughtUp([this] {
            // The time of the last change tells whether the building got another general in the
            // meantime. If it is the same, the list and the player's selection are left alone.
            const auto now = g_PlayerBuildMode->FindBuild_Place(record_->position);
            if (!now || now->last_change_general_time == record_->last_change_general_time) return;
            record_ = now;
            updateView();
        });
        entered.on([] { g_guideManager->execute(); });
    }

private:
    bool isHere(const PlayerGeneral& general) const { return general.build_id == record_->id; }

    // The stationed general comes first, then the others by their bonus.
    std::vector<PlayerGeneral> getGeneralList() const {
        std::vector<std::pair<double, PlayerGeneral>> ranked;
        // Only free generals and the one stationed here are offered. Those who serve in another
        // building are left out.
        if (const auto owned = g_GeneralMode->GetData())
            for (const PlayerGeneral& general : *owned)
                if (general.build_id <= 0 || isHere(general))
                    ranked.emplace_back(isHere(general) ? HUGE_VAL : worth(row_, general), general);
        // The stationed general has an infinite rank and so comes first. Only the ranks are
        // compared, and generals of equal worth keep their order.
        std::ranges::stable_sort(ranked, std::greater(), [](auto& entry) { return entry.first; });
        std::vector<PlayerGeneral> generals;
        for (auto& entry : ranked) generals.push_back(std::move(entry.second));
        return generals;
    }

    void updateView() {
        // The old selection is noted and the pointer reset before the list is cleared, because
        // mark would otherwise touch a row that is gone.
        const bool chosen = selected_ != nullptr;
        selected_ = nullptr;
        auto& list = ui<ListView>("list_generals");
        list.clear();
        for (const PlayerGeneral& general : getGeneralList()) {
            const int index = list.count();
            // The cell gets its index, which is valid until the list is built again. The index
            // equals the count before the cell is appended.
            auto cell = std::make_shared<GeneralView>(general, row_, isHere(general), [this, index] { select(index); });
            g_guideManager->registComponent(firstGeneral + index, *list.append(std::move(cell)));
        }
        list.setPlace(list.topPlace());
        ui("hint").setVisible(list.count() == 0);
        // If a general was selected before, the first row is marked now, which is the stationed
        // general if there is one. The guide isn't moved on by this, as it would be by a tap.
        if (chosen && list.count() > 0) mark(0);
        showButton();
    }

    void mark(int index) {
        if (selected_) selected_->setSelected(false);
        // The cast relies on the list holding nothing but GeneralView rows.
        selected_ = static_cast<GeneralView*>(ui<ListView>("list_generals").row(index));
        selected_->setSelected(true);
    }

    void select(int index) {
        mark(index);
        // The bonuses are keyed by the type of the output, and each view looks for its own.
        const auto bonuses = g_GeneralMode->getPlayerBuffValue(row_.id, selected_->general());
        for (OutputView* output : outputs_)
            if (const auto bonus = bonuses.find(output->type()); bonus != bonuses.end())
                output->showWith(bonus->second);
        showButton();
        g_guideManager->execute();
    }

    // Choosing the general who is already here means taking him out.
    bool removes() const { return selected_ && isHere(selected_->general()); }
    void showButton() {
        constexpr int cdLong = 0;  // seconds from one change to the next
        const std::int64_t free = record_->last_change_general_time + cdLong;
        // While the wait lasts, both buttons are hidden and the remaining time is shown. With a
        // `cdLong` of 0 the wait ends at the time of the last change itself.
        const bool waits = free > g_clock->getCurServerTime();
        const bool shown = !waits && ui<ListView>("list_generals").count() > 0;
        ui("btn_ok").setVisible(shown && !removes());
        ui("btn_remove").setVisible(shown && removes());  // at another place, so that a second tap doesn't hit it
        ui("cool_down").setVisible(waits);
        // The old countdown is stopped first, so that repeated calls don't leave several running.
        stop(coolDown_);
        if (!waits) return;
        const auto show = [this](std::int64_t left) {
            setText("cool_down", g_tr("grarrisGeneralsCDTip", {{"cdtime", gameTools::convertSecondToString(left)}}));
        };
        // When the time is up, this method runs again and brings the buttons back.
        coolDown_ = countDown(free, show, [this] { showButton(); });
    }

    void confirm() {
        if (!selected_) return toast("generalGarrisonSelectTip");
        // Stationing goes ahead without a question; only a removal has to be confirmed.
        if (!removes()) return station(selected_->general().general_id);
        g_msgBox->confirm(g_tr("generalGarrisonTip"), bound([this] { station(0); }));
    }

    // 0 removes the stationed general.
    void station(int generalId) {
        // Kept apart from `record_`, because the same place is needed after the reply to look up
        // the new record.
        const int place = record_->position;
        g_BuffMode->clearGeneralBuffByPosition(place);
        const Reply reply = g_vhHttp->ask("build/setGeneral",
                                          g_guideManager->withSteps({{"generalId", generalId}, {"position", place}}));
        // After a failed request the window stays as it was, with the old record and selection.
        if (!reply) return;
        toast(generalId ? "grarrisSuccess" : "removeSuccess");
        // The reply goes into the models first, so that the search below can find the changed
        // record.
        homeBuilding::take(reply.data);
        // If stationing a general moves the guide on, the window closes and needs no new list. A
        // removal never takes this way.
        if (generalId && g_guideManager->execute()) return close();
        // If the place has no record any more, the old one is kept, since the other methods use
        // `record_` without checking it.
        if (const auto now = g_PlayerBuildMode->FindBuild_Place(place)) record_ = now;
        updateView();
    }

    // Only referenced, so the row of the table must outlive the window.
    const data::Build& row_;
    PlayerBuildMode::Build record_;
    std::vector<OutputView*> outputs_;
    GeneralView* selected_ = nullptr;
    int coolDown_ = 0;
};

}  // namespace

void BuildingGrarrisonLayer::open(int configId, PlayerBuildMode::Build record) {
    const data::Build* row = g_data->build.find(configId);
    // An unknown building or an empty record opens nothing. The window depends on this check, as
    // it reads the record from its constructor on.
    if (row && record) openWindow<BuildingGrarrisonWindow>(*row, std::move(record));
}
