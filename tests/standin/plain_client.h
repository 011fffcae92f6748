/*
 * Wraps a method name and its fields into a request, hands it to the world directly and parses the
 * answer. Call enter() before requests that need a login: it trades a valid code for a login hash,
 * which ask() then adds to each later request. The other helpers read single blocks through ask().
 */
#pragma once
#include <string>
#include <utility>

#include "host/digest.h"
#include "standin/records.h"

// Sends requests to the stand-in as a client does.
class PlainClient {
public:
    using Json = standin::Json;
    static constexpr std::int64_t start = 1'800'000'000;  // a morning in 2027

    explicit PlainClient(standin::World& world, std::string uuid = "88001_qirv")
        : world_(world), uuid_(std::move(uuid)) {}

    Json ask(const std::string& method, Json fields = Json::object(), std::int64_t at = start) {
        fields["uuid"] = uuid_;
        if (!login.empty()) fields["login_hashcode"] = login;
        // The MD5 sum covers the prefix "json=" too, so it must be taken from the finished body.
        const std::string body = "json=" + fields.dump();
        return Json::parse(world_.serve({"/" + method, "", body + "@" + host::md5(body)}, double(at)).text);
    }
    void enter() {
        const Json code = ask("common/getValidCode")["data"]["valid_code"];
        login = ask("common/checkPlayer", {{"valid_code", code}})["data"]["login_hashcode"];
    }
    Json block(const char* name, std::int64_t at = start) {
        return ask("data/index", {{"name", {name}}}, at)["data"][name];
    }
    Json building(int place, std::int64_t at = start) {
        // The result is a copy, so changing it leaves the world alone. It is null when nothing
        // stands at that place.
        Json city = block("PlayerBuild", at);
        const Json* found = standin::findBy(city, "position", place);
        return found ? *found : Json();
    }
    standin::Player& player() { return world_.playerOf(uuid_, start); }

    std::string login;

private:
    standin::World& world_;
    std::string uuid_;
};
