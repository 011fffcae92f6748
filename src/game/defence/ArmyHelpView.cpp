#include "game/defence/ArmyHelpView.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "kit/BaseLayer.h"
#include "kit/DropItemView.h"
#include "kit/HelpInfoBox.h"
#include "kit/cellRows.h"
#include "kit/playerIcon.h"
#include "state/GeneralMode.h"
#include "state/SoldierMode.h"
#include "state/format.h"

namespace {

// One unit of an allied army: its general and his soldiers.
class UnitView : public BaseWidget {
public:
    explicit UnitView(const Value& unit) {
        LoadUI("tunsuo_panel01");
        const int general = static_cast<int>(unit["general_id"].integer());
        Node& place = ui("Panel_icon");
        auto* icon = place.make<DropItemView>(Consts::DropType::General, general * 100 + 1);
        icon->setCountEnabled(false);
        icon->setScale(place.width() / icon->width());
        icon->setPosition(place.width() / 2, place.height() / 2);
        const data::General* row = GeneralMode::GetBasicInfo(general, 1);
        ui<Label>("general").setText(row ? g_tr(row->general_name) : "");
        ui<Label>("num").setText(gameTools::groupedCount(unit["soldier_num"].integer()));

        const int id = static_cast<int>(unit["soldier_id"].integer());
        const data::Soldier* soldier = id ? SoldierMode::GetBasicInfo(id) : nullptr;
        ui<Label>("soldier").setText(soldier ? g_tr(soldier->soldier_name) : "");
        ui<Image>("head").setPath(soldier ? resManager::getResPath(soldier->img_head) : "");
        ui<Image>("type").setPath(soldier ? resManager::getResPath(soldier->img_type) : "");
    }
};

class Details : public BaseLayer {
public:
    explicit Details(const Value& army) {
        loadUI("tunsuo_panel");
        closeOn("btn_close");
        army["army"].each(
            [this](auto, const Value& unit) { ui<ListView>("ListView_1").append(std::make_shared<UnitView>(unit)); });
    }
};

// An allied army.
class ArmyHelpItemView : public BaseWidget {
public:
    ArmyHelpItemView(const Value& army, std::function<void(long long)> sendHome) {
        LoadUI("tunsuo_reinf_item_1");
        loadPlayerIcon(ui("Panel_head"), static_cast<int>(army["player_avatar_id"].integer()));
        ui<Label>("name").setText(army["player_nick"].text());
        ui("units").get<Label>("value").setText(std::to_string(army["army"].size()));
        ui("power").get<Label>("value").setText(gameTools::groupedCount(army["total_power"].integer()));
        ui("soldiers").get<Label>("value").setText(gameTools::groupedCount(army["total_soldier_num"].integer()));
        act("btn_check", [army] { g_sceneManager->addNodeForUI(std::make_shared<Details>(army)); });
        act("btn_home", [id = army["ppq_id"].integer(), sendHome = std::move(sendHome)] { sendHome(id); });
    }

private:
    void act(std::string_view button, std::function<void()> what) {
        ui<Button>(button).onClick([what = std::move(what)](Button&) {
            g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
            what();
        });
    }
};

class Window : public BaseLayer {
public:
    Window() {
        loadUI("tunsuo_reinforcements");
        closeOn("btn_close");
        regBtnCallback("btn_info", [] {
            constexpr int allies = 11;
            g_musicManager->playEffect(g_SOUNDS_CANCLE_PATH());
            HelpInfoBox::show(allies);
        });
        ui("hint").setVisible(false);
        ask("player_help/viewHelpArmy", Json::object());
    }

private:
    // Both requests are answered with who is there now.
    void ask(std::string_view method, Json fields) {
        const auto answered = [this](const Reply& reply) {
            if (!reply) return;
            reply.data ? show(reply.data) : close();
        };
        post(method, std::move(fields), answered, Busy::yes);
    }

    void show(const Value& armies) {
        const long long number = armies["current_help_num"].integer();
        setText("count", std::to_string(number) + "/" + armies["max_help_num"].text());
        ui("hint").setVisible(number == 0);
        auto& list = ui<ListView>("ListView_1");
        list.clear();
        for (long long i = 0; i < number; ++i) {
            const auto sendHome = [this](long long army) {
                ask("player_help/letHelpArmyBackHome", {{"ppq_id", army}});
            };
            addToRows(list, std::make_shared<ArmyHelpItemView>(armies[std::to_string(i)], sendHome), 2);
        }
    }
};

}  // namespace

void ArmyHelpView::open() { g_sceneManager->addNodeForUI(std::make_shared<Window>()); }
