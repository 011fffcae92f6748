// The suggestions on a battle map, and the list of a city's sections with their holders.
#include <algorithm>

#include "data/tables.h"
#include "doors/army.h"
#include "doors/frame.h"
#include "game/battle/GuildWarFuHuoDianLayer.h"
#include "game/battle/PanelPiece.h"
#include "game/battle/battleDialogs.h"
#include "kit/playOn.h"
#include "stage/layout.h"

namespace {

// A suggestion: a row of either war's table.
struct Hint {
    // The numbers are compared with the table's skip_type, so the order must stay. A value outside
    // the list makes follow do nothing.
    enum Skip { pointAtBuilding = 1, listBuildings, showZones, armies, markLand };
    int id, desc, skip;
    bool main;
    data::Ints show;
};

// The two wars' tables have different row types; copying the shared columns lets the rest of the
// code work with one type. The rows must not be null.
template <class Row>
std::vector<Hint> hintsOf(const std::vector<const Row*>& rows) {
    std::vector<Hint> hints;
    for (const Row* row : rows)
        hints.push_back({row->id, row->desc, row->skip_type, row->task_type == 1, row->skip_show});
    return hints;
}

// Whether a condition of the guild war's suggestions holds. Unknown conditions count as met.
bool isMet(const BattleMap& map, int code) {
    const WarState& war = map.war();
    const auto broken = [&](int gate) { return map.isBroken(siegePlace(War::guild, gate)); };
    const auto ladder = [&] { return map.isHeld(siegePlace(War::guild, data::kLadder)); };
    // Codes 6 to 10 stand for zones 1 to 5, so code 8 holds in zone 3, and only after the player
    // has selected a place on the map.
    if (code >= 6 && code <= 10) return war.hasSelectedOnMap() && war.zone() == code - 5;
    switch (code) {
        case 1:
            // Holds until the first of the three gates is broken; codes 2 to 4 then ask for one
            // gate each.
            return !broken(data::kGateA) && !broken(data::kGateB) && !broken(data::kGateC);
        case 2:
            return broken(data::kGateA);
        case 3:
            return broken(data::kGateB);
        case 4:
            return broken(data::kGateC);
        case 5:
            return ladder();
        case 11:
            return isPreparation(war.getRealStatus());
        case 12:
            return !ladder();
        default:
            return true;
    }
}

// The first two kinds need no coordinates and come before the size test; the later ones read
// show[0] and show[1], which that test makes valid.
void follow(War war, const Hint& hint) {
    if (hint.skip == Hint::showZones) return GuildWarFuHuoDianLayer::tipArea(war, hint.show);
    if (hint.skip == Hint::armies) return DrillView::open(war);
    if (hint.show.size() < 2) return;
    if (hint.skip == Hint::listBuildings) return GuildWarSpBuildList::open(war, hint.show[0], hint.show[1]);
    if (hint.skip != Hint::pointAtBuilding && hint.skip != Hint::markLand) return;

    const Tile tile{hint.show[0], hint.show[1]};
    // The work on the map waits in a callback until the view has gone to the tile. It captures
    // values, because `hint` is only a reference, and looks the map up when it runs.
    changeBattleScene::gotoWorld_BigTileIndex(war, tile.x, tile.y, [war, tile, skip = hint.skip] {
        BattleMap& map = battleMap(war);
        if (skip == Hint::markLand) return map.play_area_guide(tile);
        // The arrow needs a building at the tile, while the land guide above doesn't.
        if (map.getSpBuildDataBy_xy(tile.x, tile.y)) map.play_arrow(tile);
    });
}

// Both lists are renewed by map replies: the suggestions are rebuilt only if their set has
// changed, while the rows of the sections are kept and filled again.
class HintsPiece : public PanelPiece {
public:
    explicit HintsPiece(War war) : PanelPiece(war, "guildwar_panel4", gameTools::Place::leftBottom) {}

    void onMapUpdate(const Value&) override {
        updateGuide();
        updateSecionList();
    }

private:
    void updateGuide() {
        const int side = war_.IsAttacker() ? 1 : 2;
        const std::vector<Hint> hints =
            war_.mode.isCity() ? hintsOf(data::cityBattleHints(side, static_cast<int>(war_.sideId()), war_.IsDoorMap()))
                               : hintsOf(data::guildWarHints(side, [this](int code) { return isMet(map_, code); }));
        // Compares by id and ignores the order: 3, 7 and 7, 3 count as the same, and the buttons
        // stay as they are.
        if (std::ranges::is_permutation(hints, shown_, {}, &Hint::id, &Hint::id)) return;
        shown_ = hints;

        Node& holder = ui("hints");
        holder.removeChildren();
        constexpr double gap = 8;
        // Stacks towards greater y from the template's place, last suggestion first, so the first
        // ends up next to the title. With the template at 20 and two buttons of height 40 they
        // stand at 20 and 68, and the title at 116.
        double y = ui("Button_2").position().y;
        for (auto hint = hints.rbegin(); hint != hints.rend(); ++hint) {
            Node* button = holder.add(createButton(*hint));
            button->setPosition(button->position().x, y);
            y += button->height() + gap;
        }
        Node &title = ui("Image_10"), &sections = ui("sections");
        title.setVisible(!hints.empty());
        title.setPosition(title.position().x, y);
        // The title's height is counted even if it is hidden, so the sections keep the same
        // distance without suggestions.
        sections.setPosition(sections.position().x, y + title.height() + gap);
    }

    NodePtr createButton(const Hint& hint) {
        // Clones one of two templates in the layout; the copy is made visible whatever the
        // template's state.
        const auto button = std::static_pointer_cast<Button>(ui(hint.main ? "Button_1" : "Button_2").clone());
        button->setName("hint_" + std::to_string(hint.id));
        button->setVisible(true);
        button->get<Label>("Text_1").setText(g_tr(hint.desc));
        // The suggestion is captured by value, because the list it comes from is local to
        // updateGuide.
        Bound::actOn(
            *button, [war = which(), hint] { follow(war, hint); }, Taps::silent);
        if (!hint.main) return button;

        auto* gleam = button->add(gameTools::LoadVelaAni("Effect_ZhuXianRenWuZiTiQieHuan"));
        gleam->setPosition(button->width() / 2, button->height() / 2);
        playAndGo(*gleam, "Animation1");
        return button;
    }

    void updateSecionList() {
        constexpr int count = 5;
        ui("sections").setVisible(!war_.IsDoorMap());
        if (war_.IsDoorMap()) return;
        // Rows are added only until there are five, so later updates use them again.
        auto& list = ui<ListView>("ListView_1");
        while (list.count() < count) list.append(stage::loadLayout("guildwar_panel4_liast1"));
        for (int section = 1; section <= count; ++section) {
            // Camp 0 means that nobody holds the section; any other camp than the player's own
            // counts as the enemy.
            const int camp = map_.getOccupationCampBySecionId(section);
            const auto [text, color] = camp == 0               ? std::pair("citybttle_area_empty", Color{255, 216, 0})
                                       : camp == war_.sideId() ? std::pair("citybttle_area_self", Color{92, 171, 247})
                                                               : std::pair("citybttle_area_target", Color{246, 43, 48});
            // Sections count from 1, the list's rows from 0.
            Node& row = *list.row(section - 1);
            row.get<Label>("Text_1_0").setText(g_tr("citybttle_area_idx", {{"num", section}}));
            row.get<Label>("Text_1_0_0").setText(g_tr(text));
            row.get<Label>("Text_1_0_0").setColor(color);
        }
    }

    // The suggestions on screen, against which updateGuide compares the next ones.
    std::vector<Hint> shown_;
};

}  // namespace

panelPieces::Piece panelPieces::hints(War war) { return std::make_shared<HintsPiece>(war); }
