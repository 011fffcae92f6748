/*
 * Shows people in a grid and sends the player's choice to the server. For a post or a gift, the
 * first window searches alliances page by page, and a tap on one opens a second window with its
 * members. Both windows hold a `Bestowal`; its `done` is wrapped by the first, so a success in the
 * second refreshes the caller and closes both. The choice of a king uses the same grid with the
 * player's own alliance, and then requests the king's record again.
 */
#include "game/king/kingPickers.h"

#include "core/clock.h"
#include "data/settings.h"
#include "game/king/kingParts.h"
#include "kit/PullToRefreshControl.h"
#include "kit/airBox.h"
#include "kit/cellRows.h"
#include "kit/playerIcon.h"
#include "state/format.h"

namespace king {
namespace {

// Kinds other than `gift` and `slave` get the wording of an ordinary appointment.
std::string verbOf(OfficeType kind) {
    return g_tr(kind == gift ? "kwar_giftgive" : kind == slave ? "kwar_appointDown" : "kwar_appoint");
}

// A list of people from whom the player chooses one.
class Chooser : public BaseLayer {
protected:
    // The grid isn't filled here, because `postOf` is pure virtual and the derived object doesn't
    // exist until this constructor has returned. `onEnter` does it.
    Chooser(const std::string& title, const std::vector<Candidate>& people) {
        loadUI("KingOfWar_bestowAReward_Popup");
        closeOn("btn_close", Taps::silent);
        setText("title", title);
        people_ = people;
    }

    void onEnter() override {
        fillGrid(ui<ListView>("ListView_1"), static_cast<int>(people_.size()), 2, [this](int i) {
            const Candidate& person = people_[i];
            const NodePtr cell = stage::loadLayout("KingOfWar_bestowAReward__Popup1");
            loadPlayerIcon(cell->get("head"), person.avatar_id);
            write(*cell, "nick", person.nick);
            write(*cell, "power", gameTools::groupedCount(person.power));
            write(*cell, "post", postOf(person));
            // `person` refers to an element of `people_`, not to a copy, so that vector must not
            // change while the cells exist.
            actOn(cell->get("btn_person"), [this, &person] { choose(person); });
            return cell;
        });
    }

    void confirm(const std::string& question, std::function<void()> agreed) {
        g_msgBox->confirm(question, bound(std::move(agreed)), Ctp::warning);
    }

private:
    virtual std::string postOf(const Candidate& person) const = 0;
    virtual void choose(const Candidate& person) = 0;

    std::vector<Candidate> people_;
};

class kingChooseLayer : public Chooser {
public:
    kingChooseLayer(const std::vector<Candidate>& members, Bestowal bestowal)
        : Chooser(g_tr("kwar_selplayer", {{"title", verbOf(bestowal.kind)}}), members), what_(std::move(bestowal)) {
        // An appointment may have succeeded although its answer was lost. The court shows the result.
        whenCaughtUp([this] {
            what_.done();
            close();
        });
    }

private:
    std::string postOf(const Candidate& person) const override { return titleOf(person.job); }

    // A gift goes straight to the question. A post must first pass two checks: the person doesn't
    // hold it already, and no waiting time is running.
    void choose(const Candidate& person) override {
        if (what_.kind == gift)
            return offer(g_tr("kwar_sendGiftTips", {{"nickname", person.nick}}), "king/kingGift",
                         {{"targetPlayerId", person.player_id}, {"giftType", what_.id}}, "kwar_sendGiftOK");
        if (person.job == what_.id) return toast("kwar_asSoon");
        // An appointment touches two posts: the one the person would leave and the one whose
        // holder would be replaced. Either can still be blocked, and the message names the first
        // that is. A person without a post passes the first check, since `timeLeft` gives 0 for a
        // post that isn't in `jobs`.
        for (const int post : {person.job, what_.id})
            if (const long long left = timeLeft(what_.jobs, post); left > 0)
                return g_msgBox->show(g_tr("kwar_changeOfficErr", {{"offic", titleOf(post)},
                                                                   {"time", gameTools::convertSecondToString(left)}}));
        // The appointment names the person by nick, whereas the gift above names them by player
        // id.
        offer(g_tr("kwar_sendOfficTips", {{"nickname", person.nick}, {"offic", titleOf(what_.id)}}), "King/appointment",
              {{"nick", person.nick}, {"jobId", what_.id}}, "kwar_sendOfficOK");
    }

    // The callback copies what it uses, so it may run after this method has returned. `method` and
    // `success` are copied only as pointers and must outlive the question, as string literals do.
    void offer(const std::string& question, const char* method, Json fields, const char* success) {
        confirm(question, [=, this] {
            // After a failed request nothing closes, so the king can choose again.
            if (!g_vhHttp->ask(method, fields)) return;
            toast(success);
            // This is the callback that kingSelPlayerLayer wrapped: it refreshes the court and
            // closes the search window. This window then closes itself.
            what_.done();
            close();
        });
    }

    Bestowal what_;
};

class kingSelKingLayer : public Chooser {
public:
    kingSelKingLayer(const std::vector<Candidate>& members, long long leader)
        : Chooser(g_tr("kwar_selKingTitle"), members), leader_(leader) {}

private:
    std::string postOf(const Candidate& person) const override {
        return person.player_id == leader_ ? g_tr("SmallMapTowerKing") : "";
    }

    // The outcome isn't read from the answer to the appointment. The king's record is requested
    // afterwards in either case, so the order of the two requests matters.
    void choose(const Candidate& person) override {
        confirm(g_tr("kwar_selKingTure", {{"nick", person.nick}}), [this, id = person.player_id] {
            g_vhHttp->ask("King/appointKing", {{"target_player_id", id}});
            g_kingInfo->RequestData();  // the open court follows this record
            close();
        });
    }

    long long leader_;
};

class kingSelPlayerLayer : public BaseLayer {
public:
    explicit kingSelPlayerLayer(Bestowal bestowal) : what_(std::move(bestowal)) {
        loadUI("KingOfWar_bestowAReward_panel");
        closeOn("btn_close", Taps::silent);
        setText("title", verbOf(what_.kind));
        // The capture copies the caller's callback before the assignment replaces it. Calling
        // `what_.done` inside the lambda instead would make it call itself without end.
        what_.done = bound([this, refreshCourt = what_.done] {
            refreshCourt();
            close();
        });
        actOn("btn_search", [this] {
            std::string text = ui<EditBox>("search_text").text();
            // Trims blanks at both ends: "  ab " is cut after index 3 and then loses its first two
            // characters. In a text of blanks only, npos + 1 wraps to 0, so the whole text is
            // erased.
            text.erase(text.find_last_not_of(" \t") + 1);
            text.erase(0, text.find_first_not_of(" \t"));
            // The text is remembered only after an answer, so a failed search can be repeated
            // unchanged. The search on opening doesn't set it, so the first tap with an empty box
            // asks again.
            if (text != searched_ && search(text)) searched_ = text;
        });
        search("");
    }

private:
    // Returns false without an answer, and keeps the earlier results.
    bool search(const std::string& name) {
        // Asks before touching the list, because a failure must leave the earlier results and
        // their paging as they were.
        const Reply first = ask(name, 0);
        if (!first) return false;
        auto& list = ui<ListView>("ListView_1");
        list.clear();
        if (pull_) pull_->remove();  // the old one would load more results of the earlier search
        pull_ = list.content().make<PullToRefreshControl>();
        // `name` is copied, but `page_` is read at the time of the pull. It then holds the next
        // page, as `append` raised it from 0 to 1 after the first.
        pull_->addListner(&list, {}, [this, name] { append(ask(name, page_)); });
        page_ = 0;
        append(first);
        return true;
    }

    static Reply ask(const std::string& name, int page) {
        constexpr int SHOW_COUNT = 8;
        const GuildSearch& settings = g_AllianceMode->getSearchCondition();
        return g_vhHttp->ask("guild/searchGuild", {{"name", name},
                                                   {"num", settings.max_num},
                                                   {"condition_fuya_level", settings.condition_fuya_level},
                                                   {"condition_player_power", settings.condition_player_power},
                                                   {"need_check", settings.need_check},
                                                   {"num_per_page", SHOW_COUNT},
                                                   {"from_page", page}});
    }

    // A failed or empty page leaves `page_` alone, so the next pull asks for the same page again.
    // The message for an empty page also appears when a new search finds nothing.
    void append(const Reply& page) {
        if (!page) return;
        const auto guilds = recordsIn<Guild>(page.data);
        if (guilds.empty()) return toast("searchResultMoreEmpty");
        for (const Guild& guild : guilds) addToRows(ui<ListView>("ListView_1"), cellOf(guild), 2);
        ++page_;
    }

    NodePtr cellOf(const Guild& guild) {
        const NodePtr cell = stage::loadLayout("KingOfWar_bestowAReward");
        cell->get<Image>("flag").setPath(flagPicture(guild.icon_id));
        write(*cell, "name", guild.name);
        write(*cell, "power", gameTools::groupedCount(guild.guild_power));
        write(*cell, "leader", guild.leader_player_nick);
        write(*cell, "count", std::to_string(guild.num) + "/" + std::to_string(guild.max_num));
        // Copies the id, because `guild` belongs to a vector that is gone once `append` returns.
        actOn(cell->get("btn_guild"), [this, id = guild.id] {
            const Reply reply = g_vhHttp->ask("Guild/viewAllMemberKing", {{"guild_id", id}});
            if (!reply) return;
            auto members = recordsIn<Candidate>(reply.data["PlayerGuild"]);
            // Sorts by falling pairs, and true ranks above false, so the others come before the
            // player whatever the power. With others at 50 and 90 and the player at 100, the order
            // is 90, 50, 100.
            std::ranges::stable_sort(members, std::greater{}, [](const Candidate& person) {
                return std::pair(!isMe(person.player_id), person.power);  // the king comes last
            });
            openWindow<kingChooseLayer>(members, what_);
        });
        return cell;
    }

    Bestowal what_;
    // The last text that the button searched for with success; unset until then.
    std::optional<std::string> searched_;
    PullToRefreshControl* pull_ = nullptr;
    // The page that the next pull will ask for.
    int page_ = 0;
};

}  // namespace

std::string titleOf(int post) {
    const data::King_appoint* row = g_data->king_appoint.find(post);
    return row ? g_tr(row->position_name) : "";
}

// The result is zero or negative once the wait is over, so callers test for more than 0. With a
// setting of 2 hours the wait is 7200; an appointment 3600 seconds ago leaves 3600. The cast
// follows the multiplication, so a fraction of an hour would count too.
long long timeLeft(const Jobs& jobs, int post) {
    const auto holder = jobs.find(post);
    if (holder == jobs.end()) return 0;
    const auto wait = static_cast<long long>(3600 * data::setting(data::Setting::change_title_time_cd));
    return holder->second.time + wait - g_clock->getCurServerTime();
}

void openPicker(Bestowal bestowal) { openWindow<kingSelPlayerLayer>(std::move(bestowal)); }

void openKingChooser() {
    const auto guild = g_AllianceMode->getBaseData();
    // Without alliance data the leader is 0, and the sort below then goes by power alone unless a
    // member has that id.
    const long long leader = guild ? guild->leader_player_id : 0;
    const auto members = g_AllianceMode->getGuildPlayers();
    std::vector<Candidate> people;
    // The post is left at 0, because this window labels only the leader and never reads `job`.
    for (const GuildMember& member : *members)
        people.push_back({member.player_id, member.Player.nick, member.Player.power, member.Player.avatar_id, 0});
    // Puts the leader first and the others after them by falling power.
    std::ranges::stable_sort(people, std::greater{}, [leader](const Candidate& person) {
        return std::pair(person.player_id == leader, person.power);
    });
    openWindow<kingSelKingLayer>(people, leader);
}

}  // namespace king
