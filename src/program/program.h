#pragma once

#include "program/options.h"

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

// The composition root: everything that the game runs on, made in order and ended the other way round. It
// leaves nothing behind, so that a test can start the game again on the same data. One lives at a time.
class Program {
public:
    explicit Program(const Options& options);
    ~Program();

    // The game as a player finds it.
    void OpenGame();
    void OpenLevel(int levelIndex, int seed);

    engine::FrameLoop& Loop();
    engine::DesktopPhone& Phone();
    // Unless the game has joined a back end that runs alone.
    backend::Backend& Servers();
    engine::Scene& Scene();
    engine::Window& Window();
    // Of a driven game.
    engine::VirtualTime& Time();
    // Warnings and errors since the start.
    int WarningCount() const;

private:
    struct Parts;

    std::unique_ptr<Parts> parts;
};

}  // namespace program
