#pragma once

#include "engine/core/tasks/task.h"
#include "platform/ads/ad_units.h"

#include <string>

namespace game {

// The game's one way to a rewarded video.
class RewardVideoAds {
public:
    using Video = platform::promotion::Video;

    // Whether it was watched. Without a network or a video a popup says so; otherwise the callback, if there
    // is one, hears the result first. The zone names the offer, also in its log.
    static engine::Task<bool> ShowVideoAd(std::string zone, Video::CloseCallback callback = {});
    static bool IsAvailableRewardVideoAd();
    static void SendLogOnSuccess();
};

}  // namespace game
