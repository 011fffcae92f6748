/*
 * Drives the windows of the forge by taps and compares what they show with the orders the
 * simulated server received and the pieces the client holds. AtForge starts a player with an exact
 * stock, so each test can predict the numbers left over. A test opens a view with open(),
 * advance() or advanceWorn(), and showView() switches the view of a forge that is already open or
 * returns false when it is closed. The waits between taps matter: short ones hit a window while an
 * order or an animation is still running, long ones let it finish.
 */
#include "core/localization.h"
#include "data/tables.h"
#include "doors/generals.h"
#include "doors/smithy.h"
#include "game/city/homeMapLayer.h"
#include "standin/rules.h"
#include "state/BagMode.h"
#include "state/GeneralMode.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"
#include "state/SmithyData.h"
#include "state/format.h"
#include "tests/play/in_game.h"

namespace forge_test {

using standin::Json;
using namespace SmithyBaseLayer;

// One advance adds 1 to the id of a sword, so two of them lead from 1000201 to 1000203.
constexpr int sword = 1000201, plainHeap = 90100, fineHeap = 90400;  // a sword of one star; universal pieces

// A player with these idle pieces, and that many of every material.
struct AtForge : InCity {
    // All other equipment is removed, so the counts depend on nothing but the given pieces. The
    // same number is set for each item with an id between 30000 and 31000 that the player has, and
    // there is silver enough for the orders.
    AtForge(const std::map<int, int>& idle, int materials)
        : InCity(aGrownPlayer([&](standin::Player& player) {
              player["Player"]["silver"] = 5'000'000;
              player["PlayerEquipment"] = Json::array();
              for (const auto& [id, num] : idle) standin::addCount(player["PlayerEquipment"], "item_id", id, num);
              for (Json& item : player["PlayerItem"])
                  if (item["item_id"] > 30000 && item["item_id"] < 31000) item["num"] = materials;
          })) {}
    // This is the client's count, so it also shows whether the client has taken over the result of
    // an order.
    static long long idle(int id) { return SmithyData::getOwnMaterialCount(SmithyData::equipment, id); }
};

TEST(Forge, AdvancesAnIdlePieceInItsPlace) {
    AtForge play({{sword, 3}, {fineHeap, 50}}, 500);
    advance(sword);
    play.wait(0.2);
    const long long silver = g_PlayerMode->held()->silver;
    const std::string cost = play.text("cost");
    // The second tap comes 0.3 seconds after the first, at the same spot of the button. It must
    // not send another order.
    play.tap("btn_advance").wait(0.3).tapAt(play.find("btn_advance")->toWorld({50, 20})).wait(2);
    EXPECT_EQ(play.server.count("Smithy/levelUp"), 1);
    EXPECT_EQ(gameTools::groupedCount(silver - g_PlayerMode->held()->silver), cost);
    // Nothing is chosen anew: the window must have moved on to the advanced piece by itself. One
    // of the three swords has thus gone up twice and two are left untouched.
    play.tap("btn_advance").wait(2);
    EXPECT_EQ(play.server.last("Smithy/levelUp")["itemId"], sword + 1);
    EXPECT_EQ(play.idle(sword), 2);
    EXPECT_EQ(play.idle(sword + 2), 1);
}

TEST(Forge, AdvancesAndAddsEquipmentOfAGeneral) {
    AtForge play({{2000100, 1}, {90100, 50}, {90200, 50}, {90300, 50}, {fineHeap, 50}, {90500, 50}}, 500);
    const auto generals = g_GeneralMode->held();
    // The test needs a general with a free armor slot and a weapon that can still be advanced in
    // the ordinary way.
    const PlayerGeneral& general = *std::ranges::find_if(*generals, [](const PlayerGeneral& one) {
        return !one.armor_id && !SmithyData::isEquipCanTupo(one.weapon_id) &&
               SmithyData::canEquipmentAdvanced(one.weapon_id);
    });
    const long long power = g_PlayerMode->held()->power;
    advanceWorn(general.general_id, 1);
    play.wait(0.2).tap("btn_advance").wait(2).tap("slot_2").wait(0.2).tap("select").tap("btn_confirm").wait(0.2);
    EXPECT_EQ(g_GeneralMode->getGeneralById(general.general_id)->weapon_id, general.weapon_id + 1);
    EXPECT_EQ(g_GeneralMode->getGeneralById(general.general_id)->armor_id, 2000100);
    const auto worth = [](int id) { return g_data->equipment.find(id)->power; };
    // The lord's power grows by the gain of the weapon and by the whole armor. A weapon going from
    // 100 to 130 and an armor of 50 would give 80.
    EXPECT_EQ(g_PlayerMode->held()->power - power,
              worth(general.weapon_id + 1) - worth(general.weapon_id) + worth(2000100));
    EXPECT_TRUE(play.tap("slot_3").wait(0.1).sees(g_tr("equpResTips")));
}

TEST(Forge, AdvancesTheChosenGeneralsPieceAlthoughNewsComeMeanwhile) {
    AtForge play({{90100, 50}, {90200, 50}, {90300, 50}, {fineHeap, 50}, {90500, 50}}, 500);
    const auto wearers = SmithyData::getGeneralWithEquip();
    const auto next = std::ranges::find_if(wearers, [](const SmithyData::Wearer& wearer) {
        const int weapon = g_GeneralMode->getGeneralById(wearer.general_id)->weapon_id;
        return !SmithyData::isEquipCanTupo(weapon) && SmithyData::canEquipmentAdvanced(weapon);
    });
    // The window is opened for the wearer after the wanted one, so there must be one. The check
    // also fails when none was found, because the end of the list gives size + 1.
    ASSERT_LT(next - wearers.begin() + 1, std::ssize(wearers));
    advanceWorn((next + 1)->general_id, 1);
    play.wait(0.5);
    const stage::Node& cell =
        *dynamic_cast<ListView&>(*play.find("generals")).row(static_cast<int>(next - wearers.begin()));
    // The news arrive between choosing the row and tapping it. The order must still go to the
    // general who stood in that row.
    g_BagMode->Refresh();
    play.tapAt(cell.toWorld({cell.width() / 2, cell.height() / 2})).wait(0.2).tap("btn_advance").wait(2);
    EXPECT_EQ(play.server.count("Smithy/levelUp"), 1);
    EXPECT_EQ(play.server.last("Smithy/levelUp")["generalId"], next->general_id);
}

TEST(Forge, UpdatesTheOfficeBehindItsWindow) {
    AtForge play({{2000100, 1}}, 0);
    const auto generals = g_GeneralMode->held();
    const PlayerGeneral& general = *std::ranges::find(*generals, 0, &PlayerGeneral::armor_id);
    // The office opens first and lies behind the forge. After the armor has been put on and the
    // forge closed, the office must show the piece without being opened again.
    OfficeLayer::open(GeneralMode::GetBasicInfo(general.general_id, 1)->id);
    advanceWorn(general.general_id, 1);
    play.wait(1).tap("slot_2").wait(0.2).tap("select").tap("btn_confirm").wait(0.2).tap("btn_close").wait(0.2);
    EXPECT_NE(play.find("slot_2")->get<Label>("piece").text(), "");
}

TEST(Forge, LeadsToAMissingMaterialAndBack) {
    AtForge play({{sword, 1}}, 4);
    advance(sword);
    EXPECT_TRUE(play.wait(0.2).tap("btn_advance").wait(0.1).sees(g_tr("no_enough_material")));
    // The advance needs 6 of a material and the player has 4.
    EXPECT_TRUE(play.sees("4/6"));
    play.tapAt(play.find("material_1")->toWorld({40, 40})).wait(0.2);
    ASSERT_TRUE(play.shows("ListView_1"));
    // A tap in the corner closes the list of sources, so that the forge behind it can be used
    // again.
    play.tapAt({5, 5}).wait(0.1);
    ASSERT_TRUE(showView(Compose, {.id = 30104}));
    play.wait(0.1).tap("btn_compose").wait(1.5).tap("btn_close").wait(0.2);
    // Composing one piece and closing that view leads back to the advance, which must count the
    // new piece.
    EXPECT_TRUE(play.sees("5/6"));
    play.tap("btn_close").wait(0.1);
    // The second closing leaves no forge open, so there is no view to switch to.
    EXPECT_FALSE(showView(Advance));
}

TEST(Forge, ComposesInBatchesAndTellsItsOpener) {
    AtForge play({}, 9);
    int told = 0;
    // The lowest level can't be made, so the next one is chosen.
    open(Compose, {.id = 30101, .onPreExit = [&] { ++told; }});
    play.wait(0.1).tap("btn_compose").tap("btn_plus").tap("btn_plus").tap("btn_batch").tap("btn_compose").wait(0.6);
    EXPECT_TRUE(play.sees(g_tr("tostAwardTitle")));
    play.wait(2);
    EXPECT_EQ(play.server.count("Smithy/materialCombine"), 1);
    // Four pieces make one of the next level, so 9 of the lowest are enough for two. The count
    // goes from 9 to 11 in a single request, and the one piece left over is too few for another.
    EXPECT_EQ(g_BagMode->findItemNumberById(30102), 11);
    EXPECT_TRUE(play.tap("btn_compose").wait(0.1).sees(g_tr("no_enough_material")));
    play.tap("btn_close");
    // The opener is told once, when the window closes, and not for each composition.
    EXPECT_EQ(told, 1);
}

TEST(Forge, CountsTheMaterialsAnewForTheNextTarget) {
    AtForge play({}, 777);
    open(Compose, {.id = 30102});
    play.wait(0.1).tap("btn_compose").wait(0.1).tap("btn_batch").wait(0.1);
    const stage::Node& next = *dynamic_cast<ListView&>(*play.find("series")).row(2);
    // The target changes while the last composition is still being shown. The counts must already
    // be the new ones, 777 - 4 = 773 and 777 + 1 = 778, and the message about the gains must still
    // come.
    play.tapAt(next.toWorld({200, 40})).wait(0.2);
    EXPECT_TRUE(play.sees("773"));
    EXPECT_TRUE(play.sees("778"));
    EXPECT_TRUE(play.wait(0.3).sees(g_tr("tostAwardTitle")));
}

TEST(Forge, ShowsTheGainsAfterItsWindowHasClosed) {
    AtForge play({{sword, 1}, {plainHeap, 5}}, 500);
    // Closes the window before the message is due and looks for it afterwards. The last wait lets
    // the message go, so that the second call can't mistake it for its own.
    const auto isTold = [&] {
        play.tap("btn_close").wait(2);
        EXPECT_FALSE(showView(Advance)) << "the forge is closed";
        const bool told = play.sees(g_tr("tostAwardTitle"));
        play.wait(2);
        return told;
    };
    open(Recast);
    play.wait(0.1).tap("frame").wait(0.2).tap("select").tap("btn_confirm").wait(0.1).tap("btn_recast");
    EXPECT_TRUE(isTold());
    open(Decompose);
    play.wait(0.1).tap("btn_batch").tap("btn_decompose");
    EXPECT_TRUE(isTold());
}

// After a lost answer the window must show the new state, or the player would give the order again and pay twice.
struct OnABadLine : AtForge {
    using AtForge::AtForge;

    // The server carries out the first order, but its answer is lost. The player confirms the
    // error and taps the same button again.
    void orderTwice(const char* method, const char* button) {
        server.misbehave({.path = method, .kind = standin::World::Mischief::cut});
        tap(button).wait(1).tap("btn_ok").wait(2).tap(button).wait(2);
    }
};

TEST(Forge, ShowsTheAdvancedPieceAfterALostAnswer) {
    OnABadLine play({{sword, 3}, {fineHeap, 50}}, 500);
    advance(sword);
    play.wait(0.2);
    play.orderTwice("levelUp", "btn_advance");
    // The second order must continue with the piece already advanced. If the window still showed
    // the old one, a second sword would be used and just one would be left.
    EXPECT_EQ(play.idle(sword), 2);
    EXPECT_EQ(play.idle(sword + 2), 1);
}

TEST(Forge, CountsComposedMaterialsAfterALostAnswer) {
    AtForge play({}, 777);
    open(Compose, {.id = 30102});
    play.server.misbehave({.path = "materialCombine", .kind = standin::World::Mischief::cut});
    play.wait(0.1).tap("btn_compose").wait(0.1).tap("btn_batch").wait(3);
    // The four pieces are spent although the answer never came, so the window must have loaded the
    // bag again.
    EXPECT_TRUE(play.sees("773"));
}

TEST(Forge, MeltsNoSecondPieceAfterALostAnswer) {
    OnABadLine play({{sword, 2}, {plainHeap, 12}}, 500);
    open(Recast);
    play.wait(0.1).tap("frame").wait(0.2).tap("select").tap("btn_confirm").wait(0.1);
    play.orderTwice("Smithy/rebuild", "btn_recast");
    // The lost order has melted one of the two swords. The choice must be empty afterwards, or the
    // second tap would melt the other one.
    EXPECT_EQ(play.idle(sword), 1);

    ASSERT_TRUE(showView(Decompose));
    play.wait(0.1).tap("btn_batch");
    play.orderTwice("Smithy/split", "btn_decompose");
    // The batch takes 5 of the 12 pieces. A repeated order would leave 2 instead of 7.
    EXPECT_EQ(play.idle(plainHeap), 7);
}

TEST(Forge, OpensFromItsRingAndComposesAMaterialFromTheBag) {
    InCity play;
    const int place = g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::smithy)->position;
    homeMapLayer::moveToCenterForGuide(place);
    // This goes the way of a player: the building is tapped by the number of its place, then the
    // entry of its ring and the tab of the forge.
    play.wait(0.8).tap(std::to_string(place)).wait(0.6).tap("menu_108").wait(0.2).tap("Button_04").wait(0.1);
    // Without a chosen target the button just gives a hint, and no request is counted for it
    // below.
    EXPECT_TRUE(play.tap("btn_compose").wait(0.1).sees(g_tr("pls_select_equip4")));
    play.tap("target").wait(0.4).tapAt({250, 450}).wait(0.2);
    play.tap("btn_compose").wait(0.1).tap("btn_batch").wait(0.1);
    EXPECT_EQ(play.server.count("Smithy/materialCombine"), 1);
}

TEST(Forge, NeverMakesAPieceWorseByAdvancingIt) {
    InCity play;
    for (const data::Equipment& piece : g_data->equipment) {
        const data::Equipment* next = g_data->equipment.find(piece.target_equip);
        // A piece without a next stage has nothing to compare.
        if (!next) continue;
        const auto sum = [](const data::Equipment& row) {
            return row.force + row.intelligence + row.political + row.governing + row.charm;
        };
        // The sum of the five attributes has to rise, so a single one may fall if the others make
        // up for it.
        ASSERT_GT(sum(*next), sum(piece)) << piece.id;
    }
}

TEST(Forge, DecomposesManyPiecesAndAsksBeforePreciousOnes) {
    AtForge play({{plainHeap, 12}, {fineHeap, 120}, {sword, 1}}, 500);
    open(Decompose);
    // The second tap follows at once and must not split more. The batch took 5 of the 12 plain
    // pieces and left the precious ones alone.
    play.wait(0.1).tap("btn_batch").tap("btn_decompose").tap("btn_decompose").wait(2);
    EXPECT_EQ(play.server.count("Smithy/split"), 1);
    EXPECT_EQ(play.idle(plainHeap), 7);

    play.tap("slot_1").wait(0.2).type("count", "150");
    auto& field = dynamic_cast<EditBox&>(*play.find("count"));
    // Typing alone doesn't finish the input, so the end of the editing is raised by hand. The
    // field then cuts 150 to 99, although the player has 120.
    field.edited(stage::EditEvent::returned);
    EXPECT_EQ(field.text(), "99");
    const long long silver = g_PlayerMode->held()->silver;
    const auto yields =
        SmithyData::getMatAfterDecomposed(std::vector<SmithyData::Entry>{{.item_id = fineHeap, ._selNum = 99}});
    play.tap("btn_confirm").wait(0.1).tap("btn_decompose").wait(0.5);
    // The order for precious pieces waits for a confirmation, so the count of requests is still
    // the old one. After the confirmation 120 - 99 = 21 pieces remain.
    EXPECT_EQ(play.server.count("Smithy/split"), 1);
    play.tap("btn_ok2").wait(2);
    EXPECT_TRUE(play.sees(g_tr("tostAwardTitle")));
    EXPECT_EQ(play.idle(fineHeap), 21);
    EXPECT_EQ(g_PlayerMode->held()->silver, silver + yields.at(0).num);
}

TEST(Forge, SaysWhenThereAreNoIdlePieces) {
    AtForge play({}, 500);
    open(Recast);
    EXPECT_TRUE(play.wait(0.1).tap("frame").wait(0.2).sees(g_tr("noIdlePieces")));
    // The message goes away with the list of pieces. In the view behind Button_01 it comes and
    // goes with the toggle.
    play.tap("btn_confirm").wait(0.1).tap("Button_01").wait(0.2);
    EXPECT_FALSE(play.sees(g_tr("noIdlePieces")));
    EXPECT_TRUE(play.tap("btn_toggle").wait(0.2).sees(g_tr("noIdlePieces")));
    EXPECT_FALSE(play.tap("btn_toggle").wait(0.2).sees(g_tr("noIdlePieces")));
}

TEST(Forge, RecastsOnePieceAndKeepsTheChoiceWhenRefused) {
    AtForge play({{sword, 2}}, 500);
    open(Recast);
    play.wait(0.1).tap("frame").wait(0.2).tap("select").tap("btn_confirm").wait(0.1);
    play.server.misbehave(
        {.path = "Smithy/rebuild", .kind = standin::World::Mischief::code, .number = standin::noEquipment});
    EXPECT_EQ(play.text("cost"), "40");
    // The first tap is refused and must keep the choice, so that the second one succeeds. The
    // third must not melt the other sword, and the cost vanishes together with the choice.
    play.tap("btn_recast").wait(0.1).tap("btn_recast").wait(0.1).tap("btn_recast").wait(2);
    EXPECT_EQ(play.idle(sword), 1);
    EXPECT_FALSE(play.shows("cost"));
    EXPECT_TRUE(play.sees(g_tr("tostAwardTitle")));
}

}  // namespace forge_test
