/*
 * Hands out shared pictures by path and finds their size, for most PNG files without decoding
 * them. picture() asks the sheet frames first, then the pictures already known, then the disk, and
 * falls back to a seal. A Picture leads through its PictureData to Pixels, and the frames of one
 * sheet share one Pixels. Decoding is a separate step: loadImage() is given the size found
 * earlier, and addLevels() appends the smaller copies to its result. The registry has no lock, so
 * calls from several threads must not overlap.
 */
#include "stage/picture.h"

#include <SDL2/SDL_image.h>

#include <cstring>
#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <utility>

#include "host/files.h"
#include "host/log.h"
#include "stage/pixels.h"
#include "stage/seal.h"
#include "stage/textures.h"

namespace stage {
namespace {

// The transparent comparison lets a string_view be looked up without building a string. Paths in
// `sealed` stay there even after forgetPictures(), so the report covers the whole run.
struct Registry {
    std::map<std::string, PicturePtr, std::less<>> pictures;
    std::map<std::string, PicturePtr, std::less<>> frames;                // frames of the loaded sheets
    std::map<std::string, std::vector<std::string>, std::less<>> sheets;  // names of the frames by sheet
    std::set<std::string> sealed;
};
Registry& registry() {
    static Registry all;
    return all;
}

using SurfacePtr = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

SurfacePtr readSurface(const std::string& path) {
    SurfacePtr raw(IMG_Load(path.c_str()), SDL_FreeSurface);
    if (!raw) host::error(path, ": ", IMG_GetError());
    // Most files come as plain colours and need no copy.
    const auto plain = [&](Uint32 format) { return raw->format->format == format && !SDL_HasColorKey(raw.get()); };
    // The null test must come first because plain() reads through raw. A colour key rules out the
    // shortcut: its transparency is not in the bytes, and only the conversion turns it into alpha.
    // A failed conversion also ends as a null pointer.
    if (!raw || plain(SDL_PIXELFORMAT_RGBA32) || plain(SDL_PIXELFORMAT_RGB24)) return raw;
    return {SDL_ConvertSurfaceFormat(raw.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface};
}

// Reads the size from the head of a PNG, otherwise from the whole file. Returns nothing when the file is broken.
std::optional<std::pair<int, int>> sizeOf(const std::string& path) {
    unsigned char head[24]{};
    if (std::unique_ptr<FILE, int (*)(FILE*)> file(std::fopen(path.c_str(), "rb"), std::fclose); file)
        if (std::fread(head, 1, sizeof head, file.get()) == sizeof head && !std::memcmp(head, "\x89PNG\r\n\x1a\n", 8)) {
            // PNG stores numbers with the highest byte first: the bytes 0, 0, 1, 44 give 1 << 8 |
            // 44 = 300.
            const auto number = [&](int at) {
                return head[at] << 24 | head[at + 1] << 16 | head[at + 2] << 8 | head[at + 3];
            };
            const int width = number(16), height = number(20);
            // A size outside 1 to 16384 is not believed, which includes numbers that turn negative
            // through their top bit. Such files, like other formats, are decoded below to learn
            // their size.
            if (width > 0 && height > 0 && width <= 16384 && height <= 16384) return std::pair(width, height);
        }
    const SurfacePtr surface = readSurface(path);
    if (!surface) return std::nullopt;
    return std::pair(surface->w, surface->h);
}

// Keeps only the path and the size; no pixels stay in memory. Null means that the size could not
// be found.
std::shared_ptr<Pixels> openFile(const std::string& path) {
    const auto size = sizeOf(path);
    if (!size) return nullptr;
    auto pixels = std::make_shared<Pixels>();
    pixels->path = path;
    std::tie(pixels->width, pixels->height) = *size;
    return pixels;
}

std::shared_ptr<Pixels> makeSeal(std::string_view path) {
    auto pixels = std::make_shared<Pixels>();
    pixels->kind = Pixels::seal;
    pixels->path = path;
    pixels->width = pixels->height = sealSize;
    return pixels;
}

// Blends four colours, two channels of each at a time.
std::uint32_t middle(std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d) {
    // Each channel gets a lane of 16 bits, so the largest sum, 4 * 255 + 2 = 1022, can't spill
    // into its neighbour. Adding 2 before the division by 4 rounds to the nearest: 1, 2, 2, 2 give
    // 9 >> 2 = 2 instead of 1. The mask after the shift removes the bits that slide down from the
    // upper lane.
    constexpr std::uint32_t parts = 0x00ff00ff, round = 0x00020002;
    const auto sum = [&](int shift) {
        return (a >> shift & parts) + (b >> shift & parts) + (c >> shift & parts) + (d >> shift & parts) + round;
    };
    return (sum(0) >> 2 & parts) | (sum(8) >> 2 & parts) << 8;
}

}  // namespace

Pixels::~Pixels() {
    // Pixels may outlive the graphics context, for example in the static registry at the end of
    // the program, and then there is nothing left to delete.
    if (texture && gl::alive()) glDeleteTextures(1, &texture);
}

Bitmap loadImage(const std::string& path, int width, int height) {
    const SurfacePtr surface = readSurface(path);
    // The caller relies on the size it asked for, so a file whose size no longer matches is
    // treated like an unreadable one.
    if (!surface || surface->w != width || surface->h != height)
        return {width, height, std::vector<std::uint32_t>(static_cast<std::size_t>(width) * height, 0x80605850u)};
    Bitmap image{width, height, std::vector<std::uint32_t>(static_cast<std::size_t>(width) * height)};
    const int bytes = surface->format->BytesPerPixel;
    for (int y = 0; y < height; ++y) {
        // Rows are found by pitch because they may be padded: three RGB24 pixels take 9 bytes but
        // can occupy 12.
        const auto* from =
            static_cast<const std::uint8_t*>(surface->pixels) + static_cast<std::ptrdiff_t>(y) * surface->pitch;
        std::uint32_t* to = image.pixels.data() + static_cast<std::ptrdiff_t>(y) * width;
        for (int x = 0; x < width; ++x, from += bytes) {
            // Red goes into the lowest byte. Opaque pixels are the same with or without
            // premultiplied alpha, so they skip gl::pack().
            const bool opaque = bytes == 3 || from[3] == 255;
            to[x] = opaque ? 0xff000000u | from[2] << 16 | from[1] << 8 | from[0]
                           : gl::pack({from[0], from[1], from[2], from[3]});
        }
    }
    return image;
}

void addLevels(Bitmap& image) {
    std::vector<std::uint32_t>& pixels = image.pixels;
    // The levels of a square picture add up to about 4/3 of its pixels. Very thin pictures need
    // more, and the vector then grows.
    pixels.reserve(pixels.size() / 3 * 4 + 32);
    int width = image.width, height = image.height;
    for (std::size_t from = 0; width > 1 || height > 1; ++image.levels) {
        // A side that has shrunk to 1 gets an offset of 0, so its only row or column is read twice
        // instead of reading past the end. An odd side loses its last row or column: 5x2 becomes
        // 2x1, then 1x1, which makes three levels.
        const int right = width > 1 ? 1 : 0, down = height > 1 ? width : 0;
        const int smallWidth = std::max(1, width / 2), smallHeight = std::max(1, height / 2);
        const std::size_t begin = pixels.size();
        // This may move the pixels, so the source is kept as the index `from`, and pointers are
        // taken only afterwards.
        pixels.resize(begin + static_cast<std::size_t>(smallWidth) * smallHeight);
        std::uint32_t* to = pixels.data() + begin;
        for (int y = 0; y < smallHeight; ++y) {
            const std::uint32_t* row = pixels.data() + from + static_cast<std::size_t>(2 * y) * width;
            for (int x = 0; x < smallWidth; ++x, row += 2)
                *to++ = middle(row[0], row[right], row[down], row[down + right]);
        }
        from = begin, width = smallWidth, height = smallHeight;
    }
}

PicturePtr wholePicture(std::string path, std::shared_ptr<Pixels> pixels) {
    auto made = std::make_shared<Picture>();
    made->path = std::move(path);
    made->size = {static_cast<double>(pixels->width), static_cast<double>(pixels->height)};
    const int width = pixels->width, height = pixels->height;
    made->data = std::make_shared<PictureData>(std::move(pixels), 0, 0, width, height);
    return made;
}

PicturePtr picture(std::string_view path) {
    Registry& all = registry();
    // Frames come first, so a loaded sheet takes precedence over a file of the same path, even one
    // that was already handed out.
    if (const auto frame = all.frames.find(path); frame != all.frames.end()) return frame->second;
    if (const auto known = all.pictures.find(path); known != all.pictures.end()) return known->second;

    std::shared_ptr<Pixels> pixels;
    if (const auto file = host::files::find(path); file && !path.empty()) pixels = openFile(*file);
    // Reached for an empty path, a missing file and one whose size can't be read. The empty path
    // gets a seal too, but is not reported.
    if (!pixels) {
        pixels = makeSeal(path);
        if (!path.empty()) all.sealed.emplace(path);
    }
    // Seals are remembered like files, so the disk isn't searched again until the entry is dropped
    // or forgotten.
    return all.pictures.emplace(path, wholePicture(std::string(path), std::move(pixels))).first->second;
}

bool pictureExists(std::string_view path) {
    return !path.empty() && (registry().frames.contains(path) || host::files::exists(path));
}

bool loadSheet(std::string_view name) {
    Registry& all = registry();
    if (all.sheets.contains(name)) return true;
    const std::string list = std::string(name) + ".json", image = std::string(name) + ".png";
    const auto text = host::files::read(list);
    const auto file = host::files::find(image);
    // Nothing has been registered yet, so a later call tries again.
    if (!text || !file) return false;
    const auto pixels = openFile(*file);
    if (!pixels) return false;

    std::vector<std::string> names;
    try {
        const auto content = nlohmann::json::parse(*text);
        for (const auto& [frame, place] : content.at("frames").items()) {
            const auto made = std::make_shared<Picture>();
            const int x = place.at(0), y = place.at(1), width = place.at(2), height = place.at(3);
            // Subtracting x from the sheet's width avoids an overflow that x + width could have.
            // In a sheet 256 wide, a frame at x = 200 may be up to 56 wide. A bad frame is skipped
            // alone, while a malformed entry throws and ends the reading.
            if (x < 0 || y < 0 || width < 1 || height < 1 || width > pixels->width - x || height > pixels->height - y) {
                host::error(list, ": frame ", frame, " leaves the picture");
                continue;
            }
            made->path = frame;
            made->size = {static_cast<double>(width), static_cast<double>(height)};
            made->data = std::make_shared<PictureData>(pixels, x, y, width, height);
            all.frames[frame] = made;
            names.push_back(frame);
        }
    } catch (const std::exception& fault) {
        host::error(list, ": ", fault.what());
    }
    // Also reached after a fault in the list: the frames read before it stay usable, and the sheet
    // is not parsed again.
    all.sheets.emplace(name, std::move(names));
    return true;
}

void dropUnusedPictures() {
    // A count of 1 means that only the registry still holds the picture. Sheet frames are kept.
    std::erase_if(registry().pictures, [](const auto& entry) { return entry.second.use_count() == 1; });
}

void releaseIdleTextures(std::string_view folder) {
    const auto release = [](const PicturePtr& picture) {
        Pixels& pixels = *picture->data->pixels;
        // The exchange must run first, so that the mark is cleared even when there is nothing to
        // delete. A texture therefore goes only if it was not read between two calls.
        if (std::exchange(pixels.wanted, false) || !pixels.texture || !gl::alive()) return;
        glDeleteTextures(1, &pixels.texture);
        // With 0 the destructor won't delete the same texture a second time.
        pixels.texture = 0;
    };
    for (const auto& [path, whole] : registry().pictures)
        if (path.starts_with(folder)) release(whole);
    // Here the folder is compared with the sheet's name, not with its frames' paths. One frame is
    // enough, since they all share the same Pixels.
    for (const auto& [name, frames] : registry().sheets)
        if (name.starts_with(folder) && !frames.empty()) release(picture(frames.front()));
}

void forgetPictures() {
    // Nodes that still hold a picture keep it alive with its old pixels; only new requests read
    // the disk.
    registry().pictures.clear();
    registry().frames.clear();
    registry().sheets.clear();
}

std::vector<std::string> sealedPictures() { return {registry().sealed.begin(), registry().sealed.end()}; }

}  // namespace stage
