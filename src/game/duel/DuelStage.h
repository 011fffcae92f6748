#pragma once
#include "game/duel/Figure.h"
#include "game/duel/TopBar.h"

namespace duel {

constexpr double BESE_SCALE_TIME = 1.4;

// The common part of a live duel and a replay: floor, figures, top bar and banners. It reads only the log. All parts
// are below the node `clock()`, whose time runs faster than the game's. The stage's own timers run at normal speed.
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

    void showSeason(const StepLog& log, int season);  // makes new figures
    void showRound(const Round& round, int number);

    void playAutoSceneEffect(std::string_view animation, std::string_view clip, Then then);
    void announceSeason(int season, Then then);
    // Two doors that show the bout's generals close over the floor and open again.
    void playTransition(const StepLog& log, int season, Then closed, Then opened);

    Node *field_, *ranges_, *roles_, *surface_;

private:
    Node *clock_, *effects_, *banners_;
    TopBar* topBar_;
    std::array<Figure*, 2> figures_{};
    std::vector<std::weak_ptr<Node>> covered_;  // nodes below the stage, which aren't drawn meanwhile
};

}  // namespace duel
