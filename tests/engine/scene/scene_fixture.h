#pragma once

#include "engine/core/console.h"
#include "engine/scene/scene.h"

#include <gtest/gtest.h>

namespace engine {

// A scene on a virtual clock, with an empty library, that notes what the console hears.
class SceneTest : public testing::Test {
protected:
    std::vector<std::string> console;
    std::vector<std::string> log;  // for what tests note; components write to it until the scene has gone
    FrameLoop loop{MakeVirtualClock(0.1)};
    SceneAssets assets;
    Scene scene{assets};
    SceneObject& root = scene.Root();

private:
    Subscription listening =
        Console::Listen([this](ConsoleEntry, std::string_view text) { console.emplace_back(text); });
};

}  // namespace engine
