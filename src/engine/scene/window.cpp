#include "engine/scene/window.h"

#include "engine/core/application.h"
#include "engine/graphics/painter.h"
#include "engine/scene/clipboard.h"
#include "engine/scene/scene.h"
#include "engine/scene/typing.h"

#include <algorithm>
#include <cmath>

#include <SDL.h>

namespace engine {
namespace {

// The mouse is a finger like others; real ones have larger numbers.
constexpr int mouseId = 0;
constexpr float notchWidth = 280;

std::string KeyName(SDL_Keycode key) {
    return key == SDLK_AC_BACK ? "Escape" : SDL_GetKeyName(key);
}

bool Pastes(const SDL_Keysym& key) {
    return key.sym == SDLK_v && (key.mod & (KMOD_CTRL | KMOD_GUI));
}

MouseButton ButtonOf(int button) {
    return button == SDL_BUTTON_RIGHT    ? MouseButton::Second
           : button == SDL_BUTTON_MIDDLE ? MouseButton::Middle
                                         : MouseButton::Main;
}

// It shares the picture's pixels. None where there is no picture.
std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> PartOf(SDL_Surface* picture, const SDL_Rect& columns) {
    if (!picture) return {nullptr, SDL_FreeSurface};
    return {SDL_CreateRGBSurfaceWithFormatFrom(static_cast<Uint32*>(picture->pixels) + columns.x,
                                               std::min(columns.w, picture->w - columns.x), picture->h, 32,
                                               picture->pitch, picture->format->format),
            SDL_FreeSurface};
}

}  // namespace

static Window* newestWindow = nullptr;

Window::Window(Display shown, Scene& scene, Redraw redraw)
    : display(std::move(shown)), scene(scene), redraw(redraw) {
    newestWindow = this;
    FitScreen();
    reading = scene.BeforeInput([this] { ReadEvents(); });
    drawing = FrameLoop::Current().On(FramePhase::Draw, [this] { Show(); });
    // The event that ends a pause comes by the same way.
    waitingInPause = FrameLoop::Current().On(FramePhase::Paused, [this] {
        constexpr int longestWait = 200;  // in milliseconds, for whoever has something to send meanwhile
        if (display.IsHidden()) SDL_WaitEventTimeout(nullptr, longestWait);
        ReadEvents();
        Show();
    });
}

Window::~Window() {
    if (newestWindow == this) newestWindow = nullptr;
}

Window* Window::Current() {
    return newestWindow;
}

void Window::Show() {
    if (redraw == Redraw::OnRequest || display.IsHidden()) return scene.Settle();
    Draw(Care::Film);
    display.Present();
}

bool Window::SavePicture(const std::filesystem::path& file) {
    Draw(Care::Still);
    return display.Save(file);
}

bool Window::IsKeyName(const std::string& name) {
    return KeyName(SDL_GetKeyFromName(name.c_str())) == name;
}

void Window::PressKey(const std::string& name) {
    scene.Input().KeyDown(name);
    scene.Input().Type(typing::ByKey(name));
}

void Window::FitScreen() {
    const int width = display.PixelWidth() - 2 * BarWidth(), height = display.PixelHeight();
    if (width == scene.Screen().PixelWidth() && height == scene.Screen().PixelHeight()) return;
    if (width > 0 && height > 0) SetScreen(width, height);
}

void Window::SetScreen(int width, int height) {
    const float scale = ScreenArea(width, height).PixelsPerUnit();
    scene.SetScreen(ScreenArea(
        width, height, {notch.left * scale, notch.top * scale, notch.right * scale, notch.bottom * scale}));
}

void Window::SetNotch(Borders covered) {
    notch = covered;
    SetScreen(scene.Screen().PixelWidth(), scene.Screen().PixelHeight());
}

void Window::SetWidestShape(float ratio) {
    widestShape = ratio;
    FitScreen();
}

void Window::LendBars(bool areLent) {
    areBarsLent = areLent;
    FitScreen();
}

int Window::BarWidth() const {
    if (!widestShape || areBarsLent) return 0;
    const auto widest = static_cast<int>(*widestShape * static_cast<float>(display.PixelHeight()));
    return std::max(0, (display.PixelWidth() - widest) / 2);
}

void Window::ReadEvents() {
    if (!SDL_WasInit(SDL_INIT_EVENTS)) return;
    SDL_Event event;
    while (SDL_PollEvent(&event))
        ReadEvent(event);
    FitScreen();
}

void Window::ReadEvent(const SDL_Event& event) {
    Input& input = scene.Input();
    const ScreenArea& screen = scene.Screen();
    const auto pixel = [](auto x, auto y) { return Vec2{static_cast<float>(x), static_cast<float>(y)}; };
    const auto toWorld = [&](Vec2 inWindow) { return screen.ToWorld(inWindow - pixel(BarWidth(), 0)); };
    const auto mouse = [&](int x, int y) { return toWorld(pixel(x, y) * display.PixelsPerPoint()); };
    const auto finger = [&] {
        return toWorld(Vec2{event.tfinger.x, event.tfinger.y} *
                       pixel(display.PixelWidth(), display.PixelHeight()));
    };
    const int fingerId = static_cast<int>(event.tfinger.fingerId) + 1;
    switch (event.type) {
        case SDL_QUIT:
            Application::Quit();
            break;
        case SDL_WINDOWEVENT:
            ReadWindowEvent(event.window.event);
            break;
        case SDL_APP_WILLENTERBACKGROUND:
        case SDL_APP_DIDENTERFOREGROUND:
            Application::SetPaused(event.type == SDL_APP_WILLENTERBACKGROUND);
            break;
        case SDL_TEXTINPUT:
            input.Type(event.text.text);
            input.Compose({});
            break;
        case SDL_TEXTEDITING:
            input.Compose(event.edit.text);
            break;
        case SDL_KEYDOWN:
            PressKey(KeyName(event.key.keysym.sym));
            if (Pastes(event.key.keysym)) input.Type(typing::ByPasting(Clipboard::Text()));
            break;
        case SDL_KEYUP:
            input.KeyUp(KeyName(event.key.keysym.sym));
            break;
        case SDL_MOUSEWHEEL:
            input.TurnWheel(event.wheel.preciseY);
            break;
        case SDL_FINGERDOWN:
            input.TouchDown(fingerId, finger());
            break;
        case SDL_FINGERMOTION:
            input.TouchMove(fingerId, finger());
            break;
        case SDL_FINGERUP:
            input.TouchUp(fingerId, finger());
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP: {
            // A finger also arrives as a mouse; it is one touch.
            if (event.button.which == SDL_TOUCH_MOUSEID) break;
            const bool down = event.type == SDL_MOUSEBUTTONDOWN;
            const Vec2 position = mouse(event.button.x, event.button.y);
            const MouseButton button = ButtonOf(event.button.button);
            input.SetButton(button, down);
            if (button != MouseButton::Main) break;
            if (down) {
                input.TouchDown(mouseId, position);
            } else {
                input.TouchUp(mouseId, position);
            }
            break;
        }
        case SDL_MOUSEMOTION: {
            if (event.motion.which == SDL_TOUCH_MOUSEID) break;
            const Vec2 position = mouse(event.motion.x, event.motion.y);
            input.MovePointer(position);
            if (event.motion.state & SDL_BUTTON_LMASK) input.TouchMove(mouseId, position);
            break;
        }
        default:
            break;
    }
}

void Window::ReadWindowEvent(int event) {
    if (event == SDL_WINDOWEVENT_MINIMIZED) Application::SetPaused(true);
    if (event == SDL_WINDOWEVENT_RESTORED || event == SDL_WINDOWEVENT_MAXIMIZED)
        Application::SetPaused(false);
    if (event == SDL_WINDOWEVENT_FOCUS_LOST) Application::SetFocused(false);
    if (event == SDL_WINDOWEVENT_FOCUS_GAINED) Application::SetFocused(true);
}

// So that one sees what it would hide.
void Window::DrawNotch(Painter& painter) const {
    const float scale = scene.Screen().PixelsPerUnit(), middle = scene.Screen().ToPixels({}).x;
    const float height = notch.top * scale, corner = height / 2;
    painter.SetTransform({});
    painter.SetOpacity(1);
    painter.SetBlend(Blend::Normal);
    for (float y = 0; y < height; ++y) {
        const float intoCorner = std::max(0.f, y - corner);
        const float half =
            notchWidth / 2 * scale - corner + std::sqrt(corner * corner - intoCorner * intoCorner);
        painter.FillRect({middle - half, y, 2 * half, 1}, black);
    }
}

void Window::Draw(Care care) {
    const int bar = BarWidth();
    const SDL_Rect shown{bar, 0, display.PixelWidth() - 2 * bar, display.PixelHeight()};
    SDL_RenderSetViewport(display.Renderer().get(), &shown);
    // A window's picture is another one after each change of size.
    const auto picture = PartOf(display.Picture(), shown);
    Painter painter(display.Renderer(), picture.get());
    painter.Clear({0.16f, 0.1f, 0.12f, 1});
    painter.SetCare(care);
    scene.Draw(painter);
    DrawNotch(painter);
    SDL_RenderSetViewport(display.Renderer().get(), nullptr);
}

}  // namespace engine
