/*
 * Plays the game as a person would: it lets frames pass until something has happened, then taps,
 * drags or takes a picture. Everything rests on frame(), which moves the game and the played time
 * on; wait() and until() repeat it, and the taps by name are built on until(). Pauses are measured
 * in played time, but the patience of until() in real time. While it waits for a control,
 * tapWhenReady() also follows the tutorial's hand and sends away windows that lie in front.
 */
#include "programs/tour/walk.h"

#include <algorithm>
#include <cstdio>
#include <stdexcept>

#include "host/clock.h"
#include "host/http.h"
#include "stage/director.h"
#include "stage/widgets.h"
#include "stage/window.h"
#include "tests/play/hand.h"

namespace {

using stage::Node;

// A battle map keeps asking, so with a slow server there may never be a moment without an open request.
bool isQuiet(double waited) {
    constexpr double longest = 4;
    return host::http::pending() == 0 || waited > longest;
}

stage::Vec2 middleOf(const Node& node) { return node.toWorld({node.width() / 2, node.height() / 2}); }

// A node counts as within itself. If either pointer is null the climb ends at null, so the answer
// is no.
bool isWithin(const Node* node, const Node* whole) {
    while (node && node != whole) node = node->parent();
    return node != nullptr;
}

// The node that a finger would touch instead of the control, if any.
Node* coverOf(const Node& control) {
    Node* touched = stage::director().hit(middleOf(control));
    // Touching a part of the control, or something that contains it, still counts as touching the
    // control.
    if (!touched || isWithin(touched, &control) || isWithin(&control, touched)) return nullptr;
    // A map finds out for itself which of its elements was touched.
    const Node* map = g_sceneManager->root(SceneManager::map);
    return isWithin(touched, map) && isWithin(&control, map) ? nullptr : touched;
}

// The window or dialog that a node is part of.
Node* windowOf(Node* node) {
    // Climbs until the parent is one of the three roots. Nodes elsewhere, such as those of the
    // map, and a null node give null.
    for (; node; node = node->parent())
        for (const auto root : {SceneManager::ui, SceneManager::msgBox, SceneManager::topMsgBox})
            if (node->parent() && node->parent() == g_sceneManager->root(root)) return node;
    return nullptr;
}

}  // namespace

Walk::Walk(std::filesystem::path folder) : folder_(std::move(folder)), game_(std::make_unique<Launch>()) {
    std::filesystem::create_directories(folder_);
    // The window must be open before a Walk is made.
    stage::Window::current()->shown.on([this] { noteShown(); });
}

Walk::~Walk() = default;

// At 60 frames a second, as on a screen.
void Walk::frame() {
    constexpr double step = 1.0 / 60, longest = 0.25;
    const double now = host::clock::steady();
    // A frame plays between 1/60 and 0.25 seconds. After a hitch of 2 seconds the game moves on by
    // 0.25 only, so played time may fall behind real time.
    const double seconds = std::clamp(now - begun_, step, longest);
    game_->frame(seconds);
    stage::Window::current()->drawSmoothly();
    played_ += seconds;
    begun_ = now;
    // Sleeps for what is left of the 1/60: after 5 ms of work, about 12 ms.
    host::clock::sleep(std::max(0.0, now + step - host::clock::steady()));
}

void Walk::noteShown() {
    // The exchange stores the new time and yields the former one. It happens in every scene, so
    // the first gap measured in the game doesn't include all the loading before it.
    const double now = host::clock::steady(), wait = now - std::exchange(shownAt_, now);
    const bool inGame = g_sceneManager && g_sceneManager->getCurrentSceneMode() == sceneMode::game;
    if (inGame) longestWait_ = std::max(longestWait_, wait);
}

Walk& Walk::wait(double seconds) {
    // One second is about 60 frames at full speed, but only 4 when each takes 0.25 seconds or
    // longer.
    for (const double end = played_ + seconds; played_ < end;) frame();
    return *this;
}

void Walk::until(const std::string& awaited, const std::function<bool()>& reached, double patience) {
    // The condition comes before the clock, so one that already holds costs no frame, and one that
    // comes true in the last frame still counts.
    for (const double end = host::clock::steady() + patience; !reached(); frame())
        if (host::clock::steady() > end) throw std::runtime_error("never came: " + awaited);
}

Walk& Walk::await(std::string_view name) {
    until(std::string(name), [&] { return shows(name); });
    return *this;
}

Walk& Walk::settle() {
    until("the server's answers", [this, begun = played_] { return isQuiet(played_ - begun); });
    return wait(0.3);
}

Walk& Walk::tap(std::string_view name) {
    tapWhenReady(std::string(name), [&] { return find(name); });
    return *this;
}

Walk& Walk::tap(std::string_view name, std::string_view within) {
    // Null while the surroundings aren't shown, which tapWhenReady() takes as not ready yet.
    tapWhenReady(std::string(name), [&] { return shows(within) ? find(within)->find(name) : nullptr; });
    return *this;
}

void Walk::tapWhenReady(const std::string& name, const std::function<Node*()>& control) {
    // Seconds. `stillFor` is longer than a dialog takes to open, `coveredFor` longer than a cover stays that leaves by
    // itself, such as the spinner.
    constexpr double stillFor = 0.4, coveredFor = 1.5;
    stage::Vec2 place;
    // `stirred` is the last moment that spoke against a tap, `uncovered` the last without a cover.
    double stirred = played_, uncovered = played_;
    until("a chance to tap " + name, [&] {
        Node* node = control();
        Node* cover = node ? coverOf(*node) : nullptr;
        const auto* button = dynamic_cast<stage::Button*>(node);
        if (!node || cover || (button && !button->enabled()) || (middleOf(*node) - place).length() > 1)
            stirred = played_;
        if (node) place = middleOf(*node);
        if (!cover) uncovered = played_;

        if (shownStep() != 0 || MasterLevelUpView::getViewIsOpen()) {
            followTheHand(*this);
            stirred = uncovered = played_;
        } else if (played_ - uncovered > coveredFor && windowOf(cover) != windowOf(node)) {
            // There is a cover here, since without one `uncovered` would have been set to now. One
            // in the control's own window is left alone, because closing it would take the control
            // away too.
            sendAway(*cover);
            stirred = uncovered = played_;
        }
        // A control at rest since 10.0 is tapped from 10.4 on if no request is open, and otherwise
        // once 14.0 has passed.
        return played_ - stirred >= stillFor && isQuiet(played_ - stirred);
    });
    tapAt(place);
}

void Walk::sendAway(Node& cover) {
    const Node* window = windowOf(&cover);
    if (!window) return;
    // The order matters: a window is refused or closed if it can be, and btn_ok is tried only
    // after that.
    for (const char* name : {"btn_cancel", "btn_close", "close_btn", "btn_ok", "Button_jr"}) {
        const Node* button = find(name);
        if (!isWithin(button, window)) continue;
        std::printf("(sent a window away) ");
        tapAt(middleOf(*button));
        return;
    }
}

void Walk::drag(stage::Vec2 from, stage::Vec2 to) {
    constexpr int steps = 15;
    stage::director().touchBegin(0, from);
    for (int i = 1; i <= steps; ++i) {
        frame();
        // A frame passes before each move, so the game sees a movement and not a jump. From {1000,
        // 300} to {200, 500}, the third of the 15 moves is at {840, 340}.
        stage::director().touchMove(0, from + (to - from) * (static_cast<double>(i) / steps));
    }
    stage::director().touchEnd(0, to);
}

void Walk::closeAndStart() {
    // The old game must be gone first; the assignment alone would build the new one beside it.
    game_.reset();
    game_ = std::make_unique<Launch>();
    until("a start without a question", [this] { return !updating(); });
}

void Walk::picture(const std::string& name) {
    // Pads to two digits so that the files sort in the order of the tour: a count of 8 gives "09",
    // and 9 gives "10".
    const std::string number = (pictures_ < 9 ? "0" : "") + std::to_string(pictures_ + 1);
    ++pictures_;
    std::string file = "tour-" + number + "-" + name + ".png";
    std::ranges::replace(file, ' ', '-');
    if (!stage::Window::current()->savePicture(folder_ / file)) throw std::runtime_error("no picture could be saved");
    shownAt_ = host::clock::steady();  // this time isn't counted as a wait for the player
}
