#pragma once

#include "engine/core/listeners.h"
#include "engine/core/tasks/task.h"
#include "platform/age/restrictions.h"

#include <optional>
#include <string>
#include <vector>

namespace platform::age_signals {

class IAgeSignalsListener {
public:
    virtual ~IAgeSignalsListener() = default;
    virtual void OnVerified() = 0;
    virtual void OnSupervised(int ageLower, int ageUpper, int androidStatus, int iosDeclaration) = 0;
    virtual void OnUnknown(int reason) = 0;
    virtual void OnError(const std::string& errorMessage) = 0;
};

// The age check: decides once a run whether the player is a supervised minor under a law, and tells features
// what he may not use. Main thread only.
class Controllers {
public:
    // Once the scene is there.
    static void AutoStart();
    // Always ends with a result, which then stays for the run.
    static engine::Task<> CheckAgeAsync();
    static const std::optional<AgeCheckResult>& LastResult();
    // Called once. Who may come too late for it reads LastResult first.
    static engine::Listeners<const AgeCheckResult&>& OnAgeChecked();

    // Before the check the two lean opposite ways: nothing is restricted, yet the player counts as a minor.
    static bool IsRestricted(Restrictions kind);
    static bool IsMinor();

    static SignificantChangeStatus SignificantChange();
    static bool RequiresSignificantChangeConsent() {
        return SignificantChange() != SignificantChangeStatus::Ok;
    }
    // The game has changed in a way that a parent has to approve.
    static void ReportChange(const std::string& changeId, const std::string& updateDescription);
    // Whether that approval is outstanding, when it changes.
    static engine::Listeners<bool>& OnSignificantChangeConsentChanged();

    // These do nothing, and are kept for callers of the older check.
    static void Init() {}
    static void CheckAge(int /*threshold1*/, int /*threshold2*/, int /*threshold3*/) {}
    static void SetListener(IAgeSignalsListener*) {}
    static void SetTargetLocales(const std::vector<std::string>&) {}
};

}  // namespace platform::age_signals
