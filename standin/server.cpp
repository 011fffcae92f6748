/*
 * Answers a game client's requests: serve() picks the login, update, account or game handler by
 * path, and may spoil the answer as the mischief list asks. For a game request, the body is
 * unpacked, its player found or made, time passed with tick(), and the method run through
 * answer(); the reply carries the touched blocks. A refusal takes the player back to the notes
 * made after that tick. Blocks that change outside a reply wait in owed_, and messages to
 * connected clients wait in pushes_. With a folder, changed players are written to disk, one file
 * each, and read again at construction.
 */
#include "standin/server.h"

#include <algorithm>

#include "core/Consts.h"
#include "host/digest.h"
#include "host/files.h"
#include "host/log.h"
#include "standin/activities.h"
#include "standin/bonuses.h"
#include "standin/controllers.h"
#include "standin/land.h"
#include "standin/presence.h"
#include "standin/rules.h"
#include "standin/updates.h"

namespace standin {
namespace {

// Built on the first call, so it doesn't depend on the order in which static objects elsewhere are
// initialised.
const Methods& methods() {
    static const Methods all = [] {
        Methods m;
        addControllers(m);
        return m;
    }();
    return all;
}

// Batched requests name their methods in lower case.
const Methods& inLowerCase() {
    // Two names that differ only in case would share one entry here, and the one visited last
    // would stay.
    static const Methods all = [] {
        Methods m;
        for (const auto& [name, method] : methods()) m[lowered(name)] = method;
        return m;
    }();
    return all;
}

// True only for a name that is known in another case, such as "common/Login" where "Common/login"
// is registered. A wholly unknown name gives false, so that answer() can report it or find it
// among its own answers.
bool isMisspelt(const std::string& method) {
    if (methods().contains(method) || !inLowerCase().contains(lowered(method))) return false;
    host::warnOnce("the stand-in has no method " + method + ": it is spelt otherwise");
    return true;
}

// The JSON of a request body "json=" text "@" digest, or nothing when the digest is wrong.
std::optional<Json> openEnvelope(const std::string& body) {
    // The last '@' is the separator, since the JSON text may hold others. The digest covers the
    // "json=" prefix too.
    const std::size_t at = body.rfind('@');
    if (!body.starts_with("json=") || at == std::string::npos || host::md5(body.substr(0, at)) != body.substr(at + 1))
        return std::nullopt;
    // For "json={}@…" the '@' is at 7, so 7 - 5 = 2 characters are parsed. With exceptions off,
    // broken JSON gives a discarded value, which is no object and so ends as nothing.
    Json fields = Json::parse(body.substr(5, at - 5), nullptr, false);
    return fields.is_object() ? std::optional(std::move(fields)) : std::nullopt;
}

// Any request may carry the tutorial's progress: that of the ordered guides, or that of a guide which waits for its
// moment.
void saveProgress(Call& call) {
    const auto steps = call.fields.find("steps");
    if (steps == call.fields.end() || !steps->is_object()) return;
    Json& saved = call.player.hidden["steps"];
    // Looking up a missing key has just added it as null, so a first request gets its starting
    // values here.
    if (saved.is_null()) saved = {{"step", 0}, {"step_set", Json::array()}};
    // The larger step wins, so a late or repeated request can't set the tutorial back: with 5
    // saved and 3 sent, it stays 5.
    saved["step"] = std::max(numberIn(saved, "step"), numberIn(*steps, "step"));
    const long long guide = numberIn(*steps, "step_set");
    // A guide of 0 means that none was sent. The search keeps a repeated guide from being listed
    // twice.
    if (guide && std::ranges::find(saved["step_set"], Json(guide)) == saved["step_set"].end())
        saved["step_set"].push_back(guide);
}

// The uuid may contain a '/' from its server prefix, so its digest serves as a flat file name. The
// uuid can't be got back from that, which is why save() also writes it into the file.
std::string fileOf(const std::string& folder, const std::string& uuid) {
    return folder + "/" + host::md5(uuid) + ".json";
}

// The parameter isn't const because looking up a missing key adds it as null. Such a null then
// fails its type check.
bool isPlayer(Json& saved) {
    return saved["uuid"].is_string() && saved["id"].is_number_integer() && saved["blocks"].is_object() &&
           saved["hidden"].is_object();
}

// Keeps an unreadable file under another name, so that somebody can mend it. A new player would overwrite it in its old
// place.
void setAside(const std::filesystem::path& file) {
    // The name no longer ends in ".json", so load() passes over it from now on. A '+' is added
    // until the name is free, which keeps files that were set aside earlier.
    std::string aside = file.string() + ".unreadable";
    while (std::filesystem::exists(aside)) aside += "+";
    std::filesystem::rename(file, aside);
    host::warn("the stand-in can't read ", file.string(), " and keeps it as ", aside);
}

}  // namespace

std::string lowered(std::string_view text) {
    std::string result(text);
    // std::tolower is undefined for negative values, and a plain char may be negative for bytes
    // above 127, hence the unsigned char.
    std::ranges::transform(result, result.begin(), [](unsigned char c) { return std::tolower(c); });
    return result;
}

// Accepts a number or its text: 12 and "12" both give 12. Text that doesn't begin with a number
// gives 0, not `otherwise`, which stands in for a missing field or another type.
long long Call::number(const char* field, long long otherwise) const {
    const auto found = fields.find(field);
    if (found == fields.end()) return otherwise;
    if (found->is_number()) return found->get<long long>();
    return found->is_string() ? std::atoll(found->get_ref<const std::string&>().c_str()) : otherwise;
}

// A value that isn't a string comes back as its JSON, so 7 gives "7". A missing field gives an
// empty text.
std::string Call::text(const char* field) const {
    const auto found = fields.find(field);
    if (found == fields.end()) return {};
    return found->is_string() ? found->get<std::string>() : found->dump();
}

// Without a folder the world lives in memory alone: nothing is loaded, and the save methods return
// at once.
World::World(std::string folder) : folder_(std::move(folder)) {
    if (!folder_.empty()) load();
}

void World::load() {
    std::filesystem::create_directories(folder_);
    for (const auto& file : std::filesystem::directory_iterator(folder_)) {
        if (file.path().extension() != ".json") continue;
        // A file that can't be read becomes an empty text, fails to parse and is set aside like a
        // damaged one.
        Json saved = Json::parse(host::files::readFile(file.path()).value_or(""), nullptr, false);
        const bool isShared = file.path().stem() == "shared";
        if (!saved.is_object() || (!isShared && !isPlayer(saved)))
            setAside(file.path());
        else if (isShared)
            shared = std::move(saved);
        else
            players[saved["uuid"]] = {saved["id"], saved["blocks"], saved["hidden"]};
    }
    for (auto& [uuid, player] : players) player.takeNotes(true);
}

// The question whether anything changed must come before new notes are taken, as those become the
// state that later changes are compared with.
void World::keep(const std::string& uuid, Player& player) {
    const bool kept = !folder_.empty();
    if (kept && player.hasChanged()) save(uuid);
    player.takeNotes(kept);
}

Player& World::playerOf(const std::string& uuid, std::int64_t now) {
    if (auto found = players.find(uuid); found != players.end()) return found->second;
    Player& player = players[uuid];
    // Notes begin before the new player is filled in, so that the next keep() finds a change and
    // writes the first file.
    player.takeNotes(!folder_.empty());
    // The prefix that game() puts before the uuid tells the server: "s2/abc" gives 2. A uuid
    // without a '/' gives 1, even if it begins with an s.
    const int server = uuid.starts_with("s") && uuid.find('/') != uuid.npos ? std::atoi(uuid.c_str() + 1) : 1;
    const long long number = numberIn(shared, "players") + 1;
    shared["players"] = number;
    // The number counts the players of all servers together. The third player overall, on server
    // 2, gets 2 * idsPerServer + 3.
    player.id = server * idsPerServer + number;
    makeNewPlayer(player, now);
    if (accountsBeginGrown) makeGrownPlayer(player, now);
    findRoom(*this, player, now);
    if (accountsBeginGrown) {
        // A person who plays by hand wants to try the most expensive things, too, such as ten draws at once.
        player["Player"].update({{"gift_gem", 80'000}, {"xuantie", 3000}, {"point", 5000}});
        // The player can compare their buffs with the windows of research, talents and VIP.
        const Json noFields = Json::object();
        Call call{*this, player, noFields, now};
        grantWhatIsDue(call);
    }
    return player;
}

// Players are keyed by uuid, so an id needs a walk through all of them. Callers must expect
// nullptr for an unknown id.
Player* World::findPlayer(long long id) {
    for (auto& [uuid, player] : players)
        if (player.id == id) return &player;
    return nullptr;
}

void World::save(const std::string& uuid) {
    if (folder_.empty()) return;
    const Player& player = players[uuid];
    const Json whole = {{"uuid", uuid}, {"id", player.id}, {"blocks", player.blocks}, {"hidden", player.hidden}};
    host::files::writeWhole(fileOf(folder_, uuid), whole.dump(1));
    // The count of players lies in the shared record. Were it left behind on disk, a restart could
    // give the same number to another new player.
    saveShared();
}

void World::saveShared() {
    if (!folder_.empty()) host::files::writeWhole(folder_ + "/shared.json", shared.dump(1));
}

std::optional<World::Mischief> World::nextMischief(const std::string& path) {
    const auto found =
        std::ranges::find_if(mischief_, [&](const Mischief& m) { return path.find(m.path) != path.npos; });
    if (found == mischief_.end()) return std::nullopt;
    // Copied first, because the entry may be erased on the next line. An entry with `times` 2
    // serves two matching requests and goes with the second.
    Mischief result = *found;
    if (--found->times <= 0) mischief_.erase(found);
    return result;
}

Answer World::serve(const Request& request, double now) {
    const std::int64_t seconds = static_cast<std::int64_t>(now);
    const std::optional<Mischief> mischief = nextMischief(request.path);
    const auto does = [&](Mischief::Kind kind) { return mischief && mischief->kind == kind; };
    // These kinds answer before any handler runs, so the request has no effect on the world. The
    // kinds further down spoil an answer whose work is already done, and its changes stay.
    if (does(Mischief::code)) return {Json{{"code", mischief->number}}.dump()};
    if (does(Mischief::textCode)) return {R"({"code":"0"})"};
    if (does(Mischief::noCode)) return {"{}"};
    if (does(Mischief::notJson)) return {"<html>502 Bad Gateway</html>"};
    if (does(Mischief::empty)) return {""};
    if (does(Mischief::status)) return {.text = "", .status = mischief->number};

    Answer answer;
    if (request.path.starts_with("/login_server/") || request.path.starts_with("/notice/"))
        answer = loginServer(*this, request, seconds);
    else if (request.path.starts_with("/update/"))
        answer = updateServer(*this, request);
    else if (request.path.starts_with("/account/"))
        answer = accountPlatform(*this, request, seconds);
    else
        answer = game(request.path, request, seconds);

    if (does(Mischief::late)) answer.late = mischief->seconds;
    if (does(Mischief::cut)) answer.cut = true, answer.text.resize(answer.text.size() / 2);
    if (does(Mischief::missingBlock) && Json::accept(answer.text)) {  // a page has no blocks
        Json json = Json::parse(answer.text);
        for (const char* part : {"basic", "data"})
            if (json.contains(part) && json[part].is_object()) json[part].erase(mischief->block);
        answer.text = json.dump();
    }
    return answer;
}

void World::tick(std::int64_t now) {
    for (auto& [uuid, player] : players) tick(uuid, player, now);
}

// Lets time pass for one player. A refusal in here is only logged and nothing is undone, so what
// was done before it is kept.
void World::tick(const std::string& uuid, Player& player, std::int64_t now) {
    static const Json noFields = Json::object();
    Call call{*this, player, noFields, now};
    try {
        passTime(call);
    } catch (const Refused& refused) {
        host::warnOnce("the stand-in refused its own work with " + std::to_string(refused.code));
    }
    tellOfTheBag(call);
    // No reply goes out from here, so the touched blocks are remembered until the player's next
    // successful game request carries them.
    owed_[uuid].insert(call.touched.begin(), call.touched.end());
    keep(uuid, player);
}

void World::tellOfTheBag(const Call& call) {
    if (call.bagFills) push(call.player.id, {{"type", "item"}});
}

// Entries in `answers` take precedence over the built-in methods. The name must already be in
// lower case. False means an unknown name: game() turns it into a refusal, run() into an empty
// object.
bool World::answer(const std::string& method, Call& call) {
    if (const auto own = answers.find(method); own != answers.end()) {
        own->second(call);
        return true;
    }
    const auto found = inLowerCase().find(method);
    if (found == inLowerCase().end()) {
        host::warnOnce("the stand-in has no method " + method);
        return false;
    }
    found->second(call);
    return true;
}

// Every game server has a folder of its own, "/s2". A path without one belongs to the first server.
Answer World::game(std::string path, const Request& request, std::int64_t now) {
    std::string server;
    if (path.starts_with("/s") && path.size() > 2 && std::isdigit(static_cast<unsigned char>(path[2]))) {
        // "/s2/common/login" gives the server "s2/" and leaves "/common/login". The slash stays
        // with the server, as it later parts it from the uuid.
        server = path.substr(1, path.find('/', 1));
        path.erase(0, server.size());
    }
    if (server == "s3/") return {.text = "", .status = 503};  // it is in maintenance
    // Paths with and without "/s1" must lead to the same player, so the first server adds no
    // prefix to the uuid.
    if (server == "s1/") server.clear();
    if (path == "/detect_encrypt.php") return {packsMessages ? "1" : "0"};
    if (path.starts_with("/question/")) return loginServer(*this, {path}, now);
    const std::string spelt = path.substr(1), method = lowered(spelt);

    const std::optional<Json> fields = openEnvelope(request.body);
    if (!fields) return {Json{{"code", int(badRequest)}}.dump()};
    // Counted before anything can refuse the request, so refused ones count as well, but not those
    // with a bad envelope.
    asked_[method].add(*fields);
    const std::string uuid = server + fields->value("uuid", "");
    Player& player = playerOf(uuid, now);

    constexpr int elsewhere = 9999;
    const std::string login = fields->value("login_hashcode", "");
    // With no hash saved, the default is the sent one and the comparison passes. A mismatch
    // returns before the tick, so it changes nothing.
    if (!login.empty() && !method.starts_with("common/") && player.hidden.value("loginHash", login) != login)
        return {Json{{"code", elsewhere}}.dump()};

    Call call{*this, player, *fields, now};
    tick(uuid, player, now);  // the changes that time has brought stay, also when the request is refused
    // These notes are what undo() goes back to. They are needed even without a folder, where
    // keep() has just turned them off.
    player.takeNotes(true);
    Json reply = {{"code", 0}};
    try {
        // Jobs that are due end first, so that the method sees their results.
        settle(call);
        saveProgress(call);
        if (isMisspelt(spelt) || !answer(method, call)) throw Refused{notOpenYet};
        settle(call);  // the request may have ended a task
        settleBonuses(call);
        settlePower(call);
        countNewbieSpending(call);
        reply["data"] = std::move(call.data);
        // Owed blocks are cleared only on this successful path; after a refusal they wait for the
        // next reply. The blocks are copied once all settling is done, so the client gets their
        // final state.
        call.touched.insert(call.touched.end(), owed_[uuid].begin(), owed_[uuid].end());
        owed_.erase(uuid);
        for (const std::string& block : call.touched) reply["basic"][block] = player.blocks[block];
        tellOfTheBag(call);
    } catch (const Refused& refused) {
        player.undo();  // a refused request changes nothing
        reply["code"] = refused.code;
    }
    keep(uuid, player);
    if (player.hidden.contains("steps")) reply["steps"] = player.hidden["steps"];
    return {reply.dump()};
}

// Runs one method inside another request, with a Call and data of its own. Its touched blocks go
// to the outer call, whose reply then shows them. A refusal isn't caught here, so it refuses the
// outer request as a whole.
Json World::run(std::string_view method, const Json& fields, Call& outer) {
    asked_[lowered(method)].add(fields);
    Call call{*this, outer.player, fields, outer.now};
    if (!answer(lowered(method), call)) return Json::object();
    std::ranges::copy(call.touched, std::back_inserter(outer.touched));
    outer.bagFills |= call.bagFills;
    return std::move(call.data);
}

// A method that was never asked gives a null value, not an error.
const Json& World::last(std::string_view method) const {
    static const Json none;
    const auto found = asked_.find(lowered(method));
    return found == asked_.end() ? none : found->second.last;
}

const Json& World::first(std::string_view method) const {
    static const Json none;
    const auto found = asked_.find(lowered(method));
    return found == asked_.end() ? none : found->second.first;
}

int World::count(std::string_view method) const {
    const auto found = asked_.find(lowered(method));
    return found == asked_.end() ? 0 : found->second.count;
}

void World::push(long long player, Json body) {
    pushes_.push_back({player, Consts::NetMsg::ServerPushRsp, std::move(body)});
}

// The exchange leaves an empty list behind, so each push is handed out once.
std::vector<World::Push> World::takePushes() { return std::exchange(pushes_, {}); }

// `line` holds the id of the player on this connection. A successful login sets it, and later
// messages find their player by it. Nothing is returned for an unknown player, a failed proof, a
// malformed chat message or another kind of message.
std::optional<World::Push> World::answerPush(long long& line, int message, const Json& body, std::int64_t now) {
    namespace NetMsg = Consts::NetMsg;
    if (message == NetMsg::LoginReq) {
        // The client proves with a hash that this is its own player.
        const long long id = numberIn(body, "player_id");
        Player* player = findPlayer(id);
        // Compared as JSON values, so a missing hash or one of another type is merely unequal and
        // doesn't throw.
        if (!player || Json(host::md5(std::to_string(id))) != body.value("hash_code", Json())) return std::nullopt;
        line = id;
        player->hidden.erase("guards");  // so that the client hears of them anew
        tellWhatAlliesSaid(*this, *player);
        return Push{id, NetMsg::LoginRsp, Json::object()};
    }
    Player* player = findPlayer(line);
    if (!player) return std::nullopt;
    player->hidden["online"] = now;  // a connected player hears all that is said
    if (message == NetMsg::HeartBeatReq) {
        if (hasNewThings(*player)) push(line, {{"type", "item"}});  // also things that came while the player was away
        inviteIntoAlliance(*this, *player);
        chatter(*this, *player, now);
        return Push{line, NetMsg::HeartBeatRsp, Json::object()};
    }
    if (message != NetMsg::ChatSendReq) return std::nullopt;
    Json item = body.value("Data", Json::object());
    // Type must be checked here, since reading it as text below would throw for another type. A
    // missing one passes and becomes "world_chat".
    if (!item.is_object() || !body.value("Type", Json("")).is_string()) return std::nullopt;
    for (const char* own : {"data", "memo", "user_title"}) item.erase(own);  // only the server sets these fields
    if (!item["content"].is_string()) item["content"] = "";
    say(*this, *player, body.value("Type", "world_chat"), std::move(item), now);
    return Push{line, NetMsg::ChatSendRsp, Json::object()};
}

}  // namespace standin
