// The pane in which the player donates to a science of the camp.
#include <cstdio>

#include "core/localization.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "game/wars/CityTechnologyLayer.h"
#include "game/wars/warParts.h"
#include "kit/BaseLayer.h"
#include "kit/DropItemView.h"
#include "kit/rewardStrip.h"
#include "kit/richText.h"
#include "state/CityBattleMode.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {

using Science = data::Country_science;

// One of the three ways to donate: its columns of the table, and its counter.
struct Offer {
    int number;  // also the row of the settings with its limit
    // Pointers to members let the same code read the columns of whichever offer it is given.
    data::Ints Science::*consume, Science::*drop;
    int Science::*exp;
    int PlayerCitybattleDonate::*counter;
};
// These live as long as the program, so the button handlers can safely keep references to them.
constexpr Offer offers[] = {
    {1, &Science::button1_consume, &Science::button1_drop, &Science::button1_exp,
     &PlayerCitybattleDonate::button1_counter},
    {2, &Science::button2_consume, &Science::button2_drop, &Science::button2_exp,
     &PlayerCitybattleDonate::button2_counter},
    {3, &Science::button3_consume, &Science::button3_drop, &Science::button3_exp,
     &PlayerCitybattleDonate::button3_counter},
};

// Shows one science and its three offers. Show redraws everything from the shared state, and runs
// again whenever the sciences or the donation counters report a change, so donate doesn't touch
// the widgets itself.
class Pane : public BaseWidget {
public:
    explicit Pane(int type) : type_(type) {
        LoadUI("citybattle_tech_contribute_content");
        effect_ = gameTools::createRichText(ui<Label>("Text_effect"), "");
        for (const Offer& offer : offers) {
            // Each row names its button "donate". The buttons get distinct names here because
            // actOn finds its target by name, and showOffer later looks them up by the new name.
            rowOf(offer).get("donate").setName(buttonName(offer));
            actOn(buttonName(offer), [this, &offer] { donate(offer); });
        }
        Show();
        CityBattleMode::sciences().changed.on(life(), [this](const auto&, const auto&) { Show(); });
        g_playerDonateMode->changed.on(life(), [this](const auto&, const auto&) { Show(); });
    }

private:
    Node& rowOf(const Offer& offer) const { return ui("offer_" + std::to_string(offer.number)); }
    static std::string buttonName(const Offer& offer) { return "btn_donate_" + std::to_string(offer.number); }

    void Show() {
        const CityBattleScience held = CityBattleMode::GetServerData(type_);
        const Science* shown = data::campScience(type_, held.science_level);
        if (!shown) return;
        const Science* next = data::campScience(type_, held.science_level + 1);
        // The top is reached at the maximum level or when the table has no row for the next one.
        // `next` then falls back to the present row, so the code below can use it in both cases
        // and shows the present effect.
        const bool top = held.science_level >= shown->max_level || !next;
        if (top) next = shown;

        setText("Text_name", g_tr(shown->name));
        setPicture("Image_science", shown->icon_img);
        setText("Text_level", "Lv." + std::to_string(held.science_level));
        setText("Text_title", g_tr(top ? "generalSkillLevelMax" : "nextLevelEffect"));
        effect_->setRichText(g_tr(shown->description, {{"num", data::scienceValue(*next)}}));
        ui("Text_top").setVisible(top);
        ui("growing").setVisible(!top);

        // With 50 of 400 points this gives 12.5, shown as "12.50%". A row that needs no points
        // gives 0 instead of a division by zero.
        const double percent = next->levelup_exp > 0 ? 100.0 * held.science_exp / next->levelup_exp : 0;
        char text[32];
        std::snprintf(text, sizeof text, "%.2f%%", percent);
        setText("Text_exp", text);
        ui<LoadingBar>("bar").setPercent(percent);
        // Until the counters are loaded, nothing counts as donated and each offer shows its full
        // limit.
        const auto made = g_playerDonateMode->GetData();
        for (const Offer& offer : offers) showOffer(offer, *shown, made ? (*made).*offer.counter : 0);
    }

    // Fills one row from the science's present level. `made` is how often this offer has been
    // used, and it is set against the limit from the settings.
    void showOffer(const Offer& offer, const Science& science, int made) {
        constexpr int scienceExp = 12400;
        Node& row = rowOf(offer);
        Button& button = row.get<Button>(buttonName(offer));
        // The view is created only to ask it for the path of its icon.
        const auto iconOf = [](int type, int id) { return std::make_shared<DropItemView>(type, id)->getIconPath(); };
        // A cost is a triple of type, id and amount. With fewer numbers the icon and caption are
        // left as they were.
        if (const data::Ints& cost = science.*offer.consume; cost.size() >= 3) {
            row.get<Image>("cost").setPath(iconOf(cost[0], cost[1]));
            button.setCaption(gameTools::groupedCount(cost[2]));
        }
        // The row has room for one reward, so only the first is shown, although donate announces
        // them all.
        if (const auto rewards = contentsOf(science.*offer.drop); !rewards.empty()) {
            row.get<Image>("reward").setPath(iconOf(rewards[0].type, rewards[0].id));
            row.get<Label>("reward_count").setText(gameTools::groupedCount(rewards[0].num));
        }
        wars::showItemIcon(row.get<Image>("exp"), scienceExp);
        row.get<Label>("exp_count").setText(gameTools::groupedCount(science.*offer.exp));

        // A limit of 20 with 5 made shows "15/20" and keeps the button enabled. If 22 were made,
        // `left` stays at 0 rather than -2, and the button is disabled.
        const int limit = static_cast<int>(data::countrySetting(offer.number)), left = std::max(limit - made, 0);
        row.get<Label>("times").setText(std::to_string(left) + "/" + std::to_string(limit));
        button.setEnabled(left > 0);
    }

    void donate(const Offer& offer) {
        // Looked up before the request, because the reply may raise the level, which changes the reward.
        const Science* present = data::campScience(type_, CityBattleMode::GetServerData(type_).science_level);
        const auto rewards = present ? contentsOf(present->*offer.drop) : std::vector<data::DropTriple>{};
        // Holds its own copy of the rewards, since the answer arrives after donate has returned.
        // The toast needs only a successful reply; the stored science is replaced only if the
        // reply also brings a science block.
        const auto donated = [rewards](const Reply& reply) {
            if (reply) AwardsToast::show(rewards);
            if (const Value science = reply.data["CityBattleScience"]; reply && science.isBlock())
                CityBattleMode::UpdateServerData(science.as<CityBattleScience>());
        };
        post("City_Battle/scienceDonate", {{"scienceType", type_}, {"btn", offer.number}}, donated, Busy::yes);
    }

    // The science this pane was opened for. It selects the table row, the server data and the
    // target of the donation.
    const int type_;
    gameTools::MarkupText* effect_;
};

}  // namespace

stage::NodePtr CityContentRight::create(int scienceType) { return std::make_shared<Pane>(scienceType); }
