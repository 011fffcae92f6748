/*
 * Builds the window of the war for the throne: the seats on the map, their owners, the countdown
 * and the guild ranking. Nothing is laid out until King/getScore has answered; then two timers run
 * each second, one for the status line and one for the points. When a war that the window watched
 * ends, the second timer stops itself and the final points and the winner are asked for. The
 * king's record is a copy, kept current by the changed signal of g_kingInfo.
 */
#include "doors/king.h"

#include "core/Retry.h"
#include "core/clock.h"
#include "doors/frame.h"
#include "game/king/kingParts.h"
#include "game/king/kingReplies.h"
#include "kit/HelpInfoBox.h"
#include "kit/RankRow.h"
#include "kit/elementLook.h"
#include "state/format.h"

namespace {

using namespace king;
using gameTools::convertSecondToString;

// x and y are the tile that a tap on the seat leads to, and element picks its picture. The name is
// read for the towns only, as the royal city gets no owner label.
struct Seat {
    const char* image;
    int x, y, element;
    const char* name;
};
// Each town lies 8 tiles from the royal city on both axes: 618 - 8 = 610 and 618 + 8 = 626. The
// order matters, because showOwners matches the server's records to these entries by position.
constexpr Seat towns[] = {{"Image_nt", 610, 626, 1801, "kwar_taigutai"},
                          {"Image_lianb", 610, 610, 1802, "kwar_lianbingsuo"},
                          {"Image_taigu", 626, 610, 1801, "kwar_jumtunnong"},
                          {"Image_junx", 626, 626, 1802, "kwar_junxiesuo"}};
constexpr Seat royalCity{"Image_wangc", 618, 618, 1601, ""};
constexpr Color green{30, 230, 30}, red{230, 30, 30}, white{255, 255, 255};

// Highest points come first. The sort is stable, so guilds with equal points keep the order they
// were read in: 5, 9, 5 becomes 9, the first 5, the second 5.
std::vector<GuildKingPoint> guildPointSort(const Value& points) {
    auto ranking = recordsIn<GuildKingPoint>(points);
    std::ranges::stable_sort(ranking, std::greater{}, &GuildKingPoint::point);
    return ranking;
}

class kingPointListLayer : public BaseLayer {
public:
    explicit kingPointListLayer(const std::vector<GuildKingPoint>& ranking) {
        loadUI("KingOfWar_integral_main");
        closeOn("btn_close");
        auto& list = ui<ListView>("ListView_1");
        // The row maker holds its own copy of the ranking, so it doesn't depend on ranking_, which
        // showScore replaces. Ranks are plain positions: guilds with equal points still get
        // different numbers.
        list.fill(static_cast<int>(ranking.size()), [ranking, width = list.width()](int i) {
            const GuildKingPoint& guild = ranking[i];
            return std::make_shared<RankRow>(width,
                                             RankRow::Entry{.rank = i + 1,
                                                            .picture = flagPicture(guild.guild_icon),
                                                            .name = guild.guild_name,
                                                            .figures = {gameTools::groupedCount(guild.guild_power),
                                                                        gameTools::groupedCount(guild.point)}});
        });
    }
};

class KingWar : public BaseLayer {
public:
    KingWar() : king_(record()) {
        if (const auto guild = g_AllianceMode->getBaseData()) guild_ = *guild;
        post(
            "King/getScore", Json::object(), [this](const Reply& reply) { reply ? build(reply.data) : close(); },
            Busy::yes);
    }

private:
    void build(const Value& score) {
        loadUI("KingOfWar_details_main2");
        closeOn("btn_close");
        actOn("Button_1", [this] { openWindow<kingPointListLayer>(ranking_); });
        actOn("Button_wenhao", [] { HelpInfoBox::show(17); });
        actOn("Button_2", kingEnthroneLayer::open);
        ui("Button_2").setVisible(isMe(king_.player_id));
        showSeat(royalCity);
        for (const Seat& town : towns) {
            showSeat(town);
            write(ui(town.image), "owner", "(" + g_tr("kwar_no") + ")" + g_tr(town.name));
        }
        askOwners();
        whenCaughtUp([this] { askOwners(); });

        showScore(score);
        fetched_ = g_clock->getCurServerTime();
        // The flags start equal but part later: ranksMove_ keeps its value from the opening, while
        // watchesWar_ may turn true when a war begins and turns false once the winner is known.
        watchesWar_ = ranksMove_ = g_kingInfo->isKingBattleStarted();
        for (const char* caption : {"Text_1", "Text_2"}) ui("jiangli").get(caption).setVisible(watchesWar_);
        g_kingInfo->changed.on(life(), [this](const King& king, const King&) { king_ = king; });
        every(1, [this] { showStatus(); });
        warTimer_ = every(1, [this] { showKingWar(); });
        showStatus();
        showKingWar();
    }

    void showSeat(const Seat& seat) {
        showElementLook(ui(seat.image).get("look"), seat.element);
        // The seat is captured by reference, so it has to outlive the window. The constants above
        // do; a local Seat would not.
        regBtnCallback(seat.image, [this, &seat] {
            close();
            changeMapScene::gotoWorld_BigTileIndex(seat.x, seat.y);
        });
    }

    Color winnersColor() const { return guild_.id == 0 ? white : guild_.id == king_.guild_id ? green : red; }

    void askOwners() {
        const auto answered = [this](const Reply& reply) {
            showOwners(recordsIn<KingTownInfo>(reply.data["kingTown"]));
        };
        post("King/getTownInfo", Json::object(), answered, Busy::yes);
    }

    void showOwners(std::vector<KingTownInfo> held) {
        // Records and towns are paired by index, so the records are put in order of id first: the
        // lowest id belongs to towns[0]. The smaller of the two sizes bounds the loop when the
        // reply holds fewer or more records.
        std::ranges::sort(held, {}, &KingTownInfo::id);
        for (std::size_t i = 0; i < std::min(held.size(), std::size(towns)); ++i) {
            auto& label = ui(towns[i].image).get<Label>("owner");
            if (king_.guild_id != 0) {
                label.setText(g_tr(towns[i].name));
                label.setColor(winnersColor());
            } else if (held[i].guild_id != 0) {
                label.setText("(" + held[i].guild_short_name + ")" + g_tr(towns[i].name));
                label.setColor(held[i].guild_id == guild_.id ? green : red);
            }
        }
    }

    void showStatus() {
        auto& line = ui<Label>("status");
        // watchesWar_ outlasts the fight, so the line still says that the war is open until the
        // request for the winner has succeeded.
        const bool open = watchesWar_ || g_kingInfo->isKingBattleStarted();
        ui("until").setVisible(!open && king_.guild_id == 0);
        if (open) {
            line.setText(g_tr("kwar_Opening"));
            line.setColor(green);
        } else if (king_.guild_id != 0) {
            line.setText(g_tr("kwar_allow") + king_.guild_name);
            line.setColor(winnersColor());
        } else {
            line.setText(convertSecondToString(g_kingInfo->kingBattleSoonTime()));
        }
    }

    void showScore(const Value& score) {
        // The points are keyed by guild id as text, so guild 42 is looked up under "42". A guild
        // without an entry is shown by the name in guild_, and a player without a guild sees a tip
        // instead.
        const Value points = score["GuildKingPoint"], own = guild_.id ? points[std::to_string(guild_.id)] : Value();
        const auto pointText = [](long long point) {
            return g_tr("kworld_point", {{"num", gameTools::groupedCount(point)}});
        };
        setText("own_name", own ? own["guild_name"].text() : guild_.id ? guild_.name : g_tr("noAllianceTip"));
        setText("own_points", pointText(own["point"].integer()));
        ranking_ = guildPointSort(points);
        for (std::size_t i = 0; i < 3; ++i) {
            // The leaders fill the rows Text_4 to Text_6: for i = 0 the name goes to Text_4_0 and
            // the points to Text_4_1.
            const std::string row = "Text_" + std::to_string(i + 4);
            setText(row + "_0", i < ranking_.size() ? ranking_[i].guild_name : g_tr("kworld_noneYet"));
            setText(row + "_1", i < ranking_.size() ? pointText(ranking_[i].point) : "");
        }
    }

    void askScore(std::function<void(bool told)> done = {}) {
        // Stamped when the request leaves, not when it is answered. Otherwise showKingWar would
        // ask again each second while a late answer is under way.
        fetched_ = g_clock->getCurServerTime();
        const auto answered = [this, done = std::move(done)](const Reply& reply) {
            if (reply) showScore(reply.data);
            if (done) done(reply.ok);
        };
        post("King/getScore", Json::object(), answered, Busy::quiet);
    }

    // Fetches the final points and the winner. Nothing else fetches them while this window is open.
    void hearResult() {
        // Points and winner are asked for separately and each reports its own success, so a
        // failure of one doesn't hold up the other.
        Retry::until(life(), [this](auto told) { askScore(std::move(told)); });
        Retry::until(life(), [this](auto told) {
            g_kingInfo->request(bound([this, told = std::move(told)](const Reply& reply) {
                watchesWar_ = !reply;
                told(reply.ok);
            }));
        });
    }

    void showKingWar() {
        constexpr int refresh = 30, untilCounted = 2;
        const bool runs = g_kingInfo->isKingBattleStarted();
        // A war may begin and end while the device sleeps.
        const bool wasAhead = std::exchange(isAhead_, g_kingInfo->secondsLeft() > 0);
        if (runs || (wasAhead && !isAhead_)) watchesWar_ = true;
        if (ranksMove_ && g_clock->getCurServerTime() - fetched_ >= refresh) askScore();
        if (ranksMove_ && runs) return setText("Text_1_0", convertSecondToString(g_kingInfo->secondsLeft()));
        setText("Text_1_0", g_tr("kwar_pointstr") + g_tr("kwar_pointrank"));
        for (const char* caption : {"Text_1", "Text_2"}) ui("jiangli").get(caption).setVisible(false);
        if (runs || !watchesWar_) return;
        // This point is reached only after the end of a watched war. Stopping the timer makes the
        // step run once; otherwise each further tick would ask for the result again.
        stop(warTimer_);
        later(untilCounted, [this] { hearResult(); });
    }

    King king_;
    Guild guild_;
    std::vector<GuildKingPoint> ranking_;
    std::int64_t fetched_ = 0;
    bool watchesWar_ = false;  // the war ran while this window was open, and its winner isn't known yet
    bool ranksMove_ = false;   // the war ran when this window was opened; otherwise the ranks stand still until its end
    bool isAhead_ = false;     // the end of the war lies ahead
    int warTimer_ = 0;
};

}  // namespace

void kingActivityLayer::open() { openWindow<KingWar>(); }
