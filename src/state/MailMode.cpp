/*
 * Keeps the player's mails in one box per kind, with single letters filed by mail id and chats by
 * conversation. Lists from the server pass through take and SetData into setMailData, whereas
 * older chat pages are written straight into a conversation that is already held. Unread counts
 * come from the server separately; where they exceed the unread mails held, the difference
 * triggers another fetch. Answers are stored even without a window, but the signals for lists and
 * new mails are sent only while one is open.
 */
#include "state/MailMode.h"

#include <numeric>

#include "state/PlayerMode.h"
#include "state/requestManager.h"

namespace {

bool isChat(MailType type) { return type == MailType::ChatSingle || type == MailType::ChatGroup; }

}  // namespace

bool Mail::isChat() const { return ::isChat(type); }

// ---- the store

void MailMode::setMailData(int kind, const Mail& mail, std::optional<std::vector<GroupMember>> groupMembers) {
    Box& box = boxes_[kind];
    // All mails of a conversation share one entry. The subscript inserts a null pointer for a new
    // key, which the next line fills; an existing entry is changed in place, so holders of the
    // pointer see the update.
    MailEntryPtr& entry = mail.isChat() ? box.chats[mail.connect_id] : box.singles[mail.id];
    if (!entry) entry = std::make_shared<MailEntry>();
    // The server doesn't know of every answer that the player has given to a letter.
    const auto answered = mail.id == entry->mail.id ? entry->mail.memo : std::nullopt;
    // Older mails also arrive, when the player scrolls back.
    if (mail.id >= entry->mail.id) entry->mail = mail;
    // The memo was copied before the mail was overwritten. It is put back only if its exec_flag
    // shows an answer; otherwise the server's memo stands.
    if (answered && answered->exec_flag != 0) entry->mail.memo = answered;
    if (!mail.isChat()) return;
    // The log is keyed by mail id, so a mail that arrives twice replaces itself. An older one,
    // such as 95 in a talk headed by 120, is added here without becoming the head.
    entry->chatLog[mail.id] = mail;
    if (groupMembers)
        entry->groupMembers = std::move(*groupMembers);
    else if (mail.type == MailType::ChatGroup)
        requestMembers(mail.connect_id);
}

// The result counts the mails in the answer, including those that were already held.
int MailMode::SetData(const Value& data, int kind) {
    const auto mails = data["mail"].as<std::vector<Mail>>();
    for (const Mail& mail : mails) setMailData(kind, mail);
    return static_cast<int>(mails.size());
}

// For a chat this removes the whole conversation with its log, whichever of its mails is given.
void MailMode::deleteMailData(int kind, const Mail& mail) {
    if (mail.isChat())
        boxes_[kind].chats.erase(mail.connect_id);
    else
        boxes_[kind].singles.erase(mail.id);
}

// The type decides which of the two ids is used; the other is ignored. Lookup goes through find,
// so asking for an unknown kind doesn't create a box.
MailEntryPtr MailMode::getMailData(int kind, long long mailId, MailType mailType, long long connectId) const {
    const auto box = boxes_.find(kind);
    if (box == boxes_.end()) return nullptr;
    const auto& entries = isChat(mailType) ? box->second.chats : box->second.singles;
    const auto found = entries.find(isChat(mailType) ? connectId : mailId);
    return found == entries.end() ? nullptr : found->second;
}

std::vector<MailEntryPtr> MailMode::getListData(int kind) const {
    std::vector<MailEntryPtr> list;
    const auto box = boxes_.find(kind);
    if (box == boxes_.end()) return list;
    for (const auto* entries : {&box->second.chats, &box->second.singles})
        for (const auto& [id, entry] : *entries) list.push_back(entry);
    return list;
}

// An entry is judged by its head mail alone, so a conversation adds at most one to the unread
// count, however many mails its log has.
MailMode::Count MailMode::getDataCount(int kind) const {
    const auto list = getListData(kind);
    const auto unread =
        std::ranges::count_if(list, [](const auto& entry) { return entry->mail.read_flag == ReadFlag::unread; });
    return {static_cast<int>(list.size()), static_cast<int>(unread)};
}

// Conversations take part with their head mail only; older ids in their logs don't lower the
// minimum.
MailMode::Ids MailMode::getDataMaxMinId(int kind) const {
    Ids ids;
    for (const MailEntryPtr& entry : getListData(kind)) {
        ids.max = std::max(ids.max, entry->mail.id);
        ids.min = std::min(ids.min, entry->mail.id);
    }
    return ids;
}

std::vector<Mail> MailMode::getChatLogData(long long connectId) const {
    std::vector<Mail> log;
    if (const MailEntryPtr talk = conversation(connectId))
        for (const auto& [id, mail] : talk->chatLog) log.push_back(mail);
    std::ranges::reverse(log);
    return log;
}

// ChatGroup merely selects the chats here, so talks between two players are found as well.
MailEntryPtr MailMode::conversation(long long connectId) const {
    return getMailData(viewType::ChatInfo, 0, MailType::ChatGroup, connectId);
}

// ---- requests

namespace {
Json listFields(const Json& type, MailMode::Direction direction, long long mailId) {
    return {{"type", type}, {"direction", static_cast<int>(direction)}, {"id", mailId}};
}
}  // namespace

MailMode::Fetched MailMode::take(const Reply& reply, int kind) {
    return {reply.ok, reply ? SetData(reply.data, kind) : 0};
}

MailMode::Fetched MailMode::RequestData(int kind, Direction direction, long long mailId) {
    return take(g_vhHttp->ask("Mail/getList", listFields(kind, direction, mailId)), kind);
}

void MailMode::RequestData_Async(int kind, Direction direction, long long mailId, Done done, Busy busy) {
    const auto store = [this, kind, done = std::move(done)](const Reply& reply) {
        const Fetched fetched = take(reply, kind);
        if (done) done(fetched);
    };
    g_vhHttp->post("Mail/getList", listFields(kind, direction, mailId), store, busy);
}

MailMode::Fetched MailMode::requestChatLog(MailType mailType, long long connectId, Direction direction,
                                           long long mailId) {
    Json fields = listFields(mailType, direction, mailId);
    fields["connectId"] = connectId;
    const Reply reply = g_vhHttp->ask("Mail/getChat", fields);
    const auto mails = reply.data["mail"].as<std::vector<Mail>>();
    // Only a conversation that is already held takes the mails. Without one nothing is stored, yet
    // the result still reports how many came.
    const MailEntryPtr talk = isChat(mailType) ? conversation(connectId) : nullptr;
    for (const Mail& mail : mails) {
        if (!talk) break;
        talk->chatLog[mail.id] = mail;
        // Pages of older mails fill the log but leave the head as it is.
        if (mail.id > talk->mail.id) talk->mail = mail;
    }
    return {reply.ok, static_cast<int>(mails.size())};
}

// The mail is handed to the caller and not put into a box.
std::optional<Mail> MailMode::RequestOneMailData(long long mailId) {
    const Reply reply = g_vhHttp->ask("Mail/getSharedMail", {{"id", mailId}});
    if (!reply || !reply.data["mail"].has("id")) return {};
    return reply.data["mail"].as<Mail>();
}

void MailMode::requestMembers(long long groupId) {
    // The id stays in the set until the answer comes, so a list with ten mails of one group sends
    // a single request.
    if (!askedGroups_.insert(groupId).second) return;
    g_vhHttp->post("Mail/getGroupMember", {{"groupId", groupId}}, [this, groupId](const Reply& reply) {
        // Removed after a failure too, so that a later mail of the group can ask again. The
        // conversation is looked up only now, because it may have been deleted in the meantime.
        askedGroups_.erase(groupId);
        const MailEntryPtr talk = reply ? conversation(groupId) : nullptr;
        if (talk) talk->groupMembers = reply.data["groupMember"].as<std::vector<GroupMember>>();
    });
}

// ---- deleting

bool MailMode::requestDelete(int kind, const std::vector<long long>& ids, int type) {
    const Json fields = {{"mailIds", ids}, {"type", type}};
    // Read before the request, so that it describes the state before this deletion and not its
    // outcome.
    const bool sent = !g_requestManager->inDoubt();
    const Reply reply = g_vhHttp->ask("Mail/delete", fields);
    // Kept for deleteAgain only if the answer failed without a refusal: the server may or may not
    // have deleted the mails. A refusal is a clear answer and isn't repeated.
    if (!reply && !reply.refused && sent) lostDeletions_.push_back({kind, ids, fields});
    return reply.ok;
}

void MailMode::deleteAgain() {
    // The list is emptied before anything is sent, so another call can't send the same deletions
    // twice.
    for (const Deletion& lost : std::exchange(lostDeletions_, {})) {
        const auto deleted = [this, kind = lost.kind, ids = lost.ids](const Reply& reply) {
            if (!reply) return;
            // getListData returns a list of its own, so erasing from the box doesn't disturb this
            // loop, and its pointers keep each mail alive while deleteMailData reads it.
            for (const MailEntryPtr& entry : getListData(kind))
                if (std::ranges::count(ids, entry->mail.id) > 0) deleteMailData(kind, entry->mail);
            if (!window_.expired()) listChanged(kind);
            updateNewMailTips();
        };
        g_vhHttp->post("Mail/delete", lost.fields, deleted, Busy::quiet);
    }
}

// ---- unread mails

bool MailMode::requestMailUnreadCount() {
    const Reply reply = g_vhHttp->ask("Mail/getUnread");
    if (reply) setUnreadInfo(reply.data["mailCount"]);
    return reply.ok;
}

// Unlike requestMailUnreadCount, this doesn't hand the result to a caller but passes it on to the
// display, which can in turn fetch missing mails.
void MailMode::updateNewMailTips() {
    const auto counted = [this](const Reply& reply) {
        if (!reply) return;
        setUnreadInfo(reply.data["mailCount"]);
        updateUnreadUITips();
    };
    g_vhHttp->post("Mail/getUnread", Json::object(), counted, Busy::quiet);
}

void MailMode::setUnreadInfo(const Value& mailCount) {
    constexpr int mostUnread = 99'999;  // upper limit, because the counts are added up
    // An answer without counts leaves the old ones; one with counts replaces them completely, so
    // kinds it doesn't name disappear.
    if (!mailCount) return;
    unread_.clear();
    mailCount.each([this](std::string_view kind, const Value& value) {
        // Keys that aren't numbers are skipped. The limit is applied before narrowing to int: -3
        // becomes 0 and 250000 becomes 99999.
        if (const auto number = data::toInteger(kind))
            unread_[static_cast<int>(*number)] =
                static_cast<int>(std::clamp<std::int64_t>(value["count"].integer(), 0, mostUnread));
    });
}

// Changes only kinds that the server has reported, and stops at zero: 2 unread less 5 gives 0.
void MailMode::incressUnreadCount(int kind, int count) {
    const auto found = unread_.find(kind);
    if (found != unread_.end()) found->second = std::max(0, found->second + count);
}

void MailMode::reduceUnreadCount(int kind, int count) { incressUnreadCount(kind, -count); }

// The total is signalled even without a window. The counts by kind and the fetch need an open one,
// and notRequest leaves out the fetch.
void MailMode::updateUnreadUITips(bool notRequest) {
    unreadTotal(
        std::accumulate(unread_.begin(), unread_.end(), 0, [](int sum, auto& kind) { return sum + kind.second; }));
    if (window_.expired()) return;
    unreadChanged(unread_);
    if (!notRequest) fetchMissing();
}

void MailMode::fetchMissing() {
    for (const auto& [kind, count] : unread_) {
        // With 5 unread on the server and 3 held, mails are missing and those after the highest
        // held id are requested. If no positive id is held, the list is asked for in the other
        // direction.
        if (count <= getDataCount(kind).unread) continue;
        const long long last = getDataMaxMinId(kind).max;
        const auto list = [this, kind](Fetched fetched) {
            if (fetched.count > 0 && !window_.expired()) listChanged(kind);
        };
        RequestData_Async(kind, last > 0 ? newer : older, last, list, Busy::quiet);
    }
}

void MailMode::onNewMail(const Value& push) {
    const int kind = static_cast<int>(push["cata_type"].integer());
    const long long id = push["mail_id"].integer();
    if (!window_.expired()) {
        // The later of two mails may be answered for first. An open conversation then shows only what is newer, so that
        // answer has to bring both.
        std::shared_ptr<const long long> from = awaitedFrom_[kind].lock();
        // The start is shared by the requests under way. If mail 101 is announced, both it and a
        // following 102 ask from 100; if 103 comes before 102, the start drops from 102 to 101.
        if (!from || *from >= id) awaitedFrom_[kind] = from = std::make_shared<long long>(std::max(0LL, id - 1));
        // Capturing from keeps the shared start alive, as awaitedFrom_ holds it only weakly. Once
        // the last pending callback is gone it expires, and the next push begins anew.
        const auto insert = [this, kind, id, from](Fetched fetched) {
            if (fetched.ok && !window_.expired()) newMail(kind, id);
        };
        RequestData_Async(kind, newer, *from, insert, Busy::quiet);
    } else {
        // Without a window there is no view to insert into, so everything after the highest held
        // id is stored quietly and the unread counts are refreshed.
        RequestData_Async(kind, newer, getDataMaxMinId(kind).max, {}, Busy::quiet);
        updateNewMailTips();
    }
    if (kind == viewType::BattleReport) g_PlayerMode->request({}, Busy::quiet);
}

// Pending member requests and lost deletions are dropped with the mails, so deleteAgain has
// nothing left to repeat.
void MailMode::forget() {
    boxes_.clear();
    unread_.clear();
    askedGroups_.clear();
    lostDeletions_.clear();
}
