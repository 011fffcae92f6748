// Conversations. Each member who has an account gets a copy of every message. Made-up lords answer soon.
#include "data/worldmap.h"
#include "standin/controllers.h"
#include "standin/land.h"
#include "standin/post.h"
#include "standin/rules.h"

namespace standin {
namespace {

// A person is {player_id, nick, avatar_id}.
Json person(long long id, const Json& record) {
    // A record without a portrait gets one worked out from the id, in the range 1 to 16.
    return {{"player_id", id},
            {"nick", record.value("nick", "")},
            {"avatar_id", record.value("avatar_id", 1 + mixed(static_cast<unsigned>(id)) / 5 % 16)}};
}
Json asPerson(Player& player) { return person(player.id, player["Player"]); }
long long idOf(const Json& person) { return numberIn(person, "player_id"); }

// The list in `members` can include the player, who is left out here.
std::vector<Json> allies(Player& player) {
    std::vector<Json> all;
    for (const Json& member : player.hidden.value("members", Json::object()))
        if (idOf(member) != player.id) all.push_back(person(idOf(member), member["Player"]));
    return all;
}

// Searches accounts, allies, lords who have written, and the lords who live nearby.
Json findPerson(Call& call, const char* field, const Json& value) {
    constexpr int around = 4;  // areas
    std::vector<Json> known = allies(call.player);
    // Accounts go to the front. The search takes the first match, so an account wins over an
    // ally's entry or an old letter with the same id or name.
    for (auto& [uuid, player] : call.world.players) known.insert(known.begin(), asPerson(player));
    for (const Json& entry : mailsOf(call.player)) {
        const Json& mail = entry["mail"];
        // Only in single chats does `connect_id` name a person; in group chats it is the id of the
        // group.
        if (mail["type"] == MailType::ChatSingle)
            known.push_back(person(numberIn(mail, "connect_id"), {{"nick", mail.value("connect_nick", "")}}));
    }
    const Json& lord = call.player["Player"];
    for (const Landmark& mark : landmarksAround(numberIn(lord, "x"), numberIn(lord, "y"), around))
        if (mark.kind == data::m_MapOriginType::player_home) known.push_back(person(mark.id, lordOf(mark)));
    // The player is never a match, so nobody can open a conversation with themselves.
    const auto found = std::ranges::find_if(
        known, [&](const Json& one) { return one[field] == value && idOf(one) != call.player.id; });
    if (found == known.end()) throw Refused{targetGone};
    return *found;
}

// `talk` is {type, connect_id, connect_nick}. A notice has no writer.
void deliver(Call& call, Player& to, Json talk, const Json& writer, const std::string& text) {
    // `talk` is the function's own copy, so the additions below don't leak into the copies for
    // other readers.
    const MailType type = talk["type"];
    talk["msg"] = text;
    if (!writer.is_null())
        talk.update({{"from_player_id", writer["player_id"]},
                     {"from_player_name", writer["nick"]},
                     {"from_player_avatar", writer["avatar_id"]}});
    // The writer's own copy arrives as read and so doesn't raise the writer's unread count.
    if (idOf(writer) == to.id) talk["read_flag"] = 1;
    sendMail(call.world, to, {.box = Box::chat, .type = type, .more = std::move(talk)}, call.now);
}

// The answer waits in the player's hidden data until `settleConversations` sends it. Entries are
// added at the end with the same delay, so the list stays in order of time as long as `now`
// doesn't go back.
void answerSoon(Call& call, const Json& talk, const Json& lord) {
    constexpr int thinks = 4;
    call.player.hidden["answers"].push_back({{"time", call.now + thinks}, {"talk", talk}, {"writer", lord}});
}

// A single conversation is filed under the other person's id, so the two sides hold different
// values for it.
Json talkWith(const Json& partner) {
    return {{"type", MailType::ChatSingle}, {"connect_id", partner["player_id"]}, {"connect_nick", partner["nick"]}};
}

// If player 7 writes to player 9, the copy for 7 has `connect_id` 9 and the copy for 9 has 7. A
// partner without an account gets no copy, but an answer is planned instead.
void writeTo(Call& call, const Json& partner) {
    const Json me = asPerson(call.player);
    deliver(call, call.player, talkWith(partner), me, call.text("msg"));
    if (Player* reader = call.world.findPlayer(idOf(partner)))
        deliver(call, *reader, talkWith(me), me, call.text("msg"));
    else
        answerSoon(call, talkWith(partner), partner);
}

// ---- groups: each member has the list of all members, which begins with the founder

Json membersOf(Call& call, long long group) {
    // Reads the player's own copy of the list, so somebody who isn't in the group is refused.
    const Json members =
        call.player.hidden.value("mailGroups", Json::object()).value(std::to_string(group), Json::array());
    if (members.empty()) throw Refused{targetGone};
    return members;
}

// Writes the list to each listed member with an account. Whoever has been taken off the list isn't
// reached and keeps the old one, which `groupQuit` has to remove itself.
void keep(Call& call, long long group, const Json& members) {
    for (const Json& member : members)
        if (Player* player = call.world.findPlayer(idOf(member)))
            player->hidden["mailGroups"][std::to_string(group)] = members;
}

// The writer is among the readers too and gets a copy, which `deliver` marks as read.
void tellGroup(Call& call, const Json& members, const Json& talk, const Json& writer, const std::string& text) {
    for (const Json& member : members)
        if (Player* reader = call.world.findPlayer(idOf(member))) deliver(call, *reader, talk, writer, text);
}

// The group bears the name of its first member, so `members` must not be empty, and the name
// changes if that member leaves.
Json talkOf(long long group, const Json& members) {
    return {{"type", MailType::ChatGroup}, {"connect_id", group}, {"connect_nick", members[0]["nick"]}};
}

void writeToGroup(Call& call, long long group, const Json& writer, const std::string& text) {
    const Json members = membersOf(call, group), talk = talkOf(group, members);
    tellGroup(call, members, talk, writer, text);
    // Only the first member without an account answers, so one message brings at most one reply.
    const auto madeUp =
        std::ranges::find_if(members, [&](const Json& member) { return !call.world.findPlayer(idOf(member)); });
    if (madeUp != members.end()) answerSoon(call, talk, *madeUp);
}

void found(Call& call, const std::vector<Json>& others) {
    // The founder's id fills the digits above the last six, so groups of different founders can't
    // collide. Player 7 with `lastMail` 1234 gets 7001234.
    const long long group = call.player.id * 1'000'000 + numberIn(call.player.hidden, "lastMail") % 1'000'000;
    Json members = Json::array({asPerson(call.player)});
    // Somebody named twice, or the founder, is entered only once.
    for (const Json& other : others)
        if (!findBy(members, "player_id", idOf(other))) members.push_back(other);
    // Must come before the first message, because `writeToGroup` reads the stored list and refuses
    // an unknown group.
    keep(call, group, members);
    writeToGroup(call, group, members[0], call.text("msg"));
}

void chat(Call& call) {
    const Json to = call.fields.value("toPlayer", Json());
    if (call.text("msg").empty()) throw Refused{badRequest};
    std::vector<Json> named;
    // All names are looked up before anything is sent, so one unknown name refuses the whole
    // request.
    if (to.is_array())
        for (const Json& nick : to) named.push_back(findPerson(call, "nick", nick));
    switch (call.number("type")) {
        case MailRecipient::partner:
            return writeTo(call, findPerson(call, "player_id", call.number("toPlayer")));
        case MailRecipient::group:
            // An array of names founds a new group; a single number is the id of an existing one.
            return to.is_array() ? found(call, named)
                                 : writeToGroup(call, call.number("toPlayer"), asPerson(call.player), call.text("msg"));
        case MailRecipient::alliance:
            if (numberIn(call.player["Guild"], "id") == 0) throw Refused{noAlliance};
            return found(call, allies(call.player));
        default:
            // Other types write to one person by name, and further names are ignored.
            if (named.empty()) throw Refused{badRequest};
            return writeTo(call, named[0]);
    }
}

// Unlike `membersOf`, this doesn't refuse an unknown group but reports an empty list.
void getGroupMember(Call& call) {
    const Json groups = call.player.hidden.value("mailGroups", Json::object());
    call.data = {{"groupId", call.number("groupId")},
                 {"groupMember", groups.value(call.text("groupId"), Json::array())}};
}

void groupAddPlayer(Call& call) {
    const long long group = call.number("groupId");
    Json members = membersOf(call, group);
    std::string names;
    for (const Json& id : call.fields.value("playerIds", Json::array())) {
        // An unknown id throws here, before `keep`, so the stored lists stay as they were.
        const Json newcomer = findPerson(call, "player_id", id);
        if (findBy(members, "player_id", idOf(newcomer))) continue;
        members.push_back(newcomer);
        names += (names.empty() ? "" : "、") + newcomer.value("nick", "");
    }
    keep(call, group, members);
    // The newcomers are already in `members` and read the notice too. If everybody was in the
    // group before, there is no notice.
    if (!names.empty()) tellGroup(call, members, talkOf(group, members), nullptr, names + "加入了群聊");
    call.data = {{"groupMember", members}};
}

void groupQuit(Call& call) {
    const long long group = call.number("groupId");
    Json members = membersOf(call, group);
    // The distance from the first element is the index that `erase` needs.
    if (const Json* own = findBy(members, "player_id", call.player.id)) members.erase(own - &members[0]);
    // The others get the shortened list. The player is no longer on it, so their own entry is
    // erased separately in the next step.
    keep(call, group, members);
    call.player.hidden["mailGroups"].erase(call.text("groupId"));
    // After the last member has left there is nobody to tell, and `talkOf` would have no first
    // member to name the group after.
    if (!members.empty())
        tellGroup(call, members, talkOf(group, members), nullptr,
                  asPerson(call.player).value("nick", "") + "退出了群聊");
}

}  // namespace

// Sends the planned answers whose time has come. Several may be due at once if the player was away
// for a while.
void settleConversations(Call& call) {
    constexpr const char* sayings[] = {"来信已阅，正合我意。", "好，就依主公所言。", "我这边粮草尚足，随时可以出兵。",
                                       "容我与帐下商议，稍后再叙。", "多谢相告，改日登门拜访。"};
    const auto waiting = call.player.hidden.find("answers");
    if (waiting == call.player.hidden.end()) return;
    while (!waiting->empty() && numberIn(waiting->front(), "time") <= call.now) {
        // Copied before the erase, which destroys the entry in the list; `talk` refers to the
        // copy.
        const Json answer = waiting->front(), &talk = answer["talk"];
        waiting->erase(0);
        // The group is looked up now, not when the answer was planned. If the player has left it
        // since, the list is empty and the answer reaches nobody.
        const Json groups = call.player.hidden.value("mailGroups", Json::object());
        const Json readers = talk["type"] == MailType::ChatGroup
                                 ? groups.value(std::to_string(numberIn(talk, "connect_id")), Json::array())
                                 : Json::array({asPerson(call.player)});
        // The number of the last mail picks the sentence: 12 % 5 = 2 gives the third one.
        tellGroup(call, readers, talk, answer["writer"],
                  sayings[numberIn(call.player.hidden, "lastMail") % std::ssize(sayings)]);
    }
}

void addMailTalks(Methods& methods) {
    methods["Mail/chat"] = chat;
    methods["Mail/getGroupMember"] = getGroupMember;
    methods["Mail/groupAddPlayer"] = groupAddPlayer;
    methods["Mail/groupQuit"] = groupQuit;
}

}  // namespace standin
