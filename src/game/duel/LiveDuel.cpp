/*
 * Leads a live duel from round to round and from bout to bout. openRound sets up the stage from
 * the duel's log, then either chooses automatically or hands control to the player. Both ways meet
 * in playRound, which resolves the round, plays it and goes on to the next round or bout. The log
 * is the shared source for all steps, and state_ decides whether the player's input counts.
 */
#include "game/duel/LiveDuel.h"

#include "core/localization.h"
#include "core/saveCache.h"
#include "data/tables.h"
#include "doors/guide.h"
#include "game/duel/playback.h"
#include "game/duel/tournament.h"
#include "host/random.h"
#include "kit/gameTools.h"
#include "stage/armature.h"

namespace duel {

// The base is built before duel_, so the names are read before `input` is moved away. From then on
// the input must be read through duel_, as own_ does.
LiveDuel::LiveDuel(PkInfo input, data::Draw draw, std::function<void(const StepLog&)> ended)
    : DuelStage({input.teams[A].player_name, input.teams[B].player_name}),
      duel_(std::move(input), std::move(draw)),
      ended_(std::move(ended)),
      own_(duel_.input().selfGroup),
      ownRanges_(*ranges_),
      enemyRanges_(*ranges_),
      controls_(surface_->make<Controls>(
          Controls::Presses{[this] { onCancelButton(); }, [this] { onSkillButton(); }, [this] { onCompletButton(); }})),
      tip_(field_->add(gameTools::LoadVelaAni("Effect_LeiTaiSaiZhiYin"))) {
    setName("tournament");
    field_->onTouch({.begin = [this](const stage::Touch& touch) { return onTouchBegan(touch); },
                     .move = [this](const stage::Touch& touch) { onTouchMoved(touch); },
                     .end = [this](const stage::Touch&) { onTouchEnded(); },
                     .cancel = [this](const stage::Touch&) { onTouchEnded(); }});
    eachFrame([this](double seconds) { update(seconds); });
    openRound();
    later(1.5, [this] { playReadying(); });
}

void LiveDuel::openRound() {
    // Must come first: getSeason, getRound and now() below refer to the round it opens.
    duel_.openRound();
    const int season = duel_.getSeason();
    const bool opening = duel_.getRound() == 1;
    if (opening) {
        showSeason(duel_.log(), season);
        // The ghost is made once per bout, since the next bout may have another general, and only
        // moved in later rounds.
        ghost_ = roles_->make<Figure>(hero().model_res_id, own_);
        ghost_->setName("ghost");
        ghost_->setVisible(false);
    }
    showRound(now(), duel_.getRound());
    const Turn &own = now().of(own_), &enemy = now().of(other(own_));
    ghost_->stand(own.origin);
    ghost_->kel_UpdateZOrder();
    ownRanges_.fit(own.origin_heroPart, own.origin.position);
    enemyRanges_.fit(enemy.origin_heroPart, enemy.origin.position);
    enemyRanges_.follow(enemy.origin.position, enemy.origin.angle);
    controls_->kel_onRoundStateChange(hero());

    if (controls_->kel_Automatic()) {
        duel_.chooseAutomatically();
        playRound(!opening ? 0 : season == 1 ? 5.0 : 3.5);  // seconds for the bout's banners
    } else {
        // The first round stays in readying until the banners and guide pages are through. A held
        // general can't move, so its round starts with the attack.
        setOperateState(opening ? OperateState::readying : held() ? OperateState::attack : OperateState::move);
    }
}

void LiveDuel::playReadying() {
    const int season = duel_.getSeason();
    announceSeason(season, [this, season] {
        const bool leads = duel_.log().season(season).first == own_;
        playAutoSceneEffect("Effect_LeiTaiGuoChangText_HuiHe", leads ? "WoFanHuiHe" : "DuiFanHuiHe", [this] {
            playAutoSceneEffect("Effect_LeiTaiGuoChangText_ZhanDouKaiShi", "ZhanDouKaiShi",
                                [this] { playGuildDialogStep(0); });
        });
    });
}

void LiveDuel::playGuildDialogStep(std::size_t page) {
    const data::Duel_guide* guide = g_data->duel_guide.find(duel_.getSeason());
    // Each page opens the next when it ends; with three steps, page 3 falls through to the start
    // of the round. handOff raises the count only after the last bout, so the guide appears in
    // every bout of the first duel that has one.
    if (guide && page < guide->steps.size() && g_saveCache->number("tournament_count_save") < 1) {
        g_sceneManager->addNodeForUI(
            dialogue::create(g_tr(guide->steps[page].text), bound([this, page] { playGuildDialogStep(page + 1); }),
                             {.picId = guide->steps[page].picture, .isFromGuide = duel_.getSeason() > 1}));
        return;
    }
    announceBuffs();
    // With automatic play the state is already waitPlay, and the banners must not give control
    // back.
    if (state_ == OperateState::readying) setOperateState(OperateState::move);
}

void LiveDuel::announceBuffs() {
    for (const Side side : {A, B}) figure(side).kel_PlayBuffWind();
}

void LiveDuel::playRound(double wait) {
    // Set before anything else, so that touches and buttons are refused during the wait as well as
    // the playback. Both sides' choices must be made by now.
    setOperateState(OperateState::waitPlay);
    duel_.resolve();
    const auto play = [this] {
        const Season& season = duel_.log().season(duel_.getSeason());
        playAction(*this, now(), season.first, [this, decided = season.outcome] {
            clock().later(1, [this, decided] { decided ? nextSeason() : nextRound(); });
        });
    };
    // Without a wait the playback starts within this call, not a frame later.
    wait > 0 ? void(clock().later(wait, play)) : play();
}

void LiveDuel::nextRound() {
    openRound();
    announceBuffs();
}

void LiveDuel::nextSeason() {
    const Win win = duel_.log().season(duel_.getSeason()).win;
    const char* clip = win == Win::draw ? "PingJu" : win == winOf(own_) ? "ZhanDouShengLi" : "ZhanDouShiBai";
    playAutoSceneEffect("Effect_LeiTaiGuoChangText_ShengLiShiBai", clip, [this] {
        // The log goes to the caller only when the whole duel is over. Otherwise openRound runs
        // while the doors are closed, which hides the change of figures.
        if (duel_.over()) return handOff();
        playTransition(
            duel_.log(), duel_.getSeason() + 1, [this] { openRound(); }, [this] { playReadying(); });
    });
}

void LiveDuel::handOff() {
    close();
    ended_(duel_.log());
    g_saveCache->set("tournament_count_save", g_saveCache->number("tournament_count_save") + 1);
}

}  // namespace duel

void tournament::show(duel::PkInfo pkInfo, std::function<void(const duel::StepLog&)> ended) {
    openWindow<duel::LiveDuel>(std::move(pkInfo), duel::seededDraw(static_cast<std::uint32_t>(host::chance()())),
                               std::move(ended));
}
