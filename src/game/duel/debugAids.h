#pragma once
#include "game/duel/effects.h"

// What those who make floors, figures and effects need to see. None of it does anything without the setting `debug`.
namespace duel::debugAids {

void outlineFloor(Node& field, const data::Duel_map_para& floor);  // where a general may stand
void outlineBody(Node& figure);                                    // where he can be hit

// Toasts about content that the duel has to work around.
void checkReach(const Reach& reach);
void missingClip(std::string_view kind, std::string_view path, std::string_view clip);
void missingAttackFrame(std::string_view path);

}  // namespace duel::debugAids
