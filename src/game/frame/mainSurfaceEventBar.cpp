/*
 * Drives a bar of four buttons at the right edge of the home map, for training, research, help and
 * treatment. EventBar reads the job states from chores every six seconds and whenever the help
 * data changes, and turns them into lights on the buttons. A tap goes through the table of buttons
 * to a method that either acts at once or fills the one shared list, and only a filled list opens
 * the panel beside the buttons. eventType_ remembers which list is on show, so that taps on rows
 * and redraws concern the training list only.
 */
#include <algorithm>
#include <array>
#include <set>

#include "core/Consts.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "data/settings.h"
#include "data/tables.h"
#include "doors/barracks.h"
#include "doors/city.h"
#include "doors/frame.h"
#include "doors/research.h"
#include "game/frame/mainSurfaceEventBar_chores.h"
#include "game/frame/overlay.h"
#include "host/fresh.h"
#include "kit/OverlayPart.h"
#include "kit/airBox.h"
#include "kit/richText.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerHelpMode.h"
#include "state/PlayerMode.h"
#include "state/ScienceMode.h"
#include "state/SoldierMode.h"
#include "state/format.h"
#include "state/ready.h"

namespace {

using namespace stage;
using namespace chores;
using Build = PlayerBuildMode::Build;

// Each value after none finds its entry in the table of buttons by subtracting one: Training is 1
// and takes entry 0, Treat is 4 and takes entry 3. The order here and there must match, and none
// must not be looked up.
enum EventType { none, Training, Science, Help, Treat };

constexpr int stateTag = 100;
constexpr std::size_t helpLines = 30;

// The state of each camp at the last check. It is kept when the scene is built anew.
constinit host::Fresh<std::array<State, camps.size()>> m_lastTrainingStatus;

// A member of the alliance has helped this player.
struct HelpNotice {
    HelpType type;
    int resource;
    std::string player;
    long long seconds;
};

// A building or research that the tables don't know still gives a line, with an empty name. A help
// type without a case gives an empty text, which addLine skips.
std::string textOf(const HelpNotice& notice) {
    const auto text = [&](const char* key, int name) {
        return g_tr(key, {{"player", gameTools::literal(notice.player)},
                          {"name", name ? g_tr(name) : std::string()},
                          {"num", notice.seconds}});
    };
    switch (notice.type) {
        case HelpType::building: {
            const data::Build* row = g_data->build.find(notice.resource);
            return text("eventBarBuildHelp", row ? row->build_name : 0);
        }
        case HelpType::research: {
            const data::Science* row = g_data->science.find(notice.resource);
            return text("eventBarLearningHelp", row ? row->name : 0);
        }
        case HelpType::wounded:
            return text("eventBarTreatHelp", 0);
        default:
            return "";
    }
}

// How often this player has helped others, as a text; "" when never.
std::string ownHelp() {
    const auto requests = g_PlayerHelpMode->held();
    const auto player = g_PlayerMode->held();
    if (!requests || !player) return "";
    int times = 0;
    std::set<long long> helped;
    for (const HelpRequest& request : *requests) {
        // Counts only requests of others that list this player as a helper. The set keeps each
        // asker once, so helping one player twice and another once gives 3 times and 2 players.
        if (request.player_id == player->id || !std::ranges::count(request.helper_ids, player->id)) continue;
        ++times;
        helped.insert(request.player_id);
    }
    return times == 0 ? "" : g_tr("eventBarYouHelpInfo", {{"playerCount", helped.size()}, {"num", times}});
}

// Shows the building with its ring menu open, and marks the button that speeds up its job.
void leadToJob(const Build& building, int tipMenu) {
    changeMapScene::gotoHomeAndOpenInterface_Place(building->position, [building, tipMenu] {
        // The test runs in the callback, not at the tap. A building that isn't working by then
        // gets no marked button.
        if (building->status == m_BuildStatus::working) homeMapLayer::setTipMenuID(tipMenu);
    });
}

class TrainingRow : public BaseWidget {
public:
    explicit TrainingRow(const Camp& camp) {
        LoadUI("RightButton_list");
        ui<Label>("Text_1").setText(g_tr(camp.label));
    }

    void show(const Job& job) {
        struct Look {
            State state;
            const char* icon;
            Color color;
        };
        // askHelp has no entry because jobOf never passes a need for help to stateOf, so a camp
        // can't have that state. A state without an entry would hide all four icons and keep the
        // old color.
        static constexpr Look looks[] = {{State::missing, "Image_3", {255, 40, 50}},
                                         {State::idle, "Image_2", {22, 155, 209}},
                                         {State::working, "Image_4", {255, 176, 64}},
                                         {State::finished, "Image_1", {72, 255, 98}}};
        auto& text = ui<Label>("Text_2");
        for (const Look& look : looks) {
            ui(look.icon).setVisible(look.state == job.state);
            if (look.state == job.state) text.setColor(look.color);
        }
        text.setText(describe(job));
        // A long label would run into the state text, so the text moves right when needed. A label
        // at 10 that is 120 wide ends at 140 with the gap: a text at 130 moves to 140, one at 150
        // stays.
        const auto& name = ui<Label>("Text_1");
        constexpr double gap = 10;
        const double end = name.position().x + name.width() + gap;
        if (end > text.position().x) text.setPosition(end, text.position().y);
    }

private:
    static std::string describe(const Job& job) {
        switch (job.state) {
            case State::missing:
                return g_tr("eventBarBuildNotExist");
            case State::idle:
                return g_tr("eventBarStateIdle");
            case State::finished:
                return g_tr("eventBarFetch", {{"num", gameTools::groupedCount(job.count)}});
            default:
                return job.name + "  " + gameTools::groupedCount(job.count);
        }
    }
};

class EventBar : public OverlayPart<EventBar> {
public:
    EventBar()
        : OverlayPart("RightButton", gameTools::Place::rightCenter),
          panel_(ui("Panel_2")),
          list_(ui<ListView>("ListView_1")) {
        layout().setPosition(layout().position() + Vec2{0, -50});
        hideUnderWindows(*this);
        panel_.setVisible(false);
        panel_.onTouch({.begin = [this](const Touch& touch) { return touchOutside(touch); }});
        for (const EventButton& row : buttons) actOn(row.node, [this, type = row.type] { showEventContent(type); });
        // The help lines use the same list, so a tap on a row counts only while the training list
        // is on show. Otherwise the number of a help line would be taken for a camp.
        list_.selected.on(life(), [this](int row) {
            if (eventType_ == Training) onTrainingRow(row);
        });
        listen(Consts::CustomEvent::Guild_Help, [this](const Value& push) { keep(push); });
        g_PlayerHelpMode->changed.on(life(), [this](auto&, auto&) { updateEventBarStatus(); });
        updateEventBarStatus();
    }

    void viewChangeShow() override {
        layout().setVisible(openEnable_ && mapIs({m_MapEnum::home}));
        setContentNodeVisible(false, false);
    }

    // Tests whether the bar is unlocked and shows it on the home map only. The slide is optional
    // because the regular status update also comes through here and must not move the bar each
    // time.
    void updateEventBarVisible(bool bAnim) {
        openEnable_ = g_PlayerBuildMode->FindBuildCount_lv_more_ConfigID(
                          static_cast<int>(data::setting(data::Setting::guide_open_build_line))) > 0;
        layout().setVisible(openEnable_ && mapIs({m_MapEnum::home}));
        if (bAnim && layout().visible()) slideIn();
    }

private:
    struct EventButton {
        EventType type;
        const char *node, *title;
        bool (EventBar::*act)();  // returns whether it filled the list
    };
    static const EventButton buttons[4];
    const EventButton& buttonOf(EventType type) const { return buttons[type - 1]; }

    void onEnter() override {
        every(6, [this] { updateEventBarStatus(); });
    }

    // Runs every few seconds, so it uses only data that is there and never waits for the server.
    void updateEventBarStatus() {
        if (!ready(*g_PlayerBuildMode)) return;
        updateEventBarVisible(false);
        if (!layout().visible()) return;
        updateHelpReqNum();
        for (const EventType type : {Training, Science, Treat}) updateEventBtnAnim(type);
    }

    void updateHelpReqNum() {
        const int count = ready(*g_PlayerHelpMode) ? g_PlayerHelpMode->GetHelpNum() : 0;
        ui("Panel_hongdian").setVisible(count > 0);
        ui("Panel_hongdian").get<Label>("Text_1").setText(std::to_string(count));
        ui<Button>("Button_3").setBright(count > 0);
    }

    void updateEventBtnAnim(EventType type) {
        if (type == Training) {
            const auto [state, changed] = getTrainingStatus();
            animate(type, state);
            // An open list is built again when a camp's state has changed. The new states are
            // already stored, so the same change isn't reported twice.
            if (changed && eventType_ == Training) showTrainingInfo();
        } else if (type == Science) {
            if (ready(*g_ScienceMode)) animate(type, getScienceStatus());
        } else {
            const State state = getTreatStatus().state;
            animate(type, state);
            // Wounded soldiers may wait while the hospital is idle. The button is bright then too,
            // and dim only with no job and no wounded.
            const bool wounded = ready(*g_PlayerSoldierInjuredMode) && !g_PlayerSoldierInjuredMode->held()->empty();
            ui<Button>("Button_4").setBright(state != State::idle || wounded);
        }
    }

    // The most important state among the camps, and whether any camp's state has changed since the last check.
    std::pair<State, bool> getTrainingStatus() {
        // Finished wins over working, and working over idle; a missing camp counts as idle. With
        // idle, finished, working, the second camp sets finished and the third can't replace it,
        // because together is no longer idle.
        State together = State::idle;
        bool changed = false;
        for (std::size_t i = 0; i < camps.size(); ++i) {
            const State state = jobOf(camps[i]).state;
            changed |= std::exchange((*m_lastTrainingStatus)[i], state) != state;
            if (state == State::finished || (state == State::working && together == State::idle)) together = state;
        }
        return {together, changed};
    }

    // Keeps at most one light on the button and finds it again by its tag. Idle removes it. A
    // light that already plays the right clip is left alone, so the regular check doesn't start it
    // from the beginning.
    void animate(EventType type, State state) {
        Node& button = ui(buttonOf(type).node);
        auto* light = static_cast<Armature*>(button.child(stateTag));
        const char* clip = state == State::finished  ? "Effect_ShiJianTiaoOver"
                           : state == State::askHelp ? "Effect_ShiJianTiaoHelp"
                           : state == State::working ? "Effect_ShiJianTiaoLoading"
                                                     : nullptr;
        if (!clip) {
            if (light) light->remove();
            return;
        }
        if (!light) return lightUp(button, "Effect_ShiJianTiaoHeJi", clip)->setTag(stateTag);
        if (light->clip() != clip) light->play(clip, Armature::looped);
    }

    // Moves the bar in from the right edge. Then a light runs round it three times.
    void slideIn() {
        constexpr double way = 100;
        Node& frame = ui("Image_1_0");
        frame.removeChildren();
        // The end position is relative to the start. A second start during a slide would shift the
        // bar by another 100 while the first still moves it.
        if (layout().isRunningTagged(stateTag)) return;
        layout().setPosition(layout().position() + Vec2{way, 0});
        const auto shine = [&frame] {
            Armature* light = lightUp(frame, "Effect_ShiJianTiaoBianKuangXunHuan");
            light->onMovement([laps = 0, light](Movement movement, auto&) mutable {
                if (movement != Movement::start && ++laps == 3) light->remove();
            });
        };
        layout().run(sequence({moveBy(1, {-way, 0}), delay(0.5), call(shine)}), stateTag);
    }

    // ---- taps
    void showEventContent(EventType type) {
        if (type == eventType_) return;
        // Closes any other list before list_ is filled anew. This also sets eventType_ to none,
        // and it stays so if act returns false, so the same button can be tapped again.
        setContentNodeVisible(false, false);
        const EventButton& button = buttonOf(type);
        if (!(this->*button.act)()) return;
        eventType_ = type;
        ui<Label>("Text_5").setText(g_tr(button.title));
        ui("Text_empty").setVisible(list_.count() == 0);
        setContentNodeVisible(true, true);
    }

    // Adds one row per camp in the order of camps, since onTrainingRow takes the row number as the
    // camp's index. Storing the states here keeps the next check from building the same list
    // again.
    bool showTrainingInfo() {
        list_.clear();
        for (std::size_t i = 0; i < camps.size(); ++i) {
            const Job job = jobOf(camps[i]);
            (*m_lastTrainingStatus)[i] = job.state;
            list_.append(std::make_shared<TrainingRow>(camps[i]))->show(job);
        }
        return true;
    }

    void onTrainingRow(int row) {
        g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
        const Camp& camp = camps[row];
        // The state is read anew, because the camp may have finished since its row was drawn. The
        // tap then collects instead of offering to speed up.
        const Job job = jobOf(camp);
        switch (job.state) {
            case State::missing:
                return;
            case State::idle:
                if (job.building->status == m_BuildStatus::levelUpIng) return;
                changeMapScene::gotoHome_Place(job.building->position);
                SoldierTraningLayer::createLayer(job.building->build_id);
                return setContentNodeVisible(false, false);
            case State::finished:
                return collect(
                    camp.collect, {{"position", job.building->position}}, Training,
                    g_tr("eventBarTrainedCount", {{"num", gameTools::groupedCount(job.count)}, {"name", job.name}}));
            default:
                leadToJob(job.building, camp.tipMenu);
                return setContentNodeVisible(false, false);
        }
    }

    // Sends the request to collect a finished job. A failed reply reports nothing here and leaves
    // the light as it is. The news is made by the caller beforehand, from the job as it stood at
    // the tap.
    void collect(std::string_view method, Json fields, EventType type, const std::string& news) {
        const auto done = [this, type, news](const Reply& reply) {
            if (!reply) return;
            g_airBox->show(news, Ctp::good);
            updateEventBtnAnim(type);
        };
        post(method, std::move(fields), done, Busy::yes);
    }

    void askForHelp(const Build& building, EventType type) {
        const auto asked = [this, type] {
            toast("eventBarHelpAsked", Ctp::good);
            updateEventBtnAnim(type);
        };
        g_PlayerHelpMode->SendHelpAction(building->position, bound(asked));
    }

    // If requests for help are waiting, the tap helps them all and no panel opens. Otherwise it
    // lists the help received, newest first, and ends with the line about the player's own help.
    bool showHelpInfo() {
        if (g_PlayerHelpMode->GetHelpNum() > 0) {
            g_PlayerHelpMode->HelpAll_Async([] { toast("eventBarHelpAll", Ctp::good); });
            ui("Panel_hongdian").setVisible(false);
            return false;
        }
        list_.clear();
        for (const HelpNotice& notice : helpData_) addLine(textOf(notice));
        addLine(ownHelp());
        return true;
    }

    void addLine(const std::string& text) {
        if (text.empty()) return;
        constexpr double letters = 24, gap = 16;
        const auto line =
            gameTools::createNoModeRichText(text, {.fontSize = letters, .width = list_.width()}, Color{239, 226, 196});
        // The height depends on how the text wraps at the list's width, so it is measured first.
        // The cell is 16 higher than the text, half of it on either side.
        const Size need = line->getRichSize();
        line->setSize(need);
        line->setPosition(0, gap / 2);
        auto cell = std::make_shared<Panel>(Size{list_.width(), need.height + gap});
        cell->add(line);
        list_.append(std::move(cell));
    }

    void keep(const Value& push) {
        // New notices go in front, so the one to drop is at the back: the 31st pushes out the
        // first.
        helpData_.insert(helpData_.begin(),
                         {push["help_type"].as<HelpType>(), static_cast<int>(push["help_resource_id"].integer()),
                          push["from_player_nick"].text(), push["second"].integer()});
        if (helpData_.size() > helpLines) helpData_.pop_back();
    }

    bool onTouchScience() {
        constexpr int tipMenu = 139;
        const Build institute = g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::institute);
        if (!institute) {
            toast("eventBarNoScienceBuild", Ctp::warning);
            return false;
        }
        const State state = getScienceStatus();
        if (state == State::askHelp) {
            askForHelp(institute, Science);
        } else if (state == State::working) {
            leadToJob(institute, tipMenu);
        } else {
            changeMapScene::gotoHome_Place(institute->position);
            // During an upgrade the map still goes to the institute, but the research window stays
            // closed.
            if (institute->status != m_BuildStatus::levelUpIng) ScienceLayer::open();
        }
        return false;
    }

    bool onTouchTreat() {
        constexpr int tipMenu = 141;
        const Job job = getTreatStatus();
        // Without a hospital, getTreatStatus gives an idle job with no building. The test must
        // come before the branches, as the last one reads the building's position.
        if (!job.building) return false;
        if (job.state == State::finished) {
            collect("soldier/doCureInjuredSoldier", Json::object(), Treat,
                    g_tr("eventBarTreatedCount", {{"num", gameTools::groupedCount(job.count)}}));
        } else if (job.state == State::askHelp) {
            askForHelp(job.building, Treat);
        } else if (job.state == State::working) {
            leadToJob(job.building, tipMenu);
        } else {
            changeMapScene::gotoHome_Place(job.building->position);
            HospitalLayer::open(job.building->build_id, job.building);
        }
        return false;
    }

    // ---- the panel beside the buttons
    void setContentNodeVisible(bool isVisible, bool bAnim) {
        if (!isVisible) eventType_ = none;
        // Keeps a running animation from starting again. A call without animation passes, since it
        // must put the panel in its final state at once, even in the middle of a shrink.
        if (isVisible == open_ && bAnim) return;
        open_ = isVisible;
        panel_.stopAll();
        // A panel that closes with animation stays visible until hide ends the sequence. It opens
        // from a tenth of its width.
        panel_.setVisible(isVisible || bAnim);
        panel_.setScale(isVisible && bAnim ? 0.1 : 1, 1);
        if (!bAnim) return;
        if (isVisible)
            panel_.run(scaleTo(0.3, 1, 1));
        else
            panel_.run(sequence({scaleTo(0.2, 0.1, 1), hide()}));
    }

    // A touch outside the open panel closes it and does nothing else. The buttons at its right still work.
    Answer touchOutside(const Touch& touch) {
        if (!open_) return Answer::refuse;
        const Vec2 place = panel_.toNode(touch.place);
        // Uses the panel's own coordinates. Left of the panel is outside at any height, above and
        // below only within its width. Farther right the touch is refused, which leaves it to the
        // buttons.
        const bool beside = place.x < 0 || (place.x <= panel_.width() && (place.y < 0 || place.y > panel_.height()));
        if (!beside) return Answer::refuse;
        setContentNodeVisible(false, true);
        return Answer::swallow;
    }

    Node& panel_;
    ListView& list_;
    std::vector<HelpNotice> helpData_;  // newest first
    EventType eventType_ = none;        // the button whose list the panel shows
    bool open_ = false;                 // the panel is open or opening
    bool openEnable_ = false;           // the player owns the building that unlocks the bar
};

const EventBar::EventButton EventBar::buttons[4] = {
    {Training, "Button_1", "eventBarTraining", &EventBar::showTrainingInfo},
    {Science, "Button_2", "eventBarScience", &EventBar::onTouchScience},
    {Help, "Button_3", "eventBarInfo", &EventBar::showHelpInfo},
    {Treat, "Button_4", "eventBarTreatment", &EventBar::onTouchTreat},
};

}  // namespace

NodePtr mainSurfaceEventBar::create() { return EventBar::create(); }
void mainSurfaceEventBar::viewChangeShow() { EventBar::reshow(); }
void mainSurfaceEventBar::updateEventBarVisible(bool bAnim) {
    if (EventBar* bar = EventBar::built()) bar->updateEventBarVisible(bAnim);
}
// Sets the visibility directly, without the test for the map and the unlocking building. The next
// regular update applies that test again, so a value that differs from it doesn't last.
void mainSurfaceEventBar::setEventBarVisible(bool bVisible) {
    if (EventBar* bar = EventBar::built()) bar->layout().setVisible(bVisible);
}
