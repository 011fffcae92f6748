#include "programs/tour/walk.h"

#include <stdexcept>

#include "host/clock.h"
#include "stage/window.h"

Walk::Walk(std::filesystem::path folder) : folder_(std::move(folder)), client_(std::make_unique<Client>()) {
    std::filesystem::create_directories(folder_);
}

Walk::~Walk() = default;

void Walk::frame() {
    constexpr double step = 1.0 / 60;
    client_->frame(step);
    host::clock::sleep(step);
}

Walk& Walk::wait(double seconds) {
    for (const double end = host::clock::steady() + seconds; host::clock::steady() < end;) frame();
    return *this;
}

void Walk::until(const std::string& awaited, const std::function<bool()>& reached, double patience) {
    for (const double end = host::clock::steady() + patience; !reached(); frame())
        if (host::clock::steady() > end) throw std::runtime_error("never came: " + awaited);
}

void Walk::beginAnew() {
    until("the wish to begin anew", [this] { return client_->wantsRestart(); });
    client_.reset();
    client_ = std::make_unique<Client>();
}

void Walk::picture(const std::string& name) {
    stage::Window* window = stage::Window::current();
    window->draw();
    const std::string number = (pictures_ < 9 ? "0" : "") + std::to_string(pictures_ + 1);
    ++pictures_;
    if (!window->savePicture(folder_ / ("tour-" + number + "-" + name + ".png")))
        throw std::runtime_error("no picture could be saved");
}
