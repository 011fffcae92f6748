// One turn of the archery contest: the player stops two gauges, then shoots, and the server's scores are listed.
#include <cmath>
#include <cstdio>

#include "core/localization.h"
#include "data/tables.h"
#include "game/contests/ActivityArrowMode.h"
#include "game/contests/contestParts.h"
#include "host/random.h"
#include "kit/HelpInfoBox.h"
#include "kit/airBox.h"
#include "kit/gameTools.h"
#include "kit/msgBox.h"
#include "kit/resourcesInterface.h"
#include "kit/richText.h"
#include "state/format.h"

namespace {

using namespace ActivityArrowMode;
using contests::Sound;

// The value of a gauge at each of its frames.
using FrameMap = std::array<int, 24>;
// One run rises to 37 at frames 11 and 12 and falls again, so the power needle has a single best
// moment. Frames count from 1.
constexpr FrameMap powerFrameMap{1, 2, 3, 6, 10, 14, 19, 19, 29, 35, 37, 37, 36, 35, 29, 19, 19, 14, 10, 6, 3, 2, 1, 1};
// One run sweeps twice, with the peak of 369 at frames 7 and 19. The larger scale does not matter,
// because stop() divides by the table's own maximum.
constexpr FrameMap angleFrameMap{1, 59, 119, 181, 246, 299, 369, 299, 246, 181, 119, 59,
                                 1, 59, 119, 181, 246, 299, 369, 295, 220, 145, 71,  1};

// A needle and the value read when it stops. The callback from putOn() holds this object's
// address, so a Gauge must stay in place while its needle lives. The table behind frames must
// outlive it too.
struct Gauge {
    const FrameMap& frames;
    int row;  // id in the table shoot
    stage::Armature* needle = nullptr;
    int lastFrame = 0, value = 0;

    void putOn(Node& panel, std::string_view animation) {
        constexpr double pace = 0.3;  // slow enough to aim
        const auto onFrame = [this](Node&, const std::string&, int, int now) { lastFrame = now; };
        needle = panel.add(gameTools::LoadVelaAni(animation, {}, onFrame));
        needle->setPosition(contests::middleOf(panel));
        needle->setSpeed(pace);
    }

    // Turns the last reported frame into an index from 1 to 24. With lastFrame 10 the index is 11,
    // and the power table gives 37 / 37 = 1; with lastFrame 24 the index wraps to 1 and gives 1 /
    // 37, about 0.03. Showing the same index keeps the needle in line with the value.
    void stop() {
        const int index = lastFrame < std::ssize(frames) ? lastFrame + 1 : 1;
        needle->showFrame(index);
        value = data::gaugeValue(row, static_cast<double>(frames[index - 1]) / std::ranges::max(frames));
    }
};

std::string describe(int shootRow) {
    const data::Shoot* row = g_data->shoot.find(shootRow);
    return row ? g_tr(row->desc) : "";
}

std::string twoDecimals(double number) {
    char text[32];
    std::snprintf(text, sizeof text, "%.2f", number);
    return text;
}

// One window serves several turns: beginTurn() starts one, the buttons move it on through enter(),
// and again() leads back to beginTurn() with a new wind. The generals and the number of shots stay
// fixed.
class ShootWindow : public BaseLayer {
public:
    ShootWindow(Record record, Generals generals, int shots, int wind, std::function<void()> onReqData)
        : record_(std::move(record)), generals_(generals), shots_(shots) {
        // The layout comes first, because the later calls look up its nodes. beginTurn() comes
        // last, because it uses both needles and the bow.
        g_resourcesInterface->installResources(loadUI("Archery_main1"));
        power_.putOn(ui("Panel_power"), "archery_match_1");
        angle_.putOn(ui("Panel_angle"), "archery_match_2");
        bow_ = ui("Panel_bow").add(gameTools::LoadVelaAni("archery_match"));
        bow_->setPosition(28, 112);
        ui<Button>("btn_again").setCaption(g_tr(shots > 1 ? "arrow_again_ten" : "arrow_again_one"));

        closeOn("btn_close", [this, onReqData = std::move(onReqData)] {
            // Before the step shooting, the turn is paid but not sent, so it is kept. hasShot_
            // limits the call of onReqData to windows in which scores have arrived.
            if (step_ < shooting) leaveTurn();
            if (hasShot_) onReqData();
            close(true);
        });
        actOn("btn_help", [] { HelpInfoBox::show(112); });
        actOn("btn_pray", [this] { pray(); });
        actOn("btn_power", [this] { enter(step_ == aimPower ? powerRuns : aimAngle); });
        actOn("btn_angle", [this] { enter(step_ == aimAngle ? angleRuns : shooting); });
        actOn("btn_again", [this] { again(); });
        beginTurn(wind);
    }

private:
    // The order matters: enter() and the close button compare steps with <= and <, so the steps
    // before the shot must stay ahead of shooting.
    enum Step { aimPower, powerRuns, aimAngle, angleRuns, shooting, shot };

    void beginTurn(int wind) {
        constexpr int bowAtRest = 26;
        setWind(wind);
        // A lastFrame left from the turn before would count if the needle were stopped before it
        // reports a frame. Zero makes stop() read frame 1.
        for (Gauge* gauge : {&power_, &angle_}) {
            gauge->lastFrame = 0;
            gauge->needle->showFrame(0);
        }
        ui("Panel_gauges").setVisible(true);
        bow_->play("la");
        bow_->showFrame(bowAtRest);
        enter(aimPower);
    }

    // Sets the buttons for a step, then does the work that entering it calls for. Entering
    // aimAngle stops the power gauge, and entering shooting stops the angle gauge before shoot()
    // reads both values.
    void enter(Step step) {
        step_ = step;
        ui("btn_power").setVisible(step <= powerRuns);
        ui("btn_angle").setVisible(step == aimAngle || step == angleRuns);
        ui("btn_pray").setVisible(step < shooting);
        ui("btn_again").setVisible(step == shot);
        ui<Button>("btn_power").setCaption(g_tr(step == aimPower ? "arrow_power_start" : "arrow_power_stop"));
        ui<Button>("btn_angle").setCaption(g_tr(step == aimAngle ? "arrow_angle_start" : "arrow_angle_stop"));
        if (step == powerRuns) {
            power_.needle->play("lidu");
        } else if (step == aimAngle) {
            power_.stop();
            bow_->play("la");
        } else if (step == angleRuns) {
            angle_.needle->play("fengxiang");
            bow_->play("zhunbei");
        } else if (step == shooting) {
            angle_.stop();
            shoot();
        }
    }

    // Keeps a turn whose arrows are paid. The next start continues it.
    void leaveTurn() {
        keepTurn(shots_, wind_);
        if (!hasShot_) toast("arrow_turn_paid");  // after a shot the main page tells of it
    }

    void setWind(int wind) {
        wind_ = wind;
        setText("Text_wind", describe(wind));
    }

    void pray() {
        const auto prayed = [this](const Reply& reply) {
            // The new wind is drawn after the server has accepted the prayer. On failure the old
            // one stays.
            if (reply) setWind(data::otherWind(wind_, host::random));
        };
        g_msgBox->confirm(g_tr("arrow_pray_tips", {{"num", gameTools::groupedCount(record_->activity_para.prayPrice)}}),
                          bound([this, prayed] { post("Arrow/doPray", Json::object(), prayed, Busy::yes); }));
    }

    void again() {
        // A paid turn of the same size goes on even without arrows. With shots_ at 10, 7 arrows
        // and no paid turn of 10, the shop is offered instead.
        if (getArrowInfo().arrowNum >= shots_ || getArrowInfo().paidShots == shots_)
            return reqpreArchery(generals_, shots_, bound([this](int wind) { beginTurn(wind); }));
        g_msgBox->confirm(g_tr("arrow_buy_arrow_tips"),
                          [price = record_->activity_para.arrowPrice] { activityArrowShopView::open(price); });
    }

    // The client draws the random values, and the server computes the scores from them.
    void shoot() {
        const int camp = record_->advantageCamp().value_or(1);
        Json fields = fieldsOf(generals_);
        fields["angle"] = angle_.value;
        fields["power"] = power_.value;
        fields["windValue"] = data::drawnValue(wind_, host::random);
        fields["campId"] = camp;
        fields["campValue"] = data::drawnValue(data::kCampRows + camp, host::random);
        // The events drawn here stay in events_ for listShot(), while the request carries the
        // values drawn for them. Slots 0 to 2 become randomValue_g1 to randomValue_g3.
        for (std::size_t slot = 0; slot < events_.size(); ++slot) {
            std::vector<int> values;
            events_[slot].resize(shots_);
            for (int& event : events_[slot]) {
                event = host::random(data::kFirstEvent, data::kLastEvent);
                values.push_back(data::drawnValue(event, host::random));
            }
            fields[contests::numbered("randomValue_g", slot + 1)] = values;
        }
        const auto answered = [this](const Reply& reply) {
            if (reply) return release(reply.data.as<std::vector<contests::Shot>>());
            // If the answer was lost, the player aims again, because the arrows are paid. If the first shot has
            // arrived, the server refuses the second one.
            reply.refused ? enter(shot) : beginTurn(wind_);
        };
        post("Arrow/doArchery", std::move(fields), answered, Busy::yes);
    }

    void release(std::vector<contests::Shot> shots) {
        // Set before the delays, so that closing the window during them still calls onReqData.
        // step_ remains shooting until the results are listed, which keeps btn_again hidden.
        hasShot_ = true;
        bow_->play("she");
        contests::sound(Sound::bow);
        later(0.2, [this] { ui("Panel_gauges").setVisible(false); });
        later(0.4, [] { contests::sound(Sound::hit); });
        later(1, [this, shots = std::move(shots)] {
            listResults(shots);
            enter(shot);
        });
    }

    void addLine(const std::string& text, double height = 32) {
        auto& list = ui<ListView>("ListView_results");
        list.append(gameTools::createNoModeRichText(text, {.fontSize = 20, .width = list.width(), .height = height},
                                                    Color{239, 226, 196, 255}));
    }

    // Lists a shot and returns its total: the sum of the rounded scores that are shown.
    double listShot(int index, const contests::Shot& result) {
        const double scores[] = {result.general_target1, result.general_target2, result.general_target3};
        double cents = 0;
        if (shots_ > 1) addLine(g_tr("arrow_shoot_index", {{"num", index + 1}}));
        for (std::size_t slot = 0; slot < generals_.size(); ++slot) {
            const data::General* general = data::generalByOriginalId(generals_[slot]);
            const std::string written = twoDecimals(scores[slot]);
            // Adding the written numbers makes the total match what the player sees: 9.876, 8.123
            // and 7.5 are shown as 9.88, 8.12 and 7.50, giving 988 + 812 + 750 = 2550 cents, or
            // 25.5. std::round removes the small error of the multiplication.
            cents += std::round(std::atof(written.c_str()) * 100);
            addLine(g_tr("arrow_shoot_notice", {{"gen", general ? g_tr(general->general_name) : ""},
                                                {"event", describe(events_[slot][index])},
                                                {"num", written}}));
        }
        addLine(
            g_tr("arrow_shoot_notice2", {{"num", cents / 100}, {"num2", gameTools::groupedCount(result.medalTotal)}}),
            36);
        return cents / 100;
    }

    void listResults(const std::vector<contests::Shot>& results) {
        auto& list = ui<ListView>("ListView_results");
        list.clear();
        ui("Text_hint").setVisible(false);
        long long medals = 0;
        double best = 0;
        int bestShot = 1;
        // events_ holds shots_ entries for a general, so a longer answer is cut there, and a
        // shorter one ends the list early.
        for (int index = 0; index < shots_ && index < std::ssize(results); ++index) {
            medals += results[index].medalTotal;
            // A tie keeps the earlier shot: totals of 21.5, 25.5 and 25.5 make shot 2 the best.
            if (const double total = listShot(index, results[index]); total > best) best = total, bestShot = index + 1;
        }
        if (shots_ > 1)
            addLine(g_tr("arrow_best_scrore",
                         {{"rond", bestShot}, {"score", best}, {"medal", gameTools::groupedCount(medals)}}),
                    64);
        list.scrollTo(list.bottomPlace(), 0.8);
        contests::sound(Sound::prize);
        // medals is a gain and not a balance, so it goes out as addMedals for listeners to add to
        // their own number.
        UpdateArrowMatchInfo()({.addMedals = medals, .score = best});
    }

    const Record record_;
    const Generals generals_;
    const int shots_;
    Gauge power_{powerFrameMap, data::kPowerRow}, angle_{angleFrameMap, data::kAngleRow};
    stage::Armature* bow_;
    std::array<std::vector<int>, 3> events_;  // ids in the table shoot, by general and shot
    Step step_ = aimPower;
    int wind_ = 0;
    bool hasShot_ = false;
};

}  // namespace

void activityArrowShootView::open(Record record, Generals generals, int shots, int wind,
                                  std::function<void()> onReqData) {
    openWindow<ShootWindow>(std::move(record), generals, shots, wind, std::move(onReqData));
}
