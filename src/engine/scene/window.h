#pragma once

#include "engine/core/frame_loop.h"
#include "engine/graphics/display.h"
#include "engine/graphics/sprite.h"

#include <optional>
#include <string>

union SDL_Event;

namespace engine {

enum class Care;
class Painter;
class Scene;

// Where nobody watches, drawing every frame is time lost.
enum class Redraw { EachFrame, OnRequest };

// Shows a scene on a display once a frame, and tells it of fingers, mouse, keys and changes of the screen.
class Window {
public:
    Window(Display display, Scene& scene, Redraw redraw = Redraw::EachFrame);
    ~Window();

    // The one made last, if it is still there.
    static Window* Current();

    const Display& Shown() const { return display; }
    void SetRedraw(Redraw when) { redraw = when; }
    // Draws the scene as it is now. False when the file can't be written.
    bool SavePicture(const std::filesystem::path& file);

    static bool IsKeyName(const std::string& name);
    // As the keyboard does it.
    void PressKey(const std::string& name);
    // Lets the screen pass for a phone's with a notch and a system bar, which cover that many design units.
    void SetNotch(Borders covered);
    // Width by height. A wider window shows the scene in its middle, between two bars.
    void SetWidestShape(float ratio);
    // Lends the bars' room to a scene that can use it, or takes it back.
    void LendBars(bool areLent);

private:
    void ReadEvents();
    void ReadEvent(const SDL_Event& event);
    void ReadWindowEvent(int event);
    void Show();
    void Draw(Care care);
    void DrawNotch(Painter& painter) const;
    void FitScreen();
    void SetScreen(int width, int height);
    // In pixels, of each.
    int BarWidth() const;

    Display display;
    Scene& scene;
    Redraw redraw;
    Borders notch;
    std::optional<float> widestShape;
    bool areBarsLent = false;
    FrameSubscription reading, drawing, waitingInPause;
};

}  // namespace engine
