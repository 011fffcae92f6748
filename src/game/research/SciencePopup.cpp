/*
 * Shows one kind of research and lets the player start it, speed it up or finish it for gems.
 * show() redraws the popup from the state in Science and then fills in either the requirements or
 * the countdown; follow() repeats this when the stage changes. Listing the requirements also sets
 * needTechIsOk_ and hasEnoughMat_, on which the buttons' handlers rely later. Orders go to the
 * server through ask(), and their effect comes back by way of Science, not from the reply.
 */
#include "game/research/SciencePopup.h"

#include <algorithm>

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/city.h"
#include "doors/guide.h"
#include "doors/items.h"
#include "kit/airBox.h"
#include "kit/conditionRow.h"
#include "kit/gameTools.h"
#include "kit/msgBox.h"
#include "kit/researchLight.h"
#include "state/BuffMode.h"
#include "state/PlayerBuildMode.h"
#include "state/finishNow.h"
#include "state/format.h"
#include "state/money.h"

namespace {

constexpr int startButton = 1002110;  // the tutorial's number for it
constexpr double popupLightScale = 1.4;
// Sent to the server as "type": 1 to pay with resources, 2 with gems.
enum Means { byResources = 1, byGems };

std::string clockText(long long seconds) {
    return gameTools::convertSecondToString(seconds, gameTools::ClockType::NODAY);
}

// The level that can be learnt next.
const data::Science* target(const ScienceItem& item) {
    // At level 0 the item's current row is the one to learn; from level 1 on it is the next row.
    // Callers must check for null.
    return item.level() > 0 ? item.getNextBaseInfo() : item.getBaseInfo();
}

std::string levelText(int level, const ScienceItem& item) {
    return std::to_string(level) + "/" + std::to_string(item.maxLevel());
}

}  // namespace

SciencePopup::SciencePopup(int kind, std::function<void()> leaveTree) : kind_(kind), leaveTree_(std::move(leaveTree)) {
    loadUI("tech_popup");
    closeOn("btn_close");
    actOn("btn_complete", [this] { buyComplete(); });
    actOn("btn_jiasu", [this] { onItemSpeedup(true); });
    actOn("btn_update", [this] { startLearning(); });
    // show() writes to bonus_, so the rich text has to exist before the first drawing.
    bonus_ = gameTools::createRichText(ui<Label>("text_desc"), "");
    show();
    Science::instance().follow(life(), [this] { follow(); });
}

void SciencePopup::onEnter() {
    // The button is registered first, so that execute() can already find it.
    g_guideManager->registComponent(startButton, ui("btn_update"));
    g_guideManager->execute();
}

void SciencePopup::follow() {
    // Copied, because show() overwrites shown_ and both are compared afterwards.
    const ScienceItem::Stage before = shown_;
    const bool waits = ui("btn_update").visible() && !needTechIsOk_;  // a required research may have ended meanwhile
    // The item's own stage doesn't change when a required research ends, so an open popup with
    // unmet requirements is redrawn on any change of Science.
    if (item().stage() == before && !waits) return;
    show();
    // A research has begun when its end goes from 0 to a time, and is completed when the level
    // rises, say from 3 to 4. The animation has to follow show(), which empties "light".
    const bool begun = before.end == 0 && shown_.end != 0;
    if (begun || shown_.level > before.level) researchLight::playLearnCompleteAnim(ui("light"), popupLightScale);
}

void SciencePopup::show() {
    const ScienceItem& shown = item();
    shown_ = shown.stage();
    const data::Science* row = shown.getBaseInfo();
    if (!row) return host::warnOnce("no Science of kind " + std::to_string(kind_));
    const Science::State state = Science::instance().getStateByType(kind_);
    ui<Image>("pic").setPath(resManager::getResPath(row->img));
    setText("name", g_tr(row->name));
    for (const char* label : {"level", "num_1"}) setText(label, levelText(shown.level(), shown));
    // The minimum keeps the text in range: level 4 of 5 gives "5/5", and so does level 5.
    setText("num_3", levelText(std::min(shown.level() + 1, shown.maxLevel()), shown));
    const auto [now, next] = shown.getCurNextBufVal();
    bonus_->setRichText(g_tr(row->description, {{"max_num", now}, {"next_max_num", next}}));

    // Three cases: a running research can be completed or sped up, one at the top offers neither,
    // and any other can be started or completed at once.
    const bool runs = state == Science::learning, top = state == Science::atTop;
    ui<Label>("level").setStyle(top ? "good" : "small");
    ui("next").setVisible(!top);
    ui("btn_complete").setVisible(!top);
    ui("btn_update").setVisible(!top && !runs);
    ui("btn_jiasu").setVisible(runs);
    ui("Panel_time").setVisible(runs);
    ui("Text_top").setVisible(top);
    ui<ListView>("ListView_2").clear();
    // Without this, a countdown from the former drawing would go on changing the labels and
    // buttons of the new one.
    if (buildTimer_) stop(std::exchange(buildTimer_, 0));
    ui("light").removeChildren();
    if (runs)
        showLearnningPop();
    else if (!top)
        showLearnablePop();
}

// ---- a level to learn

void SciencePopup::showLearnablePop() {
    const data::Science* wanted = target(item());
    if (!wanted) return;
    const auto panel = conditionRow::column();
    panel->add(conditionRow::title(g_tr("researchRequirement")));

    // May be null. The row then has picture 0, and its jump just closes the windows.
    const data::Build* building = data::buildAt(m_BuildOriginType::institute, wanted->build_level);
    panel->add(conditionRow::wide({building ? building->choose_img : 0,
                                   g_tr("scienceBuildLevel", {{"lv", wanted->build_level}}),
                                   Science::getScienceBuildLevel() >= wanted->build_level, "jumpTo", [this, building] {
                                       // The tree closes first, then the popup, and then the city
                                       // leads to the building. After close() the handler uses
                                       // only its own copy of the pointer.
                                       if (leaveTree_) leaveTree_();
                                       close();
                                       if (building) homeBuilding::leadTo(building->id);
                                   }}));
    // Starts as true and is cleared by an unmet condition, so a level without conditions passes.
    // The institute's level isn't part of it; mayLearn() tests that separately.
    needTechIsOk_ = true;
    for (const int id : data::conditionsOf(*wanted)) {
        const data::Science* before = g_data->science.find(id);
        if (!before) continue;
        const bool met = Science::instance().isLearned(id);
        needTechIsOk_ &= met;
        panel->add(conditionRow::wide(
            {before->img, g_tr("tech_%{name}", {{"name", g_tr(before->name)}, {"level", before->level_id}}), met}));
    }

    hasEnoughMat_ = true;
    std::vector<NodePtr> costs;
    for (const data::Pair& cost : wanted->cost) {
        // The cast cuts the reduction to a whole number, so 7.9 counts as 7.
        const int needed = data::scienceCost(cost.value, static_cast<int>(g_BuffMode->valueOf("research_cost_reduce")));
        const long long owned = gameTools::getPlayerCurrencyCount(cost.type);
        const bool met = owned >= needed;
        const std::string text = gameTools::groupedCount(owned) + "/" + gameTools::groupedCount(needed);
        // One cost that can't be met is enough to clear the flag for the whole level.
        hasEnoughMat_ &= met;
        costs.push_back(conditionRow::narrow(
            {Consts::CurrencyDefaultId + cost.type, text, met, "getMoreMat", [this, type = cost.type] {
                 close();
                 UseResourceView::show(type);
             }}));
    }
    if (!costs.empty()) panel->add(conditionRow::pairs(costs));
    panel->arrange();
    ui<ListView>("ListView_2").append(panel);

    const Science::Price price = Science::instance().getNeedTimeMoney(item());
    setText("text_time", clockText(price.seconds));
    setText("text_price", gameTools::groupedCount(price.gems));
    // If materials are lacking, the purchase is offered whatever the duration, as buyComplete()
    // doesn't ask for them. With enough materials the time saved must be worth gems.
    ui<Button>("btn_complete").setEnabled(!hasEnoughMat_ || isWorthGems(price.seconds));
}

// Shows one message for the first obstacle found. needTechIsOk_ dates from the last drawing of the
// requirements, and follow() keeps it current.
bool SciencePopup::mayLearn() {
    const data::Science* row = item().getBaseInfo();  // the server checks the institute for later levels
    if (!row || Science::getScienceBuildLevel() < row->build_level) {
        toast("sciBuildLowLevel");
        return false;
    }
    if (!needTechIsOk_) toast("preTechNotLearned");
    return needTechIsOk_;
}

void SciencePopup::startLearning() {
    if (!mayLearn()) return;
    if (!hasEnoughMat_) return toast("no_enough_material");
    // Comes after the checks of this research, so that the player isn't asked to pay for finishing
    // another one when this couldn't start anyway.
    if (const auto other = Science::instance().getLearningScience(); other.item) return offerSpeedUp(other);
    // Once the server has accepted the start, the window for speeding up opens by itself; `false`
    // tells this apart from a tap on the button.
    ask("Science/begin", kind_, byResources, [this] { onItemSpeedup(false); });
}

// ---- a running research

void SciencePopup::showLearnningPop() {
    researchLight::playLearningAnim(ui("light"), popupLightScale);
    // The window with the tree reports the end to the server.
    buildTimer_ = countDown(item().getEndTime(), [this](std::int64_t left) {
        setText("leftTime", clockText(left));
        // Worked out anew at each tick, since it depends on the time left. The buttons go grey
        // once that time is no longer worth gems.
        setText("text_price", gameTools::groupedCount(Science::instance().getNeedTimeMoney(item()).gems));
        for (const char* faster : {"btn_complete", "btn_jiasu"}) ui<Button>(faster).setEnabled(isWorthGems(left));
    });
}

void SciencePopup::onItemSpeedup(bool asked) {
    const auto institute = g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::institute);
    // The speed-up window is opened for the institute's position, so without that building there
    // is nothing to open.
    if (!institute) return;
    const auto used = bound([this] {
        // The second test covers the moment when the time is already up but the research still
        // counts as running.
        if (!item().isLearning() || item().isLearningEnd()) toast("sciLevelupSuccess");
    });
    GeneralPropsLayer::open(institute->position, GeneralPropsLayer::Study, used, asked);
}

// ---- gems

void SciencePopup::buyComplete() {
    const ScienceItem& shown = item();
    // A running research has met its requirements before, so they are tested just for one that
    // would begin now.
    if (!shown.isLearning() && !mayLearn()) return;
    const Science::Price price = Science::instance().getNeedTimeMoney(shown);
    if (gameTools::getPlayerCurrencyCount(Consts::AllCurrencyType::Gem) < price.gems) return toast("no_enough_money");
    // Makes the handler for a confirmed purchase. The number passed by the message box is ignored.
    const auto buy = [this](const char* method) {
        return bound([this, method](long long) { ask(method, kind_, byGems); });
    };
    // A running research is accelerated. For one not yet begun, another running research has to be
    // finished first; otherwise "Science/begin" is sent with gems as the means.
    if (shown.isLearning())
        return g_msgBox->showSpeedUp(shown.getEndTime(), g_tr("speedUpSciLearningCD"), buy("Science/accelerate"));
    if (const auto other = Science::instance().getLearningScience(); other.item) return offerSpeedUp(other);
    g_msgBox->showConsume(price.gems, g_tr("buyToFinishTips", {{"num", gameTools::groupedCount(price.gems)}}),
                          buy("Science/begin"));
}

// Only one research runs at a time. Offers to finish the running one for gems.
void SciencePopup::offerSpeedUp(const Science::Learning& other) {
    // Copied for the handler, because `other` belongs to the caller and may be gone when the
    // player confirms.
    const int kind = other.item->getTypeId();
    const long long price = Science::instance().getNeedTimeMoney(*other.item).gems;
    g_msgBox->showSpeedUp(other.item->getEndTime(),
                          g_tr("speedUpSciTips", {{"name", other.name}, {"num", gameTools::groupedCount(price)}}),
                          bound([this, kind](long long) { ask("Science/accelerate", kind, byGems); }));
}

// `done` runs on success alone. After a failure the data of Science is requested again, so that
// the popup can return to the server's state.
void SciencePopup::ask(std::string_view method, int kind, int means, std::function<void()> done) {
    Json fields = {{"scienceTypeId", kind}, {"type", means}};
    // The tutorial's steps travel just with a start paid in resources, the one that btn_update
    // triggers.
    if (method == "Science/begin" && means == byResources) fields = g_guideManager->withSteps(std::move(fields));
    post(
        method, std::move(fields),
        [done = std::move(done)](const Reply& reply) {
            if (!reply) g_ScienceMode->RequestData_Async();
            if (reply && done) done();
            // Runs after success and failure alike, and after `done`, so the tutorial sees any
            // window that `done` has opened.
            g_guideManager->execute();
        },
        Busy::yes);
}
