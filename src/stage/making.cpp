/*
 * Keeps loading within a frame's time. Small files load on the calling thread, large ones in
 * another whose result waits in coming_ until a frame has time to take it.
 */
#include "stage/making.h"

#include "host/clock.h"

namespace stage {
namespace {

Bitmap load(const std::string& path, int width, int height, bool withLevels) {
    Bitmap image = loadImage(path, width, height);
    if (withLevels) addLevels(image);
    return image;
}

}  // namespace

void Making::limit(double seconds, Words words) {
    limited_ = true;
    words_ = words;
    begun_ = lacks_ = false;
    end_ = host::clock::steady() + seconds;
}

bool Making::allows() {
    // The first call of a frame passes even with no time left, so each frame can make progress.
    const bool late = limited_ && std::exchange(begun_, true) && host::clock::steady() >= end_;
    lacks_ |= late;
    return !late;
}

std::optional<Bitmap> Making::read(const Pixels& file, bool withLevels) {
    constexpr int large = 300'000;
    auto coming = coming_.find(file.path);
    if (coming == coming_.end()) {
        if (!limited_ || file.width * file.height < large)
            return allows() ? std::optional(load(file.path, file.width, file.height, withLevels)) : std::nullopt;
        auto reading = std::async(std::launch::async, load, file.path, file.width, file.height, withLevels);
        coming = coming_.emplace(file.path, std::move(reading)).first;
    }
    if (limited_ && coming->second.wait_for(std::chrono::seconds(0)) != std::future_status::ready) {
        lacks_ = true;
        return std::nullopt;
    }
    if (!allows()) return std::nullopt;
    // Taken out before get, so that after a failed load the next read starts afresh. Without a
    // limit get waits for the thread.
    return coming_.extract(coming).mapped().get();
}

}  // namespace stage
