/*
 * Gives the alliance's windows their common behaviour: closing when membership ends, a menu with
 * pages, paged searches, input controls and short texts. `Window` listens to
 * `g_AllianceMode->changed` for as long as it lives, and `MenuWindow` builds on it. `Paging` sends
 * its requests through its owner and moves to a page only when results have come. The free
 * functions keep no state of their own beyond what the handlers they install capture.
 */
#include "game/alliance/allianceParts.h"

#include "core/clock.h"
#include "core/resManager.h"
#include "data/prices.h"
#include "data/tables.h"
#include "kit/gameTools.h"
#include "stage/text.h"
#include "state/format.h"

namespace alliance {

int ownRank() {
    const auto self = g_AllianceMode->getSelfGuildPlayerInfo();
    return self ? self->rank : 0;
}

// ---- windows

Window::Window(std::string_view layout, Closing closing) : rank_(ownRank()) {
    loadUI(layout);
    closeOn("btn_close", [this, closing] {
        close(closing == Closing::sounds);
        closedByPlayer();
    });
    // The guild's id is captured when the window opens, so moving straight to another alliance
    // closes it just as leaving does. The new rank is stored before `rankChanged` runs: an
    // override sees it through `rank()`, and one change is reported once.
    g_AllianceMode->changed.on(life(), [this, guild = g_AllianceMode->getGuildId()](const Guild& now, const Guild&) {
        if (now.id == 0 || now.id != guild) return close();
        if (const int rank = ownRank(); rank != std::exchange(rank_, rank)) rankChanged();
    });
}

MenuWindow::MenuWindow(const char* title, std::function<void(int)> show) : Window("alliance_manage_index") {
    setText("title", g_tr(title));
    menu_.wire(*this, {}, std::move(show));
}

void MenuWindow::addEntry(std::string_view caption) {
    Button& button =
        ui<ListView>("ListView_left").append(stage::loadLayout("alliance_manage_left_menu"))->get<Button>("entry");
    // Named from the count before `add`, so the first entry becomes "entry_1".
    button.setName("entry_" + std::to_string(menu_.count() + 1));
    button.setCaption(caption);
    menu_.add(button);
}

void MenuWindow::setBadge(int entry, std::string_view text) {
    Node& badge = menu_.button(entry).get("badge");
    badge.setVisible(!text.empty());
    badge.get<Label>("text").setText(text);
}

// Removes the whole page first, so a reference to an earlier list must not be used after this
// call.
ListView& MenuWindow::freshList() {
    container().removeChildren();
    auto* list = container().make<ListView>(container().size());
    list->setName("ListView_1");
    list->setGap(4);
    return *list;
}

// ---- searching

Paging::Paging(Bound& owner, Search search) : owner_(owner), search_(std::move(search)) {
    // The handlers capture `this` and the owner is held by reference. A `Paging` must therefore
    // stay at its address and must not outlive its owner.
    owner.actOn("btn_prev", [this] { doSearchMore(false); });
    owner.actOn("btn_next", [this] { doSearchMore(true); });
    turnTo(0);
}

// Goes back to page 0 before asking, so even a failed search leaves the paging at the start. Empty
// results are passed to `show` as well, which lets it replace the rows of the previous search.
void Paging::doSearch(std::string keyword) {
    keyword_ = std::move(keyword);
    rewind();
    ask(0, [this](const Value& results) {
        if (results.size() == 0) toast(search_.nothingFound);
        search_.show(results);
    });
}

// The server doesn't say how many pages there are. An empty page is the end.
void Paging::doSearchMore(bool isNext) {
    const int target = std::max(page_ + (isNext ? 1 : -1), 0);
    // From page 2, an empty page 3 gives only a toast: `page_` remains 2 and the rows stay.
    // Stepping back from page 0 asks for page 0 again.
    ask(target, [this, target](const Value& results) {
        if (results.size() == 0) return toast("searchResultMoreEmpty");
        turnTo(target);
        search_.show(results);
    });
}

void Paging::ask(int page, std::function<void(const Value&)> done) {
    Json fields = search_.fields(keyword_);
    fields["from_page"] = page;
    fields["num_per_page"] = search_.perPage;
    // `done` isn't called for a failed reply, so the page number and the shown rows stay as they
    // were.
    const auto answered = [done = std::move(done)](const Reply& reply) {
        if (reply) done(reply.data);
    };
    owner_.post(search_.method, std::move(fields), answered, Busy::yes);
}

void Paging::turnTo(int page) {
    page_ = page;
    owner_.ui<Button>("btn_prev").setEnabled(page > 0);
}

// ---- input

void wireStepper(Node& row, Steps steps, long long value, std::function<void(int)> changed) {
    // Shared by both arrows and `show`, which outlive this call and must see the same value.
    const auto held = std::make_shared<long long>(value);
    const auto show = [held, &row] { row.get<Label>("value").setText(">=" + gameTools::groupedCount(*held)); };
    for (const auto& [arrow, by] : {std::pair("btn_less", -steps.step), std::pair("btn_more", steps.step)})
        Bound::actOn(row.get(arrow), [=, by = by] {
            const long long next = *held + by;
            *held = next < 0 ? steps.top : next > steps.top ? 0 : next;
            show();
            changed(static_cast<int>(*held));
        });
    show();
}

// `areas` needs at least as many children as there are values. A `chosen` that isn't among them
// leaves every area without a tick, and the first `mark` doesn't call `changed`.
void wireChoice(Node& areas, std::vector<int> values, int chosen, std::function<void(int)> changed) {
    const auto mark = [&areas, values](int value) {
        for (std::size_t i = 0; i < values.size(); ++i)
            areas.children()[i]->get<CheckBox>("check").setChecked(values[i] == value);
    };
    for (std::size_t i = 0; i < values.size(); ++i)
        Bound::actOn(*areas.children()[i], [=, value = values[i]] {
            mark(value);
            changed(value);
        });
    mark(chosen);
}

std::string typedIn(const Node& root, std::string_view editBox) {
    return stage::trimmed(root.get<EditBox>(editBox).text());
}

int lettersOf(std::string_view text) { return static_cast<int>(stage::decode(text).size()); }

// The byte is taken as unsigned because `std::ispunct` is undefined for negative values. Bytes
// from 128 up, the parts of multi-byte characters, never count. "a,.b" is a hit, "a,b." is not.
bool hasDoublePunctuation(std::string_view text) {
    const auto mark = [](unsigned char c) { return c < 128 && std::ispunct(c); };
    return std::ranges::adjacent_find(text, [&](char a, char b) { return mark(a) && mark(b); }) != text.end();
}

// ---- showing

void showFlag(Image& image, int iconId) {
    const data::Alliance_flag* flag = data::allianceFlag(iconId);
    image.setPath(flag ? resManager::getResPath(flag->res_flag) : "");
}

void showAmount(Node& chip, int currency, std::string_view amount) {
    chip.get<Image>("icon").setPath(currency > 0 ? gameTools::getCurrencyIcon(currency) : "");
    chip.get<Label>("text").setText(amount);
}

void showPrice(Node& chip, int costId) {
    const auto price = data::priceOf(costId);
    if (!price) throw std::runtime_error("no price " + std::to_string(costId));
    showAmount(chip, price->currency, gameTools::groupedCount(price->num));
}

std::string campTag(int camp) {
    const data::Country_camp_list* row = camp > 0 ? g_data->country_camp_list.find(camp) : nullptr;
    return row ? "[" + g_tr(row->short_name) + "]" : "";
}

// ---- members

std::string lastOnlineText(std::int64_t lastOnlineTime) {
    constexpr std::int64_t hour = 60, day = 24 * hour, week = 7 * day;
    const std::int64_t away = std::max<std::int64_t>(g_clock->getCurServerTime() - lastOnlineTime, 0);
    const std::int64_t minutes = lastOnlineTime > 0 ? std::min((away + 59) / 60, week) : week;
    return g_tr("lastOnlineTime") + (minutes < hour  ? g_tr("miniuteago", {{"value", minutes}})
                                     : minutes < day ? g_tr("hourago", {{"value", minutes / hour}})
                                                     : g_tr("dayago", {{"value", minutes / day}}));
}

std::vector<GuildMember> idleMembers() {
    constexpr int idleAfter = 48 * 3600;
    // A copy, so that erasing doesn't touch the member list itself. Exactly 48 hours away isn't
    // idle yet.
    std::vector<GuildMember> idle = *g_AllianceMode->getGuildPlayers();
    std::erase_if(idle, [now = g_clock->getCurServerTime()](const GuildMember& member) {
        return member.rank >= leader || now - member.Player.last_online_time <= idleAfter;
    });
    return idle;
}

// Leaving is the player expelling himself, with his id read only after he has confirmed. If that
// fails, `left` doesn't run and nothing is reloaded. `left` comes before the reload, whose news of
// the lost membership can close the open windows.
void leave(Node& asker, std::function<void()> left) {
    const auto go = [left = std::move(left)] {
        const auto self = g_AllianceMode->getSelfGuildPlayerInfo();
        if (!self || !g_vhHttp->ask("guild/expelPlayer", {{"targetPlayerId", self->player_id}})) return;
        left();
        toast("exitAllianceSuccess");
        g_AllianceMode->reqAllAllianceData();
        g_AllianceMode->updateWorldMap();
    };
    g_msgBox->confirm(g_tr("makeSureExitAlliance"), asker.bound(go));
}

}  // namespace alliance
