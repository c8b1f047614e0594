#pragma once

#include "backend/link/in_process_network.h"
#include "engine/core/clock.h"
#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "engine/device/desktop/desktop_phone.h"
#include "engine/scene/scene.h"

#include <string>
#include <string_view>
#include <vector>

#include <gmock/gmock.h>

namespace platform {

// The platform's surroundings on a virtual clock: a phone, preferences, the back end, an empty scene and a
// build for the phone's store. Change the phone's facts before the first call into the platform.
class PlatformTest : public testing::Test {
protected:
    PlatformTest();
    ~PlatformTest() override;

    // What the program does before its first screen, with a PlatformContext as the last module.
    void StartPlatform();
    // The game ends and is started again: only the preferences and the phone stay.
    void Restart();
    // The phone is switched off and on: before a restart of the game.
    void Reboot();
    template <typename T>
    T Await(engine::Task<T> task) {
        loop.RunUntil([&] { return task.IsDone(); });
        return task.Result();
    }
    // How many entries of the console hold the text.
    int TimesLogged(std::string_view text) const;

    std::vector<std::string> console;
    engine::FrameLoop loop{engine::MakeVirtualClock()};
    engine::VirtualTime time{engine::Moment(std::chrono::year(2025) / 3 / 1, std::chrono::hours(12))};
    engine::DesktopPhone phone;
    engine::Preferences preferences;
    backend::Backend servers;
    backend::InProcessNetwork network{servers};
    engine::SceneAssets assets;
    engine::Scene scene{assets};

private:
    void BeginRun();

    engine::Subscription listening;
};

}  // namespace platform
