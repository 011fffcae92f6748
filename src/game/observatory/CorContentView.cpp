// The pages of the two draws: reading the stars, and catching meteors.
#include "core/localization.h"
#include "core/musicManager.h"
#include "data/tables.h"
#include "doors/guide.h"
#include "game/observatory/CorShowRewardView.h"
#include "game/observatory/observatoryPages.h"
#include "kit/airBox.h"
#include "kit/icons.h"
#include "kit/playOn.h"
#include "kit/rewardStrip.h"
#include "kit/richText.h"
#include "state/BagMode.h"
#include "state/CorData.h"
#include "state/GeneralMode.h"
#include "state/PlayerInfoData.h"
#include "state/format.h"

namespace observatory {
namespace {

bool isGodStillToGet(const data::General& general) {
    return general.condition > 0 && general.general_quality == data::godQuality &&
           (!g_BagMode->FindItemByID(general.piece_item_id) || !g_GeneralMode->getGeneralById(general.id / 100));
}

// A hint at how near the next token of a god is; empty when there is nothing to tell.
std::string tokenHint() {
    constexpr const char* words[] = {"dropTip1", "dropTip2", "dropTip3", "dropTip4"};
    const auto info = g_playerInfoData->held();
    if (!info || std::ranges::none_of(g_data->general, isGodStillToGet)) return {};
    // Hints count from 1, so 3 picks dropTip3. A value of 0 or less gives no text, and the array
    // needs the value to be 4 at most.
    const int hint = data::meteorHint(info->bowl_counter_drop_group_12);
    return hint > 0 ? g_tr(words[hint - 1]) : "";
}

// One class serves both draws; kind_ picks the layout, the effects and the rules. A draw runs from
// request to celebrate to reveal, and startAnima_ blocks the buttons from the answer until the
// reward window reports back.
class CorContentView : public Page {
public:
    explicit CorContentView(DrawResult::Tab kind) : kind_(kind) {
        constexpr int drawInTutorial = 9999987;
        LoadUI(stars() ? "TheObservatory_list2" : "TheObservatory_list1");
        Node& sky = ui("Panel_sky");
        playOn(sky, stars() ? "Effect_XingKong" : "Effect_TianYun");
        playOn(sky, "Effect_BaGua");
        playOn(sky, stars() ? "Effect_XingKongUp" : "Effect_TianYunUp");
        // Comes before refresh, which writes the hint only if hint_ has been set here. On the star
        // page hint_ stays null.
        if (!stars()) showMeteorOffer();

        whenIdle("btn_one", [this] {
            g_guideManager->clearGuideLayer();
            drawOne();
        });
        whenIdle("btn_pool", [this] { openWindow<CorShowRewardView>(kind_); });
        // Following the model also shows a draw whose answer was lost.
        g_playerInfoData->changed.on(life(), [this](auto&&...) { refresh(); });
        g_BagMode->changed.on(life(), [this](auto&&...) { refresh(); });
        refresh();
        g_guideManager->registComponent(drawInTutorial, ui("btn_one"));
    }

    bool getInAni() const override { return startAnima_; }

private:
    void onEnter() override {
        later(0, [] { g_guideManager->execute(); });
    }

    bool stars() const { return kind_ == DrawResult::astrology; }

    // Wraps a button's work so that a tap during the animation is dropped, not queued.
    void whenIdle(std::string_view button, std::function<void()> work) {
        actOn(button, [this, work = std::move(work)] {
            if (!startAnima_) work();
        });
    }

    void showMeteorOffer() {
        constexpr int soldWithMeteors = 230009;
        // If the drop is empty, the panel and the summary stay as the layout has them.
        if (const auto sold = contentsOf({soldWithMeteors}); !sold.empty()) {
            showIcon(ui("Panel_sold"), sold.front(), {.count = false});
            setText("Text_summary", g_tr("corSummaryInfo",
                                         {{"num", gameTools::groupedCount(sold.front().num)}, {"item", g_tr("coT2")}}));
        }
        gameTools::createRichText(ui<Label>("Text_tip"), g_tr("coT2Tip"));
        hint_ = gameTools::createRichText(ui<Label>("Text_hint"), "");
        showPrice(ui("price_ten"), priceOfAgain({.times = 10, .tab = kind_}));
        whenIdle("btn_ten", [this] { request({.ten = true}); });
    }

    // For the stars this is 0 or 1: the first reading of the day is free even while the pause
    // runs, a later one only after it. For meteors it is the number from the settings once the
    // pause is over, else 0.
    int freeTimes() const {
        if (!stars())
            return isPauseOver(kind_) ? static_cast<int>(wholeSetting(data::Setting::high_astrology_free_num)) : 0;
        const auto info = g_playerInfoData->held();
        return info && (info->bowl_type1_cnt_cur_day == 0 || isPauseOver(kind_));
    }

    DrawPrice priceOfOne() const {
        if (freeTimes_ > 0) return {stars() ? g_tr("corFreeStars") : g_tr("godFreeTimes", {{"num", freeTimes_}})};
        // Reached only without a free draw. Just the stars can come back as impossible, after
        // three readings in a day.
        DrawPrice price = priceOfAgain({.tab = kind_});
        if (!price.possible) price.text = g_tr("corUsedUp");
        return price;
    }

    void refresh() {
        // Stored first, because priceOfOne, drawOne and reveal read the member, not the function.
        freeTimes_ = freeTimes();
        showPrice(ui("price_one"), priceOfOne());
        if (hint_) hint_->setRichText(tokenHint());
        // Stops the running countdown before another may start; refresh is called on each change
        // of the models, so they would pile up.
        stop(countdown_);
        setText("Text_time", "");
        // A countdown is shown only while a pause still runs. When it ends, refresh is called
        // again and looks for free draws anew.
        if (freeTimes_ > 0 || isPauseOver(kind_) || !g_playerInfoData->held()) return;
        const auto show = [this](std::int64_t left) {
            setText("Text_time", gameTools::convertSecondToString(left) + g_tr("nextFreeTime"));
        };
        countdown_ = countDown(endOfPause(kind_), show, [this] { refresh(); });
    }

    void drawOne() {
        // A free draw goes first, then a meteor ticket, then gems. The stars take no ticket.
        if (freeTimes_ > 0) return request({.free = true});
        if (!priceOfOne().possible) return toast("corUsedUp");
        request({.useItem = !stars() && isHeld(meteorTicket)});
    }

    void request(CorData::Draw draw) {
        g_corData->TreasureBowl(kind_, draw, bound([this, draw](const Value& rewards) {
                                    celebrate(rewards.as<std::vector<data::DropTriple>>(), draw.ten ? 10 : 1);
                                }));
    }

    void celebrate(std::vector<data::DropTriple> result, int times) {
        constexpr int sound = 5300001;
        // Set before the animation starts and cleared only in the callbacks that reveal passes on.
        startAnima_ = true;
        // Brings freeTimes_ up to date, as reveal hands it to the reward window for the price of
        // the next draw.
        refresh();
        g_musicManager->playEffect(soundPath(sound));
        const char* clip = times == 1 ? "DanChou" : "ShiLianChou";
        playOnce(ui("Panel_draw"), "Effect_ChouKaMask", clip);
        playOnce(ui("Panel_draw"), "Effect_ChouKa", clip, [=, this] { reveal(result, times); });
    }

    void reveal(std::vector<data::DropTriple> result, int times) {
        // Each way out of the reward window frees the buttons first and then continues. Confirming
        // passes an empty function, so it only clears the flag.
        const auto idleThen = [this](std::function<void()> next) {
            return bound([this, next = std::move(next)] {
                startAnima_ = false;
                if (next) next();
            });
        };
        openWindow<CorReward>(DrawResult{.data = std::move(result),
                                         .times = times,
                                         .tab = kind_,
                                         .freeTimes = freeTimes_,
                                         .nextTen = idleThen([this] { request({.ten = true}); }),
                                         .nextOne = idleThen([this] { drawOne(); }),
                                         .closeWin = idleThen({})});
    }

    DrawResult::Tab kind_;
    int freeTimes_ = 0, countdown_ = 0;
    bool startAnima_ = false;
    gameTools::MarkupText* hint_ = nullptr;
};

}  // namespace

std::shared_ptr<Page> drawPage(DrawResult::Tab kind) { return std::make_shared<CorContentView>(kind); }

}  // namespace observatory
