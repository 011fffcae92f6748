/*
 * Keeps a score panel on the world map for as long as the war for the throne is fought. Each map
 * change creates, refreshes or removes the panel. While it exists, events, changes of the war
 * record and a timer make it ask the server for scores, and an answer that arrives during the war
 * fills the rows and makes it visible. A check in each frame runs the countdown and hides the
 * panel when the war is over.
 */
#include <algorithm>

#include "core/Consts.h"
#include "core/localization.h"
#include "core/sceneManager.h"
#include "doors/frame.h"
#include "doors/king.h"
#include "game/frame/overlay.h"
#include "host/clock.h"
#include "kit/OverlayPart.h"
#include "state/AllianceMode.h"
#include "state/format.h"
#include "state/kingInfoData.h"
#include "state/ready.h"

namespace {

// Both in seconds.
constexpr double pollInterval = 10, pauseAfterFailure = 60;

struct Score {
    std::string name;
    long long point{};
};

std::string points(long long number) { return g_tr("kworld_point", {{"num", gameTools::groupedCount(number)}}); }

// The scores of the war for the throne, at the upper right of the world map while the war is fought.
class KingWar : public OverlayPart<KingWar> {
public:
    KingWar() : OverlayPart("KingOfWar", gameTools::Place::rightTop) {
        // Stays hidden until the first scores have arrived, so the layout isn't seen with empty
        // rows.
        setVisible(false);
        ui<Label>("Text_1").setText(g_tr("kworld_title_1"));
        ui<Label>("Text_2").setText(g_tr("kworld_title_2"));
        ui<Label>("Text_8").setText(g_tr("kworld_show"));
        actOn("Image_7", kingActivityLayer::open);
        listen(Consts::CustomEvent::KingPoint, [this](auto&) { update_getData(); });
        g_kingInfo->changed.on(life(), [this](auto&, auto&) { update_getData(); });
        // The timer has two jobs: to renew an outdated war record, whose change then triggers the
        // listener above, and to ask for new scores.
        every(pollInterval, [this] {
            if (hasJustBegun()) g_kingInfo->request({}, Busy::quiet);
            // Only the timer respects the pause after a failure; events and map changes ask at
            // once.
            if (host::clock::steady() >= askAgainAt_) update_getData();
        });
        eachFrame([this](double) { update(); });
    }

    void viewChangeShow() override { update_getData(); }

private:
    static bool isFought() {
        const auto& king = g_kingInfo->held();
        return king && king->status == Consts::KingWarStatusType::Fight && g_kingInfo->isKingBattleStarted();
    }

    // The war has begun, but the client's record is from before: it has to be fetched again.
    static bool hasJustBegun() {
        const auto& king = g_kingInfo->held();
        return mapIs({m_MapEnum::world}) && king && king->status == Consts::KingWarStatusType::Ready &&
               g_kingInfo->isKingBattleStarted();
    }

    void update_getData() {
        // One request at a time. A call made while one is running is dropped, not queued, and the
        // next poll makes up for it.
        if (asking_ || !ready(*g_kingInfo) || !isFought()) return;
        asking_ = true;
        const auto answered = [this](const Reply& reply) {
            asking_ = false;
            // A failure at 100 on the steady clock keeps the timer from asking until 160; a
            // success sets 0, so the next poll asks again.
            askAgainAt_ = reply ? 0 : host::clock::steady() + pauseAfterFailure;
            // The war may have ended while the request was under way, and a late answer must not
            // bring the panel back.
            if (!reply || !isFought()) return;
            upShowList(reply.data["GuildKingPoint"]);
            setVisible(true);
        };
        post("King/getScore", {}, answered, Busy::quiet);
    }

    void upShowList(const Value& guilds) {
        std::vector<Score> scores;
        guilds.each([&](auto, const Value& guild) {
            scores.push_back({guild["guild_name"].text(), guild["point"].integer()});
        });
        // Highest score first; the stable sort leaves guilds with equal points in the order they
        // came.
        std::ranges::stable_sort(scores, std::greater(), &Score::point);

        const auto& alliance = g_AllianceMode->held();
        const bool member = alliance && alliance->id > 0;
        // The scores are keyed by alliance id written as text. If the player's alliance has no
        // entry, its name comes from the client's own alliance data; without an alliance, a tip
        // stands in its place.
        const Value own = member ? guilds[std::to_string(alliance->id)] : Value();
        const std::string name = own ? own["guild_name"].text() : member ? alliance->name : g_tr("noAllianceTip");
        ui<Label>("Text_7").setText(name);
        ui<Label>("Text_7_0").setText(points(own["point"].integer()));

        constexpr std::pair<const char*, const char*> ranks[] = {
            {"Text_4_0", "Text_4_1"}, {"Text_5_0", "Text_5_1"}, {"Text_6_0", "Text_6_1"}};
        // There are three fixed rows. With two guilds, the third shows the "none yet" text and no
        // points.
        for (std::size_t i = 0; i < std::size(ranks); ++i) {
            const bool taken = i < scores.size();
            ui<Label>(ranks[i].first).setText(taken ? scores[i].name : g_tr("kworld_noneYet"));
            ui<Label>(ranks[i].second).setText(taken ? points(scores[i].point) : "");
        }
    }

    void update() {
        if (!visible()) return;
        const long long left = g_kingInfo->secondsLeft();
        // Runs in each frame, so the label is only written when the number of seconds has changed.
        // A negative rest is shown as zero.
        if (std::exchange(shownLeft_, left) != left)
            ui<Label>("Text_1_0").setText(gameTools::convertSecondToString(std::max(0LL, left)));
        if (!g_kingInfo->isKingBattleStarted()) setVisible(false);
    }

    double askAgainAt_ = 0;
    // Below any real countdown, so the first one is written.
    long long shownLeft_ = -1;
    bool asking_ = false;
};

}  // namespace

// The panel exists only on the world map: elsewhere it is removed, and on return a new one is
// built.
void mainKingWarLayer::viewChangeShow() {
    if (changeMapScene::getCurrentMapStatus() != m_MapEnum::world) {
        if (KingWar* panel = KingWar::built()) panel->remove();
    } else if (KingWar::built()) {
        KingWar::reshow();
    } else {
        g_sceneManager->addNodeForUI(KingWar::create());
    }
}
