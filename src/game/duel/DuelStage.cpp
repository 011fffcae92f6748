/*
 * Sets up and animates the scene of a duel: floor, figures, top bar, banners and the doors between
 * bouts. It reads the positions, buffs and generals from the log it is given and leaves it to the
 * caller to say which bout or round comes next. Entering hides whatever else is drawn and changes
 * the music, and leaving undoes both. A bout has to be shown before its rounds, since showing it
 * creates the figures that the rounds move. Longer animations report their end through callbacks,
 * by which the caller chains the steps.
 */
#include "game/duel/DuelStage.h"

#include "core/display.h"
#include "core/musicManager.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "game/duel/debugAids.h"
#include "kit/gameTools.h"
#include "stage/armature.h"
#include "stage/director.h"

namespace duel {
namespace {

constexpr int duelMusic = 5100004, homeMusic = 5000002, worldMusic = 5000003;
constexpr int bannerSound = 5100007;

NodePtr portraitOf(const Hero& hero) {
    const auto portrait =
        std::make_shared<Image>(resManager::getResPath(g_data->general.find(hero.hero_configId)->general_big_icon));
    portrait->setAnchor(0.5, 0.5);
    return portrait;
}

// Loads the pictures and sounds of one general at a time, so that no frame takes long.
void preLoad(Node& scene, const StepLog& log) {
    std::vector<stage::Action> loads;
    // Puts a pause of 0.03 seconds before each load. With three bouts there are seven loads, one
    // for the banners and six for generals, so the pauses add up to 0.21 seconds.
    const auto next = [&](std::function<void()> load) {
        loads.push_back(stage::delay(0.03));
        loads.push_back(stage::call(std::move(load)));
    };
    next([] {
        for (const char* banner : {"Effect_LeiTaiGuoChangText_HuiHe", "Effect_LeiTaiGuoChangText_ZhanDouKaiShi",
                                   "Effect_LeiTaiGuoChangText_ShengLiShiBai"})
            gameTools::preLoadVelaAni(banner);
    });
    // Each load takes its own copy of the hero, because it runs in a later frame, when the log may
    // no longer exist.
    for (int bout = 1; bout <= bouts; ++bout)
        for (const Side side : {A, B})
            next([hero = log.corners[side].hero(bout), side] {
                Figure::preLoad(hero.model_res_id, side);
                preLoadHeroSkillRes(hero);
            });
    scene.run(stage::sequence(std::move(loads)));
}

}  // namespace

DuelStage::DuelStage(const std::array<std::string, 2>& playerNames) {
    // Swallows touches that reach the stage, so that they don't go on to what lies beneath it.
    onTouch({.begin = [](const stage::Touch&) { return stage::Answer::swallow; }});
    make<Panel>(size())->setBox("health");  // background beside the floor on very wide screens
    clock_ = make<Node>();
    // Field, top bar and banners hang below this node, so one time scale governs them together.
    clock_->setTimeScale(BESE_SCALE_TIME);

    field_ = clock_->make<Node>();
    field_->setName("duel_field");
    field_->setSize({stageWidth, stageHeight});
    field_->setAnchor(0.5, 0.5);
    field_->setPosition(g_display->center);
    field_->setScale(g_display->scale);
    // The floor's row may be missing. Then its pictures and outline are left out, but the nodes
    // for the figures and effects are still made.
    const data::Duel_map_para* floor = g_data->duel_map_para.find(StepLog::map);
    const auto addPicture = [&](int sprite) { field_->make<Image>(resManager::getResPath(sprite))->setAnchor(0, 0); };
    if (floor) addPicture(floor->map_res);
    // The order of creation is the order of drawing: ranges and figures lie above the floor, the
    // second picture covers the figures, and effects come on top.
    ranges_ = field_->make<Node>();
    roles_ = field_->make<Node>();
    if (floor) addPicture(floor->map_res_layer);
    effects_ = field_->make<Node>();
    if (floor) debugAids::outlineFloor(*field_, *floor);

    surface_ = clock_->make<Node>();
    topBar_ = surface_->make<TopBar>(playerNames);
    banners_ = clock_->make<Node>();
    banners_->setPosition(g_display->center);

    // The check skips figures that don't exist yet, since the first ones are made in showSeason().
    clock_->eachFrame([this](double) {
        for (Figure* figure : figures_)
            if (figure) figure->kel_UpdateZOrder();
    });
}

void DuelStage::onEnter() {
    g_sceneManager->hideMapRoot();
    // The siblings of the stage are copied into a separate list, to which the surface root can be
    // added without touching the parent.
    std::vector<NodePtr> below = parent()->children();
    below.push_back(g_sceneManager->root(SceneManager::surface)->shared_from_this());
    // Only nodes drawn at this moment are hidden and remembered. One that was already hidden isn't
    // recorded, so onExit() won't reveal it by mistake.
    for (const NodePtr& node : below)
        if (node.get() != this && node->drawn()) {
            node->setDrawn(false);
            covered_.push_back(node);
        }
    g_musicManager->playMusic(soundPath(duelMusic), true);
    stage::director().countNoTimeForNextStep();
}

void DuelStage::onExit() {
    // Empties the list while walking through it, so a later entry starts afresh. A node destroyed
    // in the meantime fails to lock and is skipped.
    for (const auto& hidden : std::exchange(covered_, {}))
        if (const NodePtr node = hidden.lock()) node->setDrawn(true);
    // Once the game itself has been left, neither the map nor its music is brought back.
    if (!g_sceneManager->inGame()) return;
    g_sceneManager->showMapRoot();
    g_musicManager->playMusic(
        soundPath(changeMapScene::getCurrentMapStatus() == m_MapEnum::home ? homeMusic : worldMusic), true);
}

void DuelStage::showSeason(const StepLog& log, int season) {
    // Loads all three bouts behind the versus screen, so that the doors between bouts open smoothly.
    if (season == 1) preLoad(*this, log);
    // The old figures go first. Both entries of figures_ are replaced in the loop below, so no
    // pointer to a removed figure remains after it.
    roles_->removeChildren();
    for (const Side side : {A, B}) {
        const Corner& corner = log.corners[side];
        figures_[side] = roles_->make<Figure>(corner.hero(season).model_res_id, side);
        figures_[side]->setName(side == A ? "figure_A" : "figure_B");
        figures_[side]->stand({corner.startPoint, corner.startAngle});
        debugAids::outlineBody(*figures_[side]);
        debugAids::checkReach(corner.hero(season).attackReach());
        // The skill's reach is looked at only for a hero who has a skill.
        if (corner.hero(season).skill_configId != 0) debugAids::checkReach(corner.hero(season).skillReach());
    }
    topBar_->kel_onSeasonStateChange(log, season);
}

// Puts both figures where the log has them at the start of the round and shows the buffs they hold
// then, whatever the previous animation left behind.
void DuelStage::showRound(const Round& round, int number) {
    for (const Side side : {A, B}) {
        figure(side).stand(round.of(side).origin);
        figure(side).kel_CheckBuffDisplay(round.of(side).origin_heroPart.buffs);
    }
    topBar_->kel_onRoundStateChange(round, number);
}

void DuelStage::playAutoSceneEffect(std::string_view animation, std::string_view clip, Then then) {
    g_musicManager->playEffect(soundPath(bannerSound));
    playOnce(*banners_, animation, clip, {}, std::move(then));
}

// The clip is picked by number: bout 2 plays HuiHe_2.
void DuelStage::announceSeason(int season, Then then) {
    playAutoSceneEffect("Effect_LeiTaiGuoChangText_HuiHe", "HuiHe_" + std::to_string(season), std::move(then));
}

// Runs in two halves, first the clip Guang, then Kai. The callback closed comes between them and
// opened after the second.
void DuelStage::playTransition(const StepLog& log, int season, Then closed, Then opened) {
    stage::Armature* doors = banners_->add(gameTools::LoadVelaAni("Effect_LeiTaiGuoChang_KaiChang"));
    doors->dress("Layer6", portraitOf(log.corners[A].hero(season)));
    doors->dress("Layer9", portraitOf(log.corners[B].hero(season)));
    // Captures by value, as the handler outlives this call and needs both callbacks later.
    doors->onMovement([=](stage::Movement movement, const std::string& clip) {
        // Other events of the animation are ignored, so each half is acted on when its clip has
        // completed.
        if (movement != stage::Movement::complete) return;
        if (clip == "Guang") {
            // Must come before the second clip starts, so that what the caller changes here is in
            // place when Kai begins.
            closed();
            stage::director().countNoTimeForNextStep();
            doors->play("Kai");
        } else {
            // The doors are taken away before the caller goes on, so they no longer lie over
            // whatever it shows next.
            doors->remove();
            opened();
        }
    });
    doors->play("Guang");
}

}  // namespace duel
