#include "stage/batch.h"

namespace stage {

Batcher::Area Batcher::area(const Bounds& bounds) const {
    const auto cell = [](double at, double whole, double cells) {
        return static_cast<std::size_t>(std::clamp(at / whole * cells, 0.0, cells - 1));
    };
    constexpr double rows = std::tuple_size_v<decltype(Batch::cover)>;
    const std::size_t left = cell(bounds.left, target_.size.width, 64),
                      right = cell(bounds.right, target_.size.width, 64);
    return {cell(bounds.bottom, target_.size.height, rows), cell(bounds.top, target_.size.height, rows),
            ~std::uint64_t{0} >> (63 - (right - left)) << left};
}

std::byte* Batcher::take(const Look& look, const Bounds& bounds, std::size_t quads, std::size_t bytes) {
    const Area area = this->area(bounds);
    Batch* into = nullptr;
    for (std::size_t i = count_, seen = 0; i-- > 0 && seen < lookBack; ++seen) {
        Batch& batch = batches_[i];
        if (batch.look == look && batch.quads + quads <= mostQuads) {
            into = &batch;
            break;
        }
        bool free = true;
        for (std::size_t row = area.low; free && row <= area.high; ++row) free = !(batch.cover[row] & area.columns);
        if (!free) break;
    }
    if (!into) {
        if (count_ == batches_.size()) batches_.emplace_back();
        into = &batches_[count_++];
        into->look = look;
        into->quads = into->used = 0;
        into->cover.fill(0);
    }
    for (std::size_t row = area.low; row <= area.high; ++row) into->cover[row] |= area.columns;
    if (into->used + bytes > into->corners.size())
        into->corners.resize(std::max(into->corners.size() * 2, into->used + bytes));
    std::byte* place = into->corners.data() + into->used;
    into->used += bytes;
    into->quads += quads;
    return place;
}

}  // namespace stage
