// The upper right corner of the battle panel: the wait before a revival or a move, the small map, and the news.
#include "core/Retry.h"
#include "core/clock.h"
#include "game/battle/GuildWarFuHuoDianLayer.h"
#include "game/battle/PanelPiece.h"
#include "game/battle/battleNews.h"
#include "game/battle/battleOrders.h"
#include "stage/widgets/round.h"

namespace {

// Works from absolute end times: each tick compares the wait's end with the server clock, so a
// missed tick costs no accuracy. While the player is dead it also asks for the revival as soon as
// the wait is over.
class TimersPiece : public PanelPiece {
public:
    explicit TimersPiece(War war)
        : PanelPiece(war, "guildwar_panel2", gameTools::Place::rightTop), minimap_(ui("Panel_1")) {
        regBtnCallback("Button_2", [war] { GuildWarFuHuoDianLayer::show(war, true); });
        ui("ring").setColor({231, 198, 122});
        add(battleNews::follow(war, ui<ListView>("ListView_1")));
    }

    void viewChangeShow() override {
        minimap_.get<Image>("Image_4").setPath(strategicMapPicture(which(), map_.getCurrentMapType()));
    }

    void lookAt(Tile current, Tile, Vec2) override {
        // Scales the tile to the size of the marker's parent, the small picture of the map.
        marker_.setPosition(map_.grid.out_bigTileIndex_2_position(current, marker_.parent()->size()));
        // Each move starts the fading again from full opacity, so the small map stays visible
        // while the view moves and fades only after it rests.
        minimap_.stopAll();
        minimap_.setOpacity(255);
        minimap_.run(fading_);
    }

    void tick() override {
        const bool dead = battleOrders::isDead(war_);
        // False for a dead player, without a record, and for one tied to a gate; then the move
        // button stays hidden.
        const bool moves = !dead && war_.player.held() && !battleOrders::isTiedToGate(war_);
        const battleOrders::Wait wait = dead ? battleOrders::reviveWait(war_) : battleOrders::moveWait(war_);
        const long long left = wait.end - g_clock->getCurServerTime();

        ui("Button_2").setVisible(moves && left <= 0);
        ui("Panel_7").setVisible((dead || moves) && left > 0);
        ui<Label>("Text_10").setText(g_tr(dead ? "guild_war_revive_cd_tip" : "guild_war_move_cd_tip"));
        ui<Label>("Text_sz").setText(std::to_string(left));
        // The ring fills with the time that has passed: a wait of 60 with 15 left gives 45 of 60.
        ui<stage::RadialBar>("ring").setPercent(percentOf(double(wait.length - left), double(wait.length)));

        // Once the player lives, the retry is reset, so the next death starts with the short
        // pause.
        if (!dead) return reviving_.reset();
        // begin() stands last, so an attempt starts only if the other conditions hold. The reply
        // ends the attempt whether or not it succeeded; if the player is still dead, a later tick
        // tries again.
        if (left <= 0 && war_.status() != StatusType::STATUS_FINISH && reviving_.begin())
            battleOrders::revive(which(), bound([this](bool) { reviving_.done(); }));
    }

private:
    // Must be declared before marker_, whose initialiser looks it up in this node.
    Node& minimap_;
    Node& marker_ = minimap_.get("marker");
    const stage::Action fading_ = stage::sequence({stage::delay(0.5), stage::fadeOut(1)});
    Retry reviving_{{.first = 2, .longest = 30, .tries = 0}};
};

}  // namespace

panelPieces::Piece panelPieces::timers(War war) { return std::make_shared<TimersPiece>(war); }
