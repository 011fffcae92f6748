// The controller "mail". Each player's mails are kept as {kind: the list it stands in, mail: the record}.
#include "standin/controllers.h"
#include "standin/rules.h"

namespace standin {
namespace {

constexpr std::size_t page = 20;
constexpr int newer = 1;

Json& mails(Call& call) {
    Json& all = call.player.hidden["mails"];
    if (!all.is_array()) all = Json::array();
    return all;
}

// The mails that `wanted` takes: all newer than an id, or the newest page of the older ones.
template <class Wanted>
Json pick(Call& call, const Wanted& wanted) {
    const long long id = call.number("id"), direction = call.number("direction", newer);
    Json found = Json::array();
    const Json& all = mails(call);
    for (auto entry = all.rbegin(); entry != all.rend(); ++entry) {
        const long long own = numberIn((*entry)["mail"], "id");
        if (!wanted(*entry) || (direction == newer ? own <= id : id > 0 && own >= id)) continue;
        found.push_back((*entry)["mail"]);
        if (direction != newer && found.size() == page) break;
    }
    return found;
}

void getList(Call& call) {
    const long long kind = call.number("type");
    call.data = {{"mail", pick(call, [&](const Json& entry) { return numberIn(entry, "kind") == kind; })}};
}

void getChat(Call& call) {
    const long long partner = call.number("connectId");
    call.data = {{"mail", pick(call, [&](const Json& e) { return numberIn(e["mail"], "connect_id") == partner; })}};
}

void getUnread(Call& call) {
    Json counts = Json::object();
    for (int kind = 1; kind <= 9; ++kind) counts[std::to_string(kind)] = {{"count", 0}};
    for (const Json& entry : mails(call)) {
        if (numberIn(entry["mail"], "read_flag") != 0) continue;
        Json& count = counts[std::to_string(numberIn(entry, "kind"))]["count"];
        count = count.get<int>() + 1;
    }
    call.data = {{"mailCount", std::move(counts)}};
}

void getSharedMail(Call& call) {
    for (const Json& entry : mails(call))
        if (numberIn(entry["mail"], "id") == call.number("id")) call.data = {{"mail", entry["mail"]}};
    if (call.data.is_null()) throw Refused{nothingToTake};
}

// Calls for each mail that the request names; without names for the whole category.
template <class Change>
void eachNamed(Call& call, const Change& change) {
    const Json ids = call.fields.value("mailIds", Json::array());
    for (Json& entry : mails(call)) {
        const bool named = std::ranges::find(ids, entry["mail"]["id"]) != ids.end();
        if (named || (ids.empty() && numberIn(entry, "kind") == call.number("type"))) change(entry["mail"]);
    }
}

void setRead(Call& call) {
    eachNamed(call, [](Json& mail) { mail["read_flag"] = std::max(1LL, numberIn(mail, "read_flag")); });
}

void setLock(Call& call) {
    eachNamed(call, [&](Json& mail) { mail["status"] = call.number("lock"); });
}

void remove(Call& call) {
    constexpr int locked = 1, gone = -1;
    eachNamed(call, [&](Json& mail) {
        if (numberIn(mail, "status") != locked) mail["status"] = gone;
    });
    Json& all = mails(call);
    for (std::size_t i = all.size(); i-- > 0;)
        if (all[i]["mail"]["status"] == gone) all.erase(i);
}

void fetchItem(Call& call) {
    constexpr int taken = 2;
    eachNamed(call, [&](Json& mail) {
        if (numberIn(mail, "read_flag") == taken) throw Refused{alreadyTaken};
        for (const Json& triple : mail["item"]) give(call, {triple[0], triple[1], triple[2]});
        mail["read_flag"] = taken;
    });
}

// ---- group conversations

Json& group(Call& call) { return call.player.hidden["mailGroups"][call.text("groupId")]; }

void getGroupMember(Call& call) {
    const Json& members = group(call);
    call.data = {{"groupId", call.number("groupId")}, {"groupMember", members.is_null() ? Json::array() : members}};
}

void groupAddPlayer(Call& call) {
    for (const Json& id : call.fields.value("playerIds", Json::array())) {
        const Json& members = call.player.hidden["members"];
        const std::string key = id.is_string() ? id.get<std::string>() : id.dump();
        if (members.contains(key)) group(call).push_back(members[key]["Player"]);
    }
}

void groupQuit(Call& call) { call.player.hidden["mailGroups"].erase(call.text("groupId")); }

}  // namespace

void addMail(Methods& methods) {
    methods["mail/getlist"] = getList;
    methods["mail/getchat"] = getChat;
    methods["mail/getunread"] = getUnread;
    methods["mail/getsharedmail"] = getSharedMail;
    methods["mail/setread"] = setRead;
    methods["mail/setlock"] = setLock;
    methods["mail/delete"] = remove;
    methods["mail/fetchitem"] = fetchItem;
    methods["mail/getgroupmember"] = getGroupMember;
    methods["mail/groupaddplayer"] = groupAddPlayer;
    methods["mail/groupquit"] = groupQuit;
}

}  // namespace standin
