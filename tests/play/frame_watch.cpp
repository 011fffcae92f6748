/*
 * A frame counts the thread's CPU time between two endFrame calls, less the time in Asides; a
 * global pointer leads both to the running watch.
 */
#include "tests/play/frame_watch.h"

#include <algorithm>
#include <ctime>
#include <utility>

namespace {

FrameWatch* running = nullptr;

double now() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return time.tv_sec * 1e3 + time.tv_nsec / 1e6;
}

}  // namespace

FrameWatch::FrameWatch() : begun_(now()) { running = this; }
FrameWatch::~FrameWatch() { running = nullptr; }

void FrameWatch::endFrame() {
    if (!running || running->asides_ > 0) return;
    const double end = now();
    running->slowest_ = std::max(running->slowest_, end - std::exchange(running->begun_, end));
}

FrameWatch::Aside::Aside() {
    if (running && running->asides_++ == 0) running->stopped_ = now();
}

FrameWatch::Aside::~Aside() {
    // Only the outermost Aside counts: from 110 to 130 it moves a start of 100 to 120.
    if (running && --running->asides_ == 0) running->begun_ += now() - running->stopped_;
}
