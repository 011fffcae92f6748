#pragma once
#include <string>

#include "core/json.h"
#include "core/localization.h"
#include "data/wars.h"
#include "kit/ui.h"
#include "state/map/mapGrid.h"

// Shows the events of a battle as lines in the feed, as notices above the middle of the screen, and as kill streaks.
namespace battleNews {

enum Skill { fireAttack = 10098, zoneAttack = 10105, blockade = 10110, raid = 10111 };  // rows of battle_skill
enum Told { inFeed, toEverybody, toThoseConcerned };                                    // War_info::info_type

// Colours for markup. They are close to the colours of friends and foes on the strategic map.
constexpr const char *friends = "130,190,250", *foes = "255,140,120";

// Shows that war's events for as long as the returned node lives.
NodePtr follow(data::War war, ListView& feed);

void tipMsg(const std::string& text);  // shows a notice with markup, and moves earlier notices up
stage::Rect noticesPlace();            // place of the newest notice on the screen

// The tile that an event names in its fields {prefix}x and {prefix}y.
Tile tileOf(const Value& event, const std::string& prefix);

// The values for the placeholders in an event's texts. Players' names are escaped, so they can't contain markup.
localization::Params paramsOf(data::War war, const Value& event);

}  // namespace battleNews
