#pragma once

#include "engine/device/device_language.h"
#include "platform/remote_config/common_config.h"

#include <map>
#include <string_view>

namespace platform::remote_config {

// The newest version in the store, and the texts of the alert that offers it. Any of them may be empty.
class StoreUpdate final : public CommonConfig {
public:
    static constexpr const char* Key = "StoreUpdate";

    const std::string& Version() const { return version; }
    bool IsOptionalUpdate() const { return isOptionalUpdate; }
    const std::string& Title() const { return title; }
    const std::string& Message() const { return message; }
    const std::string& Button() const { return button; }
    const std::string& Custom() const { return custom; }

    // Whether it is newer than the installed version. False when either is no DottedVersion.
    bool IsUpdateNeeded(const std::string& clientValue) const override;

    void Fields(engine::JsonFields& fields);

private:
    std::string version;
    bool isOptionalUpdate = false;
    std::string title, message, button, custom;
};

struct StoreUpdateOffer {
    bool isOffered = false;
    std::optional<StoreUpdate> record{};
};

class StoreUpdateHelper {
public:
    static constexpr const char* LastSkippedVersionKey = "last_skipped_version";

    // For the installed version. No failure offers anything, so none holds up the start.
    static engine::Task<StoreUpdateOffer> CheckForStoreUpdateAsync(std::string clientValue);

    // As long as its update is optional, this version isn't offered again.
    static std::string LastSkippedVersion();
    static void SetLastSkippedVersion(const std::string& version);

    // From "English:Hello\nthere|german:Hallo"; entries of another form are left out. Nothing for an empty
    // text.
    static std::optional<std::map<engine::DeviceLanguage, std::string>> ParseLocalizedText(
        std::string_view rawText);
};

}  // namespace platform::remote_config
