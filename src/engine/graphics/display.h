#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>

struct SDL_Renderer;
struct SDL_Surface;
struct SDL_Window;

namespace engine {

class Texture;

// What is drawn on: a window, or a picture in memory where there is no screen.
class Display {
public:
    // Smaller, in the same proportions, where the screen has no room for it. Throws std::runtime_error when
    // the system gives no window.
    static Display OpenWindow(const std::string& title, int width, int height);
    static Display InMemory(int width, int height);

    // The window's picture in lists of programs.
    void SetIcon(const Texture& icon);

    int PixelWidth() const;
    int PixelHeight() const;
    // Some systems count a window's places in larger points.
    float PixelsPerPoint() const;
    const std::shared_ptr<SDL_Renderer>& Renderer() const { return renderer; }
    // What is drawn on, if that lies in memory, as it also does for a window without a graphics chip. Valid
    // until the size changes.
    SDL_Surface* Picture() const;

    // Nobody sees it: the player has put the window away.
    bool IsHidden() const;
    // Shows what was drawn.
    void Present();
    // Saves what was drawn since the last Present as a PNG. False when the file can't be written.
    bool Save(const std::filesystem::path& file) const;

private:
    Display() = default;
    void Open(const std::string& title, int width, int height, std::uint32_t rendererKind);

    // The renderer goes first.
    std::shared_ptr<SDL_Window> window;
    std::shared_ptr<void> picture;
    std::shared_ptr<SDL_Renderer> renderer;
};

}  // namespace engine
