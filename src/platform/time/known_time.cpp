#include "platform/time/known_time.h"

#include "engine/core/clock.h"
#include "platform/utilities/prefs_util.h"

#include <algorithm>

namespace platform {
namespace {

using engine::Clock;
using engine::Moment;

struct StoredTime {
    void Fields(engine::JsonFields& fields) {
        fields("bootId", bootId);
        fields("utcAtBoot", utcAtBoot);
        fields("guessedUtcAtBoot", guessedUtcAtBoot);
        fields("isTrusted", isTrusted);
        fields("lastTrusted", lastTrusted);
    }
    static StoredTime Load() {
        return PrefsUtil::GetObject<StoredTime>(KnownTime::Key).value_or(StoredTime());
    }

    std::string bootId;
    Moment utcAtBoot, guessedUtcAtBoot;
    bool isTrusted = false;
    Moment lastTrusted;
};

// The phone's clock has run on through a restart, with the error that it had, unless somebody has set it
// meanwhile. The true time can't lie before the last trusted one.
Moment Guess(Moment lastTrusted) {
    constexpr float longestGap = 1e10f;  // of a damaged number, a much larger one would leave the calendar
    const std::chrono::duration<double> gap(std::clamp(
        engine::Preferences::Current().GetFloat(KnownTime::GapTotalSecondsKey), -longestGap, longestGap));
    const Moment phonesTime = Clock::UtcNow();
    const Moment corrected = phonesTime + std::chrono::round<engine::TimeSpan>(gap);
    return corrected >= lastTrusted ? corrected : std::max(phonesTime, lastTrusted);
}

}  // namespace

KnownTime KnownTime::Recall() {
    const StoredTime stored = StoredTime::Load();
    if (!stored.bootId.empty() && stored.bootId == Clock::BootId())
        return {stored.utcAtBoot + Clock::TimeSinceBoot(), stored.isTrusted,
                stored.utcAtBoot - stored.guessedUtcAtBoot};
    return {Guess(stored.lastTrusted)};
}

void KnownTime::Remember() const {
    const Moment utcAtBoot = utc - Clock::TimeSinceBoot();
    PrefsUtil::SetObject(Key, StoredTime{.bootId = Clock::BootId(),
                                         .utcAtBoot = utcAtBoot,
                                         .guessedUtcAtBoot = utcAtBoot - correction,
                                         .isTrusted = isTrusted,
                                         .lastTrusted = isTrusted ? utc : StoredTime::Load().lastTrusted});
    const std::chrono::duration<float> gap = utc - Clock::UtcNow();
    engine::Preferences::Current().SetFloat(GapTotalSecondsKey, gap.count());
}

}  // namespace platform
