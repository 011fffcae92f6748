// The page of the sacrifice to heaven: four altars, each of which gives souls of one country's generals.
#include "core/Consts.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/prices.h"
#include "data/tables.h"
#include "doors/guide.h"
#include "game/observatory/observatoryPages.h"
#include "kit/cellRows.h"
#include "kit/icons.h"
#include "kit/playOn.h"
#include "kit/rewardStrip.h"
#include "state/BagMode.h"
#include "state/CorData.h"
#include "state/PlayerInfoData.h"
#include "state/format.h"

namespace observatory {
namespace {

// Rows of the price table for one sacrifice at the reduced price, one at the full price, and ten
// together.
enum CostRow { halfPrice = 10022, fullPrice = 10023, tenPrice = 10024 };

int gemsOf(CostRow id) { return static_cast<int>(data::priceOfRow(id).num); }

// Without player data nothing counts as free, and priceOfOne below falls back to the full price.
bool isFree() {
    const auto info = g_playerInfoData->held();
    return info && info->sacrifice_free_flag == 1;
}

CostRow priceOfOne() {
    const auto info = g_playerInfoData->held();
    return info && info->sacrifice_flag == 1 ? halfPrice : fullPrice;
}

// Converts a camp's number to its country's, by which texts and generals go.
int countryOf(int camp) { return camp <= 3 ? 4 - camp : camp; }
// Camps 1, 2 and 3 map to countries 3, 2 and 1, and 4 stays 4, so camp 1 is named by the text
// country3.
std::string nameOf(int camp) { return g_tr("country" + std::to_string(countryOf(camp))); }

class CorGeneralItemView : public BaseWidget {
public:
    explicit CorGeneralItemView(const data::DropTriple& soul) {
        LoadUI("jitian_Panel_0");
        setText("Text_name", showIcon(ui("Panel_icon"), soul)->getName());
    }
};

// The window of one altar. A tap goes out through sacrifice(), whose answer opens a CorReward, and
// that window can start the next sacrifice from here.
class CorShowGeneralView : public BaseLayer {
public:
    explicit CorShowGeneralView(int camp) : camp_(camp) {
        constexpr int columns = 8, onceInTutorial = 9999983;
        g_playerInfoData->RequestData();  // the flags of the free and the cheap draw change with the day
        loadUI("jitian_Panel_1");
        closeOn("btn_close");
        setText("title", nameOf(camp) + g_tr("sendToGod"));
        const data::Gamble_general_soul* row = g_data->gamble_general_soul.find(camp);
        const auto pool = contentsOf({row ? row->drop_id : 0});
        // The maker takes its own copy of the pool, which is a local of the constructor.
        fillGrid(ui<ListView>("ListView_1"), static_cast<int>(pool.size()), columns,
                 [pool](int index) { return std::make_shared<CorGeneralItemView>(pool[index]); });

        // Set once, since the price of ten depends on neither the flags nor the offerings in the
        // bag.
        showPrice(ui("price_ten"), priceOfAgain({.times = 10, .tab = DrawResult::sacrifice, .gem = gemsOf(tenPrice)}));
        showSinglePrice();
        // Both models matter: the player's flags decide on free and reduced draws, the bag decides
        // whether an offering pays.
        g_playerInfoData->changed.on(life(), [this](auto&&...) { showSinglePrice(); });
        g_BagMode->changed.on(life(), [this](auto&&...) { showSinglePrice(); });
        actOn("btn_one", [this] { sacrificeOnce(); });
        actOn("btn_ten", [this] { sacrifice({.ten = true}); });
        g_guideManager->registComponent(onceInTutorial, ui("btn_one"));
        later(0, [] { g_guideManager->execute(); });
    }

private:
    void showSinglePrice() {
        // A free sacrifice comes first, then an offering, which priceOfAgain looks up itself, then
        // gems.
        showPrice(ui("price_one"), isFree()
                                       ? DrawPrice{g_tr("godFreeTimes", {{"num", 1}})}
                                       : priceOfAgain({.tab = DrawResult::sacrifice, .gem = gemsOf(priceOfOne())}));
        // The full price is shown beside the reduced one only when gems at that reduced price
        // would really be paid.
        ui("Panel_origin").setVisible(!isFree() && !isHeld(offering) && priceOfOne() == halfPrice);
        setText("Text_origin", g_tr("originGold") + gameTools::groupedCount(gemsOf(fullPrice)));
    }

    // Spends in the order that the price shows: free, then an offering, then gems with both flags
    // false. It reads the state at the tap, so a repeat from the reward window does not reuse the
    // old choice.
    void sacrificeOnce() { sacrifice({.free = isFree(), .useItem = !isFree() && isHeld(offering)}); }

    void sacrifice(CorData::Draw draw) {
        // priceOfOne is asked when the answer comes, so the repeat button gets the price by the
        // flags held then, not by those of the tap.
        const auto reveal = [this, draw](const Value& rewards) {
            openWindow<CorReward>(DrawResult{.data = rewards.as<std::vector<data::DropTriple>>(),
                                             .times = draw.ten ? 10 : 1,
                                             .tab = DrawResult::sacrifice,
                                             .nextTen = bound([this] { sacrifice({.ten = true}); }),
                                             .nextOne = bound([this] { sacrificeOnce(); }),
                                             .gem = gemsOf(draw.ten ? tenPrice : priceOfOne())});
        };
        g_corData->sacrificeToHeaven(camp_, draw, bound(reveal));
    }

    int camp_;
};

class CorGodView : public Page {
public:
    CorGodView() {
        constexpr int camps = 4, shownInTutorial = 3, campInTutorial = 9999982;
        LoadUI("jitian_Panel");
        playOn(ui("Panel_sky"), "Effect_JiTianBeiJingXunHuan");
        for (int camp = 1; camp <= camps; ++camp) showCamp(camp);
        showFreeLine();
        g_playerInfoData->changed.on(life(), [this](auto&&...) { showFreeLine(); });
        g_guideManager->registComponent(campInTutorial, buttonOf(shownInTutorial));
        later(0, [] { g_guideManager->execute(); });
    }

private:
    Node& buttonOf(int camp) const { return ui("camp_" + std::to_string(camp)).get("btn_camp"); }

    void showCamp(int camp) {
        Node& card = buttonOf(camp);
        card.get<Label>("Text_name").setText(nameOf(camp));
        // The first god in the table whose country fits the camp gives the portrait; without one
        // the layout's picture stays.
        const auto patron = std::ranges::find_if(g_data->general, [camp](const data::General& general) {
            return general.general_country == countryOf(camp) && general.general_quality == data::godQuality;
        });
        if (patron != g_data->general.end())
            card.get<Image>("Image_patron").setPath(resManager::getResPath(patron->general_big_icon));
        actOn(card, [camp] { openWindow<CorShowGeneralView>(camp); });
    }

    // The plus turns the bool into an int, so the text receives 0 or 1.
    void showFreeLine() { setText("Text_free", g_tr("corGodFree", {{"times", +isFree()}})); }
};

}  // namespace

std::shared_ptr<Page> sacrificePage() { return std::make_shared<CorGodView>(); }

}  // namespace observatory
