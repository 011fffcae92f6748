/*
 * Lets the player search the world map for monsters and bosses and jump to what was found. Both
 * tabs share one level control, but each keeps its own level in g_MapCollectMode, and highest()
 * and level() go by the current tab. Monsters are listed anew after each successful search, while
 * the last boss is stored outside the window and is still there when the window is opened again.
 * Choosing a find moves the map there, points at it and closes the window.
 */
#include "doors/mapwindows.h"

#include <cmath>

#include "core/localization.h"
#include "core/resManager.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "doors/guide.h"
#include "doors/world.h"
#include "game/mapwindows/mapReplies.h"
#include "host/log.h"
#include "kit/BaseLayer.h"
#include "kit/CountControls.h"
#include "kit/Tabs.h"
#include "kit/airBox.h"
#include "kit/cellRows.h"
#include "kit/elementLook.h"
#include "state/MapCollectMode.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {

constexpr int topMonsterLevel = 26;
constexpr int gemsToFollow = 10;    // gems that a player must have to be led to a boss; they aren't spent
constexpr int goButtons = 9999700;  // plus the cell's number: the button's number in the tutorial's steps

// The table rows of a monster or boss that a search has found.
struct Beast {
    const data::Map_Element& element;
    const data::Npc& npc;
};
// Needs both the element's row and the row of its npc. Callers skip a find for which this is
// empty, so data that the tables don't know can't break the list.
std::optional<Beast> beastOf(const FoundNpc& found) {
    const data::Map_Element* element = g_data->map_element.find(found.element_id);
    if (const data::Npc* npc = element ? g_data->npc.find(element->npc_id) : nullptr) return Beast{*element, *npc};
    host::warnOnce("a search found the unknown element " + std::to_string(found.element_id));
    return {};
}

// The straight line in tiles, cut to a whole number: from (100, 100) to (103, 104) it is 5.
// Without player data it is 0.
std::string distanceFromHome(const FoundNpc& found) {
    const auto player = g_PlayerMode->GetData();
    const double tiles = player ? std::hypot(found.x - player->x, found.y - player->y) : 0;
    return gameTools::groupedCount(static_cast<int>(tiles)) + g_tr("worldmap_KM");
}

class searchItemView : public BaseWidget {
public:
    searchItemView(int index, const FoundNpc& found, const data::Npc& npc, std::function<void()> go) {
        LoadUI("monster_resources_list2");
        ui<Image>("picture").setPath(resManager::getResPath(npc.img_mail));
        ui<Label>("name").setText(g_tr(npc.monster_name));
        ui<Label>("level").setText("Lv." + std::to_string(npc.monster_lv));
        ui<Label>("distance").setText(g_tr("menu_distance") + distanceFromHome(found));
        g_guideManager->registComponent(goButtons + index, ui("btn_go"));
        actOn("btn_go", [this, go = std::move(go)] {
            // The third cell's button starts as 9999703. A tap registers it as 9999701, the first
            // cell's number, and that has to happen before go(), which closes the window.
            g_guideManager->registComponent(goButtons + 1, ui("btn_go"));  // the tutorial accepts any monster
            go();
        });
    }
};

class SearchMasterWindow : public BaseLayer {
public:
    SearchMasterWindow() {
        loadUI("monster_resources_main");
        closeOn("btn_close");
        tabs_.wire(*this, {"tab_monsters", "tab_boss"}, [this](int tab) { showTab(Tab(tab)); });
        actOn("btn_search", [this] { searchMonsters(); });
        actOn("btn_search_boss", [this] { searchBoss(); });
        actOn("btn_go_boss", [this] { goTo(foundBoss()); });
        // Forgetting the boss lets searchBoss ask for the same level again, which it refuses while
        // that boss is known.
        actOn("btn_clear", [this] {
            g_MapCollectMode->SetBossData({});
            showBoss();
        });
        setText("price", gameTools::groupedCount(static_cast<int>(data::setting(data::Setting::search_boss_cost))));
        levels_.bind(ui("levels"), [this](int wanted) { setLevel(wanted); });
        tabs_.select(monsters);
        // highest() depends on the current tab, so the monsters tab has to be selected before this
        // line.
        if (highest() < topMonsterLevel) setText("hint", g_tr("slideToSelectMonsterLv", {{"level", highest()}}));
        // A task may have set a level that the player can't fight yet. It is kept until the player can.
        if (!g_MapCollectMode->GetMonsterSearchLevel()) setLevel(highest());
    }

    void searchMonsters() {
        const Reply reply = search("Map/findNpc", {{"level", level()}});
        if (!reply) return;
        auto& list = ui<ListView>("list");
        list.clear();
        // Counts only the monsters that the tables know, so the cells' numbers have no gaps. If
        // none is known, the note for an empty result shows.
        int count = 0;
        for (const FoundNpc& found : reply.data["npc"].as<std::vector<FoundNpc>>()) {
            // The find is copied, because the list it comes from is gone after the loop.
            const auto go = [this, found] { goTo(found); };
            if (const auto beast = beastOf(found))
                addToRows(list, std::make_shared<searchItemView>(++count, found, beast->npc, go), 2);
        }
        ui("none").setVisible(count == 0);
        // Runs the tutorial once per window, after the first search that got an answer. A failed
        // search returns earlier and doesn't use up that one time.
        if (!std::exchange(listed_, true)) g_guideManager->execute();
    }

private:
    enum Tab { monsters, boss };

    // The tab must already be the current one in tabs_, since highest() and level() look there and
    // not at the parameter.
    void showTab(Tab tab) {
        ui("monsters").setVisible(tab == monsters);
        ui("boss").setVisible(tab == boss);
        ui("hint").setVisible(tab == monsters);
        setText("highest", "/" + std::to_string(highest()));
        levels_.show(level(), highest());
        if (tab == boss) showBoss();
    }

    // ---- the level to search for; each tab has its own

    int highest() const {
        const auto player = g_PlayerMode->GetData();
        const int beaten = player ? player->monster_lv : 0;
        // For monsters one level above the best one beaten, up to the top: 7 gives 8, and 26 stays
        // 26. For bosses the beaten level itself, so 0 means that no boss can be searched for yet.
        return tabs_.current() == monsters ? std::clamp(beaten + 1, 1, topMonsterLevel) : beaten;
    }

    int level() const {
        const std::optional<int> wanted =
            tabs_.current() == monsters ? g_MapCollectMode->GetMonsterSearchLevel() : g_MapCollectMode->GetBossLevel();
        // A stored level above the limit is lowered for use but stays stored: with 12 stored and a
        // limit of 8, this gives 8 until the limit rises.
        return std::min(wanted.value_or(highest()), highest());
    }

    void setLevel(int wanted) {
        // With a limit of 0 there is no valid level. Nothing is stored, and std::clamp below isn't
        // called with an upper bound under its lower one.
        if (highest() < 1) return levels_.show(0, 0);
        const int level = std::clamp(wanted, 1, highest());
        tabs_.current() == monsters ? g_MapCollectMode->SetMonsterSearchLevel(level)
                                    : g_MapCollectMode->SetBossLevel(level);
        levels_.show(level, highest());
    }

    // Searches around the view. If the world map isn't shown, the window closes.
    Reply search(std::string_view method, Json fields) {
        // Both callers stop at a failed reply, so after close() nothing more is done with the
        // window.
        if (!worldMap().shown()) {
            close();
            return {};
        }
        fields["blockId"] = worldMap().getCurrentShowCenterAreaID();
        return g_vhHttp->ask(method, std::move(fields));
    }

    void goTo(const FoundNpc& found) {
        worldMap().goTo({found.x, found.y});
        worldMap().pointAt({found.x, found.y}, found.element_id);
        close();
    }

    // ---- the boss. The last one found is kept, so that the player doesn't pay for it twice

    static FoundNpc foundBoss() { return g_MapCollectMode->GetBossData().as<FoundNpc>(); }
    static std::optional<Beast> knownBoss() {
        return g_MapCollectMode->GetBossData() ? beastOf(foundBoss()) : std::nullopt;
    }

    // A known boss of the chosen level ends the search before the server is asked. If the server
    // finds none, the earlier boss stays; otherwise the first one in the answer replaces it.
    void searchBoss() {
        if (highest() < 1) return toast("MapBuildLevel", Ctp::warning, {{"lv", 1}});
        // Stores the level in use, which may so far have been just the default or a lowered value.
        setLevel(level());
        if (const auto known = knownBoss(); known && known->element.level == level()) return toast("searchSameLevel");
        const Reply reply = search("Map/findItem", {{"elementId", data::kBossElements + level()}});
        if (!reply) return;
        if (reply.data["npc"].size() == 0) return toast("noBossFind");
        g_MapCollectMode->SetBossData(reply.data["npc"].at(0));
        showBoss();
    }

    // A stored boss whose element the tables don't know is shown as not found.
    void showBoss() {
        const auto known = knownBoss();
        ui("found").setVisible(known.has_value());
        ui("unfound").setVisible(!known);
        if (!known) return;
        const FoundNpc found = foundBoss();
        const data::Map_Element& row = known->element;
        // The durability found is what the boss has left, so the bar needs this row for
        // comparison. Without the row it shows 0.
        const data::Npc* whole = g_data->npc.find(data::kBossNpcs + row.level);
        showElementLook(ui("figure"), row.id, 1.2);
        ui<Image>("boss_head").setPath(resManager::getResPath(row.img_boss_head));
        ui<LoadingBar>("boss_life").setPercent(whole ? data::bossLife(*whole, found.durability) : 0);
        setText("boss_name", g_tr(row.name));
        setText("boss_level", "Lv." + std::to_string(row.level));
        setText("boss_place", localization::fill("x:%d y:%d", {found.x, found.y}));
        setText("boss_power",
                g_tr("searchCommondPower", {{"power", gameTools::groupedCount(known->npc.recommand_power)}}));
        setText("boss_distance", g_tr("menu_distance") + ": " + distanceFromHome(found));
        ui<Button>("btn_go_boss").setEnabled(g_PlayerMode->getDiamonds() >= gemsToFollow);
    }

    Tabs tabs_;
    CountControls levels_;
    bool listed_ = false;
};

}  // namespace

void searchMasterView::open() {
    const auto window = std::make_shared<SearchMasterWindow>();
    // The window joins the scene before the first search, because that search can already close
    // it.
    g_sceneManager->addNodeForUI(window);
    window->searchMonsters();
}
