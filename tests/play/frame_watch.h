#pragma once

// Times the client's frames while a Play runs: all that this thread does from the end of one frame to the end of the
// next, so also the tap between them. What isn't the client's work stands in an `Aside`.
class FrameWatch {
public:
    FrameWatch();
    ~FrameWatch();
    FrameWatch(const FrameWatch&) = delete;

    double dearest() const { return dearest_; }  // milliseconds of CPU time
    static void endFrame();

    // While one lives the watch, if there is one, stands still: for the stand-in's work and a test's look-ups.
    class Aside {
    public:
        Aside();
        ~Aside();
        Aside(const Aside&) = delete;
    };

private:
    double begun_;  // the frame, later by what was set aside
    double stopped_ = 0, dearest_ = 0;
    int asides_ = 0;
};
