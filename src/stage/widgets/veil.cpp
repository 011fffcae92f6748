/*
 * Veils enter a common list when made, also by copy, and leave it when destroyed; draw compares
 * heights in that list.
 */
#include "stage/widgets/veil.h"

#include "stage/director.h"

namespace stage {
namespace {

std::vector<const Veil*>& veils() {
    static auto& all = *new std::vector<const Veil*>;  // never destroyed, like the director
    return all;
}

}  // namespace

Veil::Veil() { veils().push_back(this); }
Veil::~Veil() { std::erase(veils(), this); }

void Veil::draw(Canvas& canvas) {
    const auto height = [](const Veil* veil) { return director().heightInPicture(*veil); };
    const auto own = height(this);
    // Only a greater height hides a veil, so its own entry doesn't count and equally high ones are
    // all drawn.
    if (std::ranges::none_of(veils(), [&](const Veil* other) { return height(other) > own; })) Panel::draw(canvas);
}

NodePtr Veil::copy() const {
    auto veil = std::make_shared<Veil>();
    copyLook(*veil);
    return veil;
}

}  // namespace stage
