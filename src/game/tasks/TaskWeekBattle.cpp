/*
 * Shows the alliance's weekly battle task with its progress and reward. Opening the window asks
 * the server for the task, and the reply supplies an id, a status and a count. The id leads to a
 * quest in the data tables, and the quest's reward id leads to the drop whose entries become
 * icons. The same request is also hooked to whenCaughtUp, so filling the window has to work more
 * than once.
 */
#include "doors/tasks.h"

#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "kit/BaseLayer.h"
#include "kit/DropItemView.h"
#include "kit/HelpInfoBox.h"
#include "state/format.h"

namespace {

// The field "guildMission" of the reply.
struct GuildMission {
    int missionId{}, missionStatus{}, count{};
};

// A counted quest gives done/needed, such as 1,200/5,000 for a count of 1200 and a num_value of
// 5000. A conquest quest gives the text of its status, or an empty text for a status outside 1 to
// 3.
std::string progressText(const data::Alliance_quest& quest, const GuildMission& mission) {
    constexpr int conquest = 3;  // has no count, only a status
    if (quest.alliance_quest_type != conquest)
        return gameTools::groupedCount(mission.count) + "/" + gameTools::groupedCount(quest.num_value);
    switch (mission.missionStatus) {
        case 1:
            return g_tr("weekBattleTaskUnfinish");
        case 2:
            return g_tr("weekBattleTaskFinish");
        case 3:
            return g_tr("weekBattleTaskCampChanged");
        default:
            return {};
    }
}

class TaskWeekBattleWindow : public BaseLayer {
public:
    TaskWeekBattleWindow() {
        constexpr int picture = 1031092, help = 55;
        loadUI("task_index_new1");
        closeOn("btn_close");
        actOn("btn_help", [] { HelpInfoBox::show(help); });
        ui<Image>("Image_1").setPath(resManager::getResPath(picture));
        whenCaughtUp([this] { fetch(); });
        fetch();
    }

private:
    void fetch() {
        post(
            "Guild_Mission/showGuildMission", {},
            [this](const Reply& reply) {
                // A failed request leaves the window as it was.
                if (!reply) return;
                const Value mission = reply.data["guildMission"];
                updateUI({static_cast<int>(mission["missionId"].integer()),
                          static_cast<int>(mission["missionStatus"].integer()),
                          static_cast<int>(mission["count"].integer())});
            },
            Busy::yes);
    }

    void updateUI(const GuildMission& mission) {
        const data::Alliance_quest* quest = g_data->alliance_quest.find(mission.missionId);
        if (!quest) return;
        setText("Text_desc", g_tr(quest->name, {{"num", gameTools::groupedCount(quest->num_value)}}));
        setText("Text_progress", progressText(*quest, mission));
        const data::Drop* reward = g_data->drop.find(quest->alliance_quest_reward);
        if (!reward) return;
        // updateUI can run again on the same window, and without this the icons would pile up.
        ui<ListView>("ListView_1").clear();
        for (const data::DropEntry& entry : reward->drop_data) {
            auto icon = std::make_shared<DropItemView>(entry.type, entry.id, entry.num);
            icon->enableTip();
            ui<ListView>("ListView_1").append(icon);
        }
    }
};

}  // namespace

void TaskWeekBattle::open() { openWindow<TaskWeekBattleWindow>(); }
