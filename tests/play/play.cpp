#include "tests/play/play.h"

#include <cstdlib>
#include <filesystem>

#include "core/sceneManager.h"
#include "core/session.h"
#include "host/clock.h"
#include "host/files.h"
#include "host/http.h"
#include "host/random.h"
#include "host/socket.h"
#include "tests/play/network.h"

namespace {

constexpr double start = 1'800'000'000;  // a morning in 2027

// The push channel without a line: what the stand-in pushes is picked at once.
class PlayedSocket : public host::Socket {
public:
    explicit PlayedSocket(standin::World& world) : world_(world) {}

    void connect(const std::string&, int) override {
        player_ = 0;
        queue_ = {{host::Notice::connected, 0, 0, ""}};
    }
    void close() override { queue_.clear(); }
    bool send(int, int id, const std::string& json) override {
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

}  // namespace

host::http::Played answer(standin::World& world, const host::http::Post& post) {
    const std::string rest = post.address.substr(post.address.find('/', post.address.find("://") + 3));
    const std::size_t mark = rest.find('?');
    const standin::Request request{rest.substr(0, mark), mark == rest.npos ? "" : rest.substr(mark + 1), post.body};
    const standin::Answer got = world.serve(request, host::clock::wall());
    if (got.cut) return {{.failure = "the answer was cut off"}, got.late};
    return {{.ok = got.status == 200, .text = got.text, .status = got.status}, got.late};
}

Play::Play(std::function<void(standin::World&)> prepare) {
    prepareProcess({ART, RES});  // each time: other tests have search paths of their own
    static const auto folder = std::filesystem::temp_directory_path() / ("play-" + std::to_string(getpid()));
    std::filesystem::remove_all(folder);
    host::files::setWritable(folder);
    host::clock::takeOver(start);
    host::chance().seed();
    host::http::playNetwork([this](const host::http::Post& post) { return answer(server, post); });
    host::playSocket([this] { return std::make_unique<PlayedSocket>(server); });
    if (prepare) prepare(server);
    restart();
}

Play::~Play() {
    client_.reset();
    EXPECT_EQ(host::http::pending(), 0) << "a request outlived the client";
    host::http::playNetwork({});
    host::playSocket({});
    host::clock::release();
}

void Play::restart() {
    client_.reset();
    client_ = std::make_unique<Client>();
    // As if a server had been chosen.
    g_session->serverHost = "http://game";
    g_session->netHost = "http://game:9000";
    // The login screen would cover what tests open. Those about it go there by themselves.
    for (const auto root : {SceneManager::ui, SceneManager::sceneEffect}) g_sceneManager->clearRoot(root);
    wait(0.1);
}

Play& Play::wait(double seconds) {
    constexpr double frame = 1.0 / 60;
    for (double passed = 0; passed < seconds; passed += frame) {
        host::clock::advance(frame);
        client_->frame(frame);
    }
    return *this;
}
