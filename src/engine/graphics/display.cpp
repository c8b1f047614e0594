#include "engine/graphics/display.h"

#include "engine/graphics/texture.h"

#include <algorithm>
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
    constexpr int titleBar = 40;
    SDL_Rect usable;
    if (SDL_GetDisplayUsableBounds(0, &usable) != 0) return 1;
    return std::min(
        {1.0, static_cast<double>(usable.w) / width, static_cast<double>(usable.h - titleBar) / height});
}

}  // namespace

Display Display::OpenWindow(const std::string& title, int width, int height) {
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) Fail("There is no screen");
    // Where there is none SDL draws for nobody, which looks as if the game did not start.
    if (SDL_GetCurrentVideoDriver() == std::string_view("offscreen") && !SDL_getenv("SDL_VIDEODRIVER"))
        throw std::runtime_error("There is no screen to open a window on");
    Display display;
    const double room = RoomFor(width, height);
    SDL_Window* window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                          static_cast<int>(width * room), static_cast<int>(height * room),
                                          SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!window) Fail("Can't open a window");
    display.window = {window, [](SDL_Window* open) {
                          SDL_DestroyWindow(open);
                          SDL_QuitSubSystem(SDL_INIT_VIDEO);
                      }};
    SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_PRESENTVSYNC);
    if (!renderer) Fail("Can't draw on the window");
    display.renderer = {renderer, SDL_DestroyRenderer};
    return display;
}

Display Display::InMemory(int width, int height) {
    Display display;
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888);
    if (!surface) Fail("Can't make a picture to draw on");
    display.picture = {surface, [](void* made) { SDL_FreeSurface(static_cast<SDL_Surface*>(made)); }};
    SDL_Renderer* renderer = SDL_CreateSoftwareRenderer(surface);
    if (!renderer) Fail("Can't draw on a picture");
    display.renderer = {renderer, SDL_DestroyRenderer};
    return display;
}

void Display::SetIcon(const Texture& icon) {
    std::vector<std::uint8_t> pixels = icon.Pixels();
    const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> surface(
        SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), icon.Width(), icon.Height(), 32, icon.Width() * 4,
                                           SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);
    if (window && surface && !pixels.empty()) SDL_SetWindowIcon(window.get(), surface.get());
}

int Display::PixelWidth() const {
    int width = 0;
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
    return width > 0 ? static_cast<float>(PixelWidth()) / static_cast<float>(width) : 1;
}

SDL_Surface* Display::Picture() const {
    if (!window) return static_cast<SDL_Surface*>(picture.get());
    SDL_RendererInfo info;
    if (SDL_GetRendererInfo(renderer.get(), &info) != 0 || !(info.flags & SDL_RENDERER_SOFTWARE))
        return nullptr;
    SDL_Surface* const surface = SDL_GetWindowSurface(window.get());
    const Uint32 format = surface ? surface->format->format : Uint32{SDL_PIXELFORMAT_UNKNOWN};
    return format == SDL_PIXELFORMAT_ARGB8888 || format == SDL_PIXELFORMAT_XRGB8888 ? surface : nullptr;
}

void Display::Present() {
    SDL_RenderPresent(renderer.get());
}

bool Display::Save(const std::filesystem::path& file) const {
    const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> shot(
        SDL_CreateRGBSurfaceWithFormat(0, PixelWidth(), PixelHeight(), 32, SDL_PIXELFORMAT_ARGB8888),
        SDL_FreeSurface);
    return shot &&
           SDL_RenderReadPixels(renderer.get(), nullptr, shot->format->format, shot->pixels, shot->pitch) ==
               0 &&
           IMG_SavePNG(shot.get(), file.c_str()) == 0;
}

}  // namespace engine
