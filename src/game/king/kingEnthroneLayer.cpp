// The king's court, and the window of one of its posts.
#include "doors/king.h"

#include "core/Consts.h"
#include "core/clock.h"
#include "core/resManager.h"
#include "doors/mapwindows.h"
#include "game/king/kingParts.h"
#include "game/king/kingPickers.h"
#include "kit/HelpInfoBox.h"
#include "kit/Tabs.h"
#include "kit/cellRows.h"
#include "kit/playerIcon.h"
#include "kit/rewardStrip.h"
#include "kit/rewards.h"
#include "state/format.h"

namespace {

using namespace king;

constexpr int throne = 1;  // the king's own post

// Gives null for a vacant post. The pointer leads into the map itself, so it mustn't be kept once
// the jobs are replaced.
const JobHolder* holderOf(const Jobs& jobs, int post) {
    const auto found = jobs.find(post);
    return found == jobs.end() ? nullptr : &found->second;
}

// Shows the holder's portrait, which fills the frame, or the smaller emblem of a vacant post.
void showHolder(Image& portrait, std::optional<int> avatar, const data::King_appoint& post) {
    portrait.setPath(resManager::getResPath(avatar ? looksOf(*avatar).bust_icon : post.img_normal));
    portrait.setScale(avatar ? 1 : 0.55);
}

// The window of a single post: its holder, the buffs it brings, and a button with which the king
// opens the picker for it. The button also serves as the display of the wait before the post can
// be filled again.
class kingAppointLayer : public BaseLayer {
public:
    kingAppointLayer(const data::King_appoint& post, const Bestowal& bestowal) {
        loadUI("KingOfWar_Office");
        closeOn("btn_close", Taps::silent);
        setText("title", g_tr(post.type == officer ? "kwar_officerbuff" : "kwar_officerdebuff"));
        setText("post", g_tr(post.position_name));

        const JobHolder* holder = holderOf(bestowal.jobs, post.id);
        showHolder(ui<Image>("portrait"), holder ? std::optional(holder->avatar_id) : std::nullopt, post);
        setText("holder", holder ? holder->nick : g_tr("kworld_empty"));
        ui<Button>("btn_info").setEnabled(holder);
        // The id is 0 for a vacant post, but the button is disabled then, so the player window
        // isn't opened with it.
        actOn("btn_info", [id = holder ? holder->id : 0] { mapPlayerInfoView::open(id); });

        const bool rules = isMe(record().player_id);
        // The post is captured by reference and read whenever the countdown reports, so it has to
        // outlive the window. Court passes rows of the game's data table, not local copies.
        const auto showWait = [this, &post, rules](std::int64_t left) {
            auto& button = ui<Button>("btn_appoint");
            button.setEnabled(rules && left <= 0 && post.id != throne);
            button.setCaption(left > 0 ? gameTools::convertSecondToString(left)
                                       : g_tr(post.type == officer ? "kwar_appoint" : "kwar_appointDown"));
        };
        // The countdown takes the moment at which it ends, so a wait of 90 seconds is passed as
        // the server's time plus 90. For a player who isn't the king the end is now, which gives
        // him the plain caption on a disabled button.
        countDown(g_clock->getCurServerTime() + (rules ? timeLeft(bestowal.jobs, post.id) : 0), showWait);
        // The handler keeps its own copy of the bestowal, because the one passed in is a temporary
        // made by openPost.
        actOn("btn_appoint", [this, bestowal] {
            openPicker(bestowal);
            close();
        });
        for (const int drop : post.add_buff) addBuffLine(drop);
    }

private:
    void addBuffLine(int dropId) {
        // Follows the ids from table to table: the drop, its first entry, the buff_temp row of
        // that entry, and the buff. If the drop, its entry or the row is missing, no line is
        // added. A missing buff only means that the amount is printed as a plain number.
        const data::Drop* drop = g_data->drop.find(dropId);
        const auto* grant = drop && !drop->drop_data.empty() ? g_data->buff_temp.find(drop->drop_data[0].id) : nullptr;
        if (!grant) return;
        const data::Buff* buff = g_data->buff.find(grant->buff_id);
        const NodePtr line = stage::loadLayout("KingOfWar_Office_List");
        write(*line, "what", g_tr(grant->buff_desc));
        // Rates are kept in hundredths of a percent: 1250 / 100.0 is shown as +12.50%. Other
        // amounts are printed as they stand, so 500 becomes +500.
        write(*line, "amount",
              buff && buff->buff_type == data::BuffKind::rate ? localization::fill("+%.2f%%", {grant->buff_num / 100.0})
                                                              : "+" + std::to_string(grant->buff_num));
        ui<ListView>("ListView_1").append(line);
    }
};

// The window of the court. It is laid out only after King/getJob has answered, because the post
// lists are drawn from jobs_. The tabs show either posts or gifts, and a button in a row opens the
// window of the post or the picker. Both get a Bestowal that carries the way back to updateList.
class Court : public BaseLayer {
public:
    Court() {
        const auto answered = [this](const Reply& reply) {
            if (!reply) return close();
            keepJobs(reply.data);
            loadUI("KingOfWar_panel");
            closeOn("btn_close", Taps::silent);
            actOn("btn_help", [] { HelpInfoBox::show(18); });
            actOn("btn_king", [this] { openPost(*g_data->king_appoint.find(throne)); });
            actOn("btn_choose", [] {
                if (g_AllianceMode->reqAllAllianceData()) openKingChooser();
            });
            tabs_.wire(*this, {"tab_officer", "tab_slave", "tab_gift"}, [this](int) { showTab(); });
            whenCaughtUp([this] { updateList(); });
            g_kingInfo->changed.on(life(), [this](const King& king, const King&) {
                // Other changes of the record don't rebuild the window; only a new status alters
                // which buttons and texts are shown.
                if (king.status == king_.status) return;
                build();
                updateList();  // the list also contains the throne
            });
            listen(Consts::CustomEvent::MerryGoRound, [this](const Value& announcement) {
                constexpr int appointment = 6;
                if (announcement["data"]["type"].integer() == appointment) updateJobs(Busy::view);
            });
            build();
        };
        post("King/getJob", Json::object(), answered, Busy::yes);
    }

private:
    // Tabs count from 0 and the types from 1, so tab 0 gives type 1. The order of the names passed
    // to wire has to match the values of OfficeType.
    OfficeType tab() const { return static_cast<OfficeType>(tabs_.current() + 1); }
    ListView& list() const { return ui<ListView>("ListView_1"); }

    void keepJobs(const Value& reply) {
        // Emptied first, or a holder who has lost his post would stay listed. If two records name
        // the same post, the later one wins.
        jobs_.clear();
        for (const JobHolder& holder : recordsIn<JobHolder>(reply["Job"])) jobs_[holder.job] = holder;
    }

    void build() {
        namespace Status = Consts::KingWarStatusType;
        king_ = record();
        const auto guild = g_AllianceMode->getBaseData();
        const bool open = king_.status == Status::Enthrone, crowned = king_.status == Status::EnthroneOver;
        // While the throne waits to be filled, the leader of the winning guild gets the button to
        // choose, and everyone else gets the plate with a text in place of a name. After the
        // choice all see the king on the plate. In any other status both are hidden.
        const bool chooses = open && guild && guild->id == king_.guild_id && isMe(guild->leader_player_id);
        ui("btn_choose").setVisible(chooses);
        ui("plate").setVisible(crowned || (open && !chooses));
        setText("king_name", crowned ? king_.nick : g_tr("kwar_selKingStr"));
        setText("king_guild", crowned ? g_tr("kwar_kingGuild", {{"guildname", king_.guild_name}}) : "");
        showHolder(ui<Image>("portrait"), crowned ? std::optional(king_.avatar_id) : std::nullopt,
                   *g_data->king_appoint.find(throne));
        tabs_.select(0);
    }

    void showTab() {
        list().clear();
        if (tab() != gift) return showPosts();
        // Only the king has his remaining gifts fetched. Others get the same rows from an empty
        // value, with the giving part hidden.
        if (!isMe(king_.player_id)) return showGifts({});
        const auto answered = [this](const Reply& reply) {
            // The player may have changed tabs before the answer came. Drawing the gifts then
            // would replace the list of the other tab.
            if (reply && tab() == gift) showGifts(reply.data["leftGiftList"]);
        };
        post("king/getLeftGiftList", Json::object(), answered, Busy::yes);
    }

    void showPosts() {
        for (const data::King_appoint& post : g_data->king_appoint) {
            if (post.type != tab() || post.id == throne) continue;
            const JobHolder* holder = holderOf(jobs_, post.id);
            const NodePtr cell = stage::loadLayout("KingOfWar_List1");
            cell->setName("post_" + std::to_string(post.id));
            write(*cell, "post", g_tr(post.position_name));
            write(*cell, "holder", holder ? holder->nick : g_tr("kworld_empty"));
            cell->get<Image>("head").setPath(
                resManager::getResPath(holder ? looksOf(holder->avatar_id).head_icon : post.img_head));
            actOn(cell->get("btn_post"), [this, &post] { openPost(post); });
            addToRows(list(), cell, 4);
        }
    }

    void showGifts(const Value& leftGiftList) {
        // Cleared here as well as in showTab, since two answers may arrive for the same tab and
        // the second would double the rows.
        list().clear();
        for (const data::King_gift& row : g_data->king_gift) {
            const NodePtr line = stage::loadLayout("KingOfWar_List2");
            write(*line, "name", g_tr(row.gift_name));
            showRewards(line->get("contents"), contentsOf({row.gift_id}));
            // What is left is keyed by the id of the row as text: row 3 is read from "3".
            const long long left = leftGiftList[std::to_string(row.id)].integer();
            line->get("giving").setVisible(isMe(king_.player_id));
            write(
                *line, "left",
                g_tr("kwar_giftnumstr") + gameTools::groupedCount(left) + "/" + gameTools::groupedCount(row.max_count));
            line->get<Button>("btn_give").setEnabled(left > 0);
            actOn(line->get("btn_give"), [this, id = row.id] { openPicker(bestowal(gift, id)); });
            list().append(line);
        }
    }

    Bestowal bestowal(OfficeType kind, int id) {
        return {kind, id, jobs_, bound([this] { updateList(); })};
    }

    void openPost(const data::King_appoint& post) {
        openWindow<kingAppointLayer>(post, bestowal(static_cast<OfficeType>(post.type), post.id));
    }

    // The gift tab fetches its own data in showTab. The other tabs need the new jobs first, and
    // updateJobs redraws them once those are here.
    void updateList() { tab() == gift ? showTab() : updateJobs(Busy::yes); }

    void updateJobs(Busy busy) {
        const auto answered = [this](const Reply& reply) {
            if (!reply) return;
            keepJobs(reply.data);
            // The jobs are kept even while gifts are shown, so the post tabs are up to date when
            // the player goes back to them.
            if (tab() != gift) showTab();
        };
        post("King/getJob", Json::object(), answered, busy);
    }

    King king_;
    Jobs jobs_;
    Tabs tabs_;
};

}  // namespace

void kingEnthroneLayer::open() { openWindow<Court>(); }
