/*
 * Shows a monster, a boss or the treasure on a tile and carries out the player's decision to
 * attack, rally or fetch. The mapMenus functions choose the order that fits and pass it to create,
 * which looks up the rows of the element and its npc and opens the panel. The panel checks the
 * player's level, and its button closes it before running the order with a copy of the record.
 * hunt and rallyAgainst then let the player choose an army before the march is posted, while fetch
 * posts at once.
 */
#include "game/mapwindows/mapBuildInfoLayer.h"

#include <algorithm>

#include "core/Consts.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "core/resManager.h"
#include "core/vhHttpEx.h"
#include "data/tables.h"
#include "doors/army.h"
#include "doors/guide.h"
#include "doors/mapwindows.h"
#include "doors/warhall.h"
#include "doors/world.h"
#include "kit/BaseLayer.h"
#include "kit/DropItemView.h"
#include "kit/airBox.h"
#include "state/AllianceMode.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"
#include "state/format.h"

// The window of a monster, a boss or the jade: its strength, its spoils, and the button that sends an army.

namespace {

using battleManager::postAndRefresh;
using Kind = data::m_MapOriginType;

void hunt(const BuildServerData& monster) {
    battleSettingView::createLayer({.x = monster.x,
                                    .y = monster.y,
                                    .fightType = Consts::FightType::Monster,
                                    .powerType = Consts::FightCostPowerType::CostNpc,
                                    .isJiJie = false,
                                    .viewed = {}},
                                   [monster](long long army, bool useMove) {
                                       Json fields = {{"x", monster.x}, {"y", monster.y}, {"armyId", army}};
                                       fields["useMove"] = useMove ? 1 : 0;
                                       // Read once before the request, so that the quick march and
                                       // the tutorial's next step depend on the same answer.
                                       const bool lesson = g_guideManager->getLastShowStep();
                                       // In the tutorial the army arrives within seconds.
                                       if (lesson) fields["quickMove"] = 1;
                                       battleManager::postMarch("map/gotoAttackNpc", std::move(fields));
                                       if (lesson) g_guideManager->execute();
                                   });
}

void rallyAgainst(const BuildServerData& boss) {
    // Two windows in turn: the first gives the waiting time, the second the army. The inner lambda
    // keeps wait until the army is chosen, since both go into one request.
    BattleCollectTimeView::open([boss](int wait) {
        battleSettingView::createLayer({.x = boss.x,
                                        .y = boss.y,
                                        .fightType = Consts::FightType::Monster,
                                        .powerType = Consts::FightCostPowerType::CostTeam,
                                        .isJiJie = true,
                                        .viewed = {}},
                                       [boss, wait](long long army, bool) {
                                           battleManager::postMarch(
                                               "map/startGather",
                                               {{"x", boss.x}, {"y", boss.y}, {"armyId", army}, {"time", wait}});
                                       });
    });
}

void fetch(const BuildServerData& treasure) {
    postAndRefresh("map/gotoFetchItem", {{"x", treasure.x}, {"y", treasure.y}});
}

class InfoPanel : public BaseLayer {
public:
    InfoPanel(const data::Map_Element& row, const data::Npc& npc, const BuildServerData& build,
              mapBuildInfoLayer::Orders orders)
        : row_(row), build_(build), orders_(std::move(orders)) {
        loadUI("monster");
        closeOn("mask");
        closeOn("btn_close");
        closeOn("body");
        setText("title", g_tr(npc.monster_name));
        setText("level", "Lv." + std::to_string(npc.monster_lv));
        setText("place", "x:" + std::to_string(build.x) + " y:" + std::to_string(build.y));
        setText("power", g_tr("MapCanGoPowerStr") + gameTools::groupedCount(npc.recommand_power));
        setText("drops", g_tr(treasure() ? "MapBuildGetHSBTitle" : "MapBuildDrop"));
        ui<Image>("picture").setPath(resManager::getResPath(npc.img));
        showDrops(npc);
        allow(npc);
        const auto mark = [this] {
            g_musicManager->playEffect(g_SOUNDS_CANCLE_PATH());
            collectLayer::add({build_.x, build_.y}, &row_, &build_);
        };
        // mark plays its own sound, so the tap itself is silent.
        actOn("btn_mark", mark, Taps::silent);
        // Registered in the constructor, so that the tutorial can find the button when onEnter
        // runs execute.
        g_guideManager->registComponent(attackButton, ui("btn_attack"));
    }

private:
    static constexpr int attackButton = 9999988;  // the button's number in the tutorial's steps
    bool boss() const { return row_.origin_id == Kind::monster_boss; }
    bool treasure() const { return row_.origin_id == Kind::heshibi; }
    void onEnter() override { g_guideManager->execute(); }

    void showDrops(const data::Npc& npc) {
        auto& list = ui<ListView>("list");
        for (const data::DropKind& drop : npc.drop_show) {
            auto icon = std::make_shared<DropItemView>(drop.type, drop.id, 1);
            icon->setCountEnabled(false);
            icon->enableTip();
            // Fits the icon to the height of the list: 120 for the list and 150 for the icon give
            // 0.8.
            icon->setScale(list.height() / icon->height());
            list.append(icon);
        }
    }

    // A player may attack a monster only after beating those of lower levels.
    void allow(const data::Npc& npc) {
        const auto player = g_PlayerMode->GetData();
        const int beaten = player ? player->monster_lv : 0, needed = data::levelToBeatFirst(row_, npc);
        // Without player data the button stays hidden even if needed is 0. With needed 5, beaten 4
        // hides it and 5 shows it.
        const bool able = player && beaten >= needed;
        auto& button = ui<Button>("btn_attack");
        button.setVisible(able);
        button.setCaption(g_tr(boss() ? "collectionBattle" : treasure() ? "MapBuildGetHSB" : "MapBuildFight"));
        actOn("btn_attack", [this] { act(); });
        auto& say = ui<Label>("needed");
        // The button is hidden here, so the label names the level that must be beaten first.
        if (!able) return say.setText(g_tr("MapBuildLevel", {{"lv", needed}}));
        say.setText(treasure() ? "" : g_tr(boss() ? "MapCanFBossDesc" : "MapCanFNpcDesc"));
        say.setColor(boss() ? Consts::ColorType::Red : Consts::ColorType::Green);
    }

    void act() {
        // Only a rally needs the hall and an alliance. A refusal returns before close, so the
        // panel stays open.
        if (boss()) {
            if (!g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::battleHall))
                return toast("MapJJError", Ctp::error);
            if (!g_AllianceMode->getSelfHaveAlliance()) return toast("battleHallNoAlliance", Ctp::error);
        }
        // Copied to locals, because close may end the panel and its members before the order runs.
        const BuildServerData build = build_;
        const auto go = boss() ? orders_.rally : orders_.attack;
        if (!boss()) g_guideManager->execute();
        close();
        // An order that the opener left out is empty: monsters and the treasure set only attack,
        // bosses only rally.
        if (go) go(build);
    }

    // The row is only referenced and must outlive the panel; the record and the orders are the
    // panel's own.
    const data::Map_Element& row_;
    const BuildServerData build_;
    const mapBuildInfoLayer::Orders orders_;
};

}  // namespace

void mapBuildInfoLayer::create(const BuildServerData& build, Orders orders) {
    const data::Map_Element* row = g_data->map_element.find(build.map_element_id);
    const data::Npc* npc = row ? g_data->npc.find(row->npc_id) : nullptr;
    // Nothing opens if the element or its npc isn't in the tables.
    if (npc) openWindow<InfoPanel>(*row, *npc, build, std::move(orders));
}

void mapMenus::onClick_SmallMonster(const data::Map_Element&, const BuildServerData& build) {
    mapBuildInfoLayer::create(build, {.attack = hunt});
}

void mapMenus::onClick_BossMonster(const data::Map_Element&, const BuildServerData& build) {
    mapBuildInfoLayer::create(build, {.rally = rallyAgainst});
}

void mapMenus::onClick_Heshibi(const data::Map_Element&, const BuildServerData& build) {
    // The panel comes only when battleHasAvoidMsgShow calls back, so the lambda keeps its own copy
    // of the record.
    battleManager::battleHasAvoidMsgShow([build] { mapBuildInfoLayer::create(build, {.attack = fetch}); });
}
