// The pages of the alliance's management. Each checks the typed text; the server decides the rest, including prices.
#include "core/Consts.h"
#include "data/tables.h"
#include "game/alliance/alliancePages.h"
#include "game/alliance/allianceParts.h"
#include "game/alliance/allianceReplies.h"
#include "kit/RankRow.h"
#include "kit/cellRows.h"
#include "kit/gameTools.h"
#include "state/PlayerMode.h"

namespace {

using namespace alliance;

// Returns a copy, or an empty `Guild` without alliance data, so that the pages can read fields
// without a null check.
Guild ownGuild() {
    const auto guild = g_AllianceMode->getBaseData();
    return guild ? *guild : Guild{};
}

// Only success is announced here; the result lets a caller refresh its page just when something
// has changed.
bool alter(const Json& change) {
    const bool done = g_AllianceMode->reqAlterGuild(change).ok;
    if (done) toast("changeSuccess");
    return done;
}

class Ranking : public BaseWidget {
public:
    Ranking() {
        LoadUI("alliance_contribution_rank");
        ui<Image>("icon_exp").setPath(gameTools::getCurrencyIcon(Consts::AllCurrencyType::AllianceTechExp));
        ui<Image>("icon_coin").setPath(gameTools::getCurrencyIcon(Consts::AllCurrencyType::PlayerHonor));
        tabs_.wire(*this, {"tab_day", "tab_week", "tab_all"}, {});
        // The click starts the request and is then refused. `show` marks the tab once the reply is
        // there, so a failed request leaves the old tab and its rows together.
        tabs_.mayOpen = [this](int tab) { return tabMenu(tab), false; };  // the tab opens when its rows are there
        tabMenu(0);
    }

private:
    void tabMenu(int tab) {
        const auto show = [this, tab](const Reply& reply) {
            if (!reply) return;
            tabs_.mark(tab);
            fill(reply.data["rank"].as<std::vector<DonorRank>>());
        };
        // The server counts the periods the other way round: day is 2, week is 1 and all time is
        // 0.
        post("Guild/donateRank", {{"type", 2 - tab}}, show, Busy::yes);
    }

    void fill(const std::vector<DonorRank>& donors) {
        ListView& list = ui<ListView>("ListView_1");
        list.clear();
        // The row maker holds its own copy of the donors, so it may run after `fill` has returned.
        // Places follow the order of the reply, which isn't sorted here. Without player data no
        // row is marked as the player's own.
        list.fill(static_cast<int>(donors.size()), [&list, donors, lord = g_PlayerMode->GetData()](int i) {
            const DonorRank& donor = donors[i];
            return std::make_shared<RankRow>(
                list.width(),
                RankRow::Entry{.rank = i + 1,
                               .name = donor.nick,
                               .figures = {gameTools::groupedCount(donor.exp), gameTools::groupedCount(donor.coin)},
                               .own = lord && lord->id == donor.player_id});
        });
    }

    Tabs tabs_;
};

// A text of the alliance's profile.
struct ProfileText {
    int type;  // type of the change
    // `field` names the text in the request and `value` reads it from the guild, so both must
    // stand for the same text.
    const char* field;
    std::string Guild::*value;
    int least, most;
    const char *heading, *rule;
    const char* refusal;  // text key for an empty declaration or notice, or for an unchanged name
    // An id for `showPrice`, not an amount. It also tells names from the other texts: 0 makes the
    // page a declaration or notice, with that layout and those checks.
    int price = 0;
};

// One page for four texts. `what_` selects the layout, the limits and the request, and the text in
// force is read from the alliance's data each time, so a comparison never uses a stale copy.
class TextPage : public BaseWidget {
public:
    explicit TextPage(const ProfileText& what) : what_(what) {
        LoadUI(isName() ? "alliance_manage_name" : "alliance_manage_notice");
        setText("heading", g_tr(what.heading));
        setText("rule", g_tr(what.rule));
        if (isName())
            showPrice(ui("price"), what.price);
        else
            regBtnCallback("sheet", [this] { ui<EditBox>("edit").beginEditing(); });
        // Typing removes the message about the previous attempt, which no longer fits the text.
        ui<EditBox>("edit").edited.on([this](stage::EditEvent) {
            setText("tips", "");
            echo();
        });
        actOn("btn_save", [this] { save(); });
        updateView();
    }

private:
    bool isName() const { return what_.price != 0; }

    std::string present() const { return ownGuild().*what_.value; }

    // Runs after a successful save too, so the box then shows what the alliance's data holds and
    // not simply what was typed.
    void updateView() {
        ui<EditBox>("edit").setText(present());
        echo();
    }

    // The box has only one line, so the whole text stands below it.
    void echo() {
        if (!isName()) setText("echo", ui<EditBox>("edit").text());
    }

    // Returns the text of the first broken rule, or "" if there is none. With the name's limits of
    // 3 and 7, two letters give the rule, eight give the "too long" tip with 7, and the present
    // name is refused before its length is looked at. Declarations and notices are tested only for
    // being empty or too long; `least` isn't used for them.
    std::string faultOf(const std::string& text) const {
        const int letters = lettersOf(text);
        if (!isName()) return text.empty() ? g_tr(what_.refusal) : letters > what_.most ? g_tr(what_.rule) : "";
        if (text.empty()) return g_tr("inputEmptyTip");
        if (text == present()) return g_tr(what_.refusal);
        if (letters < what_.least) return g_tr(what_.rule);
        if (letters > what_.most) return g_tr("inputTooLongTip", {{"length", what_.most}});
        return hasDoublePunctuation(text) ? g_tr("inputRulePunctuation") : "";
    }

    void save() {
        const std::string text = typedIn(*this, "edit"), fault = faultOf(text);
        setText("tips", fault);
        // `faultOf` lets an unchanged declaration or notice pass, so it's compared here and no
        // request is sent for it. `alter` has to stay last in the chain, since it is the step that
        // asks the server.
        if (fault.empty() && text != present() && alter({{"type", what_.type}, {what_.field, text}})) updateView();
    }

    ProfileText what_;
};

class Flags : public BaseWidget {
public:
    Flags() {
        // `price` is the id of a cost, which `showPrice` looks up. Only flags whose type equals
        // `forAll` are offered.
        constexpr int price = 107, forAll = 1;
        LoadUI("alliance_manage_icon");
        showFlag(ui<Image>("pic_current"), ownGuild().icon_id);
        showPrice(ui("price"), price);
        for (const data::Alliance_flag& flag : g_data->alliance_flag) {
            if (flag.type != forAll) continue;
            const NodePtr cell = stage::loadLayout("alliance_manage_icon_item");
            cell->setName("flag_" + std::to_string(flag.id));
            showFlag(cell->get<Image>("flag"), flag.id);
            // Remembers the flag and shows it as a preview. Nothing is sent before the player
            // saves.
            actOn(cell->get("choose"), [this, id = flag.id] { showFlag(ui<Image>("pic_current"), chosen_ = id); });
            addToRows(ui<ListView>("ListView_1"), cell, 5);
        }
        actOn("btn_save", [this] {
            if (chosen_ == 0) return toast("selectIconTip");
            // The choice is used up by the request whatever its result, so pressing save again
            // without a new choice gives "selectIconTip" and no second request.
            alter({{"type", 4}, {"icon_id", std::exchange(chosen_, 0)}});
        });
    }

private:
    int chosen_ = 0;
};

class RankNames : public BaseWidget {
public:
    RankNames() {
        LoadUI("alliance_manage_rank_name");
        actOn("btn_save", [this] { save(); });
        updateView();
    }

private:
    void updateView() {
        for (int rank = lowest; rank <= leader; ++rank)
            setText("text_level_" + std::to_string(rank), g_AllianceMode->getRankNameByRank(rank));
    }

    // All the names are checked before the first request, so a bad one stops the whole save. After
    // that each changed name is a request of its own, and some may succeed while others fail.
    void save() {
        std::vector<std::string> names;
        for (int rank = lowest; rank <= leader; ++rank)
            names.push_back(typedIn(*this, "TextField_" + std::to_string(rank)));
        const auto any = [&](auto test) { return std::ranges::any_of(names, test); };
        if (any([](auto& name) { return lettersOf(name) > 5; })) return toast("allianceRankNameRuleErrorTip");
        if (any(hasDoublePunctuation)) return toast("inputRulePunctuation");
        // Empty boxes mean "keep the name", so several of them aren't duplicates. Typed names are
        // compared only with each other, not with the names that stay.
        if (any([&](auto& name) { return !name.empty() && std::ranges::count(names, name) > 1; }))
            return toast("allianceRankNameRuleRepeated");

        // Each failure gets its own toast with the rank. Success is announced only if something
        // changed and nothing failed; if all names were empty or unchanged, no toast appears.
        bool changed = false, failed = false;
        for (int rank = lowest; rank <= leader; ++rank) {
            const std::string& name = names[rank - 1];
            if (name.empty() || name == g_AllianceMode->getRankNameByRank(rank)) continue;
            const bool done = g_vhHttp->ask("guild/changeRankName", {{"rank", rank}, {"name", name}}).ok;
            (done ? changed : failed) = true;
            if (!done) toast("rankNameChangeFail", {{"rank", rank}});
        }
        if (changed && !failed) toast("changeSuccess");
        // Requested before the labels are written again, and after failures as well, because some
        // of the names may have changed.
        g_AllianceMode->reqBaseData();
        updateView();
    }
};

class Recruit : public BaseWidget {
public:
    // `wish_` is a copy that the controls change, so steps and ticks don't touch the alliance's
    // data until they are saved.
    Recruit() : wish_(ownGuild()) {
        LoadUI("alliance_manage_recruit");
        wireStepper(ui("row_level"), levelSteps, wish_.condition_fuya_level,
                    [this](int to) { wish_.condition_fuya_level = to; });
        wireStepper(ui("row_power"), powerSteps, wish_.condition_player_power,
                    [this](int to) { wish_.condition_player_power = to; });
        wireChoice(ui("approval"), {0, 1}, wish_.need_check, [this](int to) { wish_.need_check = to; });
        actOn("btn_save", [this] {
            Json change = {{"type", 2},
                           {"condition_fuya_level", wish_.condition_fuya_level},
                           {"condition_player_power", wish_.condition_player_power}};
            // Any other value left both areas without a tick. It's then kept out of the request,
            // so a choice the player never made isn't sent. The two thresholds always go along,
            // changed or not.
            if (wish_.need_check == 0 || wish_.need_check == 1) change["need_check"] = wish_.need_check;
            alter(change);
        });
    }

private:
    Guild wish_;
};

}  // namespace

NodePtr AllianceRankingListLayer::create() { return std::make_shared<Ranking>(); }
NodePtr AllianceManageIconLayer::create() { return std::make_shared<Flags>(); }
NodePtr AllianceManageRankNameLayer::create() { return std::make_shared<RankNames>(); }
NodePtr AllianceManageRecruitLayer::create() { return std::make_shared<Recruit>(); }

// Neither text has a price, so `TextPage` treats both as free text: up to 100 letters for the
// notice and 20 for the declaration. The page copies the description, so these local constants may
// end with the call.
NodePtr AllianceManageAdsLayer::create(bool isNotice) {
    constexpr ProfileText notice{5,   "notice",         &Guild::notice,       1,
                                 100, "allianceNotice", "allianceNoticeRule", "inputAllianceNotice"};
    constexpr ProfileText declaration{1,  "desc",        &Guild::desc,      1,
                                      20, "allianceAds", "allianceAdsRule", "inputAllianceDesc"};
    return std::make_shared<TextPage>(isNotice ? notice : declaration);
}

// The last number is the cost id, and being nonzero it turns the page into a name page. A name has
// 3 to 7 letters, a short name 1 to 3.
NodePtr AllianceManageNameLayer::create(bool isShortName) {
    constexpr ProfileText name{
        3, "name", &Guild::name, 3, 7, "newAllianceName", "allianceNameRule", "allianceNameSame", 106};
    constexpr ProfileText shortName{6,  "short_name",           &Guild::short_name,      1,
                                    3,  "newAllianceShortName", "allianceShortNameRule", "allianceShortNameSame",
                                    127};
    return std::make_shared<TextPage>(isShortName ? shortName : name);
}

NodePtr AllianceManageDissolutionLayer::create(std::function<void()> dissolutionSuccessHandler) {
    const NodePtr page = stage::loadLayout("alliance_manage_dissolution");
    // Bound to the page and copied into the button's handler, it runs only after the player has
    // confirmed. `done` is called only if the dismissal succeeded.
    const auto dissolve = page->bound([done = std::move(dissolutionSuccessHandler)] {
        if (g_AllianceMode->reqDismissGuild()) done();
    });
    Bound::actOn(page->get("btn_dissolve"),
                 [dissolve] { g_msgBox->confirm(g_tr("allianceDissolutionTip"), dissolve, Ctp::error); });
    return page;
}
