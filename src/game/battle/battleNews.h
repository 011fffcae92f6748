#pragma once
#include <string>

#include "core/json.h"
#include "core/localization.h"
#include "data/wars.h"
#include "kit/ui.h"
#include "state/map/mapGrid.h"

// How the events of a battle are told: lines in the feed, notices above the middle of the screen, and kills.
namespace battleNews {

enum Skill { fireAttack = 10098, zoneAttack = 10105, blockade = 10110, raid = 10111 };  // those whose use has a story
enum Told { inFeed, toEverybody, toThoseConcerned };                                    // War_info::info_type

// In markup: friends and foes have the colours of their marks on the strategic map.
constexpr const char *friends = "130,190,250", *foes = "255,140,120";

// Tells of that war's events for as long as the node that it gives lives.
NodePtr follow(data::War war, ListView& feed);

void tipMsg(const std::string& text);  // with markup; it pushes the earlier ones up
stage::Rect noticesPlace();            // of the latest, on the screen

// The tile in the fields {prefix}x and {prefix}y of an event.
Tile tileOf(const Value& event, const std::string& prefix);

// What the texts of an event may name. Players' names take no part in the markup.
localization::Params paramsOf(data::War war, const Value& event);

}  // namespace battleNews
