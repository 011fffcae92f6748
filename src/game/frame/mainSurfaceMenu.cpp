/*
 * Runs the menu at the lower right of the home and world maps, with its buttons, red dots, main
 * task, rally bubble and attack warning. Menu subscribes to mail, tasks and pushes in its
 * constructor and changes its nodes as they report. The number of attacks has two sources: pushes
 * change it by one, and an answer from the server, asked for every minute and after some pushes,
 * replaces it. The functions at the end reach the menu only if it is built.
 */
#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/alliance.h"
#include "doors/battle.h"
#include "doors/defence.h"
#include "doors/guide.h"
#include "doors/items.h"
#include "doors/mail.h"
#include "doors/tasks.h"
#include "doors/warhall.h"
#include "game/frame/changeMapScene.h"
#include "game/frame/overlay.h"
#include "kit/OverlayPart.h"
#include "kit/richText.h"
#include "kit/screenFire.h"
#include "state/AllianceMode.h"
#include "state/BattleHallData.h"
#include "state/MailMode.h"
#include "state/TaskMode.h"
#include "state/perPlayer.h"

namespace {

constinit PerPlayer<int> m_tower;  // number of attacks that are on their way to the player's city

// The name of a rally's target, from the push that announces the rally.
std::string rallyTarget(const Value& info) {
    // An unknown type, or a map element without a table row, gives an empty name, and rallyText
    // then returns an empty text.
    const std::string type = info["type"].text();
    if (type == "attackPlayer") return gameTools::literal(info["target_player_nick"].text());
    if (type == "attackBase")
        return "[" + gameTools::literal(info["target_guild_short_name"].text()) + "]" + g_tr("SmallMapAllianceTower");
    if (type != "attackTown" && type != "attackBoss") return "";
    const auto* element = g_data->map_element.find(info["map_element_id"].integer());
    return element ? g_tr(element->name) : "";
}

std::string rallyText(const Value& push) {
    const Value data = push["Data"];
    if (!data) return g_tr("haveGather");
    const Value info = data["info"];
    const std::string target = rallyTarget(info);
    if (target.empty()) return "";
    return g_tr("gatherAttackPlayer", {{"player", gameTools::literal(info["nick"].text())}, {"target", target}});
}

void changeMap() {
    g_guideManager->clearGuideLayer();  // the tutorial's hand would stand over the clouds
    changeMapScene::changeToChange();
}

class Menu : public OverlayPart<Menu> {
public:
    Menu() : OverlayPart("zhuchengjiemian_02", gameTools::Place::rightBottom) {
        hideUnderWindows(layout());
        actOn("Button_dituanniu", changeMap);
        actOn("Button_dituanniu1", changeMap);
        actOn("Button_1", AllianceMainLayer::open);
        actOn("Button_2", [this] {
            ui("Panel_3").setVisible(false);
            BagView::open();
        });
        actOn("Button_3", mailWindow::open);
        for (const char* tasks : {"Button_4", "Panel_task"}) actOn(tasks, TaskMainLayer::open);
        actOn("Button_jj", [this] {
            closeGatherIcon();
            rallyList::open();
        });
        actOn("Image_TheFlames", TowerView::open);
        lightUp(ui("Button_jj"), "Effect_JiJieAnNiu");
        lightUp(ui("Image_TheFlames"), "Effect_FengHuoTai");
        // Must exist before hideJoinGuildTip, which calls showTask, and that writes into task_.
        task_ = gameTools::createRichText(ui<Label>("Text_task"), "");
        hideJoinGuildTip();

        g_MailMode->unreadTotal.on(life(), [this](int unread) { updateMailTips(unread); });
        g_TaskMode->changed.on(life(), [this](auto&, auto&) { onTaskUpdate(); });
        g_MailMode->updateNewMailTips();
        // Tasks that came before this menu was built cause no change event for it, so they are
        // shown now.
        if (g_TaskMode->held()) onTaskUpdate();

        using namespace Consts;
        listen(CustomEvent::Item, [this](const Value&) { mark("Panel_3", ""); });
        listen(CustomEvent::Attacked, [this](const Value&) {
            ++*m_tower;
            showAttack(true);
            overtaken_ = true;
        });
        listen(CustomEvent::CloseTower, [this](const Value&) {
            *m_tower = std::max(0, *m_tower - 1);
            // The warning stays while other attacks are left: from 2 to 1 it burns on, from 1 to 0
            // it goes out.
            if (*m_tower == 0) showAttack(false);
            overtaken_ = true;
            // The last answer may have counted this already. On a battle map the news may be about the battle, of which
            // an answer knows nothing.
            if (visible()) askForAttacks();
        });
    }

    void viewChangeShow() override {
        setVisible(mapIs({m_MapEnum::home, m_MapEnum::world}));
        if (!visible()) return;
        const bool home = mapIs({m_MapEnum::home});
        ui("Button_dituanniu").setVisible(home);
        ui("Button_dituanniu1").setVisible(!home);
        // Both buttons share one number in the tutorial, so the one now visible has to be
        // registered again when the map changes.
        g_guideManager->registComponent(1000301, ui(home ? "Button_dituanniu" : "Button_dituanniu1"));
        showTask();
    }

    // Shows or hides a red dot, with a number in it unless `count` is empty.
    void mark(std::string_view dot, const std::string& count, bool shown = true) {
        Node& panel = ui(dot);
        panel.setVisible(shown);
        auto& number = panel.get<Label>("Text_1");
        number.setText(count);
        if (count.empty()) return;
        // The dot widens with its number but is at least 24 wide: a number 8 wide gives 24, one 30
        // wide gives 42. A dot without a number keeps its size, because of the return above.
        panel.setSize({std::max(24.0, number.width() + 12), panel.height()});
        number.setPosition(panel.width() / 2, panel.height() / 2);
    }
    void updateMailTips(int unread) { mark("Panel_2", std::to_string(unread), unread > 0); }

    void onTaskUpdate() {
        // The main task may be null, which counts as not waiting. A complete one adds 1 to the
        // complete daily tasks, so two of those and the main task give 3.
        const auto waits = [](const TaskPtr& task) { return task && task->server.status == TaskStatusType::COMPLETE; };
        const auto count =
            std::ranges::count_if(g_TaskMode->getAllDailyTasks(), waits) + waits(g_TaskMode->getGuideMainTask());
        mark("Panel_4", std::to_string(count), count > 0);
        showTask();
    }

    void showJoinGuildTip() {
        ui("Image_3").setVisible(!g_AllianceMode->getSelfHaveAlliance() && !g_guideManager->getLastShowStep() &&
                                 !mainSurfaceAllianceInvite::isViewShowing());
        // The task plate gives way to this tip, so showTask runs again when the tip goes.
        ui("Image_3").later(20, [this] {
            ui("Image_3").setVisible(false);
            showTask();
        });
    }
    void hideJoinGuildTip() {
        // Cancels the timer of showJoinGuildTip, which could otherwise hide a tip that is shown
        // later.
        ui("Image_3").stopAll();
        ui("Image_3").setVisible(false);
        showTask();
    }

    // The bubble is made on first use and then kept, with its text replaced for each rally.
    void showGatherIcon(const Value& push) {
        ui("Button_jj").setVisible(true);
        if (!bubble_) bubble_ = makeBubble();
        bubble_->removeChildren();
        bubble_->setVisible(true);
        auto text = gameTools::createNoModeRichText(rallyText(push), {.fontSize = 20, .width = widestBubble},
                                                    Color{255, 247, 224});
        const Size need = text->getRichSize();
        // The bubble never shrinks, so it doesn't jump from text to text.
        bubble_->setSize({std::max(bubble_->width(), need.width + 30), std::max(bubble_->height(), need.height + 30)});
        text->setSize(need);
        text->setAnchor(0.5, 0.5);
        text->setPosition(bubble_->width() / 2, bubble_->height() / 2);
        bubble_->add(std::move(text));
        // Stops the timer of the previous text. A push 20 seconds after another would otherwise
        // see its bubble vanish after 11 seconds instead of 31.
        bubble_->stopAll();
        bubble_->later(31, [this] { bubble_->setVisible(false); });
    }
    void closeGatherIcon() { ui("Button_jj").setVisible(false); }

private:
    static constexpr double widestBubble = 260;

    void onEnter() override {
        askForAttacks();
        every(60, [this] { askForAttacks(); });
    }

    // The main task, above the menu. Inside the city the chat part shows it.
    void showTask() {
        const std::string text = mainSurfaceChat::taskText();
        Node& plate = ui("Panel_task");
        plate.setVisible(mapIs({m_MapEnum::world}) && !text.empty() && !ui("Image_3").visible() &&
                         !mainSurfaceAllianceInvite::isViewShowing());
        task_->setRichText(text);
        // The plate fits the text with the same margin on both sides: a text 200 wide at x 15
        // makes a plate of 230.
        plate.setSize({task_->getRichSize().width + 2 * task_->position().x, plate.height()});
    }

    Panel* makeBubble() {
        Node& button = ui("Button_jj");
        auto* bubble = button.make<Panel>(Size{150, 50});
        bubble->setName("bubble");
        bubble->setBox("tip");
        bubble->setAnchor(1, 0);  // so it grows to the left, away from the edge of the screen
        bubble->setPosition(button.width(), button.height() + 6);
        return bubble;
    }

    // If news comes while an answer is awaited, the answer may be older. The server is then asked once more.
    void askForAttacks() {
        // Only one question is open at a time. The answer must clear the flag before it asks
        // again, or the new call would return here at once and no question would ever follow.
        if (std::exchange(asking_, true)) return;
        overtaken_ = false;
        const auto answered = [this](const Reply& reply) {
            asking_ = false;
            // The answer is dropped rather than mixed with the push. If a push has raised the
            // count from 1 to 2 and the answer, made earlier, says 1, taking it would lose the new
            // attack.
            if (overtaken_) return askForAttacks();
            // A failed request leaves the count and the warning as they are until the next
            // question.
            if (!reply) return;
            *m_tower = static_cast<int>(reply.data.size());
            // On a battle map, the panel's beacon also tells of attacks there, of which the answer knows nothing.
            showAttack(*m_tower > 0, visible());
        };
        post("Player/viewAttackArmy", Json::object(), answered, Busy::quiet);
    }
    // With onPanel false the battle panel's beacon stays as it is, while the flames in the menu
    // and the fire on the screen follow attacked in either case.
    void showAttack(bool attacked, bool onPanel = true) {
        if (onPanel) battlePanel::showBeacon(attacked);
        ui("Image_TheFlames").setVisible(attacked);
        attacked ? screenFire::show() : screenFire::hide();
    }

    gameTools::MarkupText* task_ = nullptr;
    Panel* bubble_ = nullptr;  // above the rally button; says who leads the rally and what it attacks
    bool asking_ = false;      // an answer about the attacks is awaited
    bool overtaken_ = false;   // news of an attack has come since the last question
};

}  // namespace

NodePtr mainSurfaceMenu::create() { return Menu::create(); }
void mainSurfaceMenu::viewChangeShow() { Menu::reshow(); }

void mainSurfaceMenu::showGatherIcon(const Value& push) {
    if (Menu* menu = Menu::built()) menu->showGatherIcon(push);
}
void mainSurfaceMenu::closeGatherIcon() {
    if (Menu* menu = Menu::built()) menu->closeGatherIcon();
}
void mainSurfaceMenu::showJoinGuildTip() {
    if (Menu* menu = Menu::built()) menu->showJoinGuildTip();
}
void mainSurfaceMenu::hideJoinGuildTip() {
    if (Menu* menu = Menu::built()) menu->hideJoinGuildTip();
}
void mainSurfaceMenu::doGuildTipUpdate(bool haveTip) {
    if (Menu* menu = Menu::built()) menu->mark("Panel_1", "", haveTip);
}
void mainSurfaceMenu::onTaskUpdate() {
    if (Menu* menu = Menu::built()) menu->onTaskUpdate();
}
void mainSurfaceMenu::updateMailTips(int unread) {
    if (Menu* menu = Menu::built()) menu->updateMailTips(unread);
}

// Gives the middle of the bag button in world coordinates, or nothing while the menu isn't built.
std::optional<stage::Vec2> mainSurfaceMenu::getBagBtnPos() {
    const Menu* menu = Menu::built();
    if (!menu) return {};
    const Node& bag = menu->ui("Button_2");
    return bag.toWorld({bag.width() / 2, bag.height() / 2});
}

// Without an alliance this only takes the rally button away, and finishCallback doesn't run. With
// one, it waits for the data, then updates the rally button and the alliance dot before it calls
// finishCallback, which may be empty.
void mainSurfaceMenu::onGuildTipUpdate(std::function<void()> finishCallback) {
    if (!g_AllianceMode->getSelfHaveAlliance()) return closeGatherIcon();
    g_battleHallData->RequestSycData([finishCallback = std::move(finishCallback)] {
        if (!g_battleHallData->showTip()) closeGatherIcon();
        doGuildTipUpdate(g_battleHallData->showTip() || g_AllianceMode->getRequestNum() > 0);
        if (finishCallback) finishCallback();
    });
}
