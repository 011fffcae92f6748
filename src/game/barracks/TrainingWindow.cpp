/*
 * Runs the window of one camp or of the workshop, where the player picks a sort on a wheel, sets a
 * number and starts, hastens or collects a batch. choose() and most events lead to update(), which
 * redraws the chosen sort and shows one of three panels: order, lock or job. setCount() fills
 * count_ and, through showCosts(), missing_; begin() and finishAtOnce() rely on both. The building
 * is looked up again through camp() at each step, since its state changes while the window is
 * open.
 */
#include "game/barracks/TrainingWindow.h"

#include <algorithm>

#include "core/clock.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/barracks.h"
#include "doors/city.h"
#include "doors/guide.h"
#include "doors/items.h"
#include "game/barracks/ArmyInfoView.h"
#include "game/barracks/SoldierResDescLayer.h"
#include "game/barracks/TrapInfoView.h"
#include "game/barracks/costSlot.h"
#include "kit/airBox.h"
#include "kit/gameTools.h"
#include "kit/resourcesInterface.h"
#include "state/BuffMode.h"
#include "state/PlayerMode.h"
#include "state/SoldierMode.h"
#include "state/finishNow.h"
#include "state/format.h"
#include "state/money.h"

using namespace MilitaryCampData;
using Consts::ColorType::Normal, Consts::ColorType::Red;

namespace {

constexpr int startButton = 9999995;  // the tutorial's number for it

// The animation of each type of traps.
constexpr const char* trapAnimations[] = {"XianJingGunMu", "XianJingHuoJian", "XianJingLuoShi"};

void play(int sound) { g_musicManager->playEffect(soundPath(sound)); }

// Drops fractions of a second, so 59.9 shows as 59.
std::string clockText(double seconds) {
    return gameTools::convertSecondToString(static_cast<std::int64_t>(seconds), gameTools::ClockType::NODAY);
}

}  // namespace

// Copies the kind and position and keeps no reference to the building. The panels stay hidden
// until showSorts() has something to put in them.
TrainingWindow::TrainingWindow(const PlayerBuild& building, int taskNum)
    : kind_(getSolierTypeByBuildId(building.build_id)), place_(building.position), taskNum_(taskNum) {
    g_resourcesInterface->installResources(loadUI("shibingxunlian"));
    setText("title", getBuildName(kind_));
    ui<Button>("btn_start").setCaption(g_tr(isTrap() ? "camp_build" : "camp_study"));
    for (const char* panel : {"Panel_unit", "Panel_order", "Panel_lock", "Panel_job"}) ui(panel).setVisible(false);
    setText("family", g_tr(isTrap() ? "trap" : "armyAllNumber"));
    for (const char* name : {"Panel_food", "btn_food"}) ui(name).setVisible(!isTrap());
    g_guideManager->registComponent(startButton, ui("btn_start"));

    closeOn("btn_close");
    actOn("btn_detail", [this] { openDetails(); });
    actOn("btn_food", [this] { openWindow<SoldierResDescLayer>(bound([this] { close(); })); });
    regBtnCallback("SoldierLvUp", [this] { SoldierUpgrade::createLayer(chosen().id, bound([this] { update(); })); });
    controls_.bind(ui("Panel_order"), [this](int count) { setCount(count); });
    regBtnCallback("btn_start", [this] { begin(); });
    actOn(
        "completeImmediately", [this] { finishAtOnce(); }, Taps::silent);
    actOn("btn_accelerate", [this] { speedUp(); });
    regBtnCallback("btn_fetch", [this] { fetch(); });

    g_PlayerBuildMode->changed.on(life(), [this](auto&, auto&) { followCamp(); });
    // Keeps the chosen number, as far as the new limit allows. Until the sorts are loaded there is
    // nothing to redraw, and for traps that takes a request.
    const auto refresh = [this](auto&&...) {
        if (!sorts_.all.empty()) update(count_);
    };
    whenCaughtUp(refresh);  // soldiers paid for with gems may have come although the answer was lost
    g_BuffMode->changed.on(life(), refresh);

    // Traps are requested from the server before their sorts are shown, and a failed answer closes
    // the window. Soldiers are shown at once.
    if (isTrap())
        g_TrapMode->request(bound([this](const Reply& reply) { reply ? showSorts() : close(); }), Busy::yes);
    else
        showSorts();
    if (!isTrap()) entered.on([] { g_guideManager->execute(); });
}

void TrainingWindow::showSorts() {
    sorts_ = getDataByType(kind_);
    if (sorts_.all.empty()) return close();
    // Starts at the best sort that can be trained, or for a busy camp at the soldiers in training.
    chosen_ = sorts_.highest;
    if (const Sort* trained = inWork(); trained && working() && !isTrap())
        chosen_ = static_cast<int>(trained - sorts_.all.data());
    std::vector<NodePtr> pages;
    for (int i = 0; i < static_cast<int>(sorts_.all.size()); ++i) pages.push_back(makePage(i));
    wheel_.fill(ui<ScrollView>("PageView_1"), pages, chosen_, [this](int index) { choose(index); });
    ui("Panel_unit").setVisible(true);
    choose(chosen_);
    if (running()) g_guideManager->execute();
}

// Builds one card of the wheel. Sorts above sorts_.highest are greyed but can still be chosen,
// which shows what they require.
NodePtr TrainingWindow::makePage(int index) {
    const Sort& sort = sorts_.all[static_cast<std::size_t>(index)];
    auto page = std::make_shared<BaseWidget>();
    page->LoadUI("huandongzhans");
    page->ui<Image>("head").setPath(resManager::getResPath(sort.head));
    page->ui<Image>("level").setPath(resManager::getResPath(sort.level));
    const bool opened = index <= sorts_.highest, isNew = opened && sort.id == getNewLockSoldierID(kind_);
    page->ui("new").setVisible(isNew);
    if (isNew) setNewLockSoldierID(kind_);  // the mark shows once
    if (!opened)
        for (const char* part : {"head", "card"}) page->ui(part).setShader(stage::greyShader);
    const auto turn = [this, index] {
        // Choosing the same sort again would reset the number that the player has set.
        if (index == chosen_) return;
        wheel_.turnTo(index);
        choose(index);
    };
    actOn(*page, turn, Taps::silent);
    return page;
}

void TrainingWindow::choose(int index) {
    chosen_ = index;
    int page = 0;
    // The children have the order in which showSorts() made the pages, so their position is the
    // index of the sort.
    for (const NodePtr& node : ui<ScrollView>("PageView_1").content().children())
        node->get("ring").setVisible(page++ == index);
    // Each change of sort presets the task's number again; without a task, update() gets no number
    // and takes the highest.
    update(taskNum_ > 0 ? std::optional(taskNum_) : std::nullopt);
}

bool TrainingWindow::working() const {
    const auto building = camp();
    return building && building->status == m_BuildStatus::working;
}

// An order may have begun or ended a batch although its answer was lost.
void TrainingWindow::followCamp() {
    if (!camp()) return close();
    // Panel_job tells what was last drawn. Redrawing only when it disagrees with the building
    // keeps other changes from resetting the number.
    if (!sorts_.all.empty() && working() != ui("Panel_job").visible()) update();
}

// ---- the chosen sort

void TrainingWindow::update(std::optional<int> count) {
    showPortrait();
    showOwned();
    setCount(count);
    // A running batch hides both other panels. Otherwise an empty reason shows the order panel,
    // and any text shows the lock panel.
    const std::string reason = reasonAgainst();
    const bool works = working();
    ui("Panel_order").setVisible(!works && reason.empty());
    ui("Panel_lock").setVisible(!works && !reason.empty());
    ui("Panel_job").setVisible(works);
    setText("lock", reason);
    ui<Label>("lock").setColor(chosen_ > sorts_.highest ? Red : Normal);
    if (works)
        showJob();
    else if (ticking_)
        stop(std::exchange(ticking_, 0));
}

void TrainingWindow::showPortrait() {
    const Sort& sort = chosen();
    setText("name", g_tr(sort.name));
    setText("intro", sort.intro ? g_tr(sort.intro) : "");
    ui<Image>("portrait").setPath(resManager::getResPath(sort.portrait));
    ui<Image>("level").setPath(resManager::getResPath(sort.level));
    // Soldiers stop here, and so do traps of the type already shown, whose animation simply goes
    // on.
    if (!sort.trap || sort.trap->trap_type == trapType_) return;
    trapType_ = sort.trap->trap_type;
    if (trapPicture_) trapPicture_->remove();
    trapPicture_ = nullptr;
    // Types count from 1 and the array from 0: type 2 takes element 1. A type outside 1 to 3
    // leaves only the still picture.
    if (trapType_ < 1 || trapType_ > static_cast<int>(std::size(trapAnimations))) return;
    Node& place = ui("portrait");
    const auto animation = gameTools::LoadVelaAni(trapAnimations[trapType_ - 1]);
    animation->setPosition(place.width() / 2, place.height() / 2);
    place.add(animation);
    animation->play("Animation1");
    trapPicture_ = animation;
}

void TrainingWindow::showOwned() {
    const Sort& sort = chosen();
    const Owned owned = getCurMaxCount(sort);
    ui("Panel_own").get<Label>("value").setText(gameTools::groupedCount(owned.own));
    setText("serving", owned.serving ? g_tr("soldiersServing", {{"num", gameTools::groupedCount(owned.serving)}}) : "");
    auto& family = ui("Panel_all").get<Label>("value");
    family.setText(isTrap() ? gameTools::groupedCount(owned.family) + "/" + gameTools::groupedCount(owned.capacity)
                            : gameTools::groupedCount(owned.family));
    // A full store is still normal: 1000/1000 keeps the colour, 1001/1000 turns red.
    family.setColor(isTrap() && owned.family > owned.capacity ? Red : Normal);
    // Offered only for soldiers that the player holds idle, and when getUpSoldierIsLock() returns
    // true.
    ui("SoldierLvUp").setVisible(!isTrap() && owned.own > 0 && getUpSoldierIsLock(sort.id));
}

// An empty result means that nothing speaks against ordering. A sort beyond the camp's level names
// the building and level it needs; after that only soldiers are checked.
std::string TrainingWindow::reasonAgainst() const {
    const Sort& sort = chosen();
    if (chosen_ > sorts_.highest) {
        const data::Build* needed = g_data->build.find(sort.needBuildId);
        return needed ? g_tr("soldierCondition", {{"name", g_tr(needed->build_name)}, {"lv", needed->build_level}})
                      : "";
    }
    const auto building = camp();
    if (!sort.soldier || !building) return "";
    // Each kind has two lines of soldiers. Only the best of a line can be trained.
    return data::bestSoldier(sort.soldier->arm_type, building->build_id) == sort.soldier ? "" : g_tr("SelLvUpStr");
}

void TrainingWindow::setCount(std::optional<int> count) {
    const Sort& sort = chosen();
    // The limit is asked anew each time, since food, buffs and holdings may have changed. With a
    // limit of 300, a wish for 500 becomes 300, and no wish gives 300.
    const BatchLimit limit = getBuildCountMax(sort, place_);
    count_ = std::clamp(count.value_or(limit.count), 0, limit.count);
    // The soldiers that could still be fed after this order: 800 by food and 300 ordered leave
    // 500. At 0 the text is already red.
    const int fed = limit.byFood - count_;
    auto& food = ui("Panel_food").get<Label>("value");
    food.setText(gameTools::groupedCount(fed));
    food.setColor(fed > 0 ? Normal : Red);

    controls_.show(count_, limit.count);
    const double seconds = getTrainTime(sort, place_) * count_;
    setText("time", clockText(seconds));
    showFaster(getTrainTime(sort, place_));
    setText("gems", gameTools::groupedCount(data::trainingGems(sort.gemCost, count_)));
    showCosts();
    // With 0 chosen the button stays active, so that a press explains what is wrong. A lacking
    // resource also keeps it active, even when the time alone is not worth gems.
    ui<Button>("completeImmediately").setEnabled(count_ == 0 || missing_ || isWorthGems(seconds));
}

// Says that a timed boost shortens the training, and how much longer it does.
void TrainingWindow::showFaster(double secondsForOne) {
    constexpr double atOnce = 0.1;
    // setCount() comes here at every change of the number, so the earlier countdown must end
    // before another begins.
    if (faster_) stop(std::exchange(faster_, 0));
    setText("faster", "");
    const long long end = isTrap() ? 0 : getFasterTrainingEnd();
    if (end == 0) return;
    // Below a tenth of a second for one soldier the text speaks of training at once instead of
    // faster.
    const auto show = [this, key = secondsForOne < atOnce ? "campAtOnce" : "campFaster"](std::int64_t left) {
        setText("faster", g_tr(key, {{"time", clockText(static_cast<double>(left))}}));
    };
    faster_ = countDown(end, show, [this] {
        setText("faster", "");
        later(1, [] { g_BuffMode->RequestDataAsync(); });  // the answer shows the longer time
    });
}

void TrainingWindow::showCosts() {
    missing_ = 0;
    // A copy, since zero costs are removed and the rest sorted. Costs of 50 of type 3, 0 of type 2
    // and 20 of type 1 fill two slots: type 1, then type 3.
    std::vector<data::Pair> costs = chosen().cost;
    std::erase_if(costs, [](const data::Pair& cost) { return cost.value == 0; });
    std::ranges::sort(costs, {}, &data::Pair::type);
    constexpr std::size_t slots = 5;
    for (std::size_t i = 0; i < slots; ++i) {
        Node& slot = ui("cost_" + std::to_string(i + 1));
        slot.setVisible(i < costs.size());
        if (i >= costs.size()) continue;
        // Widened first, because price times number can exceed an int.
        const long long needed = static_cast<long long>(costs[i].value) * count_;
        const bool enough = showCost(slot, costs[i].type, needed, gameTools::shortCount(needed));
        // The first shortage is kept, so begin() offers the lowest lacking type first.
        if (!enough && !missing_) missing_ = costs[i].type;
    }
}

// ---- the batch under way

const TrainingWindow::Sort* TrainingWindow::inWork() const {
    const auto building = camp();
    const WorkContent work = building ? building->work_content : WorkContent{};
    // Soldier and trap ids overlap, so the kind of the window decides which id is compared. The
    // result points into sorts_.all and is null when no sort matches.
    const auto found = std::ranges::find(sorts_.all, isTrap() ? work.trapId : work.soldierId, &Sort::id);
    return found == sorts_.all.end() ? nullptr : &*found;
}

void TrainingWindow::showJob() {
    const auto building = camp();
    if (!building) return close();
    const Sort* sort = inWork();
    const int num = building->work_content.num;
    // trainTime leaves buffs out, so a hastened batch starts with a bar that is not full. An
    // unknown sort gives 0, which tick() must not divide by.
    wholeJob_ = sort ? static_cast<double>(sort->trainTime) * num : 0;
    setText("job", sort ? g_tr(sort->name) + " x" + gameTools::groupedCount(num) : "");
    // update() may come here many times during a batch, but only one frame callback may run. The
    // direct call below fills the panel without waiting for a frame.
    if (!ticking_) ticking_ = eachFrame([this](double) { tick(); });
    tick();
}

void TrainingWindow::tick() {
    const auto building = camp();
    if (!building) return close();
    const double end = static_cast<double>(building->work_finish_time);
    const double left = std::max(0.0, end - g_clock->getCurServerTimeMsecs());
    // The bar shows the share still to wait and so shrinks: 30 seconds left of 120 give 25.
    ui<LoadingBar>("LoadingBar_1").setPercent(wholeJob_ > 0 ? 100 * left / wholeJob_ : 0);
    setText("job_time", clockText(left));
    setText("job_gems", gameTools::groupedCount(data::gemsForSecondsLeft(left)));
    ui("btn_accelerate").setVisible(left > 0);
    ui<Button>("btn_accelerate").setEnabled(isWorthGems(left));
    ui("btn_fetch").setVisible(left <= 0);
    // Nothing changes after the end, so the frame callback stops itself; btn_fetch stays visible
    // until the batch is collected.
    if (left <= 0 && ticking_) stop(std::exchange(ticking_, 0));
}

// working() is false without a building, so the pointer is valid after the check. Consent and
// payment are left to quickBuild().
void TrainingWindow::speedUp() {
    const auto building = camp();
    if (!working()) return;
    SoldierTraningLayer::quickBuild(*building, isTrap() ? "trap/accelerateProduce" : "Soldier/accelerateRecruit",
                                    bound([this] { showJob(); }));
}

void TrainingWindow::fetch() {
    if (!working()) return;
    // A failed request changes nothing here, and the player can press again.
    if (!g_vhHttp->ask(isTrap() ? "trap/finishProduce" : "Soldier/finishRecruit", {{"position", place_}})) return;
    arrived();
}

// Ends both a collected batch and one finished at once for gems. The window stays open, and
// update() presets the highest number for the next order.
void TrainingWindow::arrived() {
    if (!isTrap()) homeMapArmyShow::pushArmy(kind_);
    toast(isTrap() ? "TrapCom" : "SoldierCom", Ctp::good);
    play(getCompleteSoundType(kind_));
    update();
}

// ---- a new batch

bool TrainingWindow::mayBegin() {
    // Checks what both ways of ordering share, and explains most refusals to the player.
    const auto building = camp();
    if (!building) {
        toast("pls_build_%{name}_first", {{"name", getBuildName(kind_)}});
        return false;
    }
    // Only an idle building takes an order; one that works or is being upgraded refuses without a
    // message.
    if (building->status != m_BuildStatus::default_) return false;
    if (count_ > 0) return true;
    // Tells two reasons for 0 apart: no food for even one more soldier, or no number chosen.
    if (!isTrap() && getBuildCountMax(chosen(), place_).byFood <= 0)
        toast("noEnoughFood", Ctp::error);
    else
        toast("plsSelectBuildCount");
    return false;
}

void TrainingWindow::begin() {
    if (!mayBegin()) return;
    // The callback only works out the costs and missing_ again; the player has to press start once
    // more.
    if (missing_) return UseResourceView::show(missing_, bound([this] { setCount(count_); }));
    if (isTrap()) {
        const Owned owned = getCurMaxCount(chosen());
        // Traps held and ordered must fit together: with 950 held and room for 1000, an order of
        // 100 is not sent.
        if (owned.family + count_ > owned.capacity) return;
    }
    order(chosen().id, count_, false);
}

void TrainingWindow::finishAtOnce() {
    if (!mayBegin()) return;
    // Does not look at missing_: the price in gems is the only thing checked here before the
    // question.
    const long long price = data::trainingGems(chosen().gemCost, count_);
    if (g_PlayerMode->getDiamonds() < price) return toast("no_enough_money", Ctp::warning);
    // Copied, since the wheel may still turn and choose another sort while the question is open.
    const auto agreed = [this, sort = chosen().id, count = count_](long long) { order(sort, count, true); };
    g_msgBox->showConsume(price, g_tr("QuickBuildNeedDiamonds"), bound(agreed), "", g_tr("completeImmediately"));
}

// Sends the order for both ways. On failure the window stays as it was.
void TrainingWindow::order(int sort, int count, bool atOnce) {
    Json fields{{isTrap() ? "trapId" : "soldierId", sort}, {"position", place_}, {"num", count}};
    // Traps carry useGem in either case, soldiers only when it is 1. The tutorial's steps go along
    // only with soldiers trained by waiting.
    if (isTrap() || atOnce) fields["useGem"] = atOnce ? 1 : 0;
    if (!isTrap() && !atOnce)
        if (Json steps = g_guideManager->getToSaveStepId(); !steps.isNull()) fields["steps"] = std::move(steps);
    if (!g_vhHttp->ask(isTrap() ? "trap/produce" : "Soldier/recruit", std::move(fields))) return;
    // A batch paid with gems is there already, so the window stays open. One that takes time
    // closes it and opens the layer for that building.
    if (atOnce) return arrived();
    GeneralPropsLayer::open(place_, isTrap() ? GeneralPropsLayer::Trap : GeneralPropsLayer::Soldier);
    play(getSoundType(kind_));
    close();
    // Comes after close(), so that the tutorial goes on without this window.
    g_guideManager->execute();
}

void TrainingWindow::openDetails() {
    // The details may change how many the player holds, so their callback redraws everything and
    // presets the number anew.
    const auto changed = bound([this] { update(); });
    if (isTrap())
        openWindow<TrapInfoView>(chosen().id, changed);
    else
        openWindow<ArmyInfoView>(chosen().id, changed);
}
