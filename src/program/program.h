#pragma once

#include "game/startup/start_road.h"
#include "program/options.h"

#include <functional>
#include <memory>

namespace backend {
class Backend;
}

namespace engine {
class DesktopPhone;
class FrameLoop;
class Scene;
class VirtualTime;
class Window;
}  // namespace engine

namespace program {

// How the frames of a driven game come, in seconds: how long the next one lasts, how long all others do, and
// what has passed since the last.
struct FramePace {
    double next = 1.0 / 60, usual = next;
    double passed = 0;
};

// Everything that the game runs on, made in order and ended the other way round. It
// leaves nothing behind, so that a test can start the game again on the same data. One lives at a time.
class Program {
public:
    explicit Program(const Options& options);
    ~Program();

    // One of these two, once. The main scene opens its own first page unless another way is given. The direct
    // road, which tools take too, runs its frames within the call.
    void OpenGame(game::StartRoad road = game::CurrentStartRoad(), std::function<void()> openFirstPage = {});
    void OpenTool(std::function<void()> open);
    // In the main scene.
    void OpenLevel(int levelIndex, int seed);

    engine::FrameLoop& Loop();
    engine::DesktopPhone& Phone();
    // Unless the game has joined a back end that runs alone.
    backend::Backend& Servers();
    engine::Scene& Scene();
    engine::Window& Window();
    // Of a driven game.
    engine::VirtualTime& Time();
    FramePace& Pace();
    // The next driven game with this data folder runs on a phone that was switched on now.
    void Reboot();
    // Warnings and errors since the start.
    int WarningCount() const;

private:
    struct Parts;

    std::unique_ptr<Parts> parts;
};

}  // namespace program
