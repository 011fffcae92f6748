#pragma once
#include "data/values.h"
#include "doors/smithy.h"
#include "kit/BaseLayer.h"

class EquipmentIcon;

// The four pages of the forge, and the functions that they share.
namespace forge {

using SmithyBaseLayer::Para;

NodePtr advancePage(const Para& para);
NodePtr recastPage(const Para&);
NodePtr decomposePage(const Para&);
NodePtr composePage(const Para& para);

// After the player has gone to another page for a material, the close button leads back to the advance page with this
// choice.
void setBackView(Para para);
void setDataIsDurty();  // call it after composing something

inline constexpr std::string_view clip = "Animation1";  // the only clip of the forge's effects

// Puts a piece into a place, as large as the place. It replaces the old one; 0 only empties the place.
EquipmentIcon* showPiece(Node& place, int equipId);
// Lists the materials that pieces would give back, three in a row.
void showYields(ListView& list, std::span<const data::DropTriple> yields);

}  // namespace forge
