/*
 * Checks what the map draws for an element: the clips and pictures of its owner's state, its
 * title, work at a fort, blows in a fight, and the tile that it occupies. Tests put element 7 on
 * one tile beside home through tell, together with the players, guilds or marches that its look
 * depends on, and then search that element's node on a single layer. Owners are joined to the
 * element by id, so a record of a player or guild has to carry the id that the element names.
 */
#include "core/localization.h"
#include "game/world/mapElementDisplay.h"
#include "kit/ui.h"
#include "stage/armature.h"
#include "state/AllianceMode.h"
#include "state/PlayerMode.h"
#include "tests/play/on_map.h"

namespace onMap::world_elements_test {

constexpr Tile here{home.x + 1, home.y + 1};

// An element's node on a layer is named after its id, which is why the tests keep to id 7.
Node* dressOf(MapLayer::Layer layer) { return g_worldMap->layer(layer)->child("7"); }

// The clips that element 7 plays on that layer.
std::vector<std::string> clipsOn(MapLayer::Layer layer) {
    std::vector<std::string> clips;
    for (const auto* effect : shownIn<stage::Armature>(dressOf(layer))) clips.push_back(effect->clip());
    return clips;
}
// Compares the whole path, so a picture with a similar name doesn't count.
bool hasPicture(MapLayer::Layer layer, std::string_view path) {
    return std::ranges::count(shownIn<Image>(dressOf(layer)), path, &Image::path) > 0;
}

TEST(MapElements, ShowTheStateOfTheirOwner) {
    OnMap play;
    // The times are fixed when the table is built, and each state takes ten seconds. The sixth
    // comes after about 50, when a fire of 500 seconds still burns, and the seventh after about
    // 60, when one of 5 seconds is out. Office 99 is unknown and must leave the castle plain.
    const struct {
        Json lord;
        std::vector<std::string> clips;
    } states[] = {
        {{{"job", 6}}, {"DaJiangJun"}},
        {{{"job", 7}}, {"BiaoQiJiangJun"}},
        {{{"job", 7}, {"hsb", 60}}, {"Animation1"}},  // the jade hides the office
        {{{"job", 99}}, {}},
        {{{"is_in_cross", 1}}, {"Animation1"}},
        {{{"avoid_battle", 1}, {"fire_end_time", g_clock->getCurServerTime() + 500}}, {"ChengChiHuo", "Animation1"}},
        {{{"fire_end_time", g_clock->getCurServerTime() + 5}}, {}}};
    for (const auto& [lord, clips] : states) {
        // The element's own record is the same in each round, so the change of the owner alone has
        // to renew the picture.
        tell(play, {.elements = {element(7, 1501, here, {{"player_id", 9}})}, .players = {with({{"id", 9}}, lord)}});
        play.wait(10);
        // The order counts as well: the fire comes before the other clip.
        EXPECT_EQ(clipsOn(MapLayer::m_BuildEffectMidNode), clips) << lord;
        EXPECT_EQ(hasPicture(MapLayer::m_BuildEffectMidNode, "jade/middle.png"), lord.contains("hsb"));
    }
}

TEST(MapElements, ShowOneOfficeAtATime) {
    OnMap play;
    tell(play, {.elements = {element(7, 1501, here, {{"player_id", 9}})}, .players = {{{"id", 9}, {"job", 6}}}});
    auto* office = shownIn<stage::Armature>(dressOf(MapLayer::m_BuildEffectMidNode)).at(0);
    // One armature holds the parts of several offices, so those of the other offices have to be
    // made invisible.
    EXPECT_GT(office->part("DaJiangJun_text").opacity(), 0);
    EXPECT_EQ(office->part("WeiJiangJun_plate").opacity(), 0);
}

TEST(MapElements, NameTheirOwners) {
    OnMap play;
    const long long me = g_PlayerMode->GetData()->id, ours = g_AllianceMode->getGuildId();
    // The player's own record carries no nick, since the castle is labelled as home instead.
    const std::vector<Json> lords = {{{"id", 9}, {"nick", "乐毅"}, {"rank_title", 2}}, {{"id", me}}},
                            guilds = {{{"id", ours}, {"short_name", "燕"}, {"icon_id", 1003}, {"camp_id", 2}}};
    // The rows show which mark wins. Rank 2 gives first.png to a lord without a guild, but a
    // guild's flag replaces it, and the player's own castle gets neither. Icon 1003 leads to flag
    // 03.png, and camp 2 to flag_2.png.
    const struct {
        int row;
        long long player, guild;
        std::string name;
        const char* picture;
    } elements[] = {
        {1501, 9, 0, "乐毅", "mark/first.png"},
        {1501, 9, ours, "(燕)乐毅", "alliance/flag/03.png"},
        {1501, me, ours, "(燕)" + g_tr("worldmap_SelfHome"), "map/plate/castle.png"},
        {101, 0, ours, "(" + g_tr("worldmap_houses_nothave") + ")", "camp/flag_2.png"},
        {1701, 0, 0, g_tr(g_data->map_element.find(1701)->name), "map/plate/boss.png"},
    };
    int version = 0;
    for (const auto& [row, player, guild, name, picture] : elements) {
        const Json owner = {{"player_id", player}, {"guild_id", guild}, {"rowversion", ++version}};
        tell(play, {{element(7, row, here, owner)}, {}, lords, guilds});
        EXPECT_TRUE(play.sees(name)) << name;
        EXPECT_TRUE(hasPicture(MapLayer::m_BuildTitleNode, picture)) << picture;
        // A path in the node tree doesn't prove that there is a picture to load.
        EXPECT_TRUE(stage::pictureExists(picture)) << picture;
    }
}

TEST(MapElements, ShowWhoWorksAtAFort) {
    OnMap play;
    const Json side = {{"guild_id", g_AllianceMode->getGuildId()}, {"to_map_id", 7}};
    // The fort is damaged, 5 of 9, yet must show no building work until a repair march is there.
    const Json fort = element(7, 101, here, with(side, {{"durability", 5}, {"max_durability", 9}}));
    tell(play, {{fort}});
    EXPECT_TRUE(clipsOn(MapLayer::m_BuildEffectNode).empty());
    tell(play, {{fort}, {march(1, QueueTypes::TYPE_GUILDBASE_REPAIR, here, here, side)}});
    play.wait(6);
    EXPECT_EQ(clipsOn(MapLayer::m_BuildEffectNode), std::vector<std::string>{"jianzhushengji"});
    // The repair march is left out this time, so the fort's title depends on the defender alone.
    tell(play, {{fort}, {march(2, QueueTypes::TYPE_GUILDBASE_DEFEND, here, here, side)}});
    EXPECT_TRUE(play.sees(g_tr("worldmap_houses_have")));
}

TEST(MapElements, AreDrawnAsSoonAsTheAnswerComes) {
    OnMap play;
    tell(play, {{element(7, 1401, here)}});
    g_worldMap->forceRequestMapAllDataAndUpdateShow_Manual();
    // There is no wait after the request: the body must have its size as soon as the answer is
    // handled, not some frames later.
    const auto* body = dynamic_cast<ElementBody*>(g_worldMap->getTileData_bigTileIndex(here)->display);
    ASSERT_NE(body, nullptr);
    EXPECT_GT(body->width(), 0);
}

TEST(MapElements, AreStruckAsOftenAsTheirKindDemands) {
    OnMap play;
    tell(play, {{element(7, 1701, here)}});
    auto* boss = dynamic_cast<ElementBody*>(g_worldMap->getTileData_bigTileIndex(here)->display);
    ASSERT_NE(boss, nullptr);
    boss->playAttackEffect({1, 0});
    const double blow = shownIn<stage::Armature>(boss).at(0)->seconds("Ce");
    const int blows = g_data->map_element.find(1701)->anim_time;
    // Stops in the middle of the last blow. With three blows that is after 2.5 of them, and one
    // more blow's length leads to 3.5, when the effect must have ended.
    play.wait(blow * (blows - 0.5));
    EXPECT_TRUE(play.shows("hit"));
    play.wait(blow);
    EXPECT_FALSE(play.shows("hit"));
}

TEST(MapElements, GetTheirTilesBack) {
    OnMap play;
    const Json castle = element(7, 1501, here);
    tell(play, {{castle}});
    // Leaving drops the castle from view. On return it must hold its tile again without fresh data
    // from the server.
    g_worldMap->changeBigTileIndex_Manual({100, 100}, false);  // there and back before the next request
    g_worldMap->changeBigTileIndex_Manual(here, false);
    EXPECT_TRUE(g_worldMap->hasMapElement_bigTileIndex(here));
    // Element 8 shares the castle's tile for one answer. When it goes, it must not clear a tile
    // that the castle still holds.
    tell(play, {{castle, element(8, 1401, here)}});
    tell(play, {{castle}});
    EXPECT_TRUE(g_worldMap->hasMapElement_bigTileIndex(here));
}

}  // namespace onMap::world_elements_test
