#pragma once
#include "game/duel/effects.h"

// Aids for the makers of floors, figures and effects. They do nothing unless the setting `debug` is on.
namespace duel::debugAids {

void outlineFloor(Node& field, const data::Duel_map_para& floor);  // where a general may stand
void outlineBody(Node& figure);                                    // where the general can be hit

// Toasts about faults in the content, which the duel works around.
void checkReach(const Reach& reach);
void missingClip(std::string_view kind, std::string_view path, std::string_view clip);
void missingAttackFrame(std::string_view path);

}  // namespace duel::debugAids
