/*
 * Turns descriptions of moves, fades and calls into runs on nodes. An action holds the settings,
 * and its begin makes a Run that keeps the progress on one node. step gives the run the seconds of
 * a frame and returns those left over, or a negative number while the run goes on. Sequence and
 * Repeat pass the rest to what comes next, so a chain keeps its timing whatever the length of a
 * frame. Runs refer to their action's data, so the action must outlive them.
 */
#include "stage/action.h"

#include "stage/director.h"
#include "stage/running.h"

namespace stage {
namespace {

// ---- actions with a length: a Change gets the finished part of its way, from 0 to 1

template <class Change>
struct Course : ActionKind {
    Course(double seconds, Change change) : seconds(std::max(0.0, seconds)), change(change) {}

    struct Run : ActionRun {
        // The run works on its own copy of the change, because begin stores the start values in it
        // and the same action may run on several nodes.
        explicit Run(const Course& course) : course(course), change(course.change) {}
        double step(Node& node, double seconds) override {
            // A run is made without a node, so the start values are read here, in the first step.
            if (!begun) change.begin(node), begun = true;
            passed += seconds;
            // A course of length 0 ends here in its first step and never reaches the division
            // below.
            if (passed >= course.seconds - hair) {
                // The end is set with exactly 1 and without the easing, so the node reaches its
                // goal whatever the curve returns.
                change.at(node, 1);
                // With 0.04 s to go, a step of 0.1 s leaves 0.06 s. A run that ends a hair early
                // would give a negative number, which means "not finished", so it is raised to 0.
                return std::max(0.0, passed - course.seconds);
            }
            const double t = passed / course.seconds;
            change.at(node, course.ease ? course.ease(t) : t);
            return -1;
        }
        const Course& course;
        Change change;
        double passed = 0;
        bool begun = false;
    };

    std::unique_ptr<ActionRun> begin() const override { return std::make_unique<Run>(*this); }
    Action bent(Ease by) const override {
        // The action may be in use elsewhere, so the easing goes into a copy. It replaces an
        // easing that the action already has.
        auto twin = std::make_shared<Course>(*this);
        twin->ease = by;
        return twin;
    }

    double seconds;
    Change change;
    Ease ease = nullptr;
};

template <class Change>
Action course(double seconds, Change change) {
    return std::make_shared<Course<Change>>(seconds, change);
}

// Returns the goal itself at 1, because the sum could miss it by a rounding error.
double between(double from, double to, double t) { return t == 1 ? to : from + (to - from) * t; }
Vec2 between(Vec2 from, Vec2 to, double t) { return {between(from.x, to.x, t), between(from.y, to.y, t)}; }

// Keeps the moves that other actions make meanwhile: the ways are added up.
template <class Value, auto get, auto set>
struct By {
    Value way, from{}, last{};
    void begin(Node& node) { from = last = get(node); }
    void at(Node& node, double t) {
        // What the node moved since the last step came from elsewhere, so the start shifts by it.
        // Take a way of 10 from 0: at half time the node stands at 5. If another action takes it
        // to 8, the start becomes 3 and the run ends at 13.
        from = from + (get(node) - last);
        last = from + way * t;
        set(node, last);
    }
};
Vec2 placeOf(const Node& node) { return node.position(); }
void putAt(Node& node, Vec2 place) { node.setPosition(place); }
double angleOf(const Node& node) { return node.rotation(); }
void turnTo(Node& node, double degrees) { node.setRotation(degrees); }

struct MoveTo {
    Vec2 to, from{};
    void begin(Node& node) { from = node.position(); }
    void at(Node& node, double t) { node.setPosition(between(from, to, t)); }
};

struct ScaleTo {
    Vec2 to, from{};
    void begin(Node& node) { from = {node.scaleX(), node.scaleY()}; }
    void at(Node& node, double t) {
        const Vec2 now = between(from, to, t);
        node.setScale(now.x, now.y);
    }
};

struct RotateTo {
    double to, from{}, way{};
    void begin(Node& node) {
        from = node.rotation();
        // remainder gives a way between -180 and 180: from 350 to 10 it is 20, not -340.
        way = std::remainder(to - from, 360);
    }
    // The end is the angle that was asked for, 10 and not 370 in that example, so full turns don't
    // pile up over many runs.
    void at(Node& node, double t) { node.setRotation(t == 1 ? to : from + way * t); }
};

struct FadeTo {
    int to, from{};
    void begin(Node& node) { from = node.opacity(); }
    void at(Node& node, double t) { node.setOpacity(static_cast<int>(std::lround(between(from, to, t)))); }
};

struct TintTo {
    Color to, from{};
    void begin(Node& node) { from = node.color(); }
    void at(Node& node, double t) {
        auto mix = [t](int a, int b) {
            // An easing that overshoots, such as backOut, takes the mix past its ends. Without the
            // clamp the value would wrap round in 8 bits.
            return static_cast<std::uint8_t>(std::clamp(std::lround(between(a, b, t)), 0l, 255l));
        };
        node.setColor({mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b)});
    }
};

struct Wait {
    void begin(Node&) {}
    void at(Node&, double) {}
};

// ---- actions that take no time

struct Instant : ActionKind {
    Instant(std::function<void(Node&)> work, bool callsGame) : work(std::move(work)), callsGame(callsGame) {}
    struct Run : ActionRun {
        explicit Run(const Instant& instant) : instant(instant) {}
        double step(Node& node, double seconds) override {
            // Work that calls the game is put off, not dropped: the run stays unfinished and does
            // the work in the first step in which onlyLiving() is false. Work made by look doesn't
            // wait.
            if (instant.callsGame && director().onlyLiving()) return -1;
            host::guarded("action", [&] { instant.work(node); });
            // The work counts as taking no time, so all the seconds go on to the next part.
            return seconds;
        }
        const Instant& instant;
    };
    std::unique_ptr<ActionRun> begin() const override { return std::make_unique<Run>(*this); }
    std::function<void(Node&)> work;
    bool callsGame;
};

Action look(std::function<void(Node&)> work) { return std::make_shared<Instant>(std::move(work), false); }

// ---- actions made of others; each part hands on the time that it didn't need

struct Sequence : ActionKind {
    explicit Sequence(std::vector<Action> steps) : steps(std::move(steps)) {}
    struct Run : ActionRun {
        explicit Run(const Sequence& sequence) : steps(sequence.steps) {}
        double step(Node& node, double seconds) override {
            // One frame can finish several steps: 0.5 s given to two delays of 0.2 s ends both and
            // returns 0.1 s.
            while (next < steps.size()) {
                if (!now) now = steps[next]->begin();
                seconds = now->step(node, seconds);
                if (seconds < 0) return -1;
                now.reset();
                ++next;
                // The step just finished may have stopped this run or removed the node, so the
                // next one must not begin. With steps left the sequence reports itself as
                // unfinished.
                if (halted(node)) return next < steps.size() ? -1 : seconds;
            }
            return seconds;
        }
        const std::vector<Action>& steps;
        std::size_t next = 0;
        std::unique_ptr<ActionRun> now;
    };
    std::unique_ptr<ActionRun> begin() const override { return std::make_unique<Run>(*this); }
    std::vector<Action> steps;
};

struct Together : ActionKind {
    explicit Together(std::vector<Action> parts) : parts(std::move(parts)) {}
    struct Run : ActionRun {
        explicit Run(const Together& together) {
            for (auto& part : together.parts) runs.push_back(part->begin());
        }
        double step(Node& node, double seconds) override {
            // The group is as long as its slowest part, so it hands on the smallest rest. Parts of
            // 0.1 s and 0.3 s in a step of 0.5 s leave 0.4 s and 0.2 s, and 0.2 s is returned.
            double least = seconds;
            bool ended = true;
            for (auto& run : runs) {
                if (!run) continue;
                // Once a part has halted the run, the parts after it are not stepped and the group
                // stays unfinished.
                const double left = halted(node) ? -1 : run->step(node, seconds);
                if (left < 0) {
                    ended = false;
                } else {
                    least = std::min(least, left);
                    // An empty entry marks a part that has ended, and later steps pass over it.
                    run.reset();
                }
            }
            return ended ? least : -1;
        }
        std::vector<std::unique_ptr<ActionRun>> runs;
    };
    std::unique_ptr<ActionRun> begin() const override { return std::make_unique<Run>(*this); }
    Action bent(Ease ease) const override {
        std::vector<Action> all;
        // A part that can't be eased, such as a call, is taken over as it is, with a warning.
        for (auto& part : parts) all.push_back(eased(part, ease));
        return together(std::move(all));
    }
    std::vector<Action> parts;
};

struct Repeat : ActionKind {
    Repeat(Action action, int times) : action(std::move(action)), times(times) {}
    struct Run : ActionRun {
        explicit Run(const Repeat& repeat) : repeat(repeat) {}
        double step(Node& node, double seconds) override {
            const bool endless = repeat.times < 0;
            // With 0 times the loop is never entered and the seconds are handed on untouched.
            while (endless || done < repeat.times) {
                if (!now) now = repeat.action->begin();
                const double left = now->step(node, seconds);
                if (left < 0) return -1;
                now.reset();
                ++done;
                // An endless pass that takes no time would never leave the frame.
                const bool tookNone = seconds - left < 1e-6;
                seconds = left;
                if (halted(node) || (endless && tookNone)) return -1;
            }
            return seconds;
        }
        const Repeat& repeat;
        int done = 0;
        std::unique_ptr<ActionRun> now;
    };
    std::unique_ptr<ActionRun> begin() const override { return std::make_unique<Run>(*this); }
    Action action;
    int times;  // a negative number means without end
};

}  // namespace

Action moveTo(double seconds, Vec2 place) { return course(seconds, MoveTo{place}); }
Action moveBy(double seconds, Vec2 way) { return course(seconds, By<Vec2, placeOf, putAt>{way}); }
Action scaleTo(double seconds, double x, double y) { return course(seconds, ScaleTo{{x, y}}); }
Action rotateTo(double seconds, double degrees) { return course(seconds, RotateTo{degrees}); }
Action rotateBy(double seconds, double degrees) { return course(seconds, By<double, angleOf, turnTo>{degrees}); }
Action fadeTo(double seconds, int opacity) { return course(seconds, FadeTo{opacity}); }
Action fadeIn(double seconds) { return fadeTo(seconds, 255); }
Action fadeOut(double seconds) { return fadeTo(seconds, 0); }
Action tintTo(double seconds, Color color) { return course(seconds, TintTo{color}); }
Action delay(double seconds) { return course(seconds, Wait{}); }

Action call(std::function<void()> work) {
    return callWith([work = std::move(work)](Node&) { work(); });
}
Action callWith(std::function<void(Node&)> work) { return std::make_shared<Instant>(std::move(work), true); }
Action show() {
    return look([](Node& node) { node.setVisible(true); });
}
Action hide() {
    return look([](Node& node) { node.setVisible(false); });
}
Action place(Vec2 place) {
    return look([place](Node& node) { node.setPosition(place); });
}
Action removeSelf() {
    // Uses callWith, so unlike show and hide it waits while onlyLiving() holds.
    return callWith([](Node& node) { node.remove(); });
}

Action sequence(std::vector<Action> steps) { return std::make_shared<Sequence>(std::move(steps)); }
Action together(std::vector<Action> parts) { return std::make_shared<Together>(std::move(parts)); }
// A number below 0 is raised to 0, because Repeat would take it as endless.
Action repeat(Action action, int times) { return std::make_shared<Repeat>(std::move(action), std::max(0, times)); }
Action forEver(Action action) { return std::make_shared<Repeat>(std::move(action), -1); }

Action eased(Action action, Ease ease) {
    if (Action bent = action->bent(ease)) return bent;
    host::warnOnce("an action without a length of its own can't be eased");
    return action;
}

}  // namespace stage
