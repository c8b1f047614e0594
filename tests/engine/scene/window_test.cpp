#include "engine/scene/window.h"

#include "engine/core/application.h"
#include "scene_fixture.h"

#include <SDL.h>

namespace engine {
namespace {

class WindowTest : public SceneTest {
protected:
    static Display Open() {
        SDL_setenv("SDL_VIDEODRIVER", "dummy", 1);
        return Display::OpenWindow("Test", 180, 320);
    }
    static void Send(Uint32 type, const std::function<void(SDL_Event&)>& fill) {
        SDL_Event event{};
        event.type = type;
        fill(event);
        SDL_PushEvent(&event);
    }

    Window window{Open(), scene};
};

TEST_F(WindowTest, AClickCountsInTheFrameThatReadsIt) {
    Send(SDL_MOUSEBUTTONDOWN, [](SDL_Event& event) {
        event.button.button = SDL_BUTTON_LEFT;
        event.button.x = 100;
        event.button.y = 140;
    });
    loop.RunFrame();
    ASSERT_EQ(scene.Input().Touches().size(), 1u);
    EXPECT_EQ(scene.Input().Touches()[0].position, (Vec2{40, 80}));
}

TEST_F(WindowTest, OneThatIsTooWideShowsTheSceneInItsMiddle) {
    window.SetWidestShape(0.375f);
    EXPECT_EQ(scene.Screen().PixelWidth(), 120);
    Send(SDL_MOUSEBUTTONDOWN, [](SDL_Event& event) {
        event.button.button = SDL_BUTTON_LEFT;
        event.button.x = 100;
        event.button.y = 160;
    });
    loop.RunFrame();
    ASSERT_EQ(scene.Input().Touches().size(), 1u);
    EXPECT_NEAR(scene.Input().Touches()[0].position.x, 60, 0.01);
    const int framed = scene.Screen().PixelWidth();
    Window::Current()->LendBars(true);
    EXPECT_GT(scene.Screen().PixelWidth(), framed);
    window.LendBars(false);
    EXPECT_EQ(scene.Screen().PixelWidth(), framed);
}

TEST_F(WindowTest, PassesOnWhatIsTypedAndTheBackKey) {
    Send(SDL_TEXTINPUT, [](SDL_Event& event) { SDL_strlcpy(event.text.text, "né", sizeof event.text.text); });
    for (const SDL_Keycode key : {SDLK_BACKSPACE, SDLK_RETURN, SDLK_AC_BACK})
        Send(SDL_KEYDOWN, [key](SDL_Event& event) { event.key.keysym.sym = key; });
    loop.RunFrame();
    EXPECT_EQ(scene.Input().TypedText(), "né\b\n");
    EXPECT_TRUE(scene.Input().WasKeyPressed("Escape"));
}

TEST_F(WindowTest, PassesOnWhatIsPastedAndWhatIsBeingComposed) {
    SDL_SetClipboardText("a\nb");
    Send(SDL_KEYDOWN, [](SDL_Event& event) { event.key.keysym = {.sym = SDLK_v, .mod = KMOD_LCTRL}; });
    Send(SDL_TEXTEDITING,
         [](SDL_Event& event) { SDL_strlcpy(event.edit.text, "하", sizeof event.edit.text); });
    loop.RunFrame();
    EXPECT_EQ(scene.Input().TypedText(), "a\vb");
    EXPECT_EQ(scene.Input().Composition(), "하");
    Send(SDL_TEXTINPUT, [](SDL_Event& event) { SDL_strlcpy(event.text.text, "한", sizeof event.text.text); });
    loop.RunFrame();
    EXPECT_EQ(scene.Input().Composition(), "");
}

TEST_F(WindowTest, TheGameIsPausedWhileItsWindowIsPutAway) {
    for (const SDL_WindowEventID what : {SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_RESTORED}) {
        Send(SDL_WINDOWEVENT, [what](SDL_Event& event) { event.window.event = what; });
        loop.RunFrame();
        EXPECT_EQ(Application::IsPaused(), what == SDL_WINDOWEVENT_MINIMIZED);
    }
}

TEST_F(WindowTest, AKeyIsReleasedInOneFrameOnly) {
    const Input& input = scene.Input();
    for (const SDL_EventType type : {SDL_KEYDOWN, SDL_KEYUP}) {
        Send(type, [](SDL_Event& event) { event.key.keysym.sym = SDLK_ESCAPE; });
        loop.RunFrame();
        EXPECT_EQ(input.WasAnyKeyPressed() && input.IsAnyKeyHeld(), type == SDL_KEYDOWN);
        EXPECT_EQ(input.WasKeyReleased("Escape"), type == SDL_KEYUP);
    }
    loop.RunFrame();
    EXPECT_FALSE(input.WasKeyReleased("Escape"));
}

TEST_F(WindowTest, ANotchIsKeptOutOfTheSafeArea) {
    window.SetNotch({.top = 60, .bottom = 20});
    loop.RunFrame();
    EXPECT_EQ(scene.Screen().Safe(), (Rect{-360, -620, 720, 1200}));
}

}  // namespace
}  // namespace engine
