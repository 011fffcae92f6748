/*
 * Shows the shared windows: pickers for generals, armies and members, help, dialogues, equipment,
 * soldiers, rallies and pulling to refresh. The data come from the grown player's own generals,
 * units and soldiers through the small helpers at the top, except for the rallies, which are made
 * up and given as a server answer. Most windows are opened directly with openWindow and need a
 * short wait before they are drawn.
 */
#include <algorithm>

#include "core/sceneManager.h"
#include "data/tables.h"
#include "game/army/SelectArmyView.h"
#include "game/army/SelectGeneralView.h"
#include "game/barracks/ArmyInfoView.h"
#include "game/generals/EquipInfo.h"
#include "game/guide/DialogueLayer.h"
#include "game/warhall/GatherView.h"
#include "kit/CommonGeneralItemView.h"
#include "kit/GeneralInfoLayer.h"
#include "kit/HelpInfoBox.h"
#include "kit/MessageLayer.h"
#include "kit/PullToRefreshControl.h"
#include "kit/SelectGuildPlayerView.h"
#include "stage/director.h"
#include "state/PlayerMode.h"
#include "tests/pictures/gallery.h"

namespace windows_pictures {

// Returns a copy, so a screen may sort or change it without touching the game's data.
std::vector<PlayerGeneral> generals() { return *g_GeneralMode->GetData(); }

// Finds a general who wears armour and has a horse. The loop does not stop early, so the last
// match wins. The result is static because the caller gets a reference, and a general's pieces are
// read from it after the return. Without a match it stays as it was, which at first means empty.
const PlayerGeneral& withTwoPieces() {
    static PlayerGeneral found;
    for (const PlayerGeneral& general : generals())
        if (general.armor_id && general.horse_id) found = general;
    return found;
}

CropData aUnit() {
    CropData unit;
    // Keeps the first unit that has soldiers. The player must have one, and its general too,
    // because both are used below without a check.
    for (const PlayerArmyUnit& candidate : *g_ArmyUnitMode->GetData())
        if (candidate.soldier_num > 0 && !unit.armyUnitData) unit.armyUnitData = candidate;
    unit.generalData = *g_GeneralMode->getGeneralById(unit.armyUnitData->general_id);
    return unit;
}

// A rally of `armies`, the first of the player or of somebody else.
standin::Json aRally(std::int64_t now, long long leader, int armies, const char* type, int element) {
    standin::Json rally = standin::Json::array();
    // Army 0 belongs to the leader and the others to players 78, 79 and so on. With three armies
    // the third has not arrived yet. The rally ends in 754 seconds, so the countdown starts at
    // 12:34.
    for (int i = 0; i < armies; ++i)
        rally.push_back({{"id", 900 + i},
                         {"player_id", i ? 77 + i : leader},
                         {"player_nick", i ? "公孙衍" : "田单"},
                         {"player_avatar", 3 + i},
                         {"guild_name", "河西盟"},
                         {"arrived", i == 2 ? 0 : 1},
                         {"from_x", 300},
                         {"from_y", 300},
                         {"end_time", now + 754},
                         {"maxGatherNum", 5},
                         {"target_info",
                          {{"type", type},
                           {"element_id", element},
                           {"to_x", 512},
                           {"to_y", 87},
                           {"to_player_nick", "庞涓"},
                           {"to_player_avatar", 7},
                           {"guild_name", "大梁"}}}});
    return rally;
}

// Moves the finger in ten steps with time between them, so the list sees a drag and not a jump.
// The touch is never ended: the finger stays down, and the picture shows the list while it is
// being held.
void drag(Play& play, Vec2 from, Vec2 way) {
    stage::director().touchBegin(0, from);
    for (int i = 1; i <= 10; ++i) {
        // Dividing by 10.0 keeps the fraction; for a way of -330 the steps are -33, -66 and so on
        // to -330.
        stage::director().touchMove(0, from + way * (i / 10.0));
        play.wait(0.02);
    }
}

SCREEN(window_general_picker) {
    std::vector<PlayerGeneral> idle = generals();
    // Puts the highest quality first. The sort is stable, so generals of equal quality keep their
    // order and the picture does not change between runs.
    std::ranges::stable_sort(idle, std::greater(), [](const PlayerGeneral& general) {
        return GeneralMode::GetBasicInfo(general.general_id, 1)->general_quality;
    });
    // The second general is passed as the chosen one, so the player needs at least two.
    openWindow<SelectGeneralView>(idle, idle[1], nullptr);
    play.wait(1);
}

SCREEN(window_general_picker_empty) {
    openWindow<SelectGeneralView>(std::vector<PlayerGeneral>{}, std::nullopt, nullptr);
    play.wait(0.1);
}

SCREEN(window_general_cells) {
    auto* window = openWindow<SelectGeneralView>(std::vector<PlayerGeneral>{}, std::nullopt, nullptr);
    // The window was opened with an empty list, so its text is hidden before the cells are added
    // by hand.
    window->ui("Text_22_0").setVisible(false);
    for (int i = 0; i < 3; ++i)
        window->ui<ListView>("ListView_1").append(std::make_shared<SelectGeneralItemView>(generals()[i], nullptr));
}

SCREEN(window_army_picker) {
    openWindow<SelectArmyView>(*g_SoldierMode->GetData(), aUnit(), nullptr, nullptr, nullptr);
    play.wait(0.5);
}

SCREEN(window_member_picker) {
    auto* window = openWindow<SelectGuildPlayerView>(true);
    window->setQuitCallback([] {});
    play.wait(0.5);
}

SCREEN(window_help) { HelpInfoBox::show(1); }

SCREEN(window_help_long) { HelpInfoBox::show(10); }

SCREEN(window_dialogue) {
    // The part between the bars carries its own colour, so the picture also shows marked text in a
    // dialogue.
    openWindow<DialogueLayer>("主公，|<#231,198,122#>校场|已经落成。选一位武将领兵，便可出城讨伐流寇。", nullptr,
                              DialogueLayer::Options{.generalNameId = g_data->general.begin()->general_name,
                                                     .generalPosType = DialogueLayer::left});
    play.wait(3);
}

SCREEN(window_dialogue_picture) {
    openWindow<DialogueLayer>("派出军队之前，先看看敌军擅长什么兵种。步兵克骑兵，骑兵克弓兵，弓兵克步兵。", nullptr,
                              DialogueLayer::Options{.picId = 1030061, .isFromGuide = true});
    play.wait(6);
}

SCREEN(window_equipment) {
    const PlayerGeneral& general = withTwoPieces();
    openWindow<EquipInfo>(general.general_id, 2, general.armor_id);
}

SCREEN(window_equipment_list) {
    const PlayerGeneral& general = withTwoPieces();
    openWindow<EquipInfo>(general.general_id, 2, general.armor_id);
    play.tap("Button_1").wait(0.5);
}

// Takes the last kind of soldier the player has, so the list must not be empty.
SCREEN(window_soldiers) { openWindow<ArmyInfoView>(g_SoldierMode->GetData()->back().soldier_id); }

SCREEN(window_general) { openWindow<GeneralInfoLayer>(g_data->general.begin()->id); }

SCREEN(window_general_places) {
    auto* window = openWindow<SelectGeneralView>(std::vector<PlayerGeneral>{}, std::nullopt, nullptr);
    window->ui("Text_22_0").setVisible(false);
    for (int i = 0; i < 2; ++i) {
        auto cell = std::make_shared<CommonGeneralItemView>();
        // Only the first cell is given a general; the second stays as it was made, which shows an
        // empty place beside a filled one.
        if (i == 0) cell->show(generals()[3], nullptr);
        window->ui<ListView>("ListView_1").append(cell);
    }
}

SCREEN(window_rallies) {
    const auto me = static_cast<long long>(g_PlayerMode->GetData()->id);
    // The player's id is captured by value, because the answer is kept by the server and may be
    // called after this function has returned.
    play.server.answers["army/wararmyinfo"] = [me](standin::Call& call) {
        // Three rallies of different sizes: the player's own with three armies against a boss,
        // then two led by others, with two armies and with one, against a player.
        call.data = {{"gatherArmy",
                      {aRally(call.now, me, 3, "attackBoss", 1201), aRally(call.now, 5, 2, "attackPlayer", 101),
                       aRally(call.now, 6, 1, "attackPlayer", 101)}},
                     {"attackArmy", standin::Json::array()}};
    };
    // Opened after the answer is set, so its request gets these rallies.
    GatherView::open();
    play.wait(0.2);
}

SCREEN(window_pull_to_refresh) {
    auto* window = openWindow<SelectGeneralView>(generals(), std::nullopt, nullptr);
    auto& list = window->ui<ListView>("ListView_1");
    play.wait(0.5);
    // The control becomes a child of the list's content, so it moves along with the rows, and it
    // listens to the same list.
    auto* control = list.content().make<PullToRefreshControl>();
    control->addListner(&list, [] {}, {});
    // Ends at (640, -30) with the finger still down, which keeps the list pulled past its rest
    // position for the picture.
    drag(play, {640, 300}, {0, -330});
}

}  // namespace windows_pictures
