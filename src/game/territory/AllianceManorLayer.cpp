/*
 * Lists the buildings an alliance can have, one menu page per kind, and lets officers place them
 * on the map. Territory first loads the manor data, keeps a copy and then builds each page by
 * joining the table of places with the limits and existing buildings in that copy. Placing leaves
 * the window for the map, where the player picks a tile and the request to build is sent. A
 * second, smaller window describes a building and leads to the alliance that owns it.
 */
#include "doors/territory.h"

#include "data/tables.h"
#include "doors/alliance.h"
#include "doors/frame.h"
#include "doors/guide.h"
#include "doors/world.h"
#include "game/alliance/allianceParts.h"
#include "state/AllianceManorData.h"
#include "state/PlayerMode.h"

namespace {

using namespace alliance;
using namespace AllianceManorLayer;

// The text key and label style of a row; free means that a building may be placed there now.
struct Status {
    const char *text, *style;
    bool free = false;
};

// Data of row n of a page. The five mines are five choices for one place.
Status statusOf(int page, int number, const BuildingLimit& limit, const GuildBuilding* built) {
    // The order of the tests matters, since a place beyond the limit is locked before anything
    // else is considered. With a max of 2, row 3 of the towers is locked. The mines all count as
    // number 1, so a max of 1 unlocks all five.
    if ((page == mines ? 1 : number) > limit.max) return {"allianceBuildLocked", "warning"};
    if (built)
        return built->status == 0 ? Status{"allianceBuildConstructing", "link"}
                                  : Status{"allianceBuildConstructed", "good"};
    // One mine takes the shared place, so the rows of the other mines can't be used.
    if (page == mines && limit.current > 0) return {"allianceBuildCannotInput", "warning"};
    return {"allianceBuildUnLocked", "warning", true};
}

void placeAt(Tile start, int element, int page) {
    // The start tile is only where the menu begins; the request carries the tile chosen there. The
    // lambda copies its values because the window that led here has already been closed.
    mapPlacement::openInputMenu_build(
        element,
        {start, [=](Tile chosen) { g_allianceManorData->RequestCreateGuildBuild(chosen.x, chosen.y, element, page); }});
}

class Territory : public MenuWindow {
public:
    Territory(Page first, std::optional<Tile> tile)
        : MenuWindow("allianceField", [this](int entry) { showPage(entry + 1); }), tile_(tile) {
        // The captions must stay in the order of the pages, because entry n opens page n + 1.
        for (const char* caption : {"allianceFortress", "allianceTower", "allianceRecourse", "allianceWarehouse"})
            addEntry(g_tr(caption));
        g_allianceManorData->RequestDataAsync(bound([=, this](const Reply& reply) { reply ? begin(first) : close(); }),
                                              Busy::yes);
    }

private:
    void begin(Page page) {
        if (const auto manor = g_allianceManorData->held()) manor_ = *manor;
        // Stops at the shorter of the two lists, so limits missing from the reply leave their
        // entries without a badge.
        for (int entry = 0; entry < std::min<int>(menu_.count(), manor_.CanCreate.size()); ++entry) {
            const BuildingLimit& limit = manor_.CanCreate[entry];
            const bool urgent = limit.map_element_id == 101 || limit.map_element_id == 0;
            // Marks pages where an officer can still build, for example with 1 building of 2
            // allowed.
            if (rank() >= officer && urgent && limit.current < limit.max) setBadge(entry, "!");
        }
        g_guideManager->execute();
        // Selecting comes last, because showPage reads the manor_ filled above.
        menu_.select(page - 1);
    }

    // Finds the building by its position: place.count 2 on page 1 is GuildBuild[0][1]. A short
    // list gives null. The element must match as well, so a building of another element in the
    // same position isn't taken for this one.
    const GuildBuilding* buildingOf(int page, const data::Alliance_build_description& place) const {
        if (page > std::ssize(manor_.GuildBuild)) return nullptr;
        const auto& buildings = manor_.GuildBuild[page - 1];
        if (place.count < 1 || place.count > std::ssize(buildings)) return nullptr;
        const GuildBuilding& building = buildings[place.count - 1];
        return building.map_element_id == place.element_id ? &building : nullptr;
    }

    void showPage(int page) {
        ListView& list = freshList();
        for (const data::Alliance_build_description* place : data::territoryPage(page)) {
            const data::Map_Element* element = g_data->map_element.find(place->element_id);
            if (!element) continue;
            // The row is appended before list.count() is read, so the first row is number 1.
            // Places without an element are skipped and use up no number.
            BaseWidget& row = *list.append(rowOf(*place, *element));
            row.setName("place_" + std::to_string(list.count()));
            const GuildBuilding* built = buildingOf(page, *place);
            if (built) showPosition(row.ui<Button>("btn_position"), {built->x, built->y});
            // Without limits for the page the row still appears, but gets no status and no action
            // for placing.
            if (page > std::ssize(manor_.CanCreate)) continue;
            const Status status = statusOf(page, list.count(), manor_.CanCreate[page - 1], built);
            row.ui<Label>("status").setStyle(status.style);
            row.setText("status", g_tr(status.text));
            row.ui("btn_place").setVisible(status.free && rank() >= officer);
            // Here place is the loop variable, so the method of that name needs this->.
            row.actOn("btn_place", [this, id = element->id, page] { this->place(id, page); });
        }
    }

    static std::shared_ptr<BaseWidget> rowOf(const data::Alliance_build_description& place,
                                             const data::Map_Element& element) {
        const auto row = std::make_shared<BaseWidget>();
        row->LoadUI("alliance_building_baolei");
        row->setPicture("picture", element.alliance_img);
        row->setText("name", g_tr(element.name));
        row->setText("condition", g_tr("allianceManorBuildCondition") + g_tr(place.open_condition));
        row->setText("effect", g_tr("allianceManorBuildEffect") + g_tr(place.description));
        return row;
    }

    void showPosition(Button& button, Tile at) {
        button.setVisible(true);
        button.setCaption("X:" + gameTools::groupedCount(at.x) + ",Y:" + gameTools::groupedCount(at.y));
        // When the window was opened to build on a given tile, the button shows the position but
        // doesn't lead there.
        if (tile_) return;
        actOn(button, [this, at] {
            close();
            allianceMainView::close();
            changeMapScene::gotoWorldAndOpenInterface_BigTileIndex(at.x, at.y);
        });
    }

    void place(int element, int page) {
        close();
        // A tile given at opening is used directly. Otherwise the map first moves to the player's
        // castle, and the placement menu opens from the callback, starting at that castle.
        if (tile_) return placeAt(*tile_, element, page);
        const auto lord = g_PlayerMode->GetData();
        if (!lord) return;
        allianceMainView::close();
        const Tile castle{lord->x, lord->y};
        changeMapScene::gotoWorld_BigTileIndex(castle.x, castle.y, [=] { placeAt(castle, element, page); });
    }

    // Empty when the window was opened just to look; set by openToPlace.
    std::optional<Tile> tile_;  // the place where the player wants to build
    AllianceManor manor_;
};

class Description : public BaseLayer {
public:
    Description(const data::Map_Element& element, long long guild) {
        loadUI("Towe_main");
        closeOn("mask");
        closeOn("btn_close");
        setText("title", g_tr(element.name));
        setText("text", g_tr(element.description));
        setPicture("picture", element.alliance_img);
        ui<ListView>("ListView_1").arrange();
        actOn("btn_alliance", [this, guild] {
            close();
            AllianceInfoLayer::show(guild);
        });
    }
};

}  // namespace

void AllianceManorLayer::open(Page page) { openWindow<Territory>(page, std::nullopt); }
void AllianceManorLayer::openToPlace(Tile tile) { openWindow<Territory>(fortress, tile); }

// Finds the page for an element. The range test relies on the mines' origin ids lying together
// from guild_gold to guild_iron. Whatever is neither mine, tower nor cache, including an unknown
// element, leads to the fortress page.
AllianceManorLayer::Page AllianceManorLayer::getIndexByMapElementId(int mapElementId) {
    using Kind = data::m_MapOriginType;
    const data::Map_Element* element = g_data->map_element.find(mapElementId);
    const int kind = element ? element->origin_id : 0;
    if (kind >= Kind::guild_gold && kind <= Kind::guild_iron) return mines;
    return kind == Kind::guild_tower ? tower : kind == Kind::guild_cache ? warehouse : fortress;
}

void AllianceManorDescription::open(const BuildServerData& build) {
    if (const auto* element = g_data->map_element.find(build.map_element_id))
        openWindow<Description>(*element, build.guild_id);
}
