/*
 * Feeds experience items to a god by touch and shows the outcome before the server answers. A
 * press counts items into a preview of stock and experience, and startAddExp turns what was
 * counted into an order. While a press lasts or an order is under way, the preview stands; after
 * that takeStock replaces it with the real data. So a failed order corrects itself at the next
 * updateInfo.
 */
#include "game/gods/GodGeneralLevelUp.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "data/generals.h"
#include "game/gods/godEffects.h"
#include "kit/generalText.h"
#include "kit/icons.h"
#include "state/BagMode.h"
#include "state/format.h"

namespace {
constexpr double firstRepeat = 1.0, nextRepeat = 0.1;  // seconds that a finger is held
}

GodGeneralLevelUp::GodGeneralLevelUp(const Shrine& shrine) : GodPage(shrine, "GodGenerals_level") {
    setMarkup("Text_nr1", g_tr("godGenTouchToLvUp"));
    for (const GodGeneralMode::ExpItem& item : GodGeneralMode::levelUpMats()) addMaterial(item);
}

void GodGeneralLevelUp::addMaterial(const GodGeneralMode::ExpItem& item) {
    Node* cell = ui<ListView>("ListView_1").append(stage::loadLayout("GodGenerals_material"));
    Node& place = cell->get("icon");
    place.setName("material_" + std::to_string(item.id));
    auto* icon = showIcon(place, {Consts::DropType::Props, item.id}, {.tip = false});
    cell->get<Label>("name").setText(icon->getName());
    place.setTouchable(true);
    // The handlers keep the index of the material, not a pointer, because materials_ can move its
    // elements as it grows. The size is read before the push_back below, so it is the index of
    // this very item.
    place.onTouch({
        .begin =
            [this, &place, index = materials_.size()](const stage::Touch& touch) {
                if (!place.contains(touch.place)) return stage::Answer::refuse;
                // One press at a time: a second finger does nothing until the first is done.
                if (press_) return stage::Answer::swallow;
                drag_.begin(place, touch);
                beginPress(index);
                return stage::Answer::claim;
            },
        .move =
            [this, &place](const stage::Touch& touch) {
                // Once the finger has strayed, nothing more is fed in this press, but what was fed
                // so far is ordered at once.
                if (!press_ || (drag_.move(touch) && place.contains(touch.place))) return;
                press_->isMoving = true;
                startAddExp();
            },
        .end =
            [this](const stage::Touch& touch) {
                drag_.end(touch, false);
                endPress(true);
            },
        .cancel =
            [this](const stage::Touch& touch) {
                drag_.end(touch, false);
                endPress(false);
            },
    });
    materials_.push_back({item, icon});
}

// ---- display

void GodGeneralLevelUp::onOtherGod() {
    // Items fed but not yet ordered are dropped with the press, and takeStock brings their counts
    // back.
    if (press_) stop(press_->timer);
    press_.reset();
    takeStock();
}

void GodGeneralLevelUp::updateInfo() {
    if (!record()) return;
    // The preview ends when all orders are answered: items that the server refused to take show again.
    if (!press_ && underWay_ == 0) takeStock();
    updateAttrInfo();
}

void GodGeneralLevelUp::takeStock() {
    const auto general = record();
    if (!general) return;
    previewExp_ = general->exp;
    seenLevel_ = general->lv;
    for (Material& material : materials_)
        material.icon->setCount(
            gameTools::groupedCount(material.ownCount = g_BagMode->findItemNumberById(material.item.id)));
    updateLevelPercent();
}

void GodGeneralLevelUp::updateLevelPercent() {
    const double percent = 100 * data::generalLevelShare(previewExp_);
    setText("Text_dj2", std::to_string(data::generalLevel(previewExp_)));
    // The text drops the fraction and the bar keeps it: a share of 0.579 reads 57%, with the bar
    // at 57.9.
    setText("Text_bfb1", std::to_string(static_cast<int>(percent)) + "%");
    ui<LoadingBar>("LoadingBar_1").setPercent(percent);
    // The glow asks whether all materials together reach the next level: 3 items of 100 and 2 of
    // 500 give 1300. With no next level there is no missing value and no glow.
    long long left = 0;
    for (const Material& material : materials_) left += material.ownCount * material.item.exp;
    const auto missing = GodGeneralMode::expToNextLevel(previewExp_);
    godEffects::addCanLevelupAnim(ui("Panel_anim"), missing && left >= *missing);
}

void GodGeneralLevelUp::updateAttrInfo() { generalText::showAttributes(*this, generalId()); }

// ---- a press

void GodGeneralLevelUp::beginPress(std::size_t material) {
    press_ = Press{material};
    holdOn(firstRepeat);
}

void GodGeneralLevelUp::holdOn(double seconds) {
    // Each run arms the next one, so a held finger feeds after 1 second and then every 0.1
    // seconds, until addOneMatExp refuses. A quick tap ends before the first run and gets its one
    // item from endPress.
    press_->timer = later(seconds, [this] {
        const int level = data::generalLevel(previewExp_);
        if (!addOneMatExp()) return;
        holdOn(nextRepeat);
        if (data::generalLevel(previewExp_) > level) startAddExp();  // the new attributes show while the finger is down
    });
}

// A lifted finger feeds one more item, a touch that the game cancelled doesn't.
void GodGeneralLevelUp::endPress(bool lifted) {
    // The press may already be gone, because another god was chosen while the finger was down.
    if (!press_) return;
    stop(press_->timer);
    if (lifted) addOneMatExp();
    // The order needs press_, so the reset comes after it. updateInfo comes last, as it takes
    // stock only without a press.
    startAddExp();
    press_.reset();
    updateInfo();
}

bool GodGeneralLevelUp::addOneMatExp() {
    Material& material = materials_[press_->material];
    if (press_->isMoving || material.ownCount <= 0 || !GodGeneralMode::expToNextLevel(previewExp_)) return false;
    material.icon->setCount(gameTools::groupedCount(--material.ownCount));
    ++press_->perSel;
    previewExp_ += material.item.exp;
    updateLevelPercent();
    return true;
}

void GodGeneralLevelUp::startAddExp() {
    const int item = materials_[press_->material].item.id;
    const long long taken = std::exchange(press_->perSel, 0);
    // The order never exceeds the bag: with 5 fed and 3 left there, 3 are sent. The counter is
    // emptied first, so no item is ordered twice.
    const long long num = std::min(taken, g_BagMode->findItemNumberById(item));
    if (num <= 0) return;
    ++underWay_;
    post("Pub/generalAddExp", {{"generalId", generalId()}, {"itemId", item}, {"num", num}},
         [this, fed = generalId(),
          before = g_GeneralMode->getGeneralPropertyByGeneralId(generalId())](const Reply& reply) {
             // Counted down on failure too, or the preview would never end. onAddResult must run
             // before updateInfo, whose takeStock would raise seenLevel_ and hide the rise.
             --underWay_;
             if (reply) onAddResult(fed, before);
             updateInfo();
         });
}

void GodGeneralLevelUp::onAddResult(int fed, const GeneralProperty& before) {
    const auto general = record();
    // The answer may come after another god was chosen. With two orders in one press, the first
    // answer that shows the new level celebrates it and the second stays quiet.
    if (!general || fed != generalId() || general->lv <= seenLevel_) return;
    seenLevel_ = general->lv;
    godEffects::addLevelupSuccessAnim(shrine_.portrait);
    godEffects::toastGenBaseAttrChanged(shrine_.portrait, before, g_GeneralMode->getGeneralPropertyByGeneralId(fed));
}
