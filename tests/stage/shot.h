/*
 * Draws a scene into the shared window and hands the result back as pixels that a test can
 * compare. draw() sets the size and the scene, lets a Shot save the window to a file and load it
 * again, and then empties the window. The Folder that a Shot uses for its file forgets the loaded
 * pictures when it goes, so a later lookup by name loads them anew.
 */
#pragma once
#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "host/files.h"
#include "programs/checkout.h"
#include "stage/pixels.h"
#include "stage/window.h"

// For tests that look at pictures.
namespace shot {

using namespace stage;

// The window at 1280 x 720, or another size, with the resources of the game.
inline Window& window(Size pixels = designSize) {
    // Added at each call, because fixtures of other tests take this path away when they end.
    host::files::appendSearchPath(checkout::res());
    Window& window = Window::open();
    // The window may still have the size that an earlier test gave it.
    if (window.pixels() != pixels) window.resize(pixels);
    return window;
}

// A folder of packaged files for one test.
class Folder {
public:
    Folder() {
        // mkdtemp writes the final name over the six X, so this must be an array and not a pointer
        // to a literal.
        char name[] = "/tmp/shotXXXXXX";
        path = ::mkdtemp(name);
        // Put in front, so that a file of the test wins over a resource of the same name.
        host::files::prependSearchPath(path);
    }
    ~Folder() {
        host::files::removeSearchPath(path);
        std::filesystem::remove_all(path);
        // Without this, the next test could get a picture from a file that no longer exists.
        forgetPictures();
    }
    void write(const std::string& name, std::string_view content) const {
        // Lets a name contain folders, as in "font/broken.ttf".
        std::filesystem::create_directories((path / name).parent_path());
        std::ofstream(path / name, std::ios::binary) << content;
    }
    std::filesystem::path path;
};

// What the window shows.
class Shot {
public:
    explicit Shot(Window& from) {
        const Folder folder;
        const std::string file = folder.path / "shot.png";
        EXPECT_TRUE(from.savePicture(file));
        image_ = loadImage(file, static_cast<int>(from.pixels().width), static_cast<int>(from.pixels().height));
    }
    // From the lower left corner, in pixels.
    Color at(int x, int y) const {
        // Rows are stored from the top, so in a picture 720 high y 0 reads row 719. The place must
        // lie inside the picture.
        const auto pixel = image_.pixels[static_cast<std::size_t>(image_.height - 1 - y) * image_.width + x];
        const auto part = [&](int shift) { return static_cast<std::uint8_t>(pixel >> shift); };
        return {part(0), part(8), part(16), part(24)};
    }

private:
    Bitmap image_;
};

// The scene may refer to local variables of the test, so it is taken out of the window before this
// returns.
inline Shot draw(std::function<void(Canvas&)> scene, Size pixels = designSize) {
    Window& into = window(pixels);
    into.setScene(std::move(scene));
    Shot shot(into);
    into.setScene({});
    return shot;
}

// Alpha is not compared.
inline bool near(Color a, Color b, int by = 3) {
    return std::abs(a.r - b.r) <= by && std::abs(a.g - b.g) <= by && std::abs(a.b - b.b) <= by;
}
// The lambda is needed because a pointer to near would lose the default tolerance.
#define EXPECT_COLOR(is, wanted) EXPECT_PRED2([](Color a, Color b) { return shot::near(a, b); }, is, wanted)

inline void plain(Canvas& canvas, const Rect& place, Color color, double radius = 0) {
    canvas.box({.top = color, .bottom = color, .radius = radius}, place);
}

}  // namespace shot

namespace stage {
// Has to be in the namespace of Color, where GoogleTest looks for it. The parts are turned into
// int because a stream would print bytes as letters.
inline void PrintTo(Color color, std::ostream* out) {
    *out << int{color.r} << "," << int{color.g} << "," << int{color.b};
}
}  // namespace stage
