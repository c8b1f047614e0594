#pragma once

#include "engine/core/listeners.h"
#include "platform/age/restrictions.h"

#include <optional>
#include <string>

namespace platform::age_signals {

enum class AgeSignalUnknownReason {
    Unknown,
    NotEligible,
    DeclinedSharing,
    Declared,
    Other,
    VerificationRequired
};
constexpr std::string_view EnumNames(AgeSignalUnknownReason) {
    return "Unknown, NotEligible, DeclinedSharing, Declared, Other, VerificationRequired";
}

// What the store's last answer comes to: a supervised minor in a region with a law, or not. Main thread only.
class Model {
public:
    static void Verified();
    static void Supervised(int ageLower, int ageUpper, SignificantChangeStatus significantChange);
    static void Unknown(AgeSignalUnknownReason reason);
    static void Error(std::string message);

    static bool IsSupervised();
    static bool IsAgeCheckCompleted();
    // -1 without a bound.
    static int AgeLower();
    static int AgeUpper();
    static std::optional<AgeSignalUnknownReason> UnknownReason();
    static std::optional<std::string> ErrorMessage();
    static SignificantChangeStatus SignificantChange();

    // With the first decision, and each one that differs from the last.
    static engine::Listeners<bool>& OnSupervisedStateChanged();
};

}  // namespace platform::age_signals
