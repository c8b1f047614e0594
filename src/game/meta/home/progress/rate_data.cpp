/*
 * Stores when the player was last asked to rate, whether he has answered, and the run of levels in
 * which to ask next. CanShowRatePopup weighs all three; SetShowRate records a question and plans
 * the next.
 */
#include "game/meta/home/progress/rate_data.h"

#include "game/board/storage/prefs_helper.h"
#include "game/meta/home/progress/level_informer.h"
#include "game/meta/sync/data_sync_helper.h"
#include "platform/time/date_prefs_helper.h"

#include <chrono>

namespace game {

bool RateData::DidRateOrFeedback() {
    return PrefsHelper::GetInt(DidRateOrFeedbackKey) == 1;
}

void RateData::SetDidRateOrFeedback(bool did) {
    PrefsHelper::SetInt(DidRateOrFeedbackKey, did ? 1 : 0);
}

int RateData::NextShowEpisode() {
    return PrefsHelper::GetInt(NextShowLevelKey);
}

void RateData::SetNextShowEpisode(int episode) {
    PrefsHelper::SetInt(NextShowLevelKey, episode);
}

engine::DateTime RateData::ShownPopupDate() {
    return platform::DatePrefsHelper::GetSavedDateTime(DidRateShowDateKey);
}

void RateData::SetShownPopupDate(engine::DateTime date) {
    platform::DatePrefsHelper::SetDateTime(DidRateShowDateKey, date);
}

bool RateData::CanShowRatePopup() {
    const int cleared = LevelInformer::CurrentLevelIndex();
    if (DidRateOrFeedback() || cleared < AvailableLevel) return false;
    if (NextShowEpisode() == 0) {
        SetNextShowLevel();
        return false;
    }
    // The run must match exactly: with 2 planned, the question is due from 40 to 59 cleared
    // levels.
    return IsAvailableDate() && NextShowEpisode() == cleared / LevelInformer::EpisodeLevelCount;
}

bool RateData::IsAvailableDate() {
    return !platform::DatePrefsHelper::GetDidWithinTime(DidRateShowDateKey, std::chrono::days(7));
}

// At 20 cleared levels this plans 21 / 20 + 1 = 2. At 39 it plans 40 / 20 + 1 = 3, so the question
// waits for level 60.
void RateData::SetNextShowLevel() {
    SetNextShowEpisode(LevelInformer::GetEpisodeNumber(LevelInformer::CurrentLevelIndex() + 1));
}

void RateData::SetShowRate() {
    platform::DatePrefsHelper::SetDidNow(DidRateShowDateKey, true);
    DataSyncHelper::UploadRateData();
    SetNextShowLevel();
}

}  // namespace game
