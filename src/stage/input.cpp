/*
 * Sorts the system's events into touches for the director, turns of the wheel for views, and typed
 * text and editing keys for whoever listens. Input::take() hands each event to the method for its
 * kind, which first converts positions from the window to design coordinates. Text goes another
 * way: it is sent through signals in one shared Typed, which the textInput functions at the end
 * hand out. Editing keys pass only between textInput::start() and stop().
 */
#include "stage/input.h"

#include <SDL2/SDL.h>

#include <algorithm>

#include "stage/director.h"
#include "stage/text_input.h"
#include "stage/widgets/map_view.h"
#include "stage/widgets/scroll_view.h"
#include "stage/window.h"

namespace stage {
namespace {

// Touching fingers are numbered from 1, so the mouse never shares a number with one.
constexpr int mouseFinger = 0;
// Marks a free slot in fingers_.
constexpr SDL_FingerID nobody = -1;

struct Typed {
    host::Signal<const std::string&> text;
    host::Signal<const std::string&, int> composing;
    host::Signal<textInput::Key> keys;
    bool active = false;
};
// Made on first use and kept until the program ends, so the signals can be connected before any
// text input starts.
Typed& typing() {
    static Typed all;
    return all;
}

}  // namespace

// Only SDL_QUIT gives false. Events of unknown kinds are dropped and count as handled.
bool Input::take(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT:
            return false;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            finger(event.tfinger);
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEMOTION:
        case SDL_MOUSEBUTTONUP:
            mouse(event);
            break;
        case SDL_MOUSEWHEEL:
            wheel(event.wheel);
            break;
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            key(event.key);
            break;
        case SDL_TEXTINPUT:
            typing().text(event.text.text);
            break;
        case SDL_TEXTEDITING:
            typing().composing(event.edit.text, event.edit.start);
            break;
        case SDL_WINDOWEVENT:
            window(event.window);
            break;
        case SDL_APP_DIDENTERBACKGROUND:
            if (window_.onBackground) window_.onBackground();
            break;
        case SDL_APP_WILLENTERFOREGROUND:
            if (window_.onForeground) window_.onForeground();
            break;
        default:
            break;
    }
    return true;
}

void Input::finger(const SDL_TouchFingerEvent& event) {
    // Positions of fingers come as fractions of the window. The mouse is finger 0.
    int width = 1, height = 1;
    SDL_GetWindowSize(SDL_GetWindowFromID(event.windowID), &width, &height);
    const Vec2 place = window_.toDesign({event.x * static_cast<double>(width), event.y * static_cast<double>(height)});

    auto known = std::ranges::find(fingers_, event.fingerId);
    // A new finger takes the first free slot, or a new one at the end. With A and B down as 1 and
    // 2, lifting A and putting down C makes C number 1, while B stays 2. Slots aren't erased,
    // since that would renumber the fingers still down.
    if (event.type == SDL_FINGERDOWN && known == fingers_.end()) {
        known = std::ranges::find(fingers_, nobody);
        if (known == fingers_.end()) known = fingers_.insert(fingers_.end(), nobody);
        *known = event.fingerId;
    }
    // Movement or lifting of a finger whose start wasn't seen is ignored.
    if (known == fingers_.end()) return;
    const int number = static_cast<int>(known - fingers_.begin()) + 1;
    // The slot is freed before the director hears of the end. The number was worked out above and
    // still holds.
    if (event.type == SDL_FINGERUP) *known = nobody;
    if (event.type == SDL_FINGERDOWN) director().touchBegin(number, place);
    if (event.type == SDL_FINGERMOTION) director().touchMove(number, place);
    if (event.type == SDL_FINGERUP) director().touchEnd(number, place);
}

void Input::mouse(const SDL_Event& event) {
    const bool motion = event.type == SDL_MOUSEMOTION;
    const Vec2 place = window_.toDesign(motion ? Vec2{double(event.motion.x), double(event.motion.y)}
                                               : Vec2{double(event.button.x), double(event.button.y)});
    if (motion) {
        // The mouse counts as a finger only while its left button is held, so plain hovering sends
        // nothing.
        if (mouseDown_) director().touchMove(mouseFinger, place);
        return;
    }
    const bool down = event.type == SDL_MOUSEBUTTONDOWN;
    // A press while already pressed, or a release without a press, is dropped, so beginnings and
    // ends come in pairs.
    if (event.button.button != SDL_BUTTON_LEFT || down == mouseDown_) return;
    mouseDown_ = down;
    down ? director().touchBegin(mouseFinger, place) : director().touchEnd(mouseFinger, place);
}

void Input::wheel(const SDL_MouseWheelEvent& event) {
    int x = 0, y = 0;
    SDL_GetMouseState(&x, &y);
    const Vec2 place = window_.toDesign({double(x), double(y)});
    // Scroll views are asked first. Maps get the turn only when no scroll view took it.
    if (!ScrollView::turnWheel(place, event.preciseY)) MapView::turnWheel(place, event.preciseY);
}

// A box holds one line, so a line break becomes a blank.
static void paste() {
    // SDL hands over a copy of the clipboard, which has to be released with SDL_free.
    const std::unique_ptr<char, decltype(&SDL_free)> copied(SDL_GetClipboardText(), SDL_free);
    std::string text = copied ? copied.get() : "";
    // Each control character becomes one blank, so "a\r\nb" gets two. Comparing as unsigned keeps
    // the bytes of UTF-8 letters, which would count as negative in a signed char and be replaced.
    std::ranges::replace_if(
        text, [](unsigned char letter) { return letter < ' '; }, ' ');
    // Takes the same way as typed letters, so listeners can't tell the two apart. An empty
    // clipboard sends an empty text.
    typing().text(text);
}

// Handles only keys that aren't letters to write, since those arrive as SDL_TEXTINPUT.
void Input::key(const SDL_KeyboardEvent& event) {
    using textInput::Key;
    static constexpr std::pair<SDL_Keycode, Key> edits[] = {{SDLK_BACKSPACE, Key::backspace},
                                                            {SDLK_DELETE, Key::remove},
                                                            {SDLK_RETURN, Key::enter},
                                                            {SDLK_KP_ENTER, Key::enter},
                                                            {SDLK_LEFT, Key::left},
                                                            {SDLK_RIGHT, Key::right},
                                                            {SDLK_UP, Key::up},
                                                            {SDLK_DOWN, Key::down},
                                                            {SDLK_HOME, Key::home},
                                                            {SDLK_END, Key::end},
                                                            {SDLK_TAB, Key::tab}};
    const SDL_Keycode code = event.keysym.sym;
    if (event.type == SDL_KEYUP) {
        // Going back waits for the release, because a held key repeats its press but is released
        // once. It works whether or not text is being typed.
        if (code == SDLK_ESCAPE || code == SDLK_AC_BACK) director().backKey();
        return;
    }
    if (!typing().active) return;
    // Ctrl, or the command key on a Mac.
    const bool command = event.keysym.mod & (KMOD_CTRL | KMOD_GUI);
    if (command && code == SDLK_v) return paste();
    if (command && code == SDLK_a) return typing().keys(Key::all);
    // Repeated presses get here too, so holding backspace goes on deleting. Other combinations
    // with Ctrl fall through to this table, and Ctrl with left moves like left alone.
    for (const auto& [from, to] : edits)
        if (code == from) typing().keys(to);
}

// Minimizing and restoring a window call the same handlers as an app's change to and from the
// background. Either handler may be unset.
void Input::window(const SDL_WindowEvent& event) {
    const bool away = event.event == SDL_WINDOWEVENT_MINIMIZED, back = event.event == SDL_WINDOWEVENT_RESTORED;
    if (away && window_.onBackground) window_.onBackground();
    if (back && window_.onForeground) window_.onForeground();
}

namespace textInput {

// Set before the check for a window, so editing keys are let through even when there is none.
void start(const Rect& place) {
    typing().active = true;
    if (!Window::current()) return;
    // In the design y points up, in the window it points down. The corner with the greater y
    // therefore becomes the upper one, which keeps the height positive. SDL uses the rectangle to
    // place things like the list of suggestions beside the text.
    const Vec2 upperLeft = Window::current()->fromDesign({place.x, place.top()});
    const Vec2 lowerRight = Window::current()->fromDesign({place.right(), place.y});
    const SDL_Rect where{static_cast<int>(upperLeft.x), static_cast<int>(upperLeft.y),
                         static_cast<int>(lowerRight.x - upperLeft.x), static_cast<int>(lowerRight.y - upperLeft.y)};
    SDL_SetTextInputRect(&where);
    SDL_StartTextInput();
}

void stop() {
    typing().active = false;
    if (Window::current()) SDL_StopTextInput();
}

bool active() { return typing().active; }

// These return the shared signals themselves, so what is connected here hears exactly what Input
// sends.
host::Signal<const std::string&>& typed() { return typing().text; }
host::Signal<const std::string&, int>& composing() { return typing().composing; }
host::Signal<Key>& keys() { return typing().keys; }

}  // namespace textInput
}  // namespace stage
