/*
 * Measures the world map with made-up crowds of elements and armies. Crowd builds the JSON of a
 * map answer, and OnFullMap starts a game, moves it to the world map and serves such an answer. On
 * top of these, scrollWorld measures frames while the view moves, takeAnswers times MapSync alone,
 * and crossWorld compares the living nodes and textures before and after a long drag. A Crowd
 * needs the game's tables and clock, so OnFullMap is made first.
 */
#include <benchmark/benchmark.h>

#include "bench/limits.h"
#include "bench/once.h"
#include "bench/scrolling.h"
#include "core/clock.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "game/world/MapLayer.h"
#include "programs/checkout.h"
#include "stage/director.h"
#include "stage/layout.h"
#include "stage/window.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

// The world map at its fullest: nine areas with 500 elements, and a hundred armies of up to nine units in view.
namespace {

using standin::Json;

// The world is 103 areas of 12 tiles wide, 1236 tiles. Tile 618 lies in area 618 / 12 = 51, the
// middle one of 0 to 102.
constexpr int areas = 103, side = 12;
constexpr Tile middle{618, 618};

// Collects elements, players and marches under their ids as text. An id that is used again
// replaces the older entry, so whoever sets lastId must keep the ranges apart.
struct Crowd {
    Json map = Json::object(), players = Json::object(), marches = Json::object();
    int lastId = 0;

    void put(int row, int x, int y, int version) {
        const int id = ++lastId;
        // The row must exist in the table, since the result is used without a check.
        const data::Map_Element* kind = g_data->map_element.find(row);
        // A castle needs an owner: it gets a player with the element's own id, and the same id
        // goes into its player_id. Everything else belongs to player 0.
        const bool castle = kind->origin_id == data::m_MapOriginType::player_home;
        map[std::to_string(id)] = {{"id", id},
                                   {"map_element_id", row},
                                   {"map_element_origin_id", kind->origin_id},
                                   {"x", x},
                                   {"y", y},
                                   {"player_id", castle ? id : 0},
                                   {"guild_id", 0},
                                   {"status", 1},
                                   {"durability", 0},
                                   {"max_durability", 0},
                                   {"build_time", 0},
                                   {"resource", kind->max_res},
                                   {"rowversion", version}};
        if (castle)
            players[std::to_string(id)] = {{"id", id}, {"nick", "诸侯" + std::to_string(id)}, {"x", x}, {"y", y}};
    }

    // Puts 56 elements into an area: 20 castles, and fields and monsters between them.
    void fill(int areaX, int areaY, int version) {
        for (int cell = 0; cell < 36; ++cell) {
            // Splits the area into 6 by 6 blocks of 2 by 2 tiles. The offsets reach 10, and 11
            // with the added one, so nothing leaves the 12 tiles. Cell 8 starts at (4, 2) and gets
            // row 1409 there, row 1201 at (5, 2) and, as 8 divides by 4, row 1410 at (4, 3).
            const int x = areaX * side + cell % 6 * 2, y = areaY * side + cell / 6 * 2;
            if (cell % 9 < 5) {
                put(1501 + cell, x + 1, y + 1, version);
                continue;
            }
            put(1401 + cell, x, y, version);
            put(901 + cell % 5 * 100 + cell % 8, x + 1, y, version);
            if (cell % 4 == 0) put(1402 + cell, x, y + 1, version);
        }
    }

    void march(int count) {
        const long long now = g_clock->getCurServerTime();
        for (int id = 1; id <= count; ++id) {
            // Spreads the starts over 10 by 10 tiles around the middle, so up to 100 armies each
            // have a tile of their own. Army 7 starts at (620, 613).
            const int x = middle.x - 5 + id % 10, y = middle.y - 5 + id / 10 % 10;
            Json troops = Json::object();
            // Six different kinds of troops, numbered on from the army's id, with 1, 2, 3, 4, 1
            // and 2 of them.
            for (int i = 0; i < 6; ++i) troops[std::to_string(10'001 + (id + i) % 40)] = 1 + i % 4;
            marches[std::to_string(id)] = {{"id", id},
                                           {"player_id", 5000 + id},
                                           {"guild_id", 0},
                                           {"type", id % 4 ? 201 : 202},
                                           {"from_x", x},
                                           {"from_y", y},
                                           {"to_x", x + id % 5 - 2},
                                           {"to_y", y + 2 - id % 2 * 4},
                                           {"create_time", now - id},
                                           {"end_time", now + 3000},
                                           {"army_type", troops},
                                           {"rowversion", 1}};
        }
    }

    Json answer() const { return {{"block", {{"Map", map}, {"Player", players}}}, {"queue", {{"Queue", marches}}}}; }
};

struct OnFullMap : Play {
    OnFullMap() : Play(aGrownPlayer()) {
        // Reads said when a request comes and not now, so a benchmark can fill it later and ask
        // again. The handler keeps this object's address, so the object must stay where it is.
        server.answers["map/showblocknqueue"] = [this](standin::Call& call) { call.data = said; };
        g_sceneManager->setScene(sceneMode::game);
        wait(0.5);
        changeMapScene::changeToWorld(true);
        // The map is used right below, so the change of scene gets time to finish first.
        wait(1.5);
        g_worldMap->changeBigTileIndex_Manual(middle, false);
    }
    Json said = Json::object();
};

void scrollWorld(benchmark::State& state) {
    prepareProcess({checkout::art(), checkout::res()});
    stage::Window& window = stage::Window::open();
    OnFullMap play;
    Crowd crowd;
    // Areas 50 to 52 in both directions, which makes 9 * 56 = 504 elements.
    for (int i = 0; i < 9; ++i) crowd.fill(middle.x / side - 1 + i % 3, middle.y / side - 1 + i / 3, 1);
    crowd.march(100);
    play.said = crowd.answer();
    // The map has already loaded with an empty answer, so it has to ask again to get the crowd.
    g_worldMap->requestMapAllData_Manual();
    play.wait(1);
    const stage::Vec2 centre = g_worldMap->grid.bigTileIndex_2_positionCenter(middle);
    // The place is worked out from the frame number and a fixed centre, not from the last place,
    // so the view swings up to 700 points sideways and 300 up and down without drifting away.
    bench::measureScrolling(state, window, [&](int frame) {
        g_worldMap->changePosition_Manual(
            centre + stage::Vec2{700 * std::sin(frame * 0.02), 300 * std::cos(frame * 0.03)}, false);
    });
    state.counters["elements"] = static_cast<double>(crowd.map.size());
}
BENCHMARK(scrollWorld)->Unit(benchmark::kMillisecond)->Iterations(bench::rounds(600));

// Takes in 2,000 elements: nine full areas, and more around them.
void takeAnswers(benchmark::State& state, bool changes) {
    OnFullMap play;
    std::vector<int> asked;
    // Each call begins a new Crowd, so ids and places come out the same and only rowversion
    // differs. That makes a later answer a change to known elements and not a set of new ones.
    const auto answer = [&](int version) {
        Crowd crowd;
        // Goes outwards through a 7 by 7 square of areas, ring by ring. The limit is checked
        // before an area is filled, so it stops after 36 areas with 2016 elements: rings 0 to 2
        // have 25 areas, and ring 3 adds 11.
        for (int ring = 0; ring <= 3; ++ring)
            for (int i = 0; i < 49 && crowd.map.size() < 2000; ++i)
                if (std::max(std::abs(i % 7 - 3), std::abs(i / 7 - 3)) == ring) {
                    const int x = middle.x / side + i % 7 - 3, y = middle.y / side + i / 7 - 3;
                    crowd.fill(x, y, version);
                    // Areas are numbered row by row: area (51, 51) is 51 * 103 + 51 = 5304.
                    // crossWorld takes such numbers apart again with % and /.
                    asked.push_back(y * areas + x);
                }
        return Value::parse(crowd.answer().dump()).value();
    };
    const Value first = answer(1);
    MapSync& sync = *g_worldMap->sync();
    // Taken in once before the loop, so that the first timed round already meets known elements.
    sync.onMsgMapAllData(first, asked);
    int version = 1;
    for (auto _ : state) {
        // Building the answer costs time too, and so does the step below; both are kept out of the
        // figure.
        state.PauseTiming();
        const Value next = changes ? answer(++version) : first;
        state.ResumeTiming();
        sync.onMsgMapAllData(next, asked);
        state.PauseTiming();
        stage::director().step(0);
        state.ResumeTiming();
    }
}
void takeNews(benchmark::State& state) { takeAnswers(state, true); }
void takeNothingNew(benchmark::State& state) { takeAnswers(state, false); }
BENCHMARK(takeNews)->Unit(benchmark::kMillisecond)->Iterations(bench::rounds(30));
BENCHMARK(takeNothingNew)->Unit(benchmark::kMillisecond)->Iterations(bench::rounds(30));

// Drags the map from one corner of the world to the other, past elements everywhere. No army marches, so the middle
// must hold the same nodes before and after.
void crossWorld(benchmark::State& state) {
    prepareProcess({checkout::art(), checkout::res()});
    stage::Window& window = stage::Window::open();
    OnFullMap play;
    // Replaces the fixed answer of OnFullMap, because a drag across the world asks for ever new
    // areas.
    play.server.answers["map/showblocknqueue"] = [](standin::Call& call) {
        Crowd crowd;
        for (const int area : call.fields["blockList"].get<std::vector<int>>()) {
            // Gives each area its own range of ids, the same at each request: area 5304 has 530401
            // to 530456. An area may hold up to 100 elements before ranges meet.
            crowd.lastId = area * 100;
            crowd.fill(area % areas, area / areas, 1);
        }
        call.data = crowd.answer();
    };
    // Counts after 35 waits of two seconds, each with a drawn frame. Both counts are taken at the
    // same place after the same rest, or they couldn't be compared.
    const auto restInTheMiddle = [&] {
        g_worldMap->changeBigTileIndex_Manual(middle, false);
        for (int second = 0; second < 70; second += 2) {
            play.wait(2);
            window.draw();
        }
        return std::pair(stage::Node::alive(), bench::liveTextures());
    };
    const auto dragToTheLeft = [&] {
        stage::director().touchBegin(0, {1240, 400});
        stage::director().touchMove(0, {290, 400});
        play.wait(0.2);
        stage::director().touchEnd(0, {290, 400});
        window.draw();
    };
    stage::loadLayout("system_tips_alert");  // shown at the edge of the world; layouts are kept once they are read
    const auto [nodes, textures] = restInTheMiddle();
    for (auto _ : state) {
        // Starts at tile (0, 1235), in the first column and the last row.
        g_worldMap->changeBigTileIndex_Manual({0, areas * side - 1}, false);
        for (int drag = 0; drag < 320; ++drag) dragToTheLeft();  // each moves the map by about a thousand points
    }
    // Without this check a map that got stuck would pass, since few nodes come and go when nothing
    // moves. The view must end in the last two areas, at x 1212 or more.
    if (g_worldMap->getBigTileIndex_CurrentLookAt().x < (areas - 2) * side)
        return state.SkipWithError("the drag didn't reach the other corner");
    const auto [nodesAfter, texturesAfter] = restInTheMiddle();
    // The absolute difference, so that lost nodes show up as well as left-over ones.
    state.counters["nodes"] = std::abs(nodesAfter - nodes);
    state.counters["textures"] = std::abs(texturesAfter - textures);
}
BENCHMARK(crossWorld)->Unit(benchmark::kMillisecond)->Iterations(1);

// Names here must match the functions and counters above. takeNews and takeNothingNew set no
// counter, so theirs is empty.
const bench::Limits worldLimits{
    {"scrolling the fullest world map, a frame before drawing", "scrollWorld", "step_ms", 4, "ms"},
    {"the same, draw calls", "scrollWorld", "draw_calls", 80, ""},
    {"taking in 2,000 changed elements", "takeNews", "", 12, "ms"},
    {"taking in 2,000 known elements", "takeNothingNew", "", 3, "ms"},
    {"nodes more or fewer after a drag across the world", "crossWorld", "nodes", 0, ""},
    {"the same, textures", "crossWorld", "textures", 0, ""},
};

}  // namespace
