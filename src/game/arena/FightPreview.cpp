/*
 * Plays the versus screen and then leads into a duel or a replay. fight() and replay() both go
 * through open(), which turns incomplete lineups away and otherwise adds a Versus layer with a
 * callback; arena::spar() fetches two lineups and calls fight(). When the opening animation
 * completes, Versus starts the closing one and runs the callback, so the next stage is set up
 * behind it. After a duel, its step log goes to FightResult.
 */
#include "game/arena/FightPreview.h"

#include "core/display.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/arena.h"
#include "game/arena/FightResult.h"
#include "game/arena/arenaRecord.h"
#include "game/duel/effects.h"
#include "game/duel/tournament.h"
#include "kit/airBox.h"
#include "kit/gameTools.h"
#include "kit/msgBox.h"
#include "stage/armature.h"
#include "stage/layout.h"
#include "state/format.h"

namespace {

using duel::PkLineup;
using Sides = std::array<PkLineup, 2>;
constexpr int horn = 5100006;

// The middle of the layout is put at the origin, so that it sits centred on the bone it dresses.
NodePtr centred(std::string_view layout) {
    const NodePtr node = stage::loadLayout(layout);
    node->setAnchor(0.5, 0.5);
    node->setPosition(0, 0);
    return node;
}

NodePtr createPortrait(bool isBlue, const data::General& general, int position) {
    const NodePtr card = centred(isBlue ? "Arena_panel4" : "Arena_panel3");
    Image& bust = card->get<Image>("bust");
    bust.setPath(resManager::getResPath(general.general_big_icon));
    bust.setFlip(isBlue, false);
    // The blue side's bust is flipped, so its x offset is mirrored too. An offset of {10, 5} moves
    // it by -10 and 5, and the other side's by 10 and 5. Rows with fewer than two values leave the
    // bust where the layout has it.
    if (const data::Ints& offset = general.portrait_xy; offset.size() >= 2)
        bust.setPosition(bust.position() + Vec2{(isBlue ? -1.0 : 1.0) * offset[0], 1.0 * offset[1]});
    card->get<Label>("Text_mz1").setText(g_tr(general.general_name));
    for (int mark = 0; mark < duel::bouts; ++mark)
        card->get("Image_n1_" + std::to_string(mark)).setVisible(mark == position);
    return card;
}

// The constructor dereferences the table row of each general, so open() must have checked both
// lineups before.
class Versus : public BaseLayer {
public:
    Versus(const Sides& sides, std::function<void()> begin) : opening_(addAnimation("Effect_LeiTaiGuoChang_KaiChang")) {
        setName("FightPreview");
        // Touches are swallowed, so that they do not reach what lies under the screen.
        onTouch({.begin = [](const stage::Touch&) { return stage::Answer::swallow; }});
        const NodePtr bar = centred("Arena_panel5");
        // The bone number runs on across both sides: with three generals each, side A fills Layer5
        // to Layer7 and side B Layer8 to Layer10.
        for (int bone = 5; const duel::Side side : {duel::A, duel::B}) {
            Node& panel = bar->get(side == duel::A ? "Panel_1" : "Panel_2");
            panel.get<Label>("Text_mz1").setText(sides[side].shownName());
            panel.get<Label>("Text_jif2").setText(gameTools::groupedCount(sides[side].score));
            arena::showRank(panel, sides[side].duel_rank_id);
            for (int position = 0; const duel::PkGeneral& general : sides[side].generals())
                opening_->dress(
                    "Layer" + std::to_string(bone++),
                    createPortrait(side == duel::B, *g_data->general.find(duel::generalRow(general.general_id)),
                                   position++));
        }
        opening_->dress("DuiZhenTiao01", bar);
        opening_->onMovement([this, begin = std::move(begin)](stage::Movement movement, const std::string&) {
            if (movement != stage::Movement::complete) return;
            // The flash has to be started before begin() brings in the next stage, or the change
            // would be seen.
            leave();
            begin();
        });
        opening_->play("KaiChang");
        duel::playSound(horn);
    }

private:
    stage::Armature* addAnimation(std::string_view name) {
        stage::Armature* added = add(gameTools::LoadVelaAni(name));
        added->setPosition(g_display->center);
        added->setScale(g_display->scale);
        return added;
    }

    // A flash covers the screen while the stage replaces the cards.
    void leave() {
        stage::Armature* closing = addAnimation("Effect_LeiTaiGuoChang_JieWei");
        opening_->part("Layer13").setVisible(false);
        // The cards vanish at a frame event inside the flash, but the layer itself closes only
        // when the flash is over.
        closing->onFrameEvent([this](auto&&...) { opening_->setVisible(false); });
        closing->onMovement([this](stage::Movement movement, const std::string&) {
            if (movement == stage::Movement::complete) close();
        });
        closing->play("JieWei");
    }

    stage::Armature* opening_;
};

void open(const Sides& sides, std::function<void()> begin) {
    if (!sides[0].complete() || !sides[1].complete()) return toast("peripheral_lineup_error", Ctp::error);
    g_sceneManager->addNodeForSceneEffect(std::make_shared<Versus>(sides, std::move(begin)));
}

}  // namespace

void FightPreview::fight(const PkLineup& self, const PkLineup& target, long long pkId) {
    // The lineups are captured by value, because this runs after the animation, when the caller's
    // references may be gone.
    open({self, target}, [=] {
        const duel::PkInfo info = duel::inputOf(self, target, pkId);
        tournament::show(info, [info](const duel::StepLog& log) { FightResult::show(info, log); });
    });
}

void FightPreview::replay(const PkLineup& left, const PkLineup& right, duel::StepLog log) {
    // A replay needs only the log and the two names, so the lineups are not kept.
    open({left, right}, [log = std::move(log), names = std::array{left.shownName(), right.shownName()}] {
        tournament_backplay::show(log, names);
    });
}

// Sparring takes the same path as a ranked duel, but passes PkInfo::sparring in place of a duel id
// from the reply.
void arena::spar(long long playerId) {
    g_msgBox->confirm(g_tr("makeSurePk"), [playerId] {
        g_vhHttp->post(
            "pk/getGuildPlayerGeneralInfo", {{"target_player_id", playerId}},
            [](const Reply& reply) {
                if (reply)
                    FightPreview::fight(reply.data["me"].as<PkLineup>(), reply.data["target"].as<PkLineup>(),
                                        duel::PkInfo::sparring);
            },
            Busy::yes);
    });
}
