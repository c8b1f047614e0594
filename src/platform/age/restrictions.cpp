/*
 * Looks up the law for a region, reads the phone's region and turns restrictions and results into
 * text for logs. Region codes are compared without regard to case, so "br" finds the entry for
 * "BR".
 */
#include "platform/age/restrictions.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/enum_names.h"
#include "foundation/extensions/format.h"
#include "platform/device/native_interface.h"

#include <algorithm>

namespace platform::age_signals {

std::string NamesOf(Restrictions restrictions) {
    std::string names;
    for (const Restrictions kind : engine::EnumValues<Restrictions>()) {
        if (ShareAFlag(restrictions, kind)) names += (names.empty() ? "" : ", ") + engine::EnumName(kind);
    }
    // None has no bit and shares none with any kind, so the loop skips it and its name has to come
    // from here. Coppa, 1 + 64 = 65, gives "TargetedAds, UmpPopup".
    return names.empty() ? engine::EnumName(restrictions) : names;
}

std::optional<StoreApiLaw> RestrictionPresets::LawOf(std::string_view region) {
    for (const auto& [code, law] : StoreApiRegulations) {
        if (engine::EqualsIgnoringCase(code, region)) return law;
    }
    return std::nullopt;
}

std::string RegionHelper::CurrentLocale() {
    return NativeInterface::GetCurrentLocaleID();
}

bool RegionHelper::IsTarget(std::span<const std::string_view> regions) {
    const std::string locale = CurrentLocale();
    // An empty locale matches nothing, whatever the list holds.
    return !locale.empty() && std::ranges::any_of(regions, [&](std::string_view region) {
        return engine::EqualsIgnoringCase(region, locale);
    });
}

std::string AgeCheckResult::ToString() const {
    return foundation::Format(
        "AgeCheckResult(IsCompleted={0}, IsMinor={1}, Restrictions={2}, SignificantChange={3})", isCompleted,
        isMinor, NamesOf(restrictions), engine::EnumName(significantChange));
}

}  // namespace platform::age_signals
