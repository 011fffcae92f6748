/*
 * Measures how the stage draws 10,000 turning sprites and 2,000 changing labels. For the sprites,
 * paintSprites builds a tree of Bug nodes, and besideSdl draws it by turns with an equal crowd
 * that goes straight through an SDL renderer in a hidden window. Both sides move by the same
 * amounts per frame, so their CPU times can be compared. Each side has its own GL context on the
 * same thread, which must be current before that side draws. paintLabels has no rival: it times
 * only the layout and handing over of the text.
 */
#include <SDL2/SDL.h>
#include <SDL2/SDL_image.h>
#include <benchmark/benchmark.h>

#include <cmath>
#include <functional>

#include "bench/limits.h"
#include "bench/measure.h"
#include "host/files.h"
#include "programs/checkout.h"
#include "stage/director.h"
#include "stage/window.h"

// Compares drawing with SDL's own renderer, and draws labels that change in every frame.
namespace {

using namespace stage;

constexpr int sprites = 10'000, labels = 2'000;
// A run that plays each bench once has a single frame. The middle index frames / 2 is then 0,
// which is still valid.
const int frames = bench::rounds(200);

struct Sprite {
    double x, y, angle;
    int frame;
    // The remainder brings a sprite back at the other edge: x = 1279 becomes 1280.5 and then 0.5.
    void move() {
        x = std::fmod(x + 1.5, 1280);
        y = std::fmod(y + 0.5, 720);
        angle = std::fmod(angle + 3, 360);
    }
};

// Computed without chance, so both sides start from the same picture. Sprite 100 stands at (1140,
// 460), turned by 340 degrees, with frame 100.
std::vector<Sprite> crowd() {
    std::vector<Sprite> all;
    for (int i = 0; i < sprites; ++i)
        all.push_back({i * 37 % 1280 * 1.0, i * 91 % 720 * 1.0, i * 7 % 360 * 1.0, i % 256});
    return all;
}

Window& window() {
    // Either bench may run first, and the path must be added just once, before the window opens.
    if (host::files::searchPaths().empty()) host::files::appendSearchPath(checkout::res());
    return Window::open();
}

// A picture with 256 frames of 16 x 16 pixels.
SDL_Surface* sheet() {
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, 256, 256, 32, SDL_PIXELFORMAT_RGBA32);
    SDL_FillRect(surface, nullptr, SDL_MapRGBA(surface->format, 200, 120, 60, 220));
    return surface;
}

struct Sides {
    bench::Median ours, theirs;
};

// Draws frames with `drawOurs` and with SDL's own renderer by turns. Other programs slow down both frames of a turn, so
// the turn with the middle ratio of the two counts.
Sides besideSdl(const std::function<void()>& drawOurs) {
    // SDL reads these hints when it creates a renderer, so they must be set before that.
    SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    SDL_InitSubSystem(SDL_INIT_VIDEO);
    // Creating the renderer makes another context current, so the window and context of the stage
    // are noted first. The caller must have them current here.
    SDL_Window* ours = SDL_GL_GetCurrentWindow();
    const SDL_GLContext context = SDL_GL_GetCurrentContext();
    SDL_Window* plain = SDL_CreateWindow("", 0, 0, 1280, 720, SDL_WINDOW_HIDDEN);
    SDL_Renderer* renderer = SDL_CreateRenderer(plain, -1, SDL_RENDERER_ACCELERATED);
    const SDL_GLContext theirContext = SDL_GL_GetCurrentContext();
    SDL_Surface* surface = sheet();
    SDL_Texture* texture = SDL_CreateTextureFromSurface(renderer, surface);
    SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
    auto all = crowd();
    const auto drawTheirs = [&] {
        SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
        SDL_RenderClear(renderer);
        for (Sprite& sprite : all) {
            sprite.move();
            // The frames lie in 16 columns and 16 rows: frame 37 is in column 5 of row 2, at (80,
            // 32).
            const SDL_Rect from{sprite.frame % 16 * 16, sprite.frame / 16 * 16, 16, 16};
            // Half the size is taken off, because x and y are the sprite's middle, as with the
            // anchor of Bug.
            const SDL_FRect to{static_cast<float>(sprite.x) - 8, static_cast<float>(sprite.y) - 8, 16, 16};
            SDL_RenderCopyExF(renderer, texture, &from, &to, sprite.angle, nullptr, SDL_FLIP_NONE);
        }
        // With batching SDL may hold the copies back until now, so presenting has to be part of
        // the timed work.
        SDL_RenderPresent(renderer);
    };
    std::vector<Sides> turns;
    for (int i = 0; i < frames; ++i) {
        // The change from one context to the other counts for neither side.
        const auto times = bench::medians(
            1, [&] { SDL_GL_MakeCurrent(plain, theirContext); }, drawTheirs, [&] { SDL_GL_MakeCurrent(ours, context); },
            drawOurs);
        // The medians come in the order of the works: 1 is SDL's frame, 3 is ours, and 0 and 2 are
        // the context changes. With a count of one, each is a single time.
        turns.push_back({.ours = times[3], .theirs = times[1]});
    }
    const auto middle = turns.begin() + frames / 2;
    // Orders whole turns by their ratio, so that both returned figures come from the same turn. Of
    // the ratios 0.8, 1.1 and 0.9, the turn with 0.9 is taken.
    std::ranges::nth_element(turns, middle, {}, [](const Sides& turn) { return turn.ours.cpu / turn.theirs.cpu; });
    // The texture belongs to the renderer and must go before it.
    SDL_DestroyTexture(texture);
    SDL_FreeSurface(surface);
    SDL_DestroyRenderer(renderer);
    SDL_DestroyWindow(plain);
    SDL_GL_MakeCurrent(ours, context);  // for the game's own window
    return *middle;
}

// One of the sprites as a node of the tree.
struct Bug : Node {
    Bug(PicturePtr sheet, int frame) : sheet(std::move(sheet)), frame(frame) {
        setSize({16, 16});
        setAnchor(0.5, 0.5);
    }
    void draw(Canvas& canvas) override {
        canvas.part(sheet, {frame % 16 * 16.0, frame / 16 * 16.0, 16, 16}, {0, 0, 16, 16});
    }
    PicturePtr sheet;
    int frame;
};

void paintSprites(benchmark::State& state) {
    Window& own = window();
    const std::string file = host::files::writable() / "bench_sheet.png";
    SDL_Surface* surface = sheet();
    IMG_SavePNG(surface, file.c_str());
    SDL_FreeSurface(surface);
    const PicturePtr painted = picture(file);
    auto scene = std::make_shared<Node>();
    for (const Sprite& sprite : crowd()) {
        auto* bug = scene->make<Bug>(painted, sprite.frame);
        bug->setPosition(sprite.x, sprite.y);
        bug->setRotation(sprite.angle);
        // At 60 frames a second this is 1.5 and 0.5 pixels and 3 degrees per frame, the same as
        // Sprite::move. A change to one must be made in the other, or the two sides no longer draw
        // alike.
        bug->run(forEver(together({moveBy(10, {900, 300}), rotateBy(10, 1800)})));
    }
    director().replaceScene(scene);
    for (auto _ : state) {
        // Each turn overwrites this, so the counter shows the step of the last frame, while
        // ours_cpu_ms is from the middle turn.
        double stepped = 0;
        const auto [ours, theirs] = besideSdl([&] {
            const double begun = bench::milliseconds(CLOCK_THREAD_CPUTIME_ID);
            director().step(1 / 60.0);
            stepped = bench::milliseconds(CLOCK_THREAD_CPUTIME_ID) - begun;
            own.draw();
        });
        state.counters["ours_cpu_ms"] = ours.cpu;
        state.counters["of_it_step_ms"] = stepped;
        state.counters["ours_wall_ms"] = ours.wall;
        state.counters["sdl_cpu_ms"] = theirs.cpu;
        state.counters["times_sdl"] = ours.cpu / theirs.cpu;
        state.counters["sdl_wall_ms"] = theirs.wall;
        state.counters["draw_calls"] = own.drawCalls();
    }
    director().replaceScene(nullptr);
    director().step(0);
}
BENCHMARK(paintSprites)->Name("10000 sprites beside SDL's renderer")->Iterations(1)->Unit(benchmark::kMillisecond);

void paintLabels(benchmark::State& state) {
    Window& own = window();
    const TextStyle style{.font = "body", .size = 16};
    TextBlock block;
    int frame = 0;
    double before = 0;
    // The scene holds references to the locals of this function, so it is replaced with an empty
    // one before they go.
    own.setScene([&](Canvas& canvas) {
        const double begun = bench::milliseconds(CLOCK_THREAD_CPUTIME_ID);
        char text[40];
        for (int i = 0; i < labels; ++i) {
            // Adding the frame number gives each label a new text every time: label 3 shows 21,
            // then 22.
            std::snprintf(text, sizeof text, "兵 %d", i * 7 + frame);
            layOut(block, text, style);
            // Twenty columns of 64 and a hundred rows of 7.2 fill 1280 x 720. Label 45 is in
            // column 5 of row 2, at (320, 14.4).
            canvas.text(block, style, {i % 20 * 64.0, i / 20 * 7.2});
        }
        before = bench::milliseconds(CLOCK_THREAD_CPUTIME_ID) - begun;
        ++frame;
    });
    for (auto _ : state) {
        std::vector<double> all;
        for (int i = 0; i < frames; ++i) {
            own.draw();
            all.push_back(before);
        }
        // Only the middle element has to be in its place for the median, so a full sort isn't
        // needed.
        std::ranges::nth_element(all, all.begin() + frames / 2);
        state.counters["before_drawing_ms"] = all[frames / 2];
        state.counters["draw_calls"] = own.drawCalls();
    }
    own.setScene({});
}
BENCHMARK(paintLabels)->Name("2000 labels that change every frame")->Iterations(1)->Unit(benchmark::kMillisecond);

// Bench and counter names must match those given above exactly, or the table reports the figures
// as missing.
const bench::Limits paintLimits{
    {"10,000 sprites, beside SDL's renderer", "10000 sprites beside SDL's renderer", "times_sdl", 1, "times"},
    {"2,000 changing labels, before drawing", "2000 labels that change every frame", "before_drawing_ms", 4},
    {"draw calls of 2,000 labels", "2000 labels that change every frame", "draw_calls", 4, ""},
};

}  // namespace
