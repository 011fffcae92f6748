#include "tests/play/play.h"

#include <cstdlib>
#include <filesystem>

#include "core/sceneManager.h"
#include "core/session.h"
#include "game/activity/ActivityBanner.h"
#include "host/clock.h"
#include "host/files.h"
#include "host/http.h"
#include "host/random.h"
#include "host/socket.h"
#include "programs/checkout.h"
#include "state/PlayerMode.h"
#include "tests/play/frame_watch.h"
#include "tests/play/network.h"

namespace {

constexpr double start = 1'800'000'000;  // a morning in 2027

// A push channel without a network: pushes of the stand-in are picked up at once.
class PlayedSocket : public host::Socket {
public:
    explicit PlayedSocket(standin::World& world) : world_(world) {}

    void connect(const std::string&, int) override {
        player_ = 0;
        queue_ = {{host::Notice::connected, 0, 0, ""}};
    }
    void close() override { queue_.clear(); }
    bool send(int, int id, const std::string& json) override {
        const FrameWatch::Aside aside;
        const auto now = static_cast<std::int64_t>(host::clock::wall());
        if (const auto answer = world_.answerPush(player_, id, standin::Json::parse(json), now))
            queue_.push_back({host::Notice::message, 0, answer->message, answer->body.dump()});
        return true;
    }
    std::optional<host::Notice> pick() override {
        for (const auto& push : world_.takePushes())
            queue_.push_back({host::Notice::message, 0, push.message, push.body.dump()});
        if (queue_.empty()) return std::nullopt;
        host::Notice first = std::move(queue_.front());
        queue_.erase(queue_.begin());
        return first;
    }

private:
    standin::World& world_;
    long long player_ = 0;
    std::vector<host::Notice> queue_;
};

// Holds what the client saves. It stays until the program ends, since tests without a Play may use it after one.
struct PlayersFolder {
    ~PlayersFolder() {
        std::error_code ignored;
        std::filesystem::remove_all(path, ignored);
    }
    const std::filesystem::path path = std::filesystem::temp_directory_path() / ("play-" + std::to_string(getpid()));
};

}  // namespace

host::http::Played answer(standin::World& world, const host::http::Post& post) {
    const FrameWatch::Aside aside;
    const std::string rest = post.address.substr(post.address.find('/', post.address.find("://") + 3));
    const std::size_t mark = rest.find('?');
    const standin::Request request{rest.substr(0, mark), mark == rest.npos ? "" : rest.substr(mark + 1), post.body};
    const standin::Answer got = world.serve(request, host::clock::wall());
    if (got.cut) return {{.failure = "the answer was cut off"}, got.late};
    return {{.ok = got.status == 200, .text = got.text, .status = got.status}, got.late};
}

Play::Play(std::function<void(standin::World&)> prepare) {
    // Repeated each time, because other tests have search paths of their own.
    prepareProcess({checkout::art(), checkout::res()});
    static const PlayersFolder folder;
    std::filesystem::remove_all(folder.path);
    host::files::setWritable(folder.path);
    setenv("TZ", "UTC", 1);
    tzset();
    host::clock::takeOver(start);
    ticked_ = host::clock::seconds();
    host::chance().seed();
    host::http::playNetwork([this](const host::http::Post& post) { return answer(server, post); });
    host::playSocket([this] { return std::make_unique<PlayedSocket>(server); });
    if (prepare) prepare(server);
    restart();
}

Play::~Play() {
    client_.reset();
    EXPECT_EQ(complaints.take(), "") << "the game complained";
    EXPECT_EQ(host::http::pending(), 0) << "a request outlived the client";
    host::http::playNetwork({});
    host::playSocket({});
    host::clock::release();
}

void Play::restart() {
    const FrameWatch::Aside aside;  // this isn't a frame of a running game
    client_.reset();
    stage::director().step(1);  // otherwise the first tap could be the second half of an earlier double tap
    client_ = std::make_unique<Client>();
    // Behaves as if a server had been chosen.
    g_session->serverHost = "http://game";
    g_session->netHost = "http://game:9000";
    // The login screen would cover the windows that tests open. Tests of the login go there themselves.
    for (const auto root : {SceneManager::ui, SceneManager::sceneEffect}) g_sceneManager->clearRoot(root);
    wait(0.1);
}

Play& Play::wait(double seconds) {
    constexpr double frame = 1.0 / 60;
    // Closes the advertisement that greets a player, except one that the test has opened itself.
    const bool wanted = ActivityBanner::isShown();
    for (double passed = 0; passed < seconds; passed += frame) {
        host::clock::advance(frame);
        tickServer();
        client_->frame(frame);
        FrameWatch::endFrame();
        if (!wanted) ActivityBanner::close();
    }
    return *this;
}

Play& Play::skip(double seconds) {
    host::clock::advance(seconds);
    return wait(0.1);
}

void Play::tickServer() {
    const FrameWatch::Aside aside;
    // After a long leap only the last minutes pass second by second.
    constexpr std::int64_t most = 600;
    const std::int64_t now = host::clock::seconds();
    for (ticked_ = std::max(ticked_, now - most); ticked_ < now;) server.tick(++ticked_);
}

standin::Player& Play::player() {
    const auto lord = g_PlayerMode->held();
    if (standin::Player* known = lord ? server.findPlayer(lord->id) : nullptr) return *known;
    return server.playerOf(g_vhHttp->getUUID().text, host::clock::seconds());
}
