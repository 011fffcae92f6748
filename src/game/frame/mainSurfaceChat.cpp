/*
 * Runs the lower left of the main screen: the newest chat message with its badge, the main task in
 * the city, a row of side buttons, and hints for beginners. The panel listens to the task and chat
 * data and redraws the part concerned, while `viewChangeShow` refreshes everything for the current
 * map. The functions at the end pass calls on to the panel and mostly do nothing when none is
 * built. The hint depends on the time of the last touch, which `onUpdateTaskGuideHand` records and
 * `checkTaskGuideHandShow` compares with the server clock.
 */
#include <array>

#include "core/Consts.h"
#include "core/audioRecorderHelper.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "data/settings.h"
#include "data/tables.h"
#include "doors/advisor.h"
#include "doors/chat.h"
#include "doors/frame.h"
#include "doors/guide.h"
#include "doors/lord.h"
#include "doors/mapwindows.h"
#include "game/frame/overlay.h"
#include "host/fresh.h"
#include "kit/OverlayPart.h"
#include "kit/airBox.h"
#include "kit/richText.h"
#include "state/AllianceMode.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerInfoData.h"
#include "state/PlayerMode.h"
#include "state/TaskMode.h"
#include "state/format.h"

namespace {

constinit host::Fresh<long long> m_lastTimeFlag;  // server time of the player's last touch; 0 before the first

constexpr int taskDoneSound = 5000036;

// The levels of the main building at which the adviser's button shows.
constexpr int secretaryFrom = 9, secretaryTo = 20;

bool rewardWaits(const TaskPtr& task) { return task->server.status == TaskStatusType::COMPLETE; }

// The objective is followed by a green note if the reward waits, else by the progress, such as
// "(3/10)". A task without a positive maximum shows no progress.
std::string textOf(const TaskPtr& task) {
    const PlayerMission& now = task->server;
    const std::string text = g_tr(task->config->mission_objectives);
    if (rewardWaits(task)) return text + "(|<#0,255,0#>" + g_tr("taskGetReceive") + "|)";
    if (now.max_mission_number <= 0) return text;
    return text + "(" + gameTools::groupedCount(now.current_mission_number) + "/" +
           gameTools::groupedCount(now.max_mission_number) + ")";
}

// System messages are tried first, then voice messages, which show only who spoke, then plain
// text. Nick and content are free text, so they are put on one line and passed through `literal`
// before they join the markup.
std::string chatText(const ChatItem& item) {
    if (const auto announced = ChatMode::getSysInfo(item)) return *announced;
    const std::string nick = gameTools::literal(ChatMode::oneLine(item.nick));
    if (item.paraData && !item.paraData->filename.empty()) return g_tr("recvVoiceChatTips", {{"player", nick}});
    return "<#255,250,145#>" + nick + "：|" + gameTools::literal(ChatMode::oneLine(item.content));
}

// A toast when the main task is done. Only the home city has the line that shows it.
void tellOfReward(const std::vector<PlayerMission>& before) {
    const TaskPtr task = g_TaskMode->getGuideMainTask();
    if (!task || !rewardWaits(task)) return;
    // Compares with the list from before the change: the toast comes only when the task goes from
    // START to COMPLETE. A task that was already complete, or is new in the list, gives none.
    const auto was = std::ranges::find(before, task->server.id, &PlayerMission::id);
    if (was != before.end() && was->status == TaskStatusType::START)
        toast("taskDoneOutside", {{"task", g_tr(task->config->mission_objectives)}});
}

int mainCityLevel() { return g_PlayerBuildMode->getMainCityBuilding_lv(); }

// Both level limits are included. Without player info the button stays hidden.
bool isSecretaryBtnShow() {
    constexpr int off = 3;
    const auto info = g_playerInfoData->held();
    const int level = mainCityLevel();
    return info && info->secretary_status != off && level >= secretaryFrom && level <= secretaryTo;
}

void openMiniMap() {
    g_busyTip->show_1();
    g_AllianceMode->reqAllAllianceDataAsync([](const Reply& reply) {
        // The busy sign goes away whether or not the request succeeded; the map opens only with
        // the data.
        g_busyTip->hide_1();
        if (reply) smallMapLayer::open();
    });
}

// The bubble and the lights that draw a beginner's attention to the task line.
class Hint {
public:
    explicit Hint(OverlayNode& part)
        : bubble_(part.ui("Panel_ti")),
          glow_(*lightUp(part.ui("Image_1"), "Effect_ChangKuangShanGuang")),
          flow_(*lightUp(part.ui("Image_1"), "Effect_ChangKuangLiouGuang", "Effect_ChangKuangLiouGuang")) {
        lightUp(part.ui("Image_4_back"), "Effect_MeiZiXunHuan")->setScale(0.6);
        // The glow is set once here; `show` switches only the bubble and the flowing light.
        glow_.setVisible(isForPlayer());
        show(false);
    }

    static bool isForPlayer() {
        const auto player = g_PlayerMode->held();
        return player && player->level < data::setting(data::Setting::mission_tips_level_show);
    }

    void show(bool shown) {
        // The bubble pops up only when it was hidden, so repeated calls with true don't restart
        // the animation.
        if (shown && !bubble_.visible()) {
            bubble_.setScale(0.5);
            bubble_.run(stage::scaleTo(0.3, 1));
        }
        bubble_.setVisible(shown);
        flow_.setVisible(shown);
    }

private:
    Node &bubble_, &glow_, &flow_;
};

// The panel itself. It finds its nodes by their names in the layout, so renaming one there means
// changing it here as well.
class Chat : public OverlayPart<Chat> {
public:
    // `hint_` looks up nodes of the layout, so it relies on the base class having been constructed
    // first.
    Chat() : OverlayPart("zhuchengjiemian_03", gameTools::Place::leftBottom), hint_(*this) {
        hideUnderWindows(layout());
        // Both texts must exist before any refresh, because `taskUpdate` and `updateChatComponent`
        // use the pointers unchecked.
        task_ = gameTools::createRichText(ui<Label>("Text_5_0"), "");
        line_ = gameTools::createRichText(ui<Label>("Text_chat"), "");
        for (const char* frame : {"Image_1", "Image_12"}) regBtnCallback(frame, goToTask);
        actOn("Image_13", ChatLayer::open);
        actOn("Image_3", openMiniMap);
        actOn("Button_5", mianSkillView::createLayer);
        actOn("Image_2", collectLayer::open);
        actOn("Image_search", [this] {
            searchMasterView::open();
            if (finger_) finger_->setVisible(false);
        });
        // The main building may have outgrown the adviser while the button was still showing. A
        // tap then opens nothing but refreshes the panel, which hides the button in the city.
        actOn("Image_canmou",
              [] { mainCityLevel() > secretaryTo ? mainSurfaceChat::viewChangeShow() : RaidersMainView::open(); });
        lightUp(ui("Image_canmou"), "Effect_ShangChengTuBiaoBianKuangXunHuan");
        g_guideManager->registComponent(9999999, ui("Image_1"));
        g_guideManager->registComponent(9999998, ui("Image_search"));
        ChatMode::registePressSpeeking(ui("Image_6"), ui("Panel_anim"), isVoiceEnable);

        // `before` holds the missions as they were, which `tellOfReward` needs to notice the
        // moment of completion.
        g_TaskMode->changed.on(life(), [this](auto&, auto& before) {
            taskUpdate();
            if (!mapIs({m_MapEnum::home})) tellOfReward(before);
        });
        g_chatData->changed.on(life(), [this] { updateChatComponent(); });
    }

    void viewChangeShow() override {
        updateChatComponent();
        taskUpdate();
        const bool home = mapIs({m_MapEnum::home}), world = mapIs({m_MapEnum::world});
        const auto player = g_PlayerMode->held();
        for (const char* name : {"Image_3", "Image_2", "Image_search"}) ui(name).setVisible(world);
        ui("Button_5")
            .setVisible((home || world) && player &&
                        player->level >= data::setting(data::Setting::guide_open_lv_talent));
        // Left alone on the world map, where the button keeps the visibility it had.
        if (!world) ui("Image_canmou").setVisible(home && isSecretaryBtnShow());
        // Must come last, since the row is laid out from the visibility set above.
        vecBtnSort(world);
    }

    void checkTaskGuideHandShow() {
        // A touch at 100 counts as idle from 109 on. Before the first touch the flag is 0 and no
        // hint appears.
        const bool idle = *m_lastTimeFlag > 0 && g_clock->getCurServerTime() > *m_lastTimeFlag + 8;
        // The task frame is visible only in the city and with a task, so this test also rules out
        // other maps. A running guide step suppresses the hint as well.
        hint_.show(idle && ui("Image_1").visible() && Hint::isForPlayer() && !g_guideManager->getLastShowStep());
    }
    void onUpdateTaskGuideHand() {
        *m_lastTimeFlag = g_clock->getCurServerTime();
        hint_.show(false);
    }

    void taskUpdate() {
        const std::string text = mainSurfaceChat::taskText();
        const bool shown = !text.empty() && mapIs({m_MapEnum::home});
        for (const char* frame : {"Image_1", "Image_12"}) ui(frame).setVisible(shown);
        // The hint points at the task line and must not outlast it.
        if (!shown) hint_.show(false);
        task_->setRichText(text);
    }

    void createFindMosterHand() {
        if (!finger_) finger_ = makeFinger();
        finger_->setVisible(true);
        // Cancels the earlier timer, which would hide the finger too soon: called at second 0 and
        // again at second 6, the finger stays until 16, not 10.
        finger_->stop(fingerEnd_);
        fingerEnd_ = finger_->later(10, [this] { finger_->setVisible(false); });
    }

    void updateChatComponent() {
        const std::string channel = g_chatData->getChatType();
        const int unseen = g_chatData->getNewCount();
        Node& badge = ui("Panel_hong");
        // Only the world channel has a badge, and only for members of an alliance.
        badge.setVisible(unseen > 0 && channel == ChatType::World && g_AllianceMode->getSelfHaveAlliance());
        badge.get<Label>("Text_1").setText(std::to_string(unseen));
        ui("Image_6").setVisible(isVoiceEnable());

        // A channel without messages falls back on the last world message. That one is cleared in
        // either case, so it is offered only once.
        ChatItemPtr item = g_chatData->newest(channel);
        if (!item) item = g_chatData->getLastWorldChatItem();
        g_chatData->clearLastWorldChatItem();
        // The fallback may belong to another channel, and the sender may be on the blacklist. In
        // both cases the line keeps its earlier text.
        if (!item || item->type != channel || g_chatData->blackList.has(item->player_id)) return;
        const std::string text = chatText(*item);
        if (text.empty()) return;
        line_->setRichText(text);
        ui("Text_silence").setVisible(false);
    }

private:
    // Voice needs a battle map, a device that can record and a battle in progress. It is passed as
    // a function to the talk button, so it can be evaluated anew later.
    static bool isVoiceEnable() {
        return mapIs({m_MapEnum::guildwar, m_MapEnum::citybattle}) && audioRecorderHelper::isAudioRecordSupport() &&
               !g_chatData->runningBattle().empty();
    }

    static void goToTask() {
        const TaskPtr task = g_TaskMode->getGuideMainTask();
        // There may be no main task; the ordinary click sound is played then, and the null task is
        // handed on.
        g_musicManager->playEffect(task && rewardWaits(task) ? soundPath(taskDoneSound) : g_SOUNDS_SURE_PATH());
        g_TaskMode->guideToMainTask(task);
        g_guideManager->execute();
    }

    // Arranges the visible side buttons in a row. In the city it stands above the task line.
    void vecBtnSort(bool isWorld) {
        const Node& first = ui("Panel_dingwei");
        const double step = first.width() * 1.25;
        // With a marker 80 wide, the step is 100: neighbours stand 100 apart, and in the city the
        // whole row is 100 higher. Hidden buttons are skipped and leave no gap.
        Vec2 place = first.position() + Vec2{0, isWorld ? 0 : step};
        for (const char* name : {"Image_3", "Button_5", "Image_2", "Image_search", "Image_canmou"}) {
            if (!ui(name).visible()) continue;
            ui(name).setPosition(place);
            place.x += step;
        }
    }

    // The finger is a child of the search button, so it moves with the button and is hidden with
    // it.
    Node* makeFinger() {
        Node& button = ui("Image_search");
        auto* finger = button.make<Image>("homeImage_guide_finger.png");
        finger->setName("finger");
        finger->setAnchor(0.17, 0.97);  // the fingertip
        finger->setRotation(180);
        // Together with the half turn, mirroring turns the picture upside down without swapping
        // left and right, so the fingertip points down at the button.
        finger->setScale(-1, 1);
        const Vec2 place{button.width() / 2, button.height() / 2 + 30};
        finger->setPosition(place);
        finger->run(
            stage::forEver(stage::sequence({stage::moveTo(0.6, place + Vec2{0, 30}), stage::moveTo(0.6, place)})));
        return finger;
    }

    Hint hint_;
    gameTools::MarkupText *task_ = nullptr, *line_ = nullptr;
    Node* finger_ = nullptr;
    // The timer that will hide the finger, kept so that a new call can cancel it.
    int fingerEnd_ = 0;
};

}  // namespace

NodePtr mainSurfaceChat::create() { return Chat::create(); }
void mainSurfaceChat::viewChangeShow() { Chat::reshow(); }
void mainSurfaceChat::onUpdateTaskGuideHand() {
    if (Chat* chat = Chat::built()) chat->onUpdateTaskGuideHand();
}
void mainSurfaceChat::checkTaskGuideHandShow() {
    if (Chat* chat = Chat::built()) chat->checkTaskGuideHandShow();
}
void mainSurfaceChat::taskUpdate() {
    if (Chat* chat = Chat::built()) chat->taskUpdate();
}
// Works without the panel. The text is empty while the task data hasn't arrived or there is no
// main task, and `taskUpdate` hides the line on that.
std::string mainSurfaceChat::taskText() {
    const TaskPtr task = g_TaskMode->held() ? g_TaskMode->getGuideMainTask() : nullptr;
    return task ? textOf(task) : "";
}
void mainSurfaceChat::createFindMosterHand() {
    if (Chat* chat = Chat::built()) chat->createFindMosterHand();
}
void mainSurfaceChat::updateChatComponent() {
    if (Chat* chat = Chat::built()) chat->updateChatComponent();
}
void mainSurfaceChat::setChatBarVisible(bool isVisible) {
    if (Chat* chat = Chat::built()) chat->ui("Image_13").setVisible(isVisible);
}
// Null without a panel; otherwise the button is returned even when it is hidden on the current
// map.
Node* mainSurfaceChat::getActiveSkillBtn() {
    const Chat* chat = Chat::built();
    return chat ? &chat->ui("Button_5") : nullptr;
}
