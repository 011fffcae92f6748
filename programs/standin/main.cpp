// The stand-in server on this machine's own sockets: HTTP for requests, and the next port for pushes. It runs until it
// gets SIGTERM or SIGINT, or until the process that started it has ended.
//
//     standin [FOLDER]     stores the players in FOLDER, by default beside the client's own files
//
// Variables of the environment: UPDATES names a folder that is served as the update before the game. PORT sets another
// port. With GROWN=1 every new account is a mid-game one. With CONTROL=1, POST /control takes orders for tests by hand:
//     {"misbehave": {"path": "build/lvUp", "kind": "late", "seconds": 5, "times": 2}}   also as MISBEHAVE='{...}'
//     {"push": {"type": "mail", ...}, "player": 1000001}
//     {"grown": "s9/88001_qirv"}  turns the account into a mid-game one
//     {"hurry": "s9/88001_qirv"}  ends a wait before the first fight of the account's wars
#include <httplib.h>
#include <sys/prctl.h>

#include <csignal>
#include <iostream>

#include "core/localization.h"
#include "data/tables.h"
#include "host/clock.h"
#include "host/files.h"
#include "host/log.h"
#include "host/signal.h"
#include "programs/checkout.h"
#include "programs/standin/listening.h"
#include "programs/standin/push_line.h"
#include "standin/land.h"
#include "standin/records.h"
#include "standin/server.h"
#include "standin/siege/schedule.h"
#include "standin/throne.h"

namespace {

using standin::Json;
using standin::World;

std::int64_t now() { return std::time(nullptr); }

World::Mischief mischief(const Json& wish) {
    static const std::map<std::string, World::Mischief::Kind> kinds = {{"late", World::Mischief::late},
                                                                       {"cut", World::Mischief::cut},
                                                                       {"notJson", World::Mischief::notJson},
                                                                       {"noCode", World::Mischief::noCode},
                                                                       {"textCode", World::Mischief::textCode},
                                                                       {"code", World::Mischief::code},
                                                                       {"missingBlock", World::Mischief::missingBlock},
                                                                       {"empty", World::Mischief::empty},
                                                                       {"status", World::Mischief::status}};
    return {.path = wish.value("path", ""),
            .times = wish.value("times", 1),
            .kind = kinds.at(wish.value("kind", "late")),
            .seconds = wish.value("seconds", 5.0),
            .number = wish.value("number", 500),
            .block = wish.value("block", "")};
}

class Server {
public:
    Server(const std::string& folder, int port)
        : world_(folder), pushes_(port + 1, [this](auto& player, int line, int message, const std::string& json) {
              const std::lock_guard guard(lock_);
              const Json body = Json::parse(json, nullptr, false);
              if (!body.is_object()) return;
              long long who = player;
              const auto answer = world_.answerPush(who, message, body, now());
              player = who;  // pushes that waited for the player go out at once
              if (answer) pushes_.send(line, answer->message, answer->body.dump());
              sendPushes();
          }) {
        world_.address = "http://127.0.0.1:" + std::to_string(port);
        world_.netAddress = "http://127.0.0.1:" + std::to_string(port + 1);
        if (const char* wish = std::getenv("MISBEHAVE")) world_.misbehave(mischief(Json::parse(wish)));
        http_.set_tcp_nodelay(true);
        world_.onlyNewServers = true;
        standin::zoneSeconds =
            60LL * host::clock::zoneMinutes(now());  // a new day begins in the player's own time zone
        world_.accountsBeginGrown = std::getenv("GROWN") != nullptr;
        if (world_.accountsBeginGrown) standin::hastenKingWars(world_);
        // The bodies are read here, because the library by itself refuses a form of more than 8 KB, such as a duel's
        // log.
        http_.Post(".*",
                   [this, controlled = std::getenv("CONTROL") != nullptr](
                       httplib::Request request, httplib::Response& response, const httplib::ContentReader& read) {
                       const bool whole = read([&](const char* bytes, std::size_t count) {
                           request.body.append(bytes, count);
                           return true;
                       });
                       if (!whole) return void(response.status = 400);
                       controlled&& request.path == "/control" ? control(request, response) : serve(request, response);
                   });
        http_.Get(".*", [this](const auto& request, auto& response) { serve(request, response); });
        if (!http_.bind_to_port("127.0.0.1", port))
            throw std::runtime_error("port " + std::to_string(port) + " is taken");
        listening_.emplace(http_);
    }

    void tick() {
        const std::lock_guard guard(lock_);
        host::guarded("a second of the stand-in", [this] { world_.tick(now()); });
        sendPushes();
    }
    void end() {
        listening_.reset();
        tick();  // saves what the last requests did to other accounts
    }

private:
    void serve(const httplib::Request& request, httplib::Response& response) {
        standin::Answer answer;
        {
            const std::lock_guard guard(lock_);
            const std::size_t mark = request.target.find('?');
            answer = world_.serve(
                {request.path, mark == std::string::npos ? "" : request.target.substr(mark + 1), request.body},
                static_cast<double>(now()));
            sendPushes();
        }
        if (answer.late > 0) std::this_thread::sleep_for(std::chrono::duration<double>(answer.late));
        response.status = answer.status;
        const char* type = request.path.starts_with("/notice/") ? "text/html" : "application/json";
        if (!answer.cut) return response.set_content(answer.text, type);
        // Promises more bytes than it sends.
        response.set_content_provider(answer.text.size() + 100, type,
                                      [text = answer.text](std::size_t offset, std::size_t, httplib::DataSink& sink) {
                                          return offset == 0 && sink.write(text.data(), text.size());
                                      });
    }

    void control(const httplib::Request& request, httplib::Response& response) {
        const std::lock_guard guard(lock_);
        const Json wish = Json::parse(request.body, nullptr, false);
        if (request.has_header("Origin"))
            return void(response.status = 403);  // refuses a web page in the browser of the same person
        if (!wish.is_object()) return void(response.status = 400);
        if (wish.contains("misbehave")) world_.misbehave(mischief(wish["misbehave"]));
        if (wish.contains("push")) world_.push(wish.value("player", 0LL), wish["push"]);
        if (wish.contains("grown")) {
            const std::string uuid = wish["grown"];
            standin::Player& player = world_.playerOf(uuid, now());
            standin::makeGrownPlayer(player, now());
            standin::findRoom(world_, player, now());
            world_.save(uuid);
        }
        if (wish.contains("hurry")) standin::siege::hurry(world_, world_.playerOf(wish["hurry"], now()), now());
        sendPushes();
    }

    void sendPushes() {
        for (const World::Push& push : world_.takePushes()) pushes_.sendTo(push.player, push.message, push.body.dump());
    }

    std::mutex lock_;  // protects the world
    World world_;
    PushLine pushes_;
    httplib::Server http_;
    std::optional<Listening> listening_;  // last, so that it ends before what the requests use
};

}  // namespace

int main(int count, char** words) {
    prctl(PR_SET_PDEATHSIG, SIGTERM);
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGTERM);
    sigaddset(&ends, SIGINT);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);  // before any thread is made: only the wait below takes them

    host::files::appendSearchPath(checkout::res());
    localization::init();
    data::loadTables();
    const char* port = std::getenv("PORT");
    try {
        Server server(count > 1 ? words[1] : (host::files::writable() / "standin").string(),
                      port ? std::atoi(port) : 7451);
        std::cout << "ready" << std::endl;
        constexpr timespec second{1, 0};
        while (sigtimedwait(&ends, nullptr, &second) < 0) server.tick();
        server.end();
    } catch (const std::exception& fault) {
        host::error("The stand-in can't start: ", fault.what());
        return 1;
    }
}
