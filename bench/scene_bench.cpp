/*
 * Measures what a frame of a busy scene costs, from moving the objects to presenting the picture.
 * Board builds the scene once; its RunFrame then moves the views, changes one text, runs the frame
 * loop, draws and presents, in this order. Both benchmarks go through Frame and differ only in the
 * size of the display in memory, so comparing them separates the filling of pixels from the rest.
 */
#include "engine/graphics/display.h"
#include "engine/graphics/painter.h"
#include "engine/graphics/texture.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/scene.h"

#include <cmath>

#include <benchmark/benchmark.h>
#include <fmt/format.h>

namespace engine {
namespace {

// Makes a picture of one grey with four bytes to a pixel, whose border of 4 pixels has the given
// alpha. The cube of 76 by 80 with alpha 120 is opaque in its inner 68 by 72 pixels only, so its
// border has to be blended.
SpriteRef MakePicture(const char* name, int width, int height, std::uint8_t alpha) {
    std::vector<std::uint8_t> pixels(static_cast<size_t>(width) * height * 4, 200);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            const bool edge = x < 4 || y < 4 || x >= width - 4 || y >= height - 4;
            // Alpha is the last of a pixel's four bytes: for x = 1, y = 0 it is byte 7.
            pixels[(static_cast<size_t>(y) * width + x) * 4 + 3] = edge ? alpha : 255;
        }
    }
    return MakeSprite(name, std::make_shared<Texture>(width, height, pixels));
}

// A busy board: a full background, 200 sprites of a cube's size, each below a view that moves, and 20 texts
// of which some change.
class Board {
public:
    explicit Board(Display shown)
        : display(std::move(shown)), painter(display.Renderer(), display.Picture()) {
        AddDefaultFonts(assets.fonts);
        scene.Root()
            .AddChild("Background")
            .Add<SpriteDrawer>()
            .SetSprite(MakePicture("background", 720, 1280, 255));
        const SpriteRef cube = MakePicture("cube", 76, 80, 120);
        for (int i = 0; i < 200; ++i) {
            SceneObject& view = scene.Root().AddChild("View");
            auto& drawer = view.AddChild("Sprite").Add<SpriteDrawer>();
            drawer.SetSprite(cube);
            drawer.SetSortingLayer("Game");
            views.push_back(&view);
        }
        for (int i = 0; i < 20; ++i) {
            SceneObject& object = scene.Root().AddChild("Text");
            // Four columns at x = -255, -85, 85 and 255, and five rows from y = 300 up to 540.
            object.SetLocalPosition(
                {static_cast<float>(i % 4) * 170 - 255, static_cast<float>(i / 4) * 60 + 300});
            auto& label = object.Add<TextLabel>();
            TextStyle style;
            style.outlineWidth = 3;
            label.SetStyle(style);
            label.SetText("Level 12");
            texts.push_back(&label);
        }
    }

    void RunFrame() {
        ++frame;
        for (size_t i = 0; i < views.size(); ++i) {
            // Rows of nine start 50 apart and fall 5 a frame. At 1100 they wrap from y = -550 back
            // to 550, so a full fall takes 220 frames and the number of sprites stays the same.
            const float fall =
                std::fmod(static_cast<float>(frame) * 5 + static_cast<float>(i / 9) * 50, 1100.0f);
            views[i]->SetLocalPosition({static_cast<float>(i % 9) * 76 - 304, 550 - fall});
        }
        // The first three texts take turns, so each frame has exactly one new text and the other
        // 17 never change.
        texts[frame % 3]->SetText(fmt::format("{}", frame));
        loop.RunFrame();
        scene.Draw(painter);
        display.Present();
    }

private:
    // The order of these members matters: the painter is made from the display, and the scene from
    // the assets.
    Display display;
    Painter painter;
    FrameLoop loop{MakeVirtualClock()};
    SceneAssets assets;
    Scene scene{assets};
    std::vector<SceneObject*> views;
    std::vector<TextLabel*> texts;
    int frame = 0;
};

void Frame(benchmark::State& state, Display display) {
    Board board(std::move(display));
    // One frame before the timing starts keeps the work of the very first frame out of the
    // figures.
    board.RunFrame();
    for (auto _ : state)
        board.RunFrame();
}

void DrawFrame(benchmark::State& state) {
    Frame(state, Display::InMemory(720, 1280));
}
BENCHMARK(DrawFrame)->Unit(benchmark::kMillisecond);

// The same on a single pixel: what remains is the engine's own work, which must stay below a millisecond.
void OwnShare(benchmark::State& state) {
    Frame(state, Display::InMemory(1, 1));
}
BENCHMARK(OwnShare)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace engine
