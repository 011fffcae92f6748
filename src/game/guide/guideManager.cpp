#include "doors/guide.h"

#include "core/Consts.h"
#include "core/display.h"
#include "core/localization.h"
#include "doors/activity.h"
#include "doors/city.h"
#include "doors/frame.h"
#include "doors/generals.h"
#include "doors/lord.h"
#include "doors/world.h"
#include "game/guide/DialogueLayer.h"
#include "game/guide/guideHelper.h"
#include "game/guide/guideNodes.h"
#include "host/fresh.h"
#include "host/http.h"
#include "kit/airBox.h"
#include "kit/openWindows.h"
#include "stage/director.h"
#include "state/ActivityData.h"
#include "state/AllianceMode.h"
#include "state/BagMode.h"
#include "state/GeneralMode.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerInfoData.h"
#include "state/PlayerMode.h"
#include "state/Science.h"
#include "state/guideData.h"

namespace {

using Action = std::function<void()>;
using Type = data::guideType;
using guideNodes::Sight;
enum When { onTap = 1, afterwards, onShow };  // special_callback_type

struct State {
    const GuideStep* m_lastShowStep = nullptr;
    bool savedWhenShown = false;  // whether the guide of that step was saved before the step showed
    bool running = false;
    host::Life search;                     // the search for a tile, while it lasts
    std::optional<Tile> tile;              // the tile that the last search found
    const GuideInfo* postponed = nullptr;  // a guide that begins as soon as the player isn't busy
    host::Life watch;
    double stuckFor = 0;  // seconds
};
constinit host::Fresh<State> m;

// While one of these lives, replies and windows that call `execute` can't start another step.
struct Running {
    const bool before = std::exchange(m->running, true);
    ~Running() { m->running = before; }
};

bool isRunning() { return m->running || !m->search.expired(); }
bool isHeldUp() { return g_guideManager->isHaveDialogueOnShow || g_guideManager->isHaveAnimatureOnShow || isRunning(); }

// ---- which step is due

bool isEnableExecute() {
    if (!g_guideData->guideEnabled || !g_sceneManager->inGame()) return false;
    const auto& info = g_playerInfoData->held();
    return info && info->skip_newbie <= 0 && !MasterLevelUpView::getViewIsOpen() &&
           !pubGeneralAnimation::isPubAnimOnShow();
}

bool checkConditions(const GuideInfo& guide) {
    const auto lord = g_PlayerMode->held();
    if (!lord) return false;
    const auto alliance = g_AllianceMode->held();
    const bool allied = alliance && g_AllianceMode->getSelfHaveAlliance();
    const data::GuidePlayer player{
        .level = lord->level,
        .generals = static_cast<int>(g_GeneralMode->getOwnedGenerals().size()),
        .inAlliance = allied,
        .foundedIt = allied && alliance->founder == lord->id,
        .hasBuilding = [](int id) { return g_PlayerBuildMode->FindBuildCount_lv_more_ConfigID(id) > 0; },
        .hasScience = [](int id) { return Science::instance().isLearned(id); },
        .hasActivity = ActivityMainLayer::checkIsVaildActivity,
        .hasItem = [](int id) { return g_BagMode->findItemNumberById(id) > 0; },
        .hasGeneral = [](int id) { return g_GeneralMode->getOwnedGeneralByOriginalId(id) != nullptr; }};
    const auto forNewcomers = [](const GuideStep& step) {
        return data::animationOf(step.getConfig()) == data::GuideAnimation::newcomersActivities;
    };
    return data::guideMayRun(guide.getConfig(), player) &&
           (std::ranges::none_of(guide.getGuideSteps(), forNewcomers) || g_activityData->ShowNewbieIcon());
}

bool isBegun(const GuideInfo& guide) { return guide.getCurrentStepIdx() > 1 && !guide.getIsFinished(); }

// A window is open, or the player's gains are shown where the adviser speaks.
bool isPlayerBusy() {
    return windowIsOpen() || g_sceneManager->root(SceneManager::sceneEffect)->find("task_Resources");
}

// The first control that a guide points at; 0 when it points at a place on a map first, or at nothing.
int firstControl(const GuideInfo& guide) {
    for (const GuideStep& step : guide.getGuideSteps()) {
        const int type = step.getConfig().guide_type;
        if (type == Type::UI_NORMAL) return step.getConfig().click_node_id;
        if (type == Type::HOME_MAP || type == Type::WORLD_MAP) return 0;
    }
    return 0;
}

enum class Moment { now, whenFree, inItsWindow };

// A guide to a control of a window begins inside that window, so it waits for the player to open it. Any other guide
// begins when no window is open.
Moment momentFor(const GuideInfo& guide) {
    if (const int id = firstControl(guide)) {
        const Node* control = g_guideManager->component(id);
        if (!control) return Moment::inItsWindow;
        if (guideNodes::isInWindow(*control)) return guideNodes::isInReach(*control) ? Moment::now : Moment::whenFree;
    }
    return isPlayerBusy() ? Moment::whenFree : Moment::now;
}

GuideInfo* dueGuide() {
    m->postponed = nullptr;
    if (GuideInfo* ordered = g_guideData->getCurrentGuideInfo()) return checkConditions(*ordered) ? ordered : nullptr;
    GuideInfo *first = nullptr, *later = nullptr;
    for (GuideInfo& guide : g_guideData->getOutOfOrderGuides()) {
        if (guide.passedOver || (guide.getIsFinished() && g_guideData->isSaved(guide)) || !checkConditions(guide))
            continue;
        if (isBegun(guide)) return &guide;  // no other guide interrupts it
        const Moment moment = momentFor(guide);
        if (!first && moment == Moment::now) first = &guide;
        if (!later && moment == Moment::whenFree) later = &guide;
    }
    if (!first) m->postponed = later;
    return first;
}

bool checkSkip(const GuideStep& step) {
    const bool home = changeMapScene::getCurrentMapStatus() == m_MapEnum::home;
    return data::passedOver(step.getConfig(), g_guideManager->currentFeature(),
                            home ? data::gameFeatures::HOME_MAP : data::gameFeatures::WORLD_MAP);
}

// ---- special callbacks of steps

void search(const char* method, Json fields) {
    if (isRunning()) return;
    m->tile.reset();
    m->search = guideHelper::findTile(method, std::move(fields), [](std::optional<Tile> found) {
                    m->tile = found;
                    m->search.reset();
                    g_guideManager->execute();
                }).life();
}

void runSpecialCallback(int number) {
    enum { gotoWorldMapResource = 1, gohome, findMonster, checkArmy_1, checkArmy_2, checkArmy_3 };
    constexpr int goldMine = 9;
    switch (number) {
        case gotoWorldMapResource:
            return search("Map/getResourcePosition", {{"type", goldMine}});
        case gohome:
            return guideHelper::gohome();
        case findMonster:
            return search("map/getNpcPosition", Json::object());
        case checkArmy_1:
        case checkArmy_2:
        case checkArmy_3:
            g_vhHttp->ask("player/tutorialCheck", {{"type", number - checkArmy_1 + 1}});
    }
}

Action specialCallback(const data::GuideSteps& step, When when) {
    if (step.special_callback <= 0 || step.special_callback_type != when) return {};
    return [number = step.special_callback] { runSpecialCallback(number); };
}

// ---- showing a step; each function returns whether it showed one

guideNodes::Look lookOf(const data::GuideSteps& step) {
    return {.maskType = step.mask_type,
            .hideVeil = step.black_bg == 0,
            .flashes = step.lightning_tip > 0,
            .handAngle = static_cast<double>(step.finger_angle),
            .click = specialCallback(step, onTap),
            .mad = [] { toast("guideErrorTip"); }};
}

bool pointAt(int component, guideNodes::Look look) {
    Node* target = g_guideManager->component(component);
    if (target) guideNodes::guideNodes_create_with_needClickNode(*target, std::move(look));
    return target != nullptr;
}

bool pointAtPlace(const data::GuideSteps& step) {
    int place = step.homemap_position;
    if (place <= 0) {
        const auto building = g_PlayerBuildMode->FindBuild_high_OriginID(step.build_origin_id);
        if (!building) return false;
        place = building->position;
    }
    homeMapLayer::closeSmallBuildMenu();
    changeMapScene::gotoHome_Place(place);
    guideNodes::Look look = lookOf(step);
    look.twin = [place] { return homeMapLayer::getBubbleWithPlace(place); };
    return pointAt(place, std::move(look));
}

bool pointAtTile(const data::GuideSteps& step) {
    if (m->tile) guideNodes::guideNodes_create_with_bigTileIndex(*m->tile, lookOf(step));
    return m->tile.has_value();
}

// Adds a layer that takes every touch. The flag is true until the layer is removed.
Node& holdUp(bool& flag) {
    Node& layer = guideHelper::createTouchLayer();
    flag = true;
    layer.exited.on([&flag] { flag = false; });
    return layer;
}

bool speak(const data::GuideSteps& step) {
    const auto open = [&step] {
        const auto param = [&](std::size_t i) { return i < step.params.size() ? step.params[i] : 0; };
        const auto dialogue = std::make_shared<DialogueLayer>(g_tr(step.desc), specialCallback(step, onTap),
                                                              DialogueLayer::Options{.picId = step.img,
                                                                                     .generalNameId = step.desc_name,
                                                                                     .generalPicId = param(0),
                                                                                     .generalPosType = param(1),
                                                                                     .isFromGuide = true});
        dialogue->setName("guide_tap");
        g_sceneManager->addNodeForGuideDisplay(dialogue);
    };
    const GuideInfo* ordered = g_guideData->getCurrentGuideInfo();
    const bool again = ordered && ordered->setbacks > 0;  // the player has already seen what the delay leaves time for
    if (step.time_late <= 0 || again) return open(), true;
    Node& layer = holdUp(g_guideManager->isHaveDialogueOnShow);
    layer.later(step.time_late, [&layer, open] {
        layer.remove();
        open();
    });
    return true;
}

bool animate(const data::GuideSteps& step) {
    constexpr double longest = 20;  // seconds; an animation that was removed from the screen never reports its end
    Node& layer = holdUp(g_guideManager->isHaveAnimatureOnShow);
    const Action end = layer.bound([&layer] {
        layer.remove();
        g_guideManager->execute();
    });
    layer.later(longest, end);
    // An animation may end at once, but `execute` has to record the step as shown first.
    if (guideHelper::playAnimation(step, layer, layer.bound([&layer, end] { layer.later(0, end); }))) return true;
    layer.remove();
    return false;
}

bool showPicture(const data::GuideSteps& step) {
    guideHelper::showPicture(step.desc, [action = specialCallback(step, onTap)] {
        if (action) action();
        g_guideManager->execute();
    });
    return true;
}

bool show(const data::GuideSteps& step) {
    switch (step.guide_type) {
        case Type::HOME_MAP:
            return pointAtPlace(step);
        case Type::UI_NORMAL:
            return pointAt(step.click_node_id, lookOf(step));
        case Type::WORLD_MAP:
            return pointAtTile(step);
        case Type::DIALOGUE:
            return speak(step);
        case Type::ANIMA:
            return animate(step);
        case Type::PICTURE:
            return showPicture(step);
    }
    return false;
}

// ---- when a guide is stuck
// A request that fails, or a window that the player closes, may leave the tutorial waiting for a call of `execute` that
// never comes. So it checks several times a second whether its step can still be done.

void takeBack(GuideInfo& guide, int step) {
    m->m_lastShowStep = nullptr;
    guideNodes::guideNodes_clear();
    guide.setCurrentStepIdx(step);
    guide.setIsFinished(false);
}

// An ordered guide begins again, unless the server has it as done or it has got stuck too often. Any other is given up.
void recover(GuideInfo& guide) {
    constexpr int mostSetbacks = 3;
    const Running running;
    takeBack(guide, 1);
    guide.passedOver = guide.getIsOutOfOrderType() || g_guideData->isSaved(guide) || ++guide.setbacks >= mostSetbacks;
    guide.setIsFinished(guide.passedOver);
    if (guide.getIsOutOfOrderType()) return;
    g_sceneManager->clearInterfaceForGuide();
    homeMapLayer::closeSmallBuildMenu();
    currentMap().closeSmallMenu();
    if (guide.passedOver) g_guideData->save(guide);
}

// Whether the tutorial waits for the server, for a change of the map, or for the player's answer to a system dialog.
bool isWaiting() {
    for (const Node* node = stage::director().hit(g_display->center); node; node = node->parent())
        if (node == g_sceneManager->root(SceneManager::topMsgBox)) return true;
    return isHeldUp() || changeMapScene::isChanging() || host::http::pending() > 0;
}

GuideInfo* stuckGuide() {
    if (const GuideStep* step = m->m_lastShowStep) {
        // The guide was saved while its step showed: the player's request succeeded, but its answer was lost.
        const bool overtaken = !m->savedWhenShown && g_guideData->isSaved(step->getGuideInfo());
        const Sight sight = guideNodes::sight();
        return sight == Sight::lost || (sight == Sight::shown && overtaken) ? &step->getGuideInfo() : nullptr;
    }
    if (GuideInfo* ordered = g_guideData->getCurrentGuideInfo()) return checkConditions(*ordered) ? ordered : nullptr;
    auto& others = g_guideData->getOutOfOrderGuides();
    const auto begun = std::ranges::find_if(others, isBegun);
    return begun != others.end() ? &*begun : nullptr;
}

constexpr double beat = 0.25;

void watch() {
    constexpr double patience = 2;
    if (!isEnableExecute()) {
        // Whatever interrupts the tutorial calls `execute` when it ends, which then shows the same step again.
        if (const GuideStep* step = m->m_lastShowStep; step && guideNodes::sight() != Sight::none)
            takeBack(step->getGuideInfo(), step->index());
        return;
    }
    if (m->postponed && momentFor(*m->postponed) == Moment::now) {
        g_guideManager->execute();
        return;
    }
    GuideInfo* guide = stuckGuide();
    if (!guide) m->stuckFor = 0;
    if (!guide || isWaiting() || (m->stuckFor += beat) < patience) return;
    m->stuckFor = 0;
    if (!m->m_lastShowStep && g_guideManager->execute()) return;
    recover(*guide);
    g_guideManager->execute();
}

void keepWatch() {
    if (!m->watch.expired()) return;
    Node* watcher = g_sceneManager->root(SceneManager::guideDisplay)->make<Node>();
    watcher->every(beat, watch);
    m->watch = watcher->life();
}

}  // namespace

void GuideManager::resume() {
    *m = {};
    g_guideData->setCurrentGuideInfoById(g_guideData->getCurrentServerStepId());
    g_guideData->setServerOutOfOrderGuideInfo(g_guideData->getSavedOutOfOrderStepIds());
}

const GuideStep* GuideManager::getLastShowStep() const { return m->m_lastShowStep; }

Json GuideManager::getToSaveStepId() const {
    return m->m_lastShowStep ? g_guideData->progressOf(m->m_lastShowStep->getGuideInfo()) : Json();
}

bool GuideManager::execute() {
    if (isHeldUp()) return false;
    const Running running;
    clearGuideLayer();
    if (!isEnableExecute()) return false;

    GuideInfo* guide = dueGuide();
    if (guide || m->postponed) keepWatch();
    for (; guide && checkSkip(guide->getCurrentStep()); guide = dueGuide()) {
        guide->goNextStep();
        guide->passedOver = guide->getIsFinished();
    }
    if (!guide) return false;
    const GuideStep& step = guide->getCurrentStep();
    if (!show(step.getConfig())) return false;

    m->m_lastShowStep = &step;
    m->stuckFor = 0;
    g_guideData->saveIdOnStepShow(step);
    m->savedWhenShown = g_guideData->isSaved(*guide);
    if (const Action action = specialCallback(step.getConfig(), onShow)) action();
    guide->goNextStep();
    mainSurfaceChat::taskUpdate();
    g_gameCommon->dispatchEvent(Consts::CustomEvent::GiudeTrigged);
    return true;
}

void GuideManager::clearGuideLayer() {
    const GuideStep* step = m->m_lastShowStep;
    if (!step) return;
    if (const Action action = specialCallback(step->getConfig(), afterwards)) action();
    g_guideData->saveIdOnStepClose(*step);
    // While the server can't be reached the guide isn't saved, and would begin again at once without end.
    if (step->getIsLastOneStep()) step->getGuideInfo().passedOver = true;
    m->m_lastShowStep = nullptr;
    guideNodes::guideNodes_clear();
}

void GuideManager::registComponent(int id, Node& control) { components_[id] = control.weak_from_this(); }

Node* GuideManager::component(int id) const {
    const auto found = components_.find(id);
    const NodePtr control = found != components_.end() ? found->second.lock() : nullptr;
    return control && !control->life().expired() ? control.get() : nullptr;
}
