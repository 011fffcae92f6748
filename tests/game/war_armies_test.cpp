// The screens of armies in a war. At home most of them work in the same way.
#include "core/localization.h"
#include "doors/army.h"
#include "doors/frame.h"
#include "game/army/DrillMode.h"
#include "game/army/PreCrossView.h"
#include "game/world/MapLayer.h"
#include "tests/play/in_battle.h"

namespace war_armies_test {

namespace siege = standin::siege;

// The first army has lost half its soldiers, and none are in reserve.
void bleed(InBattle& play) {
    // Changes the battle on the server; the screens opened afterwards show the losses. The empty
    // reserve keeps the army from being filled up for nothing in the guild war.
    play.change([](siege::Battle& battle) {
        battle.player().reserve = 0;
        for (siege::Unit& unit : battle.player().armies[0].units) unit.num /= 2;
    });
}

// The unit in the army's first place.
Person& tapFirst(Play& play, const char* button) {
    // The rows repeat the same button names, so the search starts in the first row and its left
    // place instead of the whole screen. The tap goes to the button's centre in world coordinates.
    const Node& node = play.find("rows")->children().front()->get("left").get(button);
    return play.tapAt(node.toWorld({node.width() / 2, node.height() / 2})).wait(0.5);
}

// Full is measured by what the unit's general can lead. The client must hold its units already, as
// the pointer is dereferenced.
bool firstUnitIsFull(const InBattle& play) {
    const PlayerArmyUnit& unit = play.war().units.held()->front();
    return unit.soldier_num == play.war().GetMaxArmyNum(unit.general_id);
}

TEST(WarArmies, InTheGuildWarSoldiersAreBoughtAndGeneralsChanged) {
    InBattle play(War::guild);
    bleed(play);
    DrillView::open(War::guild);
    play.wait(0.5);
    const int before = play.war().units.held()->front().soldier_num;
    // Changes the kind of soldiers and confirms without touching the slider, so the number must
    // stay while the soldier_id changes.
    tapFirst(play, "btn_army").tap("kind_2").tap("btn_ok").wait(0.5);
    EXPECT_EQ(play.war().units.held()->front().soldier_num, before) << "the slider wasn't moved";
    EXPECT_EQ(play.war().units.held()->front().soldier_id % 100, 20);

    EXPECT_EQ(play.find("btn_gems")->get<Label>("count").text(), "购买士兵 1,000");
    play.tap("btn_gems").wait(1);
    EXPECT_EQ(play.server.last("Cross/buySoldier")["type"], 1);
    // Nobody tapped btn_fill: a purchase also fills up the units.
    EXPECT_TRUE(firstUnitIsFull(play));

    // Button_2 takes the general out of his place, after which five of six places are filled.
    tapFirst(play, "btn_general").tap("Button_2").wait(0.5);
    EXPECT_EQ(play.text("units"), "5/6");
}

TEST(WarArmies, OnlyMissingSoldiersAreSold) {
    InBattle play(War::guild);
    const auto [now, cap] = play.war().GetCurentSoldierNumber();
    // The reserve counts as present, too. With 300 missing it would grow by 295, which leaves room
    // for exactly 5, and no more than that may be offered.
    play.change([missing = cap - now](siege::Battle& battle) { battle.player().reserve += missing - 5; });
    DrillView::open(War::guild);
    const auto caption = [&] { return play.find("btn_gems")->get<Label>("count").text(); };
    play.wait(0.5);
    EXPECT_EQ(caption(), "购买士兵 5");
    play.tap("btn_gems").wait(1);
    // With nothing missing the number disappears from the caption, and a further tap only brings a
    // message.
    EXPECT_EQ(caption(), "购买士兵");
    play.tap("btn_gems").wait(0.5);
    EXPECT_TRUE(play.sees("军中士兵已满"));
}

TEST(WarArmies, BoughtSoldiersAreShownThoughTheAnswerWasLost) {
    InBattle play(War::guild);
    for (const char* reserve : {"idle", "supply"}) {  // labels on the drill ground and in the list before a march
        // Repeated for each screen, because the purchase in the first round has filled the reserve
        // that the second one must find empty.
        play.change([](siege::Battle& battle) {
            battle.player().reserve = 0;
            for (siege::Army& army : battle.player().armies)
                for (siege::Unit& unit : army.units) unit.num /= 2;
        });
        // Compared as a string_view, since == on two const char* would compare addresses instead
        // of text.
        if (reserve == std::string_view("idle"))
            DrillView::open(War::guild);
        else
            battleSettingView::createLayer({.x = 37, .y = 59, .war = War::guild}, [](long long, bool) {});
        play.wait(0.5);
        ASSERT_EQ(play.text(reserve), "0");
        // The server carries out the purchase, but its answer is cut off. After btn_ok the screen
        // has to show the soldiers that exist on the server, not the 0 it knew before.
        play.server.misbehave({.path = "buySoldier", .kind = standin::World::Mischief::cut});
        play.tap("btn_gems").wait(1).tap("btn_ok").wait(2);
        EXPECT_NE(play.text(reserve), "0");
        play.tap("btn_close").wait(0.2);
    }
}

TEST(WarArmies, EachSourceHasItsOwnControllerForAWholeArmy) {
    InCity play;
    BaseLayer& view = *openWindow<BaseLayer>();
    for (const auto& [source, method] : {std::pair{ArmySource(), "army/setunit"},
                                         {ArmySource(War::guild), "cross/setunit"},
                                         {ArmySource(War::city), "city_battle/setunit"}}) {
        // An empty handler accepts the request without changing anything, as only the chosen
        // method and its parameters matter here.
        play.server.answers[method] = [](standin::Call&) {};
        bool done = false;
        // The callback writes to a local variable of this round, so the wait below has to be long
        // enough for the answer to arrive.
        DrillMode(view, source).setUnit(2, std::vector{20001, 20002}, [&done] { done = true; });
        play.wait(0.3);
        EXPECT_TRUE(done) << method;
        EXPECT_EQ(play.server.last(method)["position"], 2);
        EXPECT_EQ(play.server.last(method)["unit"].size(), 2u);
    }
}

TEST(WarArmies, InTheCityBattleOnlyTheKindOfSoldiersCanBeChanged) {
    InBattle play(War::city);
    bleed(play);
    DrillView::open(War::city);
    play.wait(0.5);
    // In a city battle this tap opens no choice of generals, and soldiers can't be bought.
    tapFirst(play, "btn_general");
    EXPECT_FALSE(play.shows("Text_bz1"));
    EXPECT_FALSE(play.shows("btn_gems"));
    tapFirst(play, "btn_army");
    EXPECT_FALSE(play.shows("slider"));
    play.tap("btn_ok").wait(0.5);
    // Without a slider there is no number to choose, so the request must not carry one.
    EXPECT_FALSE(play.server.last("City_Battle/setSoldier").contains("soldierNum"));

    EXPECT_EQ(play.text("idle"), "00:00");
    // Filling up works here even with an empty reserve, but it starts a wait of three minutes. The
    // label may already have lost a second when it is read, hence the two accepted texts.
    play.tap("btn_fill").wait(0.2);
    EXPECT_TRUE(firstUnitIsFull(play));
    EXPECT_TRUE(play.text("idle") == "03:00" || play.text("idle") == "02:59") << play.text("idle");
}

TEST(WarArmies, AFreePlaceNamesWhatItIsForAndWhyACityBattleLeavesItFree) {
    for (const War war : {War::guild, War::city}) {
        InBattle play(war);
        play.change([](siege::Battle& battle) { battle.player().armies[0].units.pop_back(); });
        DrillView::open(war);
        play.wait(0.5);
        EXPECT_EQ(play.text("units"), "5/6");
        EXPECT_TRUE(play.sees(g_tr("addGeneral")) && play.sees(g_tr("addArmy")));
        // Compared with the kind of war instead of expected to be true, so the guild war also
        // checks that the explanation is absent.
        EXPECT_EQ(play.sees(g_tr("placeFilledBefore")), war == War::city);
    }
}

TEST(WarArmies, SoldiersAreSoldOnlyToAnArmyWithRoom) {
    InBattle play(War::guild);
    long long sent = 0;
    const auto choose = [&] {
        // The callback stores the id of the army that was sent, so a sent other than 0 proves that
        // btn_march went through.
        battleSettingView::createLayer({.x = 37, .y = 59, .war = War::guild},
                                       [&](long long army, bool) { sent = army; });
        play.wait(0.5);
    };
    choose();
    // The armies are still complete, so the shop refuses with a message and the list stays usable
    // for the march.
    play.tap("btn_honour").wait(0.3);
    EXPECT_TRUE(play.sees(g_tr("soldier_full")));
    play.tap("btn_march").wait(0.3);
    EXPECT_NE(sent, 0);

    // Sends the player's armies to the gate, so that none is left to choose. The list must then
    // not open at all and a message takes its place.
    play.change([](siege::Battle& battle) {
        const siege::Building& gate = *std::ranges::find(battle.buildings, SiegeRole::gate, &siege::Building::role);
        for (siege::Army& army : battle.player().armies) order(battle, battle.player(), army, gate.x, gate.y);
    });
    choose();
    EXPECT_TRUE(play.sees(g_tr("battleGuildAir")));
    EXPECT_FALSE(play.shows("list"));
}

TEST(WarArmies, AnArmyMansTheRamAndLeavesItOnEitherMap) {
    for (const War war : {War::guild, War::city}) {
        InBattle play(war, StatusType::STATUS_ATTACK_READY);
        changeBattleScene::changeToWorld(war, true);
        play.wait(0.5);
        // A copy of the building as it is before the attack; its id and coordinates are used on
        // both sides of the leap in time.
        const siege::Building ram = play.first(SiegeRole::ram);
        const BuildServerData target{.id = ram.id, .x = ram.x, .y = ram.y};
        // Before the attack begins the order is refused with a message. The same target is
        // accepted once the status is STATUS_ATTACK.
        battleManager::gotoAttack2GuildWar(target);
        EXPECT_TRUE(play.wait(0.3).sees(g_tr("guild_war_no_battle")));

        play.leapTo(StatusType::STATUS_ATTACK);
        play.wait(1);  // a fight begins with the next full second
        battleManager::gotoAttack2GuildWar(target);
        play.wait(0.5).tap("btn_march").wait(0.5);
        // Time for the army to reach the ram. The map is then requested by hand, so that the
        // client knows of the arrival before it orders the army back.
        play.skip(12);
        currentMap().requestMapAllData_Manual();
        bool left = false;
        battleManager::gotoBackStayQueue(ram.id, BattleQueueTypes::TYPE_HAMMER_ING,
                                         [&](const Reply& reply) { left = reply.ok; });
        play.wait(0.5);
        EXPECT_TRUE(left);
    }
}

TEST(WarArmies, NobodyEntersTheBattleWithoutAnArmy) {
    InBattle play(War::guild);
    PreCrossView::open();
    // After the taps on army_1 and army_2 no army is chosen, so btn_ok only points to the drill
    // ground. With army_3 chosen the same button leads into the war.
    play.wait(0.4).tap("army_1").tap("army_2").tap("btn_ok").wait(0.3);
    EXPECT_TRUE(play.sees(g_tr("gotoDrillView")));
    play.tap("army_3").tap("btn_ok").wait(0.5);
    EXPECT_EQ(changeMapScene::getCurrentMapStatus(), m_MapEnum::guildwar);
}

TEST(WarArmies, NoPlaceTakesATapBeforeTheArmiesAreKnown) {
    InCity play;
    // The answer takes three seconds. After one the places must not offer a button yet; after 1 +
    // 3 = 4 the armies are known and they do.
    play.server.misbehave({.path = "data/index", .seconds = 3});
    DrillView::open();
    play.wait(1);
    EXPECT_FALSE(play.shows("btn_general"));
    play.wait(3);
    EXPECT_TRUE(play.shows("btn_general"));
}

TEST(WarArmies, ATapOnAGeneralOfTheChoiceOpensTheArmy) {
    OnMap play;
    battleSettingView::createLayer({.x = 625, .y = 610}, [](long long, bool) {});
    play.wait(0.6);
    // The picture is looked up inside the list and tapped at its centre, as a player would.
    // Finding btn_fill afterwards shows that the army's own screen has opened.
    const Node& first = play.find("list")->get("general_1");
    play.tapAt(first.toWorld({first.width() / 2, first.height() / 2})).wait(0.6);
    EXPECT_TRUE(play.shows("btn_fill"));
}

}  // namespace war_armies_test
