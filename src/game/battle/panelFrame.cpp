// The parts of the battle panel with the player's figures, the phase and position, and the buttons.
#include <cmath>
#include <numbers>

#include "core/Consts.h"
#include "core/Retry.h"
#include "core/clock.h"
#include "core/display.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/army.h"
#include "doors/mail.h"
#include "doors/mapwindows.h"
#include "game/battle/GuildWarFuHuoDianLayer.h"
#include "game/battle/PanelPiece.h"
#include "game/battle/battleDialogs.h"
#include "game/battle/battleNews.h"
#include "game/battle/battleOrders.h"
#include "kit/kingTime.h"
#include "kit/richText.h"
#include "state/MailMode.h"
#include "state/format.h"
#include "state/money.h"
#include "state/perPlayer.h"

using gameTools::Place;

namespace {

using S = StatusType;

// Kept outside the piece because BattlePanel drops its pieces when the map is left; a rebuilt
// piece reads the player's choice back from here.
constinit PerPlayer<bool> othersHidden;

// Redraws only what depends on the record that changed: the side and the generals lead to
// showSkills, the soldiers and the units to showTroops. The portrait, the wall bar and the gems
// have no handler here and wait for BattlePanel to call updatePlayerInfo, which it does when the
// player's record changes.
class PlayerPiece : public PanelPiece {
public:
    explicit PlayerPiece(War war) : PanelPiece(war, "guildwar_01", Place::leftTop) {
        regBtnCallback("Image_3", [war] { GuildWarSettingsLayer::open(war); });
        ui<Image>("gem").setPath(gameTools::getCurrencyIcon(Consts::AllCurrencyType::Gem));
        ui("Panel_dj").setVisible(war_.mode.hidesArmies);
        // Only a mode that hides armies gets the check box and its handler; in other modes this
        // piece leaves the map's setting alone.
        if (war_.mode.hidesArmies) offerToHideArmies();
        // These handlers capture this, so they are registered with life() to tie them to the
        // piece.
        war_.side.changed.on(life(), [this](const auto&, const auto&) { showSkills(); });
        war_.generals.changed.on(life(), [this](const auto&, const auto&) { showSkills(); });
        war_.soldiers.changed.on(life(), [this](const auto&, const auto&) { showTroops(); });
        war_.units.changed.on(life(), [this](const auto&, const auto&) { showTroops(); });
    }

    void viewChangeShow() override {
        showPortrait();
        showSkills();
    }

    void updatePlayerInfo() override {
        showPortrait();
        showTroops();
        // Without a player record the wall bar is left as it was.
        if (const auto me = war_.player.held()) showBar("Panel_1", me->wall_durability, me->wall_durability_max);
        ui<Label>("Text_ysz1")
            .setText(gameTools::groupedCount(gameTools::getPlayerCurrencyCount(Consts::AllCurrencyType::Gem)));
    }

    void onMapUpdate(const Value&) override {
        ui("Image_g1").setVisible(war_.IsAttacker());
        ui("Image_g2").setVisible(!war_.IsAttacker());
    }

private:
    // A portrait that the tables lack is replaced in the record, too, so that all windows show the same one.
    void showPortrait() {
        constexpr int first = 1;
        const auto me = war_.player.held();
        // The held record isn't edited in place: a copy gets the new avatar and is stored as a
        // whole, so whoever still holds the old record doesn't see it change.
        if (me && !g_data->res_head.find(me->avatar_id)) {
            auto mended = std::make_shared<BattlePlayer>(*me);
            mended->avatar_id = first;
            war_.player.store(std::move(mended));
        }
        // Reads the record again, because `me` still points to the one from before the
        // replacement. Without a record the first portrait is shown.
        if (const data::Res_head* head = g_data->res_head.find(me ? war_.player.held()->avatar_id : first))
            ui<Image>("head").setPath(resManager::getResPath(head->head_icon));
    }

    void offerToHideArmies() {
        auto& tick = ui<CheckBox>("CheckBox_1");
        // The box is set before the handler is attached, so restoring the choice can't run the
        // handler; the map is told directly instead. The flag means hidden while the map asks
        // whether to show, hence the negation.
        tick.setChecked(*othersHidden);
        map_.setOthersArmyShow(!*othersHidden);
        tick.changed.on([this](bool hidden) {
            *othersHidden = hidden;
            map_.setOthersArmyShow(!hidden);
        });
    }

    void showSkills() { panelPieces::showPassiveSkillIcon(war_, ui<ListView>("ListView_1")); }

    void showTroops() {
        const auto [now, cap] = war_.GetCurentSoldierNumber();
        showBar("Panel_2", now, cap);
    }

    void showBar(std::string_view name, long long now, long long most) {
        ui(name).get<LoadingBar>("LoadingBar_1").setPercent(percentOf(double(now), double(most)));
        ui(name).get<Label>("count").setText(gameTools::groupedCount(now) + "/" + gameTools::groupedCount(most));
    }
};

// The countdown doesn't depend on replies: phase() turns a status and the battle's record into a
// caption and an end time, and showClock measures the server clock against that end on each tick.
// The scores are renewed by onMapUpdate, the position and the arrow to the player's home by
// lookAt.
class PhasePiece : public PanelPiece {
public:
    // The nodes that lookAt changes are looked up once here and kept as references, so the piece's
    // layout must not replace them.
    explicit PhasePiece(War war)
        : PanelPiece(war, "guildwar_03", Place::topCenter),
          position_(ui("Panel_1").get<Label>("Text_8")),
          distance_(ui<Label>("Text_8_1")),
          arrow_(ui("Image_9")),
          score_(gameTools::createRichText(ui("Panel_4").get<Label>("Text_8"), "")) {
        actOn("Panel_1", jumpMapLayer::open);
        actOn("Image_8", [war] { battleOrders::goHome(war); });
    }

    void updatePlayerInfo() override {
        const int zone = war_.zone();
        // Zone 0 means that the player is in no zone, and the label is emptied.
        ui("Panel_1").get<Label>("Text_8_0").setText(zone ? g_tr("guild_war_area_nowat", {{"idx", zone}}) : "");
    }

    void onMapUpdate(const Value&) override {
        showClock();
        const auto battle = war_.info.held();
        // The scores need a battle record and aren't shown on the door map. Their text is then
        // left alone, as the panel is hidden.
        ui("Panel_4").setVisible(battle && !war_.IsDoorMap());
        if (!battle || war_.IsDoorMap()) return;
        const bool attacks = war_.IsAttacker();
        // Scores are cut, not rounded: 1234.9 becomes 1234. The llround after the floor only
        // converts to an integer.
        const auto points = [](double score) { return gameTools::groupedCount(std::llround(std::floor(score))); };
        // The first number is the attackers' score whichever side the player is on; only the names
        // for friends and foes change places.
        score_->setRichText(
            g_tr("citybttle_camp_scores", {{"num1", points(battle->attack_score)},
                                           {"num2", points(battle->defend_score)},
                                           {"attackers", attacks ? battleNews::friends : battleNews::foes},
                                           {"defenders", attacks ? battleNews::foes : battleNews::friends}}));
    }

    void tick() override {
        // Outside a wait the retry is reset, so the next wait starts with fresh spacing. The sync
        // is tested before begin(), so no attempt is used up while the map has none. done()
        // follows at once because nothing here waits for the answer; it shows up as a changed
        // status.
        if (!expectsNews()) {
            news_.reset();
        } else if (MapSync* sync = map_.sync(); sync && news_.begin()) {
            sync->pacing.RequestSecondsAfter(0, MapPacing::tow);
            news_.done();
        }
        showClock();
    }

    void lookAt(Tile current, Tile home, Vec2 position) override {
        // The exchange stores the new tile and yields the old one, so the text is built only when
        // the tile differs.
        if (std::exchange(shown_, current) != current)
            position_.setText(g_tr("guild_war_build_current_pos") + "x:" + std::to_string(current.x) +
                              " y:" + std::to_string(current.y));

        const Vec2 there = map_.grid.bigTileIndex_2_positionCenter(home);
        // The point that is tested against the screen lies half a tile's height away from the
        // centre of the home tile.
        const Vec2 onScreen = map_.position_2_worldPosition(there + Vec2{0, MapGrid::m_SingleSizeHalf.height});
        const stage::Rect screen{g_display->left, g_display->bottom, g_display->visibleSize.width,
                                 g_display->visibleSize.height};
        const auto me = war_.player.held();
        // The arrow appears only for a player who has a place on the map and whose home is off the
        // screen.
        const bool away = me && me->is_in_map == 1 && !screen.contains(onScreen);
        arrow_.setVisible(away);
        // Turns radians into degrees with the sign reversed: a home at the same y and a greater x
        // gives 0, one at the same x and a greater y gives -90.
        arrow_.setRotation(-std::atan2(there.y - position.y, there.x - position.x) * 180 / std::numbers::pi);
        // The straight distance in tiles, cut to a whole number: 3 and 4 tiles apart gives 5, 2
        // and 2 gives 2.
        const int tiles = away ? static_cast<int>(std::hypot(home.x - current.x, home.y - current.y)) : 0;
        distance_.setText(std::to_string(tiles));
    }

private:
    // At the end of a preparation the server knows how long the fight lasts, and the clock needs that a second later.
    // While the server evaluates a fight, the next phase begins only when it says so.
    bool expectsNews() const {
        // Uses the reported status and not the real one that showClock takes: after the clock has
        // passed the end of a preparation, the reported status still tells that the server's news
        // hasn't arrived.
        const int status = war_.status();
        if (isPreparation(status)) return g_clock->getCurServerTime() >= phase(status).end;
        return status == S::STATUS_ATTACK_CLAC || status == S::STATUS_DEFEND_CLAC;
    }

    void showClock() {
        const int status = war_.getRealStatus();
        const auto [caption, end] = phase(status);
        // Stays at 0 once the end has passed: with an end of 100 and a clock of 103 it is 0, not
        // -3.
        const long long left = std::max(0LL, end - g_clock->getCurServerTime());
        // Holds for 5, 4 and 3 seconds left, and only before a fight.
        if (isPreparation(status) && left > 2 && left < 6) kingTime::show(left);

        Node& clock = ui("Panel_3");
        clock.get<Label>("Text_2").setText(caption ? g_tr(caption) : "");
        // Without a caption there is no time to show, so the label says that the battle is
        // finished or, for other statuses, that it is being evaluated.
        clock.get<Label>("Text_1").setText(
            caption ? gameTools::convertSecondToString(left, gameTools::ClockType::MINSSCONDS)
                    : g_tr(status == S::STATUS_FINISH ? "guild_war_finish" : "guild_war_clac"));
    }

    struct Phase {
        const char* caption;  // null while nothing is counted down
        long long end;
    };

    // `status` follows the clock, because the server may report the begin of a fight some seconds late.
    Phase phase(int status) const {
        // An empty record stands in when none is held, so that callers get a Phase in either case.
        const BattleInfo battle = war_.info.held() ? *war_.info.held() : BattleInfo{};
        const bool city = war_.mode.isCity();
        // The begin of the second round, which the two wars keep in different fields.
        const long long second = city ? battle.melee_time : battle.change_time;
        switch (status) {
            case S::STATUS_READY:
                return {"guild_war_status_ready1", battle.start_time};
            case S::STATUS_ATTACK_READY:
                return {"guild_war_status_atk_ready1", battle.real_start_time};
            case S::STATUS_ATTACK:
                // The end is the begin plus the length: a begin of 1000 and a siegeTime of 600
                // give 1600.
                return {"guild_war_status_atk1", battle.real_start_time + war_.mode.settings().siegeTime};
            case S::STATUS_DEFEND_READY:
                return {"guild_war_status_def_ready1", second};
            case S::STATUS_DEFEND:
                // The city's length comes from the settings, the guild war's from the battle
                // record, so the latter is right only once the server has filled it in.
                return {"guild_war_status_def1",
                        second + (city ? war_.mode.settings().meleeTime : battle.guild_1_time)};
            default:
                return {nullptr, 0};
        }
    }

    Label &position_, &distance_;
    Node& arrow_;
    gameTools::MarkupText* score_;
    Tile shown_;
    Retry news_{{1, 8, 0}};  // spaces the requests for the next phase
};

// The skill icons are redrawn on each tick as well as on changes, because whether a skill can be
// used depends on the clock. The army tip follows the units and the map replies, the mail tip the
// unread total.
class ButtonsPiece : public PanelPiece {
public:
    explicit ButtonsPiece(War war) : PanelPiece(war, "guildwar_02", Place::rightBottom) {
        actOn("Button_1", mailWindow::open);
        actOn("Button_3", [war] { DrillView::open(war); });
        actOn("Button_4", [war] { GuildWarFuHuoDianLayer::show(war); });
        regBtnCallback("Button_dituanniu1", [war] { battleOrders::goHome(war); });
        // The index of a slot is also the index of the skill in masterSkills, so the order of
        // `slots` decides which skill a tap uses.
        for (std::size_t place = 0; place < std::size(slots); ++place)
            actOn(slots[place], [this, place] { panelPieces::useActiveSkill(war_, place); });

        // The handler below hears only of later changes, so the first number is summed here over
        // the kinds of mail.
        int unread = 0;
        for (const auto& [kind, count] : g_MailMode->getUnreadInfo()) unread += count;
        updateMailTips(unread);
        g_MailMode->unreadTotal.on(life(), [this](int count) { updateMailTips(count); });
        war_.units.changed.on(life(), [this](const auto&, const auto&) { updateArmyTip(); });
        war_.masterSkills.changed.on(life(), [this](const auto&, const auto&) { showSkills(); });
    }

    void updatePlayerInfo() override {
        // The flag is set by battlePanel::showBeacon, which then calls updatePlayerInfo to bring
        // it here.
        ui("Image_TheFlames").setVisible(war_.mode.beacon && panelPieces::beaconLit());
        showSkills();
    }
    void onMapUpdate(const Value&) override { updateArmyTip(); }
    void tick() override { showSkills(); }  // the icons become bright when the fight begins

private:
    static constexpr const char* slots[] = {"Panel_jn1", "Panel_jn2"};

    void showSkills() {
        for (std::size_t place = 0; place < std::size(slots); ++place)
            panelPieces::showActiveSkillIcon(war_, ui(slots[place]), place);
    }

    void updateArmyTip() { ui("Image_3").setVisible(war_.GeneralWithSoldier()); }

    void updateMailTips(int count) {
        ui("Panel_1").setVisible(count > 0);
        ui("Panel_1").get<Label>("Text_1").setText(std::to_string(count));
    }
};

}  // namespace

// BattlePanel::fill builds the pieces through these functions and knows them only as PanelPiece.
panelPieces::Piece panelPieces::player(War war) { return std::make_shared<PlayerPiece>(war); }
panelPieces::Piece panelPieces::phase(War war) { return std::make_shared<PhasePiece>(war); }
panelPieces::Piece panelPieces::buttons(War war) { return std::make_shared<ButtonsPiece>(war); }
