#include "game/army/DrillView.h"

#include <algorithm>

#include "core/localization.h"
#include "core/musicManager.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "game/army/DrillItemView.h"
#include "game/army/PrepareArmyView.h"
#include "game/army/SelectArmyView.h"
#include "game/army/SelectGeneralView.h"
#include "game/army/noArmyConfirm.h"
#include "game/guide/guideManager.h"
#include "kit/airBox.h"
#include "kit/msgBox.h"
#include "state/BuffMode.h"
#include "state/GroundData.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {

constexpr int tabs = 6, places = 6;

// Armies that the player may form, and generals in each, with what his drill ground adds.
struct Limits {
    int armies = 0, units = 0;
};

int vipArmies(int vipLevel) {
    constexpr int moreArmies = 11;
    for (const data::Vip_Privilege& row : g_data->vip_privilege)
        if (row.vip_lv == vipLevel && row.privilege_type == moreArmies) return row.buff_num;
    return 0;
}

Limits limits() {
    const auto ground = g_PlayerBuildMode->FindBuild_high_OriginID(m_BuildOriginType::spectacular);
    const int place = ground ? ground->position : 0;
    const auto raised = [place](double value, const char* buff) {
        return static_cast<int>(g_BuffMode->calculateFinalValueByBuffKeyName(value, buff, place));
    };
    const auto player = g_PlayerMode->GetData();
    if (!player) return {};
    return {raised(player->army_num, "corps_in_control") + vipArmies(player->vip_level),
            raised(data::setting(data::Setting::army_general_num), "deputy_per_corp")};
}

// How much stronger an army has become.
class DrillPowerUpView : public BaseLayer {
public:
    explicit DrillPowerUpView(long long gain) {
        using namespace stage;
        loadUI("zhandouli01");
        setText("gain", "+" + gameTools::groupedCount(gain));
        ui("gain").run(sequence({scaleTo(0.2, 2), scaleTo(0.2, 1)}));
        later(2.4, [this] { close(); });
    }
};

class Window : public BaseLayer {
public:
    Window(int army, std::function<void()> closed)
        : tab_(std::max(army, 1)), closed_(std::move(closed)), limits_(limits()) {
        loadUI("xiaochang");
        regBtnCallback("btn_close", [this] {
            g_musicManager->playEffect(g_SOUNDS_CANCLE_PATH());
            leave();
        });
        actOn("btn_fill", [this] { fill(); });
        actOn("btn_idle", [] { PrepareArmyView::open(); });
        for (int tab = 1; tab <= tabs; ++tab) {
            auto& button = ui<Button>("tab_" + std::to_string(tab));
            button.setCaption(g_tr("battleSetCorp", {{"index", g_tr("num" + std::to_string(tab))}}));
            button.setVisible(tab <= limits_.armies + 1);
            button.get("lock").setVisible(tab > limits_.armies);
            regBtnCallback(&button, [this, tab](Node&) { choose(tab); });
        }
        for (int place = 1; place <= places; place += 2)
            rows_.push_back(ui("rows").make<DrillItemView>(
                place, limits_.units, [this](const CropData& unit, int at) { chooseGeneral(unit, at); },
                [this](const CropData& unit, int at) { chooseSoldiers(unit, at); }));
        ui<Panel>("rows").arrange();
        g_groundData->RequestSycData(bound([this](bool ok) {
            if (!ok || !g_ArmyMode->GetData() || !g_ArmyUnitMode->GetData()) return leave();
            show();
            g_guideManager->execute();
        }));
    }

private:
    void leave() {
        const auto closed = closed_;
        close();
        if (closed) closed();
    }

    void choose(int tab) {
        if (tab > limits_.armies) return noArmyConfirm(bound([this] { leave(); }));
        g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
        tab_ = tab;
        power_.reset();
        show();
    }

    // ---- what stands there now

    void show() {
        for (int tab = 1; tab <= tabs; ++tab) ui<Button>("tab_" + std::to_string(tab)).setEnabled(tab != tab_);
        army_.reset();
        if (const auto armies = g_ArmyMode->GetData())
            for (const auto& [id, army] : *armies)
                if (army.position == tab_) army_ = army;
        units_.clear();
        if (const auto units = g_ArmyUnitMode->GetData(); units && army_)
            std::ranges::copy_if(*units, std::back_inserter(units_),
                                 [this](const PlayerArmyUnit& unit) { return unit.army_id == army_->id; });
        showFigures();
        for (int place = 1; place <= places; ++place)
            rows_[static_cast<std::size_t>((place - 1) / 2)]->setCropData(place, unitAt(place));
    }

    CropData unitAt(int place) const {
        const auto unit = std::ranges::find(units_, place, &PlayerArmyUnit::unit);
        if (unit == units_.end()) return {};
        const auto general = g_GeneralMode->getGeneralById(unit->general_id);
        if (!general) return {};
        return {*general, *unit};
    }

    void showFigures() {
        const bool led = army_ && army_->leader_general_id != 0;
        long long power = 0, soldiers = 0;
        for (const PlayerArmyUnit& unit : units_)
            power += unit.power, soldiers += unit.soldier_id ? unit.soldier_num : 0;
        const auto figure = [this, led](const char* name, long long value) {
            setText(name, led ? gameTools::groupedCount(value) : "-");
        };
        const data::General* leader = led ? GeneralMode::GetBasicInfo(army_->leader_general_id, 1) : nullptr;
        setText("leader", leader ? g_tr(leader->general_name) : "-");
        setText("units", std::to_string(units_.size()) + "/" + std::to_string(limits_.units));
        figure("power", power);
        figure("weight", led ? army_->weight : 0);
        figure("soldiers", soldiers);
        setText("idle", gameTools::groupedCount(g_SoldierMode->GetAllSoldierNumber()));
        if (!led) power = 0;
        if (power_ && power > *power_)
            g_sceneManager->addNodeForUI(std::make_shared<DrillPowerUpView>(power - *power_));
        power_ = power;
    }

    // ---- what the player changes

    bool mayEdit() const {
        if (!army_ || army_->status == 0) return true;
        g_msgBox->show(g_tr("errorEditDrill"));
        return false;
    }

    void chooseGeneral(const CropData& unit, int place) {
        if (!mayEdit()) return;
        std::vector<PlayerGeneral> free;
        if (const auto generals = g_GeneralMode->GetData())
            std::ranges::copy_if(*generals, std::back_inserter(free), [](const PlayerGeneral& general) {
                return general.status == 0 && general.army_id == 0;
            });
        std::ranges::stable_sort(free, std::greater(), [](const PlayerGeneral& general) {
            const data::General* row = GeneralMode::GetBasicInfo(general.general_id, 1);
            return row ? row->general_quality : 0;
        });
        if (unit.generalData) free.insert(free.begin(), *unit.generalData);
        const auto picked = bound([this, place, current = unit.generalData](const PlayerGeneral& general) {
            const bool leaves = current && current->general_id == general.general_id;
            setGeneral(place, leaves ? 0 : general.general_id);
        });
        g_sceneManager->addNodeForUI(std::make_shared<SelectGeneralView>(std::move(free), unit.generalData, picked));
    }

    void chooseSoldiers(const CropData& unit, int place) {
        if (!unit.generalData) {
            MsgBox::Options options;
            options.callback = bound([this, place](int event) {
                if (event == MsgBox::ok) chooseGeneral({}, place);
            });
            return g_msgBox->show(g_tr("errorSelectGeneral"), options);
        }
        if (!mayEdit()) return;
        const auto idle = g_SoldierMode->GetData();
        const auto picked = bound([this, place](int soldier, int num) { setSoldier(place, num ? soldier : 0, num); });
        g_sceneManager->addNodeForUI(std::make_shared<SelectArmyView>(idle ? *idle : std::vector<PlayerSoldier>{}, unit,
                                                                      picked, bound([this] { leave(); }), tab_));
    }

    void setGeneral(int place, int general) {
        ask("Army/setGeneral", {{"armyPosition", tab_}, {"unitPosition", place}, {"generalId", general}},
            [] { g_guideManager->execute(); });
    }

    void setSoldier(int place, int soldier, int num) {
        ask("Army/setSoldier",
            {{"armyPosition", tab_}, {"unitPosition", place}, {"soldierId", soldier}, {"soldierNum", num}}, [this] {
                if (g_guideManager->execute()) close();
            });
    }

    void fill() {
        if (std::ranges::none_of(units_, [](const PlayerArmyUnit& unit) { return unit.soldier_id != 0; }))
            return g_airBox->show(g_tr("errorNoSoldier"));
        post(
            "Army/fullfillSoldier", {{"armyPosition", tab_}},
            [this](const Reply& reply) {
                if (!reply) return;
                g_airBox->show(g_tr("fullSuc"));
                show();
            },
            Busy::yes);
    }

    void ask(std::string_view method, Json fields, std::function<void()> done) {
        post(
            method, g_guideManager->withSteps(std::move(fields)),
            [this, done = std::move(done)](const Reply& reply) {
                if (!reply) return;
                show();
                done();
            },
            Busy::yes);
    }

    int tab_;
    std::function<void()> closed_;
    Limits limits_;
    std::vector<DrillItemView*> rows_;
    std::optional<PlayerArmy> army_;
    std::vector<PlayerArmyUnit> units_;
    std::optional<long long> power_;  // as shown last
};

}  // namespace

void DrillView::open(int army, std::function<void()> closed) {
    g_sceneManager->addNodeForUI(std::make_shared<Window>(army, std::move(closed)));
}
