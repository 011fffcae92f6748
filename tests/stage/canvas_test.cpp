/*
 * Draws with the real canvas, reads the pixels back and compares them with the colours that the
 * drawing should give. Most tests hand a function to `shot::draw`, which returns the finished
 * picture, and then look at single points in it, with y counted upwards as on the canvas. Together
 * they cover the order of overlapping things, clips, textures, programs and pages that overflow.
 * Some also limit the number of draw calls, so the canvas has to gather work without changing the
 * result.
 */
#include <SDL2/SDL_image.h>

#include <random>

#include "tests/stage/barracks.h"
#include "tests/stage/shot.h"

namespace canvas_test {

using namespace stage;
using shot::plain;

constexpr Color red{200, 30, 30}, green{30, 180, 30}, blue{40, 40, 210}, black{0, 0, 0};

TEST(Canvas, DrawsAWholeWindowInThreeCalls) {
    Window& window = shot::window();
    window.setScene(barracks::draw);
    window.draw();
    EXPECT_LE(window.drawCalls(), 3);

    const shot::Shot wide = shot::draw(barracks::draw);
    // A point in the coloured square of the first unit, beside its sign. The next one lies in the
    // filled part of the first bar, which runs from x 760 to 920.
    EXPECT_COLOR(wide.at(268, 720 - 215), barracks::rgb(0x5c9e5c));
    EXPECT_COLOR(wide.at(830, 720 - 293), barracks::red);

    // The same picture, whole and centred, with bars above and below.
    const shot::Shot high = shot::draw(barracks::draw, {1024, 768});
    // The scale is 1024 / 1280 = 0.8, so the picture is 576 high and each bar (768 - 576) / 2 =
    // 96. The point 830, 293 of the sketch lands at 664, 234 below the picture's upper edge.
    EXPECT_COLOR(high.at(664, 96 + 576 - 234), barracks::red);
    EXPECT_COLOR(high.at(500, 90), black);
    EXPECT_COLOR(high.at(500, 768 - 90), black);
}

TEST(Canvas, AddsLightAmongAllElse) {
    const shot::Shot shot = shot::draw([](Canvas& canvas) {
        plain(canvas, {0, 0, 300, 100}, red);
        canvas.enter({}, {}, lightProgram);
        plain(canvas, {0, 0, 100, 100}, {20, 40, 60});
        plain(canvas, {100, 0, 100, 100}, {20, 40, 60}, 5);
        canvas.enter({}, {}, "");
        plain(canvas, {200, 0, 100, 100}, green, 5);
    });
    // Light adds to what lies below it: 200 + 20, 30 + 40, 30 + 60. The green comes after the
    // light and covers the red as usual, and the change of program must not cost a second draw
    // call.
    EXPECT_COLOR(shot.at(50, 50), (Color{220, 70, 90}));
    EXPECT_COLOR(shot.at(150, 50), (Color{220, 70, 90}));
    EXPECT_COLOR(shot.at(250, 50), green);
    EXPECT_EQ(shot::window().drawCalls(), 1);
}

TEST(Canvas, KeepsTheOrderOfWhatOverlaps) {
    // Draws boxes, rectangles and pictures at random. Each point must show the thing that was drawn there last.
    const auto painted = [](Color color) {
        auto texture = RenderTexture::create({32, 32});
        texture->draw([&](Canvas& canvas) { plain(canvas, {0, 0, 32, 32}, color); });
        return texture;
    };
    // Called only for its effect: the textures below are made before `shot::draw` first runs.
    shot::window();
    // The fixed seed and the plain remainder give the same pieces on each run and with each
    // standard library, which the library's own distributions do not promise. The braces below
    // also fix the order of the calls.
    std::mt19937 random(7);
    const auto any = [&](int most) { return static_cast<int>(random() % static_cast<unsigned>(most)); };
    struct Piece {
        Rect place;
        Color color;
        std::shared_ptr<RenderTexture> texture;
        int kind;
    };
    std::vector<Piece> pieces;
    for (int i = 0; i < 400; ++i) {
        // The blue of 100 keeps the pieces apart from the black background.
        const Color color{static_cast<std::uint8_t>(any(250)), static_cast<std::uint8_t>(any(250)), 100};
        const int kind = any(3);
        pieces.push_back({{any(1200) * 1.0, any(650) * 1.0, 20.0 + any(200), 20.0 + any(100)},
                          color,
                          kind == 2 ? painted(color) : nullptr,
                          kind});
    }
    const shot::Shot shot = shot::draw([&](Canvas& canvas) {
        for (const Piece& piece : pieces)
            piece.texture ? canvas.picture(piece.texture->picture(), piece.place, false, false)
                          : plain(canvas, piece.place, piece.color, piece.kind);
    });
    int wrong = 0;
    for (int y = 5; y < 720; y += 7)
        for (int x = 5; x < 1280; x += 7) {
            // The middle of the pixel.
            const Vec2 point{x + 0.5, y + 0.5};
            Color wanted = black;
            bool edge = false;
            for (const Piece& piece : pieces) {
                const Rect& r = piece.place;
                if (!r.contains(point)) continue;
                wanted = piece.color;
                // Overwritten by each later piece that covers the point, so only the border of the
                // topmost piece counts. Points within 2 units of it are left out, since smoothing
                // may blend colours there.
                edge = point.x - r.x < 2 || point.y - r.y < 2 || r.right() - point.x < 2 || r.top() - point.y < 2;
            }
            wrong += !edge && !shot::near(shot.at(x, y), wanted);
        }
    EXPECT_EQ(wrong, 0);
}

TEST(Canvas, CutsToEachClipAroundIt) {
    const shot::Shot shot = shot::draw([](Canvas& canvas) {
        // The two clips share only x 200 to 300 and y 100 to 200, so the red shows there alone.
        // After the first `unclip` the outer clip holds again and cuts the green at x 300; after
        // the second the blue is free.
        canvas.clip({100, 100, 200, 200});
        canvas.clip({200, 50, 300, 150});
        plain(canvas, {0, 0, 1000, 700}, red, 4);
        canvas.unclip();
        plain(canvas, {110, 250, 500, 20}, green);
        canvas.unclip();
        plain(canvas, {400, 400, 50, 50}, blue);
    });
    EXPECT_COLOR(shot.at(250, 150), red);
    EXPECT_COLOR(shot.at(150, 150), black);
    EXPECT_COLOR(shot.at(250, 210), black);
    EXPECT_COLOR(shot.at(290, 260), green);
    EXPECT_COLOR(shot.at(310, 260), black);
    EXPECT_COLOR(shot.at(420, 420), blue);
}

TEST(Canvas, ShowsATextureTheRightWayUp) {
    shot::window();
    const auto texture = RenderTexture::create({200, 100});
    texture->draw([](Canvas& canvas) {
        plain(canvas, {0, 0, 200, 50}, red);
        plain(canvas, {0, 50, 100, 50}, green);
        // Leaves the blue only from y 50 to 75, so the upper right corner of the texture stays
        // empty. The four quarters thus differ, and a flipped picture would show.
        canvas.clip({100, 50, 100, 25});
        plain(canvas, {100, 0, 100, 100}, blue, 2);
        canvas.unclip();
    });
    const shot::Shot shot = shot::draw([&](Canvas& canvas) {
        canvas.picture(texture->picture(), {100, 100, 200, 100}, false, false);
        canvas.part(texture->picture(), {0, 50, 100, 50}, {400, 100, 200, 100});
    });
    EXPECT_COLOR(shot.at(150, 120), red);
    EXPECT_COLOR(shot.at(150, 170), green);
    EXPECT_COLOR(shot.at(250, 160), blue);
    EXPECT_COLOR(shot.at(250, 190), black);
    // The part is the green upper left quarter, drawn at double size. This point comes from 95, 55
    // in the texture, near the quarter's lower right corner, so a slightly wrong cut would show
    // red or nothing.
    EXPECT_COLOR(shot.at(590, 110), green);
}

TEST(Canvas, GoesOnWhenItsPagesAreFull) {
    // More pixels in one frame than all pages hold. Sixteen pictures fill a page.
    const shot::Folder folder;
    // 80 pictures at sixteen to a page need five pages.
    constexpr int count = 80, side = 505;
    const auto colorOf = [](int i) {
        return Color{static_cast<std::uint8_t>(60 + i * 2), 90, static_cast<std::uint8_t>(220 - i * 2)};
    };
    const auto nameOf = [](int i) { return std::to_string(i) + ".png"; };
    const auto paint = [&](const std::string& name, Color color) {
        SDL_Surface* tile = SDL_CreateRGBSurfaceWithFormat(0, side, side, 24, SDL_PIXELFORMAT_RGB24);
        SDL_FillRect(tile, nullptr, SDL_MapRGB(tile->format, color.r, color.g, color.b));
        IMG_SavePNG(tile, (folder.path / name).c_str());
        SDL_FreeSurface(tile);
    };
    std::vector<PicturePtr> pictures;
    for (int i = 0; i < count; ++i) {
        paint(nameOf(i), colorOf(i));
        pictures.push_back(picture(nameOf(i)));
    }
    // Ten to a row, where i / 10 is a whole number: picture 37 is in column 7 and row 3, at 560,
    // 210. The size leaves gaps of 2.
    const auto place = [](int i) { return Rect{i % 10 * 80.0, i / 10 * 70.0, 78, 68}; };
    const auto draw = [&] {
        const shot::Shot shot = shot::draw([&](Canvas& canvas) {
            for (int i = 0; i < count; ++i) canvas.picture(pictures[i], place(i), false, false);
        });
        std::vector<Color> shown;
        for (int i = 0; i < count; ++i)
            shown.push_back(shot.at(static_cast<int>(place(i).x) + 39, static_cast<int>(place(i).y) + 34));
        return shown;
    };
    const std::vector<Color> first = draw();
    for (int i = 0; i < count; ++i) EXPECT_COLOR(first[i], colorOf(i)) << i;

    // A picture that is loaded again shows its new colour.
    paint("new.png", green);
    // The files change behind the loaded pictures. One that is still on a page keeps its old
    // colour, and one that has to be loaded again turns green, so the colours tell which were
    // loaded.
    for (int i = 0; i < count; ++i)
        std::filesystem::copy_file(folder.path / "new.png", folder.path / nameOf(i),
                                   std::filesystem::copy_options::overwrite_existing);
    const std::vector<Color> second = draw();
    int again = 0;
    for (int i = 0; i < count; ++i)
        if (shot::near(second[i], green))
            ++again;
        else
            EXPECT_COLOR(second[i], colorOf(i)) << i;
    EXPECT_LT(again, count) << "the second frame loaded everything again";

    // One more frame lets the pages settle before the colours are recorded.
    draw();
    const std::vector<Color> settled = draw();
    // Without files nothing can be loaded any more, so an equal picture shows that the frame was
    // drawn from what the canvas already held.
    for (int i = 0; i < count; ++i) std::filesystem::remove(folder.path / nameOf(i));
    EXPECT_EQ(draw(), settled) << "the same frame loads for ever";
}

TEST(Canvas, WritesOnWhenItsPagesAreFull) {
    // These letters are so large that they fill more than all pages. The lower half of the window shows a strip of
    // each. Above it stands the same strip of an earlier letter, whose page may have been emptied meanwhile.
    constexpr int letters = 110, earlier = 50, width = 10, height = 340;
    const TextStyle style{.font = "title", .size = 500};
    const auto write = [&](Canvas& canvas, int letter, double x, double y) {
        canvas.clip({x, y, width, height});
        // Consecutive characters, so each letter is new to the pages. The shift by 250 and 100
        // brings a strip from inside the letter under the clip.
        canvas.text(layOut(encode(std::u32string(1, U'一' + letter)), style), style, {x - 250, y - 100});
        canvas.unclip();
    };
    const shot::Shot shot = shot::draw([&](Canvas& canvas) {
        for (int i = 0; i < letters; ++i) {
            write(canvas, i, i * width, 0);
            if (i >= earlier) write(canvas, i - earlier, i * width, height);
            // Drawn after the letters to show that other things still appear, in the right place,
            // once pages have been emptied.
            plain(canvas, {i * width * 1.0, height * 2, width, width}, red);
        }
    });
    for (int i = 0; i < letters; ++i) {
        EXPECT_COLOR(shot.at(i * width + width / 2, height * 2 + width / 2), red) << i;
        int wrong = 0;
        // Letter i - 50 stands at the bottom of its own column and again above letter i, so the
        // two strips must match. The first 50 columns have nothing above and are skipped.
        for (int y = 0; i >= earlier && y < height; ++y)
            for (int x = 0; x < width; ++x)
                wrong += !shot::near(shot.at(i * width + x, height + y), shot.at((i - earlier) * width + x, y), 9);
        EXPECT_EQ(wrong, 0) << i;
    }
}

TEST(Canvas, DrawsPlainlyThroughABrokenProgram) {
    const shot::Folder folder;
    folder.write("shaders/broken.vsh", "void main() { place(); }");
    folder.write("shaders/broken.fsh", "void main() {\n    color = paint() + nonsense;\n}\n");
    // Made before the capture starts, so that whatever its creation prints stays out of `said`.
    shot::window();
    testing::internal::CaptureStderr();
    const shot::Shot shot = shot::draw([](Canvas& canvas) {
        canvas.enter({}, {}, "broken");
        plain(canvas, {0, 0, 100, 100}, red);
        canvas.enter({}, {}, "missing");
        plain(canvas, {100, 0, 100, 100}, green, 5);
        canvas.enter({}, {}, "shader_gray");
        plain(canvas, {200, 0, 100, 100}, red);
        plain(canvas, {300, 0, 100, 100}, red, 5);
    });
    const std::string said = testing::internal::GetCapturedStderr();
    // The reported line is the one in the file as written, even though `paint` is not defined
    // there and must come from elsewhere.
    EXPECT_NE(said.find("shaders/broken.fsh:2"), said.npos) << said;
    EXPECT_NE(said.find("shaders/missing.vsh: missing"), said.npos) << said;
    EXPECT_COLOR(shot.at(50, 50), red);
    EXPECT_COLOR(shot.at(150, 50), green);
    // The usual weights for grey give 0.299 x 200 + 0.587 x 30 + 0.114 x 30 = 80.8. It also shows
    // that a good program still works after two that failed.
    EXPECT_COLOR(shot.at(250, 50), (Color{81, 81, 81}));
    EXPECT_COLOR(shot.at(350, 50), (Color{81, 81, 81}));
}

}  // namespace canvas_test
