// The controller "mail" without conversations, and the answers to letters that ask something.
#include "standin/alliances.h"
#include "standin/controllers.h"
#include "standin/land.h"
#include "standin/post.h"
#include "standin/rules.h"

namespace standin {
namespace {

// Serves a player's mailbox: listing, counting, marking, deleting, taking enclosed items and
// answering invitations. The mailbox is one array with the newest entry last, so listings walk it
// backwards. Each entry holds its category in `kind` and the letter itself in `mail`. Listings
// pass a filter to `pick`, changes pass an action to `eachNamed`, and invitations go through
// `answer`, which marks a letter as answered only after its action has run through.
constexpr std::size_t page = 20;
constexpr int newer = 1;

// Accepts only the newest message of each conversation. Call it with the newest mail first.
class Heads {
public:
    // Mail of other kinds passes without being recorded. For chat, `insert` reports true only the
    // first time an id comes, which is the newest message if the walk starts there.
    bool operator()(const Json& entry) {
        const long long talk = numberIn(entry["mail"], "connect_id");
        return entry["kind"] != Box::chat || seen_.insert(talk).second;
    }

private:
    // Grows during a walk, so each request needs a fresh object.
    std::set<long long> seen_;
};

// Lists the mails that `wanted` accepts: all that are newer than an id, or the newest page of the older ones.
template <class Wanted>
void pick(Call& call, Wanted wanted) {
    const long long id = call.number("id"), direction = call.number("direction", newer);
    Json& found = call.data["mail"] = Json::array();
    const Json& all = mailsOf(call.player);
    for (auto entry = all.rbegin(); entry != all.rend(); ++entry) {
        const long long own = numberIn((*entry)["mail"], "id");
        // `wanted` runs before the ids are compared, so that `Heads` also sees messages outside
        // the page. Otherwise a conversation shown on an earlier page would come back with an
        // older message. For older mail, id 0 means no limit, and id 50 gives 49 and below.
        if (!wanted(*entry) || (direction == newer ? own <= id : id > 0 && own >= id)) continue;
        found.push_back((*entry)["mail"]);
        // Only the way back is paged; a request for newer mail gets everything above its id.
        if (direction != newer && found.size() == page) break;
    }
}

void getList(Call& call) {
    const long long kind = call.number("type");
    const bool all = call.number("direction", newer) == newer;
    // The category is tested first, so `Heads` records only conversations of this category. Newer
    // mail comes with all its messages, older pages with one per conversation.
    pick(call, [=, isHead = Heads()](const Json& entry) mutable {
        return numberIn(entry, "kind") == kind && (all || isHead(entry));
    });
}

void getChat(Call& call) {
    const long long talk = call.number("connectId");
    pick(call, [=](const Json& entry) {
        return entry["kind"] == Box::chat && numberIn(entry["mail"], "connect_id") == talk;
    });
}

// A conversation counts at most once, by its newest message: if that is read, older unread ones
// add nothing.
void getUnread(Call& call) {
    std::map<long long, int> unread;
    Heads isHead;
    const Json& all = mailsOf(call.player);
    for (auto entry = all.rbegin(); entry != all.rend(); ++entry)
        unread[numberIn(*entry, "kind")] += isHead(*entry) && numberIn((*entry)["mail"], "read_flag") == 0;
    // Categories without mail are reported too, because `unread[kind]` creates a 0 for them.
    for (int kind = 1; kind <= static_cast<int>(Box::cityBattle); ++kind)
        call.data["mailCount"][std::to_string(kind)]["count"] = unread[kind];
}

// Only reports can be shared, and only with allies.
void getSharedMail(Call& call) {
    for (auto& [uuid, owner] : call.world.players) {
        if (&owner != &call.player && !areAllies(owner, call.player)) continue;
        for (const Json& entry : mailsOf(owner))
            if ((entry["kind"] == Box::battle || entry["kind"] == Box::scouting) &&
                numberIn(entry["mail"], "id") == call.number("id"))
                call.data = {{"mail", entry["mail"]}};
    }
    if (call.data.is_null()) throw Refused{targetGone};
}

// Runs `change` for each mail that the request names, and for all mails of a named conversation. Without names it runs
// for the whole category.
template <class Change>
void eachNamed(Call& call, const Change& change) {
    const Json ids = call.fields.value("mailIds", Json::array());
    std::set<long long> talks;
    Json& all = mailsOf(call.player);
    for (auto entry = all.rbegin(); entry != all.rend(); ++entry) {
        Json& mail = (*entry)["mail"];
        const long long talk = numberIn(mail, "connect_id");
        const bool named = std::ranges::find(ids, mail["id"]) != ids.end();
        // The walk goes from new to old, so naming the newest message of a conversation reaches
        // the older ones as well. Mail without a conversation has 0 here and must not be recorded,
        // or naming one such letter would match all the others.
        if (named && talk) talks.insert(talk);
        if (named || talks.contains(talk) || (ids.empty() && numberIn(*entry, "kind") == call.number("type")))
            change(mail);
    }
}

void setRead(Call& call) {
    // The flag is never lowered: a 2, which `fetchItem` sets, has to survive, or the items could
    // be taken again.
    eachNamed(call, [](Json& mail) { mail["read_flag"] = std::max(1LL, numberIn(mail, "read_flag")); });
}

void setLock(Call& call) {
    eachNamed(call, [&](Json& mail) { mail["status"] = call.number("lock"); });
}

// Works in two passes, because erasing inside `eachNamed` would upset the iterators of its walk.
// Locked mail keeps its status and stays.
void remove(Call& call) {
    constexpr int locked = 1, gone = -1;
    eachNamed(call, [&](Json& mail) {
        if (numberIn(mail, "status") != locked) mail["status"] = gone;
    });
    Json& all = mailsOf(call.player);
    // Goes from the back, so an erased entry doesn't shift those still to be checked.
    for (std::size_t i = all.size(); i-- > 0;)
        if (all[i]["mail"]["status"] == gone) all.erase(i);
}

void fetchItem(Call& call) {
    // Follows 0 for unread and 1 for read, so taking the items also marks the letter as read.
    constexpr int taken = 2;
    eachNamed(call, [&](Json& mail) {
        if (numberIn(mail, "read_flag") == taken) throw Refused{alreadyTaken};
        for (const Json& triple : mail["item"]) give(call, {triple[0], triple[1], triple[2]});
        mail["read_flag"] = taken;
    });
}

// ---- letters that ask something

enum Question { invitation = 40, moveInvitation = 46 };

// Each letter is answered once. `act` gets its `data` and may refuse.
template <class Act>
void answer(Call& call, Question type, const Act& act) {
    // Both the id and the type must match, so an alliance invitation can't be answered as a
    // request to move.
    const auto asking = [&]() -> Json& {
        for (Json& entry : mailsOf(call.player))
            if (numberIn(entry["mail"], "id") == call.number("mail_id") && entry["mail"]["type"] == type)
                return entry["mail"];
        throw Refused{targetGone};
    };
    // A copy, since `act` may add mail and so move the array's elements while `data` is still in
    // use.
    const Json mail = asking();
    if (numberIn(mail.value("memo", Json::object()), "exec_flag") != 0) throw Refused{nothingRuns};
    // If this throws, the letter stays unanswered and can be tried again.
    act(mail["data"]);
    asking()["memo"] = {{"exec_flag", 1}};  // searched for again, because `act` may have brought more mail
}

void agreeInvite(Call& call) {
    answer(call, invitation, [&](const Json& data) {
        joinAlliance(call, numberIn(data["from_guild"], "id"));
        tellOfEntry(call.world, call.player, data["from_player"]["nick"]);
    });
}

void agreeToMove(Call& call) {
    answer(call, moveInvitation, [&](const Json& data) {
        sendAlliesHome(call);
        // The invited place is written first, because `findRoom` starts its search from the lord's
        // coordinates and then replaces them with the free place it finds.
        call.change("Player").update({{"x", data["x"]}, {"y", data["y"]}});
        call.player.hidden["moved"] = true;
        findRoom(call.world, call.player, call.now);
    });
}

}  // namespace

void addMail(Methods& methods) {
    methods["Mail/getList"] = getList;
    methods["Mail/getChat"] = getChat;
    methods["Mail/getUnread"] = getUnread;
    methods["Mail/getSharedMail"] = getSharedMail;
    methods["Mail/setRead"] = setRead;
    methods["Mail/setLock"] = setLock;
    methods["Mail/delete"] = remove;
    methods["Mail/fetchItem"] = fetchItem;
    methods["guild/agreeInvite"] = agreeInvite;
    // Refusing has no action of its own; `answer` just marks the letter, so it can't be accepted
    // later.
    methods["guild/refuseInvite"] = [](Call& call) { answer(call, invitation, [](const Json&) {}); };
    methods["guild/handleChangeCastleLocation"] = agreeToMove;
}

}  // namespace standin
