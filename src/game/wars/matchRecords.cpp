/*
 * Two windows about the guild war: the alliance's earlier rounds, and the rewards. The list of
 * rounds is filled once, from the history that the caller passes. The rewards are read from the
 * war's settings each time a tab is selected, and both tabs share the same two lists, one for
 * winners and one for losers.
 */
#include "game/wars/matchRecords.h"

#include "core/localization.h"
#include "data/wars.h"
#include "game/alliance/allianceParts.h"
#include "kit/BaseLayer.h"
#include "kit/DropItemView.h"
#include "kit/Tabs.h"
#include "kit/icons.h"
#include "kit/rewardStrip.h"

namespace {

// The server of an alliance: its id without the last six digits.
std::string getServicId(long long guildId) {
    // Integer division: 12345678 gives "S12", and an id below a million gives a bare "S".
    const long long server = guildId / 1'000'000;
    return server > 0 ? "S" + std::to_string(server) : "S";
}

class RecordItemView : public BaseWidget {
public:
    explicit RecordItemView(const CrossMatchRecord& record) {
        LoadUI("activity3_popup2_list1");
        // A round without an opponent counts as won, whatever is_win says.
        const bool opposed = record.target_guild_id != 0, won = !opposed || record.is_win == 1;
        setText("Text_2", g_tr("round1") + std::to_string(record.joined_round_id) + g_tr("round2"));
        ui("Image_1").setVisible(opposed);
        if (opposed) alliance::showFlag(ui<Image>("Image_1"), record.target_guild_icon_id);
        setText("Text_4", opposed ? "(" + getServicId(record.target_guild_id) + ")" : "");
        setText("Text_5", opposed ? record.target_guild_name : g_tr("noEnemyFight"));
        ui("Image_2").setVisible(won);
        ui("Image_2_0").setVisible(!won);
    }
};

class Records : public BaseLayer {
public:
    explicit Records(const std::vector<CrossMatchRecord>& history) {
        loadUI("activity3_popup2");
        closeOn("btn_close", Taps::silent);
        ui("Text_none").setVisible(history.empty());
        for (const CrossMatchRecord& record : history)
            ui<ListView>("ListView_1").append(std::make_shared<RecordItemView>(record));
    }
};

class RewardItemView : public BaseWidget {
public:
    explicit RewardItemView(const data::DropTriple& reward) {
        LoadUI("activity3_popup1_list1");
        setText("Text_1", showIcon(ui("Image_1_0"), reward)->getName());
    }
};

class MatchRewards : public BaseLayer {
public:
    MatchRewards() {
        loadUI("activity3_popup1");
        closeOn("btn_close", Taps::silent);
        tabs_.wire(*this, {"tab_player", "tab_alliance"}, [this](int tab) {
            // Indexed by the tab, so the player's tab reads rows 32 and 33, and the alliance's tab
            // rows 34 and 46.
            constexpr int winners[] = {32, 34}, losers[] = {33, 46};  // rows of the war's settings
            fill("ListView_1", winners[tab]);
            fill("ListView_1_0", losers[tab]);
        });
        // Comes after wire(), whose handler fills the lists for the first time.
        tabs_.select(0);
    }

private:
    void fill(std::string_view name, int setting) {
        ListView& list = ui<ListView>(name);
        // The rewards of the tab shown before are still in the list.
        list.clear();
        for (const data::DropTriple& reward : contentsOf({static_cast<int>(data::warfareSetting(setting))}))
            list.append(std::make_shared<RewardItemView>(reward));
    }

    Tabs tabs_;
};

}  // namespace

void MatchRecordView::open(const std::vector<CrossMatchRecord>& history) { openWindow<Records>(history); }
void MatchRewardView::open() { openWindow<MatchRewards>(); }
