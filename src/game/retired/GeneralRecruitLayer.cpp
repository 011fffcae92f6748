/*
 * Runs a tavern window that offers up to three generals and lets the player replace the offer for
 * free or for gems. The window draws everything from the shared player state in updateView, which
 * runs at opening and again at each change of the offer or of the owned generals. Refreshing and
 * recruiting only send requests; after a good reply the offer is fetched again, and the change
 * brings the new cards.
 */
#include "game/retired/GeneralRecruitLayer.h"

#include <cstdlib>
#include <set>

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "data/prices.h"
#include "data/tables.h"
#include "doors/generals.h"
#include "doors/guide.h"
#include "game/gods/godEffects.h"
#include "game/retired/GeneralIllustratedLayer.h"
#include "kit/BaseLayer.h"
#include "kit/airBox.h"
#include "kit/gameTools.h"
#include "kit/generalText.h"
#include "kit/resourcesInterface.h"
#include "state/BuffMode.h"
#include "state/GeneralMode.h"
#include "state/PlayerPubMode.h"
#include "state/format.h"
#include "state/money.h"

namespace {

// Each card adds its slot to this id, so the three buttons are registered as 1000201 to 1000203.
constexpr int firstCardButton = 1000201;  // id used by the tutorial's steps
constexpr int cards = 3;
// The numbers go to the server as the "type" of a reload, so they must not shift when a kind is
// added.
enum Refresh { forFree = 1, forGems };

// The generals that this tavern can offer, followed by those that its later levels add.
std::vector<GeneralIllustratedLayer::Entry> codexOf(int buildId) {
    std::vector<GeneralIllustratedLayer::Entry> codex;
    // Holds original ids, so a general found in several drops is listed once, at the place where
    // it came first.
    std::set<int> taken;
    const auto take = [&](const data::Ints& drops, const data::Build* lock) {
        for (const int id : drops) {
            const data::Drop* drop = g_data->drop.find(id);
            if (!drop) continue;
            for (const data::DropEntry& entry : drop->drop_data) {
                const data::General* row =
                    entry.type == Consts::DropType::General ? g_data->general.find(entry.id) : nullptr;
                if (row && taken.insert(row->general_original_id).second) codex.push_back({row, lock});
            }
        }
    };
    // Relies on the rows of one tavern's levels having consecutive ids, and stops at the first id
    // without a row. With buildId 5 and rows 5 to 7, level 5 gives unlocked entries, and 6 and 7
    // add only generals not yet seen, each with its own Build row as the lock. Going upwards makes
    // the lock the lowest level that offers the general.
    for (int id = buildId; const data::Pub* draws = g_data->pub.find(id); ++id) {
        const data::Build* lock = id == buildId ? nullptr : g_data->build.find(id);
        take(draws->gem_ordinary_drop, lock);
        take(draws->gem_senior_drop, lock);
    }
    return codex;
}

class GeneralComponentLayer : public BaseWidget {
public:
    GeneralComponentLayer(const data::General& general, int slot, std::function<void()> recruit) {
        // The quality is added to these picture ids: quality 4 takes ground 1005004 and frame
        // 1005104.
        constexpr int qualityGround = 1005000, qualityFrame = 1005100;
        LoadUI("Pub_List");
        setPicture("ground", qualityGround + general.general_quality);
        setPicture("portrait", general.general_big_icon);
        setPicture("frame", qualityFrame + general.general_quality);
        setText("name", g_tr(general.general_name));
        setText("arms", generalText::arms(general));
        setText("gold", gameTools::groupedCount(general.cost_gold));
        ui<Image>("gold_icon").setPath(gameTools::getCurrencyIcon(Consts::AllCurrencyType::Gold));
        // Ownership goes by the original id, while the purchase in recruit sends the row's own id.
        // The two must not be swapped.
        const bool owned = g_GeneralMode->getGeneralById(general.general_original_id) != nullptr;
        auto& button = ui<Button>("btn_recruit");
        // All cards load the same layout, so the button gets a name with its slot number. It has
        // to be looked up under its layout name before this.
        button.setName("btn_recruit_" + std::to_string(slot + 1));
        button.setCaption(g_tr(owned ? "generalRecruited" : "recruit"));
        button.setEnabled(!owned);
        actOn(button, std::move(recruit));
        g_guideManager->registComponent(firstCardButton + slot, button);
        shine(general.general_quality);
    }

private:
    // Rare cards light up, each after a random delay.
    void shine(int quality) {
        constexpr int purple = 4;
        if (quality < purple) return;
        const auto chance = [] { return std::rand() / double(RAND_MAX); };
        // The sum of a full and a half random share gives a delay between 0 and 1.5 seconds:
        // shares of 0.6 and 0.4 give 0.8. Cards drawn together therefore seldom light up together.
        later(chance() + chance() / 2, [this, quality] {
            const bool golden = quality > purple;
            godEffects::setGlow(ui("ground"), golden ? "Effect_JinSeKaPaiBaoBianDown" : "Effect_ZiSeKaPaiBaoBianDown");
            godEffects::setGlow(ui("frame"), golden ? "Effect_JinSeKaPaiBaoBianUp" : "Effect_ZiSeKaPaiBaoBianUp");
        });
    }
};

class GeneralRecruitWindow : public BaseLayer {
public:
    explicit GeneralRecruitWindow(int buildId) : buildId_(buildId) {
        g_resourcesInterface->installResources(loadUI("Pub_Panel"));
        closeOn("btn_close");
        actOn("btn_codex", [this] { GeneralIllustratedLayer::open(codexOf(buildId_)); });
        actOn("btn_free", [this] { refresh(forFree); });
        actOn("btn_gems", [this] { gemRefreshHandler(); });
        updateView();
        // Both subscriptions are tied to the window's life, because their callbacks use the window
        // itself.
        g_PlayerPubMode->changed.on(life(), [this](const auto&, const auto&) { updateView(); });
        g_GeneralMode->changed.on(life(), [this](const auto&, const auto&) { updateView(); });
    }

private:
    void onEnter() override {
        g_BuffMode->RequestDataAsync();
        g_guideManager->execute();
    }

    // Looks up the cost of the next paid refresh, counted from 1: with a day counter of 2 it asks
    // for the third price. If the offer, the tavern's row or the price is missing, the result is a
    // default amount in gems, so callers needn't handle an empty one.
    data::Amount price() const {
        const auto offer = g_PlayerPubMode->GetData();
        const data::Pub* draws = g_data->pub.find(buildId_);
        const auto next = draws && offer ? data::priceOf(draws->cost, offer->pay_day_counter + 1) : std::nullopt;
        return next.value_or(data::Amount{.currency = Consts::AllCurrencyType::Gem});
    }

    void updateView() {
        const auto offer = g_PlayerPubMode->GetData();
        const auto owned = g_GeneralMode->GetData();
        // Without an offer there is nothing to draw yet. The subscription to the offer's changes
        // calls this method again once it arrives.
        if (!offer) return;
        setText("owned", g_tr("recruited", {{"current", owned ? owned->size() : 0},
                                            {"max", g_PlayerPubMode->getMaxGeneralToRecruit().cap}}));
        setText("price", gameTools::groupedCount(price().num));
        ui<Image>("price_icon").setPath(gameTools::getCurrencyIcon(price().currency));
        // Every redraw starts a new countdown, so the previous one is stopped first. Otherwise an
        // old timer could enable the free button according to an outdated offer.
        if (countdown_) stop(countdown_);
        // The button opens a second after the countdown's end, when the server surely allows it.
        const std::int64_t end = offer->next_free_time + 1;
        const auto open = [this] { ui<Button>("btn_free").setEnabled(true); };
        ui<Button>("btn_free").setEnabled(end <= g_clock->getCurServerTime());
        // The same field takes the id of the countdown and then of the delay after it, so a single
        // stop cancels whichever is pending.
        countdown_ = countDown("countdown", end, [this, open] { countdown_ = later(1, open); });
        for (int slot = 0; slot < cards; ++slot) {
            Node& place = ui("card_" + std::to_string(slot + 1));
            // The cards are rebuilt from nothing at each redraw, so no pointer to a card may be
            // kept across updateView. An offer of fewer than three generals, or an id without a
            // table row, leaves the place empty.
            place.removeChildren();
            const data::General* row =
                slot < std::ssize(offer->generals) ? g_data->general.find(offer->generals[slot]) : nullptr;
            if (row) place.make<GeneralComponentLayer>(*row, slot, [this, row, slot] { recruit(*row, slot); });
        }
    }

    void gemRefreshHandler() {
        // The gems are counted after the player confirms, not when the box opens, since the
        // balance can change in between.
        const auto confirmed = [this](long long gems) {
            if (gameTools::getPlayerCurrencyCount(Consts::AllCurrencyType::Gem) < gems) return toast("currencyLimit");
            refresh(forGems);
        };
        g_msgBox->showConsume(price().num, g_tr("makeSureGemRefreshPub"), bound(confirmed), {}, g_tr("gemRefreshPub"));
    }

    // The answer may lack the new offer. Then it is fetched.
    void refresh(Refresh type) {
        // Captures nothing of the window, so the reply can be handled even if the window has been
        // closed by then.
        const auto answered = [](const Reply& reply) {
            if (reply) g_PlayerPubMode->RequestData_Async();
        };
        post("Pub/reload", {{"type", static_cast<int>(type)}}, answered, Busy::yes);
    }

    // The window sends the order, not the card: the answer replaces the cards before the callback runs.
    void recruit(const data::General& general, int slot) {
        if (gameTools::getPlayerCurrencyCount(Consts::AllCurrencyType::Gold) < general.cost_gold)
            return toast("currencyLimit");
        // The reference to the general stays good while the request runs, because it leads to a
        // row of the game's tables and not into the card.
        post(
            "Pub/buy", g_guideManager->withSteps({{"generalId", general.id}}),
            [this, &general, slot](const Reply& reply) {
                using namespace pubGeneralAnimation;
                if (!reply) return;
                // The cards count from 0 here and from 1 in the animation's places, so slot 0
                // starts from place 1.
                playRecruitAnimation(general, From(slot + 1), *this, As::card);
                g_PlayerPubMode->RequestData_Async();
            },
            Busy::yes);
    }

    int buildId_, countdown_ = 0;
};

}  // namespace

void GeneralRecruitLayer::open(int buildId) { openWindow<GeneralRecruitWindow>(buildId); }
