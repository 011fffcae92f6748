/*
 * Plays the full-screen celebrations for a duel's final score and for a new rank. Each function
 * opens a Celebration and chains its clips: the end of one starts the next, and the last calls
 * allowClosing(). The callbacks hold the screen and its animations by reference, so they rely on
 * the layer staying open until the chain has ended.
 */
#include "game/arena/FightRankLevelUpEffect.h"

#include "core/resManager.h"
#include "data/duel.h"
#include "game/arena/arenaRecord.h"
#include "game/duel/effects.h"
#include "kit/BaseLayer.h"
#include "kit/gameTools.h"
#include "stage/armature.h"

namespace {

using stage::Armature;
// The number of won bouts is added to these: 2 on the left gives 1999912, 1 on the right gives
// 1999921. Only single digits fit, as a left 10 would land on the right side's 0.
constexpr int leftDigits = 1999910, rightDigits = 1999920, fanfare = 5100007;
constexpr double badgeSize = 220, numeralSize = 72, digitSize = 150;

NodePtr pictureOf(int sprite, double size) {
    const auto image = std::make_shared<Image>(resManager::getResPath(sprite));
    image->setSize({size, size});
    image->setAnchor(0.5, 0.5);
    return image;
}

// Plays the clip once and calls then when it completes; other movements are ignored.
void playThen(Armature& animation, const std::string& clip, std::function<void()> then) {
    animation.onMovement([then = std::move(then)](stage::Movement movement, const std::string&) {
        if (movement == stage::Movement::complete) then();
    });
    animation.play(clip, Armature::once);
}

class Celebration : public BaseLayer {
public:
    static Celebration& open() {
        const auto made = std::make_shared<Celebration>();
        g_sceneManager->addNodeForSceneEffect(made);
        // The scene manager has been given the node, so the reference outlives this function's own
        // pointer.
        return *made;
    }

    Celebration() {
        loadUI("Arena_celebration");
        closeOn("mask", [this] {
            // The visibility of the hint doubles as the flag: until allowClosing() shows it, taps
            // on the mask do nothing.
            if (ui("tap_to_close").visible()) close();
        });
        duel::playSound(fanfare);
    }

    void allowClosing() { ui("tap_to_close").setVisible(true); }
    Armature& addAnimation(std::string_view name) { return *ui("middle").add(gameTools::LoadVelaAni(name)); }

    void showBadge(const data::Duel_rank& rank) {
        ui("middle").add(pictureOf(rank.rank_pic, badgeSize));
        addAnimation("Effect_JunXianXunHuan").play(std::to_string(rank.rank));
        setText("rank_name", arena::nameOf(rank));
    }
};

}  // namespace

void FightRankLevelUpEffect::playFightResultScore(int left, int right) {
    Celebration& screen = Celebration::open();
    screen.ui("backdrop").setVisible(true);
    Armature& score = screen.addAnimation("Effect_LeiTaiZuiZhongDeFen");
    score.dress("LNumber", pictureOf(leftDigits + left, digitSize));
    score.dress("RNumber", pictureOf(rightDigits + right, digitSize));
    playThen(score, "Animation1", [&screen] { screen.allowClosing(); });
}

// Goes through three stages: an effect for the rank, the arrival with the badge on three bones,
// then the resting badge. The callbacks read the rank row after this function has returned, so it
// must be one that stays alive, such as a table row.
void FightRankLevelUpEffect::playBigRankLevelUp(const data::Duel_rank& to) {
    Celebration& screen = Celebration::open();
    const std::string rank = std::to_string(to.rank);
    duel::playOnce(screen.ui("middle"), "Effect_JunXianXiaoShi", "Rank_" + rank, {}, [&screen, &to, rank] {
        Armature& arrival = screen.addAnimation("Effect_JunXianChuXian");
        for (const char* bone : {"LOGO1", "LOGO2", "LOGO3"}) arrival.dress(bone, pictureOf(to.rank_pic, badgeSize));
        playThen(arrival, rank, [&screen, &to, &arrival] {
            // The arrival carries its own badges, so it is taken away before the resting one is
            // added.
            arrival.remove();
            screen.showBadge(to);
            screen.allowClosing();
        });
    });
}

void FightRankLevelUpEffect::playSmallRankLevelUp(const data::Duel_rank& from, const data::Duel_rank& to) {
    Celebration& screen = Celebration::open();
    // The badge is shown from the start, and only the numeral changes: the old one plays out, its
    // picture is swapped, and the new one plays in.
    screen.showBadge(to);
    Armature& numeral = screen.addAnimation("Effect_JunXianNumber");
    numeral.dress("Numbei", pictureOf(from.rank_number, numeralSize));
    playThen(numeral, "XiaoShi", [&screen, &to, &numeral] {
        numeral.dress("Numbei", pictureOf(to.rank_number, numeralSize));
        playThen(numeral, "ChuXian",
                 [&screen, &numeral] { playThen(numeral, "ChangTai", [&screen] { screen.allowClosing(); }); });
    });
}
