/*
 * Opens what the engine draws on through SDL: a window with a renderer, or a surface in memory
 * with a software renderer. OpenWindow fits the size to the screen, opens a hidden window, looks
 * at the renderer that SDL chose and opens both again in software if the chip is only imitated.
 * The other methods tell the two kinds apart by whether there is a window, and ask the renderer
 * for sizes in pixels.
 */
#include "engine/graphics/display.h"

#include "engine/graphics/texture.h"

#include <algorithm>
#include <array>
#include <stdexcept>
#include <string_view>

#include <SDL.h>
#include <SDL_image.h>
#include <fmt/format.h>

namespace engine {
namespace {

[[noreturn]] void Fail(const char* what) {
    throw std::runtime_error(fmt::format("{}: {}", what, SDL_GetError()));
}

// How much of the wanted size the screen has room for, with the window's title bar.
double RoomFor(int width, int height) {
    // Taken off the height, as the usable bounds know nothing of the window's frame.
    constexpr int titleBar = 40;
    SDL_Rect usable;
    // Without an answer the wanted size stays as it is.
    if (SDL_GetDisplayUsableBounds(0, &usable) != 0) return 1;
    // A window of 1000 by 2000 on a usable area of 1920 by 1040 gets min(1, 1.92, 0.5), so it
    // opens at 500 by 1000. The 1 keeps a small window from growing.
    return std::min(
        {1.0, static_cast<double>(usable.w) / width, static_cast<double>(usable.h - titleBar) / height});
}

// A machine without a graphics chip does the chip's work by itself, which takes it several times as long as
// MemoryCanvas.
bool IsChipImitated(SDL_Renderer* renderer) {
    SDL_RendererInfo info;
    if (SDL_GetRendererInfo(renderer, &info) != 0 || !std::string_view(info.name).starts_with("opengl"))
        return false;
    constexpr unsigned nameOfRenderer = 0x1f01;
    using GetString = const char* (*)(unsigned);
    // Asked of SDL, so the program needn't link with OpenGL. The answer is about the current
    // context, which is the one that the renderer has just made.
    const auto getString = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
    const char* const name = getString ? getString(nameOfRenderer) : nullptr;
    return name && std::ranges::any_of(std::array{"llvmpipe", "softpipe", "SwiftShader", "Software"},
                                       [shown = std::string_view(name)](const char* imitation) {
                                           return shown.find(imitation) != shown.npos;
                                       });
}

}  // namespace

Display Display::OpenWindow(const std::string& title, int width, int height) {
    // SDL counts these calls. This hold lasts until the function ends, by return or throw, while
    // each window takes one of its own in Open.
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) Fail("There is no screen");
    Display display;
    // Until the window has its own hold on it.
    const std::unique_ptr<Display, void (*)(Display*)> video(
        &display, [](Display*) { SDL_QuitSubSystem(SDL_INIT_VIDEO); });
    // Where there is none SDL draws for nobody, which looks as if the game did not start.
    if (SDL_GetCurrentVideoDriver() == std::string_view("offscreen") && !SDL_getenv("SDL_VIDEODRIVER"))
        throw std::runtime_error("There is no screen to open a window on");
    // A window that is drawn on in memory would otherwise be shown by way of the chip, or its imitation.
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    const double room = RoomFor(width, height);
    width = static_cast<int>(width * room);
    height = static_cast<int>(height * room);
    display.Open(title, width, height, 0);
    // A driver that was chosen by the hint is kept, even if it is an imitation.
    if (!SDL_GetHint(SDL_HINT_RENDER_DRIVER) && IsChipImitated(display.renderer.get())) {
        // A window that has served one kind doesn't take the other.
        display.renderer.reset();
        // Gives back the window's hold on the video system, which keeps running only because of
        // the hold taken at the start.
        display.window.reset();
        display.Open(title, width, height, SDL_RENDERER_SOFTWARE);
    }
    // Shown only now, so that the player doesn't see a first window vanish and a second one
    // appear.
    SDL_ShowWindow(display.window.get());
    return display;
}

void Display::Open(const std::string& title, int width, int height, std::uint32_t rendererKind) {
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) Fail("There is no screen");
    SDL_Window* const opened =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                         SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | SDL_WINDOW_HIDDEN);
    if (!opened) Fail("Can't open a window");
    // The window must be gone before its hold on the video system is given back, since the last
    // one to go shuts that system down.
    window = {opened, [](SDL_Window* open) {
                  SDL_DestroyWindow(open);
                  SDL_QuitSubSystem(SDL_INIT_VIDEO);
              }};
    // With -1 SDL takes the first driver that fits the flags, and a kind of 0 leaves the choice
    // open. Vertical sync makes Present wait for the screen.
    SDL_Renderer* const made =
        SDL_CreateRenderer(opened, -1, rendererKind | Uint32{SDL_RENDERER_PRESENTVSYNC});
    if (!made) Fail("Can't draw on the window");
    renderer = {made, SDL_DestroyRenderer};
}

Display Display::InMemory(int width, int height) {
    Display display;
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888);
    if (!surface) Fail("Can't make a picture to draw on");
    // The renderer draws into this surface without owning it, so the display has to keep it for as
    // long as it draws.
    display.picture = {surface, [](void* made) { SDL_FreeSurface(static_cast<SDL_Surface*>(made)); }};
    SDL_Renderer* renderer = SDL_CreateSoftwareRenderer(surface);
    if (!renderer) Fail("Can't draw on a picture");
    display.renderer = {renderer, SDL_DestroyRenderer};
    return display;
}

void Display::SetIcon(const Texture& icon) {
    std::vector<std::uint8_t> pixels = icon.Pixels();
    // The surface borrows the pixels instead of copying them, so the vector has to outlive it.
    // Each row is four bytes a pixel, without padding.
    const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> surface(
        SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), icon.Width(), icon.Height(), 32, icon.Width() * 4,
                                           SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);
    if (window && surface && !pixels.empty()) SDL_SetWindowIcon(window.get(), surface.get());
}

int Display::PixelWidth() const {
    int width = 0;
    // The renderer is asked and not the window, whose size may be counted in points. After a
    // failure the 0 stays.
    SDL_GetRendererOutputSize(renderer.get(), &width, nullptr);
    return width;
}

int Display::PixelHeight() const {
    int height = 0;
    SDL_GetRendererOutputSize(renderer.get(), nullptr, &height);
    return height;
}

float Display::PixelsPerPoint() const {
    int width = 0;
    if (window) SDL_GetWindowSize(window.get(), &width, nullptr);
    // A window 800 points wide with 1600 pixels gives 2. A picture in memory has no points and
    // gives 1.
    return width > 0 ? static_cast<float>(PixelWidth()) / static_cast<float>(width) : 1;
}

SDL_Surface* Display::Picture() const {
    if (!window) return static_cast<SDL_Surface*>(picture.get());
    SDL_RendererInfo info;
    // A renderer on the chip has no pixels in memory that could be handed out.
    if (SDL_GetRendererInfo(renderer.get(), &info) != 0 || !(info.flags & SDL_RENDERER_SOFTWARE))
        return nullptr;
    SDL_Surface* const surface = SDL_GetWindowSurface(window.get());
    const Uint32 format = surface ? surface->format->format : Uint32{SDL_PIXELFORMAT_UNKNOWN};
    // Both formats keep red, green and blue in the same bits, so a caller can treat them alike;
    // any other gives nothing.
    return format == SDL_PIXELFORMAT_ARGB8888 || format == SDL_PIXELFORMAT_XRGB8888 ? surface : nullptr;
}

bool Display::IsHidden() const {
    return window && (SDL_GetWindowFlags(window.get()) & (SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED));
}

void Display::Present() {
    SDL_RenderPresent(renderer.get());
}

bool Display::Save(const std::filesystem::path& file) const {
    const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> shot(
        SDL_CreateRGBSurfaceWithFormat(0, PixelWidth(), PixelHeight(), 32, SDL_PIXELFORMAT_ARGB8888),
        SDL_FreeSurface);
    // The surface is checked before its fields are read, and a failure at any step skips the rest
    // and gives false.
    return shot &&
           SDL_RenderReadPixels(renderer.get(), nullptr, shot->format->format, shot->pixels, shot->pitch) ==
               0 &&
           IMG_SavePNG(shot.get(), file.c_str()) == 0;
}

}  // namespace engine
