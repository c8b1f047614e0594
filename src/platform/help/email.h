#pragma once

#include "platform/help/ad_report.h"
#include "platform/help/helpable.h"

namespace platform {

// Opens the phone's mail program with a letter to support, whose subject tells build, device and player. All
// objects share their metadata.
class Email final : public IHelpable {
public:
    // The only metadata that a letter carries.
    static constexpr const char* OSTRANE_USER_ID_KEY = "ostrane_user_id";

    // The setting of that name in the Configuration.
    static std::string SupportEmail();
    // About the ad that was viewed last.
    static void SendAdReport(AdReportReason reason);

    void Initialize() override;
    void ShowHelp() override { ShowContact(); }
    void ShowContact() override;
    void SetCustomMetaData(const std::string& key, const std::string& value) override;
};

}  // namespace platform
