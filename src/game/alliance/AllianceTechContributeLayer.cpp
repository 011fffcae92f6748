/*
 * Shows one technology of the alliance and lets the player donate to it or, with the rank of an
 * officer, start its research. setData() chooses the technology and fetches its state. The replies
 * to that fetch, to a donation and to the start of research go through take(), which renews
 * state_, tech_ and the shared list before updateView() draws the page. The status then decides
 * between offers and research. Both can run the one clock, which may fetch the state again when it
 * ends.
 */
#include "game/alliance/AllianceTechContributeLayer.h"

#include "core/Consts.h"
#include "core/clock.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "game/alliance/allianceParts.h"
#include "kit/gameTools.h"
#include "state/perPlayer.h"

namespace {

using namespace alliance;
using Consts::AllCurrencyType::AllianceTechExp, Consts::AllCurrencyType::PlayerHonor;
using gameTools::groupedCount;

// Donations are taken in the first state, the second waits for an officer to start the research,
// and the third lasts until FinishTime. The values are compared with the Status of a technology,
// so their order matters.
enum Status { collects, ready, researches };
constexpr int buttons = 3;

// The step at which the player saw a technology last, by alliance and science type.
constinit PerPlayer<std::map<std::pair<long long, int>, int>> m_seen;

struct Yield {
    int honour, exp;
};
Yield yieldOf(const data::Alliance_science& row, int button) {
    const Yield yields[] = {{row.button1_honor, row.button1_exp},
                            {row.button2_honor, row.button2_exp},
                            {row.button3_honor, row.button3_exp}};
    // Buttons count from 1, as in the names of the layout, so `button` must be 1 to 3.
    return yields[button - 1];
}

// A star that waits for its research doesn't count yet.
int starsOfAlliance() {
    int stars = 0;
    // A technology at step 4 that is ready or being researched adds 3. While it collects, or when
    // it is at the top, it adds 4.
    for (const auto& tech : g_AllianceMode->techs.getAllAllianceTechs())
        stars += tech->ServerConfigLevel - (tech->Status != collects && !isAtTop(*tech) ? 1 : 0);
    return stars;
}

void playOn(Node& place, const char* animation) {
    auto* effect = place.add(gameTools::LoadVelaAni(animation));
    // endEffect() finds the animation by this name. Nothing here looks for an earlier one, so
    // callers have to end that first.
    effect->setName("effect");
    effect->setPosition(place.width() / 2, place.height() / 2);
    effect->play("Animation1");
}

void endEffect(Node& place) {
    if (Node* effect = place.child("effect")) effect->remove();
}

// Tells the player about a new star. Its bar begins empty, so the last donation would seem lost.
void tellOfNewStar(const AllianceTech& tech) {
    const int step = tech.ServerConfigLevel;
    // At first sight the present step is stored and compared with itself, so nothing is told. If
    // step 4 was seen and 5 arrives, that is a gain; 5 is stored at once, so the same star isn't
    // told twice.
    const auto [seen, first] =
        m_seen->try_emplace(std::pair(g_AllianceMode->getGuildId(), tech.Config.science_type), step);
    const bool gained = step > std::exchange(seen->second, step);
    // A gain that arrives with another status is stored without a message.
    if (gained && tech.Status == collects) toast("allianceTechNewStar", {{"name", g_tr(tech.Config.name)}});
}

}  // namespace

void showAllianceTech(Node& view, const AllianceTech& tech, const std::string& levelPrefix) {
    const data::Alliance_science& row = tech.Config;
    view.get<Label>("name").setText(g_tr(row.name));
    view.get<Label>("level").setText(levelPrefix + std::to_string(tech.Level));
    if (row.icon_img > 0) view.get<Image>("picture").setPath(resManager::getResPath(row.icon_img));
    // As long as the server's data names no science type, no star is lit, whatever the row says.
    const int lit = tech.ServerData.science_type != 0 ? row.star : 0;
    // Slots count from 1. With max_star 5 and two stars lit, slots 1 to 5 are visible, 1 and 2 are
    // lit, and slot 3 gets the animation once there is some progress.
    int slot = 0;
    for (const NodePtr& star : view.get("stars").children()) {
        star->setVisible(++slot <= row.max_star);
        star->get("Image_2").setVisible(slot <= lit);
        endEffect(*star);
        if (slot == lit + 1 && tech.Exp > 0) playOn(*star, "Effect_StarKuang");
    }
}

AllianceTechContributeLayer::AllianceTechContributeLayer() {
    LoadUI("alliance_tech_contribute_content");
    ui<Image>("icon_exp").setPath(gameTools::getCurrencyIcon(AllianceTechExp));
    for (int button = 1; button <= buttons; ++button) {
        Node& donate = ui("offer_" + std::to_string(button)).get("btn_donate");
        // showOffers() looks for the button under this new name, so the two places must agree.
        donate.setName("btn_donate_" + std::to_string(button));
        actOn(donate, [this, button] { scienceDonate(button); });
    }
    actOn("btn_research", [this] { scienceUpHandler(); });
    whenCaughtUp([this] {
        // setData() and showLock() hide this part, so a technology without a shown state isn't
        // fetched here.
        if (ui("open").visible()) refreshSeverData();
    });
}

void AllianceTechContributeLayer::setData(int scienceType) {
    const auto techs = g_AllianceMode->techs.getAllianceTechListByScienceType(scienceType);
    if (techs.empty()) return;
    // This is a copy, which is why take() has to update both the shared list and tech_.
    tech_ = *techs.front();
    // Otherwise the clock of the former technology would run on and fetch at a time that has
    // nothing to do with the new one.
    stop(clock_);
    // Has to happen before the fetch. The handler of the answer takes a visible part as the state
    // of this technology, and after a lost answer it would leave the former one on the page.
    ui("open").setVisible(false);
    refreshSeverData();
}

void AllianceTechContributeLayer::refreshSeverData() {
    ui("lock").setVisible(false);
    const auto answered = [this, type = tech_.Config.science_type](const Reply& reply) {
        // The player may have changed to another technology while this answer was on its way.
        if (type != tech_.Config.science_type) return;
        // A lost answer leaves the page as it is. The state is fetched again when the server can be reached.
        if (!reply && !reply.refused && ui("open").visible()) return;
        // Reached after a refusal, or after a lost answer when no state is shown yet.
        if (!reply) return showLock();
        take(reply.data);
        // take() has to come first, because it fills the state that is handed on here.
        fetched(state_.PlayerGuildDonate);
    };
    post("Guild/getDonate", {{"scienceType", tech_.Config.science_type}}, answered, Busy::yes);
}

void AllianceTechContributeLayer::take(const Value& state) {
    state_ = state.as<DonateState>();
    // An entry for another science type leaves tech_ alone, but the donation state from the reply
    // is used all the same.
    if (state_.GuildScience.science_type == tech_.Config.science_type) {
        g_AllianceMode->techs.update(state_.GuildScience);
        tech_.updateExtraInfo(state_.GuildScience);
        // Comes after the update, because it compares the step now in tech_ with the one seen
        // before.
        tellOfNewStar(tech_);
    }
    ui("open").setVisible(true);
    updateView();
}

// Shows how many stars the technology needs. With enough stars it isn't locked: the request failed for another reason.
void AllianceTechContributeLayer::showLock() {
    const int stars = starsOfAlliance(), needed = tech_.Config.open_task;
    ui("open").setVisible(false);
    // With 7 stars and 10 needed the lock shows 7/10. With 10 or more neither the lock nor the
    // open part is visible.
    if (stars >= needed) return;
    ui("lock").setVisible(true);
    setText("lock_count", std::to_string(stars) + "/" + std::to_string(needed));
    locked();
}

void AllianceTechContributeLayer::updateView() {
    const data::Alliance_science& row = tech_.Config;
    redrawn(tech_);
    stop(clock_);
    endEffect(ui("bar"));
    // All are hidden first, so each case below only has to show its own. At the top level none of
    // them comes back.
    for (const char* part : {"offers", "research", "clock"}) ui(part).setVisible(false);
    showAllianceTech(*this, tech_, "Lv.");
    setText("description", g_tr(row.description));
    setText("tips", "");
    showEffect();
    showProgress(tech_.Exp, row.levelup_exp);
    if (isAtTop(tech_)) {
        // Replaces the progress drawn above, so the bar is full at the top level whatever
        // experience is held.
        showProgress(row.levelup_exp, row.levelup_exp);
        setText("tips", g_tr("allianceTechLevelMax"));
    } else if (tech_.Status == collects) {
        showOffers();
    } else {
        showResearch();
    }
}

void AllianceTechContributeLayer::showEffect() {
    const data::Alliance_science& row = tech_.Config;
    const data::Buff* buff = row.buff.empty() ? nullptr : g_data->buff.find(row.buff.front().type);
    const auto text = [kind = buff ? buff->buff_type : data::BuffKind()](int value) {
        using enum data::BuffKind;
        // A value of 1250 reads 12.50% as a rate and is written as a grouped number if fixed. For
        // another kind the text stays empty.
        return kind == rate    ? localization::fill("%.2f", {value / 100.0}) + "%"
               : kind == fixed ? groupedCount(value)
                               : "";
    };
    // Before the first star the row's own number is still to be earned. With buff_num 200 and
    // next_buff_num 300 the page goes from 0 and 200 to 200 and 300.
    const bool begun = tech_.Level >= 1 || row.star >= 1;
    setText("now", text(begun ? row.buff_num : 0));
    setText("next", text(begun ? row.next_buff_num : row.buff_num));
    ui("next_effect").setVisible(tech_.Status == collects && !isAtTop(tech_));
}

void AllianceTechContributeLayer::showProgress(long long exp, long long needed) {
    // The lower bound of 1 avoids a division by zero for a row that needs no experience, and 100.0
    // keeps the fraction.
    ui<LoadingBar>("bar").setPercent(100.0 * exp / std::max(needed, 1LL));
    setText("progress", groupedCount(exp) + "/" + groupedCount(needed));
}

void AllianceTechContributeLayer::showOffers() {
    const DonateOffers& made = state_.PlayerGuildDonateButton;
    if (!made.btn1_num && !made.btn2_num && !made.btn3_num) return;
    const std::pair<int, long long> offers[] = {{made.btn1_unit, made.btn1_num.value_or(0)},
                                                {made.btn2_unit, made.btn2_num.value_or(0)},
                                                {made.btn3_unit, made.btn3_num.value_or(0)}};
    const bool cooling = state_.PlayerGuildDonate.status != 0;
    const std::int64_t end = state_.PlayerGuildDonate.finish_time + 1;
    // The server is asked when the lock's time is up. If it then still reports the lock, it isn't asked again, and the
    // player has to clear the lock.
    const bool asksAtTheEnd = cooling && end > g_clock->getCurServerTime();
    ui("offers").setVisible(true);
    // The clock also runs without a lock: with status 0 and a finish time ahead it shows the time
    // in the normal style and fetches nothing at its end.
    runClock("donateCd", end, cooling, [this, asksAtTheEnd] {
        if (asksAtTheEnd) refreshSeverData();
    });
    for (int button = 1; button <= buttons; ++button) {
        const auto [currency, amount] = offers[button - 1];
        const Yield yield = yieldOf(tech_.Config, button);
        Node& offer = ui("offer_" + std::to_string(button));
        showAmount(offer.get("honour"), PlayerHonor, groupedCount(yield.honour));
        showAmount(offer.get("exp"), AllianceTechExp, groupedCount(yield.exp));
        showAmount(offer.get("cost"), amount > 0 ? currency : 0, amount > 0 ? groupedCount(amount) : "???");
        Label& cost = offer.get("cost").get<Label>("text");
        cost.setColor(cooling && amount > 0 ? Color{255, 110, 90} : Color{255, 255, 255});
        cost.setOpacity(amount > 0 ? 255 : 180);
        // The lock doesn't disable the button, because a tap during it leads to the question about
        // clearing it.
        offer.get<Button>("btn_donate_" + std::to_string(button)).setEnabled(amount > 0);
    }
}

void AllianceTechContributeLayer::showResearch() {
    // Gives the server time to finish: with a FinishTime of 1000 the clock runs to 1003, and the
    // state is fetched a second later.
    constexpr int serverLag = 3;
    // The star that was just filled belongs to the row before this one, so its requirement is
    // shown as reached. If there is no such row, the figures stay and only the bar is filled
    // below.
    if (const auto* filled = g_data->alliance_science.find(tech_.Config.id - 1))
        showProgress(filled->levelup_exp, filled->levelup_exp);
    ui<LoadingBar>("bar").setPercent(100);
    if (tech_.Status == researches) {
        playOn(ui("bar"), "Effect_JinDuTiao");
        // The server may finish the research late. It is asked again after a second, not in every frame.
        runClock("upgradeCD", tech_.FinishTime + serverLag, false,
                 [this] { clock_ = later(1, [this] { refreshSeverData(); }); });
    } else if (ownRank() >= officer) {
        ui("research").setVisible(true);
        setText("research_time", gameTools::convertSecondToString(tech_.Config.up_time));
    } else {
        setText("tips", g_tr("allianceTechLearnLimits"));
    }
}

void AllianceTechContributeLayer::runClock(const char* label, std::int64_t end, bool red, std::function<void()> ended) {
    setText("clock_name", g_tr(label));
    ui<Label>("clock_time").setStyle(red ? "warning" : "body");
    const auto show = [this](std::int64_t left) {
        ui("clock").setVisible(left > 0);
        setText("clock_time", gameTools::convertSecondToString(left));
    };
    // The former clock isn't stopped here. updateView() does that before it gets to the offers or
    // the research.
    clock_ = countDown(end, show, std::move(ended));
}

void AllianceTechContributeLayer::scienceDonate(int button) {
    // During the lock a tap doesn't donate. It offers to clear the lock, and after that the player
    // has to tap again.
    if (state_.PlayerGuildDonate.status != 0)
        return g_msgBox->showSpeedUp(
            state_.PlayerGuildDonate.finish_time, g_tr("tipClearDonateCD"), bound([this](long long) {
                const Reply reply = g_vhHttp->ask("Guild/scienceClearTime");
                if (!reply) return;
                // Only this part of the state is read from the reply, so the page is redrawn
                // without take().
                state_.PlayerGuildDonate = reply.data["PlayerGuildDonate"].as<PlayerGuildDonate>();
                updateView();
            }));
    // Worked out before take(), which may move tech_ on to a row with other yields. The message
    // has to name those of the row that was donated to.
    const Yield yield = yieldOf(tech_.Config, button);
    const Reply reply =
        g_vhHttp->ask("Guild/scienceDonate", {{"scienceType", tech_.Config.science_type}, {"btn", button}});
    if (!reply) return;
    const auto award = [](int amount, int currency) {
        return groupedCount(amount) + g_tr("assets" + std::to_string(currency));
    };
    toast("donateSuccess",
          {{"award1", award(yield.honour, PlayerHonor)}, {"award2", award(yield.exp, AllianceTechExp)}});
    take(reply.data);
    fetched(state_.PlayerGuildDonate);
}

void AllianceTechContributeLayer::scienceUpHandler() {
    const Reply reply = g_vhHttp->ask("Guild/scienceUp", {{"scienceType", tech_.Config.science_type}});
    // After a failure the page stays as it is and the research can be tried again.
    if (!reply) return;
    toast("startLearning");
    take(reply.data);
}
