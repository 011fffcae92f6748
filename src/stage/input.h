#pragma once
#include <SDL2/SDL_events.h>

#include <vector>

// Turns events of the system into touches, keys and typed text for the stage.
namespace stage {

class Window;

class Input {
public:
    explicit Input(Window& window) : window_(window) {}
    // Returns false when the player closes the window.
    bool take(const SDL_Event& event);

private:
    void finger(const SDL_TouchFingerEvent& event);
    void mouse(const SDL_Event& event);
    void wheel(const SDL_MouseWheelEvent& event);
    void key(const SDL_KeyboardEvent& event);
    void window(const SDL_WindowEvent& event);

    Window& window_;
    std::vector<SDL_FingerID> fingers_;  // the fingers that are down; the index is the finger's number
    bool mouseDown_ = false;
};

}  // namespace stage
