#pragma once

#include "foundation/diagnostics/singleton.h"
#include "platform/profile/profile.h"

#include <deque>
#include <optional>

namespace platform::detail {

// What Profile holds in memory.
struct ProfileState : foundation::Singleton<ProfileState> {
    ProfileState();

    int userLv = Profile::DEFAULT_USER_LV;
    bool keepsLocalLogOn = false;
    std::optional<std::string> vid;
    engine::Moment installTimeUtc;
    std::string installVersion, oldVersion, prefix, eduUserCode;
    double sessionStartTime = 0;
    double extraDailySessionTime = 0;  // up to which today's time has been counted
    bool isCountryDataDownloading = false;
    std::deque<float> fpsHistory;
    Handlers<void()> onCompleteSetUserLv, onSetPrefix, onSetEduUserCode;
};

}  // namespace platform::detail
