/*
 * Keeps the actions, timers and touch handlers of a node. Each action or timer becomes an entry
 * with a run, whose step() returns -1 while it goes on, or the unused seconds once it has ended.
 * Starting one appends an entry and lists a running node with the director. Stopping marks
 * entries, and they are removed at once only if no step of this node is running.
 */
#include "stage/running.h"

#include "stage/director.h"

namespace stage {
namespace {
// Shared by entries and touch handlers of all nodes, so an id is unique among them. The first is
// 1.
int lastId = 0;

struct Later : ActionRun {
    Later(double seconds, std::function<void()> work) : left(seconds), work(std::move(work)) {}
    double step(Node&, double seconds) override {
        left -= seconds;
        if (left > hair) return -1;
        host::guarded("timer", work);
        // With 0.010 s left, a step of 0.016 s returns 0.006 s as unused.
        return std::max(0.0, -left);
    }
    double left;
    std::function<void()> work;
};

struct Every : ActionRun {
    Every(double seconds, std::function<void()> work) : interval(seconds), work(std::move(work)) {}
    double step(Node&, double seconds) override {
        passed += seconds;
        if (interval > hair) {
            // After a long frame the work runs once, not once per missed beat: with an interval of
            // 0.1 and 0.35 passed, 3 beats are taken off and 0.05 remains. An interval of zero
            // skips this and runs at each step.
            const double beats = std::floor((passed + hair) / interval);
            if (beats < 1) return -1;
            passed -= beats * interval;
        }
        host::guarded("timer", work);
        return -1;
    }
    double interval, passed = 0;
    std::function<void()> work;
};

struct EachFrame : ActionRun {
    explicit EachFrame(std::function<void(double)> work) : work(std::move(work)) {}
    double step(Node&, double seconds) override {
        host::guarded("timer", [&] { work(seconds); });
        return -1;
    }
    std::function<void(double)> work;
};
}  // namespace

Node::Running& Node::work() {
    if (!work_) work_ = std::make_unique<Running>();
    return *work_;
}

int Node::start(Action action, std::unique_ptr<ActionRun> run, int tag) {
    // This may move the entries while a step runs, which is why `now` is an index and not a
    // pointer.
    work().entries.push_back({++lastId, tag, director().frame_, false, std::move(action), std::move(run)});
    if (running_) director().list(*this);
    return lastId;
}

int Node::run(Action action, int tag) {
    // Must come before the move below, which empties `action`.
    auto run = action->begin();
    return start(std::move(action), std::move(run), tag);
}

int Node::later(double seconds, std::function<void()> work) {
    return start(nullptr, std::make_unique<Later>(seconds, std::move(work)), 0);
}

int Node::every(double seconds, std::function<void()> work) {
    return start(nullptr, std::make_unique<Every>(seconds, std::move(work)), 0);
}

int Node::eachFrame(std::function<void(double)> work) {
    return start(nullptr, std::make_unique<EachFrame>(std::move(work)), 0);
}

void Node::stop(int id) {
    if (work_) work_->stop([id](auto& entry) { return entry.id == id; });
}

// Timers carry the tag 0, so stopping that tag ends them too.
void Node::stopTagged(int tag) {
    if (work_) work_->stop([tag](auto& entry) { return entry.tag == tag; });
}

void Node::stopAll() {
    if (work_) work_->stop([](auto&) { return true; });
}

// A stopped entry can stay in the list until its node is swept, so finding the id isn't enough.
bool Node::isRunning(int id) const {
    return work_ && std::ranges::any_of(work_->entries, [id](auto& e) { return e.id == id && !e.stopped; });
}

bool Node::isRunningTagged(int tag) const {
    return work_ && std::ranges::any_of(work_->entries, [tag](auto& e) { return e.tag == tag && !e.stopped; });
}

// Lets a run find out, during its own step, that its entry was stopped or its node no longer runs.
bool ActionRun::halted(const Node& node) {
    const auto* work = node.work_.get();
    return work && work->now >= 0 && (!node.running_ || work->entries[work->now].stopped);
}

int Node::onTouch(TouchHandler handler) {
    work().touches.push_back(std::make_shared<Listener>(Listener{++lastId, this, std::move(handler)}));
    return lastId;
}

void Node::offTouch(int id) {
    if (!work_) return;
    auto& touches = work_->touches;
    const auto found = std::ranges::find(touches, id, [](auto& listener) { return listener->id; });
    if (found == touches.end()) return;
    (*found)->node = nullptr;
    touches.erase(found);
}

void Node::onBackKey(std::function<bool()> handler) { work().backKey = std::move(handler); }

}  // namespace stage
