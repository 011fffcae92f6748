#pragma once
#include <cstdint>
#include <functional>

// The client's side of its life in the system: frames, background, foreground, restart and end.
class GameManager {
public:
    GameManager();

    void onMainLoop(double delta);
    void onDidEnterBackground();
    void onWillEnterForeground();

    // Both only ask: the client ends between two frames, when nothing of it runs any more.
    void reStartGame();  // everything begins anew with the update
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
