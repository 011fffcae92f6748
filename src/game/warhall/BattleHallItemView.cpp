/*
 * Shows up to two rallies side by side in one row of a list and keeps their countdowns running.
 * show stores a copy of each rally in its side and fills the panel from it; the buttons, wired
 * once, read that copy at the moment of the tap. A timer redraws the remaining time each second
 * and turns a rally whose time has run out into one that has left. Taps end in the RallyActions
 * given at construction, except that the panel of a rally that has left opens fightingInfoLayer.
 */
#include "game/warhall/BattleHallItemView.h"

#include <algorithm>

#include "core/clock.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/mapwindows.h"
#include "kit/elementLook.h"
#include "kit/playerIcon.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {

using namespace Arrived;

std::string withGuild(const std::string& guild, const std::string& nick) { return "(" + guild + ")" + nick; }

}  // namespace

BattleHallItemView::BattleHallItemView(RallyActions actions) : actions_(std::move(actions)) {
    LoadUI("alliance_WarRecord01");
    left_.panel = &ui("left");
    right_.panel = &ui("right");
    wire(left_);
    wire(right_);
    every(1, [this] { countDown(); });
}

void BattleHallItemView::wire(Side& side) {
    const auto tap = [&side](Node& control, std::function<void(const Rally&)> act) {
        // The action gets a copy, so side.rally can be refilled while it runs, by an update of the
        // list for instance, without changing what it reads.
        actOn(control, [&side, act = std::move(act)] { act(Rally(side.rally)); });
    };
    tap(*side.panel, [this](const Rally& rally) {
        if (rally.front().arrived == hasLeft)
            fightingInfoLayer::createLayer(rally.front().id);
        else
            actions_.showInfo(rally);
    });
    tap(side.panel->get("target"), [this](const Rally& rally) {
        actions_.gotoPos(rally.front().target_info.to_x, rally.front().target_info.to_y);
    });
    tap(side.panel->get("btn_join"), [this](const Rally& rally) { chooseArmyForRally(rally, actions_); });
    tap(side.panel->get("btn_invite"), [this](const Rally& rally) { actions_.inviteInfo(rally); });
}

void BattleHallItemView::show(const Rally* left, const Rally* right) {
    fill(left_, left);
    fill(right_, right);
    // Sets the time at once instead of a second later, and marks a rally that is already over as
    // gone.
    countDown();
}

void BattleHallItemView::fill(Side& side, const Rally* rally) {
    const bool there = rally && !rally->empty();
    side.panel->setVisible(there);
    // An empty rally makes countDown pass over this side.
    side.rally = there ? *rally : Rally{};
    if (!there) return;
    showTarget(side);
    showArmies(side);

    const RallyEntry& leader = side.rally.front();
    const auto player = g_PlayerMode->GetData();
    const long long me = player ? player->id : 0;
    const bool takesPart = std::ranges::find(side.rally, me, &RallyEntry::player_id) != side.rally.end();
    const bool full = static_cast<int>(side.rally.size()) == leader.maxGatherNum;
    // Joining is for outsiders until the rally leaves; inviting is for its leader while it gathers
    // and has a place free. With maxGatherNum 5, a fifth army hides the invite button.
    side.panel->get("btn_join").setVisible(!takesPart && leader.arrived != hasLeft);
    side.panel->get("btn_invite").setVisible(leader.player_id == me && leader.arrived == waits && !full);
}

void BattleHallItemView::showTarget(const Side& side) {
    const RallyTarget& target = side.rally.front().target_info;
    showElementLook(side.panel->get("look"), target.element_id);
    const auto text = [&side](const char* name, const std::string& text) {
        side.panel->get<Label>(name).setText(text);
    };
    text("place", tileText(target.to_x, target.to_y));

    // Null for a target that is no element or is missing from the table. The texts and the icon
    // then come from the target player.
    const data::Map_Element* element = isElement(target) ? g_data->map_element.find(target.element_id) : nullptr;
    const std::string name = element ? g_tr(element->name) : target.to_player_nick;
    text("title", name);
    text("whose", element || target.guild_name.empty() ? "" : "(" + target.guild_name + ")");
    text("who", element ? "Lv." + std::to_string(element->level) + name : name);
    loadPlayerIcon(side.panel->get("who_icon"), element ? element->img_mail : target.to_player_avatar);
}

void BattleHallItemView::showArmies(const Side& side) {
    const RallyEntry& leader = side.rally.front();
    const int count = static_cast<int>(side.rally.size());
    side.panel->get<Label>("leader").setText(withGuild(leader.guild_name, leader.player_nick));
    side.panel->get<Label>("count").setText(gameTools::groupedCount(count) + "/" +
                                            gameTools::groupedCount(leader.maxGatherNum));
    for (int i = 0; i < 3; ++i) {
        Node& army = side.panel->get("army_" + std::to_string(i + 1));
        army.setVisible(i < count);
        if (i >= count) continue;
        loadPlayerIcon(army.get("head"), side.rally[i].player_avatar);
        // The first entry is the leader's and counts as present whatever its state says.
        const bool here = i == 0 || side.rally[i].arrived == waits;
        army.get<Label>("state").setText(g_tr(here ? "collectHasCollect" : "collectArmyMove"));
    }
    // Reads the last army shown: index 1 of 2 armies, index 2 of 5. fill lets no empty rally get
    // here, so the index can't fall below 0.
    const bool gone = side.rally[std::min(count, 3) - 1].arrived == hasLeft;
    side.panel->get<Label>("status").setText(g_tr(gone ? "battleArmyGo" : "battleCollection"));
}

void BattleHallItemView::countDown() {
    for (Side* side : {&left_, &right_}) {
        if (side->rally.empty()) continue;
        const long long left = std::max(0LL, side->rally.front().end_time - g_clock->getCurServerTime());
        side->panel->get<Label>("time").setText(gameTools::convertSecondToString(left, gameTools::ClockType::NODAY));
        // setOff changes arrived, so this happens once per stored rally.
        if (left == 0 && side->rally.front().arrived == waits) setOff(*side);
    }
}

// No new list comes when a rally sets off, so the row itself marks the rally as gone.
void BattleHallItemView::setOff(Side& side) {
    Rally rally = side.rally;
    for (RallyEntry& army : rally) army.arrived = hasLeft;
    fill(side, &rally);
}
