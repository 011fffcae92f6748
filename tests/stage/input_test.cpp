/*
 * Checks how the window turns SDL events into touches, the back key and text input. The tests push
 * made-up events onto SDL's queue, then let handleEvents or dropInput work through them and count
 * what the handlers hear. The queue and the director are shared between tests, so each test takes
 * its scene or its handlers away at the end.
 */
#include <SDL2/SDL.h>

#include "stage/director.h"
#include "stage/text_input.h"
#include "tests/stage/shot.h"

namespace input_test {

using namespace stage;

// SDL copies the event into its queue, so the parameter may go out of scope. Nothing hears of it
// before the window works through the queue.
void push(SDL_Event event) { SDL_PushEvent(&event); }

// Takes window pixels, with y counted downwards from the top.
void click(int x, int y, Uint32 kind, Uint8 button = SDL_BUTTON_LEFT) {
    SDL_Event event{};
    event.type = kind;
    event.button.button = button;
    event.button.x = x, event.button.y = y;
    push(event);
}

void key(SDL_Keycode code, Uint32 kind, Uint16 held = KMOD_NONE) {
    SDL_Event event{};
    event.type = kind;
    event.key.keysym.sym = code;
    event.key.keysym.mod = held;
    push(event);
}

TEST(Input, BringsTouchesAndTheBackKeyToTheStage) {
    Window& window = shot::window({1024, 768});
    // Empties the queue of whatever came before, so that the counts below start from nothing.
    window.handleEvents();
    auto scene = std::make_shared<Node>();
    // A node without a size is never hit by a touch.
    scene->setSize(designSize);
    std::vector<Vec2> begun, ended;
    int back = 0;
    scene->onTouch({.begin =
                        [&](const Touch& touch) {
                            begun.push_back(touch.place);
                            return Answer::claim;
                        },
                    .end = [&](const Touch& touch) { ended.push_back(touch.place); }});
    scene->onBackKey([&] { return ++back > 0; });
    director().replaceScene(scene);

    // The stage of 1280 x 720 is scaled by 0.8 to fit the width of 1024. It is then 576 tall,
    // which leaves bars of (768 - 576) / 2 = 96 above and below. The middle becomes (640, 360),
    // and pixel row 96 is the stage's top edge, y = 720.
    click(512, 384, SDL_MOUSEBUTTONDOWN);
    // The right button must not begin a second touch.
    click(512, 384, SDL_MOUSEBUTTONDOWN, SDL_BUTTON_RIGHT);
    click(0, 96, SDL_MOUSEBUTTONUP);
    // Press and release together count as one use of the back key.
    key(SDLK_ESCAPE, SDL_KEYDOWN);
    key(SDLK_ESCAPE, SDL_KEYUP);
    EXPECT_TRUE(window.handleEvents());
    ASSERT_EQ(begun.size(), 1u);
    EXPECT_NEAR(begun[0].x, 640, 1);
    EXPECT_NEAR(begun[0].y, 360, 1);
    ASSERT_EQ(ended.size(), 1u);
    EXPECT_NEAR(ended[0].x, 0, 1);
    EXPECT_NEAR(ended[0].y, 720, 1);
    EXPECT_EQ(back, 1);
    // The scene's handlers refer to locals of this test, so it must not stay on the stage.
    director().replaceScene(nullptr);

    SDL_Event quit{};
    quit.type = SDL_QUIT;
    push(quit);
    EXPECT_FALSE(window.handleEvents());
    shot::window();
}

TEST(Input, IsDroppedWhileTheGameWaits) {
    Window& window = shot::window();
    window.handleEvents();
    auto scene = std::make_shared<Node>();
    scene->setSize(designSize);
    int heard = 0;
    scene->onTouch({.begin = [&](const Touch&) { return ++heard, Answer::claim; }});
    scene->onBackKey([&] { return ++heard > 0; });
    director().replaceScene(scene);
    // Shares the counter with the input handlers, so a single number tells what got through.
    window.onBackground = [&] { ++heard; };

    const auto act = [] {
        click(512, 384, SDL_MOUSEBUTTONDOWN);
        click(512, 384, SDL_MOUSEBUTTONUP);
        key(SDLK_ESCAPE, SDL_KEYUP);
    };
    SDL_Event minimized{};
    minimized.type = SDL_WINDOWEVENT;
    minimized.window.event = SDL_WINDOWEVENT_MINIMIZED;
    act();
    push(minimized);
    // Throws away clicks and keys but leaves the minimizing in the queue.
    EXPECT_TRUE(window.dropInput());
    EXPECT_EQ(heard, 0);
    window.handleEvents();
    EXPECT_EQ(heard, 1) << "the system's own news has waited";
    act();
    window.handleEvents();
    // One for the news, one for the touch and one for the back key, which counts on release.
    EXPECT_EQ(heard, 3);
    window.onBackground = {};
    director().replaceScene(nullptr);
}

TEST(Input, TypesTextForWhoeverEdits) {
    Window& window = shot::window();
    std::string text;
    int removed = 0, marked = 0;
    const int typed = textInput::typed().on([&](const std::string& more) { text += more; });
    const int keys = textInput::keys().on([&](textInput::Key key) {
        // Adds 1 when the comparison holds, otherwise 0.
        removed += key == textInput::Key::backspace;
        marked += key == textInput::Key::all;
    });
    SDL_Event event{};
    event.type = SDL_TEXTINPUT;
    // The text array in the event has a fixed size, and snprintf keeps within it and ends the text
    // with a zero.
    std::snprintf(event.text.text, sizeof event.text.text, "兵营");
    key(SDLK_BACKSPACE, SDL_KEYDOWN);
    window.handleEvents();
    EXPECT_EQ(removed, 0);  // no field is being edited

    textInput::start({100, 100, 300, 40});
    push(event);
    key(SDLK_BACKSPACE, SDL_KEYDOWN);
    // Without Ctrl this is neither a command nor text, since SDL sends typed text as an event of
    // its own.
    key(SDLK_a, SDL_KEYDOWN);
    key(SDLK_a, SDL_KEYDOWN, KMOD_LCTRL);
    window.handleEvents();
    textInput::stop();
    EXPECT_EQ(text, "兵营");
    EXPECT_EQ(removed, 1);
    EXPECT_EQ(marked, 1);
    // The handlers refer to locals, so they have to be off before the test returns.
    textInput::typed().off(typed);
    textInput::keys().off(keys);
}

}  // namespace input_test
