#pragma once

#include "engine/core/tasks/task.h"
#include "platform/age/restrictions.h"

#include <optional>
#include <string>

namespace platform::age_signals {

inline constexpr const char* analyticsEventName = "AgeSignals";

// Asks the phone's store for the player's age; the answers end up in the Model.
class PlatformSignalChecker {
public:
    static constexpr int DefaultIosThreshold = 18;
    static constexpr int MaxRetryCount = 3;
    static constexpr double RetryDelaySeconds = 1;

    static bool Init();
    static bool IsInit();
    // Ends with the decision, or when the store has had its time.
    static engine::Task<> CheckAge();
    // Asks once more after a pause, unless the run's retries are used up.
    static bool TryRetry();
    // Only an iPhone asks the parents for the game; the Android stores do so by themselves.
    static void RequestSignificantChangeConsent(const std::string& updateDescription);

    // Of the country that the phone is set to.
    static bool IsTarget() { return TryGetActiveLaw().has_value(); }
    static std::optional<StoreApiLaw> TryGetActiveLaw();
    static std::optional<Restrictions> TryGetActivePreset();

    // The store says that the player is supervised. That counts only where there is a law.
    static void DecideOnSupervised(int ageLower, int ageUpper, SignificantChangeStatus significantChange);
};

}  // namespace platform::age_signals
