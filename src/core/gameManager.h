#pragma once
#include <cstdint>
#include <functional>

// Frames, background, foreground, restart and end of the client.
class GameManager {
public:
    GameManager();

    void onMainLoop(double delta);
    void onDidEnterBackground();
    void onWillEnterForeground();

    // These two only make a request: the client ends between two frames, when none of its code is running.
    void reStartGame();  // begins anew with the update
    void exitGame() { wish_ = Wish::exit; }

    enum class Wish { none, restart, exit };
    Wish wish() const { return wish_; }

    double frameInterval = 1.0 / 60;

    std::function<void(std::int64_t secondsAway)> onForegroundInGame = [](auto) {};  // filled by wiring

private:
    Wish wish_ = Wish::none;
    std::int64_t backgroundStart_;
};

inline GameManager* g_gameManager = nullptr;
