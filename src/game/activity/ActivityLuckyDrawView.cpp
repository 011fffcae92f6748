/*
 * Runs the page on which the player pays for draws, and reveals each win digit by digit.
 * showDrawsLeft derives the remaining draws and the next price from the held state, and drawMoney
 * checks them before it asks the server. A win is kept in won_ until the digits have stopped, so
 * that the award message doesn't give it away early.
 */
#include "game/activity/ActivityLuckyDrawView.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "data/activities.h"
#include "data/prices.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "kit/airBox.h"
#include "kit/fireworks.h"
#include "kit/playOn.h"
#include "state/LuckyDrawData.h"
#include "state/PlayerMode.h"
#include "state/format.h"
#include "state/ready.h"

namespace {

// The number of digits must match both the panels in the layout and the cap of 99999 in reveal.
constexpr int mostDraws = 10, digits = 5;
constexpr const char* digitAnimation = "Effect_XiYingCaiShenNum";

std::string slotName(int slot) { return "Panel_digit" + std::to_string(slot); }

}  // namespace

bool ActivityLuckyDrawMode::canDrawMoney() {
    // The order matters: held() is dereferenced only after the checks before it have passed.
    return ready(*g_luckyDrawData) && g_luckyDrawData->IsOpen() && g_luckyDrawData->held()->times < mostDraws;
}

std::optional<int> ActivityLuckyDrawMode::getCostByUsedCounts(int costId, int n) {
    const auto price = data::priceOf(costId, n);
    return price ? std::optional(static_cast<int>(price->num)) : std::nullopt;
}

ActivityLuckyDrawView::ActivityLuckyDrawView() : ActivityPage("Mammon_main1", data::ActivityId::wealthDraw) {
    setText("Text_end", g_tr("actLeftTime"));
    playOn(ui("Panel_stars"), "Effect_XiYingCaiShenBeiJing");
    actOn("btn_draw", [this] { drawMoney(); });
    if (g_luckyDrawData->held() && !g_luckyDrawData->IsOpen())
        g_luckyDrawData->RequestData();  // the next activity may have begun since
    else
        g_luckyDrawData->GetData();
    showDrawsLeft();
    g_luckyDrawData->changed.on(life(), [this](auto&, auto&) { showDrawsLeft(); });
}

void ActivityLuckyDrawView::showDrawsLeft() {
    const auto state = g_luckyDrawData->held();
    if (!state) return;
    isOpen_ = g_luckyDrawData->IsOpen();
    // When the time runs out, only the flag changes, and drawMoney then refuses without asking the
    // server.
    if (isOpen_) countDownTo(g_luckyDrawData->endTime(), {}, [this] { isOpen_ = false; });

    setText("Text_left", g_tr("CountsNum", {{"count", std::max(0, mostDraws - state->times)}}));
    // The row is that of the coming draw: after 3 draws, row 4. Without such a row the price is
    // empty and the old text stays.
    const data::Quick_money* next = g_data->quick_money.find(state->times + 1);
    costMoney_ = next ? ActivityLuckyDrawMode::getCostByUsedCounts(next->cost_id, next->id) : std::nullopt;
    if (costMoney_) setText("Text_price", gameTools::groupedCount(*costMoney_));
}

void ActivityLuckyDrawView::drawMoney() {
    const auto state = g_luckyDrawData->held();
    if (!isOpen_) return toast("actIsClosed");
    if (costMoney_ && g_PlayerMode->getDiamonds() < *costMoney_) return toast("no_enough_money");
    if (state && state->times >= mostDraws) return toast("drawCountUsedOut");

    const Reply reply = g_vhHttp->ask("Lottery/quickMoney");
    // If only the answer was lost, the draw has counted, and the next one costs more than the page says.
    if (!reply) return g_luckyDrawData->RequestData_Async();
    g_luckyDrawData->countDraw();
    reveal(static_cast<int>(reply.data["gem_num"].integer()));
}

void ActivityLuckyDrawView::reveal(int amount) {
    constexpr double beat = 0.16;
    // The old sequence must stop before it can halt the new digits, and its win must be told
    // before won_ is overwritten.
    stop(revealing_);
    tellOfWin();  // of the last draw, if its digits still roll
    won_ = amount;
    std::vector<stage::Action> steps{stage::delay(0.2)};
    // Only the digits are capped; won_ keeps the full amount.
    int rest = std::clamp(amount, 0, 99999);
    // Goes from the last digit to the first: 1234 puts 4 into slot 5 and 0 into slot 1. Slot 5
    // stops after 0.36 seconds, slot 1 after 1 second, and the award follows at 1.16.
    for (int slot = digits; slot >= 1; --slot, rest /= 10) {
        auto& digit = ui(slotName(slot)).get<Label>("Text_digit");
        digit.setText(std::to_string(rest % 10));
        digit.setVisible(false);
        Node& roll = ui(slotName(slot)).get("Panel_roll");
        roll.removeChildren();
        playOn(roll, digitAnimation, "XunHuan").setSpeed(1 + slot * 0.07);
        steps.insert(steps.end(), {stage::delay(beat), stage::call([this, slot] { stopDigit(slot); })});
    }
    steps.push_back(stage::delay(beat));
    steps.push_back(stage::call([this] {
        tellOfWin();
        fireworks::show();
    }));
    revealing_ = run(stage::sequence(std::move(steps)));
}

void ActivityLuckyDrawView::tellOfWin() {
    constexpr int gem = 10700;
    // Setting won_ to 0 in the same step keeps the end of the sequence, the next draw and onExit
    // from announcing one win twice.
    if (won_ > 0) AwardsToast::show({{Consts::DropType::Resource, gem, std::exchange(won_, 0)}});
}

void ActivityLuckyDrawView::stopDigit(int slot) {
    Node& roll = ui(slotName(slot)).get("Panel_roll");
    Node& digit = *ui(slotName(slot)).child("Text_digit");
    // The landing animation carries a copy, since the label itself has to stay in its panel. The
    // clone is made from a hidden label and must be shown explicitly; the label takes over when
    // the animation is done.
    const NodePtr copy = digit.clone();
    copy->setVisible(true);
    copy->setAnchor(0.5, 0.5);
    copy->setPosition(0, 0);

    roll.removeChildren();
    stage::Armature& landing = playOn(roll, digitAnimation, "ChuXian");
    landing.dress("Layer2", copy);
    playAndGo(landing, "ChuXian", [&digit] { digit.setVisible(true); });
}
