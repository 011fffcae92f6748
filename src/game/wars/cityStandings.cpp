/*
 * Provides the windows for the standings of the city battle: occupied cities, title holders and
 * rewards. The first two read models of CityBattleMode and request them only when they are stale,
 * while the rewards are asked for directly each time. A view fills its list from such data and
 * rebuilds it when newer data arrives. The address for the rewards serves two purposes: a post
 * with an empty object asks for the states of the steps, and one with an id claims that step. The
 * dot that announces waiting rewards uses the same states.
 */
#include "game/wars/cityStandings.h"

#include "core/clock.h"
#include "core/localization.h"
#include "data/tables.h"
#include "game/wars/warParts.h"
#include "game/wars/warReplies.h"
#include "host/fresh.h"
#include "kit/BaseLayer.h"
#include "kit/HelpInfoBox.h"
#include "kit/Tabs.h"
#include "kit/airBox.h"
#include "kit/cellRows.h"
#include "kit/rewardStrip.h"
#include "kit/rewards.h"
#include "kit/richText.h"
#include "state/CityBattleMode.h"
#include "state/format.h"

namespace {

// ---- occupation

class Occupation : public BaseLayer {
public:
    Occupation() {
        loadUI("CityBattle_popup03");
        closeOn("btn_close");
        closeOn("btn_confirm");
        // Empties the figures of each card before data arrives. The layout must have a card for
        // each camp from 1 to wars::camps, as the result of cardOf isn't checked here.
        for (int camp = 1; camp <= wars::camps; ++camp) {
            wars::showCampFlag(cardOf(camp)->get<Image>("flag"), camp);
            showFigures(*cardOf(camp), "", "");
        }
        auto& occupation = CityBattleMode::occupation();
        // Subscribes before the request below, so that its answer reaches show.
        occupation.changed.on(life(), [this](const CityOccupation& now, const auto&) { show(now); });
        whenCaughtUp([&occupation] {
            if (occupation.isStale()) occupation.request({}, Busy::yes);
        });
        occupation.isStale() ? occupation.request({}, Busy::yes) : show(*occupation.held());
    }

private:
    // Gives null for a camp without a card. show relies on this to skip camps that the layout
    // doesn't know.
    Node* cardOf(int camp) const { return find("camp_" + std::to_string(camp)); }

    static void showFigures(Node& card, const std::string& cities, const std::string& score) {
        card.get<Label>("count").setText(g_tr("city_battle_occupy_count", {{"num", cities}}));
        card.get<Label>("score").setText(g_tr("city_battle_occupy_score", {{"score", score}}));
    }

    static std::string lineOf(const CityOccupation::Battle& battle) {
        // The fields are joined without padding, so the year 2024, month 3 and day 5 give
        // "2024-3-5".
        const Clock::Fields day = g_clock->localFields(battle.start_time);
        const data::Country_city_map* city = g_data->country_city_map.find(battle.city_id);
        return g_tr("city_battle_occupy_item", {{"time", std::to_string(day.year) + "-" + std::to_string(day.month) +
                                                             "-" + std::to_string(day.day)},
                                                {"camp", wars::campName(battle.win_camp)},
                                                {"city", city ? g_tr(city->ctiy_name) : "X"},
                                                {"score", city ? gameTools::groupedCount(city->point) : "?"}});
    }

    void show(const CityOccupation& occupation) {
        for (const CityOccupation::Camp& camp : occupation.camp_data)
            if (Node* card = cardOf(camp.camp_id))
                showFigures(*card, gameTools::groupedCount(camp.city_number), gameTools::groupedCount(camp.camp_score));

        // Works on a copy, because the occupation belongs to the model. Battles without a winner
        // are dropped and the newest come first. The hint for an empty list depends on what is
        // left after that.
        auto battles = occupation.cityBattle_data;
        std::erase_if(battles, [](const CityOccupation::Battle& battle) { return battle.win_camp <= 0; });
        std::ranges::stable_sort(battles, std::greater(), &CityOccupation::Battle::start_time);
        ui("Text_none").setVisible(battles.empty());
        ListView& list = ui<ListView>("ListView_1");
        list.clear();
        for (const CityOccupation::Battle& battle : battles) {
            const auto row = std::make_shared<BaseWidget>();
            gameTools::createRichText(row->LoadUI("CityBattle_popup03_list1").get<Label>("line"), lineOf(battle));
            list.append(row);
        }
    }
};

// ---- titles

struct LastShown {
    // Written by show and read when the window opens on stale data and when the ranking has
    // arrived.
    int tab = 0;
};
constinit host::Fresh<LastShown> last;

class TitleRow : public BaseWidget {
public:
    // A null holder stands for a vacant place: the row then shows the place and a text in place of
    // the name, and skips the grade, score and emblem.
    TitleRow(int place, const CityBattleRank* holder) {
        constexpr int highTitle = 1083001, lowTitle = 1083002;
        LoadUI("CityBattle_popup04_list1");
        setText("place", std::to_string(place));
        for (int medal = 1; medal <= 3; ++medal) ui("medal_" + std::to_string(medal)).setVisible(medal == place);
        ui("held").setVisible(holder != nullptr);
        setText("who", holder
                           ? "S" + std::to_string(holder->server_id) + "  " + holder->guild_name + "  " + holder->nick
                           : g_tr("city_battle_rank_reclaim"));
        if (!holder) return;
        // Places 1 and 2 get the high title, and from 3 on the low one.
        setPicture("grade", place <= 2 ? highTitle : lowTitle);
        setText("score", gameTools::groupedCount(holder->score));
        for (const data::Country_battle_title& title : g_data->country_battle_title)
            if (title.rank == place) {
                setPicture("emblem", title.rank_pic);
                setText("honour", g_tr(title.title_name));
            }
    }
};

class Titles : public BaseLayer {
public:
    Titles() {
        constexpr int help = 58;
        loadUI("CityBattle_popup04");
        closeOn("btn_close");
        actOn("btn_help", [] { HelpInfoBox::show(help); });
        tabs_.wire(*this, {"tab_1", "tab_2", "tab_3"}, [this](int tab) { show(tab); });
        for (int tab = 0; tab < wars::camps; ++tab) wars::showCampFlag(tabs_.button(tab).get<Image>("flag"), tab + 1);

        if (!CityBattleMode::ranking().isStale()) {
            tabs_.select(0);
            return;
        }
        // Only marks the remembered tab, as there is no current ranking to list yet. The handler
        // in fetch selects it after the reply.
        tabs_.mark(last->tab);
        whenCaughtUp([this] {
            if (CityBattleMode::ranking().isStale()) fetch();
        });
        fetch();
    }

private:
    void fetch() {
        const auto fetched = [this](const Reply& reply) {
            if (reply) tabs_.select(last->tab);
        };
        CityBattleMode::ranking().request(bound(fetched), Busy::yes);
    }

    void show(int tab) {
        constexpr int titles = 10;
        last->tab = tab;
        ListView& list = ui<ListView>("ListView_1");
        list.clear();
        // The local variable keeps the ranking in place while `holders` points into its entries.
        const auto ranking = CityBattleMode::ranking().held();
        if (!ranking) return;
        std::map<int, const CityBattleRank*> holders;
        // Tabs count from 0 and camps from 1. If two entries of a camp share a rank, emplace keeps
        // the first.
        for (const CityBattleRank& entry : *ranking)
            if (entry.camp_id == tab + 1) holders.emplace(entry.rank, &entry);
        // The list reaches down to the lowest place held, but not beyond ten. With holders at 1, 2
        // and 5 there are five rows, and 3 and 4 are vacant, because holders[place] yields null
        // for a missing place. The number is fixed before the loop, since that access also adds
        // entries to the map.
        const int places = holders.empty() ? 0 : std::min(titles, holders.rbegin()->first);
        for (int place = 1; place <= places; ++place) list.append(std::make_shared<TitleRow>(place, holders[place]));
    }

    Tabs tabs_;
};

// ---- rewards

constexpr const char* playerCampScoreAward = "City_Battle/playerCampScoreAward";

class LadderRow : public BaseWidget {
public:
    LadderRow(const data::Country_battle_drop& step, int state) {
        LoadUI("CityBattle_popup05_list1");
        gameTools::createRichText(ui<Label>("goal"),
                                  g_tr("city_battle_integral", {{"num", gameTools::groupedCount(step.rank_min)}}));
        showRewards(ui("rewards"), contentsOf({step.drop}));
        button_ = &ui<Button>("claim");
        button_->setName("claim_" + std::to_string(step.id));
        actOn(*button_, [this, id = step.id] { claim(id); });
        show(state);
    }

private:
    // Called at the start and again after a claim. The button can be pressed only in the state
    // CanGet, which prevents a second claim from the same row.
    void show(int state) {
        button_->setEnabled(state == CampScoreAward::CanGet);
        button_->setCaption(g_tr(state == CampScoreAward::CanGet      ? "LimitedRewardGetOk"
                                 : state == CampScoreAward::AlreadGet ? "isFetched"
                                                                      : "city_battle_nocan_get"));
    }

    void claim(int id) {
        // Switches the row itself after a success, without asking for all states again. After a
        // failure the button stays as it was, so the player can try again.
        const auto claimed = [this](const Reply& reply) {
            if (!reply) return;
            show(CampScoreAward::AlreadGet);
            toast("fetchSucess");
        };
        post(playerCampScoreAward, {{"country_battle_drop_id", id}}, claimed, Busy::yes);
    }

    Button* button_;
};

std::vector<CampScoreAward> statesIn(const Reply& reply) {
    return reply.data["award_id_status"].as<std::vector<CampScoreAward>>();
}

class CityRewards : public BaseLayer {
public:
    // Loads no layout until the states have arrived, and closes the window if the request fails.
    CityRewards() {
        const auto told = [this](const Reply& reply) { reply ? build(statesIn(reply)) : close(); };
        post(playerCampScoreAward, Json::object(), told, Busy::yes);
    }

private:
    void build(const std::vector<CampScoreAward>& states) {
        constexpr int season = 8;
        loadUI("CityBattle_popup05");
        closeOn("btn_close");
        showLadder(states);
        // Registered only here, after loadUI, because showLadder needs the list of the layout. A
        // failed reply leaves the shown ladder alone.
        whenCaughtUp([this] {
            const auto told = [this](const Reply& reply) {
                if (reply) showLadder(statesIn(reply));
            };
            post(playerCampScoreAward, Json::object(), told, Busy::quiet);
        });
        // Gathers the drops of all rows, so that the season's rewards appear together in one
        // strip.
        data::Ints drops;
        for (const data::Country_battle_drop* row : data::cityBattleRewards(season)) drops.push_back(row->drop);
        showRewards(ui("season_rewards"), contentsOf(drops), RowAlign::center);

        tabs_.wire(*this, {"tab_ladder", "tab_season"}, [this](int tab) {
            ui("ListView_1").setVisible(tab == 0);
            ui("season").setVisible(tab == 1);
        });
        tabs_.select(0);
    }

    void showLadder(const std::vector<CampScoreAward>& states) {
        constexpr int ladder = 7;
        auto& list = ui<ListView>("ListView_1");
        refill(list, [&] {
            for (const data::Country_battle_drop* step : data::cityBattleRewards(ladder)) {
                // The steps come from the table and only their states from the server. A step that
                // the reply doesn't mention gets the state 0.
                const auto state = std::ranges::find(states, step->id, &CampScoreAward::award_id);
                list.append(std::make_shared<LadderRow>(*step, state == states.end() ? 0 : state->award_flag));
            }
        });
    }

    Tabs tabs_;
};

}  // namespace

void CityBattleOccupyInfo::open() { openWindow<Occupation>(); }
void CityBattleRankList::open() { openWindow<Titles>(); }
Node* CityBattleReward::open() { return openWindow<CityRewards>(); }

// Shows the dot if at least one step can be claimed and hides it otherwise. After a failed request
// the dot keeps its present state.
void CityBattleReward::showWhetherAnyWaits(Node& dot) {
    const auto told = [&dot](const Reply& reply) {
        if (reply)
            dot.setVisible(std::ranges::count(statesIn(reply), CampScoreAward::CanGet, &CampScoreAward::award_flag));
    };
    // The handler refers to the dot, so it is bound to that node and not to a window.
    g_vhHttp->post(playerCampScoreAward, Json::object(), dot.bound(told), Busy::quiet);
}
