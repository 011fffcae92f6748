#include "programs/tour/walk.h"

#include <algorithm>
#include <stdexcept>

#include "host/clock.h"
#include "stage/director.h"
#include "stage/window.h"

Walk::Walk(std::filesystem::path folder) : folder_(std::move(folder)), game_(std::make_unique<Launch>()) {
    std::filesystem::create_directories(folder_);
}

Walk::~Walk() = default;

// As on a screen that shows 60 pictures a second.
void Walk::frame() {
    constexpr double step = 1.0 / 60, longest = 0.25;
    const double now = host::clock::steady();
    game_->frame(std::clamp(now - shown_, step, longest));
    shown_ = now;
    host::clock::sleep(std::max(0.0, now + step - host::clock::steady()));
}

Walk& Walk::wait(double seconds) {
    for (const double end = host::clock::steady() + seconds; host::clock::steady() < end;) frame();
    return *this;
}

void Walk::until(const std::string& awaited, const std::function<bool()>& reached, double patience) {
    for (const double end = host::clock::steady() + patience; !reached(); frame())
        if (host::clock::steady() > end) throw std::runtime_error("never came: " + awaited);
}

void Walk::drag(stage::Vec2 from, stage::Vec2 to) {
    constexpr int steps = 15;
    stage::director().touchBegin(0, from);
    for (int i = 1; i <= steps; ++i) {
        frame();
        stage::director().touchMove(0, from + (to - from) * (static_cast<double>(i) / steps));
    }
    stage::director().touchEnd(0, to);
}

void Walk::closeAndStart() {
    game_.reset();
    game_ = std::make_unique<Launch>();
    until("a start without a question", [this] { return !updating(); });
}

void Walk::picture(const std::string& name) {
    const std::string number = (pictures_ < 9 ? "0" : "") + std::to_string(pictures_ + 1);
    ++pictures_;
    std::string file = "tour-" + number + "-" + name + ".png";
    std::ranges::replace(file, ' ', '-');
    if (!stage::Window::current()->savePicture(folder_ / file)) throw std::runtime_error("no picture could be saved");
}
