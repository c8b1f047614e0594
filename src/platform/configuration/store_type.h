#pragma once

#include <map>
#include <string>
#include <string_view>

namespace platform {

// The store that a build is made for. Configurations give it by name or by number.
enum class StoreType {
    None,
    AppleStore,
    GoogleStore,
    AmazonStore,
    MacAppStore,
    WindowsStore,
    WindowsStandAlone,
    LinuxStandAlone,
};
constexpr std::string_view EnumNames(StoreType) {
    return "None, AppleStore, GoogleStore, AmazonStore, MacAppStore, WindowsStore, WindowsStandAlone, "
           "LinuxStandAlone";
}

// Labels name resources ("adconfig.android"), short codes go to the back end.
class StoreTypeExtensions {
public:
    // Empty for a value that is no store.
    static std::string ToLabel(StoreType store);
    static std::string ToAbbr(StoreType store);
    // Whatever the letters' case. An unknown text is reported and gives None.
    static StoreType FromLabel(std::string_view label);
    static StoreType FromAbbr(std::string_view abbr);
};

struct Constants {
    static const std::map<StoreType, std::string>& StoreLabels();
    static const std::map<StoreType, std::string>& StoreAbbr();
};

}  // namespace platform
