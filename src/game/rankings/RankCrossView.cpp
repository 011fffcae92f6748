/*
 * Shows two lists in the same ListView: kills in one column and the pairings of the war in two.
 * Choosing a tab clears the list and asks RankMode for entries; the reply goes to fill(), whose
 * template argument decides which widget is made for an index. An empty list is requested again
 * when the window catches up.
 */
#include "doors/rankings.h"

#include "game/alliance/allianceParts.h"
#include "game/rankings/RankMode.h"
#include "kit/RankRow.h"
#include "kit/Tabs.h"
#include "kit/cellRows.h"
#include "kit/playerIcon.h"
#include "state/format.h"

namespace {

class RankCrossItemView : public BaseWidget {
public:
    explicit RankCrossItemView(const CrossKillEntry& entry) {
        LoadUI("ranking_panel_check_list1");
        add(std::make_shared<RankRow>(width(), RankRow::Entry{.rank = entry.rank}), -1);
        setText("Text_guild", entry.guild_name);
        setText("Text_nick", entry.nick);
        setText("Text_kills", gameTools::groupedCount(entry.kill_soldier));
        loadPlayerIcon(ui("Panel_head"), entry.avatar_id);
    }
};

class RankGroupItemView : public BaseWidget {
public:
    explicit RankGroupItemView(const CrossResultEntry& pairing) {
        LoadUI("ranking_panel_check_list2");
        showSide(ui("side_1"), pairing.guild_1_icon_id, pairing.guild_1_name);
        showSide(ui("side_2"), pairing.guild_2_icon_id, pairing.guild_2_name);
        // Exactly one pair of marks is visible: s1 and s4 if the first side won, s2 and s3 for any
        // other value of `win`.
        for (const char* mark : {"Image_s1", "Image_s4"}) ui(mark).setVisible(pairing.win == 1);
        for (const char* mark : {"Image_s2", "Image_s3"}) ui(mark).setVisible(pairing.win != 1);
    }

private:
    static void showSide(Node& side, int flag, const std::string& name) {
        // An empty side is hidden as a whole, and no flag is looked up for its id 0.
        side.setVisible(flag > 0);
        if (flag > 0) alliance::showFlag(side.get<Image>("Image_flag"), flag);
        side.get<Label>("Text_name").setText(name);
    }
};

class CrossRankings : public BaseLayer {
public:
    CrossRankings() {
        loadUI("ranking_panel_check_popup");
        closeOn("close_btn", Taps::silent);
        tabs_.wire(*this, {"Button_1", "Button_2"}, [this](int tab) { showData(tab == 0); });
        // A change is refused while the list is filling, since showData() would clear it and begin
        // another fill.
        tabs_.mayOpen = [this](int) { return !list().filling(); };
        whenCaughtUp([this] {
            // No rows means that the request failed or gave nothing, so the current tab is
            // selected again to repeat it. Existing rows are kept.
            if (list().count() == 0) tabs_.select(tabs_.current());
        });
        tabs_.select(0);
    }

private:
    ListView& list() const { return ui<ListView>("ListView_1"); }

    void showData(bool kills) {
        // Clearing before the request leaves the list empty after a failure, which is what the
        // check in the constructor looks for.
        list().clear();
        ui("Panel_headers").setVisible(kills);
        if (kills)
            RankMode::rankList(*this, [this](auto entries) { fill<RankCrossItemView>(std::move(entries), 1); });
        else
            RankMode::resultList(*this, [this](auto entries) { fill<RankGroupItemView>(std::move(entries), 2); });
    }

    template <class Cell, class Entry>
    void fill(std::vector<Entry> entries, int columns) {
        // Counted before the entries move into the lambda below; inside the same call the order of
        // the arguments isn't fixed, and the vector could already be empty.
        const int count = static_cast<int>(entries.size());
        fillGrid(list(), count, columns,
                 [entries = std::move(entries)](int index) { return std::make_shared<Cell>(entries[index]); });
    }

    Tabs tabs_;
};

}  // namespace

void RankCrossView::open() { openWindow<CrossRankings>(); }
