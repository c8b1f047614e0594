#include "engine/core/clock.h"
#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/extensions/date_text.h"
#include "platform/profile/profile_state.h"
#include "platform/utilities/prefs_util.h"

namespace platform {

using detail::ProfileState;
using engine::Preferences;

namespace {

constexpr const char* dailyTimeKey = "DailySessionTime";
constexpr const char* dailyCountKey = "DailySessionCount";
constexpr const char* accumTimeKey = "AccumSessionTime";
constexpr const char* accumCountKey = "AccumSessionCount";
constexpr const char* reportTimeKey = "UserStaticsReportTime";

double GameTime() {
    return engine::FrameLoop::Current().Time();
}

// Stores today's date under the key. False when it was there already.
bool BeginsNewDay(const std::string& dateKey) {
    const std::string today = foundation::ToText(engine::Clock::UtcNow().ToUtc(), "yyyy-MM-dd");
    if (Preferences::Current().GetString(dateKey) == today) return false;
    Preferences::Current().SetString(dateKey, today);
    return true;
}

}  // namespace

float Profile::ElapseTime() {
    return static_cast<float>(GameTime() - ProfileState::Instance().sessionStartTime);
}

void Profile::UpdateSessionStartTime() {
    ProfileState& state = ProfileState::Instance();
    state.sessionStartTime = state.extraDailySessionTime = GameTime();
}

float Profile::DailySessionTime() {
    const Preferences& preferences = Preferences::Current();
    const double counted = std::exchange(ProfileState::Instance().extraDailySessionTime, GameTime());
    const bool goesOn = !BeginsNewDay("DailySessionDate") && preferences.HasKey(dailyTimeKey);
    const float seconds =
        goesOn ? preferences.GetFloat(dailyTimeKey) + static_cast<float>(GameTime() - counted) : ElapseTime();
    PrefsUtil::SetAndSave(dailyTimeKey, seconds);
    return seconds;
}

int Profile::DailySessionCount() {
    if (BeginsNewDay("DailySessionCountDate")) SetDailySessionCount(0);
    return PrefsUtil::GetCount(dailyCountKey);
}

void Profile::SetDailySessionCount(int count) {
    PrefsUtil::SetAndSave(dailyCountKey, count);
}

float Profile::AccumSessionTime() {
    return Preferences::Current().GetFloat(accumTimeKey) + ElapseTime();
}

void Profile::SetAccumSessionTime(float seconds) {
    PrefsUtil::SetAndSave(accumTimeKey, seconds);
}

int Profile::AccumSessionCount() {
    return PrefsUtil::GetCount(accumCountKey);
}

void Profile::SetAccumSessionCount(int count) {
    PrefsUtil::SetAndSave(accumCountKey, count);
}

bool Profile::IsServerReportDate() {
    if (!Preferences::Current().HasKey(reportTimeKey)) return true;
    const std::string text = Preferences::Current().GetString(reportTimeKey);
    if (const auto due = foundation::ParseDateTime(text)) return engine::Clock::Now() > *due;
    foundation::QorviLogger::LogWarning("Profile.IsServerReportDate DateTime Parse error" + text +
                                        ", error message : it is no date");
    return true;
}

}  // namespace platform
