#pragma once
#include <string>

// The rules of the forge.
namespace SmithyData {

// What red equipment adds to a skill of its wearer; "" for anything else.
std::string getRedEquipNewSkillDesc(int equipId);
// Whether the next step of this piece is one of quality, not of stars.
bool isEquipCanTupo(int equipId);
// Asks anew what a general adds to the building he is stationed in, after his equipment has changed.
void updateGenBuff(int generalId);

enum viewType { Recast = 2, Decompose, Compose };  // pages of its window
// Turns the open window to that page, with this item chosen. False when it isn't open.
bool showView(int page, int configId);

}  // namespace SmithyData
