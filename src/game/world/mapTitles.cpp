/*
 * Builds the titles shown with elements of the world map: names with flags, level numbers, monster
 * names and a boss's life bar. worldMapLayer_buildTitle::create chooses by the element's kind
 * which helpers run, and each of them hangs a plate from a layout under one common node. The
 * helpers look up owners, guilds and marches in the map's current records; where one is missing,
 * the picture is hidden or that part of the name stays out. The records are read once, so a title
 * shows their state at the moment it was built.
 */
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "game/world/MapLayer.h"
#include "game/world/mapElementDisplay.h"
#include "kit/ui.h"
#include "stage/canvas.h"
#include "state/PlayerHelpMode.h"

using Kind = data::m_MapOriginType;
using stage::Standing;

namespace {

constexpr Color strangers{255, 255, 255}, friends{120, 230, 120}, others{255, 110, 90}, self{255, 226, 90};

// Gives null for an unknown id. The pointer leads into `records`, so it must not outlive the entry
// there.
template <class Records>
const auto* recordOf(const Records& records, long long id) {
    const auto found = records.find(id);
    return found == records.end() ? nullptr : &found->second;
}

// Adds a plate at a point of the map. It stands upright although the ground is tilted.
Node& plate(Node& title, const char* layout, Vec2 at) {
    auto* upright = title.make<Standing>();
    upright->setPosition(at);
    // Callers get the layout's node, not the upright one around it, because they look up the
    // layout's parts by name.
    return *upright->add(stage::loadLayout(layout));
}

Node* addDigits(Node& plate, int level) {
    constexpr Digits::Font font{"worldmap/notPlist/lv_number.png", '0', 10, {10, 18}};
    // A negative level is shown as 0: the strip holds ten digits and no minus sign.
    Node* digits = plate.make<Digits>(std::to_string(std::max(level, 0)), font);
    digits->setScale(1.2);
    return digits;
}

// Sprite 0 means that there is no picture: the node is hidden and keeps its old path.
void showPicture(Node& plate, const char* image, int sprite) {
    plate.get(image).setVisible(sprite);
    if (sprite) plate.get<Image>(image).setPath(resManager::getResPath(sprite));
}

// Where sides go by camp, the camp's picture counts, otherwise the banner of the guild. A missing
// guild or table row gives 0, which showPicture hides.
int flagOf(const MapLayer& map, const BuildServerData& build) {
    if (map.side().byCamp) {
        const data::Country_camp_list* camp = g_data->country_camp_list.find(build.camp_id);
        return camp ? camp->camp_pic : 0;
    }
    const MapGuild* guild = recordOf(map.getCurrentAreaDatas().Guild, build.guild_id);
    const data::Alliance_flag* banner = guild ? g_data->alliance_flag.find(guild->icon_id) : nullptr;
    return banner ? banner->res_flag : 0;
}

// The range tests rest on the numeric order of the enumerators: a kind whose value lies between
// the two ends counts too.
bool isWorldField(int kind) { return kind >= Kind::world_gold && kind <= Kind::world_iron; }
bool isMonster(int kind) { return kind == Kind::monster_small || kind == Kind::monster_boss; }
bool isAllianceBuilding(int kind) { return kind >= Kind::guild_fort && kind <= Kind::guild_cache; }
bool hasName(int kind) {
    return isAllianceBuilding(kind) || kind == Kind::player_home || kind == Kind::king_castle ||
           kind == Kind::camp_middle || kind == Kind::camp_low;
}

// The player's own home gets a fixed text instead of his nick, with an addition while
// GetHelpArmyNum is above 0.
std::string ownerName(const MapLayer& map, const BuildServerData& build) {
    const MapPlayer* owner = recordOf(map.getCurrentAreaDatas().Player, build.player_id);
    if (!owner) return {};
    if (!map.side().owns(build)) return owner->nick;
    return g_tr("worldmap_SelfHome") +
           (g_PlayerHelpMode->GetHelpArmyNum() > 0 ? g_tr("worldmap_SelfHomeHaveHelp") : "");
}

// Goes through the marches the map holds now and stops at the first defending one that has this
// fort as its target and belongs to the fort's guild.
bool isGuarded(const MapLayer& map, const BuildServerData& fort) {
    for (const auto& [id, march] : map.getCurrentQueueDatas().Queue)
        if (march.to_map_id == fort.id && march.guild_id == fort.guild_id &&
            march.type == QueueTypes::TYPE_GUILDBASE_DEFEND)
            return true;
    return false;
}

// Puts the name together from left to right: the guild's short name in brackets, then the owner or
// the element's own name, then, for a fort of the player's side, whether it is guarded. Only such
// a fort sets Image_2_0 here.
void addName(Node& title, const MapLayer& map, const BuildServerData& build, const data::Map_Element& row, Vec2 at) {
    Node& plate = ::plate(title, "worldmap_Upgrade", at);
    const MapGuild* guild = recordOf(map.getCurrentAreaDatas().Guild, build.guild_id);
    std::string name = guild && !guild->short_name.empty() ? "(" + guild->short_name + ")" : "";
    name += row.origin_id == Kind::player_home ? ownerName(map, build) : g_tr(row.name);
    if (row.origin_id == Kind::guild_fort && map.side().shares(build)) {
        name += "(" + g_tr(isGuarded(map, build) ? "worldmap_houses_have" : "worldmap_houses_nothave") + ")";
        const data::Country_camp_list* camp = guild ? g_data->country_camp_list.find(guild->camp_id) : nullptr;
        showPicture(plate, "Image_2_0", camp ? camp->camp_pic : 0);
    }
    worldMapLayer_buildTitle::fillPlate(plate, map, build, name);
}

void addMonster(Node& title, const data::Map_Element& row, Vec2 at) {
    Node& plate = ::plate(title, "monster_Grade1", at);
    plate.get<Label>("name").setText(g_tr(row.name));
    auto& badge = plate.get<Image>("Image_2");
    badge.setPath(resManager::getResPath(row.image_lv_back));
    addDigits(plate, row.level)->setPosition(badge.position());
}

void addLevel(Node& title, const BuildServerData& build, const data::Map_Element& row, Vec2 middle) {
    // The table may shift the plate from the middle, but only if it gives both coordinates.
    if (row.lv_xy.size() > 1) middle = middle + Vec2{double(row.lv_xy[0]), double(row.lv_xy[1])};
    Node& plate = ::plate(title, "map_level", middle);
    plate.get<Image>("plate").setPath(resManager::getResPath(data::levelPlate(row, build.resource)));
    addDigits(plate, row.level)->setSkew(0, 21);  // slanted like the plate, which lies along the tile's edge
}

void addBossLife(Node& title, const BuildServerData& build, const data::Map_Element& row, Vec2 middle) {
    Node& plate = ::plate(title, "worldMap_blood", middle + Vec2{0, 128});
    // Durability 450 of 1800 gives 25. A maximum of 0 counts as an empty bar, which avoids the
    // division, and the clamp below catches values outside 0 to 100.
    const double left = build.max_durability > 0
                            ? 100.0 * static_cast<double>(build.durability) / static_cast<double>(build.max_durability)
                            : 0;
    plate.get<stage::LoadingBar>("LoadingBar_1").setPercent(std::clamp(left, 0.0, 100.0));
    plate.get<Image>("Image_2").setPath(resManager::getResPath(row.img_boss_head));
}

}  // namespace

Digits::Digits(std::string text, const Font& font)
    : text_(std::move(text)), font_(font), picture_(stage::picture(font.picture)) {
    // Two digits of 10 x 18 make a node of 20 x 18, so the anchor centres the whole number.
    setSize({font.glyph.width * static_cast<double>(text_.size()), font.glyph.height});
    setAnchor(0.5, 0.5);
}

// Cuts the strip into equal parts and picks one by the character's distance from the first: '7' in
// a strip that starts with '0' takes the part at 7 * cut.width. The text may hold only characters
// of the strip, in its order.
void Digits::draw(stage::Canvas& canvas) {
    const stage::Size cut{picture_->size.width / font_.glyphs, picture_->size.height}, glyph = font_.glyph;
    double x = 0;
    for (const char letter : text_) {
        canvas.part(picture_, {(letter - font_.first) * cut.width, 0, cut.width, cut.height},
                    {x, 0, glyph.width, glyph.height});
        x += glyph.width;
    }
}

void worldMapLayer_buildTitle::fillPlate(Node& plate, const MapLayer& map, const BuildServerData& build,
                                         const std::string& name) {
    const MapSide us = map.side();
    // The owner is looked up only for the kind that counts as home on this side, so other elements
    // show no rank and never get the player's own colour.
    const bool isHome = build.map_element_origin_id == us.homeKind;
    const MapPlayer* owner = isHome ? recordOf(map.getCurrentAreaDatas().Player, build.player_id) : nullptr;
    const int rank = owner ? owner->rank_title : 0;
    showPicture(plate, "Image_2", flagOf(map, build));
    showPicture(plate, "Image_5", rank <= 0 ? 0 : rank == 2 ? 1083001 : 1083002);
    auto& label = plate.get<Label>("name");
    label.setText(name);
    // The first match wins: the player's own home, then elements of no side, then those of his
    // side. The test for 0 comes before shares, so an element without a side stays white in any
    // case.
    label.setColor(owner && us.owns(build) ? self
                   : us.of(build) == 0     ? strangers
                   : us.shares(build)      ? friends
                                           : others);
}

// Returns null for kinds without a title, so callers have to check. A player's home gets level and
// name, a field only its level, and a boss its name plate and the life bar.
NodePtr worldMapLayer_buildTitle::create(const MapLayer& map, const BuildServerData& build,
                                         const data::Map_Element& row) {
    const int kind = row.origin_id;
    if (!hasName(kind) && !isMonster(kind) && !isWorldField(kind)) return nullptr;
    const Tile origin{build.x, build.y};
    const Vec2 middle = map.grid.bigTileIndex_2_buildCenterPosition(origin, row);
    const Vec2 below = map.grid.bigTileIndex_2_position(origin) + Vec2{MapGrid::m_SingleSizeHalf.width, 25};
    auto title = std::make_shared<Node>();
    if (kind == Kind::player_home || isWorldField(kind)) addLevel(*title, build, row, middle);
    if (hasName(kind)) addName(*title, map, build, row, below);
    if (isMonster(kind)) addMonster(*title, row, below);
    if (kind == Kind::monster_boss) addBossLife(*title, build, row, middle);
    return title;
}
