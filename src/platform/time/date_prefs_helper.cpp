#include "platform/time/date_prefs_helper.h"

#include "engine/core/preferences.h"
#include "foundation/extensions/date_text.h"
#include "platform/time/client_time.h"
#include "platform/time/time_helper.h"

namespace platform {
namespace {

engine::DateTime StandardToday() {
    return DatePrefsHelper::GetStandardTime().Midnight();
}

std::string UtcOffsetKey(const std::string& key) {
    return key + "_UTC_OFFSET_MINUTES";
}

void ResetCount(const std::string& key, const std::string& dateKey, int count) {
    DatePrefsHelper::SetDidToday(dateKey, true);
    engine::Preferences::Current().SetInt(key, count);
}

}  // namespace

engine::DateTime DatePrefsHelper::GetStandardTime() {
    return ClientTime::GetClientTime().ToLocal();
}

engine::DateTime DatePrefsHelper::GetSavedDateTime(const std::string& key) {
    return foundation::ParseDateTime(engine::Preferences::Current().GetString(key), SavedDateFormat)
        .value_or(engine::DateTime());
}

void DatePrefsHelper::SetDateTime(const std::string& key, engine::DateTime localTime) {
    engine::Preferences::Current().SetString(key, foundation::ToText(localTime, SavedDateFormat));
    engine::Preferences::Current().DeleteKey(UtcOffsetKey(key));
}

bool DatePrefsHelper::GetDidToday(const std::string& key) {
    return GetSavedDateTime(key).Midnight() == StandardToday();
}

bool DatePrefsHelper::GetDidThisWeek(const std::string& key) {
    return TimeHelper::IsOnSameWeekBetween(GetSavedDateTime(key), GetStandardTime());
}

bool DatePrefsHelper::GetDidWithinTime(const std::string& key, engine::TimeSpan span) {
    return span > GetTimeSince(key);
}

engine::TimeSpan DatePrefsHelper::GetTimeSince(const std::string& key) {
    const engine::Preferences& preferences = engine::Preferences::Current();
    const engine::DateTime saved = GetSavedDateTime(key);
    if (saved.IsZero()) return engine::TimeSpan::max();
    const std::string offsetKey = UtcOffsetKey(key);
    const engine::Moment done =
        preferences.HasKey(offsetKey)
            ? engine::Moment::FromUtc(saved) - std::chrono::minutes(preferences.GetInt(offsetKey))
            : engine::Moment::FromLocal(saved);
    const engine::TimeSpan since = ClientTime::GetClientTime() - done;
    return since < -TimeHelper::BetweenFarthestZones ? engine::TimeSpan::max() : since;
}

void DatePrefsHelper::SetDidToday(const std::string& key, bool did) {
    SetDateTime(key, did ? StandardToday() : engine::DateTime());
}

void DatePrefsHelper::SetDidNow(const std::string& key, bool did) {
    if (!did) return SetDateTime(key, {});
    const engine::Moment now = ClientTime::GetClientTime();
    SetDateTime(key, now.ToLocal());
    const auto offset = std::chrono::round<std::chrono::minutes>(now.LocalOffset());
    engine::Preferences::Current().SetInt(UtcOffsetKey(key), static_cast<int>(offset.count()));
}

int DatePrefsHelper::GetCountToday(const std::string& key, int defaultValue) {
    const std::string dateKey = key + "_LAST_DATE_CHECK_KEY";
    if (GetSavedDateTime(dateKey) < StandardToday()) ResetCount(key, dateKey, defaultValue);
    return engine::Preferences::Current().GetInt(key, defaultValue);
}

void DatePrefsHelper::SetCountToday(const std::string& key, int count) {
    engine::Preferences::Current().SetInt(key, count);
}

void DatePrefsHelper::AddCountToday(const std::string& key, int howMany) {
    SetCountToday(key, GetCountToday(key) + howMany);
}

int DatePrefsHelper::GetCountThisWeek(const std::string& key, int defaultValue) {
    const std::string dateKey = key + "_이번주대표날짜키";
    if (!GetDidThisWeek(dateKey)) ResetCount(key, dateKey, defaultValue);
    return engine::Preferences::Current().GetInt(key, defaultValue);
}

}  // namespace platform
