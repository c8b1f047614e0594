#pragma once

#include "foundation/diagnostics/singleton.h"
#include "platform/utilities/base_interface_list.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {
class JsonFields;
}

namespace platform::promotion {

// A named moment at which an interstitial may come.
struct InterstitialZone {
    enum class WHEN { NONE, IN, OUT };
    friend constexpr std::string_view EnumNames(WHEN) { return "NONE, IN, OUT"; }

    bool IsStatusMatch(std::string_view condition, WHEN when) const {
        return Name == condition && When == when;
    }
    std::string ToString() const;
    void Fields(engine::JsonFields& fields);

    std::string Name;
    WHEN When = WHEN::NONE;
    int Interval = 0;  // seconds that must have passed since the last full-screen ad
};

using Zones = std::vector<InterstitialZone>;

// Chooses a test's own zone list, if it is set before the configuration is read.
struct RuntimeAdConfig : foundation::Singleton<RuntimeAdConfig> {
    static void EnableInterstitialVariantForCountry(std::string testVariant);

    bool IsInterstitialVariantEnabled = false;
    std::string InterstitialTestVariant;
};

class IZoneUpdater {
public:
    virtual ~IZoneUpdater() = default;
    virtual void UpdateZone() = 0;
};

class ZoneUpdaterList : public BaseInterfaceList<IZoneUpdater> {
public:
    // One that fails is logged, and the next one follows.
    void UpdateZones() const;
};

}  // namespace platform::promotion
