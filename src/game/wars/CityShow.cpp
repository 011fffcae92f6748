/*
 * Shows a contested city with its holder, output, shop entry and a main button that leads to the
 * sign-up or the battle. For a city of the player's own camp the sciences are requested first,
 * since they raise the output shown; other cities are built at once. After that a tick each second
 * drives the window: it takes over the phase of the round, and a new phase picks a new target for
 * the countdown and redraws the main button. The button for the output depends on data held by the
 * map, so the tick redraws it as well.
 */
#include "game/wars/CityShow.h"

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "doors/wars.h"
#include "game/wars/CityMap.h"
#include "game/wars/CitySign.h"
#include "game/wars/warParts.h"
#include "host/clock.h"
#include "kit/BaseLayer.h"
#include "kit/HelpInfoBox.h"
#include "kit/airBox.h"
#include "kit/itemTips.h"
#include "kit/msgBox.h"
#include "kit/rewardStrip.h"
#include "kit/rewards.h"
#include "state/CityBattleMode.h"
#include "state/format.h"

namespace {

namespace Status = Consts::CityBattleStatus;

class CityDetails : public BaseLayer {
public:
    explicit CityDetails(const data::Country_city_map& city)
        : city_(city),
          holder_(CityBattleMode::GetCityCamp(city.id)),
          own_(holder_ != 0 && holder_ == wars::ownCamp()),
          status_(CityBattleMode::GetPrepareStatus()) {
        // The output of a foreign city is shown without the bonus, so nothing needs to be fetched.
        // If the request below fails, the window closes.
        if (!own_) {
            build();
            return;
        }
        // The camp's science raises the output of its own cities.
        CityBattleMode::sciences().request(bound([this](const Reply& reply) { reply ? build() : close(); }), Busy::yes);
    }

private:
    void build() {
        constexpr int help = 57;
        loadUI("CityBattle_panel_01");
        closeOn("btn_close");
        setText("title", g_tr(city_.ctiy_name));
        actOn("Image_wenh", [] { HelpInfoBox::show(help); });
        setPicture("Image_2", city_.city_bg_pic);
        showBuff();
        showShop();
        showHolder();
        showMainButton();
        // aim() must come before the first tick(), which reads time_ and awaited_.
        aim();
        every(1, [this] { tick(); });
        tick();
    }

    void showBuff() {
        const data::Country_camp_list* camp = g_data->country_camp_list.find(city_.capital);
        ui("Button_3").setVisible(camp != nullptr);
        if (!camp) return;
        const std::string country = g_tr(camp->camp_name), title = country + g_tr("goodsType3");
        ui<Button>("Button_3").setCaption(title);
        g_itemTips->tipStr(ui("Button_3"), title, g_tr("city_battle_buff_desc", {{"country", country}}));
    }

    void showShop() {
        if (city_.shop_position.size() == 2) ui("Shop").setPosition(city_.shop_position[0], city_.shop_position[1]);
        setText("Text_shop", g_tr(city_.ctiy_name) + g_tr("city_battle_shop_str"));
        ui("Shop").setVisible(own_);
        ui("Button_jr_0").setVisible(!own_);
        // Both entries open the same shop, but its buy buttons work only for the camp that holds
        // the city.
        for (const char* entry : {"Shop", "Button_jr_0"}) actOn(entry, [this] { CityShop::open(city_.id); });
    }

    // ---- the holder and the output

    void showHolder() {
        constexpr int supplies = 12300, supplyScience = 20;
        setText("Text_g1", wars::campName(holder_));
        wars::showCampFlag(ui<Image>("Image_qizi"), holder_);
        std::vector<data::DropTriple> output = contentsOf({city_.drop});
        // Changes a local copy of the output; only the supplies grow with the science level, and
        // only in an own city.
        for (data::DropTriple& thing : output)
            if (own_ && thing.id == supplies)
                thing.num = static_cast<int>(
                    data::citySupplies(thing.num, CityBattleMode::GetServerData(supplyScience).science_level));
        // Whole numbers, since the science adds only a few per cent.
        for (DropItemView* icon : showRewards(ui("output"), output, RowAlign::center)) icon->setCount(icon->getCount());

        ui("btn_collect").setVisible(own_);
        actOn("btn_collect", [this] { collect(); });
        showCollect();
    }

    void showCollect() {
        const CityMap::GiftData* fetched = CityMap::GetGiftData();
        // Due means that the map has data, the city has an entry in it, and the last collection
        // was on another day. Without an entry the button is disabled and reads as collected.
        const bool due = fetched && fetched->contains(city_.id) &&
                         !g_clock->isSameDay(fetched->at(city_.id), g_clock->getCurServerTime());
        ui<Button>("btn_collect").setEnabled(due);
        ui<Button>("btn_collect").setCaption(g_tr(due ? "commonAwardGet" : "commonAwardGeted"));
    }

    void collect() {
        const auto collected = [this](const Reply& reply) {
            if (!reply) return;
            toast("fetchSucess");
            // Removing the entry makes showCollect() see nothing due, also in later ticks, until
            // the map holds an entry for the city again.
            if (CityMap::GiftData* fetched = CityMap::GetGiftData()) fetched->erase(city_.id);
            showCollect();
        };
        post("city_battle/output", {{"city_id", city_.id}, {"is_get_time", 0}}, collected, Busy::yes);
    }

    // ---- the main button

    bool signUpRuns() const { return status_ == Status::SIGN_FIRST || status_ == Status::SIGN_NORMAL; }

    void showMainButton() {
        Button& button = ui<Button>("Button_jr");
        const bool fighting = status_ == Status::DOING;
        button.setCaption(g_tr(fighting ? "enterWarfield" : own_ ? "city_battle_city_def" : "city_battle_city_atk"));
        // During the battle the button works just in the city that the player signed up for.
        button.setEnabled(!fighting || CityBattleMode::GetSignData().value_or(CitySignUp{}).city_id == city_.id);
        // Outside the sign-up and the battle the button is dim but still takes a press, so that
        // goOn() can say why nothing opens.
        button.setBright(button.enabled() && (fighting || signUpRuns()));
        button.setVisible(wars::ownCamp() > 0);
        actOn(button, [this] { goOn(); });
    }

    // The order of the checks matters: a foreign city must meet the condition for a sign-up even
    // during the battle, then the battle is entered, and otherwise a running sign-up is needed.
    void goOn() {
        if (!own_ && !CityBattleMode::GetCanSignCity(city_.id))
            return g_msgBox->show(
                g_tr("city_sign_condition", {{"citys", CityBattleMode::GetCanSignCityCondition(city_.id)}}));
        if (status_ == Status::DOING)
            return CityBattleMode::GoToBattleWorld([] { changeBattleScene::changeToWorld(data::War::city); },
                                                   [](const char* key) { toast(key); });
        if (!signUpRuns())
            return g_airBox->show(wars::signUpIs(status_ != Status::NOT_START && status_ != Status::FINISH));
        if (time_ > g_clock->getCurServerTime()) CitySign::open(city_.id);
    }

    // ---- the countdown

    void aim() {
        // Picks the next moment to count to: the end of a sign-up, else the start of the lords'
        // sign-up while that is ahead, else start, or 0 without one. With lordsStart 1000, start
        // 1200 and no end, the target is 1000 at time 900 and 1200 at time 1100.
        const auto signUp = CityBattleMode::GetSignOverTime();
        knowsEnd_ = signUp.runsUntil().has_value();
        time_ = signUp.end ? *signUp.end : signUp.start.value_or(0);
        awaited_ = signUp.end ? "city_battle_city_over_time" : "city_battle_zhuhou_sign";
        if (signUp.end || g_clock->getCurServerTime() > signUp.lordsStart) return;
        time_ = signUp.lordsStart;
        awaited_ = "city_battle_zhuhou_signtime";
    }

    void tick() {
        constexpr double pause = 10;
        showCollect();  // the map may have fetched the output meanwhile
        const auto round = CityBattleMode::round().held();
        // exchange() stores the new phase and returns the old one, so the branch runs once for
        // each change.
        if (round && std::exchange(status_, round->status) != round->status) {
            aim();
            showMainButton();
        }
        const long long left = std::max<long long>(time_ - g_clock->getCurServerTime(), 0);
        if (left == 0 && host::clock::steady() > askAgainAt_) {
            // Set before the request, so that the ticks during the pause don't ask again while the
            // countdown stands at 0.
            askAgainAt_ = host::clock::steady() + pause;
            CityBattleMode::round().request({}, Busy::quiet);
        }
        if (left == 0) aim();  // the news of the phase may have come before its time
        // If the server opens a sign-up outside the calendar, its end is unknown.
        const bool underWay =
            (status_ >= Status::SELECT_PLAYER && status_ <= Status::DOING) || (signUpRuns() && !knowsEnd_);
        setText("Text_djs1", g_tr(underWay ? "city_battle_status_str1" : awaited_));
        // The key counts from 1 at NOT_START, so a status two above it gives city_battle_status3.
        setText("Text_djs2", underWay ? g_tr("city_battle_status" + std::to_string(status_ - Status::NOT_START + 1))
                                      : gameTools::convertSecondToString(left));
    }

    const data::Country_city_map& city_;
    const int holder_;
    const bool own_;
    int status_;             // of the round
    bool knowsEnd_ = false;  // whether the end of the current sign-up is known
    long long time_ = 0;
    // Key of the caption that belongs to time_; aim() sets both together.
    const char* awaited_ = "";
    double askAgainAt_ = 0;
};

}  // namespace

void CityShow::open(int cityId) {
    if (const data::Country_city_map* city = g_data->country_city_map.find(cityId)) openWindow<CityDetails>(*city);
}
