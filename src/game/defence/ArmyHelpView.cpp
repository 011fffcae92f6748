/*
 * Shows the allied armies standing in the city and lets the player look into one or send it home.
 * The window asks for the list when it opens, and each answer that carries data, to the first
 * request or to a send-home request, goes through the same path and redraws the counts and rows. A
 * row holds its own copy of the army for the details window and hands its id back to the window
 * through a callback. Nothing is kept between answers, so the list on screen is the only state.
 */
#include "doors/defence.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "game/defence/defenceReplies.h"
#include "kit/BaseLayer.h"
#include "kit/HelpInfoBox.h"
#include "kit/cellRows.h"
#include "kit/icons.h"
#include "kit/playerIcon.h"
#include "state/GeneralMode.h"
#include "state/SoldierMode.h"
#include "state/format.h"

namespace {

// One unit of an allied army: a general and soldiers.
class UnitView : public BaseWidget {
public:
    explicit UnitView(const SeenUnit& unit) {
        LoadUI("tunsuo_panel01");
        // The general's row may be missing. Then the icon stays as the layout has it and the name
        // is emptied.
        const data::General* row = GeneralMode::GetBasicInfo(unit.general_id, 1);
        if (row) showIcon(ui("Panel_icon"), {Consts::DropType::General, row->id}, {.count = false});
        setText("general", row ? g_tr(row->general_name) : "");
        setText("num", gameTools::groupedCount(unit.soldier_num));

        // A soldier_id of 0 stands for a general without soldiers. It skips the lookup and ends in
        // the same empty name and pictures as an id that isn't in the table.
        const data::Soldier* soldier = unit.soldier_id ? SoldierMode::GetBasicInfo(unit.soldier_id) : nullptr;
        setText("soldier", soldier ? g_tr(soldier->soldier_name) : "");
        ui<Image>("head").setPath(soldier ? resManager::getResPath(soldier->img_head) : "");
        ui<Image>("type").setPath(soldier ? resManager::getResPath(soldier->img_type) : "");
    }
};

class Details : public BaseLayer {
public:
    explicit Details(const HelpArmy& army) {
        loadUI("tunsuo_panel");
        closeOn("btn_close");
        for (const SeenUnit& unit : army.army) ui<ListView>("ListView_1").append(std::make_shared<UnitView>(unit));
    }
};

// An allied army.
class ArmyHelpItemView : public BaseWidget {
public:
    ArmyHelpItemView(const HelpArmy& army, std::function<void(long long)> sendHome) {
        LoadUI("tunsuo_reinf_item_1");
        loadPlayerIcon(ui("Panel_head"), army.player_avatar_id);
        setText("name", army.player_nick);
        ui("units").get<Label>("value").setText(std::to_string(army.army.size()));
        ui("power").get<Label>("value").setText(gameTools::groupedCount(army.total_power));
        ui("soldiers").get<Label>("value").setText(gameTools::groupedCount(army.total_soldier_num));
        // Captures the army by value, because the constructor's reference is gone by the time the
        // button is pressed.
        actOn("btn_check", [army] { openWindow<Details>(army); });
        actOn("btn_home", [id = army.ppq_id, sendHome = std::move(sendHome)] { sendHome(id); });
    }
};

class ArmyHelpWindow : public BaseLayer {
public:
    ArmyHelpWindow() {
        loadUI("tunsuo_reinforcements");
        closeOn("btn_close");
        regBtnCallback("btn_info", [] {
            constexpr int allies = 11;
            g_musicManager->playEffect(g_SOUNDS_CANCLE_PATH());
            HelpInfoBox::show(allies);
        });
        ui("hint").setVisible(false);
        whenCaughtUp([this] { look(); });
        look();
    }

private:
    void look() { ask("player_help/viewHelpArmy", Json::object()); }

    // Both requests are answered with the armies that are there now.
    void ask(std::string_view method, Json fields) {
        // A failed request leaves the window as it is. A successful one without data closes it,
        // and one with data redraws it.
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
        // Each answer brings the complete list, so the old rows go first. Otherwise sending one of
        // three armies home would leave five rows instead of two.
        list.clear();
        const auto sendHome = [this](long long army) { ask("player_help/letHelpArmyBackHome", {{"ppq_id", army}}); };
        // The armies stand beside the two counts, under the keys "0", "1" ...
        for (int i = 0; armies[std::to_string(i)].isObject(); ++i)
            addToRows(list, std::make_shared<ArmyHelpItemView>(armies[std::to_string(i)].as<HelpArmy>(), sendHome), 2);
    }
};

}  // namespace

void ArmyHelpView::open() { openWindow<ArmyHelpWindow>(); }
