/*
 * Most pictures here build a Told by hand, with elements and marches placed around one middle
 * tile, and pass it to show. That function adds the guilds, moves and zooms the view, tells the
 * client and lets it play for 4 seconds. goOut comes first in each picture, before anything uses
 * the map or the server time. The last picture tells nothing and only moves and zooms the view.
 */
#include "state/AllianceMode.h"
#include "state/PlayerMode.h"
#include "tests/pictures/gallery.h"
#include "tests/play/on_map.h"

// Signs and states that are rare in the stand-in's world.

namespace onMap::world_signs_pictures {

// Offsets for at() count from here. Its halves are whole numbers, so right and down must be both
// even or both odd: at(-4, -2) gives {638, 613}.
constexpr Tile middle{641, 612};

// The tile that lies so many half tiles to the right of the middle, and down.
Tile at(int right, int down) { return {middle.x + (down + right) / 2, middle.y + (down - right) / 2}; }

void show(Play& play, Told told, double clicks) {
    // Replaces any guilds the caller gave. The player's own guild and 77 get an entry; guild 0,
    // which some lords carry, gets none.
    told.guilds = {{{"id", g_AllianceMode->getGuildId()}, {"short_name", "燕云"}, {"icon_id", 1004}, {"camp_id", 2}},
                   {{"id", 77}, {"short_name", "河西"}, {"icon_id", 1001}}};
    g_worldMap->changeBigTileIndex_Manual(middle, false);
    stage::MapView::turnWheel({640, 360}, clicks);
    tell(play, told);
    play.wait(4);
}

SCREEN(world_signs_lords) {
    goOut(play);
    // Each entry is laid over the lord of the same index. The fire ends 99 seconds ahead, well
    // past the 4 seconds that show plays.
    const Json states[] = {{{"job", 1}, {"rank_title", 2}},
                           {{"job", 6}, {"rank_title", 1}},
                           {{"hsb", 200}},
                           {{"job", 15}},
                           {{"avoid_battle", 1}, {"hsb", 3}},
                           {{"fire_end_time", g_clock->getCurServerTime() + 99}}};
    Told told;
    for (int i = 0; i < 6; ++i) {
        const long long guilds[] = {g_AllianceMode->getGuildId(), 77, 0};
        // Two rows of three: i = 4 gives at(0, 4), which is the tile {643, 614}. The guild changes
        // by column, so each row has an own, a foreign and a guildless lord.
        told.elements.push_back(element(i + 1, 1501 + i * 8, at(i % 3 * 4 - 4, i / 3 * 6 - 2),
                                        {{"player_id", i + 1}, {"guild_id", guilds[i % 3]}}));
        told.players.push_back(with({{"id", i + 1}, {"nick", i ? "赵无忌" : "七个字的长名字"}}, states[i]));
    }
    show(play, told, -3);
}

SCREEN(world_signs_alliance) {
    goOut(play);
    const Json ours = {{"guild_id", g_AllianceMode->getGuildId()}};
    show(play,
         {{element(1, 101, at(0, 0), with(ours, {{"durability", 5}, {"max_durability", 9}})),
           element(2, 201, at(-4, -2), ours), element(3, 301, at(4, -2), with(ours, {{"status", 0}})),
           element(4, data::kStrongholdElement, at(-4, 4), {{"player_id", 9}}),
           element(5, 1701, at(0, 4), {{"durability", 5}, {"max_durability", 9}}),
           element(6, data::kJadeElement, at(2, 4)), element(7, 903, at(4, 4), with(ours, {{"player_id", 9}}))}},
         -3);
}

SCREEN(world_signs_armies) {
    goOut(play);
    Json troops = Json::object();
    // A general of god quality may still join as the fifth, while others are taken only up to
    // four. The right side is evaluated before the new key is inserted, so the values run 1, 2, 3,
    // 4, 1.
    for (const data::General& general : g_data->general)
        if (troops.size() < (general.general_quality == data::godQuality ? 5U : 4U))
            troops[std::to_string(general.general_original_id)] = 1 + troops.size() % 4;
    const Json halfway = {{"create_time", g_clock->getCurServerTime() - 100}};
    show(play,
         {{},
          {march(1, 201, at(-3, 3), at(5, -3),
                 with(halfway, {{"player_id", g_PlayerMode->GetData()->id}, {"army_type", troops}})),
           march(2, 101, at(4, 4), at(-4, 4), with(halfway, {{"guild_id", g_AllianceMode->getGuildId()}})),
           march(3, 731, at(-4, -4), at(0, -2), halfway), march(4, 728, at(3, -1), at(3, 5), halfway)}},
         0);
}

SCREEN(world_signs_fight) {
    goOut(play);
    // Set before show lets the client play, so that a request made during the fight already gets
    // this answer.
    play.server.answers["map/queuebattleret"] = [](standin::Call& call) { call.data = {{"battle", 3}}; };
    Json troops = Json::object();
    for (const data::General& general : g_data->general)
        if (troops.size() < 5) troops[std::to_string(general.general_original_id)] = 1 + troops.size() % 4;
    // Taken before show plays its 4 seconds, so the march's end_time has passed by the picture,
    // with its target on the element's tile.
    const long long now = g_clock->getCurServerTime();
    show(play,
         {{element(7, 1401, middle)},
          {march(1, 201, at(-4, 4), middle,
                 {{"player_id", g_PlayerMode->GetData()->id}, {"end_time", now}, {"army_type", troops}})}},
         0);
}

SCREEN(world_widest) {
    goOut(play);
    g_worldMap->changeBigTileIndex_Manual({636, 612}, false);  // at the top of an area
    // Far more clicks than the -3 of the other pictures, to reach the limit of the zoom.
    stage::MapView::turnWheel({640, 360}, -20);
    play.wait(2);
}

}  // namespace onMap::world_signs_pictures
