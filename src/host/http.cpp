#include "host/http.h"

#include <curl/curl.h>

#include <atomic>
#include <deque>
#include <map>
#include <mutex>
#include <thread>

#include "host/clock.h"
#include "host/deflate.h"
#include "host/http_peer.h"
#include "host/signal.h"

namespace host::http {
namespace {

// One request on the network and its answer. The HTTP library holds its address while it runs.
struct Transfer {
    explicit Transfer(const Post& plain, int id = 0) : post(plain), id(id) {
        if (!post.packed) return;
        post.body = deflated(post.body);
        post.type = "application/zlib";
    }

    Post post;
    int id;
    CURL* handle = nullptr;
    Answer answer;
    std::size_t sent = 0;  // bytes of the body
    bool done = false;

    static std::size_t send(char* data, std::size_t, std::size_t room, void* from) {
        auto& transfer = *static_cast<Transfer*>(from);
        const std::size_t size = transfer.post.body.copy(data, room, transfer.sent);
        transfer.sent += size;
        return size;
    }

    static std::size_t receive(char* data, std::size_t, std::size_t size, void* to) {
        auto& transfer = *static_cast<Transfer*>(to);
        if (transfer.answer.text.size() + size > transfer.post.mostBytes) return CURL_WRITEFUNC_ERROR;
        transfer.answer.text.append(data, size);
        return size;
    }
};

// Carries several transfers at a time on one thread. Connections stay open for later transfers.
class Line {
public:
    Line() {
        static const CURLcode once = curl_global_init(CURL_GLOBAL_DEFAULT);
        (void)once;
        multi_ = curl_multi_init();
    }
    ~Line() { curl_multi_cleanup(multi_); }
    Line(const Line&) = delete;

    void begin(Transfer& transfer) {
        CURL* handle = transfer.handle = curl_easy_init();
        const Post& post = transfer.post;
        curl_easy_setopt(handle, CURLOPT_URL, post.address.c_str());
        curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
        curl_easy_setopt(handle, CURLOPT_PROXY, "");
        curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);  // else ending a transfer waits for its name server
        curl_easy_setopt(handle, CURLOPT_TCP_NODELAY, 1L);
        curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT_MS, milliseconds(post.connectSeconds));
        curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, milliseconds(post.totalSeconds));
        curl_easy_setopt(handle, CURLOPT_MAXFILESIZE_LARGE, static_cast<curl_off_t>(post.mostBytes));
        curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, Transfer::receive);
        curl_easy_setopt(handle, CURLOPT_WRITEDATA, &transfer);
        curl_easy_setopt(handle, CURLOPT_PRIVATE, &transfer);
        if (!post.get) {
            // When a kept connection ends without an answer, the library sends the request again on a new one, though
            // the server may have carried it out. It can't do so when the body is read only once. A request without a
            // body gets a new connection, on which the library never sends anything twice.
            curl_easy_setopt(handle, CURLOPT_FRESH_CONNECT, post.body.empty() ? 1L : 0L);
            // A request is lost when the server closes the idle connection just then. Servers keep connections for five
            // seconds and more. The library cuts off fractions, so 3 lets a connection rest for almost four.
            curl_easy_setopt(handle, CURLOPT_MAXAGE_CONN, 3L);
            curl_easy_setopt(handle, CURLOPT_POST, 1L);
            curl_easy_setopt(handle, CURLOPT_READFUNCTION, Transfer::send);
            curl_easy_setopt(handle, CURLOPT_READDATA, &transfer);
            curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(post.body.size()));
            curl_easy_setopt(handle, CURLOPT_HTTPHEADER, headers(post.type));
        }
        curl_multi_add_handle(multi_, handle);
    }

    // Ends a transfer, whether its answer is whole or not. The handle isn't used again: some versions of the library
    // fail the next request on a handle whose last one failed.
    void end(Transfer& transfer) {
        if (!transfer.handle) return;
        curl_multi_remove_handle(multi_, transfer.handle);
        curl_easy_cleanup(std::exchange(transfer.handle, nullptr));
    }

    // Sends and receives what is possible without waiting.
    void work() {
        int running = 0, left = 0;
        curl_multi_perform(multi_, &running);
        while (const CURLMsg* message = curl_multi_info_read(multi_, &left))
            if (message->msg == CURLMSG_DONE) finish(message->easy_handle, message->data.result);
    }

    // Waits until something can be sent or received. False when the time ran out before.
    bool wait(int milliseconds) {
        int happened = 0;
        curl_multi_poll(multi_, nullptr, 0, milliseconds, &happened);
        return happened > 0;
    }
    void wake() { curl_multi_wakeup(multi_); }  // from any thread

private:
    static long milliseconds(double seconds) { return std::max(1L, static_cast<long>(seconds * 1000)); }

    curl_slist* headers(const std::string& type) {
        auto& list = headers_[type];
        if (!list) {
            // Without an empty "Expect:" a long body waits a second for a "100 Continue" that many servers never send.
            list.reset(curl_slist_append(nullptr, ("Content-Type: " + type).c_str()));
            curl_slist_append(list.get(), "Expect:");
        }
        return list.get();
    }

    static void unpack(Answer& answer, std::size_t mostBytes) {
        auto text = inflated(answer.text, mostBytes);
        answer.ok = text.has_value();
        if (!answer.ok) answer.failure = "the answer is too long or not packed";
        answer.text = std::move(text).value_or("");
    }

    static void finish(CURL* handle, CURLcode result) {
        Transfer* transfer = nullptr;
        curl_easy_getinfo(handle, CURLINFO_PRIVATE, &transfer);
        Answer& answer = transfer->answer;
        long status = 0;
        double connected = 0;
        curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
        curl_easy_getinfo(handle, CURLINFO_PRETRANSFER_TIME, &connected);
        answer.status = static_cast<int>(status);
        answer.ok = result == CURLE_OK && status == 200;
        if (result == CURLE_OPERATION_TIMEDOUT)
            answer.failure = connected > 0 ? "timed out" : "connect timed out";
        else if (result == CURLE_WRITE_ERROR || result == CURLE_FILESIZE_EXCEEDED)
            answer.failure = "the answer is too long";
        else if (result != CURLE_OK)
            answer.failure = curl_easy_strerror(result);
        else if (!answer.ok)
            answer.failure = "status " + std::to_string(status);
        if (result != CURLE_OK) answer.text = {};
        if (answer.ok && transfer->post.packed) unpack(answer, transfer->post.mostBytes);
        transfer->done = true;
    }

    struct FreeList {
        void operator()(curl_slist* list) const { curl_slist_free_all(list); }
    };
    CURLM* multi_;
    std::map<std::string, std::unique_ptr<curl_slist, FreeList>> headers_;
};

// Carries the asynchronous requests on a thread of its own. The main thread fetches their answers.
class Worker {
public:
    Worker() : thread_([this] { run(); }) {}
    ~Worker() {
        stopping_ = true;
        line_.wake();
        thread_.join();
    }

    void post(const Post& post, int id) {
        {
            std::lock_guard lock(mutex_);
            fresh_.push_back(std::make_unique<Transfer>(post, id));
        }
        line_.wake();
    }

    std::vector<std::pair<int, Answer>> takeAnswers() {
        std::lock_guard lock(mutex_);
        return std::exchange(answers_, {});
    }

    void discardAll() {
        {
            std::lock_guard lock(mutex_);
            fresh_.clear();
            answers_.clear();
            discard_ = true;
        }
        line_.wake();
    }

private:
    void run() {
        std::vector<std::unique_ptr<Transfer>> transfers;
        auto endAll = [&] {
            for (auto& transfer : transfers) line_.end(*transfer);
            transfers.clear();
        };
        while (!stopping_) {
            {
                std::lock_guard lock(mutex_);
                if (std::exchange(discard_, false)) endAll();
                for (auto& transfer : std::exchange(fresh_, {})) {
                    line_.begin(*transfer);
                    transfers.push_back(std::move(transfer));
                }
            }
            line_.work();
            std::erase_if(transfers, [&](auto& transfer) {
                if (!transfer->done) return false;
                line_.end(*transfer);
                std::lock_guard lock(mutex_);
                if (!discard_) answers_.emplace_back(transfer->id, std::move(transfer->answer));
                return true;
            });
            line_.wait(60000);
        }
        endAll();
    }

    Line line_;
    std::mutex mutex_;
    std::vector<std::unique_ptr<Transfer>> fresh_;
    std::vector<std::pair<int, Answer>> answers_;
    bool discard_ = false;
    std::atomic<bool> stopping_ = false;
    std::thread thread_;  // the last member: it starts at once and uses all the others
};

struct Coming {
    double due;
    int id;
    Answer answer;
};

struct State {
    std::map<int, std::function<void(const Answer&)>> callbacks;  // of requests without an answer, by their ids
    int lastId = 0;
    int waits = 0;  // number of blocking requests: one can begin while another waits
    std::function<void()> whileWaiting;
    std::unique_ptr<Line> line;  // for blocking requests
    std::unique_ptr<Worker> worker;
    std::function<Played(const Post&)> peer;
    std::vector<Coming> played;
};
State& state() {
    static State s;
    return s;
}

void callHook() {
    if (const auto hook = state().whileWaiting) guarded("while waiting", hook);
}

// The peer's answer, within the limits that a request on the network has.
Played play(const Post& post) {
    Played played = state().peer(post);
    if (played.seconds >= post.totalSeconds)
        return {{.ok = false, .text = {}, .status = 0, .failure = "timed out"}, post.totalSeconds};
    if (played.answer.text.size() > post.mostBytes)
        played.answer = {.ok = false, .text = {}, .status = played.answer.status, .failure = "the answer is too long"};
    return played;
}

Answer askPlayed(const Post& post) {
    constexpr double pause = 1.0 / 64;  // seconds; a power of two, so that the sum is exact
    Played played = play(post);
    for (double left = played.seconds; left > 0; left -= pause) {
        clock::sleep(std::min(left, pause));
        callHook();
    }
    return std::move(played.answer);
}

Answer askNetwork(const Post& post) {
    constexpr int pause = 10;
    auto& line = state().line;
    if (!line) line = std::make_unique<Line>();
    Transfer transfer(post);
    line->begin(transfer);
    double next = clock::steady() + pause / 1000.0;
    for (line->work(); !transfer.done; line->work()) {
        if (line->wait(pause) && clock::steady() < next) continue;
        callHook();
        next = clock::steady() + pause / 1000.0;
    }
    line->end(transfer);
    return std::move(transfer.answer);
}

}  // namespace

Answer ask(const Post& post) {
    struct Waiting {
        Waiting() { ++state().waits; }
        ~Waiting() { --state().waits; }
    } const waiting;
    return state().peer ? askPlayed(post) : askNetwork(post);
}

void post(const Post& post, std::function<void(const Answer&)> done) {
    State& s = state();
    const int id = ++s.lastId;
    if (s.peer) {
        Played played = play(post);
        s.callbacks.emplace(id, std::move(done));
        s.played.push_back({clock::steady() + played.seconds, id, std::move(played.answer)});
        return;
    }
    s.callbacks.emplace(id, std::move(done));
    if (!s.worker) s.worker = std::make_unique<Worker>();
    s.worker->post(post, id);
}

void deliver() {
    State& s = state();
    if (s.waits > 0) return;
    std::vector<std::pair<int, Answer>> answers;
    if (s.worker) answers = s.worker->takeAnswers();
    std::ranges::stable_sort(s.played, {}, &Coming::due);
    const auto later = std::ranges::upper_bound(s.played, clock::steady(), {}, &Coming::due);
    for (auto it = s.played.begin(); it != later; ++it) answers.emplace_back(it->id, std::move(it->answer));
    s.played.erase(s.played.begin(), later);

    for (const auto& [id, answer] : answers) {
        auto callback = s.callbacks.extract(id);  // empty when an earlier callback has dropped all requests
        if (callback && callback.mapped()) guarded("answer", [&] { callback.mapped()(answer); });
    }
}

void discardAll() {
    State& s = state();
    s.played.clear();
    if (s.worker) s.worker->discardAll();
    std::exchange(s.callbacks, {}).clear();
}

int pending() { return static_cast<int>(state().callbacks.size()); }

void setWaiting(std::function<void()> whileWaiting) { state().whileWaiting = std::move(whileWaiting); }

void playNetwork(std::function<Played(const Post&)> peer) { state().peer = std::move(peer); }

bool hasPeer() { return state().peer != nullptr; }

Played askPeer(const Post& post) { return play(post); }

}  // namespace host::http
