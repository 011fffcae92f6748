#include "game/army/battleSettingView.h"

#include <algorithm>

#include "core/Consts.h"
#include "core/autoCallback.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "game/army/DrillView.h"
#include "game/army/noArmyConfirm.h"
#include "game/frame/changeMapScene.h"
#include "game/guide/guideManager.h"
#include "game/world/MapLayer.h"
#include "kit/BaseLayer.h"
#include "kit/DropItemView.h"
#include "kit/airBox.h"
#include "kit/gameTools.h"
#include "kit/msgBox.h"
#include "kit/resourcesInterface.h"
#include "state/ArmyMode.h"
#include "state/GeneralMode.h"
#include "state/GroundData.h"
#include "state/PlayerMode.h"
#include "state/SoldierMode.h"
#include "state/format.h"

namespace {

using battleSettingView::March;
using Sent = std::function<void(long long, bool)>;

constexpr int quickButton = 2000100, marchButton = 2000200;  // of the tutorial's steps
constexpr int marchSound = 5000039;

// What the server says about the way there.
struct Way {
    std::map<long long, long long> time, collection;  // by army: seconds, and what it would bring home
    int collectionType{};
    int needMove{}, freeMove{};
};

Way wayOf(const Value& answer) {
    using ByArmy = std::map<long long, long long>;
    return {answer["time"].as<ByArmy>(), answer["collection"].as<ByArmy>(),
            static_cast<int>(answer["collectionType"].integer()), static_cast<int>(answer["needMove"].integer()),
            static_cast<int>(answer["freeMove"].integer())};
}

struct Army {
    PlayerArmy record;
    std::vector<PlayerArmyUnit> units;

    int soldiers() const {
        int all = 0;
        for (const PlayerArmyUnit& unit : units) all += unit.soldier_num;
        return all;
    }
};

// Those who have generals; armies at home come first.
std::vector<Army> armies() {
    std::vector<Army> all;
    const auto records = g_ArmyMode->GetData();
    const auto units = g_ArmyUnitMode->GetData();
    if (!records || !units) return all;
    for (const auto& [id, record] : *records) {
        Army army{record, {}};
        std::ranges::copy_if(*units, std::back_inserter(army.units),
                             [id = id](auto& unit) { return unit.army_id == id; });
        if (!army.units.empty()) all.push_back(std::move(army));
    }
    std::ranges::sort(all, {}, [](const Army& army) { return std::pair(army.record.status, army.record.position); });
    return all;
}

struct RowActions {
    std::function<void(const Army&)> march, quickMarch, refill, edit, view;
};

class Row : public BaseWidget {
public:
    explicit Row(RowActions actions) : actions_(std::move(actions)) {
        LoadUI("battle_select_item_1");
        wire("btn_march", &RowActions::march);
        wire("btn_quick", &RowActions::quickMarch);
        wire("btn_refill", &RowActions::refill);
        wire("btn_edit", &RowActions::edit);
        wire("btn_view", &RowActions::view);
    }

    void show(const Army& army, const Way& way, const March& march) {
        army_ = army;
        const bool out = army.record.status == 1, ready = army.soldiers() > 0;
        ui<Label>("title").setText(
            g_tr("battleSetCorp", {{"index", g_tr("num" + std::to_string(army.record.position))}}));
        ui<Label>("soldiers").setText(std::to_string(army.soldiers()));
        ui<Label>("out").setVisible(out);
        for (const char* button : {"btn_march", "btn_quick", "btn_refill"}) ui(button).setVisible(!out);
        ui("btn_view").setVisible(out);
        ui("btn_edit").setTouchable(!out);
        ui<Button>("btn_quick").setEnabled(!march.isJiJie);

        const int base = data::marchStamina(march.powerType), quick = way.freeMove == 1 ? 0 : way.needMove + base;
        const auto time = way.time.find(army.record.id);
        const auto hms = g_clock->formatTimeHMS(time == way.time.end() ? 0 : time->second);
        char text[24];
        std::snprintf(text, sizeof text, "%02d:%02d:%02d", hms.hours, hms.minutes, hms.seconds);
        ui<Label>("time").setText(out ? "" : ready ? text : g_tr("battleNoSoldier"));
        ui<Label>("cost").setText(g_tr("battleMove", {{"move", base}}));
        ui("cost").setVisible(!out);
        ui<Label>("quick_cost").setText(quick > 0 ? g_tr("battleMove", {{"move", quick}}) : g_tr("battleMoveFree"));
        ui("quick_cost").setVisible(!out && !march.isJiJie);
        showHarvest(way, out);
        showGenerals();
    }

private:
    void wire(const char* button, std::function<void(const Army&)> RowActions::*action) {
        ui<Button>(button).onClick([this, action](Button&) { (actions_.*action)(army_); });
    }

    void showHarvest(const Way& way, bool out) {
        const auto amount = way.collection.find(army_.record.id);
        const bool shown = !out && way.collectionType != 0 && amount != way.collection.end();
        ui("harvest").setVisible(shown);
        if (!shown) return;
        ui<Image>("harvest_icon").setPath(gameTools::getCurrencyIcon(way.collectionType));
        ui<Label>("harvest_count").setText(gameTools::shortCount(amount->second));
    }

    void showGenerals() {
        for (int i = 0;; ++i) {
            Node* place = find("general_" + std::to_string(i + 1));
            if (!place) return;
            const bool held = i < static_cast<int>(army_.units.size());
            place->setVisible(held);
            if (held) showUnit(*place, army_.units[static_cast<std::size_t>(i)]);
        }
    }

    static void showUnit(Node& place, const PlayerArmyUnit& unit) {
        Node& frame = place.get("icon");
        frame.removeChildren();
        if (const data::General* general = GeneralMode::GetBasicInfo(unit.general_id, 1)) {
            auto* icon = frame.make<DropItemView>(Consts::DropType::General, general->id, 1);
            icon->setCountEnabled(false);
            icon->setScale(frame.width() / icon->width());
            icon->setPosition(frame.width() / 2, frame.height() / 2);
            icon->enableTip();
        }
        const data::Soldier* soldier = SoldierMode::GetBasicInfo(unit.soldier_id);
        place.get<Image>("soldier").setPath(soldier ? resManager::getResPath(soldier->img_type) : "");
        place.get<Label>("count").setText(soldier ? std::to_string(unit.soldier_num) : "");
        const int most = std::max(1, g_ArmyMode->GetMaxArmyNum(unit.general_id));
        const double part = 100.0 * unit.soldier_num / most;
        for (const auto& [bar, least, below] : {std::tuple{"few", 0, 30}, {"some", 30, 80}, {"many", 80, 1000}}) {
            place.get(bar).setVisible(part > least && part <= below);
            place.get<stage::LoadingBar>(bar).setPercent(std::min(part, 100.0));
        }
    }

    RowActions actions_;
    Army army_;
};

class Window : public BaseLayer {
public:
    Window(const March& march, Sent sent) : march_(march), sent_(std::move(sent)) {
        loadUI("battle_select_army");
        g_resourcesInterface->installResources(*this);
        closeOn("btn_close");
        g_groundData->RequestSycData(bound([this](bool ok) {
            if (!ok) return close();
            const auto all = g_ArmyMode->GetData();
            const bool home = all && std::ranges::any_of(*all, [](auto& entry) { return entry.second.status == 0; });
            if (home) return list();
            noArmyConfirm();
            close();
        }));
    }

private:
    // Asks how far it is, and shows every army with that.
    void list(std::function<void()> done = {}) {
        post(
            "map/getGotoTime", {{"x", march_.x}, {"y", march_.y}, {"type", march_.fightType}},
            [this, done](const Reply& reply) {
                if (!reply) return;
                way_ = wayOf(reply.data);
                fill();
                if (done) done();
                g_guideManager->execute();
            },
            Busy::yes);
    }

    void fill() {
        auto& list = ui<ListView>("list");
        const std::vector<Army> all = armies();
        for (int i = 0; i < static_cast<int>(all.size()); ++i) {
            Row* row =
                i < list.count() ? dynamic_cast<Row*>(list.row(i)) : list.append(std::make_shared<Row>(actions()));
            row->show(all[static_cast<std::size_t>(i)], way_, march_);
            g_guideManager->registComponent(quickButton + i + 1, row->ui("btn_quick"));
            g_guideManager->registComponent(marchButton + i + 1, row->ui("btn_march"));
        }
        while (list.count() > static_cast<int>(all.size())) list.removeRow(list.count() - 1);
    }

    RowActions actions() {
        return {.march =
                    [this](const Army& army) {
                        if (mayGo(army)) go(army, false);
                    },
                .quickMarch = [this](const Army& army) { quickMarch(army); },
                .refill = [this](const Army& army) { refill(army); },
                .edit = [this](const Army& army) { edit(army); },
                .view = [this](const Army& army) { view(army); }};
    }

    static bool mayGo(const Army& army) {
        if (army.soldiers() > 0) return true;
        g_airBox->show(g_tr("nosoldierstr"), Ctp::error);
        return false;
    }

    void go(const Army& army, bool quick) {
        const Sent sent = sent_;
        g_autoCallback->addVelaList([] { g_musicManager->playEffect(soundPath(marchSound)); }, 2);
        close();
        sent(army.record.id, quick);
    }

    // Faster, for stamina; what is missing of it can be paid in gems.
    void quickMarch(const Army& army) {
        constexpr int gemsForOne = 40, askFrom = 15;
        g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
        g_guideManager->execute();
        if (!mayGo(army)) return;
        const long long cost = way_.freeMove == 1 ? 0 : way_.needMove + data::marchStamina(march_.powerType);
        const long long have = g_PlayerMode->getMove().points;
        const std::function<void()> leave = bound([this, army] { go(army, true); });
        if (have < cost)
            return g_msgBox->showConsume((cost - have) * gemsForOne, g_tr("RunQuickUseGemIsTrue"),
                                         [leave](long long) { leave(); });
        if (cost < askFrom) return go(army, true);
        MsgBox::Options options;
        options.cancellable = true;
        options.callback = [leave](int event) {
            if (event == MsgBox::ok) leave();
        };
        g_msgBox->show(g_tr("RunQuickUseMoveIsTrue", {{"num", cost}}), options);
    }

    void refill(const Army& army) {
        post(
            "Army/fullfillSoldier", {{"armyPosition", army.record.position}},
            [this](const Reply& reply) {
                if (reply) list([] { g_airBox->show(g_tr("fullSuc")); });
            },
            Busy::yes);
    }

    void edit(const Army& army) {
        g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
        setVisible(false);
        DrillView::open(army.record.position, bound([this] {
                            setVisible(true);
                            list();
                        }));
    }

    void view(const Army& army) {
        g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
        if (march_.viewed) march_.viewed();
        close();
        changeMapScene::changeToWorld(false, [id = army.record.id] {
            const MapSync* sync = g_worldMap->sync();
            const QueueServerData* march = sync ? sync->getQueueServerData_armyId(id) : nullptr;
            if (!march) return;
            const QueueServerData shown = *march;
            g_worldMap->changePositionToQueue_Manual(shown);
            g_worldMap->onClickTeam_queueServerData(shown);
        });
    }

    const March march_;
    Sent sent_;
    Way way_;
};

}  // namespace

void battleSettingView::createLayer(const March& march, std::function<void(long long, bool)> sent) {
    g_sceneManager->addNodeForUI(std::make_shared<Window>(march, std::move(sent)));
}
