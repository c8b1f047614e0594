#include "platform/remote_config/store_update.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/parse_number.h"
#include "engine/core/preferences.h"
#include "foundation/extensions/replace_all.h"
#include "foundation/settings/dotted_version.h"

namespace platform::remote_config {
namespace {

using engine::DeviceLanguage;

std::optional<DeviceLanguage> ParseLanguage(std::string_view nameOrNumber) {
    if (const auto number = engine::ParseNumber(nameOrNumber)) return DeviceLanguage(*number);
    for (int number = 0; number <= static_cast<int>(DeviceLanguage::Unknown); ++number) {
        const auto language = DeviceLanguage(number);
        if (engine::EqualsIgnoringCase(engine::NameOf(language), nameOrNumber)) return language;
    }
    return std::nullopt;
}

}  // namespace

bool StoreUpdate::IsUpdateNeeded(const std::string& clientValue) const {
    const auto inStore = foundation::DottedVersion::TryParse(version);
    const auto installed = foundation::DottedVersion::TryParse(clientValue);
    return inStore && installed && *inStore > *installed;
}

void StoreUpdate::Fields(engine::JsonFields& fields) {
    fields("version", version);
    fields("isOptionalUpdate", isOptionalUpdate);
    fields("title", title);
    fields("message", message);
    fields("button", button);
    fields("custom", custom);
}

engine::Task<StoreUpdateOffer> StoreUpdateHelper::CheckForStoreUpdateAsync(std::string clientValue) {
    const auto record = co_await CommonConfigHelper::GetConfigAsync<StoreUpdate>(StoreUpdate::Key);
    if (!record) co_return StoreUpdateOffer();
    const bool isSkipped = record->IsOptionalUpdate() && record->Version() == LastSkippedVersion();
    co_return StoreUpdateOffer{!isSkipped && record->IsUpdateNeeded(clientValue), record};
}

std::string StoreUpdateHelper::LastSkippedVersion() {
    return engine::Preferences::Current().GetString(LastSkippedVersionKey);
}

void StoreUpdateHelper::SetLastSkippedVersion(const std::string& version) {
    engine::Preferences::Current().SetString(LastSkippedVersionKey, version);
    engine::Preferences::Current().Save();
}

std::optional<std::map<DeviceLanguage, std::string>> StoreUpdateHelper::ParseLocalizedText(
    std::string_view rawText) {
    if (rawText.empty()) return std::nullopt;
    std::map<DeviceLanguage, std::string> texts;
    for (const std::string_view entry : engine::Split(rawText, '|')) {
        const size_t colon = entry.find(':');
        if (colon == entry.npos) continue;
        if (const auto language = ParseLanguage(engine::Trim(entry.substr(0, colon))))
            foundation::ReplaceAll(texts[*language] = entry.substr(colon + 1), "\\n", "\n");
    }
    return texts;
}

}  // namespace platform::remote_config
