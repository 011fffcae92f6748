/*
 * Stages the tutorial steps that need no pointing hand: pictures, icon fly-ins, animations and the
 * search for a map tile. The work hangs on layers under the guide display root, most of them
 * claiming touches, so removing a layer ends its step. Results come back through a `Done` or tile
 * callback, sometimes before the starting function returns. Before a callback that removes its own
 * layer goes on, it copies what it still has to call.
 */
#include "game/guide/guideHelper.h"

#include "core/display.h"
#include "core/resManager.h"
#include "doors/city.h"
#include "doors/frame.h"
#include "doors/world.h"
#include "kit/gameTools.h"
#include "stage/canvas.h"

namespace guideHelper {
namespace {

class Shade : public Node {
    void draw(stage::Canvas& canvas) override {
        constexpr Color black{0, 0, 0};
        canvas.box({black, black}, {0, 0, width(), height()});
    }
};

Node* addShade(Node& to, int opacity) {
    auto* shade = to.make<Shade>();
    shade->setSize(g_display->size);
    shade->setOpacity(opacity);
    return shade;
}

Node* playInTheMiddle(Node& on, const char* animation) {
    const auto armature = gameTools::LoadVelaAni(animation);
    armature->setScale(g_display->scale);
    armature->setPosition(g_display->center);
    on.add(armature);
    armature->play("Animation1");
    return armature.get();
}

class TouchLayer : public Bound {
public:
    TouchLayer() {
        setSize(g_display->size);
        onTouch({.begin = [](const stage::Touch&) { return stage::Answer::claim; }});
    }
};

// The name is the same one that the dialogue of a guide gets. The `begin` handler has to claim the
// touch again here, because `tapped` waits for the end of that touch and not for its start.
void awaitTap(Node& layer, Done tapped) {
    layer.setName("guide_tap");
    layer.onTouch({.begin = [](const stage::Touch&) { return stage::Answer::claim; },
                   .end = [tapped = std::move(tapped)](const stage::Touch&) { tapped(); }});
}

// Asks the server for a tile, moves the world map there and polls until an element has loaded.
// Each stage hands over to the next by callback, and both outcomes leave through `end`.
class Search : public TouchLayer {
public:
    Search(std::string method, Json fields, std::function<void(std::optional<Tile>)> done)
        : method_(std::move(method)), fields_(std::move(fields)), done_(std::move(done)) {}

private:
    void onEnter() override {
        waitAnew();
        ask();
    }

    // The ten seconds count for one stage, not for the whole search: they start on entering and
    // once more when a tile arrives. A reply after 9 seconds thus leaves the map 10 more, 19 in
    // total.
    void waitAnew() {
        constexpr double patience = 10;
        stop(deadline_);
        deadline_ = later(patience, [this] { end({}); });
    }

    void ask() {
        post(method_, fields_, [this](const Reply& reply) {
            // A failed request is repeated after a second without renewing the deadline, so a
            // server that can't be reached still ends the search after ten seconds.
            if (!reply) return void(later(1, [this] { ask(); }));
            const Tile tile{static_cast<int>(reply.data["x"].integer()), static_cast<int>(reply.data["y"].integer())};
            waitAnew();
            if (worldMap().shown()) worldMap().requestMapAllData_Manual();
            changeMapScene::gotoWorld_BigTileIndex(tile.x, tile.y, bound([this, tile] { checkHaveMapElement(tile); }));
        });
    }

    // Looks four times a second and has no limit of its own; the deadline stops it when the
    // element never comes.
    void checkHaveMapElement(Tile tile) {
        if (worldMap().hasMapElement_bigTileIndex(tile)) return end(tile);
        later(0.25, [this, tile] { checkHaveMapElement(tile); });
    }

    // The layer goes first, so whatever `done_` shows next doesn't lie under a layer that claims
    // the touches.
    void end(std::optional<Tile> tile) {
        remove();
        done_(tile);
    }

    std::string method_;
    Json fields_;
    std::function<void(std::optional<Tile>)> done_;
    int deadline_ = 0;
};

// A copy of the button appears at `from`, flies to the hidden button's place and is replaced by it.
void flyIn(Node& effect, Node& button, Vec2 from, Done landed) {
    using namespace stage;
    Node* copy = effect.add(button.clone());
    const Rect home = button.worldBox();
    copy->setAnchor(0.5, 0.5);
    // The copy gets the size that the button has on the screen: a button 100 wide that shows 80
    // wide gives a scale of 0.8.
    copy->setScale(home.width / button.width());
    copy->setPosition(from);
    // Opacity hides the button without changing its `visible()` flag, which `playIconOpenEffect`
    // uses to sort out buttons.
    button.setOpacity(0);
    // The button returns when the copy is cleaned up, not when the flight ends, so an effect that
    // is removed early doesn't leave it transparent. Its life guards the reference in case the
    // button goes first.
    copy->cleaned.on(button.life(), [&button] { button.setOpacity(255); });
    // The copy waits 1.5 seconds, flies for 0.618 and rests on its place for 1, so `landed` comes
    // after about 3.1 seconds.
    copy->run(
        sequence({delay(1.5), eased(moveTo(0.618, {home.x + home.width / 2, home.y + home.height / 2}), sineInOut),
                  delay(1), call(std::move(landed))}));
}

// A name that the bar doesn't have leaves a null in the list, and without a bar the list is empty.
// Callers have to expect both.
std::vector<Node*> topButtons(std::initializer_list<const char*> names) {
    std::vector<Node*> buttons;
    if (const Node* bar = mainSurfacePlayer::getWidget())
        for (const char* name : names) buttons.push_back(bar->find(name));
    return buttons;
}

bool introduceAtHome(Node& layer, const char* first, const char* second, Done done) {
    if (!mainSurfacePlayer::getWidget()) return false;
    // The buttons are looked up after the arrival, not before the trip, so the pointers belong to
    // the bar as it is then. If none is visible by that time, `done` is called at once.
    gohome(layer.bound([=] { playIconOpenEffect(topButtons({first, second}), done); }));
    return true;
}

// Only the first button decides whether there is something to introduce. One that exists but is
// hidden still gives true, and `done` then runs before this returns.
bool introduce(std::vector<Node*> buttons, Done done) {
    if (buttons.empty() || !buttons.front()) return false;
    g_sceneManager->clearInterfaceForGuide();
    playIconOpenEffect(std::move(buttons), std::move(done));
    return true;
}

}  // namespace

Bound& createTouchLayer() { return *g_sceneManager->root(SceneManager::guideDisplay)->make<TouchLayer>(); }

void showPicture(int spriteId, Done tapped) {
    Node& layer = createTouchLayer();
    addShade(layer, 190);
    Node* plate = layer.add(stage::loadLayout("guide_picture"));
    plate->get<Image>("picture").setPath(resManager::getResPath(spriteId));
    plate->setScale(g_display->scale);
    plate->setPosition(g_display->center);
    awaitTap(layer, [&layer, tapped = std::move(tapped)] {
        // The layer owns the handler that holds `tapped`, so the copy keeps the function alive
        // once the layer is gone.
        const Done then = tapped;
        layer.remove();
        then();
    });
}

void gohome(Done arrived) {
    g_sceneManager->clearInterfaceForGuide();
    homeMapLayer::closeSmallBuildMenu();
    changeMapScene::changeToHome(false, std::move(arrived));
}

Node& findTile(std::string method, Json fields, std::function<void(std::optional<Tile>)> done) {
    return *g_sceneManager->root(SceneManager::guideDisplay)
                ->make<Search>(std::move(method), std::move(fields), std::move(done));
}

void playIconOpenEffect(std::vector<Node*> buttons, Done done) {
    using namespace stage;
    std::erase_if(buttons, [](const Node* button) { return !button || !button->visible(); });
    if (buttons.empty()) return done();
    // Not among the scene's effects: these stand still while the lord's new level is celebrated.
    Node& effect = *g_sceneManager->root(SceneManager::guideDisplay)->make<Node>();
    // The shade is gone after 1.418 seconds, just before the copies set off at 1.5; the glow below
    // fades during their flight.
    addShade(effect, 150)->run(sequence({delay(0.8), fadeOut(0.618), removeSelf()}));
    playInTheMiddle(effect, "Effect_LingQuTuBiaoBeiGuang")->run(sequence({delay(1.5), fadeOut(0.618)}));
    // Each copy carries this callback with the same timing. The first to finish removes the effect
    // with all the copies in it, which also brings the real buttons back.
    const auto landed = effect.bound([&effect, done] {
        const Done then = done;
        effect.remove();
        then();
    });
    // Places are counted from the middle: three buttons get -1, 0 and 1, two get -0.5 and 0.5. Two
    // buttons 100 wide therefore start 60 left and 60 right of the centre.
    double place = (1 - std::ssize(buttons)) / 2.0;
    for (Node* button : buttons)
        flyIn(effect, *button, g_display->center + Vec2{(button->width() + 20) * place++, 0}, landed);
}

bool playAnimation(const data::GuideSteps& step, Node& layer, Done done) {
    using enum data::GuideAnimation;
    switch (data::animationOf(step)) {
        case visit:
            homeMapLayer::playGuide_1(done);
            return true;
        case giftAndShop:
            return introduceAtHome(layer, "Image_time", "Image_huodong", done);
        case targetsAndActivities:
            return introduceAtHome(layer, "Image_xs", "Image_Ranking_0", done);
        case eventBar:
            mainSurfaceEventBar::setEventBarVisible(false);
            // The bar was hidden before the trip and comes back on arrival, so the player sees it
            // appear. The step then lasts `time_late` seconds, or 3 when that isn't positive.
            gohome(layer.bound([&layer, done, wait = step.time_late > 0 ? step.time_late : 3] {
                mainSurfaceEventBar::updateEventBarVisible(true);
                layer.later(wait, done);
            }));
            return true;
        case skills:
            return introduce({mainSurfaceChat::getActiveSkillBtn()}, done);
        case territory:
            playInTheMiddle(layer, "Effect_LianMengLingDiJieMianXunHuan");
            layer.later(step.time_late > 0 ? step.time_late : 1, done);
            return true;
        case godGenerals:
            playInTheMiddle(layer, "Effect_ShenWuJianHuaShenZhiYin");
            // This animation has no end of its own and waits for a tap, though `animate` in the
            // manager ends the step after 20 seconds anyway.
            awaitTap(layer, done);
            return true;
        case newcomersActivities:
            return introduce(topButtons({"Image_cz1"}), done);
        default:
            return false;
    }
}

}  // namespace guideHelper
