#pragma once
#include <cstdint>

// Greets the player when a map shows for the first time after loading, and reminds him of how long he has played.
class GameStateManager {
public:
    void setFirstInGameFlag(bool flag) { first_ = flag; }  // the loading screen sets it before it opens the game
    void tryNoticeFirstInGame();                           // every map calls it when it shows
    void onFirstInGameScene();
    // After two, four and eight hours since the first entry of this run; called again it goes on counting.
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
