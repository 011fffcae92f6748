/*
 * Lets the player search for alliances and apply to them, and shows the card of a single alliance.
 * A search sends the typed name and the filter through paging_, and its result lands in found_.
 * Before the rows are drawn, the player's own applications are fetched into applied_ if stale_
 * says so, because they decide which buttons are disabled. The filter is held by g_AllianceMode:
 * the popup changes it there, and fieldsOf() reads it for a search.
 */
#include <set>

#include "doors/alliance.h"
#include "doors/mail.h"
#include "game/alliance/alliancePages.h"
#include "game/alliance/allianceParts.h"
#include "state/format.h"

namespace {

using namespace alliance;

// Data that a row of the search and the card of an alliance share.
void showProfile(Bound& view, const Guild& guild, long long neededPower) {
    showFlag(view.ui<Image>("flag"), guild.icon_id);
    view.setText("leader", guild.leader_player_nick);
    view.setText("members", std::to_string(guild.num) + "/" + std::to_string(guild.max_num));
    view.setText("need_level", g_tr("allianceConditionLevel", {{"level", guild.condition_fuya_level}}));
    view.setText("need_power", g_tr("allianceConditionPlayer", {{"power", gameTools::groupedCount(neededPower)}}));
    // The nick is copied, because the guild is only borrowed and may be replaced by the next
    // search before the button is tapped.
    view.actOn("btnMail", [nick = guild.leader_player_nick] { MailContentWritePop::open(nick); });
}

class InfoCard : public BaseLayer {
public:
    explicit InfoCard(const Guild& guild) {
        loadUI("information_main");
        closeOn("mask");
        closeOn("btn_close");
        showProfile(*this, guild, guild.condition_player_power);
        setText("name", guild.name);
        setText("power", std::to_string(guild.guild_power));
    }
};

// Edits the filter in place. The next search uses it.
class AllianceSearchConditionLayer : public BaseLayer {
public:
    AllianceSearchConditionLayer() {
        loadUI("alliance_search_popup");
        closeOn("btn_close");
        // Nothing is left to store here, since the handlers below write straight into the held
        // filter. Closing with the other button therefore keeps the changes too.
        actOn("btn_save", [this] { close(); });
        GuildSearch& filter = g_AllianceMode->getSearchCondition();
        wireStepper(ui("row_members"), memberSteps, filter.max_num, [&](int to) { filter.max_num = to; });
        wireStepper(ui("row_level"), levelSteps, filter.condition_fuya_level,
                    [&](int to) { filter.condition_fuya_level = to; });
        wireStepper(ui("row_power"), powerSteps, filter.condition_player_power,
                    [&](int to) { filter.condition_player_power = to; });
        wireChoice(ui("approval"), {0, 1, -1}, filter.need_check, [&](int to) { filter.need_check = to; });
    }
};

class SearchPage : public BaseWidget {
public:
    SearchPage() {
        LoadUI("alliance_content_search");
        // Made only now, because it is given this page and the layout has to be loaded first. The
        // handlers and the first search below rely on it being there.
        paging_.emplace(*this, Paging::Search{"guild/searchGuild", "searchResultEmpty", 10, fieldsOf,
                                              [this](const Value& found) { searchResult(found); }});
        actOn("btn_search", [this] { paging_->doSearch(typedIn(*this, "edit_search")); });
        actOn("btn_filter", [] { openWindow<AllianceSearchConditionLayer>(); });
        paging_->doSearch("");
        // The player may have applied, though the answer was lost.
        whenCaughtUp([this] {
            // Without this, showFound() would draw the rows again from the old applications.
            stale_ = true;
            showFound();
        });
    }

private:
    static Json fieldsOf(const std::string& name) {
        const GuildSearch& filter = g_AllianceMode->getSearchCondition();
        return {{"name", name},
                {"num", filter.max_num},
                {"condition_fuya_level", filter.condition_fuya_level},
                {"condition_player_power", filter.condition_player_power},
                {"need_check", filter.need_check}};
    }

    void searchResult(const Value& found) {
        found_ = found.as<std::vector<Guild>>();
        showFound();
    }

    void showFound() {
        // Cleared at once, so that rows of the former search don't remain while the applications
        // are being fetched.
        ui<ListView>("ListView_1").clear();
        if (found_.empty()) return;
        if (!stale_) return fill();
        const auto known = [this](const Reply& reply) {
            if (reply) {
                // Emptied first, so that an application which the server no longer lists doesn't
                // keep its button disabled.
                applied_.clear();
                for (const GuildMember& request : reply.data["PlayerGuildRequest"].as<std::vector<GuildMember>>())
                    applied_.insert(request.guild_id);
                stale_ = false;
            }
            // Also runs after a failed reply: the results are shown with the applications known so
            // far, and as stale_ stays set, the next showFound() asks again.
            fill();
        };
        post("data/index", {{"name", std::vector<std::string>{"PlayerGuildRequest"}}}, known, Busy::yes);
    }

    void fill() {
        auto& list = ui<ListView>("ListView_1");
        // showFound() can run again while an answer is awaited, and then this runs twice. Each run
        // starts from an empty list.
        list.clear();
        list.fill(static_cast<int>(found_.size()),
                  [this, own = g_AllianceMode->getGuildId()](int i) { return rowOf(found_[i], own); });
    }

    NodePtr rowOf(const Guild& guild, long long own) {
        const auto row = std::make_shared<BaseWidget>();
        row->LoadUI("alliance_search_list");
        row->setName("alliance_" + std::to_string(guild.id));
        showProfile(*row, guild, guild.condition_player_power);
        row->setText("name", (guild.short_name.empty() ? "" : "(" + guild.short_name + ")") + guild.name +
                                 campTag(guild.camp_id));
        row->setText("approval", g_tr(guild.need_check > 0 ? "need" : "noNeed"));
        row->setText("desc", guild.desc);
        // The player's own alliance can be among the results, and its row offers no mail to the
        // leader.
        row->ui("btnMail").setVisible(guild.id != own);
        Button& button = row->ui<Button>("applyJoinAlliance");
        // The id is 0 for a player without an alliance, and only he can apply.
        button.setVisible(own == 0);
        if (applied_.contains(guild.id)) settle(button, "applyed");
        // The id and the flag are copied, because the next search replaces found_. The button may
        // be held by reference, as it is part of the row that it acts for.
        actOn(button, [this, &button, id = guild.id, atOnce = guild.need_check == 0] { apply(button, id, atOnce); });
        return row;
    }

    static void settle(Button& button, const char* caption) {
        button.setEnabled(false);
        button.setCaption(g_tr(caption));
    }

    void apply(Button& button, long long guild, bool atOnce) {
        // After a failure the button stays as it was, so the player can try again.
        if (!g_vhHttp->ask("guild/applyForGuild", {{"guild_id", guild}})) return;
        settle(button, atOnce ? "joined" : "applyed");
        // The tapped button has been changed by hand, so the rows needn't be drawn again. The new
        // application gets into applied_ with the next fetch.
        stale_ = true;
        // With approval required the player is still without an alliance, so there is no other
        // data to renew.
        if (!atOnce) return;
        toast("allianceJoinSuccess");
        g_AllianceMode->reqAllAllianceData();
        g_AllianceMode->updateWorldMap();
    }

    std::optional<Paging> paging_;
    std::vector<Guild> found_;
    std::set<long long> applied_;
    bool stale_ = true;  // whether applied_ is out of date
};

}  // namespace

NodePtr AllianceSearchLayer::create() { return std::make_shared<SearchPage>(); }

void AllianceInfoLayer::show(long long guildId) {
    // An id of 0 stands for no alliance, so there is nothing to ask for.
    if (guildId == 0) return;
    const auto open = [](const Reply& reply) {
        if (reply) openWindow<InfoCard>(reply.data.as<Guild>());
    };
    g_vhHttp->post("guild/viewGuildInfo", {{"guild_id", guildId}}, open, Busy::yes);
}
