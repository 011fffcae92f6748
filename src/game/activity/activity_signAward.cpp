/*
 * Runs the window with seven day cards in which the player signs in and takes the day's gift. The
 * constructor asks for the calendar, and fill() marks the taken days and keeps the open one in
 * `today_`. A tap on a card leads through sign() to takeGift(), and so does a change of the shared
 * calendar. `today_` joins these paths: the first one to arrive empties it, so the gift is shown
 * once.
 */
#include "doors/activity.h"

#include "core/clock.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "game/activity/ActivityMode.h"
#include "kit/BaseLayer.h"
#include "kit/icons.h"
#include "kit/playOn.h"
#include "state/ActSign.h"
#include "state/BuffMode.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {

constexpr int days = 7;

bool isToday(std::int64_t time) { return g_clock->isSameDay(time, g_clock->getCurServerTime()); }

// Works out the streak as it stands once today is signed. With sign_times 3 and a sign_date of
// yesterday it is 4; with sign_times 4 and a sign_date of today it is 4 as well, because today is
// already counted.
std::optional<int> vipExpOfToday() {
    const auto player = g_PlayerMode->GetData();
    if (!player) return {};
    const int streak = player->sign_times + (isToday(player->sign_date) ? 0 : 1);
    const bool active = g_BuffMode->getFinalBuffValueByBuffKeyName("vip_active").value > 0;
    return data::signInPoints(player->vip_level, active, streak);
}

class SignAwardWindow : public BaseLayer {
public:
    SignAwardWindow() {
        loadUI("SignIn_panel");
        closeOn("btn_close");
        for (int day = 1; day <= days; ++day) {
            panel(day).get<Label>("Text_day").setText(g_tr("day" + std::to_string(day)));
            // Every card starts the same request, whichever day it stands for.
            actOn(panel(day), [this] { sign(); });
        }
        if (vipExp_) setText("Text_vip", g_tr("hasSigned", {{"exp", gameTools::groupedCount(*vipExp_)}}));
        ActivityMode::PlayerSignAward(bound([this](const Value& calendar) {
            if (!calendar.isBlock()) return close();
            fill(calendar.as<std::vector<SignAward>>());
        }));
        // Shows a gift that was given although the answer was lost.
        g_actSign->changed.on(life(), [this](const std::vector<SignAward>& calendar, auto&) {
            // Days count from 1 and the calendar from 0: day 3 needs at least three entries and
            // reads index 2. Without the size check a short calendar would be read past its end.
            if (!today_ || std::ssize(calendar) < today_->day || calendar[today_->day - 1].status != 1) return;
            mainSurfacePlayer::hideSign();
            takeGift();
        });
    }

private:
    struct Today {
        int day;
        std::vector<data::DropTriple> gift;
        Node* glow;
    };

    Node& panel(int day) { return ui("Panel_day" + std::to_string(day)); }

    void fill(std::vector<SignAward> calendar) {
        // The layout is addressed by panels 1 to 7, so further entries would have no card.
        if (calendar.size() > days) calendar.resize(days);
        bool signedToday = false;
        int day = 0;
        for (const SignAward& entry : calendar) {
            Node& card = panel(++day);
            card.get("Panel_taken").setVisible(entry.status == 1);
            if (!entry.award_item.empty()) {
                // The card has room for the first item only, while `today_` below keeps the whole
                // list for the flight.
                const DropItemView* icon =
                    showIcon(card.get("Panel_icon"), entry.award_item.front(), {.fits = false, .tip = false});
                card.get<Label>("Text_name").setText(icon->getName());
            }
            signedToday = signedToday || (entry.status == 1 && isToday(entry.get_award_time));
            // The first open day becomes today's, unless an earlier entry was taken today. With
            // statuses 1, 1, 0, day 3 is chosen if day 2 was taken yesterday, but none if it was
            // taken today. The line above must therefore run first.
            if (entry.status == 0 && !today_ && !signedToday)
                today_ = {day, entry.award_item, &playOn(card, "Effect_QianDaoBianKuang")};
        }
    }

    void sign() {
        // Only the part that touches the window goes through bound(); hideSign() stays outside it
        // and follows each successful answer.
        const auto showTaken = bound([this] { takeGift(); });
        ActivityMode::doGetSignAward([showTaken = showTaken](bool done) mutable {
            if (!done) return;
            mainSurfacePlayer::hideSign();
            showTaken();
        });
    }

    void takeGift() {
        // Emptied before anything is shown, so that a second call, from the answer or from the
        // listener, returns at once.
        const auto today = std::exchange(today_, std::nullopt);
        if (!today) return;
        today->glow->remove();
        panel(today->day).get("Panel_taken").setVisible(true);
        if (vipExp_)
            setText("Text_vip", g_tr("signedVipExp", {{"exp", gameTools::groupedCount(*vipExp_)}}) + vipLevelRisen());
        const Node& place = panel(today->day).get("Panel_icon");
        dropFlyEffect::show(today->gift, place.toWorld({place.width() / 2, place.height() / 2}), true);
    }

    std::string vipLevelRisen() const {
        const auto player = g_PlayerMode->held();
        return player && player->vip_level > vipLevel_ ? g_tr("signedVipLevel", {{"level", player->vip_level}}) : "";
    }

    std::optional<Today> today_;  // empty once today's gift is taken
    const std::optional<int> vipExp_ = vipExpOfToday();
    // The level at opening, kept so that vipLevelRisen() can tell whether signing in has raised
    // it.
    const int vipLevel_ = g_PlayerMode->held() ? g_PlayerMode->held()->vip_level : 0;
};

}  // namespace

void activity_signAward::open() { openWindow<SignAwardWindow>(); }
