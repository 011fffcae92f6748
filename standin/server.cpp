#include "standin/server.h"

#include <algorithm>

#include "host/digest.h"
#include "host/files.h"
#include "host/log.h"

namespace standin {
namespace {

const Methods& methods() {
    static const Methods all = [] {
        Methods m;
        addCommon(m);
        addData(m);
        return m;
    }();
    return all;
}

// The JSON of a request body "json=" text "@" digest, or nothing when the digest is wrong.
std::optional<Json> openEnvelope(const std::string& body) {
    const std::size_t at = body.rfind('@');
    if (!body.starts_with("json=") || at == std::string::npos || host::md5(body.substr(0, at)) != body.substr(at + 1))
        return std::nullopt;
    Json fields = Json::parse(body.substr(5, at - 5), nullptr, false);
    return fields.is_object() ? std::optional(std::move(fields)) : std::nullopt;
}

std::string fileOf(const std::string& folder, const std::string& uuid) {
    return folder + "/" + host::md5(uuid) + ".json";
}

}  // namespace

std::string lowered(std::string_view text) {
    std::string result(text);
    std::ranges::transform(result, result.begin(), [](unsigned char c) { return std::tolower(c); });
    return result;
}

long long Call::number(const char* field, long long otherwise) const {
    const auto found = fields.find(field);
    if (found == fields.end()) return otherwise;
    if (found->is_number()) return found->get<long long>();
    return found->is_string() ? std::atoll(found->get_ref<const std::string&>().c_str()) : otherwise;
}

std::string Call::text(const char* field) const {
    const auto found = fields.find(field);
    if (found == fields.end()) return {};
    return found->is_string() ? found->get<std::string>() : found->dump();
}

World::World(std::string folder) : folder_(std::move(folder)) {
    if (folder_.empty()) return;
    std::filesystem::create_directories(folder_);
    shared = Json::parse(host::files::readFile(folder_ + "/shared.json").value_or("{}"), nullptr, false);
    if (!shared.is_object()) shared = Json::object();
}

Player& World::playerOf(const std::string& uuid, std::int64_t now) {
    if (auto found = players.find(uuid); found != players.end()) return found->second;
    Player& player = players[uuid];
    if (!folder_.empty()) {
        const Json saved = Json::parse(host::files::readFile(fileOf(folder_, uuid)).value_or(""), nullptr, false);
        if (saved.is_object()) {
            player = {saved["id"], saved["blocks"], saved["hidden"]};
            return player;
        }
    }
    const long long number = shared.value("players", 0LL) + 1;
    shared["players"] = number;
    player.id = 1'000'000 + number;
    makeNewPlayer(player, now);
    return player;
}

Player* World::findPlayer(long long id) {
    for (auto& [uuid, player] : players)
        if (player.id == id) return &player;
    return nullptr;
}

void World::save(const std::string& uuid) {
    if (folder_.empty()) return;
    const Player& player = players[uuid];
    host::files::writeWhole(fileOf(folder_, uuid),
                            Json{{"id", player.id}, {"blocks", player.blocks}, {"hidden", player.hidden}}.dump(1));
    host::files::writeWhole(folder_ + "/shared.json", shared.dump(1));
}

std::optional<World::Mischief> World::nextMischief(const std::string& path) {
    const auto found =
        std::ranges::find_if(mischief_, [&](const Mischief& m) { return path.find(m.path) != path.npos; });
    if (found == mischief_.end()) return std::nullopt;
    Mischief result = *found;
    if (--found->times <= 0) mischief_.erase(found);
    return result;
}

Answer World::serve(const Request& request, double now) {
    const std::int64_t seconds = static_cast<std::int64_t>(now);
    const std::optional<Mischief> mischief = nextMischief(request.path);
    const auto does = [&](Mischief::Kind kind) { return mischief && mischief->kind == kind; };
    if (does(Mischief::code)) return {Json{{"code", mischief->number}}.dump()};
    if (does(Mischief::textCode)) return {R"({"code":"0"})"};
    if (does(Mischief::noCode)) return {"{}"};
    if (does(Mischief::notJson)) return {"<html>502 Bad Gateway</html>"};
    if (does(Mischief::empty)) return {""};
    if (does(Mischief::status)) return {.text = "", .status = mischief->number};

    Answer answer;
    if (request.path.starts_with("/login_server/") || request.path.starts_with("/notice/"))
        answer = loginServer(*this, request, seconds);
    else if (request.path.starts_with("/account/"))
        answer = accountPlatform(*this, request, seconds);
    else if (request.path == "/detect_encrypt.php")
        answer = {"0"};  // bodies stay plain text
    else
        answer = game(lowered(request.path.substr(1)), request, seconds);

    if (does(Mischief::late)) answer.late = mischief->seconds;
    if (does(Mischief::cut)) answer.cut = true, answer.text.resize(answer.text.size() / 2);
    if (does(Mischief::missingBlock)) {
        Json json = Json::parse(answer.text);
        for (const char* part : {"basic", "data"})
            if (json.contains(part) && json[part].is_object()) json[part].erase(mischief->block);
        answer.text = json.dump();
    }
    return answer;
}

bool World::answer(std::string_view method, Call& call) {
    if (const auto own = answers.find(method); own != answers.end()) {
        own->second(call);
        return true;
    }
    const auto found = methods().find(method);
    if (found == methods().end()) {
        host::warnOnce("the stand-in has no method " + std::string(method));
        return false;
    }
    found->second(call);
    return true;
}

Answer World::game(const std::string& method, const Request& request, std::int64_t now) {
    const std::optional<Json> fields = openEnvelope(request.body);
    if (!fields) return {Json{{"code", 1}}.dump()};
    asked_[method].push_back(*fields);
    const std::string uuid = fields->value("uuid", "");
    Player& player = playerOf(uuid, now);

    Call call{*this, player, *fields, now};
    Json reply = {{"code", 0}};
    try {
        if (!answer(method, call)) throw Refused{2};
        reply["data"] = std::move(call.data);
        for (const std::string& block : call.touched) reply["basic"][block] = player.blocks[block];
        save(uuid);
    } catch (const Refused& refused) {
        reply["code"] = refused.code;
    }
    return {reply.dump()};
}

Json World::run(std::string_view method, const Json& fields, Call& outer) {
    asked_[lowered(method)].push_back(fields);
    Call call{*this, outer.player, fields, outer.now};
    if (!answer(lowered(method), call)) return Json::object();
    std::ranges::copy(call.touched, std::back_inserter(outer.touched));
    return std::move(call.data);
}

const Json& World::last(std::string_view method) const {
    static const Json none;
    const auto found = asked_.find(lowered(method));
    return found == asked_.end() ? none : found->second.back();
}

int World::count(std::string_view method) const {
    const auto found = asked_.find(lowered(method));
    return found == asked_.end() ? 0 : static_cast<int>(found->second.size());
}

constexpr int serverPush = 10005;

void World::push(long long player, Json body) { pushes_.push_back({player, serverPush, std::move(body)}); }

std::vector<World::Push> World::takePushes() { return std::exchange(pushes_, {}); }

std::optional<World::Push> World::answerPush(int message, const Json& body) {
    switch (message) {
        case 10000:
            return Push{body.value("player_id", 0LL), 10001, Json::object()};
        case 10002:
            return Push{body.value("id", 0LL), 10003, Json::object()};
        default:
            return std::nullopt;
    }
}

}  // namespace standin
