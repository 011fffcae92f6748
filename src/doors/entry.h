#pragma once
#include <cstdint>

// Shows notices and advertisements when a map is shown for the first time after loading. Later it reminds players of
// how long they have played.
class GameStateManager {
public:
    void setFirstInGameFlag(bool flag) { first_ = flag; }  // the loading screen sets it before the game opens
    void tryNoticeFirstInGame();                           // called by every map when it is shown
    void onFirstInGameScene();
    // Reminds after two, four and eight hours since the first entry of this run. A second call doesn't restart the
    // count.
    void initAntiAddictionNotice();

private:
    void remindLater();
    void remind();
    std::int64_t played() const;  // seconds

    bool first_ = false;
    std::int64_t entered_ = 0, hoursTold_ = 0;
    int reminder_ = 0;
};

inline GameStateManager* g_gameStateManager = nullptr;
