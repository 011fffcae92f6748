#pragma once

// Times the client's frames while a Play runs: the work of this thread from the end of one frame to the end of the
// next, with the taps between them. Work that isn't the client's is left out by an `Aside`.
class FrameWatch {
public:
    FrameWatch();
    ~FrameWatch();
    FrameWatch(const FrameWatch&) = delete;

    double slowest() const { return slowest_; }  // milliseconds of CPU time
    static void endFrame();

    // Stops the running watch, if there is one, during its lifetime. It surrounds the work of the stand-in and the
    // look-ups of tests.
    class Aside {
    public:
        Aside();
        ~Aside();
        Aside(const Aside&) = delete;
    };

private:
    double begun_;  // start of this frame, moved on by the time that was left out
    double stopped_ = 0, slowest_ = 0;
    int asides_ = 0;
};
