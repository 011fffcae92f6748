/*
 * Runs a game of nine cards in which each further card costs more jade than the one before. The
 * rows of the chest lie open until the server accepts restartPai; shuffle then hides them, and a
 * tap leads through touchFanPai and pay to reveal, with the server naming the row that turns up.
 * These steps share state_: isStart chooses between the open and the hidden display, and the size
 * of drawData sets the next price and the caption of the quit button. A game already under way
 * continues when its state is passed to the constructor.
 */
#include "game/contests/CardGame.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "doors/items.h"
#include "game/contests/contestParts.h"
#include "host/random.h"
#include "kit/DropItemView.h"
#include "kit/HelpInfoBox.h"
#include "kit/airBox.h"
#include "kit/msgBox.h"
#include "kit/playOn.h"
#include "kit/rewardStrip.h"
#include "state/format.h"
#include "state/money.h"

namespace {

using contests::middleOf;
using contests::numbered;
using contests::Sound;

// The first card is free, the second costs 1, and from there the price doubles: with three cards
// open the next costs 4. All nine together cost 255.
constexpr int GYCost[] = {0, 1, 2, 4, 8, 16, 32, 64, 128};  // jade for the next card, by open cards
// Taken from the price table, so there is one price for each card. The layout must offer card_1 to
// card_9 to match.
constexpr int cards = std::size(GYCost);
constexpr int award = 1, firstFrame = 1005201, criticalFrame = 1005205;

// The open side of a card, in the layout "turntable_card".
struct Face {
    std::shared_ptr<BaseWidget> node;
    std::string iconPath{};  // empty on a critical card
};

Face createShowItem(const data::Chest& row, bool isCreateFx) {
    constexpr int multipliers[] = {2, 3, 5, 8, 10}, firstMultiplier = 1019016;
    Face face{contests::cell("turntable_card")};
    BaseWidget& node = *face.node;
    node.setAnchor(0, 0);
    node.setPicture("Image_1_0", criticalFrame);
    if (row.type != award) {
        // A multiplier of 5 is found at index 2 and gives picture 1019018. A value outside the
        // list leaves the picture of the layout as it is.
        if (const auto known = std::ranges::find(multipliers, row.value); known != std::end(multipliers))
            node.setPicture("Image_22", firstMultiplier + static_cast<int>(known - multipliers));
        if (isCreateFx) playOn(node, "Effecy_DaZhuanPanBaoXiangXunHuan");
    } else if (const auto drops = contentsOf({row.value}); !drops.empty()) {
        // One card has room for one item, so the first of the drop represents it.
        const DropItemView view(drops.front());
        face.iconPath = view.getIconPath();
        // Rank 1 gives frame 1005201 and rank 5 gives 1005205. Higher ranks are held at that last
        // frame.
        node.setPicture("Image_1_0", std::min(firstFrame + view.getRank() - 1, criticalFrame));
        node.ui<Image>("Image_22").setPath(face.iconPath);
        node.setText("Text_count", gameTools::groupedCount(view.getCount()));
        node.setText("name", view.getName());
    }
    return face;
}

// Lists the rows of the chest. Those that have turned up are ticked off.
class ActivitySurplusShow : public BaseLayer {
public:
    explicit ActivitySurplusShow(const CardGame::State& game) {
        loadUI("turntable_main3_list");
        closeOn("mask");
        const auto rows = data::cardsOf(game.chestId);
        for (std::size_t i = 0; i < rows.size() && i < cards; ++i) {
            // The search goes over the row ids and ignores the positions, because after the
            // shuffle a card's position no longer tells which row it hides.
            const bool opened =
                std::ranges::any_of(game.drawData, [&](const auto& open) { return open.second == rows[i]->id; });
            ui(numbered("Panel_", i + 1)).add(createShowItem(*rows[i], false).node)->ui("Image_21").setVisible(opened);
        }
    }
};

}  // namespace

// The tap handlers sit on the card places themselves. showCard and reveal replace only the
// children of a place, so the handlers are wired just once.
CardGame::CardGame(State state, std::function<void()> quit) : state_(std::move(state)), quit_(std::move(quit)) {
    LoadUI("turntable_cards");
    setAnchor(0, 0);
    actOn("Button_1", [] { HelpInfoBox::show(13); });
    actOn("Button_3", [this] { restartPai(); });
    actOn("Button_fq", [this] { gamQuit(); });
    actOn("Button_ck", [this] { openWindow<ActivitySurplusShow>(state_); });
    for (int position = 1; position <= cards; ++position) {
        actOn(card(position), [this, position] { touchFanPai(position); });
        showCard(position);
    }
    changeBtn();
}

Node& CardGame::card(int position) const { return ui(numbered("card_", position)); }

// Draws one card from state_: the row of the same number before the shuffle, the row that turned
// up for an open card, or the running effect for a closed one. Without a matching row the place
// stays empty.
void CardGame::showCard(int position) {
    Node& place = card(position);
    place.removeChildren();
    const data::Chest* row = nullptr;
    if (!state_.isStart) {
        if (const auto rows = data::cardsOf(state_.chestId); position <= std::ssize(rows)) row = rows[position - 1];
    } else if (const auto open = state_.drawData.find(position); open != state_.drawData.end()) {
        row = g_data->chest.find(open->second);
    } else {
        playOn(place, "Effect_DaZhuanPanBaoXiangDiPaiXunHuan");
    }
    if (row) place.add(createShowItem(*row, state_.isStart).node);
}

// Reads both isStart and drawData, so it has to run after either of them changes.
void CardGame::changeBtn() {
    ui("Button_3").setVisible(!state_.isStart);
    ui("Button_fq").setVisible(state_.isStart);
    ui<Button>("Button_fq").setCaption(g_tr(std::ssize(state_.drawData) >= cards ? "zhuanpanOver" : "zhuanpanQuit"));
}

void CardGame::restartPai() {
    const auto answered = [this](const Reply& reply) {
        if (reply) shuffle();
    };
    post("Lottery/startDrawCard", Json::object(), answered, Busy::yes);
}

void CardGame::shuffle() {
    // Set before the cards are drawn again below, because showCard would otherwise lay the rows
    // open once more.
    state_.isStart = true;
    changeBtn();
    // Until the deck animation ends, the player can neither quit nor reach the cards.
    ui<Button>("Button_fq").setEnabled(false);
    ui("Panel_cards").setVisible(false);
    contests::sound(Sound::card);
    stage::Armature& deck = playOn(ui("Panel_huoqu"), "Effect_DaZhuanPanBaoXiangXiPai");
    later(deck.seconds("Animation1"), [this, &deck] {
        deck.remove();
        for (int position = 1; position <= cards; ++position) showCard(position);
        ui("Panel_cards").setVisible(true);
        ui<Button>("Button_fq").setEnabled(true);
    });
}

void CardGame::touchFanPai(int position) {
    if (!state_.isStart) return toast("zhuanpanXiPai");
    const std::size_t open = state_.drawData.size();
    // Also guards the price lookup: with nine open cards the index would be 9, one past the end of
    // GYCost.
    if (open >= cards || state_.drawData.contains(position)) return;
    const int cost = GYCost[open];
    g_msgBox->confirm(
        open == 0 ? g_tr("zhuanpanFanPaiFree") : g_tr("zhuanpanFanPai", {{"count", gameTools::groupedCount(cost)}}),
        bound([this, position, cost] { pay(position, cost); }));
}

// The jade is counted after the player has agreed to the price, so it is the balance at that
// moment that decides.
void CardGame::pay(int position, int cost) {
    using Consts::AllCurrencyType::Gouyu;
    if (gameTools::getPlayerCurrencyCount(Gouyu) < cost)
        return g_msgBox->confirm(g_tr("zhuanpanItemNoEnoughGY"), [] { UseResourceView::show(Gouyu); });
    const auto answered = [this, position](const Reply& reply) {
        if (!reply) return;
        // Limits the number of flying pictures and nothing else: 300 copies are shown as 40. The
        // clamp works on the 64-bit number, before it is narrowed to int.
        constexpr std::int64_t mostCopies = 40;
        reveal(position, static_cast<int>(reply.data["chest"]["id"].integer()),
               static_cast<int>(std::clamp<std::int64_t>(reply.data["times"].integer(1), 1, mostCopies)));
    };
    post("Lottery/playerDraw", {{"position", position}}, answered, Busy::yes);
}

void CardGame::reveal(int position, int row, int times) {
    // Recorded first, since changeBtn counts the open cards and changes the quit caption at the
    // ninth.
    state_.drawData[position] = row;
    changeBtn();
    Node& place = card(position);
    place.removeChildren();
    contests::flash(place, "Effecy_DaZhuanPanBaoXiangDianKai", middleOf(place));
    const data::Chest* shown = g_data->chest.find(row);
    if (!shown) return;
    const Face face = createShowItem(*shown, true);
    contests::sound(face.iconPath.empty() ? Sound::critical : Sound::card);
    place.add(face.node)->setOpacity(0);
    face.node->run(stage::fadeIn(1));
    // Waits for the one-second fade-in to finish. A critical card has no icon, so nothing flies
    // from it.
    if (!face.iconPath.empty())
        later(1, [this, &place, icon = face.iconPath, times] { itemFly(icon, place.toWorld(middleOf(place)), times); });
}

void CardGame::itemFly(const std::string& icon, Vec2 from, int times) {
    Node& table = ui("Panel_huoqu");
    // If the bag button has no position, the pictures fly to height 0, straight in line with the
    // card.
    const Vec2 bag = mainSurfaceMenu::getBagBtnPos().value_or(Vec2{from.x, 0});
    const auto fly = [&](Vec2 start, double side, double rests, double takes) {
        const auto copy = std::make_shared<Image>(icon);
        // The copy has to join the scene before it is placed, because its parent supplies the
        // coordinate space. It lives outside this widget and removes itself at the end of its
        // flight.
        g_sceneManager->addNodeForSceneEffect(copy);
        copy->setSize({side, side});
        copy->setAnchor(0.5, 0.5);
        copy->setPosition(copy->parent()->toNode(start));
        copy->setScale(0.3);
        copy->run(stage::eased(stage::scaleTo(0.25, 1), stage::backOut));
        copy->run(stage::sequence(
            {stage::delay(rests), stage::moveTo(takes, copy->parent()->toNode(bag)), stage::removeSelf()}));
    };
    contests::sound(Sound::prize);
    if (times == 1) return fly(from, 90, 1, 0.15);
    contests::flash(table, "Effect_DaZhuanPanBaoXiangXiPaiBaoZha", middleOf(table));
    for (int i = 0; i < times; ++i) {
        const Vec2 spot{table.width() * host::random(5, 95) / 100, table.height() * host::random(5, 95) / 100};
        // The copies start at random spots and take different times, so they arrive one after
        // another: a random 50 makes a flight of 0.15 seconds.
        fly(table.toWorld(spot), 72, 1.25, 0.1 + host::random(1, 150) / 1000.0);
    }
}

void CardGame::gamQuit() {
    const auto quit = [this] {
        const auto answered = [this](const Reply& reply) {
            if (reply) quit_();
        };
        post("Lottery/quitDrawCard", Json::object(), answered, Busy::yes);
    };
    // With all nine cards open there is nothing left to give up, so the question is skipped.
    if (std::ssize(state_.drawData) >= cards) return quit();
    g_msgBox->confirm(g_tr("zhuanpanFangQi"), bound(quit));
}
