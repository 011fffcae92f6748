/*
 * Finds room for new quads. batchFor() turns their bounds into grid cells with area(), walks back
 * from the newest batch to find one with the same look, and marks the cells there as covered;
 * grow() then hands out the corners. Drawing order holds because the walk stops at the first batch
 * whose cells they touch.
 */
#include "stage/batch.h"

namespace stage {

Batcher::Area Batcher::area(const Bounds& bounds) const {
    const auto cell = [](double at, double whole, double cells) {
        return static_cast<std::size_t>(std::clamp(at / whole * cells, 0.0, cells - 1));
    };
    constexpr double rows = std::tuple_size_v<decltype(Batch::cover)>;
    constexpr std::size_t columns = sizeof(Columns) * 8;
    const std::size_t left = cell(bounds.left, target_.size.width, columns),
                      right = cell(bounds.right, target_.size.width, columns);
    // Both ends count: for columns 3 to 5 the full mask moves right by 127 - 2 = 125, which leaves
    // three bits, then left by 3.
    return {cell(bounds.bottom, target_.size.height, rows), cell(bounds.top, target_.size.height, rows),
            ~Columns{0} >> (columns - 1 - (right - left)) << left};
}

Batcher::Batch& Batcher::batchFor(const Look& look, const Bounds& bounds, std::size_t quads, std::size_t boxes) {
    const Area area = this->area(bounds);
    // Takes the earliest suitable batch, so that quads drawn over this one can join early batches as well.
    Batch* into = nullptr;
    for (std::size_t i = count_, seen = 0; i-- > 0 && seen < lookBack; ++seen) {
        Batch& batch = batches_[i];
        // Comes before the overlap test: a quad may join a batch it overlaps, where it is drawn
        // last, but may not pass it.
        if (batch.look == look && batch.quads + quads <= mostQuads && batch.boxes.size() + boxes <= mostBoxes)
            into = &batch;
        bool free = true;
        for (std::size_t row = area.low; free && row <= area.high; ++row) free = !(batch.cover[row] & area.columns);
        if (!free) break;
    }
    if (!into) {
        if (count_ == batches_.size()) batches_.emplace_back();
        into = &batches_[count_++];
        into->look = look;
        // The old corners stay, since quads tells how many of them count.
        into->quads = 0;
        into->boxes.clear();
        into->cover.fill(0);
    }
    for (std::size_t row = area.low; row <= area.high; ++row) into->cover[row] |= area.columns;
    return *into;
}

Corner* Batcher::grow(Batch& batch, std::size_t quads) {
    const std::size_t used = batch.quads * 4, needed = used + quads * 4;
    if (needed > batch.corners.size()) batch.corners.resize(std::max(batch.corners.size() * 2, needed));
    batch.quads += quads;
    // Valid until corners grows again, so callers fill it before asking for more.
    return batch.corners.data() + used;
}

}  // namespace stage
