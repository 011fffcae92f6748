#pragma once
#include "data/values.h"
#include "doors/smithy.h"
#include "kit/BaseLayer.h"

class EquipmentIcon;

// The four pages of the forge, and what they share.
namespace forge {

using SmithyBaseLayer::Para;

NodePtr advancePage(const Para& para);
NodePtr recastPage(const Para&);
NodePtr decomposePage(const Para&);
NodePtr composePage(const Para& para);

// The close button leads back to the advance page with this choice, after a detour for a material.
void setBackView(Para para);
void setDataIsDurty();  // something was composed

inline constexpr std::string_view clip = "Animation1";  // the only one that its effects have

// A piece as large as its place, instead of the one that was there; 0 empties the place.
EquipmentIcon* showPiece(Node& place, int equipId);
// What a piece would give back, three in a row.
void showYields(ListView& list, std::span<const data::DropTriple> yields);

}  // namespace forge
