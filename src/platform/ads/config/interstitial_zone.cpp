/*
 * Gives an interstitial zone its log text and JSON mapping, switches a test variant on in the
 * shared runtime settings, and runs registered zone updaters, each inside a guard of its own.
 */
#include "platform/ads/config/interstitial_zone.h"

#include "engine/core/json/json_record.h"
#include "foundation/extensions/format.h"

namespace platform::promotion {

std::string InterstitialZone::ToString() const {
    return foundation::Format("Zone ({0}) When ({1}) Interval ({2})", Name, engine::EnumName(When), Interval);
}

void InterstitialZone::Fields(engine::JsonFields& fields) {
    // The quoted names are the JSON keys: renaming one changes the format, not just the code.
    fields("Name", Name);
    fields("When", When);
    fields("Interval", Interval);
}

void RuntimeAdConfig::EnableInterstitialVariantForCountry(std::string testVariant) {
    Instance().IsInterstitialVariantEnabled = true;
    Instance().InterstitialTestVariant = std::move(testVariant);
}

void ZoneUpdaterList::UpdateZones() const {
    Traverse([](IZoneUpdater& updater) {
        ModuleGuard("ZoneUpdaterList.UpdateZone", [&] { updater.UpdateZone(); });
    });
}

}  // namespace platform::promotion
