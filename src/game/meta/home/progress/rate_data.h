#pragma once

#include "engine/core/date_time.h"

namespace game {

// Decides when the player is asked whether he enjoys the game: once in twenty levels and in a week at most,
// and never again when he has rated it or written to us.
class RateData {
public:
    static constexpr int AvailableLevel = 20;
    static constexpr const char* DidRateOrFeedbackKey = "DID_RATE";
    static constexpr const char* NextShowLevelKey = "NextShowLevelKey";
    static constexpr const char* DidRateShowDateKey = "DAILY_RATE_SHOW_DATE";

    static bool DidRateOrFeedback();
    static void SetDidRateOrFeedback(bool did);
    // The question is due while so many runs of twenty levels are cleared. 0 while none is planned.
    static int NextShowEpisode();
    static void SetNextShowEpisode(int episode);
    // Local; zero when he was never asked.
    static engine::DateTime ShownPopupDate();
    static void SetShownPopupDate(engine::DateTime date);

    // The first time that the player has come far enough, it only plans the question.
    static bool CanShowRatePopup();
    static bool IsAvailableDate();
    static void SetNextShowLevel();
    // He is being asked.
    static void SetShowRate();
};

}  // namespace game
