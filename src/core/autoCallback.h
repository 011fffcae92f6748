#pragma once
#include <functional>
#include <vector>

// Runs a function once after a delay, also when the scene has changed by then. Engine time stands still while no frames
// are drawn; real time doesn't. Windows use their own `later`, which ends with the window.
class AutoCallback {
public:
    using Callback = std::function<void()>;

    AutoCallback();
    int addVelaList(Callback callback, double waitTime = 0);  // in engine time; returns an id for removeVelaList
    void removeVelaList(int id);
    void addRealList(Callback callback, double waitTime = 0);  // in real time
    void updateForMainLoop(double delta);
    void clear();

private:
    struct Entry {
        int id;
        double left;
        Callback callback;
    };
    void countDown(std::vector<Entry>& queue, double delta);

    std::vector<Entry> engine_, real_;
    std::vector<Callback> due_;
    double lastReal_;
    int lastId_ = 0;
};

inline AutoCallback* g_autoCallback = nullptr;
