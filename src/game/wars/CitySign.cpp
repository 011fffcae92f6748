/*
 * Lets the player choose among three ways to sign up for a city's battle and follows the sign-up
 * while the window is open. The first answer of the server builds the window; that one and the
 * later ones, after signing up, moving or catching up, pass through take(), which stores the
 * sign-up and the camp's counts and redraws the ways. A countdown calls showTime(), which compares
 * the current phase with the phase of each way. A new sign-up passes checks for phase, lord and
 * item, may include a purchase, and ends in send().
 */
#include "game/wars/CitySign.h"

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/prices.h"
#include "data/tables.h"
#include "doors/items.h"
#include "game/wars/CityMap.h"
#include "game/wars/FormationView.h"
#include "game/wars/warParts.h"
#include "kit/BaseLayer.h"
#include "kit/HelpInfoBox.h"
#include "kit/airBox.h"
#include "kit/msgBox.h"
#include "state/BagMode.h"
#include "state/CityBattleMode.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {

namespace Status = Consts::CityBattleStatus;

// type names the panel, is sent to the server and, less 1, indexes counts_, so the types must run
// from 1 to the number of ways.
struct Way {
    int type;
    const char* name;
    int portrait;
    int phase;
    int itemSetting, good;  // row of the setting with the needed item, and row of the shop that sells it; 0 without one

    int item() const { return itemSetting ? static_cast<int>(data::countrySetting(itemSetting)) : 0; }
};
constexpr Way ways[] = {{CitySignUp::priority, "city_battle_zhuhou", 1031102, Status::SIGN_FIRST, 66, 2091},
                        {CitySignUp::arrow, "city_battle_lingjian", 1031095, Status::SIGN_NORMAL, 18, 2090},
                        {CitySignUp::normal, "city_battle_putong", 1031053, Status::SIGN_NORMAL, 0, 0}};

class SignUp : public BaseLayer {
public:
    explicit SignUp(const data::Country_city_map& city) : city_(city) {
        CityBattleMode::AsyncGetSignInfo(bound([this](const std::optional<CitySignInfo>& info) { begin(info); }),
                                         city.id, Busy::yes);
    }

private:
    void begin(const std::optional<CitySignInfo>& info) {
        if (info && !info->signNum) toast("city_battle_battle_over");
        // A missing answer or camp closes the window without a message; for an answer without
        // counts the line above has given one.
        if (!info || !info->signNum || !info->signNum->contains(wars::ownCamp())) return close();

        constexpr int help = 111;
        loadUI("CityBattle_popup01");
        closeOn("btn_close");
        actOn("Image_wenh", [] { HelpInfoBox::show(help); });
        actOn("Image_24",
              [this] { signUp_ ? FormationView::open(data::War::city) : toast("city_battle_sign_nosign"); });
        for (const Way& way : ways) {
            Node& panel = panelOf(way);
            panel.get<Label>("Text_gm1").setText(g_tr(way.name));
            panel.get<Image>("Image_3").setPath(resManager::getResPath(way.portrait));
            panel.get("price").setVisible(way.item() != 0);
            wars::showItemIcon(panel.get<Image>("Image_pic"), way.item());
            panel.get("Button_1").setName(buttonName(way));
            actOn(buttonName(way), [this, &way] { choose(way); });
        }
        // Must precede countToEnd(), because showTime() reads the enabled state that showWay()
        // sets here.
        take(*info, true);
        whenCaughtUp([this] {
            const auto follow = [this](const std::optional<CitySignInfo>& fresh) {
                // The comma keeps both calls under the condition, so a failed answer changes
                // neither this window nor the map.
                if (fresh) take(*fresh, false), CityMap::UpdateSign();
            };
            CityBattleMode::AsyncGetSignInfo(bound(follow), city_.id, Busy::yes);
        });
        countToEnd();
    }

    void countToEnd() {
        const auto window = CityBattleMode::GetSignOverTime();
        // At 0 the times are read anew: if the end has moved from 1000 to 2000, a second countdown
        // starts; without a later end the window closes.
        const auto over = [this] {
            // The general sign-up follows that of the lords.
            if (CityBattleMode::GetSignOverTime().end.value_or(0) > g_clock->getCurServerTime()) return countToEnd();
            g_airBox->show(wars::signUpIs(true));
            close();
        };
        // Counts to the end, else to the start, else to 0. While the end of the sign-up is
        // unknown, a fixed text replaces the remaining time.
        countDown(
            window.end.value_or(window.start.value_or(0)),
            [this, knowsEnd = window.runsUntil().has_value()](std::int64_t left) {
                showTime(knowsEnd ? timeLeft(gameTools::convertSecondToString(left)) : g_tr("city_battle_status3"));
            },
            over);
    }

    Node& panelOf(const Way& way) const { return ui("Panel_" + std::to_string(way.type)); }
    static std::string buttonName(const Way& way) { return "btn_sign_" + std::to_string(way.type); }

    void take(const CitySignInfo& info, bool withFreePlaces) {
        signUp_ = info.player;
        // If the answer has no counts for the camp, the former ones stay.
        if (info.signNum && info.signNum->contains(wars::ownCamp())) counts_ = info.signNum->at(wars::ownCamp());
        // showWay() and the sum below index without a check, so there must be a number for each
        // way, 0 where the answer gave none.
        counts_.resize(std::size(ways));
        for (const Way& way : ways) showWay(way);

        // A normal sign-up doesn't take a place yet.
        const int taken = counts_[0] + counts_[1], places = city_.join_max_num;
        // Counts of 12, 30 and 45 with 100 places give 42/100 and, when the window is first
        // filled, 58 free places.
        std::string text = g_tr("city_battle_sign_count") + std::to_string(taken) + "/" + std::to_string(places);
        if (withFreePlaces) text += "(" + g_tr("city_battle_sign_caninnum") + std::to_string(places - taken) + ")";
        setText("Text_15", text);
    }

    void showWay(const Way& way) {
        const bool signedUp = signUp_ && signUp_->sign_type == way.type, here = signUp_ && signUp_->city_id == city_.id;
        std::string caption = g_tr(way.name) + g_tr("city_battle_sign");
        if (signedUp) caption += "(" + g_tr(here ? "city_battle_alread_sign" : "millSwitchRank") + ")";
        Button& button = ui<Button>(buttonName(way));
        button.setCaption(caption);
        // Without a sign-up each way is enabled. With one, just its own way stays enabled, and
        // only in another city's window, where it serves to move the sign-up.
        button.setEnabled(!signUp_ || (signedUp && !here));

        Node& panel = panelOf(way);
        panel.get<Label>("Text_nn1")
            .setText(g_tr("city_battle_sign_num") + gameTools::groupedCount(counts_[way.type - 1]));
        const long long held = g_BagMode->findItemNumberById(way.item());
        Label& counter = panel.get<Label>("Text_nn2_0");
        counter.setText(std::to_string(held) + "/1");
        counter.setColor(held > 0 ? Color{30, 230, 30} : Color{230, 30, 30});
    }

    static std::string timeLeft(const std::string& time) { return g_tr("leftTime") + " " + time; }

    void showTime(const std::string& now) {
        const int status = CityBattleMode::GetPrepareStatus();
        for (const Way& way : ways) {
            // Relies on the order of the phases: during SIGN_FIRST the first way shows the
            // countdown and the others are not open yet; during SIGN_NORMAL the first is over and
            // the others count.
            const std::string time = status == way.phase  ? now
                                     : status < way.phase ? timeLeft(g_tr("city_battle_sign_noopen"))
                                                          : timeLeft(wars::signUpIs(true));
            panelOf(way).get<Label>("Text_nn2").setText(time);
            Button& button = ui<Button>(buttonName(way));
            button.setBright(button.enabled() && isOpen(way, status));
        }
    }

    // A player who has signed up may move to another city until the last phase of the sign-up ends.
    bool isOpen(const Way& way, int status) const {
        // A sign-up made in SIGN_FIRST can thus still be moved in SIGN_NORMAL, although that way
        // is closed to newcomers by then.
        return signUp_ ? status >= way.phase && status <= Status::SIGN_NORMAL : status == way.phase;
    }

    // Whether the player may sign up in this way now. If not, a message says why.
    bool mayChoose(const Way& way) const {
        const int status = CityBattleMode::GetPrepareStatus();
        if (isOpen(way, status)) return true;
        g_airBox->show(wars::signUpIs(status > way.phase));
        return false;
    }

    void choose(const Way& way) {
        if (!mayChoose(way)) return;
        // Moving an earlier sign-up skips the checks for lord and item, and no item is bought.
        if (signUp_) return send("city_battle/changeSignCity", {{"cityId", city_.id}});
        const auto player = g_PlayerMode->GetData();
        if (way.type == CitySignUp::priority && !(player && data::isLord(static_cast<double>(player->total_rmb))))
            return toast("city_battle_sign_noprince");
        // An item of 0 means that none is needed, and the condition then leads straight to sign().
        way.item() && g_BagMode->findItemNumberById(way.item()) < 1 ? buyItem(way) : sign(way);
    }

    void buyItem(const Way& way) {
        const data::Shop* good = g_data->shop.find(way.good);
        const data::Item* item = g_data->item.find(way.item());
        const auto price = good ? data::goodsPrice(good->cost_id) : std::nullopt;
        if (!price || !item) return;
        // Nothing is bought once the phase has ended, and sign() runs only if shopBuy() reports
        // success.
        const auto buy = [this, &way](long long) {
            // The phase may have ended while the question was open.
            if (mayChoose(way) && UseActions::shopBuy(way.good, 1)) sign(way);
        };
        g_msgBox->showConsume(price->num,
                              g_tr("shopBuyCostLimit", {{"name", g_tr(item->item_name) + g_tr("city_battle_buy")}}),
                              bound(buy), {}, g_tr("queue_buy"));
    }

    void sign(const Way& way) { send("city_battle/signCityBattle", {{"cityId", city_.id}, {"signType", way.type}}); }

    void send(const char* method, Json fields) {
        const auto signedUp = [this](const Reply& reply) {
            if (!reply) return;
            toast("signSucc");
            const auto info = reply.data.as<CitySignInfo>();
            // CityShow reads the sign-up through GetSignData() to decide whether its button leads
            // into the battle.
            CityBattleMode::SetSignData(info.player);
            take(info, false);
            CityMap::UpdateSign();
        };
        post(method, std::move(fields), signedUp, Busy::yes);
    }

    const data::Country_city_map& city_;
    // Empty without a sign-up; it may belong to another city.
    std::optional<CitySignUp> signUp_;
    std::vector<int> counts_;  // sign-ups of the player's camp for this city, one number for each way
};

}  // namespace

// begin() looks the counts up by the player's camp, so a player without a camp gets no window.
void CitySign::open(int cityId) {
    const data::Country_city_map* city = g_data->country_city_map.find(cityId);
    if (city && wars::ownCamp() > 0) openWindow<SignUp>(*city);
}
