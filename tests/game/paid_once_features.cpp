// The orders of forge, workshop, shrine, tavern, draws, activities, contests, arena and alliance.
#include "doors/arena.h"
#include "doors/gods.h"
#include "doors/observatory.h"
#include "doors/territory.h"
#include "game/alliance/AllianceMissionRewardLayer.h"
#include "state/AllianceMode.h"
#include "state/BagMode.h"
#include "state/ExpeditionData.h"
#include "state/GeneralMode.h"
#include "tests/game/paid_once.h"
#include "tests/play/alliance_steps.h"
#include "tests/play/contest_steps.h"

namespace paidOnce {
namespace {

// Without the free turn, btn_ten has to be paid for. Both sacrifice rows, observatory and
// activity, rely on this.
void noFreeSacrifice(Play& play) { play.player()["PlayerInfo"]["sacrifice_free_flag"] = 0; }
// Sets how many free searches remain today. The table uses 0 from the arena's own screen and 1
// from FightPrepare, so the same order is tried both with and without a free search.
template <int left>
void freeMatches(Play& play) {
    g_GeneralMode->GetData();
    play.player()["PkPlayerInfo"]["free_search_times_per_day"] = left;
    // Fetches the arena data again, since the new count was written on the server side.
    g_expeditionData->RequestData();
}
void aVip(Play& play) { play.player()["Player"]["vip_level"] = 8; }
// Closes the window the row opened and opens the enhance window anew once the arena place exists,
// so that it is built from the changed player.
void aGodToTurn(Play& play) {
    play.tap("btn_close");
    g_expeditionData->GetData();  // gives the player a place in the arena
    GodGeneralEnhance::open(10050);
}
// Gives two of each of the six pieces, 51001 to 51006, and opens the combine page after the bag
// has been requested again. A page opened earlier would have been built from the old counts.
void aWholeSuit(Play& play) {
    play.tap("btn_close");
    for (int piece = 51001; piece <= 51006; ++piece) play.player()["PlayerItem"][std::to_string(piece)]["num"] = 2;
    g_BagMode->RequestData();
    CornucopiaView::open(CornucopiaView::combine);
}
void medals(Play& play) {
    play.tap("btn_close");
    play.player().hidden["round"]["archer"]["medal"] = 9000;
    openContest(play, 1032);
}
// Raises the player to leader and fills the alliance's purse before asking for all alliance data,
// so one request brings both changes to the client.
void aLeader(Play& play) {
    allianceSteps::giveRank(play.player(), standin::leader);
    play.player()["Guild"]["coin"] = 900'000;
    g_AllianceMode->reqAllAllianceData();
}
void aLeaderWithOneGift(Play& play) {
    aLeader(play);
    // Written after the alliance request of aLeader. The gifts have a request of their own,
    // guild/getguildgiftinfo, which the row names as told.
    play.player().hidden["gifts"] = {{"52106", 1}};
}
// Needs the leader's rank and a standing warehouse first, then stores food and wood and opens the
// window on the side for taking out. The row has no screen, so this step has to bring the window
// up itself.
void somethingStored(Play& play) {
    aLeader(play);
    const BuildServerData warehouse = allianceSteps::standing(play, 4, 801);
    // One assignment fills both stores. The row types 5000, a tenth of what is there, so the
    // amount is covered.
    play.player()["PlayerGuild"]["store_food"] = play.player()["PlayerGuild"]["store_wood"] = 50'000;
    AllianceManorResource::open(AllianceManorResource::take, warehouse);
}
// Puts the donor under a wait that ends 600 after the present server time, so there is something
// for guild/sciencecleartime to clear. The technology is tapped afterwards, so its window opens
// with the wait already running.
void aDonorWhoMustWait(Play& play) {
    play.player().hidden["donor"].update({{"status", 1}, {"finish_time", g_clock->getCurServerTime() + 600}});
    play.tap("tech_14");
}

// The {} entries matter most here: in pub/generaladdexp three of them skip prepare, open and told
// so that true lands on eachTapCounts, making fast taps on the material separate orders. Rows with
// a seventh entry, such as activity/wheel for activity/wheelplay, name the request that reloads
// what the order changed. A way may type several texts in turn, as guild/createguild does with
// name, short name and description before btn_create.
const Order featureOrders[] = {
    {"smithy/levelup", "forge_worn", "", "btn_advance"},
    {"smithy/rebuild", "forge_recast", "", "btn_recast"},
    {"smithy/split", "forge_decompose", "", "btn_decompose"},
    {"smithy/materialcombine", "forge_compose", "", "btn_compose btn_batch"},
    {"mill/additem", "workshop", "", "product_3"},
    {"mill/acceitem", "workshop", "", "btn_finish"},
    {"mill/buyposition", "workshop", "", "wait_6/btn_lock"},
    {"pub/turngod", "god_conditions", "", "Button_hs", aGodToTurn},
    {"pub/generaladdexp", "god_level", "", "material_51021", {}, {}, {}, true},
    {"pub/starlvup", "god_level", "", "Button_starup"},
    {"pub/upgodskill", "god_skill", "", "btn_raise"},
    {"pub/upbattleskill", "god_battle_skills", "", "btn_raise"},
    {"pub/washbattleskill", "god_wash", "", "btn_wash"},
    {"pub/buyprisoner", "tavern", "", "btn_recruit"},
    {"pub/buyfragment", "tavern_pieces", "", "btn_buy_pieces btn_buy", aVip},
    {"pub/buy", "retired_tavern", "", "btn_recruit_1"},
    {"pub/reload", "retired_tavern", "", "btn_gems"},
    {"player/treasurebowl", "observatory_stars", "", "btn_one"},
    {"player/treasurebowl", "observatory_meteors", "", "btn_ten"},
    {"player/sacrificetoheaven", "observatory_sacrifice", "", "btn_ten", noFreeSacrifice},
    {"pub/combinegodarmor", "observatory_combine", "", "btn_combine", aWholeSuit},
    {"pub/smeltinggodarmor", "observatory_smelt", "", "btn_smelt"},
    {"activity/growthbuy", "activity_fund", "", "btn_buy"},
    {"lottery/quickmoney", "activity_wealth", "", "btn_draw", {}, {}, "lottery/checkquickmoneytimes"},
    {"activity/wheelplay", "activity_wheel", "", "btn_one", {}, {}, "activity/wheel"},
    {"activity/doexchange", "activity_exchange", "", "offer_1/btn_exchange", {}, {}, "activity/exchangeshow"},
    {"activity/dopanic", "activity_sale", "", "good_2/btn_buy", {}, {}, "activity/panicshow"},
    {"player/sacrificetoheaven", "activity_sacrifice", "", "btn_ten", noFreeSacrifice},
    {"arrow/prearchery", "contest_archery", "", "btn_start", {}, {}, "arrow/main"},
    {"arrow/buyarrow", "contest_arrows", "", "btn_buy10", {}, {}, "arrow/main"},
    {"arrow/doexchange", "contest_archery", "btn_exchange good_1", "btn_ok", medals, {}, "arrow/main"},
    {"arrow/dopray", "contest_archery", "btn_start", "btn_pray"},
    {"lottery/playergo", "contest_board", "", "Image_34"},
    {"lottery/playerdraw", "contest_cards_open", "", "card_1"},
    {"pk/pkmatch", "arena", "", "Button_3", freeMatches<0>},
    {"pk/pkmatch", "", "", "Button_3", freeMatches<1>, [](Play&) { FightPrepare::show(); }},
    {"guild/createguild", "alliance_founding", "edit_name=天下会 edit_short_name=天 edit_desc=来", "btn_create"},
    {"guild/alterguild", "alliance_flags", "", "flag_1005 btn_save"},
    {"guild/changecamp", "alliance_camp", "", "Button_d3"},
    {"guild/sciencedonate", "alliance_technology", "", "btn_donate_1", {}, {}, "guild/getdonate"},
    {"guild/storeresource", "alliance_warehouse", "row_2/edit=5000", "btn_confirm"},
    {"guild/takeoutresource", "", "row_2/edit=5000", "btn_confirm", somethingStored},
    {"guild/alterguild", "alliance_name", "edit=天下会盟", "btn_save"},
    {"guild/distributegift", "", "", "btn_give btn_refuse", aLeaderWithOneGift,
     [](Play&) { AllianceMissionRewardLayer::show(); }, "guild/getguildgiftinfo"},
    {"guild/sciencecleartime", "alliance_technology", "", "btn_donate_2", aDonorWhoMustWait, {}, "guild/getdonate"},
    {"guild/shopbuy", "shop_alliance", "ListView_1/Panel_goods", "btn_buy"},
    {"guild/shopstock", "shop_alliance", "tab_2 ListView_1/Panel_goods", "btn_buy", aLeader},
};

// InFeatures sets these tests apart from the city's and the maps' runs of the same fixture.
INSTANTIATE_TEST_SUITE_P(InFeatures, PaidOnce, testing::ValuesIn(featureOrders), nameOf);

}  // namespace
}  // namespace paidOnce
