#include "stage/making.h"

#include "host/clock.h"

namespace stage {

void Making::limit(double seconds) {
    limited_ = true;
    begun_ = lacks_ = false;
    end_ = host::clock::steady() + seconds;
}

bool Making::allows() {
    const bool late = limited_ && std::exchange(begun_, true) && host::clock::steady() >= end_;
    lacks_ |= late;
    return !late;
}

std::optional<Bitmap> Making::read(const Pixels& file) {
    constexpr int huge = 1'500'000;
    auto coming = coming_.find(file.path);
    if (coming == coming_.end()) {
        if (!limited_ || file.width * file.height < huge)
            return allows() ? std::optional(loadImage(file.path, file.width, file.height)) : std::nullopt;
        coming =
            coming_.emplace(file.path, std::async(std::launch::async, loadImage, file.path, file.width, file.height))
                .first;
    }
    if (limited_ && coming->second.wait_for(std::chrono::seconds(0)) != std::future_status::ready) {
        lacks_ = true;
        return std::nullopt;
    }
    Bitmap image = coming->second.get();
    coming_.erase(coming);
    return image;
}

}  // namespace stage
