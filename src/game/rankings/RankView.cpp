/*
 * Shows six rankings in one list. The tab's index picks a row of `boards`, which sets the type
 * sent to the server, the header and whether the rows stand for alliances or players. show() sends
 * the request, and a successful reply replaces the rows and records the ranking in listed_. When
 * the window catches up, a listed_ that differs from the chosen tab leads to a new request.
 */
#include "doors/rankings.h"

#include "core/localization.h"
#include "data/record.h"
#include "doors/alliance.h"
#include "doors/mapwindows.h"
#include "game/alliance/allianceParts.h"
#include "game/rankings/RankMode.h"
#include "kit/RankRow.h"
#include "kit/Tabs.h"
#include "kit/playerIcon.h"
#include "state/AllianceMode.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {

struct Board {
    int type;  // the server's number
    const char* header;
    bool ofAlliances = false;
};

// In the order of the tabs.
constexpr Board boards[] = {{5, "armyFightForce", true}, {6, "killNum", true}, {1, "armyFightForce"}, {3, "killNum"},
                            {4, "houseLevel"},           {2, "playerLevel"}};

// `gpd` is an alliance's id on some boards and a player's on others, so it is compared with the
// matching own record; equal numbers of different sorts must not count. Without an own record the
// answer is false.
bool isOwn(const RankEntry& entry, const Board& board) {
    const auto is = [&](const auto& own) { return own && own->id == entry.gpd; };
    return board.ofAlliances ? is(g_AllianceMode->held()) : is(g_PlayerMode->held());
}

std::string nameLine(const RankEntry& entry) {
    // With a guild_id of 0 the brackets are left out. Otherwise guild "Ax" and name "Bo" give
    // "(Ax)Bo" after the camp's tag.
    return alliance::campTag(entry.camp_id) + (entry.guild_id ? "(" + entry.guild_name + ")" : "") + entry.name;
}

class RankItemView : public BaseWidget {
public:
    RankItemView(const RankEntry& entry, const Board& board) {
        LoadUI("ranking_list");
        setName("rank_" + std::to_string(entry.rank));
        const RankRow::Entry shown{.rank = entry.rank, .own = isOwn(entry, board)};
        add(std::make_shared<RankRow>(width(), shown), -1);
        setText("Text_name", nameLine(entry));
        // The value arrives as text: a whole number is grouped, anything else is shown as it came.
        const auto count = data::toInteger(entry.value);
        setText("Text_value", count ? gameTools::groupedCount(*count) : entry.value);
        // For an alliance the optional avatar is passed on as it is; for a player a missing one
        // becomes 0.
        if (board.ofAlliances)
            alliance::showFlag(ui<Image>("Image_flag"), g_AllianceMode->getAllianceIconId(entry.avatar));
        else
            loadPlayerIcon(ui("Panel_head"), entry.avatar.value_or(0));
        // Each row knows its ranking, because after a failed request the former rows are still there.
        actOn("Image_2", [id = entry.gpd, ofAlliances = board.ofAlliances] {
            ofAlliances ? AllianceInfoLayer::show(id) : mapPlayerInfoView::open(id);
        });
    }
};

class Leaderboards : public BaseLayer {
public:
    Leaderboards() {
        loadUI("ranking_panel");
        closeOn("Button_x", Taps::silent);
        tabs_.wire(*this, {"Button_h1", "Button_h2", "Button_h3", "Button_h4", "Button_h5", "Button_h6"},
                   [this](int tab) { show(boards[tab]); });
        whenCaughtUp([this] {
            // Compares addresses, which works because listed_ points into `boards`. It is null
            // until the first success.
            if (listed_ != &boards[tabs_.current()]) tabs_.select(tabs_.current());
        });
        tabs_.select(0);
    }

private:
    // `board` must be an element of `boards`: the reply's handler, the row factory and listed_
    // keep its address beyond this call.
    void show(const Board& board) {
        setText("Text_header", g_tr(board.header));
        RankMode::getRank(*this, board.type, [this, &board](std::vector<RankEntry> entries) {
            listed_ = &board;
            ListView& list = ui<ListView>("ListView_1");
            // Read before the entries are moved into the lambda, which leaves the vector
            // unspecified.
            const int count = static_cast<int>(entries.size());
            list.clear();
            // The new ranking starts at the top, not where the former one had been scrolled to.
            list.setPlace(list.topPlace());
            list.fill(count, [entries = std::move(entries), &board](int index) {
                return std::make_shared<RankItemView>(entries[index], board);
            });
        });
    }

    Tabs tabs_;
    const Board* listed_ = nullptr;  // after a failed request this isn't the chosen ranking
};

}  // namespace

void RankView::open() { openWindow<Leaderboards>(); }
