#pragma once

#include "engine/core/moment.h"

namespace platform {

// The best time known, kept from run to run. While the phone stays switched on, the time goes on from the
// servers' last answer and is as good as that. Afterwards only the phone's own clock has gone on, and the
// player may have set it: the time is a guess then.
struct KnownTime {
    static constexpr const char* Key = "KNOWN_TIME";
    // By how much the true time is ahead of the phone's clock.
    static constexpr const char* GapTotalSecondsKey = "GAP_TOTAL_SECONDS";

    static KnownTime Recall();
    // The caller saves the preferences.
    void Remember() const;

    engine::Moment utc;
    bool isTrusted = false;
    // By how much it is ahead of what was guessed first, since the phone was switched on.
    engine::TimeSpan correction{};
};

}  // namespace platform
