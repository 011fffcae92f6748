#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/items.h"
#include "doors/lord.h"
#include "doors/shop.h"
#include "host/clock.h"
#include "stage/widgets.h"
#include "standin/records.h"
#include "standin/rules.h"
#include "state/AllianceShop.h"
#include "state/BagMode.h"
#include "state/PlayerMode.h"
#include "state/PlayerShop.h"
#include "state/ShopMarketData.h"
#include "state/VIPMode.h"
#include "state/format.h"
#include "state/money.h"
#include "state/requestManager.h"
#include "tests/play/markup.h"
#include "tests/play/worlds.h"
#include "tests/state/state.h"

namespace shops_test {

using namespace Consts::AllCurrencyType;
namespace Type = Consts::ShopType;

long long held(int item) { return g_BagMode->findItemNumberById(item); }
long long gems() { return g_PlayerMode->getDiamonds(); }

// The first good in the list. The list may be longer than the window.
void tapGood(Play& play) {
    const auto* list = dynamic_cast<stage::ListView*>(play.find("ListView_1"));
    ASSERT_TRUE(list && list->count() > 0);
    const stage::Node& cell = *list->row(0)->children().front();
    play.tapAt(cell.toWorld({cell.width() / 2, cell.height() / 2})).wait(0.1);
}

// ---- shops

TEST(Shop, SellsWhatATabHoldsAsOftenAsItIsPaid) {
    Play play(aGrownPlayer());
    ShopLayer::open(Type::NORMAL);
    play.wait(0.5).tap("tab_2").wait(0.5);
    const auto goods = g_playerShop->GetShopItemDataList(2);
    ASSERT_FALSE(goods.empty());
    EXPECT_TRUE(play.sees(g_tr(g_data->item.find(goods.front()->ItemConfigId)->item_name)));

    // The amount starts at 1, so two taps on plus order 3. The gems are read only after that,
    // right before the purchase, so the difference is the price of this order alone.
    tapGood(play);
    play.tap("btn_plus").tap("btn_plus");
    const long long before = gems();
    play.tap("btn_buy").wait(0.1);
    const standin::Json& asked = play.server.last("Player/shopBuy");
    EXPECT_EQ(asked["itemNum"], 3);
    // The good is looked up by the id that was sent, because the first cell on the screen need not
    // be the first entry of the data list.
    const ShopItemPtr good = g_playerShop->GetShopItemDataByShopId(asked["shopId"].get<int>());
    ASSERT_TRUE(good);
    EXPECT_EQ(before - gems(), 3 * good->getPrice());
    EXPECT_FALSE(play.shows("btn_buy"));
}

// The two halves need each other: the text must show on the strategy tab and be gone on tab_1,
// otherwise a text that is simply always there would pass.
TEST(Shop, SaysWhyATabIsEmpty) {
    Play play(aNewPlayer());
    ShopLayer::open(Type::NORMAL, ShopLayer::strategy);
    play.wait(0.5);
    EXPECT_TRUE(seesRich("暂无货物"));
    play.tap("tab_1").wait(0.5);
    EXPECT_FALSE(seesRich("暂无货物"));
}

TEST(Shop, NeverOrdersMoreThanThePlayerCanPayOrUse) {
    Play play(aGrownPlayer());
    // The good is built by hand and is in no shop, so its stock of 3 and its price are known
    // exactly. The window gets it directly.
    const auto good = std::make_shared<ShopItemData>();
    good->ShopType = Type::ALLIANCE_PLAYER;
    good->Type = Consts::DropType::Props;
    good->ItemConfigId = 20701;
    good->Count = 3;
    good->CostType = Gold;
    good->setPrice(1);
    // Types a text, reports the end of editing as the return key would, and gives back what the
    // box then holds. The correction is expected at that event, so the box is read only after it.
    const auto typed = [&](const char* text) {
        play.type("TextField_1", text);
        auto* box = dynamic_cast<stage::EditBox*>(play.find("TextField_1"));
        box->edited(stage::EditEvent::returned);
        return box->text();
    };
    ShopBuyAlertLayer::open(good);
    play.wait(0.1);
    // The stock of 3 caps the 500. Text that is no number and an amount of zero both become 1, the
    // smallest order.
    EXPECT_EQ(typed("500"), "3") << "more than the store has";
    EXPECT_EQ(typed("abc"), "1");
    EXPECT_EQ(typed("0"), "1");
    play.tap("btn_close");

    // The same object gets a price far beyond what the player owns, and the window is opened anew
    // to show it. Dividing by the price unit keeps the argument in the scale that setPrice takes.
    // No request may leave the client.
    good->setPrice(1'000'000'000 / data::priceUnit);
    ShopBuyAlertLayer::open(good);
    play.wait(0.1).tap("btn_buy").wait(0.1);
    EXPECT_EQ(play.server.count("Guild/shopBuy"), 0) << "too dear";
}

// A grown player whose alliance store holds a single piece of one good, with plenty of guild
// coins. With one piece, a single purchase empties the store, which the tests below rely on.
PreparedWorld oneGoodInStore() {
    return aGrownPlayer([](standin::Player& player) {
        player["GuildShop"] = {{{"id", 1}, {"item_id", 20701}, {"num", 1}}};
        player["Player"]["guild_coin"] = 90000;
    });
}

TEST(AllianceStore, IsFilledByOfficersAndEmptiedByMembers) {
    Play play(oneGoodInStore());
    ShopLayer::open(Type::ALLIANCE_PLAYER);
    play.wait(0.5);
    EXPECT_TRUE(play.sees(g_tr("allianceShop")));
    EXPECT_TRUE(play.sees(g_tr("shopInStock", {{"count", "1"}})));
    tapGood(play);
    play.tap("btn_buy").wait(0.5);
    EXPECT_EQ(play.server.count("Guild/shopBuy"), 1);
    EXPECT_FALSE(play.shows("Panel_goods")) << "the last one is sold";

    // Read after the first purchase, so that only the one on the second tab counts. That one costs
    // honour and puts a good into the store: the list was emptied by the member's purchase, so it
    // ends with exactly one entry.
    const long long honour = gameTools::getPlayerCurrencyCount(AllianceHonor);
    play.tap("tab_2").wait(0.5);
    tapGood(play);
    play.tap("btn_buy").wait(0.5);
    EXPECT_LT(gameTools::getPlayerCurrencyCount(AllianceHonor), honour);
    EXPECT_EQ(AllianceShop::getShopItemList().size(), 1u);
}

TEST(AllianceStore, ShowsEachGoodOnceWhenItIsAskedForTwice) {
    Play play(oneGoodInStore());
    ShopLayer::open(Type::ALLIANCE_PLAYER);
    // Makes the client ask again while the first request is still under way. Both answers then
    // arrive during the wait, and the second must replace the rows of the first instead of adding
    // to them.
    g_requestManager->caughtUp();  // before the first answer
    play.wait(0.5);
    EXPECT_EQ(dynamic_cast<const stage::ListView&>(*play.find("ListView_1")).count(), 1);
}

TEST(AllianceStore, CountsWhatWasBoughtThoughTheAnswerWasLost) {
    Play play(oneGoodInStore());
    ShopLayer::open(Type::ALLIANCE_PLAYER);
    play.wait(0.5);
    tapGood(play);
    // The server carries out the purchase, but its answer is cut off. The client has to find out
    // by itself that the store is empty, and the longer wait leaves it time for that.
    play.server.misbehave({.path = "shopBuy", .kind = standin::World::Mischief::cut});
    play.tap("btn_buy").wait(3);
    EXPECT_FALSE(play.shows("Panel_goods")) << "the last one is sold";

    // The message about the lost answer is closed first, because it would catch the tap on the
    // tab. Then the same is tried with the officers' purchase, where the honour must have dropped
    // and the new amount must be on the screen.
    play.tap("btn_ok").wait(0.5).tap("tab_2").wait(0.5);
    const long long before = gameTools::getPlayerCurrencyCount(AllianceHonor);
    tapGood(play);
    play.server.misbehave({.path = "shopStock", .kind = standin::World::Mischief::cut});
    play.tap("btn_buy").wait(3);
    const long long left = gameTools::getPlayerCurrencyCount(AllianceHonor);
    EXPECT_LT(left, before);
    EXPECT_TRUE(play.sees(gameTools::groupedCount(left)));
}

TEST(Market, SellsEachSlotOnceAndAsksGemsForMoreThanThreeRefreshes) {
    // Two refreshes are already used, so the next one is the third and still free, and the one
    // after it costs gems.
    Play play(aGrownPlayer([](standin::Player& player) { player["PlayerMarket"]["counter"] = 2; }));
    ShopMarketLayer::open();
    play.wait(0.5);
    // A copy from before the purchase. Buying removes the slot from the market's data, so the old
    // size has to be kept for the comparison.
    const auto slots = g_shopMarketData->GetData()->market_ids;
    tapGood(play);
    play.tap("btn_buy").wait(0.5);
    EXPECT_EQ(play.server.count("market/buy"), 1);
    EXPECT_EQ(g_shopMarketData->GetData()->market_ids.size(), slots.size() - 1);

    const long long before = gems();
    // The counter goes from 2 to 3 without a charge, then btn_refresh stands in place of btn_free
    // and takes 10 gems for the step from 3 to 4.
    play.tap("btn_free").wait(0.5);
    EXPECT_EQ(gems(), before);
    play.tap("btn_refresh").wait(0.5);
    EXPECT_EQ(gems(), before - 10);
    EXPECT_EQ(g_shopMarketData->GetData()->counter, 4);
}

TEST(Market, SellsTodaysSpecialAndNoOtherOne) {
    Play play(aGrownPlayer());
    // The market is read afresh in each pass, and the reload at the end of the first pass provides
    // the goods for the second. What the last reload brings isn't checked.
    for (const char* when : {"at first", "after a refresh"}) {
        const auto market = g_shopMarketData->GetData();
        std::vector<int> specials;
        for (const auto& [slot, id] : market->market_ids)
            if (g_data->market.find(id)->type == 2) specials.push_back(id);
        // Comparing whole lists checks two things at once: there is exactly one special among the
        // slots, and it is the one the market names. A second special or none at all fails too.
        EXPECT_EQ(specials, std::vector{market->special_id}) << when;
        g_vhHttp->ask("market/reload");
    }
}

TEST(Market, SellsNothingUnseenAfterMidnight) {
    Play play(aGrownPlayer());
    ShopMarketLayer::open();
    play.wait(0.5);
    tapGood(play);
    // A full day is skipped with the purchase window open, so midnight passes whatever the hour
    // was. The tap on the old good must send nothing and close the window.
    play.skip(86400).tap("btn_buy").wait(0.5);
    EXPECT_EQ(play.server.count("market/buy"), 0) << "another good lies in that slot by now";
    EXPECT_FALSE(play.shows("btn_buy"));
}

// ---- VIP

TEST(Vip, IsActivatedWithAnItemFromTheShop) {
    // Without the buff VIP is inactive, and without the three items the player has none to use, so
    // the way to activation leads through the shop.
    Play play(aGrownPlayer([](standin::Player& player) {
        player["PlayerBuff"].erase("vip_active");
        for (const char* item : {"23001", "23002", "23003"}) player["PlayerItem"].erase(item);
    }));
    VIPMainLayer::open();
    play.wait(0.1);
    EXPECT_TRUE(play.shows("btn_inactive"));
    play.tap("btn_inactive").wait(0.1).tap("btn_buy").wait(0.5);

    // An item that was bought but couldn't be used lies in the bag, and isn't sold a second time.
    play.server.answers["item/use"] = [](standin::Call&) { throw standin::Refused{standin::requirementMissing}; };
    play.tap("btn_ok2").wait(0.5);
    EXPECT_EQ(play.server.count("Player/shopBuy"), 1);
    EXPECT_TRUE(play.shows("btn_use"));
    // Lifts the refusal, so the second try succeeds with the item already in the bag. The number
    // of purchases must stay at 1.
    play.server.answers.clear();
    play.tap("btn_use").wait(0.5).tap("btn_ok2").wait(0.5);
    EXPECT_EQ(play.server.count("Player/shopBuy"), 1);
    EXPECT_GT(VIPMode::getVipLeftTime(), 3600);

    play.tapAt({20, 700}).wait(0.1);
    EXPECT_TRUE(play.shows("btn_active"));
}

TEST(Vip, IsShownAsActiveAlsoWhenTheAnswerWasLost) {
    // The items stay in the bag here, unlike in the test above, so the window offers btn_use at
    // once and no purchase comes first.
    Play play(aGrownPlayer([](standin::Player& player) { player["PlayerBuff"].erase("vip_active"); }));
    VIPMainLayer::open();
    // Set before the item is used, so that the answer to that very request is lost. The buff then
    // exists on the server only, until the client asks again.
    play.server.misbehave({.path = "/use", .kind = standin::World::Mischief::cut});
    play.wait(0.1).tap("btn_inactive").wait(0.1).tap("btn_use").wait(0.5).tap("btn_ok2").wait(1).tap("btn_ok").wait(1);
    play.tapAt({20, 700}).wait(0.1);
    EXPECT_TRUE(play.shows("btn_active"));
}

TEST(Vip, EndsWhileTheWindowIsOpen) {
    // The buff runs out 20 seconds after the player is prepared. Waiting 21 seconds passes that
    // moment while the window stays open, and it has to change without being opened again.
    Play play(aGrownPlayer([](standin::Player& player) {
        player["PlayerBuff"]["vip_active"] = {{"v", 1},
                                              {"tmp", {{{"v", 1}, {"expire_time", host::clock::seconds() + 20}}}}};
    }));
    VIPMainLayer::open();
    play.wait(0.1);
    EXPECT_TRUE(play.shows("btn_active"));
    play.wait(21);
    EXPECT_TRUE(play.shows("btn_inactive"));
}

TEST(Vip, ComparesLevelsUpToTheLastTwo) {
    Play play(aGrownPlayer([](standin::Player& player) {
        // The experience of 5,000,000 lies above the last threshold, and the display must stop at
        // 4,000,000 instead of running past it.
        player["Player"]["vip_level"] = 12;
        player["Player"]["vip_exp"] = 5000000;
    }));
    VIPMainLayer::open();
    play.wait(0.1);
    EXPECT_TRUE(play.sees("4,000,000/4,000,000"));
    EXPECT_TRUE(play.sees("VIP11"));
    // The last page already compares from VIP11, so the first step to the left changes nothing
    // visible and only the second reaches VIP10.
    play.tap("btn_left");
    EXPECT_TRUE(play.sees("VIP11")) << "pages 11 and 12 are the same";
    play.tap("btn_left");
    EXPECT_TRUE(play.sees("VIP10"));
}

// ---- codes and potions

TEST(GiftCode, IsTrimmedSentAndTakenOnce) {
    Play play(aGrownPlayer());
    RedeemCodeLayer::open();
    // Only spaces are left with nothing after trimming, so no request goes out. The later code is
    // sent without the spaces around it.
    play.type("TextField_1", "   ").tap("btn_ok");
    EXPECT_EQ(play.server.count("Player/useCdk"), 0);
    play.type("TextField_1", "wrong").tap("btn_ok").wait(0.1);
    EXPECT_TRUE(play.shows("TextField_1")) << "to be corrected";
    const long long before = held(20702);
    play.type("TextField_1", " QINGYUN ").tap("btn_ok").wait(0.1);
    EXPECT_EQ(play.server.last("Player/useCdk")["cdk"], "QINGYUN");
    EXPECT_EQ(held(20702), before + 5);
    EXPECT_FALSE(play.shows("TextField_1"));
    EXPECT_TRUE(play.shows("btn_off")) << "the list of rewards";
}

TEST(Potions, FillUpWhatIsMissingAndNoMore) {
    Play play(aGrownPlayer([](standin::Player& player) {
        player["PlayerItem"] = {{"22501", {{"id", 22501}, {"item_id", 22501}, {"num", 5}}}};
        player["Player"]["move_in_time"] = 0;
        player["Player"]["move"] = 0;
    }));
    // The limit is known only once the game runs, so the move points are set on the server
    // afterwards, and RequestData brings them to the client.
    const int cap = g_PlayerMode->getLimitMove();
    for (auto& [uuid, player] : play.server.players) player["Player"]["move"] = cap - 15;
    g_PlayerMode->RequestData();
    int used = 0;
    UsePropsLayer::createLayer(UsePropsLayer::MOVE, [&] { ++used; });
    play.wait(0.1).tap("btn_use").wait(0.1);
    // 15 points are missing and a potion gives 10, so the window proposes 2: one would leave 5
    // missing. That leaves 5 - 2 = 3 potions, and with the points full the next tap sends nothing.
    EXPECT_EQ(play.server.last("item/use")["itemNum"], 2);
    EXPECT_EQ(used, 1);
    EXPECT_EQ(held(22501), 3);
    play.tap("btn_use").wait(0.1);
    EXPECT_EQ(play.server.count("item/use"), 1) << "nothing is missing";
}

TEST(Potions, SayThatTheLordHasTheLastLevel) {
    Play play(aGrownPlayer());
    const data::Master& top = g_data->master.back();
    // Changed on the server after the start, hence the request before the window opens.
    play.player()["Player"].update({{"level", top.level}, {"current_exp", top.exp}, {"next_exp", top.exp}});
    g_PlayerMode->RequestData();
    UsePropsLayer::createLayer(UsePropsLayer::EXP);
    EXPECT_TRUE(seesRich(g_tr("MasterTalentNextLvMaxStr")));
}

TEST(Potions, GiveAllThatTheyPromise) {
    Play play(aGrownPlayer([](standin::Player& player) {
        player["PlayerItem"] = {{"22501", {{"id", 22501}, {"item_id", 22501}, {"num", 5}}}};
        player["Player"].update({{"move", 90}, {"move_in_time", host::clock::seconds() - 1}});
    }));
    const int before = g_PlayerMode->getMove().points;
    // Used from the bag, all five are drunk even beyond the limit: 5 times 10 adds 50.
    BagActions::itemUse(22501, 5);
    EXPECT_EQ(held(22501), 0);
    // Makes sure that the test really goes over the limit; otherwise the next checks would prove
    // nothing.
    EXPECT_GT(before + 50, g_PlayerMode->getLimitMove());
    EXPECT_EQ(g_PlayerMode->getMove().points, before + 50);
    // An hour later the surplus must still be there: points above the limit neither grow nor get
    // cut back to it.
    play.skip(3600);
    ASSERT_TRUE(g_PlayerMode->RequestData());
    EXPECT_EQ(g_PlayerMode->getMove().points, before + 50);
}

TEST(Potions, CountWhatWasDrunkThoughTheAnswerWasLost) {
    Play play(aGrownPlayer([](standin::Player& player) {
        player["PlayerItem"] = {{"22501", {{"id", 22501}, {"item_id", 22501}, {"num", 5}}}};
        player["Player"]["move_in_time"] = 0;
        player["Player"]["move"] = 0;
    }));
    UsePropsLayer::createLayer(UsePropsLayer::MOVE);
    // Two taps on minus bring the amount from 5 to 3, so 5 - 3 = 2 potions remain although the
    // answer is lost. The next order is then for 1, and not for the old 3 again.
    play.wait(0.1).tap("btn_minus").tap("btn_minus");
    play.server.misbehave({.path = "item/use", .kind = standin::World::Mischief::cut});
    play.tap("btn_use").wait(1).tap("btn_ok").wait(2);
    EXPECT_EQ(held(22501), 2);
    play.tap("btn_use").wait(0.1);
    EXPECT_EQ(play.server.last("item/use")["itemNum"], 1);
}

}  // namespace shops_test
