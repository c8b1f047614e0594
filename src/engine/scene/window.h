#pragma once

#include "engine/core/frame_loop.h"
#include "engine/graphics/display.h"

#include <string>

union SDL_Event;

namespace engine {

class Scene;

// Shows a scene on a display once a frame, and tells it of fingers, mouse, keys and changes of the screen.
class Window {
public:
    Window(Display display, Scene& scene);

    const Display& Shown() const { return display; }
    // Saves the next picture that is drawn.
    void SaveNextPicture(std::string file) { pictureFile = std::move(file); }

private:
    void ReadEvents();
    void ReadEvent(const SDL_Event& event);
    void ReadWindowEvent(int event);
    void Draw();
    void FitScreen();

    Display display;
    Scene& scene;
    std::string pictureFile;
    FrameSubscription reading, drawing, waitingInPause;
};

}  // namespace engine
