/*
 * Plays the observatory's tabs: readings of the stars, meteors, sacrifices, and the combining and
 * smelting of pieces. AtObservatory gives the player an exact bag and plenty of gems and opens one
 * tab. A draw keeps the window busy until its reveal, so tests call awaitReveal() before they go
 * on with btn_again or btn_confirm. Results are checked both on the client, through held() and the
 * gems, and by the requests that the server has counted.
 */
#include "doors/observatory.h"
#include "core/clock.h"
#include "state/BagMode.h"
#include "state/PlayerInfoData.h"
#include "state/PlayerMode.h"
#include "tests/play/in_game.h"

namespace observatory_test {

using standin::Json;
using enum CornucopiaView::Tab;

struct AtObservatory : InCity {
    // The bag holds just the given items, so a count after a draw can be compared exactly. info is
    // merged into the player's PlayerInfo and replaces single fields of it.
    explicit AtObservatory(CornucopiaView::Tab tab, const std::map<int, int>& items = {},
                           const Json& info = Json::object())
        : InCity(aGrownPlayer([=](standin::Player& player) {
              player["PlayerItem"] = Json::object();
              for (const auto& [item, num] : items)
                  player["PlayerItem"][std::to_string(item)] = {{"id", item}, {"item_id", item}, {"num", num}};
              player["PlayerInfo"].update(info);
              player["Player"]["rmb_gem"] = 100000;
          })) {
        CornucopiaView::open(tab);
        wait(0.2);
    }

    AtObservatory& awaitReveal() {
        // Gives up after 100 steps of 0.2 seconds, 20 in all, without failing by itself; the
        // caller's next step has to notice that the reveal never came.
        for (int i = 0; i < 100 && !shows("btn_again"); ++i) wait(0.2);
        return *this;
    }
    bool hasDot(int tab) const { return find("tab_" + std::to_string(tab))->get("dot").visible(); }
    const Json& lastDraw() const { return server.last("Player/treasureBowl"); }
};

long long held(int item) { return g_BagMode->findItemNumberById(item); }

TEST(Observatory, StarsAreReadThreeTimesADay) {
    AtObservatory play(astrology);
    const long long gems = g_PlayerMode->getDiamonds();
    EXPECT_TRUE(play.hasDot(1));
    // While the stars are being read, the taps on the close button, another tab and another draw
    // must all be ignored.
    play.tap("btn_one").wait(0.1).tap("btn_close").tap("tab_2").tap("btn_one");
    EXPECT_EQ(play.server.count("Player/treasureBowl"), 1) << "nothing reacts while it is busy";
    play.awaitReveal().tap("btn_again").wait(0.1);
    play.awaitReveal().tap("btn_again").wait(0.1);
    play.awaitReveal().tap("btn_confirm").wait(0.1).tap("btn_one");
    // The first reading is free, so the 700 gems are the price of the second and third together.
    // The last tap on btn_one comes after the third and must send nothing.
    EXPECT_EQ(g_PlayerMode->getDiamonds(), gems - 700);
    EXPECT_EQ(play.server.count("Player/treasureBowl"), 3);
    EXPECT_EQ(play.text("Text_price"), "今日次数已用完");
    EXPECT_FALSE(play.hasDot(1));
    EXPECT_TRUE(play.skip(86400).sees("免费占星"));
}

TEST(Observatory, ANewDaysReadingIsFreeThoughTheServerDoesntSayIt) {
    AtObservatory play(astrology);
    const std::int64_t now = g_clock->getCurServerTime();
    // Skips to ten seconds before the server's midnight, as 86390 is 86400 less 10.
    play.skip(static_cast<double>(86390 - g_clock->getCurServerTimeWithTimezone(now) % 86400)).tap("btn_one");
    play.awaitReveal().tap("btn_confirm").wait(0.1);
    // The free reading must be gone first, or the last check would pass without a new day.
    ASSERT_FALSE(play.sees("免费占星"));
    play.server.misbehave({.kind = standin::World::Mischief::missingBlock, .block = "PlayerInfo"});
    EXPECT_TRUE(play.skip(10).wait(8).sees("免费占星"));
}

TEST(Observatory, AFreeDrawThatFailsStaysFree) {
    AtObservatory play(astrology);
    play.refuse("player/treasurebowl");
    play.tap("btn_one").wait(0.2);
    play.server.answers.clear();
    play.tap("btn_one").wait(0.2);
    EXPECT_EQ(play.server.count("Player/treasureBowl"), 2);
    // Both draws reach the server, and the second still claims to be free, so a refusal doesn't
    // use up the free draw.
    EXPECT_EQ(play.lastDraw()["free_flag"], 1);
}

TEST(Observatory, ATicketPaysOneMeteorButNeverTen) {
    AtObservatory play(meteors, {{52002, 1}});
    const long long gems = g_PlayerMode->getDiamonds();
    // Ten are drawn while the ticket is still there, which shows that it isn't taken for them.
    // They cost 15000 gems, and the single draw afterwards costs the ticket and no gems.
    play.tap("btn_ten");
    EXPECT_TRUE(play.awaitReveal().shows("Panel_bonus"));
    EXPECT_EQ(held(52002), 1);
    play.tap("btn_confirm").wait(0.1).tap("btn_one").wait(0.1);
    EXPECT_EQ(held(52002), 0);
    EXPECT_EQ(g_PlayerMode->getDiamonds(), gems - 15000);
}

TEST(Observatory, ASacrificeIsFreeThenAnOfferingThenHalfThenFull) {
    AtObservatory play(sacrifice, {{52005, 1}}, {{"sacrifice_flag", 1}});
    const auto gemsSpent = [&] {
        return play.player().hidden.value("gemsSpent", 0);
    };  // counted this way because draws can also win gems
    const int before = gemsSpent();
    play.tap("btn_camp").wait(0.2).tap("btn_one").wait(0.1);
    EXPECT_EQ(play.text("Text_free"), "今日免费祭天：0次");
    // These are running totals after the free first sacrifice: the offering costs no gems, the
    // next one 1500 at half price, and the last 3000 more, which makes 4500.
    for (const int spent : {0, 1500, 4500}) {
        play.awaitReveal().tap("btn_again").wait(0.1);
        EXPECT_EQ(gemsSpent(), before + spent);
    }
    EXPECT_EQ(held(52005), 0);
}

TEST(Observatory, TheAltarsWaitForTheOffice) {
    InCity play(aNewPlayer());
    CornucopiaView::open();
    play.wait(0.1).tap("tab_4").wait(0.2);
    EXPECT_TRUE(play.sees("13级"));
    EXPECT_FALSE(play.shows("btn_camp"));
}

TEST(Observatory, AWholeSuitBecomesAToken) {
    AtObservatory play(combine, {{51001, 2}, {51002, 1}, {51003, 1}, {51004, 1}, {51005, 1}, {51006, 1}});
    // Adds up the cells of all rows, because the list spreads the gods over several cells in a
    // row.
    const auto gods = [&] {
        std::size_t count = 0;
        for (const auto& row : dynamic_cast<ListView&>(*play.find("ListView_1")).rows())
            count += row->children().size();
        return count;
    };
    const std::size_t before = gods();
    // The second tap falls into the reveal and must not combine again.
    play.tap("btn_combine").wait(0.3).tap("btn_combine");
    play.awaitReveal().tap("btn_confirm").wait(0.1);
    EXPECT_EQ(gods(), before - 1);
    EXPECT_EQ(held(51001), 1);
    play.tap("btn_combine").wait(0.2);
    // One 51001 is left but none of the other five pieces. The count of 1 thus covers this attempt
    // as well as the double tap.
    EXPECT_EQ(play.server.count("Pub/combineGodArmor"), 1) << "pieces are missing now";
}

TEST(Observatory, APlayerWhoLeavesBeforeTheRevealIsToldOfTheToken) {
    AtObservatory play(combine, {{51001, 1}, {51002, 1}, {51003, 1}, {51004, 1}, {51005, 1}, {51006, 1}});
    // The answer comes after 2 seconds and the window is closed at 2.2, when the token is already
    // won but not yet revealed. The award panel has to tell of it instead.
    play.server.misbehave({.path = "combineGodArmor", .kind = standin::World::Mischief::late, .seconds = 2});
    play.tap("btn_combine").wait(2.2).tap("btn_close").wait(0.3);
    EXPECT_FALSE(play.shows("btn_combine"));
    EXPECT_TRUE(play.shows("Panel_award"));
}

TEST(Observatory, ATokenLeadsOnToItsGod) {
    AtObservatory play(combine, {{51001, 1}, {51002, 1}, {51003, 1}, {51004, 1}, {51005, 1}, {51006, 1}});
    play.tap("btn_combine");
    // After a combination btn_again doesn't draw once more but opens the window of the god, and
    // the observatory closes behind it.
    play.awaitReveal().tap("btn_again").wait(0.3);
    EXPECT_TRUE(play.shows("GodGenerals_new1"));
    EXPECT_FALSE(play.shows("btn_combine") || play.shows("btn_again"));
}

TEST(Observatory, AfterALostAnswerToASmeltingNothingIsChosen) {
    AtObservatory play(decompose, {{51006, 10}});
    play.tap("slot_6").wait(0.1).type("TextField_1", "3");
    play.find("piece_51006")->get<EditBox>("TextField_1").edited(stage::EditEvent::returned);
    ASSERT_TRUE(play.tap("btn_confirm").sees("3/10"));
    // The server smelts the three pieces, but its answer is lost. The client must learn that 7 are
    // left and forget the choice, or a second tap would smelt three more.
    play.server.misbehave({.path = "pub/smeltingGodArmor", .kind = standin::World::Mischief::cut});
    play.tap("btn_smelt").wait(2).tap("btn_ok").wait(0.2);
    EXPECT_EQ(held(51006), 7);
    EXPECT_TRUE(play.tap("btn_smelt").wait(0.1).sees("请先选择"));
    EXPECT_EQ(play.server.count("pub/smeltingGodArmor"), 1);
}

TEST(Observatory, SmeltsTheChosenPiecesAndAsksAboutRareOnes) {
    AtObservatory play(decompose, {{51001, 3}, {51006, 150}});
    const long long ore = g_PlayerMode->getXuanTie();
    EXPECT_TRUE(play.tap("btn_smelt").wait(0.1).sees("请先选择"));
    play.tap("slot_6").wait(0.1).type("TextField_1", "120");
    play.find("piece_51006")->get<EditBox>("TextField_1").edited(stage::EditEvent::returned);
    // 120 is typed, but the choice stops at 99, and 99 of 150 is 66 percent on the slider.
    EXPECT_NEAR(play.find("piece_51006")->get<Slider>("Slider_1").percent(), 66, 1);
    EXPECT_TRUE(play.tap("btn_confirm").sees("99/150"));
    // The batch button adds the three 51001 and leaves the 99 chosen before as they are. Nothing
    // is sent until the question is answered.
    play.tap("btn_batch").tap("btn_smelt").wait(0.4);
    EXPECT_EQ(play.server.count("pub/smeltingGodArmor"), 0);
    play.tap("btn_ok2").wait(4);
    EXPECT_EQ(play.server.last("pub/smeltingGodArmor")["itemList"], Json({{"51001", 3}, {"51006", 99}}));
    // 3 + 99 = 102 pieces give 20 ore each, 2040 in all.
    EXPECT_EQ(g_PlayerMode->getXuanTie(), ore + 102 * 20);
    // 150 - 99 = 51 pieces remain, fewer than the limit of 99, so the batch takes them all.
    EXPECT_TRUE(play.tap("btn_batch").sees("51/51"));
}

}  // namespace observatory_test
