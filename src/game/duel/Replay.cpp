// Replays a stored duel from its log alone.
#include "core/localization.h"
#include "game/duel/playback.h"
#include "game/duel/tournament.h"
#include "kit/gameTools.h"

namespace duel {
namespace {

constexpr int fastest = 3;
constexpr double breath = 0.5;

// Steps through the log with season_ and round_, both counted from 1. After each action goOn picks
// the next step, and ending_ breaks the chain wherever it stands.
class Replay : public DuelStage {
public:
    Replay(StepLog log, const std::array<std::string, 2>& names) : DuelStage(names), log_(std::move(log)) {
        setName("tournament_backplay");
        Node* skip = surface_->add(gameTools::LoadVelaUI("Arena_Skill_Skip", gameTools::Place::rightBottom));
        speedButton_ = surface_->add(gameTools::LoadVelaUI("Arena_Skill_double", gameTools::Place::rightBottom));
        actOn(skip->get("Button_1"), [this] { onPlayEnd(); });
        stage::tapByBackKey(skip->get("Button_1"));
        // Goes round 1, 2, 3 and back to 1, as 3 % 3 + 1 is 1. The clock's scale is then 1.4, 2.8
        // or 4.2.
        actOn(speedButton_->get("Button_1"), [this] { setSpeed(speed_ % fastest + 1); });
        setSpeed(1);
        addSeason();
        later(1.5, [this] { announce(); });
    }

private:
    void setSpeed(int speed) {
        speed_ = speed;
        clock().setTimeScale(BESE_SCALE_TIME * speed);
        speedButton_->get<Label>("Text_1").setText(g_tr("tournament_speed", {{"speed", speed}}));
    }

    void soon(Then step) {
        // The wait is in clock time, about 0.36 seconds at speed 1 and 0.12 at speed 3. ending_ is
        // tested after it, so a skip pressed meanwhile still stops the step.
        clock().later(breath, [this, step = std::move(step)] {
            if (!ending_) step();
        });
    }

    void addSeason() {
        showSeason(log_, ++season_);
        // addRound raises this to 1 before it reads the log.
        round_ = 0;
        addRound();
    }

    void addRound() {
        ++round_;
        showRound(log_.round(season_, round_), round_);
    }

    void announce() {
        if (!ending_) announceSeason(season_, [this] { playSoon(); });
    }

    void playSoon() {
        soon([this] {
            playAction(
                *this, log_.round(season_, round_), log_.season(season_).first, [this] { goOn(); },
                [this] { return ending_; });
        });
    }

    void goOn() {
        if (log_.testNextRound(season_, round_))
            soon([this] {
                addRound();
                playSoon();
            });
        else if (log_.testNextSeason(season_))
            soon([this] {
                // season_ itself is raised by addSeason, once the doors are closed.
                playTransition(
                    log_, season_ + 1, [this] { addSeason(); }, [this] { announce(); });
            });
        else
            onPlayEnd();
    }

    // Lets the running effects end and starts no new ones.
    void onPlayEnd() {
        // Only the first call counts, whether from the button or the end of the log. The 3 seconds
        // run on the stage's own time, so the chosen speed doesn't shorten them.
        if (!std::exchange(ending_, true)) later(3, [this] { close(); });
    }

    const StepLog log_;
    Node* speedButton_;
    int season_ = 0, round_ = 0, speed_ = 1;
    bool ending_ = false;
};

}  // namespace
}  // namespace duel

void tournament_backplay::show(duel::StepLog log, const std::array<std::string, 2>& names) {
    openWindow<duel::Replay>(std::move(log), names);
}
