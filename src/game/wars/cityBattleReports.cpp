// The reports of the city battle, after the fight at the gates and at the end.
#include <cmath>

#include "core/localization.h"
#include "core/musicManager.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "doors/wars.h"
#include "kit/BaseLayer.h"
#include "kit/gameTools.h"
#include "kit/playerIcon.h"
#include "kit/richText.h"
#include "stage/layout.h"
#include "state/CityBattleMode.h"
#include "state/format.h"
#include "state/war/WarState.h"

namespace {

using S = StatusType;

std::string whole(double number) { return gameTools::groupedCount(std::llround(std::floor(number))); }

// At most one report of each kind is open. `Show` opens it if necessary and fills it with the newest record.
template <class View>
class CityReport : public BaseLayer {
public:
    static void Show() {
        const auto battle = warState(War::city).info.held();
        if (!battle) return;
        View* open = theOpen<View>();
        (open ? open : openOnly<View>())->fill(*battle);
    }

protected:
    static void showCamp(Node& side, int camp) {
        const data::Country_camp_list* row = g_data->country_camp_list.find(camp);
        side.get<Label>("name").setText(row ? g_tr(row->camp_name) : g_tr("guild_war_get_nothing"));
        side.get<Image>("flag").setPath(row ? resManager::getResPath(row->camp_pic) : "");
    }

    void stampOnce(std::string_view animation, std::string_view clip) {
        if (std::exchange(stamped_, clip) == clip && !ui("stamp").children().empty()) return;
        ui("stamp").removeChildren();
        ui("stamp").add(gameTools::LoadVelaAni(animation))->play(clip);
        g_musicManager->playEffect("sound/siege_drums.ogg");
    }

    // Fetches the round, so that the map of the camps shows the city's new holder.
    void leave(void (*onwards)()) {
        CityBattleMode::round().RequestData_Async();
        close();
        onwards();
    }
    static void home() {
        g_sceneManager->clearAllNodeForUI();  // windows below this one belong to the battle, too
        changeMapScene::changeToHome();
    }

    const WarState& war_ = warState(War::city);

private:
    std::string stamped_;  // the clip of the stamp that is shown
};

class DoorReport : public CityReport<DoorReport> {
public:
    DoorReport() {
        every(1, [this] { tick(); });
        // The camps of the second round may be named only when the first one has been evaluated.
        warState(War::city).info.changed.on(life(), [this](const BattleInfo& now, const BattleInfo& before) {
            if (now.attack_camp != before.attack_camp || now.defend_camp != before.defend_camp) fill(now);
        });
    }

    void fill(const BattleInfo& battle) {
        const int own = static_cast<int>(war_.sideId());
        const bool goesOn = own == battle.attack_camp || own == battle.defend_camp;
        if (std::exchange(goesOn_, goesOn) != goesOn) load();
        if (goesOn) {
            showSide(ui("attack"), battle.attack_camp);
            showSide(ui("defend"), battle.defend_camp);
        } else {
            showSide(ui("own"), own);
        }
        showWait();
    }

private:
    static constexpr int wait = 10, patience = 3 * wait;

    void load() {
        removeChildren();
        loadUI(*goesOn_ ? "guildwar1_main1" : "guildwar1_main1_xin2");
        countdown_ = gameTools::createRichText(ui<Label>("countdown"), "");
        closeOn("btn_done", [this] {
            if (*goesOn_) g_musicManager->playEffect(g_SOUNDS_CANCLE_PATH());
            if (!*goesOn_ || isSettling() || war_.status() == S::STATUS_FINISH) return leave(home);
            leave([] { changeBattleScene::reloadMap(War::city); });
        });
    }

    void showSide(Node& side, int camp) {
        showCamp(side, camp);
        auto& list = side.get<ListView>("list");
        list.clear();
        const TopPlayers& top = war_.info.GetTopPlayerData();
        const auto players = top.find(std::to_string(camp));
        if (players == top.end()) return;
        for (const TopPlayer& player : players->second) {
            Node& row = *list.append(stage::loadLayout("guildwar_top_player"));
            row.get<Label>("rank").setText(std::to_string(list.count()));
            row.get<Label>("nick").setText(player.nick);
            row.get<Label>("kills").setText(*goesOn_ ? gameTools::groupedCount(player.kill_soldier)
                                                     : whole(player.score));
            loadPlayerIcon(row.get("head"), player.avatar_id);
        }
    }

    bool isSettling() const { return war_.status() == S::STATUS_CLAC_SEIGE || war_.status() == S::STATUS_CLAC_MELEE; }

    // Closes when the player has left the map, because elsewhere no news of the battle would end the wait.
    void tick() {
        if (changeMapScene::getCurrentMapStatus() != war_.mode.map) return close();
        ++waited_;
        showWait();
    }

    // The countdown is repeated until the server has evaluated the fight. After three countdowns the
    // player may leave anyway.
    void showWait() {
        const bool settling = isSettling(), held = settling && waited_ <= patience;
        ui("btn_done").setVisible(!held);
        countdown_->setVisible(held);
        countdown_->setRichText(g_tr("city_battle_close_time", {{"num", wait - waited_ % wait}}));
        if (!settling) stampOnce("Effect_KuaFuYinZhang", *goesOn_ ? "JiPo" : "ShiJianOver");
    }

    std::optional<bool> goesOn_;  // whether the player's camp fights in the second round
    gameTools::MarkupText* countdown_ = nullptr;
    int waited_ = 0;
};

class Finish : public CityReport<Finish> {
public:
    Finish() {
        loadUI("guildwar1_main1_xin1");
        closeOn("btn_done", [this] {
            g_musicManager->playEffect(g_SOUNDS_CANCLE_PATH());
            leave(home);
        });
    }

    void fill(const BattleInfo& battle) {
        const auto show = [&](Node& side, int camp, double score) {
            showCamp(side, camp);
            side.get<Label>("score").setText(whole(camp ? score : 0));
            side.get<Label>("kills").setText(gameTools::groupedCount(battle.killsOfCamp(camp)));
            side.get("won").setVisible(camp > 0 && battle.win_camp == camp);
            side.get("lost").setVisible(battle.win_camp > 0 && battle.win_camp != camp);
        };
        show(ui("attack"), battle.attack_camp, battle.attack_score);
        show(ui("defend"), battle.defend_camp, battle.defend_score);
        stampOnce("Effect_KuaFuZhanChangHuiHeShengLiShiBai", battle.win_camp == war_.sideId() ? "ShengLi" : "ShiBai");
    }
};

}  // namespace

void CityDoorReport::Show() { DoorReport::Show(); }
void CityBattleFinish::Show() { Finish::Show(); }
