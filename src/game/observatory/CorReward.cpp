/*
 * Shows the results of a draw one after another and works out what a further draw costs. The
 * constructor trims the list, sets title, price and buttons and then schedules step, which reveals
 * one reward, moves next_ on and schedules itself again until finish shows the buttons. A god's
 * token makes a longer stop for its portrait. The window draws nothing itself: btn_again and
 * btn_confirm call the functions that the caller put into DrawResult. The observatory's pages use
 * priceOfAgain for their own labels too, so both places follow the same rules.
 */
#include "game/observatory/CorReward.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "core/resManager.h"
#include "data/prices.h"
#include "data/tables.h"
#include "doors/guide.h"
#include "kit/DropItemView.h"
#include "kit/playOn.h"
#include "state/BagMode.h"
#include "state/PlayerInfoData.h"
#include "state/format.h"

namespace {

constexpr std::size_t slotsInRow = 5, slotCount = 11;
constexpr double beat = 0.2, flight = 0.3;
constexpr int gemIcon = 1999007;

DrawPrice inGems(long long gems) { return {gameTools::groupedCount(gems), gemIcon}; }

DrawPrice byCostRow(int id) { return inGems(data::priceOfRow(id).num); }

int iconOf(int item) {
    const data::Item* row = g_data->item.find(item);
    return row ? row->res_icon : 0;
}

// One ticket is enough to be offered instead of gems. The count shown is the number held, not the
// number that the draw uses up.
DrawPrice ticketsOr(int ticket, int icon, DrawPrice otherwise) {
    const long long held = g_BagMode->findItemNumberById(ticket);
    return held > 0 ? DrawPrice{"x" + gameTools::groupedCount(held), icon} : otherwise;
}

// The stars can be read three times a day. The first reading is free, and each further one costs more.
DrawPrice astrologyPrice() {
    const auto info = g_playerInfoData->GetData();
    // Missing player data counts as no reading yet. After 1 reading the price is 200, after 2 it
    // is 500, and after 3 possible turns false.
    const int drawn = info ? info->bowl_type1_cnt_cur_day : 0;
    DrawPrice price = inGems(drawn <= 1 ? 200 : 500);
    price.possible = drawn < 3;
    return price;
}

bool isGodArmour(const data::DropTriple& reward) { return reward.id >= 51001 && reward.id <= 51006; }

}  // namespace

DrawPrice priceOfAgain(const DrawResult& draw) {
    constexpr int meteorTicket = 52002, wheelTicket = 52003, offering = 52005;
    constexpr int meteorTicketIcon = 1010124, wheelTicketIcon = 1999988, oneMeteor = 10004, tenMeteors = 10005;
    const bool ten = draw.times == 10;
    switch (draw.tab) {
        case DrawResult::astrology:
            return draw.freeTimes > 0 ? DrawPrice{g_tr("queue_free")} : astrologyPrice();
        case DrawResult::meteor:
            // Ten meteors at once cost gems; free draws and tickets count for a single one.
            if (ten) return byCostRow(tenMeteors);
            return draw.freeTimes > 0 ? DrawPrice{g_tr("queue_free")}
                                      : ticketsOr(meteorTicket, meteorTicketIcon, byCostRow(oneMeteor));
        case DrawResult::wheel:
            // gem is the price of one turn here, so 30 becomes 300 for ten. For the sacrifice
            // below it is the price of the whole draw.
            return ten ? inGems(draw.gem * 10LL) : ticketsOr(wheelTicket, wheelTicketIcon, inGems(draw.gem));
        case DrawResult::sacrifice:
            return ten ? inGems(draw.gem) : ticketsOr(offering, iconOf(offering), inGems(draw.gem));
        case DrawResult::generic:
            break;
    }
    // Ten at once, or a draw without an item, is priced in gems. Otherwise the item counts only if
    // enough is held: with 3 needed and 7 held the text is 3(7), with 2 held the price is in gems
    // again.
    if (ten || !draw.itemId) return inGems(draw.gem);
    const long long held = g_BagMode->findItemNumberById(draw.itemId);
    if (held < draw.itemNum) return inGems(draw.gem);
    return {gameTools::groupedCount(draw.itemNum) + "(" + gameTools::groupedCount(held) + ")", iconOf(draw.itemId)};
}

bool isGodToken(const data::DropTriple& reward) {
    return reward.type == Consts::DropType::Props && reward.id >= 41001 && reward.id <= 41111;
}

CorReward::CorReward(DrawResult draw) : draw_(std::move(draw)) {
    loadUI("TheObservatory_Panel_list");
    // Without the cut, slotOf would ask for a panel beyond the eleventh.
    if (draw_.data.size() > slotCount) draw_.data.resize(slotCount);
    if (Node& slots = ui("Panel_slots"); draw_.data.size() <= slotsInRow)  // a single row is centred
        slots.setPosition(slots.position() - Vec2{0, slots.height() / 4});
    showTitle();

    const bool ten = draw_.times == 10;
    const DrawPrice price = priceOfAgain(draw_);
    ui<Button>("btn_again").setCaption(g_tr(ten ? "corMoreTenTimes" : "corMoreOneTimes"));
    ui<Button>("btn_again").setEnabled(price.possible);
    setText("Text_price", price.text);
    if (price.icon) setPicture("Image_price", price.icon);

    // The next draw is started before this window closes. closeWin is not called on this way, so
    // nextTen or nextOne has to do its own clean-up.
    actOn("btn_again", [this, again = ten ? draw_.nextTen : draw_.nextOne] {
        if (again) again();
        close();
    });
    actOn("btn_confirm", [this] {
        g_guideManager->execute();
        if (draw_.closeWin) draw_.closeWin();
        close();
    });
    stage::tapByBackKey(ui("btn_confirm"));
    later(0, [this] { step(); });
}

void CorReward::showTitle() {
    constexpr int soldWithMeteors = 230009;
    playOn(ui("Panel_header"), "Effect_ChouKa_HuoDeTextSaoGuang");
    const data::Drop* sold = g_data->drop.find(soldWithMeteors);
    // Only the meteor draw gets this title. The count is the entry's number times the draws, so 5
    // with ten draws gives 50.
    if (draw_.tab != DrawResult::meteor || !sold || sold->drop_data.empty()) return;
    const data::DropEntry& entry = sold->drop_data.front();
    const std::string name = std::make_shared<DropItemView>(entry.type, entry.id)->getName();
    const bool beginsWithDigit = name.find_first_of("0123456789") == 0;  // such a name would run into the count
    const std::string item = gameTools::groupedCount(entry.num * draw_.times) + (beginsWithDigit ? "×" : "") + name;
    setText("Text_bought", g_tr("corSucTitle", {{"item", item}, {"type", g_tr("coT2")}}));
}

Node& CorReward::slotOf(std::size_t reward) const {
    const std::size_t count = draw_.data.size();
    // One reward goes to slot 3, the middle of the row of five; two go to 2 and 4; more fill the
    // slots from 1.
    const std::size_t slot = count == 1 ? 3 : count == 2 ? 2 + 2 * reward : reward + 1;
    return ui("Panel_slot" + std::to_string(slot));
}

Vec2 CorReward::middleIn(const Node& node) const {
    const Node& content = ui("scale_node");
    return node.toNode(content.toWorld({content.width() / 2, content.height() / 2}));
}

void CorReward::step() {
    // An empty list ends here at once.
    if (next_ == draw_.data.size()) return finish();
    const data::DropTriple& reward = draw_.data[next_];
    Node& slot = slotOf(next_++);
    // next_ has moved on by now, so it counts from 1: the bonus is the eleventh reward, or the
    // second of two.
    const bool bonus = next_ == slotCount || (next_ == 2 && draw_.data.size() == 2);
    slot.get("Panel_bonus").setVisible(draw_.drawn && bonus);
    if (draw_.drawn && isGodArmour(reward)) playOn(slot.get("Panel_icon"), "Effect_WuJianBeiHouGuang");
    flyIn(slot, reward);
    if (isGodToken(reward))
        presentGod(slot, reward.id);
    else
        later(beat, [this] { step(); });
}

void CorReward::flyIn(Node& slot, const data::DropTriple& reward) {
    constexpr int sound = 5300002;
    Node& place = slot.get("Panel_icon");
    auto* icon = place.make<DropItemView>(reward);
    icon->enableTip();
    icon->setScale(0.1);
    icon->setPosition(middleIn(place));
    icon->run(stage::together({stage::moveTo(flight, {place.width() / 2, place.height() / 2}),
                               stage::scaleTo(flight, 1), stage::rotateBy(flight, 360)}));
    slot.get<Label>("Text_name").setText(icon->getName());
    if (draw_.drawn) g_musicManager->playEffect(soundPath(sound));
}

void CorReward::presentGod(Node& slot, int token) {
    constexpr double shownFor = 2;
    Node& place = slot.get("Panel_icon");
    playOnce(place, "Effect_ChouKaShenWuJianChuXian", "Effect_JiuGuanZhaoMuYinXiongRight");
    playOn(place, "Effect_ChouKaKaPai");
    // Scheduled before the lookup, so a token without a general does not stop the sequence. The 2
    // + 0.3 + 0.2 seconds leave time for the portrait to shrink into its slot before the next
    // reward.
    later(shownFor + flight + beat, [this] { step(); });

    const auto general = std::ranges::find(g_data->general, token, &data::General::piece_item_id);
    if (general == g_data->general.end()) return;
    Node& content = ui("scale_node");
    auto* portrait = content.make<Image>(resManager::getResPath(general->general_big_icon));
    portrait->setAnchor(0.5, 0.5);
    portrait->setPosition(middleIn(content));
    const Vec2 home = content.toNode(place.toWorld({place.width() / 2, place.height() / 2}));
    portrait->run(stage::sequence({stage::delay(shownFor),
                                   stage::together({stage::moveTo(flight, home), stage::scaleTo(flight, 0)}),
                                   stage::removeSelf()}));
}

void CorReward::finish() {
    constexpr int confirmInTutorial = 9999985;
    ui("Panel_buttons").setVisible(true);
    g_gameCommon->dispatchEvent(Consts::CustomEvent::DrawCardUpdateTip);
    g_guideManager->registComponent(confirmInTutorial, ui("btn_confirm"));
    g_guideManager->execute();
}

void showDraw(DrawResult draw) { openWindow<CorReward>(std::move(draw)); }
