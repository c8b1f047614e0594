#pragma once

#include "engine/core/date_time.h"
#include "platform/ads/ad_units.h"

#include <string>

namespace game {

// Counts the videos that failed to show in this run, by zone, until one is watched. It grants nothing itself.
class VideoShowFailHandleGuide {
public:
    static constexpr int MaxFailCountOnThisTry = 2;

    static void RecordVideoShowResult(platform::promotion::Video::Result result, const std::string& zone);
    static bool IsVideoButtonEnabled(const std::string& zone) {
        return GetFailCount(zone) < MaxFailCountOnThisTry;
    }
    // Whether the player is owed amends: at most once a day.
    static bool IsRewardNeed();
    static void RecordAfterFailRewardGranted();

    static int GetFailCount(const std::string& zone);
    static void AddFailCount(const std::string& zone);
    static void ResetFailCount();
    static engine::DateTime LastTimeRewardGranted();
    static void SetLastTimeRewardGranted(engine::DateTime time);
};

}  // namespace game
