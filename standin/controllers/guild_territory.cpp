// The controller "guild": the alliance's buildings on the world map, and its warehouse.
#include "data/tables.h"
#include "standin/alliances.h"
#include "standin/encounters.h"
#include "standin/land.h"
#include "standin/marches.h"
#include "standin/post.h"
#include "standin/rules.h"

namespace standin {
namespace {

// Lets an alliance place, raise, man and repair buildings on the world map, and lets its members
// store resources in a warehouse. The territory is an object keyed by page number, and the same
// number minus one selects the entry in kinds. A site begins with status 0; gotoGuildBuild sends
// armies there, takeUpWork starts the work when they have arrived, and finish sets status 1.
// settleTerritory drives the last two steps by comparing stored times with the clock. Deposits and
// withdrawals do not wait for any march.
enum Page { fortress = 1, tower, mine, warehouse };
constexpr int sound = 10'000, raising = 90;  // durability of an undamaged building; seconds that building takes

// A kind of building, in the order of Page: how many there may be, and the types of marches that go there, that build
// it, and that stay at a finished one.
struct Kind {
    // A `stays` of 0 means that no army remains once the building stands: gotoGuildBuild refuses
    // new ones and takeUpWork turns back those that arrive.
    int element, most, goes, raises, stays;
    const char* more = "";  // the buff that allows more of them
};
// The mine has no element of its own here, because createGuildBuild works it out from the
// resource.
constexpr Kind kinds[] = {{101, 1, 701, 702, 705, "guild_fort_plus"},
                          {201, 4, 709, 711, 0, "guild_tower_plus"},
                          {0, 1, 712, 714, 715},
                          {801, 1, 706, 708, 0}};

constexpr int repairs = 703;

int mostOf(const Call& call, const Kind& kind) { return kind.most + buff(call.player, kind.more).value; }

// The pointers lead into the territory that was searched. Adding to or erasing from that page's
// array can make them invalid, so use them before such a change.
struct Site {
    Json* building;
    const Kind* kind;
    Json* page;
};
Site findSite(Json& territory, long long x, long long y) {
    for (auto& [page, buildings] : territory.items())
        for (Json& building : buildings)
            if (numberIn(building, "x") == x && numberIn(building, "y") == y)
                return {&building, &kinds[std::stoi(page) - 1], &buildings};
    // Nothing found gives a Site of null pointers. Test `building` before using it, or use
    // askedSite, which refuses the request instead.
    return {};
}
Site askedSite(Call& call, Json& alliance) {
    const Site site = findSite(alliance["territory"], call.number("x"), call.number("y"));
    if (!site.building) throw Refused{targetGone};
    return site;
}

// Merges the fields into a march or building and counts its rowversion up: a new site has 1 and
// gets 2 when its work begins.
void change(Json& record, const Json& fields) {
    record.update(fields);
    record["rowversion"] = numberIn(record, "rowversion") + 1;
}

// Facts for the alliance's channel about a building. `deedAt` also names the player who acted.
Json factsOf(const Json& building) {
    return {{"map_element_id", building["map_element_id"]}, {"x", building["x"]}, {"y", building["y"]}};
}
Json deedAt(Call& call, const Json& building) {
    Json facts = factsOf(building);
    facts["nick"] = call.player["Player"]["nick"];
    return facts;
}

void comboGuildBuild(Call& call) {
    // A player without a territory gets the same four entries, with empty lists and a count of 0.
    const Json territory = call.player.hidden.value("territory", Json::object());
    for (int page = fortress; page <= warehouse; ++page) {
        const Json buildings = territory.value(std::to_string(page), Json::array());
        const Kind& kind = kinds[page - 1];
        call.data["CanCreate"].push_back(
            {{"map_element_id", kind.element}, {"current", buildings.size()}, {"max", mostOf(call, kind)}});
        call.data["GuildBuild"].push_back(buildings);
    }
}

void viewGuildBuild(Call& call) {
    const Json territory = call.player.hidden.value("territory", Json::object());
    call.data = territory.value(std::to_string(call.number("type")), Json::array());
}

Json& addSite(Call& call, Json& alliance, const data::Map_Element& row, Place place) {
    constexpr long long firstId = 800'000;
    // The counter is shared by the whole world and only goes up, so ids do not repeat between
    // alliances or after a site is given up. The first id is 800001.
    const long long number = numberIn(call.world.shared, "territories") + 1;
    call.world.shared["territories"] = number;
    Json& buildings = alliance["territory"][std::to_string(row.alliance_type)];
    buildings.push_back({{"id", firstId + number},
                         {"map_element_id", row.id},
                         {"map_element_origin_id", row.origin_id},
                         {"x", place.x},
                         {"y", place.y},
                         {"player_id", 0},
                         {"guild_id", alliance["Guild"]["id"]},
                         {"status", 0},
                         {"durability", 0},
                         {"max_durability", sound},
                         {"garrison", Json::array()},
                         {"rowversion", 1}});
    // The reference points into the page's array and holds only until that array changes again.
    return buildings.back();
}

void createGuildBuild(Call& call, Json& alliance) {
    const long long page = call.number("type");
    const Place place{static_cast<int>(call.number("x")), static_cast<int>(call.number("y"))};
    // The range must be checked before the page is used as an index into kinds.
    if (page < fortress || page > warehouse) throw Refused{badRequest};
    const Kind& kind = kinds[page - 1];
    // For a mine, resource 2 leads to element 401. The next check compares the row's page with the
    // requested one, so a resource number that leads to another kind of building is refused.
    const auto* row = g_data->map_element.find(page == mine ? 201 + 100 * call.number("resource") : kind.element);
    if (!row || row->alliance_type != page) throw Refused{badRequest};
    if (isSettled(call, row->id, place)) throw Refused{wrongPlace};
    // Unfinished sites count towards the limit as well.
    if (std::ssize(alliance["territory"][std::to_string(page)]) >= mostOf(call, kind)) throw Refused{tooMany};
    tellMembers(alliance, News::siteChosen, deedAt(call, addSite(call, alliance, *row, place)));
}

void dismissSingleGuildBuild(Call& call, Json& alliance) {
    const Site site = askedSite(call, alliance);
    // Armies and message come first, since both need the building that the last line erases. The
    // difference of the two pointers is its index in the page.
    turnBackFrom(call, *site.building);
    tellMembers(alliance, News::siteGivenUp, deedAt(call, *site.building));
    site.page->erase(site.building - &(*site.page)[0]);
}

// ---- armies

void gotoGuildBuild(Call& call, Json& alliance) {
    const Site site = askedSite(call, alliance);
    const long long army = call.number("army_id");
    const Json* record = findBy(call.change("PlayerArmy"), "id", army);
    // Only an army with status 0 may leave; one already in use is refused.
    if (!record || numberIn(*record, "status") != 0) throw Refused{generalMarches};
    // An unfinished site takes armies of every kind to build it. Once it stands, only the fortress
    // and the mine still accept them.
    if ((*site.building)["status"] != 0 && !site.kind->stays) throw Refused{nothingRuns};
    Json& march = sendOut(call.player, army, site.kind->goes, static_cast<int>(call.number("x")),
                          static_cast<int>(call.number("y")), numberIn(*site.building, "id"), call.now);
    payForMarch(call, march, Consts::FightCostPowerType::CostFree);
}

// Makes one entry of the list of armies at a building. The `ppq_id` given here is what
// kickDefendArmyFromGuildBase expects back.
Json listed(const Json& member, long long march, Json units) {
    Json army = muster(std::move(units));
    army.update({{"player_id", member["player_id"]},
                 {"player_nick", member["Player"]["nick"]},
                 {"avatar_id", member["Player"]["avatar_id"]},
                 {"rank", member["rank"]},
                 {"ppq_id", march}});
    return army;
}

// An army counts as present when its march both starts and ends at the building. guardsOnMap
// describes the standing guards in the same way.
bool worksAt(const Json& march, const Json& building) {
    return march["to_map_id"] == building["id"] && march["from_map_id"] == building["id"];
}

void viewGuildBuildDetail(Call& call) {
    Json alliance = ownAlliance(call);
    const Json& building = *askedSite(call, alliance).building;
    call.data = Json::array();
    for (auto& [uuid, player] : call.world.players)
        for (const Json& march : marchesOf(player)) {
            // The rank is tested before the member is looked up, so armies of players outside the
            // alliance are left out.
            if (!worksAt(march, building) || rankOf(alliance, player.id) == 0) continue;
            call.data.push_back(listed(alliance["members"][std::to_string(player.id)], march["id"],
                                       unitsOf(player, numberIn(march, "army_id"))));
        }
    // Guards are stored only as ids and have no march or army record, so each is listed with the
    // same fixed troops.
    for (const Json& guard : building.value("garrison", Json::array()))
        if (rankOf(alliance, guard) > 0)
            call.data.push_back(
                listed(alliance["members"][guard.dump()], guard,
                       {{{"soldier_id", 10005}, {"soldier_num", 900}}, {{"soldier_id", 20004}, {"soldier_num", 640}}}));
}

// A made-up member's army has the id of its lord.
void kickDefendArmyFromGuildBase(Call& call, Json& alliance) {
    const long long id = call.number("ppq_id");
    for (auto& [uuid, player] : call.world.players)
        if (Json* march = findBy(marchesOf(player), "id", id)) {
            const int rank = rankOf(alliance, player.id);
            // An officer can send back only armies of members ranked below them. A march of
            // someone outside the alliance has rank 0 and is refused too.
            if (rank == 0 || rank >= rankOf(alliance, call.player.id)) throw Refused{noRight};
            turnBack(player, *march, call.now);
            return;
        }
    // Only reached if no player's march has this id. There is no comparison of ranks here; finish
    // picks guards from below the rank of officer.
    for (Json& fort : alliance["territory"]["1"])
        if (const auto guard = std::ranges::find(fort["garrison"], Json(id)); guard != fort["garrison"].end()) {
            fort["garrison"].erase(guard);
            // Leaving at once matters, as erasing invalidates the iterators of the garrison.
            return;
        }
    throw Refused{nothingRuns};
}

// ---- the warehouse. Resources are booked at once; the carts on the map only show it

void carry(Call& call, bool stores) {
    // The position plus one is both the key in the request and the currency for pay, so the order
    // must not change.
    constexpr const char* names[] = {"gold", "food", "wood", "stone", "iron"};
    constexpr int weights[] = {1, 1, 4, 12, 32}, brings = 706, fetches = 729;
    Json alliance = ownAlliance(call);
    const Json* house = findBy(alliance["territory"][std::to_string(warehouse)], "status", 1);
    if (!house) throw Refused{targetGone};
    Json &own = call.change("PlayerGuild"), &lord = call.change("Player");
    const Json amounts = call.fields.value("resourceArr", Json::object());
    long long units = 0;
    for (int i = 0; i < std::ssize(names); ++i) {
        const long long amount = numberIn(amounts, std::to_string(i + 1).c_str());
        const std::string stored = std::string("store_") + names[i];
        // A negative amount would reverse the direction of the transfer. A withdrawal is also
        // limited to what the player has stored.
        if (amount < 0 || (!stores && amount > numberIn(own, stored.c_str()))) throw Refused{badRequest};
        if (stores)
            pay(call, i + 1, amount);
        else
            lord[names[i]] = numberIn(lord, names[i]) + amount;
        own[stored] = numberIn(own, stored.c_str()) + (stores ? amount : -amount);
        // Amounts are weighted by resource: 100 wood and 10 iron make 100 * 4 + 10 * 32 = 720
        // units.
        units += amount * weights[i];
    }
    if (stores) {
        // The day's total continues only if the last deposit was today, otherwise it starts with
        // this one. The old time must be read before it is overwritten below. Withdrawals do not
        // reduce the total.
        const bool today = dateText(numberIn(own, "last_store_time")) == dateText(call.now);
        own["last_day_store"] = units + (today ? numberIn(own, "last_day_store") : 0);
        own["last_store_time"] = call.now;
    }
    // Army 0 means that the cart carries no troops.
    sendOut(call.player, 0, stores ? brings : fetches, (*house)["x"], (*house)["y"], (*house)["id"], call.now);
}

// ---- time

// Lets an army that has just arrived begin its work there. Returns whether the work on the building begins with it.
bool takeUpWork(Call& call, Json& march, const Site& site) {
    Json& building = *site.building;
    const bool stands = building["status"] != 0;
    // Undamaged and finished, so there is nothing to build or repair. A mine puts the army to
    // work, a fortress lets it stand unchanged, and the other kinds send it home. All return
    // false, as the building itself stays the same.
    if (stands && numberIn(building, "durability") >= numberIn(building, "max_durability")) {
        if (site.kind == &kinds[mine - 1]) {
            // May be long ago, if the server was off meanwhile.
            const std::int64_t arrival = numberIn(march, "create_time");
            // Work in the mine is counted from the arrival and not from now, so time during which
            // the server was off is included.
            const std::int64_t lasts = unpack(call.player, march, arrival);
            change(
                march,
                {{"type", site.kind->stays}, {"end_time", arrival + lasts}, {"accelerate_info", {{"second", lasts}}}});
        }
        if (!site.kind->stays) turnBack(call.player, march, call.now);
        return false;
    }
    // A `finish_time` of 0 means that nobody works here yet. The first army sets the clock; later
    // ones get the same end and do not shorten it. One that joins 40 seconds into a work of 90 is
    // done 50 seconds later.
    const bool first = numberIn(building, "finish_time") == 0;
    const auto seconds = static_cast<int>(buff(call.player, "guild_build_speed").shortened(raising));
    if (first) change(building, {{"build_time", call.now}, {"finish_time", call.now + seconds}});
    change(march, {{"type", stands ? repairs : site.kind->raises},
                   {"end_time", building["finish_time"]},
                   {"accelerate_info", {{"second", seconds}}}});
    return first;
}

// Ends the work on a building. Two made-up members guard a new fortress.
void finish(Call& call, Json& building) {
    // Must be read before the change, which sets status 1 in both cases. A repaired fortress gets
    // no new guards, even if some were sent away.
    const bool repaired = building["status"] != 0;
    change(building, {{"status", 1}, {"durability", sound}, {"finish_time", 0}});
    if (repaired || building["map_element_id"] != kinds[0].element) return;
    for (const Json& ally : madeUpAllies(call.world, call.player))
        if (building["garrison"].size() < 2 && ally["rank"] < officer)
            building["garrison"].push_back(ally["player_id"]);
}

}  // namespace

// Counts the player's finished buildings of one origin whose range covers a tile. The range is a
// square, since the larger of the two distances decides: with range 3, a tile 3 across and 3 up is
// covered, one 4 across is not.
int buildingsNear(const Player& player, int kind, long long x, long long y) {
    const auto territory = player.hidden.find("territory");
    if (territory == player.hidden.end()) return 0;
    int count = 0;
    for (const Json& page : *territory)
        for (const Json& building : page) {
            const auto* row = g_data->map_element.find(numberIn(building, "map_element_id"));
            const long long away =
                std::max(std::abs(numberIn(building, "x") - x), std::abs(numberIn(building, "y") - y));
            count += row && row->origin_id == kind && numberIn(building, "status") != 0 && away <= row->range;
        }
    return count;
}

bool isTerritory(const Player& player, long long x, long long y) {
    return buildingsNear(player, data::m_MapOriginType::guild_fort, x, y) > 0;
}

// Call this while the player's hidden record still holds the territory, for that is how the
// marches are recognised. Only the target counts, so armies still on their way turn back too.
void leaveTerritory(Call& call) {
    Json territory = call.player.hidden.value("territory", Json::object());
    bool leaves = false;
    for (Json& march : marchesOf(call.player))
        if (findSite(territory, numberIn(march, "to_x"), numberIn(march, "to_y")).building &&
            turnBack(call.player, march, call.now))
            leaves = true;
    if (leaves) proclaim(call, "已离开联盟，驻扎在联盟领地的军队正在返回。");
}

// Presents the garrisons as marches that start and end at their fortress. Each has the id of its
// lord, which kickDefendArmyFromGuildBase accepts.
Json guardsOnMap(const Player& player) {
    Json armies = Json::array();
    const Json territory = player.hidden.value("territory", Json::object());
    for (const Json& fort : territory.value(std::to_string(fortress), Json::array()))
        for (const Json& guard : fort.value("garrison", Json::array()))
            armies.push_back({{"id", guard},
                              {"type", kinds[0].stays},
                              {"player_id", guard},
                              {"guild_id", fort["guild_id"]},
                              {"from_x", fort["x"]},
                              {"from_y", fort["y"]},
                              {"from_map_id", fort["id"]},
                              {"to_x", fort["x"]},
                              {"to_y", fort["y"]},
                              {"to_map_id", fort["id"]},
                              {"end_time", 0},
                              {"rowversion", 1}});
    return armies;
}

// Gives an alliance without a playing leader its first fortress, complete and guarded at once, as
// nobody there could order one. It does nothing if a fortress or even a site for one exists.
void raiseFortress(Call& call) {
    constexpr int besideCastle = 6;  // tiles
    Json alliance = ownAlliance(call);
    if (hasPlayingLeader(call) || !alliance["territory"][std::to_string(fortress)].empty()) return;
    const data::Map_Element& row = *g_data->map_element.find(kinds[0].element);
    const auto isFree = [&](Place place) {
        // A place is dry if dryPlace leaves it where it is. A shifted result means that this tile
        // itself will not do.
        const Place dry = dryPlace(row.id, place.x, place.y);
        return dry.x == place.x && dry.y == place.y && !isSettled(call, row.id, place);
    };
    const Json& lord = call.player["Player"];
    const Place place = nearestPlace({lord["x"], lord["y"].get<int>() + besideCastle}, isFree);
    // The search result is tested again, so without a free place nothing is built or published.
    if (!isFree(place)) return;
    Json& building = addSite(call, alliance, row, place);
    finish(call, building);
    tellMembers(alliance, News::siteFinished, factsOf(building));
    publish(call, std::move(alliance));
}

// Takes a tenth of the durability from whichever finished building of the alliance stands at the
// place: 10000 becomes 9000, then 8100. The status stays 1, so takeUpWork sees a standing building
// below its maximum and starts repairs.
void damageFortress(Call& call, long long x, long long y) {
    Json alliance = ownAlliance(call);
    Json* building = findSite(alliance["territory"], x, y).building;
    if (!building || (*building)["status"] == 0) return;
    change(*building, {{"durability", numberIn(*building, "durability") * 9 / 10}});
    publish(call, std::move(alliance));
}

// Finishes work that is due and then lets arrived armies begin theirs. The order lets an army that
// arrives after the end of the work find the finished building and not join work already over.
void settleTerritory(Call& call) {
    const auto territory = call.player.hidden.find("territory");
    if (territory == call.player.hidden.end() || territory->empty()) return;
    bool changed = false;
    std::vector<Json> raised;
    for (Json& page : *territory)
        for (Json& building : page)
            if (const long long end = numberIn(building, "finish_time"); end > 0 && end <= call.now) {
                // The facts are copied before finish changes the status, which is what tells a new
                // building from a repaired one. Repairs are not announced.
                if (building["status"] == 0) raised.push_back(factsOf(building));
                finish(call, building);
                changed = true;
            }
    for (Json& march : marchesOf(call.player)) {
        // Armies at work have an end time and are passed over. One standing at an undamaged
        // fortress keeps 0, so it is looked at each time and begins repairs once there is damage.
        if (numberIn(march, "end_time") != 0) continue;
        const Site site = findSite(*territory, numberIn(march, "to_x"), numberIn(march, "to_y"));
        // `|=` calls takeUpWork for each army, even after a change was found; `||` would skip the
        // rest.
        if (site.building) changed |= takeUpWork(call, march, site);
    }
    if (!changed) return;
    // Fetched only after both loops, which change the territory in the player's own record.
    Json alliance = ownAlliance(call);
    for (Json& building : raised) tellMembers(alliance, News::siteFinished, std::move(building));
    publish(call, std::move(alliance));
}

void addGuildTerritory(Methods& methods) {
    methods["Guild/comboGuildBuild"] = comboGuildBuild;
    methods["guild/viewGuildBuild"] = viewGuildBuild;
    methods["guild/createGuildBuild"] = inAlliance<createGuildBuild, officer>;
    methods["guild/dismissSingleGuildBuild"] = inAlliance<dismissSingleGuildBuild, officer>;
    methods["Guild/gotoGuildBuild"] = inAlliance<gotoGuildBuild>;
    methods["guild/viewGuildBuildDetail"] = viewGuildBuildDetail;
    methods["guild/kickDefendArmyFromGuildBase"] = inAlliance<kickDefendArmyFromGuildBase, officer>;
    // Both directions share carry, and the flag tells them apart.
    methods["guild/storeResource"] = [](Call& call) { carry(call, true); };
    methods["guild/takeOutResource"] = [](Call& call) { carry(call, false); };
}

}  // namespace standin
