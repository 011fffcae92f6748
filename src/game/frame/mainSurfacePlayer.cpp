/*
 * Draws the player's bar at the top left of the main screen: level, stamina, VIP state, power,
 * resources and the feature buttons. The free functions at the end are the way in for other code;
 * they look up the built PlayerBar and pass the call on, or do nothing when there is none. The
 * update methods read the shared player data afresh and leave the bar as it is while that data has
 * not come. Gains take a longer path: a view in the middle of the screen, then a star that flies
 * to the bar, and for power a pulse before the new number appears.
 */
#include "core/Consts.h"
#include "core/localization.h"
#include "data/settings.h"
#include "data/tables.h"
#include "doors/advisor.h"
#include "doors/frame.h"
#include "doors/guide.h"
#include "doors/items.h"
#include "doors/lord.h"
#include "game/frame/mainSurfacePlayer_features.h"
#include "game/frame/overlay.h"
#include "kit/OverlayPart.h"
#include "kit/msgBox.h"
#include "kit/playerIcon.h"
#include "kit/resourcesInterface.h"
#include "state/ActSevenDayTarget.h"
#include "state/AllianceMode.h"
#include "state/BattleHallData.h"
#include "state/BuffMode.h"
#include "state/PlayerInfoData.h"
#include "state/PlayerMode.h"
#include "state/VIPMode.h"
#include "state/format.h"
#include "state/guideData.h"
#include "state/money.h"

namespace {

using namespace stage;
using namespace Consts::AllCurrencyType;

// Both the counters and their taps are set up from this list. Gem is not in it because the
// diamonds have nodes of their own, filled separately in updateShowWithData_Res().
constexpr int resourceKinds[] = {Gold, Wood, Food, Stone, Iron};
// Tags by which a running action is found again, so that it is not started twice on the same node.
constexpr int vipTipAction = 1, pulseAction = 2;

// The result is in world coordinates, so a caller that places a node with it must first convert it
// to the space of that node's parent, as fly() does with toNode().
Vec2 middleOnScreen(const Node& node) { return node.toWorld({node.width() / 2, node.height() / 2}); }
// Takes 0.3 seconds in all and ends at scale 1, so it can be repeated without the node growing.
Action pop() { return sequence({scaleTo(0.15, 2), scaleTo(0.15, 1)}); }
// The fade leaves the opacity at 0. A node that is to be shown this way again needs its opacity
// set back first, as updateShowWithData_Vip() does.
Action showFor(double seconds) { return sequence({delay(seconds), fadeOut(1), hide()}); }

// A gain, shown in the middle of the screen for a moment.
class GainView : public BaseWidget {
public:
    GainView(std::string_view layout, std::string_view text, std::function<void()> callback) {
        LoadUI(layout);
        ui<Label>("Text_1").setText(text);
        setAnchor(0.5, 0.5);
        run(pop());
        // The pop takes 0.3 of these 1.3 seconds, so the text stands still for about one second.
        // The callback starts the star before the view is removed, and the star takes over without
        // a gap.
        later(1.3, [this, callback = std::move(callback)] {
            callback();
            remove();
        });
    }
};

struct PowerUpView : GainView {
    PowerUpView(long long gain, std::function<void()> callback)
        : GainView("Fighting1", g_tr("powerUp", {{"power", gameTools::groupedCount(gain)}}), std::move(callback)) {}
};

struct ExpUpView : GainView {
    ExpUpView(long long gain, std::function<void()> callback)
        : GainView("Fighting2", g_tr("expUp", {{"exp", gameTools::groupedCount(gain)}}), std::move(callback)) {}
};

// The bar itself. Its node references are bound once in the constructor and point into the loaded
// layout, so they hold only as long as that layout does.
class PlayerBar : public OverlayPart<PlayerBar> {
public:
    PlayerBar()
        : OverlayPart("zhuchengjiemian_01", gameTools::Place::leftTop),
          level_(ui("Panel_dengji").get("Panel_1")),
          stamina_(ui("Panel_dengji").get("Panel_2")),
          vip_(ui("Image_xinxban").get("Panel_1")),
          power_(ui("Panel_gongji")),
          features_(*this) {
        hideUnderWindows(layout());
        g_guideManager->registComponent(9999993, ui("Panel_9"));
        lightUp(ui("Panel_texiao"), "Effect_ZhuYeZhanDouLiAnNiu", "Effect_ZhuYeZhanDouLiAnNiuXunHuan");
        // Has to be set before updateShowWithData_All() runs below, because updateHead() uses the
        // pointer without a check.
        talentGlow_ = lightUp(ui("Panel_9"), "Effect_ZhuGongTouXiangBianKuangJiHuo");
        wireTaps();
        ui("Image_zdl").setVisible(false);
        later(1, [this] { hintAtPower(); });
        updateShowWithData_All();
        updatePower();
        listenToNews();
        later(1, mainSurfacePlayer::viewChangeShow);  // the data that decides which features are open has mostly come
                                                      // by then
        every(10, mainSurfacePlayer::viewChangeShow);
    }

    void viewChangeShow() override {
        setVisible(mapIs({m_MapEnum::home, m_MapEnum::world}));
        // The feature buttons belong to this bar, so there is no need to sort them while the bar
        // is hidden; they are brought up to date when it shows again.
        if (visible()) features_.show();
    }

    // Leaves out the power on purpose of order: updatePower() is called separately, so that a gain
    // can change the number only after its animation.
    void updateShowWithData_All() {
        updateShowWithData_Res();
        const auto player = g_PlayerMode->GetData();
        if (!player) return;
        updateLevel(*player);
        updateHead(*player);
        updateShowWithData_Vip();
    }

    void updateShowWithData_Res() {
        if (!g_PlayerMode->GetData()) return;
        for (const int resource : resourceKinds) {
            Node* counter = counterOf(resource);
            // The settings may give a resource no place, and then there is no node to fill.
            if (!counter) continue;
            counter->setVisible(resources::hasSource(resource));
            counter->get<Label>("Text_7").setText(gameTools::shortCount(gameTools::getPlayerCurrencyCount(resource)));
            counter->get<Image>("Image_1").setPath(gameTools::getCurrencyIcon(resource));
        }
        ui<Label>("Text_3").setText(gameTools::groupedCount(g_PlayerMode->getDiamonds()));
        ui<Image>("Image_13").setPath(gameTools::getCurrencyIcon(Gem));
    }

    void updateShowWithData_Vip() {
        const auto player = g_PlayerMode->GetData();
        if (!player) return;
        // No time left means the VIP level is still shown, but in grey and with the tip beside it.
        const bool active = VIPMode::getVipLeftTime() > 0;
        auto& text = vip_.get<Label>("Text_7");
        text.setText(std::to_string(player->vip_level));
        text.setColor(active ? Color{253, 208, 110} : Color{193, 193, 193});
        vip_.get<Image>("Image_1").setGrey(!active);

        Node& tip = ui("Image_8");
        if (active) {
            // Without the stop, the old action would still count as running if VIP ran out again
            // within its time, and the tip would not come back.
            tip.stopTagged(vipTipAction);
            tip.setVisible(false);
        } else if (!tip.isRunningTagged(vipTipAction)) {  // the action runs on after the player has tapped the tip away
            // An earlier run has faded the tip to opacity 0, so making it visible would not be
            // enough. The new run lasts 4 + 1 = 5 seconds, and updates in that time do not restart
            // it.
            tip.setOpacity(255);
            tip.setVisible(true);
            tip.run(showFor(4), vipTipAction);
        }
    }

    void updatePower() {
        if (const auto player = g_PlayerMode->GetData())
            power_.get<Label>("Text_7").setText(gameTools::groupedCount(player->power));
    }

    // The power view stands in the middle and the experience view 100 higher, so that both can be
    // read when the two gains come together. The number on the bar changes only at the end of the
    // chain that starts here.
    void showPowerUpView(long long gain) {
        put(std::make_shared<PowerUpView>(gain, [this] { updatePowerAnimation(); }), 0);
    }
    void showExpUpView(long long gain) {
        put(std::make_shared<ExpUpView>(gain, [this] { updateExpAnimation(); }), 100);
    }

    FeatureButtons& features() { return features_; }

    // Null when the settings give the resource no place on the bar.
    Node* counterOf(int resource) const {
        const auto place = data::resourcePlace(resource);
        return place ? &ui("Panel_m" + std::to_string(*place)) : nullptr;
    }

private:
    // The tutorial would cover the hint, so the hint waits until the tutorial is over.
    void hintAtPower() {
        // Player information that has not come counts as no tutorial, so the hint is shown then.
        // Otherwise the method calls itself every second until one of the three conditions fails.
        const auto info = g_playerInfoData->held();
        if (g_guideData->getCurrentGuideInfo() && info && info->skip_newbie <= 0)
            return void(later(1, [this] { hintAtPower(); }));
        ui("Image_zdl").setVisible(true);
        ui("Image_zdl").run(showFor(8));
    }

    void wireTaps() {
        actOn("Image_3", MasterView::createLayer);
        actOn("Panel_gongji", PowerView::open);
        actOn("Panel_click", VIPMainLayer::open);
        // Captures the resource by value, since the handler runs long after the loop has ended.
        // Resources without a counter get no tap.
        for (const int resource : resourceKinds)
            if (const Node* counter = counterOf(resource))
                actOn(counter->name(), [resource] { UseResourceView::show(resource); });
        // Only hides the tip and leaves its tagged action running, which keeps the next VIP update
        // from showing it again at once.
        regBtnCallback("Image_8", [this] { ui("Image_8").setVisible(false); });
    }

    void listenToNews() {
        using namespace Consts;
        listen(CustomEvent::PlayerTarget, [](const Value&) { g_actSevenDayTarget->NotificationUpdateShow(); });
        listen(CustomEvent::GuildAccept, [](const Value& news) {
            // News without a guild name gives no message, as the text could not name the guild.
            if (!news["guild_name"]) return;
            g_msgBox->show(g_tr("guildAcceptTip",
                                {{"guild_name", news["guild_name"].text()}, {"player_name", news["nick"].text()}}),
                           {.title = g_tr("guildAcceptTipTitle")});
        });
        listen(CustomEvent::GuildApply, [](const Value&) {
            // The menu has one tip for two reasons, so both are joined here; passing only the
            // applications would clear a tip that the battle hall still wants. Applications count
            // only for a manager of the alliance.
            const bool applications = g_AllianceMode->isAllianceManager() && g_AllianceMode->getRequestNum() > 0;
            mainSurfaceMenu::doGuildTipUpdate(g_battleHallData->showTip() || applications);
        });
    }

    void updateLevel(const Player& player) {
        level_.get<Label>("AtlasLabel_1").setText(std::to_string(player.level));
        const data::Master* row = g_data->master.find(player.level);
        // Experience is a running total, so the bar measures from the start of the level. With a
        // start of 1000, a next level at 1500 and 1200 now, need is 500 and the bar stands at 200
        // / 500 = 40 percent. A level without a row starts at 0.
        const double begin = row ? row->exp : 0, need = player.next_exp - begin;
        // At the highest level there is no next level, so the bar is full.
        level_.get<LoadingBar>("LoadingBar_1").setPercent(need > 0 ? (player.current_exp - begin) / need * 100 : 100);

        const int now = g_PlayerMode->getMove().points, most = g_PlayerMode->getLimitMove();
        stamina_.get<Label>("Text_xingdl")
            .setText(g_tr("MasterMove") + std::to_string(now) + "/" + std::to_string(most));
        // The 100.0 makes the division a floating one: 45 of 120 gives 37.5. A limit of 0 gives an
        // empty bar instead of a division by zero.
        stamina_.get<LoadingBar>("LoadingBar_1").setPercent(most > 0 ? 100.0 * now / most : 0);
    }

    void updateHead(const Player& player) {
        constexpr int firstAvatar = 1;
        // An avatar that the table does not know is replaced by the first one.
        loadPlayerIcon(ui("Image_3"), g_data->res_head.find(player.avatar_id) ? player.avatar_id : firstAvatar);
        talentGlow_->setVisible(player.talent_num_remain > 0);
    }

    void put(const NodePtr& view, double above) {
        view->setPosition(width() / 2, height() / 2 + above);
        add(view);
    }

    // A star flies from the middle of the screen to a place on the bar. Further gains of the same kind add no second
    // star while it flies.
    void fly(bool& flying, std::string_view clip, const Node& target, std::function<void()> landed) {
        // The flag is held by reference until the star lands, so it must be a member of the bar
        // and not a local variable.
        if (flying) return;
        flying = true;
        const auto star = gameTools::LoadVelaAni("Effect_StarTuoWei");
        star->play(clip, Armature::looped);
        put(star, 0);
        star->run(sequence({moveTo(1, toNode(middleOnScreen(target))), call([&flying, landed = std::move(landed)] {
                                // Cleared before landed() is called, so that a gain from then on
                                // can send a new star.
                                flying = false;
                                if (landed) landed();
                            }),
                            removeSelf()}));
    }
    void updatePowerAnimation() {
        fly(powerAction_, "RedTuoWei", power_, [this] {
            // A second pulse on top of a running one would have two actions scaling the same node.
            // The running pulse reads the power when it ends, so the later gain is not lost.
            if (power_.isRunningTagged(pulseAction)) return;
            power_.run(sequence({pop(), call([this] { updatePower(); })}), pulseAction);
        });
    }
    // Nothing follows the landing: the level and its bar change when updateShowWithData_All() is
    // next called.
    void updateExpAnimation() { fly(expAction_, "BlueTuoWei", level_, {}); }

    // Declared before features_ and therefore bound before it, whatever order the constructor
    // lists them in.
    Node &level_, &stamina_, &vip_, &power_;
    FeatureButtons features_;
    Node* talentGlow_ = nullptr;
    bool powerAction_ = false, expAction_ = false;
};

}  // namespace

NodePtr mainSurfacePlayer::create() { return PlayerBar::create(); }
void mainSurfacePlayer::viewChangeShow() {
    // Brings the timed buffs up to date before the bar is shown again.
    g_BuffMode->updateTimeBaseBuffs();
    PlayerBar::reshow();
}

// Gives the middle of the resource's icon in world coordinates, or nothing when the bar is not
// built or has no counter for the resource. Callers must handle the empty result.
std::optional<Vec2> mainSurfacePlayer::getPositionWorldSpace(int resource) {
    const PlayerBar* bar = PlayerBar::built();
    const Node* counter = bar ? bar->counterOf(resource) : nullptr;
    if (!counter) return {};
    return middleOnScreen(counter->get("Image_1"));
}
void mainSurfacePlayer::playHarvest(int resource) {
    const PlayerBar* bar = PlayerBar::built();
    if (const Node* counter = bar ? bar->counterOf(resource) : nullptr)
        resources::pulseHarvested(counter->get("Image_1"));
}

// This and the updates below may be called at any time: before the bar is built they do nothing,
// and the constructor of PlayerBar reads the current data itself.
void mainSurfacePlayer::updateShowWithData_All() {
    if (PlayerBar* bar = PlayerBar::built()) bar->updateShowWithData_All();
}
void mainSurfacePlayer::updateShowWithData_Res() {
    if (PlayerBar* bar = PlayerBar::built()) bar->updateShowWithData_Res();
}
void mainSurfacePlayer::updateShowWithData_Vip() {
    if (PlayerBar* bar = PlayerBar::built()) bar->updateShowWithData_Vip();
}
void mainSurfacePlayer::updatePower() {
    if (PlayerBar* bar = PlayerBar::built()) bar->updatePower();
}
void mainSurfacePlayer::showPowerUpView(long long gain) {
    if (PlayerBar* bar = PlayerBar::built()) bar->showPowerUpView(gain);
}
void mainSurfacePlayer::showExpUpView(long long gain) {
    if (PlayerBar* bar = PlayerBar::built()) bar->showExpUpView(gain);
}

// The pointer is null before the bar is built and belongs to the bar, so it should be fetched
// afresh for each use.
stage::Node* mainSurfacePlayer::getWidget() {
    const PlayerBar* bar = PlayerBar::built();
    return bar ? &bar->layout() : nullptr;
}
void mainSurfacePlayer::hideSign() {
    if (PlayerBar* bar = PlayerBar::built()) bar->features().hideSign();
}
void mainSurfacePlayer::showActivityBtnEffect(bool isShow) {
    if (PlayerBar* bar = PlayerBar::built()) bar->features().showActivityBtnEffect(isShow);
}
void mainSurfacePlayer::updateCrossIcon() {
    if (PlayerBar* bar = PlayerBar::built()) bar->features().updateCrossIcon();
}
