#pragma once
#include "game/duel/Figure.h"
#include "game/duel/TopBar.h"

namespace duel {

constexpr double BESE_SCALE_TIME = 1.4;

// What a live duel and a replay share: floor, figures, top bar and banners. It reads nothing but the log. All of it
// hangs on `clock()`, whose time runs faster than the game's; this node's own timers keep the game's.
class DuelStage : public BaseLayer {
public:
    Figure& figure(Side side) const { return *figures_[side]; }
    TopBar& topBar() const { return *topBar_; }
    Node& effects() const { return *effects_; }
    Node& clock() const { return *clock_; }

protected:
    explicit DuelStage(const std::array<std::string, 2>& playerNames);
    void onEnter() override;
    void onExit() override;

    void showSeason(const StepLog& log, int season);  // with new figures
    void showRound(const Round& round, int number);

    void playAutoSceneEffect(std::string_view animation, std::string_view clip, Then then);
    void announceSeason(int season, Then then);
    // Two doors with the generals of that bout close over the floor, and open again.
    void playTransition(const StepLog& log, int season, Then closed, Then opened);

    Node *field_, *ranges_, *roles_, *surface_;

private:
    Node *clock_, *effects_, *banners_;
    TopBar* topBar_;
    std::array<Figure*, 2> figures_{};
    std::vector<std::weak_ptr<Node>> covered_;  // not drawn while the stage hides them
};

}  // namespace duel
