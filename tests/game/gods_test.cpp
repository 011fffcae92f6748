#include "doors/gods.h"
#include "core/clock.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/generals.h"
#include "kit/richText.h"
#include "standin/records.h"
#include "standin/siege/schedule.h"
#include "state/BagMode.h"
#include "state/GeneralMode.h"
#include "state/GodGeneralMode.h"
#include "state/PlayerMode.h"
#include "state/format.h"
#include "tests/play/in_game.h"

namespace gods_test {

constexpr int god = 10023, smallExp = 51021, hugeExp = 51025, fireAttack = 10098;

// Overwrites the item's whole record, so num is the total held afterwards and not an addition.
void stock(standin::Player& player, int item, int num) {
    player["PlayerItem"][std::to_string(item)] = {{"id", item}, {"item_id", item}, {"num", num}};
}

// Opens the shrine at a god whose record has these fields.
struct AtShrine : InCity {
    // The fields are merged into the record before the city starts, so the client first sees the
    // general in this state. more runs last and can therefore replace the thirty items stocked
    // here.
    explicit AtShrine(standin::Json fields = standin::Json::object(), std::function<void(standin::Player&)> more = {})
        : InCity(aGrownPlayer([=](standin::Player& player) {
              standin::findBy(player["PlayerGeneral"], "general_id", god)->update(fields);
              stock(player, smallExp, 30);
              stock(player, hugeExp, 30);
              if (more) more(player);
          })) {
        GodGeneralEnhance::open(god);
        wait(0.2);
    }
    PlayerGeneral general() const { return *g_GeneralMode->getGeneralById(god); }
    // Puts the finger down in the middle of the icon and leaves it there. The caller has to end
    // the touch, at the returned place or away from it.
    Vec2 press(int item) {
        Node& icon = *find("material_" + std::to_string(item));
        const Vec2 place = icon.toWorld({icon.width() / 2, icon.height() / 2});
        stage::director().touchBegin(0, place);
        return place;
    }
};

TEST(Shrine, TurnsTheCommonGeneralWithoutChangingTheGeneralsPostOrTheOfficesChoice) {
    InCity play;
    const PlayerGeneral common = *g_GeneralMode->getGeneralById(20050);
    // The office stays on this general beneath the shrine; once the shrine is closed, the last
    // check expects the same name there.
    OfficeLayer::open(data::generalConfigId(god));
    play.wait(0.2).tap("tab_god").tap("btn_enhance").wait(0.2);
    GodGeneralEnhance::open(10031);  // the player has the token but not the common general
    play.wait(0.2).tap("Button_hs").wait(0.2);
    EXPECT_TRUE(play.sees(g_tr("godGeneralConditionsError")));

    GodGeneralEnhance::open(10050);
    play.wait(0.2).tap("Button_hs").wait(4);
    // One request in spite of two taps on Button_hs: the attempt without the common general ended
    // in a message, with nothing sent.
    EXPECT_EQ(play.server.count("Pub/turnGod"), 1);
    EXPECT_EQ(play.server.last("Pub/turnGod")["generalId"], 20050);
    ASSERT_TRUE(g_GeneralMode->getGeneralById(10050));
    EXPECT_EQ(g_GeneralMode->getGeneralById(10050)->build_id, common.build_id);
    play.tap("material_51025").wait(0.2);
    EXPECT_GT(g_GeneralMode->getGeneralById(10050)->exp, common.exp);
    play.tap("btn_close").wait(0.2);
    EXPECT_FALSE(play.shows("tab_wash"));
    EXPECT_EQ(play.text("general_name"), g_tr(data::generalByOriginalId(god)->general_name));
}

TEST(Shrine, AGeneralThatTurnsGodKeepsItsPlaceInArmiesAndLineUps) {
    InCity play;
    const auto isIn = [&play](const char* general) {
        const standin::Json armies = standin::siege::formationOf(play.player(), War::guild)["army"];
        return armies.dump().find(general) != std::string::npos;
    };
    ASSERT_TRUE(isIn("20050"));
    ASSERT_EQ(play.player()["PkPlayerInfo"]["general_3"], 20050);
    ASSERT_TRUE(g_vhHttp->ask("Pub/turnGod", {{"generalId", 20050}}));
    EXPECT_TRUE(isIn("10050"));
    EXPECT_FALSE(isIn("20050"));
    EXPECT_EQ(play.player()["PkPlayerInfo"]["general_3"], 10050);
}

TEST(Shrine, ATapFeedsOneItemAndAHoldIsSentAsOneOrder) {
    AtShrine play;
    play.tap("material_51021").wait(0.2);
    EXPECT_EQ(play.server.last("Pub/generalAddExp")["num"], 1);

    const Vec2 place = play.press(smallExp);
    play.wait(1.5);
    stage::director().touchMove(0, place + Vec2{0, 200});
    // With the finger off the icon the feeding has to stop. About five items go in the first 1.5
    // seconds, so feeding on for this half second would raise the count.
    play.wait(0.5);
    stage::director().touchEnd(0, place + Vec2{0, 200});
    play.wait(0.2);
    EXPECT_EQ(play.server.count("Pub/generalAddExp"), 2);
    const int held = play.server.last("Pub/generalAddExp")["num"];
    EXPECT_NEAR(held, 5, 1);
    EXPECT_EQ(g_BagMode->findItemNumberById(smallExp), 29 - held);
}

TEST(Shrine, StopsFeedingAtTheTopLevel) {
    // The general is 60000 short of the top: one item does not suffice and two do, so 30 become 28
    // although the finger stays down for 1.8 seconds.
    AtShrine play({{"lv", 49}, {"exp", 1750000 - 60000}});
    const Vec2 place = play.press(hugeExp);
    play.wait(1.8);
    stage::director().touchEnd(0, place);
    play.wait(0.2);
    EXPECT_EQ(play.general().lv, 50);
    EXPECT_EQ(g_BagMode->findItemNumberById(hugeExp), 28);
    EXPECT_EQ(play.text("Text_bfb1"), "100%");
}

TEST(Shrine, ShowsTheOldLevelAfterARefusedMeal) {
    AtShrine play({{"lv", 1}, {"exp", 0}});
    play.refuse("pub/generaladdexp");
    // No time passes between the touch and the next check, so the raised level is shown before the
    // server has answered; the refusal then has to take it back.
    stage::director().touchEnd(0, play.press(hugeExp));
    EXPECT_NE(play.text("Text_dj2"), "1");
    play.wait(0.3);
    EXPECT_EQ(play.text("Text_dj2"), "1");
}

TEST(Shrine, CelebratesOnlyTheStepThatMakesAStar) {
    AtShrine play(standin::Json{{"star_lv", 3}});
    play.tap("Button_starup").wait(0.2);
    EXPECT_FALSE(play.shows("Image_beijing"));
    // The step from 4 stars to 5 brings the picture. A tap right after it appears does not close
    // it; the one 1.2 seconds later does.
    play.tap("Button_starup").wait(0.2).tap("Image_beijing").wait(1.2);
    ASSERT_TRUE(play.shows("Image_beijing"));
    EXPECT_NE(play.text("Text_2_0").find("(+"), std::string::npos);
    play.tap("Image_beijing").wait(0.1);
    EXPECT_FALSE(play.shows("Image_beijing"));
    EXPECT_EQ(play.general().star_lv, 5);
}

TEST(Shrine, RaisesSkillsUpToTheirLimits) {
    AtShrine play({{"lv", 6}, {"skill_lv", 5}, {"star_lv", 5}, {"cross_skill_id_1", 10001}, {"cross_skill_lv_1", 4}},
                  [](standin::Player& player) {
                      stock(player, 51011, 9);
                      stock(player, 51012, 9);
                  });
    play.tap("tab_god_skill").tap("btn_raise").wait(0.2).tap("btn_raise").wait(0.2);
    EXPECT_EQ(play.general().skill_lv, 6);
    EXPECT_TRUE(play.sees(g_tr("generalSkillLvLimit")));

    // The tap on it leaves the first slot chosen, so the raise goes to that skill, from 4 to 5.
    play.tap("tab_battle_skill").tap("slot_2").tap("btn_raise").wait(0.2);  // the second slot is locked
    EXPECT_EQ(play.general().cross_skill_lv_1, 5);
    EXPECT_TRUE(play.sees(g_tr("generalSkillLevelMax")));
}

TEST(Shrine, ShowsNoSkillInALockedSlot) {
    AtShrine play({{"star_lv", 4}, {"cross_skill_id_1", 10001}, {"cross_skill_lv_1", 0}});
    play.tap("tab_battle_skill").wait(0.1);
    EXPECT_TRUE(play.sees(g_tr("generalBattleSkillUnlockFirstPos")));
    EXPECT_FALSE(play.sees(g_tr("generalSkillLevelMax")));
}

TEST(Shrine, WashesForFreeOnceADayAndAsksBeforeASkillIsLost) {
    AtShrine play({{"star_lv", 10}, {"cross_skill_id_1", 10001}, {"cross_skill_lv_1", 3}}, [](standin::Player& player) {
        player["PlayerInfo"]["skill_wash_date"] = "";
        player["Player"]["xuantie"] = 600;
    });
    EXPECT_TRUE(GodGeneralMode::canXiLian(play.general()));
    play.tap("tab_wash").tap("btn_wash").wait(0.2);
    EXPECT_GT(play.general().cross_skill_id_2, 0);
    EXPECT_EQ(g_PlayerMode->getXuanTie(), 600);
    ASSERT_TRUE(play.shows("next_free"));
    EXPECT_EQ(g_clock->localFields(*GodGeneralMode::nextFreeWash()).hour, 0);

    const long long books = g_BagMode->findItemNumberById(51012);
    play.tap("slot_1").tap("btn_wash").wait(0.3);
    // Still one request: the second wash waits for the answer to its question, since it replaces a
    // skill of level 3. It then costs 500, and the 100 left are too few for a third.
    EXPECT_EQ(play.server.count("Pub/washBattleSkill"), 1);
    play.tap("btn_ok2").wait(0.3);
    EXPECT_EQ(g_PlayerMode->getXuanTie(), 100);
    // The lost skill returns the books of its two steps, 2 for level 2 and 3 for level 3.
    EXPECT_EQ(g_BagMode->findItemNumberById(51012), books + 2 + 3);
    play.tap("btn_wash").wait(0.2);
    EXPECT_TRUE(play.sees(g_tr("godGenItemNoEnought")));
}

TEST(GodSkills, TellTheNextLevelsGainUntilTheTop) {
    InCity play;
    const data::General& row = *data::generalByOriginalId(god);
    PlayerGeneral general{
        .general_id = god, .lv = 50, .skill_lv = 49, .cross_skill_id_1 = 10001, .cross_skill_lv_1 = 4};
    const auto battle = *GodGeneralMode::getBattleSkillFormula(row, general, 1);
    EXPECT_EQ(battle.v1, 12);
    EXPECT_FALSE(battle.v2);
    EXPECT_NE(battle.skill_desc.find("(+2)"), std::string::npos);
    EXPECT_FALSE(GodGeneralMode::getBattleSkillFormula(row, general, 2));
    general.cross_skill_id_1 = fireAttack;
    const auto fire = *GodGeneralMode::getBattleSkillFormula(row, general, 1);
    // Below 1000 grouping would change nothing, and the next check could not tell a grouped number
    // from a plain one.
    ASSERT_GE(fire.v1, 1000);
    EXPECT_NE(fire.skill_desc_org.find(gameTools::groupedCount(std::llround(fire.v1))), std::string::npos);
    for (const data::General* any : GodGeneralMode::getGodGeneralConfig()) {
        // At 49 one level is still to come, so rddsc1 has to differ from rddsc1_org; at 50 no gain
        // is left and the joined texts must agree.
        general.skill_lv = 49;
        const auto growing = GodGeneralMode::getLevelFormula(*any, &general);
        EXPECT_NE(growing.rddsc1, growing.rddsc1_org) << any->id;
        const std::string next = gameTools::plainText(growing.rdsc2);
        EXPECT_EQ(next.find("%%"), std::string::npos) << next;
        general.skill_lv = 50;
        const auto top = GodGeneralMode::getLevelFormula(*any, &general);
        EXPECT_EQ(top.rdsc1 + top.rddsc1, top.rdsc1_org + top.rddsc1_org) << any->id;
    }
}

TEST(GodSkills, GiveBackWhatTheirLevelsHaveCost) {
    InCity play;
    // The step to level n costs n books, so level 3 returns 2 + 3 = 5. A level far above the top
    // is paid as level 5, with 14.
    for (const auto& [level, books] : {std::pair(0, 0), {1, 0}, {3, 2 + 3}, {2'000'000'000, 2 + 3 + 4 + 5}}) {
        const PlayerGeneral general{.general_id = god, .cross_skill_id_1 = 10001, .cross_skill_lv_1 = level};
        EXPECT_EQ(GodGeneralMode::washRefund(general, 1), books);
    }
}

}  // namespace gods_test
