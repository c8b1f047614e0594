#pragma once

#include "platform/ump/ump_helper.h"

#include <string>

namespace platform {

// UmpHelper's implementation on the phone's UserMessaging. All instances share their state. A platform that
// doesn't answer counts as one that failed; what is thrown is left to UmpHelper.
class AdMobUmpConsent final : public IUmpConsent, public IUmpPrivacyOptions {
public:
    // Once, at the start: updates the platform as soon as the player's age is known, and loads the form.
    static void Load();
    // How far that has come.
    static UmpStatusType Status();
    static std::string Message();

    UmpTask Show() override;
    // With a fresh update and form, which leave Status as it is.
    UmpTask ShowAgain() override;
    bool IsUsPrivacyOptionsRequired() const override;
    UmpTask ShowPrivacyOptionsAsync() override;
};

}  // namespace platform
