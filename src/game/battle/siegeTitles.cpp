/*
 * Makes the plates below the elements of a battle map and works out what they say. Elements
 * without a siege role get the plate of the world map, the others a Title, which fills itself from
 * statusOf and nameOf. The plate of an engine asks again each second, because reloads, repairs and
 * the climb are computed from the server's clock. Much depends on the viewer's side: garrisons and
 * the progress of the climb are for attackers, the reload of a crossbow is for defenders.
 */
#include "game/battle/siegeTitles.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "core/clock.h"
#include "core/localization.h"
#include "data/tables.h"
#include "game/battle/BattleMap.h"
#include "game/world/mapElementDisplay.h"
#include "kit/ui.h"
#include "stage/widgets/round.h"
#include "state/format.h"
#include "state/war/WarState.h"
#include "state/war/siegeRoles.h"

using siegeTitles::Status;
using Ring = Status::Ring;

namespace {

constexpr int mostInEngine = 10;

long long now() { return static_cast<long long>(g_clock->getCurServerTime()); }

// A whole of zero or less gives 0 instead of a division by zero, and the result stays within 0 and
// 100: 30 of 120 is 25, 150 of 120 is 100.
double percentOf(auto part, auto whole) {
    return whole > 0 ? std::clamp(100.0 * static_cast<double>(part) / static_cast<double>(whole), 0.0, 100.0) : 0;
}

// Null if the area's data have no record of the holder, so callers must check. The pointer leads
// into the map's data and is meant for use at once.
const MapPlayer* holderOf(const BattleMap& map, const BuildServerData& build) {
    const auto& players = map.getCurrentAreaDatas().Player;
    const auto found = players.find(build.player_id);
    return found == players.end() ? nullptr : &found->second;
}

// The ring fills while the time runs out. With a length of 60 and 20 seconds left it stands at
// 66.7 percent with the text for 20 seconds. Once the end is reached, it is full, ready and
// without text.
Ring waiting(const char* look, long long end, long long length) {
    const long long left = end - now();
    if (left <= 0) return {look, 100, "", true};
    return {look, percentOf(length - left, length), std::to_string(left) + g_tr("second")};
}

// The time counts from the last attack: with an attack at 1000 and a length of 30, the engine is
// ready from 1030 on.
Ring reloading(const char* look, const BuildServerData& engine, long long length) {
    return waiting(look, engine.attack_time + length, length);
}

// Shows a repair, to both sides. Returns false if there is none.
bool showRepair(Status& status, const BuildServerData& engine, int length) {
    if (engine.recover_time <= now()) return false;
    // The durability bar takes the same percentage as the ring and so replaces what the caller has
    // set before. Callers must therefore set their own value first.
    status.ring = waiting("xiufu", engine.recover_time, length);
    status.durability = status.ring->percent;
    return true;
}

// In the guild war a ram keeps standing after its gate has been broken.
bool hasBrokenItsGate(const BattleMap& map, const BuildServerData& ram) {
    // A ram and its gate share the same `build_num`. In the city battle there is no place to look
    // up, so the answer is false.
    const SiegePlace* place = map.mode.isCity() ? nullptr : map.war().getLocalSpBuildDataBy_xy(ram.x, ram.y);
    return place && std::ranges::any_of(siegePlaces(War::guild), [&](const SiegePlace& gate) {
               return gate.role == SiegeRole::gate && gate.build_num == place->build_num && map.isBroken(&gate);
           });
}

Status ofRam(const BattleMap& map, const BuildServerData& ram, bool attacks) {
    Status status;
    // After a repair the record can still hold a durability of 0 together with the past
    // `recover_time`. Such a ram counts as whole. While the repair is running, showRepair replaces
    // the 100 with its progress.
    const bool repaired = ram.durability <= 0 && ram.recover_time > 0;
    status.durability = repaired ? 100 : percentOf(ram.durability, ram.max_durability);
    if (attacks) status.garrison = ram.player_num;
    if (!showRepair(status, ram, map.mode.settings().ramRepair) && attacks && map.mode.sideOf(ram) != 0)
        status.ring = reloading("gcc", ram, ram.attack_cd);
    // This comes last because it overrides the bar set above, even that of a repair. Only
    // attackers see the sign that there is nothing left to do.
    if (hasBrokenItsGate(map, ram)) {
        status.durability.reset();
        status.noEntry = attacks;
    }
    return status;
}

// The progress of the climb, including the current second.
double climbed(const BattleMap& map, const BuildServerData& ladder, double full) {
    // The server's record holds the progress at `build_time`, and the rest is interpolated up to
    // the end. With 40 of 100 at second 1000 and the end at 1030, the rate is 2, so second 1010
    // gives 40 + 11 * 2 = 62. Without a known end the stored progress stands.
    const auto end = map.getYunTiProgressTime(ladder.x, ladder.y);
    if (!end) return ladder.resource;
    // This also keeps the divisor below positive.
    if (*end <= ladder.build_time) return full;
    const double rate = (full - ladder.resource) / static_cast<double>(*end - ladder.build_time);
    return std::floor(ladder.resource + static_cast<double>(now() - ladder.build_time + 1) * rate);
}

Status ofLadder(const BattleMap& map, const BuildServerData& ladder, bool attacks) {
    const double full = map.mode.settings().ladderFull;
    Status status;
    if (attacks) status.garrison = ladder.player_num;
    // A repair hides the climb, but the garrison set above stays visible to attackers. A ladder
    // that is already full shows no repair.
    if (ladder.resource < full && showRepair(status, ladder, map.mode.settings().ladderRepair)) return status;
    const double progress = ladder.resource < full ? climbed(map, ladder, full) : full;
    // The bar disappears when the climb is complete. A durability of 0 outside a repair is shown
    // as a full bar.
    if (progress < full)
        status.durability = ladder.durability <= 0 ? 100 : percentOf(ladder.durability, ladder.max_durability);
    if (!attacks) return status;
    char text[32];
    // This format drops needless zeros: 62.5 becomes "62.5%" and 40 becomes "40%".
    std::snprintf(text, sizeof text, "%.14g%%", percentOf(progress, full));
    status.ring = progress < full ? Ring{"yt", percentOf(progress, full), text}
                                  : Ring{"yt", 100, g_tr("guild_war_geted_yunti"), true};
    return status;
}

// In the guild war, crossbows 1 and 2 guard the outer gate, and the others the ladder.
bool hasNothingToGuard(const BattleMap& map, const BuildServerData& crossbow) {
    const SiegePlace* place = map.mode.isCity() ? nullptr : map.war().getLocalSpBuildDataBy_xy(crossbow.x, crossbow.y);
    if (!place) return false;
    return place->build_num <= 2 ? map.isBroken(siegePlace(War::guild, data::kGateA))
                                 : map.isHeld(siegePlace(War::guild, data::kLadder));
}

Status ofCrossbow(const BattleMap& map, const BuildServerData& crossbow, bool attacks) {
    Status status;
    if (attacks) return status;
    // The ring and the sign exclude each other: a manned crossbow shows its reload, and only an
    // empty one can be marked as useless.
    if (crossbow.player_id != 0) status.ring = reloading("cn", crossbow, crossbow.attack_cd);
    status.noEntry = crossbow.player_id == 0 && hasNothingToGuard(map, crossbow);
    return status;
}

// The side that may man a free catapult.
std::string groupOf(const BattleMap& map, const BuildServerData& catapult) {
    const WarState& war = map.war();
    if (!war.IsDoorMap()) return g_tr("guild_war_any_group");
    // The comparison covers both sides. An attacker in an area of his own side and a defender in a
    // foreign area both read "attack"; the two other cases read "defense".
    return g_tr(war.IsAttacker() == war.IsSelfOccupationArea(catapult.area) ? "guild_war_attack_group"
                                                                            : "guild_war_defense_group");
}

// The plate of one element. The plate of an engine is updated each second.
class Title : public Node {
public:
    Title(const BattleMap& map, const BuildServerData& build, const data::Map_Element& row)
        : map_(map), build_(build), row_(row) {
        constexpr double larger = 1.25;  // because battle maps are zoomed out further than the world map
        const double aside = row.origin_id == map.mode.kinds.crossbow ? 50 : 0;
        setPosition(map.grid.bigTileIndex_2_position({build.x, build.y}) +
                    Vec2{MapGrid::m_SingleSizeHalf.width + aside, 25});
        setScale(larger);
        add(stage::loadLayout("siege_title"));
        worldMapLayer_buildTitle::fillPlate(*this, map, build, "");
        // Only engines get the status panel and the timer. The other plates are filled once, by
        // the call below.
        if (isSiegeEngine(row.origin_id)) {
            panel_ = add(stage::loadLayout("siege_status"));
            every(1, [this] { update(); });
        }
        update();
    }

private:
    void update() {
        const Status status = siegeTitles::statusOf(map_, build_);
        get<Label>("name").setText(siegeTitles::nameOf(map_, build_, row_));
        auto& bar = get<LoadingBar>("LoadingBar_1");
        bar.setVisible(status.durability.has_value());
        bar.setPercent(status.durability.value_or(0));
        // Gates, walls, bases and homes end here, as they have no panel.
        if (!panel_) return;
        panel_->get("Panel_player_num").setVisible(status.garrison.has_value());
        if (status.garrison)
            panel_->get<Label>("count").setText(gameTools::groupedCount(*status.garrison) + "/" +
                                                gameTools::groupedCount(mostInEngine));
        panel_->get("no_entry").setVisible(status.noEntry);
        panel_->get("Panel_6").setVisible(status.ring.has_value());
        if (status.ring) show(*status.ring);
    }

    void show(const Ring& ring) {
        const std::string pictures = "worldmap_image_guildwar_" + ring.look;
        panel_->get<Image>("bottom").setPath(pictures + "_bottom.png");
        auto& filling = panel_->get<stage::RadialBar>("cd");
        filling.setPath(pictures + "_mid.png");
        // Rounds to the nearest whole percent, so 66.7 is drawn as 67.
        filling.setPercent(std::floor(ring.percent + 0.5));
        auto& light = panel_->get<Image>("top");
        light.setVisible(ring.ready);
        if (ring.ready) light.setPath(pictures + "_top.png");
        panel_->get<Label>("progress").setText(ring.text);
    }

    const BattleMap& map_;
    // This is a copy, so a plate goes on showing the record it was made with. The map and the row
    // are only referenced and must outlive the plate.
    const BuildServerData build_;
    const data::Map_Element& row_;
    Node* panel_ = nullptr;
};

}  // namespace

Status siegeTitles::statusOf(const BattleMap& map, const BuildServerData& build) {
    const bool attacks = map.war().IsAttacker();
    const MapPlayer* holder = holderOf(map, build);
    Status status;
    switch (map.mode.roleOf(build.map_element_origin_id)) {
        case SiegeRole::ram:
            return ofRam(map, build, attacks);
        case SiegeRole::ladder:
            return ofLadder(map, build, attacks);
        case SiegeRole::crossbow:
            return ofCrossbow(map, build, attacks);
        case SiegeRole::catapult:
            // The reload is shown to the holder's own side only. A catapult whose holder is
            // unknown has no ring.
            if (holder && map.side().shares(build))
                status.ring = reloading("tsc", build, map.mode.settings().catapultReload);
            break;
        case SiegeRole::home:
            // The durability of a home comes from the player's record, not from the element's.
            // Without that record the bar is shown empty.
            status.durability = holder ? percentOf(holder->wall_durability, holder->wall_durability_max) : 0;
            break;
        case SiegeRole::gate:
        case SiegeRole::base:
        case SiegeRole::wall:
            status.durability = percentOf(build.durability, build.max_durability);
            break;
        default:
            break;
    }
    return status;
}

std::string siegeTitles::nameOf(const BattleMap& map, const BuildServerData& build, const data::Map_Element& row) {
    const SiegeRole role = map.mode.roleOf(row.origin_id);
    // A free catapult has no owner to name, so the brackets hold the side that may man it.
    if (role == SiegeRole::catapult && build.player_id == 0) return "(" + groupOf(map, build) + ")" + g_tr(row.name);
    const auto& guilds = map.getCurrentAreaDatas().Guild;
    // The short name of the guild is used in the guild war only. An unknown guild or an empty
    // short name leaves the prefix out.
    const auto guild = map.mode.isCity() ? guilds.end() : guilds.find(build.guild_id);
    std::string name =
        guild == guilds.end() || guild->second.short_name.empty() ? "" : "(" + guild->second.short_name + ")";
    if (role != SiegeRole::home) return name + g_tr(row.name);
    const MapPlayer* owner = holderOf(map, build);
    if (!owner) return name;
    // In the city battle the server's prefix takes the place of the guild's. The player's own home
    // gets a fixed text instead of the nick.
    if (map.mode.isCity()) name = getServerPreName(build.player_id);
    return name + (map.side().owns(build) ? g_tr("worldmap_SelfHome") : owner->nick);
}

NodePtr siegeTitles::create(const BattleMap& map, const BuildServerData& build, const data::Map_Element& row) {
    if (map.mode.roleOf(row.origin_id) == SiegeRole::none) return worldMapLayer_buildTitle::create(map, build, row);
    return std::make_shared<Title>(map, build, row);
}
