/*
 * Gives list tests a scene on a virtual clock, the registered components, a finger to drag with
 * and a record of the console. A drag is a Pull, an optional hold and a Lift, each of which runs
 * frames, so moving lists advance as they would under a real touch.
 */
#pragma once

#include "engine/core/resources.h"
#include "engine/motion/motion.h"
#include "engine/scene/components.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/ui/components.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/singleton.h"
#include "ui/components.h"

#include <gmock/gmock.h>

namespace ui {

// A scene with the game's templates, and a finger.
class ListsTest : public testing::Test {
protected:
    // Components are registered before a test can create anything from a template that names them.
    ListsTest() {
        foundation::Debugger::OnRuntimeMethodLoad();
        engine::RegisterSceneComponents();
        engine::RegisterUiComponents();
        RegisterUiFrameworkComponents();
    }

    // In ten steps, with the finger still down.
    void Pull(engine::Vec2 from, engine::Vec2 to) {
        scene.Input().TouchDown(1, from);
        loop.RunFrame();
        // The way is spread over ten frames, so a list sees a steady movement and not a single
        // jump; the last step lands on the target itself.
        for (float step = 1; step <= 10; ++step) {
            scene.Input().TouchMove(1, from + (to - from) * step / 10);
            loop.RunFrame();
        }
    }
    void Lift(engine::Vec2 place) {
        scene.Input().TouchUp(1, place);
        // One second gives a list time to glide to rest before the test reads it.
        loop.RunFor(1);
    }
    void Drag(engine::Vec2 from, engine::Vec2 to, double holdSeconds = 0) {
        Pull(from, to);
        if (holdSeconds > 0) loop.RunFor(holdSeconds);
        Lift(to);
    }
    engine::SceneObject& Create(std::string_view name, engine::SceneObject& parent) {
        return *assets.templates.Create(name, parent);
    }
    long Logged(std::string_view text) const {
        return std::ranges::count_if(
            console, [text](const std::string& entry) { return entry.find(text) != entry.npos; });
    }

    std::vector<std::string> console;
    // Listening starts before the scene is built, so messages from its construction are recorded
    // too.
    engine::Subscription listening = engine::Console::Listen(
        [this](engine::ConsoleEntry, std::string_view text) { console.emplace_back(text); });
    engine::FrameLoop loop{engine::MakeVirtualClock()};
    engine::Motion motion{engine::Resources::Root()};
    engine::SceneAssets assets{engine::Resources::Root()};
    // Members are destroyed in reverse order, so this one goes after the scene and before the
    // assets.
    foundation::SingletonsEnd singletonsEnd;
    engine::Scene scene{assets};
    engine::SceneObject& root = scene.Root();
};

}  // namespace ui
