/*
 * Declares the receiver for an Android store's answers and the user states that can come with a
 * supervised one. The status arrives as text and is matched against the enumerator names.
 */
#pragma once

#include "engine/device/age_signals.h"

namespace platform::age_signals {

// The spelling is part of the exchange with the store, which is why these names differ in style
// from the other enums.
enum class UserStatus {
    SUPERVISED,
    SUPERVISED_APPROVAL_PENDING,
    SUPERVISED_APPROVAL_DENIED,
    CONSENT_NOT_GRANTED,
    UNKNOWN,
};
// Keep it in step with the enum, in spelling and order.
constexpr std::string_view EnumNames(UserStatus) {
    return "SUPERVISED, SUPERVISED_APPROVAL_PENDING, SUPERVISED_APPROVAL_DENIED, CONSENT_NOT_GRANTED, "
           "UNKNOWN";
}

// Hears an Android store on the plugin's thread, and hands its answers to the main thread.
class ProxyCallback final : public engine::AgeSignalsCallBack {
public:
    void onAccessRequestStarted() override;
    void onAccessRequestFinished() override;
    void onVerified() override;
    void onSupervised(int ageLower, int ageUpper, const std::string& result, const std::string& id,
                      const std::string& mostRecentApprovalDate) override;
    void onUnknown(const std::string& reason) override;
    void onError(const std::optional<std::string>& errorMessage) override;
};

}  // namespace platform::age_signals
