// The part of MailHelper that divides the store into pages.
#include <set>

#include "game/mail/MailHelper.h"

namespace MailHelper {
namespace {

bool isUnread(const MailEntryPtr& entry) { return entry->mail.read_flag == ReadFlag::unread; }

// Two entries with the same key are the same row of a list.
using Identity = std::pair<MailType, long long>;
// For a chat the mail id is left out, so a newer message with another id still belongs to the row
// of its conversation. Other mails share one empty type and differ by id alone.
Identity identityOf(const MailEntryPtr& entry) {
    const Mail& mail = entry->mail;
    return mail.isChat() ? Identity{mail.type, mail.connect_id} : Identity{{}, mail.id};
}

std::set<Identity> identitiesOf(const Entries& entries) {
    std::set<Identity> all;
    for (const MailEntryPtr& entry : entries) all.insert(identityOf(entry));
    return all;
}

// Sorts a local list, so the order in the store stays as it is. Rows already in listed are skipped
// before the size is checked and don't use up the page.
Entries storedPage(int category, const std::set<Identity>& listed) {
    Entries stored = g_MailMode->getListData(category), page;
    sortMails(stored, category);
    for (const MailEntryPtr& entry : stored) {
        if (listed.contains(identityOf(entry))) continue;
        // Only a read entry can end the page, so unread ones go past the limit. If
        // mailCountPerPage were 20, then 25 unread entries at the front would give a page of 25,
        // while 5 would be followed by 15 read ones.
        if (!isUnread(entry) && page.size() >= mailCountPerPage) break;
        page.push_back(entry);
    }
    return page;
}

std::vector<Mail> storedMessages(long long connectId, long long minId) {
    std::vector<Mail> log = g_MailMode->getChatLogData(connectId);
    // Zero means no bound. Without this test it would erase each message with a positive id.
    // Otherwise the message with minId itself goes too, since the caller already has it.
    if (minId != 0) std::erase_if(log, [&](const Mail& message) { return message.id >= minId; });
    if (log.size() > mailCountPerPage) log.resize(mailCountPerPage);
    return log;
}

}  // namespace

int unreadIn(int category) {
    const auto& counts = g_MailMode->getUnreadInfo();
    const auto count = counts.find(category);
    return count == counts.end() ? 0 : count->second;
}

void sortMails(Entries& entries, int category) {
    const bool byTimeOnly = isShownWhole(category);
    std::ranges::sort(entries, [&](const MailEntryPtr& first, const MailEntryPtr& second) {
        const Mail &a = first->mail, &b = second->mail;
        if (!byTimeOnly && a.read_flag != b.read_flag) return a.read_flag < b.read_flag;
        // Newest first. The id settles equal times, so (100, 7) comes before (100, 5) and the
        // order is the same after each sort.
        return std::tie(a.create_time, a.id) > std::tie(b.create_time, b.id);
    });
}

// The callback may run before this function returns, namely when the store has enough or the
// category is SendMail. Otherwise it runs after the request, whatever that brought.
void readyOnePageData(int category, std::function<void()> callback) {
    const MailMode::Count stored = g_MailMode->getDataCount(category);
    if (category == viewType::SendMail || stored.all >= mailCountPerPage || unreadIn(category) <= stored.unread)
        return callback();
    g_MailMode->RequestData_Async(
        category, MailMode::older, 0, [callback = std::move(callback)](auto) { callback(); }, Busy::yes);
}

// Tries the store first and asks the server at most once, when the page is short or holds fewer
// than unReadCount unread entries.
Entries getListDataByMinId(int category, const Entries& listed, int unReadCount) {
    const std::set<Identity> known = identitiesOf(listed);
    const Entries page = storedPage(category, known);
    if (page.size() >= mailCountPerPage && std::ranges::count_if(page, isUnread) >= unReadCount) return page;
    // Lists aren't ordered by id. So the server continues from the oldest stored mail, not from the last listed one.
    const long long from = listed.empty() ? 0 : g_MailMode->getDataMaxMinId(category).min;
    // The page is built again from the whole store, because the new entries have to be sorted
    // among the old ones. If nothing came, the short page is returned, which may be empty.
    return g_MailMode->RequestData(category, MailMode::older, from).count > 0 ? storedPage(category, known) : page;
}

Entries getListDataByMaxId(int category, long long maxId, bool isNeedRequestServer) {
    // With no mail known yet, maxId is 0 and there is nothing to be newer than, so the request
    // goes in the other direction.
    if (isNeedRequestServer) g_MailMode->RequestData(category, maxId > 0 ? MailMode::newer : MailMode::older, maxId);
    Entries entries = g_MailMode->getListData(category);
    std::erase_if(entries, [&](const MailEntryPtr& entry) { return entry->mail.id <= maxId; });
    return entries;
}

Entries mergeMailData(Entries& listed, const Entries& more) {
    // The store changes entries in place, so a listed conversation already has its newest message.
    std::set<Identity> known = identitiesOf(listed);
    Entries fresh;
    // insert also reports repeats within more itself, so a conversation that occurs twice there is
    // added once. Only the rows really appended are returned.
    for (const MailEntryPtr& entry : more)
        if (known.insert(identityOf(entry)).second) fresh.push_back(entry);
    listed.insert(listed.end(), fresh.begin(), fresh.end());
    return fresh;
}

std::vector<Mail> GetChatDataByMinId(MailType mailType, long long connectId, long long minId) {
    // storedMessages cuts its result to the page size, so equality means a full page. A shorter
    // one leads to a request and a second reading of the store, which may still be short.
    if (auto page = storedMessages(connectId, minId); page.size() == mailCountPerPage) return page;
    g_MailMode->requestChatLog(mailType, connectId, MailMode::older, minId);
    return storedMessages(connectId, minId);
}

std::vector<Mail> getNewestChatDataByMaxId(MailType mailType, long long connectId, long long maxId,
                                           bool isNeedRequestServer) {
    if (isNeedRequestServer) g_MailMode->requestChatLog(mailType, connectId, MailMode::newer, maxId);
    std::vector<Mail> log = g_MailMode->getChatLogData(connectId);
    std::erase_if(log, [&](const Mail& message) { return message.id <= maxId; });
    return log;
}

}  // namespace MailHelper
