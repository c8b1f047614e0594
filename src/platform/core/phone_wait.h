#pragma once

#include "engine/core/frame_loop.h"

#include <functional>

namespace platform {

// How long a service of the phone may keep the game waiting, in seconds.
inline constexpr double phonePatience = 10;

// False when the phone has not answered in time. The frame loop stands still behind a screen of the system,
// so the player has all the time that he wants.
inline engine::Task<bool> WaitForPhone(std::function<bool()> hasAnswered, double seconds = phonePatience) {
    const engine::FrameLoop& loop = engine::FrameLoop::Current();
    const double end = loop.UnscaledTime() + seconds;
    co_await engine::WaitUntil([&] { return hasAnswered() || loop.UnscaledTime() >= end; });
    co_return hasAnswered();
}

}  // namespace platform
