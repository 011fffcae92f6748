#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "data/settings.h"
#include "data/tables.h"
#include "game/frame/OverlayPart.h"
#include "game/frame/changeMapScene.h"
#include "game/frame/overlay.h"
#include "game/guide/guideManager.h"
#include "host/fresh.h"
#include "kit/richText.h"
#include "state/AllianceMode.h"
#include "state/ChatData.h"
#include "state/PlayerMode.h"
#include "state/TaskMode.h"

namespace {

constinit host::Fresh<long long> m_lastTimeFlag;  // when the player last touched something; 0 before the first time

constexpr int hintLevelSetting = 49;
constexpr int taskDoneSound = 5000036;
constexpr int sharedReport = 5;  // the kind of `data` that a player sends; all others are announcements

bool rewardWaits(const TaskPtr& task) { return task->server.status == TaskStatusType::COMPLETE; }

std::string taskText(const TaskPtr& task) {
    const PlayerMission& now = task->server;
    const std::string text = g_tr(task->config->mission_objectives);
    if (rewardWaits(task)) return text + "(|<#0,255,0#>" + g_tr("taskGetReceive") + "|)";
    if (now.max_mission_number <= 0) return text;
    return text + "(" + std::to_string(now.current_mission_number) + "/" + std::to_string(now.max_mission_number) + ")";
}

std::string chatText(const ChatItem& item) {
    const std::string nick = gameTools::literal(item.nick);
    if (item.paraData && !item.paraData->filename.empty()) return g_tr("recvVoiceChatTips", {{"player", nick}});
    return "<#255,250,145#>" + nick + "：|" + gameTools::literal(item.content);
}

class Chat : public OverlayPart<Chat> {
public:
    Chat() : OverlayPart("zhuchengjiemian_03", gameTools::Place::leftBottom) {
        hideUnderWindows(layout());
        task_ = gameTools::createRichText(ui<Label>("Text_5_0"), "");
        line_ = gameTools::createRichText(ui<Label>("Text_chat"), "");
        regBtnCallback("Image_1", [] {
            const TaskPtr task = g_TaskMode->getGuideMainTask();
            g_musicManager->playEffect(task && rewardWaits(task) ? soundPath(taskDoneSound) : g_SOUNDS_SURE_PATH());
            g_TaskMode->guideToMainTask(task);
            g_guideManager->execute();
        });
        g_guideManager->registComponent(9999999, ui("Image_1"));
        glow_ = glow("Effect_ChangKuangShanGuang", "Animation1");
        flow_ = glow("Effect_ChangKuangLiouGuang", "Effect_ChangKuangLiouGuang");
        glow_->setVisible(isBeginner());
        showHint(false);

        g_TaskMode->changed.on(life(), [this](auto&, auto&) { taskUpdate(); });
        g_chatData->changed.on(life(), [this] { updateChatComponent(); });
    }

    void viewChangeShow() override {
        updateChatComponent();
        taskUpdate();
    }

    void checkTaskGuideHandShow() {
        const bool idle = *m_lastTimeFlag > 0 && g_clock->getCurServerTime() > *m_lastTimeFlag + 8;
        showHint(idle && isBeginner() && !g_guideManager->getLastShowStep());
    }
    void onUpdateTaskGuideHand() {
        *m_lastTimeFlag = g_clock->getCurServerTime();
        showHint(false);
    }

private:
    static bool isBeginner() {
        const auto player = g_PlayerMode->held();
        return player && player->level < data::setting(hintLevelSetting);
    }

    Node* glow(std::string_view animation, std::string_view clip) {
        Node& frame = ui("Image_1");
        const auto light = gameTools::LoadVelaAni(animation);
        light->setPosition(frame.width() / 2, frame.height() / 2);
        light->play(clip, stage::Armature::looped);
        return frame.add(light);
    }

    void showHint(bool shown) {
        Node& bubble = ui("Panel_ti");
        if (shown && !bubble.visible()) {
            bubble.setScale(0.5);
            bubble.run(stage::scaleTo(0.3, 1));
        }
        bubble.setVisible(shown);
        flow_->setVisible(shown);
    }

    void taskUpdate() {
        const TaskPtr task = g_TaskMode->held() ? g_TaskMode->getGuideMainTask() : nullptr;
        ui("Image_1").setVisible(task && mapIs({m_MapEnum::home}));
        task_->setRichText(task ? taskText(task) : "");
    }

    void updateChatComponent() {
        const std::string channel = g_chatData->getChatType();
        const int unseen = g_chatData->getNewCount();
        Node& badge = ui("Panel_hong");
        badge.setVisible(unseen > 0 && channel == ChatType::World && g_AllianceMode->getSelfHaveAlliance());
        badge.get<Label>("Text_1").setText(std::to_string(unseen));

        ChatItemPtr item = g_chatData->getLastWorldChatItem();
        if (const auto items = g_chatData->held(channel); !items.empty()) item = items.back();
        g_chatData->clearLastWorldChatItem();
        if (!item || item->type != channel || g_chatData->blackList.has(item->player_id)) return;
        const long long kind = item->data["type"].integer();
        if (kind == 0 || kind == sharedReport) line_->setRichText(chatText(*item));
    }

    gameTools::MarkupText *task_ = nullptr, *line_ = nullptr;
    Node *glow_ = nullptr, *flow_ = nullptr;  // around the task: for beginners, and with the hint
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
