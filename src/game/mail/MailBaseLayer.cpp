/*
 * Runs the mail window: tabs, the list of a category, and the mail opened from it. Choosing a tab
 * gets the category's data ready, then showFirstPage() fills listed_ and buildList() makes rows
 * from it. The list and an opened mail take turns on the screen, and showContent() switches
 * between them. Signals of g_MailMode bring new mail and unread counts in. Since listed_ and the
 * rows describe the same mails, a change to one has to be made to the other.
 */
#include "game/mail/MailBaseLayer.h"

#include "core/localization.h"
#include "core/musicManager.h"
#include "game/mail/MailContent.h"
#include "game/mail/MailContentChat.h"
#include "game/mail/MailContentWrite.h"
#include "game/mail/MailListItem.h"
#include "kit/PullToRefreshControl.h"
#include "kit/airBox.h"

namespace {

struct Category {
    int type;
    const char* name;
    NodePtr (*content)(MailListItem& row);  // makes the view of an opened mail
};
// A tab's index is also the index in this table, so the order here is the order on the screen.
// Rows of a category with null content can't be opened.
constexpr Category categories[] = {
    {viewType::System, "system", mailContent::system},
    {viewType::SpyReport, "spyReport", mailContent::spy},
    {viewType::BattleReport, "battleReport", mailContent::battle},
    {viewType::CrossFight, "crossFight", mailContent::battle},
    {viewType::CityBattle, "mailCityBattle", mailContent::battle},
    {viewType::CollectionReport, "collectionReport", nullptr},
    {viewType::MonsterReport, "monsterReport", nullptr},
    {viewType::Alliance, "alliance", mailContent::alliance},
    {viewType::ChatInfo, "chatInfo", mailContent::chat},
    {viewType::SendMail, "sendMail", nullptr},
};

// An unknown category falls back to tab 0, the system mails.
int tabOf(int category) {
    const auto found = std::ranges::find(categories, category, &Category::type);
    return found == std::end(categories) ? 0 : static_cast<int>(found - categories);
}

std::vector<long long> idsOf(const MailBaseLayer::Rows& rows) {
    std::vector<long long> ids;
    for (const MailListItem* row : rows) ids.push_back(row->mail().id);
    return ids;
}

bool isLocked(const MailListItem* row) { return row->mail().status > 0; }

bool refuse(const char* why) {
    toast(why);
    return false;
}

}  // namespace

void MailBaseLayer::openAt(int category) { openOnly<MailBaseLayer>(category); }

void MailBaseLayer::closeIfOpen() {
    if (auto* window = theOpen<MailBaseLayer>()) window->remove();
}

MailBaseLayer::MailBaseLayer(int category) {
    loadUI("mail");
    list_ = &ui<ListView>("ListView_mails");
    listPanel_ = &ui("list_panel");
    contentPanel_ = &ui("content_panel");

    std::vector<std::string> tabs;
    for (const Category& each : categories) {
        const NodePtr row = stage::loadLayout("mail_left_menu");
        auto& tab = ui<ListView>("ListView_categories").append(row)->get<Button>("tab");
        // The names must differ from tab to tab, because wire() gets the tabs by name.
        tab.setName(tabs.emplace_back(std::string("tab_") + each.name));
        tab.setCaption(g_tr(each.name));
    }

    categories_.wire(*this, tabs, [this](int tab) { choose(categories[tab].type); });
    // The chosen tab is switched off. A cover over it takes the tap that leads back to its list.
    for (int tab = 0; tab < categories_.count(); ++tab)
        actOn(categories_.button(tab).parent()->get("again"), [this, tab] { categories_.select(tab); });
    // A filter's value is its tab index plus one: tab 2 gives filter 3, and buildList() subtracts
    // one again to mark the tab.
    filters_.wire(*this, {"filter_all", "filter_attack", "filter_defence"},
                  [this](int tab) { showFirstPage(static_cast<Filter>(tab + 1)); });
    for (int tab = 0; tab < filters_.count(); ++tab)  // the filters make no sound
        actOn(
            filters_.button(tab), [this, tab] { filters_.select(tab); }, Taps::silent);

    closeOn("btn_close", [this] { onGoBack(); });
    actOn("btn_lock", [this] { doMarkMails(selectedRows()); });
    actOn("btn_delete", [this] { doDeleteMails(selectedRows()); });
    ui<CheckBox>("select_all").changed.on(life(), [this](bool all) {
        g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
        for (MailListItem* row : rows()) row->setSelected(all);
    });

    g_MailMode->setMailView(life());
    g_MailMode->unreadChanged.on(life(), [this](const auto& counts) { updateUnreadTips(counts); });
    g_MailMode->listChanged.on(life(), [this](int kind) { reloadMailList(kind); });
    g_MailMode->newMail.on(life(), [this](int kind, long long id) { insertNewMail(kind, id); });
    // The list may be empty because its answer was lost.
    whenCaughtUp([this] {
        if (listed_.empty() && category_ != viewType::SendMail) showFirstPage(filter_);
    });
    updateUnreadTips(g_MailMode->getUnreadInfo());
    // This comes after the wiring, since the first list is loaded through the callback that leads
    // to choose().
    categories_.select(tabOf(category));
    g_MailMode->updateNewMailTips();
}

// ---- the list

void MailBaseLayer::choose(int category) {
    category_ = category;
    showContent(nullptr);
    list_->clear();
    listed_.clear();
    ui("backdrop").setVisible(false);
    for (int tab = 0; tab < categories_.count(); ++tab)
        categories_.button(tab).parent()->get("again").setVisible(tab == tabOf(category));
    if (category == viewType::SendMail) return showContent(std::make_shared<MailContentWrite>());
    // The player may have gone to another tab before the data is ready. The comparison with
    // category_ then drops the late answer, which would otherwise rebuild the wrong list.
    MailHelper::readyOnePageData(category, bound([this, category] {
                                     if (category == category_) showFirstPage();
                                 }));
}

void MailBaseLayer::showFirstPage(Filter filter) {
    filter_ = filter;
    // Must be read before buildList(), which marks a category that is shown whole as read and
    // thereby lowers this count.
    const int unread = MailHelper::unreadIn(category_);  // includes mails that the store has missed
    listed_ = MailHelper::getDataByBatKind(MailHelper::getListDataByMinId(category_, {}, unread), filter);
    buildList();
}

// Rebuilds the rows from listed_ and returns to the list, so an opened mail is closed and stale_
// is settled. Rows that the player had selected are lost.
void MailBaseLayer::buildList() {
    constexpr int atOnce = 3;
    const bool whole = MailHelper::isShownWhole(category_);
    stale_ = false;
    showContent(nullptr);
    ui<CheckBox>("select_all").setChecked(false);
    ui("backdrop").setVisible(whole);
    ui("selecting").setVisible(!whole);
    ui("btn_lock").setVisible(!whole && category_ != viewType::ChatInfo);
    ui("filters").setVisible(category_ == viewType::BattleReport);
    filters_.mark(static_cast<int>(filter_) - 1);
    // Mails shown whole need no tap to be read, so the category is marked as soon as it is listed.
    if (whole) setMailIsRead(nullptr);

    // The exchange clears pull_ before the node goes, so no pointer to the old control is left
    // when a filtered list makes no new one.
    if (pull_) std::exchange(pull_, nullptr)->remove();
    list_->clear();
    // Only the unfiltered list can be pulled, because fetchNewer() and fetchOlder() add mails
    // without applying filter_.
    if (filter_ == Filter::all) {
        auto* pull = list_->content().make<PullToRefreshControl>();
        pull->addListner(
            list_, [this] { fetchNewer(); }, [this] { fetchOlder(); });
        pull_ = pull;
    }

    // The first three rows are made at once and fill() gets the rest. With 10 mails it is asked
    // for 7, and its index 0 is entry 3. It works on a copy of the entries, as listed_ may change
    // before it is done.
    const int count = static_cast<int>(listed_.size()), first = std::min(count, atOnce);
    for (int i = 0; i < first; ++i) list_->append(makeRow(listed_[i]));
    list_->setPlace(list_->topPlace());
    updateButtons();
    if (count > first)
        list_->fill(
            count - first, [this, entries = listed_](int i) { return makeRow(entries[atOnce + i]); },
            [this] { updateButtons(); });
}

// Set opened_ before calling this with an opened mail, because the corner button is chosen by it.
// The form for writing a mail is content too, but leaves opened_ null and so keeps the cross.
void MailBaseLayer::showContent(const NodePtr& content) {
    contentPanel_->removeChildren();
    contentPanel_->setVisible(content != nullptr);  // the former content is still drawn while an answer is awaited
    if (content)
        contentPanel_->add(content);
    else
        opened_ = nullptr;
    listPanel_->setVisible(!content);
    // The button in the corner leads from an opened mail back to the list, and looks like it.
    ui("cross").setVisible(!opened_);
    ui("arrow").setVisible(opened_);
}

NodePtr MailBaseLayer::makeRow(const MailEntryPtr& entry) {
    return std::make_shared<MailListItem>(*this, category_, entry);
}

// The cast holds because the list gets its rows only from makeRow().
MailBaseLayer::Rows MailBaseLayer::rows() const {
    Rows all;
    for (const NodePtr& row : list_->rows()) all.push_back(static_cast<MailListItem*>(row.get()));
    return all;
}

MailBaseLayer::Rows MailBaseLayer::selectedRows() const {
    Rows selected = rows();
    std::erase_if(selected, [](const MailListItem* row) { return !row->isSelected(); });
    return selected;
}

// Gives 0 for an empty list, so that every mail counts as newer.
long long MailBaseLayer::highestListedId() const {
    long long highest = 0;
    for (const MailEntryPtr& entry : listed_) highest = std::max(highest, entry->mail.id);
    return highest;
}

void MailBaseLayer::updateButtons() {
    const Rows all = rows();
    ui("empty").setVisible(all.empty());
    ui<Button>("btn_delete").setEnabled(!all.empty());
    ui<Button>("btn_lock").setEnabled(!all.empty());
    MailHelper::setImgGray(ui("btn_lock").get("sign"), std::ranges::none_of(all, isLocked));
}

// ---- actions of the player

void MailBaseLayer::onTouchMailItem(MailListItem& row) {
    // Categories without a content function ignore the tap, and their mails aren't marked as read
    // by it.
    const auto content = categories[tabOf(category_)].content;
    if (!content) return;
    setMailIsRead(&row);
    opened_ = &row;
    showContent(content(row));
}

void MailBaseLayer::onGoBack() {
    if (!opened_) return close(true);
    g_musicManager->playEffect(g_SOUNDS_CANCLE_PATH());
    // The row is refreshed first, because showContent(nullptr) resets opened_.
    opened_->refresh();
    showContent(nullptr);
    // Catches up with the reload that was put off during reading. The filter goes back to all.
    if (stale_) showFirstPage();
}

bool MailBaseLayer::doMarkMails(const Rows& rows) {
    if (rows.empty()) return refuse("plsSelectMails");
    // The first row decides for all of them: if it is locked, the whole selection is unlocked,
    // even when it is mixed.
    const int lock = isLocked(rows.front()) ? 0 : 1;
    // The rows change only after the server has agreed.
    if (!g_vhHttp->ask("Mail/setLock", {{"mailIds", idsOf(rows)}, {"lock", lock}})) return false;
    for (MailListItem* row : rows) row->change([&](Mail& mail) { mail.status = lock; });
    updateButtons();
    return true;
}

bool MailBaseLayer::doDeleteMails(const Rows& rows) {
    Rows doomed = rows;
    // System mails whose items are still unclaimed are left out, and the others are deleted. If
    // none remains, the message tells the player to fetch first.
    if (category_ == viewType::System)
        std::erase_if(doomed, [](const MailListItem* row) { return MailHelper::hasUnclaimedItems(row->mail()); });
    if (doomed.empty()) return refuse(rows.empty() ? "plsSelectMails" : "plsFetchFirst");
    // One locked mail stops the whole deletion. The test is on all given rows, including those
    // just left out.
    if (std::ranges::any_of(rows, isLocked)) return refuse("cannotDeleteLockedMail");
    const int whole = MailHelper::isShownWhole(category_) ? category_ : 0;
    if (!g_MailMode->requestDelete(category_, idsOf(doomed), whole)) return false;

    // The opened view uses its row, so it has to go before the rows are removed.
    if (opened_) {
        g_musicManager->playEffect(g_SOUNDS_CANCLE_PATH());
        showContent(nullptr);
    }
    for (MailListItem* row : doomed) {
        // The row is removed last, since its entry and mail are needed for the two steps before.
        std::erase(listed_, row->getData());
        g_MailMode->deleteMailData(category_, row->mail());
        if (const int index = list_->indexOf(row); index >= 0) list_->removeRow(index);
    }
    updateButtons();
    lowerUnread(static_cast<int>(doomed.size()));
    g_MailMode->updateNewMailTips();
    // An empty page doesn't mean that there is no more mail.
    if (stale_ || (listed_.empty() && g_MailMode->getDataCount(category_).all > 0)) showFirstPage(filter_);
    return true;
}

void MailBaseLayer::setMailIsRead(MailListItem* row) {
    // A mail that is already read or taken stops here, so opening it again doesn't lower the
    // unread count twice.
    if (row && row->mail().read_flag != ReadFlag::unread) return;
    if (row) row->change([](Mail& mail) { mail.read_flag = ReadFlag::read; });
    lowerUnread(1);
    // One mail is sent by its id with type 0, a whole category as an empty list with its number.
    // The window has changed already and doesn't wait for the reply.
    post("Mail/setRead", {{"mailIds", row ? idsOf({row}) : Json::array()}, {"type", row ? 0 : category_}},
         [](const Reply&) { g_MailMode->updateNewMailTips(); });
}

// ---- new mail

void MailBaseLayer::updateUnreadTips(const MailMode::UnreadCounts& counts) {
    for (int tab = 0; tab < categories_.count(); ++tab) {
        const int type = categories[tab].type;
        const int count = type != viewType::SendMail && counts.contains(type) ? counts.at(type) : 0;
        Node& badge = categories_.button(tab).parent()->get("badge");
        badge.setVisible(count > 0);
        badge.get<Label>("text").setText(std::to_string(count));
    }
}

void MailBaseLayer::lowerUnread(int count) {
    // A category shown whole is read in one go, so the largest int stands for however many mails
    // were unread.
    g_MailMode->reduceUnreadCount(category_,
                                  MailHelper::isShownWhole(category_) ? std::numeric_limits<int>::max() : count);
    g_MailMode->updateUnreadUITips(true);
}

void MailBaseLayer::reloadMailList(int category) {
    if (category != category_) return;
    // If the opened mail is still in the store, the player can read on and the reload waits for
    // onGoBack(). Otherwise the list is rebuilt at once, which also closes the mail.
    const Mail* letter = opened_ ? &opened_->mail() : nullptr;
    if (letter && g_MailMode->getMailData(category, letter->id, letter->type, letter->connect_id))
        stale_ = true;
    else
        showFirstPage();
}

void MailBaseLayer::insertNewMail(int category, long long mailId) {
    if (category == category_) {
        // The range starts at the lower of the two ids. With 120 as the highest listed, new mail
        // 125 asks from 119 on, and mail 90 from 89 on.
        const long long threshold = std::min(highestListedId(), mailId);
        auto come =
            MailHelper::getDataByBatKind(MailHelper::getListDataByMaxId(category, threshold - 1, false), filter_);
        // Leaves out older mails that were read. They are listed when the player scrolls to their page.
        std::erase_if(come, [&](const MailEntryPtr& entry) {
            return entry->mail.id < mailId && entry->mail.read_flag != ReadFlag::unread;
        });
        // Each row is inserted at the top, so the lowest id goes first and the highest ends up
        // above the others.
        std::ranges::sort(come, {}, [](const MailEntryPtr& entry) { return entry->mail.id; });

        int changed = 0;
        // Measured before rows are inserted. A player who has scrolled down isn't thrown back to
        // the top.
        const bool atTop = list_->place().y <= list_->topPlace().y + 1;
        for (MailListItem* row : rows()) changed += row->catchUp();
        for (const MailEntryPtr& entry : MailHelper::mergeMailData(listed_, come)) {
            list_->insert(0, makeRow(entry));
            ++changed;
        }
        if (atTop) list_->setPlace(list_->topPlace());
        updateButtons();
        // Counts the rows that catchUp() reports as well as the added ones.
        g_MailMode->incressUnreadCount(category, changed);
        for (const NodePtr& content : contentPanel_->children())
            if (auto* talk = dynamic_cast<MailContentChat*>(content.get())) talk->appendNewChat();
    }
    g_MailMode->updateNewMailTips();
}

// Newer mails belong above the present ones, so everything is sorted and rebuilt. Without any, the
// list stays untouched.
void MailBaseLayer::fetchNewer() {
    const MailHelper::Entries newer = MailHelper::getListDataByMaxId(category_, highestListedId(), true);
    if (newer.empty()) return;
    MailHelper::mergeMailData(listed_, newer);
    MailHelper::sortMails(listed_, category_);
    buildList();
}

void MailBaseLayer::fetchOlder() {
    // While fill() is still adding rows, older mails would end up between them.
    if (list_->filling()) return;
    const auto older = MailHelper::mergeMailData(listed_, MailHelper::getListDataByMinId(category_, listed_));
    if (older.empty()) return;
    for (const MailEntryPtr& entry : older) list_->append(makeRow(entry));  // below the mails that the player looks at
    updateButtons();
}

void mailWindow::open() { MailBaseLayer::open(); }
