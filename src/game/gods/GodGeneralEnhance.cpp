/*
 * Runs the window that lists the gods and shows the pages for the chosen one. The list entries,
 * the chosen index and the rows of the list view belong together: buildList fills them in the same
 * order, and choose, showTab and updateRedPoints rely on that. A god not owned gets the turning
 * page, an owned one gets the tabs. Changes in the models and requests from the pages meet in
 * updateSoon, which leads to one later refresh, either in place or by building the list again.
 */
#include "doors/gods.h"

#include <algorithm>

#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/guide.h"
#include "game/gods/GodCell.h"
#include "game/gods/GodGeneralLevelUp.h"
#include "game/gods/GodGeneralStarUp.h"
#include "game/gods/GodGeneralToGod.h"
#include "game/gods/godEffects.h"
#include "game/gods/skillPages.h"
#include "kit/Tabs.h"
#include "kit/airBox.h"
#include "kit/itemTips.h"
#include "state/BagMode.h"
#include "state/PlayerInfoData.h"
#include "state/PlayerMode.h"

using namespace GodGeneralMode;

namespace {

constexpr int washButton = 9999980, tutorialGod = 10050;  // ids used by the tutorial's steps
enum Tab { levelTab, godSkillTab, battleSkillTab, washTab };

class GodGeneralEnhanceWindow : public BaseLayer {
public:
    GodGeneralEnhanceWindow(int focusGenId, std::function<void()> closed)
        : focusGenId_(focusGenId), closed_(std::move(closed)) {
        loadUI("GodGenerals_new1");
        closeOn("btn_close");
        addPages();
        tabs_.wire(*this, {"tab_level", "tab_god_skill", "tab_battle_skill", "tab_wash"}, [this](int tab) {
            showTab();
            if (tab == washTab) g_guideManager->execute();
        });
        // Only the wash tab can be refused. The toast then names the level that opens it.
        tabs_.mayOpen = [](int tab) {
            if (tab != washTab || isWashOpen()) return true;
            toast("godGenXiLianNoOpen", {{"lv", data::setting(data::Setting::xilian_open_build_line)}});
            return false;
        };
        g_guideManager->registComponent(washButton, tabs_.button(washTab));
        ui<ListView>("list").selected.on(life(), [this](int index) {
            if (index != curListIndex_) choose(index);
        });

        // The window follows the models, not the answers to its own orders. So a change whose answer was lost shows.
        const auto follow = [this](const auto&, const auto&) { updateSoon(); };
        g_GeneralMode->changed.on(life(), follow);
        g_BagMode->changed.on(life(), follow);
        g_PlayerMode->changed.on(life(), follow);
        g_playerInfoData->changed.on(life(), follow);
    }

private:
    void onEnter() override { showGodGenList(focusGenId_); }
    void onExit() override {
        // The callback is moved out before it is called, so it runs once at most, even if the
        // window exits again.
        if (const auto closed = std::exchange(closed_, {})) closed();
    }

    void addPages() {
        const Shrine shrine{*this, ui("effects"), [this] { updateSoon(); }};
        const auto toWash = [this] {
            // The way from the battle skill page passes the same gate as a tap on the tab, so a
            // closed wash tab gives the toast here too.
            if (tabs_.mayOpen(washTab)) tabs_.select(washTab);
        };
        const auto turned = [this](const data::General& common, const data::General& god) {
            godEffects::addToGodDoneAnim(ui("ceremony"), common, god);
            showGodGenList(god.general_original_id);
        };
        Node& area = ui("pages");
        toGod_ = ui("Panel_huashen").make<GodGeneralToGod>(shrine, turned);
        // A tab may have several pages. Levels and stars are two pages of levelTab and show
        // together.
        pages_ = {{levelTab, area.make<GodGeneralLevelUp>(shrine)},
                  {levelTab, area.make<GodGeneralStarUp>(shrine)},
                  {godSkillTab, area.make<GodSkillPage>(shrine)},
                  {battleSkillTab, area.make<BattleSkillPage>(shrine, toWash)},
                  {washTab, area.make<WashPage>(shrine)}};
    }

    void showGodGenList(int focusGenId) {
        // When the guide carries out a step, its god takes precedence over the one asked for.
        if (g_guideManager->execute()) focusGenId = tutorialGod;
        buildList(focusGenId);
    }

    void buildList(int focusGenId) {
        g_GeneralMode->GetData();
        entries_ = getGodGenListData();
        auto& list = ui<ListView>("list");
        list.clear();
        for (const GodGeneralEntry& entry : entries_) {
            // The count before the append is the index of the coming row. If no entry has the
            // wanted id, the former index stays.
            if (entry.cdata->general_original_id == focusGenId) curListIndex_ = list.count();
            list.append(std::make_shared<GodCell>(entry, "GodGenerals_new1_list1"));
        }
        ui("detail").setVisible(!entries_.empty());
        if (entries_.empty()) return;
        // Two rows stay above the chosen one: index 7 scrolls to row 5, while indexes up to 3 show
        // the list from its top.
        list.showRow(curListIndex_ > 3 ? curListIndex_ - 2 : 0);
        choose(curListIndex_);
    }

    const GodGeneralEntry& chosen() const { return entries_.at(curListIndex_); }

    void choose(int index) {
        curListIndex_ = index;
        for (const auto& [tab, page] : pages_)
            if (tab != levelTab) page->forget();
        const auto& [god, owned] = chosen();
        setPicture("portrait", god->general_big_icon);
        setText("god_name", g_tr(god->general_name));
        g_itemTips->tip(ui("btn_preview"), Consts::DropType::General, god->id);
        ui("btn_preview").setVisible(!owned);
        ui("Panel_huashen").setVisible(!owned);
        ui("tabs").setVisible(owned != nullptr);
        tabs_.mark(levelTab);
        showTab();
        updateRedPoints();
    }

    void showTab() {
        // Without a player record there is nothing for the tabs to show, so only the turning page
        // is refreshed.
        if (!chosen().ndata) return toGod_->show(*chosen().cdata);
        for (const auto& [tab, page] : pages_) {
            page->setVisible(tab == tabs_.current());
            if (page->visible()) page->show(*chosen().cdata);
        }
    }

    void updateRedPoints() {
        auto& list = ui<ListView>("list");
        for (int i = 0; i < list.count(); ++i)
            dynamic_cast<GodCell&>(*list.row(i)).show(entries_[i], i == curListIndex_);
        const auto god = chosen().ndata;
        if (!god) return;
        // The order must follow the Tab enum, and there must be a value for each tab, because the
        // loop below reads this array by tab number. Tab 0 sets tab_point_1.
        const bool due[] = {canLevelup(*god) || canStarup(*god), isGodSkillNeedTip(*god), isBattleSkillNeedTip(*god),
                            canXiLian(*god)};
        for (int tab = 0; tab < tabs_.count(); ++tab) ui("tab_point_" + std::to_string(tab + 1)).setVisible(due[tab]);
    }

    void updateSoon() {
        // Several changes in a row schedule a single refresh, because the flag stays set until
        // updateView runs.
        if (!std::exchange(stale_, true)) later(0, [this] { updateView(); });
    }

    void updateView() {
        // Cleared first, so a change that arrives during the refresh schedules another one.
        stale_ = false;
        if (entries_.empty()) return;
        auto entries = getGodGenListData();
        // Only which gods are listed, in what order, and whether each is owned decide about a
        // rebuild. A god that rises from level 10 to 11 is refreshed in place, so the open tab
        // stays. A god newly owned flips its flag, and the rebuild goes back to the level tab.
        const auto standing = [](const GodGeneralEntry& entry) {
            return std::pair(entry.cdata, entry.ndata != nullptr);
        };
        // The rebuild looks the chosen god up by id, since its index may have changed.
        if (!std::ranges::equal(entries, entries_, {}, standing, standing))
            return buildList(chosen().cdata->general_original_id);
        entries_ = std::move(entries);
        showTab();
        updateRedPoints();
    }

    int focusGenId_, curListIndex_ = 0;
    std::function<void()> closed_;
    std::vector<GodGeneralEntry> entries_;
    Tabs tabs_;
    GodPage* toGod_ = nullptr;
    std::vector<std::pair<Tab, GodPage*>> pages_;
    bool stale_ = false;
};

}  // namespace

void GodGeneralEnhance::open(int generalId, std::function<void()> closed) {
    openOnly<GodGeneralEnhanceWindow>(generalId, std::move(closed));
}
