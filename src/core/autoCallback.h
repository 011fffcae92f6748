#pragma once
#include <functional>
#include <vector>

// Runs a function once after a delay, whatever scene shows by then. Engine time stands still while the frames do; real
// time doesn't. Windows use their own `later`, which ends with them.
class AutoCallback {
public:
    using Callback = std::function<void()>;

    AutoCallback();
    int addVelaList(Callback callback, double waitTime = 0);  // engine time; gives an id for removeVelaList
    void removeVelaList(int id);
    void addRealList(Callback callback, double waitTime = 0);  // real time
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
