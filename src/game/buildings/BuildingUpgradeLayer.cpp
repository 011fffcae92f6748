/*
 * Checks and shows what an upgrade or a new building needs, then hands the player's decision to
 * the opener's callbacks. updateView derives target_ from row_, rebuilds the condition panel and
 * from its result decides which buttons work. Changes to resources, items or buildings trigger it
 * again as long as the start button is disabled. Starting and finishing at once both pass the
 * protection question before the window is removed and the callback runs.
 */
#include "game/buildings/BuildingUpgradeLayer.h"

#include <tuple>

#include "core/localization.h"
#include "core/musicManager.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "doors/guide.h"
#include "game/buildings/BuildingUIHelper.h"
#include "game/buildings/buildingPage.h"
#include "kit/airBox.h"
#include "kit/cellRows.h"
#include "kit/msgBox.h"
#include "kit/resourcesInterface.h"
#include "state/BagMode.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {
constexpr int startButton = 1000102;  // the tutorial's number for it
constexpr int startSound = 5000035;

// Joins the five resources so that one comparison shows whether any of them changed; other changes
// to the player don't count.
auto resourcesOf(const Player& lord) { return std::tuple(lord.gold, lord.food, lord.wood, lord.stone, lord.iron); }
}  // namespace

std::shared_ptr<BuildingUpgradeLayer> BuildingUpgradeLayer::create(int configId, Callbacks callbacks, bool upgradeMode,
                                                                   PlayerBuildMode::Build record) {
    return std::make_shared<BuildingUpgradeLayer>(configId, std::move(callbacks), upgradeMode, std::move(record));
}

BuildingUpgradeLayer::BuildingUpgradeLayer(int configId, Callbacks callbacks, bool upgradeMode,
                                           PlayerBuildMode::Build record)
    : row_(g_data->build.find(configId)), callbacks_(std::move(callbacks)), upgradeMode_(upgradeMode) {
    if (record) record_ = *record;
    // A new field begins at a level that fits the city.
    if (row_ && !upgradeMode_) row_ = data::constructionRow(*row_, g_PlayerBuildMode->getMainCityBuilding_lv());

    g_resourcesInterface->installResources(loadUI("building_upgrade_main"));
    ui("Panel_info").setVisible(false);
    ui("btn_fast").setVisible(upgradeMode_);
    ui("Panel_lv").setVisible(upgradeMode_);
    ui("Panel_about").setVisible(!upgradeMode_);
    // The two panels share one spot, since only one of them is visible in either mode.
    ui("Panel_about").setPosition(ui("Panel_lv").position());
    ui<Button>("btn_start").setCaption(g_tr(upgradeMode_ ? "startLvUp" : "startBuild"));
    regBtnCallback("btn_start", [this] { start(); });
    actOn("btn_fast", [this] { finishNow(); });
    closeOn("btn_close", [this] {
        g_musicManager->playEffect(g_SOUNDS_CANCLE_PATH());
        leaveWith(callbacks_.onCancle);
    });
    updateView();
    // A required building may rise meanwhile, and an army may bring missing resources.
    const auto follow = [this](auto&&...) {
        // An enabled button means that buildings and resources sufficed at the last refresh, so
        // there is nothing to wait for.
        if (ui<Button>("btn_start").enabled()) return;
        // Several changes in one frame replace each other's timer, so the panel is rebuilt once
        // and not for each of them.
        stop(renewal_);
        renewal_ = later(0, [this] { updateView(); });
    };
    // The player's block comes every half minute. Without news the rows stay, so that none moves under a finger.
    g_PlayerMode->changed.on(life(), [follow](const Player& now, const Player& before) {
        if (resourcesOf(now) != resourcesOf(before)) follow();
    });
    g_BagMode->changed.on(life(), follow);
    g_PlayerBuildMode->changed.on(life(), follow);
    g_PlayerBuildMode->placeChanged.on(life(), follow);
}

void BuildingUpgradeLayer::onEnter() {
    // The button has to be registered before the tutorial goes on, so that a step can point at it.
    g_guideManager->registComponent(startButton, ui("btn_start"));
    g_guideManager->execute();
}

void BuildingUpgradeLayer::updateView() {
    // For an upgrade this is null at the highest level. For a new building the target is the row
    // itself.
    target_ = row_ && upgradeMode_ ? data::nextLevel(*row_) : row_;
    // Both buttons start out disabled, so the early returns below leave them so. Only fillPanle
    // enables them again.
    ui<Button>("btn_start").setEnabled(false);
    ui<Button>("btn_fast").setEnabled(false);
    if (!row_) return host::warnOnce("no Build for the upgrade window");
    buildingPage::showText(*this, *row_);
    ui("Panel_next").setVisible(upgradeMode_ && target_);
    if (!target_) return;
    showLevels();
    fillPanle();
}

void BuildingUpgradeLayer::showLevels() {
    // An upgrade to level 6 shows "Lv.5" here and "Lv.6" beside it. For a new building the panel
    // with the levels is hidden.
    buildingPage::showLevel(*this, target_->build_level - 1);
    setText("next_level", "Lv." + std::to_string(target_->build_level));
    buildingPage::showPicture(*this, *target_);
    setText("time", gameTools::convertSecondToString(static_cast<std::int64_t>(secondsNeeded())));
    ui("free").setVisible(endsForNothing());
    setText("gems", gameTools::groupedCount(data::instantGems(*target_)));
}

// New buildings take no time.
double BuildingUpgradeLayer::secondsNeeded() const {
    return upgradeMode_ ? BuildingUIHelper::calculateCostTime(target_->construction_time, record_.position) : 0;
}

// Whether the work is so short that a second tap finishes it for free.
bool BuildingUpgradeLayer::endsForNothing() const {
    // The limit itself is not free: with a reduction of 300 seconds, work of 299 seconds ends for
    // nothing and work of 300 does not.
    return upgradeMode_ && secondsNeeded() < g_PlayerMode->getReduceBuildTime();
}

void BuildingUpgradeLayer::fillPanle() {
    using namespace BuildingUIHelper;
    const PanelHost host = {
        .jump = bound([this](int id) {
            // Without this callback the jump button has no effect and the window stays.
            if (!callbacks_.onMoveCancle) return;
            callbacks_.onMoveCancle(id);
            remove();
        }),
        .updateView = bound([this] { updateView(); }),
        .leave = bound([this] {
            if (callbacks_.onClose) callbacks_.onClose();
            remove();
        }),
    };
    // The present row is passed even for an upgrade, because with About::next the panel looks up
    // the following level itself. Passing target_ would show one level too many.
    const InfoPanle panle = createInfoPanle(*row_, upgradeMode_ ? About::next : About::first, record_, host);
    auto& list = ui<ListView>("list");
    refill(list, [&] { list.append(panle.node); });
    // A busy queue doesn't disable the button: start() looks at the queues on the tap and can
    // offer to hire the second one.
    ui<Button>("btn_start").setEnabled(panle.buildingsMet && panle.resourcesMet);
    // Finishing at once is paid for in gems, so missing resources don't matter, but the required
    // buildings do.
    ui<Button>("btn_fast").setEnabled(panle.buildingsMet);
}

// ---- the buttons

void BuildingUpgradeLayer::start() {
    // Besides the conditions this guards target_, which is null at the highest level. The button
    // is enabled only after target_ has been found.
    if (!ui<Button>("btn_start").enabled()) return;
    const auto charge = BuildingUIHelper::checkChargeQueue(*target_, record_.position);
    // Either queue is enough: the hired one if it is idle and hired for long enough, or else the
    // free one.
    if (charge.usable || !BuildingUIHelper::isFreeQueueBusy()) {
        g_musicManager->playEffect(soundPath(startSound));
        return askAboutProtection([this] { leaveWith(callbacks_.onStart); });
    }
    g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
    // At this point the free queue is busy, and a hired one that lasts long enough must be busy
    // too. More hire time wouldn't help, so the player only gets a message.
    if (charge.longEnough) return toast("queueMax");
    offerChargeQueue();
}

void BuildingUpgradeLayer::offerChargeQueue() {
    const auto bought = bound([this] {
        toast("buyQueueSuccess");
        updateView();
    });
    // The offer is sized by the work, rounded up to whole seconds. Work that takes no time gives
    // no measure, so one unit is offered instead.
    const double needed = BuildingUIHelper::calculateCostTime(target_->construction_time, record_.position);
    if (needed > 0)
        mainSurfaceQueue::showBuyInterface_with_needTime(static_cast<long long>(std::ceil(needed)), bought);
    else
        mainSurfaceQueue::showBuyInterface_with_needCount(1, bought);
}

void BuildingUpgradeLayer::finishNow() {
    askAboutProtection([this] {
        std::string question = g_tr("fastUpgradeBuildTip", {{"build_name", g_tr(target_->build_name)}});
        // Tells the player before paying that the normal start would soon end for free.
        if (endsForNothing()) question += "\n" + g_tr("upgradeEndsForNothing");
        // The window is left only after the player has agreed to the price; a refusal leaves it
        // open.
        g_msgBox->showConsume(data::instantGems(*target_), question,
                              bound([this](long long) { leaveWith(callbacks_.onFastDone); }), "", g_tr("fastLvUp"));
    });
}

// Warns the player when this level of the main building ends the protection of newcomers.
void BuildingUpgradeLayer::askAboutProtection(std::function<void()> goOn) {
    const data::Build* next = data::nextLevel(*row_);
    // If the setting is 6, raising the main building from 5 to 6 asks first, while 4 to 5 doesn't.
    // Once the player has no such protection, the question is skipped at any level.
    const bool ends = next && next->origin_build_id == m_BuildOriginType::mainCity &&
                      next->build_level >= data::setting(data::Setting::avoid_battle_default_lv) &&
                      g_PlayerMode->hasNewPlayerAvoid();
    // Without a question goOn runs at once, before this method returns.
    if (!ends) return goOn();
    g_msgBox->confirm(g_tr("protectBrokenTip"), bound([goOn = std::move(goOn)] { goOn(); }));
}

void BuildingUpgradeLayer::leaveWith(const std::function<void()>& callback) {
    remove();
    // Callbacks are optional: with an empty one the window is just removed.
    if (callback) callback();
}

void buildingUpgrade::open(int configId, Callbacks callbacks, PlayerBuildMode::Build record) {
    // This way in is for existing buildings, hence the fixed upgrade mode. New buildings call
    // create() with false.
    g_sceneManager->addNodeForUI(BuildingUpgradeLayer::create(configId, std::move(callbacks), true, std::move(record)));
}
