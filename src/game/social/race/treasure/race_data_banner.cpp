#include "game/social/race/treasure/race_data_banner.h"

#include "engine/core/frame_loop.h"

namespace game {

void RaceDataBanner::WhenEnabled() {
    listening = VantrellRaceHelper::OnVantrellRaceDataCalled().Add(
        [this](const SharedRaceData& data) { SetData(data); });
    StartRoutine(Fetch());
}

// Not within the hook: a cached answer comes at once, and may switch the banner off again.
engine::Task<> RaceDataBanner::Fetch() {
    co_await engine::NextFrame();
    co_await VantrellRaceHelper::GetVantrellRaceDataAsync(RaceFetch::Cached);
    if (!VantrellRaceHelper::GetMyData()) co_await VantrellRaceHelper::Reward().PayLost();
}

}  // namespace game
