// The targets of the catapult that the player mans, and the time until it is loaded.
#include "core/clock.h"
#include "doors/frame.h"
#include "game/battle/PanelPiece.h"
#include "game/battle/battleDialogs.h"
#include "stage/layout.h"
#include "state/format.h"

namespace {

// Shows one row for each target in the latest map reply. onMapUpdate() replaces the data and
// tick() renews the countdown and the buttons, so both work from `catapult_`.
class CatapultPiece : public PanelPiece {
public:
    explicit CatapultPiece(War war)
        : PanelPiece(war, "guildwar_panel1", gameTools::Place::rightCenter), list_(ui<ListView>("ListView_1")) {
        setVisible(false);
    }

    void onMapUpdate(const Value& reply) override {
        // Without a list of targets the piece is hidden, and its data is reset so that the old
        // rows are removed as well.
        setVisible(reply["catapult"].has("target"));
        catapult_ = visible() ? reply["catapult"].as<CatapultInfo>() : CatapultInfo{};
        // Rows are reused, so that a reply doesn't remove a button that is being pressed.
        const int count = static_cast<int>(catapult_.target.size());
        while (list_.count() > count) list_.removeRow(list_.count() - 1);
        while (list_.count() < count) addRow(list_.rows().size());
        for (int i = 0; i < count; ++i) {
            const CatapultInfo::Target& target = catapult_.target[static_cast<std::size_t>(i)];
            list_.row(i)->get<Label>("Text_1").setText(
                withCampName(war_.mode.isCity() ? target.camp_id : 0, target.nick));
            list_.row(i)->get<Label>("Text_3").setText(gameTools::groupedCount(target.wall_durability));
        }
        ui("Text_1_0_0").setVisible(count == 0);
        // Brings the text and the buttons in line with the new data at once, including those of
        // rows that were just added.
        tick();
    }

    void tick() override {
        if (!visible()) return;
        const long long left = catapult_.attack_time + catapult_.attack_cd - g_clock->getCurServerTime();
        // Firing needs a negative rest: with attack_time 1000 and attack_cd 30, the buttons are
        // still off at 1030 and come on at 1031.
        for (const NodePtr& row : list_.rows()) row->get<Button>("btn_fire").setEnabled(left < 0);
        ui<Label>("Text_1_0")
            .setText(catapult_.target.empty() ? ""
                     : left < 0               ? g_tr("guild_war_tsc_status_atk")
                                : g_tr("guild_war_tsc_status_cd") + std::to_string(left) + g_tr("second"));
    }

private:
    // Keeps the index and not the target, so a button acts on whatever the latest reply put in its
    // row. The index stays right because rows are added and removed only at the end.
    void addRow(std::size_t index) {
        Node* row = list_.append(stage::loadLayout("guildwar_panel1_list1"));
        Bound::actOn(
            row->get("Image_2"), [this, index] { lookAtTarget(index); }, Taps::silent);
        Bound::actOn(
            row->get("btn_fire"), [this, index] { fire(lookAtTarget(index)); }, Taps::silent);
    }

    // Moves the view to the target and returns its tile, so that fire() aims at the place the
    // player is shown. The index must be below the number of targets, or at() throws.
    Tile lookAtTarget(std::size_t index) {
        const Tile tile{catapult_.target.at(index).x, catapult_.target.at(index).y};
        changeBattleScene::gotoWorld_BigTileIndex(which(), tile.x, tile.y);
        return tile;
    }

    void fire(Tile at) {
        post(war_.mode.methods.useCatapult, {{"x", at.x}, {"y", at.y}}, {}, Busy::yes);
        // Delays the next map reply, so that the damage isn't shown before the stone has landed.
        if (MapSync* sync = map_.sync())
            sync->pacing.CanNotRequestSecondsWithin(2.5, MapPacing::m_Event_not::aboutMyPlayAttack);
    }

    ListView& list_;
    CatapultInfo catapult_;
};

}  // namespace

panelPieces::Piece panelPieces::catapult(War war) { return std::make_shared<CatapultPiece>(war); }
