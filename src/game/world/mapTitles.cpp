#include "core/localization.h"
#include "core/musicManager.h"
#include "data/tables.h"
#include "game/world/MapLayer.h"
#include "game/world/mapElementDisplay.h"
#include "kit/ui.h"
#include "stage/canvas.h"
#include "state/AllianceMode.h"
#include "state/PlayerHelpMode.h"
#include "state/PlayerMode.h"

using Kind = data::m_MapOriginType;
using stage::Standing;

namespace {

constexpr Color strangers{255, 255, 255}, friends{120, 230, 120}, others{255, 110, 90}, self{255, 226, 90};

template <class Records>
const auto* recordOf(const Records& records, long long id) {
    const auto found = records.find(id);
    return found == records.end() ? nullptr : &found->second;
}

// A plate that faces the viewer, at a point of the map.
Node& plate(Node& title, const char* layout, Vec2 at) {
    auto* upright = title.make<Standing>();
    upright->setPosition(at);
    return *upright->add(stage::loadLayout(layout));
}

// A level, around its middle, in the digits that stand side by side in one picture.
class Digits : public Node {
public:
    explicit Digits(int level) : digits_(std::to_string(std::max(level, 0))) {
        setSize({glyph.width * static_cast<double>(digits_.size()), glyph.height});
        setAnchor(0.5, 0.5);
    }

private:
    static constexpr stage::Size glyph{10, 18};

    void draw(stage::Canvas& canvas) override {
        const stage::Size cut{font_->size.width / 10, font_->size.height};
        double x = 0;
        for (const char digit : digits_) {
            canvas.part(font_, {(digit - '0') * cut.width, 0, cut.width, cut.height},
                        {x, 0, glyph.width, glyph.height});
            x += glyph.width;
        }
    }

    std::string digits_;
    stage::PicturePtr font_ = stage::picture("worldmap/notPlist/lv_number.png");
};

bool isWorldField(int kind) { return kind >= Kind::world_gold && kind <= Kind::world_iron; }
bool isMonster(int kind) { return kind == Kind::monster_small || kind == Kind::monster_boss; }
bool isAllianceBuilding(int kind) { return kind >= Kind::guild_fort && kind <= Kind::guild_cache; }
bool hasName(int kind) {
    return isAllianceBuilding(kind) || kind == Kind::player_home || kind == Kind::king_castle ||
           kind == Kind::camp_middle || kind == Kind::camp_low;
}

struct Name {
    std::string text;
    Color color;
};

Name ownerName(const MapLayer& map, const BuildServerData& build, Name name) {
    const MapPlayer* owner = recordOf(map.getCurrentAreaDatas().Player, build.player_id);
    if (!owner) return name;
    const auto me = g_PlayerMode->held();
    if (!me || owner->id != me->id) {
        name.text += owner->nick;
        return name;
    }
    name.color = self;
    name.text += g_tr("worldmap_SelfHome");
    if (g_PlayerHelpMode->GetHelpArmyNum() > 0) name.text += g_tr("worldmap_SelfHomeHaveHelp");
    return name;
}

bool isGuarded(const MapLayer& map, const BuildServerData& fort) {
    for (const auto& [id, march] : map.getCurrentQueueDatas().Queue)
        if (march.to_map_id == fort.id && march.guild_id == fort.guild_id &&
            march.type == QueueTypes::TYPE_GUILDBASE_DEFEND)
            return true;
    return false;
}

void addName(Node& title, const MapLayer& map, const BuildServerData& build, const data::Map_Element& row, Vec2 at) {
    Node& plate = ::plate(title, "worldmap_Upgrade", at);
    const MapGuild* guild = recordOf(map.getCurrentAreaDatas().Guild, build.guild_id);
    const bool ours = build.guild_id != 0 && build.guild_id == g_AllianceMode->getGuildId();
    Name name{"", build.guild_id == 0 ? strangers : ours ? friends : others};
    auto& flag = plate.get<Image>("Image_2");
    const data::Alliance_flag* banner = guild ? g_data->alliance_flag.find(guild->icon_id) : nullptr;
    flag.setVisible(banner);
    if (banner) flag.setPath(resManager::getResPath(banner->res_flag));
    if (guild && !guild->short_name.empty()) name.text = "(" + guild->short_name + ")";
    name = row.origin_id == Kind::player_home ? ownerName(map, build, std::move(name))
                                              : Name{name.text + g_tr(row.name), name.color};
    if (row.origin_id == Kind::guild_fort && ours) {
        name.text += "(" + g_tr(isGuarded(map, build) ? "worldmap_houses_have" : "worldmap_houses_nothave") + ")";
        const data::Country_camp_list* camp = guild ? g_data->country_camp_list.find(guild->camp_id) : nullptr;
        plate.get("Image_2_0").setVisible(camp);
        if (camp) plate.get<Image>("Image_2_0").setPath(resManager::getResPath(camp->camp_pic));
    }
    const MapPlayer* owner = recordOf(map.getCurrentAreaDatas().Player, build.player_id);
    const int rank = row.origin_id == Kind::player_home && owner ? owner->rank_title : 0;
    plate.get("Image_5").setVisible(rank > 0);
    if (rank > 0) plate.get<Image>("Image_5").setPath(resManager::getResPath(rank == 2 ? 1083001 : 1083002));
    auto& label = plate.get<Label>("name");
    label.setText(name.text);
    label.setColor(name.color);
}

void addMonster(Node& title, const data::Map_Element& row, Vec2 at) {
    Node& plate = ::plate(title, "monster_Grade1", at);
    plate.get<Label>("name").setText(g_tr(row.name));
    auto& badge = plate.get<Image>("Image_2");
    badge.setPath(resManager::getResPath(row.image_lv_back));
    Node* level = plate.make<Digits>(row.level);
    level->setPosition(badge.position());
    level->setScale(1.2);
}

void addLevel(Node& title, const BuildServerData& build, const data::Map_Element& row, Vec2 middle) {
    if (row.lv_xy.size() > 1) middle = middle + Vec2{double(row.lv_xy[0]), double(row.lv_xy[1])};
    Node& plate = ::plate(title, "map_level", middle);
    plate.get<Image>("plate").setPath(resManager::getResPath(data::levelPlate(row, build.resource)));
    Node* level = plate.make<Digits>(row.level);
    level->setScale(1.2);
    level->setSkew(0, 21);  // as the plate stands along the edge of its tile
}

void addBossLife(Node& title, const BuildServerData& build, const data::Map_Element& row, Vec2 middle) {
    Node& plate = ::plate(title, "worldMap_blood", middle + Vec2{0, 128});
    const double left = build.max_durability > 0
                            ? 100.0 * static_cast<double>(build.durability) / static_cast<double>(build.max_durability)
                            : 0;
    plate.get<stage::LoadingBar>("LoadingBar_1").setPercent(std::clamp(left, 0.0, 100.0));
    plate.get<Image>("Image_2").setPath(resManager::getResPath(row.img_boss_head));
}

}  // namespace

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
