/*
 * Writes small pictures, sheets and broken files into a temporary search path, loads them by name
 * and compares what the window then shows with the expected colours. A shot::Folder must stay
 * alive while its pictures are asked for, because its end takes the path away and forgets the
 * loaded pictures. Colours are read from the snapshot that shot::draw returns, except for the
 * levels, which are checked on a Bitmap in memory without a window.
 */
#include <SDL2/SDL_image.h>

#include "stage/picture_depth.h"
#include "stage/pixels.h"
#include "tests/stage/shot.h"

namespace picture_test {

using namespace stage;

// Four fields of 8 x 8: red and green above, blue and white below.
void writeFields(const std::filesystem::path& path) {
    shot::window();
    // On the canvas y grows upwards, so the fields at y 8 are the upper ones. In the saved file,
    // counted from the top, they fill rows 704 to 711 and the fields at y 0 fill rows 712 to 719.
    const auto shown = [](Canvas& canvas) {
        shot::plain(canvas, {0, 8, 8, 8}, {255, 0, 0});
        shot::plain(canvas, {8, 8, 8, 8}, {0, 255, 0});
        shot::plain(canvas, {0, 0, 8, 8}, {0, 0, 255});
        shot::plain(canvas, {8, 0, 8, 8}, {255, 255, 255});
    };
    Window& window = shot::window({1280, 720});
    window.setScene(shown);
    // The file holds the whole window, 1280 x 720, with the fields in its lower left corner. Tests
    // that use it count on this size.
    window.savePicture(path);
    window.setScene({});
}

TEST(Picture, WithoutAFileIsAPlainTileWithALetter) {
    const auto tile = picture("none/of/these.png");
    EXPECT_EQ(tile->size, (Size{96, 96}));
    EXPECT_FALSE(pictureExists("none/of/these.png"));
    // A name that was asked for and has no file appears in this list, though pictureExists denies
    // it.
    const auto sealed = sealedPictures();
    EXPECT_NE(std::ranges::find(sealed, "none/of/these.png"), sealed.end());

    const shot::Shot shot = shot::draw([&](Canvas& canvas) { canvas.picture(tile, {0, 0, 96, 96}, false, false); });
    // Taken near the lower edge to miss the letter, with a tolerance of 20 in place of the usual
    // 3.
    EXPECT_PRED2([](Color a, Color b) { return shot::near(a, b, 20); }, shot.at(48, 3), (Color{0x60, 0x5c, 0x53}));
    int bright = 0;
    // The tile itself has a red part of about 0x60, which is 96, so a pixel above 200 in the
    // middle row must belong to the letter.
    for (int x = 20; x < 76; ++x) bright += shot.at(x, 48).r > 200;
    EXPECT_GT(bright, 0) << "no letter";
}

TEST(Picture, ShowsTheFramesOfASheet) {
    const shot::Folder folder;
    writeFields(folder.path / "fields.png");
    // A frame is x, y, width and height from the upper left corner of the sheet. The last one
    // would reach from 1279 to 1287 on a sheet 1280 wide, so it is left out while its neighbours
    // stay usable.
    folder.write("fields.json", R"({"frames": {"green.png": [8, 704, 8, 8], "white.png": [8, 712, 8, 8],
                                               "outside.png": [1279, 0, 8, 8]}})");
    EXPECT_FALSE(loadSheet("nothing"));
    ASSERT_TRUE(loadSheet("fields"));
    EXPECT_TRUE(pictureExists("green.png"));
    EXPECT_FALSE(pictureExists("outside.png"));
    EXPECT_EQ(picture("white.png")->size, (Size{8, 8}));
    const shot::Shot shot = shot::draw([](Canvas& canvas) {
        canvas.picture(picture("green.png"), {0, 0, 8, 8}, false, false);
        canvas.picture(picture("white.png"), {8, 0, 8, 8}, false, false);
        // The last flag turns the picture upside down. Blue, at the lower left of the file, is
        // therefore expected near the upper edge, at y 718.
        canvas.picture(picture("fields.png"), {100, 0, 1280, 720}, false, true);
    });
    EXPECT_COLOR(shot.at(4, 4), (Color{0, 255, 0}));
    EXPECT_COLOR(shot.at(12, 4), (Color{255, 255, 255}));
    EXPECT_COLOR(shot.at(104, 718), (Color{0, 0, 255}));
    // A frame has no file of its own, so it is gone as soon as its sheet is forgotten.
    forgetPictures();
    EXPECT_FALSE(pictureExists("green.png"));
}

TEST(Picture, ComesInEverSmallerLevels) {
    // Black, red, green and blue, with red in the lowest byte. Each colour part is 255 once in
    // four pixels, so the mean is 63.75, rounded to 0x40, and alpha stays 0xff.
    Bitmap fields{2, 2, {0xff000000, 0xff0000ff, 0xff00ff00, 0xffff0000}};
    addLevels(fields);
    EXPECT_EQ(fields.levels, 2);
    EXPECT_EQ(fields.pixels.back(), 0xff404040);

    // Sides are halved and rounded down, but not below 1, until the level is 1 x 1. From 5 x 3
    // come 2 x 1 and 1 x 1, which makes 15 + 2 + 1 pixels, stored one level after the other.
    const struct {
        int width, height, levels;
        std::size_t pixels;
    } sizes[] = {{1, 1, 1, 1}, {1, 7, 3, 7 + 3 + 1}, {9, 1, 4, 9 + 4 + 2 + 1}, {5, 3, 3, 15 + 2 + 1}};
    for (const auto& size : sizes) {
        Bitmap plain{size.width, size.height,
                     std::vector(static_cast<std::size_t>(size.width) * size.height, 0x80402010u)};
        addLevels(plain);
        EXPECT_EQ(plain.levels, size.levels);
        // The mean of equal pixels must be the same pixel, also where an odd side leaves a row or
        // column over.
        EXPECT_EQ(plain.pixels, std::vector(size.pixels, 0x80402010u)) << size.width << " x " << size.height;
    }
}

TEST(Picture, TakesHalfTheMemoryWithFewerColours) {
    const shot::Folder folder;
    // The tiles differ only in their side, yet they end up in different formats with half the
    // memory, as the expected colours below show.
    for (const auto& [name, side] : {std::pair{"small.png", 16}, {"big.png", 700}}) {
        SDL_Surface* tile = SDL_CreateRGBSurfaceWithFormat(0, side, side, 32, SDL_PIXELFORMAT_RGBA32);
        SDL_FillRect(tile, nullptr, SDL_MapRGBA(tile->format, 111, 111, 111, 255));
        IMG_SavePNG(tile, (folder.path / name).c_str());
        SDL_FreeSurface(tile);
    }
    const auto draw = [](bool half, bool dithered) {
        setPictureDepth(half, dithered);
        // Pictures already loaded keep their former depth, so they are dropped to have the files
        // read again with the new setting.
        forgetPictures();
        return shot::draw([](Canvas& canvas) {
            canvas.picture(picture("small.png"), {0, 0, 16, 16}, false, false);
            canvas.picture(picture("big.png"), {100, 0, 700, 700}, false, false);
        });
    };
    const shot::Shot plain = draw(true, false), dithered = draw(true, true);
    // With 16 steps a part is a multiple of 17, and 111 lies closest to 7 x 17 = 119. With 32
    // steps for red and blue and 64 for green, the closest values are 107 and 109.
    EXPECT_COLOR(plain.at(8, 8), (Color{119, 119, 119}));
    EXPECT_COLOR(plain.at(300, 300), (Color{107, 109, 107}));
    double sum = 0;
    // Single dithered pixels lie above or below the true colour, so the mean of a patch of 20 x 20
    // inside the big tile is compared.
    for (int i = 0; i < 400; ++i) sum += dithered.at(200 + i % 20, 200 + i / 20).r;
    EXPECT_NEAR(sum / 400, 111, 1);

    // Drawn last, which also leaves full depth set for the tests that follow.
    const shot::Shot full = draw(false, false);
    EXPECT_COLOR(full.at(8, 8), (Color{111, 111, 111}));
    EXPECT_COLOR(full.at(300, 300), (Color{111, 111, 111}));
}

TEST(Picture, BrokenIsNamedAndReplaced) {
    const shot::Folder folder;
    writeFields(folder.path / "whole.png");
    const std::string whole = *host::files::read("whole.png");
    // A PNG begins with 8 bytes of signature and 25 bytes of header with width and height. After
    // 60 bytes the size is known, but the pixels are missing.
    folder.write("cut.png", std::string_view(whole).substr(0, 60));
    folder.write("noise.png", "this is no picture");
    folder.write("bad.json", "{\"frames\": ");
    // The picture of this sheet is whole, so the complaint can come only from its list of frames.
    folder.write("bad.png", whole);
    testing::internal::CaptureStderr();
    EXPECT_EQ(picture("cut.png")->size, designSize);  // the file is cut, but its head is complete
    EXPECT_EQ(picture("noise.png")->size, (Size{96, 96}));
    loadSheet("bad");
    // Asking for the size needs no more than the head of the file. Drawing needs the pixels, and
    // it has to happen while the error output is still captured.
    shot::draw([](Canvas& canvas) { canvas.picture(picture("cut.png"), {0, 0, 64, 64}, false, false); });
    const std::string said = testing::internal::GetCapturedStderr();
    for (const char* name : {"cut.png", "noise.png", "bad.json"}) EXPECT_NE(said.find(name), said.npos) << said;
    forgetPictures();
}

}  // namespace picture_test
